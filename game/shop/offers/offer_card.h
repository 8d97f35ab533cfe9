// An offer as a card, in the shop, on an event's page or in a popup: its picture, and over that its title, time and
// badge.
#pragma once
#include "engine/scene/component.h"

class LocalizedText;
class OfferProfitPad;
class OfferSkin;
class TimerItem;
struct OfferData;

class OfferOverlay : public Component {
 public:
  COMPONENT(OfferOverlay, Component);

  std::function<void()> EndAction;                         // the offer's time is over, and the overlay gone

  void Init(const OfferData& data);
  void SetName(const OfferData& data);
  void DeInit() { object().destroy(); }

 private:
  REQUIRED_FIELD(_offerName, Ref<LocalizedText>);
  REQUIRED_FIELD(_profitPad, Ref<OfferProfitPad>);
  FIELD(_timerItem, Ref<TimerItem>);
};

class OfferSingleTemplate : public Component {
 public:
  COMPONENT(OfferSingleTemplate, Component);

  Ref<OfferSkin> offerSkin;                                // once it is loaded
  int Id = -1;
  int Index = 0;                                           // in its owner's list
  std::function<void()> DeleteAction;                      // it has taken itself down

  static Ref<OfferSingleTemplate> Create(const Ref<SceneObject>& parent);
  // False when the picture can't be had, which takes the card down, or when the card is gone by then.
  Task<bool> InitTask(Ptr<OfferData> data);
  void Update(const Ptr<OfferData>& data);                 // the same offer, announced again
  void DeInit();
  void SetHeight(float height);
  // An event's offers have numbers of their own.
  bool Shows(const OfferData& data) const;

 private:
  REQUIRED_FIELD(_offerContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_offerOverlay, Ref<OfferOverlay>);
  REQUIRED_FIELD(_loadingOfferSkin, Ref<SceneObject>);

  Text _offerType;
};
