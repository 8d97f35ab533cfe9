#include "game/pvp/duels/duels_clan_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/clans/emblem/clan_emblem.h"
#include "game/core/big_digit_format.h"
#include "game/core/call.h"
#include "game/pvp/duels/duels_answers.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/square_buttons.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(DuelsClanItem);
DESCRIBE_COMPONENT(DuelsClanBlock);

void DuelsClanItem::Init(const Ptr<Clan>& clan) {
  object().setActive(clan != nullptr);
  if (!clan) return;

  setText(_clanName, clan->name);
  _clanEmblem->InitClan(clan);
  setText(_rating, BigDigitFormat::Get(clan->rating));
}

// Shows both clans, their score, and which one is leading.
void DuelsClanBlock::Init(const Ptr<Clan>& allyClan, const Ptr<Clan>& enemyClan) {
  _allyOpponentItem->Init(allyClan);
  _enemyOpponentItem->Init(enemyClan);
  SetClick(*_allyClanButton, allyClan);
  SetClick(*_enemyClanButton, enemyClan);

  show(_searchSwitch, !enemyClan);
  show(_messageTimerText, false);
  if (allyClan && enemyClan) ShowScore(allyClan->victories, enemyClan->victories);

  auto lead = LeadOf(allyClan, enemyClan);
  show(_allyWinnerSwitch, lead == DuelLead::ally);
  show(_enemyWinnerSwitch, lead == DuelLead::enemy);
}

// Sets the button to open the popup about this clan. If `clan` is null, the button does nothing.
void DuelsClanBlock::SetClick(SquareButtons& button, const Ptr<Clan>& clan) {
  if (clan) button.ClickDown([this, id = clan->id] { CallIfSet(_clickClanAction, id); });
  else button.ClickDown({});
}

// Shows the victories of both clans as numbers and as a bar.
void DuelsClanBlock::ShowScore(int allyWins, int enemyWins) {
  setText(_allyWins, std::to_string(allyWins));
  setText(_enemyWins, std::to_string(enemyWins));

  // The bar has a part for each clan. The size of a part is the clan's share of all victories. Before the first
  // victory, both parts have the same size.
  auto allyShare = static_cast<uint64_t>(std::max(allyWins, 0));
  auto enemyShare = static_cast<uint64_t>(std::max(enemyWins, 0));
  if (allyShare + enemyShare == 0) {
    allyShare = 1;
    enemyShare = 1;
  }
  _progressBar->Init(/*maxValue=*/allyShare + enemyShare);
  _progressBar->SetValue(allyShare);
}

void DuelsClanBlock::SetTimer(int expTime, const Text& text) {
  show(_timerItem, true);
  _timerItem->Init(expTime);
  if (!text.empty()) setText(_timerText, text);
}

void DuelsClanBlock::SetWaitMessage(const Text& text) {
  show(_timerItem, false);
  show(_messageTimerText, true);
  setText(_messageTimerText, text);
}

void DuelsClanBlock::ShowTimer(bool state) { show(_timerSwitch, state); }
