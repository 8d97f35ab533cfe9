// Quests read the player's feats from the moment they were dealt. The server and the arena deal three a day, whose keys
// open a chest; the clan has one at a time, ten a week, and its chest fills with the keys of all hands.
#include "game/player/clan.h"
#include "game/progress/quests/quest_requests.h"
#include "server/common.h"
#include "server/duels/duel.h"

namespace {
constexpr size_t questsADay = QuestsSettingData::keysForBigChest;
constexpr int64_t memberKeySeconds = 8 * hourSeconds;
constexpr uint64_t winsOfClanQuest = 3;  // what it pays

struct Dealt {
  RECORD(Dealt);
  FIELD(id, int) = 0;
  FIELD(from, uint64_t) = 0;  // the feat's count when it was dealt
  FIELD(claimed, bool) = false;
};
DESCRIBE(Dealt);

struct QuestLine {
  RECORD(QuestLine);
  FIELD(quests, List<Dealt>);
  FIELD(deals, int) = 0;  // in this period
  FIELD(taken, int) = 0;  // rewards of quests, since the last deal of a day's line
  FIELD(chest_taken, bool) = false;
};
DESCRIBE(QuestLine);

struct QuestsState {
  RECORD(QuestsState);
  FIELD(common, QuestLine);
  FIELD(arena, QuestLine);
  FIELD(crew, QuestLine);
  FIELD(crew_keys, int) = 0;
  FIELD(crew_chests, int) = 0;
  FIELD(last_visit, int64_t) = 0;  // the day of the last "/main"
};
STATE(quests, QuestsState);

QuestsState& stateOf(const GameServer& server) { return server.player.state<QuestsState>(); }
const QuestItem& itemOf(int id) { return *config<QuestsSettingData>().GetById(id); }
bool hasClan(const GameServer& server) { return server.player.main.HasClan(); }

QuestLine& lineOf(const GameServer& server, QuestType type) {
  if (type == QuestType::none) throw Refusal("unknown_type");
  if (type == QuestType::clans && !hasClan(server)) throw Refusal("not_in_clan");
  auto& state = stateOf(server);
  return type == QuestType::common ? state.common : type == QuestType::arena ? state.arena : state.crew;
}

// A streak is the day's best, not a sum.
bool isStreak(const QuestItem& item) { return enumOf<Feat>(item.feat) == Feat::arena_streak; }
uint64_t countOf(const Player& player, const QuestItem& item) {
  return tally(player, enumOf<Feat>(item.feat), isStreak(item) ? Period::day : Period::ever);
}

int openingLevel(QuestType type) {
  int level = INT_MAX;
  for (const auto& item : config<QuestsSettingData>().items)
    if (item->QuestType() == type) level = std::min(level, item->level);
  return level;
}

// Health and damage can each be upgraded up to the player's level.
int upgradesLeft(const Profile& hero, int level) {
  return 2 * level - StringExtensions::ToInt(hero.health_level) - StringExtensions::ToInt(hero.damage_level);
}

// A quest that can't be done would keep the player from the day's chest, or hold up the clan's week.
bool isPossible(const MainPack& main, const QuestItem& item, int level) {
  switch (enumOf<Feat>(item.feat)) {
    case Feat::duel_win: return mayDuel(main);
    case Feat::upgrade: return upgradesLeft(*main.profile, level) >= item.limit;
    default: return true;
  }
}

// Others than those before, of what he can do at his level. They follow from the day, and leave his dice alone.
void deal(GameServer& server, QuestType type) {
  auto& line = lineOf(server, type);
  int level = std::max(server.player.level(), openingLevel(type));
  auto offered = config<QuestsSettingData>().items;
  std::erase_if(offered, [&](const auto& item) {
    return item->QuestType() != type || item->level > level || !isPossible(server.player.main, *item, level) ||
           (isStreak(*item) && line.deals > 0);
  });
  Dice(static_cast<uint64_t>(numberOf(Period::day, server.now()) * 100 + line.deals++)).shuffle(offered);
  std::ranges::partition(offered,
                         [&](const auto& item) { return std::ranges::count(line.quests, item->id, &Dealt::id) == 0; });
  offered.resize(std::min(offered.size(), type == QuestType::clans ? 1 : questsADay));
  line.quests.clear();
  for (const auto& item : offered)
    line.quests.push_back({.id = item->id, .from = isStreak(*item) ? 0 : countOf(server.player, *item)});
}

Ptr<QuestData> tell(const Player& player, const Dealt& quest) {
  const auto& item = itemOf(quest.id);
  int progress = static_cast<int>(std::min<uint64_t>(countOf(player, item) - quest.from, item.limit));
  auto state = quest.claimed ? QuestState::complete : progress >= item.limit ? QuestState::collect : QuestState::open;
  return make<QuestData>(QuestData{.qst_id = quest.id, .progress = progress, .state = static_cast<int>(state)});
}

List<Ptr<QuestData>> questsOf(const GameServer& server, QuestType type) {
  List<Ptr<QuestData>> data;
  for (const auto& quest : lineOf(server, type).quests) data.push_back(tell(server.player, quest));
  return data;
}

Text videosOf(QuestType type) { return "quests_" + Text(nameOf(type)); }
uint64_t clanCoins(const GameServer& server) { return winsOfClanQuest * coinsOfWin(server.player.level()); }

template <class Pack>
void tellDay(const GameServer& server, QuestType type, Pack& answer) {
  const auto& line = lineOf(server, type);
  answer.info = make<QuestInfo>();
  answer.info->exp_time = secondsLeft(Period::day, server.now());
  answer.info->keys = line.taken;
  answer.info->chest_collected = line.chest_taken;
  answer.info->ads_refresh_cnt = usedToday(server.player, videosOf(type));
  answer.data = questsOf(server, type);
}

bool isChestReady(const GameServer& server, QuestType type) {
  if (type == QuestType::clans) return stateOf(server).crew_chests > 0;
  const auto& line = lineOf(server, type);
  return line.taken >= QuestsSettingData::keysForBigChest && !line.chest_taken;
}

bool hasReward(const GameServer& server, QuestType type) {
  return isChestReady(server, type) ||
         std::ranges::any_of(questsOf(server, type), [](const auto& quest) { return quest->Is(QuestState::collect); });
}

void addClanKeys(QuestsState& state, int keys) {
  state.crew_keys += keys;
  state.crew_chests += state.crew_keys / global().clans_quests_keys_for_chest;
  state.crew_keys %= global().clans_quests_keys_for_chest;
}

void claimForClan(GameServer& server, QuestClaimRewardPack& answer) {
  auto& state = stateOf(server);
  answer.coins_add = static_cast<int64_t>(clanCoins(server));
  answer.tokens_add = static_cast<uint64_t>(global().clans_quests_collect_tokens);
  give(server, fmt::format("coins:{};clan_tokens:{}", answer.coins_add, answer.tokens_add));
  addClanKeys(state, 1);
  if (state.crew.taken < global().clans_quests_week_limit) deal(server, QuestType::clans);
  else state.crew.quests.clear();
  answer.keys = state.crew_keys;
  answer.chests = state.crew_chests;
  answer.count = state.crew.taken;
  answer.data_clans = questsOf(server, QuestType::clans);
}
}  // namespace

AT_END_OF(day) {
  for (auto type : {QuestType::common, QuestType::arena}) lineOf(server, type) = {};
}

AT_END_OF(week) { stateOf(server).crew = {}; }

AS_TIME_PASSES {
  auto& state = stateOf(server);
  for (auto type : {QuestType::common, QuestType::arena})
    if (lineOf(server, type).deals == 0) deal(server, type);
  if (!hasClan(server)) {
    state.crew_keys = state.crew_chests = 0;
    return;
  }
  if (state.crew.deals == 0) deal(server, QuestType::clans);
  // However long he was away, the members fill one chest at most.
  int64_t keys =
      std::min<int64_t>(now / memberKeySeconds - before / memberKeySeconds, global().clans_quests_keys_for_chest);
  if (server.player.main.clan->users > 1) addClanKeys(state, static_cast<int>(keys));
}

// Who comes back on another day is shown the new quests.
FOR_MAIN {
  int64_t today = numberOf(Period::day, server.now());
  int64_t lastVisit = std::exchange(stateOf(server).last_visit, today);
  if (lastVisit != 0 && lastVisit != today && server.player.level() >= openingLevel(QuestType::common))
    answer.quests_open = true;
  if (hasReward(server, QuestType::common)) answer.indicators.push_back("quests");
  if (hasReward(server, QuestType::arena)) answer.indicators.push_back("quests_arena");
  if (hasClan(server) && hasReward(server, QuestType::clans)) answer.indicators.push_back("quests_clans");
}

ENDPOINT("/quests", NoForm, QuestPack) { tellDay(server, QuestType::common, answer); }
ENDPOINT("/quests/arena", NoForm, QuestPack) { tellDay(server, QuestType::arena, answer); }

ENDPOINT("/quests/clans", NoForm, QuestPack) {
  const auto& state = stateOf(server);
  answer.data_clans = questsOf(server, QuestType::clans);
  answer.info_clans->exp_time = secondsLeft(Period::week, server.now());
  answer.info_clans->keys = state.crew_keys;
  answer.info_clans->chests = state.crew_chests;
  answer.info_clans->count = state.crew.taken;
  answer.info_clans->collect_coins = clanCoins(server);
}

ENDPOINT("/quests/ads_refresh", QuestTypePost, QuestAdsRefreshPack) {
  auto type = enumOf<QuestType>(post.type_);
  auto& line = lineOf(server, type);
  if (!line.chest_taken) throw Refusal("quests_not_finished");
  useToday(server.player, videosOf(type),
           type == QuestType::arena ? global().quests_ads_refresh_day_limit_arena()
                                    : global().quests_ads_refresh_day_limit());
  line.taken = 0;
  line.chest_taken = false;
  deal(server, type);
  tellDay(server, type, answer);
}

ENDPOINT("/quests/claim_quest_reward", QuestClaimRewardPost, QuestClaimRewardPack) {
  auto item = config<QuestsSettingData>().GetById(post.qst_id);
  auto type = item ? item->QuestType() : QuestType::none;
  auto& line = lineOf(server, type);
  auto quest = std::ranges::find(line.quests, post.qst_id, &Dealt::id);
  if (quest == line.quests.end() || !tell(server.player, *quest)->Is(QuestState::collect))
    throw Refusal("nothing_to_claim");
  quest->claimed = true;
  ++line.taken;
  if (type == QuestType::clans) return claimForClan(server, answer);
  answer.keys_add = 1;
  answer.items =
      grant(server, loot(server, type == QuestType::arena ? ChestType::quests_arena_small : ChestType::quests_small));
}

ENDPOINT("/quests/claim_chest_reward", QuestTypePost, QuestClaimKeyPack) {
  auto type = enumOf<QuestType>(post.type_);
  auto& line = lineOf(server, type);
  if (!isChestReady(server, type)) throw Refusal("nothing_to_claim");
  if (type == QuestType::clans) {
    for (auto& chests = stateOf(server).crew_chests; chests > 0; --chests)
      append(answer.items, grant(server, loot(server, ChestType::quests_clan)));
    return;
  }
  answer.chests_collected = line.chest_taken = true;
  answer.items = grant(server, loot(server, type == QuestType::arena ? ChestType::quests_arena : ChestType::quests));
}

ENDPOINT("/quests/change_clan_quest", NoForm, QuestChangeClanPack) {
  if (lineOf(server, QuestType::clans).quests.empty()) throw Refusal("no_quest");
  payRubies(server.player, global().clans_quests_change_price, answer);
  deal(server, QuestType::clans);
  answer.data_clans = questsOf(server, QuestType::clans);
}

ENDPOINT("/quests/buy_clan_quest", NoForm, QuestBuyClanPack) {
  auto& line = lineOf(server, QuestType::clans);
  if (!line.quests.empty()) throw Refusal("quests_left");
  payRubies(server.player, global().clans_quests_buy_price, answer);
  answer.count = --line.taken;
  deal(server, QuestType::clans);
  answer.data_clans = questsOf(server, QuestType::clans);
}

// quest LINE ID…: these quests begin now. `quest done LINE`: he has done what the line asks.
ORDER("quest") {
  auto first = words.next();
  if (first == "done") {
    for (const auto& quest : questsOf(server, words.choice<QuestType>())) {
      const auto& item = itemOf(quest->qst_id);
      count(server, enumOf<Feat>(item.feat), static_cast<uint64_t>(item.limit - quest->progress));
    }
    return;
  }
  auto& line = lineOf(server, enumOf<QuestType>(first));
  line.quests.clear();
  while (!words.isOver()) {
    auto item = config<QuestsSettingData>().GetById(static_cast<int>(words.number()));
    if (!item || item->type_ != first) throw Refusal("bad_order", "the line has no such quest");
    line.quests.push_back({.id = item->id, .from = countOf(server.player, *item)});
  }
}
