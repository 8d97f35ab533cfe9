// The editor in which a clan's emblem is put together from a form, a symbol, two colours and a pattern. It works on a
// copy.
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

// One of the choices, or the tab above them.
class ClanEmblemEditItem : public Component, public PointerTarget {
 public:
  COMPONENT(ClanEmblemEditItem, Component);

  void SetClick(std::function<void()> action) { _clickAction.set(std::move(action)); }
  void SetSelect(bool state);
  void SetForm(const Sprite& sprite);
  void SetColor(const Color& first, const Color& second);

  void pressed(const Pointer&) override { _clickAction(); }

 private:
  REQUIRED_FIELD(_icon, Ref<Image>);
  REQUIRED_FIELD(_colorFirst, Ref<Image>);
  REQUIRED_FIELD(_colorSecond, Ref<Image>);
  REQUIRED_FIELD(_selectSwitch, Ref<SceneObject>);
  Action<> _clickAction;
};

class ClanEmblemPopup : public Popup {
 public:
  MEMBER_ENUM(TabType, form, symbol, color, pattern);
  COMPONENT(ClanEmblemPopup, Popup);

  void Init(const Ptr<Emblem>& emblem);
  // (what to do once it is saved, the new emblem)
  void SetClickSaveAction(std::function<void(std::function<void()>, Ptr<Emblem>)> action) {
    _clickSaveAction.set(std::move(action));
  }

 private:
  // What can be chosen of one part: the numbers from `first` on.
  struct Part {
    Ref<ClanEmblemEditItem> tab;
    int32_t Emblem::* choice;
    int first, count;
  };

  static int GetIndexColor(const Emblem& emblem);
  static void Draw(ClanEmblemEditItem& item, TabType type, int number);
  void SelectTab(TabType type);
  void Select(TabType type, int number);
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

  Ptr<Emblem> _data, _dataEdit;
  Map<TabType, Part> _tabs;
  TabType _shownTab = TabType::form;
  Map<int, Ref<ClanEmblemEditItem>> _items;                // of that tab, by their number
  Action<std::function<void()>, Ptr<Emblem>> _clickSaveAction;
};
