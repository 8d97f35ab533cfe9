#include "server/campaign.h"

DESCRIBE(Stage);
DESCRIBE(StrengthFactors);
DESCRIBE(Campaign);

const Stage& Campaign::stage(int level) const {
  int lastLevel = static_cast<int>(stages.size());
  int existingLevel = std::clamp(level, 1, lastLevel);
  return stages[static_cast<size_t>(existingLevel - 1)];
}

// Returns the chapter for a level beyond the campaign, where the last chapter is repeated with higher levels. For
// example, if the last chapter has the levels 1191 to 1200, the first repetition has the levels 1201 to 1210.
static Ptr<CampaignData> repeatedChapter(const Campaign& campaign, int level) {
  int lastLevel = static_cast<int>(campaign.stages.size());
  auto chapter = campaign.chapter(lastLevel);
  int length = chapter->StepCount();
  int repetition = (level - chapter->first_camp) / length;  // the first repetition has the number 1

  chapter->first_camp += repetition * length;
  chapter->last_camp += repetition * length;
  return chapter;
}

// Returns the chapter that contains this stage. It consists of all stages in a row with the same location.
Ptr<CampaignData> Campaign::chapter(int level) const {
  int lastLevel = static_cast<int>(stages.size());
  if (level > lastLevel) return repeatedChapter(*this, level);

  const auto& current = stage(level);
  int first = current.level;
  while (first > 1 && stage(first - 1).location == current.location) --first;
  int last = current.level;
  while (last < lastLevel && stage(last + 1).location == current.location) ++last;

  auto chapter = make<CampaignData>();
  chapter->first_camp = first;
  chapter->last_camp = last;
  chapter->is_boss = current.level == last;  // whether this stage has a boss, which only the last of a chapter has
  chapter->location = current.location;
  chapter->next_location = stage(last + 1).location;  // after the last stage, stage() returns the last one again
  return chapter;
}
