"""Functions that draw the ground under the pages: boards, paving, a pool of light, and dark things.

Pages are 1080 pixels wide. Each function returns parts for kit.py. `top` and `bottom` are the
heights between which a ground lies, `tones` are the colours that its pieces get at random, and
`seam` is the colour between the pieces. The same `seed` always gives the same ground.
"""
import random

from kit import *
from scenery import oval


# ---------------------------------------------------------------- colours

def steps(light, dark, count=4):
    """Returns colours from light to dark, for the `tones` of a ground."""
    return [mix(light, dark, i / (count - 1)) for i in range(count)]


def patchwork(pieces):
    """Returns patches as parts. A piece is (corners, colour), and a corner is (x, y).

    All pieces of one colour become a single part, so that the sprite has few paths.
    """
    loops_by_colour = {}
    for corners, tone in pieces:
        loop = [complex(*corner) for corner in corners]
        loops_by_colour.setdefault(tone, []).append(loop)
    return [flat(loops, tone) for tone, loops in loops_by_colour.items()]


# ---------------------------------------------------------------- pieces of a ground

def spreading(top, bottom, factor):
    """Returns a function that spreads the points of a ground from the middle of the page.

    It returns the new place of the point (x, y). At the height `top`, it moves nothing. At
    `bottom`, things become `factor` times as wide.
    """
    def at(x, y):
        width = 1 + (factor - 1) * (y - top) / (bottom - top)
        return 540 + (x - 540) * width, y
    return at


def lit_stone(left, right, top, bottom, tone, edge, edge_bottom):
    """Returns a stone, and the light on its upper edge, which reaches down to `edge_bottom`."""
    stone = [(left, top), (right, top), (right, bottom), (left, bottom)]
    lit_edge = [(left, top), (right, top), (right, edge_bottom), (left, edge_bottom)]
    return [(stone, tone), (lit_edge, edge)]


# ---------------------------------------------------------------- grounds

def deck(top, bottom, tones, seam, width=84, spread=1.9, seed=3):
    """Returns a floor whose boards run towards the viewer.

    `width` is that of a board at the top. At the bottom it is `spread` times as wide.
    """
    dice = random.Random(seed)
    at = spreading(top, bottom, spread)
    boards = []
    seams = []

    for i in range(-9, 9):
        x = 540 + i * width
        y = top
        # Each row consists of several boards, one after another.
        while y < bottom:
            end = min(bottom, y + dice.uniform(.22, .6) * (bottom - top))
            corners = [at(x, y), at(x + width, y), at(x + width, end), at(x, end)]
            left = min(corner[0] for corner in corners)
            right = max(corner[0] for corner in corners)
            is_on_page = right > 0 and left < 1080
            if is_on_page:
                boards.append((corners, dice.choice(tones)))
                seams.append(([at(x, y), at(x + 3, y), at(x + 4, end), at(x, end)], seam))
                if end < bottom:
                    end_seam = [
                        at(x, end - 4), at(x + width, end - 4), at(x + width, end), at(x, end)]
                    seams.append((end_seam, seam))
            y = end

    background = flat(plate(0, top, 1080, bottom - top), tones[1])
    return [background, patchwork(boards + seams)]


def paving(top, bottom, tones, seam, edge, first=40, spread=1):
    """Returns flagstones, which are larger towards the viewer.

    `first` is the height of the first row, and `edge` the colour of the light on the stones' upper
    edges. At the bottom, the stones are `spread` times as wide as at the top.
    """
    dice = random.Random(5)
    at = spreading(top, bottom, spread)
    pieces = []
    y = top
    height = first
    while y < bottom:
        # All stones are 5 pixels smaller than their places. The background between them is the
        # seam.
        stone_bottom = min(y + height - 5, bottom)
        edge_bottom = min(y + height * .1, bottom)
        x = -dice.uniform(0, height * 2)
        while x < 1080:
            width = height * dice.uniform(1.7, 3)
            left = max(0, x)
            right = min(1080, x + width - 5)
            if right > left:
                stone = lit_stone(left, right, y, stone_bottom, dice.choice(tones), edge,
                                  edge_bottom)
                pieces += [([at(*corner) for corner in corners], tone) for corners, tone in stone]
            x += width
        y += height
        height *= 1.2

    background = flat(plate(0, top, 1080, bottom - top), seam)
    return [background, patchwork(pieces)]


def wall(top, bottom, tones, seam, edge, width=108):
    """Returns upright boards. `edge` is the colour of the light on their left edges."""
    dice = random.Random(9)
    pieces = []
    for x in range(0, 1080, width):
        right = x + width
        y = top
        # Each column consists of several boards, one below the other.
        while y < bottom:
            end = min(bottom, y + dice.uniform(.3, .8) * (bottom - top))
            board = [(x, y), (right, y), (right, end), (x, end)]
            end_seam = [(x, end - 5), (right, end - 5), (right, end), (x, end)]
            pieces += [(board, dice.choice(tones)), (end_seam, seam)]
            y = end

        left_seam = [(x, top), (x + 5, top), (x + 5, bottom), (x, bottom)]
        lit_edge = [(x + 5, top), (x + 10, top), (x + 10, bottom), (x + 5, bottom)]
        pieces += [(left_seam, seam), (lit_edge, edge)]
    return patchwork(pieces)


def pool(x, y, radius_x, radius_y, tone='#FFE9A8', strength=.1):
    """Returns light on a floor or a wall: three ovals, one inside the other."""
    ovals = [oval(x, y, radius_x * share, radius_y * share, 16) for share in (1, .72, .44)]
    return [flat(shape, tone, strength) for shape in ovals]


# ---------------------------------------------------------------- things in the foreground
# They stand on (x, y), the middle of their lower edge. They are dark, so that they don't distract
# from the page, and have a little of the colour `lit` on them.

def crate(x, y, size, dark, lit):
    left = x - size / 2
    right = left + size
    top = y - size
    lid = (f'{left} {top}  {left + size * .14} {top - size * .16}  '
           f'{left + size * .9} {top - size * .16}  {right} {top}')
    slats = []
    for i in range(3):
        slats += plate(left + size * .1, top + size * (.1 + .28 * i), size * .8, size * .2)
    return [
        flat(plate(left, top, size, size), dark),
        flat(lid, lit),
        flat(slats, mix(dark, lit, .28))]


def barrel(x, y, size, dark, lit):
    half = size * .38       # half of the barrel's width, where it is widest
    half_end = half * .8    # half of its width at the top and at the bottom
    top = y - size
    middle = y - size * .5
    body = (f'{x - half_end} {top}  {x + half_end} {top}  {x + half} {middle}  '
            f'{x + half_end} {y}  {x - half_end} {y}  {x - half} {middle}')
    lit_side = (f'{x - half_end} {top}  {x - half * .25} {top}  {x - half * .3} {middle}  '
                f'{x - half * .25} {y}  {x - half_end} {y}  {x - half} {middle}')
    hoops = []
    for share in (.78, .3):
        hoops += plate(x - half * .95, y - size * share, half * 1.9, size * .07)
    return [
        flat(body, dark),
        flat(lit_side, mix(dark, lit, .3)),
        flat(oval(x, top, half_end, size * .09), lit),
        flat(hoops, mix(dark, lit, .55))]


def coil(x, y, size, dark, lit):
    """Returns a rope, laid in rings. Each ring is a little smaller than the one below it."""
    rings = []
    for i, share in enumerate((0, .4, .1, .5)):
        ring = oval(x, y - size * (.12 + .13 * i), size * (.62 - .05 * i), size * .17)
        rings.append(flat(ring, mix(dark, lit, share)))
    hole = flat(oval(x, y - size * .53, size * .27, size * .07), dark)
    return [rings, hole]
