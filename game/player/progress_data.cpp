/*
 * Reads the player's talents from a text, finds and changes them, and keeps artifact levels within
 * their limit. TalentData splits the text at commas and TalentItemData splits each entry at
 * colons. Reading a talent depends on the configuration, but storing one doesn't.
 */
#include "game/player/progress_data.h"

#include <algorithm>

#include "game/config/app_settings.h"
#include "game/config/files/artifacts_setting_data.h"
#include "game/config/files/talents_setting_data.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"

DESCRIBE(Collection);
DESCRIBE(GlovesData);
DESCRIBE(BannerData);
DESCRIBE(ArtifactsData);
DESCRIBE(JewelryBoxData);
DESCRIBE(AchInfo);
DESCRIBE(CampaignData);

using namespace StringExtensions;

TalentItemData::TalentItemData(const Text& text) {
  auto parts = ToStrings(text, ':');  // for example "7:2:helmet"
  // TalentData still adds such an entry to its list, with id 0 and level 0.
  if (parts.size() < 3) return;

  id = ToInt(parts[0]);
  level = ToInt(parts[1]);
  type = parts[2];
}

TalentData::TalentData(const Text& text) {
  for (const auto& entry : ToStrings(text, ',')) talentItems.push_back(make<TalentItemData>(entry));
}

Ptr<TalentItemData> TalentData::GetTalentData(int32_t id) const {
  auto config = AppSettings::Talents()->GetById(id);
  bool isSwitchedOn = config && config->IsReady();
  if (!isSwitchedOn) return nullptr;

  return FindFirst(talentItems, &TalentItemData::id, id);
}

void TalentData::SetTalentProgress(int32_t id, int32_t progress, const Text& type) {
  // Searches the list directly, because GetTalentData() also returns null for a talent that is
  // switched off, and that talent would then be added twice.
  auto talent = FindFirst(talentItems, &TalentItemData::id, id);
  if (talent) talent->level = progress;
  else talentItems.push_back(make<TalentItemData>(id, progress, type));
}

int32_t ArtifactsData::NextLevel() const {
  // Every negative level counts as -1, so the next level is 0: -5 becomes -1, then 0.
  int32_t level = std::max(lvl, -1);
  return std::min(level + 1, highestArtifactLevel);
}

bool ArtifactsData::HasHighestLevel() const { return lvl >= highestArtifactLevel; }
