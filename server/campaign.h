// The stages of the campaign, from content/static/campaign.json.
#pragma once
#include "game/player/progress_data.h"

struct Stage {
  RECORD(Stage);
  FIELD(level, int) = 0;
  FIELD(location, Text);
  FIELD(bots, List<Text>);                 // the opponents in their order, each with health and blow
  FIELD(health, List<uint64_t>);
  FIELD(blow, List<uint64_t>);
  FIELD(coins, uint64_t) = 0;
};

struct Campaign {
  RECORD(Campaign);
  FIELD(stages, List<Stage>);

  Text FileName() const { return "campaign"; }
  const Stage& stage(int level) const;     // the last one for whoever has passed them all
  Ptr<CampaignData> chapter(int level) const;      // where that stage lies
};
