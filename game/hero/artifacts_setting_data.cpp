/*
 * Splits the comma-separated limits of each artifact when the settings have loaded, so that
 * GetParamByLevel() can pick the entry for a level.
 */
#include "game/hero/artifacts_setting_data.h"

#include "game/core/find.h"
#include "game/core/string_extensions.h"

DESCRIBE(ArtifactInfo);
DESCRIBE(ArtifactsSettingData);

void ArtifactInfo::Init() { _vars = StringExtensions::ToStrings(limits, ','); }

// Level 0 gives the first entry, like level 1, and level 7 the fifth.
Text ArtifactInfo::GetParamByLevel(int level) const { return ListExtensions::GetByIndex(_vars, std::clamp(level - 1, 0, 4)); }

void ArtifactsSettingData::OnLoaded() {
  for (const auto& artifact : artifacts)
    if (artifact) artifact->Init();
}

Ptr<ArtifactInfo> ArtifactsSettingData::GetById(int id) const { return findFirst(artifacts, &ArtifactInfo::id, id); }
