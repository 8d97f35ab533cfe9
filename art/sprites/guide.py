# The intro: kites on their lines, Lord Doldrum and his bottle.
def sail(name, colours, bows):
    tail = '100 220  76 270  118 320  84 380  112 430'
    picture(f'guide/{name}', 200, 460, line(tail, 'ink', 9), line(tail, 'canvas', 4),
            [fold(kite(p.real, p.imag, 16), bows, outline=4) for p in shape(tail)[0][1:]],
            fold('100 6  186 86  100 226  14 86', colours, '100 6  100 226', '14 86  186 86'))


for each in (('kite_own', 'spark', 'ember'), ('kite_rose', 'rose', 'canvas'), ('kite_sky', 'sky', 'spark'), ('kite_mint', 'mint', 'rose'),
             ('kite_grey', 'slate', 'iron')):
    sail(*each)
# As large as it is shown, because the game draws finer outlines where it enlarges an icon.
picture('guide/doldrum', 600, 600, place(sprite('fighters/doldrum'), 300, 300, 544))
icon('guide/bottle', fold(plate(50, 2, 28, 20, 4), 'wood', outline=3),
     fold('| 64 16  80 16  80 40  108 60  108 114  98 124  64 124', 'frost', depth=.2, top='light', outline=3, shine=True))
