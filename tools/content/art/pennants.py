"""Draws the pennants of the player's armies for the list of marches."""
from pathlib import Path

art = Path(__file__).resolve().parents[3] / "res/art"

# name: character, upper and lower colour of the cloth
pennants = {
    "queue_1": ("一", "#d9584a", "#93271f"),
    "queue_2": ("二", "#4c83ad", "#2b4a66"),
    "queue_3": ("三", "#5b9e7c", "#33634b"),
    "queue_4": ("四", "#c58f3a", "#7d541b"),
    "queue_5": ("五", "#8d68ae", "#553a72"),
    "queue_6": ("六", "#5d6f7d", "#35424c"),
    "queue_other": ("军", "#a58a68", "#6b553a"),
    "queue_spy": ("探", "#4a4440", "#221d1a"),
    "mass": ("盟", "#e07a32", "#98401a"),
}

for name, (character, light, dark) in pennants.items():
    (art / f"worldmap_image_{name}.svg").write_text(f"""\
<svg xmlns="http://www.w3.org/2000/svg" width="48" height="48" viewBox="0 0 48 48">
<defs><linearGradient id="c" x2="0" y2="1"><stop stop-color="{light}"/><stop offset="1" stop-color="{dark}"/></linearGradient></defs>
<path d="M9 6H43L38 20.500L43 35H9Z" fill="url(#c)" stroke="#1c1512" stroke-width="1.500" stroke-linejoin="round"/>
<path d="M12 9H39L35.200 20.500L39 32H12Z" fill="none" stroke="#f6e7c1" stroke-opacity=".45"/>
<path d="M8 3V46" stroke="#1c1512" stroke-width="5" stroke-linecap="round"/><path d="M8 3V46" stroke="#b98b4a" stroke-width="2.600" stroke-linecap="round"/>
<text x="23.500" y="27.500" font-size="20" text-anchor="middle" font-family="LXGW WenKai,WenQuanYi Micro Hei" fill="#fff7e0">{character}</text>
</svg>
""")
