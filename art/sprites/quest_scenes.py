"""Draws a small scene for each kind of clan quest: where the player does it, and with whom.

The player's hero stands at the left, before the scene.
"""
from dusk import cloud, glitter, swell
import grounds
from landmarks import boat
from scenery import bunting, far, glow, luck, oval, sagging, stars, tent, wash

WIDTH = 852
HEIGHT = 420
GROUND = 292        # where the ground begins
FEET = 372          # where the fighters stand

# The frame around the scene has cut corners.
CORNERS = flat([[complex(x, y), complex(x + inward_x, y), complex(x, y + inward_y)]
                for x, inward_x in ((0, 24), (WIDTH, -24))
                for y, inward_y in ((0, 24), (HEIGHT, -24))], 'ink')


def quest_scene(name, air, boards, behind, before):
    """Writes a scene. `air` has the colours of the sky from top to bottom.

    `boards` has the light and the dark colour of the ground, and the colour of its gaps. The things
    in `behind` stand behind this ground, and those in `before` on it.
    """
    light, dark, gap = boards
    picture(f'quests/{name}', WIDTH, HEIGHT,
            wash(plate(0, 0, WIDTH, GROUND), 0, GROUND, *air),
            behind,
            grounds.deck(GROUND, HEIGHT, grounds.steps(light, dark), gap),
            flat(plate(0, GROUND, WIDTH, 7), mix(light, 'white', .4)),
            wash(plate(0, GROUND, WIDTH, HEIGHT - GROUND), GROUND, HEIGHT, (gap, 0), (gap, .45)),
            grounds.pool(WIDTH / 2, FEET - 8, 380, 40, strength=.14),
            before, CORNERS, pen=0)


def rival(name, x, size):
    """Returns a fighter who looks to the left, with his shadow."""
    standing = place(sprite(f'fighters/{name}'), x, FEET - size / 2, size)
    return [flat(oval(x, FEET - 6, size * .32, size * .05, 16), 'ink', .35), flip(standing, x)]


def ring_rope(y, name):
    """Returns a rope of the ring behind the fighters."""
    rope = sagging(complex(-10, y), complex(WIDTH + 10, y), 10, 8)
    return [line([point + 5j for point in rope], 'ink', 12), line(rope, name, 11)]


def ring_post(x):
    return [flat(plate(x - 17, 128, 34, GROUND - 122), 'sky--'),
            flat(plate(x - 17, 128, 12, GROUND - 122), 'sky'),
            flat(kite(x, 112, 24), 'spark')]


# ---------------------------------------------------------------- fights

DAY = '#2C8CC8', '#7CCBE6', '#E4F4DC'
EVENING = '#3B2A78', '#A84C8C', '#FF9E78', '#FFDFA0'
NIGHT = '#121A44', '#2C4288', '#6C86BC'

RING = [ring_rope(176, 'canvas'), ring_rope(226, 'ember'), ring_post(60), ring_post(WIDTH - 60)]

quest_scene('win', DAY, ('#D29A5C', '#AC7440', '#5A3320'),
    [far('#BFE6F2', .3, cloud(150, 90, 200, 'white'), cloud(720, 70, 220, 'white')),
     far('#7CCBE6', .3, tent(240, 300, 190, 210, 'leaf'), tent(470, 300, 150, 160, 'sky'),
         tent(720, 300, 220, 240, 'ember')),
     RING],
    rival('deckhand', 620, 310))

quest_scene('champion', EVENING, ('#B8506C', '#8A3458', '#40163C'),
    [glow(600, 190, 300, '#FFE6A0', .8),
     bunting(-10 + 30j, 862 + 30j, 50, 12, ('spark', 'ember', 'canvas', 'sky'), 36),
     RING],
    rival('walrus', 610, 326))

# ---------------------------------------------------------------- the map, duels and the lighthouse

SEA = [swell(206, '#5CC0CC', GROUND, rise=0), swell(228, '#38A3BA', GROUND, 70, 8, crest='#8ADCDC'),
       glitter(430, 216, (90, 60, 40), 'white', 18)]

quest_scene('activity', DAY, ('#F3DDA4', '#DDB878', '#A87C48'),
    [far('#BFE6F2', .3, cloud(130, 90, 200, 'white'), cloud(500, 60, 180, 'white')),
     far('#9CD4DC', .35, flat('560 210  640 130  700 160  770 90  860 150  860 210', 'leaf'),
         flat('0 210  0 150  70 120  180 210', 'leaf')),
     SEA, boat(420, 196, 130, 'wood', 'ember')],
    rival('magpie', 640, 300))

quest_scene('duel_win', EVENING, ('#B97C46', '#95592F', '#3A1C14'),
    [glow(426, 200, 260, '#FFF0B8', .8),
     swell(206, '#C8708C', GROUND, rise=0), swell(230, '#84488C', GROUND, 70, 8, crest='#F0A08C'),
     glitter(430, 216, (110, 80, 50), '#FFE9A8', 18),
     place(sprite('clan/boat_ally'), 110, 150, 290),
     place(sprite('clan/boat_enemy'), 740, 150, 290)],
    rival('barrel', 600, 290))

LIGHTHOUSE = [
    fold('| 104 100  122 118  96 126', 'slate'),
    fold('| 80 44  92 112', 'canvas', 'ember: hoops'),
    fold('| 80 24  80 44', 'spark'),
    fold('| 90 42  90 52', 'iron'),
    fold('| 64 2  92 26', 'ember')]

luck.seed(5)        # for the stars
quest_scene('floor', NIGHT, ('#5C70B0', '#40548F', '#182454'),
    [stars(24, WIDTH, 180), glow(440, 84, 330, '#FFE6A0', .75),
     flat('440 84  -20 10  -20 170', '#FFE9A0', .3), flat('440 84  880 10  880 170', '#FFE9A0', .3),
     far('#6C86BC', .16, place(LIGHTHOUSE, 440, 150, 300))],
    rival('lamp_moth', 660, 300))

# ---------------------------------------------------------------- a chain of figures

CELL = 98
BOARD_LEFT = 414
BOARD_TOP = 58


def cell_middle(column, row):
    return complex(BOARD_LEFT + CELL * (column + .5), BOARD_TOP + CELL * (row + .5))


CHAIN = [cell_middle(*cell) for cell in ((0, 2), (1, 1), (2, 1), (3, 0))]
OTHERS = (('ice', 0, 0), ('poison', 1, 0), ('electro', 2, 0), ('beast', 0, 1), ('ice', 3, 1),
          ('poison', 1, 2), ('electro', 2, 2), ('beast', 3, 2))


def chained(width, tone):
    """Returns the band of the chain, and its plates below the figures."""
    return [line(CHAIN, tone, width),
            flat([ngon(spot.real, spot.imag, width * .3 + 36, 8, 22.5)[0] for spot in CHAIN], tone)]


picture('quests/figure', WIDTH, HEIGHT,
        wash(plate(0, 0, WIDTH, HEIGHT), 0, HEIGHT, '#1D6CA9', '#3FA9D8', '#8FD3EA'),
        glow(600, 210, 420, '#FFF0C0', .6),
        grounds.deck(348, HEIGHT, grounds.steps('#D29A5C', '#AC7440'), '#5A3320'),
        fold(plate(BOARD_LEFT - 20, BOARD_TOP - 20, 4 * CELL + 40, 3 * CELL + 40, 14), 'wood',
             depth=.04, outline=6),
        [flat(plate(BOARD_LEFT + CELL * column + 3, BOARD_TOP + CELL * row + 3, CELL - 6, CELL - 6),
              'lagoon--')
         for column in range(4) for row in range(3)],
        [place(sprite(f'figures/{figure}'), cell_middle(column, row).real,
               cell_middle(column, row).imag, 74)
         for figure, column, row in OTHERS],
        chained(46, 'ink'), chained(36, 'white'), chained(24, 'ember'),
        [place(sprite('figures/fire'), spot.real, spot.imag, 86) for spot in CHAIN], CORNERS)
