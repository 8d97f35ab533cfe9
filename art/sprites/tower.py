"""Draws the lenses of the lighthouse and the stones that polish them."""


def stone(x, y, size, colours, outline=6):
    """Returns a cut stone with eight sides."""
    return fold(ngon(x, y, size, 8, 22.5), colours, depth=.62, outline=outline, shine=True)


MOUNT = fold(ring(64, 64, 60, 40, 8, 22.5), 'iron', depth=.4)
LENSES = dict(red='ember', ice='frost', poison='lime', electro='spark', beast='fang', onix='lagoon')

for name, colours in LENSES.items():
    icon(f'tower/{name}_stone', MOUNT, stone(64, 64, 44, colours, outline=5))
    icon(f'tower/{name}_stone_slot', [stone(88, 46, 34, colours), stone(46, 78, 42, colours)])

# Stones for any lens.
icon('tower/stones', [
    stone(92, 44, 28, 'frost'),
    stone(34, 50, 26, 'lime'),
    stone(64, 80, 40, 'ember')])

# The lens that the player still has to choose.
icon('tower/select_stone',
    MOUNT,
    fold(ngon(64, 64, 44, 8, 22.5), 'canvas', depth=.5, outline=5),
    flat(place('question', 64, 64, 48), 'wood'))
