"""Shared by the scripts of the tables: writes a table with one row a line, and collects the texts, pictures, sounds,
drops and prices that the rows use. texts.py makes tables of these too."""
import json
import os

ROOT = os.path.normpath(os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", ".."))
texts, sprites, sounds, drops, costs, items = {}, {}, {}, {}, {}, {}


def write(name, rows):
    """Writes res/data/NAME.json. The rows are dictionaries whose fields have the order of the record."""
    ids = [row["id"] for row in rows]
    assert len(ids) == len(set(ids)), f"{name}: an id stands twice"
    lines = ",\n".join(json.dumps(row, ensure_ascii=False, separators=(",", ":")) for row in rows)
    _put(f"res/data/{name}.json", "[\n" + lines + "\n]\n" if rows else "[]\n")


def _add(kind, key, value):
    known = kind.setdefault(key, value)
    assert known == value, f"{key} is {known} and {value}"
    return key


def text(id, chinese):
    """The simplified Chinese text of a text id. Returns the id."""
    return _add(texts, id, chinese)


def sprite(id, path):
    return _add(sprites, id, path)


def sound(id, path):
    return _add(sounds, id, path)


def need_item(id):
    return _add(items, id, True)


def drop(id, triples, what="", levels=(0, 999)):
    """A drop that another script's table uses, at these levels of the main building. `what` is a note for the
    reader."""
    return _add(drops, id, (triples, levels))


def cost(cost_id, prices):
    """A price list: [cost_type, cost_num, min_count, max_count] each."""
    return _add(costs, cost_id, prices)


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
