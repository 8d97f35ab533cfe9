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
// The server tells what it adds to the file's amount, or what comes instead, such as for a look that he has already.
PassPrize PrizeOf(BattlePassType tier, const BattlepassTmplDefault& info, const Ptr<BattlepassTmplDefault>& data) {
  auto prize = info.Prize(tier), told = data ? data->Prize(tier) : PassPrize();
  if (!told.text.empty() && told.text != prize.text) return told;
  prize.amount += told.amount;
  return prize;
}

Task<> ShowSkin(Ref<ResourceSlot> slot, Text skin) {
  slot->SetClick([slot] { Tooltip::Show(slot, LocalizeKey::GetResourceName(AwardType::skin)); });
  auto look = co_await ItemController::GetPlayerTask(skin, slot->untilDestroyed());
  if (look && slot) slot->SetIcon(look->Icon());
}
}  // namespace

void BattlePassRewardRow::Init(const MainPack& main, const BattlepassTmplDefault& info,
                               const Ptr<BattlepassTmplDefault>& data) {
  int reached = main.battlepass->level;
  _levelText->setText(std::to_string(info.level));
  show(_dividerSwitch, reached + 1 == info.level);
  _levelPricePad->Init(ResourceType::ruby, AppSettings::Global()->battlepass_levelup_buy_ruby);
  show(_lockSwitch, reached < info.level);
  for (const auto& place : _tiers) ShowTier(*place, main, info, data);
}

void BattlePassRewardRow::OnBuyLevelClick(std::function<void()> action) {
  setClick(_buyLevelButton, this, std::move(action));
}

void BattlePassRewardRow::ShowTier(const PassTierPlace& place, const MainPack& main, const BattlepassTmplDefault& info,
                                   const Ptr<BattlepassTmplDefault>& data) {
  const auto& pass = *main.battlepass;
  bool isOwned = pass.Owns(place.tier), isPending = pass.IsPending(place.tier, info.level);
  show(place.waiting, isPending && pass.level >= info.level);
  setClick(place.collectButton, this,
           [this, tier = place.tier, level = info.level] { CallIfSet(_collectAction, tier, level); });
  auto& slot = _slots[place.tier];
  if (!slot) {
    auto prize = PrizeOf(place.tier, info, data);
    slot = ResourceSlot::Create(place.container, prize.type, prize.amount);
    if (!slot) return;
    if (prize.type == AwardType::skin) run(ShowSkin(slot, prize.text.substr(prize.text.find(':') + 1)));
    if (prize.type == AwardType::jewelry_item)
      run(ShowJewel(slot, main.current_battlepass->set_keyword, info.JewelrySlotType));
  }
  slot->SetLock(!isOwned);
  slot->SetComplete(isOwned && !isPending);
}

Task<> BattlePassRewardRow::ShowJewel(Ref<ResourceSlot> slot, Text theme, Text key) {
  CollectionPiece piece{theme, key};
  slot->SetClick([slot, piece] { Tooltip::Show(slot, piece.Name()); });
  auto icon = co_await piece.LoadIcon(untilDestroyed());
  if (icon && slot) slot->SetIcon(icon);
}

void BattlePassCoinsRewardRow::Init(const MainPack& main, const BattlepassListPack& data) {
  const auto& pass = *main.battlepass;
  const auto& global = *AppSettings::Global();
  int base = global.battlepass_base_levels, last = AppSettings::Battlepass()->MaxLevel;
  show(_progressSwitch, pass.level >= base);
  show(_lockSwitch, pass.level < base);
  _lockText->SetValue(base);
  if (pass.level < base) return;
  bool isOver = pass.IsCollected(BattlePassType::free, last);
  ShowPassWins(*_progressBar, isOver ? global.battlepass_levelup_wins : pass.win_cnt);
  if (isOver) return ShowPrize(data, last, false);
  int level = base + 1;
  while (level <= pass.level && pass.IsCollected(BattlePassType::free, level)) ++level;
  ShowPrize(data, level, level <= pass.level);
}

void BattlePassCoinsRewardRow::ShowPrize(const BattlepassListPack& data, int level, bool canCollect) {
  _slotContainer->RemoveAll();
  if (auto entry = data.GetByLevel(level)) _slotContainer->Create(entry->FreeAwardType, entry->free_amount);
  show(_collectButton, canCollect);
  setClick(_collectButton, this, [this, level] { CallIfSet(_collectAction, BattlePassType::free, level); });
}
