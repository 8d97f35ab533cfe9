"""Draws what the intro shows: kites on their lines, Lord Doldrum and his bottle."""


def flown_kite(name, colours, bow_colours):
    """Draws a kite on a line with four bows."""
    string = '100 220  76 270  118 320  84 380  112 430'
    bows = shape(string)[0][1:]
    picture(f'guide/{name}', 200, 460,
        line(string, 'ink', 9),
        line(string, 'canvas', 4),
        [fold(kite(bow.real, bow.imag, 16), bow_colours, outline=4) for bow in bows],
        fold('100 6  186 86  100 226  14 86', colours, '100 6  100 226', '14 86  186 86'))


flown_kite('kite_own', 'spark', 'ember')
flown_kite('kite_rose', 'rose', 'canvas')
flown_kite('kite_sky', 'sky', 'spark')
flown_kite('kite_mint', 'mint', 'rose')
flown_kite('kite_grey', 'slate', 'iron')

# Lord Doldrum stands beside the hero, so his outlines must be as thick as those of a fighter. As an
# `icon`, he would get finer ones, because he is large on the screen.

# His near fist is at his hip, so that one sees where his arm begins.
HAND_AT_HIP = dict(
    arm_near=dict(move=[22, 22], rotate=44),
    glove_near=dict(move=[-86, -26], rotate=50))
picture('guide/doldrum', 256, 256, place(posed('doldrum', **HAND_AT_HIP), 128, 128, 232))

# On the title page, he strikes with his far fist.
STRIKE = dict(
    arm_far=dict(move=[176, 16], rotate=-58),
    glove_far=dict(move=[252, -104], rotate=-14))
picture('guide/doldrum_strikes', 256, 256,
        place(posed('doldrum', **HAND_AT_HIP, **STRIKE), 128, 128, 232))

# The bottle stands beside them, too.
picture('guide/bottle', 256, 256, place([
    fold(plate(50, 2, 28, 20, 4), 'wood', outline=4),
    fold('| 64 16  80 16  80 40  108 60  108 114  98 124  64 124', 'frost', depth=.2, top='light',
         outline=4, shine=True)], 128, 128, 236), pen=12)
