"""Draws an SVG into a PNG within this process: starting a program for each sprite takes twenty times as long."""

import ctypes
from ctypes import POINTER, byref, c_char_p, c_double, c_int, c_size_t, c_void_p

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
write_png = bind(cairo, "cairo_surface_write_to_png", c_int, c_void_p, c_char_p)
destroy_context = bind(cairo, "cairo_destroy", None, c_void_p)
destroy_surface = bind(cairo, "cairo_surface_destroy", None, c_void_p)


def draw_png(svg, width, height, path):
    """Writes the drawing, stretched to that many pixels. Threads may draw at the same time."""
    data = svg.encode()
    handle = read_svg(data, len(data), None)
    if not handle:
        raise ValueError(f"{path}: the drawing is no SVG")
    surface = create_surface(ARGB32, width, height)
    context = create_context(surface)
    try:
        if not render(handle, context, byref(Rectangle(0, 0, width, height)), None):
            raise ValueError(f"{path}: the drawing can't be rendered")
        if write_png(surface, str(path).encode()) != 0:
            raise OSError(f"{path}: the picture can't be written")
    finally:
        destroy_context(context)
        destroy_surface(surface)
        forget(handle)
