#include "game/pvp/duels/duels_result_popups.h"

#include "engine/core/language.h"
#include "engine/motion/animator.h"
#include "engine/ui/ref_helpers.h"
#include "game/clans/emblem/clan_emblem.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/sound_manager.h"
#include "game/player/main_pack.h"
#include "game/pvp/duels/duels_answers.h"
#include "game/pvp/duels/duels_clan_block.h"
#include "game/pvp/duels/duels_emblems_block.h"
#include "game/ui/resources/charge_resource_pad.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(DuelsResultPopup);
DESCRIBE_COMPONENT(DuelsFinishPopup);
DESCRIBE_COMPONENT(DuelsFinishVictoryPopup);
DESCRIBE_COMPONENT(DuelsFinishDefeatPopup);
DESCRIBE_COMPONENT(ScreenDuelsWinPopup);
DESCRIBE_COMPONENT(ScreenDuelsLostPopup);
DESCRIBE_COMPONENT(ScreenDuelsSeasonFinishPopup);
DESCRIBE_COMPONENT(ScreenDuelEmblemPopup);
DESCRIBE_COMPONENT(ScreenDuelTrophyPopup);

namespace {
constexpr double secondsBeforeScore = 1;
constexpr int usualLastPlace = 100;

Text Gain(int amount) { return amount < 1 ? "0" : "+" + std::to_string(amount); }

Ptr<Clan> BeforeLastVictory(const Ptr<Clan>& clan) {
  if (!clan) return nullptr;
  auto before = make<Clan>();
  before->name = clan->name;
  before->emblem = clan->emblem;
  before->emblem_exp = clan->emblem_exp;
  before->rating = clan->rating;
  before->last_stamp = clan->last_stamp;
  before->victories = std::max(clan->victories - 1, 0);
  before->Init(false);
  return before;
}

Text PlaceText(int place) {
  const auto& awards = AppSettings::Global()->duels_season_top_awards;
  return place > 0 ? std::to_string(place) : std::to_string(awards.empty() ? usualLastPlace : awards.back()->to) + "+";
}
}  // namespace

Task<> DuelsResultPopup::WaitForTap(Clock clock, std::function<void()> action) {
  show(_tapToContinue, false);
  _tapScreen->ClickDown({});
  if (clock == Clock::real) co_await realSeconds(_tapBlockTime);
  else co_await seconds(_tapBlockTime);
  if (!isAlive()) co_return;
  show(_tapToContinue, true);
  if (!action) action = [this] { Close(); };
  _tapScreen->ClickDown(action);
}

void DuelsFinishPopup::ShowActivity(const DuelFinishedData& data, const Ptr<MainPack>& main) {
  setText(_tokensActiveText, Gain(data.victories));
  setText(_ratingActiveText, Gain(data.victories));
  if (main && main->clan) _clanEmblem->InitClan(main->clan);
  _rating->Set(0);
}

void DuelsFinishPopup::CountRatingTo(int rating) {
  _rating->Change(static_cast<uint64_t>(std::max(rating, 0)), _tapBlockTime);
}

void DuelsFinishVictoryPopup::Init(const Ptr<DuelFinishedData>& data, const Ptr<MainPack>& main) {
  const auto& award = AppSettings::Global()->duels_end_activity_win;
  SoundManager::PlaySound("Popup_win");
  setText(_ratingVictoryText, Gain(award.rating));
  setText(_tokensVictoryText, Gain(award.tokens));
  ShowActivity(*data, main);
  CountRatingTo(award.rating);
  AllowTap(Clock::real, [this, rating = data->rating] {
    _animator->setTrigger("next");
    CountRatingTo(rating);
    AllowTap(Clock::real);
  });
}

void DuelsFinishDefeatPopup::Init(const Ptr<DuelFinishedData>& data, const Ptr<MainPack>& main) {
  SoundManager::PlaySound("Popup_lose");
  ShowActivity(*data, main);
  CountRatingTo(data->rating);
  AllowTap(Clock::real);
}

void ScreenDuelsWinPopup::Init(const Ptr<DuelsPack>& data) {
  _clanBlock->Init(BeforeLastVictory(data->my_clan), data->opp_clan);
  _clanBlock->ShowTimer(false);
  run(CountVictory(data));
  AllowTap(Clock::real);
}

Task<> ScreenDuelsWinPopup::CountVictory(Ptr<DuelsPack> data) {
  co_await realSeconds(secondsBeforeScore);
  if (!isAlive()) co_return;
  _clanBlock->Init(data->my_clan, data->opp_clan);
  SoundManager::PlaySound("Bonus_Reveal");
}

void ScreenDuelsLostPopup::Init(const Ptr<DuelsPack>& data) {
  _clanBlock->Init(data->my_clan, data->opp_clan);
  _clanBlock->ShowTimer(false);
  AllowTap(Clock::game);
}

void ScreenDuelsSeasonFinishPopup::Init(const Ptr<DuelSeasonFinishedData>& data) {
  _header->SetValue(data->season_id);
  setText(_season, std::to_string(data->season_id));
  setText(_rating, std::to_string(data->rating));
  _playerPlace->SetValue(PlaceText(data->place));
  AllowTap(Clock::game);
}

void ScreenDuelEmblemPopup::Init(const Ptr<DuelSeason>& data, DuelEmblemType type) {
  SoundManager::PlaySound("Bonus_Reveal");
  _header->SetValue(upperCase(LocalizeKey::GetDuelEmblemName(type)));
  _emblemItem->Init(data);
  AllowTap(Clock::real);
}
