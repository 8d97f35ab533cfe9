#include "game/events/hunt_reward_block.h"

#include "game/config/app_settings.h"
#include "game/core/string_extensions.h"
#include "game/events/event_run.h"
#include "game/hero/artifacts/artifact_items.h"
#include "game/player/main_pack.h"
#include "game/ui/slots/resource_slot.h"

DESCRIBE_COMPONENT(HuntRewardBlock);

namespace {
// Reads an award such as "coins:40".
std::pair<AwardType, uint64_t> PrizeOf(const Text& entry) {
  auto nameAndAmount = StringExtensions::ToStrings(entry, ':');
  auto type = Enums::FixAwardType(ListExtensions::GetEnumByInidex<AwardType>(nameAndAmount, 0));
  uint64_t amount = ListExtensions::GetUlongByInidex(nameAndAmount, 1);
  return {type, amount};
}

// Returns how much of an award a box contains. Some amounts grow with the player's level, so the server sends
// them. All others are those of the configuration.
uint64_t AmountInBox(AwardType type, uint64_t configuredAmount, const LootData& amountsForLevel) {
  switch (type) {
    case AwardType::coins: return amountsForLevel.coins_dollar;
    case AwardType::gadget_tokens_gold: return amountsForLevel.gadget_tokens_gold_dollar;
    case AwardType::equipment_tokens_gold: return amountsForLevel.equipment_tokens_gold_dollar;
    default: return configuredAmount;
  }
}

// Returns whether the player gets this award for a battle. He collects material for the gloves of the event. When
// the gloves have all their stars, he gets `common_resource` instead of the material.
bool IsGiven(AwardType type, bool areGlovesComplete) {
  bool isMaterial = type == AwardType::gold_parts || type == AwardType::gloves_resource;
  bool isReplacement = type == AwardType::common_resource;
  if (isMaterial) return !areGlovesComplete;
  if (isReplacement) return areGlovesComplete;
  return true;
}
}  // namespace

void ShowEventArtifactPiece(ResourceSlot& slot, MainPack& main) {
  auto piece = slot.object().first<ArtifactShardItem>(/*alsoHidden=*/true);
  auto info = AppSettings::Artifacts()->GetById(main.current_event->artifact_id);
  if (!piece || !info) return;

  auto artifact = main.EventArtifact();
  piece->Init(info, artifact ? artifact->NextLevel() : 1);
}

bool NeedsArtifactPieces(MainPack& main) {
  auto artifact = main.EventArtifact();
  return !artifact || artifact->lvl < artifact->NextLevel();
}

std::pair<AwardType, uint64_t> FirstPrize(const Text& awards, MainPack& main) {
  bool areGlovesComplete = main.HasEventGlovesMaxLevel();
  for (const auto& entry : StringExtensions::ToStrings(awards, ';')) {
    auto prize = PrizeOf(entry);
    if (IsGiven(prize.first, areGlovesComplete)) return prize;
  }
  return {AwardType::none, 0};
}

void HuntRewardBlock::Init(const Text& awards, uint64_t coins, MainPack& main) {
  Clear();
  bool areGlovesComplete = main.HasEventGlovesMaxLevel();

  for (const auto& entry : StringExtensions::ToStrings(awards, ';')) {
    auto [type, amount] = PrizeOf(entry);
    if (!IsGiven(type, areGlovesComplete)) continue;

    if (type == AwardType::coins) amount = coins;  // grows with the player's level, unlike the amount in `awards`
    Add(type, amount);
  }
}

// Shows what a box of the event can contain: the awards in `boxLoot`, and pieces of the event's artifact. Amounts
// in `box_loot_dynamic` replace those in `boxLoot`, because they fit the player's level.
void HuntRewardBlock::InitHuntChest(MainPack& main, const LootData& box_loot_dynamic, const List<Text>& boxLoot) {
  Clear();
  for (const auto& entry : boxLoot) {
    auto [type, configuredAmount] = PrizeOf(entry);
    Add(type, AmountInBox(type, configuredAmount, box_loot_dynamic));
  }

  if (!NeedsArtifactPieces(main)) return;
  auto artifactSlot = Add(AwardType::artifact_part, 1);
  if (artifactSlot) ShowEventArtifactPiece(*artifactSlot, main);
}

void HuntRewardBlock::Clear() {
  _rewardContainer->destroyChildren();
  _reward.clear();
}

Ref<ResourceSlot> HuntRewardBlock::Add(AwardType type, uint64_t amount) {
  auto slot = ResourceSlot::Create(_rewardContainer, type, amount);
  if (!slot) return nullptr;

  slot->SetScale(_scaleSlot);
  slot->ShowName(_namePrefab);
  _reward.push_back(slot);
  return slot;
}

void HuntRewardBlock::RemoveAwardSlot(AwardType type) {
  for (auto index = std::ssize(_reward) - 1; index >= 0; --index) {
    if (_reward[index]->AwardType != type) continue;

    _reward[index]->Deinit();
    _reward.erase(_reward.begin() + index);
    return;
  }
}
