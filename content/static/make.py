#!/usr/bin/env python3
"""Writes the game's configuration files and its English texts.

  make.py           writes the files whose content has changed
  make.py --check   writes nothing. It fails if a file is out of date, or if the data has a fault,
                    such as a thing without a name.

The numbers come from the modules in tables/, and the texts from ../locale/English.txt. The
configuration files are written into this folder, and the texts into ../locale/English-locale.json.
docs/world.md explains the content of the game and the reasons for its numbers.
"""
import json
import os
import sys

sys.dont_write_bytecode = True
from tables import arena, check, events, hero, names, places, prizes, progress, settings, shop

HERE = os.path.dirname(os.path.abspath(__file__))
TABLES = (settings, arena, hero, places, prizes, progress, events, shop)
TEXTS_PATH = "../locale/English-locale.json"
MAX_LINE_WIDTH = 120


def format_json(value, indent=""):
    """Returns `value` as JSON that people can read. A list or an object is broken into several
    lines only if it is too long for one. `indent` is the indentation of its first line."""
    one_line = json.dumps(value, ensure_ascii=False)
    fits = len(indent) + len(one_line) <= MAX_LINE_WIDTH
    can_be_broken = isinstance(value, (dict, list)) and len(value) > 0
    if fits or not can_be_broken:
        return one_line

    inner_indent = indent + "  "
    rows = []
    if isinstance(value, dict):
        brackets = "{}"
        for key, member in value.items():
            key_text = json.dumps(key, ensure_ascii=False)
            rows.append(f"{key_text}: {format_json(member, inner_indent)}")
    else:
        brackets = "[]"
        for member in value:
            rows.append(format_json(member, inner_indent))

    inner_lines = (",\n" + inner_indent).join(rows)
    return f"{brackets[0]}\n{inner_indent}{inner_lines}\n{indent}{brackets[1]}"


def read_file(path):
    """Returns the text of a file, or None if the file doesn't exist."""
    try:
        with open(os.path.join(HERE, path), encoding="utf-8") as file:
            return file.read()
    except FileNotFoundError:
        return None


def write_file(path, text):
    with open(os.path.join(HERE, path), "w", encoding="utf-8") as file:
        file.write(text)


def find_outdated(contents):
    """Returns the new text of each file that is out of date, by the path of the file."""
    outdated = {}
    for path, content in contents.items():
        text = format_json(content) + "\n"
        if read_file(path) != text:
            outdated[path] = text
    return outdated


def main(arguments):
    """Returns the exit code of the program."""
    configuration = {}
    for table in TABLES:
        configuration.update(table.files())
    texts = names.everything()

    contents = {f"{name}.json": content for name, content in configuration.items()}
    contents[TEXTS_PATH] = texts
    outdated = find_outdated(contents)

    if arguments == ["--check"]:
        faults = [f"{path} is out of date: run content/static/make.py" for path in outdated]
        faults += check.faults(configuration, texts)
        print("\n".join(faults) or "The game data holds together.")
        return 1 if faults else 0

    for path, text in outdated.items():
        write_file(path, text)
        print("wrote", os.path.basename(path))
    return 0


if __name__ == "__main__":
    sys.exit(main(sys.argv[1:]))
