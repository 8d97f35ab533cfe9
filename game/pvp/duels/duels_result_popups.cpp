#include "game/pvp/duels/duels_result_popups.h"

#include "engine/core/language.h"
#include "engine/motion/animator.h"
#include "engine/ui/ref_helpers.h"
#include "game/clans/emblem/clan_emblem.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/sound_manager.h"
#include "game/player/main_pack.h"
#include "game/pvp/duels/duels_answers.h"
#include "game/pvp/duels/duels_clan_block.h"
#include "game/pvp/duels/duels_emblem.h"
#include "game/pvp/duels/duels_emblems_block.h"
#include "game/pvp/tops/top_reward_popup.h"
#include "game/ui/resources/charge_resource_pad.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(DuelsResultPopup);
DESCRIBE_COMPONENT(DuelsFinishPopup);
DESCRIBE_COMPONENT(DuelsFinishVictoryPopup);
DESCRIBE_COMPONENT(DuelsFinishDefeatPopup);
DESCRIBE_COMPONENT(DuelsBattleResultPopup);
DESCRIBE_COMPONENT(ScreenDuelsWinPopup);
DESCRIBE_COMPONENT(ScreenDuelsLostPopup);
DESCRIBE_COMPONENT(ScreenDuelsSeasonFinishPopup);
DESCRIBE_COMPONENT(ScreenDuelEmblemPopup);
DESCRIBE_COMPONENT(ScreenDuelTrophyPopup);

namespace {
constexpr double secondsBeforeNewScore = 1;
constexpr int defaultLastPlace = 100;

// Returns "+5", or "0" if there is no gain.
Text Gain(int amount) { return amount < 1 ? "0" : "+" + std::to_string(amount); }

// Returns a copy of the clan with one victory less. After a won battle, the popup begins with this old score, so
// that the player sees how it rises.
Ptr<Clan> BeforeLastVictory(const Ptr<Clan>& clan) {
  if (!clan) return nullptr;

  auto copy = make<Clan>();  // only with the fields that DuelsClanBlock shows
  copy->name = clan->name;
  copy->emblem = clan->emblem;
  copy->emblem_exp = clan->emblem_exp;
  copy->rating = clan->rating;
  copy->last_stamp = clan->last_stamp;  // the time of the last victory; if both clans have won as often, it decides
  copy->victories = std::max(clan->victories - 1, 0);
  copy->Init(/*isMy=*/false);  // reads the emblem
  return copy;
}

// Returns the place as a text, for example "7". If the clan has no place, returns "100+", because it is behind
// all places with a reward.
Text PlaceText(int place) {
  if (place > 0) return std::to_string(place);

  const auto& awards = AppSettings::Global()->duels_season_top_awards;
  int lastPlace = awards.empty() ? defaultLastPlace : awards.back()->to;
  return std::to_string(lastPlace) + "+";
}

Text FinalScoreText() { return JsonLocalization::Localize("Popup.Duels.final_score_label"); }

// Returns a text that says which clan has won the duel.
Text OutcomeText(DuelLead lead) {
  switch (lead) {
    case DuelLead::ally: return JsonLocalization::Localize("Popup.Duels.clan_won_label");
    case DuelLead::enemy: return JsonLocalization::Localize("Popup.Duels.clan_lost_label");
    default: return FinalScoreText();  // neither clan has won
  }
}
}  // namespace

// Lets a tap run `action`, but ignores taps in the first `_tapBlockTime` seconds.
Task<> DuelsResultPopup::AllowTapAfterWait(Clock clock, std::function<void()> action) {
  show(_tapToContinue, false);
  _tapScreen->ClickDown({});  // a tap does nothing until the wait is over

  if (clock == Clock::real) co_await realSeconds(_tapBlockTime);
  else co_await seconds(_tapBlockTime);
  if (!isAlive()) co_return;

  show(_tapToContinue, true);
  _tapScreen->ClickDown(action);
}

void DuelsFinishPopup::ShowWonBattles(const DuelFinishedData& data, const Ptr<MainPack>& main) {
  // Each won battle brings one clan token and one point of rating.
  setText(_tokensActiveText, Gain(data.victories));
  setText(_ratingActiveText, Gain(data.victories));
  _winsText->SetValue(data.victories);
  _rating->Set(0);  // CountRatingTo() counts up from there
  if (!main || !main->clan) return;

  _clanEmblem->InitClan(main->clan);
  setText(_clanName, main->clan->name);
}

void DuelsFinishPopup::CountRatingTo(int rating) {
  _rating->Change(static_cast<uint64_t>(std::max(rating, 0)), _tapBlockTime);
}

// Shows the first part of the popup: the reward for the victory.
void DuelsFinishVictoryPopup::Init(const Ptr<DuelFinishedData>& data, const Ptr<MainPack>& main) {
  SoundManager::PlaySound("Popup_win");

  const auto& award = AppSettings::Global()->duels_end_activity_win;
  setText(_ratingVictoryText, Gain(award.rating));
  setText(_tokensVictoryText, Gain(award.tokens));
  ShowWonBattles(*data, main);
  CountRatingTo(award.rating);
  _tokens->Set(0);
  CountTokensTo(award.tokens);

  // The server sends the total of the rating, but not that of the tokens.
  int totalRating = data->rating;
  int tokensForBattles = std::max(data->victories, 0);  // one for each won battle
  int totalTokens = award.tokens + tokensForBattles;
  ContinueByTap([=, this] { ShowBattleRewards(totalRating, totalTokens); });
}

// Shows the second part of the popup: the reward for the won battles. Called when the player has tapped the first
// part.
void DuelsFinishVictoryPopup::ShowBattleRewards(int totalRating, int totalTokens) {
  _animator->setTrigger("next");
  CountRatingTo(totalRating);
  CountTokensTo(totalTokens);
  CloseByTap();
}

void DuelsFinishVictoryPopup::CountTokensTo(int tokens) {
  _tokens->Change(static_cast<uint64_t>(std::max(tokens, 0)), _tapBlockTime);
}

void DuelsFinishDefeatPopup::Init(const Ptr<DuelFinishedData>& data, const Ptr<MainPack>& main) {
  SoundManager::PlaySound("Popup_lose");
  ShowWonBattles(*data, main);
  CountRatingTo(data->rating);
  CloseByTap();
}

// Shows the score of the duel, and how many battles the player can still fight.
void DuelsBattleResultPopup::ShowDuel(const DuelsPack& data) {
  _clanBlock->Init(data.my_clan, data.opp_clan);
  _clanBlock->ShowTimer(false);

  bool isRunning = data.Status() == DuelStatus::run;  // the duel may have ended during the battle
  DuelLead lead = LeadOf(data.my_clan, data.opp_clan);

  // Only the screen for a won battle has the objects `_triumph` and `_duelLost`. It celebrates the victory, unless
  // the player's clan has lost the duel all the same.
  bool hasClanLost = !isRunning && lead == DuelLead::enemy;
  show(_triumph, !hasClanLost);
  show(_duelLost, hasClanLost);

  // While the duel is running, the template's text stays above the score: "The duel so far". Afterwards, this text says
  // which clan has won, unless the title already says that the duel is lost.
  bool isToldByTitle = hasClanLost && !_duelLost.empty();
  if (!isRunning) setText(_scoreText, isToldByTitle ? FinalScoreText() : OutcomeText(lead));

  _prizeText->SetValue(AppSettings::Global()->duels_end_activity_win.tokens);
  bool showsBattlesLeft = isRunning && data.attack_data;
  show(_attacksLeftSwitch, showsBattlesLeft);
  if (showsBattlesLeft) _attacksLeftText->SetValue(data.attack_data->Left());  // may be 0
}

void ScreenDuelsWinPopup::Init(const Ptr<DuelsPack>& data) {
  ShowDuel(*data);
  _clanBlock->Init(BeforeLastVictory(data->my_clan), data->opp_clan);
  run(CountVictory(data));
  CloseByTap();
}

Task<> ScreenDuelsWinPopup::CountVictory(Ptr<DuelsPack> data) {
  co_await realSeconds(secondsBeforeNewScore);
  if (!isAlive()) co_return;

  _clanBlock->Init(data->my_clan, data->opp_clan);
  SoundManager::PlaySound("Bonus_Reveal");
}

void ScreenDuelsLostPopup::Init(const Ptr<DuelsPack>& data) {
  ShowDuel(*data);
  CloseByTap(Clock::game);
}

void ScreenDuelsSeasonFinishPopup::Init(const Ptr<DuelSeasonFinishedData>& data) {
  _header->SetValue(data->season_id);
  setText(_season, std::to_string(data->season_id));
  setText(_rating, std::to_string(data->rating));
  _playerPlace->SetValue(PlaceText(data->place));

  auto award = DuelsAwardOfPlace(data->place);
  show(_reward, award != nullptr);
  show(_noRewardSwitch, !award);
  if (award) _reward->Init(*award, data->season_id);
  CloseByTap(Clock::game);
}

void ScreenDuelEmblemPopup::Init(const Ptr<DuelSeason>& data, DuelEmblemType type) {
  SoundManager::PlaySound("Bonus_Reveal");
  _header->SetValue(upperCase(LocalizeKey::GetDuelEmblemName(type)));
  _emblemItem->Init(data);
  setText(_placeText, JsonLocalization::Localize("Popup.Duels.emblem_place_label", {data->place, data->season_id}));
  CloseByTap();
}
