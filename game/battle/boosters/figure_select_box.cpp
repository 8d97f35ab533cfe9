#include "game/battle/boosters/figure_select_box.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/hero/items/item_controller.h"
#include "game/ui/slots/slot_skill_icon.h"
#include "game/ui/widgets/progress_bar_item.h"

DESCRIBE_COMPONENT(FigureSelectItem);
DESCRIBE_COMPONENT(GadgetFigureSelectItem);
DESCRIBE_COMPONENT(FigureSelectBox);

void FigureSelectItem::Init(::FigureType figure, Choose selectAction) {
  _figure = figure;
  _selectAction = std::move(selectAction);
  object().name = nameOf(figure);
  SetIcon(IconSetting::Icons().figures.GetSprite(figure));
  SetName("Popup.Inventory.slot_" + nameOf(figure) + "_name");
}

void FigureSelectItem::Select() {
  if (_selectAction) _selectAction(_figure);
}

void GadgetFigureSelectItem::Init(::FigureType figure, Choose selectAction) {
  figureSkill->Set(figure);
  _progressBar->Init();
  _iconEmptyImage->setSprite(IconSetting::Icons().skills.GetIconByFigure(figure));
  FigureSelectItem::Init(figure, std::move(selectAction));
}

void GadgetFigureSelectItem::Select() {
  if (!_isEmpty && !_isLock) FigureSelectItem::Select();
}

void GadgetFigureSelectItem::SetGadget(const Text& keyword, RarityType rarity) {
  SetEmpty(false);
  auto gadget = keyword.empty() ? nullptr : ItemController::GetGadget(keyword, rarity);
  if (!gadget) return;
  SetIcon(gadget->Icon);
  SetGradient(GameSetting::Colors().rarityGradient.Get(rarity));
}

void GadgetFigureSelectItem::SetGradient(const List<Color>& gradient) {
  if (!gradient.empty()) startGradient->setColor(gradient.front());
  if (gradient.size() > 1) endGradient->setColor(gradient.back());
}

void GadgetFigureSelectItem::SetEmpty(bool state) {
  _isEmpty = state;
  show(emptySwitch, state);
  show(_progressBar, !state && !_isHideProgress);
}

void GadgetFigureSelectItem::SetLock(bool state) {
  _isLock = state;
  show(emptySwitch, state);
  show(_lockSwitch, state);
  show(_progressBar, !state && !_isHideProgress);
}

void GadgetFigureSelectItem::SetChargedProgress(int value) {
  _progressBar->Set(_needed > 0 ? static_cast<float>(value) / _needed : 0);
}

void GadgetFigureSelectItem::ForceHideProgressBar() {
  _isHideProgress = true;
  show(_progressBar, false);
}

void FigureSelectBox::RemoveFigureItem(const List<FigureType>& figures) {
  std::erase_if(figureTypes, [&](FigureType type) { return figures.has(type); });
}

void FigureSelectBox::Init(FigureSelectItem::Choose selectAction) {
  for (auto figure : figureTypes) {
    auto item = CreateItem<FigureSelectItem>();
    if (!item) continue;  // the template of the row has no entries for figures
    item->Init(figure, [this](FigureType type) { SelectFigure(type); });
    _figureItems.push_back(item);
  }
  _selectAction = std::move(selectAction);
}

// Called when the player taps a figure. If the figure can't be chosen, calls `_clickOffAction` instead.
void FigureSelectBox::SelectFigure(FigureType type) {
  // Store the figure even if it can't be chosen. When the player selects a figure in another row, SetLockFigure()
  // moves this row on to the next figure after the stored one.
  _selectedFigure = type;

  bool canBeChosen = !_offFigure.has(type);
  if (!canBeChosen) {
    if (_clickOffAction) _clickOffAction();
    return;
  }

  for (const auto& item : _figureItems) item->ShowSelect(item->FigureType() == type);
  if (_selectAction) _selectAction(type);
}

// Called when another row has selected `type`. If this row has the same figure selected, or one that can't be
// chosen, selects the next figure.
void FigureSelectBox::SetLockFigure(FigureType type) {
  bool mayStaySelected = _selectedFigure != type && !_offFigure.has(_selectedFigure);
  if (mayStaySelected) return;

  auto next = GetNext(_selectedFigure);
  if (next) next->Select();
}

// Returns the entry after the one of `type`. After the last entry comes the first one again.
Ref<FigureSelectItem> FigureSelectBox::GetNext(FigureType type) const {
  if (_figureItems.empty()) return nullptr;

  size_t last = _figureItems.size() - 1;
  for (size_t i = 0; i < last; ++i)
    if (_figureItems[i]->FigureType() == type) return _figureItems[i + 1];
  return _figureItems.front();
}
