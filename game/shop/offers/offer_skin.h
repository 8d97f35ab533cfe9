// The picture of an offer, a template that is downloaded by the offer's `skin`: it fills all that it finds in itself.
#pragma once
#include "engine/scene/component.h"

class Image;
class OfferSet;
class SetterResourceSlot;
class Slot;
struct OfferData;
struct OfferSettings;

// What a slot shows, once more and large.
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
  // For a newer copy of the same offer.
  void UpdateData(const Ptr<OfferData>& data);
  int Id() const;

 private:
  Task<> Fill(Ptr<OfferData> data);
  Task<> UpdateSets(Ptr<OfferData> data);

  FIELD(_offerSets, List<Ref<OfferSet>>);
  FIELD(_setterResource, Ref<SetterResourceSlot>);
  FIELD(_upgradedOfferSet, Ref<OfferSet>);                 // shows the player's own copies of the offered items

  Ptr<OfferData> _offerData;
};
