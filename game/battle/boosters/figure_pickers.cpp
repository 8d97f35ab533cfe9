#include "game/battle/boosters/figure_pickers.h"

#include <algorithm>

#include "engine/ui/ref_helpers.h"
#include "game/battle/battle_send_server_data.h"
#include "game/battle/boosters/booster_use_popup.h"
#include "game/battle/boosters/figure_select_box.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/core/big_digit_format.h"
#include "game/hero/items/item_display.h"
#include "game/hero/items/slot_containers.h"
#include "game/player/main_server_data.h"
#include "game/progress/guide/guide_controller.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(BoosterUsePaintPopup);
DESCRIBE_COMPONENT(BoosterUseBatteryPopup);

namespace {
// Removes the colours that aren't on the board from the row, because there are no figures to paint. This must happen
// before the row is created by row.Init().
void ExcludeAbsentColours(FigureSelectBox& row, const BoardData& board) {
  auto absent = row.FigureTypes();
  std::erase_if(absent, [&](FigureType type) { return board.HasFigureType(type); });
  row.RemoveFigureItem(absent);
}

// If the row has the same colour selected as the other row, selects its next colour.
void KeepRowsDifferent(FigureType selectedInOtherRow, FigureSelectBox& row) { row.SetLockFigure(selectedInOtherRow); }
}  // namespace

// Shows two rows of colours. In `fromSelectBox`, the player chooses which figures he paints, and in `toSelectBox`
// their new colour.
void BoosterUsePaintPopup::Init(const Ptr<BattleData>& battleData, const Text& keyword,
                                std::function<void(FigureType, FigureType)> actionResult) {
  _battleData = battleData;
  reviewBlock->Init(keyword);
  ExcludeAbsentColours(*fromSelectBox, *battleData->Board);

  toSelectBox->Init([this](FigureType type) { ToSelectFigure(type); });
  fromSelectBox->Init([this](FigureType type) { FromSelectFigure(type); });

  // Select the first colour of each row. Select() calls ToSelectFigure() or FromSelectFigure(), which store the
  // colour. If both rows have the same first colour, `toSelectBox` moves on to its second one.
  for (const auto& row : {toSelectBox, fromSelectBox})
    if (!row->FigureItems().empty()) row->FigureItems().front()->Select();

  GuideController::Instance().OnTrigger(GuideTrigger::use_paint_popup, /*complete=*/nullptr);
  setClick(changeButton, this, [this, actionResult] { actionResult(_fromSelectFigure, _toSelectFigure); });

  bool hasNothingToPaint = _fromSelectFigure == FigureType::none;
  Hint::Add(changeButton, LocalizeKey::GetAlertLockUseBooster(), /*isLock=*/hasNothingToPaint);
}

// Called when the player has chosen which figures he paints. Their new colour must be another one.
void BoosterUsePaintPopup::FromSelectFigure(FigureType type) {
  _fromSelectFigure = type;
  KeepRowsDifferent(type, *toSelectBox);
  ShowChoice();
}

// Called when the player has chosen the new colour of the figures. Their present colour must be another one.
void BoosterUsePaintPopup::ToSelectFigure(FigureType type) {
  _toSelectFigure = type;
  KeepRowsDifferent(type, *fromSelectBox);
  ShowChoice();
}

// Shows both colours, how many figures the player paints ("x7"), and how many of the new colour there will be.
void BoosterUsePaintPopup::ShowChoice() {
  const auto& icons = IconSetting::Icons().figures;
  showSprite(_fromImage, icons.GetSprite(_fromSelectFigure));
  showSprite(_toImage, icons.GetSprite(_toSelectFigure));
  const auto& figures = _battleData->Board->BlockTypes();
  auto painted = std::ranges::count(figures, _fromSelectFigure);
  setText(_fromCount, fmt::format("×{}", painted));
  setText(_toCount, fmt::format("×{}", painted + std::ranges::count(figures, _toSelectFigure)));
}

// Shows the player's gadgets with their charge, and selects the first one.
void BoosterUseBatteryPopup::Init(const Text& keyword, const Ptr<BattlePack>& pack,
                                  std::function<void(FigureType)> actionResult) {
  _pack = pack;
  _actionResult = std::move(actionResult);
  reviewBlock->Init(keyword);
  _slotContainer->InitGadgets(MainServerData::Own(), [this](FigureType type) { SelectGadget(type); });

  auto first = ShowGadgets();
  SelectGadget(first);
  GuideController::Instance().OnTrigger(GuideTrigger::use_battery_popup, /*complete=*/nullptr);
}

// Shows the charge of each gadget that the player has. Returns the colour of the first gadget, or `none` if he has no
// gadgets.
FigureType BoosterUseBatteryPopup::ShowGadgets() {
  auto first = FigureType::none;
  for (auto type : _slotContainer->SlotTypes()) {
    auto slot = _slotContainer->GetGadgetSlot(type);
    if (!slot || slot->IsEmpty()) continue;

    ShowCharge(*slot, type);
    if (first == FigureType::none) first = type;
  }
  return first;
}

void BoosterUseBatteryPopup::ShowCharge(SkillGradientSlot& slot, FigureType type) {
  const auto& load = *_pack->gadgets_load;
  slot.ShowProgressBar(true);
  slot.SetProgressMaxValue(load.GetMaxCharget(type));
  slot.SetProgress(load.GetCount(type));
  slot.SetLockDarkenSwitch(load.IsCharget(type));  // a full gadget is dark, because it can't be charged any more
}

void BoosterUseBatteryPopup::SelectGadget(FigureType type) {
  _slotContainer->ShowSelect(type);
  Describe(type);
  setClick(chargeButton, this, [this, type] { _actionResult(type); });

  auto slot = _slotContainer->GetGadgetSlot(type);
  bool hasGadget = slot && !slot->IsEmpty();
  bool isFull = _pack->gadgets_load->IsCharget(type);
  bool canBeCharged = hasGadget && !isFull;
  Hint::Add(chargeButton, LocalizeKey::GetAlertLockUseBooster(), /*isLock=*/!canBeCharged);
}

// Shows the name and the damage of the gadget that the player has chosen, so that he knows what he charges.
void BoosterUseBatteryPopup::Describe(FigureType type) {
  auto gadget = MainServerData::Own()->GetEquipGadget(type);
  show(_gadgetRow, gadget != nullptr);
  if (!gadget) return;

  showSprite(_gadgetImage, GadgetIcon(*gadget));
  setText(_gadgetName, GadgetName(*gadget));
  setText(_gadgetDamage, BigDigitFormat::Get(gadget->damage));
}
