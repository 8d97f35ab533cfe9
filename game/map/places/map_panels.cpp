#include "game/map/places/map_panels.h"

#include "engine/ui/ref_helpers.h"
#include "game/awards/chest_contents.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/core/extensions.h"
#include "game/hero/gloves/gloves_progress_block.h"
#include "game/hero/inventory/upgrade_inventory_row.h"
#include "game/hero/jewelry/jewelry_collections.h"
#include "game/player/coins_per_hour.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/resource_bar.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(MapStore);
DESCRIBE_COMPONENT(MapUpgradePanel);
DESCRIBE_COMPONENT(MapFightPanel);
DESCRIBE_COMPONENT(MapBattlePanel);
DESCRIBE_COMPONENT(MapWorkshopPanel);
DESCRIBE_COMPONENT(MapPawnshopPanel);

namespace {
Text Hourly(const Decimal& coins) { return BigDigitFormat::Get(coins) + LocalizeKey::EveryHourLabel(); }

// Runs whatever the action is by then.
std::function<void()> WhenSet(const std::function<void()>& action) {
  return [&action] { CallIfSet(action); };
}
}  // namespace

void MapStore::Init(ResourceType type, uint64_t amount, uint64_t capacity) {
  _maxCap = capacity;
  _maxText->setText(BigDigitFormat::Get(capacity));
  _resourcePad->Init(type);
  _progressBar->Init(capacity, true);
  SetAmount(amount);
}

void MapStore::SetAmount(uint64_t amount) {
  _resourcePad->Set(amount);
  _progressBar->SetValue(std::min(amount, _maxCap));
  show(_switchIsFull, amount >= _maxCap);
  show(_switchOffIsFull, amount < _maxCap);
}

void MapStore::FlyToBar(uint64_t gain) const {
  if (gain != 0) ResourceBar::FlyToResource(_resourcePad->ResourceType(), _resourcePad->IconTransform(), gain);
}

struct MapUpgradePanel::Upgrade {
  int level;
  Text value, gain;
  uint64_t price;
  bool isPossible;
};

void MapUpgradePanel::Init(const Ptr<GmDatum>& mine, const Globalmap& place) {
  _serverData = mine;
  const auto& claimButton = _store->ClaimButton();
  setClick(claimButton, this, [this] {
    stopRoutines();                        // the answer begins a new count
    _store->ClaimButton()->setInteractable(false);
    if (ClaimAction) ClaimAction();
  });
  auto coins = CoinsPerHour(mine->am_sec);
  ShowRow(*_upgradeMining,
          {.level = mine->mine_upg_lvl,
           .value = Hourly(coins),
           .gain = Hourly(CoinsPerHour(mine->am_sec_next) - coins),
           .price = mine->upgrade_c_mine,
           .isPossible = mine->IsAllowMineUpgrade()},
          WhenSet(UpgradeMiningAction));
  if (isActive()) activated();

  bool isHome = place.MapType() == MapType::main_baza;
  show(_upgradeStorage, isHome);
  if (!isHome) return IndicatorExtensions::Show(_store->ClaimIndicator(), false);
  _store->ClaimIndicator()->Add<MapMainBaseSignal>();
  ShowRow(*_upgradeStorage,
          {.level = mine->capacity_upg_lvl,
           .value = BigDigitFormat::Get(mine->capacity),
           .gain = BigDigitFormat::Get(Decimal(mine->capacity_next) - mine->capacity),
           .price = mine->upgrade_c_cap,
           .isPossible = mine->IsAllowStorageUpgrade()},
          WhenSet(UpgradeStorageAction));
}

void MapUpgradePanel::ShowRow(UpgradeInventoryRow& row, const Upgrade& upgrade, std::function<void()> action) {
  row.ShowAdsButton(false);
  row.ShowIndicator(false);
  row.Level(LocalizeKey::GetLevel(upgrade.level));
  row.ShowLevel(upgrade.level > 0);
  row.Value(upgrade.value);
  row.AddValue("+ " + upgrade.gain);
  row.ShowAddValue(upgrade.isPossible);
  row.SetCost(ResourceType::coins, upgrade.price);
  row.ShowCompleteSwitch(!upgrade.isPossible);
  row.ShowPlayerUpgrade(upgrade.isPossible);
  ResourceButton::Create(row.UpgrageButton(), row.ResourcePad(), upgrade.isPossible ? std::move(action) : nullptr)
      ->IsCheck = upgrade.isPossible;
}

void MapUpgradePanel::activated() {
  stopRoutines();
  if (_serverData) start(MiningPanel());
}

Task<> MapUpgradePanel::MiningPanel() {
  auto stored = [mine = _serverData] { return std::min(mine->GetAmount().whole(), mine->capacity); };
  _store->Init(ResourceType::coins, stored(), _serverData->capacity);
  for (;;) {
    _store->ClaimButton()->setInteractable(stored() > 0);
    if (stored() >= _serverData->capacity) co_return;
    co_await realSeconds(1);
    _store->SetAmount(stored());
  }
}

void MapFightPanel::SetPlayButton(MapIconType kind) {
  const auto& global = *AppSettings::Global();
  uint64_t price = global.IsUsedEnergy() && kind != MapIconType::none ? global.energy_price_arr().Get(kind) : 0;
  show(_battleResourecPad, price > 0);
  if (price == 0) return setClick(_battleButton, this, WhenSet(ClickBattleAction));
  _battleResourecPad->Init(ResourceType::energy, price);
  ResourceButton::Create(_battleButton, _battleResourecPad, WhenSet(ClickBattleAction));
}

void MapBattlePanel::Init(const Globalmap& place, const Ptr<ChestPreviewPack>& preview) {
  SetPlayButton(place.MapIconType());
  ShowAwards(place.MapType() == MapType::boss ? place.ChestType() : ChestType::none, preview);
  show(_battleLabel, place.MapType() == MapType::baza);
}

void MapBattlePanel::Init(const TimeActivity& activity, const Ptr<ChestPreviewPack>& preview) {
  SetPlayButton(activity.MapIconType());
  ShowAwards(activity.ChestType(), preview);
  show(_battleLabel, false);
}

void MapBattlePanel::ShowAwards(ChestType type, const Ptr<ChestPreviewPack>& preview) {
  bool hasChest = ListChestContents(*_awardContainer, type, preview);
  show(_awardContainer, hasChest);
  show(_headerSwitch, hasChest);
}

void MapWorkshopPanel::Init(const TimeActivity& activity) {
  SetPlayButton(activity.MapIconType());
  _progressBlock->SetProgress(nullptr, ResourceType::common_resource);
}

void MapPawnshopPanel::Init() {
  SetPlayButton(MapIconType::none);
  _progressBlock->Init(*MainServerData::Own());
}
