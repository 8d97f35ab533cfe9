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
  FIELD(strength, double) = 0;             // how strong the opponents are, see StrengthFactors
};

// The strength of each opponent of a stage, in the order in which they fight. For example, if the first number in
// `health` is 0.6, the health of the first opponent is 60 per cent of Stage::strength.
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
  const Stage& stage(int level) const;     // returns the last stage if `level` is beyond it
  // Returns the chapter that contains the stage of this level. A chapter consists of all stages in a row with the
  // same location, and its last stage has a boss. After the last stage of the campaign, the last chapter is
  // repeated.
  Ptr<CampaignData> chapter(int level) const;
};
