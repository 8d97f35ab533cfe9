// The configuration file "artifacts". Players collect pieces of artifacts in events. A complete artifact helps
// the player in battles.
//
//   auto info = AppSettings::Artifacts()->GetById(artifact->id);
//   Text strength = info->GetParamByLevel(artifact->lvl);      // "30"
//
// The strength is the number in the artifact's description, such as "Each opponent's first blow has a 30% chance to
// miss" or "Breaks 2 crates before each battle". So its unit depends on the artifact.
#pragma once
#include "game/config/setting_data.h"

constexpr int highestArtifactLevel = 5;

struct ArtifactInfo {
  RECORD(ArtifactInfo);
  FIELD(id, int) = 0;                     // an ArtifactType number
  FIELD(event_key, Text);                 // the event in which players find the pieces: "bandits"
  FIELD(state, Text);                     // "on" or "off"
  FIELD(limits, Text);                    // the strength at levels 1 to 5: "20,30,40,50,60"

  bool IsOn() const { return state == "on"; }
  Text GetParamByLevel(int level) const;  // the strength at this level, as text for the description
};

struct ArtifactsSettingData : SettingData<ArtifactsSettingData> {
  using Info = ArtifactInfo;
  RECORD(ArtifactsSettingData);
  FIELD(artifacts, List<Ptr<ArtifactInfo>>);

  Text FileName() const override { return "artifacts"; }
  Ptr<ArtifactInfo> GetById(int id) const;
};
