"""Makes the game's templates of fighters and of what they wear from their pictures and assemblies.

In a template y points up, angles run counter-clockwise, and every joint is placed as seen from the one it hangs on.
"""
import cmath
import json
import math

import kit

CONTENT = kit.KIT.parent / 'content'
UNIT = 64               # pixels of the drawing
GROUND = 250 + 532j
BUILT_IN = 'male'       # the body that is there when no download is
# By the body that a fighter is made from: how much room it takes, and where blows land on it.
BUILDS = {'hero': dict(extent=(6.2, 8), struck=(350, 290), fist=(336, 376), shadow=330, big=False),
          'brute': dict(extent=(8.4, 8), struck=(400, 290), fist=(320, 374), shadow=440, big=True)}
CHAMPION_SIZE = 1.18
# The pictures that equipment takes the place of.
WORN_AS = dict(torso='body', arm_near='arm_r_1', arm_far='arm_l_1', leg_near='leg_r_1', leg_far='leg_l_1',
               foot_near='foot_r_1', foot_far='foot_l_1')
# What a pair of gloves may have besides, drawn in the glove's own frame.
OVER_GLOVES = dict(r=['braclet_r', 'wire'], l=['braclet_l'])
ATTACKS = dict(attacks='jab cross hook kick one_two', critAttacks='uppercut smash headbutt',
               bonusAttacksX3='combo', bonusAttacksX5='flurry', bonusAttacksX9='windmill')
ELEMENTS = 'fire poison ice electro beast'.split()
FRONT = 900             # sorts before all pictures


class Element:
    def __init__(self, tag, *children, **attributes):
        self.tag, self.children, self.attributes = tag, list(children), attributes

    def lines(self):
        head = self.tag + ''.join(f' {name}="{written(value)}"' for name, value in self.attributes.items() if value)
        if not self.children:
            return [f'<{head}/>']
        return [f'<{head}>', *('  ' + line for child in self.children for line in child.lines()), f'</{self.tag}>']


def written(value):
    if isinstance(value, complex):
        value = value.real, -value.imag
    if isinstance(value, tuple):
        return ' '.join(map(written, value))
    return value if isinstance(value, str) else f'{round(value, 6 if abs(value) < .1 else 3) + 0:g}'


def save(key, ending, text, built_in=False):
    if kit.output != kit.SPRITES:       # only trying something out
        return
    file = CONTENT / ('builtin' if built_in else 'download') / (key + ending)
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(text + '\n')
    print(file)


def save_template(key, root, built_in=False):
    save(key, '.xml', '\n'.join(['<!-- Written by art/draw. -->', *root.lines()]), built_in)


def picture(sprite, pivot, **attributes):
    """The sprite as it hangs on a joint that lies at `pivot` of the drawing."""
    x, y, width, height = kit.existing(sprite)[0]
    return Element('Image', **attributes, sprite=sprite, position=complex(x + width / 2, y + height / 2) - pivot,
                   size=(width, height))


class Rig:
    """The joints of a fighter with their pictures; `hang` adds what else moves with them."""

    def __init__(self, name, body, size):
        self.build, self.size = BUILDS[body], size
        self.plan = kit.assembly(name)
        self.whole = Element('Object', Element('Tint'), name='whole')
        self.joints, self.pictures = {}, {}
        for part in self.plan:
            self.joints[part['part']] = Element('Object', name=part['part'], active='false' * part.get('hidden', False))
        for part in self.plan:
            joint, parent = self.joints[part['part']], part.get('parent')
            origin, turn = self.rest(parent) if parent else (GROUND, 0)
            place, own_turn = self.rest(part['part'])
            joint.attributes |= dict(position=(place - origin) * cmath.rect(1, -math.radians(turn)), rotation=turn - own_turn)
            (self.joints[parent] if parent else self.whole).children.append(joint)
            self.pictures[part['part']] = self.draw(part['part'], f'fighters/{name}/{part["file"]}')

    def part(self, name):
        return kit.joint(self.plan, name)

    def rest(self, name):
        part = self.part(name)
        return complex(*part['pivot']) + complex(*part.get('move', (0, 0))), part.get('rotate', 0)

    def sorting(self, name):
        return 10 * (self.plan.index(self.part(name)) + 1)

    def draw(self, name, sprite, layer=0):
        """Hangs a picture on a joint, `layer` places before or behind the joint's own."""
        part = self.part(name)
        image = picture(sprite, complex(*part['pivot']), name=WORN_AS.get(name), sorting=self.sorting(name) + layer,
                        color=part.get('tint'))
        self.joints[name].children.insert(0, image)
        return image

    def hang(self, name, point, element):
        element.attributes['position'] = complex(*point) - complex(*self.part(name)['pivot'])
        self.joints[name].children.append(element)

    def slot(self, tag, name, joint, point, sorting=FRONT):
        """A level place in world units."""
        self.hang(joint, point, Element(tag, name=name, scale=UNIT, rotation=self.part(joint).get('rotate', 0), sorting=sorting))

    def template(self, name, attacks, behaviours=(), beside=(), fades=False):
        fist, (width, height) = self.build['fist'], self.build['extent']
        self.slot('SlotHolder', 'weapon_effect_slot', 'glove_near', fist)
        self.slot('Object', 'hand_right', 'glove_near', fist, FRONT - 1)
        self.slot('Object', 'hand_left', 'glove_far', fist, FRONT - 2)
        self.hang('head', (280, 60), Element('Object', template='Prefabs/Fighters/dizzy', sorting=FRONT))
        self.hang('glove_near', fist, Element('Object', template='Prefabs/Fighters/rage', sorting=self.sorting('glove_near') - 3))
        self.whole.children.append(Element('Object', template='Prefabs/Fighters/shield', sorting=FRONT - 3))
        shadow = Element('Image', name='shadow', sprite='effects/shadow', position=(10, 4), size=(self.build['shadow'], 76), sorting=-9)
        struck = (complex(*self.build['struck']) - GROUND) * self.size / UNIT
        places = dict(hand_right='hand_right', hand_left='hand_left', ground='feet', sky='sky', beast='feet', poison='feet')
        standing = [shadow, self.whole]
        if self.build['big']:           # attacks take back a part of his lunge
            standing = [Element('Object', *standing, name='bulk')]
        if fades:                       # when he has fallen
            standing = [Element('Object', Element('Tint'), *standing, name='leaving')]
        return Element(
            'Animator', Element('AnimEvents'), Element('BodyBox', extent=(width * self.size, height * self.size)),
            Element('AttackConfig', *(Element(kind, name='attack_' + attack, distance=3)
                                      for kind, names in attacks.items() for attack in names.split())),
            Element('CharacterSlots', _boosterShield='#booster_shield', _boosterRage='#booster_rage'),
            Element('CharacterGadgetSlot', *(Element('slots', slotType=kind, slot='#' + place) for kind, place in places.items())),
            *behaviours, Element('Object', name='GroundCheck'),
            Element('Object', Element('SortingRoot'), *beside, *standing, name='pixels', scale=self.size / UNIT),
            Element('Object', name='feet'), Element('Object', name='sky', position=(0, 8)),
            Element('SlotHolder', name='damage_slot', position=struck), Element('SlotHolder', name='debuff_slot', position=(0, 3.5)),
            Element('SlotHolder', name='shielbuff_slot'), name=name, controller='Animators/Fighter')


def opponent(name, body, size=1, attacks=ATTACKS):
    """Writes the template of a fighter whose pictures are drawn. `body` is the one that he was made from."""
    rig = Rig(name, body, size)
    save_template(f'Prefabs/Characters/{name}', rig.template(name, attacks, fades=True))


def champion(name, plain):
    """A champion is larger, and opens with the attack that is called like him."""
    opponent(name, 'brute', CHAMPION_SIZE, ATTACKS | dict(attacks=f'{name} {plain}', critAttacks=name))


def hero(key, name, group, place, bare_head, bare_hand, own_faces=()):
    """Writes the body of a skin, which wears things, and its record. Its `own_faces` are drawn already."""
    rig, built_in = Rig(name, 'hero', 1), key == BUILT_IN
    kit.cutout(f'fighters/{name}/bare_head', bare_head, not built_in)
    kit.cutout(f'fighters/{name}/hand', bare_hand, not built_in)
    rig.draw('head', f'fighters/{name}/bare_head', -1)
    rig.pictures['head'].attributes['name'] = 'headwear'
    rig.joints['head'].children.append(Element('SlotHolder', name='helmet_slot', sorting=rig.sorting('head') + 1))
    rig.hang('torso', COAT, Element('Object', name='coat', sorting=1))
    for side, joint in (('r', 'glove_near'), ('l', 'glove_far')):
        glove = rig.pictures[joint]
        rig.joints[joint].children.remove(glove)
        sorting = glove.attributes.pop('sorting')
        glove.attributes['name'] = f'glove_{side}'
        over = [Element('Image', **glove.attributes | dict(name=piece, sprite=None)) for piece in OVER_GLOVES[side]]
        rig.joints[joint].children.append(Element('Object', glove, *over, name=f'worn_{side}', sorting=sorting))
        rig.draw(joint, f'fighters/{name}/hand', -1)
    head = complex(*rig.part('head')['pivot'])
    rig.pictures['eyes'].attributes['name'] = 'gaze'
    rig.joints['head'].children += [picture(f'fighters/{name if face in own_faces else "hero"}/{face}', head, name=face, sorting=rig.sorting('head') + 2, active='false')
                                    for face in ('fierce', 'glad', 'groan', 'wince', 'knocked_out')]
    for foot in ('foot_near', 'foot_far'):
        rig.draw(foot, 'fighters/hero/laces', 1).attributes['name'] = f'laces_{foot}'
    rig.hang('glove_near', rig.build['fist'], Element('Object', template='Prefabs/Fighters/charge', sorting=rig.sorting('glove_near') + 1))

    covered = [f'#{part}' for part in ('scarf', 'wings', 'pack') if part in rig.joints]
    behaviours = [
        Element('CompoundSkin', _helmetPrefab='Prefabs/Fighters/no_helmet', _helmetContainer='#helmet_slot', _coatContainer='#coat',
                _helmetHideParts='#headwear', _armorHideParts=', '.join(covered), _bootHideParts='#laces_foot_near, #laces_foot_far'),
        Element('CharacterGlove', _rightSwitch='#worn_r', _leftSwitch='#worn_l', _glove_r_container='#worn_r',
                _braclet_r_container='#worn_r', _glove_l_container='#worn_l', _braclet_l_container='#worn_l'),
        Element('CharacterChargedEffect', _glove='#charge', **{f'_{element}': f'#charge_{element}' for element in ELEMENTS}),
        Element('CharacterBanner', container='#banner'), Element('PlayerPartAnimation', _container='#parts')]
    beside = [Element('Object', name='parts'), Element('Object', name='banner', position=(170, 0), sorting=-5)]
    path = f'Prefabs/Characters/{key}'
    save_template(path, rig.template(key, ATTACKS, behaviours, beside), built_in)
    record = {'icon': f'portraits/{key}', 'LocalPrefab' if built_in else 'addressablePrefab': path, 'playerType': group, 'indexSort': place}
    save(f'Settings/Players/{key}', '.json', json.dumps(record), built_in)


COAT = 220, 300         # where a coat hangs


def worn(name, rarities, helmet, coat, **parts):
    """Writes a set of equipment as heroes wear it, drawn over Pip: helmet, coat, and his torso, arm, leg and foot."""
    plan, key = kit.assembly('hero'), f'Prefabs/Worn/{name}'
    for file, drawn in dict(parts, helmet=helmet, coat=coat).items():
        kit.cutout(f'worn/{name}/{file}', drawn)
    pieces = [(kit.joint(plan, joint), piece) for joint, piece in WORN_AS.items()]
    save_template(f'{key}_skin', Element('CharacterSkin', *(picture(f'worn/{name}/{part["file"]}', complex(*part['pivot']), name=piece)
                                                            for part, piece in pieces)))
    save_template(f'{key}_helmet', picture(f'worn/{name}/helmet', complex(*kit.joint(plan, 'head')['pivot'])))
    save_template(f'{key}_coat', picture(f'worn/{name}/coat', complex(*COAT)))
    record = dict(skinReference=f'{key}_skin', helmetReference=f'{key}_helmet', coatReference=f'{key}_coat',
                  helmetIcon=f'items/helmet_{name}', armorIcon=f'items/armour_{name}', bootsIcon=f'items/boots_{name}')
    for rarity in rarities.split():
        save(f'Settings/Skins/{name}_{rarity}', '.json', json.dumps(record, indent=2))
