"""Writes the furnace of the workshop: a bronze cauldron on three legs, about 220 points wide, around its middle."""
import os

import rows
from anime_file import CORE, FLAME, Anime, wave
from anime_parts import fire, rising, smoke

BANDS = "".join(f'<path d="M{x} 92h16v-12h-11v7h6" fill="none" stroke-width="2.5"/>' for x in range(46, 170, 22))
CAULDRON = f"""<svg xmlns="http://www.w3.org/2000/svg" width="220" height="200" viewBox="0 0 220 200">
<g stroke="#1c1512" stroke-width="3" stroke-linejoin="round">
<path d="M100 140h20l-3 44h-14z" fill="#6d5230"/>
<path d="M44 56V14h30v42h-9V24H53v32zM146 56V14h30v42h-9V24h-12v32z" fill="#a37a3e"/>
<path d="M50 128l26 14-14 40 6 12H40l4-12zM170 128l-26 14 14 40-6 12h28l-4-12z" fill="#96703b"/>
<path d="M32 62h156q6 92-78 92T32 62z" fill="#b98b4a"/>
<path d="M160 64h26q4 86-76 88q54-22 50-88z" fill="#96703b" stroke="none"/>
<path d="M33 73h154l-3 26H36z" fill="#4f8a6b"/>{BANDS}
<rect x="22" y="50" width="176" height="14" rx="5" fill="#e7c67a"/>
<circle cx="110" cy="124" r="15" fill="#2a1814"/><circle cx="110" cy="124" r="8" fill="#e08a2e" stroke="none"/>
</g></svg>
"""
with open(os.path.join(rows.ROOT, "res/art/anime/cauldron.svg"), "w", encoding="utf8") as file:
    file.write(CAULDRON)

anime = Anime("Effect_MoFang")
idle = anime.clip("Effect_MoFangLuHuoXunHuan", 2.4, loop=True)
busy = anime.clip("Effect_MoFangJianZhaoZhong", 2.4, loop=True)
anime.light("glow", "halo", FLAME, size=[330, 330], place=[0, 10])
idle.move("glow", fade=wave(2.4, 0.15, 0.3, 2))
busy.move("glow", fade=wave(2.4, 0.5, 0.85, 4))
fire(anime, busy, 0, 62, 0.7, "blaze")
smoke(anime, idle, 0, 66, 0.45, "#f1e6cb", 0.3, 3, "steam")
anime.part("cauldron", picture="anime/cauldron.png", scale=0.9, place=[0, 20])
idle.move("cauldron", fade=[(0, 1)])
busy.move("cauldron", turn=[(at, angle, ease) for at, angle, ease in wave(2.4, -0.7, 0.7, 8)])
rising(anime, busy, "star", 8, 130, 110, CORE, 22, 70, name="spark", life=1.2)
anime.save()
