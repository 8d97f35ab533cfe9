#include "game/map/tower/tower_battle_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/localize_key.h"
#include "game/core/while_alive.h"
#include "game/map/tower/stone_progress_block.h"
#include "game/map/tower/tower_loot.h"
#include "game/map/tower/tower_rules.h"
#include "game/map/tower/tower_select.h"
#include "game/player/main_pack.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(TowerBattlePage);

// Shows today's amp (amplifier), and the button for the next battle with its price.
void TowerBattlePage::Init(const Ptr<MainPack>& main, const Ptr<TowerResource>& resource) {
  _main = main;
  _resource = resource;
  setClick(_calendarButton, this, [this] { _calendarAction(); });

  auto battlePrice = static_cast<uint64_t>(GlobalSettingData::Instance()->tower_battle_keys);
  _battleResPad->Init(ResourceType::tower_keys, battlePrice);
  ResourceButton::Create(_battleButton, _battleResPad, [this] { _battleAction(); });
  _timerBattle->Init(main->tower_data->GetTowerExpTime());

  // On Sundays, the player chooses the amp himself. The names in the next two lines call the amp a "tower", like
  // its type, TowerType.
  show(_towerSelectButton, IsSunday(*main->tower_data));
  setClick(_towerSelectButton, this, [this] { _selectTowerAction(WhileAlive(this, &TowerBattlePage::ShowTower)); });

  ShowTower();
  SetBuyKeyButton();
}

// Shows today's amp (amplifier), and the player's progress towards its next level.
void TowerBattlePage::ShowTower() {
  const auto& tower = *_main->tower_data;
  auto amp = tower.TowerType();

  auto ampProgress = tower.GetStoneProgress(amp);
  if (ampProgress) {
    auto nextLevel = TowerRules().Level(ampProgress->lvl + 1);
    setText(_progressText, LocalizeKey::GetStoneProgressLabel(amp, nextLevel.stones));
  }
  _towerSelect->Init(tower, _resource);
  _stoneProgress->Init(*_main, amp);
  InitAwards();
}

// Lists what the boxes after a victory can contain. Each type of award appears once, without an amount.
void TowerBattlePage::InitAwards() {
  _rewardContainer->destroyChildren();

  List<AwardType> shownTypes;
  for (const auto& loot : GlobalSettingData::Instance()->TowerBoxesLoot()) {
    if (shownTypes.has(loot->AwardType)) continue;

    shownTypes.push_back(loot->AwardType);
    CreateLootSlot(_rewardContainer, loot->AwardType, _main->tower_data->TowerType(), /*count=*/0,
                   /*namePrefab=*/{});
  }
}

// Shows the button for today's free keys. If the player has taken them already, shows the button that sells keys.
void TowerBattlePage::SetBuyKeyButton() {
  bool isFree = _main->tower_data->HasFreeKey();
  show(_claimKeyButton, isFree);
  show(_buyKeyButton, !isFree);
  if (isFree) OfferFreeKeys();
  else SellKeys();
}

void TowerBattlePage::OfferFreeKeys() {
  ShowKeys(GlobalSettingData::Instance()->tower_keys_day_cnt);
  setClick(_claimKeyButton, this, [this] { GetKeys(ChestOpenType::free); });
}

void TowerBattlePage::SellKeys() {
  const auto& global = *GlobalSettingData::Instance();
  ShowKeys(global.tower_keys_buy_cnt);
  _buyKeyPad->Init(ResourceType::ruby, global.tower_keys_buy_price);
  ResourceButton::Create(_buyKeyButton, _buyKeyPad, [this] { GetKeys(ChestOpenType::ruby); });
}

// Shows how many keys the player gets from the button.
void TowerBattlePage::ShowKeys(uint64_t count) {
  _addKeyPad->Init(ResourceType::tower_keys, count);
  setText(_addResourceText, LocalizeKey::GetResourceName(ResourceType::tower_keys));
}

// Gets today's free keys if `payment` is `free`, or buys keys if it is `ruby`.
void TowerBattlePage::GetKeys(ChestOpenType payment) {
  _buyTowerKeyAction(payment, WhileAlive(this, &TowerBattlePage::SetBuyKeyButton));
}
