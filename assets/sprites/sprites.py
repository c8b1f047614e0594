#!/usr/bin/env python3
"""Draws the game's sprites: every SVG below this folder becomes pictures in two sizes or three, and sprites.json lists
them. rasterizer.py says what is in their files.

A sprite is known by its file's name, whatever its folder. The files of parts/ are no sprites: they hold shared shapes.

The SVGs hold flat shapes; painter.py gives them outline, light and shadow, and says how a shape asks for them.

A file named with a placeholder, such as block_{c}.svg, is drawn once for each entry of that palette in palette.json:
"currentColor" is the entry's colour, and the placeholder in the file's text is its key. On the root element,
data-slice="left top right bottom" marks a sprite that is stretched between its borders, and data-pivot="x y" names the
point that lies on the object's position: "0 0" is the lower left corner, the middle if absent. data-enlarged="true" is for
what is also shown much larger than it is, such as a gift, and asks for the third size. For {joint} see joints.py, for
{badge} badges.py.
"""

import argparse
import hashlib
import json
import math
import os
import re
import shutil
import sys
import uuid
import xml.etree.ElementTree as ET
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

import badges
import joints
import rasterizer
from painter import Painter

# Pixels a design unit, by the end of the file's name. The game reads the finer picture on large screens.
DENSITIES = {"": 1, "@2x": 2}
ENLARGED = {"@4x": 4}
CACHE = Path(os.environ.get("XDG_CACHE_HOME") or Path.home() / ".cache") / "blast" / "sprites"


def variants(source, palette):
    """Each sprite that a file gives: its name, and what replaces the placeholder and the current colour."""
    if "{joint}" in source.stem:
        return joints.variants(source)
    if "{badge}" in source.stem:
        return badges.variants(source)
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
    if root.get("data-enlarged") == "true":
        entry["enlarged"] = True
    return entry


def draw(svg, size, density, picture):
    """Makes the picture of a painted drawing, unless any build on this machine has drawn the same before."""
    drawn = CACHE / f"{hashlib.sha256(svg.encode()).hexdigest()}-{density}.pixels"
    if not drawn.exists():
        # Under its name only when it is whole: another build may look for it meanwhile.
        unfinished = drawn.with_suffix(f".{uuid.uuid4()}")
        width, height = (math.ceil(side * density) for side in size)
        rasterizer.draw(svg, width, height, unfinished)
        unfinished.replace(drawn)
    shutil.copyfile(drawn, picture)


def paint_all(folder):
    """Every sprite's entry in the list and its painted drawing, by name."""
    palette = json.loads((folder / "palette.json").read_text())
    entries, drawings = {}, {}
    for source in sorted(set(folder.rglob("*.svg")) - set((folder / "parts").rglob("*.svg"))):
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
    arguments = parser.parse_args()

    entries, drawings = paint_all(Path(__file__).parent)
    pictures = arguments.assets / "sprites"
    for folder in (pictures, CACHE):
        folder.mkdir(parents=True, exist_ok=True)
    jobs = [(svg, (entries[name]["width"], entries[name]["height"]), density, pictures / f"{name}{suffix}.pixels")
            for name, svg in drawings.items()
            for suffix, density in (DENSITIES | (ENLARGED if "enlarged" in entries[name] else {})).items()]
    for old in set(pictures.iterdir()) - {picture for *_, picture in jobs}:
        old.unlink()
    with ThreadPoolExecutor(os.cpu_count()) as pool:
        list(pool.map(lambda job: draw(*job), jobs))
    listing = json.dumps({"sprites": entries}, indent=1)
    (arguments.assets / "sprites.json").write_text(listing + "\n")


if __name__ == "__main__":
    main()
