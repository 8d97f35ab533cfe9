// The popups in which a single offer is shown to the player. OfferController opens them: OfferScreenPopup for an
// offer with a timer (the kind "screen"), and OfferOncePopup for an offer that stays until the player declines it
// (the kind "once").
#pragma once
#include "game/ui/popups/popup.h"

class Button;
class OfferOverlay;
class OfferSingleTemplate;
class OfferSkin;
class SetterResourceSlot;
struct OfferData;

// Shows a single offer with a timer. Closes when the time of the offer is over.
class OfferScreenPopup : public Popup {
 public:
  COMPONENT(OfferScreenPopup, Popup);

  void Init(const Ptr<OfferData>& data);
  Ref<::OfferSkin> OfferSkin() const;  // the picture of the offer; null until it has been loaded

 private:
  REQUIRED_FIELD(_offerContainer, Ref<SceneObject>);

  Ref<OfferSingleTemplate> _singleTemplate;
};

// Shows a single offer that the player can accept or decline. If he declines it, he is asked to confirm that.
class OfferOncePopup : public Popup {
 public:
  COMPONENT(OfferOncePopup, Popup);

  int OfferId = -1;                  // the id of the shown offer; set by Init()
  std::function<void()> SkipAction;  // set this yourself; runs when the player has declined the offer

  void Init(const Ptr<OfferData>& data);
  const Ref<::OfferSkin>& OfferSkin() const { return _offerSkin; }  // the picture; null until it has been loaded

 private:
  Task<> ShowSkin(Ptr<OfferData> data);
  void OnSkipButton();

  REQUIRED_FIELD(_offerContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_skipButton, Ref<Button>);
  REQUIRED_FIELD(_setterSlot, Ref<SetterResourceSlot>);
  REQUIRED_FIELD(_offerOverlay, Ref<OfferOverlay>);

  Ref<::OfferSkin> _offerSkin;
};
