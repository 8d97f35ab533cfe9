// The Ruby Grotto from close by: locked, or with premium a store of rubies that the server fills.
#pragma once
#include "game/ui/popups/popup.h"

class Label;
class MapObjectPad;
class MapStore;
struct Globalmap;

class MapRubyMinePopup : public Popup {
 public:
  COMPONENT(MapRubyMinePopup, Popup);

  void Init(const Ptr<Globalmap>& place);
  void SetClickClaimRuby(const std::function<void(std::function<void(uint64_t rubies)> claimed)>& action);

  void OnFront() override;
  void OnBack() override;

 private:
  void UpdatePopup();

  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_mapObjectPad, Ref<MapObjectPad>);
  REQUIRED_FIELD(_lockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_premiumSwitch, Ref<MapStore>);
  REQUIRED_FIELD(_notPremiumSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_rubiesLeftLabel, Ref<Label>);  // tells how to take the rubies of a grotto that is locked

  Ptr<Globalmap> _configData;
};
