"""Pictures that the windows name by themselves: frames by quality, currencies, marks, ways to an item."""
import rows


INK, BRONZE, GOLD = "#1c1512", "#b98b4a", "#e7c67a"
RED, JADE, INDIGO, GREY = "#c9483a", "#4f8a6b", "#33506b", "#9aa0a6"
QUALITY = [GREY, "#5c9e5c", "#4a86c8", "#9a62c7", "#e08a2e", "#cf3a33"]


def sprites(first, folder, names):
    """Sprites with ids counting up from `first`."""
    for i, name in enumerate(names.split()): rows.sprite(first + i, f"{folder}/{name}.png")


def drawn(id, path, width, height, shapes):
    rows.sprite(id, path + ".png")
    picture(path, width, height, shapes)


def picture(path, width, height, shapes):
    rows._put(f"res/art/{path}.svg", f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" '
                                     f'viewBox="0 0 {width} {height}">\n{shapes}\n</svg>\n')


def ground(width, height, colour, radius):
    """A dark tile that glows in its quality's colour from below."""
    return (f'<defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="#4a2a22"/><stop offset="1" stop-color="{colour}"/>'
            f'</linearGradient></defs>\n'
            f'<rect x="2" y="2" width="{width - 4}" height="{height - 4}" rx="{radius}" fill="{INK}"/>\n'
            f'<rect x="2" y="2" width="{width - 4}" height="{height - 4}" rx="{radius}" fill="url(#g)" fill-opacity=".75"/>')


def frame(width, height, colour, radius):
    """A border with a golden line within and, unless it is round, a nail at each corner."""
    corners = [(x, y) for x in (9, width - 9) for y in (9, height - 9)] if radius < width / 3 else []
    nails = "".join(f'<circle cx="{x}" cy="{y}" r="3" fill="{GOLD}"/>' for x, y in corners)
    return (f'<rect x="3" y="3" width="{width - 6}" height="{height - 6}" rx="{radius}" fill="none" stroke="{colour}" '
            f'stroke-width="5"/>\n<rect x="6.5" y="6.5" width="{width - 13}" height="{height - 13}" rx="{radius - 3}" '
            f'fill="none" stroke="{GOLD}" stroke-opacity=".6"/>\n{nails}')


def mixed(colour, other, part):
    pairs = zip(*([int(c[i:i + 2], 16) for i in (1, 3, 5)] for c in (colour, other)))
    return "#" + "".join(f"{round(a + (b - a) * part):02x}" for a, b in pairs)


def item_ground(colour):
    """The background of an item's characters: the colour of its quality, lit from the middle."""
    return (f'<defs><radialGradient id="g" cy=".42" r=".75"><stop stop-color="{mixed(colour, "#ffffff", .12)}"/>'
            f'<stop offset=".55" stop-color="{mixed(colour, INK, .35)}"/><stop offset="1" stop-color="{mixed(colour, INK, .8)}"/>'
            f'</radialGradient></defs>\n<rect x="3" y="3" width="97" height="97" rx="12" fill="url(#g)"/>\n'
            f'<g fill="none" stroke="#fff" stroke-opacity=".07" stroke-width="2"><circle cx="51.5" cy="51.5" r="33"/>'
            f'<circle cx="51.5" cy="51.5" r="41"/></g>')


METAL = ('<linearGradient id="m" x2="0" y2="1"><stop stop-color="#fbe9b0"/><stop offset="1" stop-color="#a9783a"/></linearGradient>')


def item_frame(colour, quality):
    """A border of the quality's colour; the better ones have golden corners, the best a gem on top."""
    shapes = (f'<defs><linearGradient id="f" x2="0" y2="1"><stop stop-color="{mixed(colour, "#ffffff", .35)}"/><stop offset=".45" '
              f'stop-color="{colour}"/><stop offset="1" stop-color="{mixed(colour, INK, .45)}"/></linearGradient>{METAL}</defs>\n'
              f'<g fill="none"><rect x="1" y="1" width="101" height="101" rx="14" stroke="{INK}" stroke-width="2"/>'
              f'<rect x="4" y="4" width="95" height="95" rx="11.5" stroke="url(#f)" stroke-width="4.5"/>'
              f'<rect x="7" y="7" width="89" height="89" rx="9" stroke="{INK}" stroke-opacity=".55"/></g>')
    turns = ("", "translate(103 0) scale(-1 1)", "translate(0 103) scale(1 -1)", "translate(103 103) scale(-1 -1)")
    for turn in turns if quality > 2 else ():
        shapes += (f'\n<path transform="{turn}" d="M2.5 24V13Q2.5 2.5 13 2.5H24L20 7H14Q7 7 7 14V20Z" fill="url(#m)" '
                   f'stroke="{INK}"/>')
    if quality > 4:
        shapes += (f'\n<path d="M51.5 .5L58 5.5L51.5 10.500L45 5.5Z" fill="url(#m)" stroke="{INK}"/>'
                   f'<path d="M51.5 3L55 5.5L51.5 8L48 5.5Z" fill="{colour}"/>')
    return shapes


def coin(id, path, size, character, colour):
    """A round piece of metal, enamel or stone with its character."""
    half = size / 2
    drawn(id, path, size, size,
          f'<defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="{mixed(colour, "#ffffff", .3)}"/><stop offset="1" '
          f'stop-color="{mixed(colour, INK, .25)}"/></linearGradient></defs>\n'
          f'<circle cx="{half}" cy="{half}" r="{half - 1}" fill="url(#g)" stroke="{mixed(colour, INK, .7)}" stroke-width="1.5"/>'
          f'<circle cx="{half}" cy="{half}" r="{half * .8:.1f}" fill="none" stroke="#fff" stroke-opacity=".35"/>\n'
          f'<text x="{half}" y="{size * .69:.1f}" font-size="{size * .54:.1f}" text-anchor="middle" '
          f'font-family="LXGW WenKai,WenQuanYi Micro Hei" fill="{mixed(colour, INK, .85)}">{character}</text>')


STAR = "M12 1.5L15.2 8.3L22.500 9.2L17.100 14.300L18.500 21.600L12 18L5.500 21.600L6.900 14.300L1.500 9.2L8.800 8.3Z"

for i, colour in enumerate(QUALITY):
    n = i + 1
    drawn(1011000 + n, f"frame/item_ground_{n}", 103, 103, item_ground(colour))
    drawn(1011200 + n, f"frame/item_{n}", 103, 103, item_frame(colour, n))
    drawn(1005000 + n, f"frame/general_ground_{n}", 320, 320, ground(320, 320, colour, 14))
    drawn(1005100 + n, f"frame/general_{n}", 320, 320, frame(320, 320, colour, 14))
    drawn(1994000 + n, f"frame/slot_{n}", 110, 110, ground(110, 110, colour, 55) + "\n" + frame(110, 110, colour, 52))
    drawn(1995000 + n, f"frame/tier_{n}", 64, 64, ground(64, 64, colour, 32) +
          f'\n<path d="M20 26h22l-6-7M44 38H22l6 7" fill="none" stroke="{GOLD}" stroke-width="4" stroke-linejoin="round"/>')
    if n < 6:
        drawn(1005200 + n, f"frame/award_{n}", 103, 103, frame(103, 103, colour, 24))
drawn(1010007, "frame/head", 103, 103, frame(103, 103, BRONZE, 10))
drawn(1010137, "frame/soul", 103, 103, item_frame("#5b8fb9", 6))
for i, colour in enumerate(QUALITY[1:]):
    drawn(1010013 + i, f"frame/god_skill_{i + 1}", 84, 84, frame(84, 84, colour, 40))
drawn(1018016, "mark/amount", 84, 20, f'<defs><linearGradient id="g"><stop stop-color="{INK}" stop-opacity="0"/><stop offset=".25" '
      f'stop-color="{INK}" stop-opacity=".85"/><stop offset=".75" stop-color="{INK}" stop-opacity=".85"/><stop offset="1" '
      f'stop-color="{INK}" stop-opacity="0"/></linearGradient></defs><rect width="84" height="20" fill="url(#g)"/>')
picture("mark/star", 24, 24, f'<defs>{METAL}</defs><path d="{STAR}" fill="url(#m)" stroke="#5e3a12"/>')
picture("mark/star_off", 24, 24, f'<path d="{STAR}" fill="{INK}" fill-opacity=".7" stroke="{BRONZE}" stroke-opacity=".6"/>')
for name, colour in (("advance", JADE), ("break_through", RED)):
    picture(f"mark/{name}", 32, 32, f'<defs>{METAL}</defs><circle cx="16" cy="16" r="14.5" fill="{colour}" stroke="{GOLD}" stroke-width="1.5"/>'
            '<path d="M16 6L24 14.5H19.500V24H12.500V14.5H8Z" fill="url(#m)" stroke="#1c1512" stroke-width=".7"/>')
drawn(1018050, "frame/empty", 103, 103, f'<rect x="3" y="3" width="97" height="97" rx="10" fill="{INK}" fill-opacity=".35" '
      f'stroke="{BRONZE}" stroke-width="3" stroke-dasharray="9 6"/>')
HILLS = ('<rect width="1280" height="720" fill="#dfcda4"/><circle cx="930" cy="190" r="62" fill="#c9483a" fill-opacity=".55"/>'
         '<path d="M0 470Q160 300 330 420T640 380T960 430T1280 330V720H0z" fill="#33506b" fill-opacity=".28"/>'
         '<path d="M0 560Q240 420 460 540T900 510T1280 480V720H0z" fill="#33506b" fill-opacity=".45"/>'
         '<path d="M0 650Q300 560 640 640T1280 590V720H0z" fill="#1c1512" fill-opacity=".6"/>')
drawn(1999999, "screen/hills", 1280, 720, HILLS)

# Laid over a head, this leaves a circle of it visible.
picture("frame/head_round", 103, 103,
        '<defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="#4a2a22"/><stop offset="1" stop-color="#2a1814"/></linearGradient></defs>\n'
        f'<path d="M11 1H92Q102 1 102 11V92Q102 102 92 102H11Q1 102 1 92V11Q1 1 11 1ZM51.5 8a43.5 43.5 0 1 0 .01 0Z" fill="url(#g)" fill-rule="evenodd" '
        f'stroke="{BRONZE}" stroke-width="1.6"/>\n<circle cx="51.5" cy="51.5" r="43.5" fill="none" stroke="{GOLD}" stroke-width="3"/>')

# The buildings, and the empty places inside and outside the walls.
sprites(1001001, "build", "1001 4001 6001 5001 7001 3001 8001 9001 10001 11001 12001 14001 2001 41001 42001 43001 26001 21001 31001 site/inside "
        "36001 16001 45001 46001 47001 site/outside 48001")
sprites(1002003, "soldier/type", "infantry cavalry archers vehicles")
rows.sprite(1004001, "queue/free.png")  # both drawn by feature_icons.py
rows.sprite(1004002, "queue/paid.png")
sprites(1010123, "item/ticket", "stars meteor")
sprites(1012601, "general/weapon", "short middle long")
sprites(1018002, "way", "world forge workshop")
coin(1018015, "mark/token", 32, "令", "#d9b35a")
coin(1018043, "mark/god", 32, "神", "#e0705f")
coin(1018051, "mark/soul", 32, "魂", "#7fb0d6")
sprites(1018017, "jade", "small middle great")
sprites(1018027, "way", "alliance activity")
sprites(1018035, "way", "shop")
sprites(1018040, "way", "stars meteor tavern")
sprites(1018052, "way", "sacrifice armour melt city")
sprites(1019016, "card", "double triple five eight ten")
sprites(1083001, "mark", "first second")
CURRENCIES = """gold food wood stone iron silver gem honor stamina experience tech alliance strategy coin jade vip - - -
merit dark_iron seal noble camp""".split()
for i, name in enumerate(CURRENCIES):
    if name != "-": rows.sprite(1999001 + i, f"currency/{name}.png")  # drawn by icons.py
sprites(1999910, "digit/left", "0 1 2 3")
sprites(1999920, "digit/right", "0 1 2 3")
sprites(1999988, "item/ticket", "wheel")
sprites(1999997, "home", "ground_right ground_left")

