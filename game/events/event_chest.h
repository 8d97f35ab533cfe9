// The boxes that the player wins in the hunt and in the map events. EventChestPage is the page on which he opens
// them. EventChestPopup shows this page right after a battle in which he has won a free box.
#pragma once
#include "game/services/ads/ads_manager.h"
#include "game/ui/popups/popup.h"
#include "game/ui/popups/popup_page.h"

class ArtifactItem;
class ArtifactProgressItem;
class Button;
class Label;
class PartChestItem;
class ResourceSlot;
struct EventRunPack;
struct LootData;
struct MainPack;

// Shows the event's artifact in a slot for artifact pieces, as it looks at the next level that the player can reach.
void ShowEventArtifactShard(ResourceSlot& slot, MainPack& main);

// A row of slots with awards. Call one of the Init functions.
class HuntRewardBlock : public Component {
 public:
  COMPONENT(HuntRewardBlock, Component);

  // Shows what a battle pays. `awards` is a list such as "gold_parts:2;common_resource:1;coins:0". `coins` is the
  // amount of coins, which depends on the player's level.
  void Init(const Text& awards, uint64_t coins, MainPack& main);
  // Shows what a box can contain. `boxLoot` has entries such as "coins:40". `box_loot_dynamic` has the amounts that
  // depend on the player's level.
  void InitHuntChest(MainPack& main, const LootData& box_loot_dynamic, const List<Text>& boxLoot);
  void RemoveAwardSlot(AwardType type);  // removes the last slot of this type

 private:
  void Clear();
  Ref<ResourceSlot> Add(AwardType type, uint64_t amount);

  REQUIRED_FIELD(_rewardContainer, Ref<SceneObject>);
  FIELD(_scaleSlot, float) = 1;
  List<Ref<ResourceSlot>> _reward;
};

class EventChestPage : public PopupPage {
 public:
  // Opens a box. The last argument is called when the player has seen the prizes.
  using OpenAction = std::function<void(ChestOpenType, int index, std::function<void()>)>;
  COMPONENT(EventChestPage, PopupPage);

  void Init(const Ptr<EventRunPack>& pack, const Ptr<MainPack>& main);
  void UpdateChest();
  void SetClickChestOpen(OpenAction action) { _clickChestAction = std::move(action); }
  void OpenLid();  // plays the animation in which the box opens
  void SetClickArtifactInfo(std::function<void()> action);

  void OnOpen() override { UpdateChest(); }
  void OnRefresh() override { UpdateChest(); }

 private:
  void InitArtifact();
  void OnClickOpen(ChestOpenType type);
  void OnChestOpened();

  REQUIRED_FIELD(_rewardBlock, Ref<HuntRewardBlock>);
  REQUIRED_FIELD(_chest, Ref<PartChestItem>);
  REQUIRED_FIELD(_chestName, Ref<Label>);
  REQUIRED_FIELD(_progressItem, Ref<ArtifactProgressItem>);
  REQUIRED_FIELD(_artifactItem, Ref<ArtifactItem>);
  REQUIRED_FIELD(_artifactInfoButton, Ref<Button>);

  OpenAction _clickChestAction;
  Ptr<MainPack> _main;
  Ptr<EventRunPack> _pack;
};

// The player can only close this popup when he has opened his free boxes.
class EventChestPopup : public Popup {
 public:
  COMPONENT(EventChestPopup, Popup);

  void Init(const Ptr<EventRunPack>& pack, const Ptr<MainPack>& main);
  const Ref<EventChestPage>& ChestPage() const { return _chestPage; }

 private:
  REQUIRED_FIELD(_chestPage, Ref<EventChestPage>);
};
