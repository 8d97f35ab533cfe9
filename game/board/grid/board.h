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
class LocalizedText;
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
  // The player's chain has changed. The arguments are its colour, its length, and whether the player has finished
  // or cancelled the chain.
  Action<FigureType, int, bool> SelectedFigureAction;
  Action<> AutoVortexAction;  // no chain is possible, so the board must be shuffled
  Action<Ref<SceneObject>> FlyMoneyAction;  // coins fly from this cell, because its golden soft block has broken
  Action<> AnomalyActedAction;  // the anomaly has done something that needs an explanation, such as burning holes
  Action<> InputOffAction;  // the player can't draw from now on, so the chain that he is drawing must be cancelled

  // ---- Setup and content: board.cpp

  // Prepares the board for a new battle.
  void Initialize(const Ptr<BattlePack>& pack, const Settings& settings, ChainHandler sendChainAction);
  void Initialize(Ptr<BoardData> data, AnomalyType anomaly, const Settings& settings, ChainHandler sendChainAction);
  // Paints everything that can appear on the board once. The first painting of a picture is slow, so call this
  // while the loading screen hides the board.
  Task<> PaintAhead();
  void SetColors(const Text& location);

  // Shows the content of BoardData in all cells, without an animation. Keeps the items that are right already.
  void CreateBoard();
  void CreateItemForCell(FigureType type, Cell& cell);
  Ref<Figure> CreateFigureForCell(FigureType type, Cell& cell);
  // Returns the figure to its pool. With `resetCellContained`, also empties the figure's cell.
  void RemoveFigure(Ref<Figure> figure, bool resetCellContained);
  // Change the content of BoardData, but not what the cell shows.
  void ChangeBoardType(int x, int y, FigureType type) { _data->SetType(x, y, type); }
  void ChangeBoardExtType(int x, int y, ExtBlockType type) { _data->SetExtType(x, y, type); }

  // Returns the cell at this position, or null if the position is outside the board.
  Ref<Cell> GetCell(CellPosition at) const { return at.IsOnBoard() ? _cells[at] : nullptr; }
  Ref<Cell> GetCell(int x, int y) const { return GetCell({x, y}); }
  // Returns all figures, row by row.
  FigureChain Figures() const;
  // Returns the figure that a finger touches at this point of the board, or null. The point may be up to `reach`
  // cells away from the middle of the figure's cell.
  Ref<Figure> FigureAt(Vec2 place, float reach) const;
  // In spite of its name, returns true for all types except bonus figures.
  bool IsChainFigure(FigureType type) const { return FigureTypes.has(type); }
  const Settings& GetSettings() const { return _settings; }
  // Returns the tint of dimmed figures and cells. If `dimmed` is false, returns white, which changes nothing.
  Color DimColor(bool dimmed) const { return dimmed ? _dimColor : Color{}; }
  Color LineColor() const { return _lineColor; }                              // of the edge around a chain
  const BoardData& Data() const { return *_data; }
  const Ref<SceneObject>& FlyContainer() const { return _flyContainer; }
  const Ref<SceneObject>& SkillContainer() const { return _skillContainer; }
  // Compares the board on the screen with BoardData. Returns the cells that differ, and logs an error for each of
  // them.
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
  void AllowDrawing() { SetInputsDisabled(/*disabled=*/false, /*dontReset=*/false); }        // undims the figures
  void ForbidDrawing() { SetInputsDisabled(/*disabled=*/true, /*dontReset=*/true); }         // doesn't dim them
  void ForbidDrawingAndDim() { SetInputsDisabled(/*disabled=*/true, /*dontReset=*/false); }  // dims them
  // Switches the drawing of chains off or on. Also dims or undims the figures, unless `dontReset` is true.
  void SetInputsDisabled(bool disabled, bool dontReset);
  bool DisableInputs = true;  // the player can't draw chains now
  bool DontReset = true;      // the figures aren't dimmed while DisableInputs is true
  // Stop the hints, and switch the drawing of chains off until StartPlayerInput is called. OnGadget also dims all
  // figures.
  void StopInput();
  void OnGadget();
  void PointerDown();
  void PointerUp();
  void OnChainSended(FigureChain figures);
  void SelectColor(const Ref<Figure>& selectFigure);  // dims figures that don't fit into a chain with this one
  void ResetColors(bool punch);  // undims all figures; with `punch`, they also bounce
  void DisableBonuses(const Ref<Figure>& bonus);  // dims all bonus figures except this one
  void ResetBonuses();  // undims the bonus figures
  void AddPointToLine(Vec2 worldPosition);
  void CleanLastLinePoint();
  void CleanAllLinePoints();
  void ShowChainHits(const FigureChain& drawn);  // shows how many hits this chain has
  void HideChainHits() { ShowChainHits({}); }
  void AddChainDamage(uint64_t damage);  // call this for each hit; shows the damage of the chain up to now
  IFigureSelectorController& FigureSelector() const { return *_figureSelector; }
  BoardClicker& Clicker() const { return *_boardClicker; }

  // ---- Chains that the board finds or shows by itself: chain/board_hints.cpp

  // If the player can't draw any chain, calls AutoVortexAction. The battle then shuffles the board.
  void CheckMinChain();
  // Returns whether `next` can be added to the chain, whose last figure is `chain.back()`.
  static bool CanFollow(const FigureChain& chain, const Ref<Figure>& next);
  // Returns a possible chain of `findCount` figures, in the order in which the player would draw them. If there is
  // none, returns the longest chain that it has found.
  FigureChain FindChainCount(int findCount) const;
  // Like FindChainCount, but also uses figures in dark cells, where the player can't select them.
  FigureChain FindChainCountFixFlashlight(int findCount) const;
  void StartHelpChain();  // the figures of a possible chain shake after a while
  void StopHelpChain();  // call this when the board changes, because the chain may no longer be possible
  // Lets the player select only these figures, and sends their touches to the guide.
  void SetGuideFigure(const FigureChain& figures, GuideFigureSelectorController& selectorController);
  void StartGuideHand(const FigureChain& figures);  // a hand shows how to draw this chain, beginning at figures[0]
  void StopGuideHand();
  // Show how a chain through these cells is drawn, figure by figure. Return its figures in reverse order, the last
  // one first. If the board is destroyed meanwhile, return an empty chain. SelectedRivalChain is for the chains of
  // the other player in a duel or an arena battle, and draws their line in another colour.
  Task<FigureChain> SelectedChainEnemy(List<CellPosition> chainPos);
  Task<FigureChain> SelectedRivalChain(List<CellPosition> chainPos);

  // ---- Blocks: blocks/board_blocks.cpp. All delays are milliseconds.

  // Returns the number in the name of a block's type, for example 3 for soft_block_3 and dynamit_3. A soft block
  // breaks after this number of hits. Dynamite explodes after this number of turns.
  static int GetHealthByType(FigureType type);
  void CreateBossSoftBlock(const List<CellPosition>& positions);  // a boss puts soft blocks into these cells
  // Replaces the blocks and figures that differ from BoardData. Returns whether any of them differed.
  bool ChangeBlock();
  Task<> ChangeBlockTask(int delay);  // calls ChangeBlock(), and waits for `delay` if it returns true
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
  bool IsLockForceField(const Ref<Figure>& selected, const Ref<Figure>& check) const;  // this net is between them
  bool IsBlockageAnomaly() const;
  bool IsCovered(CellPosition at) const;  // by the BoardBlockageAnomaly
  // Call this after each chain of the player. In the anomaly "blockage", the chained figures are counted, until the
  // sail over a corner of the board can be removed. In "volcano" and "lava", each chain puts out the fire on all
  // figures.
  void SetAnomalyChainData(FigureType figureType, int count);
  // In the anomaly "blockage", a sail covers a corner of the board. If the player has chained enough figures,
  // removes the sail with the figures below it, and lets new figures fall.
  //
  // `updateBoard` is the command that was passed to the last call of UpdateBoard. From now on, wait for the
  // returned command instead.
  Task<Command> SetAnomalyBlockageTask(Ptr<BattleStepPack> pack, Command updateBoard);
  Task<> MeteoritesTask(List<CellPosition> hits);  // meteorites strike these cells, one after the other
  Task<> DroneTask(List<CellPosition> hits);  // a drone strikes these cells, one after the other
  bool RemoveTE();  // removes the craters of drones that BoardData no longer contains; returns false if none
  Task<> SetMineBlockTask(List<CellPosition> positions);  // puts mines on these figures, one after the other
  void DeleteMines(const FigureChain& figures);           // removes the mines of these figures from BoardData
  void Eruption();                                        // the volcano erupts
  void ShakePosition(float duration);
  // Call these functions when BoardData has changed. Each of them shows one kind of change.
  void ShowFreze();            // shows which items are frozen
  void ShowFireBlock();        // shows which figures burn
  void ChangeFigureExtType();  // shows all marks on figures, for example mines
  void RefreshFlashlight();    // shows which lanterns shine

  // ---- Boosters and artifacts, items that help the player in a battle: blocks/board_boosters.cpp

  // A whirlwind hides the board, and replaces the figures that differ from BoardData. Then the command is executed.
  void PlayBoosterVortex(Command completeUpdate = {});
  void PlayBoosterClock();
  Task<> PaintBoardFiguresTask();  // paints the figures whose colour differs from BoardData
  void SetArtifact(const BattleData& battleData, ArtifactType type);

  void destroyed() override;

 private:
  enum Gravity { down, left, up, right, gravityCount };  // the values of _gravity

  // The path on which a new figure falls into its cell.
  struct TopPath {
    List<Vec2> path;
    int topX = 0;  // the column in which the figure enters the board; if figures fall sideways, the row
  };

  // ---- The player's turn
  void EndGuide();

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
  // Lets the cell show what BoardData contains for it.
  void UpdateItem(Cell& cell) { CreateItemForCell(TypeAt(cell), cell); }
  Ref<Figure> OpenFigureAt(CellPosition at) const;  // null outside the board
  List<Ref<Cell>> Neighbors(const Cell& cell, bool diagonal) const;
  void ShowFigureAs(Figure& figure, FigureType type, ExtBlockType extType);
  void UndimForNextChain();
  void DimAllFigures();
  void DimGround(bool dimmed);
  bool AreFiguresDimmed() const { return DisableInputs && !DontReset; }
  Task<bool> Wait(double time);  // waits for `time` seconds; returns false if the board was destroyed

  // ---- Falling
  std::array<CellPosition, 3> GetDropVector() const;
  CellPosition StepToAbove() const;
  Vec2 GetDropOffset() const;
  bool IsUpLine(CellPosition at) const;
  int EntryLine(CellPosition at) const;
  void GravityForeach(const std::function<void(Cell&)>& visit) const;
  void DropMap();
  bool DropInto(Cell& cell, int pass);
  bool FillFromAbove(Cell& cell, int pass);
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
  void CreateAnomalyEffects();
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
  REQUIRED_FIELD(_guideHitsText, Ref<LocalizedText>);
  REQUIRED_FIELD(_guideStart, Ref<SceneObject>);  // a ring around the first figure
  REQUIRED_FIELD(_hitsBadge, Ref<SceneObject>);
  REQUIRED_FIELD(_letGoSwitch, Ref<SceneObject>);  // "Let go for …", shown while the player draws
  REQUIRED_FIELD(_hitsText, Ref<Label>);
  REQUIRED_FIELD(_damageSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_damageText, Ref<Label>);
  REQUIRED_FIELD(_landedHitsText, Ref<Label>);
  uint64_t _chainDamage = 0;  // the damage of the chain's hits up to now
  int _landedHits = 0;
  FIELD(_hammerWords, Ref<SceneObject>);  // the words that are shown while the booster "hammer" works
  FIELD(_paintWords, Ref<SceneObject>);  // the words for the booster "paint"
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
  Color _lineColor;  // the edges of a chain's line and of its figures; white for the player's chains
  Ref<FigureBonusEffect> _figureBonusEffect;
  Ref<SceneObject> _boosteVortex, _boosterClock, _meteoreAnomaly, _securityAnomaly;
  Tween _doShake, _doBadge, _cellsTint, _blocksTint;
  uint64_t _goldCoins = 0;  // shown when a golden soft block breaks

  int _gravity = down;
  FigureChain _movedFigures;  // the figures that are still falling
  // New figures wait outside the board, one above the other. Contains the length of this queue for each column, in
  // cells. If figures fall sideways, there is a queue for each row instead.
  std::array<int, boardSide> _cacheDropTop{};
  List<Command> _updateCommands;  // executed when all figures have landed

  bool _isHelpChain = true;  // false while the guide prescribes a chain
  Routine _helpChainCoroutine, _handChainCoroutine;
};
