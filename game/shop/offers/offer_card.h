// OfferSingleTemplate is the card of an offer, and not a template, in spite of its name. The shop, the events and
// OfferScreenPopup show such cards. The picture of a card is an OfferSkin, which is downloaded. OfferOverlay is
// the part above the picture: the title, the time and the badge.
//
//   auto card = OfferSingleTemplate::Create(container);
//   card->DeleteAction = [] { … };
//   run(card->InitTask(offer));
#pragma once
#include "engine/scene/component.h"

class LocalizedText;
class OfferProfitPad;
class OfferSkin;
class Template;
class TimerItem;
struct OfferData;

class OfferOverlay : public Component {
 public:
  COMPONENT(OfferOverlay, Component);

  std::function<void()> EndAction;  // runs when the time of the offer is over

  void Init(const OfferData& data);
  void DeInit() { object().destroy(); }

 private:
  void SetName(const OfferData& data);
  void StartTimer(int secondsLeft);

  REQUIRED_FIELD(_offerName, Ref<LocalizedText>);
  REQUIRED_FIELD(_profitPad, Ref<OfferProfitPad>);
  FIELD(_timerItem, Ref<TimerItem>);
};

class OfferSingleTemplate : public Component {
 public:
  COMPONENT(OfferSingleTemplate, Component);

  // The owner of the card may set these.
  std::function<void()> DeleteAction;  // runs when the card has been destroyed, by DeInit() or by itself
  int Index = 0;                       // the position among the offers of the shop

  // InitTask() sets `Id` and `offerSkin`. Other code only reads them.
  int Id = -1;               // the id of the offer
  Ref<OfferSkin> offerSkin;  // the picture; null until it has been downloaded

  static Ref<OfferSingleTemplate> Create(const Ref<SceneObject>& parent);
  // Shows the offer. Returns false if the card doesn't exist any more. The card destroys itself if the picture
  // can't be downloaded, and when the time of the offer is over.
  Task<bool> InitTask(Ptr<OfferData> data);
  void Update(const Ptr<OfferData>& data);  // shows newer data of the same offer
  void DeInit();
  void SetHeight(float height);  // `height` is that of the picture; the card is higher by its frame
  // Returns whether the card shows this offer. Compares the type, too, because offers of events have ids of their
  // own.
  bool Shows(const OfferData& data) const;

 private:
  void ShowPicture(const Template& picture, const Ptr<OfferData>& data);

  REQUIRED_FIELD(_offerContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_offerOverlay, Ref<OfferOverlay>);
  REQUIRED_FIELD(_loadingOfferSkin, Ref<SceneObject>);

  Text _offerType;
};
