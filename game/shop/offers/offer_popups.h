// An offer that has come up in front of the player.
#pragma once
#include "game/ui/popups/popup.h"

class Button;
class OfferOverlay;
class OfferSingleTemplate;
class OfferSkin;
class SetterResourceSlot;
struct OfferData;

// A timed one. It closes when its card is gone.
class OfferScreenPopup : public Popup {
 public:
  COMPONENT(OfferScreenPopup, Popup);

  void Init(const Ptr<OfferData>& data);
  Ref<::OfferSkin> OfferSkin() const;

 private:
  REQUIRED_FIELD(_offerContainer, Ref<SceneObject>);

  Ref<OfferSingleTemplate> _singleTemplate;
};

// One that comes once: the player is asked before he waves it away.
class OfferOncePopup : public Popup {
 public:
  COMPONENT(OfferOncePopup, Popup);

  int OfferId = -1;
  std::function<void()> SkipAction;

  void Init(const Ptr<OfferData>& data);
  const Ref<::OfferSkin>& OfferSkin() const { return _offerSkin; }

 private:
  Task<> ShowSkin(Ptr<OfferData> data);
  void OnSkipButton();

  REQUIRED_FIELD(_offerContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_skipButton, Ref<Button>);
  REQUIRED_FIELD(_setterSlot, Ref<SetterResourceSlot>);
  REQUIRED_FIELD(_offerOverlay, Ref<OfferOverlay>);

  Ref<::OfferSkin> _offerSkin;
};
