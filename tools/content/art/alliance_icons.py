"""Draws the small pictures of the alliance's windows."""
import feature_icons
from feature_icons import coin, disc, shape, star, stroke, sword, turned

BOX = shape("M6 24 H42 V42 H6 Z", "red") + shape("M10 24 H14 V42 H10 Z") + shape("M34 24 H38 V42 H34 Z")
feature_icons.ICONS = {
    "alliance/tech": "".join(shape(f"M{x} 7 h6.4 V41 h-6.4 Z", "paper") + stroke(f"M{x + 3.2} 18 V30", "#7a6440", 1.4) for x in (8, 14.4, 20.8, 27.2, 33.6)) +
        stroke("M6 13 H42 M6 35 H42", "#c9483a", 2.2) + star(37, 37, 9),
    "alliance/help": shape("M4 43 C4 27 28 27 28 43 Z", "indigo") + disc(16, 21, 7, "paper") + shape("M20 43 C20 27 44 27 44 43 Z", "red") + disc(32, 21, 7, "paper") + star(24, 8, 6),
    "alliance/report": shape("M9 8 H39 V40 H9 Z", "paper") + shape("M6 4 H42 V9 H6 Z", "wood") + shape("M6 39 H42 V44 H6 Z", "wood") +
        f'<g transform="translate(7.2 7.2) scale(.7)">{turned(45, sword())}</g>',
    "alliance/chest": BOX + shape("M6 24 C6 8 42 8 42 24 Z", "red") + shape("M5 22 H43 V26 H5 Z") + disc(24, 26, 4.6),
    "alliance/chest_open": shape("M8 24 L5 7 H43 L40 24 Z", "wood") + coin(18, 23, 6) + coin(29, 22, 6) + BOX + shape("M5 23 H43 V27 H5 Z"),
}
feature_icons.main()
