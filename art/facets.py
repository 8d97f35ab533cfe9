"""Functions that draw buildings, rocks and water out of flat facets, for the places of the bay.

A *facet* is a pair (corners, colour). Functions such as `drum` and `block` return lists of facets.
`solid` and `face` make parts for kit.py of them:

    solid(drum(84, 154, 17, 13, 14, 'wood'))

Places are seen from above. As everywhere in the kit, y points down, and a complex number x + y*1j
is a point.
"""
import math

from kit import *

# A circle on the ground looks like an ellipse. This is the ellipse's height, divided by its width.
TILT = .44

# The four colours of a pine, from light to dark, for functions that take a ramp.
PINE = '#5DB57C', '#2F9068', '#1C6A58', '#14504A'


# ---------------------------------------------------------------- points and parts

def poly(*numbers):
    """Returns points: poly(0, 0, 20, 30) are the points (0, 0) and (20, 30)."""
    return [complex(x, y) for x, y in zip(numbers[::2], numbers[1::2])]


def face(points, name):
    """Returns a facet as a part.

    It has a thin outline in its own colour, which closes the gap to its neighbours.
    """
    code = colour(name)

    def paint(shapes, pen):
        return path(shapes[0], fill=code, stroke=code, stroke_width=.8, stroke_linejoin='round')
    return Part(paint, [shape(points)])


def solid(faces, outline=5):
    """Returns facets as parts, with one outline around them all."""
    parts = [face(points, name) for points, name in faces]
    if outline:
        # This line lies behind the facets, so only its outer half is seen.
        loops = [shape(points)[0] for points, _ in faces]
        parts.insert(0, line(loops, 'ink', 2 * outline, closed=True))
    return parts


# ---------------------------------------------------------------- round things

def rim_point(x, y, radius, degrees, tilt=TILT):
    """Returns a point on a level circle. At 0 degrees it lies on the left, and at 90 in front."""
    angle = math.radians(degrees)
    return complex(x - radius * math.cos(angle), y + radius * tilt * math.sin(angle))


def disc(x, y, radius, sides=4, tilt=TILT):
    """Returns the corners of a level disc. `sides` are those of its front half."""
    return [rim_point(x, y, radius, 180 * i / sides, tilt) for i in range(2 * sides)]


def drum(x, y, low, high, height, colours, top=None, sides=4, tilt=TILT):
    """Returns the facets of something round that stands on (x, y): a tower, a cone, a stage.

    low, high   the radius at its bottom, and at its top
    colours     a ramp, or a list of ramps that take turns
    top         the colour of its upper side, if this is seen
    sides       how many facets there are
    """
    ramps = colours if isinstance(colours, list) else [colours]
    faces = []
    for i in range(sides):
        start = 180 * i / sides
        end = 180 * (i + 1) / sides
        corners = [
            rim_point(x, y, low, start, tilt), rim_point(x, y, low, end, tilt),
            rim_point(x, y - height, high, end, tilt), rim_point(x, y - height, high, start, tilt)]
        faces.append((corners, drum_tone(ramps[i % len(ramps)], i, sides)))

    if top:
        faces.append((disc(x, y - height, high, sides, tilt), top))
    return faces


def drum_tone(colours, i, sides):
    """Returns the colour of side i of a drum. The light comes from the left."""
    light, base, shade, deep = ramp(colours)
    tones = base, mix(base, light, .55), base, shade, mix(shade, deep, .55)     # from left to right
    if sides == 4:
        return tones[(0, 1, 3, 4)[i]]
    return tones[round(i * 4 / (sides - 1))]


# ---------------------------------------------------------------- buildings

def corner(x, y):
    """Returns a function that finds places around a building's front corner, which stands on (x,
    y).

    The function takes the way along the left wall, the way along the right wall, and the height.
    """
    def at(left, right, height):
        return complex(x - left + right, y - (left + right) * TILT - height)
    return at


def block(x, y, left, right, height, colours):
    """Returns the three facets of a box: its left wall, its right wall and its top.

    Its front corner stands on (x, y). `left` and `right` are the lengths of the walls.
    """
    at = corner(x, y)
    light, base, shade, _ = ramp(colours)
    left_wall = [at(0, 0, 0), at(left, 0, 0), at(left, 0, height), at(0, 0, height)]
    right_wall = [at(0, 0, 0), at(0, right, 0), at(0, right, height), at(0, 0, height)]
    top = [at(0, 0, height), at(left, 0, height), at(left, right, height), at(0, right, height)]
    return [(left_wall, base), (right_wall, shade), (top, light)]


def house(x, y, left, right, height, roof, outline=0):
    """Returns a house with a gable and a door on the left, and two lit windows on the right.

    Its front corner stands on (x, y). `left` and `right` are the lengths of its walls, and `roof`
    is the ramp of its tiles.
    """
    at = corner(x, y)
    roof_light, roof_base, roof_shade, _ = ramp(roof)
    peak = height + left * .62      # the height of the ridge
    eave = left * .14               # how far the roof sticks out
    ridge_front = at(left / 2, -eave, peak + 2)
    ridge_back = at(left / 2, right + eave, peak + 2)

    left_wall, right_wall, _ = block(x, y, left, right, height, 'canvas')
    gable = [at(0, 0, height), at(left, 0, height), at(left / 2, 0, peak)], 'canvas'

    # The side of the roof above the right wall, with a lighter strip along the ridge.
    tiles = [
        at(-eave, -eave, height - eave), ridge_front, ridge_back,
        at(-eave, right + eave, height - eave)]
    lit_tiles = [
        at(left * .3, -eave, peak - left * .2), ridge_front, ridge_back,
        at(left * .3, right + eave, peak - left * .2)]

    # The edge of the other side of the roof, which is seen above the gable.
    verge = [
        ridge_front, at(left + eave, -eave, height - eave),
        at(left + eave, -eave, height - eave * 1.9), at(left / 2, -eave, peak + 2 - eave)]

    # Corners as shares of the wall's length and height.
    door = [at(left * a, 0, height * b) for a, b in ((.34, 0), (.34, .72), (.66, .72), (.66, 0))]
    windows = []
    for start in (.18, .6):
        pane = (0, .28), (0, .66), (.22, .66), (.22, .28)
        windows.append(([at(0, right * (start + a), height * b) for a, b in pane], 'spark'))

    return [
        solid([left_wall, right_wall, gable], outline),
        solid([(verge, roof_shade)], outline * .8),
        solid([(door, 'sky-')], outline * .5),
        solid(windows, outline * .5),
        solid([(tiles, roof_base), (lit_tiles, roof_light)], outline * .9)]


# ---------------------------------------------------------------- gradients

def fade(name, x0, y0, x1, y1, *stops):
    """Returns a gradient as SVG text. It goes from (x0, y0) to (x1, y1).

    A stop is (share, colour) or (share, colour, opacity), where `share` is from 0 to 1.
    """
    text = ''
    for share, tone, *opacity in stops:
        text += f'<stop offset="{round(share * 100)}%" stop-color="{colour(tone)}"'
        if opacity:
            text += f' stop-opacity="{opacity[0]}"'
        text += '/>'
    return (f'<linearGradient id="{name}" gradientUnits="userSpaceOnUse" '
            f'x1="{x0}" y1="{y0}" x2="{x1}" y2="{y1}">{text}</linearGradient>')


def washed(points, name, *gradient):
    """Returns a patch filled with a gradient. `gradient` are the arguments of `fade` after the
    name.

    The name must differ from those of all other gradients in the same sprite.
    """
    def paint(shapes, pen):
        return fade(name, *gradient) + '\n' + path(shapes[0], fill=f'url(#{name})')
    return Part(paint, [shape(points)])


# ---------------------------------------------------------------- water and rocks

def ripple(x, y, size, name, opacity):
    """Returns a small wave with two crests."""
    wave = poly(-1, .1, -.45, -.22, 0, 0, .45, -.22, 1, .1, .45, -.04, 0, .18, -.45, -.04)
    return flat([complex(x, y) + point * size for point in wave], name, opacity)


def crag(x, y, width, height, colours, snow=False):
    """Returns a rock, or a mountain with snow on its top. (x, y) is the middle of its foot.

    `colours` are four colours from light to dark.
    """
    light, base, shade, deep = colours
    top = complex(x - width * .08, y - height)
    knee = complex(x + width * .1, y - height * .5)             # where the ridge bends
    shoulder = complex(x + width * .3, y - height * .62)
    left = complex(x - width / 2, y - 4)
    right = complex(x + width / 2, y - 4)
    front = complex(x - width * .04, y + width * .18)

    parts = [
        face([left, top, knee, front], base),
        face([top, shoulder, right, front, knee], shade),
        face([shoulder, right, front + width * .24 - 8j], deep),
        face([left, top, left + width * .22 + 6j], mix(light, base, .5))]
    if not snow:
        return parts

    # The snow ends a part of the way down each ridge.
    on_left = top + (left - top) * .34
    on_front = top + height * .24j - 2
    on_knee = top + (knee - top) * .72
    on_shoulder = top + (shoulder - top) * .72
    return parts + [
        face([top, on_left, on_front, on_knee], 'canvas+'),
        face([top, on_knee, on_shoulder], '#C9DCDD')]
