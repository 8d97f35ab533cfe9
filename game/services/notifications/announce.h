// News of players' feats slides in on the home page, where it hides neither a title nor a button, and stays for its
// time whatever else comes up, but a battle. A touch leads to that player, a swipe upwards sends it away.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/pointer.h"
#include "game/services/notifications/announce_block.h"

class NotificationOverlay : public Component, public PointerTarget {
 public:
  MEMBER_ENUM(DragType, none, left, right, up, down);
  COMPONENT(NotificationOverlay, Component);

  void Set(const Ptr<NotificationData>& data);
  void AnimationInit();
  void AnimationEnd();

  void created() override { _body->setActive(false); }
  void destroyed() override { _sequence.kill(); }

  Box reach(const SceneObject& object) const override;
  bool takesDrag(Vec2) const override { return true; }
  void pressed(const Pointer& pointer) override;
  void dragged(const Pointer& pointer) override;
  void released(const Pointer& pointer) override;

 private:
  void OnDrag(DragType type);

  REQUIRED_FIELD(_body, Ref<SceneObject>);
  REQUIRED_FIELD(_block, Ref<AnnounceBlock>);
  FIELD(_dragMin, float) = 30;                   // design pixels that make a swipe

  Tween _sequence;
  std::function<void()> _clickUpAction;          // none once it is on its way out
  Vec2 _startDrag;
  bool _isDrag = false;
};

class Announce : public Component {
 public:
  COMPONENT(Announce, Component);

  static inline Ref<Announce> Instance;
  // Another player's news comes at most once in a while, the player's own always.
  static void Show(const Ptr<NotificationData>& data, bool isMy);
  // A battle begins: nothing may lie over its bars.
  static void Leave() {
    if (Instance) Instance->_notification->AnimationEnd();
  }

  void created() override { Instance = this; }

 private:
  REQUIRED_FIELD(_notification, Ref<NotificationOverlay>);
  static inline double _showTime = 0;            // game time before which no other player's is shown
};
