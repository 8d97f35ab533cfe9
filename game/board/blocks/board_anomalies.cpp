// What the anomalies do on the board. The battle has put an action's maps into the data before it calls any of these.
#include "engine/motion/changes.h"
#include "game/battle/battle_anomalies.h"
#include "game/board/blocks/anomaly_views.h"
#include "game/board/grid/board.h"
#include "game/core/roll_dice.h"
#include "game/core/sound_manager.h"

namespace {
constexpr float meteorSeconds = 1, droneSeconds = 2;
constexpr double blastSeconds = 0.5, mineSeconds = 0.5;
constexpr float shakeStrength = 20;
constexpr int shakeVibrations = 50;
constexpr int farthestWall = boardSide / 2 - 1;        // cells from the middle

bool Burns(ExtBlockType mark) { return mark == ExtBlockType::lava_crater || mark == ExtBlockType::fire; }
}  // namespace

void Board::SetAnomaly() {
  for (auto [prefab, count] : Anomaly::Of(_anomalyType).effects) PoolOf(_settings.*prefab).WithInitialSize(count);
  if (_anomalyType == AnomalyType::blockage) _blockageAnomaly->Init(_cells, Pitch());
  _volcanoAnomaly->Init(_anomalyType == AnomalyType::volcano);
}

// Anywhere but between the two figures of one pair, so that a move is left.
void Board::SetLockFieldRandom(bool state) {
  if (!state) return _lockField->Init(false, false, 0, Pitch());
  auto pair = FindChainCount(2);
  if (pair.size() < 2) return;
  do _lockField->Init(true, RollDice(2) == 0, RollDice(2 * farthestWall + 1) - farthestWall, Pitch());
  while (IsLockForceField(pair[0], pair[1]));
}

bool Board::IsLockForceField(const Ref<Figure>& selected, const Ref<Figure>& check) const {
  return _lockField->IsLock(selected->Cell->Position, check->Cell->Position);
}

bool Board::IsBlockageAnomaly() const { return _blockageAnomaly->IsActive; }

bool Board::IsCovered(CellPosition at) const { return _blockageAnomaly->IsBlockFigure(at.x, at.y); }

void Board::SetAnomalyChainData(FigureType figureType, int count) {
  _blockageAnomaly->SetChainSended(figureType, count);
  for (const auto& figure : Figures())
    if (Burns(figure->ExtItemType)) figure->SetBlockType(ExtBlockType::none);
}

Task<Command> Board::SetAnomalyBlockageTask(Ptr<BattleStepPack> pack, Command updateBoard) {
  if (!_blockageAnomaly->IsExplosive) co_return updateBoard;
  _data->ChangeMap(pack->ret_map, pack->ret_map_ext);
  _blockageAnomaly->ShowLockField(false);
  for (const auto& figure : Figures()) {
    if (!IsCovered(figure->Cell->Position)) continue;
    ShowEffect(_settings.explotionBlockPrefab, *figure->Cell);
    RemoveFigure(figure, true);
  }
  if (co_await Wait(blastSeconds)) _blockageAnomaly->DeInit();
  Command refill;
  UpdateBoard(refill);
  co_return refill;
}

// The whole takes the same time however many cells are hit.
Task<> Board::Bombard(Ref<SceneObject> attacker, float duration, List<CellPosition> hits,
                      std::function<void(Cell&)> strike) {
  OnGadget();
  PlayAnew(*attacker);
  ShakePosition(duration);
  for (auto at : hits) {
    if (auto cell = GetCell(at)) strike(*cell);
    if (!co_await Wait(duration / hits.size())) co_return;
  }
}

Task<> Board::MeteoritesTask(List<CellPosition> hits) {
  return Bombard(_meteoreAnomaly, meteorSeconds, std::move(hits), [this](Cell& cell) {
    cell.ClearItem();
    if (TypeAt(cell) != FigureType::crater) return;
    CreateItemForCell(FigureType::crater, cell);
    SoundManager::PlaySound("Blast");
  });
}

Task<> Board::DroneTask(List<CellPosition> hits) {
  SoundManager::PlaySound("Alarm_bell");
  return Bombard(_securityAnomaly, droneSeconds, std::move(hits), [this](Cell& cell) {
    if (TypeAt(cell) != FigureType::crater_drone) return;
    CreateItemForCell(FigureType::crater_drone, cell);
    SoundManager::PlaySound("Stone_break");
  });
}

bool Board::RemoveTE() {
  StopHelpChain();
  bool hasRemoved = false;
  for (const auto& cell : _cells) {
    auto dent = cell->Item<HardBlock>();
    if (!dent || dent->ItemType != FigureType::crater_drone || TypeAt(*cell) == FigureType::crater_drone) continue;
    cell->ClearContained();
    dent->Dissable();
    hasRemoved = true;
  }
  return hasRemoved;
}

Task<> Board::SetMineBlockTask(List<CellPosition> positions) {
  for (auto at : positions) {
    if (auto figure = at.IsOnBoard() ? _cells[at]->OpenFigure() : nullptr) figure->SetBlockType(ExtBlockType::mine);
    if (!co_await Wait(mineSeconds)) co_return;
  }
}

void Board::DeleteMines(const FigureChain& figures) {
  for (const auto& figure : figures)
    if (figure->IsMine()) ChangeBoardExtType(figure->Cell->Position.x, figure->Cell->Position.y, ExtBlockType::none);
}

void Board::Eruption() { _volcanoAnomaly->Eruption(); }

void Board::ShowFreze() {
  bool hasFrozen = false;
  for (const auto& cell : _cells) {
    auto item = cell->ContainedItem;
    if (!item) continue;
    bool wasFrozen = item->IsFreeze;
    item->ShowFreeze(ExtTypeAt(*cell) == ExtBlockType::freeze);
    hasFrozen |= item->IsFreeze && !wasFrozen;
  }
  if (hasFrozen) SoundManager::PlaySound("Freeze");
}

void Board::ShowFireBlock() {
  logInfo("ShowFireBlock");
  for (const auto& figure : Figures()) {
    auto mark = ExtTypeAt(*figure->Cell);
    if (Burns(mark) || Burns(figure->ExtItemType)) figure->SetBlockType(mark);
  }
}

void Board::ChangeFigureExtType() {
  for (const auto& figure : Figures())
    if (auto mark = ExtTypeAt(*figure->Cell); mark != figure->ExtItemType) figure->SetBlockType(mark);
}

void Board::RefreshFlashlight() {
  StopHelpChain();
  for (const auto& cell : _cells) {
    if (!FigureKind::IsFlashlight(TypeAt(*cell)) || !cell->Item<FlashlightBoardItem>()) continue;
    CreateItemForCell(TypeAt(*cell), *cell);
    SetDarkAround(*cell, false);
  }
}

void Board::ShakePosition(float duration) {
  _doShake.reset();
  _doShake = shake(_shaken, shakeStrength, duration, shakeVibrations);
}
