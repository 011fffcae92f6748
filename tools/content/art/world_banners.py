"""Draws the signs of players and alliances on the world map: banners of alliances, flags of the camps, badges of
rank, jade seals, and the digits of levels."""
import math

from anime_svg import BRONZE, GOLD, INK, PAPER, gradient, save

EDGE = f'stroke="{INK}" stroke-width="2.4" stroke-linejoin="round"'
RED, BLUE, GREEN, BROWN = ("#d9584a", "#8a241a"), ("#4c83ad", "#24405c"), ("#5b9e7c", "#2c5a42"), ("#a0683c", "#55301a")
PURPLE, OCHRE, BLACK = ("#8d68ae", "#4a3168"), ("#d49c3c", "#85571a"), ("#565660", "#1e1e24")
BRIGHT, SILVER = ("#fbe9ae", "#b9852f"), ("#f4f6f8", "#8d98a6")


def dyed(name, colours): return gradient(name, (0, colours[0], 1), (1, colours[1], 1))


def written(character, x, y, size, colour):
    """Bold text around that point."""
    return (f'<text x="{x}" y="{y + size * 0.36:.1f}" font-size="{size}" text-anchor="middle" font-family="LXGW WenKai,WenQuanYi Micro Hei" '
            f'fill="{colour}" stroke="{colour}" stroke-width="{size / 28:.1f}" stroke-linejoin="round">{character}</text>')


def staff(way):
    return "".join(f'<path d="{way}" stroke="{colour}" stroke-width="{width}" stroke-linecap="round"/>' for colour, width in ((INK, 7), (BRONZE, 4)))


def knob(x, y): return f'<circle cx="{x}" cy="{y}" r="4" fill="{GOLD}" stroke="{INK}" stroke-width="1.6"/>'


# From the lower right corner of the cloth to the lower left one.
HEMS = ("V92L48 78L17 92", "V74L48 93L17 74", "V80q-10.33 18 -20.67 0q-10.33 18 -20.67 0q-10.33 18 -20.66 0")


def banner(beast, hem):
    """A banner that hangs from a crossbar, with the beast's name on a moon."""
    cloth = f"M17 14H79{hem}Z"
    tassels = "".join(f'<path d="M{x} 15V30" stroke="{GOLD}" stroke-width="1.6"/><path d="M{x} 28l4 16h-8Z" fill="#c9483a" stroke="{INK}" stroke-width="1.4" stroke-linejoin="round"/>' for x in (9, 87))
    return (f'<path d="M24 13L48 3L72 13" fill="none" stroke="{GOLD}" stroke-width="2"/>{tassels}<path d="{cloth}" fill="url(#cloth)" {EDGE}/>'
            f'<path d="{cloth}" transform="translate(48 50) scale(.87) translate(-48 -50)" fill="none" stroke="{GOLD}" stroke-width="1.8" stroke-linejoin="round"/>'
            f'<circle cx="48" cy="47" r="23" fill="{PAPER}" stroke="{GOLD}" stroke-width="2.5"/>{written(beast, 48, 47, 34, INK)}'
            f'{staff("M9 13H87")}{knob(8, 13)}{knob(88, 13)}')


def camp_flag(name):
    """A flag on a spear, with tongues of flame along its edge."""
    tongues = ("".join(f"M79 {y}l13 7.5l-13 7.5Z" for y in range(14, 74, 15)) + "".join(f"M{x} 73l7.5 13l7.5 -13Z" for x in range(19, 79, 15)))
    return (f'<path d="{tongues}" fill="{GOLD}" stroke="{INK}" stroke-width="1.8" stroke-linejoin="round"/><path d="M14 14H80V74H14Z" fill="url(#cloth)" {EDGE}/>'
            f'<path d="M21 19H75V69H21Z" fill="none" stroke="{GOLD}" stroke-width="1.6"/>{written(name, 48, 44, 42, "#fff7e0")}'
            f'{staff("M13 12V92")}<path d="M13 1l5 10l-5 4l-5 -4Z" fill="#dfe4ea" stroke="{INK}" stroke-width="1.6" stroke-linejoin="round"/>')


def badge(character):
    """A rosette of metal on two ribbons."""
    rays = " ".join(f"{32 + reach * math.sin(i * math.pi / 12):.1f},{29 - reach * math.cos(i * math.pi / 12):.1f}" for i, reach in enumerate((27, 22) * 12))
    return (f'<path d="M20 40L10 61L21 58L27 63L32 46L37 63L43 58L54 61L44 40Z" fill="url(#cloth)" stroke="{INK}" stroke-width="1.8" stroke-linejoin="round"/>'
            f'<polygon points="{rays}" fill="url(#metal)" stroke="{INK}" stroke-width="1.8" stroke-linejoin="round"/>'
            f'<circle cx="32" cy="29" r="18" fill="url(#cloth)" stroke="{INK}" stroke-width="1.2"/>{written(character, 32, 29, 25, "#fff7e0")}')


def jade_seal(size, golden):
    """A seal: a block with a coiled dragon as its handle."""
    dragon = "M20 36C12 22 24 12 32 20S46 28 44 14"
    trim = f'<path d="M9 50L32 59L55 50" fill="none" stroke="{GOLD}" stroke-width="4"/>' if golden else ""
    return (f'<g transform="translate(32 36) scale({size}) translate(-32 -36)"><path d="M8 37L32 29L56 37V53L32 62L8 53Z" fill="url(#jade)" {EDGE}/>'
            f'<path d="M9.5 37L32 30L54.5 37L32 45Z" fill="#d9f2df"/><path d="M32 45L55 37V52.5L32 61Z" fill="#123" fill-opacity=".22"/>{trim}'
            + "".join(f'<path d="{dragon}M42 36Q46 30 40 25" fill="none" stroke="{colour}" stroke-width="{width}" stroke-linecap="round"/>'
                      for colour, width in ((INK, 11), (GOLD if golden else "#8fd0a6", 7), ("#ffffffaa", 1.5)))
            + f'<path d="M38 12L36 4L43 8Q52 6 56 13Q50 19 41 17Z" fill="{GOLD if golden else "#8fd0a6"}" stroke="{INK}" stroke-width="2" stroke-linejoin="round"/>'
            f'<circle cx="47" cy="11.5" r="1.5" fill="#c9483a"/></g>')


def digits():
    """The digits 0 to 9, each 10 x 18 points and drawn at twice that size."""
    return "".join(f'<text x="{10 + 20 * digit}" y="29" font-size="30" text-anchor="middle" font-family="WenQuanYi Micro Hei" fill="#fff7e0" '
                   f'stroke="{colour}" stroke-width="{width}" stroke-linejoin="round">{digit}</text>' for digit in range(10) for colour, width in ((INK, 3.6), ("#fff7e0", 1)))


if __name__ == "__main__":
    for i, beast in enumerate("龙虎熊鹰狼豹鹿鹤马牛凤龟"):
        cloth = (BLUE, OCHRE, BROWN, RED, BLACK, PURPLE, GREEN)[i % 7]
        save(f"{i + 1:02}", 96, 96, banner(beast, HEMS[i % 3]), dyed("cloth", cloth), "alliance/flag")
    for i, (name, cloth) in enumerate(zip("晋楚秦齐", (BLUE, RED, BLACK, GREEN)), 1):
        save(f"flag_{i}", 96, 96, camp_flag(name), dyed("cloth", cloth), "camp")
    for name, character, cloth, metal in (("first", "尊", RED, BRIGHT), ("second", "勋", BLUE, SILVER)):
        save(name, 64, 64, badge(character), dyed("cloth", cloth) + dyed("metal", metal), "mark")
    for name, size, golden in (("small", 0.7, False), ("middle", 0.88, False), ("great", 1, True)):
        save(name, 64, 64, jade_seal(size, golden), dyed("jade", ("#a6dfb8", "#4f9a72")), "jade")
    save("lv_number", 200, 36, digits(), folder="worldmap/notPlist")
