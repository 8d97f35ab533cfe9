// The views in which the player opens the chests of the hunt and the map events. He wins these chests in battles,
// or buys them. EventChestPage is a page in the window of the event. EventChestPopup shows the same page right
// after a battle in which he has won a free chest. The server calls the chests boxes.
#pragma once
#include "game/services/ads/ads_manager.h"
#include "game/ui/popups/popup.h"
#include "game/ui/popups/popup_page.h"

class ArtifactItem;
class ArtifactProgressItem;
class Button;
class HuntRewardBlock;
class Label;
class PartChestItem;
struct EventRunPack;
struct MainPack;

// Shows a chest, what it can contain, and the buttons that open it.
//
//   page->SetClickChestOpen(…);       // see OpenAction
//   page->Init(run, main);
//   page->Show(true);
class EventChestPage : public PopupPage {
 public:
  // Runs when the player presses a button that opens a chest. `type` says how he pays. The action must request the
  // prizes, call OpenLid(), show the prizes, and call `done` when the player has seen them.
  using OpenAction = std::function<void(ChestOpenType type, std::function<void()> done)>;
  COMPONENT(EventChestPage, PopupPage);

  void Init(const Ptr<EventRunPack>& pack, const Ptr<MainPack>& main);
  void SetClickChestOpen(OpenAction action) { _clickChestAction = std::move(action); }
  void OpenLid();                                  // plays the animation in which the chest opens
  void SetClickArtifactInfo(std::function<void()> action);

  void OnOpen() override { UpdateChest(); }
  void OnRefresh() override { UpdateChest(); }

 private:
  void InitArtifact();
  void ShowLoot();
  void UpdateChest();
  void OnClickOpen(ChestOpenType type);
  void OnChestOpened();

  REQUIRED_FIELD(_rewardBlock, Ref<HuntRewardBlock>);
  REQUIRED_FIELD(_lootText, Ref<Label>);           // tells how many of the listed awards a chest contains
  REQUIRED_FIELD(_pieceSwitch, Ref<SceneObject>);  // the artifact piece, which is in each chest
  REQUIRED_FIELD(_pieceText, Ref<Label>);          // tells what the pieces are collected for
  REQUIRED_FIELD(_chest, Ref<PartChestItem>);
  REQUIRED_FIELD(_chestName, Ref<Label>);
  REQUIRED_FIELD(_progressItem, Ref<ArtifactProgressItem>);
  REQUIRED_FIELD(_artifactItem, Ref<ArtifactItem>);
  REQUIRED_FIELD(_artifactInfoButton, Ref<Button>);

  OpenAction _clickChestAction;
  Ptr<MainPack> _main;
  Ptr<EventRunPack> _pack;
};

// Shows the free chests that the player has won in a battle. He can't close the popup before he has opened them.
class EventChestPopup : public Popup {
 public:
  COMPONENT(EventChestPopup, Popup);

  void Init(const Ptr<EventRunPack>& pack, const Ptr<MainPack>& main);
  const Ref<EventChestPage>& ChestPage() const { return _chestPage; }

 private:
  REQUIRED_FIELD(_chestPage, Ref<EventChestPage>);
};
