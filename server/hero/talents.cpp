// Talents: the player learns them one level at a time, and can reset them all.
#include "game/config/files/talents_setting_data.h"
#include "game/core/append_to.h"
#include "game/core/find.h"
#include "game/hero/hero_answers.h"
#include "server/common.h"

namespace {
// Returns the talents as they are saved: "id:level:type,…".
Text textOf(const TalentData& talents) {
  Text text;
  for (const auto& talent : talents.talentItems)
    AppendTo(text, ',', fmt::format("{}:{}:{}", talent->id, talent->level, talent->type));
  return text;
}

// Returns what the player has selected for a talent that works only for one thing, such as a colour. Throws a
// Refusal if the talent doesn't allow the selection. For all other talents, returns an empty text.
Text checkedSelection(const TalentInfo& talent, const Text& selected) {
  if (talent.selector.empty()) return "";

  bool isAllowed = StringExtensions::ToStrings(talent.selector, ',').has(selected);
  if (!isAllowed) throw Refusal("bad_selector", selected);
  return selected;
}

// Writes the numbers of all and of spent talent points to the answer.
template <class Pack>
void tellPoints(const Profile& hero, Pack& answer) {
  answer.tal_pts = std::to_string(hero.tal_pts);
  answer.tal_used_pts = hero.tal_used_pts;
}
}  // namespace

// Shows a red dot if the player has won talent points on a leaderboard while he was away. The client knows about
// all other new points from the answers that bring them.
FOR_MAIN(GameServer& server, MainPack& answer) {
  auto wonPoints = std::ranges::count(answer.top_wins, TopWin::TopBonusType::talent_point_add, &TopWin::BonusType);
  if (wonPoints > 0) answer.indicators.push_back("talents");
}

// Returns the talent with this id. Throws a Refusal if it is still locked. Each talent opens when the player has
// spent a certain number of points.
static Ptr<TalentInfo> unlockedTalent(const Player& player, const Text& id) {
  auto talent = config<TalentsSettingData>().GetById(StringExtensions::ToInt(id));
  if (!talent || !talent->IsReady()) throw Refusal("unknown_talent", id);

  bool isOpen = player.main.profile->tal_used_pts >= static_cast<uint64_t>(talent->open_pts);
  if (!isOpen) throw Refusal("talent_locked");
  return talent;
}

// Raises a talent by one level.
ENDPOINT("/hero/talent_upgrade", GameServer& server, const UpgradeTalentPost& post, UpgradeTalentPack& answer) {
  auto& main = server.player.main;
  auto talent = unlockedTalent(server.player, post.id);
  TalentData talents(main.tal_data);
  auto learnt = FindFirst(talents.talentItems, &TalentItemData::id, talent->id);
  int level = learnt ? learnt->level : 0;
  if (level >= talent->max_lvl) throw Refusal("max_level");

  // Some talents work only for one colour or one kind of item. The player selects it with the first level, and all
  // later levels keep this selection.
  Text selection = learnt ? learnt->type : checkedSelection(*talent, post.selector);

  pay(server.player, ResourceType::talents, static_cast<uint64_t>(talent->GetPrice(level)));
  answer.level = level + 1;
  talents.SetTalentProgress(talent->id, answer.level, selection);
  main.tal_data = textOf(talents);
  tellPoints(*main.profile, answer);
}

ENDPOINT("/hero/talents_reset", GameServer& server, const NoForm&, ResetTalentPack& answer) {
  auto& main = server.player.main;
  if (main.profile->tal_used_pts == 0) throw Refusal("no_talents");
  payRubies(server.player, global().talents_reset_price, answer);
  main.tal_data.clear();
  main.profile->tal_used_pts = 0;
  tellPoints(*main.profile, answer);
}
