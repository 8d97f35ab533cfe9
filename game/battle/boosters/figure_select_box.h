// A row of figures from which the player chooses one:
//
//   box->RemoveFigureItem(absentFigures);      // optional: the row doesn't contain these figures
//   box->Init([](FigureType chosen) { … });    // creates the row
//   box->SetOffFigures(uselessFigures);        // optional: the row shows these figures, but they can't be chosen
//   box->SelectFigure(FigureType::fire);       // calls the function that was passed to Init
#pragma once
#include "engine/core/color.h"
#include "game/core/enums.h"
#include "game/ui/widgets/select_box.h"

class ProgressBarItem;
class SlotSkillIcon;

// One figure of the row. The member function FigureType() hides the enum of the same name, which is ::FigureType
// here.
class FigureSelectItem : public SelectItem {
 public:
  COMPONENT(FigureSelectItem, SelectItem);
  using Choose = std::function<void(::FigureType chosen)>;
  using SelectItem::Init;

  virtual void Init(::FigureType figure, Choose selectAction);
  void Select() override;
  ::FigureType FigureType() const { return _figure; }

 private:
  Choose _selectAction;
  ::FigureType _figure = ::FigureType::none;
};

class FigureSelectBox : public SelectBox {
 public:
  COMPONENT(FigureSelectBox, SelectBox);

  void RemoveFigureItem(const List<FigureType>& figures);  // call it before Init, which creates the row
  void Init(FigureSelectItem::Choose selectAction);
  const List<FigureType>& FigureTypes() const { return figureTypes; }
  const List<Ref<FigureSelectItem>>& FigureItems() const { return _figureItems; }

  void SelectFigure(FigureType type);
  FigureType SelectedFigure() const { return _selectedFigure; }

  // Sets figures that the row shows, but that the player can't choose. If he taps one, `action` is called.
  void SetOffFigures(const List<FigureType>& figures) { _offFigure = figures; }
  void SetClickOffItem(std::function<void()> action) { _clickOffAction = std::move(action); }

  // Keeps two rows different. Call this when the player has selected `type` in the other row. If this row has the
  // same figure selected, it selects its next one. In spite of the function's name, he can still choose `type` here
  // afterwards.
  void SetLockFigure(FigureType type);

 private:
  Ref<FigureSelectItem> GetNext(FigureType type) const;

  FIELD(figureTypes, List<FigureType>);
  List<Ref<FigureSelectItem>> _figureItems;
  FigureSelectItem::Choose _selectAction;
  std::function<void()> _clickOffAction;
  FigureType _selectedFigure = FigureType::fire;
  List<FigureType> _offFigure;
};

// An entry of the row that also shows the gadget of its colour, and how far this gadget is charged:
//
//   item->Init(FigureType::fire, choose);
//   item->SetGadget("drone", RarityType::rare);      // or SetEmpty(true) if the player has no such gadget
//   item->SetNeeded(10);
//   item->SetChargedProgress(4);                     // fills the bar to 40 %
class GadgetFigureSelectItem : public FigureSelectItem {
 public:
  COMPONENT(GadgetFigureSelectItem, FigureSelectItem);
  using SelectItem::Init;

  void Init(::FigureType figure, Choose selectAction) override;
  void Select() override;
  void SetGadget(const Text& keyword, RarityType rarity);
  void SetGradient(const List<Color>& gradient);           // the background; SetGadget already sets the usual one
  // An entry that is empty or locked can't be chosen.
  void SetEmpty(bool state);
  void SetLock(bool state);                                // the player hasn't unlocked this gadget
  bool IsEmpty() const { return _isEmpty; }
  bool IsLock() const { return _isLock; }
  void SetNeeded(int needed) { _needed = needed; }         // the charge at which the gadget is full
  void SetChargedProgress(int value);
  void ForceHideProgressBar();                             // the bar then stays hidden

 private:
  REQUIRED_FIELD(figureSkill, Ref<SlotSkillIcon>);
  REQUIRED_FIELD(emptySwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBarItem>);
  REQUIRED_FIELD(_iconEmptyImage, Ref<Image>);
  REQUIRED_FIELD(_lockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(startGradient, Ref<Image>);
  REQUIRED_FIELD(endGradient, Ref<Image>);
  int _needed = 0;
  bool _isEmpty = false, _isLock = false, _isHideProgress = false;
};
