#include "game/clans/settings/clan_setting_popup.h"

#include <fmt/chrono.h>

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/text_input.h"
#include "game/clans/clan_texts.h"
#include "game/clans/emblem/clan_emblem.h"
#include "game/clans/live_clan.h"
#include "game/clans/settings/clan_terms_block.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/while_alive.h"
#include "game/ui/widgets/copy_pad.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(ClanSettingPopup);
DESCRIBE_COMPONENT(ClanChangeNamePopup);
DESCRIBE_COMPONENT(ClanTokenInfoPopup);

namespace {
ClanTerms TermsOf(const Clan& clan) {
  return {.descr = clan.descr, .minLevel = clan.min_level, .type = clan.ClanType()};
}
}  // namespace

// Shows the settings of the clan. Only members who may edit them get the inputs and the save button.
void ClanSettingPopup::Init(const Ptr<LiveClan>& data) {
  _data = data;
  data->EditAction.add(this, &ClanSettingPopup::UpdateEditFilds);
  _terms->EditAction.add(this, &ClanSettingPopup::CheckEdit);
  ClanTexts::ShowId(*_idcopyPad, *data->clan);
  InitLeaveButton();

  show(_terms, MayEdit());
  show(_saveButton, MayEdit());
  show(_editOffSwitch, !MayEdit());
  UpdateEditFilds();
  ShowClanName();
  ShowEmblem();
}

// Sets what the leave button does. For an owner, the button is locked while the clan has other members, because he
// must make one of them the owner first.
void ClanSettingPopup::InitLeaveButton() {
  bool isOwner = _data->clan->RankType() == ClanRankType::OWNER;
  bool mustStay = isOwner && _data->users.size() > 1;
  setClick(_leaveButton, this, [this] { _clickLeaveAction(); });
  Hint::Add(_leaveButton, LocalizeKey::GetClanHintOwnerLeave(), mustStay);
}

bool ClanSettingPopup::MayEdit() const { return _data->clan->MayManage(); }

// Shows the saved settings. Changes that the player has typed but not saved are discarded.
void ClanSettingPopup::UpdateEditFilds() {
  const auto& clan = *_data->clan;
  _clanTypeText->setText(upperCase(LocalizeKey::GetClanType(clan.ClanType())));
  _levelText->setText(std::to_string(clan.min_level));
  _descrText->setText(ClanTexts::OneLine(clan.descr));
  _terms->Init(TermsOf(clan));
  CheckEdit();
}

// Unlocks the save button if the player has changed the settings.
void ClanSettingPopup::CheckEdit() {
  auto terms = _terms->Terms();
  bool isUnchanged = terms == TermsOf(*_data->clan);
  setClick(_saveButton, this, [this, terms] { _clickSaveAction(terms.descr, terms.minLevel, nameOf(terms.type)); });
  Hint::Add(_saveButton, LocalizeKey::GetClanHintLockSave(), isUnchanged);
}

// Shows the name of the clan and a button to change it. While the name can't be changed, another button appears
// in its place. Both buttons open the same popup, which also explains why the name can't be changed.
void ClanSettingPopup::ShowClanName() {
  const auto& clan = *_data->clan;
  _clanName->setText(ClanTexts::OneLine(clan.name));
  show(_changeNameButton, MayEdit() && clan.CanChangeName());
  show(_infoChangeNameButton, MayEdit() && !clan.CanChangeName());

  auto showNewName = WhileAlive(this, &ClanSettingPopup::ChangeClanName);
  for (const auto& button : {_changeNameButton, _infoChangeNameButton})
    setClick(button, this, [this, showNewName] { _clickChangeNameAction(showNewName); });
}

// Shows the emblem and when it expires, and how many prestige marks the clan has collected for it.
void ClanSettingPopup::ShowEmblem() {
  const auto& clan = *_data->clan;
  _clanEmblem->InitClan(_data->clan);
  show(_signSwitch, clan.HasEmblem());
  show(_noSignSwitch, !clan.HasEmblem());
  show(_emblemEditButton, MayEdit());

  auto expiry = fmt::localtime(static_cast<std::time_t>(clan.ExpireEmblem));
  _expireText->setText(fmt::format("{} {:%d.%m.%y %H:%M}", LocalizeKey::GetTimeActiveLabel(), expiry));

  auto neededMarks = static_cast<uint64_t>(AppSettings::Global()->clans_prestige_marks_limit);
  _prestigeCountText->setText(fmt::format("{}/{}", clan.prestige_marks, neededMarks));
  _prestigeProgressBar->Init(neededMarks);
  _prestigeProgressBar->SetValue(std::min(clan.prestige_marks, neededMarks));
}

void ClanSettingPopup::SetClickSearch(Done action) { setClick(_searchButton, this, std::move(action)); }
void ClanSettingPopup::SetClickEmblemInfo(Done action) { setClick(_emblemInfoButton, this, std::move(action)); }
void ClanSettingPopup::SetClickEmblemEdit(Done action) { setClick(_emblemEditButton, this, std::move(action)); }
void ClanSettingPopup::SetClickCopyId(std::function<void(const Text&)> action) {
  _idcopyPad->SetClick(std::move(action));
}

// Shows the input for the new name. If the name has been changed recently, a countdown is shown instead.
void ClanChangeNamePopup::Init(const Ptr<Clan>& clan) {
  if (!clan) {
    Close();
    return;
  }
  _clan = clan;
  show(_changeSwitch, clan->CanChangeName());
  show(_lockChangeSwitch, !clan->CanChangeName());
  _clanEmblem->InitClan(clan);
  InitCountdown();
  InitInput();
}

void ClanChangeNamePopup::InitCountdown() {
  _lockClanName->setText(ClanTexts::OneLine(_clan->name));
  _lockTimer->SetEndTimeAction([this] { Init(_clan); });  // shows the input
  _lockTimer->Init(_clan->GetChangeNameExpTime());
}

void ClanChangeNamePopup::InitInput() {
  _infoTimeChange->SetValue(AppSettings::Global()->clans_name_change_days_interval);
  _lengthText->setText(
      JsonLocalization::Localize("Popup.ClanName.length_label", {Clan::shortestName, Clan::longestName}));
  _nameInputField->setSilently(_clan->name);
  ClanName::CorrectInput(_nameInputField);  // from now on, while the player types
  for (auto* event : {&_nameInputField->onChange, &_nameInputField->onEnd})
    event->add(this, [this](const Text&) { CheckName(); });
  CheckName();
}

void ClanChangeNamePopup::CheckName() {
  auto name = _nameInputField->text();
  bool canSave = ClanName::IsValid(name) && name != _clan->name;
  setClick(_changeButton, this, [this, name] { _clickChangeAction(name); });
  Hint::Add(_changeButton, LocalizeKey::GetClanHintCreate(), !canSave);
}

// Explains how a clan gets an emblem: how many prestige marks ("ribbons" on the screen) each place in the week's
// leaderboard of tokens brings, how many are needed, and how many this clan has.
void ClanTokenInfoPopup::Init(const Clan& clan) {
  const auto& global = *AppSettings::Global();
  const auto& awards = global.clans_week_top_tokens_awards;  // the best place comes first
  auto neededMarks = static_cast<uint64_t>(global.clans_prestige_marks_limit);

  auto rewardedPlaces = awards.size();
  _marksText->setText(JsonLocalization::Localize("Popup.ClanEmblem.step_places", {rewardedPlaces}));
  for (size_t i = 0; i < _placeMarks.size(); ++i) {
    uint64_t marks = i < rewardedPlaces ? awards[i]->prestige_marks : 0;
    _placeMarks[i]->setText(std::to_string(marks));
  }
  _emblemText->setText(
      JsonLocalization::Localize("Popup.ClanEmblem.step_emblem", {neededMarks, global.clans_emblem_exp_days}));
  _marksBar->Init(neededMarks);
  _marksBar->SetValue(std::min(clan.prestige_marks, neededMarks));
}

void ClanTokenInfoPopup::SetClickShowTop(std::function<void()> action) {
  setClick(_showTopButton, this, std::move(action));
}
