#include "game/pvp/arena/arena_result_popups.h"

#include "engine/core/language.h"
#include "engine/motion/changes.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/leagues_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/sound_manager.h"
#include "game/player/competition_data.h"
#include "game/pvp/arena/arena_server_data.h"
#include "game/pvp/arena/league_progress.h"
#include "game/ui/resources/charge_resource_pad.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(ArenaResultPopup);
DESCRIBE_COMPONENT(ArenaWinPopup);
DESCRIBE_COMPONENT(ArenaLosePopup);
DESCRIBE_COMPONENT(NewLeaguePopup);
DESCRIBE_COMPONENT(EndLeagueSeasonPopup);

namespace {
constexpr double secondsBetweenSteps = 1, kiteRiseSeconds = 0.5;
constexpr float countSeconds = 1;

Text Signed(int change) { return (change > 0 ? "+" : "") + std::to_string(change); }
}  // namespace

void ArenaResultPopup::SetClose() {
  show(_tapToContinue, true);
  _tapScreen->ClickDown([this] { Close(); });
}

// A rating that crosses into another step first runs to the border between the two.
Task<> ArenaResultPopup::Move(int rating, int change, int move) {
  auto isWanted = [&] { return isAlive() && move == _moves; };
  auto before = AppSettings::Leagues()->GetByRating(rating - change), now = AppSettings::Leagues()->GetByRating(rating);
  if (before != now) {
    int border = (change < 0 ? now : before)->rating_need;
    co_await MoveBar(border, change, change > 0);
    co_await realSeconds(secondsBetweenSteps);
    if (!isWanted()) co_return;
    change = rating - border;
  }
  co_await MoveBar(rating, change, false);
  if (isWanted()) SetClose();
}

Task<> ArenaResultPopup::MoveBar(int rating, int change, bool isOldProgress) {
  Command moved;
  _leagueProgress->Init(ArenaServerData::Own(), rating, change, isOldProgress, [moved] { moved.execute(); });
  co_await moved;
}

void ArenaWinPopup::Init(const Ptr<BattleStepPack>& battle) {
  SoundManager::PlaySound("Popup_win");
  if (battle) ShowRating(battle);
  else SetClose();
}

void ArenaWinPopup::ShowRating(const Ptr<BattleStepPack>& battle) {
  show(_boosterActiveSwitch, battle->rb_used);
  show(_boosterNotActiveSwitch, !battle->rb_used);
  setText(battle->rb_used ? _boosterAddRatinActiveText : _boosterAddRatinButtonText,
          Signed(AppSettings::Global()->arena_rating_booster_value));
  setClick(_buyBoosterbutton, this, [this, battle] {
    if (!_clickBuyBoosterAction) return;
    _clickBuyBoosterAction([screen = Ref(this), battle] {
      if (screen) screen->ShowRating(battle);
    });
  });
  setText(_addRatingText, Signed(std::max(battle->rating_add + battle->RatingAddBattleBuy, 0)));
  MoveRating(battle->rating, battle->RatingAddBattleBuy ? battle->RatingAddBattleBuy : battle->rating_add);
}

void ArenaLosePopup::Init(const Ptr<BattleStepPack>& battle) {
  if (battle) ShowRating(battle->rating_add, battle->rating);
  else SetClose();
}

void ArenaLosePopup::Init(const LastBattleLose& battle) { ShowRating(battle.rating_add, battle.rating); }

void ArenaLosePopup::ShowRating(int change, int rating) {
  SoundManager::PlaySound("Popup_lose");
  setText(_valorText, Signed(rating < 1 ? 0 : change));
  MoveRating(rating, change);
}

void NewLeaguePopup::Init(int league) {
  _squareButton->ClickDown([this] { Close(); });
  if (auto first = AppSettings::Leagues()->GetById(league)) ShowLeague(first->keyword, _leagueText, _leagueImage);
  scaleFrom(_leagueImage->object(), 0, kiteRiseSeconds).ease(Ease::back_out);
  SoundManager::PlaySound("Bonus_Reveal");
}

void EndLeagueSeasonPopup::Init(const Ptr<LastArenaSeason>& season) {
  NewLeaguePopup::Init(season->league);
  _seasonText->SetValue(season->season);
  _ratingResPad->Set(0);
  _ratingResPad->Change(static_cast<uint64_t>(std::max(season->rating, 0)), countSeconds);
  show(_startLeagueSwitcher, season->league >= GlobalSettingData::StartLeagueProgress);
  auto start = AppSettings::Leagues()->GetById(GlobalSettingData::StartLeagueProgress);
  if (!isShown(_startLeagueSwitcher) || !start) return;
  auto name = StringExtensions::AddColor(upperCase(LocalizeKey::GetLeagueName(start->keyword)), _startLeagueColor);
  setText(_startLeagueText, _startLeagueText->text() + " " + name);
}
