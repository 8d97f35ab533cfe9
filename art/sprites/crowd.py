"""Draws the crowd that cheers at the foot of great moments and of the title."""
from scenery import *

# The crowd is a see-through shade, so it takes the colour of whatever light is behind it. Each row
# is darker than the one behind. Only the faces, the hats and the raised fists lie in the light.
SHADE = '#071430'
GLOW = '#FFDC96'
SKIN = '#F09A6A'

# The light comes from here.
PRIZE = 540 - 400j

# All people are drawn around the middle of their head.
BODY = '-34 40  34 40  78 74  84 460  -84 460  -78 74'
HEAD = ngon(0, 0, 48, 8, 22.5)
FACE = '-37 -8  37 -8  40 14  18 43  -18 43  -40 14'
EYES_AND_MOUTH = ('-19 -4  -11 -4  -11 10  -19 10 / 11 -4  19 -4  19 10  11 10 / '
                  '-13 20  13 20  7 32  -7 32')

# Two ears, a pointed hat, a hat with a brim, and a cap.
HATS = ('-50 -6  -48 -84  -14 -50  14 -50  48 -84  50 -6',
        '-58 -10  -4 -112  58 -10',
        '-82 -8  -44 -20  -36 -74  36 -74  44 -20  82 -8',
        '-54 -8  -48 -44  -20 -64  24 -64  50 -40  84 -8')
CLOTHES = 'ember', 'mint', 'spark', 'fang', 'rose'

# Which arms people raise: -1 is the left one, and 1 the right one.
RAISED_ARMS = (-1, 1), (), (1,), (-1,), (1,)


def clockwise(loop):
    """Returns a loop so that it runs clockwise. Such loops melt into one where they overlap."""
    return loop if area(loop) > 0 else loop[::-1]


def lit_edge(loop):
    """Returns the edge of a shape that looks towards the light: it gets wider on this side."""
    centre = sum(loop) / len(loop)
    away = (centre - PRIZE) / abs(centre - PRIZE)
    radius = max(abs(point - centre) for point in loop)
    dark_part = [centre + (point - centre) * .87 + away * radius * .1 for point in loop]
    return [clockwise(loop), clockwise(dark_part)[::-1]]


class Onlooker:
    """Somebody in the crowd. `kind` is any number, and decides about his hat and his arms."""

    def __init__(self, x, y, size, kind):
        arms = []
        fists = []
        for side in RAISED_ARMS[kind % 5]:
            arms += band(f'{60 * side} 120  {100 * side} 30  {92 * side} -44', 30)
            fists += ngon(92 * side, -70, 36, 7)

        def at_his_place(loops):
            return [clockwise([point * size + complex(x, y) for point in loop]) for loop in loops]

        self.middle = complex(x, y)
        self.clothes = CLOTHES[kind % 5]
        self.hat_and_fists = at_his_place(shape(HATS[kind % 4]) + fists)
        self.silhouette = at_his_place(shape(BODY) + HEAD + arms) + self.hat_and_fists
        self.face = at_his_place(shape(FACE))
        self.eyes_and_mouth = at_his_place(shape(EYES_AND_MOUTH))

    def is_hidden_by(self, people):
        return any(inside(self.middle, [loop]) for other in people for loop in other.silhouette)

    def lit_parts(self, light):
        """Returns what one sees of him in the light. `light` is its strength, from 0 to 1."""
        return [
            flat(self.face, SKIN, .9 * light),
            flat(self.eyes_and_mouth, SHADE, .8 * light),
            flat(self.hat_and_fists, self.clothes, .65 * light),
            [flat(lit_edge(loop), GLOW, light) for loop in self.hat_and_fists]]


def row(y, step, size, first_kind):
    """Returns people who stand `step` apart. The row rises towards both sides of the picture."""
    people = []
    for i, x in enumerate(range(540 % step - step, 1081 + step, step)):
        head = y - (x - 540) ** 2 / 1300 + i % 2 * 22 * size
        people.append(Onlooker(x, head, size, first_kind + 7 * i))
    return people


# From back to front. The shade of a row covers those in front of it, too.
ROWS = row(830, 108, .54, 0), row(950, 150, .76, 3), row(1090, 214, 1.04, 1)
SHADES = .42, .42, .6
LIGHTS = .26, .5, .8

crowd = [wash(plate(0, 480, 1080, 660), 480, 1140, (SHADE, 0), (SHADE, .5))]
for i, people in enumerate(ROWS):
    people_in_front = sum(ROWS[i + 1:], [])
    silhouettes = [loop for person in people + people_in_front for loop in person.silhouette]
    crowd.append(flat(silhouettes, SHADE, SHADES[i]))
    crowd += [person.lit_parts(LIGHTS[i]) for person in people
              if not person.is_hidden_by(people_in_front)]

# Towards the lower edge it gets dark.
dusk = wash(plate(0, 1040, 1080, 100), 1040, 1140, (SHADE, 0), (SHADE, .8))
picture('backgrounds/crowd', 1080, 1140, crowd, dusk, pen=0)
