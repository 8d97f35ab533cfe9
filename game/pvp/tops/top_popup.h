// The window of the general leaderboards. They rank the players by won battles or by stars, of today or of all
// time. TopController opens it:
//
//   popup->Init(main);
//   popup->Page().SetClickTop(…);     // and the other callbacks of TopsPage
//   popup->OnOpen();                  // requests the first leaderboard, which needs the callbacks
#pragma once
#include "game/pvp/tops/tops_page.h"
#include "game/ui/popups/popup.h"

class GeneralTopsPage : public TopsPage {
 public:
  COMPONENT(GeneralTopsPage, TopsPage);

  void Init(const Ptr<MainPack>& main);

 private:
  void DrawTop(const Ptr<TopPack>& pack) override;
  void ShowMenus(TopType shown, TopType today, TopType allTime);

  FIELD(_starsHint, Ref<SceneObject>);    // tells where stars come from
  FIELD(_allTimeHint, Ref<SceneObject>);  // tells that only the leaderboards of today have rewards
};

class TopPopup : public Popup {
 public:
  COMPONENT(TopPopup, Popup);

  void Init(const Ptr<MainPack>& main) { _page->Init(main); }
  void OnOpen() { _page->Show(true); }
  TopsPage& Page() const { return *_page; }
  void OnRefresh() override { _page->OnRefresh(); }

 private:
  REQUIRED_FIELD(_page, Ref<GeneralTopsPage>);
};
