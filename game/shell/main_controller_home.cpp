// What the player does on the home page.
#include "game/board/fighters/character.h"
#include "game/config/text/localize_key.h"
#include "game/core/analytics/event_controller.h"
#include "game/events/calendar/calendar_controller.h"
#include "game/events/game_event_controller.h"
#include "game/hero/hero_merges.h"
#include "game/hero/hero_requests.h"
#include "game/player/main_server_data.h"
#include "game/progress/pass/battle_pass_controller.h"
#include "game/progress/quests/quest_controller.h"
#include "game/pvp/duels/duels_controller.h"
#include "game/pvp/tops/top_controller.h"
#include "game/settings/nick_confirm_popup.h"
#include "game/settings/nick_merges.h"
#include "game/settings/setting_controller.h"
#include "game/settings/setting_requests.h"
#include "game/shell/main_controller.h"
#include "game/shell/menu/main_popup.h"
#include "game/shop/offers/offer_controller.h"
#include "game/ui/loading/request_locker.h"
#include "game/ui/popups/popup_manager.h"

namespace {
// `before` and `after`: the player's coins.
void ReportUpgrade(UpgradeHeroStatData::UpgradeType type, int32_t level, uint64_t value, uint64_t before,
                   uint64_t after) {
  if (EventController::UpgradeHeroAction.empty()) return;
  UpgradeHeroStatData record(type, level, value);
  record.AddSpend(static_cast<int64_t>(after) - static_cast<int64_t>(before));
  EventController::UpgradeHeroAction(record);
}
}  // namespace

Task<> MainController::OpenQuests() {
  auto& quests = QuestController::Instance();
  co_await quests.OpenQuestPopup(co_await quests.GetData(QuestType::common));
}

void MainController::HomeSelectPage(const Done& actionComplete) {
  _mainPopup->InitHomePage({
      .Battle = [this] { run(OnClickBattle()); },
      .DamageUpgrade = [this] { run(OnClickDamageUpgrade()); },
      .HitpointUpgrade = [this] { run(OnClickHitpointUpgrade()); },
      .Setting = [this] { _settingController->Init(_mainPopup); },
      .Quest = [] { run(OpenQuests()); },
      .Tops = [this] { OnClickTop(); },
      .Offer = [this](int id, const Text& type) { OnClickOffer(id, type); },
      .Event = [] { GameEventController::Open({}); },
      .Calendar = [] { CalendarController::Instance().Open(); },
      .Duels =
          [this] { DuelsController::Instance().Open([this](bool result) { ResultClickBattleDuels(result); }, {}, {}); },
      .BattlePass = [] { BattlePassController::Instance().Open({}); },
  });
  if (actionComplete) actionComplete();
}

void MainController::ShowPlayerUpgrade() {
  if (!_mainPopup) return;
  _mainPopup->SetRowUpgrageHitpoint();
  _mainPopup->SetRowUpgrageDamage();
}

// The gain floats over the hero; both rows follow, since the coins are fewer now.
void MainController::ShowUpgraded(uint64_t before, uint64_t value) {
  if (_mainPopup && value > before) _mainPopup->ShowHintHeroUpgrade(value - before);
  ShowPlayerUpgrade();
}

Task<> MainController::OnClickHitpointUpgrade() {
  auto answer = co_await UpgradeHealthServerData::Request();
  if (!answer) co_return;
  auto before = _mainData->profile->health;
  ReportUpgrade(UpgradeHeroStatData::UpgradeType::hp, answer->health_level, answer->health, _mainData->profile->coins,
                answer->coins);
  SetFromUpgradeHealth(*_mainData, *answer);
  QuestController::Instance().ClearData();       // a quest counts upgrades
  ShowUpgraded(before, answer->health);
  _character->AnimUpgradeHitpoint();
}

Task<> MainController::OnClickDamageUpgrade() {
  auto answer = co_await UpgradeDamageServerData::Request();
  if (!answer) co_return;
  auto before = _mainData->profile->damage;
  ReportUpgrade(UpgradeHeroStatData::UpgradeType::damage, answer->damage_level, answer->damage,
                _mainData->profile->coins, answer->coins);
  SetFromUpgradeDamage(*_mainData, *answer);
  QuestController::Instance().ClearData();       // a quest counts upgrades
  ShowUpgraded(before, answer->damage);
  _character->AnimUpgradeDamage();
}

void MainController::OpenTops() { _topController->Init(_mainData, OpenProfile); }

// Who still has the name that everybody starts with is asked for one of his own first.
void MainController::OnClickTop() {
  if (!_mainData->profile->IsDefaultNick() || _mainData->profile->nick_chg_cnt != 0) return OpenTops();
  auto popup = PopupManager::Open<NickConfirmPopup>();
  if (!popup) return;
  popup->SetMessage(LocalizeKey::GetChangeNickConfirmText());
  popup->SetTitle(LocalizeKey::GetChangeNickConfirmTitle());
  popup->InitFree([this](const Text& nick) { run(OnClickChangeNick(nick)); },
                  LocalizeKey::GetChangeNickConfirmButton());
}

Task<> MainController::OnClickChangeNick(Text nick) {
  auto isSameMenu = SameMenu();
  if (!nick.empty() && nick != _mainData->profile->nick && co_await IsNickFree()) {
    auto form = make<ChangeNickPost>();
    form->nick = nick;
    auto answer = co_await ChangeNickSendServerData::Request(form);
    if (answer && answer->done) SetFromChangeNick(*_mainData, *answer, nick);
  }
  if (!isSameMenu()) co_return;
  PopupManager::Close<NickConfirmPopup>();
  OpenTops();
}

// The server takes its price from whoever has none left, whatever he was asked.
Task<bool> MainController::IsNickFree() {
  WaitScreen waiting;
  co_await Refresh();
  co_return MainServerData::Own()->profile->nick_chg_cnt == 0;
}

void MainController::OnClickOffer(int id, const Text& /*type*/) { OfferController::ShowScreenOffer(id); }
