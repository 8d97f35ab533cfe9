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
  auto isInChapter = [&](int otherLevel) {
    bool exists = otherLevel >= 1 && otherLevel <= std::ssize(stages);
    return exists && stage(otherLevel).location == current.location;
  };

  int firstOfChapter = current.level;
  while (isInChapter(firstOfChapter - 1)) --firstOfChapter;
  int lastOfChapter = current.level;
  while (isInChapter(lastOfChapter + 1)) ++lastOfChapter;

  auto chapter = make<CampaignData>();
  chapter->location = current.location;
  chapter->is_boss = current.level == lastOfChapter;  // the last stage of a chapter has the boss
  chapter->first_camp = firstOfChapter;
  chapter->last_camp = lastOfChapter;

  // There is no stage after the last one, so stage() returns the last one then. The last chapter follows itself.
  chapter->next_location = stage(lastOfChapter + 1).location;
  return chapter;
}
