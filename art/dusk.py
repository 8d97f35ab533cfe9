"""Brushes for the screens under an open sky: sky, haze, swell, clouds, bunting, lanterns."""
import re

import kit
from kit import *


def sky(height, stops):
    steps = ''.join(f'<stop offset="{share}%" stop-color="#{code}"/>' for share, code in stops)
    return (f'<linearGradient id="sky" x1="0%" y1="0%" x2="0%" y2="100%">{steps}</linearGradient>\n'
            f'<path d="M0 0H1080V{height}H0Z" fill="url(#sky)"/>\n')


def hazy(parts, tone, share):
    return re.sub('#[0-9A-F]{6}', lambda code: mix(code[0], tone, share), drawing(parts, pen=0)) + '\n'


def scenery(name, height, *layers):
    write(f'backgrounds/{name}', ''.join(layer if isinstance(layer, str) else drawing(layer, pen=0) + '\n'
                                         for layer in layers), (0, 0, 1080, height))


def swell(y, name, bottom, step=120, rise=16, shift=0, opacity=1):
    crests = [complex(x, y + (0, rise)[i % 2]) for i, x in enumerate(range(-shift, 1300, step))]
    return flat([crests + [complex(1300, bottom), complex(-shift, bottom)]], name, opacity)


def glitter(x, y, widths, name, gap=26, opacity=.5):
    return [flat(f'{c - w} {h}  {c} {h - 5}  {c + w} {h}  {c} {h + 5}', name, opacity)
            for i, w in enumerate(widths) for c, h in [(x + (-18, 22, -6)[i % 3], y + i * gap)]]


def flying_kite(x, y, size, colours, lean=0, outline=0):
    tail = [complex(x + size * a, y + size * b) for a, b in ((0, 1), (-.4, 1.5), (.2, 1.9), (-.5, 2.5))]
    return turn([line(tail, colours, 3), fold(kite(x, y, size), colours, depth=1, outline=outline)], lean, x, y)


def sagging(a, b, sag, count):
    return [a + (b - a) * i / count + 4j * sag * i * (count - i) / count ** 2 for i in range(count + 1)]


def bunting(a, b, sag, count, ramps, size=40, outline=0):
    knots = sagging(a, b, sag, count)
    flags = [fold([[p + (q - p) * .12, q - (q - p) * .12, (p + q) / 2 + size * 1j]], ramps[i % len(ramps)],
                  'shade: right', depth=0, outline=outline) for i, (p, q) in enumerate(zip(knots, knots[1:]))]
    return [flags, line(knots, 'ink' if outline else 'canvas-', 4)]


def lantern(x, y, size=1, colours='spark'):
    parts = [flat(ngon(0, 30, 46, 12, 15), 'ember+', .16), flat(ngon(0, 30, 34, 12, 15), 'spark', .24),
             fold('-12 8  12 8  20 22  16 50  -16 50  -20 22', colours, top='light', outline=4),
             fold(plate(-11, 0, 22, 10, 2), 'iron', outline=4, depth=0),
             fold(plate(-11, 48, 22, 8, 2), 'iron', outline=4, depth=0)]
    return moved(parts, lambda point: point * size + complex(x, y))


def stars(*spots):
    return [flat(kite(x, y, size), 'canvas+', .55) for x, y, size in spots]


def cloud(x, y, size, colours):
    return fold(place('cloud', x, y, size), colours)
