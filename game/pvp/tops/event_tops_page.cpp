#include "game/pvp/tops/event_tops_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/localize_key.h"
#include "game/events/game_event_controller.h"
#include "game/player/main_pack.h"
#include "game/pvp/tops/top_menu.h"
#include "game/pvp/tops/top_place_block.h"
#include "game/pvp/tops/top_reward_popup.h"

DESCRIBE_COMPONENT(EventTopsPage);
DESCRIBE_COMPONENT(HuntTopsPage);
DESCRIBE_COMPONENT(MoonTopsPage);
DESCRIBE_COMPONENT(SpinTopsPage);

// Prepares the empty page. The leaderboard is requested later.
void EventTopsPage::Init(const Ptr<MainPack>& main) {
  if (ShowsValidTop()) return;  // keeps the leaderboard that the player is reading

  InitPage(main);
  setText(_headerText, LocalizeKey::GetTopHeader(GameEventController::TopsLimit()));
  show(_awardsButton, true);

  auto boards = GetBoards();
  _startTop = boards.day;  // OnOpen() requests this leaderboard
  InitMenu(_topMenu, {boards.day, boards.all});
  _topMenu->SetMenu(_startTop);
}

void EventTopsPage::Clear() {
  TopsPage::Clear();
  show(_podiumPrizes, false);
  show(_prizes, false);
  show(_leaderText, false);
}

// Shows the rewards of the first places on the podium.
void EventTopsPage::ShowPodiumPrizes() {
  const auto& awards = GameEventController::TopsAwards();
  int podiumPlaces = static_cast<int>(_podiumPrizes.size());
  for (int place = 1; place <= podiumPlaces; ++place) ShowRewardOf(place, awards, *_podiumPrizes[place - 1]);
}

// Lists the rewards of the places below the podium.
void EventTopsPage::FillPrizeList() {
  int podiumPlaces = static_cast<int>(_podiumPrizes.size());

  _prizes->RemoveAll();
  for (const auto& award : GameEventController::TopsAwards()) {
    bool isOnPodium = award->Place() <= podiumPlaces;
    if (!isOnPodium) _prizes->Create<TopGroupRowInfo>()->Init(*award);
  }
}

void EventTopsPage::DrawTop(const Ptr<TopPack>& pack) {
  auto boards = GetBoards();
  ShowTimer(pack->GetExpTime());
  ShowDescription(LocalizeKey::GetEventTopReview(pack->TopType(), boards.eventName));
  _topMenu->SetMenu(pack->TopType());

  // Only the leaderboard of the day brings rewards, not the one of the whole event.
  bool bringsRewards = pack->TopType() == boards.day;
  if (bringsRewards) {
    ShowPodiumPrizes();
    FillPrizeList();
  }

  // While all players have room on the podium, there is space below it. The rewards are listed there.
  bool areAllOnPodium = pack->list.size() <= TopPlaceBlock::Places;
  show(_prizes, bringsRewards && areAllOnPodium);

  int places = GameEventController::TopsLimit();  // the page lists all places that the leaderboard has
  ListOptions options{.shownPlaces = places, .rankedPlaces = places, .ownRowPinnedFrom = boards.ownRowPinnedFrom};
  if (bringsRewards) {
    options.prizeOf = [awards = GameEventController::TopsAwards()](int place) {
      return PrizeFor(place, awards, &EventTopsAwards::tal_pcs);
    };
    options.goalKey = boards.goalKey;
  }
  ShowPlayers(pack, options);

  if (areAllOnPodium) PraiseLeader(*pack);  // above the listed rewards
}

// Praises the player if he is in the first place. The praise replaces `_emptyText`, which tells others how to get
// there.
void EventTopsPage::PraiseLeader(const TopPack& pack) {
  auto own = pack.GetById(_main->profile->id);
  bool isLeader = own && own->Place == 1;
  if (!isLeader) return;

  show(_emptyText, false);
  show(_leaderText, true);
}

EventTopsPage::Boards MoonTopsPage::GetBoards() const { return {.eventName = GameEventController::Key()}; }

EventTopsPage::Boards SpinTopsPage::GetBoards() const {
  return {.day = TopType::spins_day,
          .all = TopType::spins_all,
          .eventName = nameOf(GameEventType::spin),
          .goalKey = "Popup.Top.pull_goal_label",
          .ownRowPinnedFrom = 11};
}
