#!/usr/bin/env python3
"""Draws the pictures that ship from their SVG sources. usage: draw.py SOURCES FOLDER MEMORY

Only pictures whose source has changed are drawn; MEMORY is a file that tells which those are at the next run.
"""
import ctypes
import hashlib
import math
import os
import sys
from concurrent.futures import ThreadPoolExecutor
from ctypes import POINTER, c_char_p, c_double, c_int, c_size_t, c_uint32, c_void_p
from pathlib import Path

from manifest import as_json, remembered, write

# Small pictures that are cut out of larger ones.
# folder of the larger ones, folder of the cuts, style sheet, width of the whole, width of the cut, its left and top edge
CUTS = (
    ("general/bust/", "general/head/", "general/heads.css", 144, 96, 24, 3),
    ("general/bust/", "general/small/", "general/heads.css", 96, 64, 16, 2),
    ("soldier/full/", "soldier/head/", "general/heads.css", 144, 96, 24, 3),
    ("trap/full/", "trap/head/", "trap/heads.css", 96, 96, 0, 0),
)


def library(name, **functions):
    """Declares the functions of a C library: what each returns and takes."""
    loaded = ctypes.CDLL(name)
    for function, (result, *arguments) in functions.items():
        getattr(loaded, function).restype = result
        getattr(loaded, function).argtypes = arguments
    return loaded


class Rectangle(ctypes.Structure):
    _fields_ = [(name, c_double) for name in ("x", "y", "width", "height")]


class Error(ctypes.Structure):
    _fields_ = [("domain", c_uint32), ("code", c_int), ("message", c_char_p)]


# The libraries are called directly, since starting a converter for each picture takes five times as long.
rsvg = library(
    "librsvg-2.so.2",
    rsvg_handle_new_from_data=(c_void_p, c_char_p, c_size_t, POINTER(POINTER(Error))),
    rsvg_handle_set_dpi=(None, c_void_p, c_double),
    rsvg_handle_set_stylesheet=(c_int, c_void_p, c_char_p, c_size_t, c_void_p),
    rsvg_handle_get_intrinsic_size_in_pixels=(c_int, c_void_p, POINTER(c_double), POINTER(c_double)),
    rsvg_handle_render_document=(c_int, c_void_p, c_void_p, POINTER(Rectangle), c_void_p))
cairo = library(
    "libcairo.so.2",
    cairo_image_surface_create=(c_void_p, c_int, c_int, c_int),
    cairo_create=(c_void_p, c_void_p),
    cairo_translate=(None, c_void_p, c_double, c_double),
    cairo_scale=(None, c_void_p, c_double, c_double),
    cairo_surface_write_to_png=(c_int, c_void_p, c_char_p),
    cairo_destroy=(None, c_void_p),
    cairo_surface_destroy=(None, c_void_p))
gobject = library("libgobject-2.0.so.0", g_object_unref=(None, c_void_p))


def render(svg, style, whole, cut, left, top, path):
    """Saves a picture in its own size, or a cut out of it. Gives the reason when it can't."""
    error = POINTER(Error)()
    handle = rsvg.rsvg_handle_new_from_data(svg, len(svg), error)
    if not handle:
        return error.contents.message.decode()
    rsvg.rsvg_handle_set_dpi(handle, 96)
    rsvg.rsvg_handle_set_stylesheet(handle, style, len(style), None)
    width, height = c_double(), c_double()
    rsvg.rsvg_handle_get_intrinsic_size_in_pixels(handle, width, height)
    own = Rectangle(0, 0, width.value, height.value)
    if not own.width or not own.height:
        return "it says no size in pixels"
    size = (cut, cut) if cut else (math.ceil(own.width), math.ceil(own.height))
    surface = cairo.cairo_image_surface_create(0, *size)  # 0: 32 bits with alpha
    canvas = cairo.cairo_create(surface)
    cairo.cairo_translate(canvas, -left, -top)
    cairo.cairo_scale(canvas, (whole or size[0]) / own.width, (whole or size[1]) / own.height)
    saved = rsvg.rsvg_handle_render_document(handle, canvas, own, None) and not cairo.cairo_surface_write_to_png(
        surface, os.fsencode(path))
    cairo.cairo_destroy(canvas)
    cairo.cairo_surface_destroy(surface)
    gobject.g_object_unref(handle)
    return "" if saved else "it can't be drawn or saved"


def jobs(sources):
    """Every picture to be drawn: its name, and what `render` takes."""
    styles = {cut[2]: (sources / cut[2]).read_bytes() for cut in CUTS}
    for path in sorted(sources.rglob("*.svg")):
        name, svg = str(path.relative_to(sources).with_suffix(".png")), path.read_bytes()
        yield name, (svg, b"", 0, 0, 0, 0)
        for folder, cuts, style, *place in CUTS:
            if name.startswith(folder):
                yield name.replace(folder, cuts), (svg, styles[style], *place)


def digest(job):
    svg, style, *place = job
    return hashlib.md5(b"%b %b %b" % (svg, style, repr(place).encode())).hexdigest()


def draw(path, job):
    """The picture appears whole or not at all, since a game may be reading it."""
    path.parent.mkdir(parents=True, exist_ok=True)
    fresh = path.with_suffix(".new")
    reason = render(*job, fresh)
    if not reason:
        fresh.replace(path)
    return reason


def main():
    sources, folder, memory = map(Path, sys.argv[1:])
    known = remembered(memory)
    now, wanted = {}, {}
    for name, job in jobs(sources):
        now[name] = digest(job)
        if known.get(name) != now[name] or not (folder / name).exists():
            wanted[name] = job
    for name in known.keys() - now.keys():
        (folder / name).unlink(missing_ok=True)
    with ThreadPoolExecutor(os.cpu_count()) as pool:
        reasons = pool.map(lambda name: draw(folder / name, wanted[name]), wanted)
    failed = {name: reason for name, reason in zip(wanted, reasons) if reason}
    write(memory, as_json({name: mark for name, mark in now.items() if name not in failed}))
    sys.exit("\n".join(f"{folder / name}: {reason.strip()}" for name, reason in failed.items()) or 0)


if __name__ == "__main__":
    main()
