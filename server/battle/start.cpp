// The bell: who stands in the ring, on which board, and what is in force from the start.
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
constexpr double blowsOfStrength = 6;
// It leads through six fire figures, and next through their Wild.
constexpr const char* firstBoard = "2,4,5,5,4,2,2,5,4,2,1,5,3,3,3,2,5,4,3,1,1,1,3,5,4,2,1,1,3,5,4,5,1,5,5,2";

// What each gadget needs, worked out as the client does it.
GadgetsLoad needsOf(const MainPack& hero) {
  auto favourite = FindFirst(TalentData(hero.tal_data).talentItems, &TalentItemData::id,
                             config<TalentsSettingData>().GetIdBattleGadgetBonus());
  Clan clan;
  for (const auto& room : ToStrings(hero.clan->rooms, ',')) clan.AddRoom(room);
  GadgetsLoad load;
  load.SetMaxCharget(global().gadget_load_count,
                     favourite ? enumOf(favourite->type, FigureType::none) : FigureType::none);
  load.AddClanBonuses(
      config<ClanFortSettingData>().GetGadgetBonuses([&](ClanBuildType type) { return clan.GetRoomIndex(type); }));
  return load;
}

BattleGrid firstGrid(Fight& fight) {
  const auto& battle = fight.battle;
  auto& rigging = fight.server.player.state<Rigging>();
  if (!rigging.map.empty()) return BattleGrid(std::exchange(rigging.map, ""), std::exchange(rigging.marks, ""));
  if (battle.isAgainstRival() || battle.anomaly != AnomalyType::none) return BattleGrid::ofColors(fight.chance);
  if (battle.kind == BattleType::campaign && battle.level == 1) return BattleGrid(firstBoard);
  return BattleGrid::plain(battle.level, battle.opponents.back().is_champion, fight.chance);
}

BattleArr& tellArtifact(Fight& fight, ArtifactType type, const Cells& cells) {
  auto& action = fight.withBoard(fight.act(ActionType::artifact), cells);
  action.artifact = static_cast<int32_t>(type);
  return action;
}

// Sail and updraft bear no block; a firework would blow the gold away.
void layBoard(Fight& fight) {
  auto anomaly = fight.battle.anomaly;
  fight.grid = firstGrid(fight);
  layAnomaly(fight);
  layTricks(fight);
  bool bearsGold =
      anomaly != AnomalyType::blockage && anomaly != AnomalyType::antigravity && anomaly != AnomalyType::dynamite;
  auto gold = fight.put({FigureType::soft_block_1, ExtBlockType::gold},
                        bearsGold ? fight.hero.artifact(ArtifactType::cornucopia) : 0);
  if (anomaly != AnomalyType::none) {
    auto& action = fight.withBoard(fight.act(ActionType::anomaly));
    action.anomaly = static_cast<int32_t>(anomaly);
    action.mode = nameOf(SecSysMode::init);
  }
  if (!gold.empty()) tellArtifact(fight, ArtifactType::cornucopia, gold);
}

void tellOpponents(const Battle& battle, BattleData& data) {
  data.health_opp = static_cast<uint64_t>(battle.opponents[0].health);
  data.health_opp_max = static_cast<uint64_t>(battle.opponents[0].full_health);
  if (battle.isAgainstRival()) return;
  for (const auto& opponent : battle.opponents) {
    const char* comma = data.bots.empty() ? "" : ",";
    data.bots += comma + opponent.keyword;
    data.resists += comma + (opponent.is_champion ? "" : ListExtensions::GetByIndex(opponent.resists, 0));
    if (!opponent.is_champion) continue;
    data.boss_double_dam = opponent.weak_to;
    for (int i = 0; auto* field : {&data.boss_resist, &data.boss_resist2, &data.boss_resist3})
      *field = ListExtensions::GetByIndex(opponent.resists, i++);
  }
}

Ptr<BattleData> dataOf(const Fight& fight) {
  const auto& battle = fight.battle;
  auto data = make<BattleData>();
  data->type_ = nameOf(battle.kind);
  data->level = data->level_opp = battle.level;
  data->location = battle.location;
  if (battle.kind == BattleType::globalmap) data->glo_id = battle.place;
  if (battle.place_type != MapIconType::none) data->glo_type = nameOf(battle.place_type);
  data->health_my = data->health_my_max = static_cast<uint64_t>(battle.hero.health);
  data->map = fight.grid.map();
  data->map_ext = fight.grid.marks();
  data->gold_coins = static_cast<uint64_t>(std::ceil(static_cast<double>(coinsOfWin(battle.level)) * goldenBlockShare));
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
}  // namespace

Fighter fighterOf(const MainPack& hero, const BonusPlayer& bonuses) {
  Fighter fighter{.keyword = hero.profile->nick, .damage = static_cast<double>(bonuses.ChangeDamage())};
  fighter.health = fighter.full_health = std::max<int64_t>(static_cast<int64_t>(bonuses.ChangeHealth()), 1);
  for (auto type : valuesOf<BonusesType>()) fighter.perks.push_back(bonuses.GetBonus(type));
  auto load = needsOf(hero);
  for (auto colour : colours) {
    auto gadget = hero.GetEquipGadget(colour);
    fighter.gadgets.push_back(
        gadget ? static_cast<double>(gadget->damage + hero.profile->GetDamageUpgradeGadget(colour)) : 0);
    fighter.needs.push_back(load.GetMaxCharget(colour));
    fighter.charges.push_back(0);
  }
  fighter.artifacts.resize(valuesOf<ArtifactType>().size());
  for (const auto& artifact : hero.artifacts)
    if (auto info = config<ArtifactsSettingData>().GetById(artifact->id); info && info->IsOn() && artifact->lvl > 0)
      fighter.artifacts[static_cast<size_t>(artifact->id)] =
          StringExtensions::ToInt(info->GetParamByLevel(artifact->lvl));
  return fighter;
}

// Plain opponents take the first healths and the last blows of their row; with a boss, the last of both.
List<Fighter> lineUp(int level, const List<Text>& keywords) {
  const auto& campaign = config<Campaign>();
  const auto& bots = config<BotsSettingData>();
  bool hasBoss = bots.IsBoss(keywords.back());
  const auto& shares = hasBoss ? campaign.with_champion : campaign.plain;
  size_t blow = shares.blows.size() - keywords.size(), health = hasBoss ? blow : 0;
  double strength = campaign.stage(level).strength;
  List<Fighter> fighters;
  for (const auto& keyword : keywords) {
    const auto& bot = *FindFirst(bots.items, &BotItem::keyword, keyword);
    auto full = std::llround(strength * shares.health[health++]);
    fighters.push_back({.keyword = keyword,
                        .health = full,
                        .full_health = full,
                        .damage = strength / blowsOfStrength * shares.blows[blow++],
                        .is_champion = bots.IsBoss(keyword),
                        .folk = bot.group,
                        .weak_to = bot.double_damage,
                        .resists = ToStrings(bot.resist, ',')});
  }
  return fighters;
}

// The board is told as it lies before anything is broken; the client then plays the start's actions on it.
void begin(GameServer& server, Battle battle, BattlePack& answer) {
  auto& player = server.player;
  leaveBattle(server);
  battle.stage = BattleStage::running;
  battle.dice = Dice(player.dice.next());
  player.state<Battle>() = std::move(battle);
  ++player.main.play_count;

  Fight fight(server);
  auto& hero = fight.hero;
  layBoard(fight);
  answer.battle_data = dataOf(fight);
  tellPicks(fight);
  if (auto broken = fight.breakSoftBlocks(hero.artifact(ArtifactType::hammer)); !broken.empty())
    tellArtifact(fight, ArtifactType::hammer, broken);
  for (size_t slot = 0; slot < hero.gadgets.size(); ++slot)
    if (hero.gadgets[slot] > 0)
      hero.charges[slot] = std::min(hero.artifact(ArtifactType::charging_station), hero.needs[slot]);
  auto step = fight.finish();
  answer.battle_arr = step.battle_arr;
  answer.gadgets_load = step.gadgets_load;
  answer.anomaly = static_cast<int32_t>(fight.battle.anomaly);
  tellHero(player.main, answer);
}

// board MAP [MARKS]: what the next battle begins with.
ORDER("board") {
  auto& rigging = server.player.state<Rigging>();
  rigging.map = words.next();
  rigging.marks = words.rest();
  if (!BattleGrid(rigging.map).with(FigureType::none).empty()) throw Refusal("bad_order", "a board has 36 tokens");
}

// artifact NAME LEVEL
ORDER("artifact") {
  auto id = static_cast<int32_t>(words.choice<ArtifactType>());
  auto& artifacts = server.player.main.artifacts;
  std::erase_if(artifacts, [id](const auto& artifact) { return artifact->id == id; });
  artifacts.push_back(make<ArtifactsData>(ArtifactsData{.id = id, .lvl = static_cast<int32_t>(words.number())}));
}
