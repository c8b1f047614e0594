"""Draws an SVG into a file of packed pixels, and makes a PNG of one. Within this process: starting a program for each
sprite takes twenty times as long.

Packed pixels are what the game draws with, so that it loses no time when a picture is first seen: width and height, each a
little-endian number of four bytes, then the pixels, compressed by zstd. A pixel is 0xaarrggbb, its colours multiplied by
its opacity.
"""

import ctypes
import struct
from ctypes import POINTER, byref, c_char_p, c_double, c_int, c_size_t, c_void_p
from pathlib import Path

ARGB32 = 0


class Rectangle(ctypes.Structure):
    _fields_ = [(name, c_double) for name in ("x", "y", "width", "height")]


def bind(library, name, result, *arguments):
    function = getattr(library, name)
    function.restype, function.argtypes = result, arguments
    return function


svg_library = ctypes.CDLL("librsvg-2.so.2")
read_svg = bind(svg_library, "rsvg_handle_new_from_data", c_void_p, c_char_p, c_size_t, c_void_p)
render = bind(svg_library, "rsvg_handle_render_document", c_int, c_void_p, c_void_p, POINTER(Rectangle), c_void_p)
forget = bind(ctypes.CDLL("libgobject-2.0.so.0"), "g_object_unref", None, c_void_p)

cairo = ctypes.CDLL("libcairo.so.2")
create_surface = bind(cairo, "cairo_image_surface_create", c_void_p, c_int, c_int, c_int)
create_context = bind(cairo, "cairo_create", c_void_p, c_void_p)
pixels_of = bind(cairo, "cairo_image_surface_get_data", c_void_p, c_void_p)
mark_written = bind(cairo, "cairo_surface_mark_dirty", None, c_void_p)
write_png = bind(cairo, "cairo_surface_write_to_png", c_int, c_void_p, c_char_p)
destroy_context = bind(cairo, "cairo_destroy", None, c_void_p)
destroy_surface = bind(cairo, "cairo_surface_destroy", None, c_void_p)

# Smaller files than PNGs. The next levels take three times as long for each hundredth that they save.
LEVEL = 9
zstd = ctypes.CDLL("libzstd.so.1")
longest_packed = bind(zstd, "ZSTD_compressBound", c_size_t, c_size_t)
pack = bind(zstd, "ZSTD_compress", c_size_t, c_void_p, c_size_t, c_void_p, c_size_t, c_int)
unpack = bind(zstd, "ZSTD_decompress", c_size_t, c_void_p, c_size_t, c_char_p, c_size_t)


def draw(svg, width, height, path):
    """Packs the drawing, stretched to that many pixels. Threads may draw at the same time."""
    data = svg.encode()
    handle = read_svg(data, len(data), None)
    if not handle:
        raise ValueError(f"{path}: the drawing is no SVG")
    surface = create_surface(ARGB32, width, height)
    context = create_context(surface)
    try:
        if not render(handle, context, byref(Rectangle(0, 0, width, height)), None):
            raise ValueError(f"{path}: the drawing can't be rendered")
        # Cairo's rows of 32 bits a pixel lie without gaps.
        size = width * height * 4
        packed = ctypes.create_string_buffer(longest_packed(size))
        length = pack(packed, len(packed), pixels_of(surface), size, LEVEL)
        Path(path).write_bytes(struct.pack("<2I", width, height) + packed.raw[:length])
    finally:
        destroy_context(context)
        destroy_surface(surface)
        forget(handle)


def write_as_png(packed, png):
    data = Path(packed).read_bytes()
    width, height = struct.unpack_from("<2I", data)
    surface = create_surface(ARGB32, width, height)
    try:
        unpack(pixels_of(surface), width * height * 4, data[8:], len(data) - 8)
        mark_written(surface)
        if write_png(surface, str(png).encode()) != 0:
            raise OSError(f"{png}: the picture can't be written")
    finally:
        destroy_surface(surface)
