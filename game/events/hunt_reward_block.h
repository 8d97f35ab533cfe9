// HuntRewardBlock is a row of slots that shows what the player can win in the hunt or in a map event:
//
//   // The awards of a battle. `coins` replaces the 0, because this number depends on the player's level.
//   _rewardBlock->Init("gold_parts:2;coins:0", coins, main);
//
//   // What a chest can contain:
//   _rewardBlock->InitHuntChest(main, run->box_loot_dynamic, GameEventController::BoxesLoot());
#pragma once
#include "engine/scene/component.h"
#include "engine/template/template.h"
#include "game/core/enums.h"

class ResourceSlot;
struct LootData;
struct MainPack;

// The awards of one battle.
struct BattleLoot {
  Text awards;         // for example "gold_parts:2;coins:0"
  uint64_t coins = 0;  // replaces the number of coins in `awards`
};

class HuntRewardBlock : public Component {
 public:
  COMPONENT(HuntRewardBlock, Component);

  // Shows the awards of a battle. `awards` is a list such as "gold_parts:2;common_resource:1;coins:0". `coins`
  // replaces the number of coins in this list.
  void Init(const Text& awards, uint64_t coins, MainPack& main);
  // Shows the awards of several battles together.
  void InitSum(const List<BattleLoot>& battles, MainPack& main);
  // Shows what a chest of the hunt or of a map event can contain. `boxLoot` has entries such as "coins:40". Some
  // amounts depend on the player's level. These are taken from `box_loot_dynamic` instead.
  void InitHuntChest(MainPack& main, const LootData& box_loot_dynamic, const List<Text>& boxLoot);
  void RemoveAwardSlot(AwardType type);      // removes the last slot of this type

 private:
  void Clear();
  Ref<ResourceSlot> Add(AwardType type, uint64_t amount);
  Ref<ResourceSlot> AddTo(const Ref<SceneObject>& container, AwardType type, uint64_t amount);

  REQUIRED_FIELD(_rewardContainer, Ref<SceneObject>);
  FIELD(_pieceContainer, Ref<SceneObject>);  // a separate place for the artifact piece, which is in each chest
  FIELD(_scaleSlot, float) = 1;
  FIELD(_scaleCount, float) = 1;             // makes the numbers of small slots larger
  FIELD(_namePrefab, Template);              // the label below each award; may be empty
  List<Ref<ResourceSlot>> _reward;
};
