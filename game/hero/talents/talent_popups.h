// The popups that TalentPage and TalentController open.
#pragma once
#include "game/core/enums.h"
#include "game/ui/popups/popup.h"

class ArmorSelectBox;
class Button;
class FigureSelectBox;
class Label;
class LocalizedText;
class ProgressBar;
class ResourcePad;
class TalentSlot;
struct TalentInfo;

// Some talents improve only one element or one type of equipment. This popup lets the player choose it, and calls
// `select` with his choice. It stays open until `select` closes it:
//
//   popup->InitFigure(talent, [popup](FigureType chosen) { popup->Close(); });
class TalentSelectSlotPopup : public Popup {
 public:
  COMPONENT(TalentSelectSlotPopup, Popup);

  // Both functions fill the popup: InitFigure() for a choice of elements, and InitArmor() for a choice of equipment.
  void InitFigure(const Ptr<TalentInfo>& item, std::function<void(FigureType)> select);
  void InitArmor(const Ptr<TalentInfo>& item, std::function<void(EquipmentType)> select);
  void OnCreate() override;

 private:
  void ShowGadgets();
  void ShowGains(const TalentInfo& item);
  void ShowTalent(const Ptr<TalentInfo>& item);
  void ShowHighestValue(const TalentInfo& item);
  void ShowChoice(const Text& type);             // on the button: "Choose Boots"

  REQUIRED_FIELD(_figureSelectBox, Ref<FigureSelectBox>);
  REQUIRED_FIELD(_armorSelectBox, Ref<ArmorSelectBox>);
  REQUIRED_FIELD(_applyButton, Ref<Button>);
  REQUIRED_FIELD(_applyText, Ref<Label>);
  REQUIRED_FIELD(_priceResPad, Ref<ResourcePad>);          // what the first level costs
  REQUIRED_FIELD(_selectSlot, Ref<TalentSlot>);
  REQUIRED_FIELD(_reviewSelectText, Ref<Label>);
  FIELD(_highestText, Ref<Label>);                         // "20% when fully learnt"
};

// Explains how many talent shards make a talent point.
class ShardInfoPopup : public Popup {
 public:
  COMPONENT(ShardInfoPopup, Popup);
  void Init();

 private:
  REQUIRED_FIELD(_reviewText, Ref<LocalizedText>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);          // the shards that the player has
};
