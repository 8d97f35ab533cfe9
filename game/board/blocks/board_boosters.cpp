// The boosters that act on the board: vortex (shown as a whirlwind), clock and paint.
#include "game/board/blocks/anomaly_views.h"
#include "game/board/grid/board.h"
#include "game/core/sound_manager.h"

namespace {
constexpr float vortexSoundSeconds = 1.7f;
constexpr float vortexSoundInterval = 0.2f;
constexpr double vortexRebuildsAfter = 0.7;  // seconds; the whirlwind hides the board then
constexpr double beforePaint = 0.1, afterPaint = 0.05;
constexpr float paintShakeSeconds = 0.4f;
}  // namespace

void Board::PlayBoosterVortex(Command completeUpdate) {
  OnBooster();
  PlayFromStart(*_boosteVortex);
  start(SoundVortex(vortexSoundSeconds));
  run(RebuildAfterVortex(std::move(completeUpdate)));
}

// The command is executed in any case, also if the board is destroyed meanwhile.
Task<> Board::RebuildAfterVortex(Command completeUpdate) {
  AtScopeExit complete([&] { completeUpdate.execute(); });

  bool isBoardThere = co_await Wait(vortexRebuildsAfter);
  if (!isBoardThere) co_return;

  CreateBoard();
  for (const auto& figure : Figures())
    if (figure->Cell->IsOff()) figure->Deselect();
}

Task<> Board::SoundVortex(float duration) {
  for (float timeLeft = duration; timeLeft > 0; timeLeft -= vortexSoundInterval) {
    SoundManager::PlaySound(AppSounds::BoosterVortex);
    co_await seconds(vortexSoundInterval);
  }
}

void Board::PlayBoosterClock() { PlayFromStart(*_boosterClock); }

// Replaces, one after the other, the figures whose type differs from the data. Then the player can draw again.
Task<> Board::PaintBoardFiguresTask() {
  OnBooster();
  for (const auto& cell : _cells) {
    bool needsPaint = cell->IsFigure() && cell->ContainedItem->ItemType != TypeAt(*cell);
    if (!needsPaint) continue;

    co_await nextFixedStep();
    if (!isAlive()) co_return;

    auto figure = co_await PaintFigureForCellTask(TypeAt(*cell), cell);
    if (!figure) co_return;

    if (cell->IsOff()) figure->Deselect();
    SoundManager::PlaySound(AppSounds::BoosterPaint);
    figure->ShakePosition(paintShakeSeconds);

    bool isBoardThere = co_await Wait(afterPaint);
    if (!isBoardThere) co_return;
  }

  SetInputsDisabled(/*disabled=*/false, /*dontReset=*/false);
  StartHelpChain();
}

// Returns null if the board has been destroyed meanwhile.
Task<Ref<Figure>> Board::PaintFigureForCellTask(FigureType figureType, Ref<Cell> cell) {
  if (!IsCovered(cell->Position)) {
    bool isBoardThere = co_await Wait(beforePaint);
    if (!isBoardThere) co_return nullptr;

    _settings.paintPrefab.instantiate(_skillContainer)->setLocalPosition(cell->Place());
  }
  co_return CreateFigureForCell(figureType, *cell);
}
