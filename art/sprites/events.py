# Events: their signs and their anomalies.
icon('events/kite_fair', [fold(band(path, 7), 'canvas', outline=4)
     for path in ('34 70  44 98  62 120', '94 66  82 96  66 120', '64 60  64 120')],
     [turn(fold(kite(x, y, 36), ramp, outline=5), a, x, y) for x, y, ramp, a in ((26, 44, 'rose', -24),
         (102, 42, 'sky', 24), (64, 30, 'spark', 0))], fold(plate(50, 112, 28, 14, 4), 'wood', outline=5))
icon('events/hunt', sprite('resources/hunt_trophy'), fold(place('crown', 100, 100, 48), 'ember', outline=5))
icon('events/moon', fold('moon', 'frost'), place(sprite('resources/event_tickets_moon'), 88, 84, 72))
icon('events/volcano', [flat(ngon(x, y, r, 7), 'slate+') for x, y, r in ((66, 22, 12), (84, 12, 16), (104, 6, 12))],
     fold('38 48  90 48  98 122  30 122', 'ember', 'shade: right', depth=0),
     [line(path, 'ember--', 5) for path in ('38 72  90 72', '36 96  92 96', '64 52  64 72', '50 72  50 96', '78 72  78 96',
                                            '64 96  64 120')],
     fold(plate(26, 32, 76, 22, 5), 'iron', outline=5))
icon('events/mothership', fold('6 84  122 84  106 112  22 112', 'wood'),
     fold('2 60  22 30  50 26  64 8  92 14  104 36  126 54  112 78  16 78', 'canvas'),
     fold(kite(64, 48, 20), 'sky', outline=5))
icon('events/deep_mine', fold('4 120  14 58  44 22  84 14  116 54  124 120', 'iron'),
     fold('| 64 52  88 72  92 120', 'ink', depth=0), fold(place('pick', 64, 86, 58), 'canvas', outline=5))
icon('events/zombie', sprite('blocks/kelp'), fold(place('moon', 100, 26, 44), 'spark', outline=5))
icon('events/bandits', fold('4 44  16 12  112 12  124 44', 'fang', 'spark: bars'),
     fold(plate(14, 44, 100, 76, 4), 'wood'), fold(plate(28, 56, 72, 34, 4), 'ink', depth=0),
     [place(sprite(name), x, 74, 34) for name, x in (('resources/ruby', 42), ('resources/star', 64),
         ('resources/coins', 86))])
icon('events/calendar', sprite('ui/calendar'))
icon('events/duels', sprite('clan/duel_start'))

ANOMALIES = '''none sky sail, meteorite spark flame, freeze frost crystal, radiation mint sun,
    security_system spark bell, force_field wood crate, antigravity sky gust, rockfall slate miner,
    flashlight spark sun, blockage iron sail,
    zombie_hand leaf leaf, virus lime drop, super_mutant ember pincer, volcano ember mill, lava ember burst,
    ashes iron crate, repair_block wood hammer, turret leaf coin, dynamite rose star'''
# What the player meets on the board. The others have a plain symbol.
PIECES = dict(meteorite='blocks/crater', blockage='blocks/sail', freeze='figures/ice', radiation='effects/jellyfish', security_system='effects/alarm_bell',
              rockfall='blocks/stone', flashlight='blocks/lantern_dark', zombie_hand='blocks/kelp', super_mutant='gadgets/crab',
              lava='blocks/coals', ashes='blocks/soot', turret='effects/potato', dynamite='blocks/firework', virus='blocks/mildew',
              volcano='blocks/chimney', repair_block='effects/plaster')
FLOATS = [line('24 64  104 64', 'ink', 12), [fold(plate(x, 48, 22, 32, 6), ramp, outline=5) for x, ramp in ((30, 'ember'), (53, 'canvas'), (76, 'ember'))]]
for key, ramp, symbol in map(str.split, ANOMALIES.split(',')):
    icon(f'anomalies/{key}', fold(ngon(64, 64, 60, 4), ramp, depth=.22, top='deep'),
         place(sprite(PIECES[key]), 64, 64, 74) if key in PIECES else FLOATS if key == 'force_field' else flat(place(symbol, 64, 64, 48), 'canvas+'))
