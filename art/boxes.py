"""Functions that draw chests and boxes, which are turned a little to show their right side."""
from facets import *


def darker(colours):
    """Returns the ramp of a side that lies in the shade."""
    _, base, shade, deep = ramp(colours)
    return base, shade, deep, deep


class Box:
    """Finds the places on a box that is turned a little.

    `along` leads from the left end of the front (0) to the right one (1), `back` from the front (0)
    to the back (1), and `up` is the height. `lean` says how much wider the box gets with its
    height. The front is `width` wide, and the right side `depth`. Its left edge is at `left`.
    """

    def __init__(self, lean=0, width=88, depth=26, left=10):
        self.lean = lean
        self.width = width
        self.depth = depth
        self.left = left

    def at(self, along, back, up):
        growth = 1 + self.lean * up
        way_right = (.5 + (along - .5) * growth) * (self.width + 6j)
        way_back = (.5 + (back - .5) * growth) * self.depth * (1 - .5j)
        return self.left + 112j + way_right + way_back - up * 1j

    def front(self, left, right, low, high, back=0):
        """Returns a piece of the front, or of a plate that stands at another place."""
        return [[self.at(left, back, high), self.at(right, back, high),
                 self.at(right, back, low), self.at(left, back, low)]]

    def side(self, near, far, low, high, along=1):
        """Returns a piece of the right side, or of a plate that stands beside it."""
        return [[self.at(along, near, high), self.at(along, far, high),
                 self.at(along, far, low), self.at(along, near, low)]]

    def top(self, left, right, near, far, up):
        """Returns a piece of a level surface at the height `up`, such as the top of a lid."""
        return [[self.at(left, near, up), self.at(left, far, up),
                 self.at(right, far, up), self.at(right, near, up)]]

    def body(self, colours, low, high):
        """Returns the front and the right side."""
        return [fold(self.side(0, 1, low, high), darker(colours), depth=.15),
                fold(self.front(0, 1, low, high), colours, depth=.15)]

    def round_body(self, colours, lid):
        """Returns the front and the right side with a round lid.

        `lid` lists the places on the way over the lid as (back, up).
        """
        end = [self.at(1, back, up) for back, up in lid]
        return [self.body(colours, 0, lid[0][1]),
                fold(end, darker(colours), depth=.15),
                self.strip(colours, 0, 1, lid[:4])]

    def slab(self, colours, low, high, over=.06):
        """Returns a thick lid, which sticks out over the sides."""
        left, right = -over, 1 + over
        near, far = -2 * over, 1 + 2 * over
        return [fold(self.top(left, right, near, far, high), colours, depth=0, top='light'),
                fold(self.side(near, far, low, high, along=right), darker(colours), depth=.2),
                fold(self.front(left, right, low, high, back=near), colours, depth=.2)]

    def strip(self, colours, left, right, profile, outline=6):
        """Returns a strip that leads over the lid from the front to the back.

        `profile` lists the places on its way as (back, up). Its first piece stands upright.
        """
        left_edge = [self.at(left, back, up) for back, up in profile]
        right_edge = [self.at(right, back, up) for back, up in profile]
        start = '  '.join(f'{corner.real:.1f} {corner.imag:.1f}'
                          for corner in (*left_edge[:2], *right_edge[1::-1]))
        return fold([left_edge + right_edge[::-1]], colours, f'base: {start}', depth=0, top='light',
                    outline=outline)

    def sign(self, *thing, size=44, up=34):
        """Returns a thing that lies on the middle of the front."""
        middle = self.at(.5, 0, up)
        placed = place(thing, middle.real, middle.imag, size)
        slope = 6 / self.width
        return moved(placed, lambda point: point + (point.real - middle.real) * slope * 1j)


def raised(symbol, colours):
    """Returns a symbol as a thing that stands out from the front of a chest."""
    return fold(symbol, colours, depth=.6, outline=5)


# ---------------------------------------------------------------- chests

# The way over a round lid: how far back, and how high.
ROUND_LID = [(0, 48), (0, 62), (.24, 78), (.78, 78), (1, 62), (1, 48)]


def chest(body, trim, stone, glows=False, boards=False):
    """Returns a chest with a round lid, two bands and a lock.

    From below the lid of a special one, light leaks out. A large one has `boards` and rivets.
    """
    box = Box(.001)
    parts = box.round_body(body, ROUND_LID)
    if glows:
        parts += leaking_light(box, 48)
    if boards:
        parts += [line([box.at(0, 0, up), box.at(1, 0, up)], body + '--', 2) for up in (16, 32)]
        parts += [line([box.at(along, .02, 62), box.at(along, .24, 78), box.at(along, .78, 78)],
                       body + '-', 2) for along in (.42, .6)]

    for left in (.09, .75):
        right = left + .16
        parts += [fold(box.front(left, right, 0, 48), trim, depth=.3, outline=4),
                  box.strip(trim, left, right, ROUND_LID[:4], outline=4)]
        if boards:
            rivets = [box.at(left + .08, 0, up) for up in (8, 24, 40, 55)]
            parts += [flat(ngon(spot.real, spot.imag, 2.2, 6), 'ink') for spot in rivets]

    lock = [fold('46 36  82 36  82 74  64 92  46 74', trim, depth=.3), gem(64, 60, 14, stone)]
    return parts + [box.sign(lock, size=38, up=44)]


def leaking_light(box, up):
    """Returns the light that leaks out below a lid, at the height `up`."""
    gap = [box.at(.03, 0, up + 2), box.at(1, 0, up + 2), box.at(1, .9, up + 2),
           box.at(1, .9, up - 3), box.at(1, 0, up - 3), box.at(.03, 0, up - 3)]
    shine = [box.at(0, 0, up), box.at(1, 0, up), box.at(1, 1, up),
             box.at(1, 1, up - 8), box.at(1, 0, up - 9), box.at(0, 0, up - 9)]
    top = box.at(.5, 0, up).imag
    return [washed(shine, 'glow', 0, top, 0, top + 9, (0, 'spark+', .5), (1, 'spark+', 0)),
            flat(gap, 'spark+')]
