#!/usr/bin/env python3
"""Writes the lists of files for the update, and the folder from which a web server offers it. See docs/update.md."""
import argparse
import hashlib
import io
import json
import os
import re
import tempfile
import zipfile
from pathlib import Path

LIST = "project.manifest"
PLATFORMS = ("url_android", "url_ios")
PACKAGE_ONLY = (LIST, "settings.json", "client_params.json", "shader")


def resources(roots):
    """Every file that an update may replace, by its name in the list. As in the client, the first root that has it wins."""
    found = {}
    for root in roots:
        for folder, _, names in os.walk(root):
            below = folder[len(root):].strip("/")
            for name in names:
                if not name.endswith(".svg") and (below.split("/")[0] or name) not in PACKAGE_ONLY:
                    found.setdefault(os.path.join("res", below, name), os.path.join(folder, name))
    return dict(sorted(found.items()))


def record(content):
    """The stamp is made from the content, so each version of a file has its own address, and proxies never mix them up."""
    md5 = hashlib.md5(content).hexdigest()
    return {"md5": md5, "fileSize": len(content), "timeStamp": "-" + md5[:10]}


def zipped(files):
    out = io.BytesIO()
    with zipfile.ZipFile(out, "w") as archive:
        for name, content in files.items():
            archive.writestr(zipfile.ZipInfo(name), content, zipfile.ZIP_DEFLATED)
    return out.getvalue()


def as_json(value):
    return json.dumps(value, separators=(",", ":")).encode()


def write(path, content):
    if path.exists() and path.read_bytes() == content:
        return
    path.parent.mkdir(parents=True, exist_ok=True)
    fresh = path.with_name(path.name + ".new")
    fresh.write_bytes(content)
    fresh.replace(path)


def remembered(path):
    """What an earlier run has kept in a file, or nothing where the file is missing or damaged."""
    try:
        return json.loads(path.read_bytes())
    except (OSError, ValueError):
        return {}


def settings(roots):
    return json.loads(next(path for root in roots if (path := Path(root, "settings.json")).exists()).read_bytes())


def package_version(roots):
    return (settings(roots)["packageVersion"].split(".") + ["0"] * 3)[:4]


def package(args):
    """the list of what is installed"""
    # This runs in every build, so a file is read only when its size or time has changed.
    known = remembered(args.memory)
    now = {}
    for name, path in resources(args.roots).items():
        status = os.stat(path)
        mark = [status.st_size, status.st_mtime_ns]
        now[name] = known[name] if known.get(name, [None])[0] == mark else [mark, record(Path(path).read_bytes())]
    write(args.memory, as_json(now))
    write(args.out, as_json({"version": ".".join(package_version(args.roots)),
                             "serverCfgUrl": dict.fromkeys(PLATFORMS, settings(args.roots)["updateHost"]),
                             "assets": {name: entry for name, (_, entry) in now.items()}}))


def publish(args, without=()):
    """the folder that a web server offers"""
    files = {name: Path(path).read_bytes() for name, path in resources(args.roots).items() if name not in without}
    children = {}
    for folder in args.archive:
        folder = "res/" + folder.strip("/")
        inner = {os.path.relpath(name, os.path.dirname(folder)): files.pop(name)
                 for name in list(files) if name.startswith(folder + "/")}
        if not inner:
            raise SystemExit(f"{folder} holds nothing")
        files[folder + ".zip"] = zipped(inner)
        children[folder + ".zip"] = {name: {"md5": record(content)["md5"]} for name, content in inner.items()}

    # In this order: files, list, version. So a client that asks meanwhile finds every file that its list names.
    assets = {}
    for name, content in files.items():
        assets[name] = record(content) | ({"childList": children[name]} if name in children else {})
        write(args.out / re.sub(r"(\.[^./]*)?$", assets[name]["timeStamp"] + r"\1", name, count=1), content)
    listed = zipped({LIST: as_json({"version": args.version, "assets": assets})})
    write(args.out / (LIST + ".zip"), listed)
    write(args.out / "version.manifest", as_json({"version": args.version, LIST + ".zip": {"fileSize": len(listed)}}))
    hosts = {"checkUrl": args.address, "cdnUrl": args.address, "cdnUrl2": args.second_address}
    write(args.out / "server_cfg.json",
          as_json({"updateEnabled": "true", "updateUrl": dict.fromkeys(PLATFORMS, hosts)}))


def sample(args):
    """an update to try out, with a changed line on the login screen, an archive and a deletion"""
    *same, last = package_version(args.roots)
    args.version = ".".join([*same, str(int(last) + 1)])
    args.archive, args.second_address = ["sound"], ""
    with tempfile.TemporaryDirectory() as changed:
        for name in ("text/zhcn/login.json", "text/zhtw/login.json"):
            texts = json.loads(Path(resources(args.roots)["res/" + name]).read_bytes())
            texts["healthNotice"] = f"已更新至 {args.version}　" + texts["healthNotice"]
            write(Path(changed, name), as_json(texts))
        args.roots.insert(0, changed)
        publish(args, without={"res/layout/barracks_sample.xml"})


def version(text):
    if not re.fullmatch(r"\d+(\.\d+){3}", text):
        raise ValueError(text)
    return text


def main():
    parser = argparse.ArgumentParser(description=__doc__)
    commands = parser.add_subparsers(required=True)
    for run in (package, publish, sample):
        command = commands.add_parser(run.__name__, help=run.__doc__)
        command.set_defaults(run=run)
        command.add_argument("out", type=Path)
        command.add_argument("roots", nargs="+", help="the folders of resources; the first that has a file wins")
        if run is package:
            command.add_argument("--memory", type=Path, required=True, help="keeps digests from build to build")
        else:
            command.add_argument("--address", required=True, help="where the folder will be served")
        if run is publish:
            command.add_argument("--version", type=version, required=True)
            command.add_argument("--second-address", default="", help="a mirror, for clients that keep failing")
            command.add_argument("--archive", action="append", default=[], help="a folder that travels as one file")
    args = parser.parse_args()
    args.run(args)


if __name__ == "__main__":
    main()
