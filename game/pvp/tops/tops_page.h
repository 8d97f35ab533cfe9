// The base class of all leaderboard pages. It has the parts that they share: tabs, podium, rows, a countdown, and a
// button for the list of rewards. If the player's place is far down, his row is also pinned below the list.
//
// When the page opens or the player selects a tab, the page runs the action that SetClickTop has set, which
// requests a leaderboard. The answer arrives in ShowTop, which calls DrawTop of the derived page. The rows then
// appear one after the other.
//
// To add a page, derive a class and override DrawTop. Its template uses `Prefabs/Tops/Page` and adds the tabs.
//
//   void KiteTopsPage::Init(const Ptr<MainPack>& main) {
//     if (ShowsValidTop()) return;
//     InitPage(main);
//     InitMenu(_topMenu, {TopType::week, TopType::season});
//   }
//
//   void KiteTopsPage::DrawTop(const Ptr<TopPack>& pack) {
//     _topMenu->SetMenu(pack->TopType());
//     ShowTimer(pack->GetExpTime());
//     ShowPlayers(pack, {.shownPlaces = 50, .rankedPlaces = 100});
//   }
#pragma once
#include "engine/template/template.h"
#include "game/pvp/tops/top_cache.h"
#include "game/pvp/tops/top_rows.h"
#include "game/ui/popups/popup_page.h"

class Button;
class ScrollView;
class TimerItem;
class TopGroupRowInfo;
class TopMenu;
class TopPlaceBlock;
struct MainPack;

class TopsPage : public PopupPage {
 public:
  using TopAction = std::function<void(TopType type, TopReceiver receiver)>;
  COMPONENT(TopsPage, PopupPage);

  // `action` must request the leaderboard `type`, and then pass it to `receiver`.
  void SetClickTop(TopAction action) { _clickTopAction = std::move(action); }
  void SetClickProfile(TopInfoAction action) { _clickProfileAction = std::move(action); }
  void SetClickClan(TopInfoAction action) { _clickClanAction = std::move(action); }
  void SetClickAward(std::function<void(TopType type)> action) { _clickAwardAction = std::move(action); }

  // Replaces the leaderboard on the page. With null, the page becomes empty.
  void ShowTop(const Ptr<TopPack>& pack);

  // Requests the leaderboard `_startTop`.
  void OnOpen() override;
  // Requests the leaderboard again if the page is empty, or if the day, week or season of its
  // leaderboard has ended.
  void OnRefresh() override;
  void update() override { DrawRows(rowsPerFrame); }

 protected:
  // Sets which part of a leaderboard the page lists. For example, a leaderboard ranks 100 players, and the page
  // lists the first 50. Then a player at place 70 finds his own row only below the list, where it is pinned. If he
  // isn't in the leaderboard at all, this row shows the place "100+".
  struct ListOptions {
    int shownPlaces = 0;       // how many places the page lists: 50
    int rankedPlaces = 0;      // how many places the leaderboard has: 100
    int ownRowPinnedFrom = 9;  // from this place on, the player's row is also pinned below the list
    // Returns the prize for a place in the leaderboard. If `prizeOf` is set, the row of the player or of his clan
    // also tells how many points are missing for the next better prize.
    std::function<uint64_t(int place)> prizeOf = nullptr;
    // The key of the text about the next better prize. The values in this text are the missing points, the place
    // that wins the prize, and the prize.
    Text goalKey = "Popup.Top.goal_label";
  };

  // Call this first in Init of a derived page. It removes all rows.
  void InitPage(const Ptr<MainPack>& main);
  // Returns true if the page shows a leaderboard whose day, week or season hasn't ended yet. Init of the derived
  // page must then return at once: it runs whenever a new state of the player arrives, and would empty the page
  // while he reads it.
  bool ShowsValidTop() const;
  // Empties the page. Called before a new leaderboard is shown, and if the request for it has failed. If
  // DrawTop of the derived page shows more than the entries, override this to hide that, too.
  virtual void Clear();
  // Override this to show a leaderboard: select its tab, set the countdown and the button for the rewards, and
  // call ShowPlayers or ShowClans.
  virtual void DrawTop(const Ptr<TopPack>& pack) = 0;

  // Sets the types of the tabs. With "main_menu" or "sub_menu" as `localizeMenuType`, the tabs get the names of
  // their types. Otherwise they keep the texts of the template.
  void InitMenu(const Ref<TopMenu>& menu, const List<TopType>& types, const Text& localizeMenuType = "");
  // Hides the countdown if `seconds` is 0.
  void ShowTimer(int64_t seconds);
  // Shows a description above the list.
  void ShowDescription(const Text& text);
  void ShowPlayers(const Ptr<TopPack>& pack, const ListOptions& options);
  void ShowClans(const Ptr<TopPack>& pack, const ListOptions& options);

  // Returns the player's place or that of his clan. Returns 0 if the leaderboard doesn't list them.
  int OwnPlace() const { return _ownPlace; }

  // Requests a leaderboard, and shows it when it arrives.
  void RequestTop(TopType type);

  FIELD(_startTop, TopType) = TopType::wins_day;
  FIELD(_topMenu, Ref<TopMenu>);
  FIELD(_subMenu, Ref<TopMenu>);
  FIELD(_headerText, Ref<Label>);
  FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_emptyText, Ref<SceneObject>);  // shown if there are no rows
  REQUIRED_FIELD(_awardsButton, Ref<Button>);
  FIELD(_ownPrize, Ref<TopGroupRowInfo>);  // shows the prize for the player's present place
  REQUIRED_FIELD(_timerItem, Ref<TimerItem>);
  REQUIRED_FIELD(_timerSwitch, Ref<SceneObject>);
  Ptr<MainPack> _main;
  Ptr<TopPack> _pack;  // the leaderboard on the page

 private:
  // A long list is created over several frames, so that no frame takes too long. Two rows in each frame are more
  // than anybody can scroll past.
  static constexpr int rowsPerFrame = 2;

  // The rows for players, or those for clans. A row is created when it is needed for the first time, and used again
  // for later leaderboards.
  struct Rows {
    TemplateOf<TopRow> prefab;              // for the rows in `items`
    TemplateOf<TopRow> myPrefab;            // for `ownRowInList`, which looks different
    Ref<TopRow> ownRowBelowList;            // a copy of `ownRowInList` that doesn't scroll
    const TopInfoAction* action = nullptr;  // runs when the player taps a row
    List<Ref<TopRow>> items;                // the rows of the other players or clans
    Ref<TopRow> ownRowInList;               // the row of the player or of his clan
  };

  void InitRows();
  void OpenRewards();
  void ChoosePodium(bool isForClans);
  size_t FillPodium(const TopPack& pack);
  size_t FillClanPodium(const TopPack& pack);
  void SetScrollMargin(bool state);  // leaves space below the list for the pinned row
  void ShowList(Rows& rows, const Ptr<TopData>& own, const ListOptions& options, size_t firstEntry);
  void SetOwn(const TopData& own, const ListOptions& options);
  void ShowPinnedRow(const TopData& own, const ListOptions& options);
  Text WayToBetterPrize(const TopData& own, const ListOptions& options) const;
  void DrawRows(int count);
  void DrawRow(const TopData& entry);
  Ref<TopRow> OwnRowInList();
  Ref<TopRow> NextRow();

  FIELD(_topPlaceBlock, Ref<TopPlaceBlock>);  // the podium for players
  FIELD(_clanPodium, Ref<SceneObject>);
  FIELD(_podiumClans, List<Ref<TopRow>>);  // the clans on `_clanPodium`, the first one first
  REQUIRED_FIELD(_board, Ref<SceneObject>);  // everything below the podium
  REQUIRED_FIELD(_scrollViewRect, Ref<ScrollView>);
  REQUIRED_FIELD(_rowContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_pinnedSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_playerPlaceRowinfo, Ref<TopRow>);
  REQUIRED_FIELD(_myTopClanRow, Ref<TopRow>);
  FIELD(_placeRowPrefab, TemplateOf<TopRow>);
  FIELD(_placeMyRowPrefab, TemplateOf<TopRow>);
  FIELD(_topClanRowPrefab, TemplateOf<TopRow>);
  FIELD(_myTopClanRowPrefab, TemplateOf<TopRow>);
  FIELD(_offsetMinScroll, float) = 130;  // the height of the pinned row
  FIELD(_boardTop, float) = 0;            // the distance of `_board` to the top of the page
  FIELD(_boardTopBelowClans, float) = 0;  // the same distance if the podium for clans is shown

  TopType _askedTop = TopType::none;  // the leaderboard that was requested last
  TopAction _clickTopAction;
  TopInfoAction _clickProfileAction, _clickClanAction;
  std::function<void(TopType)> _clickAwardAction;

  // The lists of players and of clans. update() adds rows to the visible one until it is complete.
  Rows _players, _clans;
  Rows* _rows = nullptr;                 // the rows that the page shows: `_players` or `_clans`
  Text _ownId;                           // the id of the player or of his clan
  int _ownPlace = 0;                     // 0: the leaderboard doesn't list him
  Text _ownGoal;                         // a text that says how many points he lacks for a better prize
  size_t _nextEntry = 0, _endEntry = 0;  // the entries that still have to be shown
  size_t _usedRows = 0;                  // how many of `_rows->items` are in use
  int _animatedRows = 0;                 // how many rows have appeared with an animation
};
