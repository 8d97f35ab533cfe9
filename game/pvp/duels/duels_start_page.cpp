#include "game/pvp/duels/duels_start_page.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localized_text.h"
#include "game/pvp/duels/duels_activity_pool_block.h"
#include "game/pvp/duels/duels_answers.h"
#include "game/pvp/duels/duels_battle_block.h"
#include "game/pvp/duels/duels_clan_block.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(DuelsStartPage);

namespace {
bool IsAnnounced(const DuelsPack& data) {
  return data.Status() == DuelStatus::run || data.Status() == DuelStatus::new_;
}
Text Caption(const Text& key) { return upperCase(JsonLocalization::Localize(key)); }
}  // namespace

void DuelsStartPage::Init(const Ptr<MainPack>& main, const Ptr<DuelsPack>& data) {
  _main = main;
  _data = data;
  UpdatePage();
}

void DuelsStartPage::UpdatePage() {
  if (!_data || !_main) return;
  bool isRunning = _data->Status() == DuelStatus::run && !_data->duel_forbidden;
  show(_activeSwith, isRunning);
  show(_nonactiveSwith, !isRunning);
  if (isRunning) ShowRunning();
  else ShowWaiting();
}

void DuelsStartPage::ShowRunning() {
  int secondsLeft = _data->TillEndTime();
  _activeClansBlock->Init(_data->my_clan, _data->opp_clan);
  _activeClansBlock->SetTimer(secondsLeft, "");
  if (secondsLeft < 1) _activeClansBlock->SetWaitMessage(Caption("Popup.Duels.StartPage.wait_end_message_label"));

  bool mayAttack = _data->HasRival() && secondsLeft > 0, isThrough = _data->TakesPart() && !mayAttack;
  show(_noneInvolvementSwitch, !_data->TakesPart());
  show(_battleBlock, mayAttack);
  show(_finishAttacksSwitch, isThrough);
  if (mayAttack) _battleBlock->Init(_main, _data);
  if (isThrough) _finishAttacksBlock->Init(*_main, *_data);
  _activityPoolBlock->Init();
}

void DuelsStartPage::ShowWaiting() {
  auto status = _data->Status();
  show(_forbiddenSwith, _data->duel_forbidden);
  show(_nonactiveStartSwitch, !_data->duel_forbidden);
  for (const auto& text : _lockPlayersText) text->SetValue(AppSettings::Global()->duels_clan_min_players);

  auto& clans = *_nonactiveClansBlock;
  bool isAnnounced = IsAnnounced(*_data);
  int secondsLeft = isAnnounced ? _data->TillStartTime() : _data->TillRenewTime();
  bool isPast = !isAnnounced && _data->opp_clan && _data->opp_clan->id == _partedFrom;
  clans.Init(_data->my_clan, isPast ? nullptr : _data->opp_clan);
  clans.ShowTimer(true);
  clans.SetTimer(secondsLeft,
                 Caption(isAnnounced ? "Popup.Duels.till_start_timer_label" : "Popup.Duels.till_renew_timer_label"));
  if (secondsLeft < 1) clans.SetWaitMessage(Caption("Popup.Duels.StartPage.wait_start_message_label"));

  bool hasFought = status == DuelStatus::new_ && _data->my_clan && _data->my_clan->rating > 0;
  show(_prevousStatsBlock, _data->StatsStatus() == DuelStatus::fin || hasFought);
}

// The opponent of a duel that ends under his eyes is there until he looks at something else.
void DuelsStartPage::OnOpen() {
  _partedFrom = _data && _data->opp_clan && !IsAnnounced(*_data) ? _data->opp_clan->id : "";
  UpdatePage();
  OnFront();
}

void DuelsStartPage::OnFront() {
  _finishAttacksBlock->SetAnimation();
  _activityPoolBlock->StartShowCoroutine();
}

DuelsBattleBlock& DuelsStartPage::BattleBlock() const { return *_battleBlock; }
void DuelsStartPage::SetClickStats(std::function<void()> action) { setClick(_statsButton, this, std::move(action)); }
void DuelsStartPage::SetClickPrevousStats(std::function<void()> action) {
  setClick(_prevousStatsButton, this, std::move(action));
}

void DuelsStartPage::SetClickProfile(const std::function<void(Text)>& action) {
  _battleBlock->SetClickProfile(action);
  _activityPoolBlock->SetClickProfile(action);
}

void DuelsStartPage::SetClickClan(const std::function<void(Text)>& action) {
  _activeClansBlock->SetClickClan(action);
  _nonactiveClansBlock->SetClickClan(action);
}
