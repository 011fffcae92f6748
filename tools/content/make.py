#!/usr/bin/env python3
"""Makes generated content anew. usage: make.py [SCRIPT...]; without a name all of it, in its order."""
import os
import subprocess
import sys
from pathlib import Path

HERE = Path(__file__).resolve().parent
FOLDERS = [HERE / name for name in ("tables", "art", "animations")]


def scripts():
    """Tables first; texts.py gathers what they need; pictures are drawn for the rows that it wrote."""
    tables, art, animations = (sorted(folder.glob("*.py")) for folder in FOLDERS)
    return [*tables, HERE / "texts.py", *art, *animations, HERE / "sounds.py"]


wanted = [Path(name).stem for name in sys.argv[1:]]
chosen = [script for script in scripts() if not wanted or script.stem in wanted]
if unknown := set(wanted) - {script.stem for script in chosen}:
    sys.exit(f"there is no script {', '.join(sorted(unknown))}")
environment = {**os.environ, "PYTHONPATH": os.pathsep.join(map(str, [HERE, *FOLDERS])), "PYTHONHASHSEED": "0"}
for script in chosen:
    if subprocess.run([sys.executable, script], env=environment, stdout=None if wanted else subprocess.DEVNULL).returncode:
        sys.exit(f"{script.name} failed")
