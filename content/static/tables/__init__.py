"""The tables from which make.py writes the configuration files. docs/world.md tells the reasons behind the numbers."""
