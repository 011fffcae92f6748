"""Writes the pictures of animations and screen effects: res/art/**/*.svg. White parts are coloured by the animation."""
import os

ART = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../../res/art")
INK, BRONZE, GOLD, PAPER, VERMILION, JADE, INDIGO = "#2a1814", "#b98b4a", "#e7c67a", "#f1e6cb", "#c9483a", "#4f8a6b", "#33506b"


def save(name, width, height, body, defs="", folder="anime"):
    os.makedirs(f"{ART}/{folder}", exist_ok=True)
    with open(f"{ART}/{folder}/{name}.svg", "w") as out:
        out.write(f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="0 0 {width} {height}">'
                  f"{'<defs>' + defs + '</defs>' if defs else ''}\n{body}\n</svg>\n")


def round_fade(name, *stops, colour="#fff"):
    marks = "".join(f'<stop offset="{at}" stop-color="{colour}" stop-opacity="{opacity}"/>' for at, opacity in stops)
    return f'<radialGradient id="{name}">{marks}</radialGradient>'


def down_fade(name, colour, begin, bottom=0):
    """Opaque up to `begin` (0 to 1), then fading out."""
    return (f'<linearGradient id="{name}" x1="0" y1="0" x2="0" y2="1"><stop offset="{begin}" stop-color="{colour}"/>'
            f'<stop offset="1" stop-color="{colour}" stop-opacity="{bottom}"/></linearGradient>')


def gradient(name, *stops, across=False):
    """stops: (place, colour, opacity)"""
    marks = "".join(f'<stop offset="{at}" stop-color="{colour}" stop-opacity="{opacity}"/>' for at, colour, opacity in stops)
    return f'<linearGradient id="{name}" x1="0" y1="0" {"x2" if across else "y2"}="1" {"y2" if across else "x2"}="0">{marks}</linearGradient>'
