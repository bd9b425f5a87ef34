"""Finds who draws a kind of picture.

The kind "button" is drawn by the function paint(ctx, w, h, entry) of button.py, here or in figures/: `ctx` is a cairo
context in design units with a clear ground, w and h its size, `entry` the description (see catalogue.py).
"""
import ast
import functools
import importlib
import sys
from pathlib import Path

HERE = Path(__file__).parent
sys.path.append(str(HERE / "figures"))


@functools.cache
def module_file(name):
    for folder in (HERE, HERE / "figures"):
        if (folder / f"{name}.py").exists():
            return folder / f"{name}.py"
    return None


@functools.cache
def sources(name):
    """The files that decide how a module draws: its own and what it imports from here."""
    found, waiting = set(), [name]
    while waiting:
        file = module_file(waiting.pop())
        if not file or file in found:
            continue
        found.add(file)
        for node in ast.walk(ast.parse(file.read_text())):
            if isinstance(node, ast.Import):
                waiting += [alias.name for alias in node.names]
            elif isinstance(node, ast.ImportFrom):
                waiting.append(node.module)
    return frozenset(found)


def painter(kind):
    return importlib.import_module(kind).paint
