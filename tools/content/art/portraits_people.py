"""Puts a person together: light behind, dress, face, beard, hat."""
import math

from portraits_dress import DRESS, neck
from portraits_face import beard, ear, features, mouth, outline
from portraits_hats import HATS
from portraits_ink import PAPER, dark, light


def glow(brush):
    """A little light, so that dark hair is visible on a dark background."""
    brush.defs.append(f'<radialGradient id="glow"><stop offset=".4" stop-color="{PAPER}" stop-opacity=".45"/><stop offset="1" stop-color="{PAPER}" stop-opacity="0"/></radialGradient>')
    brush.dot(0, -8, 118, "url(#glow)", 0)


def halo(brush):
    """The light around a god general, whole within the picture."""
    brush.defs.append('<radialGradient id="halo"><stop offset=".45" stop-color="#fff2b8"/><stop offset=".72" stop-color="#ffc24a" stop-opacity=".7"/>'
                      '<stop offset="1" stop-color="#ff8a2a" stop-opacity="0"/></radialGradient>')
    brush.dot(0, 2, 118, "url(#halo)", 0)
    flames = ""
    for i in range(13):
        turn = math.radians(-207 + i * 19.5)
        (a, b), (c, d), (e, f), (g, h) = ((r * math.cos(turn + t), 2 + r * math.sin(turn + t)) for r, t in ((90, 0), (102, 0.02), (120 - i % 2 * 10, 0.26), (93, 0.22)))
        flames += f"M{a} {b}Q{c} {d} {e} {f}Q{(g + e) / 2} {(h + f) / 2} {g} {h}Z"
    brush.area(flames, "#ffcf66", 0)
    brush.dot(0, 2, 87, "none", 2.4, ' stroke="#fff6d6"')


def person(brush, look, face, dress, hat, whiskers, size=1.0):
    """`dress` and `hat` are a name followed by the function's arguments after brush and face. size: size of the body
    compared with the head."""
    if face.woman: brush.area("M-44 -20C-56 30 -42 60 -48 96L46 96C42 60 60 30 48 -20Z", face.hair)
    neck(brush, face)
    side, brush.side = brush.side, 1  # robes are always closed on the same side
    brush.shapes.append(f'<g transform="translate(0 {-6 - 50 * max(0, size - 1):g}) scale({size:g} {max(1, size):g})">')
    DRESS[dress[0]](brush, *dress[1:])
    brush.shade("M60 88C84 92 124 104 138 194L70 194Q84 130 60 88Z", 0.16)
    brush.shapes.append("</g>")
    brush.side, brush.digits = side, 1
    ear(brush, face)
    brush.defs.append(f'<radialGradient id="face" gradientUnits="userSpaceOnUse" cx="-22" cy="-10" r="74"><stop offset=".35" stop-color="{light(face.skin, 0.25)}"/>'
                      f'<stop offset=".72" stop-color="{face.skin}"/><stop offset=".86" stop-color="{dark(face.skin, 0.16)}"/></radialGradient>')
    brush.area(outline(face), "url(#face)")
    features(brush, face)
    if whiskers not in ("full", "long", "short"): mouth(brush, face)
    if whiskers != "none": beard(brush, face, whiskers, look)
    brush.digits = 0
    HATS[hat[0]](brush, face, *hat[1:])
