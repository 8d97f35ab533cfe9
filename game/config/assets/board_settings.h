// The packed settings of the board, its figures and the chain.
#pragma once
#include "engine/motion/curve.h"
#include "engine/template/template.h"
#include "game/core/enums.h"

struct FigureSettings {
  RECORD(FigureSettings);
  FIELD(DropAnimationTime, float) = 1;                     // one step of a fall
  FIELD(SelectAnimationTime, float) = 0.2f;
  FIELD(SelectedScale, float) = 1.2f;
  FIELD(ColorDeselectedScale, float) = 0.8f;
  FIELD(ColorDeselectedAlpha, float) = 0.5f;
  FIELD(GlowSelectedAlpha, float) = 0.6f;
  FIELD(EnabledAnimationCurve, Curve);                     // back to its size after a selection
};

struct BoardSettings {
  RECORD(BoardSettings);
  FIELD(Size, Vec2);                                       // columns and rows
  FIELD(ItemSize, Vec2);                                   // in pixels
  FIELD(CellPrefab, Template);
  FIELD(FigurePrefab, Template);
  FIELD(BoardLinePrefab, Template);
  FIELD(SoftBlockPrefab, Template);
  FIELD(CreateBonusEffect, Template);
  FIELD(CraterBlockPrefab, Template);
  FIELD(TEBlockPrefab, Template);
  FIELD(FlashlightPrefab, Template);
  FIELD(DynamitePrefab, Template);
  FIELD(sizePoolLines, int) = 0;
  FIELD(sizePoolFigures, int) = 0;
  FIELD(BonusTypes, List<FigureType>);
  FIELD(HelpMaxChainLength, int) = 10;
  FIELD(HelpChainDelay, float) = 3;
  FIELD(RetryHelpChainDelay, float) = 5;
  FIELD(FigureSettings, ::FigureSettings);
  FIELD(vortexPrefab, Template);
  FIELD(paintPrefab, Template);
  FIELD(hammerPrefab, Template);
  FIELD(clockPrefab, Template);
  FIELD(destroyBlockPrefab, Template);
  FIELD(destroyStonePrefab, Template);
  FIELD(destroyGoldPrefab, Template);
  FIELD(explotionBlockPrefab, Template);
  FIELD(destroyColbPrefab, Template);
  FIELD(destroyHandPrefab, Template);
  FIELD(destroyAshesPrefab, Template);
  FIELD(destroyDynamitePrefab, Template);
  FIELD(explotionDynamitePrefab, Template);
  FIELD(repairBlockPrefab, Template);
  FIELD(delaySelectFigureEnemy, float) = 0.2f;
  FIELD(meteoresPrefab, Template);
  FIELD(freezePrefab, Template);
  FIELD(securityDronPrefab, Template);

  Template GetBoosterPrefab(BoosterType booster) const;    // none for boosters without an object on the board
};

struct ChainSettings {
  RECORD(ChainSettings);
  FIELD(TimeBetweenFigureDestroyed, float) = 0.1f;
  FIELD(X3BonusChainLength, int) = 0;                      // the length from which a chain leaves this wildcard
  FIELD(X5BonusChainLength, int) = 0;
  FIELD(X9BonusChainLength, int) = 0;

  FigureType GetBonusByLength(int length) const;           // none for a short one
};
