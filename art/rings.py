"""Functions that draw the boxing rings in which battles are fought, and the scenery behind them.

`backdrop` writes the layers of one location. Its floor is a list of pieces, and a piece is
(corners, colour). The floor reaches from the ring's far edge down to the lower edge of the home
page. The same `seed` always gives the same floor.
"""
import random

from facets import washed
from grounds import patchwork, steps
from kit import *
from scenery import far, oval, sagging, wash

WIDTH = 1280            # of all scenery
HORIZON_BOTTOM = 840    # where the far and the mid layer end, behind the floor
FAR_EDGE = 676          # the height at which the floor begins
FEET = 745              # where the fighters stand
FRONT = 930             # the battle shows the floor down to here, and the home page the rest
BOTTOM = 1360
MIDDLE = 640            # where lines that lead towards the viewer are upright


def towards_viewer(x, y):
    """Returns the place at the height y of a line that begins at (x, FAR_EDGE).

    The lines spread, but those at both sides are upright. So they fit the mirrored copies of the
    scenery, with which the game continues it.
    """
    beside = (x - MIDDLE) / MIDDLE      # -1 is the left side, and 1 the right one
    spread = beside * max(0, 1 - beside ** 2) * MIDDLE
    nearness = (y - FAR_EDGE) / 720     # at 1, lines near the middle are twice as far apart
    return x + spread * nearness, y


def quad(left, right, top, bottom):
    """Returns the corners of a piece between two lines that lead towards the viewer."""
    return [towards_viewer(left, top), towards_viewer(right, top), towards_viewer(right, bottom),
            towards_viewer(left, bottom)]


def is_seen(corners):
    """Says whether a piece lies at least partly between the sides of the scenery."""
    return max(x for x, _ in corners) > 0 and min(x for x, _ in corners) < WIDTH


def rows(first, growth):
    """Returns the upper and the lower edge of each row. Nearer rows are higher."""
    edges_of_rows = []
    top = FAR_EDGE
    height = first
    while top < BOTTOM:
        edges_of_rows.append((top, top + height))
        top += height
        height *= growth
    return edges_of_rows


# ---------------------------------------------------------------- materials

def planks(tones, seam, lit, seed=1):
    """Returns boards that run towards the viewer. The left edge of each is lit."""
    dice = random.Random(seed)
    width = 64              # at the far edge
    pieces = []
    for left in range(MIDDLE - 11 * width, MIDDLE + 11 * width, width):
        right = left + width
        top = FAR_EDGE
        length = dice.uniform(60, 240)
        while top < BOTTOM:
            bottom = min(top + length, BOTTOM)
            board = quad(left, right, top, bottom)
            if is_seen(board):
                pieces += [(board, dice.choice(tones)),
                           (quad(left, left + 2.5, top, bottom), seam),
                           (quad(left + 2.5, left + 5, top, bottom), lit),
                           (quad(left, right, bottom - 3, bottom), seam)]
            top = bottom
            length = dice.uniform(220, 420)
    return pieces


def slabs(tones, seam, lit, first=26, growth=1.32, width=4, ragged=0, seed=1):
    """Returns plates in rows, with light on their far edges.

    `first` is the height of the furthest row, and each row is `growth` times as high as the one
    behind it. `width` is that of a plate, divided by its height. `ragged` is how far the corners of
    natural stones lie beside their places, as a share of their height.
    """
    dice = random.Random(seed)
    pieces = [(quad(-80, WIDTH + 80, FAR_EDGE, FRONT), seam),
              (quad(-80, WIDTH + 80, FRONT, BOTTOM), seam)]
    for top, bottom in rows(first, growth):
        pieces += row_of_slabs(top, bottom, tones, lit, width, ragged, dice)
    return pieces


def row_of_slabs(top, bottom, tones, lit, width, ragged, dice):
    """Returns one row of `slabs`, from the left side of the scenery to the right one."""
    height = bottom - top
    gap = 2 + height * .04

    def joint(x):
        """Returns the upper and the lower end of the line between two plates."""
        shifts = [dice.uniform(-ragged, ragged) * height for _ in range(4)]
        upper = x + shifts[0], top + abs(shifts[1]) * .25
        lower = x + shifts[2], bottom - gap - abs(shifts[3]) * .25
        return upper, lower

    pieces = []
    x = -100 - dice.uniform(0, height * width)
    upper_left, lower_left = joint(x)
    while x < WIDTH + 60:
        x += height * width * dice.uniform(.65, 1.35)
        upper_right, lower_right = joint(x)
        corners = [towards_viewer(*upper_left),
                   towards_viewer(upper_right[0] - gap, upper_right[1]),
                   towards_viewer(lower_right[0] - gap, lower_right[1]),
                   towards_viewer(*lower_left)]
        if is_seen(corners):
            pieces += [(corners, dice.choice(tones)),
                       (lit_edge(corners, 2 + height * .05), lit)]
        upper_left, lower_left = upper_right, lower_right
    return pieces


def lit_edge(corners, height):
    """Returns the strip along the far edge of a plate."""
    (left, left_top), (right, right_top) = corners[:2]
    return [(left, left_top), (right, right_top), (right, right_top + height),
            (left, left_top + height)]


def scattered(count, tone, draw, seed=1):
    """Returns `count` small things on the floor: tufts, straws, rivets.

    `draw(x, y, size, dice)` returns the corners of one. Its size grows towards the viewer.
    """
    dice = random.Random(seed)
    top = FAR_EDGE + 8
    pieces = []
    for _ in range(count):
        share = dice.random() ** 1.6        # most of them lie far away
        y = top + (BOTTOM - top) * share
        size = 1 + (y - FAR_EDGE) / 260
        pieces.append((draw(dice.uniform(0, WIDTH), y, size, dice), tone))
    return pieces


def tuft(x, y, size, dice):
    """Returns a tuft of grass with three tips."""
    height = size * dice.uniform(10, 17)
    return [(x - 9 * size, y), (x - 7 * size, y - height * .7), (x - 3 * size, y - height * .3),
            (x, y - height), (x + 3 * size, y - height * .35), (x + 8 * size, y - height * .75),
            (x + 9 * size, y)]


def straw(x, y, size, dice):
    """Returns a single straw."""
    length = size * dice.uniform(9, 20)
    rise = size * dice.uniform(-4, 4)
    return [(x, y), (x + length, y + rise), (x + length, y + rise + 2 * size), (x, y + 2 * size)]


def crack(x, y, size, dice):
    """Returns a crack in ice, as a thin wedge with a bend."""
    length = size * dice.uniform(24, 60)
    bend = size * dice.uniform(-7, 7)
    return [(x, y), (x + length * .5, y + bend), (x + length, y + bend * .4),
            (x + length * .5, y + bend + 2.4 * size)]


def rivet(x, y, size, dice):
    """Returns a rivet. All of them look the same, so it doesn't use the dice."""
    return [(x - 3 * size, y), (x, y - 2 * size), (x + 3 * size, y), (x, y + 2 * size)]


def puddles(water, shine, *places):
    """Returns puddles, and the sky's light in them. A place is (x, y, half the width)."""
    pieces = []
    for x, y, width in places:
        surface = oval(x, y, width, width * .14)[0]
        gleam = oval(x - width * .14, y - width * .03, width * .62, width * .09)[0]
        pieces += [([(point.real, point.imag) for point in surface], water),
                   ([(point.real, point.imag) for point in gleam], shine)]
    return pieces


# ---------------------------------------------------------------- light and shade

def sunrise(y, radius, tone=SUNLIGHT):
    """Returns the sun between the fighters. Its light fades in small steps."""
    rings_of_light = [flat(ngon(620, y, radius * size, 16), tone, strength)
                      for size, strength in ((3.6, .07), (2.9, .08), (2.3, .1), (1.8, .14),
                                             (1.4, .22), (1.15, .4))]
    return rings_of_light + [flat(ngon(620, y, radius, 16), tone)]


def lit_circle(tone):
    """Returns the light on the floor under the fighters: four ovals, one inside the other."""
    return [flat(oval(MIDDLE, FEET + 2, width, width * .12, 20), tone, .12)
            for width in (560, 470, 380, 270)]


def lit_far_edge(tone):
    """Returns the bright line along the far edge of the floor."""
    return flat(plate(0, FAR_EDGE - 3, WIDTH, 5), tone, .7)


def side_shade(night, top, bottom):
    """Returns the shade at both sides of a floor."""
    left = plate(0, top, 360, bottom - top)
    right = plate(920, top, 360, bottom - top)
    return [washed(left, 'left', 0, 0, 360, 0, (0, night, .34), (1, night, 0)),
            washed(right, 'right', 920, 0, 1280, 0, (0, night, 0), (1, night, .34))]


# ---------------------------------------------------------------- ropes and posts

def rope(y, name):
    """Returns a rope between the posts. Its upper side is lit."""
    way = sagging(complex(110, y), complex(1170, y), 26, 12)
    return [line(way, name + '--', 13), line(way, name, 9),
            line([point - 2j for point in way], name + '+', 3)]


def left_post(pad):
    """Returns the left post of the ring with its pad in the ramp `pad`. The sun is on its right."""
    return [
        flat(oval(104, 724, 46, 9), 'ink', .35),
        flat(plate(94, 500, 32, 224), 'wood-'),
        flat(plate(94, 500, 10, 224), 'wood--'),
        flat(plate(118, 500, 8, 224), 'wood+'),
        flat(plate(86, 524, 48, 112, 8), pad),
        flat('94 524  100 524  100 636  94 636  86 628  86 532', pad + '--'),
        flat('124 524  126 524  134 532  134 628  126 636  124 636', pad + '+'),
        flat(plate(86, 566, 48, 26), 'canvas-'),
        flat(plate(124, 566, 10, 26), 'canvas+'),
        flat('84 506  84 486  110 462  136 486  136 506', 'spark-'),
        flat('110 462  136 486  136 506  116 506', 'spark+')]


def ropes_and_posts(ropes):
    """Returns both posts and the ropes between them. The upper rope's ramp comes first."""
    post = left_post(ropes[1])
    return [rope(540, ropes[0]), rope(606, ropes[1]), post, flip(post, MIDDLE)]


# ---------------------------------------------------------------- sprites

def pieces_between(pieces, top, bottom):
    """Returns the pieces that lie at least partly between two heights, as parts."""
    found = []
    for corners, tone in pieces:
        heights = [y for _, y in corners]
        if min(heights) < bottom and max(heights) > top:
            found.append((corners, tone))
    return patchwork(found)


def backdrop(name, sky, air, night, sun, distant, middle, floor, light=SUNLIGHT,
             ropes=('canvas', 'ember'), near=()):
    """Writes the four layers of a location: far, mid, near and floor. All are 1280 wide.

    sky         its colours from the top to the horizon: '3398D6 84D3F5 FFEFD2'
    air         the colour that lies over distant things
    night       the colour of the floor's dark edges
    sun         the parts of the sun, or of another light, which no air dims
    distant     the parts of the far layer
    middle      the parts of the mid layer, the things by which the player knows the place
    floor       the pieces of the ring's floor, on which the fighters stand at y = FEET
    light       the colour of the light on the floor
    ropes       the ramps of both ropes, the upper one first
    near        parts that stand or hang in the ring

    The battle shows the first three layers, and the home page adds the floor in front of them.
    """
    def layer(suffix, frame, *parts):
        write(f'backgrounds/{name}_{suffix}', drawing(parts, pen=0), frame)

    layer('far', (0, 0, WIDTH, HORIZON_BOTTOM), painted_sky(sky), sun, far(air, .28, distant))
    layer('mid', frame_below_top(middle, HORIZON_BOTTOM), far(air, .08, middle))

    ring = [pieces_between(floor, FAR_EDGE, FRONT), lit_circle(light),
            side_shade(night, FAR_EDGE, FRONT), lit_far_edge(light), ropes_and_posts(ropes), near]
    layer('near', frame_below_top(ring, FRONT), ring)

    front = plate(0, FRONT, WIDTH, BOTTOM - FRONT)
    layer('floor', (0, FRONT, WIDTH, BOTTOM - FRONT),
          pieces_between(floor, FRONT, BOTTOM), side_shade(night, FRONT, BOTTOM),
          wash(front, FRONT, BOTTOM, (night, 0), night))


def painted_sky(codes):
    """Returns a sky that changes its colour from the top to the horizon."""
    colours = ['#' + code for code in codes.split()]
    return wash(plate(0, 0, WIDTH, HORIZON_BOTTOM), 0, 622, *colours)


def frame_below_top(parts, bottom):
    """Returns the frame of a layer. The empty sky above it would only cost time to draw."""
    top = max(0, int(box(parts)[1]) - 4)
    return (0, top, WIDTH, bottom - top)
