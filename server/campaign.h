// The stages of the campaign, from content/static/campaign.json. A stage is one battle against several opponents.
//
//   const auto& campaign = config<Campaign>();
//   campaign.stage(12).bots                 // the opponents of a player at level 12
#pragma once
#include "game/player/progress_data.h"

struct Stage {
  RECORD(Stage);
  FIELD(level, int) = 0;
  FIELD(location, Text);
  FIELD(bots, List<Text>);                 // the keywords of the opponents, in the order in which they fight
  FIELD(strength, double) = 0;             // multiplied by StrengthFactors for each opponent
};

// How strong the opponents of a stage are, one after the other. For example, if the first number in `health` is
// 0.6, the first opponent's health is 60 per cent of Stage::strength.
struct StrengthFactors {
  RECORD(StrengthFactors);
  FIELD(health, List<double>);
  FIELD(damage, List<double>);
};

struct Campaign {
  RECORD(Campaign);
  FIELD(stages, List<Stage>);
  FIELD(plain, StrengthFactors);           // for stages without a boss
  FIELD(with_boss, StrengthFactors);       // for stages whose last opponent is a boss

  Text FileName() const { return "campaign"; }
  const Stage& stage(int level) const;     // the last stage if `level` is beyond it
  // Returns the chapter to which this stage belongs. A chapter consists of all stages in a row that have the same
  // location. The last stage of a chapter has a boss. After the last stage of all, the last chapter begins again.
  Ptr<CampaignData> chapter(int level) const;
};
