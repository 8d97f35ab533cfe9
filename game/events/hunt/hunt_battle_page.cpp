#include "game/events/hunt/hunt_battle_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/hunt_setting_data.h"
#include "game/core/while_alive.h"
#include "game/events/hunt/hunt_boss_block.h"
#include "game/events/hunt/hunt_buffs.h"
#include "game/events/hunt/hunt_controller.h"
#include "game/events/hunt/hunt_popup.h"
#include "game/events/hunt_reward_block.h"
#include "game/events/list_scroller.h"
#include "game/hero/gloves/gloves_progress_block.h"
#include "game/player/main_pack.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(HuntBattlePage);

namespace {
List<Ptr<HuntBoss>> BossesInOrder() {
  auto bosses = AppSettings::Events()->hunt_bosses;
  std::erase(bosses, nullptr);
  std::ranges::sort(bosses, {}, &HuntBoss::id);
  return bosses;
}
}  // namespace

void HuntBattlePage::Init(const Ptr<HuntPack>& data, const Ptr<MainPack>& main) {
  _data = data;
  _main = main;
  data->SelectBuffAction.add(this, &HuntBattlePage::UpdateListBuff);

  // The run can't last longer than the event.
  int secondsLeft = std::min(data->GetExpTime(), main->current_event->GetExpTime());
  _expTimer->Init(secondsLeft);
  setClick(_resetButton, this, [this] { OnClickReset(); });

  SetTokenButton();
  UpdateListBuff();
  CreateBossBlocks();
  OfferBuffs();
}

// Opens the popup in which the player picks a buff, if he hasn't picked one yet. Init() calls this function at each
// update of the page.
void HuntBattlePage::OfferBuffs() {
  bool hasOffer = !_data->RandomBuffs().empty();
  bool hasTakenBuff = !_data->RandomSelect().empty();
  if (!hasOffer || hasTakenBuff) return;

  // If the server has refused his choice, the player can close the popup without a buff. Without this check, the
  // popup would then come back at each update.
  const Text& offer = _data->rnd_buffs;
  bool wasOfferShown = offer == _lastShownOffer;
  if (wasOfferShown) return;
  _lastShownOffer = offer;

  auto onPopupClosed = WhileAlive(this, &HuntBattlePage::OnBuffsPicked);
  HuntController::Instance().OnSelectBuff(onPopupClosed);  // opens the popup
}

// The player has picked a buff against the next boss. Scrolls from the beaten boss to this one.
void HuntBattlePage::OnBuffsPicked() {
  if (!IsShow()) return;

  HuntController::IsAfterBattle = true;
  ScrollToCurrent();
}

void HuntBattlePage::UpdateListBuff() { _buffsBlock->Init(*_data); }

// Shows the button that claims hunt tokens. If the player has nothing to claim, shows the button that sells tokens.
void HuntBattlePage::SetTokenButton() {
  const auto& global = *AppSettings::Global();
  uint64_t claimableTokens = _data->tokens_buff;
  bool canClaim = claimableTokens > 0;
  uint64_t count = canClaim ? claimableTokens : global.hunt_tokens_buy_count;
  show(_claimTokenButton, canClaim);
  show(_buyTokenButton, !canClaim);
  _addHuntTokenPad->Init(ResourceType::hunt_tokens, count);
  _buyTokenPad->Init(ResourceType::ruby, global.hunt_tokens_buy_price);

  ResourceButton::Create(_buyTokenButton, _buyTokenPad, [] { run(HuntController::Instance().OnClickBuyHuntTokens()); });
  setClick(_claimTokenButton, this, [this] {
    auto complete = WhileAlive(this, &HuntBattlePage::SetTokenButton);
    run(HuntController::Instance().OnClaimToken(complete));
  });
}

void HuntBattlePage::ShowGloves() {
  bool hasAllStars = _main->HasEventGlovesMaxLevel();
  _glovesProgress->SetProgress(hasAllStars ? nullptr : _main->EventGloves(), ResourceType::gold_parts);
}

// Fills the list with a block for each boss. If the player has beaten all bosses, adds a block where he can
// start again.
void HuntBattlePage::CreateBossBlocks() {
  _bossContainer->destroyChildren();
  _blocks.clear();

  for (const auto& boss : BossesInOrder()) {
    auto block = _bossBlockPrefab.instantiate(_bossContainer);
    _blocks[boss->id] = block;
    block->object().name = boss->keyword;  // so that tests can find the block
    block->Init(boss, _data, *_main);
  }

  bool areAllBeaten = _data->boss_id > AppSettings::Events()->BossIdMax();
  if (areAllBeaten) CreateCompleteBlock();
}

// Creates the block after the last boss, where the player can start the hunt again.
void HuntBattlePage::CreateCompleteBlock() {
  _completeBlock = _completeBlockPrefab.instantiate(_bossContainer);
  _completeBlock->Init(_data->GetExpTime(), HuntController::Instance().IsResetFree(), [this] { OnClickReset(); });
  ShowRewardsOfNewRun();
}

// Shows what the player can win from all bosses together if he starts again.
void HuntBattlePage::ShowRewardsOfNewRun() {
  List<BattleLoot> loot;
  for (const auto& boss : BossesInOrder()) {
    uint64_t coins = _data->GetValueLoot(AwardType::coins, boss->id);
    loot.push_back({.awards = boss->awards, .coins = coins});
  }
  _completeBlock->Rewards()->InitSum(loot, *_main);
}

void HuntBattlePage::OnClickReset() {
  // After the reset, update the whole window, because the window owns the timer of the run.
  auto window = object().above<HuntPopup>();
  HuntController::Instance().OnClickReset(WhileAlive(window.get(), &EventPopup::ShowNewRun));
}

Ref<HuntBossBlock> HuntBattlePage::GetBlockById(int id) const {
  auto found = _blocks.find(id);
  return found == _blocks.end() ? nullptr : found->second;
}

// Shows the next boss. After each victory, the player picks a buff for his next battle. When he has done this, the
// list shows the beaten boss, and scrolls from him to the next one.
void HuntBattlePage::ScrollToCurrent() {
  auto nextBoss = GetBlockById(_data->boss_id);        // null after the last boss
  auto beatenBoss = GetBlockById(_data->boss_id - 1);  // null before the first victory

  bool startsAtBeatenBoss = HuntController::IsAfterBattle && beatenBoss && nextBoss;
  if (startsAtBeatenBoss) {
    HuntController::IsAfterBattle = false;  // OnBuffsPicked() sets this to true after the next victory
    _scrollRect->JumpTo(ScrollPositionOf(*beatenBoss));
    _scrollRect->ScrollTo(ScrollPositionOf(*nextBoss));
    return;
  }

  if (nextBoss) _scrollRect->JumpTo(ScrollPositionOf(*nextBoss));
  else if (_completeBlock) _scrollRect->JumpTo(ScrollPositionOf(*_completeBlock));
  else _scrollRect->JumpTo(0);
}

float HuntBattlePage::ScrollPositionOf(const Component& block) const {
  return _scrollRect->PositionOfTop(block.object()) - _viewAbove;
}

void HuntBattlePage::OnOpen() {
  OnRefresh();
  ScrollToCurrent();
}

void HuntBattlePage::OnRefresh() {
  ShowGloves();
  OnFront();
}

// Tells the blocks of all bosses that the page is visible. From now on, a block loads the picture of its boss when
// the player scrolls to it.
void HuntBattlePage::OnFront() {
  for (const auto& [id, block] : _blocks) block->OnShow();
}
