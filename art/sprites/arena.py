"""Draws the Rope Arena from the front row: the page with its tiers, the ring, and its spotlight.

`art/draw art/sprites/arena.py` writes most sprites to `backgrounds`.
"""
import random

import grounds
from dusk import long_cloud
from facets import *

chance = random.Random(5)

# ---------------------------------------------------------------- the tiers and the awning


def sagging(x, y, sag):
    """Returns the height at x of a curve that is y at both sides, and `sag` lower in the middle."""
    return y + sag * (1 - ((x - 540) / 540) ** 2)


CLOTHES = ('ember', 'spark', 'sky', 'canvas', 'leaf', 'rose', 'fang', 'mint')


def hat_of(x, head, size):
    """Returns the corners of a cap, of a pointed hat, of one with a wide brim, or of long hair."""
    return chance.choice((
        poly(x - size * .76, head - size * .1, x - size * .4, head - size * .78,
             x + size * .4, head - size * .78, x + size * .76, head - size * .1),
        poly(x - size * .8, head - size * .2, x + size * .1, head - size * 1.5,
             x + size * .8, head - size * .2),
        poly(x - size * 1.1, head - size * .2, x - size * .5, head - size * .4, x - size * .4,
             head - size * .95, x + size * .4, head - size * .95, x + size * .5,
             head - size * .4, x + size * 1.1, head - size * .2),
        poly(x - size * .85, head + size * .7, x - size * .7, head - size * .5, x, head - size * .85,
             x + size * .7, head - size * .5, x + size * .72, head - size * .2,
             x - size * .4, head - size * .2)))


def spectator(x, y, size, tone, haze):
    """Draws a spectator on a tier. About every fifth one raises an arm with a small kite."""
    x += chance.uniform(-.3, .3) * size
    size *= chance.uniform(.86, 1.1)
    foot = sagging(x, y, -46) + chance.uniform(-3, 5)
    head = foot - size * 1.75
    coat = mix(chance.choice(CLOTHES), tone, haze)
    hat = mix(chance.choice(CLOTHES), tone, haze)
    skin = mix(chance.choice(('skin+', 'skin', 'skin-', 'skin--')), tone, haze)

    parts = []
    if chance.random() < .22:
        arm = poly(x + size * .8, foot - size * .6, x + size * 1.2, head - size * .9)
        parts += [line(arm, coat, size * .4),
                  flat(kite(x + size * 1.25, head - size * 1.3, size * .62), hat)]

    body = poly(x - size, foot + 8, x - size * .8, foot - size, x + size * .8, foot - size,
                x + size, foot + 8)
    return parts + [flat(body, coat), flat(ngon(x, head, size * .72, 6, 30), skin),
                    flat(hat_of(x, head, size), hat)]


def tier(y, size, tone, haze):
    """Draws a row of spectators behind its parapet.

    The row is higher in the middle, because the stands curve away from the viewer. The clothes are
    mixed with the colour of the parapet, `tone`, by the share `haze`.
    """
    parts = []
    for x in range(-10 + chance.randrange(20), 1100, round(size * 2.35)):
        parts += spectator(x, y, size, tone, haze)

    edge = [complex(x, sagging(x, y, -46)) for x in range(0, 1081, 135)]
    parapet = face(edge + [point + 130j for point in reversed(edge)], tone)
    lit_rim = face(edge + [point + 9j for point in reversed(edge)], mix(tone, 'sky+', .25))
    return parts + [parapet, lit_rim]


def bunting(y, sag, size):
    """Draws flags on a line across the page. The right half of each flag is darker."""
    spots = [complex(x, sagging(x, y, sag)) for x in range(-20, 1121, round(size * 1.3))]
    parts = [line(spots, 'lagoon--', 3)]
    for i, (a, b) in enumerate(zip(spots, spots[1:])):
        name = ('ember', 'canvas', 'sky', 'spark')[i % 4]
        middle = (a + b) / 2
        tip = middle + size * 1.15j
        parts += [flat([a + 3, b - 3, tip], mix(name, 'lagoon', .2)),
                  flat([middle, b - 3, tip], mix(name + '-', 'lagoon', .2))]
    return parts


def sail(x, width, lean):
    """Draws a piece of the awning over the last row, with a blue stripe, and a flag on its pole."""
    foot = sagging(x, 650, -46)
    tip_x = x + lean
    tip = foot - 190
    return [flat(poly(x - width, foot, tip_x, tip, x, foot), '#F3DDB4'),
            flat(poly(x, foot, tip_x, tip, x + width, foot), '#C9B293'),
            flat(poly(x - width * .4, foot, tip_x, tip, x, foot), '#5C9CBE'),
            flat(poly(x, foot, tip_x, tip, x + width * .4, foot), '#3A789E'),
            line(poly(tip_x, foot - 186, tip_x, foot - 232), 'lagoon--', 4),
            flat(poly(tip_x, foot - 232, tip_x + 36, foot - 221, tip_x, foot - 208), '#E07B58')]


upper_edge = [complex(x, sagging(x, 620, -46)) for x in range(0, 1081, 135)]
picture('backgrounds/arena_page', 1080, 1920,
        washed(plate(0, 0, 1080, 700), 'sky', 0, 0, 0, 640,
               (0, '#17457E'), (.35, '#2E7DA8'), (.64, '#7CC0BE'), (.84, '#FFE0A0'),
               (1, '#FFA878')),
        long_cloud(-80, 300, 340, ('#CFE0CE', '#8FC0C4', '#6CA8B6')),
        long_cloud(820, 270, 330, ('#C6DCCE', '#86BAC2', '#639FB2')),
        [sail(x, 84, (x - 540) * .03) for x in (176, 904, 44, 1036)],
        # the stands, from the last row to the first
        face(upper_edge + [1080 + 1000j, 1000j], '#2A6A8C'),
        tier(684, 15, '#286688', .64), tier(752, 17, '#245E80', .62), tier(828, 19, '#205677', .6),
        tier(912, 21, '#1C4D6C', .6), tier(1004, 23, '#184460', .62),
        # the floor in front of them, with its light and its shadows
        grounds.deck(1060, 1920, grounds.steps('#46A0A0', '#2F808A'), '#1F606E', seed=8),
        grounds.pool(540, 1250, 560, 120),
        washed(plate(0, 1060, 1080, 120), 'foot', 0, 1060, 0, 1180, (0, '#0A2C38', .6),
               (1, '#0A2C38', 0)),
        washed(plate(0, 1300, 1080, 620), 'near', 0, 1300, 0, 1920, (0, '#0A2C38', 0),
               (1, '#0A2C38', .5)),
        grounds.crate(80, 1780, 210, '#0A2C38', '#5AB0AE'),
        grounds.coil(250, 1784, 120, '#0A2C38', '#6CBDB8'),
        grounds.barrel(1000, 1780, 220, '#0A2C38', '#5AB0AE'),
        bunting(520, 130, 40))

# ---------------------------------------------------------------- the ring


def ring_post(x, y):
    """Draws a post with two white pads and a golden tip. It stands on (x, y)."""
    return [solid(drum(x, y, 19, 19, 214, 'wood'), 5),
            [solid(drum(x, y - up, 23, 23, 14, 'canvas'), 3) for up in (66, 136)],
            solid(drum(x, y - 208, 26, 26, 20, 'spark') + drum(x, y - 228, 26, 0, 26, 'spark'), 5)]


def ring_rope(y, name):
    """Draws a rope: its far side, which sags, and the sides that lead towards the viewer."""
    far_side = [complex(118 + 104.4 * i, y + 14 * i * (10 - i) / 25) for i in range(11)]
    left_side = poly(118, y, 0, y + 100)
    right_side = poly(1162, y, 1280, y + 100)
    return [[line(rope, 'ink', 17), line(rope, name, 9)]
            for rope in (far_side, left_side, right_side)]


apron_tones = ('sky--', mix('sky--', 'sky-', .35))
picture('backgrounds/arena_ring', 1280, 720,
        ring_rope(118, 'canvas'), ring_rope(188, 'ember'),
        # the floor, its darker far edge, and the light in its middle
        solid([(poly(0, 340, 100, 250, 1180, 250, 1280, 340, 1280, 420, 0, 420), '#E3C898')], 6),
        flat(poly(100, 250, 1180, 250, 1204, 272, 76, 272), '#D2B384'),
        flat(poly(420, 272, 860, 272, 930, 420, 350, 420), '#ECD5A8'),
        ring_post(118, 266), ring_post(1162, 266),
        # the cloth below the floor, in two tones by turns, and the floor's edge
        [face(poly(x, 420, x + 80, 420, x + 80, 720, x, 720), apron_tones[x // 80 % 2])
         for x in range(0, 1280, 80)],
        washed(plate(0, 440, 1280, 281), 'apron', 0, 440, 0, 720, (0, '#0A2C38', 0),
               (1, '#0A2C38', .5)),
        solid([(plate(-10, 412, 1300, 22), 'sky')], 5), flat(plate(0, 412, 1280, 7), 'sky+'))

picture('effects/spotlight', 360, 720,
        washed('140 0  220 0  352 660  8 660', 'cone', 0, 0, 0, 660,
               (.2, '#FFF3C9', 0), (.5, '#FFF3C9', .3), (1, '#FFF3C9', .5)),
        flat(disc(180, 664, 174, 6, .26), '#FFFBEA', .85))

# ---------------------------------------------------------------- the sky of the leagues


def cloud_bank(x, y, width, far, middle, near):
    """Draws three clouds, one before the other. Each has three colours: light, base and shade."""
    return [long_cloud(x + width * .34, y - width * .1, width * .7, far),
            long_cloud(x - width * .1, y, width * .8, middle),
            long_cloud(x + width * .2, y + width * .1, width, near)]


# Clouds beside the ladder. The lower they float, the more of the evening sun falls on them.
picture('backgrounds/league_clouds', 600, 1120,
        cloud_bank(10, 130, 400,
                   ('#4A7FA8', '#3A6C98', '#2F5C88'), ('#5A90B4', '#467AA2', '#386A94'),
                   ('#70A6C2', '#5488AC', '#4278A0')),
        cloud_bank(-60, 560, 460,
                   ('#78AEBC', '#5C95AC', '#4A849E'), ('#9AC6C4', '#74A8B4', '#5C94A6'),
                   ('#BEDCCE', '#8EBABC', '#70A4AE')),
        cloud_bank(40, 960, 420,
                   ('#D8DCBC', '#A8C4B4', '#84AEAA'), ('#F2E0B4', '#C4CCB0', '#98B8AC'),
                   ('#FFE9BE', '#E2D2AC', '#B4C2AC')))

# A kite that has fallen, with two plasters on it.
TORN_STRING = '84 30  104 34  98 14  120 10'
icon('ui/lost',
     line(TORN_STRING, 'ink', 11), line(TORN_STRING, 'slate+', 4),
     fold(turn(kite(54, 74, 58), 214, 54, 74), 'slate', depth=1),
     [fold(turn(plate(22, 71, 54, 17, 4), degrees, 49, 80), 'skin', depth=.2, outline=4)
      for degrees in (-10, 80)])

# White, so that the game can colour it. The left end is mirrored for the right one.
picture('frames/ribbon_white', 560, 116,
        pair(solid([('8 32  84 32  84 108  8 108  32 70', '#C3CFD2'),
                    ('54 88  84 88  84 108', '#6C7F88')]), 280),
        solid([(plate(54, 6, 452, 82), '#F2F6F6'), (plate(54, 6, 452, 9), 'white'),
               (plate(54, 78, 452, 10), '#B4C2C6')], 6))
