#include "game/pvp/tops/top_winner_popup.h"

#include "engine/motion/animator.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/character.h"
#include "game/board/fighters/player_spawner.h"
#include "game/clans/emblem/clan_emblem.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/sound_manager.h"
#include "game/core/string_extensions.h"
#include "game/player/clan.h"
#include "game/player/main_server_data.h"
#include "game/pvp/tops/top_rows.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/slots/resource_slot.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(ArenaWinnerScreen);
DESCRIBE(ClanWinnerScreen::PlaceObject);
DESCRIBE_COMPONENT(ClanWinnerScreen);
DESCRIBE_COMPONENT(MainWinnerScreen);
DESCRIBE_COMPONENT(TopWinnerPopup);

namespace {
constexpr double secondsBeforeCheering = 1;

Text WinnerText(const TopWin& win) {
  return LocalizeKey::GetPlace(win.place) + LocalizeKey::GetTopWinnerLabel(win.keyword);
}

// When a clan has enough prestige marks, it pays them for an emblem at once. Returns whether this has just
// happened. `won` is how many marks the clan has just won. Example: an emblem costs 15 marks. A clan with 10 marks
// wins 8, pays 15, and has 3 left.
bool HasPaidForEmblem(const Clan& clan, uint64_t won) {
  bool hasFewerThanWon = clan.prestige_marks < won;  // only possible after a payment
  return clan.HasEmblem() && hasFewerThanWon;
}

using enum TopType;

// The leaderboards for which there is a screen that congratulates the player. "boxop" stands for opened boxes.
constexpr TopType playerTops[] = {
    wins_day,         stars_day,         arena_week,        hunt_trophy_day,      hunt_tokens_day,
    moon_boxop_day,   hunt_boxop_day,    spin_spins_day,    mothership_boxop_day, deep_mine_boxop_day,
    zombie_boxop_day, volcano_boxop_day, bandits_boxop_day, tower_stones_week,    tower_lvl_week};
// The leaderboards for which there is a screen that congratulates the player's clan.
constexpr TopType clanTops[] = {tokens_week, arenawins_week, clan_stones_week};

// Shows the rewards for a place. The player receives them after this popup.
void ShowAwards(SlotContainer& container, const TopWin& win) {
  for (const auto& award : win.GetAwards())
    container.Create(award->AwardType, StringExtensions::ToUlong(award->value, 0));
}

// Returns the value for this place: one of the first three, or `other` for all places after the third.
template <class T>
const T& ByPlace(int place, const T& first, const T& second, const T& third, const T& other) {
  switch (place) {
    case 1: return first;
    case 2: return second;
    case 3: return third;
    default: return other;
  }
}
}  // namespace

// Shows the player's place and its rewards. In spite of its name, the screen is for all leaderboards in
// `playerTops`.
void ArenaWinnerScreen::Init(const TopWin& win, std::function<void()> closeAction) {
  _squareButton->ClickDown(std::move(closeAction));
  setText(_placeText, std::to_string(win.place));

  bool isArena = win.TopType() == TopType::arena_week;
  setText(_awardTopReviewText, isArena ? LocalizeKey::GetTopArenaWinnerLabel(win.place) : WinnerText(win));
  if (_awardContainer) ShowAwards(*_awardContainer, win);
  SetCharacter();
}

void ArenaWinnerScreen::SetCharacter() {
  _character = makeObject<Character>();
  _spawner->Init(_character, *MainServerData::Own(), [this] { start(Cheer()); });
}

Task<> ArenaWinnerScreen::Cheer() {
  co_await seconds(secondsBeforeCheering);
  if (_character->animator) _character->animator->setFlag("victory", true);
}

void ClanWinnerScreen::PlaceObject::Init(const TopWin& win) const {
  setText(_placeText, std::to_string(win.place));
  show(_switches, true);
}

void ClanWinnerScreen::PlaceObject::DeInit() const { show(_switches, false); }

// Shows the place of the clan, with the decoration for this place.
void ClanWinnerScreen::Init(const TopWin& win, std::function<void()> closeAction) {
  _squareButton->ClickDown(std::move(closeAction));
  setText(_placeText, WinnerText(win));
  setText(_reviewText, LocalizeKey::GetClanTopReview(win.TopType()));
  setText(_ribbonsText, fmt::format("+{}", PrestigeMarksFor(win.place, win.TopType())));

  _goldPlace.DeInit();
  _silverPlace.DeInit();
  _bronzePlace.DeInit();
  _commonPlace.DeInit();
  ByPlace(win.place, _goldPlace, _silverPlace, _bronzePlace, _commonPlace).Init(win);
  ShowClan(win);
}

void ClanWinnerScreen::ShowClan(const TopWin& win) {
  const auto& clan = MainServerData::Own()->clan;
  if (!clan) return;  // the player has left it since

  _clanEmblem->InitClan(clan);
  setText(_clanName, clan->name);
  ShowProgressToEmblem(*clan, PrestigeMarksFor(win.place, win.TopType()));
}

// Shows how many prestige marks the clan has for its next emblem. `won` is how many marks it has just won.
void ClanWinnerScreen::ShowProgressToEmblem(const Clan& clan, uint64_t won) {
  auto neededMarks = static_cast<uint64_t>(AppSettings::Global()->clans_prestige_marks_limit);

  // If the new marks have just brought an emblem, the clan has already paid for it. The bar is still full then, so
  // that the player sees what the clan has reached.
  bool hasNewEmblem = HasPaidForEmblem(clan, won);

  _ribbonsBar->Init(neededMarks);
  _ribbonsBar->SetValue(hasNewEmblem ? neededMarks : clan.prestige_marks);

  Text key = hasNewEmblem ? "Popup.TopWinner.ribbons_full_label" : "Popup.TopWinner.ribbons_use_label";
  setText(_ribbonsUseText, JsonLocalization::Localize(key));
}

void MainWinnerScreen::Init(const Ptr<TopWin>& win, std::function<void()> closeAction) {
  _squareButton->ClickDown(std::move(closeAction));
  if (!win) return;

  setText(_placeText, LocalizeKey::GetPlace(win->place));
  setText(_typeWinnerText, LocalizeKey::GetTopWinnerLabel(win->keyword));
  show(_starSwitch, win->TopType() == TopType::stars_day);
  show(_winSwitch, win->TopType() == TopType::wins_day);
  _starResourcePad->Init(ResourceType::star, win->stars);
}

template <class Screen>
void TopWinnerPopup::ShowScreen(const TemplateOf<Screen>& prefab, const TopWin& win) {
  auto screen = prefab.instantiate(object());
  if (!screen) return Close();

  SoundManager::PlaySound("Popup_win");
  screen->Init(win, [this] { Close(); });
}

// Shows the screen for a player's or a clan's place. The popup closes if there is no screen for this leaderboard.
void TopWinnerPopup::Init(const Ptr<TopWin>& win) {
  bool isPlayerTop = std::ranges::count(playerTops, win->TopType()) > 0;
  bool isClanTop = std::ranges::count(clanTops, win->TopType()) > 0;

  if (isPlayerTop) {
    const auto& prefab =
        ByPlace(win->place, _firstPlacePrefab, _secondPlacePrefab, _thirdPlacePrefab, _otherPlacePrefab);
    ShowScreen(prefab, *win);
  } else if (isClanTop) {
    ShowScreen(_clanScreenPrefab, *win);
  } else {
    Close();
  }
}
