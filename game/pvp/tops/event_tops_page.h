// The leaderboards tab in the window of an event. There is one leaderboard for today, and one for the whole
// event. They rank the players by opened boxes, or in the `spin` event by spins.
#pragma once
#include "game/pvp/tops/top_requests.h"
#include "game/pvp/tops/tops_page.h"

class RowContainer;

class HuntTopsSendServerData : public TopRequest<HuntTopsSendServerData> {
 public:
  Text Url() const override { return "/hunt/tops"; }
};

class MoonTopsSendServerData : public TopRequest<MoonTopsSendServerData> {
 public:
  Text Url() const override { return "/moon/tops"; }
};

class SpinTopsSendServerData : public TopRequest<SpinTopsSendServerData> {
 public:
  Text Url() const override { return "/spin/tops"; }
};

// The base class of HuntTopsPage, MoonTopsPage and SpinTopsPage. A derived page only defines which leaderboards
// it shows.
class EventTopsPage : public TopsPage {
 public:
  COMPONENT(EventTopsPage, TopsPage);

  void Init(const Ptr<MainPack>& main);

 protected:
  struct Boards {
    TopType day = TopType::boxop_day;  // the leaderboard of today
    TopType all = TopType::boxop_all;  // the leaderboard of the whole event
    Text eventName;                    // for example "hunt"; decides which description the page shows
    Text goalKey = "Popup.Top.open_goal_label";  // tells the player how to win a reward
    int ownRowPinnedFrom = 9;          // from this place on, the player's row is also pinned below the list
  };
  virtual Boards GetBoards() const = 0;

 private:
  void Clear() override;
  void DrawTop(const Ptr<TopPack>& pack) override;
  void ShowPodiumPrizes();
  void FillPrizeList();
  void PraiseLeader(const TopPack& pack);

  // The rewards of the places on the podium, the first place first.
  REQUIRED_FIELD(_podiumPrizes, List<Ref<TopGroupRowInfo>>);
  // The rewards of the places below the podium. They are shown only while no player has reached these places.
  REQUIRED_FIELD(_prizes, Ref<RowContainer>);
  REQUIRED_FIELD(_leaderText, Ref<SceneObject>);  // replaces _emptyText if the player is in the first place
};

class HuntTopsPage : public EventTopsPage {
 public:
  COMPONENT(HuntTopsPage, EventTopsPage);

 private:
  Boards GetBoards() const override { return {.eventName = nameOf(GameEventType::hunt)}; }
};

class MoonTopsPage : public EventTopsPage {
 public:
  COMPONENT(MoonTopsPage, EventTopsPage);

 private:
  Boards GetBoards() const override;
};

class SpinTopsPage : public EventTopsPage {
 public:
  COMPONENT(SpinTopsPage, EventTopsPage);

 private:
  Boards GetBoards() const override;
};
