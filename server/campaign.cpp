#include "server/campaign.h"

DESCRIBE(Stage);
DESCRIBE(StrengthFactors);
DESCRIBE(Campaign);

const Stage& Campaign::stage(int level) const {
  int lastLevel = static_cast<int>(stages.size());
  int existingLevel = std::clamp(level, 1, lastLevel);
  return stages[static_cast<size_t>(existingLevel - 1)];
}

// A chapter consists of all stages around this one that have the same location.
Ptr<CampaignData> Campaign::chapter(int level) const {
  const auto& current = stage(level);
  int firstOfChapter = current.level;
  while (firstOfChapter > 1 && stage(firstOfChapter - 1).location == current.location) --firstOfChapter;

  int lastLevel = static_cast<int>(stages.size());
  int lastOfChapter = current.level;
  while (lastOfChapter < lastLevel && stage(lastOfChapter + 1).location == current.location) ++lastOfChapter;

  auto chapter = make<CampaignData>();
  chapter->location = current.location;
  chapter->is_boss = current.level == lastOfChapter;  // the last stage of a chapter has the boss
  chapter->first_camp = firstOfChapter;
  chapter->last_camp = lastOfChapter;

  // After the last level, stage() returns the last stage again. So the last chapter is followed by itself.
  chapter->next_location = stage(lastOfChapter + 1).location;
  return chapter;
}
