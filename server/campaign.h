// The stages of the campaign, from content/static/campaign.json.
#pragma once
#include "game/player/progress_data.h"

struct Stage {
  RECORD(Stage);
  FIELD(level, int) = 0;
  FIELD(location, Text);
  FIELD(bots, List<Text>);                 // the opponents in their order
  FIELD(strength, double) = 0;             // what all opponents of this level are measured by
};

// The parts of that strength which opponents have, in their order.
struct Shares {
  RECORD(Shares);
  FIELD(health, List<double>);
  FIELD(blows, List<double>);
};

struct Campaign {
  RECORD(Campaign);
  FIELD(stages, List<Stage>);
  FIELD(plain, Shares);
  FIELD(with_champion, Shares);

  Text FileName() const { return "campaign"; }
  const Stage& stage(int level) const;     // the last one for whoever has passed them all
  Ptr<CampaignData> chapter(int level) const;      // where that stage lies
};
