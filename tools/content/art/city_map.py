"""Lays out the map of the home city, res/layout/map_1.xml: where each building place lies, with its plates, and where the soldiers drill. The
pictures of the city (city_land.py, city_buildings_art.py) take their places from here.

The city is a diamond on a terrace, its gate in the lower right side; a street runs from there to the main building. The wood and food fields lie
below the terrace, the gold under the wall, stone and iron in the hills behind; temples and harbour on the right, towards the river.
"""
import os

WIDTH, HEIGHT = 3600, 1500
SLOPE = 0.4875  # of everything that runs along the streets
GATE = (1858, 557)
MAIN, WALL = 1015, 1016
LOWER = 28  # the main building's foot is that much lower than those of other buildings
PIER = 1023  # its ship lies in the river, 58 points to the right of its holder

INSIDE = {
    1001: (1620, 870), 1002: (1180, 490), 1003: (1420, 590), 1004: (1350, 980), 1005: (2700, 440), 1006: (1120, 725), 1008: (800, 770),
    1009: (1900, 900), 1010: (590, 660), 1011: (730, 1000), 1012: (1860, 1130), 1013: (510, 890), 1014: (870, 545), 1015: (1010, 1010),
    1016: (1858, 650), 1017: (1600, 1100), 1018: (2330, 1010), 1019: (2937, 680), 1020: (2380, 650), 1021: (2680, 1000), 1022: (2120, 1080),
    1023: (2960, 960)}
STEP = (120, 58)  # from one field to the next of its row
ROWS = {2000: (660, 310, -1), 3000: (660, 182, -1), 4000: (90, 1028, 1), 5000: (1390, 178, 1), 6000: (90, 900, 1)}
FIELDS = {row + i + 1: (x + way * i * STEP[0], y + i * STEP[1]) for row, (x, y, way) in ROWS.items() for i in range(5)}
PLACES = INSIDE | FIELDS
WITHOUT_LEVEL = (1019, 1020, 1021, 1022, 1023)

DRILL = (2400, 270)  # the middle of the drill ground
KINDS = ("infantry", "cavalry", "archer", "vehicles")


def wall_foot(x):
    return GATE[1] + SLOPE * (x - GATE[0])


# The wall's three pictures: left edge, width, height. Each begins 30 points below the foot of its left end.
WALL_PICTURES = {"Image_diji_1": (1110, 640, 480), "Image_diji_2": (1940, 406, 370), "Image_diji": (1710, 270, 330)}


def size(place):
    """The area of a place that reacts to taps."""
    if place in FIELDS:
        return 116, 112
    return {MAIN: (340, 300), WALL: (490, 260)}.get(place, (200, 180))  # the wall's reaches to its plate


def slots():
    """The places of the soldiers: a row for each kind, the farthest first. A figure's feet are 30 points below its
    slot."""
    for i in reversed(range(6)):
        for k, kind in enumerate(KINDS):
            along, down = (i - 2.5) * 56, (k - 1.5) * 72
            yield f"{kind}_{i + 1}", DRILL[0] + along + down, DRILL[1] + 30 + SLOPE * (along - down)


def holder(name, x=None, y=None, width=1):
    place = 'at="center"' if x is None else f'x="{x:.0f}" y="{y:.0f}"'
    return f'<panel name="{name}" w="{width}" h="1" {place}/>'


def building(place):
    x, y = PLACES[place]
    width, height = size(place)
    yield f'    <button name="{place}" style="bare" zoom="1" w="{width}" h="{height}" x="{x}" y="{y}" anchor="center">'
    yield f'        {holder("Effect_1")}{holder("autoEffect_1")}'
    if place == WALL:
        for name, (left, _, _) in WALL_PICTURES.items():
            yield f'        <image name="{name}" x="{left - x + width // 2}" y="{wall_foot(left) - 30 - y + height / 2:.0f}"/>'
    else:
        yield '        <image name="Image_diji" at="center"/>'
    yield f'        {holder("autoEffect")}'
    yield "    </button>"


def foot_of(place):
    """The middle of its plate: on the front corner of its yard. Bars of jobs hang below that."""
    x, y = PLACES[place]
    if place in FIELDS: return x, y - 52
    return {MAIN: (x, y - 76 - LOWER), WALL: (x - 186, y - 120)}.get(place, (x, y - 76))  # the wall's stands beside the bridge


def plates(place):
    x, y = PLACES[place]
    field, level = place in FIELDS, place not in WITHOUT_LEVEL
    bubble = 0 if field else {MAIN: 90, WALL: -4}.get(place, 12)
    effects, bubbles = holder(f"{place}_Effect", x, y - LOWER * (place == MAIN), 180 if place == PIER else 1), holder(f"{place}_top_efc", x, y + bubble)
    yield f"        {effects}{bubbles}"
    if field: yield from can_build(place)
    x, y = foot_of(place)
    shift = 13 if level else 0  # the name makes room for the level
    badge = x if field else x - 58
    if field: x += 58  # its name comes and goes beside the level
    yield f'        <panel name="{place}_Image_15" box="tip" w="{104 + shift}" h="30" x="{x}" y="{y}" anchor="center"/>'
    yield f'        <label name="{place}_Text_6" style="light" size="20" w="88" h="28" align="center" x="{x + shift // 2 + 3 * level}" y="{y}" anchor="center"/>'
    yield f'        <image name="{place}_Image_dengj" path="build/badge/1.png" w="38" h="38" x="{badge}" y="{y}" anchor="center"/>'
    yield f'        <label name="{place}_Text_1" style="badge" size="18" w="30" h="24" align="center" x="{badge}" y="{y}" anchor="center"/>'
    yield f'        <image name="{place}_Image_4" w="34" h="34" x="{badge - 36 if field else x + 78}" y="{y}" anchor="center"/>'


def can_build(place):
    """A sign in the middle of an empty field."""
    x, y = PLACES[place]
    yield f'        <panel name="{place}_can_build" box="sign" w="92" h="30" x="{x}" y="{y - 12}" anchor="center">'
    yield '            <label style="light" size="20" text="@homemap_canbuild" w="80" h="28" at="center" align="center"/>'
    yield "        </panel>"


def layout():
    yield '<?xml version="1.0" encoding="UTF-8"?>'
    yield "<!-- The home city. Written by tools/content/art/city_map.py. -->"
    yield f'<layout w="{WIDTH}" h="{HEIGHT}">'
    yield f'    <image name="Image_1" w="{WIDTH // 2}" h="{HEIGHT}" stretch="yes"/>'
    yield f'    <image name="Image_2" w="{WIDTH // 2}" h="{HEIGHT}" x="{WIDTH // 2}" stretch="yes"/>'
    yield '    <panel name="Panel_1">'
    yield '        <image path="home/bridge.png" x="2500" y="742" z="4"/>'  # over the waterfall, under those who walk there
    yield "    </panel>"
    for place in sorted(PLACES, key=lambda place: -PLACES[place][1] + size(place)[1] / 2):
        yield from building(place)
    yield '    <panel name="Panel_2" touch="no">'
    for name, x, y in slots():
        yield f"        {holder(name, x, y)}"
    yield "    </panel>"
    yield '    <panel name="Panel_dw" touch="no">'
    for place in PLACES:
        yield from plates(place)
    yield "    </panel>"
    yield "</layout>"


def check():
    """Checks that no two areas for taps overlap."""
    boxes = {place: (x, y, *size(place)) for place, (x, y) in PLACES.items()}
    for a, (ax, ay, aw, ah) in boxes.items():
        for b, (bx, by, bw, bh) in boxes.items():
            if a < b and abs(ax - bx) < (aw + bw) / 2 and abs(ay - by) < (ah + bh) / 2:
                print(f"{a} and {b} overlap")


if __name__ == "__main__":
    check()
    with open(os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../../res/layout/map_1.xml"), "w") as out:
        out.write("\n".join(layout()) + "\n")
