#include "game/pvp/arena/arena_fight_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/character.h"
#include "game/board/fighters/player_spawner.h"
#include "game/config/app_settings.h"
#include "game/core/while_alive.h"
#include "game/player/main_pack.h"
#include "game/pvp/arena/arena_answers.h"
#include "game/pvp/arena/league_progress.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/square_buttons.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(ArenaPlayerBlock);
DESCRIBE_COMPONENT(ArenaFightPage);

void ArenaPlayerBlock::Init(const Ptr<MainPack>& rival, int league, std::function<void()> clickButtonAction) {
  _rival = rival;
  setText(_levelText, std::to_string(rival->profile->level));
  setText(_nickText, rival->profile->nick);
  ShowStakes(league, _ratingWinText, _ratingLoseText);
  ShowStakes(league, _ratingWinText2, _ratingLoseText2);
  auto result = rival->ArenaResult();
  bool isOpen = result == ArenaResultType::none;
  show(_battleSwitch, isOpen);
  show(_valorMarksSwitch, isOpen);
  show(_winSwitch, result == ArenaResultType::win);
  show(_loseSwitch, result == ArenaResultType::lose);
  setClick(_fightButton, this, isOpen ? std::move(clickButtonAction) : nullptr);
  SetPlayer();
}

void ArenaPlayerBlock::SetPlayer() {
  if (!_rival || !object().isActive()) return;
  if (!_character) _character = makeObject<Character>();
  _spawner->Init(_character, *_rival);
}

void ArenaPlayerBlock::SetClickProfile(std::function<void()> action) { _playerButton->ClickDown(std::move(action)); }

void ArenaFightPage::Init(const Ptr<ArenaPack>& data, const Ptr<MainPack>& main) {
  _main = main;
  _leagueProgress->Init(data, main->profile->rating, 0, false, nullptr);
  InitPlayers(data);
  InitReroll();
  InitBuyTickets();
}

void ArenaFightPage::InitPlayers(const Ptr<ArenaPack>& data) {
  _data = data;
  for (const auto& block : std::exchange(_playerBlocks, {})) block->DeInit();
  for (const auto& rival : data->Rivals) {
    auto block = _playerBlocks.emplace_back(_playerBlockPrefab.instantiate(*_playerBlockContainer));
    auto id = rival->profile->id;
    block->Init(rival, _main->profile->league, [this, id] { _clickBattleAction(id); });
    block->SetClickProfile([this, id] { _clickProfileAction(id); });
  }
}

// New rivals cost rubies only while some are left to fight and the countdown runs.
void ArenaFightPage::InitReroll() {
  bool isPaid = _data->IsFreeRival() && _data->GetChangeExpTime() > 0;
  show(_rerollTimerItem, isPaid);
  show(_buyRerollButton, isPaid);
  show(_rerollFreeButton, !isPaid);
  if (!isPaid) return setClick(_rerollFreeButton, this, [this] { _rerollAction(ResourceType::free); });
  _rerollTimerItem->Init(_data->GetChangeExpTime());
  _rerollTimerItem->SetEndTimeAction([this] {
    _data->EndChangeTime();
    InitReroll();
  });
  _rerollResourcePad->Init(ResourceType::ruby, AppSettings::Global()->arena_change_rivals_price);
  ResourceButton::Create(_buyRerollButton, _rerollResourcePad, [this] { _rerollAction(ResourceType::ruby); });
}

// The day's free tickets are only for those who hold few.
void ArenaFightPage::InitBuyTickets() {
  const auto& global = *AppSettings::Global();
  bool hasFew = std::cmp_less(_main->GetResource(ResourceType::tickets), global.arena_limit_free_ticket);
  bool isFree = hasFew && _main->HasFreeTickets();
  show(_freeTicketsButton, isFree);
  show(_buyTicketsButton, !isFree);
  show(_freeTicketTimerItem, hasFew && !isFree);
  _countTicketsResourcePad->Init(ResourceType::tickets,
                                 isFree ? global.arena_tickets_day_cnt : global.arena_tickets_ruby_buy_cnt);
  if (isFree) return setClick(_freeTicketsButton, this, [this] { BuyTickets(ResourceType::free); });
  _buyTicketsResourcePad->Init(ResourceType::ruby, global.arena_tickets_ruby_buy_price);
  ResourceButton::Create(_buyTicketsButton, _buyTicketsResourcePad, [this] { BuyTickets(ResourceType::ruby); });
  _freeTicketTimerItem->Init(_main->profile->GetExpTime());
  // The fresh state comes a few seconds after midnight. Until then, the button would sell what is free again.
  _freeTicketTimerItem->SetEndTimeAction([this] {
    _main->arena_ticket_free_cnt = 0;
    InitBuyTickets();
  });
}

void ArenaFightPage::BuyTickets(ResourceType currency) {
  _clickBuyTickets(currency, WhileAlive(this, &ArenaFightPage::InitBuyTickets));
}
