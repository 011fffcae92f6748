"""Puts together what all content scripts and screens need: texts in both languages, pictures, sounds, drops and prices.

Run it last, after the scripts of the groups:  tools/content/make.py texts
It ends with a list of what is missing, and of texts that nobody uses.
"""
import fnmatch
import glob
import json
import os
import re

import rows
from chinese import traditional


def load(pattern):
    """All files of that pattern by their name."""
    found = {}
    for path in sorted(glob.glob(os.path.join(rows.ROOT, pattern))):
        with open(path, encoding="utf8") as file:
            found[os.path.basename(path)[:-5]] = json.load(file)
    return found


def merged(kind):
    """What all groups say, by id or key; who says something else about the same one is named."""
    all = {}
    for group, entries in load(f"tools/content/{kind}/*.json").items():
        for id, value in entries.items():
            id = int(id) if id.isdigit() else id
            if all.setdefault(id, value) != value:
                print(f"{kind} {id}: {group} says {value}, another group {all[id]}")
    return dict(sorted(all.items(), key=lambda entry: (isinstance(entry[0], str), entry)))


def languages():
    """The tables behind the numeric text ids, and the traditional twin of each text file."""
    texts = merged("texts")
    keyed = {key: texts.pop(key) for key in list(texts) if isinstance(key, str)}
    rows._put("res/text/zhcn/tables.json", rows._lines(keyed))
    for table, descs in (("zhcn", texts.values()), ("zhtw", traditional(list(texts.values())))):
        rows.write(table, [{"id": id, "desc": desc} for id, desc in zip(texts, descs)])
    for name, texts in load("res/text/zhcn/*.json").items():
        rows._put(f"res/text/zhtw/{name}.json", rows._lines(dict(zip(texts, traditional(list(texts.values()))))))


def needs():
    """Adds the drops and prices that groups hand out to the tables of the items' group."""
    tables = load("res/data/*.json")
    drops = {row["id"]: row for row in tables.get("Drop", [])}
    prices = tables.get("Cost", [])
    priced = set()
    for need in load("tools/content/needs/*.json").values():
        if twice := priced & set(need["cost"]):
            raise SystemExit(f"two scripts price the cost groups {sorted(twice)}")
        priced |= set(need["cost"])
        for id, drop in need["drop"].items():
            drops[int(id)] = {"id": int(id), "drop_type": 2, "min_level": 0, "max_level": 999, "rate": 10000, "drop_count": 1,
                              "drop_data": [[*entry, 10] for entry in drop["drop"]]}
        prices = [row for row in prices if str(row["cost_id"]) not in need["cost"]]
        for cost_id, entries in need["cost"].items():
            for i, (kind, amount, least, most) in enumerate(entries):
                # A price's first row is the one of its number, so that it can be found by either.
                id = 100000 + int(cost_id) * 100 + i if i else 10000 + int(cost_id)
                prices.append({"id": id, "cost_id": int(cost_id), "min_count": least, "max_count": most, "cost_type": kind,
                               "cost_num": amount})
    rows.write("Drop", [drops[id] for id in sorted(drops)])
    rows.write("Cost", sorted(prices, key=lambda row: row["id"]))


def values(field, member=None):
    """The numbers and keys in a field, down to its last list, also those written in a text."""
    if isinstance(field, list):
        if member is not None and field and not isinstance(field[0], list):
            field = field[member:member + 1]
        return [value for entry in field for value in values(entry, member)]
    return re.split("[,;]", field) if isinstance(field, str) else [str(field)]


def references():
    """What tables point to: {target: {value: a place that names it}}."""
    tables = load("res/data/*.json")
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


def used():
    """Text keys that code and layouts name, the beginnings of such keys, and all words and numbers of the code, each with the
    file that does."""
    keys, beginnings, words = {}, {}, {}
    sources = ("src/**/*.*", "programs/client/*.*")
    for path in (path for pattern in sources for path in glob.glob(os.path.join(rows.ROOT, pattern), recursive=True)):
        with open(path, encoding="utf8") as file:
            code = re.sub(r"//.*", "", file.read())
        name = os.path.relpath(path, rows.ROOT)
        for key, more in re.findall(r'g_tr(?:_original)?\(\s*(?:std::string\()?"([^"]+)"\)?\s*(\+?)', code):
            (beginnings if more else keys)[key] = name
        words |= dict.fromkeys(re.findall(r"\w+", code), name)
    for path in glob.glob(os.path.join(rows.ROOT, "res/layout/*.xml")):
        with open(path, encoding="utf8") as file:
            keys |= dict.fromkeys(re.findall(r'="@([^"]+)"', file.read()), os.path.basename(path))
    return keys, beginnings, words


def report():
    keys, beginnings, words = used()
    pointed = references()
    # A text may also be named by a field that means something else in each row.
    mentioned = set(words) | {word for table, lines in load("res/data/*.json").items() if table not in ("zhcn", "zhtw")
                              for word in re.findall(r"\w+", json.dumps(lines))}
    texts = {key for file in load("res/text/zhcn/*.json").values() for key in file}
    numbered = {str(id) for id in merged("texts")}

    def show(title, entries):
        entries = list(entries)
        if entries:
            print(f"{title} ({len(entries)}):", *entries[:40], "..." if len(entries) > 40 else "", sep="\n  ")

    wanted = {**pointed.get("text", {}), **keys}
    known = texts | numbered
    show("Without a text", [f"{key} ({place})" for key, place in wanted.items() if key not in known] +
         [f"{begin}... ({place})" for begin, place in beginnings.items() if not any(key.startswith(begin) for key in texts)])
    mentioned |= wanted.keys()
    show("Texts without a user", (key for key in sorted(known)
                                  if key not in mentioned and not key.startswith(tuple(beginnings))))
    for kind, first, table in (("sprites", "1", "Sprite"), ("sounds", "5", "Sounds")):
        known = {str(id) for id in merged(kind)}
        # An id that ends in 00 is where code begins to count.
        named = {id: place for id, place in words.items() if re.fullmatch(first + r"\d{6}(?<!00)", id)}
        wanted = {**pointed.get(table, {}), **named}
        show(f"{table} ids without a row", (f"{id} ({place})" for id, place in wanted.items() if id not in known))
    items = {row["id"] for row in load("res/data/Item.json").get("Item", [])}
    show("Items without a row", (id for need in load("tools/content/needs/*.json").values() for id in need["item"]
                                 if id not in items))


if __name__ == "__main__":
    languages()
    rows.write("Sprite", [{"id": id, "path": path} for id, path in merged("sprites").items()])
    rows.write("Sounds", [{"id": id, "sounds_path": path} for id, path in merged("sounds").items()])
    needs()
    report()
