#include "game/battle/battle_send_server_data.h"

#include <algorithm>
#include <cmath>

#include "engine/core/clock.h"
#include "game/config/app_settings.h"
#include "game/config/files/bots_setting_data.h"
#include "game/config/saves/battle_stat_data.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"
#include "game/player/global_stat_data.h"

DESCRIBE(BattlePost);
DESCRIBE(BattleData);
DESCRIBE(BossBuff);
DESCRIBE(BattlePack);
DESCRIBE(BattlePVPPost);

// Creates the player's fighter, and fills the board.
void BattleData::Init(const BattlePack& pack) {
  Board->ChangeMap(map, map_ext);
  Player = make<BattleCharacterData>();
  Player->UpdateHitpoint(health_my, health_my_max);
  Player->skin = pack.skin;
  Player->name = pack.nick;
  Player->es_helmet_vis = pack.es_helmet_vis;
  Player->es_armor_vis = pack.es_armor_vis;
  Player->es_boots_vis = pack.es_boots_vis;
  Player->gloves_id = pack.gloves_id;
  Player->banner_id = pack.banner_id;
  Player->banner_vis = pack.banner_vis;
}

// Creates the fighter of another player.
void BattleData::InitEnemy(const BattlePack& pack) {
  Enemy = make<BattleCharacterData>();
  Enemy->UpdateHitpoint(health_opp, health_opp_max);
  Enemy->skin = pack.skin_opp;
  Enemy->name = pack.nick_opp;
  Enemy->es_helmet_vis = pack.es_helmet_vis_opp;
  Enemy->es_armor_vis = pack.es_armor_vis_opp;
  Enemy->es_boots_vis = pack.es_boots_vis_opp;
  Enemy->gloves_id = pack.gloves_id_opp;
  Enemy->banner_id = pack.banner_id_opp;
  Enemy->banner_vis = pack.banner_vis_opp;
}

// Creates the opponents: either a single boss, or all bots of the list.
void BattleData::InitBots() {
  Bots.clear();

  bool hasSingleBoss = boss_id > 0 && !boss_key.empty();
  if (hasSingleBoss) {
    Bots.push_back(NewSingleBoss());
    return;
  }

  auto keywords = StringExtensions::ToStrings(bots, ',');
  auto botResists = StringExtensions::ToStrings(resists, ',');
  for (int i = 0; i < std::ssize(keywords); ++i) {
    int number = i + 1;  // bots are counted from 1
    auto bot = NewBot(keywords[i], /*index=*/number);
    bool isBoss = AppSettings::Bots()->IsBoss(keywords[i]);
    if (isBoss) MakeBoss(*bot);  // also gives him his resistances, which the server sends in fields of their own
    else bot->AddResist(ListExtensions::GetByIndex(botResists, i));
    Bots.push_back(bot);
  }
}

Ptr<BattleCharacterData> BattleData::NewSingleBoss() const {
  auto boss = NewBot(boss_key, /*index=*/1);
  MakeBoss(*boss);

  // A buff of the boss can take away his weakness, which is an element that does double damage to him.
  bool hasNoWeakness = boss_double_dam_off > 0;
  if (hasNoWeakness) boss->DoubleDamage = FigureType::none;
  return boss;
}

// Creates a bot. `index` is his number in this battle, counted from 1. The server has sent only the health of the
// first opponent. The others get the same health, until InitBot() sets their own when they enter the ring.
Ptr<BattleCharacterData> BattleData::NewBot(const Text& keyword, int index) const {
  auto bot = make<BattleCharacterData>();
  bot->skin = keyword;
  bot->name = keyword;
  bot->index = index;
  bot->UpdateHitpoint(health_opp, health_opp_max);
  return bot;
}

// Makes a bot the boss of this battle, with the resistances and the weakness that the server has chosen.
void BattleData::MakeBoss(BattleCharacterData& bot) const {
  bot.isBoss = true;
  bot.DoubleDamage = enumOf(boss_double_dam, FigureType::none);
  for (const auto& resist : {boss_resist, boss_resist2, boss_resist3}) bot.AddResist(resist);

  bool isOneResistOff = boss_resist_off > 0;  // its number, counted from 1
  if (isOneResistOff) bot.RemoveResist(/*position=*/boss_resist_off - 1);
}

// Makes the next bot the present opponent, and returns him.
Ptr<BattleCharacterData> BattleData::InitBot(const BattleArr& action) {
  fight_idx = action.fight_idx;
  auto bot = ListExtensions::GetByIndex(Bots, fight_idx);
  if (bot) bot->UpdateHitpoint(action.HealthOpp(), action.HealthOpp());
  return bot;
}

Ptr<BattleCharacterData> BattleData::Opponent() const {
  return Enemy ? Enemy : ListExtensions::GetByIndex(Bots, fight_idx);
}

// Returns the boosters that are active from the start of the battle.
List<BoosterType> BattleData::GetBoosterUseArr() const {
  List<BoosterType> boosters;
  for (const auto& keyword : booster_use_arr) {
    auto type = enumOf(keyword, BoosterType::none);
    if (type != BoosterType::none) boosters.push_back(type);
  }
  return boosters;
}

// Returns true if the player may use one more booster in this turn.
bool BattleData::IsUseBooster() const { return booster_use_count < AppSettings::Global()->boosters_turn_use_limit; }

// Prepares the server's answer: creates the fighters, and looks up the settings of their gadgets and equipment.
void BattlePack::Init() {
  GlobalStatData::PlayCount(play_count);  // saved on the device, for the reports to analytics
  if (!gadgets_load) gadgets_load = make<GadgetsLoad>();

  for (const auto* side : {&gadgets, &gadgets_opp})
    for (const auto& gadget : *side) gadget->InitGadget();
  for (const auto* side : {&equipment, &equipment_opp})
    for (const auto& piece : *side) piece->InitEquipment();
  if (!battle_data) return;  // there is no battle, for example because the event is over

  battle_data->Init(*this);
  if (IsPVP) battle_data->InitEnemy(*this);
  else battle_data->InitBots();
  InitStats();  // creates the records for the reports to analytics
}

void BattlePack::InitAs(BattleType type) {
  IsPVP = type == BattleType::pvp || type == BattleType::duel;
  if (battle_data) battle_data->type_ = nameOf(type);
  Init();
}

void BattlePack::UpdateCharge(const Ptr<GadgetsLoad>& later) {
  if (later) gadgets_load->Update(*later);
}

void BattlePack::InitStats() {
  LevelStartStat = make<LevelStartStatData>(battle_data->location);
  LevelFinishStat = make<LevelFinishStatData>(*LevelStartStat);
  StageStartStat = make<StageStartStatData>(*LevelStartStat);
  StageFinishStat = make<StageFinishStatData>(*LevelStartStat);
  StageStartStat->stage_preset = battle_data->map;
  StageFinishStat->stage_preset = battle_data->map;
  ResultBattleStat = make<ResultBattleStatData>(*LevelStartStat);
}

bool BattlePack::HasPlayerBuff(PlayerBuffType type) const {
  return std::ranges::any_of(battle_arr, [type](const auto& action) {
    return action->ActionType() == ActionType::my_buff && action->PlayerBuffType() == type;
  });
}

int BattlePack::GetCountBossBuff(BossBuffType type) const {
  return static_cast<int>(
      std::ranges::count_if(boss_buffs, [type](const auto& buff) { return buff->BossBuffType() == type; }));
}

int BattlePack::GetValueBossBuff(BossBuffType type) const {
  auto buff = FindFirst(boss_buffs, [type](const BossBuff& other) { return other.BossBuffType() == type; });
  return buff ? buff->value : 0;
}

// Returns how much of the battle the player has won, in per cent. Example: one of four bots is beaten, and the
// second has lost half of his health. Then 1.5 of 4 are done, which is 38 %.
int BattlePack::GetBattleProgress() const {
  auto opponent = battle_data ? battle_data->Opponent() : nullptr;
  if (!opponent) return 0;

  float lostHealth = 1 - opponent->HitpointPercent();  // HitpointPercent() returns a number from 0 to 1
  float progress = lostHealth;
  if (!IsPVP) {
    auto beatenBots = static_cast<float>(battle_data->fight_idx);
    auto allBots = static_cast<float>(battle_data->Bots.size());
    progress = (beatenBots + lostHealth) / allBots;
  }
  return static_cast<int>(std::nearbyint(progress * 100));
}

void BattlePack::StartBattleTime() { _startBattleTime = gameClock.game; }
int BattlePack::GetBattleTime() const { return static_cast<int>(std::nearbyint(gameClock.game - _startBattleTime)); }
