#include "game/events/hunt/hunt_battle_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/hunt_setting_data.h"
#include "game/core/while_alive.h"
#include "game/events/hunt/hunt_boss_block.h"
#include "game/events/hunt/hunt_buffs.h"
#include "game/events/hunt/hunt_controller.h"
#include "game/events/hunt/hunt_popup.h"
#include "game/events/list_glide.h"
#include "game/hero/gloves/gloves_progress_block.h"
#include "game/player/main_pack.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(HuntBattlePage);

void HuntBattlePage::Init(const Ptr<HuntPack>& data, const Ptr<MainPack>& main) {
  _data = data;
  _main = main;
  data->SelectBuffAction.add(this, &HuntBattlePage::UpdateListBuff);
  _expTimer->Init(std::min(data->GetExpTime(), main->current_event->GetExpTime()));
  setClick(_resetButton, this, [this] { OnClickReset(); });
  SetTokenButton();
  UpdateListBuff();
  CreateBossBlocks();
  OfferBuffs();
}

// Once: who has left the choice open isn't asked again while the window is.
void HuntBattlePage::OfferBuffs() {
  if (_data->RandomBuffs().empty() || !_data->RandomSelect().empty()) return;
  if (std::exchange(_offeredBuffs, _data->rnd_buffs) == _data->rnd_buffs) return;
  HuntController::Instance().OnSelectBuff([page = Ref(this)] {
    if (!page || !page->IsShow()) return;
    HuntController::IsAfterBattle = true;
    page->ScrollToCurrent();
  });
}

void HuntBattlePage::UpdateListBuff() { _buffsBlock->Init(*_data); }

// Tokens that wait to be claimed stand in the place of those for sale.
void HuntBattlePage::SetTokenButton() {
  const auto& global = *AppSettings::Global();
  bool isWaiting = _data->tokens_buff != 0;
  show(_claimTokenButton, isWaiting);
  show(_buyTokenButton, !isWaiting);
  _addHuntTokenPad->Init(ResourceType::hunt_tokens, isWaiting ? _data->tokens_buff : global.hunt_tokens_buy_count);
  _buyTokenPad->Init(ResourceType::ruby, global.hunt_tokens_buy_price);
  ResourceButton::Create(_buyTokenButton, _buyTokenPad, [] { run(HuntController::Instance().OnClickBuyHuntTokens()); });
  setClick(_claimTokenButton, this,
           [this] { run(HuntController::Instance().OnClaimToken(WhileAlive(this, &HuntBattlePage::SetTokenButton))); });
}

void HuntBattlePage::ShowGloves() {
  _glovesProgress->SetProgress(_main->HasEventGlovesMaxLevel() ? nullptr : _main->EventGloves(),
                               ResourceType::gold_parts);
}

void HuntBattlePage::CreateBossBlocks() {
  _bossContainer->destroyChildren();
  _blocks.clear();
  auto bosses = AppSettings::Events()->hunt_bosses;
  std::erase(bosses, nullptr);
  std::ranges::sort(bosses, {}, &HuntBoss::id);
  for (const auto& boss : bosses) {
    auto block = _blocks[boss->id] = _bossBlockPrefab.instantiate(_bossContainer);
    block->object().name = boss->keyword;
    block->Init(boss, _data, *_main);
  }
  if (_data->boss_id <= AppSettings::Events()->BossIdMax()) return;
  _completeBlock = _completeBlockPrefab.instantiate(_bossContainer);
  _completeBlock->Init(_data->GetExpTime(), HuntController::Instance().IsResetFree(), [this] { OnClickReset(); });
}

// The new run has a time of its own, which the window keeps.
void HuntBattlePage::OnClickReset() {
  HuntController::Instance().OnClickReset(WhileAlive(object().above<HuntPopup>().get(), &EventPopup::BeginAnew));
}

Ref<HuntBossBlock> HuntBattlePage::GetBlockById(int id) const {
  auto found = _blocks.find(id);
  return found == _blocks.end() ? nullptr : found->second;
}

void HuntBattlePage::ScrollToCurrent() {
  auto wayTo = [this](const Component& block) { return _scrollRect->WayToTopOf(block.object()) - _viewAbove; };
  auto current = GetBlockById(_data->boss_id);
  auto previous = GetBlockById(_data->boss_id - 1);
  if (current && previous && std::exchange(HuntController::IsAfterBattle, false)) {
    _scrollRect->Jump(wayTo(*previous));
    return _scrollRect->Glide(wayTo(*current));
  }
  _scrollRect->Jump(current ? wayTo(*current) : _completeBlock ? wayTo(*_completeBlock) : 0);
}

void HuntBattlePage::OnOpen() {
  OnRefresh();
  ScrollToCurrent();
}

void HuntBattlePage::OnRefresh() {
  ShowGloves();
  OnFront();
}

void HuntBattlePage::OnFront() {
  for (const auto& [id, block] : _blocks) block->OnShow();
}
