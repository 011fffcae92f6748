"""Simplified Chinese into traditional, by opencc (needed for content work only)."""
import json
import subprocess

# Words for which opencc chooses a wrong character, or one that these texts don't use, and what they should be.
# One in quotation marks is a whole text: the unit of length.
_MENDED = dict(pair.split("/") for pair in """登錄/登入 揹包/背包 高几尺/高幾尺 飯鬥米/飯斗米 樗裡/樗里 軹裡/軹里 出徵/出征 佔星/占星 御秦/禦秦 御騎/禦騎
回覆至/回復至 諺雲/諺云 稷下游俠/稷下遊俠 士人云集/士人雲集 併合理/並合理 熔鍊/熔煉 擊築/擊筑 秦築/秦筑 鉛築/鉛筑 周榜/週榜 阿孃/阿娘 占城/佔城 幾率/機率 "裡"/"里" """.split())


def traditional(texts):
    """The texts in traditional characters, in the same order."""
    lines = "\n".join(json.dumps(text, ensure_ascii=False) for text in texts)
    done = subprocess.run(["opencc", "-c", "s2tw"], input=lines, capture_output=True, text=True, check=True).stdout
    for wrong, right in _MENDED.items(): done = done.replace(wrong, right)
    result = [json.loads(line) for line in done.splitlines()]
    assert len(result) == len(texts)
    return result
