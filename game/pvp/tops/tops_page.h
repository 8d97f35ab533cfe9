// What all pages of leaderboards share: tabs, podium, rows, the own row pinned below them, the countdown, the way to
// the rewards. A mode derives its page, stands it on `Prefabs/Tops/Page`, adds its tabs there and says in ShowTop what
// each board shows.
#pragma once
#include "engine/template/template.h"
#include "game/pvp/tops/top_cache.h"
#include "game/pvp/tops/top_rows.h"
#include "game/ui/popups/popup_page.h"

class Button;
class ScrollView;
class TimerItem;
class TopMenu;
class TopPlaceBlock;
struct MainPack;

class TopsPage : public PopupPage {
 public:
  using TopAction = std::function<void(TopType, TopReceiver)>;
  COMPONENT(TopsPage, PopupPage);

  void SetClickTop(TopAction action) { _clickTopAction = std::move(action); }
  void SetClickProfile(TopInfoAction action) { _clickProfileAction = std::move(action); }
  void SetClickClan(TopInfoAction action) { _clickClanAction = std::move(action); }
  void SetClickAward(std::function<void(TopType)> action) { _clickAwardAction = std::move(action); }

  // Takes the last board away, and shows this one if there is one.
  void ShowTop(const Ptr<TopPack>& pack);
  void SetScrollMargin(bool state);

  void OnOpen() override;                        // asks for `_startTop`
  void OnRefresh() override;                     // asks again when the board is yesterday's, or gone
  void update() override { DrawRows(rowsInAFrame); }

 protected:
  struct Extent {
    int rows = 0;                                // entries beyond so many aren't shown
    int limit = 0;                               // the place of one who isn't listed; from here on it reads "100+"
    int pinnedFrom = 9;                          // from this place on the own row also stands below the list
  };

  void InitPage(const Ptr<MainPack>& main);
  // He is reading a board of today: when the state comes anew, the page stays as it is.
  bool IsRead() const;
  // Marks the tabs, starts the countdown, shows the way to the rewards where there are any, and calls ShowPlayers or
  // ShowClans.
  virtual void DrawTop(const Ptr<TopPack>& pack) = 0;

  void Ask(TopType type);
  TopReceiver Receiver();                        // ShowTop, as long as the page is there
  void InitMenu(const Ref<TopMenu>& menu, const List<TopType>& types, const Text& localizeMenuType = "");
  void ShowTimer(int64_t seconds);               // hidden without any
  void ShowReview(const Text& text);
  void ShowPlayers(const Ptr<TopPack>& pack, Extent extent);
  void ShowClans(const Ptr<TopPack>& pack, Extent extent);

  FIELD(_startTop, TopType) = TopType::wins_day;
  FIELD(_topMenu, Ref<TopMenu>);
  FIELD(_subMenu, Ref<TopMenu>);
  FIELD(_headerText, Ref<Label>);
  FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_awardsButton, Ref<Button>);
  REQUIRED_FIELD(_timerItem, Ref<TimerItem>);
  REQUIRED_FIELD(_timerSwitch, Ref<SceneObject>);
  Ptr<MainPack> _main;
  Ptr<TopPack> _pack;                            // the board that is shown
  TopType _askedTop = TopType::none;             // the one that the player has chosen

 private:
  // A long list grows over some frames, faster than anybody scrolls.
  static constexpr int rowsInAFrame = 2;

  // The rows of players or of clans. They are made when first needed and serve every later board.
  struct Rows {
    TemplateOf<TopRow> prefab, myPrefab;
    Ref<TopRow> pinned;
    const TopInfoAction* action = nullptr;
    List<Ref<TopRow>> items;
    Ref<TopRow> myItem;
  };

  void Clear();
  void ShowPodium(bool state);
  void ShowList(Rows& rows, const Ptr<TopData>& own, Extent extent, size_t first);
  void DrawRows(int count);
  Ref<TopRow> NextRow(bool isMine);

  FIELD(_topPlaceBlock, Ref<TopPlaceBlock>);
  REQUIRED_FIELD(_board, Ref<SceneObject>);      // all below the podium
  REQUIRED_FIELD(_scrollViewRect, Ref<ScrollView>);
  REQUIRED_FIELD(_rowContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_emptyText, Ref<SceneObject>);  // in place of rows
  REQUIRED_FIELD(_pinnedSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_playerPlaceRowinfo, Ref<TopRow>);
  REQUIRED_FIELD(_myTopClanRow, Ref<TopRow>);
  FIELD(_placeRowPrefab, TemplateOf<TopRow>);
  FIELD(_placeMyRowPrefab, TemplateOf<TopRow>);
  FIELD(_topClanRowPrefab, TemplateOf<TopRow>);
  FIELD(_myTopClanRowPrefab, TemplateOf<TopRow>);
  FIELD(_offsetMinScroll, float) = 130;          // the room of the pinned row
  FIELD(_boardTop, float) = 0;                   // where the board begins, from the top
  FIELD(_boardTopWithoutPodium, float) = 0;

  TopAction _clickTopAction;
  TopInfoAction _clickProfileAction, _clickClanAction;
  std::function<void(TopType)> _clickAwardAction;
  Rows _players, _clans;
  Rows* _rows = nullptr;                         // those that are shown
  Text _ownId;
  size_t _nextEntry = 0, _endEntry = 0, _usedRows = 0;
  int _shownRows = 0;
};
