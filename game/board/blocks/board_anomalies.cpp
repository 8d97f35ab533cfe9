// The functions of Board that show anomalies: special rules of some battles. Each of them shows how the board
// changes to the server's new map, which BoardData must already contain.
#include "engine/motion/changes.h"
#include "game/battle/anomaly_table.h"
#include "game/board/blocks/anomaly_views.h"
#include "game/board/grid/board.h"
#include "game/core/roll_dice.h"
#include "game/core/sound_manager.h"

namespace {
constexpr float meteorSeconds = 1, droneSeconds = 2;
constexpr double blastSeconds = 0.5, mineSeconds = 0.5;
constexpr const char* fallingMeteorite = "Prefabs/Board/Anomalies/lantern";  // the screen shows a lantern instead
constexpr float shakeStrength = 20;
constexpr int shakeVibrations = 50;
constexpr int farthestNet = boardSide / 2 - 1;  // the largest distance of a net from the board's middle, in cells

bool Burns(ExtBlockType type) { return type == ExtBlockType::lava_crater || type == ExtBlockType::fire; }
}  // namespace

// Prepares the board for the anomaly of this battle, and shows the anomaly.
void Board::SetAnomaly() {
  CreateAnomalyEffects();
  if (_anomalyType == AnomalyType::blockage) _blockageAnomaly->Init(_cells, CellSize());
  _volcanoAnomaly->Init(_anomalyType == AnomalyType::volcano);  // shows or hides the volcano
}

// Creates the effects of this battle's anomaly, so that they can later start without a delay.
void Board::CreateAnomalyEffects() {
  for (const auto& effect : Anomaly::Of(_anomalyType).effects)
    PoolOf(effect.PrefabIn(_settings)).WithInitialSize(effect.count);
}

// Shows the net of the anomaly "force field" at a random place, or hides it. The net lies between two rows or
// columns, and no chain can cross it.
void Board::SetLockFieldRandom(bool state) {
  if (!state) return _lockField->Hide();

  FigureChain pair = FindChainCount(2);  // two figures that the player can chain
  bool canDraw = pair.size() == 2;
  if (!canDraw) return;  // the board will be shuffled

  // These two figures may be the only ones that the player can chain, so the net mustn't lie between them.
  bool isPairSeparated = true;
  while (isPairSeparated) {
    ShowNetAtRandomPlace();
    isPairSeparated = IsLockForceField(pair[0], pair[1]);
  }
}

void Board::ShowNetAtRandomPlace() {
  bool isVertical = RollDice(2) == 0;
  int cellsFromMiddle = RollDice(2 * farthestNet + 1) - farthestNet;
  _lockField->Init(/*state=*/true, isVertical, cellsFromMiddle, CellSize());
}

// Returns whether the net of the anomaly "force field" is between these two figures. No chain can cross this net.
bool Board::IsLockForceField(const Ref<Figure>& selected, const Ref<Figure>& check) const {
  return _lockField->IsLock(selected->Cell->Position, check->Cell->Position);
}

bool Board::IsBlockageAnomaly() const { return _blockageAnomaly->IsActive(); }

bool Board::IsCovered(CellPosition at) const { return _blockageAnomaly->IsBlockFigure(at.x, at.y); }

// Called when the player has chained `count` figures of this colour. The anomaly "blockage" counts the figures. If
// figures burn because of another anomaly, their fire goes out.
void Board::SetAnomalyChainData(FigureType figureType, int count) {
  _blockageAnomaly->SetChainSended(figureType, count);
  PutOutFire();
}

// Removes the fire from all figures that burn.
void Board::PutOutFire() {
  for (const Ref<Figure>& figure : Figures())
    if (Burns(figure->ExtItemType)) figure->SetBlockType(ExtBlockType::none);
}

// In the anomaly "blockage", a sail covers a corner of the board. If the player has chained enough figures, removes
// the sail and lets new figures fall there.
//
// Other figures may be falling already, and `updateBoard` is executed when they have landed. Returns the command
// for which the caller must wait now: `updateBoard` itself, or a new one if the sail has been removed.
Task<Command> Board::SetAnomalyBlockageTask(Ptr<BattleStepPack> pack, Command updateBoard) {
  bool hasChainedEnough = _blockageAnomaly->IsExplosive();
  if (!hasChainedEnough) co_return updateBoard;

  AnomalyActedAction();
  _data->ChangeMap(pack->ret_map, pack->ret_map_ext);
  _blockageAnomaly->ShowLockField(false);
  ExplodeCoveredFigures();

  bool isBoardThere = co_await Wait(blastSeconds);
  if (isBoardThere) _blockageAnomaly->DeInit();

  // `allLanded` also waits for the figures that were falling already. If the board was destroyed during the wait
  // above, nothing falls any more. UpdateBoard() then executes the command at once, so that the caller goes on.
  Command allLanded;
  UpdateBoard(allLanded);
  co_return allLanded;
}

// Explodes the figures below the sail of the anomaly "blockage".
void Board::ExplodeCoveredFigures() {
  for (const Ref<Figure>& figure : Figures()) {
    if (!IsCovered(figure->Cell->Position)) continue;
    ShowEffect(_settings.explotionBlockPrefab, *figure->Cell);
    RemoveFigure(figure, /*resetCellContained=*/true);
  }
}

// Shows an attack on the board by meteorites or a drone. Calls `strike` for each cell in `hits`, one after the
// other, and takes `duration` seconds for all of them together.
Task<> Board::Bombard(Ref<SceneObject> attacker, float duration, List<CellPosition> hits,
                      std::function<void(Cell&)> strike) {
  OnGadget();  // dims the figures, as for a gadget, so that the player can't draw
  PlayFromStart(*attacker);
  ShakePosition(duration);

  if (hits.empty()) co_return;
  float secondsPerHit = duration / hits.size();
  for (CellPosition at : hits) {
    Ref<Cell> cell = GetCell(at);
    if (cell) strike(*cell);

    bool isBoardThere = co_await Wait(secondsPerHit);
    if (!isBoardThere) co_return;
  }
}

Task<> Board::MeteoritesTask(List<CellPosition> hits) {
  AnomalyActedAction();
  auto strike = [this](Cell& cell) { StrikeByMeteorite(cell); };
  return Bombard(_meteoreAnomaly, meteorSeconds, std::move(hits), strike);
}

// Destroys the item in the cell. If BoardData contains a crater there, also shows the meteorite that has made it.
void Board::StrikeByMeteorite(Cell& cell) {
  cell.ClearItem();
  bool leavesCrater = TypeAt(cell) == FigureType::crater;
  if (!leavesCrater) return;

  Template(fallingMeteorite).instantiate(_skillContainer)->setLocalPosition(cell.Place());
  CreateItemForCell(FigureType::crater, cell);
  SoundManager::PlaySound("Blast");
}

Task<> Board::DroneTask(List<CellPosition> hits) {
  SoundManager::PlaySound("Alarm_bell");
  auto strike = [this](Cell& cell) { StrikeByDrone(cell); };
  return Bombard(_securityAnomaly, droneSeconds, std::move(hits), strike);
}

// Replaces the item in the cell by a crater, unless the drone has missed.
void Board::StrikeByDrone(Cell& cell) {
  bool hasMissed = TypeAt(cell) != FigureType::crater_drone;  // BoardData contains no crater
  if (hasMissed) return;

  CreateItemForCell(FigureType::crater_drone, cell);
  SoundManager::PlaySound("Stone_break");
}

// Removes the craters that a drone has left and that BoardData no longer contains. Returns false if there were
// none. ("TE" is the code for such a crater in the server's map.)
bool Board::RemoveTE() {
  StopHelpChain();  // the suggested chain may no longer be possible on the new board

  bool hasRemoved = false;
  for (const Ref<Cell>& cell : _cells) {
    auto crater = cell->Item<HardBlock>();
    bool isFromDrone = crater && crater->ItemType == FigureType::crater_drone;
    bool isStillInData = TypeAt(*cell) == FigureType::crater_drone;
    if (!isFromDrone || isStillInData) continue;

    cell->ClearContained();  // lets figures fall into the cell
    crater->Dissable();      // destroys the crater
    hasRemoved = true;
  }
  return hasRemoved;
}

// Puts mines on the figures in these cells, one after the other.
Task<> Board::SetMineBlockTask(List<CellPosition> positions) {
  for (CellPosition at : positions) {
    Ref<Figure> figure = OpenFigureAt(at);
    if (figure) figure->SetBlockType(ExtBlockType::mine);

    bool isBoardThere = co_await Wait(mineSeconds);
    if (!isBoardThere) co_return;
  }
}

// Removes the mines of these figures from BoardData.
void Board::DeleteMines(const FigureChain& figures) {
  for (const Ref<Figure>& figure : figures) {
    if (!figure->IsMine()) continue;
    CellPosition at = figure->Cell->Position;
    ChangeBoardExtType(at.x, at.y, ExtBlockType::none);
  }
}

void Board::Eruption() { _volcanoAnomaly->Eruption(); }

// Shows which items are frozen, according to BoardData.
void Board::ShowFreze() {
  bool hasNewIce = false;
  for (const Ref<Cell>& cell : _cells) {
    Ref<BoardItem> item = cell->ContainedItem;
    if (!item) continue;

    bool wasFrozen = item->IsFreeze;
    item->ShowFreeze(ExtTypeAt(*cell) == ExtBlockType::freeze);
    if (item->IsFreeze && !wasFrozen) hasNewIce = true;
  }
  if (hasNewIce) SoundManager::PlaySound("Freeze");
}

// Shows which figures are burning, according to BoardData.
void Board::ShowFireBlock() {
  logInfo("ShowFireBlock");
  for (const Ref<Figure>& figure : Figures()) {
    ExtBlockType extType = ExtTypeAt(*figure->Cell);
    bool concernsFire = Burns(extType) || Burns(figure->ExtItemType);
    if (concernsFire) figure->SetBlockType(extType);
  }
}

void Board::ChangeFigureExtType() {
  for (const Ref<Figure>& figure : Figures()) {
    ExtBlockType extType = ExtTypeAt(*figure->Cell);
    if (extType != figure->ExtItemType) figure->SetBlockType(extType);
  }
}

// Shows that all lanterns shine again, after the server has repaired them. The cells around them become light.
void Board::RefreshFlashlight() {
  StopHelpChain();
  for (const Ref<Cell>& cell : _cells) {
    FigureType type = TypeAt(*cell);
    bool holdsLantern = FigureKind::IsFlashlight(type) && cell->Item<FlashlightBoardItem>();
    if (!holdsLantern) continue;

    UpdateItem(*cell);  // the lantern shines again
    SetDarkAround(*cell, false);  // also if this lantern was never shown as broken
  }
}

void Board::ShakePosition(float duration) {
  _doShake.reset();
  _doShake = shake(_shaken, shakeStrength, duration, shakeVibrations);
}
