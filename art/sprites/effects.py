# What flies about: one small thing for each particle effect. The white ones take any colour.
for name, shape, ramp in [('flame', 'flame', 'ember'), ('drop', 'drop', 'lime'), ('crystal', 'crystal', 'frost'), ('bolt', 'bolt', 'spark'),
                          ('paw', 'paw', 'fang'), ('plus', 'plus', 'leaf'), ('star', 'star', 'spark'), ('kite', 'kite', 'white'), ('puff', 'cloud', 'white')]:
    icon(f'effects/{name}', fold(shape, ramp))
