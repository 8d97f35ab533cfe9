"""Brushes for the pictures of places: skies, bunting, lamps, houses, crowds."""
import random
import re
import zlib

import kit
from kit import *

luck = random.Random(7)   # a family seeds it first, so that it draws the same alone and with the others


def wash(patch, top, bottom, *stops):
    """A patch that changes its colour from top to bottom. A stop is a colour, or a colour and its opacity."""
    name, stops = f'wash{zlib.crc32(repr((top, bottom, stops)).encode())}', [stop if isinstance(stop, tuple) else (stop, 1) for stop in stops]
    marks = ''.join(f'<stop offset="{number(100 * i / (len(stops) - 1))}%" stop-color="{colour(code)}" '
                    f'stop-opacity="{opacity}"/>' for i, (code, opacity) in enumerate(stops))
    head = f'<linearGradient id="{name}" gradientUnits="userSpaceOnUse" x1="0" y1="{top}" x2="0" y2="{bottom}">'
    return Part(lambda shapes, pen: f'{head}{marks}</linearGradient>\n' + path(shapes[0], fill=f'url(#{name})'),
                [shape(patch)])


def far(haze, share, *parts):
    """Parts of a background: without outlines, and drawn towards the colour of the air."""
    def paint(shapes, pen):
        return re.sub('#[0-9A-F]{6}', lambda code: mix(code[0], haze, share), drawing(parts, 0))
    return Part(paint, [plate(0, 0, 1, 1)])


def oval(x, y, width, height, sides=12):
    return [[complex(x + width * p.real, y + height * p.imag) for p in ngon(0, 0, 1, sides, 180 / sides)[0]]]


def sagging(start, end, sag, steps):
    return [start + (end - start) * i / steps + 4j * sag * i * (steps - i) / steps ** 2 for i in range(steps + 1)]


def bunting(start, end, sag, count, ramps, drop=44, cord='canvas--'):
    knots = sagging(start, end, sag, count)
    parts = [line(knots, cord, 3)]
    for i, (a, b) in enumerate(zip(knots, knots[1:])):
        a, b, tip = a + (b - a) * .1, b - (b - a) * .1, (a + b) / 2 + drop * 1j
        parts += [flat([a, b, tip], ramps[i % len(ramps)]), flat([(a + b) / 2, b, tip], ramps[i % len(ramps)] + '-')]
    return parts


def lamp(x, y, size, name='spark'):
    return [flat(ngon(x, y, size * 2.3, 8, 22.5), name, .1), flat(ngon(x, y, size * 1.55, 8, 22.5), name, .18),
            flat(kite(x, y, size), name), flat(kite(x, y, size * .55), name + '+')]


def flyer(x, y, size, name, degrees=0, tail=True):
    """A kite in the sky."""
    top, right, bottom, left = kite(x, y, size)[0]
    knot = complex(x, right.imag)
    parts = [flat([top, knot, left], name + '+'), flat([top, right, knot], name), flat([left, knot, bottom], name),
             flat([knot, right, bottom], name + '-')]
    zigzag = [bottom + size * complex(a, b) for a, b in ((0, 0), (-.3, .5), (.25, .9), (-.2, 1.4))]
    return turn([line(zigzag, name, max(2, size / 11))] * tail + parts, degrees, x, y)


def rays(x, y, radius, count, name, opacity):
    return flat([[complex(x, y), polar(x, y, radius, a), polar(x, y, radius, a + 180 / count)]
                 for a in (360 * (i - .25) / count for i in range(count))], name, opacity)


def stars(count, width, height):
    return [flat(star(luck.uniform(0, width), luck.uniform(0, height), size, size * .32, 4), 'frost+', luck.uniform(.4, .9))
            for size in (luck.choice((4, 5, 6, 10)) for _ in range(count))]


def house(x, y, width, height, walls, roof, light='spark'):
    """Stands with its lower left corner at (x, y)."""
    return [fold(plate(x, y - height, width, height), walls, 'shade: right', depth=0),
            fold(f'{x - 5} {y - height}  {x + width / 2} {y - height - width * .55}  {x + width + 5} {y - height}', roof,
                 'shade: right', depth=0),
            flat(plate(x + width * .2, y - height * .72, width * .22, height * .36), light)]


def crowd(left, right, y, size, tones):
    parts, x = [], left
    while x < right:
        top, tone = y + luck.uniform(-7, 7), luck.choice(tones)
        if luck.random() < .3:
            parts += [line(f'{x + size * .8} {top + size}  {x + size * 1.3} {top - size}', tone, size * .42),
                      flat(ngon(x + size * 1.35, top - size * 1.2, size * .42, 6), tone)]
        parts += [flat(plate(x - size * 1.15, top + size * .7, size * 2.3, size * 3.4, size * .6), tone),
                  flat(ngon(x, top, size * .86, 8, 22.5), tone),
                  flat([polar(x, top, size * .86, a) for a in (-67.5, -22.5, 22.5, 67.5)], mix(tone, 'spark+', .22))]
        x += size * luck.uniform(2.1, 2.5)
    return parts


def scene(name, width, height, *parts, pen=6):
    """Like `picture`, for one that is downloaded with its event."""
    kit.write(name, drawing(parts, pen), (0, 0, width, height), download=True)


def tent(x, y, width, height, cloth):
    eaves, parts = y - height * .5, []
    for i in range(6):
        a, b = x - width / 2 + width * i / 6, x - width / 2 + width * (i + 1) / 6
        name, dim = (cloth, 'canvas')[i % 2], '-' * (i > 2)
        parts += [flat(f'{a + (x - a) * .1} {eaves}  {b + (x - b) * .1} {eaves}  {b + (x - b) * .1} {y}  {a + (x - a) * .1} {y}', name + '-' + dim),
                  flat(f'{x} {y - height}  {b} {eaves}  {(a + b) / 2} {eaves + height * .09}  {a} {eaves}', name + dim)]
    return parts + [flat(f'{x} {eaves + height * .12}  {x + width * .13} {y}  {x - width * .13} {y}', 'spark+'),
                    line(f'{x} {y - height}  {x} {y - height * 1.16}', 'wood-', 4),
                    flat(f'{x} {y - height * 1.17}  {x + width * .16} {y - height * 1.11}  {x} {y - height * 1.05}', 'spark')]
