"""Brushes for the ground under the pages: boards, paving, sailcloth, a pool of light, dark things in the corners."""
import random

from kit import *
from scenery import oval, wash


def steps(light, dark, count=4):
    """Close values of one hue."""
    return [mix(light, dark, i / (count - 1)) for i in range(count)]


def patchwork(pieces):
    """Patches as (corners, colour), with one path for each colour."""
    kinds = {}
    for corners, tone in pieces:
        kinds.setdefault(tone, []).append([complex(*corner) for corner in corners])
    return [flat(loops, tone) for tone, loops in kinds.items()]


def deck(top, bottom, tones, seam, width=84, spread=1.9, seed=3):
    """A floor whose boards run towards the viewer. Each is cut to lengths of different values."""
    dice, pieces, seams = random.Random(seed), [], []

    def at(x, y):
        return 540 + (x - 540) * (1 + (spread - 1) * (y - top) / (bottom - top)), y

    for i in range(-9, 9):
        x, y = 540 + i * width, top
        while y < bottom:
            end = min(bottom, y + dice.uniform(.22, .6) * (bottom - top))
            corners = [at(x, y), at(x + width, y), at(x + width, end), at(x, end)]
            if max(c[0] for c in corners) > 0 and min(c[0] for c in corners) < 1080:
                pieces.append((corners, dice.choice(tones)))
                seams.append(([at(x, y), at(x + 3, y), at(x + 4, end), at(x, end)], seam))
                if end < bottom:
                    seams.append(([at(x, end - 4), at(x + width, end - 4), at(x + width, end), at(x, end)], seam))
            y = end
    return [flat(plate(0, top, 1080, bottom - top), tones[1]), patchwork(pieces + seams)]


def paving(top, bottom, tones, seam, edge, first=40, seed=5):
    """Flagstones, larger towards the viewer, each with a lit upper edge."""
    dice, pieces, y, height = random.Random(seed), [], top, first
    while y < bottom:
        x = -dice.uniform(0, height * 2)
        while x < 1080:
            width = height * dice.uniform(1.7, 3)
            a, b = max(0, x), min(1080, x + width - 5)
            if b > a:
                pieces += [([(a, y), (b, y), (b, y + height - 5), (a, y + height - 5)], dice.choice(tones)),
                           ([(a, y), (b, y), (b, y + height * .1), (a, y + height * .1)], edge)]
            x += width
        y, height = y + height, height * 1.2
    return [flat(plate(0, top, 1080, bottom - top), seam), patchwork([
        ([(px, min(py, bottom)) for px, py in corners], tone) for corners, tone in pieces])]


def wall(top, bottom, tones, seam, edge, width=108, seed=9):
    """Upright boards with a lit left edge, a few knots and nails."""
    dice, pieces = random.Random(seed), []
    for x in range(0, 1080, width):
        y = top
        while y < bottom:
            end = min(bottom, y + dice.uniform(.3, .8) * (bottom - top))
            pieces += [([(x, y), (x + width, y), (x + width, end), (x, end)], dice.choice(tones)),
                       ([(x, end - 5), (x + width, end - 5), (x + width, end), (x, end)], seam)]
            y = end
        pieces += [([(x, top), (x + 5, top), (x + 5, bottom), (x, bottom)], seam),
                   ([(x + 5, top), (x + 10, top), (x + 10, bottom), (x + 5, bottom)], edge)]
    return patchwork(pieces)


def pool(x, y, width, height, tone='#FFE9A8', strength=.1):
    """Light on a floor or a wall, in three hard steps."""
    return [flat(oval(x, y, width * share, height * share, 16), tone, strength) for share in (1, .72, .44)]


# Dark things in the foreground, each with one lit facet. They stand on (x, y).

def crate(x, y, size, dark, lit):
    left, top = x - size / 2, y - size
    return [flat(plate(left, top, size, size), dark), flat(f'{left} {top}  {left + size * .14} {top - size * .16}  {left + size * .9} {top - size * .16}  {left + size} {top}', lit),
            flat([plate(left + size * .1, top + size * (.1 + .28 * i), size * .8, size * .2)[0] for i in range(3)], mix(dark, lit, .28))]


def barrel(x, y, size, dark, lit):
    half = size * .38
    return [flat(f'{x - half * .8} {y - size}  {x + half * .8} {y - size}  {x + half} {y - size * .5}  {x + half * .8} {y}  {x - half * .8} {y}  {x - half} {y - size * .5}', dark),
            flat(f'{x - half * .8} {y - size}  {x - half * .25} {y - size}  {x - half * .3} {y - size * .5}  {x - half * .25} {y}  {x - half * .8} {y}  {x - half} {y - size * .5}', mix(dark, lit, .3)),
            flat(oval(x, y - size, half * .8, size * .09), lit),
            flat([plate(x - half * .95, y - size * share, half * 1.9, size * .07)[0] for share in (.78, .3)], mix(dark, lit, .55))]


def coil(x, y, size, dark, lit):
    """A rope, laid in rings."""
    return [[flat(oval(x, y - size * (.12 + .13 * i), size * (.62 - .05 * i), size * .17), mix(dark, lit, share)) for i, share in enumerate((0, .4, .1, .5))],
            flat(oval(x, y - size * .53, size * .27, size * .07), dark)]


def lantern(x, y, size, dark, lit):
    return [[flat(ngon(x, y - size * .5, size * grown, 12, 15), '#FFD08A', .1) for grown in (1.15, .8)],
            flat(plate(x - size * .26, y - size * .86, size * .52, size * .86, size * .1), dark),
            flat(plate(x - size * .17, y - size * .7, size * .34, size * .52, size * .06), '#FFC860'),
            flat(kite(x, y - size * .42, size * .15), '#FFF3A3'), flat(plate(x - size * .13, y - size, size * .26, size * .14), lit)]
