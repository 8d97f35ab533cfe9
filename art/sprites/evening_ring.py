"""Draws what lies behind dialogs: the harbour at dusk, as a boxer sees it from the ring.

`art/draw art/sprites/evening_ring.py` writes `backgrounds/evening_ring` and the sky behind it. A
dialog hides the middle of the picture, and its figure stands in a see-through light. So whatever
can be recognised lies where no dialog covers a part of it. The lanterns hang in the upper corners,
below the counters. The front row, the ropes and the floor lie at the foot. Beside a dialog, only a
strip of 60 pixels is seen.
"""
import grounds
from scenery import *

luck.seed(4)

NIGHT = '#1B1042'       # what lies in the shade
GLOW = '#FFB877'        # the light of the evening on edges

# ---------------------------------------------------------------- the harbour

# x, y and size. All stars are near the lanterns, because empty parts of a picture need no memory.
STARS = ((70, 60, 6), (180, 122, 8), (236, 30, 5), (92, 196, 5), (470, 66, 6), (620, 34, 5),
         (756, 60, 11), (902, 108, 6), (984, 44, 7), (1000, 180, 5), (330, 262, 5), (880, 300, 5))


def house(x, top, width, wall, windows=()):
    """Draws a house whose gable faces the viewer. `windows` are the places of the lit ones.

    It has no outlines, because these would show as loose strokes through the light of a dialog.
    """
    eaves = top + width * .42
    middle = x + width / 2
    right = x + width
    shaded_from = right - width * .3
    return [
        flat(f'{x} {eaves}  {middle} {top}  {right} {eaves}  {right} 1300  {x} 1300', wall),
        flat(f'{middle} {top}  {right} {eaves}  {right} 1300  {shaded_from} 1300  '
             f'{shaded_from} {eaves}', mix(wall, NIGHT, .4)),
        [flat(plate(left, upper, 20, 38), '#F3A95E') for left, upper in windows]]


def lantern(x, y, name):
    """Draws a paper lantern that hangs from (x, y), with two rings of light."""
    return [
        flat(ngon(x, y + 38, 64, 12, 15), name + '+', .12),
        flat(ngon(x, y + 38, 48, 12, 15), name + '+', .2),
        flat(plate(x - 10, y, 20, 76), NIGHT),
        fold(plate(x - 25, y + 9, 50, 57, 16), name, top='light')]


def garland(start, end, x):
    """Draws a rope across a corner of the sky. One lantern hangs from it, at x."""
    rope_line = sagging(start, end, 50, 12)
    hook = min(rope_line, key=lambda point: abs(point.real - x))
    return [line(rope_line, '#51377E', 4), lantern(hook.real, hook.imag, 'spark')]


# ---------------------------------------------------------------- the crowd

# Two ears, a pointed hat, a hat with a brim, and tousled hair.
HATS = ('-50 -12  -48 -84  -14 -50  14 -50  48 -84  50 -12', '-56 -14  -6 -104  54 -14',
        '-78 -14  -42 -26  -34 -76  34 -76  42 -26  78 -14',
        '-52 -8  -58 -42  -28 -50  -20 -84  4 -60  24 -80  30 -54  58 -42  52 -8')

CLOTHES = [mix(name, NIGHT, .5) for name in ('ember', 'sky', 'spark', 'fang', 'leaf', 'rose')]


def edge_light(patch, tone, strength):
    """Draws the light on the upper edges of a patch, which covers the rest of it afterwards."""
    return moved(flat(patch, mix(tone, GLOW, strength)), lambda point: point - 6j)


def spectator(tone, hat, clothes=None):
    """Draws somebody behind the ropes. The middle of his head is (0, 0).

    Only the front row has colourful `clothes`, and more light on its faces and edges.
    """
    light = .6 if clothes else .24
    face = mix(tone, '#F0906A', .55 if clothes else .16)
    head = ngon(0, 0, 50, 8, 22.5)
    return [
        edge_light('-36 36  36 36  91 66  60 100  -60 100  -91 66', tone, light / 2),
        flat('-36 36  36 36  92 66  82 330  -82 330  -92 66', tone),
        edge_light(head, tone, light), flat(head, face),
        edge_light(hat, tone, light), flat(hat, clothes or tone),
        [flat(plate(x, 2, 8, 13), NIGHT) for x in (-18, 10)] if clothes else []]


def at(x, y, size, person):
    """Returns a spectator whose head is at (x, y)."""
    return moved(person, lambda point: point * size + complex(x, y))


def row(y, rise, size, step, tone):
    """Draws a row of spectators in one colour. They stand `rise` higher at both sides."""
    parts = [flat(plate(0, y + 100 * size, 1080, 400), tone)]
    count = 1080 // step + 3
    for i in range(count):
        from_middle = (i + .5 - count / 2) * step
        head = y - rise * (from_middle / 540) ** 2 + luck.uniform(-14, 14) * size
        person = spectator(tone, luck.choice(HATS))
        parts.append(at(540 + from_middle, head, size, person))
    return parts


def front_row(y, size, tone):
    """Draws the row that looks over the barrier. Nobody stands beside a dialog, half hidden."""
    people = []
    for i in range(7):
        person = spectator(tone, HATS[(3 * i + 1) % len(HATS)], CLOTHES[i % len(CLOTHES)])
        people.append(at(126 + 138 * i, y + luck.uniform(-4, 4), size, person))
    return people


def barrier(top):
    """Draws the boards between the crowd and the ring.

    They hide the bodies of the front row. Otherwise, bodies without heads would be seen below a
    long dialog.
    """
    boards = [flat(plate(x, top, 134, 1830 - top), mix('#3A1F58', NIGHT, luck.uniform(0, .3)))
              for x in range(0, 1080, 135)]
    return [flat(plate(0, top, 1080, 1830 - top), NIGHT), boards,
            flat(plate(0, top, 1080, 26), '#6B3A68'), flat(plate(0, top, 1080, 7), '#B5706F'),
            flat(plate(0, top + 26, 1080, 12), NIGHT, .5)]


# ---------------------------------------------------------------- the ring


def rope(y, name):
    """Draws a rope of the ring, which is lit from above."""
    points = sagging(complex(-20, y), complex(1100, y), 18, 12)
    upper_side = [point - 5j for point in points]
    return [line(points, NIGHT, 34), line(points, mix(name + '-', NIGHT, .2), 24),
            line(upper_side, mix(name, NIGHT, .1), 10)]


def post(x):
    """Draws a post of the ring with a brass top."""
    return [
        flat(plate(x - 22, 1626, 44, 230), NIGHT),
        flat(plate(x - 16, 1626, 22, 224), '#6E3A5C'),
        flat(plate(x + 6, 1626, 10, 224), '#4C2650'),
        flat(plate(x - 28, 1602, 56, 36, 10), NIGHT),
        flat(plate(x - 22, 1608, 44, 24, 6), '#C98A4A'),
        flat(plate(x - 22, 1608, 44, 9, 4), '#F3C27A')]


# The sky is tiny, because the game stretches it.
picture('backgrounds/evening_sky', 16, 32,
        wash(plate(0, 0, 16, 32), 0, 32, '#150F3E', '#2D1C60', '#57307A', '#9C4C7E', '#E3876C'),
        pen=0)

picture('backgrounds/evening_ring', 1080, 1960,
        [flat(star(x, y, size, size * .32, 4), 'frost+', .7) for x, y, size in STARS],
        house(-110, 560, 170, '#371E5E', windows=((8, 700), (8, 800))),
        house(1020, 540, 170, '#42235F', windows=((1052, 720), (1052, 820))),
        garland(-40 + 121j, 430 - 60j, 92), garland(1120 + 78j, 650 - 60j, 988),
        # the crowd, from the last row to the first
        row(1160, 130, .56, 88, '#6B3672'), row(1274, 110, .68, 108, '#5A2C6C'),
        row(1374, 80, .78, 126, '#4A2563'), row(1470, 50, .86, 142, '#3B1F5A'),
        front_row(1534, .72, '#2C1850'), barrier(1572),
        rope(1704, 'canvas'), rope(1782, 'ember'),
        # the floor, the light on it, and the shadow of the ropes
        grounds.deck(1820, 1960, grounds.steps('#A85F3C', '#7E4130'), '#4A2028', seed=7),
        grounds.pool(540, 1884, 620, 60, '#FFC27A', .13),
        wash(plate(0, 1820, 1080, 34), 1820, 1854, (NIGHT, .6), (NIGHT, 0)),
        post(32), post(1048), pen=0)
