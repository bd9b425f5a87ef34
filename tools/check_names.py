#!/usr/bin/python3
"""Tells which pictures, frames, sheets, particle files and sounds are named and not there: check_names.py PACKAGE FOLDER...

Names are looked for in the texts of the sources and in the cells of the tables below each folder. Where a name holds %d or
%s, one file must fit. Ends with 1 when something is missing.
"""
import plistlib
import re
import sys
from pathlib import Path

FILE = r"[^\"\t\n]+\.(?:png|jpg|plist|mat|mp3|wav)"
# What comes from elsewhere: web addresses, and what the game writes on the player's device; a new such file is added here.
ELSEWHERE = re.compile(r"https?:.*|(preferences|setting|accountInfo|userInfo|agreementInfo|card|equip|WTeamData|loudspeakerData"
                       r"|couple_open_ids_key|illustration_index.*|serverAndDataVersion.*)\.plist")


def named(folder):
    """The names below a folder, each with a file that has it. Tables leave out the folder of a picture."""
    for file in sorted(folder.rglob("*")):
        if file.suffix in (".cpp", ".h"):
            text = re.sub(r"(^|\s)//.*", "", file.read_text(), flags=re.M)
            yield from ((name, file) for name in re.findall(f'"({FILE})"', text))
        elif file.suffix == ".tsv":
            yield from (("*/" + name, file) for name in re.findall(f"(?:^|\t)({FILE})(?=\t|$)", file.read_text(), flags=re.M))


def contents(folder):
    """The names that the files of a folder answer to, with the frames of its sheets."""
    for file in folder.rglob("*"):
        if file.is_file():
            yield str(file.relative_to(folder))
            if file.suffix in (".plist", ".mat") and b"<key>frames</key>" in (data := file.read_bytes()):
                yield from plistlib.loads(data)["frames"]


def lacking(package, folders):
    there = set(contents(package / "iphone")) & set(contents(package / "iphonehd"))
    there |= {name for name in contents(package) if not name.startswith("iphone")}
    everything = "\n".join(sorted(there))
    for name, file in sorted({entry for folder in folders for entry in named(folder)}):
        if name in there or ELSEWHERE.fullmatch(name.removeprefix("*/")):
            continue
        # The pictures of an effect are a sheet of its name.
        wanted = "|".join(re.escape(form) for form in (name, "particle_resources/" + re.sub(r"\.plist$", ".mat", name)))
        wanted = re.sub(r"%\d*[a-z]", r"[^\\n/]+", wanted.replace(r"\*/", "(?:.*/)?"))
        if not re.search(f"^(?:{wanted})$", everything, re.M):
            yield f"{file}: {name.removeprefix('*/')} is not in the package"


if __name__ == "__main__":
    package, *folders = map(Path, sys.argv[1:])
    missing = list(lacking(package, folders))
    print("".join(line + "\n" for line in missing), end="")
    sys.exit(bool(missing))
