// How the player sees the world: whole in the menus; in battle it keeps both fighters in view, glides after them and
// shifts the layers of the scenery against each other.
#pragma once
#include "game/config/assets/battle_settings.h"
#include "game/core/singleton_component.h"

class CharacterController;

// What must be seen, and where the camera stands for it. All in world units.
class CameraBorder {
 public:
  struct View {
    Vec2 centre;
    float height = 0;
  };
  struct Limits {
    float heighMin = 0, heighMax = 10;
    float margin = 2;                            // beside the box
    float shiftDown = 0.08f;                     // the centre lies this share of the height below the box
  };

  CameraBorder() = default;
  explicit CameraBorder(const Limits& limits) : _limits(limits) {}

  void SetLeft(float x) { _left = x; }
  void SetRight(float x) { _right = x; }
  void SetTop(float y) { _top = y; }
  void SetDown(float y) { _down = y; }
  // `aspect`: the screen's width by its height. `scale` widens the margins.
  View GetPosition(float aspect, float scale);

 private:
  Limits _limits;
  float _top = 0, _left = 0, _right = 0, _down = 0;
  Vec2 _center;
};

class BattleCamera : public SingletonComponent<BattleCamera> {
 public:
  using Settings = CameraSettings;
  using CameraBorder = ::CameraBorder;
  MEMBER_ENUM(CameraState, menu, battle);
  COMPONENT(BattleCamera, Component);

  bool cameraLockedToPlayer = true;              // it shows the hero alone

  static void InitMenu();
  // `location` may be missing, and so may each of its layers.
  void InitBattle(Ref<CharacterController> hero, Ref<CharacterController> opponent, const Ref<SceneObject>& location,
                  BattleType battleType);
  void SetSettings(BattleType battleType);       // the limits of the height, from the next InitBattle on
  void SetBoss(bool state) { _isEnemyBoss = state; }
  void SetFocusToPlayer();                       // at once
  void BattleMode(bool smooth);                  // frames the fighters, as it does by itself in every frame

  void update() override { BattleMode(true); }

 private:
  void FrameFighters();
  void UpdateBackground(float x);

  FIELD(_margin, float) = 2;
  FIELD(_smoothSpeed, float) = 2;                // share of the way in a second
  FIELD(_shiftDown, float) = 0.11f;

  CameraState _state = CameraState::menu;
  ::CameraBorder _cameraBorder;
  float _heighMax = 0, _heighMin = 0;
  bool _isEnemyBoss = false;
  Ref<CharacterController> player, enemy;
  Ref<SceneObject> _bgFar, _bgNear, _bgForeground;
};
