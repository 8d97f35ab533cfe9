#include "game/map/places/map_panels.h"

#include "engine/ui/ref_helpers.h"
#include "game/awards/chest_contents.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/big_digit_format.h"
#include "game/core/call.h"
#include "game/hero/gloves/gloves_progress_block.h"
#include "game/hero/inventory/upgrade_inventory_row.h"
#include "game/hero/jewelry/jewelry_progress_block.h"
#include "game/player/coins_per_hour.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/resource_bar.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/slots/resource_slot.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(MapStore);
DESCRIBE_COMPONENT(MapUpgradePanel);
DESCRIBE_COMPONENT(MapFightPanel);
DESCRIBE_COMPONENT(MapBattlePanel);
DESCRIBE_COMPONENT(MapWorkshopPanel);
DESCRIBE_COMPONENT(MapPawnshopPanel);

namespace {
// Returns a text for the number of coins in an hour, for example "1.2K/h".
Text CoinsPerHourText(const Decimal& coins) { return BigDigitFormat::Get(coins) + LocalizeKey::EveryHourLabel(); }

// Returns a callback for a button. The owner of a panel may set or replace `action` after the panel has connected
// its buttons. So the callback doesn't copy `action`, but reads it at each click.
std::function<void()> RunAtClick(const std::function<void()>& action) {
  return [&action] { CallIfSet(action); };
}
}  // namespace

uint64_t BattlePrice(MapIconType kind) {
  const auto& global = *AppSettings::Global();
  bool costsEnergy = global.IsUsedEnergy() && kind != MapIconType::none;
  return costsEnergy ? global.energy_price_arr().Get(kind) : 0;
}

void MapStore::Init(ResourceType type, uint64_t amount, uint64_t capacity) {
  _maxCap = capacity;
  _maxText->setText(BigDigitFormat::Get(capacity));
  _resourcePad->Init(type);
  _progressBar->Init(capacity, true);
  SetAmount(amount);
}

void MapStore::SetAmount(uint64_t amount) {
  bool isFull = amount >= _maxCap;
  _resourcePad->Set(amount);
  _progressBar->SetValue(std::min(amount, _maxCap));
  show(_switchIsFull, isFull);
  show(_switchOffIsFull, !isFull);
  show(_fullTimeText, !isFull);
  show(_claimSwitch, amount > 0);
  show(_emptySwitch, amount == 0);
}

void MapStore::SetSecondsToFull(int seconds) { setText(_fullTimeText, TimerItem::GetExpTimeBySecond(seconds)); }

void MapStore::FlyToBar(uint64_t gain) const {
  if (gain == 0) return;
  ResourceBar::FlyToResource(_resourcePad->ResourceType(), _resourcePad->IconTransform(), gain);
}

struct MapUpgradePanel::Upgrade {
  int level;
  Text value;            // the current value
  Text gain;             // how much the next level adds
  uint64_t price;        // the price of the next level, in coins
  bool hasNextLevel;
};

// Shows how many coins wait at this place, and which upgrades it can get. `mine` is the player's state of the
// place. All places that produce coins have such a state, also the main base.
void MapUpgradePanel::Init(const Ptr<GmDatum>& mine, const Globalmap& place) {
  _serverData = mine;

  setClick(_store->ClaimButton(), this, [this] { OnClickClaim(); });
  ShowMiningRow();
  if (isActive()) RestartCounting();  // otherwise activated() starts the counting

  // Only the main base has an upgrade for its capacity, and a red dot at the button that claims the coins.
  bool isMainBase = place.MapType() == MapType::main_baza;
  show(_upgradeStorage, isMainBase);
  if (isMainBase) ShowStorageRow();
  ShowClaimIndicator(isMainBase);
}

void MapUpgradePanel::ShowClaimIndicator(bool isMainBase) {
  if (isMainBase) _store->ClaimIndicator()->Add<MapMainBaseSignal>();
  else IndicatorExtensions::Show(_store->ClaimIndicator(), false);
}

void MapUpgradePanel::OnClickClaim() {
  StopCounting();  // until the owner of the panel calls Init() with the server's answer
  _store->ClaimButton()->setInteractable(false);
  if (ClaimAction) ClaimAction();
}

void MapUpgradePanel::ShowMiningRow() {
  const auto& mine = *_serverData;
  auto coinsPerHour = CoinsPerHour(mine.am_sec);
  auto nextCoinsPerHour = CoinsPerHour(mine.am_sec_next);
  ShowRow(*_upgradeMining,
          {.level = mine.mine_upg_lvl,
           .value = CoinsPerHourText(coinsPerHour),
           .gain = CoinsPerHourText(nextCoinsPerHour - coinsPerHour),
           .price = mine.upgrade_c_mine,
           .hasNextLevel = mine.IsAllowMineUpgrade()},
          RunAtClick(UpgradeMiningAction));
}

void MapUpgradePanel::ShowStorageRow() {
  const auto& mine = *_serverData;
  ShowRow(*_upgradeStorage,
          {.level = mine.capacity_upg_lvl,
           .value = BigDigitFormat::Get(mine.capacity),
           .gain = BigDigitFormat::Get(Decimal(mine.capacity_next) - mine.capacity),
           .price = mine.upgrade_c_cap,
           .hasNextLevel = mine.IsAllowStorageUpgrade()},
          RunAtClick(UpgradeStorageAction));
}

// Shows one upgrade of the mine in a row: its level, its value, and the price of the next level. The button
// of the row runs `action`.
void MapUpgradePanel::ShowRow(UpgradeInventoryRow& row, const Upgrade& upgrade, std::function<void()> action) {
  row.ShowAdsButton(false);
  row.ShowIndicator(false);

  row.Level(LocalizeKey::GetLevel(upgrade.level));
  row.ShowLevel(upgrade.level > 0);
  row.Value(upgrade.value);
  row.AddValue("+ " + upgrade.gain);
  row.ShowAddValue(upgrade.hasNextLevel);

  row.SetCost(ResourceType::coins, upgrade.price);
  row.ShowCompleteSwitch(!upgrade.hasNextLevel);
  row.ShowPlayerUpgrade(upgrade.hasNextLevel);

  // After the last upgrade, the button does nothing and doesn't check whether the player has enough coins.
  if (!upgrade.hasNextLevel) action = nullptr;
  auto button = ResourceButton::Create(row.UpgrageButton(), row.ResourcePad(), std::move(action));
  button->IsCheck(upgrade.hasNextLevel);
}

void MapUpgradePanel::RestartCounting() {
  StopCounting();
  if (_serverData) start(MiningPanel());
}

// Shows the stored coins, and updates them every second until the mine is full.
Task<> MapUpgradePanel::MiningPanel() {
  auto mine = _serverData;
  auto storedCoins = [mine] { return std::min(mine->GetAmount().whole(), mine->capacity); };

  _store->Init(ResourceType::coins, storedCoins(), mine->capacity);
  while (true) {
    _store->ClaimButton()->setInteractable(storedCoins() > 0);
    _store->SetSecondsToFull(mine->GetExpTime());
    if (storedCoins() >= mine->capacity) co_return;

    co_await realSeconds(1);
    _store->SetAmount(storedCoins());
  }
}

void MapFightPanel::ShowEnergyPrice(MapIconType kind) {
  uint64_t price = BattlePrice(kind);
  bool isFree = price == 0;
  show(_battleResourecPad, !isFree);
  show(_freeSwitch, isFree);
  if (!isFree) _battleResourecPad->Init(ResourceType::energy, price);
}

void MapFightPanel::SetPlayButton(MapIconType kind) {
  ShowEnergyPrice(kind);

  auto startBattle = RunAtClick(ClickBattleAction);
  bool isFree = BattlePrice(kind) == 0;
  if (isFree) setClick(_battleButton, this, startBattle);
  else ResourceButton::Create(_battleButton, _battleResourecPad, startBattle);
}

void MapBattlePanel::Init(const Globalmap& place, const Ptr<ChestPreviewPack>& preview) {
  bool isBoss = place.MapType() == MapType::boss;
  SetPlayButton(place.MapIconType());
  ShowAwards(isBoss ? place.ChestType() : ChestType::none, preview);
  show(_plusSwitch, isBoss);
  if (isBoss) PutRubiesFirst();

  bool isBase = place.MapType() == MapType::baza;
  show(_battleLabel, isBase);
}

void MapBattlePanel::Init(const TimeActivity& activity, const Ptr<ChestPreviewPack>& preview) {
  SetPlayButton(activity.MapIconType());
  ShowAwards(activity.ChestType(), preview);
  show(_plusSwitch, false);
  show(_battleLabel, false);
}

void MapBattlePanel::ShowAwards(ChestType type, const Ptr<ChestPreviewPack>& preview) {
  bool hasChest = ListChestContents(*_awardContainer, type, preview);
  show(_awardContainer, hasChest);
  show(_headerSwitch, hasChest);
}

// The player always wins the rubies of a boss, but only one of the other awards. So the rubies stand before the
// others, with a plus between them.
void MapBattlePanel::PutRubiesFirst() {
  for (const auto& slot : _awardContainer->GetSlots<ResourceSlot>()) {
    if (slot->AwardType != AwardType::ruby) continue;

    _plusSwitch->moveFirst();
    slot->object().moveFirst();
  }
}

void MapWorkshopPanel::Init(const TimeActivity& activity) {
  SetPlayButton(activity.MapIconType());
  _progressBlock->SetProgress(nullptr, ResourceType::common_resource);
}

void MapPawnshopPanel::Init() {
  SetPlayButton(MapIconType::none);  // the battle is free
  _progressBlock->Init(*MainServerData::Own());
}
