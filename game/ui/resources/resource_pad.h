// An amount with its icon: a counter of the resource bar, or a price on a button.
#pragma once
#include "engine/core/color.h"
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"
#include "game/ui/resources/fly_reciever.h"

class Image;
class Label;

class ResourcePad : public IFlyReciever {
 public:
  COMPONENT(ResourcePad, IFlyReciever);

  Action<uint64_t> ChangeResourceAction;         // the player's new stock
  Action<bool> LowResourceAction;                // whether that is less than the amount shown

  void Init(ResourceType type);
  void Init(AwardType type);                     // the resource of the same name; without one nothing changes
  void Init(ResourceType type, uint64_t count) { Init(type), Set(count); }

  virtual void Set(uint64_t count);
  virtual void Change(uint64_t count, float time);
  void SetMaximum(uint64_t count);               // shown from now on as "25/30"
  void SetOldPrice(uint64_t value);              // struck out beside it; 0: none
  void SetShowPlus(bool state);                  // "+25": a gain
  void ShowPlus(bool state);                     // the button that leads to the shop
  void SetIcon(const Sprite& sprite);
  void SetBackColor(const Color& color);

  // Follows the player's stock from now on: shows when it is too small, and tells.
  void InitChangeResource();

  ::ResourceType ResourceType() const { return _type; }
  uint64_t Count() const { return _countResource; }
  Ref<SceneObject> IconTransform() const;
  Vec2 IconPosition() const { return IconTransform()->worldPosition(); }

  void FlyStart(uint64_t) override {}
  void FlyAdd(uint64_t qty) override { Change(_countResource + qty, 0); }
  void FlyStop() override {}

 protected:
  void ViewRes(uint64_t count, bool isRound);
  void PlayTick();                               // a resource comes in; not more often than one can hear
  void OnChangeResource(::ResourceType type, uint64_t stock);
  void ShowLow(bool isLow);

  FIELD(resIcon, Ref<Image>);
  FIELD(resText, Ref<Label>);
  FIELD(_plusSwitch, Ref<SceneObject>);
  FIELD(_backValue, Ref<Image>);
  FIELD(_oldPriceText, Ref<Label>);
  FIELD(_showPlus, bool) = false;

  uint64_t _countView = 0;                       // what the text shows now
  uint64_t _countResource = 0;                   // what it stands for
  ::ResourceType _type = ::ResourceType::none;
  Text _maximum;
  std::optional<Color> _textColor;
  double _delaySoundTick = 0;                    // real time before which there is no further one
};
