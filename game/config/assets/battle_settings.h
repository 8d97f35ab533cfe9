// Settings for battles: the words over the fighters, the effects and the camera. They are parts of GameSetting, a
// settings file that comes with the game.
#pragma once
#include "engine/template/template.h"
#include "game/core/enums.h"

// The templates of the words that appear over a fighter, such as "Blocked". Fields that end in `_enemy` are for
// the opponent, the others for the player.
struct BattleHintSettings {
  RECORD(BattleHintSettings);
  FIELD(blockHint, Template);
  FIELD(dodgeHint, Template);
  FIELD(vampiricHint, Template);
  FIELD(reflectionHint, Template);
  FIELD(bonusX3, Template);
  FIELD(bonusX5, Template);
  FIELD(bonusX9, Template);
  FIELD(extraturn, Template);
  FIELD(extraturnGadget, Template);
  FIELD(overkill, Template);
  FIELD(crit, Template);
  FIELD(winCoins, Template);
  FIELD(blockHint_enemy, Template);
  FIELD(dodgeHint_enemy, Template);
  FIELD(vampiricHint_enemy, Template);
  FIELD(reflectionHint_enemy, Template);
  FIELD(bonusX3_enemy, Template);
  FIELD(bonusX5_enemy, Template);
  FIELD(bonusX9_enemy, Template);
  FIELD(extraturn_enemy, Template);
  FIELD(extraturnGadget_enemy, Template);
  FIELD(crit_enemy, Template);

  // Return the template of the word for a hit: "Blocked" for HitSpecialType::block, for example. Return an empty
  // template if no word appears. `isPlayer` is true if the word says what the player does, for example that he
  // blocks a hit. For HitAttackType::bonus, `effect` is the bonus figure, such as FigureType::X3.
  Template GetPrefab(HitSpecialType type, bool isPlayer) const;
  Template GetPrefab(HitAttackType type, FigureType effect, bool isPlayer) const;
  Template GetBonusPrefab(FigureType figure, bool isPlayer) const;
};

// The templates of an effect, one for each element.
struct ElementEffects {
  RECORD(ElementEffects);
  FIELD(Poison, Template);
  FIELD(Beast, Template);
  FIELD(Electro, Template);
  FIELD(Ice, Template);
  FIELD(Fire, Template);

  Template Get(FigureType figure) const;  // an empty template if the figure isn't an element
};

struct EffectSettings {
  RECORD(EffectSettings);
  FIELD(trailEffect, ElementEffects);       // the trail behind the attacker's fist
  FIELD(damageEffect, ElementEffects);      // at the fighter that was hit
  FIELD(healEffectPrefab, Template);
  FIELD(shieldBuffPrefab, Template);
  FIELD(buffMinePrefab, Template);
  FIELD(buffPoisonPrefab, Template);
  FIELD(anomalyRadiationPrefab, Template);  // damage by the anomaly "radiation"

  Template GetTrailPrefab(FigureType figure) const { return trailEffect.Get(figure); }
  Template GetDamagePrefab(FigureType figure) const { return damageEffect.Get(figure); }
};

// Settings of the camera in battles. `heighMin` and `heighMax` limit the height of the visible part of the scene,
// in world units.
struct CameraSettings {
  RECORD(CameraSettings);
  FIELD(bossZoomRatio, float) = 1.5f;     // widens the margin beside a boss by this factor
  FIELD(heighMax, float) = 40;
  FIELD(heighMin, float) = 26;
  FIELD(heighMaxHunt, float) = 50;        // the same for battles of events
  FIELD(heighMinHunt, float) = 43;
};
