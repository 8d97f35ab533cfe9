// Settings for the board, its figures and the chains. They are parts of GameSetting, a settings file that comes
// with the game. The fields have the names that the file uses. Times are in seconds.
#pragma once
#include "engine/motion/curve.h"
#include "engine/template/template.h"
#include "game/core/enums.h"

struct FigureSettings {
  RECORD(FigureSettings);
  FIELD(DropAnimationTime, float) = 1;        // the time in which a figure falls by one cell
  FIELD(SelectAnimationTime, float) = 0.2f;
  FIELD(SelectedScale, float) = 1.2f;         // size of a figure in the chain
  FIELD(ColorDeselectedScale, float) = 0.8f;  // size of the figures that don't fit the chain
  FIELD(ColorDeselectedAlpha, float) = 0.5f;  // opacity of the figures that don't fit the chain
  FIELD(GlowSelectedAlpha, float) = 0.6f;     // opacity of the glow around a figure in the chain
  FIELD(EnabledAnimationCurve, Curve);        // how a figure returns to its size after a selection
};

struct BoardSettings {
  RECORD(BoardSettings);
  // The board and its figures
  FIELD(Size, Vec2);                            // columns and rows
  FIELD(ItemSize, Vec2);                        // the size of a cell in pixels
  FIELD(CellPrefab, Template);
  FIELD(FigurePrefab, Template);
  FIELD(FigureSettings, ::FigureSettings);
  FIELD(BoardLinePrefab, Template);             // a piece of the line between the figures of a chain
  FIELD(CreateBonusEffect, Template);           // shown where a chain leaves a bonus figure
  FIELD(BonusTypes, List<FigureType>);          // the bonus figures: X3, X5, X9
  FIELD(sizePoolLines, int) = 0;                // how many line pieces are created in advance
  FIELD(sizePoolFigures, int) = 0;              // how many figures are created in advance
  FIELD(HelpMaxChainLength, int) = 10;          // the longest chain that the game suggests
  FIELD(HelpChainDelay, float) = 3;             // until the game first suggests a chain
  FIELD(RetryHelpChainDelay, float) = 5;        // between two suggestions
  FIELD(delaySelectFigureEnemy, float) = 0.2f;  // between two figures of a chain that the opponent draws

  // Blocks, which lie on cells and get in the player's way
  FIELD(SoftBlockPrefab, Template);
  FIELD(CraterBlockPrefab, Template);
  FIELD(FlashlightPrefab, Template);
  FIELD(DynamitePrefab, Template);
  FIELD(TEBlockPrefab, Template);               // any block that has no template of its own

  // Effects where a block is destroyed, explodes or is repaired
  FIELD(destroyBlockPrefab, Template);          // any block that has no effect of its own
  FIELD(destroyStonePrefab, Template);
  FIELD(destroyGoldPrefab, Template);
  FIELD(destroyColbPrefab, Template);           // for ExtBlockType::virus
  FIELD(destroyHandPrefab, Template);           // for ExtBlockType::zombie_hand
  FIELD(destroyAshesPrefab, Template);          // for ExtBlockType::ashes
  FIELD(destroyDynamitePrefab, Template);       // the player has removed the dynamite in time
  FIELD(explotionDynamitePrefab, Template);     // the dynamite explodes
  FIELD(explotionBlockPrefab, Template);        // the blocked part of the board explodes
  FIELD(repairBlockPrefab, Template);

  // Boosters on the board
  FIELD(vortexPrefab, Template);
  FIELD(paintPrefab, Template);
  FIELD(hammerPrefab, Template);
  FIELD(clockPrefab, Template);

  // Effects of anomalies on the board. An anomaly is a special rule of some battles.
  FIELD(meteoresPrefab, Template);
  FIELD(freezePrefab, Template);                // the ice on a frozen figure
  FIELD(securityDronPrefab, Template);

  // Returns the template that is shown on the board when the player uses a booster. Returns an empty template if
  // nothing is shown.
  Template GetBoosterPrefab(BoosterType booster) const;
};

struct ChainSettings {
  RECORD(ChainSettings);
  FIELD(TimeBetweenFigureDestroyed, float) = 0.1f;
  FIELD(X3BonusChainLength, int) = 0;     // a chain of at least this length leaves the bonus figure X3
  FIELD(X5BonusChainLength, int) = 0;
  FIELD(X9BonusChainLength, int) = 0;

  // Returns the bonus figure that appears on the board after a chain of this length, or FigureType::none.
  FigureType GetBonusByLength(int length) const;
};
