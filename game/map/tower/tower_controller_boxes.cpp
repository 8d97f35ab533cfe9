// After a floor was won: the lamp boxes, and the perks that come out of them.
#include "game/awards/award_controler.h"
#include "game/awards/part_chest_item.h"
#include "game/battle/battle_answers.h"
#include "game/battle/battle_merges.h"
#include "game/config/text/localize_key.h"
#include "game/core/analytics/event_controller.h"
#include "game/map/tower/tower_chest_popup.h"
#include "game/map/tower/tower_controller.h"
#include "game/map/tower/tower_merges.h"
#include "game/map/tower/tower_perk_upgrade_popup.h"
#include "game/map/tower/tower_requests.h"
#include "game/map/tower/tower_rules.h"
#include "game/player/main_pack.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"

namespace {
struct Payment {
  CategoryType category = CategoryType::collect;
  ResourceType currency = ResourceType::none;
  uint64_t price = 1;
};

Payment PaymentOf(ChestOpenType type) {
  auto rubies = static_cast<uint64_t>(GlobalSettingData::Instance()->tower_box_open_ruby_price);
  if (type == ChestOpenType::ruby)
    return {.category = CategoryType::buy, .currency = ResourceType::ruby, .price = rubies};
  if (type == ChestOpenType::ads) return {.category = CategoryType::ad_watch, .currency = ResourceType::ads};
  return {};
}

// The damage of an amp that was polished is shown before the perk that its level teaches.
TowerController::Prizes WithAmpDamage(const TowerBoxOpenPack& answer, TowerType amp) {
  auto shown = answer.prize_ret;
  auto day = TowerRules().DayOf(amp);
  if (answer.tower_amp_val <= 0 || !day) return shown;
  auto perk = std::ranges::find(shown, AwardType::tower_perk, &AwardItem::AwardType);
  shown.insert(perk, make<AwardItem>(AwardType::tower_line_damage, day->BonusesType()));
  return shown;
}
}  // namespace

Task<> TowerController::OpenChestPopupFromBattle(Ptr<BattleStepPack> battle) {
  SetFromEndBattle(*_main, *battle);
  auto popup = PopupManager::Open<TowerChestPopup>();
  if (!popup) co_return;
  popup->Init(*battle);
  popup->SetClick([this](ChestOpenType type, TowerChestPopup::Opened opened) { run(OnClickOpenChest(type, opened)); });
  co_await popup->CloseTask();
}

Task<> TowerController::OnClickOpenChest(ChestOpenType type, std::function<void(const Prizes*)> complete) {
  auto answer =
      co_await TowerBoxOpenSendServerData::Request(make<TowerBoxOpenPost>(TowerBoxOpenPost{.method = nameOf(type)}));
  if (!answer) co_return complete(nullptr);
  SetFromTowerBoxOpen(*_main, *answer, type);
  auto perk = FindFirst(answer->prize_ret, &AwardItem::AwardType, AwardType::tower_perk);
  auto payment = PaymentOf(type);
  EventController::VirtualCurrencyPayment.report("chest_tower", "", 1, payment.currency, payment.price);
  complete(&answer->prize_ret);
  co_await TakeAwards(WithAmpDamage(*answer, _main->tower_data->TowerType()), payment.category, ReasonType::tower_chest,
                      PartChestItem::WaitForLid());
  if (perk) co_await OpenPerkUpgrade(perk);
}

Task<> TowerController::OpenPerkUpgrade(Ptr<AwardItem> perk) {
  auto popup = PopupManager::Open<TowerPerkUpgradePopup>();
  if (!popup) co_return;
  popup->Init(perk->BonusesType(), perk->level);
  Done close = &PopupManager::Close<TowerPerkUpgradePopup>;
  popup->SetClickSkip([this, close] { OnSkipButton(close); });
  popup->SetClickClose(close);
  popup->SetClickUpgrade([this, popup] {
    run(OnClickUpgradePerk([popup](BonusesType type, int32_t level) {
      if (popup) popup->Init(type, level);
    }));
  });
  co_await popup->CloseTask();
}

void TowerController::OnSkipButton(Done skip) {
  auto question = PopupManager::Open<ConfirmPopup>();
  if (!question) return;
  auto confirmed = [question, skip] {
    question->Close();
    skip();
  };
  question->InitFree(confirmed, LocalizeKey::GetConfirmSkipOfferButton());
  question->SetTitle(LocalizeKey::GetConfirmSkipOfferHeader());
  question->SetMessage(LocalizeKey::GetConfirmSkipOfferReview());
}

Task<> TowerController::OnClickUpgradePerk(std::function<void(BonusesType, int32_t)> refresh) {
  auto answer = co_await TowerPerkUpgradeServerData::Request();
  if (!answer) co_return;
  SetFromTowerUpgradePerk(*_main, *answer);
  _main->SetTowerPerk(answer->BonusesType(), answer->tower_perk_lvl);
  refresh(answer->BonusesType(), answer->tower_perk_lvl);
}
