"""The game's drawing kit: short descriptions in, finished SVG sprites out.

A sprite is a list of parts, drawn from back to front. The most important part is `fold`:
give it a silhouette and a colour ramp, and it creases the silhouette like stiff sailcloth,
lights every facet by the way it faces, and outlines it.

    icon('items/boots_tide', fold('44 8  92 8  90 64  116 84  120 112  40 112', 'sky'))

Inside this file a point is a complex number, x + y*1j: adding moves it, multiplying turns
and scales it. The y axis points down, so a loop with a positive area runs clockwise.
"""
import cmath
import colorsys
import json
import math
import re
from pathlib import Path

KIT = Path(__file__).resolve().parent
SPRITES = KIT.parent / 'content' / 'builtin' / 'sprites'
DOWNLOADS = KIT.parent / 'content' / 'download' / 'sprites'
ASSEMBLIES = KIT / 'assemblies'
output = SPRITES        # where sprites are written to; existing ones are looked for here first, then in SPRITES


# ---------------------------------------------------------------- colours

INK = '#10222D'
SHADOW = '#06121C'      # on the ground, at 45 %
STEPS = ('light', 'base', 'shade', 'deep')
RAMPS = {name: tuple('#' + code for code in codes.split()) for name, codes in {
    'ember':  'FF9E57 FF5A36 DB3226 961C25',
    'lime':   'D6F76C 8FD62F 4FA522 2B6B20',
    'frost':  'E6FBFF 86DDFF 3FA9E8 2270B6',
    'spark':  'FFF3A3 FFD22E F59B12 B8600C',
    'fang':   'F2B6FF C86DEB 8F3EC6 5B2590',
    'sky':    '84D3F5 3398D6 1D6CA9 124772',
    'leaf':   'A4EE86 4BC65A 22944A 12623A',
    'rose':   'FF9DB4 FF4775 C9204F 84123A',
    'mint':   'C6FFE6 3FE0AE 14A98A 0B6F66',
    'slate':  'E3ECEA AEBFC0 768C92 475B66',
    'iron':   '7D8FA6 52637B 3A475E 252F44',
    'wood':   'EBAA66 C17639 8B4B27 5A2C1C',
    'canvas': 'FFF9EA FFEFD2 F0D5A6 C2955C',
    'lagoon': '3E8A94 27616F 184654 0E2E3A',
    'skin':   'FFD9B0 FFC08A EE9A62 C96F43',
    'white':  'FFFFFF FFFFFF D5E3E1 AEBFC0',
    'ink':    '10222D 10222D 10222D 10222D',
}.items()}


def ramp(name):
    """The four colours of a ramp: its name, or four colours of your own."""
    return RAMPS[name] if isinstance(name, str) else name


def colour(name):
    """'sky' is the ramp's base, 'sky+' its light, 'sky-' its shade and 'sky--' its deep step."""
    if name.startswith('#'):
        return name
    bare = name.rstrip('+-')
    return RAMPS[bare][('+', '', '-', '--').index(name[len(bare):])]


def mix(a, b, share):
    """The colour that lies `share` (0..1) of the way from a to b."""
    channels = [(int(colour(a)[i:i + 2], 16), int(colour(b)[i:i + 2], 16)) for i in (1, 3, 5)]
    return '#' + ''.join(f'{round(x + (y - x) * share):02X}' for x, y in channels)


def soft(name, share=.5, step=''):
    """A ramp drawn together towards its base (or its step '-', '--'), for what must not stand out."""
    return tuple(mix(code, name + step, share) for code in ramp(name))


# ---------------------------------------------------------------- shapes
# A shape is a list of loops: the outline, then its holes or further pieces.

SHAPES = {}         # ready-made ones, listed at the end of this file
PATTERNS = {}


def shape(source):
    """Reads a shape: a name from SHAPES, or coordinates 'x y  x y  ...'.

    '/' begins the next loop. A leading '|' mirrors about x = 64: give one half, from top to bottom.
    """
    if not isinstance(source, str):
        return source if isinstance(source[0], list) else [source]
    if source.strip() in SHAPES:
        return SHAPES[source.strip()]
    loops = []
    for text in source.split('/'):
        numbers = [float(number) for number in text.replace('|', ' ').split()]
        loop = [complex(x, y) for x, y in zip(numbers[::2], numbers[1::2], strict=True)]
        if '|' in text:
            loop += [128 - point.conjugate() for point in reversed(loop) if point.real != 64]
        loops.append(loop)
    return loops


def polar(x, y, radius, degrees):
    """The point that far from (x, y), clockwise from straight up."""
    return complex(x, y) + cmath.rect(radius, math.radians(degrees - 90))


def ngon(x, y, radius, sides, turn=0):
    return [[polar(x, y, radius, turn + 360 * i / sides) for i in range(sides)]]


def star(x, y, radius, inner, points=5, turn=0):
    return [[polar(x, y, (radius, inner)[i % 2], turn + 180 * i / points) for i in range(2 * points)]]


def cog(x, y, radius, inner, teeth=8, turn=0):
    tooth = ((-.33, inner), (-.22, radius), (.22, radius), (.33, inner))
    return [[polar(x, y, r, turn + 360 * (i + share) / teeth) for i in range(teeth) for share, r in tooth]]


def kite(x, y, radius):
    """The game's emblem."""
    return [[complex(x + radius * a, y + radius * b) for a, b in ((0, -1), (.72, -.15), (0, 1), (-.72, -.15))]]


def plate(x, y, width, height, cut=0):
    """A rectangle with cut corners."""
    r, b, c = x + width, y + height, cut
    corners = (x + c, y), (r - c, y), (r, y + c), (r, b - c), (r - c, b), (x + c, b), (x, b - c), (x, y + c)
    return [list(dict.fromkeys(complex(*corner) for corner in corners))]


def ring(x, y, radius, hole, sides=10, turn=0):
    return ngon(x, y, radius, sides, turn) + ngon(x, y, hole, sides, turn)


def band(path, width, end=None):
    """A path with a width, which may grow or taper towards `end`: handles, blades, horns, tails."""
    path, left, right = shape(path)[0], [], []
    for i, point in enumerate(path):
        before = point - path[i - 1] if i else path[1] - point
        after = path[i + 1] - point if i + 1 < len(path) else before
        a, b = before / abs(before) * 1j, after / abs(after) * 1j
        half = (width + ((width if end is None else end) - width) * i / (len(path) - 1)) / 2
        side = (a + b) / max(.6, 1 + dot(a, b)) * half
        left.append(point - side)
        right.insert(0, point + side)
    return [list(dict.fromkeys(left + right))]


# ---------------------------------------------------------------- parts

class Part:
    """One piece of a drawing: shapes that can still be moved, and how to paint them once they lie still."""

    def __init__(self, paint, shapes, **style):
        self.paint, self.shapes, self.style = paint, shapes, style

    def svg(self, pen):
        """Pen is the width of a full outline; a part's own widths are meant for a pen of 6."""
        return self.paint(self.shapes, pen, **self.style)


def fold(silhouette, colours, *marks, depth=.55, top='base', outline=6, shine=False):
    """A silhouette in one ramp, folded, lit from above and outlined.

    Depth says how far the folds reach in: .2 is a plate with a thin edge, 1 rises to a ridge, 0 stays flat.
    Top is the step of the flat top ('deep' looks hollow). Marks say more about the surface:
    'x y  x y ...'         a fold line; if you give any, they replace the automatic ones
    'shade: x y  x y ...'  a facet of your own, in that step; it is cut off at the silhouette
    'spark: x y  x y ...'  an area in another ramp, folded like the rest
    'spark: chevron'       the same with a name from PATTERNS, stretched over the silhouette
    """
    shapes, labels = [shape(silhouette)], []
    for mark in marks:
        label, patch = (text.strip() for text in mark.rpartition(':')[::2])
        shapes.append(stretched(PATTERNS[patch], box(shapes[0])) if patch in PATTERNS else shape(patch))
        labels.append(label)
    return Part(paint_fold, shapes, colours=colours, labels=labels, depth=depth, top=top, outline=outline, shine=shine)


def paint_fold(shapes, pen, colours, labels, depth, top, outline, shine):
    loops, marks = shapes[0], list(zip(labels, shapes[1:]))
    loops = [loop if (area(loop) > 0) != (i > 0 and inside(loop[0], loops[:1])) else loop[::-1]
             for i, loop in enumerate(loops)]               # holes run the other way round
    creases = [crease for label, drawn in marks if not label for crease in drawn]
    cut = dyed(facets(loops, creases, depth, top), loops, [mark for mark in marks if mark[0]], colours)

    layers = {ramp(colours)[1]: list(loops)}                # colour -> loops, from back to front
    for dye, step, loop in cut:
        if dye != colours:
            layers.setdefault(ramp(dye)[1], []).append(loop)
    for dye, step, loop in cut:
        if step != 'base':
            layers.setdefault(ramp(dye)[STEPS.index(step)], []).append(loop)
    paths = [path(painted, fill=code) for code, painted in layers.items()]
    if outline and pen:
        paths.append(path(loops, fill='none', stroke=INK, stroke_width=outline * pen / 6, stroke_linejoin='round'))
    if shine:
        paths += glint(loops[0], pen)
    return '\n'.join(paths)


def glint(loop, pen):
    """A white streak inside the edge that looks up and to the left, unless the loop is too small to shine."""
    a, b = max(edges(loop), key=lambda edge: dot((edge[1] - edge[0]) / 1j, -1 - 2j))
    length, along = abs(b - a), (b - a) / abs(b - a)
    start = a + along * min(length * .3, 2 * pen) + along * 1j * 1.5 * pen
    streak = [start, start + along * min(length * .35, 3 * pen)]
    return [path([streak], closed=False, fill='none', stroke='#FFFFFF', stroke_width=.8 * pen, stroke_linecap='round',
                 opacity=.85)] if length > 3 * pen else []


def flat(patch, name, opacity=1):
    """A plain patch of one colour without an outline: symbols, spots, pupils."""
    style = {'fill': colour(name)} | ({'opacity': opacity} if opacity < 1 else {})
    return Part(lambda shapes, pen: path(shapes[0], **style), [shape(patch)])


def line(points, name='ink', width=5, closed=False):
    """A drawn line: seams, cracks, strings, smiles."""
    def paint(shapes, pen):
        return path(shapes[0], closed, fill='none', stroke=colour(name), stroke_width=width * (pen or 6) / 6,
                    stroke_linejoin='round', stroke_linecap='round')
    return Part(paint, [shape(points)])


def sprite(name, **dyes):
    """An existing sprite, or a whole fighter, as a part with other ramps: sprite('figures/ice', frost='rose')."""
    (x, y, width, height), body = existing(name)
    body, edge = recoloured(body, dyes), 6 / 128 * width     # the empty edge doesn't count when it is placed

    def paint(shapes, pen):
        start, right, _, down = shapes[0][0]
        a, b = (right - start) / (width - 2 * edge), (down - start) / (height - 2 * edge)
        start -= (x + edge) * a + (y + edge) * b
        if abs(a - 1) + abs(b - 1j) + abs(start) < .01:
            return body
        matrix = ' '.join(f'{side:.5g}' for point in (a, b, start) for side in (point.real, point.imag))
        return f'<g transform="matrix({matrix})">\n{body}\n</g>'
    return Part(paint, [plate(x + edge, y + edge, width - 2 * edge, height - 2 * edge)])


def recoloured(body, dyes):
    codes = {old: new for name, other in dyes.items() for old, new in zip(ramp(name), ramp(other))}
    return re.sub('#[0-9A-F]{6}', lambda code: codes.get(code[0], code[0]), body)


def redyed(body, old, new):
    """Like recoloured, for one ramp, and in-between tones too: a mix of two neighbouring steps stays that mix."""
    tones = {mix(ramp(old)[i], ramp(old)[i + 1], share / 40): mix(ramp(new)[i], ramp(new)[i + 1], share / 40)
             for i in range(3) for share in range(41)}

    def apart(one, other):
        return sum(abs(int(one[i:i + 2], 16) - int(other[i:i + 2], 16)) for i in (1, 3, 5))

    def nearest(code):
        return code[0] if code[0] in (INK, SHADOW) else tones[min(tones, key=lambda tone: apart(tone, code[0]))]
    return re.sub('#[0-9A-F]{6}', nearest, body)


def number(value, digits=1):
    return f'{round(value, digits) + 0:.6g}'


def path(loops, closed=True, **attributes):
    drawn = ''.join('M' + 'L'.join(f'{number(p.real)} {number(p.imag)}' for p in loop) + 'Z' * closed for loop in loops)
    return f'<path d="{drawn}"' + ''.join(
        f' {name.replace("_", "-")}="{value if isinstance(value, str) else number(value, 2)}"'
        for name, value in attributes.items()) + '/>'


# ---------------------------------------------------------------- moving
# All of these take shapes, parts and lists of parts. Parts are lit after the move: the light stays above.

def moved(thing, move):
    if isinstance(thing, complex):
        return move(thing)
    if isinstance(thing, str):
        return moved(shape(thing), move)
    if isinstance(thing, Part):
        return Part(thing.paint, moved(thing.shapes, move), **thing.style)
    return [moved(inner, move) for inner in thing]


def turn(thing, degrees, x=64, y=64):
    """Turned clockwise about (x, y)."""
    centre = complex(x, y)
    return moved(thing, lambda point: centre + (point - centre) * cmath.rect(1, math.radians(degrees)))


def flip(thing, x=64):
    """Mirrored left to right."""
    return moved(thing, lambda point: 2 * x - point.conjugate())


def pair(part, x=64):
    """The part and its mirror image: horns, wings, shoulder plates."""
    return [part, flip(part, x)]


def around(part, count, x=64, y=64):
    """Copies of the part turned evenly about (x, y): blades, petals, spikes."""
    return [turn(part, 360 * i / count, x, y) for i in range(count)]


def place(thing, x, y, size, degrees=0):
    """Turned, scaled until its longer side measures `size`, and centred on (x, y)."""
    thing = turn(thing, degrees)
    left, top, right, bottom = box(thing)
    scale, centre = size / max(right - left, bottom - top), complex(left + right, top + bottom) / 2
    return moved(thing, lambda point: complex(x, y) + (point - centre) * scale)


def stretched(thing, frame):
    """What was drawn in the square 0..100, stretched over a frame (left, top, right, bottom)."""
    left, top, right, bottom = frame
    return moved(thing, lambda p: complex(left + p.real * (right - left) / 100, top + p.imag * (bottom - top) / 100))


def box(thing):
    """Left, top, right and bottom of a shape, a part or a list of parts."""
    def points(thing):
        if isinstance(thing, complex):
            return [thing]
        return [point for inner in (thing.shapes[:1] if isinstance(thing, Part) else thing) for point in points(inner)]
    x, y = zip(*((point.real, point.imag) for point in points(thing)))
    return min(x), min(y), max(x), max(y)


# ---------------------------------------------------------------- files

def icon(name, *parts, pen=6, fit=116):
    """Writes a square sprite. What you drew is centred and scaled until it fills the square, unless fit is 0."""
    picture(name, 128, 128, *(place(parts, 64, 64, fit) if fit else parts), pen=pen)


def picture(name, width, height, *parts, pen=6):
    """Writes a sprite of any size, drawn where its parts lie: event art, cards."""
    write(name, drawing(parts, pen), (0, 0, width, height))


def drawing(parts, pen):
    return parts.svg(pen) if isinstance(parts, Part) else '\n'.join(drawing(part, pen) for part in parts)


def write(name, body, frame, download=False):
    file = (DOWNLOADS if download and output == SPRITES else Path(output)) / f'{name}.svg'
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(document(sunlit(body) if name.startswith(('fighters/', 'worn/')) else body, frame))
    print(file)


def document(body, frame):
    return f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{" ".join(map(number, frame))}">\n{body}\n</svg>\n'


def locate(name):
    for folder in (output, SPRITES, DOWNLOADS):
        if (Path(folder) / name).exists():
            return Path(folder) / name
    raise FileNotFoundError(f'There is no sprite {name}')


def read(file):
    """The frame (x, y, width, height) and the body of an SVG file; its gradients get names of their own."""
    head, body = re.fullmatch(r'<svg[^>]*viewBox="([^"]+)"[^>]*>\s*(.*?)\s*</svg>\s*', file.read_text(), re.S).groups()
    return [float(side) for side in head.split()], re.sub(r'(id="|url\(#)', rf'\g<1>{file.stem}_', body)


def existing(name):
    """The frame and the body of a sprite, or of a fighter in its rest pose."""
    try:
        return read(locate(f'{name}.svg'))
    except FileNotFoundError:
        if not name.startswith('fighters/'):
            raise
        return assembled(name.removeprefix('fighters/'))


# ---------------------------------------------------------------- families
# Each returns parts for icon(). Put more parts behind or in front of them.

def gem(x, y, radius, colours, sides=6, turn=0):
    """A cut stone."""
    return fold(ngon(x, y, radius, sides, turn), colours, depth=.6, outline=5, shine=True)


def token(colours, symbol, sides=6):
    """Tokens and talents: the frame says the kind, the symbol which one."""
    return [fold(ngon(64, 64, 58, sides, 180 / sides if sides % 4 == 0 else 0), colours, depth=.28, top='deep'),
            flat(place(symbol, 64, 64, 54), 'canvas+')]


def emblem(form, colours, pattern, symbol, symbol_colours='canvas'):
    """A clan's emblem: emblem('shield', 'sky', 'canvas: chevron', 'anchor')."""
    return [fold(place(form, 64, 64, 116), colours, pattern),
            fold(place(symbol, 64, 62, 62), symbol_colours, outline=4)]


def banner(cloth, colours, *marks, pole='wood', tip='spark'):
    """A banner. The cloth is square, swallow, tongue, pennant or a shape of your own, to the right of x = 18."""
    return [fold(band('18 12  18 122', 12), pole, outline=5),
            fold(cloth, colours, 'shade: drape', 'light: 0 0  128 0  128 27  0 27', *marks, depth=0),
            fold(kite(18, 12, 12), tip, outline=5)]


def glove(colours, cuff='canvas', *marks):
    return [fold('50 8  88 10  110 30  112 62  98 84  52 84  44 62  42 24', colours, *marks, shine=True),
            fold('44 34  28 34  14 48  18 66  40 80  58 72  56 52', colours),
            fold('46 84  102 84  106 118  42 118', cuff)]


def chest(body, trim, stone, lid=42):
    """A closed chest: the ramps of its body, its bands and its stone, and how high the lid is."""
    top = 60 - lid
    return [fold('14 58  114 58  108 118  20 118', body),
            fold(f'22 {top + 8}  34 {top}  94 {top}  106 {top + 8}  120 60  8 60', body),
            pair(fold(f'29 {top}  43 {top}  40 60  39 118  27 118  26 60', trim, outline=4)),
            fold('46 46  82 46  82 72  64 88  46 72', trim, outline=5), gem(64, 62, 11, stone)]


# ---------------------------------------------------------------- fighters

class Eyes(list):
    """The parts of a head that blink and wince."""


class Extra:
    """A part that the body doesn't have: it turns about its pivot and moves with `on`, behind the body or before it.

    A hidden one is seen only while a clip shows it.
    """

    def __init__(self, parts, pivot, on='torso', front=False, hidden=False):
        self.parts, self.front = parts, front
        self.plan = dict(pivot=list(pivot), parent=on) | (dict(hidden=True) if hidden else {})


def fighter(name, body, dyes={}, **parts):
    """Writes the pictures of a fighter: an existing one (`body`) with other ramps and some of its parts replaced.

    Parts go by their file's name: head, torso, arm, glove, leg, foot, scarf. Each is a list of parts, drawn in
    the space of 512 x 560 in which all fighters stand facing right, or None to leave it out.
    A name that the body doesn't have (wings, tail) is an Extra; a plain list hangs behind the torso.
    """
    plan = assembly(body)
    if 'head' in parts:
        parts['eyes'] = [part for part in parts['head'] if isinstance(part, Eyes)]
        parts['head'] = [part for part in parts['head'] if not isinstance(part, Eyes)]
        left, top, right, bottom = box(parts['eyes'])
        joint(plan, 'eyes')['pivot'] = [round(left + right) // 2, round(top + bottom) // 2]
    for file in [file for file in parts if all(part['file'] != file for part in plan)]:
        extra = parts[file] if isinstance(parts[file], Extra) else Extra(parts[file], joint(plan, 'torso')['pivot'])
        plan.insert(len(plan) if extra.front else 0, dict(part=file, file=file, **extra.plan))
        parts[file] = extra.parts

    plan = [part for part in plan if parts.get(part['file'], body) is not None]
    for file in dict.fromkeys(part['file'] for part in plan):
        if file in parts:
            cutout(f'fighters/{name}/{file}', parts[file])
        else:
            frame, drawn = existing(f'fighters/{body}/{file}')
            write(f'fighters/{name}/{file}', recoloured(drawn, dyes), frame, download=True)
    (ASSEMBLIES / f'{name}.json').write_text('[\n' + ',\n'.join('  ' + json.dumps(part) for part in plan) + '\n]\n')


def cutout(name, parts, download=True):
    """Writes a piece of a fighter, or of what he wears, in a frame just as large as it needs."""
    left, top, right, bottom = (round(side) for side in box(parts))
    write(name, drawing(parts, pen=9), (left - 10, top - 10, right - left + 20, bottom - top + 20), download)


CONTOURS = {'9': '11', '7.5': '5.5', '7.2': '5.4', '7': '5.4', '6': '4.6'}      # what was drawn -> what fighters have


def sunlit(body):
    """Gives the parts of fighters a strong contour, fine lines inside it, and a bright rim where the sun reaches them.

    They look towards the sun, which stands between them. What has its rim already stays as it is."""
    if SUNLIGHT in body:
        return body
    lines = []
    for drawn in re.split(r'(?<=/>)\s*', body):
        outline = re.fullmatch(r'<path d="([-MLZ\d. ]+Z)" fill="none" stroke="#10222D" stroke-width="([\d.]+)"(.*)', drawn)
        if outline and outline[2] in CONTOURS:
            if outline[2] == '9':
                loops = [[complex(*map(float, point.split())) for point in loop.strip('MZ ').split('L')] for loop in outline[1].split('Z') if loop]
                if rims := [rim for loop in loops for rim in lit_edges(loop)]:
                    lines.append(path(rims, fill=SUNLIGHT, opacity=.9))
            drawn = drawn.replace(f'stroke-width="{outline[2]}"', f'stroke-width="{CONTOURS[outline[2]]}"')
        lines.append(drawn)
    return '\n'.join(lines)


def lit_edges(loop, sun=cmath.rect(1, math.radians(-28)), contour=4):
    """Strips inside the edges of a loop that look towards the sun. Their ends are pointed."""
    size = abs(area(loop)) ** .5
    if size < 34:
        return []
    width, way = min(9, 3 + size / 22), 1 if area(loop) > 0 else -1
    inwards = [way * 1j * (b - a) / (abs(b - a) or 1) for a, b in edges(loop)]      # of the edge that begins at each corner
    lit = [dot(-normal, sun) > .42 for normal in inwards]
    if all(lit) or not any(lit):
        return []

    def inset(i, depth):
        before, after = inwards[(i - 1) % len(loop)], inwards[i % len(loop)]
        return loop[i % len(loop)] + depth * (before + after) / max(1 + dot(before, after), .5)

    strips = []
    for first in (i for i in range(len(loop)) if lit[i] and not lit[i - 1]):
        last = first
        while lit[(last + 1) % len(loop)]:
            last += 1
        corners = [loop[i % len(loop)] for i in range(first, last + 2)]
        if sum(abs(b - a) for a, b in zip(corners, corners[1:])) < 18:
            continue
        outside = [inset(i, contour) for i in range(first, last + 2)]
        inside = [inset(i, contour + width) for i in range(first + 1, last + 1)]
        start = outside[0] + (outside[1] - outside[0]) * .3 + inwards[first % len(loop)] * width
        end = outside[-1] + (outside[-2] - outside[-1]) * .3 + inwards[last % len(loop)] * width
        strips.append(outside + [end] + inside[::-1] + [start])
    return strips


def assembly(name):
    """The parts of a fighter, from back to front."""
    return json.loads((ASSEMBLIES / f'{name}.json').read_text())


def joint(plan, name):
    return next(part for part in plan if part['part'] == name)


def assembled(name):
    """The frame and the body of a fighter in its rest pose."""
    body, corners = [], []
    for part in (part for part in assembly(name) if not part.get('hidden')):
        (x, y, width, height), drawn = existing(f'fighters/{name}/{part["file"]}')
        (dx, dy), (px, py) = part.get('move', (0, 0)), part['pivot']
        if 'tint' in part:
            drawn = re.sub('#[0-9A-F]{6}', lambda code: tinted(code[0], part['tint']), drawn)
        body.append(f'<g transform="translate({dx} {dy}) rotate({part.get("rotate", 0)} {px} {py})">\n{drawn}\n</g>')
        corners += [complex(x + dx, y + dy), complex(x + dx + width, y + dy + height)]
    left, top, right, bottom = box(corners)
    return (left, top, right - left, bottom - top), '\n'.join(body)


def tinted(code, tint):
    return '#' + ''.join(f'{int(code[i:i + 2], 16) * int(tint[i:i + 2], 16) // 255:02X}' for i in (1, 3, 5))


def eyes(x, y, size=1, iris=None):
    """A fighter's eyes, looking right: round and friendly, or with a ramp as iris those of an enemy."""
    def spot(x, y, width, height):
        return [complex(x + width * point.real, y + height * point.imag) for point in ngon(0, 0, 1, 12)[0]]
    if iris:
        looks = [flat('-80 -18  -10 0  -20 24  -62 16 / 68 -22  14 0  20 22  60 10', 'ink'),
                 flat('-64 -6  -22 4  -28 14  -56 10 / 60 -10  24 4  28 13  54 6', iris),
                 line('-86 -30  -6 -8  10 -4  62 -32', 'ink', 8.5)]
    else:
        looks = [flat([spot(-26, 0, 13, 21), spot(26, 0, 11, 20)], 'ink'),
                 flat([spot(-22, -10, 5.5, 5.5), spot(29, -10, 5, 5)], 'white')]
    return Eyes(moved(looks, lambda point: point * size + complex(x, y)))


# ---------------------------------------------------------------- battle backgrounds

SUNLIGHT = '#FFF1BE'


def dimmed(code, light):
    """Darker, but no greyer."""
    hue, rich, value = colorsys.rgb_to_hsv(*(int(code[i:i + 2], 16) / 255 for i in (1, 3, 5)))
    return '#' + ''.join(f'{round(255 * part):02X}' for part in colorsys.hsv_to_rgb(hue, min(rich * 1.4, .85), value * light))


def backdrop(name, sky, far, mid, floor, near=(), ropes=('canvas', 'ember')):
    """Writes the three layers of a battle background, 1280 x 840, with the fighters' feet at y = 690.

    Sky: its colours from the top to the horizon. Far, mid and near: lists of parts; they lose their outlines,
    and the further away they stand, the more they take on the colour of the horizon. All of it is `dimmed`, so that
    the fighters stand out; only the sun, which stands between them, keeps its light.
    Floor: the ramp of the ground. The ring with its posts and ropes is always there.
    """
    sky = [dimmed('#' + code, .85) for code in sky.split()]
    stops = ''.join(f'<stop offset="{number(100 * i / (len(sky) - 1))}%" stop-color="{code}"/>'
                    for i, code in enumerate(sky))
    heaven = (f'<linearGradient id="sky" x1="0%" y1="0%" x2="0%" y2="80%">{stops}</linearGradient>\n'
              '<path d="M0 0H1280V840H0Z" fill="url(#sky)"/>\n')
    layers = {'far': (far, .5), 'mid': (mid, .3), 'near': ([boxing_ring(floor, ropes), near], .1)}
    for layer, (parts, haze) in layers.items():
        drawn = re.sub('#[0-9A-F]{6}', lambda code: code[0] if code[0] == SUNLIGHT else
                       mix(dimmed(code[0], {'far': .86, 'mid': .8, 'near': .92}[layer]), sky[-2], haze), drawing(parts, pen=0))
        top = 0 if layer == 'far' else max(0, int(box(parts)[1]) - 8)       # empty sky would only cost time to draw
        write(f'backgrounds/{name}_{layer}', (heaven if layer == 'far' else '') + drawn, (0, top, 1280, 840 - top))


# The light that falls between the fighters, up to their feet.
SUNNY_FLOOR = [flat([[complex(620 + width * p.real, 722 + height * p.imag) for p in ngon(0, 0, 1, 16)[0]]], SUNLIGHT, .16)
               for width, height in ((470, 40), (330, 27))]


def boxing_ring(floor, ropes):
    parts = []
    for y, name in zip((540, 606), ropes):
        for start, end, sag in ((-10, 110, 8), (110, 1170, 28), (1170, 1290, 8)):
            hanging = [complex(start + (end - start) * i / 12, y + sag * i * (12 - i) / 36) for i in range(13)]
            parts.append(line(hanging, name, 11))
    parts += [fold('0 700  110 676  1170 676  1280 700  1280 840  0 840', soft(floor, .6, '-'),
                   'light: 110 670  420 670  330 744  0 760  0 690 / 760 670  1000 670  1060 744  700 756',
                   'shade: 700 756  1060 744  1140 850  660 850 / 1170 670  1290 690  1290 770  1060 744  1000 670',
                   depth=0),
              flat('110 676  1170 676  1280 700  1280 710  1168 686  112 686  0 710  0 700', floor + '+', .6), SUNNY_FLOOR]
    for x in (110, 1170):
        cap = f'{x - 24} 484  {x} 464  {x + 24} 484  {x + 24} 506  {x - 24} 506'
        parts += [fold(plate(x - 16, 500, 32, 222), 'wood', 'shade: right', depth=0),
                  fold(cap, 'spark', 'shade: right', depth=0)]
    return parts


def land(skyline, colours, bottom=840, depth=.5):
    """Mountains, dunes, roofs: everything below a line from left to right."""
    top = shape(skyline)[0]
    return fold([top + [complex(top[-1].real, bottom), complex(top[0].real, bottom)]], colours, depth=depth)


def sun(x, y, radius, name='canvas+'):
    return [flat(ngon(x, y, radius * grown, 12, 15), name, opacity)
            for grown, opacity in ((1.7, .2), (1.3, .35), (1, 1))]


# ---------------------------------------------------------------- folding
# A silhouette is covered by a roof: every edge rises inwards at the same slope, until the slopes meet
# or reach the flat top. The fold lines of that roof cut the silhouette into facets.

VIEW = -.1 + .3j        # we look from slightly above: a raised point moves by this much of its height


def dot(a, b):
    return (a.conjugate() * b).real


def cross(a, b):
    return (a.conjugate() * b).imag


def edges(loop):
    return list(zip(loop, loop[1:] + loop[:1]))


def area(loop):
    return sum(cross(a, b) for a, b in edges(loop)) / 2


def inside(point, loops):
    crossings = 0
    for a, b in (edge for loop in loops for edge in edges(loop)):
        if (a.imag > point.imag) != (b.imag > point.imag):
            crossings += point.real < a.real + (b - a).real * (point - a).imag / (b - a).imag
    return crossings % 2 == 1


def heart(loop):
    """A point well inside the loop: the middle of the widest of a few level cuts."""
    top, bottom = min(p.imag for p in loop), max(p.imag for p in loop)
    widest, middle = -1, loop[0]
    for share in (.5, .31, .71, .13, .89):
        y = top + (bottom - top) * share
        cuts = sorted(a.real + (b - a).real * (y - a.imag) / (b - a).imag
                      for a, b in edges(loop) if (a.imag > y) != (b.imag > y))
        for left, right in zip(cuts[::2], cuts[1::2]):
            if right - left > widest:
                widest, middle = right - left, complex((left + right) / 2, y)
    return middle


def touches(point, lines):
    return any(abs(cross(b - a, point - a)) < .2 * abs(b - a) and -.01 < dot(b - a, point - a) / abs(b - a) ** 2 < 1.01
               for a, b in lines)


def facets(loops, folds, depth, top):
    """The facets of a silhouette, as (step, loop), along the given fold lines or those of the roof."""
    rim = [edge for loop in loops for edge in edges(loop)]
    size, length = sum(map(area, loops)), sum(abs(b - a) for a, b in rim)
    height = size / length * (2 * depth if len(loops) == 1 else min(.95, 1.6 * depth))
    lines = [step for crease in folds for step in zip(crease, crease[1:])] or (roof(loops, height) if depth else [])
    found = []
    for cell in cells(rim + lines):
        if inside(heart(cell), loops):
            facing = sum((b - a) / 1j for a, b in edges(cell) if touches((a + b) / 2, rim))
            found.append((step_towards(facing) if abs(facing) > 2 else top, cell))
    return found if folds else smooth(found, rim, min(.02 * size, .4 * height ** 2))


def step_towards(direction):
    """The ramp's step for a facet that faces this way: up is light, left base, right shade, down deep."""
    clockwise = math.degrees(cmath.phase(direction * 1j)) % 360
    return next(step for limit, step in ((48, 'light'), (135, 'shade'), (225, 'deep'), (308, 'base'), (360, 'light'))
                if clockwise <= limit)


class Corner:
    """A corner of the outline that walks inwards between the edges `before` and `after` it."""

    def __init__(self, at, before, after, slopes, height, start=None):
        self.at, self.before, self.after = at, before, after
        self.start = (at if start is None else start, height)
        a, b = slopes[before], slopes[after]
        self.speed = (a + b) / max(1e-9, 1 + dot(a, b))     # both edges move inwards by 1 while it moves by this
        self.hollow = cross(a, b) < 0


def roof(loops, top):
    """The fold lines of the roof, as pairs of points: the paths of its corners, all walking inwards at once."""
    slopes, fronts, lines, height = [], [], [], 0       # slopes: the inward direction of every edge
    for loop in loops:
        # a hair of disorder keeps symmetric outlines from meeting in many places at once
        rough, first, count = [p + cmath.rect(.01, 2.4 * i) for i, p in enumerate(loop)], len(slopes), len(loop)
        slopes += [(b - a) / abs(b - a) * 1j for a, b in edges(rough)]
        fronts.append([Corner(rough[i], first + (i - 1) % count, first + i, slopes, 0, loop[i]) for i in range(count)])

    def draw(*ends):
        lines.append(tuple(point + up * VIEW for point, up in ends))

    while fronts:
        wait, event = top - height, None
        for front in fronts:
            for i in range(len(front)):
                for moment, struck in meetings(front, i, slopes):
                    if moment < wait:
                        wait, event = moment, (front, i, struck)
        height += wait
        for corner in (corner for front in fronts for corner in front):
            corner.at += corner.speed * wait
        if event is None:               # the flat top is reached
            for corner, following in (side for front in fronts for side in edges(front)):
                draw(corner.start, (corner.at, height))
                draw((corner.at, height), (following.at, height))
            break
        front, i, struck = event
        fronts.remove(front)
        corner, others = front[i], front[i + 1:] + front[:i]
        draw(corner.start, (corner.at, height))
        if struck is None:              # an edge has shrunk to nothing: its two corners become one
            draw(others[0].start, (corner.at, height))
            rest = [others[1:] + [Corner(corner.at, corner.before, others[0].after, slopes, height)]]
        else:                           # a hollow corner has run into a far edge: the front falls in two
            cut = others.index(struck) + 1
            rest = [others[:cut] + [Corner(corner.at, struck.after, corner.after, slopes, height)],
                    others[cut:] + [Corner(corner.at, corner.before, struck.after, slopes, height)]]
        for front in rest:
            if len(front) > 2:
                fronts.append(front)
            else:                       # only a ridge is left
                for corner in front:
                    draw(corner.start, (corner.at, height))
                draw((front[0].at, height), (front[-1].at, height))
    return lines


def meetings(front, i, slopes):
    """When corner i meets the next one (None), and when it runs into a far edge (the corner that begins it)."""
    corner, following = front[i], front[(i + 1) % len(front)]
    along = slopes[corner.after] / 1j
    closing = dot(corner.speed - following.speed, along)
    if closing > 1e-9:
        yield max(0, dot(following.at - corner.at, along) / closing), None
    for start, end in edges(front) if corner.hollow else ():
        slope = slopes[start.after]
        closing, distance = 1 - dot(corner.speed, slope), dot(corner.at - start.at, slope)
        if start.after not in (corner.before, corner.after) and closing > 1e-9 and distance > -1e-6:
            moment = distance / closing
            a, b, hit = (dot(c.at + c.speed * moment, slope / 1j) for c in (start, end, corner))
            if a <= hit <= b:
                yield moment, start


def cells(lines):
    """The faces of the net that these lines draw, as loops. Loose ends are dropped."""
    grid = lambda point: complex(round(point.real, 1), round(point.imag, 1))
    lines = [(a, b) for a, b in ((grid(a), grid(b)) for a, b in lines) if a != b]
    stops = [{0: a, 1: b} for a, b in lines]            # the points on every line, by their share of its length
    for i, (a, b) in enumerate(lines):
        for j, (c, d) in enumerate(lines):
            for end in (c, d):
                share = dot(b - a, end - a) / abs(b - a) ** 2
                if 0 < share < 1 and abs(a + (b - a) * share - end) < .15:
                    stops[i][share] = end
            turning = cross(b - a, d - c)
            if j > i and abs(turning) > 1e-9:
                s, t = cross(c - a, d - c) / turning, cross(c - a, b - a) / turning
                point = grid(a + (b - a) * s)
                if 0 < s < 1 and 0 < t < 1 and min(abs(point - end) for end in (a, b, c, d)) > .15:
                    stops[i][s] = stops[j][t] = point
    net = {}
    for stop in stops:
        points = [stop[share] for share in sorted(stop)]
        for a, b in zip(points, points[1:]):
            if a != b:
                net.setdefault(a, set()).add(b)
                net.setdefault(b, set()).add(a)
    while loose := [point for point in net if len(net[point]) < 2]:
        for point in loose:
            for other in net.pop(point):
                net.get(other, set()).discard(point)
    follow = {}                                         # at every point, go on along the neighbouring line
    for point, others in net.items():
        others = sorted(others, key=lambda other: cmath.phase(other - point))
        follow.update({(other, point): (point, others[i - 1]) for i, other in enumerate(others)})
    faces = []
    while follow:
        step, face = next(iter(follow)), []
        while step in follow:
            face.append(step[0])
            step = follow.pop(step)
        if area(face) > .5:
            faces.append(face)
    return faces


def smooth(found, rim, slack):
    """Joins neighbouring facets of the same step and straightens the fold lines between the others."""
    side = {edge: step for step, loop in found for edge in edges(loop)}     # the step on one side of every edge
    net = {}                                                                # the edges between two different steps
    for (a, b), step in side.items():
        if side.get((b, a)) != step:
            net.setdefault(a, set()).add(b)
            net.setdefault(b, set()).add(a)
    bend = lambda point: abs(area([point, *net[point]]))
    free = {point for point in net if len(net[point]) == 2 and not touches(point, rim)}
    while free and bend(point := min(free, key=bend)) < slack:
        free.remove(point)
        a, b = net[point]
        if b not in net[a]:
            del net[point]
            for one, other in ((a, b), (b, a)):
                net[one] = net[one] - {point} | {other}
                side[one, other] = side.get((one, point))
    joined = cells([(a, b) for a in net for b in net[a]])
    return [(next(filter(None, map(side.get, edges(loop))), 'base'), loop) for loop in joined]


def dyed(found, loops, marks, colours):
    """The facets as (ramp, step, loop), cut along the areas that have a ramp or a step of their own."""
    if not marks:
        return [(colours, step, loop) for step, loop in found]
    drawn, result = loops + [loop for _, loop in found] + [loop for _, patch in marks for loop in patch], []
    for cell in cells([edge for loop in drawn for edge in edges(loop)]):
        middle = heart(cell)
        if inside(middle, loops):
            dye, step = colours, next((step for step, loop in found if inside(middle, [loop])), 'base')
            for label, patch in marks:
                if inside(middle, patch):
                    dye, step = (dye, label) if label in STEPS else (label, step)
            result.append((dye, step, cell))
    return result


# ---------------------------------------------------------------- ready-made shapes

SHAPES.update({name: shape(drawn) for name, drawn in {
    # symbols
    'anchor':  '| 64 6  78 10  82 24  72 36  72 44  92 44  92 56  72 56  72 98  90 92  100 80  90 74  112 58'
               '  118 88  108 84  98 106  80 116  64 124 / 64 16  56 22  64 28  72 22',
    'arrow':   '| 64 6  118 60  90 60  90 120',
    'bolt':    '56 6  104 6  84 44  114 44  42 122  56 76  16 76',
    'claw':    '30 6  48 44  44 88  24 122  32 84  32 44 / 66 6  84 44  80 88  60 122  68 84  68 44 / 102 6'
               '  120 44  116 88  96 122  104 84  104 44',
    'cog':     cog(64, 64, 58, 42),
    'crown':   '12 36  38 58  64 18  90 58  116 36  106 108  22 108',
    'crystal': '62 6  88 32  90 52  106 42  120 64  108 106  84 120  44 120  20 106  8 68  20 52  38 62  40 30',
    'drop':    '| 64 4  90 44  106 78  98 106  76 122',
    'feather': '112 8  118 32  106 58  90 66  94 74  72 88  76 94  48 102  20 122  10 114  30 88  28 62  42 68'
               '  44 44  58 52  66 28  88 14',
    'fish':    '6 66  28 40  60 30  88 46  120 26  112 64  120 102  88 84  60 100  28 92',
    'fist':    '50 6  90 8  114 30  114 62  98 84  62 84  66 64  60 46  46 36  42 22 / 36 38  18 40  8 56  14 74'
               '  36 84  52 74  50 52 / 46 94  104 94  106 122  44 122',
    'flame':   '70 8  90 40  104 32  116 78  98 110  64 120  30 110  12 78  24 38  42 54',
    'gull':    '2 66  20 36  46 30  62 50  66 50  82 30  108 36  126 66  104 50  86 52  74 78  64 92  54 78  42 52'
               '  24 50',
    'gust':    band('8 46  80 46  96 34  90 16  72 18', 15) + band('8 72  104 72  118 86  108 106  90 102', 15)
               + band('20 98  62 98', 15),
    'heart':   '| 64 28  74 16  94 14  114 30  118 54  106 76  64 118',
    'kite':    kite(64, 64, 60),
    'leaf':    '110 10  118 50  102 88  70 108  42 104  20 122  8 112  26 92  20 62  38 32  72 16',
    'moon':    '80 6  48 12  24 36  18 68  30 100  58 120  90 118  112 98  84 96  64 80  56 56  62 28',
    'paw':     ngon(22, 58, 15, 6) + ngon(48, 30, 16, 6) + ngon(80, 30, 16, 6) + ngon(106, 58, 15, 6)
               + shape('| 64 54  84 66  100 96  88 116  64 108'),
    'pincer':  '40 92  14 66  18 30  44 6  62 4  50 30  56 50  70 54  80 34  82 8  108 28  116 62  96 92',
    'plus':    '| 82 12  82 46  116 46  116 82  82 82  82 116',
    'sail':    '58 6  58 78  16 78 / 70 22  112 78  70 78 / 8 90  120 90  100 120  28 120',
    'shield':  '| 64 8  114 18  112 70  94 100  64 120',
    'star':    star(64, 68, 62, 28),
    'sun':     star(64, 64, 60, 40, 8),
    'sword':   '| 64 4  78 22  76 76  98 72  98 86  74 92  74 108  80 116  64 124',
    'tower':   '| 76 22  76 10  88 10  88 22  100 22  100 10  112 10  112 46  98 58  102 120',
    'wave':    '4 112  6 76  20 46  48 26  82 24  108 42  118 70  100 58  82 56  70 68  72 84  86 94  124 92'
               '  124 112',
    'wing':    '8 18  124 10  104 38  76 44  108 50  88 74  62 72  86 82  66 102  36 96  14 74  4 44',
    'cloud':   '0 40  34 14  70 20  104 -10  158 -4  184 22  232 26  262 50  200 62  60 62',
    'bell':     '| 72 6  76 18  96 32  100 74  116 98  116 106 / | 80 112  72 124',
    'bounce':   band('12 22  50 92  84 56', 20) + shape('66 38  122 14  108 74'),
    'burst':    star(64, 64, 60, 36, 10),
    'clock':    ngon(64, 64, 58, 10) + [ngon(64, 64, 42, 10)[0][::-1]] + band('64 32  64 66  86 80', 13),
    'coin':     ngon(64, 64, 58, 8, 22.5) + shape('64 34  42 60  64 94  86 60'),
    'crate':    '10 10  118 10  118 118  10 118 / 26 42  26 102  86 102 / 42 26  102 86  102 26',
    'gear':     cog(64, 64, 58, 42) + [ngon(64, 64, 20, 8, 22.5)[0][::-1]],
    'gem':      '| 94 18  122 50  64 118',
    'hammer':   turn('14 10  114 10  114 54  78 54  78 126  50 126  50 54  14 54', 35),
    'hand':     '44 6  60 6  66 16  66 50  82 48  98 54  114 62  116 90  104 122  56 122  34 96  16 72  24 62  42 74',
    'hourglass': '| 102 8  102 26  74 64  102 102  102 120',
    'house':    '| 64 6  122 62  106 62  106 120 / 52 76  52 102  76 102  76 76',
    'key':      '46 8  82 8  98 24  98 48  82 62  74 64  74 78  96 78  96 92  74 92  74 104  92 104  92 118  74 118'
                '  74 124  54 124  54 64  46 62  30 48  30 24 / 56 24  50 35  56 46  72 46  78 35  72 24',
    'miner':    '10 62  20 36  46 20  82 20  108 36  118 62 / 4 72  124 72  124 90  4 90'
                '/ 50 96  78 96  70 118  58 118',
    'mill':     [loop for blade in around('58 58  54 2  92 2  82 44', 4) for loop in blade],
    'pepper':   '92 4  102 12  88 24  104 36  106 60  92 88  62 110  18 122  44 96  52 66  54 40  74 26',
    'pick':     turn(band('8 54  38 26  90 26  120 54', 16) + band('64 24  64 124', 18), 35),
    'question': band('34 44  40 22  62 12  86 20  94 42  82 58  64 68  64 88', 21) + ngon(64, 112, 13, 8, 22.5),
    'tail':     band('64 4  48 30  80 56  48 82  76 108', 14),
    'whirl':    band('66 66  80 58  82 78  62 88  40 74  42 44  70 26  100 40  110 74  94 106', 10, 22),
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

# Areas of a silhouette, in percent of its box.
PATTERNS.update({name: shape(drawn) for name, drawn in {
    'left':    '-5 -5  50 -5  50 105  -5 105',
    'right':   '50 -5  105 -5  105 105  50 105',
    'top':     '-5 -5  105 -5  105 24  -5 24',
    'bottom':  '-5 76  105 76  105 105  -5 105',
    'drape':   '24 -5  40 -5  50 105  26 105 / 68 -5  105 -5  105 105  74 105',
    'visor':   '18 44  50 52  82 44  80 66  60 72  58 104  42 104  40 72  20 66',
    'stripe':  '36 -5  64 -5  64 105  36 105',
    'bars':    '14 -5  32 -5  32 105  14 105 / 50 -5  68 -5  68 105  50 105 / 86 -5  105 -5  105 105  86 105',
    'hoops':   '-5 18  105 18  105 38  -5 38 / -5 58  105 58  105 78  -5 78',
    'sash':    '-5 -5  18 -5  105 76  105 105  82 105  -5 24',
    'chevron': '-5 62  50 22  105 62  105 92  50 52  -5 92',
    'cross':   '38 -5  62 -5  62 38  105 38  105 62  62 62  62 105  38 105  38 62  -5 62  -5 38  38 38',
    'quarters': '-5 -5  50 -5  50 50  -5 50 / 50 50  105 50  105 105  50 105',
    'waves':   '-5 72  12 56  31 72  50 56  69 72  88 56  105 72  105 105  -5 105',
    'rays':    '50 50  -9 28  -9 -9  28 -9 / 50 50  72 -9  109 -9  109 28 / 50 50  109 72  109 109  72 109 / 50 50'
               '  28 109  -9 109  -9 72',
}.items()})
