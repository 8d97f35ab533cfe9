#include "game/events/hunt_reward_block.h"

#include "game/config/text/json_localization.h"
#include "game/events/event_awards.h"
#include "game/events/event_run.h"
#include "game/ui/slots/resource_slot.h"

DESCRIBE_COMPONENT(HuntRewardBlock);

namespace {
// Returns how much of an award a box contains. Some amounts grow with the player's level. The server sends these in
// `amountsForLevel`. All others are fixed in the configuration.
uint64_t AmountInBox(AwardType type, uint64_t configuredAmount, const LootData& amountsForLevel) {
  switch (type) {
    case AwardType::coins: return amountsForLevel.coins_dollar;
    case AwardType::gadget_tokens_gold: return amountsForLevel.gadget_tokens_gold_dollar;
    case AwardType::equipment_tokens_gold: return amountsForLevel.equipment_tokens_gold_dollar;
    default: return configuredAmount;
  }
}
}  // namespace

void HuntRewardBlock::Init(const Text& awards, uint64_t coins, MainPack& main) {
  Clear();
  for (auto [type, amount] : AwardsForPlayer(awards, main)) {
    if (type == AwardType::coins) amount = coins;  // grows with the player's level, unlike the amount in `awards`
    Add(type, amount);
  }
}

void HuntRewardBlock::InitSum(const List<BattleLoot>& battles, MainPack& main) {
  List<EventAward> sum;
  for (const auto& battle : battles) {
    for (auto award : AwardsForPlayer(battle.awards, main)) {
      if (award.type == AwardType::coins) award.amount = battle.coins;  // grows with the player's level

      auto listed = std::ranges::find(sum, award.type, &EventAward::type);
      if (listed == sum.end()) sum.push_back(award);
      else listed->amount += award.amount;
    }
  }

  Clear();
  for (auto [type, amount] : sum) Add(type, amount);
}

// Shows what a box of the event can contain: the awards in `boxLoot`, and pieces of the event's artifact. Some
// amounts depend on the player's level, and are taken from `box_loot_dynamic` instead.
void HuntRewardBlock::InitHuntChest(MainPack& main, const LootData& box_loot_dynamic, const List<Text>& boxLoot) {
  Clear();
  for (const auto& entry : boxLoot) {
    auto [type, configuredAmount] = EventAward::Parse(entry);
    Add(type, AmountInBox(type, configuredAmount, box_loot_dynamic));
  }

  if (!NeedsArtifactPieces(main)) return;
  auto pieceContainer = _pieceContainer ? _pieceContainer : _rewardContainer;
  auto artifactSlot = AddTo(pieceContainer, AwardType::artifact_part, 1);
  if (artifactSlot) ShowEventArtifactPiece(*artifactSlot, main);
}

void HuntRewardBlock::Clear() {
  _rewardContainer->destroyChildren();
  if (_pieceContainer) _pieceContainer->destroyChildren();
  _reward.clear();
}

Ref<ResourceSlot> HuntRewardBlock::Add(AwardType type, uint64_t amount) {
  return AddTo(_rewardContainer, type, amount);
}

Ref<ResourceSlot> HuntRewardBlock::AddTo(const Ref<SceneObject>& container, AwardType type, uint64_t amount) {
  auto slot = ResourceSlot::Create(container, type, amount);
  if (!slot) return nullptr;

  slot->SetScale(_scaleSlot);
  slot->SetCountScale(_scaleCount);

  // The slot in `_pieceContainer` stands beside the number of pieces that the player has. So it says that it adds one.
  bool isPiece = container == _pieceContainer;
  if (isPiece) slot->SetCountText(JsonLocalization::Localize("Event.Box.piece_label"));
  else slot->ShowName(_namePrefab);
  _reward.push_back(slot);
  return slot;
}

// If there are several slots of this type, removes only the last one.
void HuntRewardBlock::RemoveAwardSlot(AwardType type) {
  for (auto index = std::ssize(_reward) - 1; index >= 0; --index) {
    if (_reward[index]->AwardType != type) continue;

    _reward[index]->Deinit();
    _reward.erase(_reward.begin() + index);
    return;
  }
}
