"""Draws the game's name: folded letters on an arch, with the winged kite between them.

The letters are thick plates. The first and the last one are the tallest, so that the kite has room
above the middle. One contour lies around the whole drawing.
"""

# The letters. Each is 100 high, and as wide as its largest x.
LETTERS = (
    '0 0  35 0  35 31  53 0  94 0  63 47  98 100  57 100  35 64  35 100  0 100',
    '0 0  70 0  64 28  35 28  35 37  59 37  55 61  35 61  35 72  70 72  64 100  0 100',
    '18 0  74 0  67 27  38 27  34 31  39 36  58 36  76 53  76 83  59 100  2 100  9 73  39 73  '
    '43 68  38 63  17 63  0 47  0 18',
    '0 0  84 0  78 29  59 29  59 100  25 100  25 29  6 29',
    '0 0  60 0  79 18  79 47  65 61  83 100  47 100  36 69  35 69  35 100  0 100 / '
    '35 27  35 43  43 43  47 39  47 31  43 27',
    '23 0  67 0  90 23  90 77  67 100  23 100  0 77  0 23 / 45 26  31 46  45 75  59 46',
    '0 0  36 0  42 50  53 14  75 14  88 50  93 0  129 0  110 100  76 100  64 64  53 100  19 100')

WIDTH = 1000
HEIGHT = 750
MARGIN = 30             # beside the word
GAP = 9                 # between two letters
THICKNESS = 30          # of the plates

# The width of each letter is multiplied by its number. The tall ones at both ends grow the most.
GROWTHS = (1.3, 1.08, .97, .94, .97, 1.08, 1.2)

GOLD = ('#FFF7BE', '#FFD93C', '#F9A61A', '#D9720F')


def upper_edge(x):
    """Returns the height of the word's upper edge. It rises towards both ends."""
    return 438 - 136 * abs(x / WIDTH * 2 - 1) ** 1.7


def lower_edge(x):
    """Returns the height of the word's lower edge, which is an arch."""
    return 642 + 56 * abs(x / WIDTH * 2 - 1) ** 1.7


def set_letters():
    """Returns the shapes of all letters side by side, bent to the arch."""
    widths = [max(point.real for point in shape(letter)[0]) for letter in LETTERS]
    total = sum(width * growth for width, growth in zip(widths, GROWTHS))
    scale = (WIDTH - 2 * MARGIN - GAP * (len(LETTERS) - 1)) / total

    letters = []
    x = MARGIN
    for letter, width, growth in zip(LETTERS, widths, GROWTHS):
        def on_arch(point):
            return bent(x + point.real * scale * growth, point.imag / 100)

        letters.append(moved(shape(letter), on_arch))
        x += width * scale * growth + GAP
    return letters


def bent(x, share):
    """Returns a point at x that lies `share` of the way down between the edges of the word."""
    return complex(x, upper_edge(x) + (lower_edge(x) - upper_edge(x)) * share)


def thick_edge(letter):
    """Returns what one sees of the letter's thickness, below its face."""
    sides = []
    for a, b in edges_of_all(letter):
        is_rather_level = abs((b - a).real) > abs((b - a).imag)
        tone = '#B8460F' if is_rather_level else '#8E2A16'
        sides.append(flat([[a, b, b + THICKNESS * 1j, a + THICKNESS * 1j]], tone))
    return sides


def contour(shapes, width):
    """Returns a wide band of ink around shapes."""
    return [[flat(loop, 'ink'), line([loop], 'ink', width, closed=True)] for loop in shapes]


letters = set_letters()
faces = [letter[0] for letter in letters]
feet = [[point + THICKNESS * 1j for point in face] for face in faces]

# The ink between the letters.
ground = [bent(x, .02) for x in range(60, 941, 80)]
ground += [bent(x, 1) + THICKNESS * 1j for x in range(940, 59, -80)]

# The kite has four quarters, clockwise from the upper right one. Each has an upper and a lower
# colour.
MIDDLE = 500 + 194j
KITE = kite(500, 224, 200)[0]
QUARTERS = ('spark+', 'spark'), ('ember-', 'ember--'), ('sky', 'sky-'), ('ember+', 'ember')


def quarter(i):
    """Draws a quarter of the kite, between two of its corners. A fold runs to the middle."""
    corner = KITE[i]
    next_corner = KITE[(i + 1) % 4]
    crease = (corner + next_corner) / 2

    # On the right side, the corners follow each other downwards, and on the left side upwards.
    upper, lower = QUARTERS[i]
    is_on_right = i < 2
    first, second = (upper, lower) if is_on_right else (lower, upper)
    return [flat([[MIDDLE, corner, crease]], first), flat([[MIDDLE, crease, next_corner]], second)]


WING = place('wing', 738, 234, 330, -12)

picture('ui/logo', WIDTH, HEIGHT,
        contour([WING[0], flip(WING, 500)[0], KITE], 34),
        flat('350 240  650 240  724 430  276 430', 'ink'),
        pair(fold(WING, 'canvas', depth=.6, outline=0), 500),
        line([KITE], 'ink', 24, closed=True),
        [quarter(i) for i in range(4)],
        gem(MIDDLE.real, MIDDLE.imag, 34, 'canvas', 8, 22.5),
        contour([*faces, *feet, ground], 34),
        [thick_edge(letter) for letter in letters],
        [fold(letter, GOLD, depth=.5, outline=0) for letter in letters])
