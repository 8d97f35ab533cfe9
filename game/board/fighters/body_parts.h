// Components of a fighter's body that hold what belongs to it: effects, gadgets, gloves and a banner. The templates of
// the bodies contain them. Effects and gadgets are placed in world units, worn things in pixels of the body's drawing.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/core/enums.h"

class Image;
struct BannerInfo;
struct GloveInfo;

// The size of a body. It decides how close fighters come to each other.
class BodyBox : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(BodyBox, Component);
  FIELD(extent, Vec2);
};

// Marks an object as a slot of the body. CharacterSlots finds it by its name.
class SlotHolder : public Component {
 public:
  COMPONENT(SlotHolder, Component);
};

// Marks a template that holds the pictures of a set of equipment.
class CharacterSkin : public Component {
 public:
  COMPONENT(CharacterSkin, Component);
};

ENUM(CharacterSlotType, none, helmet, attack_effect, damage_effect, heal_effect, booster_shield, booster_rage,
     shield_buff);

// The objects of a body at which effects are shown.
class CharacterSlots : public Component {
 public:
  using SlotType = CharacterSlotType;
  static constexpr bool joinsParent = true;
  COMPONENT(CharacterSlots, Component);

  void Init();
  // Returns null if the body has no such slot.
  Ref<SceneObject> Get(SlotType type) const;

  Ref<SceneObject> shielbuff_slot, helmet_slot, weapon_effect_slot, damage_slot, debuff_slot;
  FIELD(_boosterShield, Ref<SceneObject>);  // shown while the booster is active
  FIELD(_boosterRage, List<Ref<SceneObject>>);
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

  // Returns null if the body has no such slot.
  Ref<SceneObject> GetSlot(GadgetSlotType type) const;

 private:
  FIELD(slots, List<GadgetSlot>);
};

// Shows the gloves of a fighter. Most gloves are pictures, which are set on the hands of the body. Gloves with moving
// parts are objects, which are created in the containers.
class CharacterGlove : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(CharacterGlove, Component);

  void Set(const Ptr<GloveInfo>& visual);  // null takes the gloves off

 private:
  void SetPictures(const GloveInfo& visual);
  void SetPicture(const Ref<Image>& picture, const Sprite& sprite, bool isShown);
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

// The glow around the glove after a chain has flown into it. It has the colour of the chain.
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
  // Moves the banner behind the fighter. In menus it is in front, but in a battle it would hide the fight.
  void StandBehind();

 private:
  FIELD(container, Ref<SceneObject>);
};

// Adds objects to the body that the clips of menus or of battles move, besides the body itself.
class PlayerPartAnimation : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(PlayerPartAnimation, Component);

  // Moves all children of the template's object into the body. Only the first call has an effect.
  void Init(const Template& parts);

 private:
  FIELD(_container, Ref<SceneObject>);
  bool _isInit = false;
};
