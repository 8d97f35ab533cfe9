// The popup about one place on the map of a map event. It shows what the player can win there and which anomaly
// the battle has, and it starts the battle.
//
//   popup->SetClickBattle([] { … });
//   popup->Init(main, progress, eventLook, eventsFile, "common_7");
#pragma once
#include "game/ui/popups/popup.h"

class Button;
class EventMapObject;
class HuntRewardBlock;
class Label;
class ResourcePad;
struct EventInfo;
struct HuntSettingData;
struct MainPack;
struct MoonPack;

// Name, description and picture of an anomaly: a special rule of the battle.
class AnomalyBlock : public Component {
 public:
  COMPONENT(AnomalyBlock, Component);
  void Init(const EventInfo& eventLook, AnomalyType type);

 private:
  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);
};

class MoonMapBattlePopup : public Popup {
 public:
  COMPONENT(MoonMapBattlePopup, Popup);

  // Closes the popup if the event has no place with this key. Call SetClickBattle first.
  void Init(MainPack& main, MoonPack& progress, const EventInfo& eventLook, const HuntSettingData& eventsFile,
            const Text& key);
  void SetClickBattle(std::function<void()> action) { _clickBattleAction = std::move(action); }

 private:
  void ShowFooter(bool needsPass);

  REQUIRED_FIELD(_battleButton, Ref<Button>);
  REQUIRED_FIELD(_battleResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_lockButtonSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_premiumSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_headerText, Ref<Label>);
  REQUIRED_FIELD(_mapObject, Ref<EventMapObject>);
  REQUIRED_FIELD(_awardContainer, Ref<HuntRewardBlock>);
  REQUIRED_FIELD(_anomalyBlock, Ref<AnomalyBlock>);
  FIELD(_mapObjectHeight, float) = 0;  // the picture of the place is scaled to this height

  std::function<void()> _clickBattleAction;
};
