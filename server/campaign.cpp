#include "server/campaign.h"

DESCRIBE(Stage);
DESCRIBE(Shares);
DESCRIBE(Campaign);

const Stage& Campaign::stage(int level) const {
  int lastLevel = static_cast<int>(stages.size());
  int existingLevel = std::clamp(level, 1, lastLevel);
  return stages[static_cast<size_t>(existingLevel - 1)];
}

Ptr<CampaignData> Campaign::chapter(int level) const {
  const auto& current = stage(level);
  auto index = static_cast<size_t>(&current - stages.data());

  size_t first = index;
  while (first > 0 && stages[first - 1].location == current.location) --first;
  size_t last = index;
  while (last + 1 < stages.size() && stages[last + 1].location == current.location) ++last;
  size_t next = std::min(last + 1, stages.size() - 1);

  auto chapter = make<CampaignData>();
  chapter->location = current.location;
  chapter->is_boss = index == last;
  chapter->first_camp = stages[first].level;
  chapter->last_camp = stages[last].level;
  chapter->next_location = stages[next].location;
  return chapter;
}
