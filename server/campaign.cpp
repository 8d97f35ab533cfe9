#include "server/campaign.h"

DESCRIBE(Stage);
DESCRIBE(StrengthFactors);
DESCRIBE(Campaign);

const Stage& Campaign::stage(int level) const {
  int lastLevel = static_cast<int>(stages.size());
  int existingLevel = std::clamp(level, 1, lastLevel);
  return stages[static_cast<size_t>(existingLevel - 1)];
}

// Returns the chapter that contains this stage. It consists of all stages in a row with the same location.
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

  // After the last stage of the campaign, the last chapter is repeated. If it has the stages 1191 to 1200, it then
  // has the stages 1201 to 1210, and so on.
  int stagesInChapter = lastOfChapter - firstOfChapter + 1;
  int wonStages = (level - firstOfChapter) % stagesInChapter;

  auto chapter = make<CampaignData>();
  chapter->location = current.location;

  // Only the last stage of a chapter has a boss. For a level beyond the campaign, `current` is the last stage of
  // all, so each of these stages has a boss.
  chapter->is_boss = current.level == lastOfChapter;

  chapter->first_camp = level - wonStages;
  chapter->last_camp = chapter->first_camp + stagesInChapter - 1;

  bool isLastChapter = lastOfChapter == lastLevel;  // is repeated for ever
  chapter->next_location = isLastChapter ? current.location : stage(lastOfChapter + 1).location;
  return chapter;
}
