// The start of a battle: the fighters, the board, and the effects that work from the start.
#include "game/config/files/artifacts_setting_data.h"
#include "game/config/files/bots_setting_data.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/files/talents_setting_data.h"
#include "game/core/find.h"
#include "game/player/bonus_player.h"
#include "game/player/clan.h"
#include "server/battle/fight.h"
#include "server/campaign.h"

using StringExtensions::ToStrings;

namespace {
// A bot has six times as much health as damage, before the factors in StrengthFactors change both.
constexpr double healthPerDamage = 6;

// The board of the very first battle. The tutorial lets the player chain six fire figures. They leave a Wild on
// the board, a figure that fits every colour, and the tutorial lets him use it.
constexpr const char* firstBoard = "2,4,5,5,4,2,2,5,4,2,1,5,3,3,3,2,5,4,3,1,1,1,3,5,4,2,1,1,3,5,4,5,1,5,5,2";

// Returns the colour whose gadgets charge faster. The player has chosen it for one of his talents.
FigureType colourOfGadgetTalent(const MainPack& hero) {
  int talentId = config<TalentsSettingData>().GetIdBattleGadgetBonus();
  auto talent = FindFirst(TalentData(hero.tal_data).talentItems, &TalentItemData::id, talentId);
  return talent ? enumOf(talent->type, FigureType::none) : FigureType::none;
}

// Returns the bonuses from the clan's fort that make gadgets charge faster.
List<BonusesType> gadgetBonusesOfFort(const MainPack& hero) {
  Clan clan;  // reads the levels of the rooms from the text `rooms`
  for (const auto& room : ToStrings(hero.clan->rooms, ',')) clan.AddRoom(room);
  auto levelOfRoom = [&](ClanBuildType type) { return clan.GetRoomIndex(type); };
  return config<ClanFortSettingData>().GetGadgetBonuses(levelOfRoom);
}

// Calculates how many figures charge each gadget. The client calculates the same numbers.
GadgetsLoad neededCharges(const MainPack& hero) {
  GadgetsLoad load;
  load.SetMaxCharget(global().gadget_load_count, colourOfGadgetTalent(hero));
  load.AddClanBonuses(gadgetBonusesOfFort(hero));
  return load;
}

// Returns the board that a test has ordered for the next battle, and forgets the order.
BattleGrid takeOrderedBoard(BattleOrders& orders) {
  BattleGrid board(orders.map, orders.marks);
  orders.map.clear();
  orders.marks.clear();
  return board;
}

// Returns the first board of the battle, without the pieces of an anomaly.
BattleGrid firstGrid(Fight& fight) {
  auto& orders = fight.server.player.state<BattleOrders>();
  bool hasTestOrderedBoard = !orders.map.empty();
  if (hasTestOrderedBoard) return takeOrderedBoard(orders);

  const auto& battle = fight.battle;
  bool hasOnlyFigures = battle.isAgainstRival() || battle.anomaly != AnomalyType::none;
  if (hasOnlyFigures) return BattleGrid::ofColors(fight.dice);

  bool isFirstBattle = battle.kind == BattleType::campaign && battle.level == 1;
  if (isFirstBattle) return BattleGrid(firstBoard);

  bool hasBoss = battle.opponents.back().is_champion;
  return BattleGrid::forLevel(battle.level, hasBoss, fight.dice);
}

void addArtifactAction(Fight& fight, ArtifactType type, const Cells& cells) {
  auto& action = fight.addAction(ActionType::artifact);
  fight.writeBoard(action, cells);
  action.artifact = static_cast<int32_t>(type);
}

// Puts the golden blocks of the artifact `cornucopia` on the board, and returns their cells.
Cells putGoldenBlocks(Fight& fight) {
  // Two anomalies allow no blocks, and the explosions of `dynamite` would destroy the golden blocks.
  auto anomaly = fight.battle.anomaly;
  bool canHaveGold =
      anomaly != AnomalyType::blockage && anomaly != AnomalyType::antigravity && anomaly != AnomalyType::dynamite;
  int count = canHaveGold ? fight.hero.artifact(ArtifactType::cornucopia) : 0;
  return fight.put({FigureType::soft_block_1, ExtBlockType::gold}, count);
}

// Tells the client that the battle begins with this anomaly. In spite of its name, the enum SecSysMode is for all
// anomalies, not only for the security system.
void announceAnomaly(Fight& fight, AnomalyType anomaly) {
  auto& action = fight.addAction(ActionType::anomaly);
  fight.writeBoard(action);
  action.anomaly = static_cast<int32_t>(anomaly);
  action.mode = nameOf(SecSysMode::init);
}

// Fills the board, and tells the client what the anomaly and the artifact `cornucopia` have put on it.
void setUpBoard(Fight& fight) {
  fight.grid = firstGrid(fight);
  setUpAnomaly(fight);
  putPiecesOfBuffs(fight);  // does nothing outside the hunt, because other battles have no buffs
  auto goldenBlocks = putGoldenBlocks(fight);

  // These actions come last, because each contains a copy of the board, which must be complete.
  auto anomaly = fight.battle.anomaly;
  if (anomaly != AnomalyType::none) announceAnomaly(fight, anomaly);
  if (!goldenBlocks.empty()) addArtifactAction(fight, ArtifactType::cornucopia, goldenBlocks);
}

// Charges the hero's gadgets in part, if he has the artifact `charging_station`.
void chargeGadgets(Fighter& hero) {
  int firstCharge = hero.artifact(ArtifactType::charging_station);
  for (size_t slot = 0; slot < hero.gadgets.size(); ++slot) {
    if (hero.hasGadget(slot)) hero.charges[slot] = std::min(firstCharge, hero.needs[slot]);
  }
}

// Tells the client to which colour a boss is weak, and which colours he resists.
void tellBossColours(const Fighter& boss, BattleData& data) {
  data.boss_double_dam = boss.weak_to;
  data.boss_resist = ListExtensions::GetByIndex(boss.resists, 0);
  data.boss_resist2 = ListExtensions::GetByIndex(boss.resists, 1);
  data.boss_resist3 = ListExtensions::GetByIndex(boss.resists, 2);
}

// Returns the colour that a bot resists, or an empty text if there is none. The text is also empty for a boss,
// whose colours have fields of their own in the answer.
Text resistOfBot(const Fighter& opponent) {
  bool isBot = !opponent.is_champion;
  return isBot && !opponent.resists.empty() ? opponent.resists[0] : "";
}

// Tells the client the health of the first opponent, and the names and resistances of all opponents.
void tellOpponents(const Battle& battle, BattleData& data) {
  data.health_opp = static_cast<uint64_t>(battle.opponents[0].health);
  data.health_opp_max = static_cast<uint64_t>(battle.opponents[0].full_health);
  if (battle.isAgainstRival()) return;  // the fields below are for bots and bosses only

  for (const auto& opponent : battle.opponents) {
    const char* comma = data.bots.empty() ? "" : ",";
    data.bots += comma + opponent.keyword;
    data.resists += comma + resistOfBot(opponent);
    if (opponent.is_champion) tellBossColours(opponent, data);
  }
}

// Returns what the client needs to show the battle at its start: the place, the board and the fighters.
Ptr<BattleData> dataOf(const Fight& fight) {
  const auto& battle = fight.battle;
  auto data = make<BattleData>();
  data->type_ = nameOf(battle.kind);
  data->level = battle.level;
  data->level_opp = battle.level;
  data->location = battle.location;
  if (battle.kind == BattleType::globalmap) {
    data->glo_id = battle.place;
    data->glo_type = nameOf(battle.place_type);
  }
  data->health_my = static_cast<uint64_t>(battle.hero.health);
  data->health_my_max = data->health_my;
  data->map = fight.grid.map();
  data->map_ext = fight.grid.marks();

  double goldenBlockCoins = static_cast<double>(coinsOfWin(battle.level)) * goldenBlockShare;
  data->gold_coins = static_cast<uint64_t>(std::ceil(goldenBlockCoins));
  tellOpponents(battle, *data);
  return data;
}

void tellHero(const MainPack& main, BattlePack& answer) {
  const auto& profile = *main.profile;
  answer.nick = profile.nick;
  answer.skin = profile.Skin();
  answer.gadgets = main.GetWearingGadgets();
  answer.equipment = main.GetWearingEquipment();
  answer.gloves_id = std::max(profile.GlovesId(), 0);
  answer.banner_id = std::max(profile.banner_id, 0);
  answer.banner_vis = profile.banner_vis;
  answer.es_helmet_vis = profile.es_helmet_vis;
  answer.es_armor_vis = profile.es_armor_vis;
  answer.es_boots_vis = profile.es_boots_vis;
  answer.play_count = main.play_count;
}

// Returns the damage of the gadget that the hero wears, or 0 if he wears none of this colour.
double gadgetDamage(const MainPack& hero, FigureType colour) {
  auto gadget = hero.GetEquipGadget(colour);
  if (!gadget) return 0;
  return static_cast<double>(gadget->damage + hero.profile->GetDamageUpgradeGadget(colour));
}

// Gives the fighter the gadgets that the hero wears. There are three lists for them: their damage (`gadgets`), the
// charge that they need, and the charge that they have.
void addGadgets(Fighter& fighter, const MainPack& hero) {
  auto needs = neededCharges(hero);
  for (auto colour : colours) {
    fighter.gadgets.push_back(gadgetDamage(hero, colour));
    fighter.needs.push_back(needs.GetMaxCharget(colour));
    fighter.charges.push_back(0);
  }
}

// Gives the fighter the hero's artifacts, each with its value at the level that it has reached.
void addArtifacts(Fighter& fighter, const MainPack& hero) {
  fighter.artifacts.resize(valuesOf<ArtifactType>().size());
  for (const auto& artifact : hero.artifacts) {
    auto info = config<ArtifactsSettingData>().GetById(artifact->id);
    if (!info || !info->IsOn() || artifact->lvl <= 0) continue;

    int value = StringExtensions::ToInt(info->GetParamByLevel(artifact->lvl));
    fighter.artifacts[static_cast<size_t>(artifact->id)] = value;  // the id is an ArtifactType
  }
}

// Return the first or the last `count` factors of a list.
List<double> firstOf(const List<double>& factors, size_t count) {
  return {factors.begin(), factors.begin() + static_cast<ptrdiff_t>(count)};
}
List<double> lastOf(const List<double>& factors, size_t count) {
  return {factors.end() - static_cast<ptrdiff_t>(count), factors.end()};
}

// Returns the factors for so many opponents. The settings have them for the longest battles: against four bots, or
// against two bots and a boss.
StrengthFactors factorsFor(size_t count, bool hasBoss) {
  const auto& campaign = config<Campaign>();

  // The last factors are made for the boss, who always comes last. So a shorter row leaves out the first factors.
  const auto& withBoss = campaign.with_boss;
  if (hasBoss) return {.health = lastOf(withBoss.health, count), .damage = lastOf(withBoss.damage, count)};

  // The settings have factors for a row of four bots, which grow from bot to bot. A shorter row gets the low
  // factors for health but the high ones for damage. So these battles are short, but not harmless.
  const auto& plain = campaign.plain;
  return {.health = firstOf(plain.health, count), .damage = lastOf(plain.damage, count)};
}

// Returns a bot or a boss as a fighter. `strength` is the strength of his stage, and the factors change his health
// and damage.
Fighter opponentOf(const Text& keyword, double strength, double healthFactor, double damageFactor) {
  const auto& bots = config<BotsSettingData>();
  const auto& bot = *FindFirst(bots.items, &BotItem::keyword, keyword);
  auto health = std::llround(strength * healthFactor);
  return {.keyword = keyword,
          .health = health,
          .full_health = health,
          .damage = strength / healthPerDamage * damageFactor,
          .is_champion = bots.IsBoss(keyword),
          .folk = bot.group,
          .weak_to = bot.double_damage,
          .resists = ToStrings(bot.resist, ',')};
}

// Saves this battle as the player's open one. It has its own random numbers (`dice`), so that the player's later
// prizes don't depend on how he fights.
void openBattle(Player& player, Battle battle) {
  battle.stage = BattleStage::running;
  battle.dice = Dice(player.dice.next());
  player.state<Battle>() = std::move(battle);
  ++player.main.play_count;
}

// Breaks some soft blocks, if the hero has the artifact `hammer`.
void useHammerArtifact(Fight& fight) {
  auto brokenBlocks = fight.breakSoftBlocks(fight.hero.artifact(ArtifactType::hammer));
  if (!brokenBlocks.empty()) addArtifactAction(fight, ArtifactType::hammer, brokenBlocks);
}
}  // namespace

Fighter fighterOf(const MainPack& hero, const BonusPlayer& bonuses) {
  // ChangeDamage() and ChangeHealth() return the hero's damage and health with all bonuses.
  auto damage = static_cast<double>(bonuses.ChangeDamage());
  auto health = std::max<int64_t>(static_cast<int64_t>(bonuses.ChangeHealth()), 1);

  Fighter fighter{.keyword = hero.profile->nick, .health = health, .full_health = health, .damage = damage};
  for (auto type : valuesOf<BonusesType>()) fighter.perks.push_back(bonuses.GetBonus(type));
  addGadgets(fighter, hero);
  addArtifacts(fighter, hero);
  return fighter;
}

List<Fighter> opponentsOf(int level, const List<Text>& keywords) {
  bool hasBoss = config<BotsSettingData>().IsBoss(keywords.back());
  auto factors = factorsFor(keywords.size(), hasBoss);
  double strength = config<Campaign>().stage(level).strength;

  List<Fighter> opponents;
  for (size_t i = 0; i < keywords.size(); ++i)
    opponents.push_back(opponentOf(keywords[i], strength, factors.health[i], factors.damage[i]));
  return opponents;
}

// Starts a battle: sets up the board, uses the buffs and artifacts that work at the start, and fills the answer.
void beginBattle(GameServer& server, Battle battle, BattlePack& answer) {
  leaveBattle(server);
  openBattle(server.player, std::move(battle));

  Fight fight(server);
  setUpBoard(fight);

  // The client first shows the board as it is now, and then plays the actions that change it.
  answer.battle_data = dataOf(fight);
  startPlayerBuffs(fight);
  useHammerArtifact(fight);
  chargeGadgets(fight.hero);

  auto step = fight.finish();
  answer.battle_arr = step.battle_arr;
  answer.gadgets_load = step.gadgets_load;
  answer.anomaly = static_cast<int32_t>(fight.battle.anomaly);
  tellHero(server.player.main, answer);
}

// The test order `board MAP [MARKS]` sets the board with which the next battle begins. MAP has a code for the
// piece in each of the 36 cells, such as `1,1,2,…`, and MARKS one for the mark on it.
ORDER("board", GameServer& server, OrderWords& words) {
  auto map = words.next();
  auto marks = words.rest();
  auto emptyCells = BattleGrid(map).with(FigureType::none);
  if (!emptyCells.empty()) throw Refusal("bad_order", "a board has 36 tokens");

  auto& orders = server.player.state<BattleOrders>();
  orders.map = map;
  orders.marks = marks;
}

// The test order `artifact NAME LEVEL` gives the player this artifact at this level.
ORDER("artifact", GameServer& server, OrderWords& words) {
  auto id = static_cast<int32_t>(words.choice<ArtifactType>());
  auto& artifacts = server.player.main.artifacts;
  std::erase_if(artifacts, [id](const auto& artifact) { return artifact->id == id; });

  auto level = static_cast<int32_t>(words.number());
  artifacts.push_back(make<ArtifactsData>(ArtifactsData{.id = id, .lvl = level}));
}
