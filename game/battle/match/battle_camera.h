// The camera of a battle. It follows the fighters, so that both stay visible, and moves the layers of the scenery
// at different speeds, so that the location looks deep. In the menus the camera stands still.
//
//   BattleCamera::Instance().InitBattle(player, enemy, location, battleType);
//   BattleCamera::Instance().cameraLockedToPlayer = true;      // moves to the player's fighter, who has won
//   BattleCamera::InitMenu();                                  // after the battle
#pragma once
#include "game/config/assets/battle_settings.h"
#include "game/core/singleton_component.h"

class CharacterController;

class BattleCamera : public SingletonComponent<BattleCamera> {
 public:
  using Settings = CameraSettings;
  MEMBER_ENUM(CameraState, menu, battle);
  COMPONENT(BattleCamera, Component);

  // `location` is the scenery. Its layers, such as "BackgroundFar", move with the camera. Layers may be missing,
  // and `location` may be null.
  void InitBattle(Ref<CharacterController> hero, Ref<CharacterController> opponent, const Ref<SceneObject>& location,
                  BattleType battleType);
  // Sets whether the opponent is a boss. If so, the view has wider margins. InitBattle sets this to false.
  void SetBoss(bool state) { _isEnemyBoss = state; }

  // Some battles have up to two bars between the fighters' feet and the board. The fighters are then shown a bit
  // smaller and higher, so that the bars don't hide their feet. InitMenu sets the number to 0.
  void LeaveRoomForBars(int count) { _barCount = count; }

  static void InitMenu();                             // ends the camera's movement, for the menus

  // If this is true, the camera shows only the player's fighter, and otherwise both fighters. InitBattle sets it to
  // false. After a later change, the camera moves smoothly.
  bool cameraLockedToPlayer = true;
  void JumpToFighters() { BattleMode(/*smooth=*/false); }  // shows the fighters at once, without a smooth move
  void SetFocusToPlayer();                                 // sets cameraLockedToPlayer, but without a smooth move

  void update() override { BattleMode(/*smooth=*/true); }

 private:
  class CameraBorder;  // calculates the view that shows the fighters
  struct View {
    Vec2 centre;
    float height = 0;
  };

  void BattleMode(bool smooth);             // called in each frame; does nothing in the menus
  void ShowFighters(bool smooth);
  void SetSettings(BattleType battleType);  // sets _heighMax and _heighMin
  void FindLayers(const Ref<SceneObject>& location);
  void MeasureFighters();
  void MeasurePlayer();
  void MeasureBoth();
  View GetGoal();
  View WithRoomForBars(View view) const;
  void MoveTo(const View& goal, float share);
  void UpdateBackground(float x);

  FIELD(_margin, float) = 2;
  FIELD(_smoothSpeed, float) = 2;  // the camera's speed for each unit of distance to its goal
  FIELD(_shiftDown, float) = 0.15f;  // how far the view's centre is below the feet, as a share of the view's height

  CameraState _state = CameraState::menu;
  Ptr<CameraBorder> _cameraBorder;
  float _heighMax = 0, _heighMin = 0;  // the limits of the view's height
  bool _isEnemyBoss = false;
  int _barCount = 0;  // between the fighters and the board
  Ref<CharacterController> player, enemy;
  Ref<SceneObject> _bgFar, _bgNear, _bgForeground;
};
