"""Simplified Chinese into traditional, by opencc (needed for content work only)."""
import json
import subprocess


def traditional(texts):
    """The texts in traditional characters, in the same order."""
    lines = "\n".join(json.dumps(text, ensure_ascii=False) for text in texts)
    done = subprocess.run(["opencc", "-c", "s2tw"], input=lines, capture_output=True, text=True, check=True).stdout
    result = [json.loads(line.replace("登錄", "登入").replace("揹包", "背包")) for line in done.splitlines()]
    assert len(result) == len(texts)
    return result
