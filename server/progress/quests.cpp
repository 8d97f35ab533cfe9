// Quests ask the player to do something a number of times. All that he does is counted (feats.h). The progress of a
// quest is the present count, less the count when the quest began. There are three lines of quests (QuestType):
// - `common` and `arena`: three quests a day. Each of them brings a key, and three keys open a chest.
// - `clans`: one quest at a time, with a limit for each week. The keys of all members fill the clan's chests.
#include "game/player/clan.h"
#include "game/progress/quests/quest_requests.h"
#include "server/common.h"
#include "server/duels/duel.h"

namespace {
constexpr size_t questsADay = QuestsSettingData::keysForBigChest;
constexpr int64_t secondsPerMembersKey = 8 * hourSeconds;  // the other members of the clan find a key every 8 hours
constexpr uint64_t clanQuestWins = 3;  // a clan's quest pays as many coins as so many won battles

// A quest that the player has got.
struct ActiveQuest {
  RECORD(ActiveQuest);
  FIELD(id, int) = 0;
  FIELD(from, uint64_t) = 0;     // the count of the feat when the quest began
  FIELD(claimed, bool) = false;  // the player has taken the reward
};
DESCRIBE(ActiveQuest);

// The player's quests of one QuestType.
struct QuestLine {
  RECORD(QuestLine);
  FIELD(quests, List<ActiveQuest>);
  FIELD(deals, int) = 0;  // how often new quests were chosen in this day or week
  FIELD(taken, int) = 0;  // how many rewards of quests the player has taken in this day or week
  FIELD(chest_taken, bool) = false;  // the player has taken the chest of the day
};
DESCRIBE(QuestLine);

struct QuestsState {
  RECORD(QuestsState);
  FIELD(common, QuestLine);
  FIELD(arena, QuestLine);
  FIELD(crew, QuestLine);          // the quests of the clan
  FIELD(crew_keys, int) = 0;       // keys for the clan's next chest
  FIELD(crew_chests, int) = 0;     // full chests of the clan
  FIELD(last_visit, int64_t) = 0;  // the day of the last "/main"
};
STATE(quests, QuestsState);

// Returns the saved state of the quests. The caller can change it, although `server` is const.
QuestsState& stateOf(const GameServer& server) { return server.player.state<QuestsState>(); }

// Returns the settings of a quest. `id` must be the id of an existing quest.
const QuestItem& itemOf(int id) { return *config<QuestsSettingData>().GetById(id); }

bool hasClan(const GameServer& server) { return server.player.main.HasClan(); }

// Returns the player's quests of this type. Throws a Refusal for the clan's quests if he has no clan.
QuestLine& lineOf(const GameServer& server, QuestType type) {
  switch (type) {
    case QuestType::common: return stateOf(server).common;
    case QuestType::arena: return stateOf(server).arena;
    case QuestType::clans:
      if (!hasClan(server)) throw Refusal("not_in_clan");
      return stateOf(server).crew;         // saved data calls a clan "crew"
    default: throw Refusal("unknown_type");
  }
}

// Returns whether the player has already got quests of this type today, or in this week for the clan's quests. He
// may have completed them since then.
bool wereQuestsChosen(const QuestLine& line) { return line.deals > 0; }

// Returns whether the quest asks for victories in a row.
bool isStreak(const QuestItem& item) { return enumOf<Feat>(item.feat) == Feat::arena_streak; }

// Returns the player's count of what the quest asks for. For a streak, this is the best one of the day.
uint64_t countOf(const Player& player, const QuestItem& item) {
  return tally(player, enumOf<Feat>(item.feat), isStreak(item) ? Period::day : Period::ever);
}

// Returns the lowest level for which there are quests of this type.
int openingLevel(QuestType type) {
  int level = INT_MAX;
  for (const auto& item : config<QuestsSettingData>().items) {
    if (item->QuestType() == type) level = std::min(level, item->level);
  }
  return level;
}

// Returns how often a player of this level can still upgrade the hero's health and damage. Each can be raised up
// to the player's level.
int upgradesLeft(const Profile& hero, int level) {
  return 2 * level - StringExtensions::ToInt(hero.health_level) - StringExtensions::ToInt(hero.damage_level);
}

// Returns how many battles the player has left in a running duel.
int duelBattlesLeft(const Player& player) {
  const auto& duel = player.state<DuelState>().current;
  return duel && duel->isRunning(player.now) ? duel->attacksLeft() : 0;
}

// Returns whether the player can work on the quest at present. With an impossible quest, he could get neither the
// chest of the day nor further quests of the clan.
bool isPossible(const Player& player, const QuestItem& item, int level) {
  switch (enumOf<Feat>(item.feat)) {
    case Feat::duel_win: return duelBattlesLeft(player) >= item.limit;
    case Feat::upgrade: return upgradesLeft(*player.main.profile, level) >= item.limit;
    default: return true;
  }
}

// Returns whether the quest can begin now. A quest about a streak counts the best streak of the whole day, so it
// begins only with the first quests of the day. Later, it could be complete at once.
bool canBeginNow(const QuestItem& item, const QuestLine& line) {
  bool isFirstChoice = !wereQuestsChosen(line);
  return isFirstChoice || !isStreak(item);
}

// Returns the quests of this type that the player can get now.
List<Ptr<QuestItem>> possibleQuests(const GameServer& server, QuestType type, const QuestLine& line) {
  // If the player's level is still too low for any quest, choose as if he had the lowest level with quests. He may
  // reach this level today, and quests are chosen only once a day.
  int level = std::max(server.player.level(), openingLevel(type));

  List<Ptr<QuestItem>> possible;
  for (const auto& item : config<QuestsSettingData>().items) {
    bool isForPlayer = item->QuestType() == type && item->level <= level;
    bool canGet = isForPlayer && canBeginNow(*item, line) && isPossible(server.player, *item, level);
    if (canGet) possible.push_back(item);
  }
  return possible;
}

// Returns a quest that begins now. Usually, only what the player does from now on counts for it. If the quest asks
// for victories in a row, his best streak of the whole day counts.
ActiveQuest startedQuest(const Player& player, const QuestItem& item) {
  uint64_t countBefore = isStreak(item) ? 0 : countOf(player, item);
  return {.id = item.id, .from = countBefore};
}

// Returns the random numbers for a choice of quests. They depend only on the day and on how often quests were
// chosen before. So nothing else that the player does changes which quests he gets.
Dice diceForChoice(int64_t now, int choicesBefore) {
  constexpr int64_t mostChoicesADay = 100;
  int64_t today = numberOf(Period::day, now);
  return Dice(static_cast<uint64_t>(today * mostChoicesADay + choicesBefore));
}

// Gives the player new quests of this type, in place of the present ones.
void chooseQuests(GameServer& server, QuestType type) {
  auto& line = lineOf(server, type);
  auto choices = possibleQuests(server, type, line);
  diceForChoice(server.now(), /*choicesBefore=*/line.deals).shuffle(choices);
  ++line.deals;

  // The present quests come last, so they are repeated only if there are too few others.
  auto isNew = [&](const auto& item) { return std::ranges::count(line.quests, item->id, &ActiveQuest::id) == 0; };
  std::ranges::partition(choices, isNew);
  size_t questCount = type == QuestType::clans ? 1 : questsADay;
  choices.resize(std::min(choices.size(), questCount));

  line.quests.clear();
  for (const auto& item : choices) line.quests.push_back(startedQuest(server.player, *item));
}

// Returns a quest as the client shows it, with its progress and whether the reward can be claimed.
Ptr<QuestData> dataOf(const Player& player, const ActiveQuest& quest) {
  const auto& item = itemOf(quest.id);
  uint64_t countAtStart = quest.from;
  uint64_t countSinceStart = countOf(player, item) - countAtStart;
  int progress = static_cast<int>(std::min<uint64_t>(countSinceStart, item.limit));

  // The client calls a quest `complete` only when the player has taken the reward. Before, it is `collect`.
  auto state = QuestState::open;
  if (quest.claimed) state = QuestState::complete;
  else if (progress >= item.limit) state = QuestState::collect;
  return make<QuestData>(QuestData{.qst_id = quest.id, .progress = progress, .state = static_cast<int>(state)});
}

List<Ptr<QuestData>> questsOf(const GameServer& server, QuestType type) {
  List<Ptr<QuestData>> data;
  for (const auto& quest : lineOf(server, type).quests) data.push_back(dataOf(server.player, quest));
  return data;
}

// Returns the name by which useToday() counts the videos that the player watches to get new quests.
Text videosOf(QuestType type) { return "quests_" + Text(nameOf(type)); }
// Returns how many of these videos the player can watch in a day.
int videosADay(QuestType type) {
  bool isArena = type == QuestType::arena;
  return isArena ? global().quests_ads_refresh_day_limit_arena() : global().quests_ads_refresh_day_limit();
}

// Returns the coins that a quest of the clan brings.
uint64_t clanCoins(const GameServer& server) { return clanQuestWins * coinsOfWin(server.player.level()); }

// Writes the quests of the day, and what the player has already taken for them, to the answer.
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

// Returns whether the player can open the chest of the day, or a chest of the clan.
bool isChestReady(const GameServer& server, QuestType type) {
  const auto& line = lineOf(server, type);
  if (type == QuestType::clans) return stateOf(server).crew_chests > 0;
  return line.taken >= QuestsSettingData::keysForBigChest && !line.chest_taken;
}

// Returns whether the player can take any reward now, from a quest of this type or from a chest.
bool hasReward(const GameServer& server, QuestType type) {
  if (isChestReady(server, type)) return true;
  return std::ranges::any_of(questsOf(server, type), [](const auto& quest) { return quest->Is(QuestState::collect); });
}

// Adds keys for the clan's chests. Enough keys fill a chest.
void addClanKeys(QuestsState& state, int keys) {
  int keysPerChest = global().clans_quests_keys_for_chest;
  state.crew_keys += keys;
  state.crew_chests += state.crew_keys / keysPerChest;
  state.crew_keys %= keysPerChest;
}

// Gives the reward for the clan's quest, and chooses the next quest if the limit of the week isn't reached.
void claimClanQuest(GameServer& server, QuestClaimRewardPack& answer) {
  auto& state = stateOf(server);
  answer.coins_add = static_cast<int64_t>(clanCoins(server));
  answer.tokens_add = static_cast<uint64_t>(global().clans_quests_collect_tokens);
  give(server, fmt::format("coins:{};clan_tokens:{}", answer.coins_add, answer.tokens_add));
  addClanKeys(state, 1);

  if (state.crew.taken < global().clans_quests_week_limit) chooseQuests(server, QuestType::clans);
  else state.crew.quests.clear();

  answer.keys = state.crew_keys;
  answer.chests = state.crew_chests;
  answer.count = state.crew.taken;
  answer.data_clans = questsOf(server, QuestType::clans);
}
}  // namespace

// Each day, the quests of the lines `common` and `arena` begin anew.
AT_END_OF(day, GameServer& server, int64_t ended) {
  for (auto type : {QuestType::common, QuestType::arena}) lineOf(server, type) = {};
}

// Each week, the quests of the clan (`crew`) begin anew. The clan's keys and chests stay.
AT_END_OF(week, GameServer& server, int64_t ended) { stateOf(server).crew = {}; }

// Adds the keys that the other members of the clan have found. If the player was away for long, these keys fill
// one chest at most.
static void addKeysOfMembers(GameServer& server, int64_t before, int64_t now) {
  bool hasOtherMembers = server.player.main.clan->users > 1;
  if (!hasOtherMembers) return;

  // The members find their keys at fixed times: at 0:00, 8:00 and 16:00. Count these times between the two dates.
  // (Both dates are seconds since 1970, so each division gives the number of keys since then.)
  int64_t newKeys = now / secondsPerMembersKey - before / secondsPerMembersKey;
  int64_t keysPerChest = global().clans_quests_keys_for_chest;
  addClanKeys(stateOf(server), static_cast<int>(std::min(newKeys, keysPerChest)));
}

// Chooses the first quests of a new day or week, and adds the keys that the other members of the clan have found.
AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) {
  auto& state = stateOf(server);
  for (auto type : {QuestType::common, QuestType::arena}) {
    if (!wereQuestsChosen(lineOf(server, type))) chooseQuests(server, type);
  }

  if (!hasClan(server)) {
    state.crew_keys = 0;
    state.crew_chests = 0;
    return;
  }
  if (!wereQuestsChosen(state.crew)) chooseQuests(server, QuestType::clans);
  addKeysOfMembers(server, before, now);
}

// Completes each answer of "/main", by which the client loads the player's state. Lets the client open the quests
// at the player's first visit of a day, and shows red dots if he can take a reward.
FOR_MAIN(GameServer& server, MainPack& answer) {
  int64_t today = numberOf(Period::day, server.now());
  int64_t lastVisit = stateOf(server).last_visit;
  stateOf(server).last_visit = today;

  bool isNewPlayer = lastVisit == 0;
  bool isFirstVisitToday = lastVisit != today;
  bool hasQuests = server.player.level() >= openingLevel(QuestType::common);
  if (isFirstVisitToday && hasQuests && !isNewPlayer) answer.quests_open = true;

  if (hasReward(server, QuestType::common)) answer.indicators.push_back("quests");
  if (hasReward(server, QuestType::arena)) answer.indicators.push_back("quests_arena");
  if (hasClan(server) && hasReward(server, QuestType::clans)) answer.indicators.push_back("quests_clans");
}

ENDPOINT("/quests", GameServer& server, const NoForm&, QuestPack& answer) {
  tellDay(server, QuestType::common, answer);
}
ENDPOINT("/quests/arena", GameServer& server, const NoForm&, QuestPack& answer) {
  tellDay(server, QuestType::arena, answer);
}

ENDPOINT("/quests/clans", GameServer& server, const NoForm&, QuestPack& answer) {
  const auto& state = stateOf(server);
  answer.data_clans = questsOf(server, QuestType::clans);
  answer.info_clans->exp_time = secondsLeft(Period::week, server.now());
  answer.info_clans->keys = state.crew_keys;
  answer.info_clans->chests = state.crew_chests;
  answer.info_clans->count = state.crew.taken;
  answer.info_clans->collect_coins = clanCoins(server);
}

// Gives the player new quests for a video. He must already have taken the chest of the day for the old ones.
ENDPOINT("/quests/ads_refresh", GameServer& server, const QuestTypePost& post, QuestAdsRefreshPack& answer) {
  auto type = enumOf<QuestType>(post.type_);
  auto& line = lineOf(server, type);
  if (!line.chest_taken) throw Refusal("quests_not_finished");
  useToday(server.player, videosOf(type), videosADay(type));  // throws a Refusal after the last video of the day

  // Now the player can also take the rewards of the new quests, and another chest of the day.
  line.taken = 0;
  line.chest_taken = false;
  chooseQuests(server, type);
  tellDay(server, type, answer);
}

// Gives the player the reward of a completed quest: a small chest, and a key for the chest of the day. A quest of
// the clan brings coins and tokens instead.
ENDPOINT("/quests/claim_quest_reward", GameServer& server, const QuestClaimRewardPost& post,
         QuestClaimRewardPack& answer) {
  auto item = config<QuestsSettingData>().GetById(post.qst_id);
  auto type = item ? item->QuestType() : QuestType::none;
  auto& line = lineOf(server, type);  // throws a Refusal if there is no such quest
  auto quest = std::ranges::find(line.quests, post.qst_id, &ActiveQuest::id);
  if (quest == line.quests.end()) throw Refusal("nothing_to_claim");

  bool canClaim = dataOf(server.player, *quest)->Is(QuestState::collect);
  if (!canClaim) throw Refusal("nothing_to_claim");
  quest->claimed = true;
  ++line.taken;  // each taken reward is a key for the chest of the day
  if (type == QuestType::clans) return claimClanQuest(server, answer);

  auto chest = type == QuestType::arena ? ChestType::quests_arena_small : ChestType::quests_small;
  answer.keys_add = 1;
  answer.items = grant(server, loot(server, chest));
}

// Opens all full chests of the clan.
static Awards openClanChests(GameServer& server) {
  Awards awards;
  auto& chests = stateOf(server).crew_chests;
  for (; chests > 0; --chests) append(awards, grant(server, loot(server, ChestType::quests_clan)));
  return awards;
}

// Opens the chest of the day, which the player can do only once.
static Awards openChestOfDay(GameServer& server, QuestType type) {
  lineOf(server, type).chest_taken = true;
  auto chest = type == QuestType::arena ? ChestType::quests_arena : ChestType::quests;
  return grant(server, loot(server, chest));
}

ENDPOINT("/quests/claim_chest_reward", GameServer& server, const QuestTypePost& post, QuestClaimKeyPack& answer) {
  auto type = enumOf<QuestType>(post.type_);
  if (!isChestReady(server, type)) throw Refusal("nothing_to_claim");

  bool isOfClan = type == QuestType::clans;
  answer.items = isOfClan ? openClanChests(server) : openChestOfDay(server, type);
  answer.chests_collected = !isOfClan;  // this field is only for the chest of the day
}

ENDPOINT("/quests/change_clan_quest", GameServer& server, const NoForm&, QuestChangeClanPack& answer) {
  if (lineOf(server, QuestType::clans).quests.empty()) throw Refusal("no_quest");
  payRubies(server.player, global().clans_quests_change_price, answer);
  chooseQuests(server, QuestType::clans);
  answer.data_clans = questsOf(server, QuestType::clans);
}

// Sells one more quest of the clan after the player has reached the limit of the week.
ENDPOINT("/quests/buy_clan_quest", GameServer& server, const NoForm&, QuestBuyClanPack& answer) {
  auto& line = lineOf(server, QuestType::clans);
  if (!line.quests.empty()) throw Refusal("quests_left");
  payRubies(server.player, global().clans_quests_buy_price, answer);
  --line.taken;  // so that one more quest is below the limit of the week
  answer.count = line.taken;
  chooseQuests(server, QuestType::clans);
  answer.data_clans = questsOf(server, QuestType::clans);
}

// Completes the player's quests of this type, as if he had done everything that they still ask for.
static void completeQuests(GameServer& server, QuestType type) {
  for (const auto& quest : questsOf(server, type)) {
    const auto& item = itemOf(quest->qst_id);
    count(server, enumOf<Feat>(item.feat), static_cast<uint64_t>(item.limit - quest->progress));
  }
}

// The test order `quest LINE ID…` gives the player these quests, and `quest done LINE` completes his present ones.
// LINE is the name of a QuestType, such as `arena`.
ORDER("quest", GameServer& server, OrderWords& words) {
  auto first = words.next();
  if (first == "done") return completeQuests(server, words.choice<QuestType>());

  auto type = enumOf<QuestType>(first);
  auto& line = lineOf(server, type);
  line.quests.clear();
  while (!words.isOver()) {
    auto item = config<QuestsSettingData>().GetById(static_cast<int>(words.number()));
    bool isOfLine = item && item->QuestType() == type;
    if (!isOfLine) throw Refusal("bad_order", "the line has no such quest");
    line.quests.push_back(startedQuest(server.player, *item));
  }
}
