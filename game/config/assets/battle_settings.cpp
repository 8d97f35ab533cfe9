#include "game/config/assets/battle_settings.h"

DESCRIBE(BattleHintSettings);
DESCRIBE(ElementEffects);
DESCRIBE(EffectSettings);
DESCRIBE(CameraSettings);

// Returns the template of the word that appears over a fighter after a special hit, such as "Blocked". The words
// over the player and over the opponent look different. For other hits, no word appears.
Template BattleHintSettings::GetPrefab(HitSpecialType type, bool isPlayer) const {
  switch (type) {
    case HitSpecialType::block: return isPlayer ? blockHint : blockHint_enemy;
    case HitSpecialType::dodge: return isPlayer ? dodgeHint : dodgeHint_enemy;
    case HitSpecialType::vampiric: return isPlayer ? vampiricHint : vampiricHint_enemy;
    case HitSpecialType::reflection:
    case HitSpecialType::shield_reflect: return isPlayer ? reflectionHint : reflectionHint_enemy;
    default: return {};
  }
}

Template BattleHintSettings::GetPrefab(HitAttackType type, FigureType effect, bool isPlayer) const {
  switch (type) {
    case HitAttackType::crit: return isPlayer ? crit : crit_enemy;
    case HitAttackType::bonus: return GetBonusPrefab(effect, isPlayer);
    default: return {};
  }
}

Template BattleHintSettings::GetBonusPrefab(FigureType figure, bool isPlayer) const {
  switch (figure) {
    case FigureType::X3: return isPlayer ? bonusX3 : bonusX3_enemy;
    case FigureType::X5: return isPlayer ? bonusX5 : bonusX5_enemy;
    case FigureType::X9: return isPlayer ? bonusX9 : bonusX9_enemy;
    default: return {};
  }
}

Template ElementEffects::Get(FigureType figure) const {
  switch (figure) {
    case FigureType::fire: return Fire;
    case FigureType::poison: return Poison;
    case FigureType::ice: return Ice;
    case FigureType::electro: return Electro;
    case FigureType::beast: return Beast;
    default: return {};
  }
}
