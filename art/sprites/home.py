"""Draws the way through a location: a row of round stones at the hero's feet, on the home page."""
from facets import *

STONE_TILT = .54


def stone(name, colours, *on_top):
    """Writes a stone of 128 x 106. The middle of its upper side is the point (64, 42)."""
    light, base, shade, deep = ramp(colours)
    side = drum(64, 64, 56, 56, 22, (base, shade, deep, mix(deep, INK, .4)), sides=6,
                tilt=STONE_TILT)
    rim = disc(64, 42, 56, 6, STONE_TILT)
    middle = disc(64, 42, 44, 6, STONE_TILT)
    picture(f'ui/{name}', 128, 106,
            flat(disc(66, 71, 61, 6, STONE_TILT), SHADOW, .4),
            solid(side + [(rim, light)], 6),
            face(middle, base),
            on_top)


tick = '40 42  58 56  90 30'
stone('stone_won', 'leaf', line(tick, 'leaf--', 20), line(tick, 'white', 12))
stone('stone_next', 'spark')
stone('stone_later', 'slate')
