// The puzzle board of a battle. It decides nothing: a battle puts the server's maps into the board's data and then
// calls an operation here, which shows the difference. Every task and command of the board also ends when the board
// does.
#pragma once
#include "engine/core/action.h"
#include "game/board/blocks/blocks.h"
#include "game/board/chain/figure_selector_controller.h"
#include "game/board/grid/board_data.h"
#include "game/board/grid/cell.h"
#include "game/board/grid/figure.h"
#include "game/board/grid/game_helper.h"
#include "game/config/assets/board_settings.h"

class BoardBlockageAnomaly;
class BoardClicker;
class BoardLockField;
class BoardVolcanoAnomaly;
class FigureBonusEffect;
class Label;
class LineRender;
struct BattleData;
struct BattlePack;
struct BattleStepPack;

class Board : public Component {
 public:
  COMPONENT(Board, Component);
  using Settings = BoardSettings;
  using ChainHandler = std::function<void(FigureChain)>;

  bool DisableInputs = true;                               // figures ignore the finger
  bool DontReset = true;                                   // new figures keep their colour although input is off
  List<FigureType> BonusTypes;                             // the Wilds
  List<FigureType> FigureTypes;                            // all others

  Action<> ClickDownAction, ClickUpAction;                 // anywhere on the board
  Action<FigureChain> SendChainAction;                     // two figures or more; input is off by then
  Action<FigureType, int, bool> SelectedFigureAction;  // the chain so far: its type, its length, whether it has ended
  Action<> AutoVortexAction;  // no chain is left
  Action<Ref<SceneObject>> FlyMoneyAction;  // a gold soft block's coins fly from there
  Action<> InputOffAction;  // a chain that is being drawn has to be dropped

  // Building: board.cpp
  void Initialize(const Ptr<BattlePack>& pack, const Settings& settings, ChainHandler sendChainAction);
  void Initialize(Ptr<BoardData> data, AnomalyType anomaly, const Settings& settings, ChainHandler sendChainAction);
  void CreateBoard();  // anew from the data; what is right stays
  void CreateItemForCell(FigureType type, Cell& cell);
  Ref<Figure> CreateFigureForCell(FigureType type, Cell& cell);
  void RemoveFigure(Ref<Figure> figure, bool resetCellContained);
  Task<> PaintAhead();  // all that it may come to show, while the loading overlay is up
  void SetColors(const Text& location);
  void ChangeBoardType(int x, int y, FigureType type) { _data->SetType(x, y, type); }
  void ChangeBoardExtType(int x, int y, ExtBlockType type) { _data->SetExtType(x, y, type); }

  Ref<Cell> GetCell(CellPosition at) const { return at.IsOnBoard() ? _cells[at] : nullptr; }
  Ref<Cell> GetCell(int x, int y) const { return GetCell({x, y}); }
  FigureChain Figures() const;  // of the open cells, row by row
  Ref<Figure> FigureAt(Vec2 place,
                       float reach) const;  // that a finger can touch, at most `reach` cells from its middle
  bool IsChainFigure(FigureType type) const { return FigureTypes.has(type); }
  const Settings& GetSettings() const { return _settings; }
  const BoardData& Data() const { return *_data; }
  const Ref<SceneObject>& FlyContainer() const { return _flyContainer; }
  const Ref<SceneObject>& SkillContainer() const { return _skillContainer; }
  // Where what is shown differs from the data; each is logged as an error. Empty when all is well.
  List<CellPosition> CheckMap() const;

  // Falling: board_fall.cpp
  void UpdateBoard(Command command);  // executed a frame after the last figure has landed
  void SetAntigravity(int gravity) { _gravity = gravity; }  // 0 down, 1 left, 2 up, 3 right
  bool IsFalling() const { return !_updateCommands.empty(); }

  // Drawing a chain: chain/board_input.cpp
  void StartPlayerInput();
  void SetInputsDisabled(bool disabled, bool dontReset);
  void OnGadget();  // input off, figures dimmed
  void OnBooster();  // input off, figures as they are
  void PointerDown();
  void PointerUp();
  void OnChainSended(FigureChain figures);
  void SelectColor(const Ref<Figure>& selectFigure);  // dims those that can't join it
  void ResetColors(bool punch);
  void DisableBonuses(const Ref<Figure>& bonus);
  void ResetBonuses();
  void AddPointToLine(Vec2 worldPosition);
  void CleanLastLinePoint();
  void CleanAllLinePoints();
  void ShowChainHits(const FigureChain& drawn);  // the first selected first
  IFigureSelectorController& FigureSelector() const { return *_figureSelector; }
  BoardClicker& Clicker() const { return *_boardClicker; }

  // Hints, the guide's hand and a rival's chain: chain/board_hints.cpp
  void CheckMinChain();
  static bool CanFollow(const FigureChain& chain, const Ref<Figure>& next);  // `chain`: the first selected first
  FigureChain FindChainCount(int findCount) const;  // the first of the longest, up to that length; in drawing order
  FigureChain FindChainCountFixFlashlight(int findCount) const;  // in the dark too
  void StartHelpChain();
  void StopHelpChain();
  void SetGuideFigure(const FigureChain& figures, GuideFigureSelectorController& selectorController);
  void StartGuideHand(const FigureChain& figures);
  void StopGuideHand();
  // Selects these cells one by one; the figures come newest first. Empty when the board has gone.
  Task<FigureChain> SelectedChainEnemy(List<CellPosition> chainPos);

  // Blocks: blocks/board_blocks.cpp
  static int GetHealthByType(FigureType type);
  void CreateBossSoftBlock(const List<CellPosition>& positions);
  bool ChangeBlock();  // whether any item differed from the data
  Task<> ChangeBlockTask(int delay);  // delays are milliseconds
  void RepairBlock();
  void DamageBlocksForCell(const Cell& cell);
  Task<> HitSoftBlockTask(int delay, List<CellPosition> hits);
  Task<> DestroySoftBlockTask(List<CellPosition> hits, int delay);
  void DynamiteTick();
  void DynamiteDeton();
  List<Ref<SoftBlock>> GetSoftBlocks() const;

  // Anomalies: blocks/board_anomalies.cpp
  void SetLockFieldRandom(bool state);
  bool IsLockForceField(const Ref<Figure>& selected, const Ref<Figure>& check) const;
  bool IsBlockageAnomaly() const;
  bool IsCovered(CellPosition at) const;  // by the sail
  void SetAnomalyChainData(FigureType figureType, int count);
  // Blows the sail away when that is due. Yields the command of the refill that is then the last.
  Task<Command> SetAnomalyBlockageTask(Ptr<BattleStepPack> pack, Command updateBoard);
  Task<> MeteoritesTask(List<CellPosition> hits);
  Task<> DroneTask(List<CellPosition> hits);
  bool RemoveTE();
  Task<> SetMineBlockTask(List<CellPosition> positions);
  void DeleteMines(const FigureChain& figures);
  void Eruption();
  void ShowFreze();
  void ShowFireBlock();
  void ChangeFigureExtType();
  void RefreshFlashlight();
  void ShakePosition(float duration);

  // Boosters and artifacts: blocks/board_boosters.cpp
  void PlayBoosterVortex(Command completeUpdate = {});
  void PlayBoosterClock();
  Task<> PaintBoardFiguresTask();
  void SetArtifact(const BattleData& battleData, ArtifactType type);

  void destroyed() override;

 private:
  // The way of a new figure, and the line of the edge through which it enters.
  struct TopPath {
    List<Vec2> path;
    int topX = 0;
  };

  void CreateCells();
  void CreateCell(CellPosition at);
  void ListenToClicker();
  Vec2 Pitch() const;
  FigureType TypeAt(const Cell& cell) const { return _data->BlockTypes()[cell.Position]; }
  ExtBlockType ExtTypeAt(const Cell& cell) const { return _data->BlockExtTypes()[cell.Position]; }
  bool ShowsData(const Cell& cell) const;
  List<Ref<Cell>> Neighbors(const Cell& cell, bool diagonal) const;
  Task<bool> Wait(double time);  // false when the board has gone meanwhile

  std::array<CellPosition, 3> GetDropVector() const;  // to the straight source and the two diagonal ones
  Vec2 GetDropOffset() const;
  bool IsUpLine(CellPosition at) const;
  int EntryLine(CellPosition at) const;
  void GravityForeach(const std::function<void(Cell&)>& visit) const;
  void DropMap();
  bool DropInto(Cell& cell, int turn);
  void MoveCell(Cell& cell, Cell& fromCell, int turn);
  void DropTop();
  TopPath PathTopDrop(CellPosition at) const;
  BoardItem::EndDrop AddMovedFigure(const Ref<Figure>& figure);
  void RemoveMovedFigures(const Ref<Figure>& figure);
  Task<> FinishUpdate();

  Ref<Figure> EligibleFigure(CellPosition at, bool inTheDark) const;
  FigureChain GetNearFigure(const Ref<Figure>& first, int findCount, bool inTheDark) const;
  FigureChain FindChain(int findCount, bool inTheDark) const;
  Task<> ShowHelpChain(FigureChain chain);
  Task<> ShowHandChain(FigureChain figures);

  void PlaceItem(const Ref<BoardItem>& item, FigureType type, Cell& cell);
  template <class Item>
  Ref<Item> KeepOrCreate(const Template& prefab, FigureType type, Cell& cell);
  void CreateBlockForCell(FigureType type, Cell& cell);
  void CreateSoftBlockForCell(FigureType type, Cell& cell);
  void DestroySoftBlock(SoftBlock& softBlock);
  void SetDarkAround(const Cell& lantern, bool state);
  bool SmashStone(Cell& cell);
  void ShowHammer(const Cell& cell);
  Task<> SetFlyMoney(int delay, Ref<SceneObject> start);
  DestroyBlockEffect::Pool& PoolOf(const Template& effect);  // one of those in `_settings`
  Ref<DestroyBlockEffect> ShowEffect(const Template& effect, const Cell& cell);

  void SetAnomaly();
  Task<> Bombard(Ref<SceneObject> attacker, float duration, List<CellPosition> hits, std::function<void(Cell&)> strike);
  Task<> RebuildAfterVortex(Command completeUpdate);
  Task<> SoundVortex(float delay);
  Task<Ref<Figure>> PaintFigureForCellTask(FigureType figureType, Ref<Cell> cell);

  REQUIRED_FIELD(_shaken, Ref<SceneObject>);  // all of it
  REQUIRED_FIELD(_skillContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_cellsContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_itemsContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_linesHolder, Ref<SceneObject>);
  REQUIRED_FIELD(_flyContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_boosterVortexPoint, Ref<SceneObject>);
  REQUIRED_FIELD(_boosterClockPoint, Ref<SceneObject>);
  REQUIRED_FIELD(_guideHand, Ref<SceneObject>);
  REQUIRED_FIELD(_hitsBadge, Ref<SceneObject>);
  REQUIRED_FIELD(_hitsText, Ref<Label>);
  REQUIRED_FIELD(_boardClicker, Ref<BoardClicker>);
  REQUIRED_FIELD(_poolEffectContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_meteoreContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_lockField, Ref<BoardLockField>);
  REQUIRED_FIELD(_blockageAnomaly, Ref<BoardBlockageAnomaly>);
  REQUIRED_FIELD(_volcanoAnomaly, Ref<BoardVolcanoAnomaly>);

  Ptr<BoardData> _data;
  Settings _settings;
  AnomalyType _anomalyType = AnomalyType::none;
  CellGrid<Ref<Cell>> _cells;
  Keep<Cell::Pool> _cellPool;
  Keep<Figure::Pool> _figurePool;
  Keep<SoftBlock::Pool> _softPool;
  Map<const Template*, Keep<DestroyBlockEffect::Pool>> _effectPools;
  Keep<FigureSelectorController> _figureSelector;
  Ptr<LineRender> _lineRenderer;
  Ref<FigureBonusEffect> _figureBonusEffect;
  Ref<SceneObject> _boosteVortex, _boosterClock, _meteoreAnomaly, _securityAnomaly;
  Tween _doShake, _doBadge;
  uint64_t _goldCoins = 0;

  int _gravity = 0;
  FigureChain _movedFigures;  // still falling
  std::array<int, boardSide> _cacheDropTop{};  // for each line of the edge: the steps already queued there
  List<Command> _updateCommands;

  bool _isHelpChain = true;
  Routine _helpChainCoroutine, _handChainCoroutine;
};
