// The banner of the duels on the home page. It shows itself while there is a duel.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"

struct MainPack;

class BannerDuelsLoader : public Component {
 public:
  COMPONENT(BannerDuelsLoader, Component);

  Action<> clickBannerAction;

  void Init(const Ptr<MainPack>& /*main*/) { object().setActive(false); }
};

// LATER: the duels' place in the bay.
class MapDuelsLoader : public Component {
 public:
  COMPONENT(MapDuelsLoader, Component);

  void Init(const Ptr<MainPack>& /*main*/) {}
  void SetClick(const std::function<void()>& /*action*/) {}
  Ref<SceneObject> MapObject() const { return nullptr; }
};
