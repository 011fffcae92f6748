#!/usr/bin/env python3
"""Makes res/sound/*.ogg with sox: soft effects from plucked strings, bells, wood and skin, and three quiet pieces of music.

usage: sounds.py [NAME...]      (needs the package sox; what it makes is committed)
"""
import os
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor

OUT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../res/sound")


def sox(*words):
    subprocess.run(["sox", "-R", "-V1", *" ".join(str(word) for word in words).split()], check=True)


# ---- Sources of sound: arguments after sox's `synth`, with a start in seconds and a gain in decibels.
def string(at, length, note, gain=0):
    return f"{length} pluck {note} fade l 0 {length} {length} gain {gain - 3} pad {at}"


def bell(at, length, pitch, gain=0):
    return f"{length} sine {pitch} fade l 0.002 {length} {length} gain {gain - 3} pad {at}"


def drum(at, pitch, gain=0):
    return f"0.5 sine {pitch}:{pitch // 2} fade l 0.003 0.5 0.5 gain {gain - 3} pad {at}"


def knock(at, pitch, gain=0):
    return f"0.09 whitenoise fade l 0 0.09 0.09 bandpass {pitch} 1o gain {gain} pad {at}"


def rustle(at, length, pitch, gain=0):
    return f"{length} pinknoise fade t {length / 4} {length} {length / 2} bandpass {pitch} 1.5o gain {gain} pad {at}"


def horn(at, length, pitch, gain=0):
    return f"{length} sawtooth {pitch} fade t 0.13 {length} 0.4 lowpass 650 gain {gain - 6} pad {at}"


def rumble(at, length, pitch, gain=0):
    return f"{length} brownnoise fade t {length / 8} {length} {length / 2} lowpass {pitch} gain {gain} pad {at}"


def run_of(notes, at, gap, length=1.0, gain=-1):
    return [string(round(at + i * gap, 2), length, note, gain) for i, note in enumerate(notes.split())]


# ---- name: (room, loudness in decibels, layers)
SPARKLE = run_of("E5 B5 E6", 0, 0.12) + [bell(0.24, 1.3, 2637, -12)]
EFFECTS = {
    # the interface
    "sure": (20, -9, [string(0, 0.4, "D5"), string(0.03, 0.4, "A5", -4), knock(0, 1800, -8)]),
    "cancel": (20, -11, [string(0, 0.35, "A4"), string(0.06, 0.4, "E4", -2), knock(0, 900, -8)]),
    "tile": (15, -13, [drum(0, 260, -4), knock(0, 700, -4)]),
    "element": (25, -11, [string(0, 0.5, "G4"), knock(0, 1200, -6)]),
    "order": (30, -9, [*run_of("G4 D5", 0, 0.07, 0.6), drum(0, 140, -3)]),
    "coin": (25, -11, [bell(0, 0.35, 2637, -2), bell(0, 0.25, 4120, -8), bell(0.08, 0.5, 3520, -4), bell(0.08, 0.3, 5510, -10)]),
    "level_up": (45, -7, [*run_of("D4 G4 A4 D5 G5", 0, 0.09, 1.2), bell(0.36, 1.4, 1568, -12), drum(0, 110, -3)]),
    # sieges
    "siege_ram": (45, -7, [rustle(0, 0.5, 400, -12), drum(0.7, 70), knock(0.7, 260, 2), rumble(0.7, 0.6, 300, -3)]),
    "siege_bolt": (30, -10, [knock(0.1, 1400, -10), knock(0.25, 1500, -10), string(0.4, 0.4, "A2"), rustle(0.42, 0.4, 2400, -5)]),
    "siege_throw": (30, -10, ["0.35 sawtooth 70:55 fade t 0.05 0.35 0.1 lowpass 420 tremolo 23 80 gain -8", rustle(0.35, 0.5, 900, -2), knock(0.6, 320)]),
    "siege_stone": (45, -7, [rustle(0, 0.35, 1600, -10), drum(0.35, 64), rumble(0.35, 0.7, 500), knock(0.5, 900, -8), knock(0.62, 1200, -12)]),
    "siege_ladder": (40, -9, [rustle(0, 0.45, 700, -8), knock(0.5, 420), drum(0.5, 120, -3), horn(0.6, 0.7, 220, -4)]),
    "siege_breach": (60, -6, [drum(0, 58), rumble(0, 1.8, 420), *(knock(at, 500 + at * 700, -at * 8) for at in (0.05, 0.2, 0.42, 0.7, 0.95))]),
    "siege_drums": (55, -8, [*(drum(at, pitch) for at, pitch in ((0, 80), (0.35, 80), (0.7, 105), (0.88, 105), (1.05, 70))), horn(1.05, 1.1, 147, -3)]),
    # taps on buildings, and their soldiers
    "hall": (60, -8, [drum(0, 90), bell(0, 1.6, 196, -6), bell(0, 1.3, 293, -9), bell(0, 0.9, 523, -14)]),
    "infantry": (30, -11, [bell(0, 0.3, 2210, -6), bell(0, 0.25, 3470, -8), rustle(0, 0.16, 5200, -8), bell(0.13, 0.4, 2630, -6), drum(0.02, 130, -4)]),
    "cavalry": (20, -4, [knock(at, pitch, -at * 5) for at, pitch in [(0, 520), (0.11, 430), (0.2, 560), (0.42, 520), (0.53, 430), (0.62, 560)]]),
    "archers": (25, -7, [string(0, 0.25, "D3"), rustle(0.04, 0.3, 2600, -6), knock(0.36, 1000, -6)]),
    "vehicles": (25, -10, ["0.45 sawtooth 62:78 fade t 0.05 0.45 0.2 lowpass 420 tremolo 23 80 gain -6", knock(0.4, 300), drum(0.4, 90, -4)]),
    "workshop": (20, -10, [knock(0, 900), drum(0, 210, -7), knock(0.2, 980, -2), drum(0.2, 220, -9)]),
    "store": (20, -11, [drum(0, 95), rustle(0.03, 0.35, 1500, -8)]),
    "smithy": (35, -12, [bell(0, 0.7, 1480, -4), bell(0, 0.5, 2890, -7), bell(0, 0.3, 4710, -10), knock(0, 2400, -4), bell(0.28, 0.5, 1480, -10)]),
    "institute": (45, -10, [*run_of("A4 D5 E5", 0, 0.13), rustle(0, 0.2, 3500, -14)]),
    "bell": (55, -11, [bell(0, 1.5, 784, -3), bell(0, 1, 1570, -9), bell(0, 0.6, 2360, -13), knock(0, 2000, -12)]),
    "tavern": (30, -11, [bell(0, 0.3, 1975, -6), bell(0.05, 0.35, 2349, -7), *run_of("G4 A4", 0.16, 0.12, 0.8)]),
    "gate": (45, -9, [rumble(0, 0.8, 240), drum(0.62, 75), knock(0.62, 380, -4)]),
    "drum": (35, -8, [drum(0, 110), drum(0.2, 110, -3), drum(0.32, 150), knock(0, 600, -10), knock(0.32, 700, -10)]),
    "hospital": (50, -12, [bell(0, 0.9, 880, -4), bell(0.14, 0.9, 1175, -5), bell(0.28, 1.2, 1318, -6)]),
    "horn": (50, -14, [horn(0, 0.9, 147), horn(0, 0.9, 147.8), horn(0.2, 0.7, 220, -6)]),
    "build_start": (30, -9, [knock(0, 800, -2), knock(0.16, 900, -3), drum(0, 170, -4), *run_of("D4 A4", 0.3, 0.08, 0.8)]),
    "build_done": (50, -7, [drum(0, 100), *run_of("G4 B4 D5 G5", 0, 0.11, 1.2), bell(0.33, 1.2, 1568, -13)]),
    # harvest
    "food": (20, -11, [rustle(0, 0.22, 2400), rustle(0.16, 0.25, 3000, -2), string(0.1, 0.5, "A4", -4)]),
    "wood": (20, -10, [knock(0, 620), drum(0, 190, -4), knock(0.17, 760, -3), string(0.12, 0.4, "E4", -6)]),
    "stone": (25, -6, [knock(0, 2100), bell(0, 0.12, 1900, -8), knock(0.15, 1500, -3), rustle(0.18, 0.25, 900, -8)]),
    # war
    "march": (45, -8, [*(drum(at, 95, -2) for at in (0, 0.28, 0.42, 0.56)), horn(0.1, 1, 147, -6)]),
    "result": (55, -8, [drum(0, 80), bell(0, 1.6, 233, -6), bell(0, 1.2, 349, -10), *run_of("D4 A4", 0.2, 0.12, 1.2, -4)]),
    "sword": (25, -9, [rustle(0, 0.14, 3800, -4), bell(0.08, 0.35, 2470, -9), bell(0.08, 0.25, 3890, -11), drum(0.08, 120)]),
    "arrow": (15, -12, [rustle(0, 0.35, 3200), string(0, 0.2, "G3", -4)]),
    "fire": (35, -10, [rumble(0, 0.8, 900), rustle(0, 0.7, 1400, -8), drum(0, 85, -2)]),
    "heal": (55, -12, [bell(0, 0.8, 659, -4), bell(0.1, 0.8, 988, -5), bell(0.2, 1.1, 1318, -7), bell(0.3, 1.2, 1976, -12)]),
    # the observatory
    "stars": (65, -11, SPARKLE),
    "stars_ten": (65, -9, [*SPARKLE, *run_of("G5 A5 B5 E6", 0.4, 0.1, 1.6), bell(0.7, 1.6, 1318, -10)]),
    "ascend": (70, -7, [drum(0, 70), bell(0, 2, 147, -5), *run_of("D4 A4 D5 E5 A5", 0.1, 0.15, 1.6), bell(0.7, 1.8, 1760, -11)]),
}

# ---- Music in steps of the five-tone scale, a bar at a time. A digit is a note of one beat, "." after it halves it, "'" lifts
# it by an octave, "-" lets it ring on. Below it each bar has a root, from which the accompaniment takes its pattern of steps.
MUSIC = {
    "login": {
        "key": -5, "tempo": 58, "lift": 10, "pattern": "0 - 3 - 5 - 3 -", "drums": "",
        "roots": "1 1 5 1 5 2 4 1 1 5 5 4 1 4 2 1",
        "melody": """3 - 4 - | 1' - - 5. 4. | 3 - 2 - | 3 - - - | 5 - 4 3 | 2 - 3. 4. 5 | 4 - 3 - | 1 - - - |
                     3' - 2' - | 1' - 5 4 | 5 - - 1' | 4 - - - | 3 4 5. 1'. 5 | 4 - 3 2 | 3 2. 3. 1 - | 1 - - -"""},
    "city": {
        "key": -2, "tempo": 76, "lift": 4, "pattern": "0 3 5 3 7 5 3 5", "drums": "",
        "roots": "1 4 1 2 1 5 4 4 5 1 4 2 1 5 2 1",
        "melody": """1 2. 3. 4 - | 3 4. 5. 4 - | 1' 5. 4. 3 4 | 2 - - - | 3 4. 5. 1' - | 2'. 1'. 5 4 5 | 4 - 3. 2. 3 | 4 - - - |
                     5 4. 5. 1' 2' | 3' - 2'. 1'. 5 | 4 5. 1'. 4 3 | 2 - - 3 | 4 4. 5. 3 - | 2 3. 2. 1 5 | 3 2. 3. 2 1 | 1 - - -"""},
    "battle": {
        "key": -7, "tempo": 96, "lift": 2, "pattern": "0 - 0 3 0 - 5 3", "drums": "0 - - 1 0 - 1 1",
        "roots": "5 5 3 5 4 4 3 5 5 4 3 5 2 3 5 5",
        "melody": """5 5. 1'. 5 4 | 5 - 3 - | 3 3. 4. 3 2 | 5 - - - | 1' 1'. 2'. 1' 5 | 4 - 5 - | 3 4. 3. 2 3 | 5 - - - |
                     3' 3'. 2'. 1' 2' | 1' - 5 4 | 5 4. 3. 4 - | 5 - - - | 2' - 1'. 5. 4 | 3 4. 5. 4 3 | 5 - 3. 2. 3 | 5 - - -"""},
}
SCALE = [0, 2, 4, 7, 9]


def semitones(step):
    return SCALE[step % 5] + 12 * (step // 5)


def notes(piece):
    """All notes of a piece as (beat, semitones above its key, gain)."""
    for number, bar in enumerate(piece["melody"].split("|")):
        beat = number * 4
        for word in bar.split():
            if word != "-":
                yield beat, semitones(int(word[0]) - 1 + 5 * word.count("'")), 0
            beat += 0.5 if "." in word else 1
        assert beat == number * 4 + 4, f"bar {number + 1} has {beat - number * 4} beats"
    for number, root in enumerate(piece["roots"].split()):
        for half, step in enumerate(piece["pattern"].split()):
            if step != "-":
                yield number * 4 + half / 2, semitones(int(root) - 1 + int(step)) - 24, -7


def make_effect(name, folder):
    room, loudness, layers = EFFECTS[name]
    inputs = " ".join(f"{folder}/{i}.wav" for i in range(len(layers)))
    for i, layer in enumerate(layers):
        sox("-n -r 32000 -c 1", f"{folder}/{i}.wav", "synth", layer)
    sox("-m" if len(layers) > 1 else "", inputs, "-C 2", f"{OUT}/{name}.ogg", "pad 0 0.25 reverb", room, "60 40 norm", loudness,
        "reverse fade t 0.1 reverse")


def make_music(name, folder):
    piece = MUSIC[name]
    beat = 60 / piece["tempo"]
    length = 4 * beat * len(piece["roots"].split())
    layers = sorted(notes(piece))
    parts = []
    for first in range(0, len(layers), 16):  # each note has its own channel
        some = layers[first:first + 16]
        parts.append(f"{folder}/part{first}.wav")
        sox("-n -r 32000", parts[-1], "synth 3.5", *(f"pluck %{piece['key'] + tone}" for _, tone, _ in some), "fade l 0.01 3.5 3.4",
            "delay", *(f"{at * beat:.4f}" for at, _, _ in some),
            "remix", ",".join(f"{i + 1}v{0.3 * 10 ** (gain / 20):.3f}" for i, (_, _, gain) in enumerate(some)))
    for half, pitch in enumerate(piece["drums"].split()):
        if pitch != "-":
            parts.append(f"{folder}/drum{half}.wav")
            sox("-n -r 32000 -c 1", parts[-1], "synth", drum(half * beat / 2, [70, 105][int(pitch)], -13 if half else -9),
                f"pad 0 {4 * beat} trim 0 {4 * beat:.4f} repeat {len(piece['roots'].split()) - 1}")
    whole, start, rest = (f"{folder}/{part}.wav" for part in ("whole", "start", "rest"))
    sox("-m", *(f"-v 1 {part}" for part in parts), whole, "gain -6 highpass 55 lowpass 3800 pad 0 3 reverb 55 50 80")
    # The notes that ring on after the end are mixed into the beginning, so that the piece repeats without a break.
    sox(whole, start, f"trim 0 {length:.4f}")
    sox(whole, rest, f"trim {length:.4f}")
    sox("-m -v 1", start, "-v 1", rest, "-C 1", f"{OUT}/{name}.ogg", f"trim 0 {length:.4f} norm gain -l {piece['lift']} gain -12")


def make(name):
    with tempfile.TemporaryDirectory() as folder:
        (make_music if name in MUSIC else make_effect)(name, folder)


os.makedirs(OUT, exist_ok=True)
with ThreadPoolExecutor(os.cpu_count()) as pool:
    list(pool.map(make, sys.argv[1:] or [*MUSIC, *EFFECTS]))
