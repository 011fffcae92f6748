"""Hats and hair styles. Every function takes the brush, the face and two colours: one for the cloth or metal, one for
the trimming."""
from portraits_face import hair
from portraits_ink import BRONZE, GOLD, dark, light, mixed


def _string(brush, face, colour):
    """The ribbon that holds a cap, tied below the chin."""
    w = face.wide
    brush.line(f"M{w * .98} -14Q{w * 1.02} 30 {w * face.jaw * .8} {face.chin * .86}M{-w * .95} -12Q{-w * .98} 24 {-w * face.jaw * .9} {face.chin * .8}", 2.6, colour)


def _pin(brush, y, colour, reach=30):
    brush.cord(f"M{-reach} {y + 3}L{reach + 4} {y - 3}", 2.6, colour, 1.3)
    brush.dot(-reach - 1, y + 3, 3.4, colour, 1.3)


def _feathers(brush, colour, spread=1.0):
    """Two long tail feathers of a pheasant."""
    quills = "".join(f"M{2 + side * 20 * spread} -82C{side * 26} -112 {side * 66} -132 {side * 92} -104C{side * 108} -86 {side * 116} -62 {side * 122} -34" for side in (-1, 1))
    brush.cord(quills, 5, colour, 1.6)
    brush.line(quills, 5, dark(colour, 0.6), ' stroke-dasharray="2 9" stroke-linecap="butt"')


def knot(brush, face, cloth, trim):
    hair(brush, face)
    brush.area("M-12 -66C-22 -76 -14 -93 2 -93C18 -93 25 -77 16 -66Z", face.hair)
    brush.cord("M-11 -68Q2 -64 15 -68", 5, cloth, 1.4)
    _pin(brush, -79, trim)


def crown(brush, face, cloth, trim):
    """A small crown over the knot: officials and princes."""
    hair(brush, face)
    brush.area("M-17 -64C-22 -76 -20 -88 -24 -96Q-12 -94 -8 -101Q2 -92 12 -102Q15 -94 28 -97C23 -88 25 -76 21 -64Q2 -58 -17 -64Z", trim)
    brush.line("M-18 -71Q2 -65 22 -71M-8 -92Q-6 -78 -8 -67M12 -92Q10 -78 12 -67", 1.4, dark(trim, 0.5))
    brush.dot(2, -82, 4.2, cloth, 1.3)
    _pin(brush, -77, light(trim, 0.3), 34)


def scholar(brush, face, cloth, trim):
    """A gauze cap that rises to the back."""
    hair(brush, face)
    w = face.wide
    brush.area(f"M{-w * .86} -43C{-w * .7} -62 -20 -70 -14 -86L{w * .95} -104C{w * 1.1} -84 {w * 1.02} -60 {w * .98} -38C{w * .5} -58 {-w * .4} -60 {-w * .86} -43Z", cloth)
    brush.line(f"M-6 -62Q0 -76 4 -90M10 -61Q18 -76 22 -95M{w * .64} -54Q{w * .8} -76 {w * .78} -100", 1.8, trim)
    brush.cord(f"M{-w * .84} -44Q0 -66 {w * .98} -40", 4.5, trim, 1.4)
    _string(brush, face, trim)


def tall(brush, face, cloth, trim):
    """The high cap of the south."""
    hair(brush, face)
    brush.area("M-25 -56C-24 -76 -28 -96 -24 -110Q2 -118 32 -111C30 -94 32 -74 32 -55Q4 -68 -25 -56Z", cloth)
    brush.line("M-24 -98Q3 -106 31 -99M-24 -88Q3 -96 31 -89M3 -104L3 -66", 1.6, trim)
    brush.cord("M-25 -58Q4 -70 32 -57", 5, trim, 1.4)
    _string(brush, face, trim)


def general(brush, face, cloth, trim, feathers=False):
    """A flat cap with two upturned wings: commanders."""
    hair(brush, face)
    if feathers: _feathers(brush, mixed(trim, "#8a5a3c", 0.35))
    brush.area("M-28 -54C-32 -68 -30 -78 -42 -88C-46 -99 -30 -105 -22 -96C-12 -88 16 -88 26 -97C36 -106 50 -99 46 -88C36 -78 38 -68 34 -53Q3 -68 -28 -54Z", cloth)
    brush.line("M-33 -95Q-36 -86 -24 -82Q3 -76 29 -83Q40 -87 37 -96", 1.7, trim)
    brush.cord("M-28 -56Q3 -70 34 -55", 4.5, trim, 1.4)
    _string(brush, face, cloth)


def cloth(brush, face, cloth, trim):
    """A wrapped kerchief: soldiers, craftsmen, plain scholars."""
    hair(brush, face)
    w = face.wide
    brush.area(f"M{w * .96} -44C{w * 1.7} -44 {w * 1.6} -16 {w * 1.8} -2C{w * 1.5} 0 {w * 1.3} -14 {w * 1.0} -28Z", dark(cloth, 0.2))
    brush.area(f"M{-w * 1.03} -30C{-w * 1.12} -64 -24 -74 -12 -76C-14 -94 20 -96 18 -76C{w * .9} -72 {w * 1.2} -54 {w * 1.08} -24C{w * .5} -46 {-w * .5} -50 {-w * 1.03} -30Z", cloth)
    brush.line(f"M-12 -76Q4 -70 18 -76M{-w * .8} -46Q-6 -64 {w * .9} -42M{-w * .5} -62Q0 -72 {w * .6} -62", 1.5, dark(cloth, 0.45))


def band(brush, face, cloth, trim):
    """A ribbon over the forehead, with loose ends."""
    w = face.wide
    brush.area(f"M{w} -36C{w * 1.5} -44 {w * 1.7} -26 {w * 2.1} -34C{w * 1.9} -18 {w * 1.4} -18 {w} -26ZM{w} -32C{w * 1.4} -22 {w * 1.5} -6 {w * 1.9} 0C{w * 1.5} 8 {w * 1.2} -8 {w * .96} -22Z", dark(cloth, 0.12), 1.5)
    hair(brush, face)
    brush.area("M-12 -66C-24 -72 -20 -88 -6 -88Q-4 -98 8 -94Q24 -92 20 -76Q20 -70 15 -66Z", face.hair)
    brush.cord("M-11 -68Q2 -64 15 -68", 4, trim, 1.3)
    brush.cord(f"M{-w * .97} -27Q-4 -46 {w * 1.02} -25", 6.5, cloth, 1.4)


def helmet(brush, face, metal, trim, crest="tassel"):
    w = face.wide
    if crest == "feathers": _feathers(brush, trim, 0.7)
    if crest == "tassel": brush.area("M0 -96C2 -114 24 -116 38 -104C54 -92 56 -70 64 -60C48 -58 40 -68 34 -78C26 -88 14 -92 4 -90Z", trim)
    if crest == "brush": brush.area("M-3 -90C-18 -100 -10 -108 -2 -120Q0 -112 4 -110Q8 -114 8 -121C18 -110 20 -98 8 -90Z", trim)
    brush.area(f"M{-w * 1.02} -20C{-w * 1.24} -62 {-w * .66} -89 2 -90C{w * .78} -89 {w * 1.34} -62 {w * 1.14} -22L{w * 1.24} 26Q{w * 1.16} 44 {w * .86} 40L{w * .9} -16"
               f"C{w * .7} -38 {-w * .6} -42 {-w * .86} -22L{-w * .9} 30Q{-w * 1.02} 34 {-w * 1.06} 24Z", metal)
    brush.line(f"M-6 -40C-10 -60 -6 -76 2 -89M{w * .42} -37C{w * .5} -60 {w * .3} -78 4 -89M{-w * .62} -34C{-w * .76} -58 {-w * .44} -78 0 -89M{w * .9} -26C{w * 1.04} -52 {w * .7} -80 4 -89", 1.5, dark(metal, 0.55))
    brush.cord(f"M{-w * .98} -24C{-w * .6} -47 {w * .7} -44 {w * 1.08} -20", 6, trim if crest == "brush" else mixed(metal, GOLD, 0.55), 1.5)
    brush.line(f"M{w * 1.06} -6L{w * 1.1} 32", 1.5, dark(metal, 0.5))
    brush.dot(2, -91, 5.5, GOLD, 1.6)
    brush.area("M-16 -41L-5 -58L8 -42L-4 -32Z", GOLD, 1.5)


def king(brush, face, cloth, trim):
    """A board with strings of jade before the forehead."""
    hair(brush, face)
    brush.area("M-27 -54L-25 -86L31 -90L34 -52Q4 -68 -27 -54Z", cloth)
    brush.cord("M-27 -57Q4 -70 34 -55", 5, GOLD, 1.4)
    _pin(brush, -72, GOLD, 38)
    brush.area("M-66 -88L58 -103L74 -92L-52 -74Z", cloth)
    brush.line("M-64 -87L-51 -75L72 -92", 2.2, GOLD)
    beads = "".join(f"M{x} {-73 - (x + 50) * .145}L{x} {-34 - (x + 50) * .06}" for x in range(-48, 1, 12)) + "".join(f"M{x} {-75 - (x + 50) * .142}L{x} {-44}" for x in range(54, 72, 12))
    brush.line(beads, 6, None, ' stroke-dasharray="0 7"')
    brush.line(beads, 4.2, light(trim, 0.35), ' stroke-dasharray="0 7"')
    _string(brush, face, trim)


def fur(brush, face, cloth, trim):
    """The riders' cap of the steppe."""
    w, pelt = face.wide, "#7a5236"
    hair(brush, face)
    brush.area(f"M{-w} -34C{-w} -74 -20 -92 4 -100C{w * .8} -92 {w * 1.2} -70 {w * 1.08} -30Z", cloth)
    brush.line(f"M4 -99Q-14 -76 -12 -48M4 -99Q24 -76 24 -46", 1.6, trim)
    brush.dot(4, -100, 5, trim, 1.5)
    brush.area(f"M{w * .84} -34C{w * 1.3} -30 {w * 1.36} 8 {w * 1.24} 40L{w * 1.08} 48L{w * .96} 38C{w * .94} 10 {w * .96} -10 {w * .84} -34Z", dark(pelt, 0.15))
    ragged = "".join(f"L{-w * 1.1 + i * w * .188} {-30 - 17 * (1 - (i / 6 - 1) ** 2) + (5 if i % 2 else -1)}" for i in range(13))
    brush.area(f"M{-w * 1.14} -28{ragged}L{w * 1.22} -46C{w * .7} -70 {-w * .7} -74 {-w * 1.12} -50Z", pelt)
    brush.line("M-30 -52L-27 -46M-14 -58L-12 -51M4 -59L5 -52M22 -56L21 -49M36 -50L34 -44", 1.4, light(pelt, 0.3))


def straw(brush, face, cloth, trim):
    """A straw hat, for people who work outdoors or hide."""
    hair(brush, face)
    _string(brush, face, trim)
    straw_colour = "#d6b36c"
    brush.area("M-88 -36C-60 -60 -24 -84 4 -104C34 -84 68 -60 94 -34Q4 -62 -88 -36Z", straw_colour)
    brush.line("M4 -103L-60 -45M4 -103L-32 -50M4 -103L-4 -52M4 -103L26 -51M4 -103L58 -45", 1.3, dark(straw_colour, 0.35))
    brush.line("M-54 -61Q4 -82 60 -60M-28 -80Q4 -90 34 -79", 1.2, dark(straw_colour, 0.35))


def bald(brush, face, cloth, trim):
    """A shaved head, as a punishment or by custom."""
    w = face.wide
    brush.area(f"M{-w * .92} -20C{-w * 1.04} -48 {-w * .66} -66 0 -66C{w * .76} -66 {w * 1.1} -46 {w} -14C{w * .92} -26 {w * .8} -36 {w * .5} -44Q-6 -52 {-w * .66} -40Z", mixed(face.skin, face.hair, 0.45))


def loose(brush, face, cloth, trim):
    """Long hair down to the shoulders, half tied."""
    knot(brush, face, cloth, trim)
    w = face.wide
    brush.area(f"M{w * .9} -26C{w * 1.34} -20 {w * 1.3} 20 {w * 1.5} 50C{w * 1.6} 72 {w * 1.36} 96 {w * 1.2} 108C{w * 1.1} 84 {w * 1.12} 60 {w * 1.02} 40C{w * .9} 10 {w * .98} -8 {w * .9} -26Z", face.hair)
    brush.area(f"M{-w * .9} -28C{-w * 1.24} -10 {-w * 1.12} 30 {-w * 1.22} 50C{-w * 1.26} 66 {-w * 1.1} 84 {-w} 92C{-w * .98} 70 {-w} 52 {-w * .96} 34C{-w * .9} 10 {-w * .96} -10 {-w * .9} -28Z", face.hair)


def buns(brush, face, cloth, trim):
    """A child's two tufts."""
    hair(brush, face)
    for x in (-26, 32):
        brush.dot(x, -70, 14, face.hair)
        brush.cord(f"M{x - 8} -60Q{x} -56 {x + 8} -60", 4, cloth, 1.3)


# ---- women
def _flower(brush, x, y, colour):
    for dx, dy in ((0, -5), (5, -1), (3, 5), (-3, 5), (-5, -1)): brush.dot(x + dx, y + dy, 3.6, colour, 1)
    brush.dot(x, y, 2.4, GOLD, 0)


def high(brush, face, cloth, trim):
    """Two high loops."""
    for x, lean in ((-14, -10), (18, 12)):
        brush.cord(f"M{x} -66C{x - 16 + lean} -82 {x - 12 + lean} -110 {x + lean} -109C{x + 14 + lean} -108 {x + 12 + lean} -82 {x} -66", 8.5, face.hair, 1.4)
    hair(brush, face, True)
    _pin(brush, -70, trim, 30)
    _flower(brush, 34, -56, cloth)


def side(brush, face, cloth, trim):
    """One heavy knot that leans to a side."""
    brush.area("M-16 -62C-22 -86 2 -104 28 -98C54 -96 60 -72 42 -60Z", face.hair)
    hair(brush, face, True)
    brush.line("M-8 -76Q14 -96 40 -82M0 -70Q18 -84 42 -72", 1.3, light(face.hair, 0.22))
    _flower(brush, -14, -72, cloth)
    brush.cord("M30 -88L58 -104", 2.6, trim, 1.2)
    brush.line("M58 -102L58 -84", 4, trim, ' stroke-dasharray="0 6"')


def plain(brush, face, cloth, trim):
    brush.area("M-14 -64C-20 -84 -6 -96 6 -95C22 -94 28 -80 20 -64Z", face.hair)
    hair(brush, face, True)
    brush.cord("M-13 -70Q4 -64 20 -70", 5, cloth, 1.4)
    _pin(brush, -82, trim, 24)


def queen(brush, face, cloth, trim):
    """A golden phoenix over a broad knot."""
    brush.area("M-40 -56C-50 -80 -26 -92 4 -92C36 -92 58 -78 46 -54Z", face.hair)
    hair(brush, face, True)
    brush.area("M4 -66C-8 -74 -22 -72 -36 -84C-32 -92 -20 -92 -14 -90C-18 -100 -10 -106 -4 -104C-2 -110 2 -114 4 -117C8 -112 12 -108 12 -104C20 -106 26 -98 22 -90C30 -92 42 -92 44 -83C30 -72 16 -74 4 -66Z", GOLD)
    brush.dot(4, -86, 4.6, cloth, 1.4)
    brush.line("M-36 -82L-37 -62M45 -81L47 -60", 4.2, None, ' stroke-dasharray="0 6"')
    brush.line("M-36 -82L-37 -62M45 -81L47 -60", 2.8, GOLD, ' stroke-dasharray="0 6"')


HATS = {f.__name__: f for f in (knot, crown, scholar, tall, general, cloth, band, helmet, king, fur, straw, bald, loose, buns, high, side, plain, queen)}
HATS["feathers"] = lambda *a: general(*a, feathers=True)
HATS["plumed"] = lambda *a: helmet(*a, crest="feathers")
HATS["brush"] = lambda *a: helmet(*a, crest="brush")
