"""Formula texts of the tables: numbers, the caller's variables, + - * / and parentheses, math.floor and math.max."""
import re

_ATTRIBUTES = {"force", "intelligence", "political", "governing", "charm"}
_FIGHTER = {"hero_wu", "hero_zhi", "hero_zheng", "hero_tong", "hero_mei", "hero_lv", "skill_lv"}
KNOWN = {  # the variables that each kind of formula can use
    "talent": {"star"},
    "march": {"lv"} | {f"allSxVar.{name}" for name in _ATTRIBUTES},
    "battle": {f"v1.{name}" for name in _ATTRIBUTES | {"lv", "skill_lv"}},
    "hit points": {f"v.{name}" for name in _FIGHTER},
    "duel": {f"v1.{name}" for name in _FIGHTER},
    "duel buff": {f"{side}.{name}" for side in ("v1", "v2") for name in _FIGHTER} | {"distance"},
}


def formula(kind, text):
    """Returns the text after checking that it uses only variables that its caller provides."""
    names = set(re.findall(r"[A-Za-z_][\w.]*", text)) - {"math.floor", "math.max"}
    assert names <= KNOWN[kind], f"{text}: {names - KNOWN[kind]}"
    eval(re.sub(r"[A-Za-z_][\w.]*", lambda m: {"math.floor": "int", "math.max": "max"}.get(m[0], "7.0"), text) or "0")
    return text
