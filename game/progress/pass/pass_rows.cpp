#include "game/progress/pass/pass_rows.h"

#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/skin_info.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/call.h"
#include "game/hero/items/item_controller.h"
#include "game/hero/jewelry/collection_piece.h"
#include "game/player/main_pack.h"
#include "game/progress/pass/pass_main_block.h"
#include "game/progress/pass/pass_requests.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/slots/resource_slot.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(PassTierPlace);
DESCRIBE_COMPONENT(BattlePassRewardRow);
DESCRIBE_COMPONENT(BattlePassCoinsRewardRow);

namespace {
// Returns the prize of one tier: free, advanced or luxury. The server can replace the configured prize, or add to
// its amount. `serverLevel` may be null.
PassPrize PrizeOf(BattlePassType tier, const BattlepassTmplDefault& configLevel,
                  const Ptr<BattlepassTmplDefault>& serverLevel) {
  PassPrize prize = configLevel.Prize(tier);
  if (!serverLevel) return prize;

  // The text of a prize names its type and the details, for example "skin:diver".
  PassPrize serverPrize = serverLevel->Prize(tier);
  bool isReplaced = !serverPrize.text.empty() && serverPrize.text != prize.text;
  if (isReplaced) return serverPrize;  // for example, because the player has the skin already

  prize.amount += serverPrize.amount;  // the server only sends what this player gets in addition
  return prize;
}

// Searches the levels, beginning with `firstLevel`, and returns the first one with a prize that the player hasn't
// collected. If he has collected the prizes of all levels that he has reached, this is the next level.
int FirstUncollected(const Battlepass& pass, int firstLevel) {
  int level = firstLevel;
  while (level <= pass.level && pass.IsCollected(BattlePassType::free, level)) ++level;
  return level;
}

// Returns the name of the skin: "diver" for "skin:diver".
Text SkinOf(const PassPrize& prize) { return prize.text.substr(prize.text.find(':') + 1); }

// Returns the jewel that the player gets on this level. It belongs to the collection of the season.
CollectionPiece JewelOf(const BattlepassTmplDefault& configLevel, const MainPack& main) {
  return {main.current_battlepass->set_keyword, configLevel.JewelrySlotType};
}

// Returns a short name for a jewel, such as "Jewel: Ring". Its full name would repeat the name of the season.
Text ShortNameOf(const CollectionPiece& jewel) {
  Text kind = LocalizeKey::GetSlotType(nameOf(jewel.Type()));
  return JsonLocalization::Localize("Popup.BattlePass.jewel_label", {kind});
}

// Returns the name of a skin, or an empty text if it has none.
Text NameOfSkin(const Text& skin) { return JsonLocalization::Extra("Skin." + skin + "_name"); }

// Returns the name of a prize. Most skins have a name of their own, which says more than the type of the prize.
Text NameOf(const PassPrize& prize, const BattlepassTmplDefault& configLevel, const MainPack& main) {
  if (prize.type == AwardType::jewelry_item) return ShortNameOf(JewelOf(configLevel, main));

  Text skinName = prize.type == AwardType::skin ? NameOfSkin(SkinOf(prize)) : "";
  if (!skinName.empty()) return JsonLocalization::Localize("Popup.BattlePass.look_label", {skinName});

  return JsonLocalization::Localize("Resource." + nameOf(prize.type) + "_name");
}

// Loads the skin, and then shows its icon in the slot.
Task<> ShowSkin(Ref<ResourceSlot> slot, Text skin) {
  slot->SetClick([slot] { Tooltip::Show(slot, LocalizeKey::GetResourceName(AwardType::skin)); });
  auto skinInfo = co_await ItemController::GetPlayerTask(skin, slot->untilDestroyed());
  if (skinInfo && slot) slot->SetIcon(skinInfo->Icon());
}
}  // namespace

// Shows one level of the battle pass with the prizes of all tiers. The row is locked until the player has reached
// the level. `configLevel` contains the prizes of this level for everybody. `serverLevel` contains what this
// player gets instead or in addition, and may be null.
void BattlePassRewardRow::Init(const MainPack& main, const BattlepassTmplDefault& configLevel,
                               const Ptr<BattlepassTmplDefault>& serverLevel) {
  int playerLevel = main.battlepass->level;
  _levelText->setText(std::to_string(configLevel.level));
  show(_lockSwitch, configLevel.level > playerLevel);

  // The next level is highlighted, and has a button that buys it. `_dividerSwitch` contains both.
  bool isNextLevel = configLevel.level == playerLevel + 1;
  show(_dividerSwitch, isNextLevel);
  if (_buyLevelText) _buyLevelText->SetValue(configLevel.level);
  _levelPricePad->Init(ResourceType::ruby, AppSettings::Global()->battlepass_levelup_buy_ruby);

  for (const auto& place : _tiers) ShowTier(*place, main, configLevel, serverLevel);
}

void BattlePassRewardRow::OnBuyLevelClick(std::function<void()> action) {
  setClick(_buyLevelButton, this, std::move(action));
}

// Shows the prize that this level has in one tier, and whether the player can collect it or has collected it. As in
// Init(), `configLevel` contains the prizes for everybody, and `serverLevel` what is different for this player.
void BattlePassRewardRow::ShowTier(const PassTierPlace& place, const MainPack& main,
                                   const BattlepassTmplDefault& configLevel,
                                   const Ptr<BattlepassTmplDefault>& serverLevel) {
  const auto& pass = *main.battlepass;
  int level = configLevel.level;
  bool isOwned = pass.Owns(place.tier);
  bool isReached = level <= pass.level;
  bool isCollected = isOwned && pass.IsCollected(place.tier, level);
  bool canCollect = isOwned && isReached && !isCollected;
  show(place.waiting, canCollect);  // the button that collects the prize, and a light behind the prize
  show(place.nameText, isOwned && !canCollect);  // the button takes its place
  show(place.lockedSwitch, !isOwned);
  show(place.collectedSwitch, isCollected);
  setClick(place.collectButton, this, [this, tier = place.tier, level] { CallIfSet(_collectAction, tier, level); });

  auto& slot = _slots[place.tier];
  if (!slot) slot = CreateSlot(place, main, configLevel, serverLevel);
  if (!slot) return;

  slot->SetLock(!isOwned);
  slot->SetComplete(isCollected);
}

// Creates the slot for a prize, and shows its name. `configLevel` contains the prize for everybody, and
// `serverLevel` what this player gets instead or in addition. The icons of skins and jewels appear later, because
// they must be loaded first.
Ref<ResourceSlot> BattlePassRewardRow::CreateSlot(const PassTierPlace& place, const MainPack& main,
                                                  const BattlepassTmplDefault& configLevel,
                                                  const Ptr<BattlepassTmplDefault>& serverLevel) {
  PassPrize prize = PrizeOf(place.tier, configLevel, serverLevel);
  auto slot = ResourceSlot::Create(place.container, prize.type, prize.amount);
  if (!slot) return nullptr;

  Text name = NameOf(prize, configLevel, main);
  place.nameText->setText(name);
  place.lockedNameText->setText(name);
  if (prize.type == AwardType::skin) run(ShowSkin(slot, SkinOf(prize)));
  if (prize.type == AwardType::jewelry_item) run(ShowJewel(slot, JewelOf(configLevel, main)));
  return slot;
}

// Loads the icon of a jewel, and then shows it in the slot.
Task<> BattlePassRewardRow::ShowJewel(Ref<ResourceSlot> slot, CollectionPiece piece) {
  slot->SetClick([slot, piece] { Tooltip::Show(slot, piece.Name()); });
  auto icon = co_await piece.LoadIcon(untilDestroyed());
  if (icon && slot) slot->SetIcon(icon);
}

// The pass has more levels after the base levels, but these have only a free prize. This row shows the one whose
// prize the player can collect next. The row is locked until he has reached all base levels.
void BattlePassCoinsRewardRow::Init(const MainPack& main, const BattlepassListPack& data) {
  int baseLevels = AppSettings::Global()->battlepass_base_levels;
  bool isOpen = main.battlepass->level >= baseLevels;
  show(_progressSwitch, isOpen);
  show(_lockSwitch, !isOpen);
  _lockText->SetValue(baseLevels);
  if (isOpen) ShowProgress(*main.battlepass, data);
}

// Shows the first prize after the base levels that the player hasn't collected, and a bar with his wins for the
// next level.
void BattlePassCoinsRewardRow::ShowProgress(const Battlepass& pass, const BattlepassListPack& data) {
  const auto& global = *AppSettings::Global();
  int lastLevel = AppSettings::Battlepass()->MaxLevel;
  bool hasCollectedAll = pass.IsCollected(BattlePassType::free, lastLevel);
  if (hasCollectedAll) {
    ShowPassWins(*_progressBar, /*wins=*/global.battlepass_levelup_wins);  // the bar is full
    ShowPrize(data, lastLevel, /*canCollect=*/false);
    show(_reachedSwitch, true);
    return;
  }

  ShowPassWins(*_progressBar, pass.win_cnt);

  int levelOfPrize = FirstUncollected(pass, global.battlepass_base_levels + 1);
  bool isReached = levelOfPrize <= pass.level;
  ShowPrize(data, levelOfPrize, /*canCollect=*/isReached);
  show(_reachedSwitch, isReached);
}

void BattlePassCoinsRewardRow::ShowPrize(const BattlepassListPack& data, int level, bool canCollect) {
  int baseLevels = AppSettings::Global()->battlepass_base_levels;
  _headerText->setText(JsonLocalization::Localize("Popup.BattlePass.beyond_header", {baseLevels}));
  _levelText->setText(std::to_string(level));

  _slotContainer->RemoveAll();
  if (auto entry = data.GetByLevel(level)) _slotContainer->Create(entry->FreeAwardType, entry->free_amount);
  show(_collectButton, canCollect);
  setClick(_collectButton, this, [this, level] { CallIfSet(_collectAction, BattlePassType::free, level); });
}
