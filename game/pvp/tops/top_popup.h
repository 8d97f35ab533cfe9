// The window of the leaderboards of wins and of stars, today's and of all time.
#pragma once
#include "game/pvp/tops/tops_page.h"
#include "game/ui/popups/popup.h"

class GeneralTopsPage : public TopsPage {
 public:
  COMPONENT(GeneralTopsPage, TopsPage);

  void Init(const Ptr<MainPack>& main);

 private:
  void DrawTop(const Ptr<TopPack>& pack) override;
};

class TopPopup : public Popup {
 public:
  COMPONENT(TopPopup, Popup);

  void Init(const Ptr<MainPack>& main) { _page->Init(main); }
  void OnOpen() { _page->Show(true); }           // asks for the first leaderboard
  TopsPage& Page() const { return *_page; }
  void OnRefresh() override { _page->OnRefresh(); }

 private:
  REQUIRED_FIELD(_page, Ref<GeneralTopsPage>);
};
