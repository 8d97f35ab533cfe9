// OfferSkin is the picture of an offer. Each offer has a template of its own, which is downloaded. The template
// contains the views that the offer needs, and this component fills them. Most important are the views of the
// class OfferSet, which show the goods.
//
//   picture->Init(offer);
//   picture->UpdateData(offer);       // when the server has sent the same offer again
#pragma once
#include "engine/scene/component.h"

class Image;
class OfferSet;
class SetterResourceSlot;
class Slot;
struct OfferData;
struct OfferSettings;

// Shows the picture of a slot once more, but larger.
class OfferPreviewSlot : public Component {
 public:
  COMPONENT(OfferPreviewSlot, Component);

  void Init();

 private:
  REQUIRED_FIELD(_slotPreview, Ref<Slot>);
  REQUIRED_FIELD(_previewImage, Ref<Image>);
};

class OfferSkin : public Component {
 public:
  using Settings = OfferSettings;
  COMPONENT(OfferSkin, Component);

  void Init(const Ptr<OfferData>& data) { run(Fill(data)); }
  void UpdateData(const Ptr<OfferData>& data);
  int Id() const;

 private:
  Task<> Fill(Ptr<OfferData> data);
  void ShowShortListOfGoods();
  void InitFighterImages();
  Task<> ShowGoods(Ptr<OfferData> data);
  void ShowDiscountsAndPreviews(const OfferData& data);
  List<Ref<OfferSet>> AllSets() const;
  Task<> UpdateSets(Ptr<OfferData> data);
  Task<> ShowNewItems(Ptr<OfferData> data);
  void ShowComparisonUnlessBought();

  FIELD(_offerSets, List<Ref<OfferSet>>);           // usually only one, which shows the offered items
  FIELD(_setterResource, Ref<SetterResourceSlot>);  // a short list of the goods
  FIELD(_upgradedOfferSet, Ref<OfferSet>);  // shows the player's own items, which the offer would upgrade

  Ptr<OfferData> _offerData;
};
