#include "game/board/grid/board.h"

#include "engine/app/paint_ahead.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/blocks/anomaly_views.h"
#include "game/board/chain/chain_views.h"
#include "game/board/grid/board_clicker.h"
#include "game/board/grid/board_colors.h"
#include "game/config/assets/icon_setting.h"

DESCRIBE_COMPONENT(Board);

namespace {
constexpr float middleCell = (boardSide - 1) / 2.f;  // 2.5: the board's middle is between the columns 2 and 3

Ref<SceneObject> CreateHidden(const Template& prefab, const Ref<SceneObject>& parent) {
  Ref<SceneObject> object = prefab.instantiate(parent);
  show(object, false);
  return object;
}

// Converts a point on the board into a column and a row. `place` is measured from the middle of the board. Example:
// the result {2, 3} is the middle of the cell in column 2 and row 3.
Vec2 ToColumnAndRow(Vec2 place, Vec2 cellSize) {
  return {middleCell + place.x / cellSize.x, middleCell - place.y / cellSize.y};
}

// Returns the pictures of all figures and soft blocks.
List<Sprite> AllPictures() {
  const auto& icons = IconSetting::Icons().figures;
  List<Sprite> pictures;
  for (auto type : valuesOf<FigureType>()) {
    if (FigureKind::IsFigure(type)) {
      pictures.push_back(icons.GetSprite(type));
      pictures.push_back(icons.borders.Get(type));
    }
    if (FigureKind::IsSoftBlock(type)) {
      int health = Board::GetHealthByType(type);
      for (auto extType : valuesOf<ExtBlockType>()) pictures.push_back(icons.softBlock.GetSprite(health, extType));
    }
  }
  return pictures;
}
}  // namespace

// Creates the cells, the effects and the figures of a board for a new battle.
void Board::Initialize(Ptr<BoardData> data, AnomalyType anomaly, const Settings& settings,
                       ChainHandler sendChainAction) {
  _data = std::move(data);
  _anomalyType = anomaly;
  _settings = settings;
  BonusTypes = settings.BonusTypes;
  FigureTypes = valuesOf<FigureType>();  // contains blocks, too
  std::erase_if(FigureTypes, [&](FigureType type) { return BonusTypes.has(type); });

  CreatePools();
  if (sendChainAction) SendChainAction.add(std::move(sendChainAction));
  show(_guideHand, false);
  show(_guideWords, false);
  show(_guideStart, false);
  CreateCells();
  CreateEffects();

  // The player can't draw before StartPlayerInput is called.
  DisableInputs = true;
  DontReset = true;  // the figures aren't dimmed until then
  ListenToClicker();

  CreateBoard();
  SetAnomaly();
}

// Creates the pools of the objects that often appear on the board and disappear again.
void Board::CreatePools() {
  _figurePool = makeObject<Figure::Pool>();
  _figurePool->Spawn(_settings.FigurePrefab, _itemsContainer).WithInitialSize(_settings.sizePoolFigures);
  _softPool = makeObject<SoftBlock::Pool>();
  _softPool->Spawn(_settings.SoftBlockPrefab, _blocksContainer->object()).WithInitialSize(1);
  PoolOf(_settings.destroyBlockPrefab).WithInitialSize(2);
  _lineRenderer = make<LineRender>(_settings.BoardLinePrefab, _linesHolder, _settings.sizePoolLines);
}

// Creates the effects for anomalies and boosters. They stay hidden until they are played.
void Board::CreateEffects() {
  _meteoreAnomaly = CreateHidden(_settings.meteoresPrefab, _meteoreContainer);
  _securityAnomaly = CreateHidden(_settings.securityDronPrefab, _meteoreContainer);
  _boosteVortex = CreateHidden(_settings.GetBoosterPrefab(BoosterType::vortex), _boosterVortexPoint);
  _boosterClock = CreateHidden(_settings.GetBoosterPrefab(BoosterType::clock), _boosterClockPoint);
  _figureBonusEffect = CreateHidden(_settings.CreateBonusEffect, _poolEffectContainer)->get<FigureBonusEffect>();
}

void Board::ListenToClicker() {
  _boardClicker->Initialize(*this);
  _boardClicker->OnPointerDownAction.add(this, &Board::PointerDown);
  _boardClicker->OnPointerUpAction.add(this, &Board::PointerUp);
  _figureSelector = makeObject<FigureSelectorController>(*this);
}

Vec2 Board::CellSize() const { return _cellsContainer->object().size() / boardSide; }

void Board::CreateCells() {
  if (_cellPool) return;

  _cellPool = makeObject<Cell::Pool>();
  _cellPool->Spawn(_settings.CellPrefab, _cellsContainer->object());
  for (CellPosition at : allCells) CreateCell(at);
}

void Board::CreateCell(CellPosition at) {
  Ref<Cell> cell = _cellPool->Single();
  _cells[at] = cell;
  cell->Initialize(at);

  Vec2 cellsFromMiddle{at.x - middleCell, middleCell - at.y};  // rows count downwards, the scene's y upwards
  cell->object().setLocalPosition(cellsFromMiddle * CellSize());
}

void Board::CreateBoard() {
  StopHelpChain();
  for (const Ref<Cell>& cell : _cells) UpdateItem(*cell);
  ShowFreze();
}

// Puts a figure or a block of this type into the cell. A block locks the cell, so that no figure falls into it.
void Board::CreateItemForCell(FigureType type, Cell& cell) {
  cell.SetBlockTypes(type, ExtTypeAt(cell));

  if (FigureKind::IsFigure(type)) {
    CreateFigureForCell(type, cell);
    cell.IsLockDrop = false;
  } else {
    CreateBlockForCell(type, cell);
    bool holdsBlock = type != FigureType::none && cell.IsOpen;
    cell.IsLockDrop = holdsBlock;
  }
}

// Puts a figure of this type into the cell, and returns the figure. If the cell already holds such a figure, keeps
// it.
Ref<Figure> Board::CreateFigureForCell(FigureType type, Cell& cell) {
  ExtBlockType extType = ExtTypeAt(cell);
  auto present = cell.Item<Figure>();
  if (present && present->HasTypes(type, extType)) return present;

  Ref<Figure> figure = _figurePool->Single();  // takes a free figure from the pool
  figure->Initialize(*this);
  cell.ChangeItem(figure, /*clear=*/true);  // removes the old item

  ShowFigureAs(*figure, type, extType);
  figure->SetPosition(cell.Place());
  if (BonusTypes.has(type)) AnnounceBonus(figure, cell);
  return figure;
}

// Shows that a bonus figure has appeared, and what it does.
void Board::AnnounceBonus(const Ref<Figure>& figure, const Cell& cell) {
  int hits = GameHelper::CountHits({figure});  // a bonus figure counts as several hits, for example 3
  _figureBonusEffect->Show(cell.object().worldPosition(), figure->ItemType, hits);
}

// Gives a new figure the look of this type. `extType` is a mark on the figure, for example a mine.
void Board::ShowFigureAs(Figure& figure, FigureType type, ExtBlockType extType) {
  figure.SetType(type);
  figure.ResetView(/*punch=*/false, /*animate=*/false);
  if (_anomalyType == AnomalyType::freeze) figure.CreateFreeze(_settings.freezePrefab);
  figure.SetBlockType(extType);
  if (AreFiguresDimmed()) figure.Deselect();
}

// Returns the figure to its pool. With `resetCellContained`, also empties the figure's cell.
void Board::RemoveFigure(Ref<Figure> figure, bool resetCellContained) {
  if (!figure) return;

  if (resetCellContained) figure->LeaveCell();
  figure->Remove();
}

void Board::SetColors(const Text& location) { get<BoardColors>()->Init(location, _cells); }

// Paints all pictures of the board once, while the loading screen hides the board. Without this, the game would
// stutter when a picture appears for the first time.
Task<> Board::PaintAhead() {
  List<Task<>> paintings;
  paintings.push_back(paintAhead(AllPictures()));

  const Template& droneCrater = _settings.TEBlockPrefab;  // "TE" is the code of this crater in the server's map
  for (const auto& prefab : {_settings.CraterBlockPrefab, droneCrater, _settings.DynamitePrefab, _settings.hammerPrefab,
                             _settings.paintPrefab})
    paintings.push_back(paintAhead(prefab, _itemsContainer));
  co_await all(std::move(paintings));
}

FigureChain Board::Figures() const {
  FigureChain figures;
  for (const Ref<Cell>& cell : _cells)
    if (Ref<Figure> figure = cell->OpenFigure()) figures.push_back(figure);
  return figures;
}

// Returns the figure that a finger touches at `place`. Returns null if the finger is farther than `reach` cells
// from the figure's middle.
Ref<Figure> Board::FigureAt(Vec2 place, float reach) const {
  Vec2 touched = ToColumnAndRow(place, CellSize());
  Vec2 cellMiddle{std::round(touched.x), std::round(touched.y)};
  float distance = (touched - cellMiddle).length();
  if (distance > reach) return nullptr;

  CellPosition at{static_cast<int>(cellMiddle.x), static_cast<int>(cellMiddle.y)};
  return IsCovered(at) ? nullptr : OpenFigureAt(at);
}

Ref<Figure> Board::OpenFigureAt(CellPosition at) const {
  Ref<Cell> cell = GetCell(at);
  return cell ? cell->OpenFigure() : nullptr;
}

// Returns the cells beside this one. With `diagonal`, also returns those at its corners.
List<Ref<Cell>> Board::Neighbors(const Cell& cell, bool diagonal) const {
  List<Ref<Cell>> neighbors;
  for (CellPosition step : neighborSteps) {
    Ref<Cell> other = GetCell(cell.Position + step);
    if (other && other->IsNeighbor(cell, diagonal)) neighbors.push_back(other);
  }
  return neighbors;
}

// Returns whether the cell shows what BoardData contains for it.
bool Board::ShowsData(const Cell& cell) const {
  FigureType type = TypeAt(cell);
  Ref<BoardItem> item = cell.ContainedItem;

  auto softBlock = cell.Item<SoftBlock>();
  bool isBreaking = softBlock && softBlock->IsDestroy();
  bool showsNothing = !item || isBreaking;
  if (showsNothing) {
    bool isEmptyInData = type == FigureType::none || type == FigureType::empty_block;
    bool isWall = !cell.IsOpen;  // a wall or a volcano, which is part of the cell and no item
    return isEmptyInData || isWall;
  }

  bool needsLock = !cell.ContainFigure();  // blocks lock their cell, figures don't
  return item->HasTypes(type, ExtTypeAt(cell)) && cell.IsLockDrop == needsLock;
}

// Compares the board on the screen with BoardData, the map from the server. Returns the cells that differ, and logs
// them.
List<CellPosition> Board::CheckMap() const {
  List<CellPosition> wrong;
  for (const Ref<Cell>& cell : _cells) {
    if (ShowsData(*cell)) continue;

    wrong.push_back(cell->Position);
    logError(fmt::format("figure {} {}", nameOf(TypeAt(*cell)), cell->object().name));
  }
  return wrong;
}

Task<bool> Board::Wait(double time) {
  co_await seconds(time);
  co_return isAlive();
}

void Board::destroyed() { ExecuteUpdateCommands(); }
