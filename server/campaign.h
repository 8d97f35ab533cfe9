// The stages of the campaign, from content/static/campaign.json.
#pragma once
#include "game/player/progress_data.h"

struct Stage {
  RECORD(Stage);
  FIELD(level, int) = 0;
  FIELD(location, Text);
  FIELD(bots, List<Text>);                 // the keywords of the opponents, in the order in which they fight
  FIELD(strength, double) = 0;             // the opponents' health and damage are shares of this number
};

// The shares of a stage's strength that its opponents have, in the order in which they fight.
struct Shares {
  RECORD(Shares);
  FIELD(health, List<double>);
  FIELD(blows, List<double>);              // damage
};

struct Campaign {
  RECORD(Campaign);
  FIELD(stages, List<Stage>);
  FIELD(plain, Shares);                    // for stages without a boss
  FIELD(with_champion, Shares);            // for stages whose last opponent is a boss

  Text FileName() const { return "campaign"; }
  const Stage& stage(int level) const;     // for higher levels than there are, the last stage
  // Returns the chapter in which this stage lies. A chapter consists of all stages in a row that have the same
  // location.
  Ptr<CampaignData> chapter(int level) const;
};
