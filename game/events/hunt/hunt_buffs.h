// Perks and tricks of the hunt: their icons, the row of those that the player has, and the popup in which he picks.
#pragma once
#include "engine/template/template.h"
#include "game/ui/popups/popup.h"

class Animator;
class Button;
class Image;
class Label;
class ResourcePad;
class SquareButtons;
struct HuntPack;
struct MainPack;

// A tap tells what it does.
class BuffItem : public Component {
 public:
  COMPONENT(BuffItem, Component);

  ::BossBuffType BossBuffType = ::BossBuffType::none;

  void Init(::BossBuffType type);
  void Init(PlayerBuffType type, int count);
  void SetDisable(bool state);
  bool IsDisable() const { return _isDisable; }

 private:
  void SetHint(const Text& hint);

  REQUIRED_FIELD(_iconImage, Ref<Image>);
  REQUIRED_FIELD(_countText, Ref<Label>);
  REQUIRED_FIELD(_offSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_buffButton, Ref<SquareButtons>);
  bool _isDisable = false;
};

class PlayerBuffsBlock : public Component {
 public:
  COMPONENT(PlayerBuffsBlock, Component);
  void Init(const HuntPack& data);

 private:
  REQUIRED_FIELD(_buffPlayerContainer, Ref<SceneObject>);
  FIELD(_buffPrefab, TemplateOf<BuffItem>);
  FIELD(_viewItemMin, int) = 8;            // empty places make up for missing ones
};

// One perk on offer.
class HuntPlayerBuffBlock : public Component {
 public:
  COMPONENT(HuntPlayerBuffBlock, Component);
  void Init(PlayerBuffType type, bool isSelected, bool isFree);

 private:
  REQUIRED_FIELD(_iconImage, Ref<Image>);
  REQUIRED_FIELD(_buffText, Ref<Label>);
  REQUIRED_FIELD(_selectButton, Ref<Button>);
  REQUIRED_FIELD(_buyButton, Ref<Button>);
  REQUIRED_FIELD(_buyResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_selectedSwitch, Ref<SceneObject>);
};

// It can be left once the free picks are made.
class HuntBuffsSelectPopup : public Popup {
 public:
  COMPONENT(HuntBuffsSelectPopup, Popup);

  void Init(const Ptr<HuntPack>& data, const Ptr<MainPack>& main);

 private:
  void UpdateListBuff();
  void ChangeBuff();

  REQUIRED_FIELD(_selectBlocks, List<Ref<HuntPlayerBuffBlock>>);
  REQUIRED_FIELD(_resetButton, Ref<Button>);
  REQUIRED_FIELD(_resetResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_continueButton, Ref<Button>);
  REQUIRED_FIELD(_buffsBlock, Ref<PlayerBuffsBlock>);
  REQUIRED_FIELD(_animator, Ref<Animator>);

  Ptr<HuntPack> _data;
  Ptr<MainPack> _main;
};
