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
  const auto& current = stage(level);      // beyond the campaign, this is its last stage
  int lastLevel = static_cast<int>(stages.size());

  int first = current.level;
  while (first > 1 && stage(first - 1).location == current.location) --first;
  int last = current.level;
  while (last < lastLevel && stage(last + 1).location == current.location) ++last;

  // Beyond the campaign, the last chapter is repeated. For example, the stages 1201 to 1210 repeat the stages 1191
  // to 1200.
  int length = last - first + 1;
  int repetitions = (level - first) / length;

  auto chapter = make<CampaignData>();
  chapter->first_camp = first + repetitions * length;
  chapter->last_camp = last + repetitions * length;

  // This field is about the stage, not about the chapter: only the last stage of a chapter has a boss. Beyond the
  // campaign, every stage has one, because `current` is always the last stage there.
  bool isLastStage = current.level == last;
  chapter->is_boss = isLastStage;

  chapter->location = current.location;
  chapter->next_location = stage(last + 1).location;
  return chapter;
}
