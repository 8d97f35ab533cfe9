"""Reads the English texts that people write by hand: content/locale/English.txt.

A line is a key, " = " and the text. "[Popup.Shop]" puts "Popup.Shop." before the keys that follow, until the next
such line; "[]" ends it. "#" begins a remark. "\\n" in a text is a new line.
"""
import functools
import os

FOLDER = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "locale")


@functools.cache
def written():
    """Every hand-written text by its key."""
    texts, before = {}, ""
    with open(os.path.join(FOLDER, "English.txt"), encoding="utf-8") as file:
        for number, line in enumerate(file, 1):
            line = line.strip()
            if not line or line.startswith("#"):
                continue
            if line.startswith("[") and line.endswith("]"):
                before = line[1:-1] + "." if line != "[]" else ""
                continue
            key, found, words = line.partition(" = ")
            if not found or before + key in texts:
                raise SystemExit(f"English.txt, line {number}: " + ("written twice" if found else "no ' = '"))
            texts[before + key] = words.replace("\\n", "\n")
    return texts


def text(key, otherwise=""):
    return written().get(key, otherwise)
