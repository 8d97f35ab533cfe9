"""Functions that draw parts of places: air, water, lamps, houses and crowds.

The files in art/sprites import them. As everywhere in the kit, x and y are pixels, y points down,
and a complex number x + y*1j is a point. Most functions return a list of parts, from back to front.
"""
import random
import re
import zlib

import kit
from kit import *

# Each group of sprites seeds this before it draws. So its sprites look the same, whether they are
# drawn alone or with all others.
luck = random.Random(7)


# ---------------------------------------------------------------- air and light

def wash(patch, top, bottom, *stops):
    """Returns a patch whose colour changes from the height `top` to the height `bottom`.

    A stop is a colour, or a colour and its opacity: wash(patch, 0, 200, 'sky', ('ember', .5)).
    """
    # The name must differ from those of all other gradients in the sprite, and stay the same in
    # each run.
    name = f'wash{zlib.crc32(repr((top, bottom, stops)).encode())}'

    marks = ''
    for i, stop in enumerate(stops):
        code, opacity = stop if isinstance(stop, tuple) else (stop, 1)
        offset = number(100 * i / (len(stops) - 1))
        marks += f'<stop offset="{offset}%" stop-color="{colour(code)}" stop-opacity="{opacity}"/>'
    gradient = (f'<linearGradient id="{name}" gradientUnits="userSpaceOnUse" '
                f'x1="0" y1="{top}" x2="0" y2="{bottom}">{marks}</linearGradient>')

    def paint(shapes, pen):
        return gradient + '\n' + path(shapes[0], fill=f'url(#{name})')
    return Part(paint, [shape(patch)])


# How light and shadow get weaker from their middle to their edge: (percent of the way, strength).
FADING_LIGHT = (0, 1), (25, .7), (50, .36), (75, .12), (100, 0)
FADING_SHADOW = (0, 1), (45, .9), (75, .42), (100, 0)


def glow(x, y, radius, tone, strength, fading=FADING_LIGHT):
    """Returns light that fades evenly from its middle to its edge. A dark `tone` makes a shadow."""
    return shone_on(None, x, y, radius, tone, strength, fading)


def beams(x, y, radius, count, tone, strength, turned=0):
    """Returns fine rays around a point, which fade towards their ends."""
    loops = []
    for i in range(count):
        angle = turned + 360 * i / count
        half_width = (2.2, 1.3, 3, 1.7)[i % 4]      # in degrees
        loops.append([complex(x, y), polar(x, y, radius, angle - half_width),
                      polar(x, y, radius, angle + half_width)])
    return shone_on(loops, x, y, radius, tone, strength)


def shone_on(patch, x, y, radius, tone, strength, fading=FADING_LIGHT):
    """Returns the light of a lamp at (x, y) on a patch. It shines as far as `radius`.

    Without a patch, the whole light is seen.
    """
    code = colour(tone)
    marks = ''
    for offset, share in fading:
        marks += (f'<stop offset="{offset}%" stop-color="{code}" '
                  f'stop-opacity="{number(strength * share, 3)}"/>')

    def paint(shapes, pen):
        lamp, end = shapes[0][0]
        circle = (f'cx="{number(lamp.real)}" cy="{number(lamp.imag)}" '
                  f'r="{number(abs(end - lamp))}"')
        name = f'glow{zlib.crc32((circle + marks).encode())}'
        gradient = (f'<radialGradient id="{name}" gradientUnits="userSpaceOnUse" {circle}>{marks}'
                    f'</radialGradient>')

        fill = f'url(#{name})'
        lit = path(shapes[1], fill=fill) if patch else f'<circle {circle} fill="{fill}"/>'
        return gradient + '\n' + lit

    # The lamp and the end of its light. They are a shape of the part, so that they move with it.
    lamp_and_end = [[complex(x, y), complex(x + radius, y)]]
    return Part(paint, [lamp_and_end, shape(patch)] if patch else [lamp_and_end])


def far(haze, share, *parts, pen=0):
    """Returns parts of a background. Their colours are mixed with the haze.

    `share` is how much haze there is, from 0 to 1. Only large things need outlines. These are `pen`
    wide.
    """
    def paint(shapes, _):
        drawn = drawing(parts, pen)
        return re.sub('#[0-9A-F]{6}', lambda code: mix(code[0], haze, share), drawn)

    # A part must have a shape. This one isn't used, because the parts are painted where they are.
    unused = plate(0, 0, 1, 1)
    return Part(paint, [unused])


def rays(x, y, radius, count, name, opacity):
    """Returns rays of light around a point. The gaps between them are as wide as the rays."""
    triangles = []
    for i in range(count):
        angle = 360 * (i - .25) / count
        end = angle + 180 / count
        triangles.append([complex(x, y), polar(x, y, radius, angle), polar(x, y, radius, end)])
    return flat(triangles, name, opacity)


def stars(count, width, height):
    """Returns stars at random places in a sky of this size."""
    parts = []
    for _ in range(count):
        size = luck.choice((4, 5, 6, 10))
        points = star(luck.uniform(0, width), luck.uniform(0, height), size, size * .32, 4)
        parts.append(flat(points, 'frost+', luck.uniform(.4, .9)))
    return parts


# ---------------------------------------------------------------- shapes

def oval(x, y, radius_x, radius_y, sides=12):
    """Returns an ellipse as a shape."""
    circle = ngon(0, 0, 1, sides, 180 / sides)[0]
    return [[complex(x + radius_x * point.real, y + radius_y * point.imag) for point in circle]]


def sagging(start, end, sag, steps):
    """Returns the points of a rope from `start` to `end`. Its middle is `sag` pixels lower."""
    points = []
    for i in range(steps + 1):
        straight = start + (end - start) * i / steps
        points.append(straight + 4j * sag * i * (steps - i) / steps ** 2)
    return points


# ---------------------------------------------------------------- things

def bunting(start, end, sag, count, ramps, drop=44, cord='canvas--'):
    """Returns a rope with pennants, which hang down by `drop`. The ramps take turns."""
    knots = sagging(start, end, sag, count)
    parts = [line(knots, cord, 3)]
    for i, (knot, next_knot) in enumerate(zip(knots, knots[1:])):
        name = ramps[i % len(ramps)]
        left = knot + (next_knot - knot) * .1
        right = next_knot - (next_knot - knot) * .1
        middle = (left + right) / 2
        tip = (knot + next_knot) / 2 + drop * 1j
        parts += [flat([left, right, tip], name), flat([middle, right, tip], name + '-')]
    return parts


def lamp(x, y, size, name='spark'):
    """Returns a lamp that glows: two rings of light, and a kite in two colours."""
    return [
        flat(ngon(x, y, size * 2.3, 8, 22.5), name, .1),
        flat(ngon(x, y, size * 1.55, 8, 22.5), name, .18),
        flat(kite(x, y, size), name),
        flat(kite(x, y, size * .55), name + '+')]


def flyer(x, y, size, name, degrees=0):
    """Returns a kite in the sky, with its tail."""
    top, right, bottom, left = kite(x, y, size)[0]
    knot = complex(x, right.imag)
    tail = [bottom + size * bend for bend in (0, -.3 + .5j, .25 + .9j, -.2 + 1.4j)]
    parts = [
        line(tail, name, max(2, size / 11)),
        flat([top, knot, left], name + '+'),
        flat([top, right, knot], name),
        flat([left, knot, bottom], name),
        flat([knot, right, bottom], name + '-')]
    return turn(parts, degrees, x, y)


def house(x, y, width, height, walls, roof, light='spark'):
    """Returns a house with one window. Its lower left corner is at (x, y)."""
    eaves = y - height
    gable = f'{x - 5} {eaves}  {x + width / 2} {eaves - width * .55}  {x + width + 5} {eaves}'
    return [
        fold(plate(x, eaves, width, height), walls, 'shade: right', depth=0),
        fold(gable, roof, 'shade: right', depth=0),
        flat(plate(x + width * .2, y - height * .72, width * .22, height * .36), light)]


def crowd(left, right, y, size, tones):
    """Returns a row of people, seen from behind. Their heads are near `y`. Some raise a hand."""
    parts = []
    x = left
    while x < right:
        head = y + luck.uniform(-7, 7)
        tone = luck.choice(tones)

        raises_hand = luck.random() < .3
        if raises_hand:
            arm = f'{x + size * .8} {head + size}  {x + size * 1.3} {head - size}'
            hand = ngon(x + size * 1.35, head - size * 1.2, size * .42, 6)
            parts += [line(arm, tone, size * .42), flat(hand, tone)]

        body = plate(x - size * 1.15, head + size * .7, size * 2.3, size * 3.4, size * .6)
        lit_hair = [polar(x, head, size * .86, angle) for angle in (-67.5, -22.5, 22.5, 67.5)]
        parts += [
            flat(body, tone),
            flat(ngon(x, head, size * .86, 8, 22.5), tone),
            flat(lit_hair, mix(tone, 'spark+', .22))]
        x += size * luck.uniform(2.1, 2.5)
    return parts


def tent(x, y, width, height, cloth):
    """Returns a striped tent with a pennant. (x, y) is the middle of its lower edge."""
    top = y - height
    eaves = y - height * .5
    parts = []
    for i in range(6):
        left = x - width / 2 + width * i / 6
        right = x - width / 2 + width * (i + 1) / 6
        middle = (left + right) / 2
        name = 'canvas' if i % 2 else cloth
        shade = '-' if i > 2 else ''        # the right half is darker

        # The wall is a little narrower than the roof.
        wall_left = left + (x - left) * .1
        wall_right = right + (x - right) * .1
        wall = f'{wall_left} {eaves}  {wall_right} {eaves}  {wall_right} {y}  {wall_left} {y}'
        roof = f'{x} {top}  {right} {eaves}  {middle} {eaves + height * .09}  {left} {eaves}'
        parts += [flat(wall, name + '-' + shade), flat(roof, name + shade)]

    entrance = f'{x} {eaves + height * .12}  {x + width * .13} {y}  {x - width * .13} {y}'
    pole = f'{x} {top}  {x} {y - height * 1.16}'
    pennant = (f'{x} {y - height * 1.17}  {x + width * .16} {y - height * 1.11}  '
               f'{x} {y - height * 1.05}')
    return parts + [flat(entrance, 'spark+'), line(pole, 'wood-', 4), flat(pennant, 'spark')]


def clockwise(loop):
    """Returns a loop so that it runs clockwise. Such loops melt into one where they overlap."""
    return loop if area(loop) > 0 else loop[::-1]


# ---------------------------------------------------------------- files

def scene(name, width, height, *parts, pen=6):
    """Writes a sprite like `picture`, but the game downloads it when its event begins."""
    kit.write(name, drawing(parts, pen), (0, 0, width, height), download=True)
