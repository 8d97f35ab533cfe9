#!/usr/bin/env python3
"""Writes everything that gadgets do in the ring: art/gadgets.py

A gadget has two templates. The model pops up in front of its owner and plays an act. During the
act it lets go of one or more shots, which fly to the opponent and hit him. Both templates consist
of pictures and particles, which clips move (docs/clips.md).

For each gadget this program writes the templates (Prefabs/Gadgets), their clips (Clips/Gadgets),
their particles (Particles/Gadgets) and the gadget's records (Settings/Gadgets), all of them below
content/builtin.

Places are (x, y) in world units. They are measured from the owner's feet, except those in a model,
which are measured from the place of the model itself. All times are seconds.
"""
import json
import math
from pathlib import Path

CONTENT = Path(__file__).resolve().parent.parent / 'content' / 'builtin'
RARITIES = ('common', 'rare', 'legendary')

GAP = 4.9           # the distance between the bodies of the two fighters
FAR = 11.5          # the x of the opponent's middle
HAND = (4.3, 3.7)   # the owner's hand
CHEST, FACE, CROWN = (FAR - 1.4, 3.4), (FAR - 1.2, 5.2), (FAR - .2, 7.2)    # the opponent's


# ---------------------------------------------------------------- tracks
# A track says how something changes during a clip: '0: 0, 0.2: -38 quad_out'. Its keys are tuples:
# (time, value) or (time, value, easing).

def words(value):
    """Returns a value as the game reads it: (4, 2.5) becomes '4 2.5'."""
    if isinstance(value, tuple):
        return ' '.join(words(item) for item in value)
    if isinstance(value, str):
        return value

    rounded = round(value, 3) + 0       # + 0 turns -0 into 0
    return f'{rounded:g}'


def keys(*steps):
    """Returns a track made of these keys."""
    return ', '.join(f'{words(time)}: {words(tuple(rest))}' for time, *rest in steps)


def arc(start, end, source, goal, height):
    """Returns the keys of a throw from one place to another.

    In the middle, the path lies `height` above the straight line.
    """
    steps = []
    for i in range(9):
        share = i / 8
        x = source[0] + (goal[0] - source[0]) * share
        y = source[1] + (goal[1] - source[1]) * share + 4 * height * share * (1 - share)
        steps.append((start + (end - start) * share, (x, y), 'linear'))
    return steps


def swings(start, end, count, one, other, rest=0):
    """Returns the keys of something that goes to and fro between two values, and then rests."""
    steps = [(start, rest)]
    for i in range(count):
        time = start + (end - start) * (i + 1) / (count + 1)
        steps.append((time, other if i % 2 else one))
    steps.append((end, rest))
    return steps


def recoil(*moments, by=.5):
    """Returns a `move` track of something that is pushed back at these moments."""
    steps = []
    for time in moments:
        steps += [(time, (0, 0)), (time + .05, (-by, 0), 'quad_out'), (time + .2, (0, 0))]
    return keys(*steps)


def between(start, end):
    """Returns an `active` track of something that is seen only between two times."""
    steps = [(start, 'on'), (end, 'off')]
    if start:
        steps.insert(0, (0, 'off'))
    return keys(*steps)


# ---------------------------------------------------------------- parts
# A model and a shot are lists of parts, from back to front.

def part(sprite, size, place=(0, 0), pivot=None, tint=None, **tracks):
    """Returns a picture with the tracks that move it.

    `size` is its height, or its width and height. `tint` is a colour: '#FFF3A3', or '$spark_light'
    from content/builtin/styles.xml. If the picture flies, leave out `place`, so that the track
    `move` names the places that it flies through.
    """
    is_hidden_at_first = tracks.get('active', '').startswith('0: off')
    attributes = dict(
        sprite=sprite, size=size, position=place, pivot=pivot, color=tint,
        active='false' if is_hidden_at_first else None)
    return dict(element='Image', tracks=tracks, attributes=attributes)


def thrown(sprite, size, start, end, source, goal, height, **tracks):
    """Returns a picture that is thrown from one place to another (see `arc`)."""
    path = keys(*arc(start, end, source, goal, height))
    return part(sprite, size, move=path, active=between(start, end), **tracks)


def wave(start, place, size, tint, seconds=.4):
    """Returns a ring that grows and fades, for a sound or a shock."""
    end = start + seconds
    return part(
        'gadgets/ring', size, place, tint=tint, active=between(start, end),
        scale=keys((start, .15), (end, 1, 'cubic_out')),
        color=keys((start + seconds / 3, '#FFFFFF'), (end, '#FFFFFF00')))


def bolt(start, source, length, turn=0, thick=2.2, seconds=.2):
    """Returns lightning that begins at `source`. To flicker, it is mirrored again and again."""
    # Each position is held until just before the next. If the scale changed slowly instead, some
    # frames would show a flat bolt.
    flicker = []
    for i in range(4):
        time = start + seconds * i / 4
        scale = 1, -1 if i % 2 else 1
        flicker += [(time, scale), (time + seconds / 4 - .001, scale)]

    return part(
        'gadgets/lightning', (length, thick), source, pivot='left',
        active=between(start, start + seconds), turn=keys((0, turn)), scale=keys(*flicker))


def spray(sprite, start, place, count, seconds=0, **emitter):
    """Returns particles. They appear all at once, or one after another over some seconds.

    `emitter` are fields of the struct Emitter in engine/motion/particles.h.
    """
    if seconds:
        amount = dict(length=seconds, rate=round(count / seconds))
    else:
        amount = dict(length=.05, bursts=[dict(at=0, count=count)])

    usual = dict(
        life=(.3, .45), speed=(6, 12), size=(.6, 1.1), turn=(0, 360), spin=(-200, 200),
        sizes='0: 0.4, 0.15: 1, 0.7: 1, 1: 0')
    fields = dict(sprite=sprite, **amount)
    for name, value in (usual | emitter).items():
        fields[name] = words(value) if isinstance(value, tuple) else value

    steps = [(start, 'on')]
    if start:
        steps.insert(0, (0, 'off'))
    return dict(
        element='Particles', tracks=dict(active=keys(*steps)), emitter=fields,
        attributes=dict(position=place, hidesAtEnd='false', active='false'))


def flash(time, place, size=8):
    """Returns the white light in which something hits the opponent."""
    return spray('effects/flash', time, place, 1, life=.17, speed=0, size=size, turn=(0, 90),
                 spin=0, sizes='0: 0.5, 0.4: 1 quad_out, 1: 0.1 quad_in')


# ---------------------------------------------------------------- writing files

def write(path, text):
    file = CONTENT / path
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(text)


def write_json(path, record):
    """Writes a JSON file. Each entry of a list has its own line, and empty lists are left out."""
    fields = []
    for name, value in record.items():
        if value == []:
            continue
        text = json.dumps(value)
        if isinstance(value, list):
            lines = ['    ' + json.dumps(entry) for entry in value]
            text = '[\n' + ',\n'.join(lines) + '\n  ]'
        fields.append(f'  "{name}": {text}')
    write(path + '.json', '{\n' + ',\n'.join(fields) + '\n}\n')


def write_parts(name, parts, length, events, indent):
    """Writes the clip and the particles of a model or a shot. Returns the XML of its parts.

    An event is (time, function, argument).
    """
    elements = ''
    tracks = []
    for number, part in enumerate(parts, 1):
        attributes = {'name': f'part{number}', **part['attributes']}
        if 'emitter' in part:
            effect = f'Particles/Gadgets/{name}_{number}'
            attributes['effect'] = effect
            write_json(effect, dict(emitters=[part['emitter']]))
        if part['tracks']:
            tracks.append(dict(part=attributes['name'], **part['tracks']))
        elements += ' ' * indent + xml(part['element'], attributes) + '\n'

    records = [dict(at=round(time, 3), call=call, text=text) for time, call, text in sorted(events)]
    write_json(f'Clips/Gadgets/{name}', dict(length=round(length, 3), parts=tracks, events=records))
    return elements


def xml(element, attributes):
    """Returns an XML element. Attributes that are None or (0, 0) are left out."""
    text = f'<{element}'
    for name, value in attributes.items():
        if value not in (None, (0, 0)):
            text += f' {name}="{words(value)}"'
    return text + '/>'


def write_record(name, icon, model, distance, slot='ground', is_fighter=False):
    """Writes a gadget's record in Settings/Gadgets.

    `distance` is how near the owner goes to the opponent first; 0 means that he stays. If
    `is_fighter`, the model is a fighter, who has clips of his own instead of shots.
    """
    owner_clips = {}
    for field in ('idle', 'activate', 'deactivate', 'walk', 'Action'):
        owner_clips[field] = f'Clips/Fighter/gadget_{field.lower()}'

    prefab = dict(eventAnimation=1, slotType=slot)
    if is_fighter:
        prefab['refModel'] = f'Prefabs/Gadgets/{model}'
    else:
        prefab['prefab'] = f'Prefabs/Gadgets/{model}'
        prefab['bulletPrefab'] = f'Prefabs/Gadgets/{model}_shot'
        prefab['gadgetAction'] = f'Clips/Gadgets/{model}'

    write_json(f'Settings/Gadgets/{name}', dict(
        Icon=icon, gadgetName=model, isLinkSlot=False, beforeActivateDistance=distance, distance=0,
        **owner_clips, prefabs=[prefab]))


def gadget(key, story, place, prop, shots, shot, hits, sounds, lasts=.35, shake='light',
           kind='GadgetModel', far=FAR, is_item=True, is_thrown=False):
    """Writes a gadget.

    story       a sentence about the gadget, for the first line of its template
    place       where the model stands
    prop        the parts of the model
    shots       the times in the act at which a shot begins
    shot        the parts of a shot; all shots are the same
    hits        the times after the beginning of a shot at which it hits the opponent
    sounds      {time in the act: name of the sound}
    lasts       how long a shot goes on after its last hit
    shake       how hard the last hit of the act shakes the camera; the others shake it lightly
    kind        the class of the model
    far         the distance from which the model shoots
    is_item     whether players can own the gadget, which then has a record for each rarity
    is_thrown   whether the model itself flies away, so that it needn't be put away at the end
    """
    shot_length = hits[-1] + lasts
    act_length = shots[-1] + shot_length + .05
    events = act_events(shots, hits, sounds, shake, act_length)
    controller = 'GadgetThrown' if is_thrown else 'Gadget'
    model_parts = write_parts(key, prop, act_length, events, indent=6)
    write(f'Prefabs/Gadgets/{key}.xml', f'''<!-- {story} Written by art/gadgets.py. -->
<{kind} isAnimation="true" distance="{words(far)}">
  <Animator controller="Animators/{controller}" startsAnew="true">
    <AnimEvents/>
    <Object name="prop" position="{words(place)}">
{model_parts}    </Object>
  </Animator>
  <Object name="slot"/>
</{kind}>
''')

    attacks = [(time, 'BattleEvent', 'attack') for time in hits]
    shot_parts = write_parts(f'{key}_shot', shot, shot_length, attacks, indent=4)
    comment = f'<!-- What Prefabs/Gadgets/{key} lets go. Written by art/gadgets.py. -->'
    write(f'Prefabs/Gadgets/{key}_shot.xml', f'''{comment}
<ProjectileModel>
  <Animator clip="Clips/Gadgets/{key}_shot" startsAnew="true">
    <AnimEvents/>
{shot_parts}  </Animator>
</ProjectileModel>
''')

    if is_item:
        for rarity in RARITIES:
            write_record(f'{key}_{rarity}', f'items/gadget_{key}', key, GAP)


def act_events(shots, hits, sounds, shake, act_length):
    """Returns the events in the clip of the model."""
    events = [(time, 'BattleEvent', 'gadget_action') for time in shots]
    events += [(time, 'PlaySound', sound) for time, sound in sounds.items()]

    landings = [shot + hit for shot in shots for hit in hits]
    for time in landings:
        is_last = time == max(landings)
        events.append((time, 'CameraShake', shake if is_last else 'light'))

    events.append((act_length, 'BattleEvent', 'gadget_finish'))
    return events


# The controller of thrown gadgets. At the end they just disappear.
write_json('Clips/Gadgets/gone', dict(
    length=.18, parts=[dict(part='prop', scale='0: 0')],
    events=[dict(at=.18, call='BattleEvent', text='gadget_dead')]))
controller = (CONTENT / 'Animators/Gadget.json').read_text()
controller = controller.replace('Clips/Gadgets/leave', 'Clips/Gadgets/gone')
write('Animators/GadgetThrown.json', controller)


# ---------------------------------------------------------------- fire

# The shutter opens, and a beam of light hits the opponent three times.
gadget(
    'lantern', 'The flare lantern opens its shutter right in your face.', HAND,
    shots=[.4], hits=[.08, .3, .52], shake='heavy', sounds={.32: 'Gadget_Flare'},
    prop=[
        part('effects/glow', 9, active=between(.15, 1.05),
             scale=keys((.15, .2), (.4, 1, 'back_out'), (.9, 1), (1.05, .2))),
        part('items/gadget_lantern', 4, turn=keys(*swings(0, .35, 4, 9, -9)),
             move=recoil(.4, .62, .84, by=.3)),
        part('gadgets/shutter', 2.3, (0, -.2),
             scale=keys((.32, 1), (.4, (.05, 1), 'quad_in'), (1, (.05, 1)), (1.1, 1)))],
    shot=[
        part('gadgets/beam', (9.5, 7), (HAND[0] + .6, HAND[1] - .1), pivot='left',
             active=between(0, .68), turn=keys((0, 10)),
             scale=keys((0, .2), (.08, 1, 'cubic_out'), (.19, (1, .7)), (.3, 1), (.41, (1, .7)),
                        (.52, (1.05, 1.2)), (.68, (1, 0)))),
        spray('effects/trail_fire', 0, (HAND[0] + 1, HAND[1]), 34, .55, direction=(-8, 28),
              speed=(16, 24), life=(.25, .32), size=(1, 1.9), turn=(-100, -70), spin=(0, 0))])

# The glove leaves its box on a long arm, hits, and comes back.
gadget(
    'punch', 'The spring punch: a glove with a longer arm than allowed.', HAND,
    shots=[.5], hits=[.1], lasts=.42, shake='heavy',
    sounds={.02: 'Gadget_Windup', .48: 'Gadget_Spring', .6: 'Hit_Strong'},
    prop=[
        part('gadgets/punch_glove', 2.8, (1.7, .1), active='0: on, 0.5: off, 1: on',
             move='0: 0 0, 0.45: -0.9 0, 0.6: 0 0'),
        part('gadgets/punch_box', 3, (-.3, 0),
             scale='0: 1, 0.45: 0.75 1.15, 0.55: 1.1 0.9, 0.7: 1', move=recoil(.5, by=.8))],
    shot=[
        part('gadgets/punch_arm', (4.4, 1.6), (HAND[0] + .4, HAND[1]), pivot='left',
             active=between(0, .5),
             scale=keys((0, (.12, 1)), (.1, (1, .8), 'cubic_in'), (.3, (1, .8)), (.5, (.12, 1))),
             turn='0: 9'),
        part('gadgets/punch_glove', 2.8, active=between(0, .5),
             scale='0: 1, 0.1: 1.75 cubic_in, 0.14: 1.35 1.9, 0.3: 1.6, 0.5: 1',
             move=keys((0, (6, 3.8)), (.1, (10, 4.6), 'cubic_in'), (.3, (10, 4.6)),
                       (.5, (6, 3.8)))),
        wave(.1, (FAR - .4, 4.6), 11, '$spark_light'),
        spray('effects/star', .1, (FAR, 5), 7, direction=(-50, 110), size=(1, 1.7)),
        flash(.1, (FAR - .4, 4.6), 10)])


def firework(time, place, colour):
    """Returns the parts of a firework that flies out of the cracker and bursts at this time."""
    start = time - .34
    return [
        thrown('gadgets/firework', 3.6, round(start, 2), time, (4.8, 3.2), place, 3,
               turn=keys((start, 70), (time, -45, 'linear'))),
        wave(time, place, 7, colour),
        spray('effects/kite', time, place, 10, speed=(9, 14), brake=3, pull='0 -6', life=(.4, .5),
              size=(1, 1.7), colors=f'0: #FFFFFF, 0.2: {colour}'),
        flash(time, place)]


# The cracker shakes while its fuse burns. Then five fireworks burst, one after another.
BURSTS = [.34, .49, .64, .79, .94]
gadget(
    'cracker', 'The harbour cracker: the whole New Year at once.', (4.2, 1.9),
    shots=[.35], hits=BURSTS, lasts=.5, shake='heavy',
    sounds={0: 'Gadget_Fuse', **{.35 + time: 'Gadget_Bang' for time in BURSTS}},
    prop=[
        part('items/gadget_cracker', 4.8,
             turn=keys((0, 0), (.2, -22), *swings(.35, 1.1, 9, -14, -28, -22), (1.3, 0))),
        spray('effects/star', 0, (-.4, -2), 14, .4, speed=(2, 5), size=(.3, .6))],
    shot=[
        *firework(BURSTS[0], FACE, '#FFD22E'),
        *firework(BURSTS[1], (FAR + 1, 7), '#FF4775'),
        *firework(BURSTS[2], CHEST, '#3FE0AE'),
        *firework(BURSTS[3], (FAR - 2, 7.4), '#C86DEB'),
        *firework(BURSTS[4], (FAR, 4.8), '#FF9E57')])


# ---------------------------------------------------------------- ice

# A propeller on a stand blows a gale with snow.
gadget(
    'whirl', 'The whirl: a propeller full of glacier air.', (4.5, 2),
    shots=[.35], hits=[.2, .38, .56, .74], lasts=.4, shake='heavy', sounds={.1: 'Gadget_Gale'},
    prop=[
        part('gadgets/stand', 4.2),
        part('gadgets/whirl', 4.8, (0, 2.2),
             turn='0: 0, 0.4: -360 quad_in, 1.1: -1800 linear, 1.5: -2160 quad_out',
             scale='0: 1, 0.4: 0.6 1.1, 1.1: 0.6 1.1, 1.5: 1')],
    shot=[
        spray('gadgets/gust', 0, (5.6, 4.2), 16, .7, area='0 4.5', direction=(-4, 8),
              speed=(20, 28), size=(2.2, 3.2), turn=(0, 0), spin=(0, 0)),
        spray('gadgets/snowflake', 0, (5.4, 4.2), 44, .75, area='0 4', direction=(-12, 20),
              speed=(16, 28), size=(.6, 1.4))])


def slinging(*moments):
    """Returns the keys of a sling that is drawn back and lets go at each of these moments."""
    steps = []
    for time in moments:
        steps += [(time - .04, 26), (time + .04, -22, 'cubic_in')]
    return steps


# Three snowballs.
gadget(
    'snow_sling', 'The snow sling throws last winter.', HAND,
    shots=[.04, .4, .76], hits=[.52], shake='heavy',
    sounds={.28: 'Gadget_Twang', .64: 'Gadget_Twang', 1: 'Gadget_Twang'},
    prop=[
        part('gadgets/sling', 3.8, (0, -1.7), pivot='bottom',
             turn=keys((0, 0), *slinging(.3, .66, 1.02), (1.35, 0, 'back_out')))],
    shot=[
        part('gadgets/snowball', 1.5, active=between(0, .52), turn='0.26: 0, 0.52: -200 linear',
             scale='0: 0.3, 0.1: 1, 0.28: 1, 0.52: 2.3',
             move=keys((0, (4.3, 5.1)), (.22, (2.7, 4.7)), *arc(.28, .52, (3.6, 5), FACE, 1.2))),
        spray('gadgets/puff', .52, FACE, 10, size=(1, 1.9), pull='0 -20', life=(.25, .35)),
        spray('gadgets/snowflake', .52, FACE, 6, life=(.25, .35), size=(1, 1.7)),
        flash(.52, FACE)])


def icicle(x, size, grown, lands):
    """Returns the parts of an icicle over the opponent. It grows, trembles, falls and breaks."""
    falls = lands - .16
    return [
        part('gadgets/icicle', size, (FAR + x, 10.4), pivot='top', active=between(0, lands),
             scale=keys((0, (.4, 0)), (grown, 1, 'back_out')),
             turn=keys(*swings(.2, falls, 5, 5, -5)),
             move=keys((falls, (0, 0)), (lands, (0, size - 5.4), 'quad_in'))),
        spray('effects/trail_ice', lands, (FAR + x, 6), 5, direction=(10, 170), pull='0 -30',
              life=(.25, .35), size=(1, 1.7)),
        flash(lands, (FAR + x, 6), 6)]


# The bell rings three times, and four icicles fall.
gadget(
    'ice_bell', 'The ice bell rings until icicles fall.', (4.6, 6.6),
    shots=[.2], hits=[.55, .7, .85, 1.0], shake='heavy',
    sounds={.15: 'Gadget_Bell', .45: 'Gadget_Bell', .75: 'Gadget_Bell'},
    prop=[
        wave(.15, (0, -2), 12, '$frost_light', .5),
        wave(.45, (0, -2), 12, '$frost_light', .5),
        wave(.75, (0, -2), 12, '$frost_light', .5),
        part('items/gadget_ice_bell', 4.2, pivot='top', turn=keys(*swings(0, 1.2, 7, 28, -28)))],
    shot=[
        *icicle(-1.4, 3.2, grown=.2, lands=.55),
        *icicle(1.3, 3.4, grown=.24, lands=.7),
        *icicle(-.5, 3.2, grown=.28, lands=.85),
        *icicle(.2, 5, grown=.32, lands=1.0)])


# ---------------------------------------------------------------- poison

def soup(sprite, size, start, goal):
    """Returns something that flies out of the kettle in a high arc."""
    end = start + .34
    return thrown(
        sprite, size, start, end, (6.2, 2.8), goal, 3.2,
        turn=keys((start, 0), (end, -260, 'linear')))


# The kettle boils, tips over, and pours soup with a fishbone in it.
gadget(
    'kettle', 'The marsh kettle: soup that nobody ordered.', (4.2, 1.9),
    shots=[.52], hits=[.34, .52, .7], lasts=.4, shake='heavy',
    sounds={0: 'Gadget_Bubble', .55: 'Paint'},
    prop=[
        spray('gadgets/spores', 0, (0, 1.4), 9, .5, direction=(70, 110), speed=(3, 6),
              life=(.4, .6)),
        part('items/gadget_kettle', 4, scale=keys(*swings(0, .42, 5, (1.1, .88), (.92, 1.1), 1)),
             turn='0.35: 0, 0.45: 14, 0.55: -38 back_out, 1.05: -38, 1.3: 0',
             move='0.4: 0 0, 0.55: 0.2 1.2, 1.05: 0.2 1.2, 1.3: 0 0 bounce_out')],
    shot=[
        soup('gadgets/soup', 2.2, 0, FACE),
        soup('gadgets/fishbone', 2.6, .18, CROWN),
        soup('gadgets/soup', 3.4, .36, CROWN),
        spray('effects/trail_poison', 0, (6.2, 2.8), 26, .5, direction=(58, 70), speed=(17, 21),
              pull='0 -50', life=(.45, .55)),
        spray('effects/trail_poison', .7, CROWN, 10, direction=(0, 180), pull='0 -40',
              life=(.3, .4), size=(1, 1.7)),
        flash(.7, CROWN)])


def squeezing(*moments):
    """Returns the keys of bellows that open, and are squeezed at each of these moments."""
    steps = []
    for time in moments:
        steps += [(time - .08, (.92, 1.45)), (time + .03, (1.1, .5), 'cubic_in')]
    return steps


# Three clouds of spores, with a few mushrooms in them.
gadget(
    'bellows', 'The spore bellows: mushroom dust, well aimed.', (4.6, 3.7),
    shots=[.3, .62, .94], hits=[.2], lasts=.42,
    sounds={.27: 'Gadget_Puff', .59: 'Gadget_Puff', .91: 'Gadget_Puff'},
    prop=[
        part('items/gadget_bellows', 4.4, turn='0: 0, 0.2: 10, 1.2: 10, 1.4: 0',
             scale=keys((0, 1), *squeezing(.3, .62, .94), (1.25, 1, 'back_out')))],
    shot=[
        spray('gadgets/spores', 0, (6.4, 4), 9, .12, direction=(-4, 30), speed=(16, 26), brake=4,
              life=(.4, .5), size=(2, 3.4), spin=(-80, 80),
              colors='0: #FFFFFFE6, 0.6: #FFFFFFCC, 1: #FFFFFF00', sizes='0: 0.2, 0.5: 1, 1: 1.2'),
        spray('gadgets/mushroom', 0, (6.4, 4), 4, direction=(0, 40), speed=(16, 22), pull='0 -22',
              brake=1.5, life=(.45, .55), size=(1, 1.5))])


def smell(sprite):
    """Returns a cloud around the opponent's head that spreads slowly."""
    return spray(
        sprite, .33, (FAR - .5, 4.4), 9, speed=(6, 14), brake=4, life=(.6, .75), size=(3, 4.6),
        spin=(-50, 50), colors='0: #FFFFFFE6, 0.5: #FFFFFFCC, 1: #FFFFFF00',
        sizes='0: 0.3, 0.4: 1, 1: 1.2')


# The bottle is squeezed, and its scent flies to the opponent and becomes a cloud.
gadget(
    'perfume', "Aunt Nettle's perfume: one puff clears a pier.", HAND,
    shots=[.48], hits=[.35], lasts=.75, shake='heavy',
    sounds={.05: 'Gadget_Windup', .46: 'Gadget_Puff', .8: 'Gadget_Bubble'},
    prop=[
        part('items/gadget_perfume', 3.8,
             scale='0: -1 1, 0.4: -1.2 1.2, 0.5: -1.25 0.8 cubic_in, 0.8: -1 1 elastic_out',
             turn='0: 0, 0.4: 10, 0.5: -14, 0.9: 0')],
    shot=[
        part('gadgets/scent', 4, active=between(0, .4), scale='0: 0.1, 0.35: 1 quad_out',
             move=keys((0, (5, 5.1)), (.35, FACE, 'quad_out'))),
        smell('gadgets/spores'),
        smell('gadgets/scent'),
        spray('gadgets/heart', .35, (FAR - .5, 4.6), 10, brake=2, pull='0 8', life=(.6, .75),
              turn=(-20, 20), spin=(-40, 40), size=(.9, 1.5))])


# ---------------------------------------------------------------- electro

# The coil hums ever faster. Then three bolts strike at once.
gadget(
    'coil', 'The storm coil hums, then does not.', (4.3, 2.2),
    shots=[.95], hits=[.04], lasts=.45, shake='heavy',
    sounds={0: 'Gadget_Hum', .95: 'Gadget_Thunder'},
    prop=[
        part('effects/glow', 8, (0, 1.1), active=between(.05, .72),
             scale='0.05: 0.2, 0.72: 1 quad_in'),
        *[wave(time, (0, 1.1), 6, '$spark_base', .25) for time in (.05, .25, .4, .5)],
        part('items/gadget_coil', 4.6, move=keys(*swings(0, .72, 17, (.12, 0), (-.12, 0), (0, 0))),
             scale='0: 1, 0.72: 1.15, 0.95: 1.15, 1.02: 1.2 0.8, 1.3: 1')],
    shot=[
        part('effects/light', 16, (FAR - 2, 4.4), tint='$spark_light', active=between(0, .35),
             color='0.1: #FFFFFF, 0.35: #FFFFFF00'),
        bolt(0, (4.5, 3.5), 8, turn=-12, thick=1.8, seconds=.42),
        bolt(0, (4.5, 3.5), 8, turn=28, thick=1.8, seconds=.42),
        bolt(0, (4.5, 3.5), 8, turn=9, thick=3.4, seconds=.42),
        spray('effects/trail_electro', .04, FACE, 14, size=(.9, 1.5))])


def pull(time):
    """Returns a ring that the magnet draws in."""
    end = time + .3
    return part(
        'gadgets/ring', (3, 6), (1.6, 0), tint='$rose_light', active=between(time, end),
        move=keys((time, (4.5, .4)), (end, (0, 0), 'quad_in')), scale=keys((time, 1), (end, .4)))


def attracted(sprite, size, time, source, y):
    """Returns something that flies from the opponent to the magnet, and sticks to it at `y`."""
    end = time + .25
    return part(
        sprite, size, active=between(time, 1.1), turn=keys((time, 0), (end, 380)),
        move=keys((time, source), (end, (6.4, y), 'cubic_in')))


# The magnet pulls a tin and two teeth out of the opponent, and then a thundercloud over him.
gadget(
    'magnet', 'The horseshoe magnet pulls tin, teeth and thunder.', HAND,
    shots=[.2], hits=[.1, .4, .9], shake='heavy',
    sounds={0: 'Gadget_Hum', .55: 'Block', .85: 'Block', 1.08: 'Gadget_Thunder'},
    prop=[
        *[pull(time) for time in (.05, .2, .35, .5, .65)],
        part('gadgets/magnet', 3.8, move=keys(*swings(0, 1, 19, (.15, 0), (-.05, 0), (0, 0))))],
    shot=[
        attracted('gadgets/tin', 1.9, .1, CHEST, 2.7),
        attracted('gadgets/tooth', 1.5, .4, FACE, 4.7),
        attracted('gadgets/tooth', 1.2, .46, FACE, 3.8),
        part('gadgets/storm_cloud', 6, active=between(.4, 1.24),
             move=keys((.4, (FAR + 8, 11.5)), (.8, (FAR, 8.9), 'back_out')),
             scale='1.1: 1, 1.24: 0'),
        bolt(.86, (FAR, 8.3), 7.4, turn=-92, thick=3.6, seconds=.3)])

# The eel comes out of its jar, and gives three shocks.
gadget(
    'eel_jar', 'The eel jar: a polite eel with firm opinions.', (4.3, 1.6),
    shots=[.78, .98, 1.18], hits=[.03], lasts=.3, shake='heavy',
    sounds={.05: 'Gadget_Bubble', .77: 'Gadget_Zap', .97: 'Gadget_Zap', 1.17: 'Gadget_Zap'},
    prop=[
        part('gadgets/eel', 4.4, (.4, .6), pivot='bottom', scale='0: 0.5, 0.2: 1 back_out',
             turn=keys((.2, 0), (.36, -42), (.46, -42), (.6, 6), *swings(.72, 1.4, 6, -16, 6))),
        part('gadgets/jar', 3.4)],
    shot=[
        bolt(0, (5.6, 5.2), 6.2, turn=-4, thick=2.8, seconds=.17),
        spray('effects/trail_electro', .03, FACE, 6, life=(.2, .28))])


# ---------------------------------------------------------------- beast

# A chip flies to the opponent, and a flock of gulls after it.
gadget(
    'whistle', 'The gull whistle: forty gulls, one chip.', (4, 4.6),
    shots=[.1], hits=[.75, .88, 1.01, 1.14, 1.27], lasts=.5, shake='heavy',
    sounds={.02: 'Gadget_Whistle', .55: 'Gadget_Gulls'},
    prop=[
        wave(.05, (.6, .6), 7, '$canvas_light', .3),
        wave(.17, (.6, .6), 7, '$canvas_light', .3),
        wave(.29, (.6, .6), 7, '$canvas_light', .3),
        part('gadgets/whistle', 2.6, scale=keys(*swings(0, .45, 7, 1.2, 1.05, 1)))],
    shot=[
        part('gadgets/chip', 2, active=between(0, 1.27),
             move=keys(*arc(0, .4, (4, 4), (FAR - .2, 8), 3)), turn='0: 0, 0.4: -400 linear'),
        # the flock: the whistle's icon shows the gull that it calls
        spray('items/gadget_whistle', .35, (-4, 10.5), 40, .6, area='2 6', direction=(-22, -14),
              speed=(32, 38), life=(.7, .8), size=(1.6, 2.6), turn=(-45, -20), spin=(-30, 30),
              sizes='0: 1'),
        spray('effects/kite', .75, FACE, 20, .55, speed=(4, 9), size=(.4, .8))])


def falling_crab(lands, x):
    """Returns a crab that falls on the opponent's head, and bounces off to the side.

    `x` tells where it lands, measured from his middle.
    """
    side = math.copysign(1, x)
    falls = lands - .2
    above, head, floor = (FAR, 8.6), (FAR + x, 5.8), (FAR + side * 2.6 + 2 * x, .9)
    return part(
        'gadgets/crab', 3.5, active=between(falls, lands + .42),
        turn=keys((falls, 0), (lands, 20 * x), (lands + .4, -360 * side)),
        move=keys((falls, above), (lands, head, 'quad_in'),
                  *arc(lands + .02, lands + .4, head, floor, 2)))


# The basket flies over the opponent, and its flap opens. Four crabs fall out.
LANDINGS = [.8 + .14 * i for i in range(4)]
gadget(
    'crab_basket', 'The crab basket opens on the wrong side.', HAND, is_thrown=True,
    shots=[.3], hits=LANDINGS, lasts=.45, shake='heavy',
    sounds={.02: 'Gadget_Windup', .3: 'Dodge', .85: 'Gadget_Claws'},
    prop=[
        part('items/gadget_crab_basket', 3.8, active='0: on, 0.3: off',
             turn=keys(*swings(0, .3, 4, 10, -10)))],
    shot=[
        falling_crab(LANDINGS[0], -.9),
        falling_crab(LANDINGS[1], .8),
        falling_crab(LANDINGS[2], -.2),
        falling_crab(LANDINGS[3], .3),
        part('gadgets/basket_flap', (2.8, .7), (FAR - 1.4, 7.8), pivot='left',
             active=between(.4, 1.5), turn='0.52: 0, 0.72: -110 back_out'),
        part('items/gadget_crab_basket', 3.8, move=keys(*arc(0, .4, HAND, (FAR, 9.2), 2.5)),
             active=between(0, .6)),
        part('gadgets/basket', 3.8, (FAR, 9), active=between(.6, 1.65),
             turn=keys(*swings(.6, 1.3, 7, 7, -7)), scale='1.45: 1, 1.65: 0 back_in')])


def hoof_dust(time, x):
    """Returns the dust that the ram leaves behind where it ran."""
    return spray(
        'gadgets/puff', time, (x, .4), 4, direction=(90, 180), speed=(2, 5), size=(1.2, 2),
        colors='0: #F0D5A6')


# A ram runs through the ring, hits the opponent, and runs on.
gadget(
    'ram_horn', 'The ram horn: somebody answers at full speed.', (4.2, 4.8),
    shots=[.6], hits=[.5], lasts=.45, shake='heavy',
    sounds={.03: 'Gadget_Horn', .6: 'Gadget_Hooves', 1.1: 'Hit_Strong'},
    prop=[
        wave(.08, (1.2, 1), 10, '$fang_light', .4),
        wave(.24, (1.2, 1), 10, '$fang_light', .4),
        wave(.4, (1.2, 1), 10, '$fang_light', .4),
        part('items/gadget_ram_horn', 3.6,
             scale=keys((0, 1), *swings(.08, .7, 9, 1.25, 1.15, 1.1), (.85, 1)))],
    shot=[
        hoof_dust(.14, -4),
        hoof_dust(.23, -.8),
        hoof_dust(.32, 2.4),
        hoof_dust(.41, 5.6),
        part('gadgets/ram', (7.5, 6), (0, 2.4),
             move=keys((0, (-12, 0)), (.5, (FAR - 4.4, 0), 'linear'), (.58, (FAR - 4.2, .2)),
                       (.94, (FAR + 14, 1.5), 'quad_in')),
             turn=keys(*swings(0, .48, 6, 7, -9), (.54, -14), (.8, 10))),
        wave(.5, CHEST, 12, '$canvas_light'),
        spray('effects/star', .5, CHEST, 8, direction=(-20, 120), size=(1, 1.7)),
        flash(.5, CHEST, 11)])


# ---------------------------------------------------------------- gadgets that aren't items

# A booster: the rocket flies up, and comes down on the opponent.
gadget(
    'rocket', 'The rocket goes up, and comes down on the opponent.', (5.7, 2.2), is_item=False,
    is_thrown=True,
    shots=[.8], hits=[.3], lasts=.6, shake='heavy',
    sounds={0: 'Gadget_Fuse', .4: 'Synth_Whoosh', 1.1: 'Gadget_Thunder'},
    prop=[
        spray('gadgets/puff', .15, (0, -1.8), 18, .45, direction=(0, 180), speed=(3, 7),
              size=(1.2, 2.2)),
        part('boosters/rocket', 4.6, turn=keys(*swings(0, .4, 7, 47, 41, 44)),
             move='0.4: 0 0, 0.75: 1.5 20 cubic_in', active='0: on, 0.75: off')],
    shot=[
        part('boosters/rocket', 5.4, active=between(0, .3), turn='0: -120',
             move=keys((0, (FAR - 5, 22)), (.3, (FAR - .4, 6), 'linear'))),
        # The explosion: smoke, a burst with a star in it, a shock wave and sparks.
        spray('gadgets/puff', .3, (FAR, 4), 12, speed=(8, 14), brake=4, life=(.45, .58),
              size=(2.4, 4), colors='0: #FFD22E, 0.4: #FF5A36, 1: #52637B'),
        part('effects/burst', 11, (FAR, 4.6), active=between(.3, .55),
             scale='0.3: 0.3, 0.42: 1 back_out, 0.55: 0.6', color='0.45: #FFFFFF, 0.55: #FFFFFF00'),
        part('effects/star', 7, (FAR, 4.6), active=between(.3, .52),
             scale='0.3: 0.3, 0.4: 1 back_out, 0.52: 0.2', turn='0.3: 0, 0.52: -50 linear'),
        wave(.3, (FAR, 4.6), 18, '$spark_light'),
        spray('effects/trail_fire', .3, (FAR, 4.6), 18, speed=(10, 20), size=(1, 1.8))])
write_record('airstrike_faster_bonus', 'items/airstrike_faster_bonus', 'rocket', GAP)

# The weapon of an anomaly. Each shot is a potato that bounces off the opponent.
VOLLEY = [.15, .26, .37, .48, .59]
gadget(
    'cannon', 'The potato cannon trundles after the hero and shoots volleys of five.', (0, .7),
    is_item=False, kind='AnomalyGadgetModel', far=6,
    shots=VOLLEY, hits=[.2], lasts=.2, sounds={time: 'Gadget_Bang' for time in VOLLEY},
    prop=[
        part('gadgets/cannon_barrel', 2.6, (.3, .8), turn='0: 0, 0.1: 28, 0.8: 28, 1: 0',
             scale=keys(*swings(.1, .7, 9, (.8, 1.15), 1, 1))),
        part('gadgets/cannon_cart', 2.4)],
    shot=[
        spray('gadgets/puff', 0, (1.5, 2.1), 3, speed=(1, 4), life=(.2, .3)),
        part('gadgets/potato', 1.2,
             move=keys(*arc(0, .2, (1.4, 2), (5, 4.6), .8),
                       *arc(.21, .39, (5, 4.6), (3.4, .3), 1.4)),
             turn='0: 0, 0.39: -500 linear')])
write_record('gadget_bandits_turret', 'items/gadget_bandits_turret', 'cannon', distance=0)

# The weapon of another anomaly: a crab that fights. Its template is written by hand.
write_record(
    'gadget_beast_mutant', 'items/gadget_beast_mutant', 'giant_crab', distance=0, slot='beast',
    is_fighter=True)
