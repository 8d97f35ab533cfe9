// The boosters that act on the board: the whirlwind, the egg timer and the paint pot.
#include "game/board/blocks/anomaly_views.h"
#include "game/board/grid/board.h"
#include "game/core/sound_manager.h"

namespace {
constexpr float vortexSoundSeconds = 1.7f, betweenWhooshes = 0.2f;
constexpr double vortexRebuildsAfter = 0.7;
constexpr double beforePaint = 0.1, afterPaint = 0.05;
constexpr float paintShakeSeconds = 0.4f;
}  // namespace

void Board::PlayBoosterVortex(Command completeUpdate) {
  OnBooster();
  PlayAnew(*_boosteVortex);
  start(SoundVortex(vortexSoundSeconds));
  run(RebuildAfterVortex(std::move(completeUpdate)));
}

Task<> Board::RebuildAfterVortex(Command completeUpdate) {
  AtScopeExit complete([&] { completeUpdate.execute(); });
  if (!co_await Wait(vortexRebuildsAfter)) co_return;
  CreateBoard();
  for (const auto& figure : Figures())
    if (figure->Cell->IsOff()) figure->Deselect();
}

Task<> Board::SoundVortex(float delay) {
  for (; delay > 0; delay -= betweenWhooshes) {
    SoundManager::PlaySound(AppSounds::BoosterVortex);
    co_await seconds(betweenWhooshes);
  }
}

void Board::PlayBoosterClock() { PlayAnew(*_boosterClock); }

Task<> Board::PaintBoardFiguresTask() {
  OnBooster();
  for (const auto& cell : _cells) {
    if (!cell->IsFigure() || cell->ContainedItem->ItemType == TypeAt(*cell)) continue;
    co_await nextFixedStep();
    auto figure = isAlive() ? co_await PaintFigureForCellTask(TypeAt(*cell), cell) : nullptr;
    if (!figure) co_return;
    if (cell->IsOff()) figure->Deselect();
    SoundManager::PlaySound(AppSounds::BoosterPaint);
    figure->ShakePosition(paintShakeSeconds);
    if (!co_await Wait(afterPaint)) co_return;
  }
  SetInputsDisabled(false, false);
  StartHelpChain();
}

Task<Ref<Figure>> Board::PaintFigureForCellTask(FigureType figureType, Ref<Cell> cell) {
  if (!IsCovered(cell->Position)) {
    if (!co_await Wait(beforePaint)) co_return nullptr;
    _settings.paintPrefab.instantiate(_skillContainer)->setLocalPosition(cell->Place());
  }
  co_return CreateFigureForCell(figureType, *cell);
}
