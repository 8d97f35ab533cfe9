"""Buildings, rocks and water out of flat facets, for the places of the bay."""
import math

from kit import *

TILT = .44          # a step away from the viewer is this much of a step sideways


def poly(*numbers):
    return [complex(x, y) for x, y in zip(numbers[::2], numbers[1::2])]


def face(points, name):
    """A facet that leaves no seam to its neighbours."""
    code = colour(name)
    return Part(lambda shapes, pen: path(shapes[0], fill=code, stroke=code, stroke_width=.8, stroke_linejoin='round'),
                [shape(points)])


def solid(faces, outline=5):
    """Facets, as (corners, colour), with one outline round them all."""
    rim = [line([shape(points)[0] for points, _ in faces], 'ink', 2 * outline, closed=True)] if outline else []
    return rim + [face(points, name) for points, name in faces]


def rim_point(x, y, radius, degrees, tilt=TILT):
    """On a level circle: 0 degrees is its left end, 90 its front."""
    return complex(x - radius * math.cos(math.radians(degrees)), y + radius * tilt * math.sin(math.radians(degrees)))


def drum(x, y, low, high, height, colours, top=None, sides=4, tilt=TILT):
    """The facets of a tower, a cone or a stage. Colours is a ramp, or several that take turns."""
    ramps, faces = colours if isinstance(colours, list) else [colours], []
    for i in range(sides):
        light, base, shade, deep = ramp(ramps[i % len(ramps)])
        tones = base, mix(base, light, .55), base, shade, mix(shade, deep, .55)
        tone = tones[(0, 1, 3, 4)[i] if sides == 4 else round(i * 4 / (sides - 1))]
        a, b = 180 * i / sides, 180 * (i + 1) / sides
        faces.append(([rim_point(x, y, low, a, tilt), rim_point(x, y, low, b, tilt),
                       rim_point(x, y - height, high, b, tilt), rim_point(x, y - height, high, a, tilt)], tone))
    return faces + ([(disc(x, y - height, high, sides, tilt), top)] if top else [])


def disc(x, y, radius, sides=4, tilt=TILT):
    return [rim_point(x, y, radius, 180 * i / sides, tilt) for i in range(2 * sides)]


def corner(x, y):
    """Places seen from above a corner: from (x, y), u goes back to the left, v back to the right, z up."""
    return lambda u, v, z: complex(x - u + v, y - (u + v) * TILT - z)


def block(x, y, left, right, height, colours):
    at, (light, base, shade, _) = corner(x, y), ramp(colours)
    return [([at(0, 0, 0), at(left, 0, 0), at(left, 0, height), at(0, 0, height)], base),
            ([at(0, 0, 0), at(0, right, 0), at(0, right, height), at(0, 0, height)], shade),
            ([at(0, 0, height), at(left, 0, height), at(left, right, height), at(0, right, height)], light)]


def house(x, y, left, right, height, roof, outline=0):
    """The gable and the door look to the left, a lit window to the right."""
    at, peak, eave = corner(x, y), height + left * .62, left * .14
    walls = block(x, y, left, right, height, 'canvas')[:2]
    walls.append(([at(0, 0, height), at(left, 0, height), at(left / 2, 0, peak)], 'canvas'))
    tiles = [([at(-eave, -eave, height - eave), at(left / 2, -eave, peak + 2), at(left / 2, right + eave, peak + 2),
               at(-eave, right + eave, height - eave)], ramp(roof)[1]),
             ([at(left * .3, -eave, peak - left * .2), at(left / 2, -eave, peak + 2), at(left / 2, right + eave, peak + 2),
               at(left * .3, right + eave, peak - left * .2)], ramp(roof)[0])]
    door = [at(left * a, 0, height * b) for a, b in ((.34, 0), (.34, .72), (.66, .72), (.66, 0))]
    windows = [[at(0, right * (start + a), height * b) for a, b in ((0, .28), (0, .66), (.22, .66), (.22, .28))]
               for start in (.18, .6)]
    verge = [at(left / 2, -eave, peak + 2), at(left + eave, -eave, height - eave), at(left + eave, -eave, height - eave * 1.9),
             at(left / 2, -eave, peak + 2 - eave)]
    return [solid(walls, outline), solid([(verge, ramp(roof)[2])], outline * .8), solid([(door, 'sky-')], outline * .5),
            solid([(window, 'spark') for window in windows], outline * .5), solid(tiles, outline * .9)]


def fade(name, x0, y0, x1, y1, *stops):
    """A gradient; a stop is (share, colour) or (share, colour, opacity)."""
    text = ''.join(f'<stop offset="{round(stop[0] * 100)}%" stop-color="{colour(stop[1])}"'
                   + (f' stop-opacity="{stop[2]}"/>' if len(stop) > 2 else '/>') for stop in stops)
    return f'<linearGradient id="{name}" gradientUnits="userSpaceOnUse" x1="{x0}" y1="{y0}" x2="{x1}" y2="{y1}">{text}</linearGradient>'


def washed(points, name, *gradient):
    return Part(lambda shapes, pen: fade(name, *gradient) + '\n' + path(shapes[0], fill=f'url(#{name})'), [shape(points)])


def ripple(x, y, size, name, opacity):
    return flat([complex(x, y) + point * size for point in poly(-1, .1, -.45, -.22, 0, 0, .45, -.22, 1, .1, .45, -.04, 0, .18, -.45, -.04)],
                name, opacity)


def crag(x, y, width, height, colours, snow=False):
    top, knee = complex(x - width * .08, y - height), complex(x + width * .1, y - height * .5)
    left, right, front = complex(x - width / 2, y - 4), complex(x + width / 2, y - 4), complex(x - width * .04, y + width * .18)
    shoulder = complex(x + width * .3, y - height * .62)
    parts = [face([left, top, knee, front], colours[1]), face([top, shoulder, right, front, knee], colours[2]),
             face([shoulder, right, front + width * .24 - 8j], colours[3]),
             face([left, top, left + width * .22 + 6j], mix(colours[0], colours[1], .5))]
    return parts + ([face([top, top + (left - top) * .34, top + height * .24j - 2, top + (knee - top) * .72], 'canvas+'),
                     face([top, top + (knee - top) * .72, top + (shoulder - top) * .72], '#C9DCDD')] if snow else [])


PINE = '#5DB57C', '#2F9068', '#1C6A58', '#14504A'
