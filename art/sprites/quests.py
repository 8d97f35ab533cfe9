"""Draws the nail that holds a quest on the notice board."""
icon('progress/nail', fold(ngon(64, 64, 52, 6, 30), 'slate', outline=16, shine=True))
