"""Draws the crowd that watches great moments: dark silhouettes in the light of the stage."""
from scenery import *

SHADE = '#0A1436'
GLOW = '#FFF3D8'

# Under the crowd, the screen gets dark. The picture is tiny, because the game stretches it.
picture('backgrounds/dusk', 16, 128,
    wash(plate(0, 0, 16, 128), 0, 128,
         (SHADE, 0), (SHADE, .6), (SHADE, .74), (SHADE, .82), (SHADE, .88), (SHADE, .9)),
    pen=0)

# The right half of each silhouette, which looks towards the stage, and its left half. Both go from
# the top of the hat to the shoulder. The middle of the face is at (0, 0).
NECK = '38 20  20 40  22 50  62 64  76 110'
LEFT_NECK = '-38 20  -20 40  -22 50  -62 64  -76 110'
CAP = (f'0 -62  24 -60  44 -40  46 -16  78 -6  76 4  42 4  {NECK}',
       f'0 -62  -24 -60  -46 -38  -48 0  -42 4  {LEFT_NECK}')
BRIM = (f'0 -74  34 -74  42 -26  82 -16  80 -4  42 -2  {NECK}',
        f'0 -74  -34 -74  -42 -26  -82 -16  -80 -4  -42 -2  {LEFT_NECK}')
EARS = (f'0 -46  18 -46  46 -84  48 0  {NECK}',
        f'0 -46  -18 -46  -46 -84  -48 0  {LEFT_NECK}')
POINTED_HAT = (f'4 -104  58 -12  56 -2  42 0  {NECK}',
               f'4 -104  -58 -12  -56 -2  -42 0  {LEFT_NECK}')
FEATHER = (f'-10 -52  30 -108  26 -54  46 -34  48 0  {NECK}',
           f'-10 -52  -36 -44  -48 -20  -46 0  {LEFT_NECK}')


class Onlooker:
    """Somebody in the left part of the crowd. `raises` is the arm that he raises: -1 is the left
    one, 1 the right one, and 0 none."""

    def __init__(self, x, y, size, hat, raises=0):
        lit_half, dark_half = (shape(half)[0] for half in hat)
        loops = [lit_half + [240 + 600j, -240 + 600j] + dark_half[:0:-1]]
        if raises:
            loops += band(f'{56 * raises} 104  {84 * raises} 20  {74 * raises} -80', 32)
            loops += ngon(72 * raises, -104, 27, 8, 22.5)

        def at_his_place(points):
            return [point * size + complex(x, y) for point in points]

        self.silhouette = [at_his_place(loop) for loop in loops]
        self.lit_edge = at_his_place(thin_edge(lit_half[:-3]))


def thin_edge(points):
    """Returns the inner side of an edge, which gets thinner towards both ends."""
    inner_side = [point - 6 + 3j for point in points[1:-1]]
    return points + inner_side[::-1]


def mirrored(loops):
    """Returns loops on the other side of the picture."""
    return [[1080 - point.conjugate() for point in loop] for loop in loops]


def row(left, right, strength, light):
    """Returns a row of people, with a gap in the middle. It fades into the dusk below."""
    silhouettes = [loop for person in left for loop in person.silhouette]
    silhouettes += mirrored([loop for person in right for loop in person.silhouette])
    lit_edges = [person.lit_edge for person in left]
    lit_edges += mirrored([person.lit_edge for person in right])
    return [
        wash([clockwise(loop) for loop in silhouettes], 0, 400,
             (SHADE, strength), (SHADE, strength), (SHADE, strength / 3), (SHADE, 0)),
        flat(lit_edges, GLOW, light)]


# The stage stands before the middle of the crowd. Nobody's head is behind it.
BACK_LEFT = [Onlooker(34, 112, .56, EARS), Onlooker(116, 104, .56, BRIM),
             Onlooker(198, 108, .56, CAP, -1), Onlooker(276, 98, .56, POINTED_HAT)]
BACK_RIGHT = [Onlooker(34, 108, .56, CAP), Onlooker(116, 110, .56, FEATHER, -1),
              Onlooker(198, 102, .56, EARS), Onlooker(280, 102, .56, BRIM)]
FRONT_LEFT = [Onlooker(42, 204, .66, CAP)]
FRONT_RIGHT = [Onlooker(42, 204, .66, EARS)]

picture('backgrounds/crowd', 1080, 400,
    row(BACK_LEFT, BACK_RIGHT, .62, .55),
    row(FRONT_LEFT, FRONT_RIGHT, .8, .85),
    pen=0)
