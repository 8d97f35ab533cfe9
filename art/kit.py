"""The game's drawing kit. It turns short descriptions into finished SVG sprites.

A sprite is a list of parts, drawn from back to front. Most parts are made by `fold`. It takes a
silhouette and a colour ramp, creases the silhouette like stiff sailcloth, shades each facet by the
direction that it faces, and outlines the whole:

    icon('items/boots_tide', fold('44 8  92 8  90 64  116 84  120 112  40 112', 'sky'))

This line writes content/builtin/sprites/items/boots_tide.svg. Such descriptions stand in
art/sprites. `art/draw` runs them, and gives them all names of this module.

Descriptions use the functions down to "scenery". Below them stands how `fold` finds its facets, and
at the end of the file are the ready-made shapes.

A point is a complex number, x + y*1j. An addition moves it, and a multiplication turns and scales
it. The y axis points down, so a loop with a positive area runs clockwise.
"""
import cmath
import json
import math
import re
from pathlib import Path

KIT = Path(__file__).resolve().parent
SPRITES = KIT.parent / 'content' / 'builtin' / 'sprites'
DOWNLOADS = KIT.parent / 'content' / 'download' / 'sprites'
ASSEMBLIES = KIT / 'assemblies'

# The folder that sprites are written to. `art/draw --into FOLDER` changes it.
output = SPRITES


# ---------------------------------------------------------------- colours

INK = '#10222D'         # outlines
SHADOW = '#06121C'      # shadows on the ground, drawn with an opacity of 45 %
SUNLIGHT = '#FFF1BE'    # the sun between two fighters, and what it shines on
MOUTH = '#6B1430'       # the inside of an open mouth
DUSK = '#2A1F5C'        # the shade on the side of a fighter that is turned away from this sun

# A ramp is a colour in four steps. Its tuple in RAMPS has the same order.
STEPS = ('light', 'base', 'shade', 'deep')
RAMPS = {
    'ember':  ('#FF9E57', '#FF5A36', '#DB3226', '#961C25'),
    'lime':   ('#D6F76C', '#8FD62F', '#4FA522', '#2B6B20'),
    'frost':  ('#E6FBFF', '#86DDFF', '#3FA9E8', '#2270B6'),
    'spark':  ('#FFF3A3', '#FFD22E', '#F59B12', '#B8600C'),
    'fang':   ('#F2B6FF', '#C86DEB', '#8F3EC6', '#5B2590'),
    'sky':    ('#84D3F5', '#3398D6', '#1D6CA9', '#124772'),
    'leaf':   ('#A4EE86', '#4BC65A', '#22944A', '#12623A'),
    'rose':   ('#FF9DB4', '#FF4775', '#C9204F', '#84123A'),
    'mint':   ('#C6FFE6', '#3FE0AE', '#14A98A', '#0B6F66'),
    'slate':  ('#E3ECEA', '#AEBFC0', '#768C92', '#475B66'),
    'iron':   ('#7D8FA6', '#52637B', '#3A475E', '#252F44'),
    'wood':   ('#EBAA66', '#C17639', '#8B4B27', '#5A2C1C'),
    'canvas': ('#FFF9EA', '#FFEFD2', '#F0D5A6', '#C2955C'),
    'lagoon': ('#3E8A94', '#27616F', '#184654', '#0E2E3A'),
    'skin':   ('#FFD9B0', '#FFC08A', '#EE9A62', '#C96F43'),
    'white':  ('#FFFFFF', '#FFFFFF', '#D5E3E1', '#AEBFC0'),
    'ink':    ('#10222D', '#10222D', '#10222D', '#10222D'),
}


def ramp(name):
    """Returns the four colours of a ramp. Four colours of your own are returned as they are."""
    return RAMPS[name] if isinstance(name, str) else name


def colour(name):
    """Returns the code of a colour, such as '#3398D6' for 'sky'.

    'sky' is the ramp's base, 'sky+' its light, 'sky-' its shade and 'sky--' its deep step.
    """
    if name.startswith('#'):
        return name

    ramp_name = name.rstrip('+-')
    suffix = name[len(ramp_name):]
    step = ('+', '', '-', '--').index(suffix)
    return RAMPS[ramp_name][step]


def colour_channels(code):
    """Returns red, green and blue of '#3398D6' as numbers from 0 to 255."""
    return [int(code[i:i + 2], 16) for i in (1, 3, 5)]


def colour_code(channels):
    """Returns '#3398D6' for red, green and blue from 0 to 255."""
    return '#' + ''.join(f'{channel:02X}' for channel in channels)


def mix(a, b, share):
    """Returns the colour that lies `share` (0 to 1) of the way from a to b."""
    start = colour_channels(colour(a))
    end = colour_channels(colour(b))
    return colour_code(round(x + (y - x) * share) for x, y in zip(start, end))


def soft(name, share=.5, step=''):
    """Returns a ramp with less contrast, for things that mustn't stand out.

    Its colours move towards the ramp's base, or towards its shade ('-') or deep ('--') step.
    """
    return tuple(mix(code, name + step, share) for code in ramp(name))


def replace_colours(svg, change):
    """Returns an SVG text in which change(code) has replaced every colour code."""
    return re.sub('#[0-9A-F]{6}', lambda match: change(match[0]), svg)


# ---------------------------------------------------------------- shapes
# A shape is a list of loops: the outline first, then its holes or further pieces. A loop is a list
# of points. Angles are in degrees, clockwise. The parameter `turn` is the angle by which the new
# shape is turned about its own centre.

SHAPES = {}         # the ready-made shapes by name; the end of this file fills them in
PATTERNS = {}       # the same for the areas that a fold can colour


def shape(source):
    """Returns a shape, given its name in SHAPES or its coordinates 'x y  x y  ...'.

    A '/' between coordinates begins the next loop. A loop with a '|' is symmetrical about x = 64,
    and only its right half is given, from top to bottom. A list of loops is returned as it is, and
    a single loop becomes a shape.
    """
    if not isinstance(source, str):
        is_shape = isinstance(source[0], list)
        return source if is_shape else [source]

    name = source.strip()
    if name in SHAPES:
        return SHAPES[name]

    return [read_loop(text) for text in source.split('/')]


def read_loop(text):
    """Returns the points of 'x y  x y  ...'. A '|' in the text adds the mirrored left half."""
    numbers = [float(number) for number in text.replace('|', ' ').split()]
    points = [complex(x, y) for x, y in zip(numbers[::2], numbers[1::2], strict=True)]
    if '|' not in text:
        return points

    # Points on the axis belong to both halves, so they aren't repeated.
    left_half = [128 - point.conjugate() for point in reversed(points) if point.real != 64]
    return points + left_half


def polar(x, y, radius, degrees):
    """Returns the point at a distance from (x, y). 0 degrees is straight up, 90 is right."""
    return complex(x, y) + cmath.rect(radius, math.radians(degrees - 90))


def ngon(x, y, radius, sides, turn=0):
    """Returns a regular polygon. Its first corner points up."""
    return [[polar(x, y, radius, turn + 360 * i / sides) for i in range(sides)]]


def star(x, y, radius, inner, points=5, turn=0):
    """Returns a star. Its tips lie at `radius`, and the corners between them at `inner`."""
    corners = []
    for i in range(2 * points):
        distance = radius if i % 2 == 0 else inner
        corners.append(polar(x, y, distance, turn + 180 * i / points))
    return [corners]


def cog(x, y, radius, inner, teeth=8, turn=0):
    """Returns a cogwheel. Its teeth reach from `inner` to `radius`."""
    # The four corners of a tooth: the offset from its middle, as a share of the way to the next
    # tooth, and the distance from the wheel's centre.
    tooth = ((-.33, inner), (-.22, radius), (.22, radius), (.33, inner))

    corners = []
    for i in range(teeth):
        for offset, distance in tooth:
            corners.append(polar(x, y, distance, turn + 360 * (i + offset) / teeth))
    return [corners]


def kite(x, y, radius):
    """Returns the game's emblem: a diamond whose widest place lies a little above its middle."""
    top = complex(x, y - radius)
    right = complex(x + radius * .72, y - radius * .15)
    bottom = complex(x, y + radius)
    left = complex(x - radius * .72, y - radius * .15)
    return [[top, right, bottom, left]]


def plate(x, y, width, height, cut=0):
    """Returns a rectangle. `cut` is how much is cut off at each corner."""
    right = x + width
    bottom = y + height
    corners = [
        complex(x + cut, y), complex(right - cut, y),                   # the top edge
        complex(right, y + cut), complex(right, bottom - cut),          # the right edge
        complex(right - cut, bottom), complex(x + cut, bottom),         # the bottom edge
        complex(x, bottom - cut), complex(x, y + cut),                  # the left edge
    ]
    return [without_repeats(corners)]


def rim_sides(outer, inner):
    """Returns the eight sides of the rim between two octagons, clockwise from the top."""
    return [[[outer[i], outer[(i + 1) % 8], inner[(i + 1) % 8], inner[i]]] for i in range(8)]


def ring(x, y, radius, hole, sides=10, turn=0):
    """Returns a polygon with a hole, whose radius is `hole`. `flat` would fill the hole."""
    return ngon(x, y, radius, sides, turn) + ngon(x, y, hole, sides, turn)


def band(path, width, end=None):
    """Returns a path with a width, for handles, blades, horns and tails.

    The width changes evenly from `width` at the start of the path to `end` at its end.
    """
    points = shape(path)[0]
    last = len(points) - 1
    end_width = width if end is None else end

    left_side = []
    right_side = []
    for i, point in enumerate(points):
        # The ends of the path have only one neighbour, so their band is cut off at right angles.
        before = point - points[i - 1] if i > 0 else points[1] - point
        after = points[i + 1] - point if i < last else before
        a = right_angle(before)
        b = right_angle(after)

        # In a bend, the sides lie further away from the point, so that the band keeps its width.
        # The limit of .6 keeps a sharp bend from growing a long spike.
        half_width = (width + (end_width - width) * i / last) / 2
        offset = (a + b) / max(.6, 1 + dot(a, b)) * half_width
        left_side.append(point - offset)
        right_side.append(point + offset)

    return [without_repeats(left_side + right_side[::-1])]


def oval_loop(x, y, radius_x, radius_y, sides):
    """Returns the loop of a polygon that looks like an ellipse."""
    circle = ngon(0, 0, 1, sides)[0]
    return [complex(x + radius_x * point.real, y + radius_y * point.imag) for point in circle]


def without_repeats(points):
    """Returns the points in the same order, but each only once."""
    return list(dict.fromkeys(points))


# ---------------------------------------------------------------- parts

class Part:
    """One piece of a drawing: its shapes, and the function that paints them.

    The shapes can still be moved, because they are painted only when the sprite is written.
    """

    def __init__(self, paint, shapes, **style):
        """`paint(shapes, pen, **style)` returns the SVG text of the part."""
        self.paint = paint
        self.shapes = shapes
        self.style = style

    def svg(self, pen):
        """Returns the SVG text of the part.

        `pen` is the width of a full outline, and 0 leaves outlines out. The widths in descriptions
        are meant for a pen of 6. With another pen, they become wider or finer.
        """
        return self.paint(self.shapes, pen, **self.style)


def fold(silhouette, colours, *marks, depth=.55, top='base', outline=6, shine=False):
    """Returns a part in one ramp that is folded, lit from above and outlined.

    `depth` says how far the folds reach in: 0 stays flat, .2 is a plate with a thin edge, and 1
    rises to a ridge. `top` is the ramp's step for the flat top; 'deep' looks hollow. `shine` adds
    a white glint.

    Marks change the surface:
    'x y  x y ...'         adds a fold line; the automatic ones are then left out
    'shade: x y  x y ...'  adds a facet in this step of the ramp; the silhouette cuts it off
    'spark: x y  x y ...'  colours an area in another ramp; it is folded like the rest
    'spark: chevron'       does the same with an area from PATTERNS, stretched over the silhouette
    """
    silhouette = shape(silhouette)
    shapes = [silhouette]
    labels = []                 # what stands before the ':' of each mark; empty for a fold line
    for mark in marks:
        label, _, drawn = mark.rpartition(':')
        labels.append(label.strip())

        pattern = PATTERNS.get(drawn.strip())
        shapes.append(stretched(pattern, box(silhouette)) if pattern else shape(drawn))

    return Part(paint_fold, shapes, colours=colours, labels=labels, depth=depth, top=top,
                outline=outline, shine=shine)


def paint_fold(shapes, pen, colours, labels, depth, top, outline, shine):
    """Returns the SVG text of a fold. Its first shape is the silhouette, the others are marks."""
    silhouette = with_opposite_holes(shapes[0])

    fold_lines = []
    areas = []                  # (ramp or step, shape)
    for label, drawn in zip(labels, shapes[1:]):
        if label:
            areas.append((label, drawn))
        else:
            fold_lines += drawn

    lit_facets = facets(silhouette, fold_lines, depth, top)
    dyed_facets = dyed(lit_facets, silhouette, areas, colours)

    # All facets of one colour become one SVG path. From back to front these are: the whole
    # silhouette, the areas in other ramps, and the facets that differ from the base colour.
    loops_by_colour = {ramp(colours)[STEPS.index('base')]: list(silhouette)}
    for dye, step, loop in dyed_facets:
        if dye != colours:
            code = ramp(dye)[STEPS.index('base')]
            loops_by_colour.setdefault(code, []).append(loop)
    for dye, step, loop in dyed_facets:
        if step != 'base':
            code = ramp(dye)[STEPS.index(step)]
            loops_by_colour.setdefault(code, []).append(loop)

    paths = [path(loops, fill=code) for code, loops in loops_by_colour.items()]
    if outline and pen:
        paths.append(path(silhouette, fill='none', stroke=INK, stroke_width=outline * pen / 6,
                          stroke_linejoin='round'))
    if shine:
        paths += glint(silhouette[0], pen)
    return '\n'.join(paths)


def with_opposite_holes(loops):
    """Returns a shape whose holes run counterclockwise, and all other loops clockwise.

    SVG leaves a hole empty only if it runs the other way round than the loop around it.
    """
    result = []
    for i, loop in enumerate(loops):
        is_hole = i > 0 and inside(loop[0], loops[:1])
        is_clockwise = area(loop) > 0
        is_correct = is_clockwise != is_hole
        result.append(loop if is_correct else loop[::-1])
    return result


def glint(loop, pen):
    """Returns the path of a white streak along the edge that faces the upper left, in a list.

    The list is empty if this edge is too short for a streak.
    """
    def faces_upper_left(edge):
        outwards = (edge[1] - edge[0]) / 1j
        return dot(outwards, -1 - 2j)

    a, b = max(edges(loop), key=faces_upper_left)
    length = abs(b - a)
    if length <= 3 * pen:
        return []

    along = (b - a) / length
    start = a + along * min(length * .3, 2 * pen) + along * 1j * 1.5 * pen
    end = start + along * min(length * .35, 3 * pen)
    return [path([[start, end]], closed=False, fill='none', stroke='#FFFFFF', stroke_width=.8 * pen,
                 stroke_linecap='round', opacity=.85)]


def flat(patch, name, opacity=1):
    """Returns a part of one colour without folds or an outline: symbols, spots, pupils."""
    style = {'fill': colour(name)}
    if opacity < 1:
        style['opacity'] = opacity
    return Part(lambda shapes, pen: path(shapes[0], **style), [shape(patch)])


def line(points, name='ink', width=5, closed=False):
    """Returns a part that is a drawn line: seams, cracks, strings, smiles."""
    def paint(shapes, pen):
        # Lines are drawn even where outlines are left out (pen 0).
        line_width = width * (pen or 6) / 6
        return path(shapes[0], closed, fill='none', stroke=colour(name), stroke_width=line_width,
                    stroke_linejoin='round', stroke_linecap='round')

    return Part(paint, [shape(points)])


def stitched(points, name, count, width=2.5):
    """Returns a straight seam of `count` stitches between two points."""
    start, end = shape(points)[0]
    step = (end - start) / count

    # A stitch covers a bit more than half of its step.
    return [line([start + step * (i + .2), start + step * (i + .75)], name, width)
            for i in range(count)]


def sprite(name, **dyes):
    """Returns an existing sprite, or a whole fighter, as a part.

    `dyes` replaces ramps: sprite('figures/ice', frost='rose') draws the ice figure in rose.
    """
    frame, body = existing(name)
    if name.startswith('figures/'):
        body = without_shadow(body)
    return finished(frame, recoloured(body, dyes))


def posed(fighter, **changes):
    """Returns a whole fighter in a pose of his own, as a part: posed('owl', head=dict(rotate=9)).

    `changes` replaces fields of his parts in `art/assemblies`.
    """
    return finished(*assembled(fighter, changes))


def finished(frame, body):
    """Returns a finished drawing as a part. `body` is its SVG text. `frame` is its visible area."""
    x, y, width, height = frame

    # Icons have an empty edge of 6 in 128. It doesn't count when the sprite is placed.
    edge = 6 / 128 * width
    inner_width = width - 2 * edge
    inner_height = height - 2 * edge

    def paint(shapes, pen):
        # The part's shape is the sprite's frame. Where its corners are now tells how it was moved.
        top_left, top_right, _, bottom_left = shapes[0][0]
        x_axis = (top_right - top_left) / inner_width
        y_axis = (bottom_left - top_left) / inner_height
        origin = top_left - ((x + edge) * x_axis + (y + edge) * y_axis)

        is_unmoved = abs(x_axis - 1) + abs(y_axis - 1j) + abs(origin) < .01
        if is_unmoved:
            return body

        numbers = [x_axis.real, x_axis.imag, y_axis.real, y_axis.imag, origin.real, origin.imag]
        matrix = ' '.join(f'{value:.5g}' for value in numbers)
        return f'<g transform="matrix({matrix})">\n{body}\n</g>'

    return Part(paint, [plate(x + edge, y + edge, inner_width, inner_height)])


def without_shadow(body):
    """Returns the SVG text of a figure without the shadow that it casts on the board."""
    return '\n'.join(line for line in body.split('\n') if f'fill="{SHADOW}"' not in line)


def recoloured(body, dyes):
    """Returns an SVG text with other ramps. {'frost': 'rose'} turns frost into rose."""
    new_codes = {}
    for old, new in dyes.items():
        new_codes.update(zip(ramp(old), ramp(new)))
        new_codes[seam_colour(ramp(old)[0])] = seam_colour(ramp(new)[0])
    return replace_colours(body, lambda code: new_codes.get(code, code))


def redyed(body, old, new):
    """Returns an SVG text in which one ramp has replaced another, also in mixed colours.

    A colour between two steps of the old ramp becomes the one between the same steps of the new.
    Colours outside the old ramp change too, as if they were the ramp's most similar colour. Only
    INK and SHADOW stay.
    """
    old_ramp = ramp(old)
    new_ramp = ramp(new)
    new_tones = {}              # from the old tone to the new one, 41 between each two steps
    for i in range(3):
        for share in range(41):
            old_tone = mix(old_ramp[i], old_ramp[i + 1], share / 40)
            new_tones[old_tone] = mix(new_ramp[i], new_ramp[i + 1], share / 40)

    def difference(one, other):
        channels = zip(colour_channels(one), colour_channels(other))
        return sum(abs(a - b) for a, b in channels)

    def new_code(code):
        if code in (INK, SHADOW):
            return code
        nearest = min(new_tones, key=lambda tone: difference(tone, code))
        return new_tones[nearest]

    return replace_colours(body, new_code)


def number(value, digits=1):
    """Returns a number as SVG text, as short as possible: '12.5', '3'."""
    rounded = round(value, digits) + 0      # adding 0 turns -0.0 into 0.0
    return f'{rounded:.6g}'


def path(loops, closed=True, **attributes):
    """Returns an SVG path. In the names of attributes, '_' becomes '-': stroke_width=6."""
    commands = ''
    for loop in loops:
        points = [f'{number(point.real)} {number(point.imag)}' for point in loop]
        commands += 'M' + 'L'.join(points)
        if closed:
            commands += 'Z'

    written = ''
    for name, value in attributes.items():
        text = value if isinstance(value, str) else number(value, 2)
        written += f' {name.replace("_", "-")}="{text}"'

    return f'<path d="{commands}"{written}/>'


# ---------------------------------------------------------------- moving
# These functions take shapes, parts and lists of parts, and return a moved copy. A part is lit only
# when it is painted, so the light still comes from above after the part was turned.

def moved(thing, move):
    """Returns a copy in which move(point) has replaced every point."""
    if isinstance(thing, complex):
        return move(thing)
    if isinstance(thing, str):
        return moved(shape(thing), move)
    if isinstance(thing, Part):
        return Part(thing.paint, moved(thing.shapes, move), **thing.style)
    return [moved(inner, move) for inner in thing]


def turn(thing, degrees, x=64, y=64):
    """Turns a thing clockwise about (x, y)."""
    centre = complex(x, y)
    rotation = cmath.rect(1, math.radians(degrees))
    return moved(thing, lambda point: centre + (point - centre) * rotation)


def flip(thing, x=64):
    """Mirrors a thing left to right, about a vertical line at x."""
    return moved(thing, lambda point: 2 * x - point.conjugate())


def pair(part, x=64):
    """Returns a part and its mirror image: horns, wings, shoulder plates."""
    return [part, flip(part, x)]


def around(part, count, x=64, y=64):
    """Returns copies of a part in a circle about (x, y): blades, petals, spikes."""
    return [turn(part, 360 * i / count, x, y) for i in range(count)]


def place(thing, x, y, size, degrees=0):
    """Turns a thing, scales its longer side to `size`, and centres it on (x, y)."""
    thing = turn(thing, degrees)

    left, top, right, bottom = box(thing)
    scale = size / max(right - left, bottom - top)
    old_centre = complex(left + right, top + bottom) / 2
    new_centre = complex(x, y)
    return moved(thing, lambda point: new_centre + (point - old_centre) * scale)


def stretched(thing, frame):
    """Stretches a thing that was drawn in a square of 100 x 100 over a frame.

    The frame is (left, top, right, bottom).
    """
    left, top, right, bottom = frame

    def stretch(point):
        x = left + point.real * (right - left) / 100
        y = top + point.imag * (bottom - top) / 100
        return complex(x, y)

    return moved(thing, stretch)


def box(thing):
    """Returns left, top, right and bottom of a shape, a part or a list of parts."""
    points = outline_points(thing)
    x = [point.real for point in points]
    y = [point.imag for point in points]
    return min(x), min(y), max(x), max(y)


def outline_points(thing):
    """Returns all points of a thing, except for the marks of a fold, which may reach beyond it."""
    if isinstance(thing, complex):
        return [thing]

    inner_things = thing.shapes[:1] if isinstance(thing, Part) else thing
    points = []
    for inner in inner_things:
        points += outline_points(inner)
    return points


# ---------------------------------------------------------------- files

def icon(name, *parts, pen=6, fit=116):
    """Writes a square sprite of 128 x 128.

    The drawing is centred, and scaled until its longer side measures `fit`. With fit=0 it stays as
    it was drawn.
    """
    if fit:
        parts = place(parts, 64, 64, fit)
    picture(name, 128, 128, *parts, pen=pen)


def picture(name, width, height, *parts, pen=6):
    """Writes a sprite of any size, such as event art or a card. Its parts stay where they are."""
    write(name, drawing(parts, pen), (0, 0, width, height))


def drawing(parts, pen):
    """Returns the SVG text of a part, or of lists of parts."""
    if isinstance(parts, Part):
        return parts.svg(pen)
    return '\n'.join(drawing(part, pen) for part in parts)


def write(name, body, frame, download=False):
    """Writes an SVG file. `frame` is the visible area: (x, y, width, height).

    Sprites with `download` aren't built into the game, which downloads them when it needs them.
    """
    # `art/draw --into FOLDER` collects all sprites in its folder.
    is_trial = output != SPRITES
    folder = DOWNLOADS if download and not is_trial else Path(output)

    if name.startswith(('fighters/', 'worn/')):
        body = inked(body, backing(name))

    file = folder / f'{name}.svg'
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(document(body, frame))
    print(file)


def document(body, frame):
    """Returns the text of an SVG file. `frame` is the visible area: (x, y, width, height)."""
    view_box = ' '.join(number(side) for side in frame)
    return f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{view_box}">\n{body}\n</svg>\n'


def locate(name):
    """Returns the path of an existing sprite's file, such as 'items/boots_tide.svg'."""
    for folder in (output, SPRITES, DOWNLOADS):
        file = Path(folder) / name
        if file.exists():
            return file
    raise FileNotFoundError(f'There is no sprite {name}')


def read(file):
    """Returns the frame (x, y, width, height) and the body of an SVG file."""
    pattern = r'<svg[^>]*viewBox="([^"]+)"[^>]*>\s*(.*?)\s*</svg>\s*'
    view_box, body = re.fullmatch(pattern, file.read_text(), re.S).groups()
    frame = [float(side) for side in view_box.split()]

    # Several sprites can become parts of one picture. So that their gradients don't mix up, the
    # file's name becomes a part of each gradient's id.
    body = re.sub(r'(id="|url\(#)', rf'\g<1>{file.stem}_', body)
    return frame, body


def existing(name):
    """Returns the frame and the body of a sprite, or of a fighter in its rest pose."""
    try:
        return read(locate(f'{name}.svg'))
    except FileNotFoundError:
        if not name.startswith('fighters/'):
            raise

        # 'fighters/hero' has no file of its own, only files for its parts.
        return assembled(name.removeprefix('fighters/'))


# ---------------------------------------------------------------- families
# Each of these functions draws what the things of one kind share, and returns parts for icon(). Put
# more parts behind or in front of them.

def gem(x, y, radius, colours, sides=6, turn=0):
    """Returns a cut stone."""
    return fold(ngon(x, y, radius, sides, turn), colours, depth=.6, outline=5, shine=True)


def badge(colours, symbol, sides=6):
    """Returns the badge of a perk or a talent: a frame in a kind's colours with a symbol in it."""
    # Squares and octagons stand on an edge instead of a corner.
    angle = 180 / sides if sides % 4 == 0 else 0
    frame = fold(ngon(64, 64, 58, sides, angle), colours, depth=.28, top='deep')
    return [frame, flat(place(symbol, 64, 64, 54), 'canvas+')]


def token(colours, *thing, field=None):
    """Returns a token that the player collects: a thick plate, and a thing that lies on it.

    The thing reaches a little over the upper edge. `field` is the ramp of the plate's sunken middle
    if it differs from its rim: golden tokens have a golden rim around the colour of their kind.
    """
    face = ngon(64, 68, 60, 6, 30)
    middle = ngon(64, 68, 47, 6, 30)
    edge = '4 68  34 120  94 120  124 68  96 132  32 132'
    return [
        fold(edge, colours, 'deep: 34 110  94 110  96 140  32 140', depth=0),
        fold(face, colours, depth=.2),
        flat(middle, f'{field}--' if field else f'{colours}-'),
        flat('14 62  32 30  40 30  22 62', 'white', .8),
        place(thing, 64, 58, 90)]


def emblem(form, colours, pattern, symbol, symbol_colours='canvas'):
    """Returns a clan's emblem: emblem('shield', 'sky', 'canvas: chevron', 'anchor')."""
    return [fold(place(form, 64, 64, 116), colours, pattern),
            fold(place(symbol, 64, 62, 62), symbol_colours, outline=4)]


def banner(cloth, colours, *marks, pole='wood', tip='spark'):
    """Returns a banner: its pole, its cloth, and the tip of the pole.

    The cloth is 'square', 'swallow', 'tongue', 'pennant' or a shape of your own. It hangs to the
    right of x = 18, where the pole stands.
    """
    return [fold(band('18 12  18 122', 12), pole, outline=5),
            fold(cloth, colours, 'shade: drape', 'light: 0 0  128 0  128 27  0 27', *marks,
                 depth=0),
            fold(kite(18, 12, 12), tip, outline=5)]


def glove(colours, cuff='canvas', *marks):
    """Returns a boxing glove, upright: the fist, the thumb beside it, and the cuff.

    Marks are for the fist.
    """
    return [fold('48 14  64 5  86 4  104 14  114 34  112 58  102 78  98 90  52 90  44 72  36 46  '
                 '38 26', colours, *marks, shine=True),
            fold('24 32  36 30  44 42  50 58  60 70  62 84  52 92  38 88  24 72  16 52  16 40',
                 colours),
            fold('48 86  102 86  106 106  44 106', cuff, depth=.3),
            fold('42 102  108 102  110 120  40 120', cuff, depth=.4)]


def open_mouth(lips, tongue, teeth=None):
    """Returns an open mouth, whose tongue and teeth lie within the lips."""
    return [flat(lips, MOUTH), flat(tongue, 'rose+'), flat(teeth, 'white') if teeth else [],
            line(lips, width=3.4, closed=True)]


def cast_shadow(points):
    """Returns the shadow that something in front casts on a fighter's part."""
    return flat(points, DUSK, .26)


# ---------------------------------------------------------------- fighters
# A fighter is put together from several sprites, which the game moves. art/assemblies/NAME.json
# lists them from back to front, each with the point about which it turns (`pivot`).

class Eyes(list):
    """The parts of a head that blink and wince. They become a sprite of their own."""


class Extra:
    """A part that the copied fighter doesn't have, such as wings or a tail.

    It turns about its pivot and moves with the part `on`. It lies behind all other parts, or in
    front of them. A hidden part is seen only in those animations (clips) that switch it on.
    """

    def __init__(self, parts, pivot, on='torso', front=False, hidden=False):
        self.parts = parts
        self.front = front

        # This is for the list in art/assemblies.
        self.plan = dict(pivot=list(pivot), parent=on)
        if hidden:
            self.plan['hidden'] = True


def fighter(name, body, dyes={}, **parts):
    """Writes the sprites of a new fighter, and the list of them in art/assemblies.

    The new fighter is a copy of an existing one, `body`. `dyes` replaces ramps, as in `sprite`.
    `parts` replaces sprites by their file's name: head, torso, arm, glove, leg, foot or scarf. Each
    is a list of parts, or None to leave it out. Draw them in the space of 512 x 560 in which all
    fighters stand and look to the right.

    With a name that `body` doesn't have, such as wings, you add an Extra. If you give a plain list
    instead, it moves with the torso and lies behind all other parts.
    """
    plan = assembly(body)
    if 'head' in parts:
        split_off_eyes(plan, parts)
    add_extras(plan, parts)

    left_out = [file for file, drawn in parts.items() if drawn is None]
    plan = [part for part in plan if part['file'] not in left_out]

    # Two parts can share a file, such as both legs.
    files = dict.fromkeys(part['file'] for part in plan)
    for file in files:
        if file in parts:
            cutout(f'fighters/{name}/{file}', parts[file])
        else:
            frame, drawn = existing(f'fighters/{body}/{file}')
            write(f'fighters/{name}/{file}', recoloured(drawn, dyes), frame, download=True)

    lines = ',\n'.join('  ' + json.dumps(part) for part in plan)
    (ASSEMBLIES / f'{name}.json').write_text(f'[\n{lines}\n]\n')


def portrait(name, owner=None):
    """Writes the portrait of a fighter: his head, or that of another fighter, the owner."""
    parts = head_of(owner or name)
    for part in parts:
        part.paint = with_bold_contour(part.paint)
    icon(f'portraits/{name}', parts)


def large_portrait(name):
    """Writes a portrait for large pictures, with lines as fine as those of the fighter himself."""
    icon(f'portraits/{name}_large', head_of(name))


def head_of(fighter):
    """Returns the sprites of a fighter's head."""
    return [sprite(f'fighters/{fighter}/{file}') for file in ('head', 'eyes')]


def with_bold_contour(paint):
    """Returns a function that paints a fighter's part with a contour for small pictures."""
    # Only contours have this colour and this width in front of `fill`. Seams have others, and all
    # other lines begin with `fill`.
    contour = f'stroke="{INK}" stroke-width="{number(CONTOUR)}" fill='
    bold = f'stroke="{INK}" stroke-width="{number(CONTOUR * 1.75)}" fill='
    return lambda shapes, pen: paint(shapes, pen).replace(contour, bold)


def split_off_eyes(plan, parts):
    """Moves the eyes of a new head into a sprite of their own, which turns about its middle."""
    head = parts['head']
    parts['eyes'] = [part for part in head if isinstance(part, Eyes)]
    parts['head'] = [part for part in head if not isinstance(part, Eyes)]

    left, top, right, bottom = box(parts['eyes'])
    joint(plan, 'eyes')['pivot'] = [round(left + right) // 2, round(top + bottom) // 2]


def add_extras(plan, parts):
    """Adds those parts to the plan that the copied fighter doesn't have."""
    known_files = [part['file'] for part in plan]
    new_files = [file for file in parts if file not in known_files]
    for file in new_files:
        extra = parts[file]
        if not isinstance(extra, Extra):
            extra = Extra(extra, joint(plan, 'torso')['pivot'])
        parts[file] = extra.parts

        entry = dict(part=file, file=file, **extra.plan)
        if extra.front:
            plan.append(entry)
        else:
            plan.insert(0, entry)


def cutout(name, parts, download=True):
    """Writes a sprite of a fighter, or of its clothes. The frame is just as large as needed."""
    left, top, right, bottom = (round(side) for side in box(parts))
    margin = 10             # leaves room for the outline
    frame = (left - margin, top - margin, right - left + 2 * margin, bottom - top + 2 * margin)
    write(name, drawing(parts, pen=9), frame, download)


# The widths of a fighter's lines, which replace the outlines that `cutout` has drawn. The contour
# runs around each of his sprites, and seams run between the surfaces within a sprite.
CONTOUR = 6
SEAM = 3.6
SEAM_DEPTH = .45        # how dark a seam is: 0 is the deepest tone of its material, and 1 is ink

# Outlines that are finer than this belong to small things, such as spectacles, and stay.
FINEST_REPLACED = 5.5

# An outline and a surface as `fold` writes them, with their commands and their width or colour.
OUTLINE = re.compile(r'<path d="([-MLZ\d. ]+Z)" fill="none"'
                     r' stroke="#10222D" stroke-width="([\d.]+)" stroke-linejoin="round"/>')
SURFACE = re.compile(r'<path d="([-MLZ\d. ]+Z)" fill="(#[0-9A-F]{6})"/>')

# A helmet always lies on a head, and a boot on a leg.
BACKINGS = dict(helmet='fighters/hero/bare_head', foot='fighters/hero/leg')


def backing(name):
    """Returns the SVG text of what always lies behind a fighter's sprite, or ''."""
    part = name.rpartition('/')[2]
    return existing(BACKINGS[part])[1] if part in BACKINGS else ''


def inked(body, behind):
    """Returns a fighter's sprite with a contour, with finer seams, and with light from the side.

    `behind` is the SVG text of what always lies behind the sprite. Edges that lie on it are seams
    instead of contours.
    """
    surfaces = SURFACE.findall(body)
    covered = [boxed(commands) for commands, _ in surfaces]
    covered_behind = [boxed(commands) for commands, _ in SURFACE.findall(behind)]

    lines = []
    surfaces_so_far = 0
    for element in re.split(r'(?<=/>)\s*', body):
        if SURFACE.fullmatch(element):
            surfaces_so_far += 1

        outline = OUTLINE.fullmatch(element)
        is_replaced = outline and float(outline[2]) >= FINEST_REPLACED
        if not is_replaced:
            lines.append(element)
            continue

        commands, width = outline.groups()
        loops = read_path(commands)
        is_large_part = width == '9'        # smaller parts have finer outlines
        if is_large_part:
            lines += side_light(loops)

        in_front = covered[surfaces_so_far:]
        seam = seam_of_part(commands, surfaces)
        lines += contour_and_seams(loops, covered + covered_behind, in_front, seam)
    return '\n'.join(lines)


def seam_of_part(outline, surfaces):
    """Returns the colour for the seams of a part, whose outline has these commands."""
    for commands, code in surfaces:
        # The surface in the part's main colour begins with the whole outline.
        if commands.startswith(outline):
            return seam_colour(code)
    return INK


def boxed(commands):
    """Returns the box around a surface, and its loops."""
    loops = read_path(commands)
    return box(loops), loops


def contour_and_seams(loops, covered, in_front, seam):
    """Returns the paths that outline a part. `seam` is the colour of its seams.

    `covered` has all surfaces, and `in_front` those that lie in front of the part.
    """
    pieces = []
    for loop in loops:
        pieces += pieces_of_outline(loop, covered, in_front)
    seams = [points for kind, points in pieces if kind == 'seam']
    contours = [points for kind, points in pieces if kind == 'contour']

    style = dict(closed=False, fill='none', stroke_linejoin='round', stroke_linecap='round')
    paths = []
    if seams:
        paths.append(path(seams, stroke=seam, stroke_width=SEAM, **style))
    if contours:
        paths.append(path(contours, stroke=INK, stroke_width=CONTOUR, **style))
    return paths


def seam_colour(code):
    """Returns the dark tone for seams in a material, of which `code` is one of the colours."""
    for tones in RAMPS.values():
        if code in tones:
            return mix(tones[-1], INK, SEAM_DEPTH)
    return mix(code, INK, .6)


def read_path(commands):
    """Returns the loops of an SVG path that `path` wrote: 'M10 20L30 40L50 10Z'."""
    loops = []
    for text in commands.split('Z'):
        if not text:
            continue
        corners = [corner.split() for corner in text.strip('M ').split('L')]
        loops.append([complex(float(x), float(y)) for x, y in corners])
    return loops


def pieces_of_outline(loop, covered, in_front):
    """Cuts a loop where it passes behind or before other surfaces.

    Returns each piece as (kind, points). `kind_of_line` tells the kinds. `covered` and `in_front`
    are those of `contour_and_seams`.
    """
    steps = []                  # (kind, start, end)
    for (a, b), inwards in zip(edges(loop), inward_directions(loop)):
        if a == b:
            continue

        count = max(1, round(abs(b - a) / 6))       # each step is about 6 long
        for i in range(count):
            start = a + (b - a) * i / count
            end = a + (b - a) * (i + 1) / count
            kind = kind_of_line((start + end) / 2, inwards, covered, in_front)
            steps.append((kind, start, end))
    return joined(steps)


def kind_of_line(point, inwards, covered, in_front):
    """Returns what the outline of a part is at one of its points.

    Beside a 'contour' lies only air, and beside a 'seam' another surface. What is 'hidden' lies
    behind one.
    """
    outside = point - 4 * inwards
    inside_part = point + 4 * inwards
    if is_in_air(outside, covered):
        return 'contour'
    if is_in_air(outside, in_front) or is_in_air(inside_part, in_front):
        return 'seam'
    return 'hidden'


def joined(steps):
    """Joins neighbouring steps of a loop that have the same kind. A step is (kind, start, end).

    Returns each piece as (kind, points).
    """
    # Begin where the kind changes, so that no piece is cut in two.
    first = 0
    for i, step in enumerate(steps):
        kind_before = steps[i - 1][0]
        if step[0] != kind_before:
            first = i
            break

    pieces = []
    for kind, start, end in steps[first:] + steps[:first]:
        if not pieces or pieces[-1][0] != kind:
            pieces.append((kind, [start]))
        pieces[-1][1].append(end)
    return [(kind, without_middle_points(points)) for kind, points in pieces]


def is_in_air(point, covered):
    """Returns whether a point lies on none of these surfaces."""
    for (left, top, right, bottom), loops in covered:
        if left < point.real < right and top < point.imag < bottom:
            # A hole runs the other way round than the loop around it, so the two add up to 0.
            if sum(math.copysign(1, area(loop)) for loop in loops if inside(point, [loop])):
                return False
    return True


def without_middle_points(points):
    """Returns a line without the points that lie on a straight way between their neighbours."""
    kept = points[:1]
    for point, following in zip(points[1:], points[2:]):
        if abs(cross(point - kept[-1], following - point)) > .5:
            kept.append(point)
    return kept + points[-1:]


# The sun stands low between the two fighters. From the other side comes the dusk.
SUN_DIRECTION = cmath.rect(1, math.radians(-28))        # to the right, and a little upwards


def side_light(loops):
    """Returns paths that light the sunny edges of loops, and darken those on the other side."""
    paths = []
    for loop in loops:
        size = abs(area(loop)) ** .5
        if size > 60:           # on smaller surfaces, nobody would see the shade
            shade = strips_along(loop, -SUN_DIRECTION, min(20, 4 + size / 11))
            paths.append(path(shade, fill=DUSK, opacity=.2))
        if size > 40:
            light = strips_along(loop, SUN_DIRECTION, min(9, 3 + size / 22))
            paths.append(path(light, fill=SUNLIGHT, opacity=.9))
    return paths


def inward_directions(loop):
    """Returns the direction inwards from each edge, in the order of `edges`."""
    turning_sense = 1 if area(loop) > 0 else -1         # 1 for a clockwise loop
    directions = []
    for a, b in edges(loop):
        length = abs(b - a) or 1        # an edge between two equal corners has no direction
        directions.append(turning_sense * 1j * (b - a) / length)
    return directions


def rows_of_neighbours(flags):
    """Returns the first and the last index of each row of set flags.

    The last flag is a neighbour of the first one. So a row may go on beyond the end of the list.
    """
    rows = []
    for first, is_set in enumerate(flags):
        begins_row = is_set and not flags[first - 1]
        if not begins_row:
            continue

        last = first
        while flags[(last + 1) % len(flags)]:
            last += 1
        rows.append((first, last))
    return rows


def strips_along(loop, direction, width):
    """Returns strips inside the edges of a loop that look in a direction.

    Neighbouring edges share a strip. An edge has the index of the corner where it begins.
    """
    inwards = inward_directions(loop)
    looks_there = [dot(-inward, direction) > .42 for inward in inwards]     # up to 65 degrees aside

    strips = []
    for first, last in rows_of_neighbours(looks_there):
        corners = [loop[i % len(loop)] for i in range(first, last + 2)]
        length = sum(abs(b - a) for a, b in zip(corners, corners[1:]))
        if length >= 18:
            strips.append(strip(loop, inwards, first, last, width))
    return strips


def strip(loop, inwards, first, last, width):
    """Returns a strip with pointed ends inside the edges from `first` to `last` of a loop."""
    def corner_inside(i, distance):
        """Returns the place of corner i after both of its edges were moved inwards."""
        before = inwards[(i - 1) % len(loop)]
        after = inwards[i % len(loop)]
        return loop[i % len(loop)] + distance * (before + after) / max(1 + dot(before, after), .5)

    hidden = CONTOUR / 2 - 1        # this much of the inside is covered by the contour
    outer_side = [corner_inside(i, hidden) for i in range(first, last + 2)]
    inner_side = [corner_inside(i, hidden + width) for i in range(first + 1, last + 1)]

    # The ends are pointed, because only the outer side reaches to the corners. The inner one ends
    # 30 % of an edge before them.
    first_way = outer_side[1] - outer_side[0]
    last_way = outer_side[-2] - outer_side[-1]
    start = outer_side[0] + first_way * .3 + inwards[first % len(loop)] * width
    end = outer_side[-1] + last_way * .3 + inwards[last % len(loop)] * width
    return outer_side + [end] + inner_side[::-1] + [start]


def assembly(name):
    """Returns the list of a fighter's parts, from back to front."""
    return json.loads((ASSEMBLIES / f'{name}.json').read_text())


def joint(plan, name):
    """Returns the entry of a part in such a list."""
    return next(part for part in plan if part['part'] == name)


def assembled(name, changes={}):
    """Returns the frame and the body of a whole fighter in its rest pose.

    `changes` moves some of its parts: see `posed`.
    """
    body = []
    corners = []
    for part in assembly(name):
        part |= changes.get(part['part'], {})
        if part.get('hidden'):
            continue

        (x, y, width, height), drawn = existing(f'fighters/{name}/{part["file"]}')
        if 'tint' in part:
            drawn = replace_colours(drawn, lambda code: tinted(code, part['tint']))

        move_x, move_y = part.get('move', (0, 0))
        pivot_x, pivot_y = part['pivot']
        angle = part.get('rotate', 0)
        transform = f'translate({move_x} {move_y}) rotate({angle} {pivot_x} {pivot_y})'
        body.append(f'<g transform="{transform}">\n{drawn}\n</g>')

        left = x + move_x
        top = y + move_y
        corners += [complex(left, top), complex(left + width, top + height)]

    left, top, right, bottom = box(corners)
    frame = (left, top, right - left, bottom - top)
    return frame, '\n'.join(body)


def tinted(code, tint):
    """Returns a colour multiplied by a tint, as the game does it. White changes nothing."""
    channels = zip(colour_channels(code), colour_channels(tint))
    return colour_code(a * b // 255 for a, b in channels)


def eyes(x, y, size=1, iris=None):
    """Returns a fighter's eyes, looking to the right.

    They are round and friendly. With a ramp as `iris`, they are the narrow eyes of an enemy.
    """
    if iris:
        # Both eyes as dark slits, an iris in each of them, and one line for the brows.
        looks = [flat('-80 -18  -10 0  -20 24  -62 16 / 68 -22  14 0  20 22  60 10', 'ink'),
                 flat('-64 -6  -22 4  -28 14  -56 10 / 60 -10  24 4  28 13  54 6', iris),
                 line('-86 -30  -6 -8  10 -4  62 -32', 'ink', 8.5)]
    else:
        pupils = [oval_loop(-26, 0, 13, 21, sides=12), oval_loop(26, 0, 11, 20, sides=12)]
        glints = [oval_loop(-22, -10, 5.5, 5.5, sides=12), oval_loop(29, -10, 5, 5, sides=12)]
        looks = [flat(pupils, 'ink'), flat(glints, 'white')]

    return Eyes(moved(looks, lambda point: point * size + complex(x, y)))


# ---------------------------------------------------------------- scenery

def land(skyline, colours, bottom=840, depth=.5):
    """Returns everything below a line from left to right: mountains, dunes, roofs."""
    line_points = shape(skyline)[0]
    right_end = complex(line_points[-1].real, bottom)
    left_end = complex(line_points[0].real, bottom)
    return fold([line_points + [right_end, left_end]], colours, depth=depth)


def sun(x, y, radius, name='canvas+'):
    """Returns the sun: a disc with two faint ones around it."""
    return [flat(ngon(x, y, radius * 1.7, 12, 15), name, .2),
            flat(ngon(x, y, radius * 1.3, 12, 15), name, .35),
            flat(ngon(x, y, radius, 12, 15), name)]


# ---------------------------------------------------------------- geometry

def dot(a, b):
    """Returns the dot product of two vectors. It is positive if they point the same way."""
    return (a.conjugate() * b).real


def cross(a, b):
    """Returns the cross product of two vectors. It is positive if b points clockwise from a."""
    return (a.conjugate() * b).imag


def right_angle(direction):
    """Returns the unit vector that points clockwise at a right angle from a direction.

    For an edge of a clockwise loop, this is the direction inwards.
    """
    return direction / abs(direction) * 1j


def edges(loop):
    """Returns the edges of a loop as pairs of points. The last one leads back to the start."""
    return list(zip(loop, loop[1:] + loop[:1]))


def edges_of_all(loops):
    """Returns the edges of several loops in one list."""
    found = []
    for loop in loops:
        found += edges(loop)
    return found


def area(loop):
    """Returns the area of a loop. It is negative if the loop runs counterclockwise."""
    return sum(cross(a, b) for a, b in edges(loop)) / 2


def inside(point, loops):
    """Returns whether a point lies inside a shape, and not in one of its holes."""
    # A line from an inner point to the right crosses the outlines an odd number of times: it leaves
    # the shape once more than it enters it.
    crossings = 0
    for loop in loops:
        for x in crossings_at(loop, point.imag):
            if x > point.real:
                crossings += 1
    return crossings % 2 == 1


def crossings_at(loop, y):
    """Returns the x of each place where a loop crosses the level line at y."""
    found = []
    for a, b in edges(loop):
        if (a.imag > y) != (b.imag > y):
            found.append(a.real + (b - a).real * (y - a.imag) / (b - a).imag)
    return found


def point_well_inside(loop):
    """Returns a point inside a loop, not too near to its edges.

    The loop is cut at five heights. The point is the middle of the widest cut.
    """
    top = min(point.imag for point in loop)
    bottom = max(point.imag for point in loop)

    widest = -1
    middle = loop[0]
    for share in (.5, .31, .71, .13, .89):
        y = top + (bottom - top) * share
        ends = sorted(crossings_at(loop, y))
        for left, right in zip(ends[::2], ends[1::2]):
            if right - left > widest:
                widest = right - left
                middle = complex((left + right) / 2, y)
    return middle


def touches(point, lines):
    """Returns whether a point lies on one of the lines, or at most .2 beside it."""
    for a, b in lines:
        length = abs(b - a)
        is_near = abs(cross(b - a, point - a)) < .2 * length
        if is_near and -.01 < dot(b - a, point - a) / length ** 2 < 1.01:
            return True
    return False


# ---------------------------------------------------------------- folding
# A silhouette is covered by a roof. Every edge rises inwards at the same slope, until the slopes
# meet or reach the flat top. The fold lines of this roof cut the silhouette into facets. (Without
# the flat top, they are known as the straight skeleton of a polygon.)

# The roof rises towards the viewer, who looks at it from slightly above. So a raised point appears
# a little lower and further left: it moves by this much of its height.
VIEW = -.1 + .3j


def facets(loops, folds, depth, top):
    """Returns the facets of a silhouette, as (step, loop).

    They are cut along the given fold lines or, if there are none, along those of the roof.
    """
    outline = edges_of_all(loops)
    size = sum(area(loop) for loop in loops)
    length = sum(abs(b - a) for a, b in outline)

    # The slopes of a disc meet at the height size / length * 2, those of a ring at half of that. A
    # ring always keeps a narrow flat top.
    height_share = 2 * depth if len(loops) == 1 else min(.95, 1.6 * depth)
    height = size / length * height_share

    lines = []
    for crease in folds:
        lines += zip(crease, crease[1:])
    if not lines and depth:
        lines = roof(loops, height)

    found = []
    for cell in cells(outline + lines):
        if not inside(point_well_inside(cell), loops):
            continue

        # A facet faces the same way as the edges that it shares with the outline. The flat top
        # shares none.
        facing = 0
        for a, b in edges(cell):
            if touches((a + b) / 2, outline):
                facing += (b - a) / 1j
        step = step_towards(facing) if abs(facing) > 2 else top
        found.append((step, cell))

    # Fold lines from a description stay exactly as they were drawn.
    if folds:
        return found
    return smooth(found, outline, min(.02 * size, .4 * height ** 2))


def step_towards(direction):
    """Returns the ramp's step for a facet that faces this way.

    Up is light, left is base, right is shade, and down is deep.
    """
    clockwise_from_up = math.degrees(cmath.phase(direction * 1j)) % 360
    if clockwise_from_up <= 48:
        return 'light'
    if clockwise_from_up <= 135:
        return 'shade'
    if clockwise_from_up <= 225:
        return 'deep'
    if clockwise_from_up <= 308:
        return 'base'
    return 'light'


class Corner:
    """A corner of an outline that shrinks, because all of its edges move inwards.

    `before` and `after` are the numbers of the edges that meet here. `inwards` lists the direction
    in which each edge moves. `start` is where the corner's fold line begins on the picture. A
    `hollow` corner points into the outline, like the inner corner of an L.
    """

    def __init__(self, at, before, after, inwards, start):
        self.at = at
        self.before = before
        self.after = after
        self.start = start

        # While both edges move by 1, their corner moves by this.
        a = inwards[before]
        b = inwards[after]
        self.speed = (a + b) / max(1e-9, 1 + dot(a, b))
        self.hollow = cross(a, b) < 0


def roof(loops, top):
    """Returns the fold lines of the roof over a silhouette, as pairs of points.

    The outline shrinks while it rises, until it reaches the height `top`. The paths of its corners
    are the fold lines. Where it meets itself, it falls into several fronts. A front is a list of
    corners that go round.
    """
    inwards = []            # the direction in which each edge of the outline moves
    fronts = []
    for loop in loops:
        # In a symmetrical outline, many corners would meet at once. So each is moved a little.
        uneven = [point + cmath.rect(.01, 2.4 * i) for i, point in enumerate(loop)]
        count = len(loop)
        first_edge = len(inwards)
        inwards += [right_angle(b - a) for a, b in edges(uneven)]

        front = []
        for i in range(count):
            edge_before = first_edge + (i - 1) % count
            front.append(Corner(uneven[i], edge_before, first_edge + i, inwards, start=loop[i]))
        fronts.append(front)

    lines = []
    height = 0
    while fronts:
        rise, meeting = next_meeting(fronts, inwards, top - height)
        height += rise
        for front in fronts:
            for corner in front:
                corner.at += corner.speed * rise

        if meeting is None:
            for front in fronts:
                lines += lines_to_flat_top(front, height)
            break

        front, i, struck = meeting
        fronts.remove(front)

        corner = front[i]
        others = front[i + 1:] + front[:i]
        here = corner.at + height * VIEW
        lines.append((corner.start, here))

        if struck is None:
            # The edge to the next corner has shrunk to nothing. Its two corners become one.
            following = others[0]
            lines.append((following.start, here))
            joined = Corner(corner.at, corner.before, following.after, inwards, start=here)
            new_fronts = [others[1:] + [joined]]
        else:
            # A hollow corner has run into an edge on the other side. The front falls into two.
            cut = others.index(struck) + 1
            one = Corner(corner.at, struck.after, corner.after, inwards, start=here)
            other = Corner(corner.at, corner.before, struck.after, inwards, start=here)
            new_fronts = [others[:cut] + [one], others[cut:] + [other]]

        for front in new_fronts:
            if len(front) > 2:
                fronts.append(front)
            else:
                lines += lines_to_ridge(front, height)
    return lines


def lines_to_flat_top(front, height):
    """Returns the last fold lines of a front that has reached the top, and the edges of the top."""
    lines = []
    for corner, following in edges(front):
        here = corner.at + height * VIEW
        lines.append((corner.start, here))
        lines.append((here, following.at + height * VIEW))
    return lines


def lines_to_ridge(front, height):
    """Returns the last fold lines of a front that has shrunk to two corners, and their ridge."""
    lines = [(corner.start, corner.at + height * VIEW) for corner in front]
    lines.append((front[0].at + height * VIEW, front[-1].at + height * VIEW))
    return lines


def next_meeting(fronts, inwards, limit):
    """Returns how far the fronts rise until one of them meets itself, and where that happens.

    The place is (front, number of the corner, struck); see `meetings`. If none meets itself before
    the limit, this returns the limit and None.
    """
    rise = limit
    place = None
    for front in fronts:
        for i in range(len(front)):
            for moment, struck in meetings(front, i, inwards):
                if moment < rise:
                    rise = moment
                    place = (front, i, struck)
    return rise, place


def meetings(front, i, inwards):
    """Yields when corner i of a front meets something, as (moment, struck).

    `struck` is None if it meets the next corner. If it runs into an edge on the other side,
    `struck` is the corner where this edge begins.
    """
    corner = front[i]
    following = front[(i + 1) % len(front)]

    along = inwards[corner.after] / 1j
    closing_speed = dot(corner.speed - following.speed, along)
    if closing_speed > 1e-9:
        yield max(0, dot(following.at - corner.at, along) / closing_speed), None

    # Only a hollow corner points at other edges.
    if not corner.hollow:
        return

    for start, end in edges(front):
        if start.after in (corner.before, corner.after):
            continue

        slope = inwards[start.after]
        closing_speed = 1 - dot(corner.speed, slope)
        distance = dot(corner.at - start.at, slope)
        if closing_speed <= 1e-9 or distance <= -1e-6:
            continue

        # By then, the edge may have become too short to be hit.
        moment = distance / closing_speed
        a, b, hit = (dot(c.at + c.speed * moment, slope / 1j) for c in (start, end, corner))
        if a <= hit <= b:
            yield moment, start


# ---------------------------------------------------------------- cutting
# These functions work on nets. A net says for each point which others it is connected to:
# {point: {point, point}}.

def cells(lines):
    """Returns the areas that lines enclose, as clockwise loops. Loose ends are dropped."""
    rounded = [(round_point(a), round_point(b)) for a, b in lines]
    rounded = [(a, b) for a, b in rounded if a != b]

    net = {}
    for points in points_along(rounded):
        for a, b in zip(points, points[1:]):
            if a != b:
                connect_points(net, a, b)
    drop_loose_ends(net)

    # A step leads from one point to the next. If each step is followed by the one along the
    # neighbouring line, the steps lead round a cell.
    next_steps = {}
    for point, others in net.items():
        others = sorted(others, key=lambda other: cmath.phase(other - point))
        for i, other in enumerate(others):
            next_steps[other, point] = (point, others[i - 1])

    found = []
    while next_steps:
        step = next(iter(next_steps))
        loop = []
        while step in next_steps:
            loop.append(step[0])
            step = next_steps.pop(step)

        # The way round the whole net runs counterclockwise, so its area is negative.
        if area(loop) > .5:
            found.append(loop)
    return found


def round_point(point):
    """Rounds a point to tenths, so that points which nearly coincide become equal."""
    return complex(round(point.real, 1), round(point.imag, 1))


def points_along(lines):
    """Returns for each line its ends and the points where others touch or cross it, in order."""
    # For each line, its points by their place on it: 0 is its start, 1 its end, .5 half-way.
    points_of = [{0: a, 1: b} for a, b in lines]

    for i, (a, b) in enumerate(lines):
        for j, (c, d) in enumerate(lines):
            # The other line may end on this one.
            for end in (c, d):
                share = dot(b - a, end - a) / abs(b - a) ** 2
                if 0 < share < 1 and abs(a + (b - a) * share - end) < .15:
                    points_of[i][share] = end

            # Or the lines cross. Each pair is looked at once, for both lines.
            turning = cross(b - a, d - c)
            are_parallel = abs(turning) <= 1e-9
            if j <= i or are_parallel:
                continue
            share = cross(c - a, d - c) / turning
            other_share = cross(c - a, b - a) / turning
            if not (0 < share < 1 and 0 < other_share < 1):
                continue

            # A crossing next to an end was found as a touching end already.
            point = round_point(a + (b - a) * share)
            if min(abs(point - end) for end in (a, b, c, d)) > .15:
                points_of[i][share] = point
                points_of[j][other_share] = point

    return [[points[share] for share in sorted(points)] for points in points_of]


def connect_points(net, a, b):
    """Adds the line between two points to a net."""
    net.setdefault(a, set()).add(b)
    net.setdefault(b, set()).add(a)


def drop_loose_ends(net):
    """Removes the points that have fewer than two neighbours, until there are none."""
    while True:
        loose = [point for point in net if len(net[point]) < 2]
        if not loose:
            return
        for point in loose:
            for other in net.pop(point):
                if other in net:
                    net[other].discard(point)


def smooth(found, outline, slack):
    """Returns facets with fewer and straighter fold lines.

    Neighbouring facets of the same step are joined. A bend in a fold line is removed if the
    triangle that it makes is smaller than `slack`.
    """
    step_beside = {}        # the step of the facet to which an edge belongs
    for step, loop in found:
        for edge in edges(loop):
            step_beside[edge] = step

    # Only edges between two different steps stay. The neighbour has the same edge, but backwards.
    net = {}
    for (a, b), step in step_beside.items():
        if step_beside.get((b, a)) != step:
            connect_points(net, a, b)

    def bend(point):
        return abs(area([point, *net[point]]))

    removable = {point for point in net if len(net[point]) == 2 and not touches(point, outline)}
    while removable:
        point = min(removable, key=bend)
        if bend(point) >= slack:
            break
        removable.remove(point)

        a, b = net[point]
        if b in net[a]:
            continue        # the straight line exists already, as another fold line
        del net[point]

        # The straight line from a to b lies between the same two facets as the bend did.
        for one, other in ((a, b), (b, a)):
            net[one] = net[one] - {point} | {other}
            step_beside[one, other] = step_beside.get((one, point))

    def step_of(loop):
        for edge in edges(loop):
            if step_beside.get(edge):
                return step_beside[edge]
        return 'base'

    lines = [(a, b) for a in net for b in net[a]]
    return [(step_of(loop), loop) for loop in cells(lines)]


def dyed(found, silhouette, areas, colours):
    """Returns facets as (ramp, step, loop), cut along the areas with a ramp or a step of their own.

    An area is (ramp or step, shape). If areas overlap, the last one counts.
    """
    if not areas:
        return [(colours, step, loop) for step, loop in found]

    drawn = silhouette + [loop for _, loop in found]
    for _, patch in areas:
        drawn = drawn + patch

    result = []
    for cell in cells(edges_of_all(drawn)):
        middle = point_well_inside(cell)
        if not inside(middle, silhouette):
            continue

        dye = colours
        step = next((step for step, loop in found if inside(middle, [loop])), 'base')
        for label, patch in areas:
            if not inside(middle, patch):
                continue
            if label in STEPS:
                step = label
            else:
                dye = label
        result.append((dye, step, cell))
    return result


# ---------------------------------------------------------------- ready-made shapes
# Coordinates are written as `shape` reads them, in a square of 128 x 128. [::-1] reverses a loop,
# which makes it a hole. `fold` does this by itself, but `flat` doesn't.

SHAPES.update({name: shape(drawn) for name, drawn in {
    # symbols
    'anchor':  '| 64 6  78 10  82 24  72 36  72 44  92 44  92 56  72 56  72 98  90 92  100 80'
               '  90 74  112 58  118 88  108 84  98 106  80 116  64 124 / 64 16  56 22  64 28'
               '  72 22',
    'arrow':   '| 64 6  118 60  90 60  90 120',
    'bolt':    '56 6  104 6  84 44  114 44  42 122  56 76  16 76',
    'claw':    '30 6  48 44  44 88  24 122  32 84  32 44 / 66 6  84 44  80 88  60 122  68 84'
               '  68 44 / 102 6  120 44  116 88  96 122  104 84  104 44',
    'cog':     cog(64, 64, 58, 42),
    'crown':   '12 36  38 58  64 18  90 58  116 36  106 108  22 108',
    'crystal': '62 6  88 32  90 52  106 42  120 64  108 106  84 120  44 120  20 106  8 68  20 52'
               '  38 62  40 30',
    'drop':    '| 64 4  90 44  106 78  98 106  76 122',
    'feather': '112 8  118 32  106 58  90 66  94 74  72 88  76 94  48 102  20 122  10 114  30 88'
               '  28 62  42 68  44 44  58 52  66 28  88 14',
    'fish':    '6 66  28 40  60 30  88 46  120 26  112 64  120 102  88 84  60 100  28 92',
    'fist':    '50 6  90 8  114 30  114 62  98 84  62 84  66 64  60 46  46 36  42 22 / 36 38'
               '  18 40  8 56  14 74  36 84  52 74  50 52 / 46 94  104 94  106 122  44 122',
    'flame':   '70 8  90 40  104 32  116 78  98 110  64 120  30 110  12 78  24 38  42 54',
    'gull':    '2 66  20 36  46 30  62 50  66 50  82 30  108 36  126 66  104 50  86 52  74 78'
               '  64 92  54 78  42 52  24 50',
    'gust':    band('8 46  80 46  96 34  90 16  72 18', 15)
               + band('8 72  104 72  118 86  108 106  90 102', 15) + band('20 98  62 98', 15),
    'heart':   '| 64 28  74 16  94 14  114 30  118 54  106 76  64 118',
    'kite':    kite(64, 64, 60),
    'leaf':    '110 10  118 50  102 88  70 108  42 104  20 122  8 112  26 92  20 62  38 32  72 16',
    'moon':    '80 6  48 12  24 36  18 68  30 100  58 120  90 118  112 98  84 96  64 80  56 56'
               '  62 28',
    'paw':     ngon(22, 58, 15, 6) + ngon(48, 30, 16, 6) + ngon(80, 30, 16, 6)
               + ngon(106, 58, 15, 6) + shape('| 64 54  84 66  100 96  88 116  64 108'),
    'pincer':  '40 92  14 66  18 30  44 6  62 4  50 30  56 50  70 54  80 34  82 8  108 28  116 62'
               '  96 92',
    'plus':    '| 82 12  82 46  116 46  116 82  82 82  82 116',
    'sail':    '58 6  58 78  16 78 / 70 22  112 78  70 78 / 8 90  120 90  100 120  28 120',
    'shield':  '| 64 8  114 18  112 70  94 100  64 120',
    'star':    star(64, 68, 62, 28),
    'sun':     star(64, 64, 60, 40, 8),
    'sword':   '| 64 4  78 22  76 76  98 72  98 86  74 92  74 108  80 116  64 124',
    'tower':   '| 76 22  76 10  88 10  88 22  100 22  100 10  112 10  112 46  98 58  102 120',
    'wave':    '4 112  6 76  20 46  48 26  82 24  108 42  118 70  100 58  82 56  70 68  72 84'
               '  86 94  124 92  124 112',
    'wing':    '8 18  124 10  104 38  76 44  108 50  88 74  62 72  86 82  66 102  36 96  14 74'
               '  4 44',
    'cloud':   '0 40  34 14  70 20  104 -10  158 -4  184 22  232 26  262 50  200 62  60 62',
    'bell':     '| 72 6  76 18  96 32  100 74  116 98  116 106 / | 80 112  72 124',
    'bounce':   band('12 22  50 92  84 56', 20) + shape('66 38  122 14  108 74'),
    'burst':    star(64, 64, 60, 36, 10),
    'clock':    ngon(64, 64, 58, 10) + [ngon(64, 64, 42, 10)[0][::-1]]
                + band('64 32  64 66  86 80', 13),
    'coin':     ngon(64, 64, 58, 8, 22.5) + shape('64 34  42 60  64 94  86 60'),
    'crate':    '10 10  118 10  118 118  10 118 / 26 42  26 102  86 102 / 42 26  102 86  102 26',
    'gear':     cog(64, 64, 58, 42) + [ngon(64, 64, 20, 8, 22.5)[0][::-1]],
    'gem':      '| 94 18  122 50  64 118',
    'hammer':   turn('14 10  114 10  114 54  78 54  78 126  50 126  50 54  14 54', 35),
    'hand':     '44 6  60 6  66 16  66 50  82 48  98 54  114 62  116 90  104 122  56 122  34 96'
                '  16 72  24 62  42 74',
    'hourglass': '| 102 8  102 26  74 64  102 102  102 120',
    'house':    '| 64 6  122 62  106 62  106 120 / 52 76  52 102  76 102  76 76',
    'key':      '46 8  82 8  98 24  98 48  82 62  74 64  74 78  96 78  96 92  74 92  74 104'
                '  92 104  92 118  74 118  74 124  54 124  54 64  46 62  30 48  30 24 / 56 24'
                '  50 35  56 46  72 46  78 35  72 24',
    'miner':    '10 62  20 36  46 20  82 20  108 36  118 62 / 4 72  124 72  124 90  4 90'
                '/ 50 96  78 96  70 118  58 118',
    'mill':     sum(around('58 58  54 2  92 2  82 44', 4), []),
    'pepper':   '92 4  102 12  88 24  104 36  106 60  92 88  62 110  18 122  44 96  52 66  54 40'
                '  74 26',
    'pick':     turn(band('8 54  38 26  90 26  120 54', 16) + band('64 24  64 124', 18), 35),
    'question': band('34 44  40 22  62 12  86 20  94 42  82 58  64 68  64 88', 21)
                + ngon(64, 112, 13, 8, 22.5),
    'tail':     band('64 4  48 30  80 56  48 82  76 108', 14),
    'whirl':    band('66 66  80 58  82 78  62 88  40 74  42 44  70 26  100 40  110 74  94 106',
                     10, 22),
    # clothes and armour
    'helmet':  '| 64 6  98 16  120 50  116 92  92 122  64 114',
    'armour':  '| 64 38  84 14  108 14  112 50  102 72  108 104  64 122',
    'boot':    '44 8  92 8  90 64  116 84  120 112  40 112  36 60',
    # cloth
    'square':  '18 16  120 16  120 94  18 94',
    'swallow': '18 16  120 16  120 104  69 84  18 104',
    'tongue':  '18 16  120 16  120 78  69 110  18 78',
    'pennant': '18 14  126 54  18 94',
}.items()})

# The areas of a silhouette that `fold` can colour, in percent of the silhouette's box. They reach a
# little beyond the box, because the silhouette cuts them off.
PATTERNS.update({name: shape(drawn) for name, drawn in {
    'left':    '-5 -5  50 -5  50 105  -5 105',
    'right':   '50 -5  105 -5  105 105  50 105',
    'top':     '-5 -5  105 -5  105 24  -5 24',
    'bottom':  '-5 76  105 76  105 105  -5 105',
    'drape':   '24 -5  40 -5  50 105  26 105 / 68 -5  105 -5  105 105  74 105',
    'visor':   '18 44  50 52  82 44  80 66  60 72  58 104  42 104  40 72  20 66',
    'stripe':  '36 -5  64 -5  64 105  36 105',
    'bars':    '14 -5  32 -5  32 105  14 105 / 50 -5  68 -5  68 105  50 105 / 86 -5  105 -5'
               '  105 105  86 105',
    'hoops':   '-5 18  105 18  105 38  -5 38 / -5 58  105 58  105 78  -5 78',
    'sash':    '-5 -5  18 -5  105 76  105 105  82 105  -5 24',
    'chevron': '-5 62  50 22  105 62  105 92  50 52  -5 92',
    'cross':   '38 -5  62 -5  62 38  105 38  105 62  62 62  62 105  38 105  38 62  -5 62  -5 38'
               '  38 38',
    'quarters': '-5 -5  50 -5  50 50  -5 50 / 50 50  105 50  105 105  50 105',
    'waves':   '-5 72  12 56  31 72  50 56  69 72  88 56  105 72  105 105  -5 105',
    'rays':    '50 50  -9 28  -9 -9  28 -9 / 50 50  72 -9  109 -9  109 28 / 50 50  109 72  109 109'
               '  72 109 / 50 50  28 109  -9 109  -9 72',
}.items()})
