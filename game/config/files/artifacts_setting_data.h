// The configuration file "artifacts".
#pragma once
#include "game/config/setting_data.h"

constexpr int highestArtifactLevel = 5;

struct ArtifactInfo {
  RECORD(ArtifactInfo);
  FIELD(id, int) = 0;                      // an ArtifactType number
  FIELD(event_key, Text);
  FIELD(state, Text);
  FIELD(limits, Text);                     // its parameter at levels 1 to 5

  bool IsOn() const { return state == "on"; }
  Text GetParamByLevel(int level) const;
};

struct ArtifactsSettingData : SettingData<ArtifactsSettingData> {
  using Info = ArtifactInfo;
  RECORD(ArtifactsSettingData);
  FIELD(artifacts, List<Ptr<ArtifactInfo>>);

  Text FileName() const override { return "artifacts"; }
  Ptr<ArtifactInfo> GetById(int id) const;
};
