#include "game/events/hunt/hunt_answers.h"

#include "game/core/append_to.h"
#include "game/core/string_extensions.h"

DESCRIBE(BossesLoot);
DESCRIBE(HuntPack);
DESCRIBE(HuntJoinPack);
DESCRIBE(HuntResetPack);
DESCRIBE(HuntBuyBattlePack);
DESCRIBE(HuntBuyTokensPack);
DESCRIBE(HuntClaimTokenPack);
DESCRIBE(HuntBoxOpenPost);
DESCRIBE(HuntBoxOpenPack);
DESCRIBE(HuntBuyTrophyPost);
DESCRIBE(HuntBuyTrophyPack);
DESCRIBE(HuntSelectBuffPost);
DESCRIBE(HuntSelectBuffPack);
DESCRIBE(HuntChangeBuffPack);
DESCRIBE(HuntBuyWeakingPost);
DESCRIBE(HuntBuyWeakingPack);
DESCRIBE(HuntGetBossBoxesPost);
DESCRIBE(HuntBoxData);
DESCRIBE(HuntGetBossBoxesPack);

using namespace StringExtensions;

namespace {
// Reads a list of names with counts, such as "damage:2;health:1". `Kind` is the enum that contains the names.
template <class Kind>
List<std::pair<Kind, int>> CountsOf(const Text& list) {
  List<std::pair<Kind, int>> counts;
  for (const auto& entry : ToStrings(list, ';')) {
    auto nameAndCount = ToStrings(entry, ':');
    auto kind = ListExtensions::GetEnumByInidex<Kind>(nameAndCount, 0);
    int count = ListExtensions::GetIntByInidex(nameAndCount, 1);
    counts.emplace_back(kind, count);
  }
  return counts;
}
}  // namespace

LootData* BossesLoot::Get(int bossId) {
  LootData* all[] = {&boss_1, &boss_2, &boss_3, &boss_4, &boss_5, &boss_6, &boss_7, &boss_8, &boss_9, &boss_10};
  bool exists = bossId >= 1 && bossId <= std::ssize(all);
  return exists ? all[bossId - 1] : nullptr;
}

List<int> HuntGetBossBoxesPack::GetOpenedIndexes() const { return ToInts(hunt_box_data.opened, ','); }

// Counts a box that the player has just opened. `type` says how he has paid for it.
void HuntGetBossBoxesPack::SetFromOpenChest(int index, ChestOpenType type) {
  AppendTo(hunt_box_data.opened, ',', std::to_string(index));
  if (type == ChestOpenType::free) ++hunt_box_data.free_cnt;
  if (type == ChestOpenType::ads) {
    ++hunt_box_data.ads_cnt;  // for this boss
    ++hunt_box_ads_day_cnt;   // today, for all bosses
  }
}

void HuntPack::Init() {
  StampTime();
  Buffs.clear();
  for (auto [type, count] : CountsOf<PlayerBuffType>(my_buffs)) AddBuff(type, count);
}

List<BossBuffType> HuntPack::BossBuffs() const { return ToEnums<BossBuffType>(boss_buffs, ';'); }
List<BossBuffType> HuntPack::NullBuffs() const { return ToEnums<BossBuffType>(null_buffs, ';'); }
List<PlayerBuffType> HuntPack::RandomBuffs() const { return ToEnums<PlayerBuffType>(rnd_buffs, ';'); }
List<int> HuntPack::RandomSelect() const { return ToInts(rnd_select, ','); }

// Returns how often the player has bought this debuff against the current boss.
int HuntPack::GetBossWeakingCount(DebuffBossType type) const {
  // One debuff switches off a buff of the boss. The server doesn't count how often the player has bought it, but
  // lists the buffs that are switched off.
  bool switchesOffBuff = type == DebuffBossType::null_buff;
  if (switchesOffBuff) {
    auto switchedOffBuffs = NullBuffs();
    return static_cast<int>(switchedOffBuffs.size());
  }

  const Text& boughtDebuffs = weakings;
  int timesBought = 0;
  for (auto [debuff, count] : CountsOf<DebuffBossType>(boughtDebuffs)) {
    if (debuff == type) timesBought = count;  // if a debuff is listed twice, the last count is the current one
  }
  return timesBought;
}

uint64_t HuntPack::GetValueLoot(AwardType type, int bossId) const {
  if (type != AwardType::coins) return 0;

  const auto* loot = boss_dynamic_loot.Get(bossId);
  return loot ? loot->coins_dollar : 0;
}

template <class Answer>
void HuntPack::BeginRun(const Answer& answer) {
  boss_id = answer.boss_id;
  exp_time = answer.exp_time;
  boss_buffs = answer.boss_buffs;
  rnd_buffs = answer.rnd_buffs;
  weakings = answer.weakings;
  null_buffs = answer.null_buffs;
  tokens_buff = answer.tokens_buff;
  reset_day_cnt = answer.reset_day_cnt;
  no_attempt = false;
  rnd_select.clear();
  my_buffs.clear();
  Init();
}

void HuntPack::SetFromJoin(const HuntJoinPack& join) {
  not_joined = false;
  event_expired = false;
  gold_parts = join.gold_parts;
  BeginRun(join);
}

void HuntPack::SetFromReset(const HuntResetPack& reset) { BeginRun(reset); }

void HuntPack::SetFromChangeBuff(const HuntChangeBuffPack& answer) {
  rnd_buffs = answer.rnd_buffs;
  ChangeBuffAction();
}

// Gives the player a buff that he has chosen from the offered ones.
void HuntPack::SetFromSelectBuff(PlayerBuffType type) {
  if (type != PlayerBuffType::none) AddBuff(type, 1);
  MarkAsTaken(type);
  SelectBuffAction();
}

// Marks one of the offered buffs as taken. If the player is offered the same buff twice, he can take both, one
// after the other.
void HuntPack::MarkAsTaken(PlayerBuffType type) {
  auto offered = RandomBuffs();
  auto takenIndexes = RandomSelect();
  for (int index = 0; index < std::ssize(offered); ++index) {
    bool canBeTaken = offered[index] == type && !takenIndexes.has(index);
    if (!canBeTaken) continue;

    // The list begins with a comma, for example ",0,2". RandomSelect() skips the empty part before it.
    rnd_select += "," + std::to_string(index);
    return;
  }
}

void HuntPack::SetFromBuyWeaking(const HuntBuyWeakingPack& answer) {
  weakings = answer.weakings;

  bool hasSwitchedOffBuff = enumOf<BossBuffType>(answer.null_buff) != BossBuffType::none;
  if (hasSwitchedOffBuff) AppendTo(null_buffs, ';', answer.null_buff);
}

void HuntPack::SetFromBuyBattle(const HuntBuyBattlePack& answer) {
  if (answer.done) no_attempt = false;
}
