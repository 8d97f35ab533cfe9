"""The game's numbers, from which make.py writes the configuration files.

If a module has a function `files`, this returns the contents of one or more files, by their names
without ".json". Most files have a function of their own with the same name: `gloves` returns the
content of gloves.json. docs/world.md explains the numbers.
"""
