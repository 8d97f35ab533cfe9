// The leaderboards in an event's window: the day's and the whole event's, of boxes opened or of strings pulled.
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

class EventTopsPage : public TopsPage {
 public:
  COMPONENT(EventTopsPage, TopsPage);
  void Init(const Ptr<MainPack>& main);

 protected:
  struct Boards {
    TopType day = TopType::boxop_day, all = TopType::boxop_all;
    Text reviewKey;                        // the event's part in the keys of their descriptions
    int pinnedFrom = 9;
  };
  virtual Boards GetBoards() const = 0;

 private:
  void DrawTop(const Ptr<TopPack>& pack) override;

  REQUIRED_FIELD(_prizes, Ref<RowContainer>);      // shown until the board has more players than the podium
};

class HuntTopsPage : public EventTopsPage {
 public:
  COMPONENT(HuntTopsPage, EventTopsPage);

 private:
  Boards GetBoards() const override { return {.reviewKey = nameOf(GameEventType::hunt)}; }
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
