#!/usr/bin/env python3
"""Makes generated content anew. usage: make.py [SCRIPT...]; without a name all of it.

A script stands for all that import it too: whoever changes a price, a growth or the shape of a roof names that alone.
"""
import os
import re
import subprocess
import sys
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

HERE = Path(__file__).resolve().parent
FOLDERS = [HERE, *(HERE / name for name in ("tables", "art", "animations"))]
SCRIPTS = {path.stem: path for folder in FOLDERS for path in sorted(folder.glob("*.py")) if path.stem != "make"}
TABLES = {name for name, path in SCRIPTS.items() if path.parent.name == "tables"}
USES = {name: {*re.findall(r"^(?:from|import) (\w+)", path.read_text("utf8"), re.M)} for name, path in SCRIPTS.items()}
USES["texts"] |= TABLES  # this script makes all tables


def with_users(names):
    while more := {name for name in SCRIPTS if USES[name] & names} - names:
        names = names | more
    return names


def run(name):
    output = None if name in wanted | {"texts"} else subprocess.DEVNULL
    return subprocess.run([sys.executable, SCRIPTS[name]], env=environment, stdout=output).returncode == 0


wanted = {Path(name).stem for name in sys.argv[1:]}
if unknown := wanted - SCRIPTS.keys():
    sys.exit(f"there is no script {', '.join(sorted(unknown))}")
environment = {**os.environ, "PYTHONPATH": os.pathsep.join(map(str, FOLDERS)), "PYTHONHASHSEED": "0"}
chosen = with_users(wanted or {*SCRIPTS}) - TABLES
others = sorted(chosen - {"texts"})
with ThreadPoolExecutor(os.cpu_count()) as pool:
    failed = [name for name, done in zip(others, pool.map(run, others)) if not done]
if "texts" in chosen and not run("texts"):  # last, because it reports what is missing in the output of the others
    failed.append("texts")
sys.exit(f"{', '.join(failed)} failed" if failed else 0)
