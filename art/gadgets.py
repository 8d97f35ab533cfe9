#!/usr/bin/env python3
"""Writes what every gadget does in the ring: its model, its shot, their clips and particles, and its catalogue entries.

A gadget is a prop that pops up before its owner and plays an act; at the moments of `shots` it lets its shot go, which
plays a clip of its own and hits at the moments of `hits`. Places are world units from the owner's feet, with the
opponent's middle at x = FAR. Tracks are those of docs/clips.md.
"""
import json
import math
from pathlib import Path

CONTENT = Path(__file__).resolve().parent.parent / 'content' / 'builtin'
RARITIES = ('common', 'rare', 'legendary')
FAR, GAP = 11.5, 4.9          # GAP: between the two bodies
HAND = (4.3, 3.7)
CHEST, FACE, CROWN = (FAR - 1.4, 3.4), (FAR - 1.2, 5.2), (FAR - .2, 7.2)


# ---------------------------------------------------------------- describing

def words(value):
    if isinstance(value, tuple):
        return ' '.join(map(words, value))
    return value if isinstance(value, str) else f'{round(value, 3) + 0:g}'


def keys(*steps):
    """A track from (time, value) or (time, value, course)."""
    return ', '.join(f'{words(time)}: {words(tuple(rest))}' for time, *rest in steps)


def arc(start, end, source, goal, height):
    """The keys of a throw."""
    return [(start + (end - start) * s, (source[0] + (goal[0] - source[0]) * s,
             source[1] + (goal[1] - source[1]) * s + 4 * height * s * (1 - s)), 'linear') for s in (i / 8 for i in range(9))]


def swings(start, end, count, one, other, rest=0):
    """The keys of something that goes to and fro, and comes to rest."""
    return [(start, rest), *((start + (end - start) * (i + 1) / (count + 1), (one, other)[i % 2]) for i in range(count)), (end, rest)]


def between(start, end):
    return keys(*([(0, 'off')] if start else []), (start, 'on'), (end, 'off'))


def part(sprite, size, at=(0, 0), pivot=None, tint=None, **tracks):
    """A picture and how it moves. One that flies lies at 0 0, so that its `move` names places."""
    is_hidden = tracks.get('active', '').startswith('0: off')
    return dict(element='Image', tracks=tracks, attributes=dict(
        sprite=sprite, size=size, position=at, pivot=pivot, color=tint, active='false' if is_hidden else None))


def thrown(sprite, size, start, end, source, goal, height, **tracks):
    return part(sprite, size, move=keys(*arc(start, end, source, goal, height)), active=between(start, end), **tracks)


def wave(start, at, size, tint, seconds=.4):
    """A ring that spreads: a sound, a shock."""
    end = start + seconds
    return part('gadgets/ring', size, at, tint=tint, active=between(start, end), scale=keys((start, .15), (end, 1, 'cubic_out')),
                color=keys((start + seconds / 3, '#FFFFFF'), (end, '#FFFFFF00')))


def bolt(start, source, length, turn=0, thick=2.2, seconds=.2):
    """Lightning that flickers: it flips at once, so that no frame catches it flat."""
    flicker = [(start + seconds * i / 4 + held, (1, (1, -1)[i % 2])) for i in range(4) for held in (0, seconds / 4 - .001)]
    return part('gadgets/lightning', (length, thick), source, pivot='left', active=between(start, start + seconds),
                turn=keys((0, turn)), scale=keys(*flicker))


def spray(sprite, start, at, count, seconds=0, **emitter):
    """Particles: all at once, or spread over some seconds."""
    amount = dict(length=seconds, rate=round(count / seconds)) if seconds else dict(length=.05, bursts=[dict(at=0, count=count)])
    emitter = {'life': (.3, .45), 'speed': (6, 12), 'size': (.6, 1.1), 'turn': (0, 360), 'spin': (-200, 200),
               'sizes': '0: 0.4, 0.15: 1, 0.7: 1, 1: 0', **emitter}
    emitter = {name: words(value) if isinstance(value, tuple) else value for name, value in emitter.items()}
    return dict(element='Particles', tracks=dict(active=keys(*([(0, 'off')] if start else []), (start, 'on'))),
                emitter=dict(sprite=sprite, **amount, **emitter), attributes=dict(position=at, hidesAtEnd='false', active='false'))


def recoil(*moments, by=.5):
    return keys(*(key for at in moments for key in ((at, (0, 0)), (at + .05, (-by, 0), 'quad_out'), (at + .2, (0, 0)))))


# ---------------------------------------------------------------- writing

def write(path, text):
    file = CONTENT / path
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(text)


def write_json(path, record):
    """One line for each entry of a list."""
    def written(value):
        return '[\n' + ',\n'.join('    ' + json.dumps(row) for row in value) + '\n  ]' if isinstance(value, list) else json.dumps(value)
    write(path + '.json', '{\n' + ',\n'.join(f'  "{name}": {written(value)}' for name, value in record.items() if value != []) + '\n}\n')


def write_parts(name, parts, length, events, indent):
    """Writes the clip and the particles of these parts, and returns their elements."""
    elements, tracks = [], []
    for number, one in enumerate(parts, 1):
        attributes = {'name': f'part{number}', **one['attributes']}
        if 'emitter' in one:
            attributes['effect'] = f'Particles/Gadgets/{name}_{number}'
            write_json(attributes['effect'], dict(emitters=[one['emitter']]))
        said = ' '.join(f'{key}="{words(value)}"' for key, value in attributes.items() if value not in (None, (0, 0)))
        elements.append(f'{" " * indent}<{one["element"]} {said}/>\n')
        if one['tracks']:
            tracks.append(dict(part=attributes['name'], **one['tracks']))
    write_json(f'Clips/Gadgets/{name}', dict(length=round(length, 3), parts=tracks, events=[
        dict(at=round(at, 3), call=call, text=text) for at, call, text in sorted(events)]))
    return ''.join(elements)


def entry(name, icon, model, distance, slot='ground', is_fighter=False):
    fighter = {field: f'Clips/Fighter/gadget_{field.lower()}' for field in ('idle', 'activate', 'deactivate', 'walk', 'Action')}
    prefab = dict(eventAnimation=1, slotType=slot, **{'refModel' if is_fighter else 'prefab': f'Prefabs/Gadgets/{model}'})
    if not is_fighter:
        prefab.update(bulletPrefab=f'Prefabs/Gadgets/{model}_shot', gadgetAction=f'Clips/Gadgets/{model}')
    write_json(f'Settings/Gadgets/{name}', dict(Icon=icon, gadgetName=model, isLinkSlot=False, beforeActivateDistance=distance,
                                                distance=0, **fighter, prefabs=[prefab]))


def gadget(key, story, place, prop, shots, shot, hits, sounds, lasts=.35, shake='light', kind='GadgetModel', far=FAR, is_item=True,
           is_thrown=False):
    """`lasts`: how long the shot goes on after its last hit. `sounds`: by their moments in the act.
    `is_thrown`: the prop itself flies, so there is nothing to put away."""
    shot_length = hits[-1] + lasts
    landings = [at + hit for at in shots for hit in hits]
    events = [(at, 'BattleEvent', 'gadget_action') for at in shots] + [(at, 'PlaySound', name) for at, name in sounds.items()]
    events += [(at, 'CameraShake', shake if at == max(landings) else 'light') for at in landings]
    events.append((shots[-1] + shot_length + .05, 'BattleEvent', 'gadget_finish'))
    write(f'Prefabs/Gadgets/{key}.xml', f'''<!-- {story} Written by art/gadgets.py. -->
<{kind} isAnimation="true" distance="{words(far)}">
  <Animator controller="Animators/Gadget{'Thrown' * is_thrown}" startsAnew="true">
    <AnimEvents/>
    <Object name="prop" position="{words(place)}">
{write_parts(key, prop, max(events)[0], events, 6)}    </Object>
  </Animator>
  <Object name="slot"/>
</{kind}>
''')
    write(f'Prefabs/Gadgets/{key}_shot.xml', f'''<!-- What Prefabs/Gadgets/{key} lets go. Written by art/gadgets.py. -->
<ProjectileModel>
  <Animator clip="Clips/Gadgets/{key}_shot" startsAnew="true">
    <AnimEvents/>
{write_parts(key + '_shot', shot, shot_length, [(at, 'BattleEvent', 'attack') for at in hits], 4)}  </Animator>
</ProjectileModel>
''')
    for rarity in RARITIES if is_item else ():
        entry(f'{key}_{rarity}', f'items/gadget_{key}', key, GAP)


write_json('Clips/Gadgets/gone', dict(length=.18, parts=[dict(part='prop', scale='0: 0')], events=[dict(at=.18, call='BattleEvent', text='gadget_dead')]))
write('Animators/GadgetThrown.json', (CONTENT / 'Animators/Gadget.json').read_text().replace('Clips/Gadgets/leave', 'Clips/Gadgets/gone'))

# ---------------------------------------------------------------- fire

gadget('lantern', 'The flare lantern opens its shutter right in your face.', HAND, prop=[
    part('effects/glow', 9, active=between(.15, 1.05), scale=keys((.15, .2), (.4, 1, 'back_out'), (.9, 1), (1.05, .2))),
    part('items/gadget_lantern', 4, turn=keys(*swings(0, .35, 4, 9, -9)), move=recoil(.4, .62, .84, by=.3)),
    part('gadgets/shutter', 2.3, (0, -.2), scale=keys((.32, 1), (.4, (.05, 1), 'quad_in'), (1, (.05, 1)), (1.1, 1)))],
    shots=[.4], hits=[.08, .3, .52], sounds={.32: 'Gadget_Flare'}, shake='heavy', shot=[
    part('gadgets/beam', (9.5, 7), (HAND[0] + .6, HAND[1] - .1), pivot='left', active=between(0, .68), turn=keys((0, 10)),
         scale=keys((0, .2), (.08, 1, 'cubic_out'), (.19, (1, .7)), (.3, 1), (.41, (1, .7)), (.52, (1.05, 1.2)), (.68, (1, 0)))),
    spray('effects/trail_fire', 0, (HAND[0] + 1, HAND[1]), 34, .55, direction=(-8, 28), speed=(16, 24), life=(.25, .32), size=(1, 1.9),
          turn=(-100, -70), spin=(0, 0))])

REACH = keys((0, (.12, 1)), (.1, (1, .8), 'cubic_in'), (.3, (1, .8)), (.5, (.12, 1)))
gadget('punch', 'The spring punch: a glove with a longer arm than allowed.', HAND, prop=[
    part('gadgets/punch_glove', 2.8, (1.7, .1), active='0: on, 0.5: off, 1: on', move='0: 0 0, 0.45: -0.9 0, 0.6: 0 0'),
    part('gadgets/punch_box', 3, (-.3, 0), scale='0: 1, 0.45: 0.75 1.15, 0.55: 1.1 0.9, 0.7: 1', move=recoil(.5, by=.8))],
    shots=[.5], hits=[.1], sounds={.02: 'Gadget_Windup', .48: 'Gadget_Spring', .6: 'Hit_Strong'}, lasts=.42, shake='heavy', shot=[
    part('gadgets/punch_arm', (4.4, 1.6), (HAND[0] + .4, HAND[1]), pivot='left', active=between(0, .5), scale=REACH, turn='0: 9'),
    part('gadgets/punch_glove', 2.8, active=between(0, .5), scale='0: 1, 0.1: 1.75 cubic_in, 0.14: 1.35 1.9, 0.3: 1.6, 0.5: 1',
         move=keys((0, (6, 3.8)), (.1, (10, 4.6), 'cubic_in'), (.3, (10, 4.6)), (.5, (6, 3.8)))),
    wave(.1, (FAR - .4, 4.6), 11, '$spark_light'), spray('effects/star', .1, (FAR, 5), 9, direction=(-50, 110))])

BANGS = [(.34 + .15 * i, place, tint) for i, (place, tint) in enumerate((
    (FACE, '#FFD22E'), ((FAR + 1, 7), '#FF4775'), (CHEST, '#3FE0AE'), ((FAR - 2, 7.4), '#C86DEB'), ((FAR, 4.8), '#FF9E57')))]
gadget('cracker', 'The harbour cracker: the whole New Year at once.', (4.2, 1.9), prop=[
    part('items/gadget_cracker', 4.8, turn=keys((0, 0), (.2, -22), *swings(.35, 1.1, 9, -14, -28, -22), (1.3, 0))),
    spray('effects/star', 0, (-.4, -2), 14, .4, speed=(2, 5), size=(.3, .6))],
    shots=[.35], hits=[at for at, _, _ in BANGS], lasts=.5, shake='heavy',
    sounds={0: 'Gadget_Fuse', **{.35 + at: 'Gadget_Bang' for at, _, _ in BANGS}}, shot=[
    one for at, place, tint in BANGS for one in (
        thrown('gadgets/firework', 3.6, round(at - .34, 2), at, (4.8, 3.2), place, 3, turn=keys((at - .34, 70), (at, -45, 'linear'))),
        wave(at, place, 7, tint),
        spray('effects/kite', at, place, 18, speed=(9, 14), brake=3, pull='0 -6', life=(.4, .5), colors=f'0: #FFFFFF, 0.2: {tint}'))])

# ---------------------------------------------------------------- ice

gadget('whirl', 'The whirl: a propeller full of glacier air.', (4.5, 2), prop=[
    part('gadgets/stand', 4.2),
    part('gadgets/whirl', 4.8, (0, 2.2), turn='0: 0, 0.4: -360 quad_in, 1.1: -1800 linear, 1.5: -2160 quad_out',
         scale='0: 1, 0.4: 0.6 1.1, 1.1: 0.6 1.1, 1.5: 1')],
    shots=[.35], hits=[.2, .38, .56, .74], lasts=.4, sounds={.1: 'Gadget_Gale'}, shake='heavy', shot=[
    spray('gadgets/gust', 0, (5.6, 4.2), 16, .7, area='0 4.5', direction=(-4, 8), speed=(20, 28), size=(2.2, 3.2), turn=(0, 0), spin=(0, 0)),
    spray('gadgets/snowflake', 0, (5.4, 4.2), 44, .75, area='0 4', direction=(-12, 20), speed=(16, 28), size=(.6, 1.4))])

gadget('snow_sling', 'The snow sling throws last winter.', HAND, prop=[
    part('gadgets/sling', 3.8, (0, -1.7), pivot='bottom', turn=keys((0, 0), *(
        key for at in (.3, .66, 1.02) for key in ((at - .04, 26), (at + .04, -22, 'cubic_in'))), (1.35, 0, 'back_out')))],
    shots=[.04, .4, .76], hits=[.52], sounds={at: 'Gadget_Twang' for at in (.28, .64, 1)}, shake='heavy', shot=[
    part('gadgets/snowball', 1.5, active=between(0, .52), turn='0.26: 0, 0.52: -200 linear', scale='0: 0.3, 0.1: 1, 0.28: 1, 0.52: 2.3',
         move=keys((0, (4.3, 5.1)), (.22, (2.7, 4.7)), *arc(.28, .52, (3.6, 5), FACE, 1.2))),
    spray('gadgets/puff', .52, FACE, 10, size=(1, 1.9), pull='0 -20', life=(.25, .35)),
    spray('gadgets/snowflake', .52, FACE, 8, life=(.25, .35))])

gadget('ice_bell', 'The ice bell rings until icicles fall.', (4.6, 6.6), prop=[
    *(wave(at, (0, -2), 12, '$frost_light', .5) for at in (.15, .45, .75)),
    part('items/gadget_ice_bell', 4.2, pivot='top', turn=keys(*swings(0, 1.2, 7, 28, -28)))],
    shots=[.2], hits=[.55 + .15 * i for i in range(4)], sounds={at: 'Gadget_Bell' for at in (.15, .45, .75)}, shake='heavy', shot=[
    one for i, (x, size) in enumerate(((-1.4, 3.2), (1.3, 3.4), (-.5, 3.2), (.2, 5))) for at in [.55 + .15 * i] for one in (
        part('gadgets/icicle', size, (FAR + x, 10.4), pivot='top', active=between(0, at), scale=keys((0, (.4, 0)), (.2 + .04 * i, 1, 'back_out')),
             turn=keys(*swings(.2, at - .16, 5, 5, -5)), move=keys((at - .16, (0, 0)), (at, (0, size - 5.4), 'quad_in'))),
        spray('effects/trail_ice', at, (FAR + x, 6), 7, direction=(10, 170), pull='0 -30', life=(.25, .35)))])

# ---------------------------------------------------------------- poison

gadget('kettle', 'The marsh kettle: soup that nobody ordered.', (4.2, 1.9), prop=[
    spray('gadgets/spores', 0, (0, 1.4), 9, .5, direction=(70, 110), speed=(3, 6), life=(.4, .6)),
    part('items/gadget_kettle', 4, scale=keys(*swings(0, .42, 5, (1.1, .88), (.92, 1.1), 1)),
         turn='0.35: 0, 0.45: 14, 0.55: -38 back_out, 1.05: -38, 1.3: 0', move='0.4: 0 0, 0.55: 0.2 1.2, 1.05: 0.2 1.2, 1.3: 0 0 bounce_out')],
    shots=[.52], hits=[.34, .52, .7], lasts=.4, sounds={0: 'Gadget_Bubble', .55: 'Paint'}, shake='heavy', shot=[
    *(thrown(sprite, size, start, start + .34, (6.2, 2.8), goal, 3.2, turn=keys((start, 0), (start + .34, -260, 'linear')))
      for sprite, size, start, goal in (('gadgets/soup', 2.2, 0, FACE), ('gadgets/fishbone', 2.6, .18, CROWN), ('gadgets/soup', 3.4, .36, CROWN))),
    spray('effects/trail_poison', 0, (6.2, 2.8), 26, .5, direction=(58, 70), speed=(17, 21), pull='0 -50', life=(.45, .55)),
    spray('effects/trail_poison', .7, CROWN, 16, direction=(0, 180), pull='0 -40', life=(.3, .4), size=(.8, 1.4))])

gadget('bellows', 'The spore bellows: mushroom dust, well aimed.', (4.6, 3.7), prop=[
    part('items/gadget_bellows', 4.4, turn='0: 0, 0.2: 10, 1.2: 10, 1.4: 0', scale=keys((0, 1), *(
        key for at in (.3, .62, .94) for key in ((at - .08, (.92, 1.45)), (at + .03, (1.1, .5), 'cubic_in'))), (1.25, 1, 'back_out')))],
    shots=[.3, .62, .94], hits=[.2], lasts=.42, sounds={at: 'Gadget_Puff' for at in (.27, .59, .91)}, shot=[
    spray('gadgets/spores', 0, (6.4, 4), 9, .12, direction=(-4, 30), speed=(16, 26), brake=4, life=(.4, .5), size=(2, 3.4),
          spin=(-80, 80), colors='0: #FFFFFFE6, 0.6: #FFFFFFCC, 1: #FFFFFF00', sizes='0: 0.2, 0.5: 1, 1: 1.2'),
    spray('gadgets/mushroom', 0, (6.4, 4), 4, direction=(0, 40), speed=(16, 22), pull='0 -22', brake=1.5, life=(.45, .55), size=(1, 1.5))])

gadget('perfume', "Aunt Nettle's perfume: one puff clears a pier.", HAND, prop=[
    part('items/gadget_perfume', 3.8, scale='0: -1 1, 0.4: -1.2 1.2, 0.5: -1.25 0.8 cubic_in, 0.8: -1 1 elastic_out',
         turn='0: 0, 0.4: 10, 0.5: -14, 0.9: 0')],
    shots=[.48], hits=[.35], lasts=.75, sounds={.05: 'Gadget_Windup', .46: 'Gadget_Puff', .8: 'Gadget_Bubble'}, shake='heavy', shot=[
    part('gadgets/scent', 4, active=between(0, .4), scale='0: 0.1, 0.35: 1 quad_out', move=keys((0, (5, 5.1)), (.35, FACE, 'quad_out'))),
    *(spray(sprite, .33, (FAR - .5, 4.4), 9, speed=(6, 14), brake=4, life=(.6, .75), size=(3, 4.6), spin=(-50, 50),
            colors='0: #FFFFFFE6, 0.5: #FFFFFFCC, 1: #FFFFFF00', sizes='0: 0.3, 0.4: 1, 1: 1.2') for sprite in ('gadgets/spores', 'gadgets/scent')),
    spray('gadgets/heart', .35, (FAR - .5, 4.6), 10, brake=2, pull='0 8', life=(.6, .75), turn=(-20, 20), spin=(-40, 40), size=(.9, 1.5))])

# ---------------------------------------------------------------- electro

gadget('coil', 'The storm coil hums, then does not.', (4.3, 2.2), prop=[
    part('effects/glow', 8, (0, 1.1), active=between(.05, .72), scale='0.05: 0.2, 0.72: 1 quad_in'),
    *(wave(at, (0, 1.1), 6, '$spark_base', .25) for at in (.05, .25, .4, .5)),
    part('items/gadget_coil', 4.6, move=keys(*swings(0, .72, 17, (.12, 0), (-.12, 0), (0, 0))), scale='0: 1, 0.72: 1.15, 0.95: 1.15, 1.02: 1.2 0.8, 1.3: 1')],
    shots=[.95], hits=[.04], lasts=.45, sounds={0: 'Gadget_Hum', .95: 'Gadget_Thunder'}, shake='heavy', shot=[
    part('effects/light', 16, (FAR - 2, 4.4), tint='$spark_light', active=between(0, .35), color='0.1: #FFFFFF, 0.35: #FFFFFF00'),
    *(bolt(0, (4.5, 3.5), 8, turn, thick, .42) for turn, thick in ((-12, 1.8), (28, 1.8), (9, 3.4))),
    spray('effects/trail_electro', .04, FACE, 14, size=(.9, 1.5))])

gadget('magnet', 'The horseshoe magnet pulls tin, teeth and thunder.', HAND, prop=[
    *(part('gadgets/ring', (3, 6), (1.6, 0), tint='$rose_light', active=between(at, at + .3), move=keys((at, (4.5, .4)), (at + .3, (0, 0), 'quad_in')),
           scale=keys((at, 1), (at + .3, .4))) for at in (.05, .2, .35, .5, .65)),
    part('gadgets/magnet', 3.8, move=keys(*swings(0, 1, 19, (.15, 0), (-.05, 0), (0, 0))))],
    shots=[.2], hits=[.1, .4, .9], sounds={0: 'Gadget_Hum', .55: 'Block', .85: 'Block', 1.08: 'Gadget_Thunder'}, shake='heavy', shot=[
    *(part(sprite, size, active=between(at, 1.1), turn=keys((at, 0), (at + .25, 380)), move=keys((at, source), (at + .25, (6.4, y), 'cubic_in')))
      for sprite, size, at, source, y in (('gadgets/tin', 1.9, .1, CHEST, 2.7), ('gadgets/tooth', 1.5, .4, FACE, 4.7), ('gadgets/tooth', 1.2, .46, FACE, 3.8))),
    part('gadgets/storm_cloud', 6, active=between(.4, 1.24), move=keys((.4, (FAR + 8, 11.5)), (.8, (FAR, 8.9), 'back_out')), scale='1.1: 1, 1.24: 0'),
    bolt(.86, (FAR, 8.3), 7.4, -92, 3.6, .3)])

gadget('eel_jar', 'The eel jar: a polite eel with firm opinions.', (4.3, 1.6), prop=[
    part('gadgets/eel', 4.4, (.4, .6), pivot='bottom', scale='0: 0.5, 0.2: 1 back_out',
         turn=keys((.2, 0), (.36, -42), (.46, -42), (.6, 6), *swings(.72, 1.4, 6, -16, 6))),
    part('gadgets/jar', 3.4)],
    shots=[.78, .98, 1.18], hits=[.03], lasts=.3, sounds={.05: 'Gadget_Bubble', **{at: 'Gadget_Zap' for at in (.77, .97, 1.17)}}, shake='heavy', shot=[
    bolt(0, (5.6, 5.2), 6.2, -4, 2.8, .17), spray('effects/trail_electro', .03, FACE, 6, life=(.2, .28))])

# ---------------------------------------------------------------- beast

gadget('whistle', 'The gull whistle: forty gulls, one chip.', (4, 4.6), prop=[
    *(wave(at, (.6, .6), 7, '$canvas_light', .3) for at in (.05, .17, .29)),
    part('gadgets/whistle', 2.6, scale=keys(*swings(0, .45, 7, 1.2, 1.05, 1)))],
    shots=[.1], hits=[.75 + .13 * i for i in range(5)], lasts=.5, sounds={.02: 'Gadget_Whistle', .55: 'Gadget_Gulls'}, shake='heavy', shot=[
    part('gadgets/chip', 2, active=between(0, 1.27), move=keys(*arc(0, .4, (4, 4), (FAR - .2, 8), 3)), turn='0: 0, 0.4: -400 linear'),
    spray('items/gadget_whistle', .35, (-4, 10.5), 40, .6, area='2 6', direction=(-22, -14), speed=(32, 38), life=(.7, .8),
          size=(1.6, 2.6), turn=(-45, -20), spin=(-30, 30), sizes='0: 1'),
    spray('effects/kite', .75, FACE, 20, .55, speed=(4, 9), size=(.4, .8))])

DROPS = [(.8 + .14 * i, x) for i, x in enumerate((-.9, .8, -.2, .3))]
gadget('crab_basket', 'The crab basket opens on the wrong side.', HAND, is_thrown=True, prop=[
    part('items/gadget_crab_basket', 3.8, active='0: on, 0.3: off', turn=keys(*swings(0, .3, 4, 10, -10)))],
    shots=[.3], hits=[at for at, _ in DROPS], lasts=.45, sounds={.02: 'Gadget_Windup', .3: 'Dodge', .85: 'Gadget_Claws'}, shake='heavy', shot=[
    *(part('gadgets/crab', 3.5, active=between(at - .2, at + .42), turn=keys((at - .2, 0), (at, 20 * x), (at + .4, math.copysign(360, -x))),
           move=keys((at - .2, (FAR, 8.6)), (at, (FAR + x, 5.8), 'quad_in'), *arc(at + .02, at + .4, (FAR + x, 5.8), (FAR + math.copysign(2.6, x) + 2 * x, .9), 2)))
      for at, x in DROPS),
    part('gadgets/basket_flap', (2.8, .7), (FAR - 1.4, 7.8), pivot='left', active=between(.4, 1.5), turn='0.52: 0, 0.72: -110 back_out'),
    part('items/gadget_crab_basket', 3.8, move=keys(*arc(0, .4, HAND, (FAR, 9.2), 2.5)), active=between(0, .6)),
    part('gadgets/basket', 3.8, (FAR, 9), active=between(.6, 1.65), turn=keys(*swings(.6, 1.3, 7, 7, -7)), scale='1.45: 1, 1.65: 0 back_in')])

gadget('ram_horn', 'The ram horn: somebody answers at full speed.', (4.2, 4.8), prop=[
    *(wave(at, (1.2, 1), 10, '$fang_light', .4) for at in (.08, .24, .4)),
    part('items/gadget_ram_horn', 3.6, scale=keys((0, 1), *swings(.08, .7, 9, 1.25, 1.15, 1.1), (.85, 1)))],
    shots=[.6], hits=[.5], lasts=.45, sounds={.03: 'Gadget_Horn', .6: 'Gadget_Hooves', 1.1: 'Hit_Strong'}, shake='heavy', shot=[
    *(spray('gadgets/puff', .14 + .09 * i, (-4 + 3.2 * i, .4), 4, direction=(90, 180), speed=(2, 5), size=(1.2, 2), colors='0: #F0D5A6') for i in range(4)),
    part('gadgets/ram', (7.5, 6), (0, 2.4), move=keys((0, (-12, 0)), (.5, (FAR - 4.4, 0), 'linear'), (.58, (FAR - 4.2, .2)), (.94, (FAR + 14, 1.5), 'quad_in')),
         turn=keys(*swings(0, .48, 6, 7, -9), (.54, -14), (.8, 10))),
    wave(.5, CHEST, 12, '$canvas_light'), spray('effects/star', .5, CHEST, 10, direction=(-20, 120))])

# ---------------------------------------------------------------- those that aren't items

gadget('rocket', 'The rocket goes up, and comes down on the opponent.', (5.7, 2.2), is_item=False, is_thrown=True, prop=[
    spray('gadgets/puff', .15, (0, -1.8), 18, .45, direction=(0, 180), speed=(3, 7), size=(1.2, 2.2)),
    part('boosters/rocket', 4.6, turn=keys(*swings(0, .4, 7, 47, 41, 44)), move='0.4: 0 0, 0.75: 1.5 20 cubic_in', active='0: on, 0.75: off')],
    shots=[.8], hits=[.3], lasts=.6, sounds={0: 'Gadget_Fuse', .4: 'Synth_Whoosh', 1.1: 'Gadget_Thunder'}, shake='heavy', shot=[
    part('boosters/rocket', 5.4, active=between(0, .3), turn='0: -120', move=keys((0, (FAR - 5, 22)), (.3, (FAR - .4, 6), 'linear'))),
    spray('gadgets/puff', .3, (FAR, 4), 12, speed=(8, 14), brake=4, life=(.45, .58), size=(2.4, 4), colors='0: #FFD22E, 0.4: #FF5A36, 1: #52637B'),
    part('effects/burst', 11, (FAR, 4.6), active=between(.3, .55), scale='0.3: 0.3, 0.42: 1 back_out, 0.55: 0.6', color='0.45: #FFFFFF, 0.55: #FFFFFF00'),
    part('effects/star', 7, (FAR, 4.6), active=between(.3, .52), scale='0.3: 0.3, 0.4: 1 back_out, 0.52: 0.2', turn='0.3: 0, 0.52: -50 linear'),
    wave(.3, (FAR, 4.6), 18, '$spark_light'), spray('effects/trail_fire', .3, (FAR, 4.6), 18, speed=(10, 20), size=(1, 1.8))])
entry('airstrike_faster_bonus', 'items/airstrike_faster_bonus', 'rocket', GAP)

VOLLEY = [.15 + .11 * i for i in range(5)]
gadget('cannon', 'The potato cannon trundles after the hero and shoots volleys of five.', (0, .7), is_item=False,
       kind='AnomalyGadgetModel', far=6, prop=[
    part('gadgets/cannon_barrel', 2.6, (.3, .8), turn='0: 0, 0.1: 28, 0.8: 28, 1: 0', scale=keys(*swings(.1, .7, 9, (.8, 1.15), 1, 1))),
    part('gadgets/cannon_cart', 2.4)],
    shots=VOLLEY, hits=[.2], lasts=.2, sounds={at: 'Gadget_Bang' for at in VOLLEY}, shot=[
    spray('gadgets/puff', 0, (1.5, 2.1), 3, speed=(1, 4), life=(.2, .3)),
    part('gadgets/potato', 1.2, move=keys(*arc(0, .2, (1.4, 2), (5, 4.6), .8), *arc(.21, .39, (5, 4.6), (3.4, .3), 1.4)), turn='0: 0, 0.39: -500 linear')])
entry('gadget_bandits_turret', 'items/gadget_bandits_turret', 'cannon', 0)

entry('gadget_beast_mutant', 'items/gadget_beast_mutant', 'giant_crab', 0, 'beast', is_fighter=True)
