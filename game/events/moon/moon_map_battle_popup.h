// The popup about one place on the map of a map event. It shows what the player can win there and which anomaly
// the battle has, and it starts the battle. "Moon" is the name of all map events in the code.
//
//   popup->SetClickBattle([] { … });
//   popup->Init(main, progress, eventLook, eventsFile, "common_7");
#pragma once
#include "game/ui/popups/popup.h"

class AnomalyBlock;
class Button;
class EventMapObject;
class HuntRewardBlock;
class Label;
class ResourcePad;
struct EventInfo;
struct EventMapInfo;
struct HuntSettingData;
struct MainPack;
struct MoonPack;

class MoonMapBattlePopup : public Popup {
 public:
  COMPONENT(MoonMapBattlePopup, Popup);

  // Shows the place of the map with this key. If the event has no such place, closes the popup.
  void Init(MainPack& main, const MoonPack& progress, const EventInfo& eventLook, const HuntSettingData& eventsFile,
            const Text& key);
  void SetClickBattle(std::function<void()> action) { _clickBattleAction = std::move(action); }

 private:
  void ShowOpponent(const EventInfo& eventLook, const EventMapInfo& place);
  void ShowFooter(bool needsPass);
  void ShowLockReason(const EventMapInfo& place);

  REQUIRED_FIELD(_battleButton, Ref<Button>);
  REQUIRED_FIELD(_battleResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_lockButtonSwitch, Ref<SceneObject>);   // shown if the player must win an earlier battle first
  REQUIRED_FIELD(_lockText, Ref<Label>);                 // tells which battle this is
  REQUIRED_FIELD(_premiumSwitch, Ref<SceneObject>);      // shown if the player needs the event pass
  REQUIRED_FIELD(_lockedPriceSwitch, Ref<SceneObject>);  // contains the price if the player can't fight here yet
  REQUIRED_FIELD(_lockedPricePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_headerText, Ref<Label>);
  REQUIRED_FIELD(_mapObject, Ref<EventMapObject>);
  REQUIRED_FIELD(_championText, Ref<Label>);             // the name of the champion, or "Secret opponent"
  REQUIRED_FIELD(_rivalSwitch, Ref<SceneObject>);        // a figure that is shown if the opponent isn't a champion
  REQUIRED_FIELD(_awardContainer, Ref<HuntRewardBlock>);
  REQUIRED_FIELD(_anomalyBlock, Ref<AnomalyBlock>);
  FIELD(_mapObjectHeight, float) = 0;                    // the picture of the place is scaled to this height

  std::function<void()> _clickBattleAction;
};
