"""Functions that draw places under an open sky: air, water, bunting, lanterns and clouds.

They are for large pictures behind the interface, which are 1080 pixels wide. As everywhere in the
kit, y points down, and a complex number x + y*1j is a point. Most functions return parts for
kit.py.
"""
from kit import *
from scenery import sagging


# ---------------------------------------------------------------- layers
# `background` puts a picture together from layers. A layer is a list of parts, or the SVG text that
# `sky` returns.

def background(name, height, *layers):
    """Writes the sprite backgrounds/`name` from these layers, from back to front."""
    body = ''
    for layer in layers:
        is_svg = isinstance(layer, str)
        body += layer if is_svg else drawing(layer, pen=0) + '\n'
    write(f'backgrounds/{name}', body, (0, 0, 1080, height))


def sky(height, stops):
    """Returns a sky as SVG text. A stop is (percent, colour): [(0, '10344A'), (100, 'FFB98A')]."""
    steps = ''
    for percent, code in stops:
        steps += f'<stop offset="{percent}%" stop-color="#{code}"/>'
    return (f'<linearGradient id="sky" x1="0%" y1="0%" x2="0%" y2="100%">{steps}</linearGradient>\n'
            f'<path d="M0 0H1080V{height}H0Z" fill="url(#sky)"/>\n')


# ---------------------------------------------------------------- sky and sea

def stars(*spots):
    """Returns a star for each spot (x, y, size)."""
    return [flat(kite(x, y, size), 'canvas+', .55) for x, y, size in spots]


def cloud(x, y, size, colours):
    return fold(place('cloud', x, y, size), colours)


def long_cloud(x, y, width, colours):
    """Returns a long evening cloud. Its colours are the light on top, the base and the shade."""
    light, base, shade = colours
    parts = [
        flat('0 40  34 14  70 20  104 -10  158 -4  184 22  232 26  262 50  200 62  60 62', base),
        flat('34 14  70 20  104 -10  158 -4  184 22  120 26  60 36', light),
        flat('0 40  120 44  262 50  200 62  60 62', shade)]
    return moved(parts, lambda point: complex(x, y) + point * width / 262)


def swell(y, name, bottom, step=120, rise=16, shift=0, crest=None):
    """Returns the sea from a line of waves down to `bottom`.

    `step` is half the distance between two waves, and `rise` their height. `crest` is the colour of
    the light on the waves, if there is any.
    """
    surface = []
    for i, x in enumerate(range(-shift, 1300, step)):
        trough = rise if i % 2 else 0
        surface.append(complex(x, y + trough))
    lower_corners = [complex(1300, bottom), complex(-shift, bottom)]
    if not crest:
        return flat(surface + lower_corners, name)

    # The water begins a little lower, so that a strip of the light stays above it.
    lowered_surface = [point + 7j for point in surface]
    return [flat(surface + lower_corners, crest), flat(lowered_surface + lower_corners, name)]


def glitter(x, y, widths, name, gap=26, opacity=.5):
    """Returns light on water: narrow diamonds below each other, as wide as `widths` says."""
    parts = []
    for i, width in enumerate(widths):
        middle = x + (-18, 22, -6)[i % 3]       # not exactly below each other
        height = y + i * gap
        diamond = (f'{middle - width} {height}  {middle} {height - 5}  '
                   f'{middle + width} {height}  {middle} {height + 5}')
        parts.append(flat(diamond, name, opacity))
    return parts


# ---------------------------------------------------------------- things

def flying_kite(x, y, size, colours, lean=0, outline=0):
    """Returns a kite with a tail, turned by `lean` degrees."""
    bends = (0, 1), (-.4, 1.5), (.2, 1.9), (-.5, 2.5)
    tail = [complex(x + size * a, y + size * b) for a, b in bends]
    sail = fold(kite(x, y, size), colours, depth=1, outline=outline)
    return turn([line(tail, colours, 3), sail], lean, x, y)


def bunting(a, b, sag, count, ramps, size=40, outline=0):
    """Returns a rope from point a to point b, with pennants that hang down by `size`.

    They are folded, and can have outlines. Those of `bunting` in scenery.py are flat.
    """
    knots = sagging(a, b, sag, count)
    flags = []
    for i, (knot, next_knot) in enumerate(zip(knots, knots[1:])):
        left = knot + (next_knot - knot) * .12
        right = next_knot - (next_knot - knot) * .12
        tip = (knot + next_knot) / 2 + size * 1j
        colours = ramps[i % len(ramps)]
        flags.append(fold([[left, right, tip]], colours, 'shade: right', depth=0, outline=outline))
    return [flags, line(knots, 'ink' if outline else 'canvas-', 4)]


def lantern(x, y, size=1, colours='spark'):
    """Returns a lantern that hangs from (x, y)."""
    parts = [
        # Two rings of light.
        flat(ngon(0, 30, 46, 12, 15), 'ember+', .16),
        flat(ngon(0, 30, 34, 12, 15), 'spark', .24),
        # The paper, and the iron above and below it.
        fold('-12 8  12 8  20 22  16 50  -16 50  -20 22', colours, top='light', outline=4),
        fold(plate(-11, 0, 22, 10, 2), 'iron', outline=4, depth=0),
        fold(plate(-11, 48, 22, 8, 2), 'iron', outline=4, depth=0)]
    return moved(parts, lambda point: point * size + complex(x, y))


def crew_member(x, y, size, coat, hat, wave=0):
    """Returns somebody of a crew, who looks over a wall or a rail at (x, y).

    `wave` is 1 if the right arm is raised, -1 if it is the left one, and 0 for neither.
    """
    pen = 4.5 * size        # `moved` scales shapes, but no outlines
    raised_arm = []
    if wave:
        arm = f'{16 * wave} -26  {46 * wave} -74'
        glove = ngon(48 * wave, -82, 15, 8, 22.5)
        raised_arm = [line(arm, 'ink', 20 * size), line(arm, coat, 11 * size),
                      fold(glove, 'ember', depth=.4, outline=pen)]
    parts = raised_arm + [
        # the coat, the head, the eyes, the smile and the hat
        fold(plate(-25, -40, 50, 80, 12), coat, 'shade: right', depth=0, outline=pen),
        fold(ngon(0, -60, 27, 8, 22.5), 'skin', 'shade: right', depth=0, outline=pen),
        [flat(ngon(side, -56, 3.8, 6), 'ink') for side in (-9, 9)],
        line('-7 -45  0 -42  7 -45', 'ink', 3 * size),
        fold('-30 -66  -20 -92  20 -92  30 -66', hat, 'shade: right', depth=0, outline=pen)]
    return moved(parts, lambda point: point * size + complex(x, y))
