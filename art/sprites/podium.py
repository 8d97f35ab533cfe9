"""Draws the podium of the leaderboards: its background, its steps, and the sails of the best clans.

`art/draw art/sprites/podium.py` writes most sprites to `ui`.
"""
from dusk import *
from scenery import far, oval

# ---------------------------------------------------------------- the background


def sunbeam(degrees):
    """Returns a beam of the sun, 10 degrees wide."""
    return [540 + 560j, polar(540, 560, 900, degrees - 5), polar(540, 560, 900, degrees + 5)]


# x, y and ramp of each piece.
CONFETTI = ((360, 430, 'spark'), (395, 290, 'mint'), (700, 290, 'rose+'), (745, 450, 'ember'),
            (240, 400, 'canvas'), (850, 400, 'fang'), (372, 560, 'rose'), (720, 590, 'sky'),
            (46, 560, 'spark'), (1030, 540, 'mint'))
background('ranks', 1040,
        sky(960, ((0, '124772'), (30, '1D6CA9'), (58, '6FB4C4'), (80, 'FFD79B'), (100, 'FFAF7C'))),
        [flat([sunbeam(degrees)], '#FFF3C9', .1) for degrees in range(0, 360, 24)],
        sun(540, 520, 160),
        far('#84C4D5', .5, cloud(120, 470, 300, 'white'), cloud(980, 430, 280, 'white')),
        # the distant mountains, and the hills at both sides
        far('#C99584', .5,
            land('0 760  90 690  220 800  360 760  540 860  720 770  860 810  990 700  1080 770',
                 'skin', 1100)),
        far('#7FB9A6', .4,
            land('-40 700  20 620  90 780  170 860  300 960', 'lagoon', 1100),
            land('780 960  920 860  990 790  1056 640  1120 700', 'lagoon', 1100)),
        bunting(-20 + 196j, 285 + 168j, 56, 6, ('spark', 'rose', 'canvas', 'mint'), 44),
        bunting(795 + 168j, 1100 + 196j, 56, 6, ('canvas', 'rose', 'spark', 'mint'), 44),
        flying_kite(306, 304, 26, 'ember', -16), flying_kite(905, 336, 24, 'spark', 14),
        [flat(turn(plate(x, y, 16, 9), x * 7, x, y), name) for x, y, name in CONFETTI],
        # the ground, with a lit edge
        flat(plate(0, 790, 1080, 250), 'lagoon'), flat(plate(0, 790, 1080, 14), 'lagoon+'))

# ---------------------------------------------------------------- the steps


def pedestal(name, colours, width, height):
    """Writes a step of the podium.

    The fighter stands 30 below its upper edge. His name, his clan and his score are on the cloth.
    """
    left = 4
    right = width - 4
    bottom = height + 10      # below the picture, so that no outline shows there
    middle = width / 2

    # The marks reach up to 999, and `fold` cuts them off at the silhouette.
    stone = fold(plate(left + 8, 60, width - 24, bottom - 60), colours,
                 'shade: 0 0  999 0  999 999  0 999',
                 f'base: 0 0  {middle} 0  {middle} 999  0 999', 'deep: 0 0  999 0  999 92  0 92',
                 depth=0)
    cloth = fold(f'{left + 26} 70  {right - 26} 70  {right - 26} {height - 42}'
                 f'  {middle} {height - 16}  {left + 26} {height - 42}', 'canvas',
                 f'shade: 0 0  999 0  999 92  0 92 / {right - 38} 92  999 92  999 999'
                 f'  {right - 38} 999', depth=0, outline=5)
    top = fold(f'{left + 34} 4  {right - 34} 4  {right} 46  {right} 78  {left} 78  {left} 46',
               colours, 'light: 0 0  999 0  999 46  0 46',
               f'shade: {right - 30} 46  999 46  999 99  {right - 30} 99', depth=0)
    picture(f'ui/podium_{name}', width, height, stone, cloth, top)


pedestal('first', 'spark', 372, 388)
pedestal('second', 'slate', 340, 340)
pedestal('third', 'wood', 340, 316)


def winners_step(name, colours):
    """Writes the step on which the winner of a leaderboard stands. His place is on its front."""
    picture(f'ui/winner_{name}', 480, 300,
            # the lower stair, then the front with a sunken field
            fold('4 236  476 236  476 292  4 292', colours, 'light: 0 0  480 0  480 248  0 248',
                 'shade: 400 248  480 248  480 300  400 300', depth=0),
            fold('30 70  450 70  450 250  30 250', colours, 'deep: 0 0  480 0  480 98  0 98',
                 'shade: 400 98  480 98  480 300  400 300', depth=0),
            fold(plate(70, 112, 340, 122, 22), 'iron', 'deep: 0 0  480 0  480 122  0 122',
                 'shade: 300 122  480 122  480 300  300 300', depth=0, outline=5),
            # the floor with its lit edge, the carpet, and the light on it
            fold('74 6  406 6  466 66  466 88  14 88  14 66', colours,
                 'light: 0 0  480 0  480 66  0 66', 'shade: 400 66  480 66  480 99  400 99',
                 depth=0),
            flat('100 15  380 15  426 59  54 59', 'ember-'),
            flat('106 20  374 20  412 56  68 56', 'ember'),
            flat(oval(240, 38, 120, 15, 16), '#FF9E66', .8))


winners_step('first', 'spark')
winners_step('second', 'slate')
winners_step('third', 'wood')
winners_step('other', 'sky')

# ---------------------------------------------------------------- in place of a player

# The hero of another account.
picture('ui/other_hero', 512, 560, sprite('fighters/diver'))


def shadow(part):
    """Returns the same figure in blue, as if it stood in the dark. Its outlines stay dark."""
    def darkened(code):
        if code == INK:
            return INK
        return mix(code, '#2F6E90', .82)

    def paint(shapes, pen):
        return replace_colours(drawing(part, pen), darkened)
    return Part(paint, [plate(0, 0, 1, 1)])


# Stands on a step that nobody has reached yet.
picture('ui/podium_nobody', 512, 560, shadow(sprite('fighters/diver')))

# ---------------------------------------------------------------- the sails of the three best clans


def clan_sail(place_name, cloth):
    """Writes a sail on its mast and its yard. `cloth` are its four colours, from light to deep.

    The mast ends below the sail, behind the beam of the page.
    """
    picture(f'ui/podium_sail_{place_name}', 336, 560,
            fold(plate(157, 4, 22, 496), 'wood', 'shade: right', depth=0, outline=5),
            fold('22 40  314 40  328 196  320 446  168 430  16 446  8 196', cloth,
                 'deep: 0 384  168 368  336 384  336 470  0 470',
                 'shade: 258 0  336 0  336 470  266 470  284 196', depth=0, outline=6),
            fold(plate(6, 20, 324, 24, 7), 'wood', outline=5))


clan_sail('first', ('#FFE27A', '#FFC62B', '#F5AE1C', '#E8960F'))
clan_sail('second', ('#DCE8EE', '#B9CCD9', '#9FB6C6', '#7F99AB'))
clan_sail('third', ('#F2AE78', '#DF8C4E', '#CB763B', '#B5622B'))
