// The places on a fighter's body where things are held: effects, gadgets, gloves, a banner.
// Those for effects and gadgets are in world units, those for what he wears in the pixels of his drawing.
#pragma once
#include "engine/template/template.h"
#include "game/core/enums.h"

class Image;
struct BannerInfo;
struct GloveInfo;

// How much room a body takes; it decides how near fighters come to each other.
class BodyBox : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(BodyBox, Component);
  FIELD(extent, Vec2);
};

// Marks an object that `CharacterSlots` takes by its name.
class SlotHolder : public Component {
 public:
  COMPONENT(SlotHolder, Component);
};

// Marks a template that holds the pictures of a worn set.
class CharacterSkin : public Component {
 public:
  COMPONENT(CharacterSkin, Component);
};

ENUM(CharacterSlotType, none, helmet, attack_effect, damage_effect, heal_effect, booster_shield, booster_rage, shield_buff);

class CharacterSlots : public Component {
 public:
  using SlotType = CharacterSlotType;
  static constexpr bool joinsParent = true;
  COMPONENT(CharacterSlots, Component);

  void Init();
  Ref<SceneObject> Get(SlotType type) const;     // none when the body has no such place

  Ref<SceneObject> shielbuff_slot, helmet_slot, weapon_effect_slot, damage_slot, debuff_slot;
  FIELD(_boosterShield, Ref<SceneObject>);       // hidden until the booster works
  FIELD(_boosterRage, List<Ref<SceneObject>>);
};

struct GadgetSlot {
  RECORD(GadgetSlot);
  FIELD(slotType, GadgetSlotType) = GadgetSlotType::hand_right;
  FIELD(slot, Ref<SceneObject>);
};

class CharacterGadgetSlot : public Component {
 public:
  using Slot = GadgetSlot;
  static constexpr bool joinsParent = true;
  COMPONENT(CharacterGadgetSlot, Component);

  Ref<SceneObject> GetSlot(GadgetSlotType type) const;

 private:
  FIELD(slots, List<GadgetSlot>);
};

// Gloves are pictures on the hands, or objects of their own when parts of them move.
class CharacterGlove : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(CharacterGlove, Component);

  void Set(const Ptr<GloveInfo>& visual);        // none: bare hands

 private:
  FIELD(glove_r, Ref<Image>);
  FIELD(braclet_r, Ref<Image>);
  FIELD(wire, Ref<Image>);
  FIELD(glove_l, Ref<Image>);
  FIELD(braclet_l, Ref<Image>);
  FIELD(_leftSwitch, Ref<SceneObject>);          // seen only while gloves are worn
  FIELD(_rightSwitch, Ref<SceneObject>);
  FIELD(_braclet_r_container, Ref<SceneObject>);
  FIELD(_braclet_l_container, Ref<SceneObject>);
  FIELD(_glove_r_container, Ref<SceneObject>);
  FIELD(_glove_l_container, Ref<SceneObject>);
  List<Ref<SceneObject>> _partGloves;
};

// The glove glows in the colour of the chain that has flown into it.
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

class CharacterBanner : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(CharacterBanner, Component);

  void Set(const Ptr<BannerInfo>& visual);
  // In menus it stands before him; in the ring it would be in the way there.
  void StandBehind();

 private:
  FIELD(container, Ref<SceneObject>);
};

// Takes, once, what a hero has about him in menus or in battles and his clips move with him.
class PlayerPartAnimation : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(PlayerPartAnimation, Component);

  void Init(const Template& parts);

 private:
  FIELD(_container, Ref<SceneObject>);
  bool _isInit = false;
};
