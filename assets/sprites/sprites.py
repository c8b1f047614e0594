#!/usr/bin/env python3
"""Draws the game's sprites: every SVG of this folder becomes a PNG, and sprites.json lists them with their sizes.

The SVGs hold flat shapes; painter.py gives them outline, light and shadow, and says how a shape asks for them.

A file named with a placeholder, such as block_{c}.svg, is drawn once for each entry of that palette in palette.json:
"currentColor" is the entry's colour, and the placeholder in the file's text is its key. On the root element,
data-slice="left top right bottom" marks a sprite that is stretched between its borders, and data-pivot="x y" names the
point that lies on the object's position: "0 0" is the lower left corner, the middle if absent.
"""

import argparse
import json
import os
import re
import subprocess
import sys
import xml.etree.ElementTree as ET
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

from painter import Painter


def variants(source, palette):
    """Each sprite that a file gives: its name, and what replaces the placeholder and the current colour."""
    placeholder = re.search(r"\{(\w+)\}", source.stem)
    if not placeholder:
        return [(source.stem, lambda text: text)]

    def filler(key, colour):
        return lambda text: text.replace(placeholder[0], key).replace("currentColor", colour)

    return [(source.stem.replace(placeholder[0], key), filler(key, colour))
            for key, colour in palette[placeholder[1]].items()]


def numbers(root, name, count):
    values = [float(value) for value in root.get(name).split()]
    if len(values) != count:
        raise ValueError(f"{name} needs {count} numbers")
    return [int(value) if value.is_integer() else value for value in values]


def describe(root):
    entry = {side: numbers(root, side, 1)[0] for side in ("width", "height")}
    if "data-slice" in root.attrib:
        entry["slice"] = numbers(root, "data-slice", 4)
    if "data-pivot" in root.attrib:
        entry["pivot"] = numbers(root, "data-pivot", 2)
    return entry


def draw(name, svg, pictures, drawings, density):
    """Makes the PNG of a painted drawing, unless the same was drawn before."""
    drawing, picture = drawings / f"{name}-{density}.svg", pictures / f"{name}.png"
    if picture.exists() and drawing.exists() and drawing.read_text() == svg:
        return
    for old in drawings.glob(f"{name}-*.svg"):
        old.unlink()
    subprocess.run(["rsvg-convert", "--zoom", str(density), "--output", picture], input=svg, text=True, check=True)
    drawing.write_text(svg)


def paint_all(folder):
    """Every sprite's entry in the list and its painted drawing, by name."""
    palette = json.loads((folder / "palette.json").read_text())
    entries, drawings = {}, {}
    for source in sorted(folder.glob("*.svg")):
        text = source.read_text()
        for name, fill_in in variants(source, palette):
            if name in entries:
                sys.exit(f"{source.name}: another file gives a sprite named '{name}'")
            try:
                root = ET.fromstring(fill_in(text))
                entries[name] = describe(root)
                Painter(folder, fill_in).paint(root)
            except (ET.ParseError, ValueError, KeyError, AttributeError, OSError) as error:
                sys.exit(f"{source.name}: {error!r}")
            drawings[name] = ET.tostring(root, encoding="unicode")
    return entries, drawings


def main():
    parser = argparse.ArgumentParser(description="Draws the sprites of this folder.")
    parser.add_argument("assets", type=Path, help="where sprites/ and sprites.json go")
    parser.add_argument("drawings", type=Path, help="keeps the painted SVGs, which tell what has changed")
    parser.add_argument("--density", type=float, default=1, help="pixels a design unit")
    arguments = parser.parse_args()

    entries, drawings = paint_all(Path(__file__).parent)
    pictures = arguments.assets / "sprites"
    for folder in (pictures, arguments.drawings):
        folder.mkdir(parents=True, exist_ok=True)
    for old in pictures.glob("*.png"):
        if old.stem not in entries:
            old.unlink()
    density = int(arguments.density) if arguments.density.is_integer() else arguments.density
    with ThreadPoolExecutor(os.cpu_count()) as pool:
        list(pool.map(lambda name: draw(name, drawings[name], pictures, arguments.drawings, density), drawings))
    listing = json.dumps({"density": density, "sprites": entries}, indent=1)
    (arguments.assets / "sprites.json").write_text(listing + "\n")


if __name__ == "__main__":
    main()
