#!/usr/bin/env python3
"""Writes the game's configuration files and English texts from the tables beside this file.

  make.py           write every file that changed
  make.py --check   write nothing; fail when a file is out of date or the data does not hold together

The numbers and names stand in tables/, the texts in ../locale/English.txt. docs/world.md tells the reasons.
"""
import json
import os
import sys

sys.dont_write_bytecode = True
from tables import arena, check, events, hero, names, places, prizes, progress, settings, shop

HERE = os.path.dirname(os.path.abspath(__file__))
TEXTS = "../locale/English-locale.json"
WIDTH = 120


def spell(value, indent=""):
    """JSON that people can read: what fits on a line stays on one."""
    line = json.dumps(value, ensure_ascii=False)
    if len(indent) + len(line) <= WIDTH or not isinstance(value, (dict, list)) or not value:
        return line
    deeper = indent + "  "
    if isinstance(value, dict):
        rows = [f"{json.dumps(key, ensure_ascii=False)}: {spell(member, deeper)}" for key, member in value.items()]
        return "{\n" + deeper + (",\n" + deeper).join(rows) + "\n" + indent + "}"
    return "[\n" + deeper + (",\n" + deeper).join(spell(member, deeper) for member in value) + "\n" + indent + "]"


def outdated(files):
    """The files whose text on disk differs, with the text they should have."""
    for path, record in files.items():
        text = spell(record) + "\n"
        try:
            with open(os.path.join(HERE, path), encoding="utf-8") as file:
                if file.read() == text:
                    continue
        except FileNotFoundError:
            pass
        yield path, text


def main(arguments):
    records = {name: record for table in (settings, arena, hero, places, prizes, progress, events, shop)
               for name, record in table.files().items()}
    texts = names.everything()
    files = {f"{name}.json": record for name, record in records.items()} | {TEXTS: texts}

    if arguments == ["--check"]:
        faults = [f"{path} is out of date: run content/static/make.py" for path, _ in outdated(files)]
        faults += check.faults(records, texts)
        print("\n".join(faults) or "The game data holds together.")
        return bool(faults)
    for path, text in outdated(files):
        with open(os.path.join(HERE, path), "w", encoding="utf-8") as file:
            file.write(text)
        print("wrote", os.path.basename(path))


if __name__ == "__main__":
    sys.exit(main(sys.argv[1:]))
