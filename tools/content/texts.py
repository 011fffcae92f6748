"""Makes all tables, and then those for the names in their rows: texts in both languages, pictures, sounds, drops and
prices.

At the end it lists missing entries, and texts that nothing uses.
"""
import fnmatch
import glob
import importlib
import json
import os
import re

import rows
from chinese import traditional


def load(pattern):
    """All files that match the pattern, by name."""
    found = {}
    for path in sorted(glob.glob(os.path.join(rows.ROOT, pattern))):
        with open(path, encoding="utf8") as file:
            found[os.path.basename(path)[:-5]] = json.load(file)
    return found


def languages():
    """Writes the tables for the numeric text ids, and the traditional Chinese version of each text file."""
    keyed = {key: text for key, text in sorted(rows.texts.items(), key=str) if isinstance(key, str)}
    numbered = dict(sorted((id, text) for id, text in rows.texts.items() if id not in keyed))
    rows._put("res/text/zhcn/tables.json", rows._lines(keyed))
    files = load("res/text/zhcn/*.json")
    turned = iter(traditional([text for texts in (numbered, *files.values()) for text in texts.values()]))
    rows.write("zhcn", [{"id": id, "desc": text} for id, text in numbered.items()])
    rows.write("zhtw", [{"id": id, "desc": next(turned)} for id in numbered])
    for name, texts in files.items():
        rows._put(f"res/text/zhtw/{name}.json", rows._lines({key: next(turned) for key in texts}))


def goods():
    """Adds the drops and prices that other tables use to those of the city."""
    tables = load("res/data/[CD]*.json")
    drops = {row["id"]: row for row in tables["Drop"]}
    for id, (triples, (least, most)) in rows.drops.items():
        drops[id] = {"id": id, "drop_type": 2, "min_level": least, "max_level": most, "rate": 10000, "drop_count": 1,
                     "drop_data": [[*triple, 10] for triple in triples]}
    prices = [row for row in tables["Cost"] if row["cost_id"] not in rows.costs]
    for cost_id, entries in rows.costs.items():
        for i, (kind, amount, least, most) in enumerate(entries):
            # The first row of a price has the price's own number, so that it can be found by either.
            id = 100000 + cost_id * 100 + i if i else 10000 + cost_id
            prices.append({"id": id, "cost_id": cost_id, "min_count": least, "max_count": most, "cost_type": kind, "cost_num": amount})
    rows.write("Drop", [drops[id] for id in sorted(drops)])
    rows.write("Cost", sorted(prices, key=lambda row: row["id"]))


def values(field, member=None):
    """The numbers and keys in a field, including those in nested lists and in lists written as texts."""
    if isinstance(field, list):
        if member is not None and field and not isinstance(field[0], list):
            field = field[member:member + 1]
        return [value for entry in field for value in values(entry, member)]
    return re.split("[,;]", field) if isinstance(field, str) else [str(field)]


def references(tables):
    """The targets to which tables refer: {target: {value: a place that names it}}."""
    found = {}
    with open(os.path.join(rows.ROOT, "tests/data/references.txt"), encoding="utf8") as file:
        lines = [line.split() for line in file if not line.startswith("#")]
    for table, *words in lines:
        target = None
        for word in words:
            if word.endswith(":"):
                target = found.setdefault(word[:-1], {})
                continue
            name, member = re.fullmatch(r"([\w*]+)(?:\[(\d)\])?", word).groups()
            for row in tables.get(table, []):
                for field in fnmatch.filter(row, name):
                    for value in values(row[field], int(member) if member else None):
                        if value not in ("", "0") and not value.startswith("-"):
                            target.setdefault(value, f"{table} {row['id']}, {field}")
    return found


def said(pattern, *files):
    """The matches of the pattern in these files, without comments; each with a file that contains it."""
    found = {}
    for path in (path for name in files for path in glob.glob(os.path.join(rows.ROOT, name), recursive=True)):
        with open(path, encoding="utf8") as file:
            found |= dict.fromkeys(re.findall(pattern, re.sub(r"//.*", "", file.read())), os.path.relpath(path, rows.ROOT))
    return found


def report():
    """Whether a text's key is used. It can stand as a whole in the code, in a layout, an animation or a field of a
    table. Or the code builds it from parts, and at least half of it is written in one piece."""
    tables = load("res/data/*.json")
    pointed = references(tables)
    code = "src/**/*.*", "programs/client/*.*"
    calls = said(r'g_tr(?:_original)?\(\s*(?:std::string\()?"([^"]+)"\)?\s*(\+?)', *code)
    pieces = said(r'"([^"\s]+)"', *code)
    named = said(r'"@([^"]+)"', "res/layout/*.xml", "res/anime/**/*.json") | {key: file for (key, more), file in calls.items() if not more}
    wanted = pointed["text"] | named
    mentioned = {word for table, lines in tables.items() if table not in ("zhcn", "zhtw") for word in re.findall(r"\w+", json.dumps(lines))}
    known = {str(id) for id in rows.texts} | {key for file in load("res/text/zhcn/*.json").values() for key in file}

    def put_together(key):
        return any(key[:end] in pieces or key[-end:] in pieces for end in range((len(key) + 1) // 2, len(key) + 1))

    def show(title, entries):
        if entries := list(entries):
            print(f"{title} ({len(entries)}):", *entries[:40], *["..."] * (len(entries) > 40), sep="\n  ")

    show("Without a text", [f"{key} ({place})" for key, place in wanted.items() if key not in known] +
         [f"{begin}... ({file})" for (begin, more), file in calls.items() if more and not any(key.startswith(begin) for key in known)])
    show("Texts without a user", (key for key in sorted(known - wanted.keys() - mentioned) if not put_together(key)))
    # Leaves out the ids that end in 00, from which code counts, and those that the tutorial gives to its targets.
    for kind, table, ids in ((rows.sprites, "Sprite", r"\b1(?!00[0-2][1-9])\d{6}(?<!00)\b"), (rows.sounds, "Sounds", r"\b5\d{6}(?<!00)\b")):
        show(f"{table} ids without a row", (f"{id} ({place})" for id, place in (pointed[table] | said(ids, *code)).items() if int(id) not in kind))
    items = {row["id"] for row in tables["Item"]}
    show("Items without a row", (id for id in rows.items if id not in items))


if __name__ == "__main__":
    for path in sorted(glob.glob(os.path.join(rows.ROOT, "tools/content/tables/*.py"))):
        importlib.import_module(os.path.basename(path)[:-3])
    languages()
    rows.write("Sprite", [{"id": id, "path": path} for id, path in sorted(rows.sprites.items())])
    rows.write("Sounds", [{"id": id, "sounds_path": path} for id, path in sorted(rows.sounds.items())])
    goods()
    report()
