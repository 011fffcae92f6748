"""Draws what stands on the buttons around the maps: small things of gold, jade and vermilion."""
import math
import os

import rows

INK = "#2a1814"
GRADIENTS = {"gold": ("#f6dd9a", "#b07f35"), "paper": ("#fbf2da", "#d9c492"), "red": ("#e2604f", "#962a22"), "jade": ("#8cc7a5", "#3c7256"),
             "indigo": ("#6d94b8", "#2c4660"), "steel": ("#eef1ee", "#93a0a3"), "wood": ("#b98b4a", "#6d4a26")}


def shape(path, fill="gold", line=1.3):
    return f'<path d="{path}" fill="url(#{fill})" stroke="{INK}" stroke-width="{line}" stroke-linejoin="round"/>'


def stroke(path, color=INK, width=1.6):
    return f'<path d="{path}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round"/>'


def disc(x, y, r, fill="gold"):
    return f'<circle cx="{x}" cy="{y}" r="{r}" fill="url(#{fill})" stroke="{INK}" stroke-width="1.3"/>'


def hole(x, y, r):
    return f'<circle cx="{x}" cy="{y}" r="{r}" fill="#3a211b" stroke="{INK}" stroke-width="1.2"/>'


def turned(degrees, *parts):
    return f'<g transform="rotate({degrees} 24 24)">{"".join(parts)}</g>'


def coin(x, y, r):
    return disc(x, y, r) + f'<circle cx="{x}" cy="{y}" r="{r - 2.4}" fill="none" stroke="#7c5a26" stroke-width=".9"/>' + \
        f'<rect x="{x - r * .28}" y="{y - r * .28}" width="{r * .56}" height="{r * .56}" fill="#3a211b" stroke="{INK}" stroke-width="1"/>'


def sword():
    return shape("M24 3 L27 8 V31 H21 V8 Z", "steel") + stroke("M24 8 V29", "#7d8a8d", 1) + shape("M15 31 H33 V34.5 H15 Z") + shape("M22 34.5 H26 V42 H22 Z", "wood") + disc(24, 43.5, 2.4)


def star(x, y, r, fill="gold"):
    points = [(x + (r if i % 2 == 0 else r * .42) * math.sin(i * math.pi / 5), y - (r if i % 2 == 0 else r * .42) * math.cos(i * math.pi / 5)) for i in range(10)]
    return shape("M" + " L".join(f"{a:.1f} {b:.1f}" for a, b in points) + " Z", fill, 1)


def merlons(left, top, width, count, depth=4):
    """The upper edge of a wall, from left to right."""
    step = width / (count * 2 - 1)
    return " ".join(f"V{top} H{left + step * (2 * i + 1):.1f} V{top + depth}" + (f" H{left + step * (2 * i + 2):.1f}" if i < count - 1 else "") for i in range(count))


def feather(degrees):
    return f'<g transform="rotate({degrees} 24 35)">{shape("M24 35 C17 24 19 8 24 3 C29 8 31 24 24 35 Z", "paper", 1.1)}{stroke("M24 8 V33", "#b79b66", 0.9)}</g>'


def bricks():
    return "".join(shape(f"M{x} {y} h13 v8 h-13 Z", "steel", 1.1) for y, row in ((36, (4.5, 17.5, 30.5)), (28, (11, 24)), (20, (17.5,))) for x in row)


ICONS = {
    # ---- the top bar
    "feature/shop": coin(30, 18, 13) + coin(18, 30, 13),
    "feature/sign": shape("M9 8 H39 V42 H9 Z", "paper") + shape("M9 8 H39 V16 H9 Z", "red") + stroke("M16 4.5 V11 M32 4.5 V11", "#e7c67a", 2.6) + stroke("M16 29 L22 35 L33 22", "#b8322a", 4),
    "feature/rank": shape("M5 30 H17 V43 H5 Z", "steel") + shape("M31 34 H43 V43 H31 Z", "wood") + shape("M17 22 H31 V43 H17 Z") + star(24, 12, 8.5),
    "feature/activity": stroke("M24 3 V9", "#e7c67a", 2) + shape("M17 9 H31 V12.5 H17 Z") + shape("M17 12.5 C7 16 7 30 17 33.5 H31 C41 30 41 16 31 12.5 Z", "red") +
        stroke("M20 13 C16 18 16 28 20 33 M28 13 C32 18 32 28 28 33", "#f0a080", 1.2) + shape("M17 33.5 H31 V37 H17 Z") + stroke("M21 38 V45 M24 38 V46 M27 38 V45", "#e7c67a", 1.8),
    "feature/jade": disc(24, 21, 16, "jade") + stroke("M12.5 16 A13 13 0 0 1 24 9", "#d6f0e0", 2) + hole(24, 21, 5.5) + stroke("M22 37 L19 46 M26 37 L29 46 M24 37 V46", "#c9483a", 2),
    "feature/target": disc(22, 26, 18, "paper") + disc(22, 26, 12.5, "red") + disc(22, 26, 7, "paper") + disc(22, 26, 2.6, "red") + stroke("M22 26 L40 8", INK, 3.6) + stroke("M22 26 L40 8", "#e7c67a", 1.8) + shape("M36 5 L37 11 L43 12 L46 8 L41 7 L40 2 Z", "jade", 1),
    "feature/newbie": stroke("M24 42 C24 32 24 28 24 20", "#3c7256", 3) + shape("M24 24 C12 25 7 17 7 9 C18 8 24 13 24 24 Z", "jade") + shape("M24 20 C25 9 33 5 42 6 C42 16 35 22 24 20 Z", "jade") + shape("M11 40 C14 35 34 35 37 40 L35 44 H13 Z", "wood"),
    "feature/cross": turned(-45, sword()) + turned(45, sword()),
    "feature/online": shape("M12 4 H36 V9 H12 Z") + shape("M12 39 H36 V44 H12 Z") + shape("M14.5 9 H33.5 C33.5 18 26.5 20 26.5 24 C26.5 28 33.5 30 33.5 39 H14.5 C14.5 30 21.5 28 21.5 24 C21.5 20 14.5 18 14.5 9 Z", "paper") +
        f'<path d="M18 14 H30 C28.5 18 25 20 24 22 C23 20 19.5 18 18 14 Z M16.5 38 C17 33 22 32 24 30 C26 32 31 33 31.5 38 Z" fill="#c9483a"/>',
    "feature/rebels": stroke("M11 5 V45", INK, 4.4) + stroke("M11 5 V45", "#b98b4a", 2.4) + shape("M12.5 7 C22 2 28 13 42 7 V29 C28 35 22 24 12.5 29 Z") + stroke("M20 14 C25 13 29 17 35 15.5 M20 20.5 C25 19.5 29 23.5 35 22", "#8a4f1c", 2),
    "feature/stronghold": shape("M10 44 L13 18 H35 L38 44 Z", "steel") + shape("M4 18 L10 10 H38 L44 18 Z", "indigo") + shape("M15 10 L19 4 H29 L33 10 Z", "indigo") + shape("M19 44 V34 C19 28 29 28 29 34 V44 Z", "wood") + stroke("M16.5 24 H20 M28 24 H31.5", INK, 2),
    "feature/king": shape("M14 15 H34 V33 C34 37 14 37 14 33 Z", "red") + shape("M13 30 H35 V35.5 H13 Z") + disc(24, 23, 3.6, "jade") + shape("M3 12 L45 8 V12.5 L3 16.5 Z") +
        "".join(stroke(f"M{x} 15 V{34 - abs(24 - x) % 3}", "#b08a4a", 1) + "".join(disc(x, y, 1.9, "paper" if y % 2 else "red") for y in (19, 24, 29, 34)) for x in (5.5, 10, 38, 42.5)),
    "feature/city": shape(f"M4 44 V26 {merlons(4, 22, 40, 5)} V44 Z", "paper") + shape("M18 44 V36 C18 30 30 30 30 36 V44 Z", "wood") + stroke("M24 22 V4", INK, 2.4) + shape("M24.5 4 L37 8.5 L24.5 13 Z", "red"),
    # ---- the event bar
    "event/training": turned(35, stroke("M24 46 V10", INK, 4.4), stroke("M24 46 V10", "#b98b4a", 2.4), shape("M24 0 L28.5 9 L24 13 L19.5 9 Z", "steel")) +
        shape("M10 12 C16 12 20 10 22 8 C24 10 28 12 34 12 C35 26 31 37 22 43 C13 37 9 26 10 12 Z", "red") + disc(22, 23, 6.4) + disc(22, 23, 2.6, "red") + stroke("M13.5 15.5 C17 15.5 20 14.5 22 13 C24 14.5 27 15.5 30.5 15.5", "#e7c67a", 1.8),
    "event/science": "".join(shape(f"M{8 + i * 6.6:.1f} 9 h5 V39 h-5 Z", "paper", 1) for i in range(5)) + stroke("M7 16 H41 M7 32 H41", "#962a22", 2) +
        "".join(stroke(f"M{10.5 + i * 6.6:.1f} 20 V{27 - i % 2 * 3}", "#4a2a22", 1.5) for i in range(5)),
    "event/help": f'<circle cx="17" cy="24" r="10.5" fill="none" stroke="{INK}" stroke-width="6.6"/><circle cx="17" cy="24" r="10.5" fill="none" stroke="url(#gold)" stroke-width="4.4"/>'
        f'<circle cx="31" cy="24" r="10.5" fill="none" stroke="{INK}" stroke-width="6.6"/><circle cx="31" cy="24" r="10.5" fill="none" stroke="url(#jade)" stroke-width="4.4"/>'
        f'<path d="M21.6 14.6 A10.5 10.5 0 0 1 27.4 22" fill="none" stroke="{INK}" stroke-width="6.6"/><path d="M20.6 14.2 A10.5 10.5 0 0 1 27.5 23.5" fill="none" stroke="url(#gold)" stroke-width="4.4"/>',
    "event/treatment": shape("M21.5 4 H26.5 V9 H21.5 Z", "wood") + disc(24, 15.5, 7.5) + disc(24, 32, 12.5) + stroke("M17 22.6 C21 25 27 25 31 22.6", "#c9483a", 3.2) + stroke("M30 23 L36 29 M31 22.5 L38 24", "#c9483a", 2.2) + f'<text x="24" y="38.6" font-size="14" text-anchor="middle" font-family="LXGW WenKai,WenQuanYi Micro Hei" fill="{INK}">药</text>',
    # ---- the queues of builders, while nothing is built: what there is to build with, and who can be hired
    "queue/free": bricks(),
    "queue/paid": bricks() + disc(35, 13, 9.5, "jade") + stroke("M35 8 V18 M30 13 H40", "#fbf2da", 3),
    # ---- the bottom menu
    "menu/alliance": stroke("M10 4 V46", INK, 4.4) + stroke("M10 4 V46", "#b98b4a", 2.4) + shape("M11.5 6 H43 L36 17.5 L43 29 H11.5 Z", "indigo") + disc(23, 17.5, 6.5) + disc(23, 17.5, 2.4, "red"),
    "menu/bag": shape("M15 15 C2 25 4 45 24 45 C44 45 46 25 33 15 Z", "wood") + shape("M15 15 H33 L38 5 C33 8 29 4 24 7 C19 4 15 8 10 5 Z", "wood") + stroke("M14 15.5 H34", "#c9483a", 3.6) + stroke("M29 16 L33 25 M28 16 L28 26", "#c9483a", 2) + coin(20, 32, 6.5),
    "menu/mail": shape("M4 11 H44 V39 H4 Z", "paper") + stroke("M4 39 L19 25 M44 39 L29 25", "#b79b66", 1.4) + shape("M4 11 H44 L24 28 Z", "paper") + disc(24, 27, 5.6, "red"),
    "menu/task": shape("M11 9 H37 V39 H11 Z", "paper") + shape("M6 5 H42 V10 H6 Z", "red") + shape("M6 38 H42 V43 H6 Z", "red") + stroke("M17 17 H31 M17 22.5 H31 M17 28 H24", "#7a6440", 2) + f'<rect x="26" y="26" width="8" height="8" rx="1" fill="#c9483a"/>',
    "menu/world": disc(35, 13, 6, "red") + shape("M2 42 L17 13 L26 29 L32 21 L46 42 Z", "jade") + shape("M17 13 L22 22.5 L18 20 L15 23.5 L12.5 21.5 Z", "paper", 1) + stroke("M8 42 C16 36 24 40 30 34", "#e7c67a", 2),
    "menu/home": shape("M10 23 H38 V38 H10 Z", "paper") + shape("M3 22 C13 20 20 13 24 4 C28 13 35 20 45 22 L41 26 H7 Z", "indigo") + disc(24, 5, 2.6) + shape("M20 38 V31 H28 V38 Z", "red") + stroke("M14.5 27 V37 M33.5 27 V37", "#962a22", 2.6) + shape("M5 38 H43 V44 H5 Z", "steel"),
    "menu/chat": shape("M5 7 H43 V33 H23 L13 43 V33 H5 Z", "paper", 2) + stroke("M13 16 H35 M13 24 H28", "#962a22", 3.4),
    "menu/compass": disc(24, 24, 20) + disc(24, 24, 15, "paper") + shape("M24 10 L29 24 H19 Z", "red") + shape("M24 38 L29 24 H19 Z", "steel") + disc(24, 24, 2.4),
    "menu/rally": shape("M8 17 V33 C8 43 40 43 40 33 V17 Z", "red") + f'<ellipse cx="24" cy="17" rx="16" ry="7" fill="url(#paper)" stroke="{INK}" stroke-width="1.3"/>' + "".join(disc(x, y, 1.6) for x, y in ((11, 25), (18, 28), (30, 28), (37, 25))) +
        stroke("M25 15 L42 4 M20 14 L8 3", INK, 4) + stroke("M25 15 L42 4 M20 14 L8 3", "#e7c67a", 2.2),
    "menu/beacon": shape("M13 45 L17 27 H31 L35 45 Z", "steel") + shape("M12 21 H36 V28 H12 Z", "steel") + shape("M24 2 C34 10 34 17 29 21 H19 C12 16 17 11 20 12 C20 8 22 5 24 2 Z", "red") + f'<path d="M24 11 C28 15 28 19 26 21 H22 C19 18 22 15 24 11 Z" fill="#ffe9a8"/>',
    # ---- beside the map
    "menu/region": shape("M4 10 L17 5 L31 10 L44 5 V38 L31 43 L17 38 L4 43 Z", "paper") + stroke("M17 5 V38 M31 10 V43", "#b79b66", 1.4) + f'<path d="M9 34 C14 26 20 32 24 25 S32 20 36 16" fill="none" stroke="#c9483a" stroke-width="2.4" stroke-dasharray="3.5 3"/>' + stroke("M34 11 L40 17 M40 11 L34 17", "#c9483a", 2.8),
    "menu/skills": disc(24, 24, 20, "indigo") + shape("M28 4 L12 27 H22 L18 44 L37 19 H26.5 Z"),
    "menu/favorites": shape("M24 46 C11 31 8 25 8 18.5 A16 16 0 0 1 40 18.5 C40 25 37 31 24 46 Z", "red") + star(24, 18.5, 10.5),
    "menu/hunt": stroke("M10 6 C35 5 43 13 42 38", INK, 5.4) + stroke("M10 6 C35 5 43 13 42 38", "#b98b4a", 3.2) + stroke("M10 6 L42 38", "#f1e6cb", 1.4) + stroke("M7 41 L36 12", INK, 3.4) + stroke("M7 41 L36 12", "#e7c67a", 1.7) +
        shape("M43 5 L40 16 L32 8 Z", "steel") + shape("M4 37 L10 35 L13 38 L11 44 L7 45 L3 41 Z", "red", 1),
    "menu/secretary": '<g transform="translate(4.3 3) scale(.82 .95)">' + "".join(feather(degrees) for degrees in (-56, 56, -28, 28, 0)) + shape("M22 34 H26 V46 H22 Z", "wood") + disc(24, 34, 4.6, "red") + "</g>",
}


def main():
    gradients = "".join(f'<linearGradient id="{name}" x2="0" y2="1"><stop stop-color="{top}"/><stop offset="1" stop-color="{bottom}"/></linearGradient>' for name, (top, bottom) in GRADIENTS.items())
    for name, parts in ICONS.items():
        with open(os.path.join(rows.ROOT, "res/art", name + ".svg"), "w", encoding="utf8") as file:
            file.write(f'<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 48 48"><defs>{gradients}</defs>{parts}</svg>\n')


if __name__ == "__main__":
    main()
