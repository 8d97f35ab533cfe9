// The packed settings of battles: hints, effects, camera.
#pragma once
#include "engine/template/template.h"
#include "game/core/enums.h"

// The floating words over the fighters; one set for the hero, one for the enemy.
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

  // None when there is no hint for it.
  Template GetPrefab(HitSpecialType type, bool isPlayer) const;
  Template GetPrefab(HitAttackType type, FigureType effect, bool isPlayer) const;
  Template GetBonusPrefab(FigureType figure, bool isPlayer) const;
};

// One effect for each element.
struct ElementEffects {
  RECORD(ElementEffects);
  FIELD(Poison, Template);
  FIELD(Beast, Template);
  FIELD(Electro, Template);
  FIELD(Ice, Template);
  FIELD(Fire, Template);

  Template Get(FigureType figure) const;                   // none for what isn't an element
};

struct EffectSettings {
  RECORD(EffectSettings);
  FIELD(trailEffect, ElementEffects);
  FIELD(damageEffect, ElementEffects);
  FIELD(healEffectPrefab, Template);
  FIELD(shieldBuffPrefab, Template);
  FIELD(buffMinePrefab, Template);
  FIELD(buffPoisonPrefab, Template);
  FIELD(anomalyRadiationPrefab, Template);

  Template GetTrailPrefab(FigureType figure) const { return trailEffect.Get(figure); }
  Template GetDamagePrefab(FigureType figure) const { return damageEffect.Get(figure); }
};

// How much of the place the camera shows, in world units.
struct CameraSettings {
  RECORD(CameraSettings);
  FIELD(bossZoomRatio, float) = 1.5f;                      // more room beside a boss
  FIELD(heighMax, float) = 40;
  FIELD(heighMin, float) = 26;
  FIELD(heighMaxHunt, float) = 50;
  FIELD(heighMinHunt, float) = 43;
};
