#include "game/events/event_awards.h"

#include "game/config/app_settings.h"
#include "game/core/string_extensions.h"
#include "game/hero/artifacts/artifact_items.h"
#include "game/player/main_pack.h"
#include "game/ui/slots/resource_slot.h"

namespace {
// Returns whether the player gets this award of an event's battle. He gets material for the event's gloves until
// they have all stars, and `common_resource` from then on. He always gets all other awards.
bool IsGiven(AwardType type, bool areGlovesComplete) {
  bool isMaterial = type == AwardType::gold_parts || type == AwardType::gloves_resource;
  bool isReplacement = type == AwardType::common_resource;
  if (isMaterial) return !areGlovesComplete;
  if (isReplacement) return areGlovesComplete;
  return true;
}
}  // namespace

EventAward EventAward::Parse(const Text& entry) {
  auto nameAndAmount = StringExtensions::ToStrings(entry, ':');
  auto type = Enums::FixAwardType(ListExtensions::GetEnumByInidex<AwardType>(nameAndAmount, 0));
  return {type, ListExtensions::GetUlongByInidex(nameAndAmount, 1)};
}

List<EventAward> AwardsForPlayer(const Text& awards, MainPack& main) {
  List<EventAward> given;
  bool areGlovesComplete = main.HasEventGlovesMaxLevel();
  for (const auto& entry : StringExtensions::ToStrings(awards, ';')) {
    auto award = EventAward::Parse(entry);
    if (IsGiven(award.type, areGlovesComplete)) given.push_back(award);
  }
  return given;
}

bool NeedsArtifactPieces(MainPack& main) {
  auto artifact = main.EventArtifact();
  return !artifact || !artifact->HasHighestLevel();
}

void ShowEventArtifactPiece(ResourceSlot& slot, MainPack& main) {
  auto piece = slot.object().first<ArtifactShardItem>(/*alsoHidden=*/true);
  auto info = AppSettings::Artifacts()->GetById(main.current_event->artifact_id);
  if (!piece || !info) return;

  auto artifact = main.EventArtifact();
  piece->Init(info, artifact ? artifact->NextLevel() : 1);
}
