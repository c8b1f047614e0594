"""Cuts the quarters of a shape that joins with its neighbours on the board.

A file named with {joint} is drawn on a whole tile, once for each quarter and each way in which the rim may run through
it; {outline} in its text is the path of that rim. On the root element, data-joints lists the ways: "inner=inner_flat"
gives one another name. data-rise is room above a top rim. Whatever else is drawn must not cross the tile's edge, and
must need no filter where it crosses a quarter's: a filter sees only what is left after the cut.
"""

import re

WIDTH, HEIGHT, RADIUS, FAR = 76, 80, 18, 200

# As seen from the upper left quarter: the shape goes on far beyond the cut wherever it is joined.
OUTLINES = {
    "corner": f"M0 {FAR} V{RADIUS} Q0 0 {RADIUS} 0 H{FAR} V{FAR} Z",
    "horizontal": f"M-{FAR} 0 H{FAR} V{FAR} H-{FAR} Z",
    "horizontal_corner_inner": f"M-{FAR} -{FAR} H0 V0 H{FAR} V{FAR} H-{FAR} Z",
    "vertical": f"M0 -{FAR} H{FAR} V{FAR} H0 Z",
    "vertical_corner_inner": f"M-{FAR} -{FAR} H{FAR} V{FAR} H0 V0 H-{FAR} Z",
    "inner": f"M-{FAR} 0 H0 V-{FAR} H{FAR} V{FAR} H-{FAR} Z",
    "inner_flat": f"M-{FAR} -{FAR} H{FAR} V{FAR} H-{FAR} Z",
}


def mirrored(path, right, bottom):
    axes = {"H": "x", "V": "y", "M": "xy", "Q": "xyxy", "Z": ""}

    def command(match):
        flips = {"x": WIDTH if right else None, "y": HEIGHT if bottom else None}
        values = (value if flips[axis] is None else flips[axis] - int(value)
                  for axis, value in zip(axes[match[1]], match[2].split()))
        return match[1] + " ".join(map(str, values)) + " "

    return re.sub(r"([A-Z])([^A-Z]*)", command, path)


def variants(source):
    """Each quarter's name, and what turns the file's text into its drawing."""
    text = source.read_text()
    rise = re.search(r'data-rise="(\d+)"', text)
    for joint in re.search(r'data-joints="([^"]*)"', text)[1].split():
        name, _, shape = joint.partition("=")
        for quarter in ("top_left", "bottom_left", "bottom_right", "top_right"):
            right, bottom = "right" in quarter, "bottom" in quarter
            is_top = not bottom and name.startswith(("corner", "horizontal"))
            above = int(rise[1]) if rise and is_top else 0
            box = (WIDTH // 2 * right, HEIGHT // 2 * bottom - above, WIDTH // 2, HEIGHT // 2 + above)
            outline = mirrored(OUTLINES[shape or name], right, bottom)
            yield source.stem.replace("{joint}", f"{name}_{quarter}"), cutter(box, outline)


def cutter(box, outline):
    cut = 'width="{2}" height="{3}" viewBox="{0} {1} {2} {3}"'.format(*box)
    return lambda text: re.sub(r'data-joints="[^"]*"', cut, text).replace("{outline}", outline)
