#!/usr/bin/env python3
"""Draws the game's sprites: every SVG of this folder becomes a PNG, and sprites.json lists them with their sizes.

The SVGs hold flat shapes. What makes them look as if one hand had painted them is added here, to every shape or
group of the class "candy" (glossy) or "dough" (matt): a darker outline of the same hue, light from the upper left,
a soft shadow inside the lower right edge. It follows from the shape's fill; data-outline sets the outline's width,
data-depth scales the shading, data-shadow drops a soft shadow below. On any shape, data-tone makes its fill lighter
(0.1) or deeper (-0.1).

A file named with a placeholder, such as block_{c}.svg, is drawn once for each entry of that palette in palette.json:
"currentColor" is the entry's colour, and the placeholder in the file's text is its key. <use href="parts/x.svg#id">
takes a shape that several sprites share. On the root element, data-slice="left top right bottom" marks a sprite that
is stretched between its borders, data-pivot="x y" the point that lies on the object's position ("0 0" is the lower
left corner, the middle if absent).
"""

import argparse
import copy
import json
import math
import os
import re
import subprocess
import sys
import xml.etree.ElementTree as ET
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

from colours import deepened, lightened, outline_of

SVG = "http://www.w3.org/2000/svg"
ET.register_namespace("", SVG)

# How strongly a material answers to light: its gradient, the light along its upper left edge, the shadow along its
# lower right edge.
MATERIALS = {
    "candy": {"gradient": 0.085, "light": 0.75, "shadow": 0.75},
    "dough": {"gradient": 0.035, "light": 0.6, "shadow": 0.4},
}

# What a group applies in its own coordinates, so that its transform has to stay with it.
CLIPPED = {"clip-path", "mask", "filter"}


def element(tag, **attributes):
    return ET.Element(f"{{{SVG}}}{tag}", {name.replace("_", "-"): str(value) for name, value in attributes.items()})


class Painter:
    """Paints the flat shapes of one drawing."""

    def __init__(self, folder, fill_in):
        self.folder = folder
        self.fill_in = fill_in
        self.parts = {}
        self.definitions = {}

    def paint(self, root):
        self.take_parts(root)
        self.tone(root)
        self.glaze_children(root)
        defs = element("defs")
        defs.extend(self.definitions.values())
        root.insert(0, defs)

    def take_parts(self, parent, source=""):
        """Puts the shared shapes in place. Within a file of parts, "#id" is another part of that file."""
        for index, child in enumerate(parent):
            if child.tag == f"{{{SVG}}}use":
                path, name = child.get("href").split("#")
                if path or source:
                    parent[index] = self.taken_part(child, path or source, name)
                    continue
            self.take_parts(child, source)

    def taken_part(self, use, path, name):
        if path not in self.parts:
            self.parts[path] = ET.fromstring(self.fill_in((self.folder / path).read_text()))
        part = self.parts[path].find(f".//*[@id='{name}']")
        if part is None:
            raise ValueError(f"{path} has no part '{name}'")
        group = element("g")
        group.attrib.update({key: value for key, value in use.attrib.items() if key != "href"})
        group.append(copy.deepcopy(part))
        del group[0].attrib["id"]
        self.take_parts(group, path)
        return group

    def tone(self, root):
        for shape in root.iterfind(".//*[@data-tone]"):
            amount = float(shape.attrib.pop("data-tone"))
            change = lightened if amount > 0 else deepened
            shape.set("fill", change(shape.get("fill"), abs(amount)))

    def glaze_children(self, parent, transform="", inherited=None):
        """Glazes what lies below. Groups hand their transforms on, since the light stays where it is."""
        for index, child in enumerate(parent):
            placed = f"{transform} {child.get('transform', '')}".strip()
            fill = child.get("fill", inherited)
            material = MATERIALS.get(child.get("class"))
            if not material and child.tag == f"{{{SVG}}}g" and not CLIPPED & child.attrib.keys():
                child.attrib.pop("transform", None)
                self.glaze_children(child, placed, fill)
                continue
            if placed:
                child.set("transform", placed)
            if material:
                parent[index] = self.glazed(child, material, fill)
            else:
                self.glaze_children(child, "", fill)

    def glazed(self, shape, material, fill):
        shape.attrib.pop("fill", None)
        width = float(shape.get("data-outline", 2.5))
        scale = math.prod(float(factor) for factor in re.findall(r"scale\(([\d.]+)", shape.get("transform", "")))
        depth = round(float(shape.get("data-depth", 1)) * scale, 3)
        result = element("g")
        if "opacity" in shape.attrib:
            result.set("opacity", shape.attrib.pop("opacity"))
        if "data-shadow" in shape.attrib:
            result.set("filter", f"url(#{self.drop_shadow(float(shape.get('data-shadow')))})")
        if width > 0:
            outline = outline_of(fill)
            under = element("g", fill=outline, stroke=outline, stroke_width=2 * width, stroke_linejoin="round")
            under.append(copy.deepcopy(shape))
            result.append(under)
        body = element("g", fill=f"url(#{self.gradient(fill, material)})",
                       filter=f"url(#{self.shading(fill, material, depth)})")
        body.append(shape)
        result.append(body)
        return result

    def define(self, name, build):
        if name not in self.definitions:
            self.definitions[name] = build()
            self.definitions[name].set("id", name)
        return name

    def gradient(self, fill, material):
        strength = material["gradient"]

        def build():
            gradient = element("linearGradient", x1=0.3, y1=0, x2=0.6, y2=1)
            gradient.append(element("stop", offset=0, stop_color=lightened(fill, strength)))
            gradient.append(element("stop", offset=0.5, stop_color=fill))
            gradient.append(element("stop", offset=1, stop_color=deepened(fill, strength)))
            return gradient

        return self.define(f"body{fill[1:]}-{strength}", build)

    def shading(self, fill, material, depth):
        light, shadow = material["light"], material["shadow"]

        def build():
            shading = element("filter", x="-5%", y="-5%", width="110%", height="110%")
            shading.set("color-interpolation-filters", "sRGB")

            def edge(name, offset, blur, colour, opacity):
                shading.append(element("feGaussianBlur", stdDeviation=blur * depth, **{"in": "SourceAlpha"}))
                shading.append(element("feOffset", dx=offset[0] * depth, dy=offset[1] * depth, result="moved"))
                shading.append(element("feFlood", flood_color=colour, flood_opacity=opacity))
                shading.append(element("feComposite", in2="moved", operator="out"))
                shading.append(element("feComposite", in2="SourceAlpha", operator="in", result=name))

            edge("shadow", (-1.6, -3.4), 1.8, deepened(fill, 0.16), shadow)
            edge("light", (1.2, 1.8), 0.9, lightened(fill, 0.18), light)
            shading.append(self.merged("SourceGraphic", "shadow", "light"))
            return shading

        return self.define(f"shading{fill[1:]}-{light}-{shadow}-{depth}", build)

    def merged(self, *layers):
        merge = element("feMerge")
        merge.extend(element("feMergeNode", **{"in": layer}) for layer in layers)
        return merge

    def drop_shadow(self, height):
        def build():
            shadow = element("filter", x="-20%", y="-20%", width="140%", height="150%")
            shadow.set("color-interpolation-filters", "sRGB")
            shadow.append(element("feGaussianBlur", stdDeviation=height * 0.6, **{"in": "SourceAlpha"}))
            shadow.append(element("feOffset", dx=height * 0.35, dy=height, result="cast"))
            shadow.append(element("feFlood", flood_color="#5a2036", flood_opacity=0.32))
            shadow.append(element("feComposite", in2="cast", operator="in", result="shadow"))
            shadow.append(self.merged("shadow", "SourceGraphic"))
            return shadow

        return self.define(f"drop{height}", build)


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


def render(name, svg, folder, density):
    """Draws a sprite, unless the same drawing was drawn before."""
    drawing, picture = folder / "drawings" / f"{name}.svg", folder / f"{name}.png"
    if picture.exists() and drawing.exists() and drawing.read_text() == svg:
        return
    drawing.unlink(missing_ok=True)
    subprocess.run(["rsvg-convert", "--zoom", str(density), "--output", picture], input=svg, text=True, check=True)
    drawing.write_text(svg)


def main():
    parser = argparse.ArgumentParser(description="Draws the sprites of this folder.")
    parser.add_argument("output", type=Path, help="the asset folder to write sprites/ and sprites.json to")
    parser.add_argument("--density", type=float, default=1, help="pixels a design unit")
    arguments = parser.parse_args()

    source_folder = Path(__file__).parent
    folder = arguments.output / "sprites"
    (folder / "drawings").mkdir(parents=True, exist_ok=True)
    palette = json.loads((source_folder / "palette.json").read_text())

    sprites, drawings = {}, {}
    for source in sorted(source_folder.glob("*.svg")):
        text = source.read_text()
        for name, fill_in in variants(source, palette):
            if name in sprites:
                sys.exit(f"{source.name}: another file gives a sprite named '{name}'")
            try:
                root = ET.fromstring(fill_in(text))
                sprites[name] = describe(root)
                Painter(source_folder, fill_in).paint(root)
            except (ET.ParseError, ValueError, KeyError, AttributeError, OSError) as error:
                sys.exit(f"{source.name}: {error!r}")
            root.set("data-density", str(arguments.density))
            drawings[name] = ET.tostring(root, encoding="unicode")

    for old in folder.glob("*.png"):
        if old.stem not in sprites:
            old.unlink()
    with ThreadPoolExecutor(os.cpu_count()) as pool:
        list(pool.map(lambda name: render(name, drawings[name], folder, arguments.density), drawings))
    density = int(arguments.density) if arguments.density.is_integer() else arguments.density
    manifest = json.dumps({"density": density, "sprites": sprites}, indent=1)
    (arguments.output / "sprites.json").write_text(manifest + "\n")


if __name__ == "__main__":
    main()
