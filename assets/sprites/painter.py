"""Paints drawings of flat shapes, so that all of them look as if one hand had made them.

Shapes and groups of the class "candy" (glossy) or "dough" (matt) get a darker outline of the same hue, light from the
upper left and a soft shadow inside the lower right edge, all of which follows from their fill. data-outline sets the
outline's width, data-depth scales the shading, data-shadow drops a soft shadow below. On any shape, data-tone makes
the fill lighter (0.1) or deeper (-0.1). <use href="parts/x.svg#id"> takes a shape that several drawings share, by its
path from this folder; its color, if it has one, stands for "currentColor" there.
"""

import copy
import math
import re
import xml.etree.ElementTree as ET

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
        if "color" in use.attrib:
            for shape in group.iter():
                shape.attrib.update({key: use.get("color") for key, value in shape.items() if value == "currentColor"})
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
