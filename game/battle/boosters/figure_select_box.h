// A row of figures from which the player chooses one:
//
//   box->RemoveFigureItem(absentFigures);      // optional: the row doesn't contain these figures
//   box->Init([](FigureType chosen) { … });
//   box->SetOffFigures(uselessFigures);        // optional: the row shows these figures, but they can't be chosen
//   box->SelectFigure(FigureType::fire);
#pragma once
#include "engine/core/color.h"
#include "game/core/enums.h"
#include "game/ui/widgets/select_box.h"

class ProgressBarItem;
class SlotSkillIcon;

class FigureSelectItem : public SelectItem {
 public:
  COMPONENT(FigureSelectItem, SelectItem);
  using Choose = std::function<void(::FigureType)>;
  using SelectItem::Init;

  virtual void Init(::FigureType figure, Choose selectAction);
  void Select() override;
  ::FigureType FigureType() const { return _figure; }

 private:
  Choose _selectAction;
  ::FigureType _figure = ::FigureType::none;
};

// An entry that also shows the gadget of its colour, and how far the gadget is charged:
//
//   item->Init(FigureType::fire, choose);
//   item->SetGadget("drone", RarityType::rare);      // or SetEmpty(true) if the player has no such gadget
//   item->SetNeeded(10);
//   item->SetChargedProgress(4);                     // fills the bar to 40 %
class GadgetFigureSelectItem : public FigureSelectItem {
 public:
  COMPONENT(GadgetFigureSelectItem, FigureSelectItem);
  using SelectItem::Init;

  bool IsEmpty = false, IsLock = false;                    // if one of them is true, the entry can't be chosen

  void Init(::FigureType figure, Choose selectAction) override;
  void Select() override;
  void SetGadget(const Text& keyword, RarityType rarity);
  void SetGradient(const List<Color>& gradient);           // SetGadget already sets that of the rarity
  void SetEmpty(bool state);
  void SetLock(bool state);                                // the player hasn't unlocked this gadget
  void SetNeeded(int needed) { _needed = needed; }         // the charge at which the gadget is full
  void SetChargedProgress(int value);
  void ForceHideProgressBar();

 private:
  REQUIRED_FIELD(figureSkill, Ref<SlotSkillIcon>);
  REQUIRED_FIELD(emptySwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBarItem>);
  REQUIRED_FIELD(_iconEmptyImage, Ref<Image>);
  REQUIRED_FIELD(_lockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(startGradient, Ref<Image>);
  REQUIRED_FIELD(endGradient, Ref<Image>);
  int _needed = 0;
  bool _isHideProgress = false;
};

class FigureSelectBox : public SelectBox {
 public:
  COMPONENT(FigureSelectBox, SelectBox);

  void RemoveFigureItem(const List<FigureType>& figures);  // must come before Init
  void Init(FigureSelectItem::Choose selectAction);
  const List<FigureType>& FigureTypes() const { return figureTypes; }
  const List<Ref<FigureSelectItem>>& FigureItems() const { return _figureItems; }

  void SelectFigure(FigureType type);
  FigureType SelectedFigure() const { return _selectedFigure; }

  // For two boxes that must not have the same figure. When one box has selected `type`, call this function of the
  // other box. If the other box has the same figure, it selects its next one.
  void SetLockFigure(FigureType type);

  // If the player taps a figure that can't be chosen, the action of SetClickOffItem runs.
  void SetOffFigures(const List<FigureType>& figures) { _offFigure = figures; }
  void SetClickOffItem(std::function<void()> action) { _clickOffAction = std::move(action); }

 private:
  // Returns the entry after that of `type`. After the last entry, returns the first one.
  Ref<FigureSelectItem> GetNext(FigureType type) const;

  FIELD(figureTypes, List<FigureType>);
  List<Ref<FigureSelectItem>> _figureItems;
  FigureSelectItem::Choose _selectAction;
  std::function<void()> _clickOffAction;
  FigureType _selectedFigure = FigureType::fire;
  List<FigureType> _offFigure;
};
