#!/usr/bin/env python3
"""Writes the clips of the fighters, and the controller that chooses between them: art/moves.py

The clips land in content/builtin/Clips/Fighter, and the controller in content/builtin/Animators.
docs/clips.md explains both kinds of files. The clips that begin with gadget_ are written by hand.

A clip is a list of moments: (seconds, pose) or (seconds, pose, easing). The easing tells how the
fighter moves there from the moment before. A pose tells how a body differs from its rest, in pixels
of the drawing and in degrees counter-clockwise. Here y points up. Fighters look to the right.

Battles play attacks and reactions 2.3 times as fast as they are written here, and `walk` and
`step_win` 1.9 times as fast.
"""
import cmath
import json
import math
from pathlib import Path

BUILTIN = Path(__file__).resolve().parent.parent / 'content' / 'builtin'

# The value that each track of a part has while the part is at rest.
RESTING = dict(move=(0, 0), turn=0, scale=(1, 1), color='#FFFFFF', active=False)

# The parts that hang loosely, and how strongly each of them sways.
LOOSE_PARTS = dict(scarf=.6, coat=1, plait=1.4, wings=.8, tail=.25, pack=.3)


# ---------------------------------------------------------------- poses

def arm(swing=0, point=0, stretch=1, fist=1):
    """Describes an arm for `pose`.

    `swing` is how far the arm swings forward, and `point` how far the glove turns upwards.
    `stretch` and `fist` are the sizes of the arm and of the glove.
    """
    return swing, point, stretch, fist


def pose(x=0, y=0, spin=0, squash=0, lean=0, drop=0, head=0, nod=(0, 0), swell=1, near=arm(),
         far=arm(), legs=(0, 0), lift=(0, 0), eyes=1, sway=0, twist=0, **more):
    """Returns a pose as a dictionary: {(part, track): value}.

    x, y        where the whole fighter stands
    spin        how far the whole fighter turns
    squash      how much wider and lower he becomes: .1 is 10 %
    lean, drop  how far his torso turns, and how far it sinks
    head, nod   how far his head turns, and how far it moves (x, y)
    swell       the size of his head
    near, far   his two arms, each described by arm()
    legs, lift  how far his near and his far leg turn, and how far they are lifted
    eyes        how far his eyes are open, from 0 to 1
    sway        how far everything loose on him turns, such as his scarf
    twist       how far his near shoulder comes forward; the far one goes back by half as much
    more        any other tracks, named part__track: prop__active=True
    """
    shadow_size = max(1 - max(y, 0) / 600, .5)      # the higher he jumps, the smaller it is
    soles_size = max(1 - max(y, 0) / 30, 0)         # the dark shadows below his feet
    tracks = {
        ('whole', 'move'): (x, y),
        ('whole', 'turn'): spin,
        ('whole', 'scale'): (1 + squash, 1 - squash),
        ('shadow', 'move'): (x, 0),
        ('shadow', 'scale'): (shadow_size, shadow_size),
        ('soles', 'scale'): (soles_size, soles_size),
        ('torso', 'turn'): lean,
        ('torso', 'move'): (0, -drop),
        ('head', 'turn'): head,
        ('head', 'move'): nod,
        ('head', 'scale'): (swell, swell),
        ('eyes', 'scale'): (1, max(eyes, .24)),
        ('arm_near', 'move'): (twist, 0),
        ('arm_far', 'move'): (-twist / 2, 0)}
    tracks |= limbs('near', near, lean, legs[0], lift[0])
    tracks |= limbs('far', far, lean, legs[1], lift[1])

    for part, looseness in LOOSE_PARTS.items():
        tracks[part, 'turn'] = sway * looseness

    for name, value in more.items():
        part, track = name.split('__')
        tracks[part, track] = value
    return tracks


def limbs(side, arm, lean, leg_turn, leg_lift):
    """Returns the tracks of the arm, the glove and the leg on one side: 'near' or 'far'."""
    swing, point, stretch, fist = arm

    # The glove hangs on the arm, and the arm on the torso. What these two do to it is taken back.
    glove_turn = point - swing - lean
    glove_size = fist / stretch
    return {
        (f'arm_{side}', 'turn'): swing,
        (f'arm_{side}', 'scale'): (stretch, stretch),
        (f'glove_{side}', 'turn'): glove_turn,
        (f'glove_{side}', 'scale'): (glove_size, glove_size),
        (f'leg_{side}', 'turn'): leg_turn,
        (f'leg_{side}', 'move'): (0, leg_lift)}


# ---------------------------------------------------------------- writing clips

def written(value):
    """Returns a value as the game reads it in a track: (4, 2.5) becomes '4 2.5'."""
    if isinstance(value, tuple):
        return ' '.join(written(number) for number in value)
    if isinstance(value, bool):
        return 'on' if value else 'off'
    if isinstance(value, str):
        return value

    rounded = round(value, 3) + 0       # + 0 turns -0 into 0
    return f'{rounded:g}'


def track_text(moments, part, track):
    """Returns one track of a clip: '0: 0, 0.2: -38 quad_out'. It is '' if the part never moves."""
    resting = RESTING[track]
    values = [written(pose.get((part, track), resting)) for _, pose, *_ in moments]
    if all(value == written(resting) for value in values):
        return ''

    keys = []
    for i, (seconds, _, *easing) in enumerate(moments):
        # A key between two equal ones changes nothing, so it is left out.
        with_neighbours = values[max(i - 1, 0):i + 2]
        is_needed = i == 0 or any(value != values[i] for value in with_neighbours)
        if is_needed:
            keys.append(' '.join([f'{written(seconds)}:', values[i], *easing]))
    return ', '.join(keys)


def json_list(name, entries):
    """Returns a named list for a JSON file, with one entry on each line."""
    lines = ['    ' + json.dumps(entry) for entry in entries]
    return f'  "{name}": [\n' + ',\n'.join(lines) + '\n  ]'


def clip(name, *moments, events=(), loop=False, **tracks):
    """Writes a clip.

    `tracks` are added to those of the poses, or replace them. They are named part__track, and
    written as in docs/clips.md: fierce__active='0: on'.
    """
    texts = {}      # the text of each track, by (part, track)
    for _, pose, *_ in moments:
        for part, track in pose:
            texts[part, track] = track_text(moments, part, track)
    texts = {key: text for key, text in texts.items() if text}
    for name_of_track, text in tracks.items():
        part, track = name_of_track.split('__')
        texts[part, track] = text

    # A clip lists its parts, each with all its tracks.
    parts = {}
    for (part, track), text in texts.items():
        if part not in parts:
            parts[part] = dict(part=part)
        parts[part][track] = text

    length = f'  "length": {written(moments[-1][0])}'
    if loop:
        length += ', "loop": true'
    sections = [length, json_list('parts', parts.values())]
    if events:
        events_by_time = sorted(events, key=lambda event: event['at'])
        sections.append(json_list('events', events_by_time))

    file = BUILTIN / 'Clips' / 'Fighter' / f'{name}.json'
    file.write_text('{\n' + ',\n'.join(sections) + '\n}\n')


def event(seconds, call, text=None):
    """Returns an event of a clip, which calls the function `call` of the fighter's components."""
    record = dict(at=round(seconds, 3), call=call)
    if text:
        record['text'] = text
    return record


def battle_event(seconds, text):
    """Returns an event for which a battle waits. docs/fighters.md lists them."""
    return event(seconds, 'BattleEvent', text)


REST = pose()

# The faces of heroes, as tracks for `clip`. Other fighters always look the same.
FIERCE = dict(fierce__active='0: on')
GLAD = dict(glad__active='0: on', gaze__scale='0: 0')       # has eyes of its own: hides the others


# ---------------------------------------------------------------- attacks

attack_names = []       # all attacks that were written; the controller needs them


class Blow:
    """A step of an attack at which a blow lands. Its pose is held, so that players can see it."""

    def __init__(self, seconds, contact, hold=.2, easing='cubic_in'):
        self.start = seconds
        self.end = seconds + hold
        self.moments = [(self.start, contact, easing), (self.end, contact)]


def attack(name, *steps, end, heavy=False, full_lunge=False):
    """Writes the clip of an attack. Its steps are moments and blows.

    end         the time at which the fighter is at rest again
    heavy       whether the last blow shakes the camera harder
    full_lunge  whether big bodies lunge as far as others. Usually they lunge less, because their
                arms are longer. Set this for an attack that was made for a big body.
    """
    moments = [(0, REST)]
    for step in steps:
        if isinstance(step, Blow):
            moments += step.moments
        else:
            moments.append(step)
    moments.append((end, REST))

    if not full_lunge:
        moments = [(seconds, with_short_lunge(pose), *easing) for seconds, pose, *easing in moments]

    hits = [step.start for step in steps if isinstance(step, Blow)]
    events = attack_events(hits, heavy) + [event(end, 'AnimationFinish')]
    clip(f'attack_{name}', *moments, events=events, **FIERCE)
    attack_names.append(f'attack_{name}')


def with_short_lunge(pose):
    """Returns the pose with a track that moves a big body back by most of its lunge."""
    lunge = max(pose['whole', 'move'][0], 0)
    return pose | {('bulk', 'move'): (-.8 * lunge, 0)}


def attack_events(hits, heavy):
    """Returns the events of an attack whose blows land at these times."""
    events = [battle_event(hits[0] - .25, 'trailStart'), battle_event(hits[-1] + .15, 'trailStop')]
    for hit in hits:
        events += [
            event(hit - .2, 'PlaySound', 'Swing'),
            battle_event(hit - .1, 'allowBlock'),
            battle_event(hit - .1, 'allowDodge'),
            battle_event(hit, 'attack')]
    events.append(event(hits[-1], 'CameraShake', 'heavy' if heavy else 'light'))
    return events


# The poses of attacks. Each function returns a pose, and its docstring says what the fighter does
# in it. The opponent's face is about 450 pixels away.

LUNGE = dict(legs=(-34, 22), drop=10, sway=-22)     # a long step forward
GUARD = arm(-20, 20)                                # the near arm while the far one strikes


def coiled(x=-30):
    """Draws the near arm back for a punch."""
    return pose(
        x, squash=.05, lean=10, drop=12, head=-6, near=arm(-70, 10), far=arm(10, 10), sway=10)


def jabbing(x=140):
    """Punches with the far arm."""
    return pose(x, lean=-8, head=4, far=arm(46, -4, 1.4, 1.2), near=arm(-30, 20), **LUNGE)


def crossing(x=170, fist=1.3):
    """Punches with the near arm."""
    return pose(
        x, lean=-10, head=10, twist=96, near=arm(54, 4, 1.35, fist), far=arm(-50, 30), **LUNGE)


def crouched(x=0):
    """Bends his knees, before a jump or after it."""
    return pose(x, squash=.13, lean=-8, drop=20, near=arm(-60, -10), far=arm(-30, 0), sway=8)


def rising(x=210, y=50):
    """Punches upwards with the near arm."""
    return pose(
        x, y, squash=-.07, lean=6, head=14, twist=130, near=arm(50, 48, 1.6, 1.5),
        far=arm(-70, -20), legs=(-26, 30), sway=26)


def raised(x, y, fist=1.4):
    """Lifts the near fist above his head."""
    return pose(
        x, y, squash=-.06, lean=18, head=6, near=arm(186, 150, 1.5, fist), far=arm(50, 70),
        legs=(-40, 24), sway=24)


def hammered(x=150, fist=1.65):
    """Brings the near fist down on the opponent."""
    return pose(
        x, squash=.07, lean=-14, head=12, twist=110, near=arm(68, -8, 1.4, fist), far=arm(-30, 10),
        eyes=.6, **LUNGE)


def reared(x=-60):
    """Leans back, before he strikes with his head."""
    return pose(
        x, squash=.04, lean=22, head=16, near=arm(-20, 40), far=arm(10, 50), legs=(-10, 16),
        sway=12)


def butting(x=220):
    """Strikes with his head."""
    return pose(
        x, 24, spin=-16, lean=-20, head=-10, nod=(20, 0), near=arm(-80, -70), far=arm(-80, -70),
        legs=(-44, -14), eyes=.2, sway=-10)


# Plain attacks. They are short, because a chain on the board brings many of them in a row.

attack(
    'jab',
    (.26, pose(-20, squash=.04, lean=7, drop=8, far=arm(-46, 10), near=GUARD), 'quad_out'),
    Blow(.44, jabbing()),
    end=.82)

attack(
    'cross',
    (.3, coiled(), 'quad_out'),
    Blow(.52, crossing()),
    end=.92)

attack(
    'hook',
    (.34, raised(10, 20, 1.1), 'quad_out'),
    Blow(.56, hammered(165, 1.3)),
    end=.98)

leaping = pose(110, 130, spin=14, legs=(20, 40), near=arm(-40, 0), sway=20)
kicking = pose(
    330, 130, spin=40, lean=-6, legs=(20, 58), leg_far__scale=(1.35, 1.35), leg_far__move=(20, -14),
    near=arm(-70, -60), far=arm(10, 20), sway=-24)
attack(
    'kick',
    (.26, crouched(-20), 'quad_out'),
    (.44, leaping, 'quad_out'),
    Blow(.6, kicking),
    (.94, crouched(60), 'sine_in'),
    end=1.1)

attack(
    'one_two',
    (.2, pose(-10, lean=6, far=arm(-46, 10)), 'quad_out'),
    Blow(.36, jabbing(), hold=.08),
    (.62, coiled(70)),
    Blow(.8, crossing()),
    end=1.2)

# Critical attacks.

attack(
    'uppercut',
    (.3, coiled(-40), 'quad_out'),
    (.56, crouched(130)),
    Blow(.76, rising()),
    (1.2, rising(170, 110), 'quad_out'),
    (1.5, crouched(50), 'quad_in'),
    end=1.8, heavy=True)

attack(
    'smash',
    (.28, crouched(-20), 'quad_out'),
    (.7, raised(80, 150), 'quad_out'),
    Blow(.94, hammered(), hold=.26),
    end=1.8, heavy=True)

attack(
    'headbutt',
    (.4, reared(), 'quad_out'),
    (.56, reared(-76)),
    Blow(.8, butting(), hold=.22),
    (1.3, pose(80, lean=10, head=12, eyes=.4, sway=14)),
    end=1.7, heavy=True)

# Attacks for long chains, with more blows each.

attack(
    'combo',
    (.2, coiled(), 'quad_out'),
    Blow(.38, jabbing(), hold=.08),
    (.62, coiled(70)),
    Blow(.8, crossing(), hold=.08),
    (1.14, crouched(140)),
    Blow(1.34, rising(), hold=.22),
    (1.9, crouched(60), 'quad_in'),
    end=2.2, heavy=True)

attack(
    'flurry',
    (.3, coiled(-40), 'quad_out'),
    Blow(.5, jabbing(145), hold=.07),
    Blow(.77, crossing(160), hold=.07),
    Blow(1.04, jabbing(145), hold=.07),
    Blow(1.31, crossing(160), hold=.07),
    (1.84, raised(110, 140), 'quad_out'),
    Blow(2.08, hammered(130, 1.9), hold=.28),
    end=2.9, heavy=True)


def whirling(turns, fist):
    """Swings the near arm round in circles."""
    return pose(
        -50, squash=.05, lean=12, drop=12, near=arm(360 * turns, 360 * turns - 50, 1.3, fist),
        far=arm(20, 20), legs=(-12, 14), sway=10)


def after_turns(pose, turns):
    """Returns the pose with the near arm turned further by whole turns, which looks the same."""
    return pose | {('arm_near', 'turn'): pose['arm_near', 'turn'] + 360 * turns}


# After the blow, the arm still has its four turns. It loses them within a thousandth of a second,
# so nobody sees it turn back.
attack(
    'windmill',
    (.3, coiled(-50), 'quad_out'),
    (1.5, whirling(-3.3, 2), 'quad_in'),
    (1.9, after_turns(raised(20, 130, 2.5), -4), 'quad_out'),
    Blow(2.16, after_turns(hammered(60, 2.6), -4), hold=.4),
    (2.561, hammered(60, 2.6), 'linear'),
    end=3.3, heavy=True)


# ---------------------------------------------------------------- the champions' own attacks

# He strikes with one claw, and then with the other from above.
threatening = pose(
    -40, squash=.1, near=arm(120, 100, 1.1, 1.2), far=arm(80, 80, 1, 1.2), legs=(-20, 20))
pinching = pose(
    70, lean=-8, far=arm(36, -20, 1.1, 1.35), near=arm(110, 90, 1, 1.2), legs=(24, -20), sway=-20)
lifting_claw = pose(
    50, 30, near=arm(130, 110, 1.2, 1.4), far=arm(70, 70), legs=(-24, 24), sway=16)
attack(
    'crab',
    (.3, threatening, 'quad_out'),
    Blow(.56, pinching, hold=.08),
    (.84, lifting_claw),
    Blow(1.06, hammered(150, 1.5)),
    end=1.8, heavy=True)

# Some champions have a part `prop`, which is seen only during their attack: a tongue, a gust, a
# flame.

def showing(size, **rest):
    """Returns a pose in which the champion's prop is seen. `rest` are arguments of `pose`."""
    return pose(prop__active=True, prop__scale=size, **rest)


def spit(name, breathing_in, *blows):
    """Writes an attack in which the champion breathes in, and the prop shoots out of his mouth."""
    tiny = .1, .4
    last = blows[-1].end
    attack(
        name,
        (.6, breathing_in, 'quad_out'),
        (.76, breathing_in | {('prop', 'active'): True, ('prop', 'scale'): tiny}),
        *blows,
        (last + .2, showing(tiny), 'quad_in'),
        (last + .201, pose(prop__scale=tiny)),
        end=last + .5, heavy=True, full_lunge=True)


# His tongue shoots out.
licking = showing(
    (1, 1), x=20, lean=-6, head=-2, near=arm(-40, -20), far=arm(-40, -30), sway=-16)
spit(
    'toad',
    pose(-30, squash=.12, lean=10, head=12, swell=1.12, eyes=.5),
    Blow(.94, licking, hold=.22))

# He blows twice. His head is swollen with air at first, and shrinks.
blowing = showing((1, 1.1), x=-10, lean=-8, swell=.92, eyes=.3, far=arm(-40, -40), sway=-26)
blowing_harder = showing(
    (1.2, 1.4), x=-40, lean=-10, swell=.84, eyes=.2, far=arm(-40, -40), sway=-34)
spit(
    'doldrum',
    pose(-30, 30, lean=12, head=8, swell=1.4, near=arm(-50, -20), far=arm(-20, -30), sway=12),
    Blow(.96, blowing, hold=.1),
    Blow(1.3, blowing_harder, hold=.2))


def blazing(size, head):
    """Spits a flame of this size. `head` is how far his head turns."""
    return showing(size, x=10, lean=-6, head=head, far=arm(-40, -40), sway=-18)


# He glows, and then three flames follow each other.
spit(
    'furnace_eel',
    pose(-30, squash=-.06, lean=16, head=20, whole__color='#FFC9A0', sway=12),
    Blow(.94, blazing((.9, 1.2), head=0), hold=.08),
    Blow(1.2, blazing((.98, .8), head=-5), hold=.08),
    Blow(1.46, blazing((1.06, 1.4), head=0), hold=.08))

# He paws the ground, and then runs with his head down.
attack(
    'ram',
    (.3, pose(-70, lean=-14, head=-20, legs=(-40, 0))),
    (.46, pose(-80, lean=-14, head=-20, legs=(10, 0))),
    (.62, pose(-90, lean=-16, head=-24, legs=(-44, 0))),
    (.78, crouched(-100)),
    Blow(1.02, butting(190), hold=.26),
    (1.6, pose(30, 50, lean=14, head=10, eyes=.4, sway=20), 'quad_out'),
    end=2, heavy=True, full_lunge=True)


def rolled(x, degrees):
    """Rolls himself up and turns about his middle, which lies 270 pixels above his feet."""
    # `spin` turns him about his feet, so he must also move for his middle to stay in its place.
    shift = 270j * (1 - cmath.rect(1, math.radians(degrees)))
    return pose(
        x + shift.real, shift.imag, spin=degrees, near=arm(-20, 40), far=arm(-50, 20),
        legs=(40, 40), lift=(40, 40), shadow__move=(x, 0), shadow__scale=(1, 1),
        soles__scale=(0, 0), wheel__turn=degrees / 2)


def rolling():
    """Returns the steps in which the grindstone rolls forward and hits the opponent three times."""
    steps = []
    for i in range(25):
        seconds = .38 + .05 * i
        x = min(-50 + 22 * i, 200)
        turning = rolled(x, -30 * i)
        if i in (12, 18, 24):
            steps.append(Blow(seconds, turning, hold=.001, easing='linear'))
        else:
            steps.append((seconds, turning, 'linear'))
    return steps


# After two whole turns he is upright again. The angle returns to 0 within a thousandth of a second.
attack(
    'grindstone',
    (.3, rolled(-50, 30), 'quad_out'),
    *rolling(),
    (1.582, rolled(200, 0), 'linear'),
    (1.9, pose(90, 60, lean=10, sway=16), 'quad_out'),
    end=2.3, heavy=True, full_lunge=True)

# He jumps, and lands on the opponent with his whole weight.
jumping = pose(60, 150, spin=10, squash=-.08, near=arm(150, 130), far=arm(90, 90), sway=26)
flopping = pose(
    170, 20, spin=-8, squash=.16, lean=-6, near=arm(60, -10, 1.2, 1.2), far=arm(40, -20), eyes=.2,
    sway=-30)
attack(
    'walrus',
    (.4, pose(squash=.1, lean=-6, head=-18, near=arm(-70, -60), far=arm(40, 40), eyes=.15)),
    (.56, crouched()),
    (.96, jumping, 'quad_out'),
    Blow(1.2, flopping, hold=.28),
    end=2.1, heavy=True, full_lunge=True)

# The lamp on his head dazzles the opponent. Then he bites.
staring = dict(x=20, lean=-8, head=-10)
gaping = dict(x=-40, lean=18, head=22, swell=1.2)
snapping = pose(
    170, lean=-14, head=-6, swell=1.35, near=arm(-70, -50), far=arm(-70, -50), eyes=.3, **LUNGE)
attack(
    'angler',
    (.3, pose(**staring, prop__scale=(.2, .2))),
    (.301, showing((.2, .2), **staring)),
    (.56, showing((1.2, 1.2), **staring, eyes=.3, prop__turn=30), 'back_out'),
    (.84, showing((.1, .1), **gaping)),
    (.841, pose(**gaping, prop__scale=(.1, .1))),
    Blow(1.08, snapping, hold=.24),
    end=1.9, heavy=True, full_lunge=True)

# He beats his wings (`sway`) in the air, and a bolt of lightning strikes.
FLYING = dict(x=-20, near=arm(150, 130), far=arm(90, 90), legs=(-24, -14))
attack(
    'thunder_crow',
    (.26, crouched()),
    (.5, pose(y=70, sway=-30, **FLYING), 'quad_out'),
    (.7, pose(y=60, sway=34, **FLYING)),
    (.9, pose(y=90, sway=-30, prop__scale=(.6, .2), **FLYING)),
    (.901, showing((.6, .2), y=90, sway=-30, **FLYING)),
    Blow(1.06, showing((1, 1), y=70, sway=30, **FLYING), hold=.26),
    (1.4, showing((.2, 1), y=70, sway=-20, **FLYING)),
    (1.401, pose(y=70, sway=-20, **FLYING)),
    (1.7, crouched(), 'quad_in'),
    end=2, heavy=True, full_lunge=True)


def biting(x, height, swell):
    """Pushes the dragon's head forward, `height` pixels above its usual place."""
    return pose(
        x, lean=-8, head=height / 3, nod=(60, height), swell=swell, legs=(-30, 30), sway=-14)


# He bites low, then high, then straight ahead. Between two bites he draws back.
drawing_back = pose(70, 30, lean=12, head=16, legs=(30, -30), sway=16)
attack(
    'kite_dragon',
    (.3, reared(-40), 'quad_out'),
    Blow(.54, biting(120, -30, 1.1), hold=.1),
    (.82, drawing_back),
    Blow(.98, biting(140, 30, 1.18), hold=.1),
    (1.26, drawing_back),
    Blow(1.42, biting(160, 0, 1.26), hold=.1),
    (1.7, drawing_back),
    end=2.1, heavy=True, full_lunge=True)


# ---------------------------------------------------------------- standing and walking

def breathing(share, **rest):
    """Breathes in (`share` is 1) or out (0). `rest` are arguments of `pose`, and replace these."""
    settings = dict(
        drop=7 * share, squash=.008 * share, head=-1.5 * share, nod=(0, -3 * share),
        near=arm(-4 * share, 3 * share), far=arm(4 * share, -3 * share), sway=8 * share - 4)
    return pose(**settings | rest)


def breaths(seconds, **rest):
    """Returns the moments of two breaths. `seconds` is the time from one moment to the next."""
    return [(seconds * i, breathing(i % 2, **rest)) for i in range(5)]


# Opponents only half close their eyes. Their brows belong to the same picture, and would shrink to
# a line with it.
BLINK = dict(
    eyes__scale='0: 1, 2.5: 1, 2.57: 1 0.65, 2.68: 1',
    gaze__scale='0: 1, 2.5: 1, 2.57: 1 0.4, 2.68: 1')

# At rest a hero smiles. Once he has walked into the ring he looks fierce.
clip('rest', *breaths(.9), loop=True, **BLINK, wheel__turn='0: 0, 3.6: -180 linear')
clip('idle', *breaths(.9), loop=True, **BLINK, **FIERCE, wheel__turn='0: 0, 3.6: -180 linear')


def striding(step):
    """Walks. The near leg is in front (1) or behind (-1), or his legs pass each other (0)."""
    height = 1 - abs(step)
    return pose(
        y=14 * height, lean=-6, head=3, legs=(30 * step, -30 * step), near=arm(-18 * step),
        far=arm(18 * step), sway=-8 - 8 * height)


clip(
    'walk',
    (0, striding(1)),
    (.12, striding(0)),
    (.24, striding(-1)),
    (.36, striding(0)),
    (.48, striding(1)),
    loop=True, **FIERCE)


# ---------------------------------------------------------------- taking blows

STRUCK = dict(near=arm(30, 50), far=arm(30, 50), eyes=.6, groan__active=True, wince__active=True)
clip(
    'hit',
    (0, pose(-30, squash=-.05, lean=12, head=14, whole__color='#FF9A8A', **STRUCK)),
    (.16, pose(-70, 8, spin=5, lean=18, head=20, legs=(6, 26), sway=26, **STRUCK), 'cubic_out'),
    (.42, pose(-74, spin=3, lean=15, head=16, legs=(4, 18), sway=14, **STRUCK)),
    (.68, pose(-60, squash=.05, lean=6, head=-6, eyes=.7, sway=-8)),
    (1.05, REST),
    gaze__scale='0: 0, 0.679: 0, 0.68: 1', fierce__active='0: off, 0.68: on')

# Both gloves before his face.
COVERED = dict(
    squash=.06, lean=-4, drop=16, head=-10, nod=(-8, -12), near=arm(70, 66, 1.5, 1.15),
    far=arm(26, 62, 1, 1.15), eyes=.4, legs=(-14, 10))
clip(
    'block',
    (0, REST),
    (.1, pose(**COVERED), 'cubic_out'),
    (.24, pose(-40, sway=18, **COVERED), 'cubic_out'),
    (.55, pose(-34, **COVERED)),
    (.9, REST),
    **FIERCE)

LEANING_BACK = dict(lean=24, head=10, near=arm(-40, 10), far=arm(-30, 20), legs=(-10, 24))
clip(
    'dodge',
    (0, REST),
    (.16, pose(-90, 30, spin=6, sway=26, **LEANING_BACK), 'cubic_out'),
    (.5, pose(-105, squash=.06, **LEANING_BACK)),
    (.95, REST),
    **FIERCE)


# ---------------------------------------------------------------- defeat and victory

def seated(**rest):
    """Sits on the floor and sees stars. `rest` are arguments of `pose`, and replace these."""
    settings = dict(
        x=-20, y=-58, lean=10, head=-8, legs=(10, 14), leg_near__move=(100, 48),
        leg_far__move=(72, 52), near=arm(-100, -50), far=arm(-120, -50), eyes=.45, sway=16,
        groan__active=True, knocked_out__active=True, dizzy__active=True)
    return pose(**settings | rest)


# He falls, bounces once, and remains seated. Opponents fade away (`leaving`).
clip(
    'defeat',
    (0, pose(-30, lean=14, head=16, whole__color='#FF7A7A', **STRUCK)),
    (.2, pose(-10, 90, spin=26, lean=10, head=16, legs=(40, 60), sway=30, **STRUCK), 'quad_out'),
    (.42, seated(squash=.12, head=-16), 'quad_in'),
    (.54, seated(y=-18, head=8), 'quad_out'),
    (.66, seated(), 'quad_in'),
    (1, seated(head=-12)),
    gaze__scale='0: 0', leaving__color='0: #FFFFFF, 0.8: #FFFFFF, 1: #FFFFFF00')

CHEERING = dict(near=arm(200, 124, 1.4, 1.1), far=arm(30, 42, 1.5, 1.1), head=6)

# He shakes his head, and jumps up.
waking = seated(
    head=0, eyes=1, groan__active=False, knocked_out__active=False, dizzy__active=False,
    whole__color='#FFF3C8')
clip(
    'resurrect',
    (0, seated(head=-12)),
    (.2, seated(head=10)),
    (.36, seated(head=-10)),
    (.5, waking),
    (.66, crouched(-20)),
    (.92, pose(-10, 90, squash=-.06, legs=(-16, 18), sway=22, **CHEERING), 'quad_out'),
    (1.16, pose(squash=.1, **CHEERING), 'quad_in'),
    (1.6, REST),
    gaze__scale='0: 0, 0.499: 0, 0.5: 1', fierce__active='0: off, 0.5: on',
    events=[battle_event(.4, 'heal'), battle_event(1.6, 'resurrected')])


def hop(start, height=70):
    """Returns the moments of a jump for joy, which takes half a second."""
    bent = pose(squash=.08, drop=8, **CHEERING)
    in_the_air = pose(y=height, squash=-.05, legs=(-14, 16), sway=20, **CHEERING)
    landing = pose(sway=-12, **CHEERING)
    return [
        (start, bent),
        (start + .22, in_the_air, 'quad_out'),
        (start + .44, landing, 'quad_in'),
        (start + .52, bent, 'quad_out')]


clip('victory', *hop(0), (.85, pose(squash=.08, drop=8, **CHEERING)), loop=True, **GLAD)

# A sail (`curtain`) is drawn across the ring. Behind it the hero goes back to his corner.
clip(
    'step_win',
    (0, REST),
    *hop(.2),
    (1.3, pose(**CHEERING)),
    (1.7, REST),
    (2.7, REST),
    **GLAD,
    curtain__active='0: off, 0.8: on, 2.6: off',
    curtain__move='0: 3000 0, 0.8: 3000 0, 1.5: 0 0 quad_in, 1.9: 0 0, 2.6: -3000 0 quad_out',
    events=[
        event(.9, 'PlaySound', 'Synth_Whoosh'),
        battle_event(1.7, 'background_closed'),
        battle_event(2.1, 'heal'),
        battle_event(2.6, 'background_opened')])


def charging(fist, shiver=0):
    """Draws back the near fist, which grows. `shiver` moves him a little to one side."""
    return pose(
        -16 + shiver, squash=.04, lean=6, drop=12, head=-4, near=arm(-112, 70, 1.3, fist),
        far=arm(14, 4), legs=(-12, 12), sway=10 + 3 * shiver)


# The figures of a chain fly into his glove. While it grows, he shivers to and fro.
shivering = []
for i in range(8):
    side = -1 if i % 2 else 1
    shivering.append((.3 + .1 * i, charging(1.15 + .03 * i, shiver=3 * side)))
clip(
    'charge',
    (0, REST),
    (.2, charging(1.1), 'back_out'),
    *shivering,
    (1.3, charging(1.36)),
    (1.6, REST),
    **FIERCE)


# ---------------------------------------------------------------- in the menus

# He looks at the gloves that he wears, and turns them a little.
gloves_down = breathing(0, head=-5, near=arm(4, -6, 1, 1.3), far=arm(24, 30, 1.5, 1.3))
gloves_up = breathing(1, head=-5, near=arm(4, 0, 1, 1.3), far=arm(24, 36, 1.5, 1.3))
clip(
    'glove',
    (0, gloves_down),
    (1, gloves_up),
    (2, gloves_down),
    (3, gloves_up),
    (4, gloves_down),
    loop=True, **BLINK)

# He holds what he has won above his head.
HOLDING = dict(
    near=arm(172, 136, 1.5, 1.2), far=arm(70, 60, 1.6, 1.2), head=8, arm_near__move=(-22, 40),
    arm_far__move=(20, 46))
clip('hold', *breaths(.8, **HOLDING), loop=True, **BLINK | GLAD)

# He lifts a large prize beside his head, on the glove of his far arm. The near arm hangs back, so
# that the far shoulder is seen.
PRESENTING = dict(
    near=arm(-76, -96, 1, 1.05), far=arm(40, 46, 1.5, 1.25), arm_far__move=(26, 2), lean=8, head=0,
    nod=(-20, 0))
clip('present', *breaths(.8, **PRESENTING), loop=True, **BLINK | GLAD)


def greeting(wave):
    """Waves a raised glove to the back (`wave` is 1) or to the front (0).

    The other arm hangs down, so that he never seems to hit what stands before him.
    """
    return breathing(
        wave, lean=4, head=4, near=arm(164 + 12 * wave, 122 + 12 * wave, 1.2, 1.1),
        far=arm(-70, -50), arm_near__move=(-22, 24))


clip('greet', *[(.7 * i, greeting(i % 2)) for i in range(5)], loop=True, **BLINK)


def lifting(share):
    """Lifts a large prize above his head with both gloves, and breathes in (`share` is 1) or out.

    His gloves stay where they are, so that the prize lies still.
    """
    # His head is as high as his arms are long. To reach above it, he raises his shoulders and draws
    # in his head. Larger arms would reach higher, but their outlines would be thicker than his.
    sinking = 6 * share
    return pose(
        drop=sinking, head=4 - 2 * share, nod=(0, -46), sway=8 * share - 4,
        near=arm(164, 104, 1.1, 1.1), far=arm(90, 66, 1.1, 1.1),
        arm_near__move=(-22, 34 + sinking), arm_far__move=(46, 40 + sinking),
        glove_near__move=(8, -9), glove_far__move=(9, -8))


lifts = [(.8 * i, lifting(i % 2)) for i in range(5)]
clip('lift', *lifts, loop=True, **BLINK | GLAD)

# If his clan has lost, he doesn't smile.
GLUM = dict(head=-9, eyes=.6, groan__active=True)
clip('glum', *breaths(.9, **GLUM, near=arm(-30), far=arm(-30)), loop=True)


def clashing(push):
    """Holds his far fist against that of an opponent. `push` is how hard he pushes, from 0 to 1."""
    return pose(
        8 * push, lean=-8 - push, drop=10, head=5 - 2 * push, far=arm(46, -4, 1.25, 1.2),
        near=arm(-34, 14), legs=(-26, 20), sway=10 * push - 14)


# On the title page, for as long as the game loads.
clip('clash', *[(.6 * i, clashing(i % 2)) for i in range(5)], loop=True, **FIERCE)

# The player has chosen this hero.
clip('select', (0, REST), *hop(.14, 44), (.95, pose(**CHEERING)), (1.3, REST), **GLAD)

# He has become stronger, and a light shines behind him.
SHINE = dict(
    shine__active='0: on, 0.9: off',
    shine__scale='0: 0.2, 0.3: 1 back_out, 0.6: 1.05, 0.9: 0 quad_in',
    shine__turn='0: 0, 0.9: -40 linear')
clip('upgrade_health', (0, REST), *hop(.12, 56), (.95, REST), **SHINE, **GLAD)
clip(
    'upgrade_damage',
    (0, REST),
    (.14, coiled(-14), 'quad_out'),
    (.26, crossing(20, 1.4), 'cubic_in'),
    (.55, crossing(16)),
    (.9, REST),
    **SHINE, **FIERCE)


# ---------------------------------------------------------------- the controller

def state(name, **settings):
    """Returns a state that plays the clip of the same name. docs/clips.md explains the settings."""
    return dict(name=name, clip=f'Clips/Fighter/{name}', **settings)


def reaction(name, trigger, **settings):
    """Returns a state that begins with a trigger, and that ends with its clip."""
    return state(name, enter=trigger, next='idle', **settings)


def exits(**conditions):
    """Returns the states that can follow, each with its condition: exits(walk='walk != 0')."""
    return [dict(to=name, when=condition) for name, condition in conditions.items()]


# `rest` and `idle` look different, but the same states follow them.
standing = dict(fade=.15, exits=exits(
    walk='walk != 0', gadget_activate='gadget_activate > 0', glove='idle_glove', hold='hold',
    present='present', greet='greet', lift='lift', glum='glum'))

states = [
    state('rest', **standing),
    state('idle', **standing),
    state('walk', exits=exits(idle='walk = 0')),

    # In the menus, for as long as a flag is set.
    state('glove', fade=.2, exits=exits(rest='!idle_glove')),
    state('hold', fade=0, exits=exits(rest='!hold')),
    state('present', fade=0, exits=exits(rest='!present')),
    state('greet', fade=0, exits=exits(rest='!greet')),
    state('lift', fade=0, exits=exits(rest='!lift')),
    state('glum', fade=0, exits=exits(rest='!glum')),

    # In the ring.
    state('defeat', enter='defeat', fade=.04, closed=True, exits=exits(resurrect='resurrect')),
    state('resurrect', next='idle', fade=0),
    state('victory', enter='victory', fade=.2, closed=True),
    reaction('step_win', 'step_win'),
    *[reaction(name, name) for name in attack_names],
    reaction('hit', 'damage_take', fade=.03),
    reaction('block', 'damage_block'),
    reaction('dodge', 'damage_dodge'),
    reaction('charge', 'chargeCharacter'),

    # In the menus, once.
    state('select', enter='idle_select', next='rest'),
    state('upgrade_health', enter='upgrade_health', next='rest'),
    state('upgrade_damage', enter='upgrade_damage', next='rest'),

    # While he uses a gadget, from taking it out to putting it away.
    state('gadget_activate', next='gadget_idle'),
    state('gadget_idle', exits=exits(
        gadget_walk='walk != 0', gadget_deactivate='gadget_activate < 1')),
    state('gadget_walk', exits=exits(gadget_idle='walk = 0')),
    state('gadget_action', enter='gadget_action', next='gadget_idle'),
    state('gadget_deactivate', next='idle')]

# The parameters that the game sets, each with its kind: a whole number, a flag or a trigger. A
# trigger switches itself off when its state begins.
kinds = dict(
    walk='whole', gadget_activate='whole', idle_glove='flag', hold='flag', present='flag',
    greet='flag', lift='flag', glum='flag', resurrect='trigger')
for entry in states:
    if 'enter' in entry:
        kinds[entry['enter']] = 'trigger'
parameters = [dict(name=name, kind=kind) for name, kind in kinds.items()]

controller = (
    '{\n' + json_list('parameters', parameters)
    + ',\n  "layers": [{"name": "body",\n' + json_list('states', states) + '}]\n}\n')
(BUILTIN / 'Animators' / 'Fighter.json').write_text(controller)
