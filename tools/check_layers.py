#!/usr/bin/python3
"""Tells which sources include something of a layer to the right of their own, in the order that docs/architecture.md gives."""
import re
import sys
from pathlib import Path

ROOT = Path(__file__).parents[1]
order = re.search(r"^engine → .*$", (ROOT / "docs/architecture.md").read_text(), re.M)[0].split(" → ")
order.remove("features")  # whatever stands not in the order is one
faults = 0
for file in sorted(ROOT.glob("src/**/*.*")):
    layer = file.relative_to(ROOT / "src").parts[0]
    later = order[order.index(layer) + 1:] if layer in order else []
    for include in re.findall(r'^#include "((\w+)/.*)"', file.read_text(), re.M):
        if include[1] in later or (layer in order and include[1] not in order):
            print(f"{file.relative_to(ROOT)} includes {include[0]}")
            faults += 1
sys.exit(faults > 0)
