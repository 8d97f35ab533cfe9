// The actions behind the buttons of the home page.
#include "game/board/fighters/character.h"
#include "game/config/assets/icon_setting.h"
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
// Reports an upgrade of the hero's health or damage to analytics. The price is the difference between the coins
// before and after the upgrade.
void ReportUpgrade(UpgradeHeroStatData::UpgradeType type, int32_t level, uint64_t value, uint64_t coinsBefore,
                   uint64_t coinsAfter) {
  if (EventController::UpgradeHeroAction.empty()) return;

  UpgradeHeroStatData record(type, level, value);
  record.AddSpend(static_cast<int64_t>(coinsAfter) - static_cast<int64_t>(coinsBefore));
  EventController::UpgradeHeroAction(record);
}
}  // namespace

Task<> MainController::OpenQuests() {
  auto& quests = QuestController::Instance();
  auto data = co_await quests.GetData(QuestType::common);
  co_await quests.OpenQuestPopup(data);
}

// Opens the home page, and sets what its buttons do.
void MainController::HomeSelectPage(const Done& actionComplete) {
  auto onDuelStarted = [this](bool result) { ResultClickBattleDuels(result); };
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
      .Duels = [onDuelStarted] { DuelsController::Instance().Open(onDuelStarted, {}, {}); },
      .BattlePass = [] { BattlePassController::Instance().Open({}); },
  });
  if (actionComplete) actionComplete();
}

void MainController::ShowPlayerUpgrade() {
  if (!_mainPopup) return;
  _mainPopup->SetRowUpgrageHitpoint();
  _mainPopup->SetRowUpgrageDamage();
}

// Updates the home page after an upgrade, and shows the increase ("+120") with its icon above the hero. Both
// upgrade rows are updated, because the player now has fewer coins for the other upgrade, too.
void MainController::ShowUpgraded(uint64_t before, uint64_t value, const Sprite& icon) {
  if (_mainPopup && value > before) _mainPopup->ShowHintHeroUpgrade(value - before, icon);
  ShowPlayerUpgrade();
}

// Buys the next upgrade of the hero's health.
Task<> MainController::OnClickHitpointUpgrade() {
  auto answer = co_await UpgradeHealthServerData::Request();
  if (!answer) co_return;

  auto healthBefore = _mainData->profile->health;
  ReportUpgrade(UpgradeHeroStatData::UpgradeType::hp, answer->health_level, answer->health, _mainData->profile->coins,
                answer->coins);
  SetFromUpgradeHealth(*_mainData, *answer);
  QuestController::Instance().ClearData();  // because some quests count upgrades

  ShowUpgraded(healthBefore, answer->health, IconSetting::Icons().rowInfo.Health);
  _character->AnimUpgradeHitpoint();
}

// Buys the next upgrade of the hero's damage.
Task<> MainController::OnClickDamageUpgrade() {
  auto answer = co_await UpgradeDamageServerData::Request();
  if (!answer) co_return;

  auto damageBefore = _mainData->profile->damage;
  ReportUpgrade(UpgradeHeroStatData::UpgradeType::damage, answer->damage_level, answer->damage,
                _mainData->profile->coins, answer->coins);
  SetFromUpgradeDamage(*_mainData, *answer);
  QuestController::Instance().ClearData();  // because some quests count upgrades

  ShowUpgraded(damageBefore, answer->damage, IconSetting::Icons().rowInfo.Damage);
  _character->AnimUpgradeDamage();
}

void MainController::OpenTops() { _topController->Init(_mainData, OpenProfile); }

// Opens the leaderboards. If the player still has the default name and can change it for free, he is asked to do
// so first.
void MainController::OnClickTop() {
  bool isChangeFree = _mainData->profile->nick_chg_cnt == 0;
  bool needsName = _mainData->profile->IsDefaultNick() && isChangeFree;
  if (needsName) AskForNick();
  else OpenTops();
}

// Asks the player for a name before he sees the leaderboards. OnClickChangeNick() then opens them.
void MainController::AskForNick() {
  auto popup = PopupManager::Open<NickConfirmPopup>();
  if (!popup) return;
  popup->SetMessage(LocalizeKey::GetChangeNickConfirmText());
  popup->SetTitle(LocalizeKey::GetChangeNickConfirmTitle());
  popup->InitFree([this](const Text& nick) { run(OnClickChangeNick(nick)); },
                  LocalizeKey::GetChangeNickConfirmButton());
}

// Changes the player's name, if he has entered a new one, and then opens the leaderboards.
Task<> MainController::OnClickChangeNick(Text nick) {
  std::function<bool()> isSameMenu = RememberMenu();
  bool isNewNick = !nick.empty() && nick != _mainData->profile->nick;
  if (isNewNick) co_await ChangeNickIfFree(nick);
  if (!isSameMenu()) co_return;

  PopupManager::Close<NickConfirmPopup>();
  OpenTops();
}

// Changes the player's name if that is free. Otherwise does nothing: NickConfirmPopup has shown no price, so the
// player hasn't agreed to pay.
Task<> MainController::ChangeNickIfFree(Text nick) {
  bool isFree = co_await IsNickChangeFree();  // loads the player's state again, which may be out of date
  if (!isFree) co_return;

  auto form = make<ChangeNickPost>();
  form->nick = nick;
  auto answer = co_await ChangeNickSendServerData::Request(form);
  if (answer && answer->done) SetFromChangeNick(*_mainData, *answer, nick);
}

// Returns whether the player can change his name without paying. Only the first change is free. Loads his state
// first, because he may have changed the name on another phone.
Task<bool> MainController::IsNickChangeFree() {
  WaitScreen waiting;
  co_await Refresh();
  co_return MainServerData::Own()->profile->nick_chg_cnt == 0;
}

void MainController::OnClickOffer(int id, const Text& /*type*/) { OfferController::ShowScreenOffer(id); }
