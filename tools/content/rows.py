"""What the content scripts share: they write tables one row a line, and collect texts, pictures and sounds.

A script for the group "city" says `rows.group("city")` first, adds its rows, and ends with `rows.save()`.
"""
import json
import os

ROOT = os.path.normpath(os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", ".."))
_group = None
_parts = {}


def group(name):
    global _group, _parts
    _group = name
    _parts = {"texts": {}, "sprites": {}, "sounds": {}, "needs": {"item": [], "drop": {}, "cost": {}}}


def write(name, rows):
    """Writes res/data/NAME.json; the rows are dictionaries with the fields in the record's order."""
    ids = [row["id"] for row in rows]
    assert len(ids) == len(set(ids)), f"{name}: an id stands twice"
    lines = ",\n".join(json.dumps(row, ensure_ascii=False, separators=(",", ":")) for row in rows)
    _put(f"res/data/{name}.json", "[\n" + lines + "\n]\n" if rows else "[]\n")


def _add(kind, key, value):
    known = _parts[kind].setdefault(str(key), value)
    assert known == value, f"{kind} {key}: {known} and {value}"
    return key


def text(id, chinese):
    """The simplified Chinese text of a text id; gives the id back."""
    return _add("texts", id, chinese)


def sprite(id, path):
    return _add("sprites", id, path)


def sound(id, path):
    return _add("sounds", id, path)


def need_item(id):
    if id not in _parts["needs"]["item"]:
        _parts["needs"]["item"].append(id)
    return id


def drop(id, triples, desc=""):
    """A drop record that another group's table hands out."""
    _parts["needs"]["drop"][str(id)] = {"drop": triples, "desc": desc}
    return id


def cost(cost_id, prices):
    """A price list: [cost_type, cost_num, min_count, max_count] each."""
    _parts["needs"]["cost"][str(cost_id)] = prices
    return cost_id


def save():
    for kind in ("texts", "sprites", "sounds", "needs"):
        _put(f"tools/content/{kind}/{_group}.json", _lines(_parts[kind]))


def _lines(table):
    if not table:
        return "{}\n"
    rows = (f"{json.dumps(k, ensure_ascii=False)}: {json.dumps(v, ensure_ascii=False)}" for k, v in table.items())
    return "{\n" + ",\n".join(rows) + "\n}\n"


def _put(path, content):
    path = os.path.join(ROOT, path)
    os.makedirs(os.path.dirname(path), exist_ok=True)
    with open(path, "w", encoding="utf8") as file:
        file.write(content)
