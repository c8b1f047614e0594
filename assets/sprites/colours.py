"""Lighter and darker neighbours of a colour that keep its hue clean: shadows stay saturated and light turns warm."""

import math


def _to_lch(colour):
    red, green, blue = (int(colour[i:i + 2], 16) / 255 for i in (1, 3, 5))
    r, g, b = (v / 12.92 if v <= 0.04045 else ((v + 0.055) / 1.055) ** 2.4 for v in (red, green, blue))
    # Oklab: equal steps look equal.
    l = (0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b) ** (1 / 3)
    m = (0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b) ** (1 / 3)
    s = (0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b) ** (1 / 3)
    lightness = 0.2104542553 * l + 0.7936177850 * m - 0.0040720468 * s
    x = 1.9779984951 * l - 2.4285922050 * m + 0.4505937099 * s
    y = 0.0259040371 * l + 0.7827717662 * m - 0.8086757660 * s
    return lightness, math.hypot(x, y), math.degrees(math.atan2(y, x)) % 360


def _linear(lightness, chroma, hue):
    x, y = chroma * math.cos(math.radians(hue)), chroma * math.sin(math.radians(hue))
    l = (lightness + 0.3963377774 * x + 0.2158037573 * y) ** 3
    m = (lightness - 0.1055613458 * x - 0.0638541728 * y) ** 3
    s = (lightness - 0.0894841775 * x - 1.2914855480 * y) ** 3
    return (4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s,
            -1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s,
            -0.0041960863 * l - 0.7034186147 * m + 1.7076147010 * s)


def _from_lch(lightness, chroma, hue):
    lightness = min(max(lightness, 0), 1)
    while chroma > 0.001 and not all(-0.002 <= v <= 1.002 for v in _linear(lightness, chroma, hue)):
        chroma *= 0.97
    channels = (min(max(v, 0), 1) for v in _linear(lightness, chroma, hue))
    encoded = (12.92 * v if v <= 0.0031308 else 1.055 * v ** (1 / 2.4) - 0.055 for v in channels)
    return "#" + "".join(f"{round(v * 255):02x}" for v in encoded)


def _turned(hue, goal, degrees):
    """The hue, turned towards a goal by so many degrees at most."""
    distance = (goal - hue + 180) % 360 - 180
    return hue + max(-degrees, min(degrees, distance))


YELLOW, BROWN, PLUM, BLUE = 95, 50, 10, 260
# Below this chroma a colour is cream or white: baked goods, with brown shadows and edges.
BAKED = 0.06


def _shade(hue):
    """Where a hue goes in the dark: greens turn to blue, all others to plum."""
    return BLUE if 118 < hue < BLUE else PLUM


def lightened(colour, amount):
    lightness, chroma, hue = _to_lch(colour)
    lightness += amount * (1.25 - 0.5 * lightness)
    return _from_lch(lightness, chroma * (1 - amount), _turned(hue, YELLOW, 60 * amount))


def deepened(colour, amount):
    lightness, chroma, hue = _to_lch(colour)
    if chroma < BAKED:
        hue, chroma = BROWN, chroma + 0.25 * amount
    return _from_lch(lightness - amount, chroma * (1 + 0.3 * amount), _turned(hue, _shade(hue), 110 * amount))


def outline_of(colour):
    lightness, chroma, hue = _to_lch(colour)
    if chroma < BAKED:
        return _from_lch(lightness * 0.62, 0.075, BROWN)
    return _from_lch(lightness * 0.7, chroma * 0.95, _turned(hue, _shade(hue), 18))
