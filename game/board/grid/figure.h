// A figure of the board: a coloured piece, a bonus figure, a stone or a supply such as the aid kit. The player
// selects figures to draw a chain. The figures of the chain fly into the glove of a fighter, and others fall into
// the empty cells.
//
// To add a figure, call Board::CreateFigureForCell. It takes the figure from a pool, and calls Initialize,
// SetType, SetBlockType and SetPosition. When the player draws, the board changes the figure's look by Select,
// Deselect and ResetView.
#pragma once
#include "engine/motion/tween.h"
#include "game/board/grid/board_item.h"
#include "game/core/memory_pool.h"

class Board;
class IFigureSelectorController;
class Label;
struct FigureSettings;

class Figure : public BoardItem {
 public:
  COMPONENT(Figure, BoardItem);
  using Settings = FigureSettings;
  using Pool = MemoryPool<Figure>;

  void Initialize(Board& board);
  // Sets the controller that gets the touches of this figure. By default this is the FigureSelector of the board.
  void SetSelectorController(IFigureSelectorController& selector);
  void SetType(FigureType type);
  void SetBlockType(ExtBlockType extType);  // shows a mark on the figure, such as a mine or fire
  void SetPosition(Vec2 position) override;
  void Remove() override { Despawn(); }

  // ---- Its look. Stones and frozen figures are never selected or dimmed.

  void ResetView(bool punch, bool animate) override;
  void Select();
  void Deselect();           // dims the figure; the player can still select it
  void Dissable() override;  // dims the figure, and makes it ignore touches until ResetView
  // Removes the glow and the border that Select has added. With `animate`, they fade out. Deselect and ResetView
  // call this themselves.
  void StopSelectedAnimation(bool animate);
  void ShakePosition(float duration);
  void ShowFire(bool state);
  void SetMineExplotion(bool state);  // removes the figure's mine; if `state` is true, the mine explodes
  bool IsMine() const;
  bool IsStone() const { return ItemType == FigureType::stone; }
  bool CanBeChained() const { return !IsFreeze && !IsStone(); }
  bool IsDimmed() const { return _isDimmed; }

  // ---- Touches. BoardClicker calls the last two.

  bool IsSelect() const;  // returns whether the player can select the figure now, not whether he has done so
  void OnPointerDown();
  void OnPointerEnter();

  // ---- Falling

  // Adds these points to the figure's path, and starts the fall unless the figure is falling already. It takes the
  // same time from each point to the next. `endDropAction` is called when the figure has landed or is removed.
  void DropTo(const List<Vec2>& path, EndDrop endDropAction) override;
  void AddMovePath(Vec2 point) { _pathTarget.push_back(point); }  // adds a point, but doesn't start the fall
  int CountPath() const { return static_cast<int>(_pathTarget.size()); }

  // ---- The flight to a fighter, as ChainController shows it

  void TakeOff(SceneObject& flyBox);  // leaves the cell, and becomes a child of `flyBox`
  void ShowTrail();
  void OnAnimationDestroy();  // shows that the figure has arrived

  void deactivated() override;

 private:
  // ---- Its look
  void ShowUseInChain();
  void SetLook(float scale, bool isDimmed, bool animate, const Curve& curve);
  void SetHighlight(float glow, float border, bool animate);
  Tween ChangeAlpha(const Ref<Image>& image, float alpha, bool animate) const;

  // ---- Falling
  void StartMovePath(EndDrop endDropAction);
  Task<> MoveTimeToPath(float timeStep);
  void Land();
  void EndFall();

  IFigureSelectorController& Selector() const;  // the controller that gets the touches

  REQUIRED_FIELD(_body, Ref<Colored>);  // holds the picture and the marks; they move and are dimmed together
  REQUIRED_FIELD(_glow, Ref<Image>);
  REQUIRED_FIELD(_border, Ref<Image>);
  REQUIRED_FIELD(_selectedEffect, Ref<SceneObject>);
  REQUIRED_FIELD(_trailEffect, Ref<SceneObject>);
  REQUIRED_FIELD(_explosionEffect, Ref<SceneObject>);
  REQUIRED_FIELD(_bonusEffect, Ref<SceneObject>);
  REQUIRED_FIELD(_mineSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_mineExplotionSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_radiationSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_stoneFallEffect, Ref<SceneObject>);
  REQUIRED_FIELD(_mutantSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_fireSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_ammoSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_useSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_usePlate, Ref<SceneObject>);
  REQUIRED_FIELD(_useText, Ref<Label>);
  FIELD(_figureFall, Text) = "Crystal_Fall_Basic";  // the sound when the figure lands
  FIELD(_figureFly, Text) = "Crystal_to_Hero";  // the sound when the figure arrives at a fighter

  Ref<Board> _board;
  Ref<IFigureSelectorController> _selectorController;
  const Settings* _settings = nullptr;  // belongs to the board
  bool _signalsActive = false;          // the figure reacts to the finger
  bool _isBonus = false;
  bool _isDimmed = false;
  Tween _doScale, _doFade, _doTint, _doGlow, _doBorder, _doShake, _doSquash;
  List<Vec2> _pathTarget;  // the points that the figure has yet to reach
  Routine _moveTask;
  EndDrop _endDropAction;  // set while the figure falls
};
