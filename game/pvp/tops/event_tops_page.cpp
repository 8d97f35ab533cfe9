#include "game/pvp/tops/event_tops_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/events/game_event_controller.h"
#include "game/player/main_pack.h"
#include "game/pvp/tops/top_menu.h"
#include "game/pvp/tops/top_place_block.h"
#include "game/pvp/tops/top_reward_popup.h"

DESCRIBE_COMPONENT(EventTopsPage);
DESCRIBE_COMPONENT(HuntTopsPage);
DESCRIBE_COMPONENT(MoonTopsPage);
DESCRIBE_COMPONENT(SpinTopsPage);

// Prepares the page with the rewards of the event. The leaderboard is requested later.
void EventTopsPage::Init(const Ptr<MainPack>& main) {
  if (ShowsValidTop()) return;  // keeps the leaderboard that the player is reading

  InitPage(main);
  setText(_headerText, LocalizeKey::GetTopHeader(GameEventController::TopsLimit()));
  show(_awardsButton, true);

  auto boards = GetBoards();
  _startTop = boards.day;  // OnOpen() requests this leaderboard
  InitMenu(_topMenu, {boards.day, boards.all});
  _topMenu->SetMenu(_startTop);

  _prizes->RemoveAll();
  for (const auto& award : GameEventController::TopsAwards()) AddRewardRow(*_prizes).Init(*award);
  _prizesText->SetValue(GameEventController::TopsAwards().size());
}

void EventTopsPage::DrawTop(const Ptr<TopPack>& pack) {
  auto boards = GetBoards();
  ShowTimer(pack->GetExpTime());
  ShowReview(LocalizeKey::GetEventTopReview(pack->TopType(), boards.reviewKey));
  _topMenu->SetMenu(pack->TopType());

  // The first players are on the podium and not in the list. If there are no others, the list of rewards is shown
  // instead.
  bool isListEmpty = pack->list.size() <= TopPlaceBlock::Places;
  show(_prizes, isListEmpty);

  int places = GameEventController::TopsLimit();
  ShowPlayers(pack, {.shownPlaces = places, .rankedPlaces = places, .pinnedFrom = boards.pinnedFrom});

  // Above the list stands what the first place wins.
  if (!isListEmpty && _ownPrize) ShowRewardOf(/*place=*/1, GameEventController::TopsAwards(), *_ownPrize);

  // Marks the reward for the player's place, if he has one.
  auto own = pack->GetById(_main->profile->id);
  int ownPlace = own ? own->Place : 0;
  for (const auto& reward : _prizes->object().all<TopGroupRowInfo>()) reward->ShowOwn(ownPlace);

  // Below the rewards stands how to climb, or a praise for the first player.
  bool isLeader = isListEmpty && ownPlace == 1;
  show(_leaderText, isLeader);
  if (isLeader) show(_emptyText, false);
}

EventTopsPage::Boards MoonTopsPage::GetBoards() const { return {.reviewKey = GameEventController::Key()}; }

EventTopsPage::Boards SpinTopsPage::GetBoards() const {
  return {
      .day = TopType::spins_day, .all = TopType::spins_all, .reviewKey = nameOf(GameEventType::spin), .pinnedFrom = 11};
}
