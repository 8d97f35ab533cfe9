// Talents: the player learns them one level at a time, and can reset them all.
#include "game/config/files/talents_setting_data.h"
#include "game/core/append_to.h"
#include "game/core/find.h"
#include "game/hero/hero_answers.h"
#include "server/common.h"

namespace {
// Writes the talents as they are saved: "id:level:type,…".
Text textOf(const TalentData& talents) {
  Text text;
  for (const auto& talent : talents.talentItems)
    AppendTo(text, ',', fmt::format("{}:{}:{}", talent->id, talent->level, talent->type));
  return text;
}

// Some talents work for one thing that the player selects, such as a colour. Returns the selection if the talent
// allows it, and an empty text for all other talents.
Text checkedSelection(const TalentInfo& talent, const Text& selected) {
  if (talent.selector.empty()) return "";

  bool isAllowed = StringExtensions::ToStrings(talent.selector, ',').has(selected);
  if (!isAllowed) throw Refusal("bad_selector", selected);
  return selected;
}

template <class Pack>
void tellPoints(const Profile& hero, Pack& answer) {
  answer.tal_pts = std::to_string(hero.tal_pts);
  answer.tal_used_pts = hero.tal_used_pts;
}
}  // namespace

// Shows a red dot if a leaderboard has brought talent points while the player was away. The client knows of all
// other new points from the answers that bring them.
FOR_MAIN {
  auto wonPoints = std::ranges::count(answer.top_wins, TopWin::TopBonusType::talent_point_add, &TopWin::BonusType);
  if (wonPoints > 0) answer.indicators.push_back("talents");
}

// Returns the talent with this id. Throws a Refusal if the player can't learn it yet. Each talent opens when the
// player has spent a number of points.
static Ptr<TalentInfo> unlockedTalent(const Player& player, const Text& id) {
  auto talent = config<TalentsSettingData>().GetById(StringExtensions::ToInt(id));
  if (!talent || !talent->IsReady()) throw Refusal("unknown_talent", id);

  bool isOpen = player.main.profile->tal_used_pts >= static_cast<uint64_t>(talent->open_pts);
  if (!isOpen) throw Refusal("talent_locked");
  return talent;
}

// Raises a talent by one level.
ENDPOINT("/hero/talent_upgrade", UpgradeTalentPost, UpgradeTalentPack) {
  auto& main = server.player.main;
  auto talent = unlockedTalent(server.player, post.id);
  TalentData talents(main.tal_data);
  auto learnt = FindFirst(talents.talentItems, &TalentItemData::id, talent->id);
  int level = learnt ? learnt->level : 0;
  if (level >= talent->max_lvl) throw Refusal("max_level");

  // With the first level of some talents, the player chooses the colour or the kind of item for which they work.
  Text selection = learnt ? learnt->type : checkedSelection(*talent, post.selector);

  pay(server.player, ResourceType::talents, static_cast<uint64_t>(talent->GetPrice(level)));
  answer.level = level + 1;
  talents.SetTalentProgress(talent->id, answer.level, selection);
  main.tal_data = textOf(talents);
  tellPoints(*main.profile, answer);
}

ENDPOINT("/hero/talents_reset", NoForm, ResetTalentPack) {
  auto& main = server.player.main;
  if (main.profile->tal_used_pts == 0) throw Refusal("no_talents");
  payRubies(server.player, global().talents_reset_price, answer);
  main.tal_data.clear();
  main.profile->tal_used_pts = 0;
  tellPoints(*main.profile, answer);
}
