// The dialog about an emblem from a season of clan duels. It tells the season, the clan, the place and the date.
#pragma once
#include "game/ui/popups/popup.h"

class DuelsEmblemsItem;
class Image;
class Label;
class LocalizedText;
struct DuelSeason;

class DuelsEmblemInfoPopup : public Popup {
 public:
  COMPONENT(DuelsEmblemInfoPopup, Popup);

  void Init(const Ptr<DuelSeason>& season);

 private:
  REQUIRED_FIELD(_nameEmblem, Ref<Label>);
  REQUIRED_FIELD(_seasonText, Ref<LocalizedText>);
  REQUIRED_FIELD(_clanText, Ref<LocalizedText>);
  REQUIRED_FIELD(_placeText, Ref<LocalizedText>);
  REQUIRED_FIELD(_prizePlacesText, Ref<Label>);  // the places that bring this emblem
  REQUIRED_FIELD(_dateText, Ref<LocalizedText>);
  REQUIRED_FIELD(_emblemsItem, Ref<DuelsEmblemsItem>);
  REQUIRED_FIELD(_colorImage, List<Ref<Image>>);
};
