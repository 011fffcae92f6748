"""Robes and armour, from the neck down."""
from portraits_ink import BRONZE, GOLD, PAPER, dark, light, mixed, way

SHOULDERS = "M-27 58C-38 84 -78 90 -102 104C-124 116 -134 150 -138 194L138 194C134 150 124 116 102 104C78 90 38 84 27 58Q16 104 -4 104Q-20 96 -27 58Z"


def neck(brush, face):
    brush.area("M-23 36L-25 74Q0 104 27 74L25 34Z", dark(face.skin, 0.2))


def _lapel(brush, trim, fine):
    brush.cord("M31 62C28 96 -6 132 -50 194", 13, trim)
    if fine: brush.line("M31 66C28 96 -6 132 -50 194", 3.4, GOLD if fine == 2 else light(trim, 0.45), ' stroke-dasharray="1 8"')


def robe(brush, colour, trim, fine=0):
    """A robe that is crossed in front, with the wearer's left side above. fine: 0 plain, 1 patterned, 2 with gold."""
    front = "M31 62C28 96 -6 132 -50 194L138 194C134 150 124 116 102 104C78 90 42 84 31 62Z"
    if fine:
        brush.defs.append('<pattern id="weave" width="26" height="26" patternUnits="userSpaceOnUse" patternTransform="rotate(12)">'
                          f'<path d="M7 13L13 7L19 13L13 19ZM0 0H2V2H0Z" fill="none" stroke="{GOLD if fine == 2 else PAPER}" stroke-width="1.500" stroke-opacity=".4"/></pattern>')
    brush.area(SHOULDERS, colour)
    if fine: brush.area(SHOULDERS, "url(#weave)", 0)
    brush.shade("M-138 194C-134 150 -124 116 -102 104Q-92 99 -80 95C-104 116 -112 150 -114 194Z", 0.22, "#fff3d0")
    brush.area("M-25 66L8 146L32 64Q4 92 -25 66Z", PAPER, 1.6)
    brush.cord("M-31 62C-28 90 -12 116 8 142", 12, trim)
    brush.area(front, dark(colour, 0.1))
    if fine: brush.area(front, "url(#weave)", 0)
    _lapel(brush, trim, fine)
    brush.line("M-84 194Q-88 160 -78 136M86 194Q90 160 80 134M62 194Q58 168 66 150M100 148Q94 134 84 126", 1.7, dark(colour, 0.5))


def hemp(brush, colour, trim, fine=0):
    robe(brush, mixed(colour, "#a08a66", 0.55), mixed(trim, "#8a7350", 0.5))


def pelt(brush, colour, trim, fine=1):
    """A robe with a collar of fur."""
    robe(brush, colour, trim, fine)
    fur = "#e9dfcb" if fine == 2 else "#8a6040"
    collar = "M34 52Q48 74 78 92Q88 104 72 110Q60 108 52 118Q38 126 27 116Q14 126 7 108Q12 84 26 66Z"
    brush.area(collar + way(collar, -1), fur)
    brush.line("M-56 90L-50 98M-40 98L-34 106M-30 82L-26 92M56 90L50 98M40 98L34 106M30 82L26 92", 1.5, dark(fur, 0.35))


def court(brush, colour, trim, fine=2):
    """A king's robe: broad shoulders, sun and moon."""
    robe(brush, colour, trim, 2)
    for x in (-88, 88):
        brush.dot(x, 134, 13, trim if x < 0 else PAPER, 1.6)
        brush.dot(x, 134, 9, "none", 1.3, f' stroke="{GOLD}"')


def _plates(brush, metal, cord, kind):
    """Small pieces, laced in rows, as a fill: plates, scales, or long strips of leather."""
    wide, high, piece, lace = {"plates": (13, 14, "M1 0V10Q6.500 15 12 10V0Z", "M5 3.500H8.500"),
                               "scales": (16, 13, "M0 0Q0 10 8 13Q16 10 16 0Z", "M8 9V9.010"),
                               "strips": (11, 24, "M1 1V23H10V1Z", "M3.500 4H7.500M3.500 20H7.500")}[kind]
    brush.defs.append(f'<pattern id="plates" width="{wide}" height="{high}" patternUnits="userSpaceOnUse"><path d="M0 0H{wide}V{high}H0Z" fill="{dark(metal, 0.35)}"/>'
                      f'<path d="{piece}" fill="{metal}"/><path d="M2.500 1V{high * .6:.0f}" stroke="{light(metal, 0.35)}" stroke-width="1.500"/><path d="{lace}" stroke="{cord}" stroke-width="2"/></pattern>')


def weapon(brush, arm):
    """The weapon behind the shoulder, by the general's favourite arm: halberd, spear, bow, or the flag of a chariot."""
    if arm == 3:
        brush.line("M104 -62L106 128", 1.4, PAPER)
        return brush.cord("M98 -70Q108 -62 112 -48C134 -8 138 60 116 110Q110 124 100 130", 5, "#8a4a30", 1.6)
    brush.cord("M116 194L106 -72", 5, "#8a5a34", 1.6)
    if arm == 4: return brush.area("M106 -96L70 -84L84 -68L66 -50L108 -44Z", "#b8322a")
    if arm == 2: brush.area("M98 -62L116 -63L121 -38L112 -46L106 -34L102 -46L94 -38Z", "#b8322a")
    else: brush.area("M110 -72L84 -80Q70 -80 62 -70Q78 -68 88 -62L110 -56Z", "#c3cbcb")
    brush.area("M99 -66L98 -84L105 -112L113 -85L113 -66Z", "#c3cbcb")


def armour(brush, colour, trim, fine=0, metal="#5a5f63", cape=None, kind="plates"):
    _plates(brush, metal, trim if fine else mixed(metal, PAPER, 0.55), kind)
    brush.area(SHOULDERS, colour)
    brush.line("M-124 194Q-126 176 -120 160M124 194Q126 176 120 160", 1.7, dark(colour, 0.5))
    brush.area("M-52 82Q0 122 52 82L84 104C82 130 88 160 90 194L-90 194C-88 160 -82 130 -84 104Z", "url(#plates)")
    edge = GOLD if fine == 2 else BRONZE if fine else trim
    seam = "M138 166Q112 172 92 158C92 130 76 104 50 82"
    brush.area(f"{seam}C84 84 118 98 130 122C136 136 138 150 138 166Z" + way(f"{seam}C84 84 118 98 130 122C136 136 138 150 138 166Z", -1), "url(#plates)")
    brush.cord(seam + way(seam, -1), 3.4, edge, 1.5)
    if fine:
        brush.dot(0, 150, 21, edge)
        brush.dot(0, 150, 14, light(edge, 0.25), 1.4)
        brush.line("M-8 146Q0 138 8 146M-7 154Q0 161 7 154M-3 149L3 149", 2.2)
    if cape: _cape(brush, cape, edge)
    brush.area("M-31 56C-30 72 30 72 31 54C40 62 50 74 50 84C30 112 -28 112 -48 86C-48 76 -40 64 -31 56Z", trim)
    brush.line("M-38 70Q-4 98 42 70M-44 80Q-4 110 36 90M-14 84Q-2 92 16 86", 1.6, dark(trim, 0.5))


def _cape(brush, colour, clasp):
    half, folds = "M34 66C60 80 104 84 126 108C140 126 142 158 140 194L106 194C106 150 90 118 40 92Z", "M72 92Q114 116 122 192M98 98Q128 126 133 192"
    brush.area(half + way(half, -1), colour)
    brush.line(folds + way(folds, -1), 1.7, dark(colour, 0.5))
    for x in (-46, 46): brush.dot(x, 92, 7, clasp, 1.6)


DRESS = {"robe": robe, "hemp": hemp, "pelt": pelt, "court": court, "armour": armour}
