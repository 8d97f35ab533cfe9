r"""Reads content/locale/English.txt, which contains the English texts that people have written.

  # A comment needs a line of its own.
  [Popup.Shop]
  Title = Shop
  Hint = First line\nsecond line
  []
  Yes = Yes

These are the texts "Popup.Shop.Title", "Popup.Shop.Hint" and "Yes". A line in square brackets is
put before the keys that follow it, until the next such line.
"""
import functools
import os

HERE = os.path.dirname(os.path.abspath(__file__))
PATH = os.path.join(HERE, "..", "..", "locale", "English.txt")


@functools.cache
def written():
    """Returns all texts of the file, by their keys."""
    texts = {}
    prefix = ""
    with open(PATH, encoding="utf-8") as file:
        for number, line in enumerate(file, 1):
            line = line.strip()
            if not line or line.startswith("#"):
                continue

            if line == "[]":
                prefix = ""
                continue
            if line.startswith("[") and line.endswith("]"):
                prefix = line[1:-1] + "."
                continue

            key, separator, words = line.partition(" = ")
            key = prefix + key
            if not separator:
                raise SystemExit(f"English.txt, line {number}: no ' = '")
            if key in texts:
                raise SystemExit(f"English.txt, line {number}: written twice")
            texts[key] = words.replace("\\n", "\n")
    return texts


def text(key, otherwise=""):
    """Returns the text with this key, or `otherwise` if there is none."""
    return written().get(key, otherwise)
