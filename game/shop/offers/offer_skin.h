// OfferSkin is the picture of an offer. Each offer has a template of its own, which is downloaded. The template
// contains the views that the offer needs, and this component fills them.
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
  // Shows newer data of the same offer.
  void UpdateData(const Ptr<OfferData>& data);
  int Id() const;

 private:
  Task<> Fill(Ptr<OfferData> data);
  void ShowWhatDependsOnSets(const Ptr<OfferData>& data, const List<Ref<OfferSet>>& sets);
  Task<> UpdateSets(Ptr<OfferData> data);

  FIELD(_offerSets, List<Ref<OfferSet>>);
  FIELD(_setterResource, Ref<SetterResourceSlot>);
  FIELD(_upgradedOfferSet, Ref<OfferSet>);  // shows the player's own items in place of the offered ones

  Ptr<OfferData> _offerData;
};
