// Shows news about players on the home page, for example that somebody has won new gloves:
//
//   Announce::Show(NotificationSetting::Get(announce), isMy);
//
// The news disappears after some seconds, or when a battle begins. If the player touches it, the profile of the
// other player opens. A swipe upwards closes the news.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/pointer.h"
#include "game/services/notifications/announce_block.h"

// The panel that shows news about a player. It slides in from above, and handles touches and swipes.
class NotificationOverlay : public Component, public PointerTarget {
 public:
  MEMBER_ENUM(DragType, none, left, right, up, down);
  COMPONENT(NotificationOverlay, Component);

  void Set(const Ptr<NotificationData>& data);
  void AnimationInit();  // shows the panel for some seconds
  void AnimationEnd();   // hides the panel now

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
  FIELD(_dragMin, float) = 30;  // the shortest swipe, in design pixels

  Tween _sequence;
  std::function<void()> _clickUpAction;  // opens the profile; empty while the panel slides out
  Vec2 _startDrag;
  bool _isDrag = false;
};

class Announce : public Component {
 public:
  COMPONENT(Announce, Component);

  static inline Ref<Announce> Instance;
  static inline double _showTime = 0;  // the earliest game time for the next news about others
  // Shows news. News about other players is ignored if the last news was shown only a short time ago.
  static void Show(const Ptr<NotificationData>& data, bool isMy);
  // Closes the news. Called when a battle begins, because the news would cover the health bars.
  static void Leave() {
    if (Instance) Instance->_notification->AnimationEnd();
  }

  void created() override { Instance = this; }

 private:
  REQUIRED_FIELD(_notification, Ref<NotificationOverlay>);
  REQUIRED_FIELD(_otherPlayer, Ref<Label>);  // the words "Another player", hidden if the news is about this player
};
