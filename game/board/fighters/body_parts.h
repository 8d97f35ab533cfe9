// Components of a fighter's body. They tell where effects and gadgets appear on it, and they show the gloves and
// the banner. The template of a body contains them. Character and CharacterController find and use them:
//
//   auto slots = body->get<CharacterSlots>();
//   auto chest = slots->Get(CharacterSlotType::damage_effect);      // the object at which damage is shown
//
// Effects and gadgets are measured in world units, and gloves and banners in pixels.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/core/enums.h"

class Image;
struct BannerInfo;
struct GloveInfo;

// The size of a body. Fighters use it to keep a distance from each other.
class BodyBox : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(BodyBox, Component);
  FIELD(extent, Vec2);
};

// Marks an object of the body as a slot: the place of the helmet or of an effect.
class SlotHolder : public Component {
 public:
  COMPONENT(SlotHolder, Component);
};

// Marks a template that holds the pictures of a set of equipment.
class CharacterSkin : public Component {
 public:
  COMPONENT(CharacterSkin, Component);
};

// The slots of a body: the places of the helmet and of the effects of a fight.
ENUM(CharacterSlotType, none, helmet, attack_effect, damage_effect, heal_effect, booster_shield, booster_rage,
     shield_buff);

// The objects of a body at which effects are shown.
class CharacterSlots : public Component {
 public:
  using SlotType = CharacterSlotType;
  static constexpr bool joinsParent = true;
  COMPONENT(CharacterSlots, Component);

  void Init();  // finds the slots below; call this before Get
  // Returns the object of the body for this slot, or null if there is none.
  Ref<SceneObject> Get(SlotType type) const;

  // Init() fills in these fields. It searches the body for objects with the same names and the component
  // SlotHolder.
  Ref<SceneObject> shielbuff_slot, helmet_slot, weapon_effect_slot, damage_slot, debuff_slot;
  FIELD(_boosterShield, Ref<SceneObject>);  // shown while the booster "shield" is active
  FIELD(_boosterRage, List<Ref<SceneObject>>);  // the same for "rage"; a list, but each body has only one object
};

struct GadgetSlot {
  RECORD(GadgetSlot);
  FIELD(slotType, GadgetSlotType) = GadgetSlotType::hand_right;
  FIELD(slot, Ref<SceneObject>);
};

// The objects of a body that can hold a gadget.
class CharacterGadgetSlot : public Component {
 public:
  using Slot = GadgetSlot;
  static constexpr bool joinsParent = true;
  COMPONENT(CharacterGadgetSlot, Component);

  // Returns the object of the body that holds such a gadget, for example a hand. Returns null if there is none.
  Ref<SceneObject> GetSlot(GadgetSlotType type) const;

 private:
  FIELD(slots, List<GadgetSlot>);
};

// Shows the gloves of a fighter. Most gloves are pictures, which replace the pictures of the hands. Gloves with
// moving parts are objects, which are added to the hands.
class CharacterGlove : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(CharacterGlove, Component);

  void Set(const Ptr<GloveInfo>& visual);  // null takes the gloves off

 private:
  void SetPictures(const GloveInfo& visual);
  void SetPicture(const Ref<Image>& picture, const Sprite& sprite);
  void HidePictures();
  void CreateObjects(const GloveInfo& visual);
  void CreateObject(const Template& prefab, const Ref<SceneObject>& container);

  FIELD(glove_r, Ref<Image>);
  FIELD(braclet_r, Ref<Image>);
  FIELD(wire, Ref<Image>);
  FIELD(glove_l, Ref<Image>);
  FIELD(braclet_l, Ref<Image>);
  FIELD(_leftSwitch, Ref<SceneObject>);  // shown while gloves are worn
  FIELD(_rightSwitch, Ref<SceneObject>);
  FIELD(_braclet_r_container, Ref<SceneObject>);
  FIELD(_braclet_l_container, Ref<SceneObject>);
  FIELD(_glove_r_container, Ref<SceneObject>);
  FIELD(_glove_l_container, Ref<SceneObject>);
  List<Ref<SceneObject>> _partGloves;  // the created objects
};

// The glow around a fighter's glove. It appears in the colour of a chain when the chain's figures have flown into
// the glove.
class CharacterChargedEffect : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(CharacterChargedEffect, Component);

  void Show(bool state, FigureType type);
  void OffCharged();
  const Ref<SceneObject>& Glove() const { return _glove; }

 private:
  using Glow = List<Ref<SceneObject>>;
  Glow GlowOf(FigureType type) const;

  FIELD(_fire, Glow);
  FIELD(_poison, Glow);
  FIELD(_ice, Glow);
  FIELD(_electro, Glow);
  FIELD(_beast, Glow);
  FIELD(_glove, Ref<SceneObject>);
  Glow _current;
};

// Holds the banner of a fighter.
class CharacterBanner : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(CharacterBanner, Component);

  void Set(const Ptr<BannerInfo>& visual);
  // Moves the banner behind the fighter's back, so that it doesn't hide the fight. Battles call this, and menus
  // don't.
  void StandBehind();

 private:
  FIELD(container, Ref<SceneObject>);
};

// Adds objects to a body, such as the shine behind a hero who has become stronger. The body's animation clips can
// move these objects.
class PlayerPartAnimation : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(PlayerPartAnimation, Component);

  // Creates the objects from this template, and adds them to the body. Only the first call has an effect.
  void Init(const Template& parts);

 private:
  FIELD(_container, Ref<SceneObject>);
  bool _isInit = false;
};
