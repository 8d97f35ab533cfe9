/*
 * Looks up artifacts by id and picks their strength for a level.
 */
#include "game/config/files/artifacts_setting_data.h"

#include "game/core/find.h"
#include "game/core/string_extensions.h"

DESCRIBE(ArtifactInfo);
DESCRIBE(ArtifactsSettingData);

Text ArtifactInfo::GetParamByLevel(int level) const {
  auto params = StringExtensions::ToStrings(limits, ',');
  // Levels start at 1, list positions at 0: level 3 of "20,30,40,50,60" gives "40", and level 9
  // counts as 5.
  int index = std::clamp(level, 1, highestArtifactLevel) - 1;
  return ListExtensions::GetByIndex(params, index);
}

Ptr<ArtifactInfo> ArtifactsSettingData::GetById(int id) const { return FindFirst(artifacts, &ArtifactInfo::id, id); }
