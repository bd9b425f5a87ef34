#!/usr/bin/python3
"""Tells which pictures, frames and sheets the game has not: check.py NAME..., or one name a line on standard input.

Names may hold %d and %s, as they stand in the code: then one picture must fit. Ends with 1 when something is missing.
"""
import re
import sys

sys.dont_write_bytecode = True

import catalogue


def lacking(names):
    have = set()
    for entry in catalogue.entries().values():
        have.add(entry.name)
        for sheet in entry.sheets:
            have |= {sheet, sheet.rpartition(".")[0] + ".png"}
    everything = "\n".join(sorted(have))
    for name in names:
        pattern = re.sub(r"%\d*[ds]", r"[^/\n]+", re.escape(name).replace("\\%", "%"))
        if name not in have and not ("%" in name and re.search(f"^{pattern}$", everything, re.M)):
            yield name


if __name__ == "__main__":
    missing = list(lacking(sys.argv[1:] or sys.stdin.read().split("\n")[:-1]))
    print("".join(f"no such picture: {name}\n" for name in missing), end="")
    sys.exit(bool(missing))
