#include "server/campaign.h"

DESCRIBE(Stage);
DESCRIBE(Shares);
DESCRIBE(Campaign);

const Stage& Campaign::stage(int level) const {
  return stages[std::clamp<size_t>(static_cast<size_t>(std::max(level, 1)), 1, stages.size()) - 1];
}

Ptr<CampaignData> Campaign::chapter(int level) const {
  const auto& here = stage(level);
  auto first = static_cast<size_t>(&here - stages.data()), last = first;
  while (first > 0 && stages[first - 1].location == here.location) --first;
  while (last + 1 < stages.size() && stages[last + 1].location == here.location) ++last;
  auto chapter = make<CampaignData>();
  chapter->location = here.location;
  chapter->is_boss = &here == &stages[last];
  chapter->first_camp = stages[first].level;
  chapter->last_camp = stages[last].level;
  chapter->next_location = stages[std::min(last + 1, stages.size() - 1)].location;
  return chapter;
}
