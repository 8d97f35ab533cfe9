#include "game/hero/talents/talent_controller.h"

#include "engine/files/preferences.h"
#include "game/config/app_settings.h"
#include "game/config/files/talents_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/hero/hero_merges.h"
#include "game/hero/hero_requests.h"
#include "game/hero/talents/talent_page.h"
#include "game/hero/talents/talent_popups.h"
#include "game/player/spent.h"
#include "game/ui/popups/popup_manager.h"

namespace {
constexpr const char* upgradeCountKey = "TalentUpgrade";

void CountUpgradeForAnalytics() { TalentController::TalentUpgrade(TalentController::TalentUpgrade() + 1); }

void ReportUpgrade(int talentId, int32_t newLevel, uint64_t pointsLeft) {
  int upgradeCount = TalentController::TalentUpgrade();
  auto talent = AppSettings::Talents()->GetById(talentId);
  Text name = talent ? talent->name : "";
  EventController::TalentAction.report("upgrade", name, newLevel, upgradeCount, static_cast<int32_t>(pointsLeft));
}
}  // namespace

// These functions read and store how many upgrades of talents the player has bought on this device.
int TalentController::TalentUpgrade() { return Preferences::current().getInt(upgradeCountKey); }
void TalentController::TalentUpgrade(int count) { Preferences::current().setInt(upgradeCountKey, count); }

void TalentController::Open(const Ptr<MainPack>& main, TalentPage& page, const Done& complete) {
  page.Init(main);
  page.SetClickShardInfo(OnClickShardInfo);

  if (main->IsMy) {
    _mainData = main;
    page.SetClickUpgrade([this](int id, const Text& type, const Done& done) { run(OnClickUpgrade(id, type, done)); });
    page.SetClickReset([this](const Done& done) { run(OnClickReset(done)); });
  }

  if (complete) complete();
}

// Buys the next level of a talent. Some talents improve only one element or one type of equipment, which the player
// chooses. `type` is the name of his choice, for example "fire".
Task<> TalentController::OnClickUpgrade(int id, Text type, Done complete) {
  auto form = make<UpgradeTalentPost>();
  form->id = std::to_string(id);
  form->selector = type;
  auto answer = co_await UpgradeTalentSendServerData::Request(form);
  if (!answer) co_return;

  CountUpgradeForAnalytics();
  SetFromUpgradeTalent(*_mainData, *answer, id, type);
  ReportUpgrade(id, answer->level, _mainData->profile->TalentsFree());
  if (complete) complete();
}

Task<> TalentController::OnClickReset(Done complete) {
  auto answer = co_await ResetTalentServerData::Request();
  if (!answer) co_return;

  // Spent() compares the answer with the player's state. So call it before SetFromResetTalent() changes this state.
  uint64_t price = Spent(ResourceType::ruby, answer->ruby);
  EventController::VirtualCurrencyPayment.report("Talents_reset", "", 1, ResourceType::ruby, price);
  SetFromResetTalent(*_mainData, *answer, price);
  if (complete) complete();
}

void TalentController::OnClickShardInfo() {
  auto popup = PopupManager::Open<ShardInfoPopup>();
  if (popup) popup->Init();
}
