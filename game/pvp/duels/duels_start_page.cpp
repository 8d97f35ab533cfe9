#include "game/pvp/duels/duels_start_page.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localized_text.h"
#include "game/player/main_pack.h"
#include "game/pvp/duels/duels_activity_pool_block.h"
#include "game/pvp/duels/duels_answers.h"
#include "game/pvp/duels/duels_battle_block.h"
#include "game/pvp/duels/duels_clan_block.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(DuelsStartPage);

namespace {
// Returns true if a duel of the clan is running or has been announced. Otherwise the clan is waiting for the next
// announcement.
bool HasDuel(const DuelsPack& data) { return data.Status() == DuelStatus::run || data.Status() == DuelStatus::new_; }
Text Caption(const Text& key) { return upperCase(JsonLocalization::Localize(key)); }
}  // namespace

void DuelsStartPage::Init(const Ptr<MainPack>& main, const Ptr<DuelsPack>& data) {
  _main = main;
  _data = data;
  UpdatePage();
}

void DuelsStartPage::UpdatePage() {
  if (!_data || !_main) return;

  bool showsDuel = _data->Status() == DuelStatus::run && !_data->duel_forbidden;
  show(_activeSwith, showsDuel);
  show(_nonactiveSwith, !showsDuel);
  if (showsDuel) ShowRunning();
  else ShowWaiting();
}

// Shows the two clans of the running duel, and what the player can do in it.
void DuelsStartPage::ShowRunning() {
  int secondsLeft = _data->TillEndTime();
  _activeClansBlock->Init(_data->my_clan, _data->opp_clan);
  if (secondsLeft > 0) _activeClansBlock->SetTimer(secondsLeft, /*text=*/"");
  else _activeClansBlock->SetWaitMessage(Caption("Popup.Duels.StartPage.wait_end_message_label"));

  ShowRival(/*isTimeLeft=*/secondsLeft > 0);
  _activityPoolBlock->Init();
}

// Shows the player's next rival. If the player can't fight any more in this duel, shows his own hero instead. If
// he doesn't take part in the duel, tells him so.
void DuelsStartPage::ShowRival(bool isTimeLeft) {
  bool takesPart = _data->TakesPart();
  bool canFight = takesPart && _data->HasRival() && isTimeLeft;
  bool hasFinished = takesPart && !canFight;
  show(_noneInvolvementSwitch, !takesPart);
  show(_battleBlock, canFight);
  show(_finishAttacksSwitch, hasFinished);

  if (canFight) _battleBlock->Init(_main, _data);
  if (hasFinished) _finishAttacksBlock->Init(*_main, *_data);

  // A player who doesn't take part sees what his clan gets if it wins.
  if (!takesPart) _watchPrizeText->SetValue(AppSettings::Global()->duels_end_activity_win.tokens);
}

// Shows the page while no duel is running. If the clan can't take part in duels, the page tells the reason.
void DuelsStartPage::ShowWaiting() {
  show(_forbiddenSwith, _data->duel_forbidden);
  show(_nonactiveStartSwitch, !_data->duel_forbidden);
  ShowPrizes();
  ShowRequirements();
  ShowWaitingClans();
  ShowWaitingTime();
  show(_prevousStatsBlock, HasLastDuel());
}

// Shows what the player gets for each won battle, and what his clan gets for a won duel.
void DuelsStartPage::ShowPrizes() {
  const auto& settings = *AppSettings::Global();
  setText(_winPrizeText, fmt::format("+{}", settings.duels_battle_win_trophy_cnt));
  setText(_victoryPrizeText, fmt::format("+{}", settings.duels_end_activity_win.tokens));
}

// Shows what a clan needs for duels, and what the player's clan has: the number of members, and the level of the
// fort that they build together.
void DuelsStartPage::ShowRequirements() {
  const auto& settings = *AppSettings::Global();
  for (const auto& text : _lockPlayersText) text->SetValue(settings.duels_clan_min_players);

  const auto& clan = _main->clan;
  if (!clan) return;
  setText(_lockMembersText, std::to_string(clan->users));
  setText(_lockFortText, fmt::format("{}/{}", clan->level, settings.duels_clan_min_level));  // the fort's level
}

// Shows the player's clan and its opponent. After a duel, the server still sends the old opponent. Once the
// player has seen the result, that clan is hidden until the next duel is announced.
void DuelsStartPage::ShowWaitingClans() {
  const auto& opponent = _data->opp_clan;
  bool isOldOpponent = !HasDuel(*_data) && opponent && opponent->id == _hiddenOpponent;
  _nonactiveClansBlock->Init(_data->my_clan, isOldOpponent ? nullptr : opponent);
}

// Shows how long it takes until the announced duel starts, or until the next duel is announced.
void DuelsStartPage::ShowWaitingTime() {
  bool hasDuel = HasDuel(*_data);
  int secondsLeft = hasDuel ? _data->TillStartTime() : _data->TillRenewTime();

  // If the clan is too small for duels, it doesn't get a rival. So the text doesn't say "Next rival in", but
  // "Rivals are chosen in".
  Text captionKey = "Popup.Duels.till_renew_timer_label";
  if (hasDuel) captionKey = "Popup.Duels.till_start_timer_label";
  else if (_data->duel_forbidden) captionKey = "Popup.Duels.till_choice_timer_label";

  auto& clans = *_nonactiveClansBlock;
  clans.ShowTimer(true);
  if (secondsLeft > 0) clans.SetTimer(secondsLeft, Caption(captionKey));
  else clans.SetWaitMessage(Caption("Popup.Duels.StartPage.wait_start_message_label"));
}

// Returns whether the player can look at the battles of the last duel.
bool DuelsStartPage::HasLastDuel() const {
  if (_data->StatsStatus() == DuelStatus::fin) return true;

  // While a new duel is announced, the clan's rating tells whether the clan has fought before.
  bool isNewDuelAnnounced = _data->Status() == DuelStatus::new_;
  return isNewDuelAnnounced && _data->my_clan && _data->my_clan->rating > 0;
}

// Hides the opponent of the last duel if that duel is over. If the duel ends while the page is open, the opponent
// stays visible until the player opens the page again.
void DuelsStartPage::OnOpen() {
  _hiddenOpponent = "";
  bool isLastDuelOver = _data && _data->opp_clan && !HasDuel(*_data);
  if (isLastDuelOver) _hiddenOpponent = _data->opp_clan->id;

  UpdatePage();
  OnFront();
}

void DuelsStartPage::OnFront() {
  _finishAttacksBlock->SetAnimation();
  _activityPoolBlock->StartShowCoroutine();
}

void DuelsStartPage::SetClickBattle(Done action) { _battleBlock->SetClickBattle(std::move(action)); }
void DuelsStartPage::SetClickChangeRival(Purchase action) { _battleBlock->SetClickChangeRival(std::move(action)); }
void DuelsStartPage::SetClickSubHealth(Purchase action) { _battleBlock->SetClickSubHealth(std::move(action)); }
void DuelsStartPage::SetClickStats(Done action) { setClick(_statsButton, this, std::move(action)); }
void DuelsStartPage::SetClickPrevousStats(Done action) { setClick(_prevousStatsButton, this, std::move(action)); }

void DuelsStartPage::SetClickProfile(const std::function<void(Text)>& action) {
  _battleBlock->SetClickProfile(action);
  _activityPoolBlock->SetClickProfile(action);
}

void DuelsStartPage::SetClickClan(const std::function<void(Text)>& action) {
  _activeClansBlock->SetClickClan(action);
  _nonactiveClansBlock->SetClickClan(action);
}
