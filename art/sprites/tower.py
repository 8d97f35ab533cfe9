# The lighthouse lenses: the lens in its mount, and loose stones.
for name, ramp in dict(red='ember', ice='frost', poison='lime', electro='spark', beast='fang', onix='lagoon').items():
    mount = fold(ring(64, 64, 60, 40, 8, 22.5), 'iron', depth=.4)
    lens = fold(ngon(64, 64, 44, 8, 22.5), ramp, depth=.62, outline=5, shine=True)
    icon(f'tower/{name}_stone', mount, lens)
    icon(f'tower/{name}_stone_slot', [fold(ngon(x, y, size, 8, 22.5), ramp, depth=.62, outline=6, shine=True)
                                      for x, y, size in ((88, 46, 34), (46, 78, 42))])
icon('tower/stones', [fold(ngon(x, y, size, 8, 22.5), ramp, depth=.62, outline=6, shine=True)
                      for x, y, size, ramp in ((92, 44, 28, 'frost'), (34, 50, 26, 'lime'), (64, 80, 40, 'ember'))])
icon('tower/select_stone', fold(ring(64, 64, 60, 40, 8, 22.5), 'iron', depth=.4),
     fold(ngon(64, 64, 44, 8, 22.5), 'canvas', depth=.5, outline=5), flat(place('question', 64, 64, 48), 'wood'))
