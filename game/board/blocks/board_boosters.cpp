// The functions of Board that show three boosters: vortex (a whirlwind), clock and paint. Boosters are items that
// the player uses in a battle.
#include "engine/ui/ref_helpers.h"
#include "game/board/blocks/anomaly_views.h"
#include "game/board/grid/board.h"
#include "game/config/assets/icon_setting.h"
#include "game/core/sound_manager.h"

namespace {
constexpr float vortexSoundSeconds = 1.7f;
constexpr float vortexSoundInterval = 0.2f;
constexpr double vortexRebuildsAfter = 0.7;  // seconds until the whirlwind hides the board
constexpr double beforePaint = 0.1, afterPaint = 0.05;
constexpr float paintShakeSeconds = 0.4f;

// Dims a new figure if its cell is dark, because the player can't select figures in dark cells.
void DimIfInDarkCell(const Ref<Figure>& figure) {
  if (figure->Cell->IsOff()) figure->Deselect();
}
}  // namespace

void Board::PlayBoosterVortex(Command completeUpdate) {
  StopInput();
  ShowVortexWords();
  PlayFromStart(*_boosteVortex);
  start(SoundVortex(vortexSoundSeconds));
  run(RebuildAfterVortex(std::move(completeUpdate)));
}

// Shows why the whirlwind comes. If a chain is still possible, the player has used this booster. Otherwise the
// whirlwind shuffles the board, so that a chain becomes possible again.
void Board::ShowVortexWords() {
  bool isBooster = HasChain();
  show(_boosteVortex->find("boosterName"), isBooster);
  show(_boosteVortex->find("noChain"), !isBooster);
}

// Replaces the figures while the whirlwind hides them, and then executes the command. Also executes the command if
// the board is destroyed before that.
Task<> Board::RebuildAfterVortex(Command completeUpdate) {
  AtScopeExit complete([&] { completeUpdate.execute(); });

  bool isBoardThere = co_await Wait(vortexRebuildsAfter);
  if (!isBoardThere) co_return;

  CreateBoard();
  for (const Ref<Figure>& figure : Figures()) DimIfInDarkCell(figure);
}

Task<> Board::SoundVortex(float duration) {
  for (float timeLeft = duration; timeLeft > 0; timeLeft -= vortexSoundInterval) {
    SoundManager::PlaySound(AppSounds::BoosterVortex);
    co_await seconds(vortexSoundInterval);
  }
}

void Board::PlayBoosterClock() { PlayFromStart(*_boosterClock); }

// Plays the booster "paint": gives the figures the colours that they have in BoardData, one after the other. Then
// the player can draw again. All painted figures get the same colour, so this colour is announced only once.
Task<> Board::PaintBoardFiguresTask() {
  StopInput();
  bool isAnnounced = false;
  for (const Ref<Cell>& cell : _cells) {
    bool needsPaint = cell->IsFigure() && cell->ContainedItem->ItemType != TypeAt(*cell);
    if (!needsPaint) continue;

    if (!isAnnounced) ShowPaintWords(/*oldType=*/cell->ContainedItem->ItemType, /*newType=*/TypeAt(*cell));
    isAnnounced = true;

    bool isBoardThere = co_await RepaintFigure(cell);
    if (!isBoardThere) co_return;
  }

  AllowDrawing();
  StartHelpChain();
}

// Shows the figure in this cell in its new colour, which the board's data already contains. Makes pauses, so that
// the player sees the figures change one by one. Returns false if the board is destroyed meanwhile.
Task<bool> Board::RepaintFigure(Ref<Cell> cell) {
  co_await nextFixedStep();  // a pause of at most 0.02 seconds
  if (!isAlive()) co_return false;

  Ref<Figure> figure = co_await PaintFigureForCellTask(TypeAt(*cell), cell);
  if (!figure) co_return false;  // the board has been destroyed

  DimIfInDarkCell(figure);
  SoundManager::PlaySound(AppSounds::BoosterPaint);
  figure->ShakePosition(paintShakeSeconds);
  co_return co_await Wait(afterPaint);
}

// Shows two pictures above the board: a figure as it was, and as it is after the painting.
void Board::ShowPaintWords(FigureType oldType, FigureType newType) {
  if (!_paintWords) return;

  const auto& icons = IconSetting::Icons().figures;
  _paintWords->find("old")->get<Image>()->setSprite(icons.GetSprite(oldType));
  _paintWords->find("new")->get<Image>()->setSprite(icons.GetSprite(newType));
  PlayFromStart(*_paintWords);
}

// Shows a splash of paint in the colour of the new figure, with that figure on it.
void Board::ShowSplash(FigureType newType, const Cell& cell) {
  Ref<SceneObject> splash = _settings.paintPrefab.instantiate(_skillContainer);
  splash->setLocalPosition(cell.Place());

  Ref<SceneObject> paint = splash->find("splash");
  if (paint) paint->get<Image>()->setColor(IconSetting::Icons().figures.GlowColors.Get(newType));

  Ref<SceneObject> newFigure = splash->find("newFigure");
  if (newFigure) newFigure->get<Image>()->setSprite(IconSetting::Icons().figures.GetSprite(newType));
}

// Replaces the figure in the cell by one of this type, and returns the new figure. Returns null if the board is
// destroyed before that. A splash of paint is shown, too, unless a sail covers the cell.
Task<Ref<Figure>> Board::PaintFigureForCellTask(FigureType figureType, Ref<Cell> cell) {
  if (!IsCovered(cell->Position)) {
    bool isBoardThere = co_await Wait(beforePaint);
    if (!isBoardThere) co_return nullptr;

    ShowSplash(figureType, *cell);
  }
  co_return CreateFigureForCell(figureType, *cell);
}
