// EventRunPopup is the base class of the windows of the hunt and the map events. The player takes part in these
// events in runs: he joins, and then has some days to get as far as he can. EventJoinPage is the page for players
// who have no run.
//
// A derived window only adds the page with the battles:
//
//   void HuntPopup::Init(const Ptr<HuntPack>& pack, const EventInfo& info) {
//     auto fillBattlePage = [this, pack] { _battlePage->Init(pack, _main); };
//     InitRun(pack, info, _battlePage, fillBattlePage);
//   }
#pragma once
#include "game/events/event_popup.h"
#include "game/ui/popups/popup_page.h"

class ArtifactItem;
class ArtifactProgressItem;
class Button;
class EventChestPage;
class Image;
class Label;
class LocalizedText;
class ProgressBar;
class TimerItem;
struct EventRunPack;
struct GlovesInfo;

// The page on which the player joins the event. It shows the gloves and the artifact that he can win. If he can't
// join now, the page tells why: the event hasn't begun yet, or is ending, or his level is too low.
class EventJoinPage : public PopupPage {
 public:
  COMPONENT(EventJoinPage, PopupPage);

  void Init(const Ptr<MainPack>& main);
  // Sets what the button to join does. Only EventRunPopup calls this function. Controllers call
  // EventRunPopup::SetClickJoin().
  void SetClickJoin(std::function<void()> action) { _clickJoinAction = std::move(action); }

 private:
  void ShowArtifact(MainPack& main);
  void ShowCompleteArtifact(int id);
  void ShowArtifactUse(int id, int level);
  void ShowGloves(const MainPack& main);
  void ShowGlovesUse(const GlovesInfo& gloves);
  void ShowNeededLevel(int level, int neededLevel);
  void ShowState(EventState state, int secondsLeft);

  // Each state of the event has its own part of the page, with a timer.
  REQUIRED_FIELD(_announceSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_announceTimer, Ref<TimerItem>);
  REQUIRED_FIELD(_startSwitch, Ref<SceneObject>);            // while the event is in progress
  REQUIRED_FIELD(_progressTimer, Ref<TimerItem>);
  REQUIRED_FIELD(_JoinButton, Ref<Button>);
  REQUIRED_FIELD(_endSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_endTimer, Ref<TimerItem>);

  // These parts are hidden when the battles are over.
  REQUIRED_FIELD(_battleSwitches, List<Ref<SceneObject>>);   // a champion, and a text such as "Beat ten champions"
  REQUIRED_FIELD(_prizesSwitch, Ref<SceneObject>);           // the gloves and the artifact

  // If the player's level is too low, he sees a lock with the necessary level, and no timer or button.
  REQUIRED_FIELD(_lockLevelSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_openLevelText, Ref<LocalizedText>);
  REQUIRED_FIELD(_levelBar, Ref<ProgressBar>);               // the player's level out of the necessary one

  // The gloves and the artifact that the player can win in the event.
  REQUIRED_FIELD(_glovesName, Ref<Label>);
  REQUIRED_FIELD(_glovesInfo, Ref<Label>);
  REQUIRED_FIELD(_glovesUse, Ref<Label>);                    // what the gloves do in a battle
  REQUIRED_FIELD(_glovesIcon, Ref<Image>);
  REQUIRED_FIELD(_artifactName, Ref<Label>);
  REQUIRED_FIELD(_artifactInfo, Ref<Label>);
  REQUIRED_FIELD(_boxesText, Ref<LocalizedText>);            // "Each box holds a piece of {0}"
  REQUIRED_FIELD(_artifactUse, Ref<Label>);                  // what the artifact does
  REQUIRED_FIELD(_artifact, Ref<ArtifactItem>);
  REQUIRED_FIELD(_progressItem, Ref<ArtifactProgressItem>);  // the player's pieces; shown when the battles are over
  FIELD(_artifactShardIcons, List<Ref<Image>>);

  std::function<void()> _clickJoinAction;
};

class EventRunPopup : public EventPopup {
 public:
  COMPONENT(EventRunPopup, EventPopup);

  // Sets the action of the button to join. The action starts the player's run and then calls `showRun`, so that
  // the window shows the run.
  void SetClickJoin(std::function<void(std::function<void()> showRun)> action);
  const Ref<EventChestPage>& ChestPage() const { return _chestPage; }
  void SelectMenu(MenuType type) override;

 protected:
  // Shows the event in the window. `fillBattlePage` must fill the page with the battles. It is called at each
  // update of the window, but only if the player has joined the event.
  void InitRun(const Ptr<EventRunPack>& run, const EventInfo& info, const Ref<PopupPage>& battlePage,
               std::function<void()> fillBattlePage);

 private:
  List<MenuType> ShowPhase(EventState state) override;
  List<MenuType> ShowWaiting() override;
  void AddIndicators() override;
  void HideChestDotForToday();

  FIELD(_menuJoinForProgress, List<MenuType>);  // the tabs during the event for a player who has no run
  REQUIRED_FIELD(_joinPage, Ref<EventJoinPage>);
  REQUIRED_FIELD(_chestPage, Ref<EventChestPage>);
  Ptr<EventRunPack> _run;
  std::function<void()> _fillBattlePage;
};
