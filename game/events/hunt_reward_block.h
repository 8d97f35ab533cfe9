// HuntRewardBlock is a row of slots that shows awards of an event: those of a battle, or those that a box can
// contain. In spite of its name, the map events use it, too.
//
//   _rewardBlock->Init("gold_parts:2;coins:0", coins, main);                   // a battle
//   _rewardBlock->InitHuntChest(main, amountsForLevel, {"coins:40", "…"});     // a box
#pragma once
#include "engine/scene/component.h"
#include "engine/template/template.h"
#include "game/core/enums.h"

class ResourceSlot;
struct LootData;
struct MainPack;

// In a slot for artifact pieces, shows the current event's artifact with the level that the
// player can reach next.
void ShowEventArtifactPiece(ResourceSlot& slot, MainPack& main);
// Returns whether boxes can contain pieces of the event's artifact. They can until it has its highest level.
bool NeedsArtifactPieces(MainPack& main);

class HuntRewardBlock : public Component {
 public:
  COMPONENT(HuntRewardBlock, Component);

  // Shows the awards of a battle. `awards` is a list such as "gold_parts:2;common_resource:1;coins:0". The amount
  // of coins in this list is ignored, because it depends on the player's level. `coins` is shown instead.
  void Init(const Text& awards, uint64_t coins, MainPack& main);
  // Shows what a box can contain. `boxLoot` has entries such as "coins:40". `box_loot_dynamic` has the amounts
  // that depend on the player's level.
  void InitHuntChest(MainPack& main, const LootData& box_loot_dynamic, const List<Text>& boxLoot);
  void RemoveAwardSlot(AwardType type);  // removes the last slot of this type

 private:
  void Clear();
  Ref<ResourceSlot> Add(AwardType type, uint64_t amount);

  REQUIRED_FIELD(_rewardContainer, Ref<SceneObject>);
  FIELD(_scaleSlot, float) = 1;
  FIELD(_namePrefab, Template);  // the label below each award; may be empty
  List<Ref<ResourceSlot>> _reward;
};
