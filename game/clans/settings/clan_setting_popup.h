// The settings of the player's clan, and two popups that open from there: ClanChangeNamePopup, and
// ClanTokenInfoPopup about the emblem. Only the owner and the supervisors can change anything. Other members see
// the same as plain text.
//
//   popup->Init(data);
//   popup->SetClickSave(…);         // and the other callbacks, one for each button
#pragma once
#include "game/ui/popups/popup.h"

class Button;
class ClanEmblem;
class ClanTermsBlock;
class CopyPad;
class Label;
class LocalizedText;
class ProgressBar;
class TextInput;
class TimerItem;
struct Clan;
struct LiveClan;

class ClanSettingPopup : public Popup {
 public:
  using Done = std::function<void()>;
  COMPONENT(ClanSettingPopup, Popup);

  void Init(const Ptr<LiveClan>& data);
  void SetClickLeave(Done action) { _clickLeaveAction.set(std::move(action)); }
  // `minLevel` is the level that new members need, and `type` is the name of a ClanType.
  void SetClickSave(std::function<void(Text descr, int minLevel, Text type)> action) {
    _clickSaveAction.set(std::move(action));
  }
  // The action opens ClanChangeNamePopup, and calls `showNewName` once the name has been changed.
  void SetClickChangeName(std::function<void(Done showNewName)> action) {
    _clickChangeNameAction.set(std::move(action));
  }
  void SetClickSearch(Done action);
  void SetClickEmblemInfo(Done action);
  void SetClickEmblemEdit(Done action);
  void SetClickCopyId(std::function<void(const Text& id)> action);

 private:
  bool MayEdit() const;
  void UpdateEditFilds();  // shows the saved settings
  void InitLeaveButton();
  void CheckEdit();        // unlocks the save button if the player has changed the settings
  void ChangeClanName() { ShowClanName(); }  // called when the player has changed the name
  void ShowClanName();
  void ShowEmblem();

  REQUIRED_FIELD(_clanName, Ref<Label>);
  REQUIRED_FIELD(_changeNameButton, Ref<Button>);
  REQUIRED_FIELD(_infoChangeNameButton, Ref<Button>);  // replaces _changeNameButton while the name can't be changed
  REQUIRED_FIELD(_idcopyPad, Ref<CopyPad>);
  REQUIRED_FIELD(_terms, Ref<ClanTermsBlock>);
  REQUIRED_FIELD(_editOffSwitch, Ref<SceneObject>);  // the settings as plain text
  REQUIRED_FIELD(_descrText, Ref<Label>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_clanTypeText, Ref<Label>);
  REQUIRED_FIELD(_clanEmblem, Ref<ClanEmblem>);
  REQUIRED_FIELD(_signSwitch, Ref<SceneObject>);     // shown if the clan has an emblem
  REQUIRED_FIELD(_noSignSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_expireText, Ref<Label>);
  REQUIRED_FIELD(_prestigeCountText, Ref<Label>);
  REQUIRED_FIELD(_prestigeProgressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_emblemInfoButton, Ref<Button>);
  REQUIRED_FIELD(_emblemEditButton, Ref<Button>);
  REQUIRED_FIELD(_leaveButton, Ref<Button>);
  REQUIRED_FIELD(_searchButton, Ref<Button>);
  REQUIRED_FIELD(_saveButton, Ref<Button>);

  Ptr<LiveClan> _data;
  Action<> _clickLeaveAction;
  Action<Text, int, Text> _clickSaveAction;
  Action<Done> _clickChangeNameAction;
};

// The popup in which the player changes the clan's name. If the name has been changed recently, the popup shows
// when it can be changed again.
class ClanChangeNamePopup : public Popup {
 public:
  COMPONENT(ClanChangeNamePopup, Popup);

  void Init(const Ptr<Clan>& clan);
  // The action sends the new name to the server.
  void SetClickChangeName(std::function<void(Text newName)> action) { _clickChangeAction.set(std::move(action)); }

 private:
  void InitCountdown();
  void InitInput();
  void CheckName();

  REQUIRED_FIELD(_changeSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_nameInputField, Ref<TextInput>);
  REQUIRED_FIELD(_infoTimeChange, Ref<LocalizedText>);
  REQUIRED_FIELD(_clanEmblem, Ref<ClanEmblem>);
  REQUIRED_FIELD(_lengthText, Ref<Label>);  // how long a name may be
  REQUIRED_FIELD(_changeButton, Ref<Button>);
  REQUIRED_FIELD(_lockChangeSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_lockClanName, Ref<Label>);
  REQUIRED_FIELD(_lockTimer, Ref<TimerItem>);

  Ptr<Clan> _clan;
  Action<Text> _clickChangeAction;
};

// The popup that explains how a clan gets an emblem. In spite of the class's name, the popup isn't about tokens.
class ClanTokenInfoPopup : public Popup {
 public:
  COMPONENT(ClanTokenInfoPopup, Popup);

  void Init(const Clan& clan);
  void SetClickShowTop(std::function<void()> action);

 private:
  REQUIRED_FIELD(_marksText, Ref<Label>);         // how many places bring prestige marks
  REQUIRED_FIELD(_placeMarks, List<Ref<Label>>);  // how many prestige marks each of the best places brings
  REQUIRED_FIELD(_emblemText, Ref<Label>);        // how many marks the emblem costs, and how many days it lasts
  REQUIRED_FIELD(_marksBar, Ref<ProgressBar>);    // how many marks the clan has
  REQUIRED_FIELD(_showTopButton, Ref<Button>);
};
