"""Draws the people, horses and engines that walk and fight on the maps, as sheets of frames:
res/art/animeFps/**/*.svg. It also writes res/animeFps/**/*.json with the place of each frame.

A figure consists of a few limbs in space. They are turned to the figure's direction and drawn from the farthest to
the nearest. x is forwards, y to its left, z up; `phase` goes from 0 to 1 through one stride or stroke.
"""
import json
import math
import os

from anime_svg import GOLD, INK, save
from city_art import dark, light, mixed

RES = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../../res")
SKIN, WOOD, STEEL, BRONZE, LEATHER, CLOTH = "#eac49c", "#9a6b3c", "#c3cbcb", "#b98b4a", "#6b4630", "#e9dcc0"
DIRECTIONS = {"Ce": 0, "Bei45": 45, "Bei": 90, "Zheng45": -45, "Zheng": -90}
FRAMES = 8


class Figure:
    def __init__(self):
        self.shapes = []

    def limb(self, a, b, width, color, nearer=0.0):
        self.shapes.append(("limb", (a, b), width, color, nearer))

    def ball(self, at, radius, color, nearer=0.0):
        self.limb(at, at, radius * 2, color, nearer)

    def plate(self, points, color, width=1):
        self.shapes.append(("plate", points, width, color, 0))

    def disc(self, at, radius, color, plane="yz", width=1):
        """A round plate: a shield stands across the way ("yz"), a wheel along it ("xz")."""
        x, y, z = at
        turns = [(radius * math.cos(i * math.pi / 8), radius * math.sin(i * math.pi / 8)) for i in range(16)]
        self.plate([(x, y + a, z + b) if plane == "yz" else (x + a, y, z + b) for a, b in turns], color, width)

    def move(self, x=0.0, y=0.0, z=0.0):
        def shifted(p):
            return p[0] + x, p[1] + y, p[2] + z
        self.shapes = [(kind, [shifted(p) for p in points], *look) for kind, points, *look in self.shapes]
        return self

    def join(self, other):
        self.shapes += other.shapes
        return self

    def draw(self, degrees, size=1.0):
        c, s = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))

        def seen(p):
            x, y = p[0] * c - p[1] * s, p[0] * s + p[1] * c
            return x * size, -(p[2] * 0.9 + y * 0.42) * size, y

        drawn = []
        for kind, points, width, color, nearer in self.shapes:
            flat = [seen(p) for p in points]
            far = sum(p[2] for p in flat) / len(flat) - 0.08 * sum(p[2] for p in points) / len(points) - nearer
            drawn.append((far, plate(flat, width * size, color) if kind == "plate" else limb(flat, width * size, color)))
        # Python 3.12 adds more exactly than 3.11. Rounded, shapes at the same distance stay in the same order in both.
        drawn.sort(key=lambda entry: -round(entry[0], 6))
        return '<g fill="none" stroke-linecap="round">' + "".join(body for _, body in drawn) + "</g>"


def line(points, x=0.0, y=0.0):
    path = "L".join(f"{a + x:.1f} {b + y:.1f}" for a, b, _ in points)
    return path + "h.01" if points[0] == points[-1] else path


def edge(color): return mixed(color, INK, 0.62)


def plate(points, width, color):
    return f'<path d="M{line(points)}Z" fill="{color}" stroke="{edge(color)}" stroke-width="{width:.1f}" stroke-linejoin="round"/>'


def limb(points, width, color):
    """Round, and lit from the upper left."""
    strokes = [(0, width + 1.5, edge(color))]
    if width > 6:
        strokes += [(0, width, dark(color, 0.2)), (0.09, width * 0.8, color), (0.2, width * 0.34, light(color, 0.42))]
    elif width > 3:
        strokes += [(0, width, color), (0.16, width * 0.36, light(color, 0.4))]
    else:
        strokes += [(0, width, color)]
    return "".join(f'<path d="M{line(points, -shift * width, -shift * width)}" stroke="{tone}" stroke-width="{wide:.1f}"/>' for shift, wide, tone in strokes)


FLASH, TRAIL = "#fff6cf", "#ffe9a8"


def spark(figure, at, strength):
    """Sparks where weapons meet."""
    if strength < 0.75:
        return
    x, y, z = at
    reach = 9 * strength
    for dx, dz in ((1, 0.2), (-0.3, 1), (0.7, -0.8)):
        figure.limb((x - dx * reach, y, z - dz * reach), (x + dx * reach, y, z + dz * reach), 2.4, FLASH, 30)


def swing(phase, shift=0.0):
    return math.sin(2 * math.pi * (phase + shift))


# ---- people
def trunk(coat, armour, helmet, plume=None, lean=0.0):
    """A coat, a cuirass with its shoulders, a belt and a cape; the plume's colour is that of the company."""
    man, sign = Figure(), plume or BRONZE
    man.limb((0, 0, 15), (lean * 0.4, 0, 22), 17.5, coat)
    man.limb((lean * 0.6 + 5.5, -3, 23), (lean * 0.6 + 5.5, 3, 23), 3, GOLD)
    man.limb((lean * 0.5, 0, 26), (lean, 0, 32), 16, armour)
    for side in (-1, 1):
        man.ball((lean, side * 8.5, 33), 4.2, armour, 1)
    hem = [(lean - 12, 9.5, 17), (lean - 14.5, 0, 15.5), (lean - 12, -9.5, 17)]
    man.plate([(lean - 5, -6, 36), (lean - 5, 6, 36), *hem], sign, 1.2)
    man.plate([*hem, (lean - 11.2, -9.1, 20), (lean - 13.7, 0, 18.5), (lean - 11.2, 9.1, 20)], GOLD, 0.7)
    man.ball((lean + 1, 0, 45), 8.8, helmet)
    man.ball((lean + 4, 0, 43), 6.2, SKIN, 2)
    man.limb((lean + 7, -3, 48.5), (lean + 7, 3, 48.5), 2, GOLD, 1)
    for side in (-1, 1):
        man.ball((lean + 9.8, side * 2.6, 43.5), 0.4, INK, 4)
    man.limb((lean + 1, 0, 54), (lean + 1, 0, 57), 3, GOLD)
    if plume:
        man.limb((lean + 1, 0, 59), (lean - 5, 0, 61), 5, plume)
        man.limb((lean - 5, 0, 61), (lean - 11, 0, 56), 4, plume)
    return man


def legs(man, phase, stride, color=LEATHER):
    for side in (-1, 1):
        step = swing(phase, 0 if side > 0 else 0.5)
        lift = max(0, swing(phase, 0.25 if side > 0 else 0.75)) * 5 * (stride > 0)
        man.limb((0, side * 4, 15), (step * stride, side * 4, 3 + lift), 5.5, color)


def arm(man, side, hand, color, lean=0.0):
    man.limb((lean, side * 9, 32), hand, 5, color)
    man.ball(hand, 2.6, SKIN)


def shield(man, coat, rim):
    for step, (radius, color) in enumerate(((11.5, rim), (9, light(coat, 0.12)), (6.500, coat), (3.2, GOLD))):
        man.disc((11 + step * 0.6, 8, 25), radius, color, width=0.9)


def footman(look, weapon, phase, fights=False, stride=8):
    coat, armour, helmet, plume = look
    strike = max(0, swing(phase)) if fights else 0
    man = trunk(coat, armour, helmet, plume, 2 + 3 * strike)
    legs(man, 0.15 if fights else phase, stride)
    bob = abs(swing(phase)) * 1.5 * (not fights)
    if weapon == "spear":
        reach = 6 + 13 * strike
        hand = (reach, -11, 26)
        arm(man, -1, hand, coat)
        if fights:
            man.limb((reach - 22, -11, 25), (reach + 26, -11, 28), 2, WOOD)
            man.limb((reach + 27, -11, 28), (reach + 33, -11, 28.5), 3.4, STEEL)
            spark(man, (reach + 27, -11, 28), strike)
        else:
            man.limb((hand[0] - 2, -11, 6), (hand[0] + 3, -11, 58), 2, WOOD)
            man.limb((hand[0] + 3, -11, 60), (hand[0] + 3.6, -11, 66), 3.4, STEEL)
        arm(man, 1, (8, 9, 25), coat)
        shield(man, coat, armour)
    elif weapon == "sword":
        up = 1 - strike * 1.7
        hand = (9 + 4 * strike, -10, 28 + 8 * up * fights)
        arm(man, -1, hand, coat)
        tip = (hand[0] + 14 + 4 * strike, -10, hand[2] + 18 * (up if fights else 0.8))
        man.limb(hand, tip, 3, STEEL)
        spark(man, tip, strike)
        arm(man, 1, (8, 9, 25), coat)
        shield(man, coat, armour)
    elif weapon == "bow":
        pull = 9 * (0.5 - 0.5 * math.cos(2 * math.pi * phase)) if fights else 0
        grip = (14, 7, 30) if fights else (7, 10, 24)
        arm(man, 1, grip, coat)
        bow = [(grip[0] - 5 * abs(i / 4) ** 2, grip[1], grip[2] + i * 4) for i in range(-4, 5)]
        for a, b in zip(bow, bow[1:]):
            man.limb(a, b, 2.2, WOOD)
        hand = (grip[0] - 6 - pull, 4 if fights else -10, grip[2] if fights else 23)
        arm(man, -1, hand, coat)
        if fights and phase < 0.7:
            man.limb(hand, (grip[0] + 10 - pull * 0.4, 6, 30), 1.4, CLOTH)
        elif fights:
            flown = 20 + 60 * (phase - 0.7)
            man.limb((grip[0] + flown - 8, 6, 30), (grip[0] + flown, 6, 30), 2, TRAIL)
        man.limb((-8, -5, 24), (-6, -3, 40), 5, LEATHER)
        man.limb((-6, -3, 42), (-5.500, -2.500, 47), 3, CLOTH)
    return man.move(z=bob)


def seated(look, phase):
    coat, armour, helmet, plume = look
    man = trunk(coat, armour, helmet, plume).move(z=-11 + 0.6 * swing(phase))
    for side in (-1, 1):
        man.limb((2, side * 5, 6), (13, side * 5, 8), 6, LEATHER)
        man.limb((13, side * 5, 8), (15, side * 5, 2), 5.500, LEATHER)
        arm(man, side, (9, side * 7, 12), coat)
    return man


# ---- horses
def horse(phase, color, mane, gallop=True):
    animal = Figure()
    bob = 2 * swing(phase, 0.1) * gallop
    animal.limb((-13, 0, 24 + bob), (12, 0, 25 + bob), 16, color)
    animal.limb((15, 0, 29 + bob), (23, 0, 41 + bob), 8.500, color)
    animal.limb((24, 0, 42 + bob), (33, 0, 37 + bob), 7, color)
    animal.limb((13, 0, 37 + bob), (20, 0, 47 + bob), 4, mane)
    animal.limb((29, -3.5, 38.5 + bob), (29, 3.5, 38.5 + bob), 1.4, BRONZE, 6)
    animal.limb((-20, 0, 27 + bob), (-28, 0, 17 + 3 * swing(phase)), 4.500, mane)
    for x, y, shift in ((-13, -4, 0.0), (-13, 4, 0.12), (12, -4, 0.5), (12, 4, 0.62)):
        step = swing(phase, shift) * 10 * gallop
        lift = max(0, swing(phase, shift + 0.25)) * 6 * gallop
        animal.limb((x, y, 19 + bob), (x + step * 0.4, y, 11 + lift), 5.500, color)
        animal.limb((x + step * 0.4, y, 11 + lift), (x + step, y, 3 + lift), 4, mixed(color, CLOTH, 0.45))
    return animal


def rider(look, weapon, phase, fights=False, mount=("#a5683c", "#6a3f28")):
    coat, armour, helmet, plume = look
    strike = max(0, swing(phase)) if fights else 0
    man = trunk(coat, armour, helmet, plume, 2 + 3 * strike).move(z=17)
    cloth = plume or BRONZE
    for side in (-1, 1):
        man.plate([(-9, side * 8.5, 33), (7, side * 8.5, 33), (6, side * 9.5, 19), (-8, side * 9.5, 19)], cloth, 1.2)
        man.plate([(-7, side * 8.8, 23.5), (5.500, side * 8.8, 23.5), (5.500, side * 9.4, 21), (-7, side * 9.4, 21)], GOLD, 0.4)
        man.limb((1, side * 6, 33), (6, side * 10.5, 20), 5.500, LEATHER)
    man.limb((4, 9, 49), (13, 4, 40), 5, coat)
    if weapon == "lance":
        reach = 6 + 12 * strike
        man.limb((4, -9, 49), (reach, -12, 42), 5, coat)
        man.limb((reach - 22, -12, 41 if fights else 36), (reach + 32, -12, 43 if fights else 56), 2.200, WOOD)
        man.limb((reach + 33, -12, 43 if fights else 56.500), (reach + 40, -12, 43.500 if fights else 59), 3.600, STEEL)
        spark(man, (reach + 31, -12, 43.500), strike)
    elif weapon == "flag":
        man.limb((4, -9, 49), (6, -12, 42), 5, coat)
        man.limb((6, -12, 30), (6, -12, 82), 2.200, WOOD)
        flutter = 3 * swing(phase)
        man.plate([(5, -12, 82), (-8, -12 + flutter, 80), (-20, -12 - flutter, 81), (-20, -12 - flutter, 66), (-8, -12 + flutter, 65), (5, -12, 67)], coat)
    return horse(phase, *mount, gallop=not fights).join(man)


# ---- engines
def wheel(engine, x, y, radius, phase):
    engine.disc((x, y, radius), radius, WOOD, "xz", 2)
    for i in range(3):
        angle = math.pi * i / 3 - 2 * math.pi * phase / 6 * 2
        dx, dz = radius * 0.8 * math.cos(angle), radius * 0.8 * math.sin(angle)
        engine.limb((x - dx, y + math.copysign(0.6, y), radius - dz), (x + dx, y + math.copysign(0.6, y), radius + dz), 1.400, LEATHER)


def catapult(phase, fights=False):
    engine = Figure()
    turn = 0 if fights else phase
    for x in (-15, 15):
        for y in (-13, 13):
            wheel(engine, x, y, 8, turn)
    for y in (-9, 9):
        engine.limb((-24, y, 12), (24, y, 12), 5, WOOD)
        engine.limb((-8, y, 14), (4, y, 33), 4, WOOD)
        engine.limb((16, y, 14), (4, y, 33), 4, WOOD)
    engine.limb((4, -9, 33), (4, 9, 33), 4, BRONZE)
    throw = min(max((phase - 0.35) / 0.2, 0), 1) * (1 - min(max((phase - 0.65) / 0.35, 0), 1)) if fights else 0
    angle = math.radians(198 - 110 * throw)
    tip = (4 + 34 * math.cos(angle), 0, 33 + 34 * math.sin(angle))
    engine.limb((4 - 10 * math.cos(angle), 0, 33 - 10 * math.sin(angle)), tip, 4.500, "#b98654")
    engine.ball(tip, 5, LEATHER)
    if throw == 0:
        engine.ball((tip[0], 0, tip[2] + 4), 5, "#9b9a90")
    return engine


def cart(phase, fights=False):
    engine = Figure()
    for y in (-13, 13):
        wheel(engine, -14, y, 10, 0 if fights else phase)
    engine.plate([(-30, -11, 14), (4, -11, 14), (4, 11, 14), (-30, 11, 14)], WOOD)
    for y in (-11, 11):
        engine.plate([(-30, y, 14), (4, y, 14), (4, y, 23), (-30, y, 23)], "#b98654")
    for x, y, z, color in ((-23, -5, 24, CLOTH), (-12, 5, 24, "#d9c79c"), (-3, -4, 24, CLOTH), (-21, 5, 25, "#d9c79c"), (-12, -3, 32, "#e6cf8e")):
        engine.ball((x, y, z), 7, color)
    engine.limb((4, -6, 15), (24, -6, 22), 2.500, WOOD)
    engine.limb((4, 6, 15), (24, 6, 22), 2.500, WOOD)
    return engine.move(x=-8).join(horse(phase, "#a9845c", "#6f5038", not fights).move(x=26))


def stone(phase):
    """A stone has hit: splinters and dust."""
    grown, gone = min(phase * 2, 1), max(phase * 1.3 - 0.3, 0)
    dust = "".join(f'<ellipse cx="{x * grown:.1f}" cy="{y * grown - 6:.1f}" rx="{6 + 15 * grown:.1f}" ry="{5 + 10 * grown:.1f}" fill="#cdbf9c" fill-opacity="{0.75 * (1 - gone):.2f}"/>'
                   for x, y in ((-24, -2), (22, -4), (0, -14), (-10, 4), (12, 5)))
    bits = "".join(f'<circle cx="{x * grown:.1f}" cy="{y * grown + 26 * phase * phase:.1f}" r="{r}" fill="#8f8e85" stroke="{INK}" stroke-opacity="{1 - gone:.2f}" fill-opacity="{1 - gone:.2f}"/>'
                   for x, y, r in ((-34, -34, 4), (30, -40, 5), (4, -52, 4), (-16, -46, 3), (42, -18, 3), (-44, -14, 3)))
    whole = f'<circle cy="-8" r="10" fill="#9b9a90" stroke="{INK}" stroke-width="1.800"/>' if phase < 0.13 else ""
    return dust + bits + whole


# ---- sheets
def sheet(path, cell, frames, foot=20):
    """frames: (name, drawing around the figure's foot). Every frame has the size of the cell."""
    width, height = cell
    columns = max(1, 1024 // width)
    places, body = {}, ""
    for i, (name, drawing) in enumerate(frames):
        x, y = i % columns * width, i // columns * height
        places[name + ".png"] = [x, y, width, height]
        body += f'<g transform="translate({x + width / 2:g} {y + height - foot})"><ellipse rx="{width * 0.24:.0f}" ry="{width * 0.09:.0f}" fill="#000" fill-opacity=".22"/>{drawing}</g>\n'
    folder, name = os.path.split(path)
    save(name, min(columns, len(frames)) * width, (len(frames) + columns - 1) // columns * height, body, folder=folder)
    os.makedirs(f"{RES}/{folder}", exist_ok=True)
    with open(f"{RES}/{path}.json", "w") as out:
        out.write('{"frames": {\n' + ",\n".join(f"{json.dumps(key)}: {json.dumps(value)}" for key, value in places.items()) + "\n}}\n")


def clip(prefix, pose, degrees, size=1.0):
    return [(f"{prefix}_{i + 1}", pose(i / FRAMES).draw(degrees, size)) for i in range(FRAMES)]


RED, GREEN, BLUE = ("#d2443a", "#d3a05c", "#c8d0d2", "#f08a3c"), ("#3f9a62", "#8fb46c", "#b9884c", "#f4e2a0"), ("#4a86bd", "#a9bcc8", "#cfd8dc", "#e0503c")
GUARD, TRIBE, SCOUT = ("#e0b23c", "#f0dca0", "#e8c256", "#d8452f"), ("#c98a3c", "#a9744a", "#e8b93c", "#e8b93c"), ("#6fa098", "#b7a684", "#8f7f62", None)

units = {  # frame prefix: (run, attack, cell)
    "battle_infantry": (lambda p: footman(RED, "sword", p), lambda p: footman(RED, "sword", p, True), (96, 92)),
    "battle_arrow": (lambda p: footman(GREEN, "bow", p), lambda p: footman(GREEN, "bow", p, True), (96, 92)),
    "battle_cavalry": (lambda p: rider(BLUE, "lance", p), lambda p: rider(BLUE, "lance", p, True), (124, 116)),
    "battle_throw": (catapult, lambda p: catapult(p, True), (124, 104)),
    "battle_spear": (lambda p: footman(RED, "spear", p), lambda p: footman(RED, "spear", p, True), (96, 96)),
    "battle_carriage": (cart, lambda p: cart(p, True), (148, 104)),
    "battle_kingdom": (lambda p: rider(GUARD, "flag", p, mount=("#f0eadc", "#c4b490")), lambda p: rider(GUARD, "lance", p, True, ("#f0eadc", "#c4b490")), (124, 124)),
    "battle_huangjin": (lambda p: rider(TRIBE, "lance", p, mount=("#7f6a5c", "#4f3d34")), lambda p: rider(TRIBE, "lance", p, True, ("#7f6a5c", "#4f3d34")), (124, 116)),
    "battle_spy": (lambda p: rider(SCOUT, None, p), None, (124, 112)),
    "battle_all": (lambda p: rider(RED, "flag", p), lambda p: rider(RED, "lance", p, True), (124, 124)),
}

def write():
    for number, (prefix, (run, attack, cell)) in enumerate(units.items(), 1):
        frames = []
        for way, pose in (("run", run), ("atk", attack)):
            for direction, degrees in DIRECTIONS.items() if pose else ():
                frames += clip(f"{prefix}_{way}_{direction}", pose, degrees)
        if prefix == "battle_throw":
            frames += [(f"battle_throw_atk_stone_{i + 1}", stone(i / FRAMES)) for i in range(FRAMES)]
        sheet(f"animeFps/battle/battle_{number}", cell, frames)

    # Soldiers of the home city, on their way to the drill ground, on watch and at rest.
    small = 0.72
    sheet("animeFps/city/city", (88, 84), clip("city_infantry_walk", lambda p: footman(RED, "spear", p, stride=6), -45, small)
          + clip("city_cavalry_walk", lambda p: rider(BLUE, "lance", p), -45, small) + clip("city_archer_walk", lambda p: footman(GREEN, "bow", p, stride=6), -45, small)
          + clip("city_car_walk", catapult, -45, small))
    sheet("animeFps/city/city_move", (60, 64), [frame for name, degrees in (("Zheng45", -45), ("Bei45", 45)) for frame in
          clip(f"city_soldier_move_{name}", lambda p: footman(BLUE, "spear", p, stride=5), degrees, small) + clip(f"city_soldier_sit_{name}", lambda p: seated(BLUE, p), degrees, small)])
    for kind, figure in (("infantry", lambda: footman(RED, "spear", 0, stride=0)), ("cavalry", lambda: rider(BLUE, "lance", 0)), ("archer", lambda: footman(GREEN, "bow", 0, stride=0)), ("car", lambda: catapult(0))):
        for pose, size in ((1, 0.6), (2, 0.76), (3, 0.94)):
            save(f"homeImage_{kind}_pose_{pose}", 96, 96, f'<g transform="translate(48 78)"><ellipse rx="{24 * size:.0f}" ry="{9 * size:.0f}" fill="#000" fill-opacity=".22"/>{figure().draw(-45, size)}</g>', folder="")


if __name__ == "__main__":
    write()
