#include "game/pvp/arena/arena_result_popups.h"

#include "engine/core/language.h"
#include "engine/motion/changes.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/leagues_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/sound_manager.h"
#include "game/core/while_alive.h"
#include "game/player/competition_data.h"
#include "game/pvp/arena/arena_server_data.h"
#include "game/pvp/arena/league_progress.h"
#include "game/ui/resources/charge_resource_pad.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(ArenaResultPopup);
DESCRIBE_COMPONENT(ArenaWinPopup);
DESCRIBE_COMPONENT(ArenaLosePopup);
DESCRIBE_COMPONENT(NewLeaguePopup);
DESCRIBE_COMPONENT(EndLeagueSeasonPopup);

namespace {
constexpr double secondsBetweenSteps = 1;  // a pause in which the player sees that a step is complete
constexpr double iconGrowSeconds = 0.5;
constexpr float countSeconds = 1;

// Returns the change with its sign: "+5", "0" or "-5".
Text Signed(int change) { return (change > 0 ? "+" : "") + std::to_string(change); }

// The leagues consist of steps. Each step begins at a certain rating. If a step begins between the two ratings,
// returns the rating at which it begins.
std::optional<int> BorderBetween(int oldRating, int newRating) {
  // GetByRating() returns the next step above a rating.
  auto stepAboveOld = AppSettings::Leagues()->GetByRating(oldRating);
  auto stepAboveNew = AppSettings::Leagues()->GetByRating(newRating);
  if (stepAboveOld == stepAboveNew) return {};

  bool hasRisen = newRating > oldRating;
  auto stepBetween = hasRisen ? stepAboveOld : stepAboveNew;
  return stepBetween->rating_need;
}

// Returns the step with which this league begins, or null if there is no such league. The step also contains the
// name of the league.
Ptr<LeagueData> FirstStepOf(int league) { return AppSettings::Leagues()->GetById(league); }

// Returns the step of the leagues that a player with this rating would reach by a rating booster, or null.
Ptr<LeagueData> StepReachedByBooster(int rating) {
  // GetByRating() returns the next step above a rating. If there is none, it returns the last step.
  auto nextStep = AppSettings::Leagues()->GetByRating(rating);
  if (!nextStep) return nullptr;

  bool hasReachedLastStep = rating >= nextStep->rating_need;
  if (hasReachedLastStep) return nullptr;

  int ratingWithBooster = rating + AppSettings::Global()->arena_rating_booster_value;
  bool isWithinReach = ratingWithBooster >= nextStep->rating_need;
  return isWithinReach ? nextStep : nullptr;
}
}  // namespace

void ArenaResultPopup::SetClose() {
  show(_tapToContinue, true);
  _tapScreen->ClickDown([this] { Close(); });
}

void ArenaResultPopup::MoveRating(int rating, int change) {
  ++_lastAnimation;
  run(AnimateRating(/*oldRating=*/rating - change, rating, _lastAnimation));
}

// Moves the rating bar to the new rating, and then lets the player close the popup. The bar shows only one step of
// the leagues at a time. Example: the next step begins at 100, and the rating changes from 95 to 110. The bar moves
// from 95 to 100, pauses, shows the next step, and moves from 100 to 110. One battle never changes the rating by
// more than a step.
Task<> ArenaResultPopup::AnimateRating(int oldRating, int newRating, int animation) {
  auto isStillWanted = [&] { return isAlive() && animation == _lastAnimation; };
  int start = oldRating;

  auto border = BorderBetween(oldRating, newRating);
  if (border) {
    bool hasFinishedStep = newRating > oldRating;
    co_await MoveBar(oldRating, *border, hasFinishedStep);
    co_await realSeconds(secondsBetweenSteps);
    if (!isStillWanted()) co_return;

    start = *border;
  }

  co_await MoveBar(start, newRating);
  if (isStillWanted()) SetClose();
}

// Moves the bar within one step of the leagues, and waits until it has stopped. If `to` is the border between two
// steps, the bar usually shows the beginning of the higher step, and is empty. With `showsFinishedStep`, it shows
// the end of the lower step, and is full.
Task<> ArenaResultPopup::MoveBar(int from, int to, bool showsFinishedStep) {
  Command arrived;
  int change = to - from;
  _leagueProgress->Init(ArenaServerData::Own(), to, change, showsFinishedStep, [arrived] { arrived.execute(); });
  co_await arrived;
}

void ArenaWinPopup::Init(const Ptr<BattleStepPack>& battle) {
  SoundManager::PlaySound("Popup_win");
  if (battle) ShowRating(battle);
  else SetClose();
}

// Shows the new rating. Called again if the player buys a rating booster here, which adds rating for the battle
// that he has just won.
void ArenaWinPopup::ShowRating(const Ptr<BattleStepPack>& battle) {
  ShowBooster(battle);
  setText(_valorMarksText, Signed(AppSettings::Global()->pvp_battle_valor_marks_win));

  int battleGain = battle->rating_add;           // never below 0 after a victory
  int boosterGain = battle->RatingAddBattleBuy;  // 0 if the player hasn't bought a booster here
  setText(_addRatingText, Signed(std::max(battleGain + boosterGain, 0)));

  // When the popup opens, the bar moves by the gain from the battle. If the player buys a booster afterwards, the
  // bar moves again, but only by the booster's gain.
  bool hasBoughtBooster = boosterGain != 0;
  int latestGain = hasBoughtBooster ? boosterGain : battleGain;
  MoveRating(battle->rating, latestGain);
}

// Shows that a rating booster was used in the battle, or a button to buy one.
void ArenaWinPopup::ShowBooster(const Ptr<BattleStepPack>& battle) {
  Text boosterRating = Signed(AppSettings::Global()->arena_rating_booster_value);
  show(_boosterActiveSwitch, battle->rb_used);
  show(_boosterNotActiveSwitch, !battle->rb_used);
  setText(battle->rb_used ? _boosterAddRatinActiveText : _boosterAddRatinButtonText, boosterRating);
  setClick(_buyBoosterbutton, this, [this, battle] { BuyBooster(battle); });
  ShowBoosterBenefit(battle->rating);
  if (_boosterPricePad)
    _boosterPricePad->Init(ResourceType::ruby, AppSettings::Global()->arena_rating_booster_buy_price);
}

// Says what a booster would bring, if it would lift the player to a new step of the leagues. Otherwise, the general
// text of the template stays.
void ArenaWinPopup::ShowBoosterBenefit(int rating) {
  auto step = StepReachedByBooster(rating);
  if (!step) return;

  const auto& arena = ArenaServerData::Own();
  bool hasAwardAlready = arena && arena->IsCollected(step->id);
  if (hasAwardAlready) return;

  Text key = step->IsNewLeague() ? "booster_league_label" : "booster_prize_label";
  setText(_boosterOfferText, JsonLocalization::Localize("Popup.Arena." + key));
}

void ArenaWinPopup::BuyBooster(const Ptr<BattleStepPack>& battle) {
  if (!_clickBuyBoosterAction) return;

  // The callback holds a weak reference, because the player may close the popup before the purchase is complete.
  _clickBuyBoosterAction([popup = Ref(this), battle] {
    if (popup) popup->ShowRating(battle);  // the purchase has added the booster's gain to `battle`
  });
}

void ArenaLosePopup::Init(const Ptr<BattleStepPack>& battle) {
  if (battle) ShowRating(battle->rating_add, battle->rating);
  else SetClose();
}

void ArenaLosePopup::Init(const LastBattleLose& battle) { ShowRating(battle.rating_add, battle.rating); }

void ArenaLosePopup::ShowRating(int change, int rating) {
  SoundManager::PlaySound("Popup_lose");
  setText(_valorText, rating < 1 ? "0" : Signed(change));
  MoveRating(rating, change);
}

void NewLeaguePopup::Init(int league) {
  _squareButton->ClickDown([this] { Close(); });  // covers the whole screen

  auto firstStep = FirstStepOf(league);  // contains the key of the league's name and icon
  if (firstStep) ShowLeague(firstStep->keyword, _leagueText, _leagueImage);

  if (_prizeContainer) ShowPrizes(league);

  scaleFrom(_leagueImage->object(), 0, iconGrowSeconds).ease(Ease::back_out);
  SoundManager::PlaySound("Bonus_Reveal");
}

// Shows the awards that the player can still win in this league, and the rating that reaches the last of them. He
// has already won the award of the first step, because the league begins there.
void NewLeaguePopup::ShowPrizes(int league) {
  Ptr<LeagueData> lastStep;
  for (const auto& step : AppSettings::Leagues()->items) {
    if (step->IdLeague != league) continue;

    bool isWonAlready = step->IsNewLeague();
    if (!isWonAlready) AddLeagueAward(*_prizeContainer, *step, ArenaServerData::Own());
    lastStep = step;
  }
  if (lastStep && _prizesText) _prizesText->SetValue(lastStep->rating_need);
}

// Shows the result of the season, and the league in which the player begins the next one.
void EndLeagueSeasonPopup::Init(const Ptr<LastArenaSeason>& season) {
  NewLeaguePopup::Init(season->league);
  _seasonText->SetValue(season->season);
  _ratingResPad->Set(0);
  _ratingResPad->Change(static_cast<uint64_t>(std::max(season->rating, 0)), countSeconds);

  show(_ticketSwitch, season->tickets > 0);
  setText(_ticketText, "+" + std::to_string(season->tickets));

  // Players who have reached the league StartLeagueProgress begin the next season in it. All others begin in the
  // lowest league, which the popup doesn't show.
  bool hasStartLeague = season->league >= GlobalSettingData::StartLeagueProgress;
  show(_startLeagueSwitcher, hasStartLeague);
  if (hasStartLeague) ShowStartLeague();
}

void EndLeagueSeasonPopup::ShowStartLeague() {
  auto firstStep = FirstStepOf(GlobalSettingData::StartLeagueProgress);
  if (!firstStep) return;

  // The label contains the beginning of the sentence already, so the league's name is added at its end.
  Text name = upperCase(LocalizeKey::GetLeagueName(firstStep->keyword));
  Text colouredName = StringExtensions::AddColor(name, _startLeagueColor);
  setText(_startLeagueText, _startLeagueText->text() + " " + colouredName);
}
