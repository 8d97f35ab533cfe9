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
  const auto& current = stage(level);      // the last stage if `level` is beyond it
  int lastLevel = static_cast<int>(stages.size());
  auto isInChapter = [&](int other) {
    return other >= 1 && other <= lastLevel && stage(other).location == current.location;
  };

  int firstOfChapter = current.level;
  while (isInChapter(firstOfChapter - 1)) --firstOfChapter;
  int lastOfChapter = current.level;
  while (isInChapter(lastOfChapter + 1)) ++lastOfChapter;

  // After the last stage of all, the last chapter begins again and again: it has the stages 1191 to 1200, then 1201
  // to 1210, and so on.
  int stagesInChapter = lastOfChapter - firstOfChapter + 1;
  int wonStages = (level - firstOfChapter) % stagesInChapter;

  auto chapter = make<CampaignData>();
  chapter->location = current.location;

  // The last stage of a chapter has the boss. Beyond the last stage of all, each stage is like that one, so it
  // also has its boss.
  chapter->is_boss = current.level == lastOfChapter;

  chapter->first_camp = level - wonStages;
  chapter->last_camp = chapter->first_camp + stagesInChapter - 1;

  bool isLastChapter = lastOfChapter == lastLevel;         // is followed by itself
  chapter->next_location = isLastChapter ? current.location : stage(lastOfChapter + 1).location;
  return chapter;
}
