// Shows an amount of a resource beside the resource's icon. Buttons use it for their price, and the resource bar
// for its counters.
//
//   _pricePad->Init(ResourceType::ruby, 50);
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

  void Init(ResourceType type);
  void Init(ResourceType type, uint64_t count) {
    Init(type);
    Set(count);
  }
  // Shows the resource that has the same name as the award type, for example coins. Does nothing if there is no
  // such resource.
  void Init(AwardType type);

  virtual void Set(uint64_t count);
  // Shows a new amount and plays a sound. Only ChargeResourcePad uses `time`: its number counts to the new
  // amount.
  virtual void Change(uint64_t count, float time);

  // These functions change how the amount is written, beginning with the next call of Set.
  void SetMaximum(uint64_t count);   // "25/30" instead of "25"
  void SetShowPlus(bool state);      // "+25" instead of "25"; for the button with a plus sign, see ShowPlus

  // These functions change what is shown beside the amount.
  void ShowPlus(bool isShopButtonShown);  // the button that leads to the shop; it shows a plus sign
  void SetOldPrice(uint64_t value);       // a crossed-out price; 0 hides it
  void SetIcon(const Sprite& sprite);
  void SetBackColor(const Color& color);

  // Call this if the amount is a price. The pad then compares the price with what the player owns, now and whenever
  // his resources change. If he owns too little, the price gets a warning colour.
  void InitChangeResource();
  Action<uint64_t> ChangeResourceAction;  // runs after each comparison with the amount that the player owns
  Action<bool> LowResourceAction;         // runs after each comparison; `true` if the player owns too little

  ::ResourceType ResourceType() const { return _type; }
  uint64_t Count() const { return _countResource; }
  Ref<SceneObject> IconTransform() const;  // the object of the icon; without an icon, the pad's own object
  Vec2 IconPosition() const { return IconTransform()->worldPosition(); }

  void FlyStart(uint64_t) override {}
  void FlyAdd(uint64_t qty) override { Change(_countResource + qty, 0); }
  void FlyStop() override {}

 protected:
  // Writes an amount to the label without changing Count(). If `isRound` is true, zeros after the point are
  // omitted: "12K" instead of "12.00K".
  void ViewRes(uint64_t count, bool isRound);
  // Plays the sound for a changed amount, at most ten times a second. Only some resources have this sound.
  void PlayTick();
  void OnChangeResource(::ResourceType type, uint64_t stock);
  void ShowLow(bool isTooExpensive);

  FIELD(resIcon, Ref<Image>);
  FIELD(resText, Ref<Label>);
  FIELD(_plusSwitch, Ref<SceneObject>);  // the button that leads to the shop
  FIELD(_backValue, Ref<Image>);
  FIELD(_oldPriceText, Ref<Label>);
  FIELD(_verbSwitch, Ref<SceneObject>);  // a word such as "Buy", which makes room for the old price
  FIELD(_showPlus, bool) = false;

  uint64_t _countView = 0;          // the amount in the label; differs from _countResource while the label counts
  uint64_t _countResource = 0;
  ::ResourceType _type = ::ResourceType::none;
  Text _maximum;                    // "/30", or empty
  std::optional<Color> _textColor;  // the normal colour of the text, which a warning replaces
  double _delaySoundTick = 0;       // the earliest time for the next sound, by gameClock.real
};
