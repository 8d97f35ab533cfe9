#!/usr/bin/env python3
"""Writes the fighters' clips and their controller from poses: art/moves.py

A pose says how a body differs from its rest, in pixels of the drawing and degrees counter-clockwise; what it doesn't name
is at rest. A clip is a row of moments: (seconds, pose, the course on the way there). Battles play attacks and reactions
2.3 times as fast, and the pose between two opponents 1.9 times. The gadget_ clips are written by hand.
"""
import cmath
import json
import math
from pathlib import Path

BUILTIN = Path(__file__).resolve().parent.parent / 'content' / 'builtin'
RESTING = dict(move=(0, 0), turn=0, scale=(1, 1), color='#FFFFFF', active=False)


def arm(swing=0, point=0, stretch=1, fist=1):
    """How far the arm swings forward, where its glove points, and how both grow."""
    return swing, point, stretch, fist


def pose(x=0, y=0, spin=0, squash=0, lean=0, drop=0, head=0, nod=(0, 0), swell=1, near=arm(), far=arm(), legs=(0, 0), lift=(0, 0),
         eyes=1, sway=0, twist=0, **more):
    """`twist` brings the near shoulder forward and the far one back. `more` are further tracks, named part__track."""
    tracks = {('whole', 'move'): (x, y), ('whole', 'turn'): spin, ('whole', 'scale'): (1 + squash, 1 - squash),
              ('shadow', 'move'): (x, 0), ('shadow', 'scale'): (max(1 - max(y, 0) / 600, .5),) * 2,
              ('torso', 'turn'): lean, ('torso', 'move'): (0, -drop), ('head', 'turn'): head, ('head', 'move'): nod,
              ('head', 'scale'): (swell, swell), ('eyes', 'scale'): (1, max(eyes, .24)),
              ('arm_near', 'move'): (twist, 0), ('arm_far', 'move'): (-twist / 2, 0)}
    for side, (swing, point, stretch, fist), leg, raised in (('near', near, legs[0], lift[0]), ('far', far, legs[1], lift[1])):
        tracks |= {(f'arm_{side}', 'turn'): swing, (f'arm_{side}', 'scale'): (stretch, stretch),
                   (f'glove_{side}', 'turn'): point - swing - lean, (f'glove_{side}', 'scale'): (fist / stretch,) * 2,
                   (f'leg_{side}', 'turn'): leg, (f'leg_{side}', 'move'): (0, raised)}
    for part, share in dict(scarf=.6, coat=1, plait=1.4, wings=.8, tail=.25, pack=.3).items():
        tracks[part, 'turn'] = sway * share
    return tracks | {tuple(name.split('__')): value for name, value in more.items()}


def written(value):
    if isinstance(value, tuple):
        return ' '.join(map(written, value))
    return ('off', 'on')[value] if isinstance(value, bool) else value if isinstance(value, str) else f'{round(value, 3) + 0:g}'


def keys(moments, part, track):
    """One track through all moments, without the keys that change nothing; empty when it rests throughout."""
    values = [written(moment[1].get((part, track), RESTING[track])) for moment in moments]
    if set(values) == {written(RESTING[track])}:
        return ''
    needed = [i for i, value in enumerate(values) if i == 0 or {*values[i - 1:i + 2]} != {value}]
    return ', '.join(' '.join([f'{written(moments[i][0])}:', values[i], *moments[i][2:]]) for i in needed)


def rows(name, entries):
    return f'  "{name}": [\n' + ',\n'.join('    ' + json.dumps(entry) for entry in entries) + '\n  ]'


def clip(name, *moments, events=(), loop=False, **tracks):
    """`tracks`, named part__track, keep their own time and are written as the game reads them."""
    parts = {}
    for part, track in dict.fromkeys(key for moment in moments for key in moment[1]):
        if text := keys(moments, part, track):
            parts.setdefault(part, dict(part=part))[track] = text
    for key, text in tracks.items():
        part, track = key.split('__')
        parts.setdefault(part, dict(part=part))[track] = text
    lines = [f'  "length": {written(moments[-1][0])}' + ', "loop": true' * loop, rows('parts', parts.values())]
    lines += [rows('events', sorted(events, key=lambda event: event['at']))] if events else []
    (BUILTIN / 'Clips' / 'Fighter' / f'{name}.json').write_text('{\n' + ',\n'.join(lines) + '\n}\n')


def event(at, text, call='BattleEvent'):
    return dict(at=round(at, 3), call=call) | (dict(text=text) if text else {})


REST = pose()
# The faces of heroes. Other fighters always look the same.
FIERCE = dict(fierce__active='0: on')
GLAD = dict(glad__active='0: on', gaze__scale='0: 0')
ATTACKS = []


class Blow(tuple):
    """A moment at which a blow lands. The pose is held for a little, so that the eye can catch it."""


def blow(at, contact, hold=.2, course='cubic_in'):
    return Blow([(at, contact, course), (at + hold, contact)])


def attack(name, *steps, end, heavy=False, own=False):
    """The last blow of a heavy one shakes the ring. Big bodies have longer arms and lunge less, unless the attack is their own."""
    moments = [(0, REST), *(moment for step in steps for moment in (step if isinstance(step, Blow) else [step])), (end, REST)]
    if not own:
        moments = [(at, tracks | {('bulk', 'move'): (-.8 * max(tracks['whole', 'move'][0], 0), 0)}, *course)
                   for at, tracks, *course in moments]
    hits = [step[0][0] for step in steps if isinstance(step, Blow)]
    events = [event(hits[0] - .25, 'trailStart'), event(hits[-1] + .15, 'trailStop')]
    for at in hits:
        events += [event(at - .2, 'Swing', 'PlaySound'), event(at - .1, 'allowBlock'), event(at - .1, 'allowDodge'), event(at, 'attack')]
    events += [event(hits[-1], 'heavy' if heavy else 'light', 'CameraShake'), event(end, '', 'AnimationFinish')]
    clip(f'attack_{name}', *moments, events=events, **FIERCE)
    ATTACKS.append(f'attack_{name}')


# ---------------------------------------------------------------- attacks
# Fighters stand so that a face is about 450 pixels away. A chain brings many plain blows in a row: they are brisk.

LUNGE = dict(legs=(-34, 22), drop=10, sway=-22)
GUARD = arm(-20, 20)


def coiled(x=-30):
    return pose(x, squash=.05, lean=10, drop=12, head=-6, near=arm(-70, 10), far=arm(10, 10), sway=10)


def jabbing(x=140):
    return pose(x, lean=-8, head=4, far=arm(46, -4, 1.4, 1.2), near=arm(-30, 20), **LUNGE)


def crossing(x=170, fist=1.3):
    return pose(x, lean=-10, head=10, twist=96, near=arm(54, 4, 1.35, fist), far=arm(-50, 30), **LUNGE)


def crouched(x=0):
    return pose(x, squash=.13, lean=-8, drop=20, near=arm(-60, -10), far=arm(-30, 0), sway=8)


def rising(x=210, y=50):
    return pose(x, y, squash=-.07, lean=6, head=14, twist=130, near=arm(50, 48, 1.6, 1.5), far=arm(-70, -20), legs=(-26, 30), sway=26)


def raised(x, y, fist=1.4):
    return pose(x, y, squash=-.06, lean=18, head=6, near=arm(186, 150, 1.5, fist), far=arm(50, 70), legs=(-40, 24), sway=24)


def hammered(x=150, fist=1.65):
    return pose(x, squash=.07, lean=-14, head=12, twist=110, near=arm(68, -8, 1.4, fist), far=arm(-30, 10), eyes=.6, **LUNGE)


def butting(x=220):
    return pose(x, 24, spin=-16, lean=-20, head=-10, nod=(20, 0), near=arm(-80, -70), far=arm(-80, -70), legs=(-44, -14), eyes=.2, sway=-10)


def reared(x=-60):
    return pose(x, squash=.04, lean=22, head=16, near=arm(-20, 40), far=arm(10, 50), legs=(-10, 16), sway=12)


attack('jab', (.26, pose(-20, squash=.04, lean=7, drop=8, far=arm(-46, 10), near=GUARD), 'quad_out'), blow(.44, jabbing()), end=.82)
attack('cross', (.3, coiled(), 'quad_out'), blow(.52, crossing()), end=.92)
attack('hook', (.34, raised(10, 20, 1.1), 'quad_out'), blow(.56, hammered(165, 1.3)), end=.98)
attack('kick', (.26, crouched(-20), 'quad_out'),
       (.44, pose(110, 130, spin=14, legs=(20, 40), near=arm(-40, 0), sway=20), 'quad_out'),
       blow(.6, pose(330, 130, spin=40, lean=-6, legs=(20, 58), leg_far__scale=(1.35, 1.35), leg_far__move=(20, -14), near=arm(-70, -60), far=arm(10, 20), sway=-24)),
       (.94, crouched(60), 'sine_in'), end=1.1)
attack('one_two', (.2, pose(-10, lean=6, far=arm(-46, 10)), 'quad_out'), blow(.36, jabbing(), .08), (.62, coiled(70)),
       blow(.8, crossing()), end=1.2)

attack('uppercut', (.3, coiled(-40), 'quad_out'), (.56, crouched(130)), blow(.76, rising(), .2), (1.2, rising(170, 110), 'quad_out'),
       (1.5, crouched(50), 'quad_in'), end=1.8, heavy=True)
attack('smash', (.28, crouched(-20), 'quad_out'), (.7, raised(80, 150), 'quad_out'), blow(.94, hammered(), .26), end=1.8, heavy=True)
attack('headbutt', (.4, reared(), 'quad_out'), (.56, reared(-76)), blow(.8, butting(), .22),
       (1.3, pose(80, lean=10, head=12, eyes=.4, sway=14)), end=1.7, heavy=True)

attack('combo', (.2, coiled(), 'quad_out'), blow(.38, jabbing(), .08), (.62, coiled(70)), blow(.8, crossing(), .08),
       (1.14, crouched(140)), blow(1.34, rising(), .22), (1.9, crouched(60), 'quad_in'), end=2.2, heavy=True)
attack('flurry', (.3, coiled(-40), 'quad_out'),
       *(blow(.5 + .27 * i, crossing(160) if i % 2 else jabbing(145), .07) for i in range(4)),
       (1.84, raised(110, 140), 'quad_out'), blow(2.08, hammered(130, 1.9), .28), end=2.9, heavy=True)


def wound(turns, fist):
    return pose(-50, squash=.05, lean=12, drop=12, near=arm(360 * turns, 360 * turns - 50, 1.3, fist), far=arm(20, 20), legs=(-12, 14), sway=10)


def turned(moment, turns):
    """The pose with the near arm that many whole turns further."""
    return moment | {('arm_near', 'turn'): moment['arm_near', 'turn'] + 360 * turns}


# The arm comes to rest in the blink of an eye, whole turns at once.
attack('windmill', (.3, coiled(-50), 'quad_out'), (1.5, wound(-3.3, 2), 'quad_in'),
       (1.9, turned(raised(20, 130, 2.5), -4), 'quad_out'), blow(2.16, turned(hammered(60, 2.6), -4), .4),
       (2.561, hammered(60, 2.6), 'linear'), end=3.3, heavy=True)

# The champions' own.
attack('crab', (.3, pose(-40, squash=.1, near=arm(120, 100, 1.1, 1.2), far=arm(80, 80, 1, 1.2), legs=(-20, 20)), 'quad_out'),
       blow(.56, pose(70, lean=-8, far=arm(36, -20, 1.1, 1.35), near=arm(110, 90, 1, 1.2), legs=(24, -20), sway=-20), .08),
       (.84, pose(50, 30, near=arm(130, 110, 1.2, 1.4), far=arm(70, 70), legs=(-24, 24), sway=16)),
       blow(1.06, hammered(150, 1.5), .2), end=1.8, heavy=True)


def showing(size, **rest):
    """A pose in which the champion's prop is out."""
    return pose(prop__active=True, prop__scale=size, **rest)


def spitting(name, drawn, out):
    """He takes a breath, and the prop shoots from his mouth."""
    attack(name, (.6, drawn, 'quad_out'), (.76, drawn | {('prop', 'active'): True, ('prop', 'scale'): (.1, .4)}),
           *out, (out[-1][1][0] + .2, showing((.1, .4)), 'quad_in'), (out[-1][1][0] + .201, pose(prop__scale=(.1, .4))),
           end=out[-1][1][0] + .5, heavy=True, own=True)


spitting('toad', pose(-30, squash=.12, lean=10, head=12, swell=1.12, eyes=.5),
         [blow(.94, showing((1, 1), x=20, lean=-6, head=-2, near=arm(-40, -20), far=arm(-40, -30), sway=-16), .22)])
spitting('doldrum', pose(-30, 30, lean=12, head=8, swell=1.4, near=arm(-50, -20), far=arm(-20, -30), sway=12),
         [blow(.96, showing((1, 1.1), x=-10, lean=-8, swell=.92, eyes=.3, far=arm(-40, -40), sway=-26), .1),
          blow(1.3, showing((1.2, 1.4), x=-40, lean=-10, swell=.84, eyes=.2, far=arm(-40, -40), sway=-34), .2)])
spitting('furnace_eel', pose(-30, squash=-.06, lean=16, head=20, whole__color='#FFC9A0', sway=12),
         [blow(.94 + .26 * i, showing((.9 + .08 * i, (1.2, .8, 1.4)[i]), x=10, lean=-6, head=(0, -5, 0)[i], far=arm(-40, -40), sway=-18), .08)
          for i in range(3)])
attack('ram', (.3, pose(-70, lean=-14, head=-20, legs=(-40, 0))), (.46, pose(-80, lean=-14, head=-20, legs=(10, 0))),
       (.62, pose(-90, lean=-16, head=-24, legs=(-44, 0))), (.78, crouched(-100)), blow(1.02, butting(190), .26),
       (1.6, pose(30, 50, lean=14, head=10, eyes=.4, sway=20), 'quad_out'), end=2, heavy=True, own=True)


def rolled(x, degrees, hub=270):
    """Rolled up and turned about his middle."""
    shift = hub * 1j * (1 - cmath.rect(1, math.radians(degrees)))
    return pose(x + shift.real, shift.imag, spin=degrees, near=arm(-20, 40), far=arm(-50, 20), legs=(40, 40), lift=(40, 40),
                shadow__move=(x, 0), shadow__scale=(1, 1), wheel__turn=degrees / 2)


attack('grindstone', (.3, rolled(-50, 30), 'quad_out'),
       *(blow(.38 + .05 * i, rolled(min(-50 + 22 * i, 200), -30 * i), .001, 'linear') if i in (12, 18, 24) else
         (.38 + .05 * i, rolled(min(-50 + 22 * i, 200), -30 * i), 'linear') for i in range(25)),
       (1.582, rolled(200, 0), 'linear'), (1.9, pose(90, 60, lean=10, sway=16), 'quad_out'), end=2.3, heavy=True, own=True)
attack('walrus', (.4, pose(squash=.1, lean=-6, head=-18, near=arm(-70, -60), far=arm(40, 40), eyes=.15)), (.56, crouched()),
       (.96, pose(60, 150, spin=10, squash=-.08, near=arm(150, 130), far=arm(90, 90), sway=26), 'quad_out'),
       blow(1.2, pose(170, 20, spin=-8, squash=.16, lean=-6, near=arm(60, -10, 1.2, 1.2), far=arm(40, -20), eyes=.2, sway=-30), .28),
       end=2.1, heavy=True, own=True)
attack('angler', (.3, pose(20, lean=-8, head=-10, prop__scale=(.2, .2))), (.301, showing((.2, .2), x=20, lean=-8, head=-10)),
       (.56, showing((1.2, 1.2), x=20, lean=-8, head=-10, eyes=.3, prop__turn=30), 'back_out'),
       (.84, showing((.1, .1), x=-40, lean=18, head=22, swell=1.2)), (.841, pose(-40, lean=18, head=22, swell=1.2, prop__scale=(.1, .1))),
       blow(1.08, pose(170, lean=-14, head=-6, swell=1.35, near=arm(-70, -50), far=arm(-70, -50), eyes=.3, **LUNGE), .24), end=1.9, heavy=True, own=True)
FLYING = dict(x=-20, near=arm(150, 130), far=arm(90, 90), legs=(-24, -14))
attack('thunder_crow', (.26, crouched()), (.5, pose(y=70, sway=-30, **FLYING), 'quad_out'), (.7, pose(y=60, sway=34, **FLYING)),
       (.9, pose(y=90, sway=-30, prop__scale=(.6, .2), **FLYING)), (.901, showing((.6, .2), y=90, sway=-30, **FLYING)),
       blow(1.06, showing((1, 1), y=70, sway=30, **FLYING), .26), (1.4, showing((.2, 1), y=70, sway=-20, **FLYING)),
       (1.401, pose(y=70, sway=-20, **FLYING)), (1.7, crouched(), 'quad_in'), end=2, heavy=True, own=True)
attack('kite_dragon', (.3, reared(-40), 'quad_out'),
       *(step for i, height in enumerate((-30, 30, 0)) for step in (
           blow(.54 + .44 * i, pose(120 + 20 * i, lean=-8, head=height / 3, nod=(60, height), swell=1.1 + .08 * i, legs=(-30, 30), sway=-14), .1),
           (.82 + .44 * i, pose(70, 30, lean=12, head=16, legs=(30, -30), sway=16)))), end=2.1, heavy=True, own=True)


# ---------------------------------------------------------------- standing, walking, taking blows

def breathing(share, **rest):
    return pose(**dict(drop=7 * share, squash=.008 * share, head=-1.5 * share, nod=(0, -3 * share), near=arm(-4 * share, 3 * share),
                       far=arm(4 * share, -3 * share), sway=8 * share - 4) | rest)


# Opponents keep an eye on the hero: their brows are part of their eyes, and would turn into a scratch.
BLINK = dict(eyes__scale='0: 1, 2.5: 1, 2.57: 1 0.65, 2.68: 1', gaze__scale='0: 1, 2.5: 1, 2.57: 1 0.4, 2.68: 1')
# At rest he smiles; once he has walked into the ring he looks fierce.
for name, face in dict(rest={}, idle=FIERCE).items():
    clip(name, *((.9 * i, breathing(i % 2)) for i in range(5)), loop=True, **BLINK, **face, wheel__turn='0: 0, 3.6: -180 linear')
clip('walk', *((.12 * i, pose(y=14 * (i % 2), lean=-6, head=3, legs=(30 * step, -30 * step), near=arm(-18 * step), far=arm(18 * step),
                              sway=-8 - 8 * (i % 2))) for i, step in enumerate((1, 0, -1, 0, 1))), loop=True, **FIERCE)

STRUCK = dict(near=arm(30, 50), far=arm(30, 50), eyes=.6, groan__active=True, wince__active=True)
clip('hit', (0, pose(-30, squash=-.05, lean=12, head=14, whole__color='#FF9A8A', **STRUCK)),
     (.16, pose(-70, 8, spin=5, lean=18, head=20, legs=(6, 26), sway=26, **STRUCK), 'cubic_out'),
     (.42, pose(-74, spin=3, lean=15, head=16, legs=(4, 18), sway=14, **STRUCK)),
     (.68, pose(-60, squash=.05, lean=6, head=-6, eyes=.7, sway=-8)), (1.05, REST), gaze__scale='0: 0, 0.679: 0, 0.68: 1', fierce__active='0: off, 0.68: on')
COVERED = dict(squash=.06, lean=-4, drop=16, head=-10, nod=(-8, -12), near=arm(70, 66, 1.5, 1.15), far=arm(26, 62, 1, 1.15), eyes=.4, legs=(-14, 10))
clip('block', (0, REST), (.1, pose(**COVERED), 'cubic_out'), (.24, pose(-40, sway=18, **COVERED), 'cubic_out'), (.55, pose(-34, **COVERED)), (.9, REST), **FIERCE)
AWAY = dict(lean=24, head=10, near=arm(-40, 10), far=arm(-30, 20), legs=(-10, 24))
clip('dodge', (0, REST), (.16, pose(-90, 30, spin=6, sway=26, **AWAY), 'cubic_out'), (.5, pose(-105, squash=.06, **AWAY)), (.95, REST), **FIERCE)


def seated(x=-20, y=-58, head=-8, **rest):
    """Who has lost sits on the floor, his feet before him, and sees stars."""
    return pose(**dict(x=x, y=y, lean=10, head=head, legs=(10, 14), leg_near__move=(100, 48), leg_far__move=(72, 52), near=arm(-100, -50),
                       far=arm(-120, -50), eyes=.45, sway=16, groan__active=True, knocked_out__active=True, dizzy__active=True) | rest)


clip('defeat', (0, pose(-30, lean=14, head=16, whole__color='#FF7A7A', **STRUCK)),
     (.2, pose(-10, 90, spin=26, lean=10, head=16, legs=(40, 60), sway=30, **STRUCK), 'quad_out'),
     (.42, seated(squash=.12, head=-16), 'quad_in'), (.54, seated(y=-18, head=8), 'quad_out'), (.66, seated(), 'quad_in'), (1, seated(head=-12)),
     gaze__scale='0: 0', leaving__color='0: #FFFFFF, 0.8: #FFFFFF, 1: #FFFFFF00')
CHEERING = dict(near=arm(200, 124, 1.4, 1.1), far=arm(30, 42, 1.5, 1.1), head=6)
clip('resurrect', (0, seated(head=-12)), (.2, seated(head=10)), (.36, seated(head=-10)),
     (.5, seated(head=0, eyes=1, groan__active=False, knocked_out__active=False, dizzy__active=False,
                whole__color='#FFF3C8')), (.66, crouched(-20)),
     (.92, pose(-10, 90, squash=-.06, legs=(-16, 18), sway=22, **CHEERING), 'quad_out'), (1.16, pose(squash=.1, **CHEERING), 'quad_in'), (1.6, REST),
     gaze__scale='0: 0, 0.499: 0, 0.5: 1', fierce__active='0: off, 0.5: on', events=[event(.4, 'heal'), event(1.6, 'resurrected')])


def hop(at, height=70):
    return [(at, pose(squash=.08, drop=8, **CHEERING)), (at + .22, pose(y=height, squash=-.05, legs=(-14, 16), sway=20, **CHEERING), 'quad_out'),
            (at + .44, pose(sway=-12, **CHEERING), 'quad_in'), (at + .52, pose(squash=.08, drop=8, **CHEERING), 'quad_out')]


clip('victory', *hop(0), (.85, pose(squash=.08, drop=8, **CHEERING)), loop=True, **GLAD)
# A sail is drawn across the ring; behind it he goes back to his corner.
clip('step_win', (0, REST), *hop(.2), (1.3, pose(**CHEERING)), (1.7, REST), (2.7, REST), **GLAD,
     curtain__active='0: off, 0.8: on, 2.6: off', curtain__move='0: 3000 0, 0.8: 3000 0, 1.5: 0 0 quad_in, 1.9: 0 0, 2.6: -3000 0 quad_out',
     events=[event(.9, 'Synth_Whoosh', 'PlaySound'), event(1.7, 'background_closed'), event(2.1, 'heal'), event(2.6, 'background_opened')])


def charging(fist, shiver=0):
    return pose(-16 + shiver, squash=.04, lean=6, drop=12, head=-4, near=arm(-112, 70, 1.3, fist), far=arm(14, 4), legs=(-12, 12), sway=10 + 3 * shiver)


clip('charge', (0, REST), (.2, charging(1.1), 'back_out'), *((.3 + .1 * i, charging(1.15 + .03 * i, 3 - 6 * (i % 2))) for i in range(8)),
     (1.3, charging(1.36)), (1.6, REST), **FIERCE)

# ---------------------------------------------------------------- in the menus

clip('glove', *((i, breathing(i % 2, head=-5, near=arm(4, -6 + 6 * (i % 2), 1, 1.3), far=arm(24, 30 + 6 * (i % 2), 1.5, 1.3))) for i in range(5)),
     loop=True, **BLINK)
# He holds up what he has won.
HOLDING = dict(near=arm(172, 136, 1.5, 1.2), far=arm(70, 60, 1.6, 1.2), head=8, arm_near__move=(-22, 40), arm_far__move=(20, 46))
clip('hold', *((.8 * i, breathing(i % 2, **HOLDING)) for i in range(5)), loop=True, **BLINK | GLAD)
# He lifts a large prize beside his head, on the glove of his far arm. The near arm hangs back, and
# shows the far shoulder.
PRESENTING = dict(near=arm(-76, -96, 1, 1.05), far=arm(40, 46, 1.5, 1.25), arm_far__move=(26, 2), lean=8, head=0, nod=(-20, 0))
clip('present', *((.8 * i, breathing(i % 2, **PRESENTING)) for i in range(5)), loop=True, **BLINK | GLAD)
# The same with a weak prize, or when his clan has lost: he looks down, and doesn't smile.
GLUM = dict(head=-9, eyes=.6, groan__active=True)
clip('present_calm', *((.9 * i, breathing(i % 2, **PRESENTING | GLUM)) for i in range(5)), loop=True)
clip('glum', *((.9 * i, breathing(i % 2, **GLUM | dict(near=arm(-30), far=arm(-30)))) for i in range(5)), loop=True)
clip('select', (0, REST), *hop(.14, 44), (.95, pose(**CHEERING)), (1.3, REST), **GLAD)
SHINE = dict(shine__active='0: on, 0.9: off', shine__scale='0: 0.2, 0.3: 1 back_out, 0.6: 1.05, 0.9: 0 quad_in', shine__turn='0: 0, 0.9: -40 linear')
clip('upgrade_health', (0, REST), *hop(.12, 56), (.95, REST), **SHINE, **GLAD)
clip('upgrade_damage', (0, REST), (.14, coiled(-14), 'quad_out'), (.26, crossing(20, 1.4), 'cubic_in'), (.55, crossing(16)), (.9, REST), **SHINE, **FIERCE)


# ---------------------------------------------------------------- the controller

def state(name, **how):
    return dict(name=name, clip=f'Clips/Fighter/{name}', **how)


def once(name, trigger=None, **how):
    return state(name, enter=trigger or name, next='idle', **how)


def exits(**conditions):
    return [dict(to=to, when=when) for to, when in conditions.items()]


stands = dict(fade=.15, exits=exits(walk='walk != 0', gadget_activate='gadget_activate > 0', glove='idle_glove', hold='hold', present='present', present_calm='present_calm', glum='glum'))
states = [
    state('rest', **stands), state('idle', **stands), state('walk', exits=exits(idle='walk = 0')), state('glove', fade=.2, exits=exits(rest='!idle_glove')),
    state('hold', fade=0, exits=exits(rest='!hold')), state('present', fade=0, exits=exits(rest='!present')),
    state('present_calm', fade=0, exits=exits(rest='!present_calm')), state('glum', fade=0, exits=exits(rest='!glum')),
    state('defeat', enter='defeat', fade=.04, closed=True, exits=exits(resurrect='resurrect')), state('resurrect', next='idle', fade=0),
    state('victory', enter='victory', fade=.2, closed=True), once('step_win'), *map(once, ATTACKS),
    once('hit', 'damage_take', fade=.03), once('block', 'damage_block'), once('dodge', 'damage_dodge'), once('charge', 'chargeCharacter'),
    *(state(name, enter=trigger, next='rest') for name, trigger in dict(select='idle_select', upgrade_health='upgrade_health', upgrade_damage='upgrade_damage').items()),
    state('gadget_activate', next='gadget_idle'),
    state('gadget_idle', exits=exits(gadget_walk='walk != 0', gadget_deactivate='gadget_activate < 1')),
    state('gadget_walk', exits=exits(gadget_idle='walk = 0')), state('gadget_action', enter='gadget_action', next='gadget_idle'),
    state('gadget_deactivate', next='idle')]
kinds = dict(walk='whole', gadget_activate='whole', idle_glove='flag', hold='flag', present='flag', present_calm='flag', glum='flag', resurrect='trigger')
kinds |= {state['enter']: 'trigger' for state in states if 'enter' in state}
(BUILTIN / 'Animators' / 'Fighter.json').write_text(
    '{\n' + rows('parameters', (dict(name=name, kind=kind) for name, kind in kinds.items()))
    + ',\n  "layers": [{"name": "body",\n' + rows('states', states) + '}]\n}\n')
