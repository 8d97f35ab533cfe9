// The boxes of the hunt and the event maps: their page, the screen that a boss's free box opens on, and rows of prizes.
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

// A slot of artifact pieces shows the event's artifact, at the next level to reach.
void ShowEventArtifactShard(ResourceSlot& slot, MainPack& main);

class HuntRewardBlock : public Component {
 public:
  COMPONENT(HuntRewardBlock, Component);

  // What a fight pays, "gold_parts:2;coins:0": the event's material until its gloves have all their stars, then cloth
  // scraps.
  void Init(const Text& awards, uint64_t coins, MainPack& main);
  // What a box may hold.
  void InitHuntChest(MainPack& main, const LootData& box_loot_dynamic, const List<Text>& boxLoot);
  void RemoveAwardSlot(AwardType type);

 private:
  void Clear();
  Ref<ResourceSlot> Add(AwardType type, uint64_t amount);

  REQUIRED_FIELD(_rewardContainer, Ref<SceneObject>);
  FIELD(_scaleSlot, float) = 1;
  List<Ref<ResourceSlot>> _reward;
};

class EventChestPage : public PopupPage {
 public:
  // Opens a box in that way; the last argument runs when its prizes have been seen.
  using OpenAction = std::function<void(ChestOpenType, int index, std::function<void()>)>;
  COMPONENT(EventChestPage, PopupPage);

  void Init(const Ptr<EventRunPack>& pack, const Ptr<MainPack>& main);
  void UpdateChest();
  void SetClickChestOpen(OpenAction action) { _clickChestAction = std::move(action); }
  void OpenLid();  // until the page is drawn anew
  void SetClickArtifactInfo(std::function<void()> action);

  void OnOpen() override { UpdateChest(); }
  void OnRefresh() override { UpdateChest(); }

 private:
  void InitArtifact();
  void OpenChest();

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

// It can be left once its free box is open.
class EventChestPopup : public Popup {
 public:
  COMPONENT(EventChestPopup, Popup);

  void Init(const Ptr<EventRunPack>& pack, const Ptr<MainPack>& main);
  const Ref<EventChestPage>& ChestPage() const { return _chestPage; }

 private:
  REQUIRED_FIELD(_chestPage, Ref<EventChestPage>);
};
