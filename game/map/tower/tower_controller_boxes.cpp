// The part of TowerController for the boxes after a victory, and for the perks that they contain.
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
  if (type == ChestOpenType::ruby) {
    auto price = static_cast<uint64_t>(GlobalSettingData::Instance()->tower_box_open_ruby_price);
    return {.category = CategoryType::buy, .currency = ResourceType::ruby, .price = price};
  }
  if (type == ChestOpenType::ads) return {.category = CategoryType::ad_watch, .currency = ResourceType::ads};
  return {};
}

// Returns the awards for which an award screen opens, in the order of the screens. If the stones in the box have
// raised the level of the amp (amplifier), another screen shows its new damage. If the player also gets a perk, the
// screen of the perk comes last.
TowerController::Prizes AwardsToShow(const TowerBoxOpenPack& answer, TowerType amp) {
  auto prizes = answer.prize_ret;
  auto ampInfo = TowerRules().AmpInfo(amp);
  bool hasNewDamage = answer.tower_amp_val > 0 && ampInfo;  // the server sends the damage only with a new level
  if (!hasNewDamage) return prizes;

  auto perk = std::ranges::find(prizes, AwardType::tower_perk, &AwardItem::AwardType);
  prizes.insert(perk, make<AwardItem>(AwardType::tower_line_damage, ampInfo->BonusesType()));
  return prizes;
}
}  // namespace

Task<> TowerController::OpenChestPopupFromBattle(Ptr<BattleStepPack> battle) {
  SetFromEndBattle(*_main, *battle);
  auto popup = PopupManager::Open<TowerChestPopup>();
  if (!popup) co_return;

  popup->Init(*battle);
  popup->SetClick(
      [this](ChestOpenType type, TowerChestPopup::ShowResult showResult) { run(OnClickOpenChest(type, showResult)); });
  co_await popup->CloseTask();
}

// Opens a box, which is called a chest in the code. First the popup opens the lid. Then an award screen opens for
// each prize. If the box contains a perk, the player can upgrade the perk at the end.
Task<> TowerController::OnClickOpenChest(ChestOpenType type, std::function<void(const Prizes*)> showResult) {
  auto form = make<TowerBoxOpenPost>(TowerBoxOpenPost{.method = nameOf(type)});
  auto answer = co_await TowerBoxOpenSendServerData::Request(form);
  if (!answer) {
    showResult(nullptr);
    co_return;
  }

  SetFromTowerBoxOpen(*_main, *answer, type);
  auto payment = PaymentOf(type);
  EventController::VirtualCurrencyPayment.report("chest_tower", /*key=*/"", /*amount=*/1, payment.currency,
                                                 payment.price);

  showResult(&answer->prize_ret);  // starts to open the lid
  auto untilLidIsOpen = PartChestItem::WaitForLid();
  auto awards = AwardsToShow(*answer, _main->tower_data->TowerType());
  co_await TakeAwards(awards, payment.category, ReasonType::tower_chest, /*first=*/std::move(untilLidIsOpen));

  auto perk = FindFirst(answer->prize_ret, &AwardItem::AwardType, AwardType::tower_perk);
  if (perk) co_await OpenPerkUpgrade(perk);
}

// Lets the player upgrade a perk that he has just won. He can't do this later.
Task<> TowerController::OpenPerkUpgrade(Ptr<AwardItem> perk) {
  auto popup = PopupManager::Open<TowerPerkUpgradePopup>();
  if (!popup) co_return;

  auto refresh = [popup](BonusesType type, int32_t level) {
    if (popup) popup->Init(type, level);
  };
  Done close = &PopupManager::Close<TowerPerkUpgradePopup>;

  popup->Init(perk->BonusesType(), perk->level);
  popup->SetClickSkip([this, close] { OnSkipButton(/*confirmed=*/close); });  // asks the player before it closes
  popup->SetClickClose(close);  // only possible if there is no further upgrade
  popup->SetClickUpgrade([this, refresh] { run(OnClickUpgradePerk(refresh)); });
  co_await popup->CloseTask();
}

// Asks whether the player really wants to skip the upgrade. `confirmed` runs if he does.
void TowerController::OnSkipButton(Done confirmed) {
  auto question = PopupManager::Open<ConfirmPopup>();
  if (!question) return;

  auto skip = [question, confirmed] {
    question->Close();
    confirmed();
  };
  question->InitFree(skip, LocalizeKey::GetConfirmSkipOfferButton());
  question->SetTitle(LocalizeKey::GetConfirmSkipOfferHeader());
  question->SetMessage(LocalizeKey::GetConfirmSkipOfferReview());
}

Task<> TowerController::OnClickUpgradePerk(std::function<void(BonusesType, int32_t)> refresh) {
  auto answer = co_await TowerPerkUpgradeServerData::Request();
  if (!answer) co_return;

  SetFromTowerUpgradePerk(*_main, *answer);  // only takes the price
  _main->SetTowerPerk(answer->BonusesType(), answer->tower_perk_lvl);
  refresh(answer->BonusesType(), answer->tower_perk_lvl);
}
