#include "game/progress/pass/pass_rows.h"

#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/skin_info.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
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
// Returns the prize of one tier. The configuration file contains the basic amount, and the server usually sends
// what this player gets in addition. The server can also replace the prize, for example if the player has the
// skin already.
PassPrize PrizeOf(BattlePassType tier, const BattlepassTmplDefault& configured,
                  const Ptr<BattlepassTmplDefault>& sent) {
  PassPrize prize = configured.Prize(tier);
  if (!sent) return prize;

  PassPrize serverPrize = sent->Prize(tier);
  bool isReplaced = !serverPrize.text.empty() && serverPrize.text != prize.text;
  if (isReplaced) return serverPrize;

  prize.amount += serverPrize.amount;
  return prize;
}

// Returns the first level whose prize the player hasn't collected. If he has collected the prizes of all levels
// that he has reached, this is the next level.
int LevelToShow(const Battlepass& pass, int firstLevel) {
  int level = firstLevel;
  while (level <= pass.level && pass.IsCollected(BattlePassType::free, level)) ++level;
  return level;
}

// Returns the name of the skin: "diver" for "skin:diver".
Text SkinOf(const PassPrize& prize) { return prize.text.substr(prize.text.find(':') + 1); }

// Loads the skin, and then shows its icon in the slot.
Task<> ShowSkin(Ref<ResourceSlot> slot, Text skin) {
  slot->SetClick([slot] { Tooltip::Show(slot, LocalizeKey::GetResourceName(AwardType::skin)); });
  auto skinInfo = co_await ItemController::GetPlayerTask(skin, slot->untilDestroyed());
  if (skinInfo && slot) slot->SetIcon(skinInfo->Icon());
}
}  // namespace

// Shows one level of the battle pass with the prizes of all tiers. The row is locked until the player has
// reached the level.
void BattlePassRewardRow::Init(const MainPack& main, const BattlepassTmplDefault& configured,
                               const Ptr<BattlepassTmplDefault>& sent) {
  int playerLevel = main.battlepass->level;
  _levelText->setText(std::to_string(configured.level));
  show(_dividerSwitch, configured.level == playerLevel + 1);
  _levelPricePad->Init(ResourceType::ruby, AppSettings::Global()->battlepass_levelup_buy_ruby);
  show(_lockSwitch, configured.level > playerLevel);
  for (const auto& place : _tiers) ShowTier(*place, main, configured, sent);
}

void BattlePassRewardRow::OnBuyLevelClick(std::function<void()> action) {
  setClick(_buyLevelButton, this, std::move(action));
}

// Shows the prize that this level has in one tier, and whether the player can collect it or has collected it.
void BattlePassRewardRow::ShowTier(const PassTierPlace& place, const MainPack& main,
                                   const BattlepassTmplDefault& configured, const Ptr<BattlepassTmplDefault>& sent) {
  const auto& pass = *main.battlepass;
  auto tier = place.tier;
  bool isOwned = pass.Owns(tier);
  bool isPending = pass.IsPending(tier, configured.level);

  show(place.waiting, isPending && pass.level >= configured.level);
  setClick(place.collectButton, this,
           [this, tier, level = configured.level] { CallIfSet(_collectAction, tier, level); });

  auto& slot = _slots[tier];
  if (!slot) slot = CreateSlot(place, main, configured, sent);
  if (!slot) return;

  slot->SetLock(!isOwned);
  slot->SetComplete(isOwned && !isPending);
}

// Creates the slot for a prize. The icons of skins and jewels appear later, because they must be loaded first.
Ref<ResourceSlot> BattlePassRewardRow::CreateSlot(const PassTierPlace& place, const MainPack& main,
                                                  const BattlepassTmplDefault& configured,
                                                  const Ptr<BattlepassTmplDefault>& sent) {
  PassPrize prize = PrizeOf(place.tier, configured, sent);
  auto slot = ResourceSlot::Create(place.container, prize.type, prize.amount);
  if (!slot) return nullptr;

  if (prize.type == AwardType::skin) run(ShowSkin(slot, SkinOf(prize)));
  if (prize.type == AwardType::jewelry_item) {
    run(ShowJewel(slot, main.current_battlepass->set_keyword, configured.JewelrySlotType));
  }
  return slot;
}

// Loads the icon of a jewel, and then shows it in the slot. `theme` is the theme of the season, which is also the
// name of the jewelry collection. `key` is the piece of this collection.
Task<> BattlePassRewardRow::ShowJewel(Ref<ResourceSlot> slot, Text theme, Text key) {
  CollectionPiece piece{theme, key};
  slot->SetClick([slot, piece] { Tooltip::Show(slot, piece.Name()); });
  auto icon = co_await piece.LoadIcon(untilDestroyed());
  if (icon && slot) slot->SetIcon(icon);
}

// Shows one of the levels after the base levels. The row is locked until the player has reached all base levels.
void BattlePassCoinsRewardRow::Init(const MainPack& main, const BattlepassListPack& data) {
  const auto& pass = *main.battlepass;
  const auto& global = *AppSettings::Global();
  int baseLevels = global.battlepass_base_levels;
  int maxLevel = AppSettings::Battlepass()->MaxLevel;

  bool isOpen = pass.level >= baseLevels;
  show(_progressSwitch, isOpen);
  show(_lockSwitch, !isOpen);
  _lockText->SetValue(baseLevels);
  if (!isOpen) return;

  bool isComplete = pass.IsCollected(BattlePassType::free, maxLevel);
  if (isComplete) {
    int allWins = global.battlepass_levelup_wins;  // the bar is full
    ShowPassWins(*_progressBar, allWins);
    ShowPrize(data, maxLevel, /*canCollect=*/false);
    return;
  }

  int level = LevelToShow(pass, baseLevels + 1);
  ShowPassWins(*_progressBar, pass.win_cnt);
  ShowPrize(data, level, /*canCollect=*/level <= pass.level);
}

void BattlePassCoinsRewardRow::ShowPrize(const BattlepassListPack& data, int level, bool canCollect) {
  _slotContainer->RemoveAll();
  if (auto entry = data.GetByLevel(level)) _slotContainer->Create(entry->FreeAwardType, entry->free_amount);
  show(_collectButton, canCollect);
  setClick(_collectButton, this, [this, level] { CallIfSet(_collectAction, BattlePassType::free, level); });
}
