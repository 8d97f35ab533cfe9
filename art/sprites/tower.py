"""Draws the lenses of the lighthouse and the stones that polish them."""


def stone(x, y, size, colours, outline=6):
    """Returns a cut stone with eight sides."""
    return fold(ngon(x, y, size, 8, 22.5), colours, depth=.62, outline=outline, shine=True)


MOUNT = fold(ring(64, 64, 60, 40, 8, 22.5), 'iron', depth=.4)


def signed_stone(x, y, size, colours, symbol):
    """Returns a loose stone into which the sign of its element is cut. Its lower edge is lit."""
    sign = place(symbol, x, y, size * 1.06)
    return [
        fold(ngon(x, y, size, 8, 22.5), colours, depth=.34, shine=True),
        flat(moved(sign, lambda point: point + size * .06j), f'{colours}+'),
        flat(sign, f'{colours}--')]


# The name of a lens, its ramp, and the sign of its element.
for name, colours, symbol in (
        ('red', 'ember', 'flame'), ('ice', 'frost', 'crystal'), ('poison', 'lime', 'drop'),
        ('electro', 'spark', 'bolt'), ('beast', 'fang', 'claw'), ('onix', 'lagoon', 'star')):
    icon(f'tower/{name}_stone', MOUNT, stone(64, 64, 44, colours, outline=5))
    icon(f'tower/{name}_stone_slot',
        signed_stone(94, 38, 32, colours, symbol),
        signed_stone(48, 74, 46, colours, symbol))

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
