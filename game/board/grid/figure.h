// A piece that chains are drawn through. It keeps its type for its whole life on the board: it is selected or dimmed,
// falls, and in the end flies into a fighter's glove.
#pragma once
#include "engine/motion/tween.h"
#include "game/board/grid/board_item.h"
#include "game/core/memory_pool.h"

class Board;
class IFigureSelectorController;
struct FigureSettings;

class Figure : public BoardItem {
 public:
  COMPONENT(Figure, BoardItem);
  using Settings = FigureSettings;
  using Pool = MemoryPool<Figure>;

  void Initialize(Board& board);
  void SetSelectorController(IFigureSelectorController& selector);
  void SetType(FigureType type);
  void SetBlockType(ExtBlockType mark);
  void SetPosition(Vec2 position) override;
  void Remove() override { Despawn(); }

  // Its looks. Stones and frozen figures are never selected or dimmed.
  void ResetView(bool punch, bool animate) override;
  void Select();
  void Deselect();                                         // dimmed
  void Dissable() override;                                // dimmed, and deaf to the finger
  void StopSelectedAnimation(bool animate);
  void ShakePosition(float duration);
  void ShowFire(bool state);
  void SetMineExplotion(bool state);
  bool IsMine() const;
  bool IsStone() const { return ItemType == FigureType::stone; }
  bool IsDimmed() const { return _isDimmed; }

  // The finger, as the board's clicker reports it.
  bool IsSelect() const;                                   // it answers
  void OnPointerDown();
  void OnPointerEnter();

  // A fall takes one step for each point of its path; a point where it stands is a step of waiting.
  void DropTo(const List<Vec2>& path, EndDrop endDropAction) override;
  void AddMovePath(Vec2 point) { _pathTarget.push_back(point); }
  int CountPath() const { return static_cast<int>(_pathTarget.size()); }

  // Its flight.
  void TakeOff(SceneObject& flyBox);
  void ShowTrail();
  void OnAnimationDestroy();                               // it has arrived

  void deactivated() override;

 private:
  void SetLook(float scale, float alpha, bool animate, const Curve& curve);
  void SetHighlight(float glow, float border, bool animate);
  void StartMovePath(EndDrop endDropAction);
  Task<> MoveTimeToPath(float timeStep);
  void Land();
  void EndFall();
  IFigureSelectorController& Selector() const;

  REQUIRED_FIELD(_body, Ref<SceneObject>);                 // picture and marks: what shakes and squashes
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
  FIELD(_figureFall, Text) = "Crystal_Fall_Basic";
  FIELD(_figureFly, Text) = "Crystal_to_Hero";

  Ref<Board> _board;
  Ref<IFigureSelectorController> _selectorController;
  const Settings* _settings = nullptr;                     // the board's
  bool _signalsActive = false;
  bool _isBonus = false;
  bool _isDimmed = false;
  Tween _doScale, _doColor, _doGlow, _doBorder, _doShake, _doSquash;
  List<Vec2> _pathTarget;
  Routine _moveTask;
  EndDrop _endDropAction;                                  // set for as long as it falls
};
