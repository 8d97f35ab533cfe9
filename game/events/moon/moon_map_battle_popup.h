// A place of an event's map from near by: what its fight pays, what goes on on its board, and the way in.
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

class AnomalyBlock : public Component {
 public:
  COMPONENT(AnomalyBlock, Component);
  void Init(const EventInfo& eventInfo, AnomalyType type);

 private:
  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);
};

class MoonMapBattlePopup : public Popup {
 public:
  COMPONENT(MoonMapBattlePopup, Popup);

  // It closes when the event has no such place.
  void Init(MainPack& main, MoonPack& data, const EventInfo& eventInfo, const HuntSettingData& dataInfo,
            const Text& key);
  void SetClickBattle(std::function<void()> action) { _clickBattleAction = std::move(action); }

 private:
  REQUIRED_FIELD(_battleButton, Ref<Button>);
  REQUIRED_FIELD(_battleResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_lockButtonSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_premiumSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_mapObject, Ref<EventMapObject>);
  REQUIRED_FIELD(_awardContainer, Ref<HuntRewardBlock>);
  REQUIRED_FIELD(_anomalyBlock, Ref<AnomalyBlock>);
  FIELD(_mapObjectHeight, float) = 0;      // small and large places alike

  std::function<void()> _clickBattleAction;
};
