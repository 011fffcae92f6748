"""Pictures that the windows name by themselves: frames by quality, currencies, marks, ways to an item."""
import rows

rows.group("screens")

INK, BRONZE, GOLD = "#1c1512", "#b98b4a", "#e7c67a"
RED, JADE, INDIGO, GREY = "#c9483a", "#4f8a6b", "#33506b", "#9aa0a6"
QUALITY = [GREY, "#5c9e5c", "#4a86c8", "#9a62c7", "#e08a2e", "#cf3a33"]


def sealed(first, folder, entries, colour, size=None):
    """Sprites counting up from `first`, each a tile with its characters; "-" is a gap."""
    for i, entry in enumerate(entries.split()):
        if entry != "-":
            name, characters = entry.split(":")
            rows.seal(f"{folder}/{name}", characters, colour, size)
            rows.sprite(first + i, f"{folder}/{name}.png")


def drawn(id, path, width, height, shapes):
    rows.sprite(id, path + ".png")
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


for i, colour in enumerate(QUALITY):
    n = i + 1
    drawn(1011000 + n, f"frame/item_ground_{n}", 103, 103, ground(103, 103, colour, 10))
    drawn(1011200 + n, f"frame/item_{n}", 103, 103, frame(103, 103, colour, 10))
    drawn(1005000 + n, f"frame/general_ground_{n}", 320, 320, ground(320, 320, colour, 14))
    drawn(1005100 + n, f"frame/general_{n}", 320, 320, frame(320, 320, colour, 14))
    drawn(1994000 + n, f"frame/slot_{n}", 110, 110, ground(110, 110, colour, 55) + "\n" + frame(110, 110, colour, 52))
    drawn(1995000 + n, f"frame/tier_{n}", 64, 64, ground(64, 64, colour, 32) +
          f'\n<path d="M20 26h22l-6-7M44 38H22l6 7" fill="none" stroke="{GOLD}" stroke-width="4" stroke-linejoin="round"/>')
    if n < 6:
        drawn(1005200 + n, f"frame/award_{n}", 103, 103, frame(103, 103, colour, 24))
drawn(1010007, "frame/head", 103, 103, frame(103, 103, BRONZE, 10))
drawn(1010137, "frame/soul", 103, 103, frame(103, 103, INDIGO, 50))
for i, colour in enumerate(QUALITY[1:]):
    drawn(1010013 + i, f"frame/god_skill_{i + 1}", 84, 84, frame(84, 84, colour, 40))
drawn(1018016, "mark/amount", 78, 26, f'<rect width="78" height="26" rx="13" fill="{INK}" fill-opacity=".8"/>')
drawn(1018050, "frame/empty", 103, 103, f'<rect x="3" y="3" width="97" height="97" rx="10" fill="{INK}" fill-opacity=".35" '
      f'stroke="{BRONZE}" stroke-width="3" stroke-dasharray="9 6"/>')
HILLS = ('<rect width="1280" height="720" fill="#dfcda4"/><circle cx="930" cy="190" r="62" fill="#c9483a" fill-opacity=".55"/>'
         '<path d="M0 470Q160 300 330 420T640 380T960 430T1280 330V720H0z" fill="#33506b" fill-opacity=".28"/>'
         '<path d="M0 560Q240 420 460 540T900 510T1280 480V720H0z" fill="#33506b" fill-opacity=".45"/>'
         '<path d="M0 650Q300 560 640 640T1280 590V720H0z" fill="#1c1512" fill-opacity=".6"/>')
drawn(1999999, "screen/hills", 1280, 720, HILLS)

sealed(1001001, "build/site", "hall:官 infantry:步 cavalry:骑 archers:弓 vehicles:车 workshop:械 store:仓 smithy:冶 institute:学 "
       "station:驿 tower:望 tavern:酒 wall:城 drill:演 hospital:医 war:战 farm:田 wood:林 stone:石 inside:空 iron:铁 gold:金 "
       "market:市 mill:坊 arena:武 outside:空 shrine:神", BRONZE)
sealed(1002003, "soldier/type", "infantry:步 cavalry:骑 archers:弓 vehicles:车", JADE, 48)
sealed(1004001, "queue", "free:闲 paid:雇", JADE, 64)
sealed(1010123, "item/ticket", "stars:星 meteor:流", INDIGO)
sealed(1012601, "general/weapon", "short:短 middle:中 long:长", INDIGO, 32)
sealed(1018002, "way", "world:野 forge:锻 workshop:械", JADE, 64)
sealed(1018015, "mark", "token:令", GOLD, 32)
sealed(1018043, "mark", "god:神", RED, 32)
sealed(1018051, "mark", "soul:魂", INDIGO, 32)
sealed(1018017, "jade", "small:玺 middle:玺 great:玺", JADE, 40)
sealed(1018027, "way", "alliance:盟 activity:庆", JADE, 64)
sealed(1018035, "way", "shop:商", JADE, 64)
sealed(1018040, "way", "stars:星 meteor:流 tavern:酒", JADE, 64)
sealed(1018052, "way", "sacrifice:祭 armour:铠 melt:熔 city:城", JADE, 64)
sealed(1019016, "card", "double:二倍 triple:三倍 five:五倍 eight:八倍 ten:十倍", RED)
sealed(1083001, "mark", "first:尊 second:勋", RED, 32)
sealed(1999001, "currency", "gold:金 food:粮 wood:木 stone:石 iron:铁 silver:银 gem:宝 honor:誉 stamina:体 experience:验 "
       "tech:技 alliance:盟 strategy:策 coin:币 jade:玉 vip:贵 - - - merit:勋 dark_iron:玄 seal:印 noble:爵 camp:营", BRONZE, 40)
sealed(1999910, "digit/left", "0:〇 1:一 2:二 3:三", INDIGO, 64)
sealed(1999920, "digit/right", "0:〇 1:一 2:二 3:三", RED, 64)
sealed(1999988, "item/ticket", "wheel:轮", RED, 40)
sealed(1999997, "home", "ground_right:地 ground_left:地", JADE)

rows.save()
