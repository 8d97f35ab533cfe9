// The banners of the event and of the calendar on the home page. Each shows itself once its content is there.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"

struct MainPack;

class BannerEventLoader : public Component {
 public:
  COMPONENT(BannerEventLoader, Component);

  Action<> clickBannerAction;

  void Init(const Ptr<MainPack>& /*main*/) { object().setActive(false); }
};

class BannerCalendarLoader : public Component {
 public:
  COMPONENT(BannerCalendarLoader, Component);

  Action<> clickBannerAction;

  void Init(const Ptr<MainPack>& /*main*/) { object().setActive(false); }
};

// LATER: the event's place in the bay.
class MapEventLoader : public Component {
 public:
  COMPONENT(MapEventLoader, Component);

  void Init(const Ptr<MainPack>& /*main*/) {}
  void SetClick(const std::function<void()>& /*action*/) {}
  Ref<SceneObject> MapObject() const { return nullptr; }
};
