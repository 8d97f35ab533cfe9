"""Draws the signs of the events and of their anomalies."""

# ---------------------------------------------------------------- events

# Three kites, whose lines meet at a handle.
icon('events/kite_fair',
    [fold(band(path, 7), 'canvas', outline=4)
     for path in ('34 70  44 98  62 120', '94 66  82 96  66 120', '64 60  64 120')],
    [turn(fold(kite(x, y, 36), colours, outline=5), angle, x, y)
     for x, y, colours, angle in ((26, 44, 'rose', -24), (102, 42, 'sky', 24),
                                  (64, 30, 'spark', 0))],
    fold(plate(50, 112, 28, 14, 4), 'wood', outline=5))

icon('events/hunt',
    sprite('resources/hunt_trophy'),
    fold(place('crown', 100, 100, 48), 'ember', outline=5))

# A boat that sails to the moon.
icon('events/moon',
    fold('moon', 'frost'),
    place(sprite('resources/event_tickets_moon'), 88, 84, 72))

# A chimney that smokes.
icon('events/volcano',
    [flat(ngon(x, y, radius, 7), 'slate+')
     for x, y, radius in ((66, 22, 12), (84, 12, 16), (104, 6, 12))],
    fold('38 48  90 48  98 122  30 122', 'ember', 'shade: right', depth=0),
    # the joints between the bricks
    [line(path, 'ember--', 5)
     for path in ('38 72  90 72', '36 96  92 96', '64 52  64 72', '50 72  50 96', '78 72  78 96',
                  '64 96  64 120')],
    fold(plate(26, 32, 76, 22, 5), 'iron', outline=5))

# A barge that hangs below a cloud.
icon('events/mothership',
    fold('6 84  122 84  106 112  22 112', 'wood'),
    fold('2 60  22 30  50 26  64 8  92 14  104 36  126 54  112 78  16 78', 'canvas'),
    fold(kite(64, 48, 20), 'sky', outline=5))

# The mouth of a mine.
icon('events/deep_mine',
    fold('4 120  14 58  44 22  84 14  116 54  124 120', 'iron'),
    fold('| 64 52  88 72  92 120', 'ink', depth=0),
    fold(place('pick', 64, 86, 58), 'canvas', outline=5))

icon('events/zombie', sprite('blocks/kelp'), fold(place('moon', 100, 26, 44), 'spark', outline=5))

# A market stall: its awning, the counter, and the goods in its window.
icon('events/bandits',
    fold('4 44  16 12  112 12  124 44', 'fang', 'spark: bars'),
    fold(plate(14, 44, 100, 76, 4), 'wood'),
    fold(plate(28, 56, 72, 34, 4), 'ink', depth=0),
    [place(sprite(name), x, 74, 34)
     for name, x in (('resources/ruby', 42), ('resources/star', 64), ('resources/coins', 86))])

icon('events/calendar', sprite('ui/calendar'))
icon('events/duels', sprite('clan/duel_start'))

# ---------------------------------------------------------------- anomalies


def piece(name):
    """Returns what the player meets on the board during an anomaly."""
    return place(sprite(name), 64, 64, 74)


def symbol(name):
    """Returns a plain symbol, for an anomaly that brings nothing on the board."""
    return flat(place(name, 64, 64, 48), 'canvas+')


FLOATS = [
    line('24 64  104 64', 'ink', 12),
    [fold(plate(x, 48, 22, 32, 6), colours, outline=5)
     for x, colours in ((30, 'ember'), (53, 'canvas'), (76, 'ember'))]]

# The anomaly, the ramp of its frame, and what is drawn in the frame.
for key, colours, content in (
        ('none', 'sky', symbol('sail')),
        ('meteorite', 'spark', piece('blocks/crater')),
        ('freeze', 'frost', [piece('figures/fire'), piece('effects/freeze')]),
        ('radiation', 'mint', piece('effects/jellyfish')),
        ('security_system', 'spark', piece('effects/alarm_bell')),
        ('force_field', 'wood', FLOATS),
        ('antigravity', 'sky', symbol('gust')),
        ('rockfall', 'slate', piece('blocks/stone')),
        ('flashlight', 'spark', piece('blocks/lantern_dark')),
        ('blockage', 'iron', piece('blocks/sail')),
        ('zombie_hand', 'leaf', piece('blocks/kelp')),
        ('virus', 'lime', piece('blocks/mildew')),
        ('super_mutant', 'ember', piece('gadgets/crab')),
        ('volcano', 'ember', piece('blocks/chimney')),
        ('lava', 'ember', piece('blocks/coals')),
        ('ashes', 'iron', piece('blocks/soot')),
        ('repair_block', 'wood', piece('effects/plaster')),
        ('turret', 'leaf', piece('effects/potato')),
        ('dynamite', 'rose', piece('blocks/firework'))):
    icon(f'anomalies/{key}', fold(ngon(64, 64, 60, 4), colours, depth=.22, top='deep'), content)
