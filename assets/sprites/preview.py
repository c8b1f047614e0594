#!/usr/bin/env python3
"""Lays built sprites on a picture, to judge them together: a board as in play, or all sprites whose names match.

    preview.py build/release/assets board.png
    preview.py build/release/assets sheet.png 'block_*' 'booster_*' --grey
"""

import argparse
import fnmatch
import json
import subprocess
from pathlib import Path
from tempfile import TemporaryDirectory

from rasterizer import write_as_png

# A level in play: cubes by colour, in capitals those that will become a special piece; then the pieces themselves.
BOARD = """
.rrgbbyo.
yyggbbooo
yrGGGGGpp
orPPPrbpy
obl*vrbbr
oo@w.gyyr
BBBBBBgyp
BBpprrggo
.prroyyb.
"""
HINTS = {"G": "flyaway", "B": "bomb", "P": "rocket"}
PIECES = {"l": "booster_rocket", "v": "booster_rocket_vertical", "*": "booster_bomb", "@": "block_rainbow",
          "w": "booster_flyaway"}


def bands(full, size, first, last):
    """Start and length, in the sprite and stretched, of the two kept borders and what lies between them."""
    cuts = [(0, first, 0, first), (first, full - first - last, first, size - first - last),
            (full - last, last, size - last, last)]
    return [cut for cut in cuts if cut[1] > 0]


class Sheet:
    def __init__(self, assets, pictures):
        self.built, self.pictures = assets / "sprites", pictures
        self.sprites = json.loads((assets / "sprites.json").read_text())["sprites"]
        self.images = []

    def picture(self, name):
        png = self.pictures / f"{name}.png"
        if not png.exists():
            write_as_png(self.built / f"{name}.pixels", png)
        return png

    def put(self, name, x, y, width=None, height=None):
        """Puts a sprite's pivot at a place; sizes stretch it."""
        sprite = self.sprites[name]
        full = sprite["width"], sprite["height"]
        size = width or full[0], height or full[1]
        pivot = sprite.get("pivot", [0.5, 0.5])
        corner = x - size[0] * pivot[0], y - size[1] * (1 - pivot[1])
        left, top, right, bottom = sprite.get("slice", [0, 0, 0, 0])
        columns = bands(full[0], size[0], left, right)
        for v, tall, to_v, to_tall in bands(full[1], size[1], top, bottom):
            for u, wide, to_u, to_wide in columns:
                self.images.append(
                    f'<svg x="{corner[0] + to_u}" y="{corner[1] + to_v}" width="{to_wide}" height="{to_tall}" '
                    f'viewBox="{u} {v} {wide} {tall}" preserveAspectRatio="none">'
                    f'<image href="{self.picture(name)}" width="{full[0]}" height="{full[1]}"/></svg>')

    def save(self, path, width, height, zoom, grey):
        look = ' filter="url(#grey)"' if grey else ""
        svg = (f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}">'
               '<filter id="grey" color-interpolation-filters="linearRGB">'
               '<feColorMatrix type="saturate" values="0"/></filter>'
               f'<rect width="100%" height="100%" fill="#b98d80"/><g{look}>{"".join(self.images)}</g></svg>')
        page = self.pictures / "page.svg"
        page.write_text(svg)
        subprocess.run(["rsvg-convert", "--unlimited", "--zoom", str(zoom), "--output", path, page], check=True)


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("assets", type=Path)
    parser.add_argument("picture", type=Path)
    parser.add_argument("names", nargs="*", help="patterns of sprites to show; a board when there are none")
    parser.add_argument("--zoom", type=float, default=1)
    parser.add_argument("--grey", action="store_true")
    arguments = parser.parse_args()
    with TemporaryDirectory() as pictures:
        sheet = Sheet(arguments.assets, Path(pictures))
        size = lay_sheet(sheet, arguments.names) if arguments.names else lay_board(sheet)
        sheet.save(arguments.picture, *size, arguments.zoom, arguments.grey)


def lay_board(sheet):
    """The board as the game lays it out, tiles of 76 x 80 with y up and the outline around them."""
    sheet.put("background_play", 360, 640)
    rows = BOARD.split()
    shown = {(x, -y) for y, row in enumerate(rows) for x, tile in enumerate(row) if tile != "."}

    def place(name, tile, x=0.0, y=0.0, width=None, height=None):
        sheet.put(name, 360 + (tile[0] - 4) * 76 + x, 660 - (tile[1] + 4) * 80 - y, width, height)

    for tile in shown:
        place("board_cell", tile)
    for tile in ((x, y) for x in range(-1, 10) for y in range(-9, 2)):
        lay_outline(place, shown, tile)
    for x, y in sorted(shown):
        piece = rows[-y][x]
        name = PIECES.get(piece) or f"{HINTS.get(piece, 'block')}_{piece.lower()}"
        size = 76 if name == "block_rainbow" else None
        place(name, (x, y), 0, 0, size, size)
    lay_controls(sheet)
    return 720, 1280


def lay_controls(sheet):
    sheet.put("panel_goals", 360, 96, 330, 150)
    for x, goal in ((280, "block_r"), (360, "booster_bomb"), (440, "block_b")):
        sheet.put(goal, x, 112, 64, 67)
    sheet.put("panel_moves", 96, 100)
    sheet.put("button_round_pink", 640, 90)
    sheet.put("icon_settings", 640, 86)
    for x, tool in ((120, "scoop"), (280, "rollingpin"), (440, "pastrybag"), (600, "mixingbowl")):
        sheet.put("button_round_yellow", x, 1190, 124, 130)
        sheet.put(f"item_{tool}", x, 1184)


def lay_outline(place, shown, tile):
    def near(x, y):
        return (tile[0] + x, tile[1] + y) in shown

    for across, side in ((-1, "left"), (1, "right")):
        for up, end in ((1, "top"), (-1, "bottom")):
            if tile not in shown and near(across, 0) and near(0, up):
                place(f"tile_edge_in_{end}_corner_{side}", tile, 2.5 * across, 4 * up)
            if tile in shown and not near(across, 0) and not near(0, up) and not near(across, up):
                place(f"tile_edge_out_{end}_corner_{side}", tile, 2.5 * across, 5 * up)
    if tile in shown:
        for up, end in ((1, "top"), (-1, "bottom")):
            if not near(0, up) and near(1, 0) and not near(1, up):
                place(f"tile_edge_center_{end}", tile, 0, 48 * up, 76, None)
        for across, side in ((-1, "left"), (1, "right")):
            if not near(across, 0) and near(0, -1) and not near(across, -1):
                place(f"tile_edge_center_{side}", tile, 39.5 * across, 0, None, 80)


def lay_sheet(sheet, patterns):
    width, x, y, row = 900, 10, 10, 0
    for pattern in patterns:
        for name in (name for name in sheet.sprites if fnmatch.fnmatch(name, pattern)):
            sprite = sheet.sprites[name]
            if x > 10 and x + sprite["width"] + 10 > width:
                x, y, row = 10, y + row + 10, 0
            pivot = sprite.get("pivot", [0.5, 0.5])
            sheet.put(name, x + pivot[0] * sprite["width"], y + (1 - pivot[1]) * sprite["height"])
            x += sprite["width"] + 10
            row = max(row, sprite["height"])
    return width, y + row + 10


if __name__ == "__main__":
    main()
