// The editor for the emblem of a clan. It has a tab for each part of the emblem: the form (its outline), the
// symbol, the pair of colours and the pattern. The player edits a copy; the clan's emblem changes only when he
// saves.
//
//   popup->Init(emblem);
//   popup->SetClickSaveAction([](std::function<void()> saved, Ptr<Emblem> edited) { … });
#pragma once
#include "engine/core/color.h"
#include "engine/template/template.h"
#include "engine/ui/pointer.h"
#include "game/ui/popups/popup.h"

class Button;
class ClanEmblem;
class Image;
class ScrollView;
class Sprite;
struct Emblem;

// A button with a picture. ClanEmblemPopup uses it for its tabs, and for the choices below them: the tab of the
// symbols has one button for each symbol.
class ClanEmblemEditItem : public Component, public PointerTarget {
 public:
  COMPONENT(ClanEmblemEditItem, Component);

  void SetClick(std::function<void()> action) { _clickAction.set(std::move(action)); }
  void SetSelect(bool state);
  void SetForm(const Sprite& sprite);                       // shows any picture, also that of a symbol
  void SetCloth(const Emblem& emblem, bool hasPattern);     // shows this emblem without its symbol
  void SetColor(const Color& first, const Color& second);   // changes only the two colours

  void pressed(const Pointer&) override { _clickAction(); }

 private:
  REQUIRED_FIELD(_icon, Ref<Image>);
  REQUIRED_FIELD(_colorFirst, Ref<Image>);
  REQUIRED_FIELD(_colorSecond, Ref<Image>);
  REQUIRED_FIELD(_border, Ref<Image>);
  REQUIRED_FIELD(_cloth, Ref<SceneObject>);  // contains the three pictures above
  REQUIRED_FIELD(_selectSwitch, Ref<SceneObject>);
  Action<> _clickAction;
};

class ClanEmblemPopup : public Popup {
 public:
  MEMBER_ENUM(TabType, form, symbol, color, pattern);
  COMPONENT(ClanEmblemPopup, Popup);

  void Init(const Ptr<Emblem>& emblem);
  // The action saves the emblem `edited`, and then calls `saved`.
  void SetClickSaveAction(std::function<void(std::function<void()> saved, Ptr<Emblem> edited)> action) {
    _clickSaveAction.set(std::move(action));
  }

 private:
  // A part of the emblem, such as the symbol. The player chooses one of `count` symbols, which have the numbers
  // from `first` on.
  struct Part {
    Ref<ClanEmblemEditItem> tab;
    int32_t Emblem::* choice;  // the field of Emblem that contains the chosen number
    int first, count;
  };

  static int GetIndexColor(const Emblem& emblem);
  int ChoiceOf(TabType type) const;  // the selected choice for a part of the edited emblem
  void SetChoice(Emblem& emblem, TabType type, int number) const;
  void Draw(ClanEmblemEditItem& item, TabType type, int number) const;
  void DrawTabs();
  void InitTabs();
  void SelectTab(TabType type);
  void FitCards(int count);
  void Select(TabType type, int number);
  void MarkChosenCard(int number);
  static void SetColors(Emblem& emblem, int number);
  void OnClickRandom();
  void CheckSave();

  REQUIRED_FIELD(_emblem, Ref<ClanEmblem>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_randomButton, Ref<Button>);
  REQUIRED_FIELD(_saveButton, Ref<Button>);
  REQUIRED_FIELD(_formTab, Ref<ClanEmblemEditItem>);
  REQUIRED_FIELD(_symbolTab, Ref<ClanEmblemEditItem>);
  REQUIRED_FIELD(_colorTab, Ref<ClanEmblemEditItem>);
  REQUIRED_FIELD(_patternTab, Ref<ClanEmblemEditItem>);
  FIELD(_itemPrefab, TemplateOf<ClanEmblemEditItem>);

  Ptr<Emblem> _data;                         // the clan's emblem
  Ptr<Emblem> _dataEdit;                     // the copy that the player edits
  Map<TabType, Part> _tabs;
  TabType _shownTab = TabType::form;
  Map<int, Ref<ClanEmblemEditItem>> _items;  // the choices of the shown tab, by their numbers
  Action<std::function<void()>, Ptr<Emblem>> _clickSaveAction;
};
