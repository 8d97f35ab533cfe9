// The puzzle board of a battle. It holds 6 × 6 cells with figures and blocks. The player attacks by drawing a
// chain: he moves a finger over neighbouring figures of one colour.
//
// The server decides what is in the cells, and sends a map after each move. The battle stores this map in the
// board's BoardData, and then calls a function of the board that shows the change:
//
//   board->Initialize(pack, GameSetting::Board(), sendChain);      // sendChain gets each chain of the player
//   board->StartPlayerInput();
//   …
//   data->ChangeMap(answer->ret_map, answer->ret_map_ext);
//   Command landed;
//   board->UpdateBoard(landed);                                    // figures fall into the empty cells
//   co_await landed;
//
// If the board is destroyed, its tasks end, and it executes all commands that were passed to it. So no caller
// waits forever.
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

  List<FigureType> BonusTypes;  // X3, X5 and X9
  List<FigureType> FigureTypes;  // all other types

  Action<> ClickDownAction;  // the player has touched the board
  Action<> ClickUpAction;  // the player has lifted the finger
  Action<FigureChain> SendChainAction;  // the player has drawn a chain of at least two figures
  Action<FigureType, int, bool> SelectedFigureAction;  // called for each change of the chain: type, length, isEnd
  Action<> AutoVortexAction;  // no chain is possible, so the board must be shuffled
  Action<Ref<SceneObject>> FlyMoneyAction;  // coins fly from this object, which held a golden soft block
  Action<> InputOffAction;  // input will be switched off now; a chain that the player is drawing is cancelled

  // ---- Setup and content: board.cpp

  void Initialize(const Ptr<BattlePack>& pack, const Settings& settings, ChainHandler sendChainAction);
  void Initialize(Ptr<BoardData> data, AnomalyType anomaly, const Settings& settings, ChainHandler sendChainAction);
  // Call this while the loading screen hides the board. Paints everything that can appear on the board once,
  // because the first painting of a picture is slow.
  Task<> PaintAhead();
  void SetColors(const Text& location);

  // Shows the content of BoardData in all cells, without an animation. Replaces only items that differ from it.
  void CreateBoard();
  void CreateItemForCell(FigureType type, Cell& cell);
  Ref<Figure> CreateFigureForCell(FigureType type, Cell& cell);
  // Returns the figure to its pool. With `resetCellContained`, also empties the figure's cell.
  void RemoveFigure(Ref<Figure> figure, bool resetCellContained);
  void ChangeBoardType(int x, int y, FigureType type) { _data->SetType(x, y, type); }
  void ChangeBoardExtType(int x, int y, ExtBlockType type) { _data->SetExtType(x, y, type); }

  // Returns null if the position is outside the board.
  Ref<Cell> GetCell(CellPosition at) const { return at.IsOnBoard() ? _cells[at] : nullptr; }
  Ref<Cell> GetCell(int x, int y) const { return GetCell({x, y}); }
  // Returns all figures, row by row.
  FigureChain Figures() const;
  // Returns the figure that a finger touches at this point of the board, or null. `reach` is the largest distance
  // from the middle of the figure's cell, measured in cells.
  Ref<Figure> FigureAt(Vec2 place, float reach) const;
  bool IsChainFigure(FigureType type) const { return FigureTypes.has(type); }
  const Settings& GetSettings() const { return _settings; }
  Color DimColor(bool dimmed) const { return dimmed ? _dimColor : Color{}; }  // white if nothing is dimmed
  Color LineColor() const { return _lineColor; }                              // of the edge around a chain
  const BoardData& Data() const { return *_data; }
  const Ref<SceneObject>& FlyContainer() const { return _flyContainer; }
  const Ref<SceneObject>& SkillContainer() const { return _skillContainer; }
  // Checks that each cell shows what BoardData contains. Logs an error for each cell that doesn't, and returns
  // these cells.
  List<CellPosition> CheckMap() const;

  // ---- Falling: board_fall.cpp

  // Lets figures fall into the empty cells. The command is executed one frame after the last figure has landed.
  void UpdateBoard(Command command);
  // Sets the direction in which figures fall: 0 down, 1 left, 2 up, 3 right. With any other number, nothing
  // falls.
  void SetAntigravity(int gravity) { _gravity = gravity; }
  bool IsFalling() const { return !_updateCommands.empty(); }

  // ---- Drawing a chain: chain/board_input.cpp

  void StartPlayerInput();
  // Switches the drawing of chains off or on. Dims all figures when it is switched off, and undims them when it
  // is switched on. If `dontReset` is true, they keep their look instead.
  void SetInputsDisabled(bool disabled, bool dontReset);
  static constexpr bool keepLook = true, changeLook = false;  // the values of `dontReset`
  bool DisableInputs = true;                                  // the player can't draw chains
  bool DontReset = true;                                      // meanwhile, the figures keep their look
  void OnGadget();  // switches input off and dims the figures
  void OnBooster();  // switches input off; the figures keep their look
  void PointerDown();
  void PointerUp();
  void OnChainSended(FigureChain figures);
  void SelectColor(const Ref<Figure>& selectFigure);  // dims figures that don't fit into a chain with this one
  void ResetColors(bool punch);  // undims all figures; with `punch`, they also bounce
  void DisableBonuses(const Ref<Figure>& bonus);  // dims all bonus figures but this one
  void ResetBonuses();
  void AddPointToLine(Vec2 worldPosition);
  void CleanLastLinePoint();
  void CleanAllLinePoints();
  void ShowChainHits(const FigureChain& drawn);  // `drawn`: the figure that was selected first is the first one
  void AddChainDamage(uint64_t damage);          // shows the damage of all hits of this chain beside their number
  IFigureSelectorController& FigureSelector() const { return *_figureSelector; }
  BoardClicker& Clicker() const { return *_boardClicker; }

  // ---- Chains that the board finds or shows by itself: chain/board_hints.cpp

  // If the player can't draw any chain, calls AutoVortexAction, so that the battle has the board shuffled.
  void CheckMinChain();
  // Returns whether `next` can be added at the end of the chain.
  static bool CanFollow(const FigureChain& chain, const Ref<Figure>& next);
  // Searches for a chain of `findCount` figures, and returns the chain, not a count. If there is none, returns the
  // longest chain that it has found. The figures are in the order in which the player would draw them.
  FigureChain FindChainCount(int findCount) const;
  // Like FindChainCount, but also uses figures in dark cells. CheckMinChain then makes these cells light.
  FigureChain FindChainCountFixFlashlight(int findCount) const;
  void StartHelpChain();  // the figures of a possible chain shake after a while
  void StopHelpChain();
  void SetGuideFigure(const FigureChain& figures, GuideFigureSelectorController& selectorController);
  void StartGuideHand(const FigureChain& figures);  // a hand shows how to draw this chain
  void StopGuideHand();
  // Shows how an opponent draws a chain through these cells. Returns the figures in reverse order: the last
  // cell's figure is the first one. Returns an empty chain if the board is destroyed before the end.
  Task<FigureChain> SelectedChainEnemy(List<CellPosition> chainPos);
  Task<FigureChain> SelectedRivalChain(List<CellPosition> chainPos);  // the same in the colour of rivals

  // ---- Blocks: blocks/board_blocks.cpp. All delays are milliseconds.

  static int GetHealthByType(FigureType type);
  void CreateBossSoftBlock(const List<CellPosition>& positions);
  // Replaces all blocks and figures that differ from BoardData. Returns false if none differed.
  bool ChangeBlock();
  Task<> ChangeBlockTask(int delay);  // waits only if something has changed
  void RepairBlock();  // shows the new health of all soft blocks
  void DamageBlocksForCell(const Cell& cell);  // hits the blocks beside this cell
  Task<> HitSoftBlockTask(int delay, List<CellPosition> hits);      // each block loses 1 of its health
  Task<> DestroySoftBlockTask(List<CellPosition> hits, int delay);  // each block breaks, whatever its health
  void DynamiteTick();   // shows the new countdowns
  void DynamiteDeton();  // explodes all dynamite whose countdown is at 1
  List<Ref<SoftBlock>> GetSoftBlocks() const;

  // ---- Anomalies: blocks/board_anomalies.cpp. An anomaly is a special rule of some battles, for example that
  // meteorites fall onto the board, or that figures freeze.

  void SetLockFieldRandom(bool state);  // shows or hides the net, which no chain can cross
  bool IsLockForceField(const Ref<Figure>& selected, const Ref<Figure>& check) const;  // the net separates them
  bool IsBlockageAnomaly() const;
  bool IsCovered(CellPosition at) const;  // by the BoardBlockageAnomaly
  // Call this after each chain of the player. In the anomaly "blockage", the sail counts the figures of the
  // chain. In "volcano" and "lava", the fire on all figures goes out.
  void SetAnomalyChainData(FigureType figureType, int count);
  // In the anomaly "blockage", a sail covers a corner of the board. If the player has chained enough figures,
  // removes the sail with the figures below it, and lets new figures fall.
  //
  // `updateBoard` is the command of the last call of UpdateBoard. Wait for the returned command instead.
  Task<Command> SetAnomalyBlockageTask(Ptr<BattleStepPack> pack, Command updateBoard);
  Task<> MeteoritesTask(List<CellPosition> hits);  // meteorites strike these cells, one after the other
  Task<> DroneTask(List<CellPosition> hits);  // a drone strikes these cells, one after the other
  bool RemoveTE();  // removes the craters of drones that BoardData no longer contains; returns false if none
  Task<> SetMineBlockTask(List<CellPosition> positions);  // puts mines on these figures, one after the other
  void DeleteMines(const FigureChain& figures);           // removes the mines of these figures from BoardData
  void Eruption();                                        // the volcano erupts
  void ShakePosition(float duration);
  // Show what BoardData contains:
  void ShowFreze();            // which items are frozen
  void ShowFireBlock();        // which figures burn
  void ChangeFigureExtType();  // all marks on figures, for example mines
  void RefreshFlashlight();    // which lanterns shine

  // ---- Boosters and artifacts, items that help the player in a battle: blocks/board_boosters.cpp

  void PlayBoosterVortex(Command completeUpdate = {});
  void PlayBoosterClock();
  Task<> PaintBoardFiguresTask();
  void SetArtifact(const BattleData& battleData, ArtifactType type);

  void destroyed() override;

 private:
  enum Gravity { down, left, up, right, gravityCount };  // the values of _gravity

  // The path on which a new figure falls into its cell.
  struct TopPath {
    List<Vec2> path;
    int topX = 0;  // the column, or the row if figures fall sideways, in which the figure enters the board
  };

  // ---- Setup and content
  void CreatePools();
  void CreateCells();
  void CreateCell(CellPosition at);
  void CreateEffects();
  void ListenToClicker();
  Vec2 CellSize() const;
  FigureType TypeAt(const Cell& cell) const { return _data->BlockTypes()[cell.Position]; }
  ExtBlockType ExtTypeAt(const Cell& cell) const { return _data->BlockExtTypes()[cell.Position]; }
  bool ShowsData(const Cell& cell) const;
  Ref<Figure> OpenFigureAt(CellPosition at) const;  // null outside the board
  List<Ref<Cell>> Neighbors(const Cell& cell, bool diagonal) const;
  void ShowFigureAs(Figure& figure, FigureType type, ExtBlockType extType);
  void DimAllFigures();
  void DimGround(bool dimmed);
  bool AreFiguresDimmed() const { return DisableInputs && !DontReset; }
  Task<bool> Wait(double time);  // waits for `time` seconds; returns false if the board was destroyed

  // ---- Falling
  std::array<CellPosition, 3> GetDropVector() const;
  Vec2 GetDropOffset() const;
  bool IsUpLine(CellPosition at) const;
  int EntryLine(CellPosition at) const;
  void GravityForeach(const std::function<void(Cell&)>& visit) const;
  void DropMap();
  bool DropInto(Cell& cell, int pass);
  bool CanBeReached(const Cell& cell) const;
  Ref<Cell> FindSource(const Cell& cell) const;
  void MoveCell(Cell& cell, Cell& fromCell, int pass);
  void AddWaiting(Figure& figure, int pass);
  void DropTop();
  void DropNewItem(Cell& cell);
  List<Vec2> PathThroughQueue(CellPosition at);
  TopPath PathTopDrop(CellPosition at) const;
  Ref<Cell> EmptyCellAbove(CellPosition at) const;
  BoardItem::EndDrop AddMovedFigure(const Ref<Figure>& figure);
  void RemoveMovedFigures(const Ref<Figure>& figure);
  void EndUpdateIfAllLanded();
  Task<> FinishUpdate();
  void ExecuteUpdateCommands();

  // ---- Hints
  static constexpr int shortestChain = 2;  // figures
  bool HasChain() const;  // returns whether the player can draw a chain
  bool LightUpChain();
  Ref<Figure> EligibleFigure(CellPosition at, bool alsoHidden) const;
  Ref<Figure> FindNextFigure(const FigureChain& chain, bool alsoHidden) const;
  FigureChain GetNearFigure(const Ref<Figure>& first, int findCount, bool alsoHidden) const;
  FigureChain FindChain(int findCount, bool alsoHidden) const;
  Task<> ShowHelpChain(FigureChain chain);
  Task<> ShowHandChain(FigureChain figures);

  // ---- Blocks
  void PlaceItem(const Ref<BoardItem>& item, FigureType type, Cell& cell);
  template <class Block>
  Ref<Block> KeepOrCreate(const Template& prefab, FigureType type, Cell& cell);
  void CreateBlockForCell(FigureType type, Cell& cell);
  void CreateSoftBlockForCell(FigureType type, Cell& cell);
  void CreateLanternForCell(FigureType type, Cell& cell);
  void CreateCraterForCell(FigureType type, Cell& cell);
  Ref<SoftBlock> CreateSoftBlock(FigureType type, Cell& cell);
  void DestroySoftBlock(SoftBlock& softBlock);
  void UpdateSoftBlock(SoftBlock& block);
  void DamageBlock(Cell& cell);
  void SetDarkAround(const Cell& lantern, bool state);
  bool TrySmashStone(Cell& cell);  // returns false if the cell holds no stone
  Task<> HammerCells(List<CellPosition> cells, int delay, std::function<bool(Cell&)> hit);
  bool HitWithHammer(Cell& cell);
  void ShowHammer(const Cell& cell);
  Task<> SetFlyMoney(int delay, Ref<SceneObject> start);
  DestroyBlockEffect::Pool& PoolOf(const Template& effect);  // `effect` must be a field of _settings
  Ref<DestroyBlockEffect> ShowEffect(const Template& prefab, const Cell& cell);

  // ---- Anomalies and boosters
  void SetAnomaly();
  void PutOutFire();
  void StrikeByMeteorite(Cell& cell);
  void StrikeByDrone(Cell& cell);
  void ShowNetAtRandomPlace();
  Task<> Bombard(Ref<SceneObject> attacker, float duration, List<CellPosition> hits, std::function<void(Cell&)> strike);
  void ExplodeCoveredFigures();
  Task<> RebuildAfterVortex(Command completeUpdate);
  Task<> SoundVortex(float duration);
  Task<bool> RepaintFigure(Ref<Cell> cell);
  void ShowPaintWords(FigureType oldType, FigureType newType);
  void AnnounceBonus(const Ref<Figure>& figure, const Cell& cell);
  void ShowVortexWords();
  void ShowSplash(FigureType newType, const Cell& cell);
  Task<Ref<Figure>> PaintFigureForCellTask(FigureType figureType, Ref<Cell> cell);

  void SetLineColor(Color color) { _lineColor = color; }

  REQUIRED_FIELD(_shaken, Ref<SceneObject>);  // holds everything that shakes with the board
  REQUIRED_FIELD(_skillContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_cellsContainer, Ref<Colored>);       // holds the cells, and dims them
  REQUIRED_FIELD(_itemsContainer, Ref<SceneObject>);   // holds the figures
  REQUIRED_FIELD(_blocksContainer, Ref<Colored>);      // holds the blocks, and dims them
  FIELD(_dimColor, Color);                             // the shade of all that the player can't use now
  REQUIRED_FIELD(_linesHolder, Ref<SceneObject>);
  REQUIRED_FIELD(_flyContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_boosterVortexPoint, Ref<SceneObject>);
  REQUIRED_FIELD(_boosterClockPoint, Ref<SceneObject>);
  REQUIRED_FIELD(_guideHand, Ref<SceneObject>);
  REQUIRED_FIELD(_guideWords, Ref<SceneObject>);  // say what the hand shows
  REQUIRED_FIELD(_guideStart, Ref<SceneObject>);  // a ring around the first figure
  REQUIRED_FIELD(_hitsBadge, Ref<SceneObject>);
  REQUIRED_FIELD(_letGoSwitch, Ref<SceneObject>);  // tells how to make these hits, as long as the player draws
  REQUIRED_FIELD(_hitsText, Ref<Label>);
  REQUIRED_FIELD(_damageSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_damageText, Ref<Label>);
  uint64_t _chainDamage = 0;
  FIELD(_hammerWords, Ref<SceneObject>);  // name the booster that changes the board
  FIELD(_paintWords, Ref<SceneObject>);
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
  Color _lineColor;  // white for the chains of the player
  Ref<FigureBonusEffect> _figureBonusEffect;
  Ref<SceneObject> _boosteVortex, _boosterClock, _meteoreAnomaly, _securityAnomaly;
  Tween _doShake, _doBadge, _cellsTint, _blocksTint;
  uint64_t _goldCoins = 0;  // shown when a golden soft block breaks

  int _gravity = down;
  FigureChain _movedFigures;  // the figures that are still falling
  // New figures queue up outside the board, above the column into which they fall. Contains the length of each
  // column's queue, in cells. If figures fall sideways, there is a queue for each row instead.
  std::array<int, boardSide> _cacheDropTop{};
  List<Command> _updateCommands;

  bool _isHelpChain = true;  // false while the guide prescribes a chain
  Routine _helpChainCoroutine, _handChainCoroutine;
};
