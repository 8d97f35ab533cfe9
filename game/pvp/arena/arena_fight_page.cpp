#include "game/pvp/arena/arena_fight_page.h"

#include "engine/motion/animator.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/character.h"
#include "game/board/fighters/player_spawner.h"
#include "game/config/app_settings.h"
#include "game/core/big_digit_format.h"
#include "game/core/while_alive.h"
#include "game/player/bonus_player.h"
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

// Shows the rival. The fight button works only if the player hasn't fought him yet.
void ArenaPlayerBlock::Init(const Ptr<MainPack>& rival, int league, std::function<void()> clickButtonAction) {
  _rival = rival;
  setText(_levelText, std::to_string(rival->profile->level));
  setText(_nickText, rival->profile->nick);
  ShowStrength();
  ShowRatingChanges(league, _ratingWinText, _ratingLoseText);    // visible before the fight
  ShowRatingChanges(league, _ratingWinText2, _ratingLoseText2);  // after the fight, one of these labels is visible
  setText(_valorMarksText, "+" + std::to_string(AppSettings::Global()->pvp_battle_valor_marks_win));

  ShowResult();
  bool canFight = rival->ArenaResult() == ArenaResultType::none;
  if (canFight) setClick(_fightButton, this, std::move(clickButtonAction));
  else setClick(_fightButton, this, nullptr);

  SetPlayer();
}

void ArenaPlayerBlock::ShowStrength() {
  BonusPlayer strength;
  strength.Init(*_rival);
  setText(_healthText, BigDigitFormat::Get(strength.FullHealth()));
  setText(_damageText, BigDigitFormat::Get(strength.FullDamage()));
}

// Shows whether the player has won or lost against this rival. Before the fight, shows what he can win instead.
void ArenaPlayerBlock::ShowResult() {
  auto result = _rival->ArenaResult();
  bool isBeforeFight = result == ArenaResultType::none;
  show(_battleSwitch, isBeforeFight);
  show(_valorMarksSwitch, isBeforeFight);
  show(_winSwitch, result == ArenaResultType::win);
  show(_loseSwitch, result == ArenaResultType::lose);
}

// Shows the rival's hero. If the page is hidden, the hero is loaded later, in activated().
void ArenaPlayerBlock::SetPlayer() {
  if (!_rival || !object().isActive()) return;

  if (!_character) _character = makeObject<Character>();
  _spawner->Init(_character, *_rival, [this] { ShowBeaten(); });
}

// Lets the rival sit on the floor if the player has won against him.
void ArenaPlayerBlock::ShowBeaten() {
  bool isBeaten = _rival->ArenaResult() == ArenaResultType::win;
  if (isBeaten && _character->animator) _character->animator->setFlag("defeat", true);
}

void ArenaPlayerBlock::SetClickProfile(std::function<void()> action) { _playerButton->ClickDown(std::move(action)); }

void ArenaFightPage::Init(const Ptr<ArenaPack>& data, const Ptr<MainPack>& main) {
  _main = main;
  _leagueProgress->Init(data, main->profile->rating, /*ratingAdd=*/0, /*isOldProgress=*/false,
                        /*completeAction=*/nullptr);
  InitPlayers(data);
  InitBuyTickets();
}

// Shows a card for each rival, and the button that replaces the rivals.
void ArenaFightPage::InitPlayers(const Ptr<ArenaPack>& data) {
  _data = data;

  for (const auto& block : _playerBlocks) block->DeInit();
  _playerBlocks.clear();

  for (const auto& rival : data->Rivals) {
    auto block = _playerBlockPrefab.instantiate(*_playerBlockContainer);
    _playerBlocks.push_back(block);

    auto id = rival->profile->id;
    block->Init(rival, _main->profile->league, [this, id] { _clickBattleAction(id); });
    block->SetClickProfile([this, id] { _clickProfileAction(id); });
  }

  InitReroll();
}

// Shows the button that replaces the rivals. New rivals are free if the player has fought all present ones, or if
// the countdown has ended. Otherwise they cost rubies.
void ArenaFightPage::InitReroll() {
  int secondsUntilFree = _data->GetChangeExpTime();
  bool hasRivalLeft = _data->IsFreeRival();
  bool isPaid = hasRivalLeft && secondsUntilFree > 0;
  show(_rerollTimerItem, isPaid);
  show(_buyRerollButton, isPaid);
  show(_rerollFreeButton, !isPaid);

  if (isPaid) SellReroll(secondsUntilFree);
  else setClick(_rerollFreeButton, this, [this] { _rerollAction(ResourceType::free); });
}

void ArenaFightPage::SellReroll(int secondsUntilFree) {
  _rerollTimerItem->Init(secondsUntilFree);
  _rerollTimerItem->SetEndTimeAction([this] {
    _data->EndChangeTime();
    InitReroll();
  });

  _rerollResourcePad->Init(ResourceType::ruby, AppSettings::Global()->arena_change_rivals_price);
  ResourceButton::Create(_buyRerollButton, _rerollResourcePad, [this] { _rerollAction(ResourceType::ruby); });
}

// Shows the button for more tickets. Once a day, a player with few tickets gets some for free.
// Otherwise he must buy them.
void ArenaFightPage::InitBuyTickets() {
  int freeTicketsLimit = AppSettings::Global()->arena_limit_free_ticket;
  bool hasFewTickets = std::cmp_less(_main->GetResource(ResourceType::tickets), freeTicketsLimit);
  bool isFree = hasFewTickets && _main->HasFreeTickets();
  show(_freeTicketsButton, isFree);
  show(_buyTicketsButton, !isFree);
  show(_freeTicketTimerItem, hasFewTickets && !isFree);  // a countdown to the next free tickets

  if (isFree) OfferFreeTickets();
  else SellTickets();
}

void ArenaFightPage::OfferFreeTickets() {
  _countTicketsResourcePad->Init(ResourceType::tickets, AppSettings::Global()->arena_tickets_day_cnt);
  setClick(_freeTicketsButton, this, [this] { BuyTickets(ResourceType::free); });
}

void ArenaFightPage::SellTickets() {
  const auto& settings = *AppSettings::Global();
  _countTicketsResourcePad->Init(ResourceType::tickets, settings.arena_tickets_ruby_buy_cnt);
  _buyTicketsResourcePad->Init(ResourceType::ruby, settings.arena_tickets_ruby_buy_price);
  ResourceButton::Create(_buyTicketsButton, _buyTicketsResourcePad, [this] { BuyTickets(ResourceType::ruby); });

  _freeTicketTimerItem->Init(_main->profile->GetExpTime());  // the seconds until midnight
  _freeTicketTimerItem->SetEndTimeAction([this] { OnMidnight(); });
}

// Called when a new day begins, and the player can take free tickets again. The server's new state arrives only
// some seconds later. The page doesn't wait for it, so that nobody pays for tickets in these seconds.
void ArenaFightPage::OnMidnight() {
  _main->arena_ticket_free_cnt = 0;  // how often the player has taken free tickets on the new day
  InitBuyTickets();
}

void ArenaFightPage::BuyTickets(ResourceType currency) {
  _clickBuyTickets(currency, WhileAlive(this, &ArenaFightPage::InitBuyTickets));
}
