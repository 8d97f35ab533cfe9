// The dialogs for two boosters that need a choice by the player. "Paint" gives all figures of one colour another
// colour, so the player chooses both colours. "Battery" charges a gadget, so he chooses the gadget. A dialog passes
// the choice to `actionResult`, which must then close the dialog:
//
//   auto popup = PopupManager::Open<BoosterUsePaintPopup>();
//   if (popup) popup->Init(battleData, "paint", [popup](FigureType from, FigureType to) { …; popup->Close(); });
#pragma once
#include "game/ui/popups/popup.h"

class BoosterReviewBlock;
class Button;
class FigureSelectBox;
class GadgetSlotContainer;
class Image;
class Label;
class SkillGradientSlot;
struct BattleData;
struct BattlePack;

class BoosterUsePaintPopup : public Popup {
 public:
  COMPONENT(BoosterUsePaintPopup, Popup);
  void Init(const Ptr<BattleData>& battleData, const Text& keyword,
            std::function<void(FigureType from, FigureType to)> actionResult);

 private:
  void FromSelectFigure(FigureType type);
  void ToSelectFigure(FigureType type);
  void ShowChoice();

  REQUIRED_FIELD(reviewBlock, Ref<BoosterReviewBlock>);
  REQUIRED_FIELD(fromSelectBox, Ref<FigureSelectBox>);
  REQUIRED_FIELD(toSelectBox, Ref<FigureSelectBox>);
  REQUIRED_FIELD(changeButton, Ref<Button>);
  FIELD(_fromImage, Ref<Image>);  // the chosen colour of the figures that are painted
  FIELD(_toImage, Ref<Image>);    // their chosen new colour
  FIELD(_fromCount, Ref<Label>);  // how many figures are painted
  FIELD(_toCount, Ref<Label>);    // how many figures of the new colour the board then has
  Ptr<BattleData> _battleData;
  FigureType _fromSelectFigure = FigureType::none, _toSelectFigure = FigureType::none;
};

class BoosterUseBatteryPopup : public Popup {
 public:
  COMPONENT(BoosterUseBatteryPopup, Popup);
  void Init(const Text& keyword, const Ptr<BattlePack>& pack, std::function<void(FigureType gadget)> actionResult);

 private:
  FigureType ShowGadgets();
  void ShowCharge(SkillGradientSlot& slot, FigureType type);
  void SelectGadget(FigureType type);
  void Describe(FigureType type);

  REQUIRED_FIELD(reviewBlock, Ref<BoosterReviewBlock>);
  REQUIRED_FIELD(_slotContainer, Ref<GadgetSlotContainer>);
  REQUIRED_FIELD(chargeButton, Ref<Button>);
  FIELD(_gadgetRow, Ref<SceneObject>);
  FIELD(_gadgetImage, Ref<Image>);
  FIELD(_gadgetName, Ref<Label>);
  FIELD(_gadgetDamage, Ref<Label>);
  Ptr<BattlePack> _pack;
  std::function<void(FigureType gadget)> _actionResult;
};
