#include "game/battle/battle_answers.h"

#include "engine/core/json.h"
#include "game/board/fighters/hit_step.h"
#include "game/config/app_settings.h"
#include "game/core/string_extensions.h"

DESCRIBE(BattleArr);
DESCRIBE(LeagueAward);
DESCRIBE(BattleStepPost);
DESCRIBE(BattleStepPack);
DESCRIBE(BattleGadgetPost);
DESCRIBE(BattleAutoVortexPost);
DESCRIBE(BattleRevivePost);
DESCRIBE(BattleExitPost);
DESCRIBE(BattleBoosterPost);
DESCRIBE(BattleBoosterPack);
DESCRIBE(BattleAirstrikePack);
DESCRIBE(AdsWinPack);
DESCRIBE(ChestPartPost);
DESCRIBE(ChestPartPack);

namespace {
// Converts texts such as "2:3" to positions on the board. Skips empty texts.
List<CellPosition> ToCells(const List<Text>& texts) {
  List<CellPosition> cells;
  for (const auto& text : texts) {
    if (text.empty()) continue;

    auto parts = StringExtensions::ToStrings(text, ':');
    int x = ListExtensions::GetIntByInidex(parts, 0);
    int y = ListExtensions::GetIntByInidex(parts, 1);
    cells.push_back({x, y});
  }
  return cells;
}

// Reads the awards in a chest from a JSON list, such as [{"type":"coins","value":"100"}].
List<Ptr<AwardItem>> AwardsInChest(const Text& jsonList) {
  if (jsonList.empty()) return {};

  JsonPackData chest;  // readAnswer can only read a JSON object, so the list becomes the field "awards" of one
  readAnswer("{\"awards\":" + jsonList + "}", chest);
  for (const auto& award : chest.awards) award->Init();
  return chest.awards;
}
}  // namespace

// If this action is a hit, copies its data into a HitStep, which the fighters can play. `lineType` is the colour of
// the chain that has caused the hit.
void BattleArr::Init(FigureType lineType) {
  bool isPlayersHit = ActionType() == ::ActionType::hit_my;
  bool isOpponentsHit = ActionType() == ::ActionType::hit_opp || ActionType() == ::ActionType::hit_opp_gadget;
  if (!isPlayersHit && !isOpponentsHit) return;

  hitStep = make<HitStep>(damage, overkill_coins, bonus_coins);
  auto& hit = *hitStep;
  hit.isPlayer = isPlayersHit;
  hit.fightCoins = fight_coins;
  hit.attackType = enumOf(type_, HitAttackType::none);
  hit.specialType = Special();
  hit.specialOppType = SpecialOpp();
  hit.effectType = Effect();
  hit.health_opp = health_opp;
  hit.health_my = health_my;
  hit.addAttack = add_attack;
  hit.doubleAttack = double_attack;
  hit.lineType = lineType;

  // A hit by one of the figures X3, X5 and X9 counts as several hits.
  HitCount += AppSettings::Global()->battle_bonus_hit_count.GetByType(Effect());
}

List<CellPosition> BattleArr::GetPositionMap() const {
  const Text& cells = data_str;  // such as "2:3,2:4"
  return ToCells(StringExtensions::ToStrings(cells, ','));
}

uint64_t LeagueAward::Count() const { return StringExtensions::ToUlong(val); }  // `val` is a number as text: "20"

// Returns what the player gets: a single award, or all awards in a chest.
List<Ptr<AwardItem>> LeagueAward::Awards() const {
  auto type = this->AwardType();

  // The server sends the content of a chest in `data`.
  if (type == ::AwardType::chest) return AwardsInChest(/*jsonList=*/data);

  // When the server has chosen a random gadget, it sends the gadget in `item`.
  bool isChosenGadget = type == ::AwardType::gadget_random_legendary && item;
  if (isChosenGadget) return {make<AwardItem>(::AwardType::gadget, item)};

  // If the award is a booster, the keyword tells its kind. Other awards have no keyword.
  auto booster = this->BoosterType();
  Text keyword;
  if (booster != ::BoosterType::none) keyword = nameOf(booster);

  uint64_t count = std::max<uint64_t>(Count(), 1);  // an award without a number is a single piece
  return {make<AwardItem>(type, keyword, count)};
}

Text BattleMode(BattleType type) { return type == BattleType::none ? "normal" : nameOf(type); }

BattleBoosterPost::BattleBoosterPost(Text booster, BattleType type) : keyword(std::move(booster)) { SetMode(type); }

BattleBoosterPost::BattleBoosterPost(Text booster, FigureType gadget, BattleType type)
    : BattleBoosterPost(std::move(booster), type) {
  slot = AppSettings::Global()->GetFigureKeyword(gadget);
}

BattleBoosterPost::BattleBoosterPost(Text booster, FigureType fromColour, FigureType toColour, BattleType type)
    : BattleBoosterPost(std::move(booster), type) {
  from = AppSettings::Global()->GetFigureKeyword(fromColour);
  to = AppSettings::Global()->GetFigureKeyword(toColour);
}

void BattleBoosterPost::SetMode(BattleType type) {
  if (type != BattleType::none) mode = nameOf(type);
}

List<CellPosition> BattleBoosterPack::GetHitsSoftBlock() const { return ToCells(sb_history); }

void ChestPartPack::Init() {
  for (const auto& prize : prize_ret) prize->Init();
}
