"""Writes the game's templates of fighters and of their equipment.

The files in art/sprites call these functions. The pictures of a fighter must exist first:

    fighter('puffin', 'hero', head=[...])       # draws the pictures (kit.py)
    opponent('puffin', 'hero')                  # writes the template

`hero` and `worn` also write records in Settings, by which the game finds a skin or a set of
equipment.

A drawing and a template measure differently. In a drawing y points down and angles run clockwise.
In a template y points up and angles run counter-clockwise, and each object is placed relative to
the one around it. As in kit.py, a complex number x + y*1j is a point of a drawing.
"""
import cmath
import json
import math

import kit

CONTENT = kit.KIT.parent / 'content'
UNIT = 64               # the pixels of a drawing that make one world unit
GROUND = 250 + 532j     # the point of the drawing on which a fighter stands
COAT = 220, 300         # the point of the drawing from which a coat hangs
FRONT = 900             # a sorting number in front of all pictures of the body
BUILT_IN_SKIN = 'male'  # the only skin that ships with the game; all others are downloaded
CHAMPION_SIZE = 1.18

# What depends on the body that a fighter's drawing began with. `extent` is its width and height in
# world units. `struck` (where damage is shown) and `fist` are points of the drawing. `shadow` is
# the shadow's width in pixels.
BUILDS = {
    'hero': dict(extent=(6.2, 8), struck=(350, 290), fist=(336, 376), shadow=330, big=False),
    'brute': dict(extent=(8.4, 8), struck=(400, 290), fist=(320, 374), shadow=440, big=True)}

# The parts of a body whose pictures equipment replaces, and the game's names for these pictures
# (CharacterPartType).
WORN_AS = dict(
    torso='body', arm_near='arm_r_1', arm_far='arm_l_1', leg_near='leg_r_1', leg_far='leg_l_1',
    foot_near='foot_r_1', foot_far='foot_l_1')

# The pictures that a pair of gloves can add on top of the right and the left glove.
OVER_GLOVES = dict(r=['braclet_r', 'wire'], l=['braclet_l'])

# The attacks in each list of AttackConfig. art/moves.py writes their clips: attack_jab and so on.
ATTACKS = dict(
    attacks='jab cross hook kick one_two', critAttacks='uppercut smash headbutt',
    bonusAttacksX3='combo', bonusAttacksX5='flurry', bonusAttacksX9='windmill')

# The object of the body that holds each type of gadget.
GADGET_PLACES = dict(
    hand_right='hand_right', hand_left='hand_left', ground='feet', sky='sky', beast='feet',
    poison='feet')

ELEMENTS = ['fire', 'poison', 'ice', 'electro', 'beast']
FACES = ['fierce', 'glad', 'groan', 'wince', 'knocked_out']


# ---------------------------------------------------------------- writing files

class Element:
    """An XML element of a template. Attributes that are None, empty or 0 are left out."""

    def __init__(self, tag, *children, **attributes):
        self.tag = tag
        self.children = list(children)
        self.attributes = attributes

    def lines(self):
        """Returns the lines of XML for this element and everything in it."""
        head = self.tag
        for name, value in self.attributes.items():
            if value:
                head += f' {name}="{written(value)}"'

        if not self.children:
            return [f'<{head}/>']

        lines = [f'<{head}>']
        for child in self.children:
            lines += ['  ' + line for line in child.lines()]
        lines.append(f'</{self.tag}>')
        return lines


def written(value):
    """Returns an attribute's value as text: (4, 2.5) becomes '4 2.5'."""
    if isinstance(value, str):
        return value
    if isinstance(value, complex):      # from a drawing, where y points down
        return written((value.real, -value.imag))
    if isinstance(value, tuple):
        return ' '.join(written(number) for number in value)

    digits = 6 if abs(value) < .1 else 3        # a scale such as 0.015625 needs all its digits
    rounded = round(value, digits) + 0          # + 0 turns -0 into 0
    return f'{rounded:g}'


def save(key, ending, text, built_in=False):
    """Writes a file of the game's content: key 'Settings/Players/male', ending '.json'."""
    # `art/draw --into FOLDER` only tries out a drawing, so the game's content stays as it is.
    if kit.output != kit.SPRITES:
        return

    folder = CONTENT / ('builtin' if built_in else 'download')
    file = folder / (key + ending)
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(text + '\n')
    print(file)


def save_template(key, root, built_in=False):
    lines = ['<!-- Written by art/draw. -->', *root.lines()]
    save(key, '.xml', '\n'.join(lines), built_in)


def picture(sprite, pivot, **attributes):
    """Returns a sprite as an element for a joint. `pivot` is the joint's point in the drawing."""
    x, y, width, height = kit.existing(sprite)[0]
    middle = complex(x + width / 2, y + height / 2)
    return Element(
        'Image', **attributes, sprite=sprite, position=middle - pivot, size=(width, height))


# ---------------------------------------------------------------- bodies

class Rig:
    """The body of a fighter: joints, which clips move, and the pictures that hang on them.

    There is a joint for each part in the fighter's assembly (art/assemblies), such as 'head' or
    'arm_near'.
    """

    def __init__(self, name, body, size):
        self.build = BUILDS[body]
        self.name = name
        self.size = size
        self.plan = kit.assembly(name)
        self.whole = Element('Object', Element('Tint'), name='whole')
        self.joints = {}        # by the name of the part
        self.pictures = {}      # by the name of the part

        # All joints are made before they are connected, because the plan goes from back to front:
        # it often names a part before its parent.
        for part in self.plan:
            active = 'false' if part.get('hidden') else None
            self.joints[part['part']] = Element('Object', name=part['part'], active=active)

        for part in self.plan:
            self.connect(part)
            self.pictures[part['part']] = self.draw(part['part'], self.sprite(part['part']))

    def connect(self, part):
        """Adds a part's joint to that of its parent, or to the whole body if it has no parent."""
        parent = part.get('parent')
        if parent:
            holder = self.joints[parent]
            origin, holder_turn = self.rest(parent)
        else:
            holder = self.whole
            origin, holder_turn = GROUND, 0

        # The holder also turns what hangs on it. To end up where it was drawn, the joint is first
        # turned back by the same angle.
        joint = self.joints[part['part']]
        place, turn = self.rest(part['part'])
        joint.attributes['position'] = (place - origin) * cmath.rect(1, -math.radians(holder_turn))
        joint.attributes['rotation'] = holder_turn - turn
        holder.children.append(joint)

    def part(self, name):
        return kit.joint(self.plan, name)

    def pivot(self, name):
        """Returns the point about which a part turns. It lies where the part was drawn."""
        return complex(*self.part(name)['pivot'])

    def sprite(self, name):
        """Returns the path of a part's picture."""
        return f'fighters/{self.name}/{self.part(name)["file"]}'

    def rest(self, name):
        """Returns the place of a joint while the fighter is at rest, and its angle (clockwise)."""
        part = self.part(name)
        move = complex(*part.get('move', (0, 0)))
        return self.pivot(name) + move, part.get('rotate', 0)

    def sorting(self, name):
        """Returns the sorting number of a part's picture.

        Two parts are 10 apart, so that other pictures can lie between them.
        """
        place_from_back = self.plan.index(self.part(name)) + 1
        return 10 * place_from_back

    def draw(self, name, sprite, layer=0):
        """Adds a picture to a joint.

        Layer 1 lies just in front of the joint's own picture, and layer -1 just behind it.
        """
        image = picture(
            sprite, self.pivot(name), name=WORN_AS.get(name), sorting=self.sorting(name) + layer,
            color=self.part(name).get('tint'))
        self.joints[name].children.insert(0, image)
        return image

    def hang(self, name, point, element):
        """Adds an element to a joint, at a point of the drawing."""
        element.attributes['position'] = complex(*point) - self.pivot(name)
        self.joints[name].children.append(element)

    def slot(self, tag, name, joint, point, sorting=FRONT):
        """Adds an object in which the game shows gadgets or effects.

        They are measured in world units, and stand upright even if the joint is turned.
        """
        turn = self.part(joint).get('rotate', 0)
        self.hang(joint, point, Element(tag, name=name, scale=UNIT, rotation=turn, sorting=sorting))

    def add_slots(self):
        """Adds the places for gadgets and effects, and the effects that every body has."""
        fist = self.build['fist']
        self.slot('SlotHolder', 'weapon_effect_slot', 'glove_near', fist)
        self.slot('Object', 'hand_right', 'glove_near', fist, FRONT - 1)
        self.slot('Object', 'hand_left', 'glove_far', fist, FRONT - 2)

        above_head = 280, 60
        dizzy = Element('Object', template='Prefabs/Fighters/dizzy', sorting=FRONT)
        self.hang('head', above_head, dizzy)

        behind_glove = self.sorting('glove_near') - 3
        rage = Element('Object', template='Prefabs/Fighters/rage', sorting=behind_glove)
        self.hang('glove_near', fist, rage)

        shield = Element('Object', template='Prefabs/Fighters/shield', sorting=FRONT - 3)
        self.whole.children.append(shield)

    def contact_shadows(self, origin):
        """Returns a small, dark shadow below each foot, which goes when he jumps.

        `origin` is the point of the drawing from which their places are measured.
        """
        shadows = []
        for side in ('far', 'near'):
            is_foot_apart = f'foot_{side}' in self.joints
            name = f'foot_{side}' if is_foot_apart else f'leg_{side}'
            if name not in self.joints:
                continue

            frame, _ = kit.existing(self.sprite(name))
            left, top, width, height = frame
            sole_height = top + height - 14         # below it, the frame has an empty edge
            shift = complex(*self.part(name)['move'])
            sole = complex(left + width / 2, sole_height) + shift
            shadows.append(Element(
                'Image', sprite='effects/shadow', position=sole - origin, size=(width + 20, 30),
                sorting=-8))
        return Element('Object', *shadows, name='soles')

    def standing(self, fades):
        """Returns the body with its shadow, inside the objects that some clips move or fade."""
        shadow_place = 10 - 4j
        shadow = Element(
            'Image', self.contact_shadows(GROUND + shadow_place), name='shadow',
            sprite='effects/shadow', position=shadow_place, size=(self.build['shadow'], 76),
            sorting=-9)
        standing = [shadow, self.whole]

        # Big bodies have longer arms, so they need a shorter lunge. The clips of attacks move this
        # object back by a part of the lunge.
        if self.build['big']:
            standing = [Element('Object', *standing, name='bulk')]

        # Defeated opponents fade away.
        if fades:
            standing = [Element('Object', Element('Tint'), *standing, name='leaving')]
        return standing

    def template(self, name, attacks, behaviours=(), beside=(), fades=False):
        """Returns the template of the fighter. Call this once, after everything was added.

        `behaviours` are further components of the fighter, and `beside` are objects that lie behind
        the body.
        """
        self.add_slots()

        attack_config = Element('AttackConfig')
        for kind, names in attacks.items():
            for attack in names.split():
                attack_config.children.append(Element(kind, name='attack_' + attack, distance=3))

        gadget_slots = Element('CharacterGadgetSlot')
        for kind, place in GADGET_PLACES.items():
            gadget_slots.children.append(Element('slots', slotType=kind, slot='#' + place))

        width, height = self.build['extent']
        struck = (complex(*self.build['struck']) - GROUND) * self.size / UNIT
        return Element(
            'Animator',
            Element('AnimEvents'),
            Element('BodyBox', extent=(width * self.size, height * self.size)),
            attack_config,
            Element(
                'CharacterSlots', _boosterShield='#booster_shield', _boosterRage='#booster_rage'),
            gadget_slots,
            *behaviours,
            Element('Object', name='GroundCheck'),
            # Here everything is measured in the pixels of the drawing, elsewhere in world units.
            Element(
                'Object', Element('SortingRoot'), *beside, *self.standing(fades), name='pixels',
                scale=self.size / UNIT),
            Element('Object', name='feet'),
            Element('Object', name='sky', position=(0, 8)),
            Element('SlotHolder', name='damage_slot', position=struck),
            Element('SlotHolder', name='debuff_slot', position=(0, 3.5)),
            Element('SlotHolder', name='shielbuff_slot'),       # the game spells it like this
            name=name, controller='Animators/Fighter')


# ---------------------------------------------------------------- opponents

def opponent(name, body, size=1, attacks=ATTACKS):
    """Writes the template of an opponent whose pictures exist. They were made from `body`."""
    rig = Rig(name, body, size)
    save_template(f'Prefabs/Characters/{name}', rig.template(name, attacks, fades=True))


def champion(name, plain):
    """Writes the template of a champion: a larger opponent with an attack of his own.

    This attack has the champion's name. It is his only critical attack, and also one of his plain
    attacks. `plain` names the others: 'jab kick'.
    """
    attacks = ATTACKS | dict(attacks=f'{name} {plain}', critAttacks=name)
    opponent(name, 'brute', CHAMPION_SIZE, attacks)


# ---------------------------------------------------------------- heroes

def hero(key, name, group, place, bare_head, bare_hand, own_faces=()):
    """Writes the body of a skin, which can wear equipment, and its record in Settings/Players.

    key         the skin's name in the game
    name        the name of the fighter whose pictures it uses: 'hero_dusk'
    group       'male' or 'female'; the skin 'male' is only one of the first group
    place       skins with a higher number come earlier in the game's list
    bare_head   the parts of the head that is seen under a helmet
    bare_hand   the parts of the hand that is seen without gloves
    own_faces   those of FACES that were drawn for this skin; the others are those of 'hero'
    """
    is_built_in = key == BUILT_IN_SKIN
    kit.cutout(f'fighters/{name}/bare_head', bare_head, download=not is_built_in)
    kit.cutout(f'fighters/{name}/hand', bare_hand, download=not is_built_in)

    rig = Rig(name, 'hero', 1)
    prepare_head(rig, name, own_faces)
    prepare_hand(rig, name, 'glove_near', 'r')
    prepare_hand(rig, name, 'glove_far', 'l')
    for foot in ('foot_near', 'foot_far'):
        laces = rig.draw(foot, 'fighters/hero/laces', layer=1)
        laces.attributes['name'] = f'laces_{foot}'

    rig.hang('torso', COAT, Element('Object', name='coat', sorting=1))
    before_glove = rig.sorting('glove_near') + 1
    charge = Element('Object', template='Prefabs/Fighters/charge', sorting=before_glove)
    rig.hang('glove_near', rig.build['fist'], charge)

    behind = [
        Element('Object', name='parts'),
        Element('Object', name='banner', position=(170, 0), sorting=-5)]
    template = rig.template(key, ATTACKS, hero_behaviours(rig), behind)
    path = f'Prefabs/Characters/{key}'
    save_template(path, template, is_built_in)

    path_field = 'LocalPrefab' if is_built_in else 'addressablePrefab'
    record = {'icon': f'portraits/{key}', path_field: path, 'playerType': group, 'indexSort': place}
    save(f'Settings/Players/{key}', '.json', json.dumps(record), is_built_in)


def prepare_head(rig, name, own_faces):
    """Adds the bare head, the place for a helmet, and the faces that clips switch on."""
    rig.draw('head', f'fighters/{name}/bare_head', layer=-1)
    rig.pictures['head'].attributes['name'] = 'headwear'
    rig.pictures['eyes'].attributes['name'] = 'gaze'

    before_head = rig.sorting('head') + 1
    head = rig.joints['head']
    head.children.append(Element('SlotHolder', name='helmet_slot', sorting=before_head))
    for face in FACES:
        owner = name if face in own_faces else 'hero'
        sprite = f'fighters/{owner}/{face}'
        head.children.append(
            picture(sprite, rig.pivot('head'), name=face, sorting=before_head + 1, active='false'))


def prepare_hand(rig, name, joint, side):
    """Adds a bare hand, and puts the glove into an object that the game hides if none is worn."""
    glove = rig.pictures[joint]
    rig.joints[joint].children.remove(glove)
    sorting = glove.attributes.pop('sorting')
    glove.attributes['name'] = f'glove_{side}'

    worn_pictures = [glove]
    for piece in OVER_GLOVES[side]:
        attributes = glove.attributes | dict(name=piece, sprite=None)
        worn_pictures.append(Element('Image', **attributes))
    worn_glove = Element('Object', *worn_pictures, name=f'worn_{side}', sorting=sorting)
    rig.joints[joint].children.append(worn_glove)

    rig.draw(joint, f'fighters/{name}/hand', layer=-1)


def hero_behaviours(rig):
    """Returns the components that show a hero's equipment, banner and effects."""
    hidden_by_armour = [f'#{part}' for part in ('scarf', 'wings', 'pack') if part in rig.joints]
    glows = {f'_{element}': f'#charge_{element}' for element in ELEMENTS}
    return [
        Element(
            'CompoundSkin', _helmetPrefab='Prefabs/Fighters/no_helmet',
            _helmetContainer='#helmet_slot', _coatContainer='#coat', _helmetHideParts='#headwear',
            _armorHideParts=', '.join(hidden_by_armour),
            _bootHideParts='#laces_foot_near, #laces_foot_far'),
        Element(
            'CharacterGlove', _rightSwitch='#worn_r', _leftSwitch='#worn_l',
            _glove_r_container='#worn_r', _braclet_r_container='#worn_r',
            _glove_l_container='#worn_l', _braclet_l_container='#worn_l'),
        Element('CharacterChargedEffect', _glove='#charge', **glows),
        Element('CharacterBanner', container='#banner'),
        Element('PlayerPartAnimation', _container='#parts')]


# ---------------------------------------------------------------- equipment

def worn(name, rarities, helmet, coat, **parts):
    """Writes a set of equipment as heroes wear it, and a record in Settings/Skins for each rarity.

    `rarities` are separated by spaces: 'common rare'. Everything else is a list of parts, drawn
    over the body 'hero'. `parts` are its torso, arm, leg and foot.
    """
    drawings = dict(parts, helmet=helmet, coat=coat)
    for file, drawing in drawings.items():
        kit.cutout(f'worn/{name}/{file}', drawing)

    body = kit.assembly('hero')
    skin = Element('CharacterSkin')
    for joint, picture_name in WORN_AS.items():
        part = kit.joint(body, joint)
        sprite = f'worn/{name}/{part["file"]}'
        skin.children.append(picture(sprite, complex(*part['pivot']), name=picture_name))

    key = f'Prefabs/Worn/{name}'
    head_pivot = complex(*kit.joint(body, 'head')['pivot'])
    save_template(f'{key}_skin', skin)
    save_template(f'{key}_helmet', picture(f'worn/{name}/helmet', head_pivot))
    save_template(f'{key}_coat', picture(f'worn/{name}/coat', complex(*COAT)))

    record = dict(
        skinReference=f'{key}_skin', helmetReference=f'{key}_helmet', coatReference=f'{key}_coat',
        helmetIcon=f'items/helmet_{name}', armorIcon=f'items/armour_{name}',
        bootsIcon=f'items/boots_{name}')
    for rarity in rarities.split():
        save(f'Settings/Skins/{name}_{rarity}', '.json', json.dumps(record, indent=2))
