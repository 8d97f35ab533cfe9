// Two popups with a card for each amp of the tower. An amp (amplifier) adds damage to the figures of one element.
// TowerCalendarPopup shows which day of the week has which amp. In TowerSelectPopup, the player chooses the amp
// for Sunday.
#pragma once
#include "engine/template/template.h"
#include "game/map/tower/tower_select.h"
#include "game/ui/popups/popup.h"

class Button;
class Grid;
class StoneProgressBlock;

using TowerChoice = std::function<void(TowerType amp)>;  // runs when the player has chosen an amp

// The card of one amp (amplifier), with its day of the week and its level.
class TowerSelectInfoBlock : public TowerAmpView {
 public:
  COMPONENT(TowerSelectInfoBlock, TowerAmpView);

  void Init(const MainPack& main, const Ptr<TowerResource>& resource, TowerType type, const TowerChoice& choice);

 private:
  void ShowDay(const MainPack& main, TowerType type);

  FIELD(_button, Ref<Button>);
  REQUIRED_FIELD(_progressBlock, Ref<StoneProgressBlock>);
  REQUIRED_FIELD(_contentSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_sundaySwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_dayText, Ref<Label>);
  FIELD(_todaySwitch, List<Ref<SceneObject>>);
};

// Shows a card for each amp (amplifier) of the tower. The base of TowerCalendarPopup and TowerSelectPopup.
class TowerWeekPopup : public Popup {
 public:
  COMPONENT(TowerWeekPopup, Popup);

  // `choice` runs when the player presses the button of a card. TowerCalendarPopup needs no `choice`, because its
  // cards have no buttons.
  void Init(const MainPack& main, const Ptr<TowerResource>& resource, const TowerChoice& choice = {});

 protected:
  REQUIRED_FIELD(_container, Ref<Grid>);

 private:
  Ref<TowerSelectInfoBlock> AddBlock(const MainPack& main, TowerType type) const;

  FIELD(_blockPrefab, TemplateOf<TowerSelectInfoBlock>);
  FIELD(_todayPrefab, TemplateOf<TowerSelectInfoBlock>);  // the larger card of today's amp; needs `_todayPlace`
  FIELD(_todayPlace, Ref<SceneObject>);
  FIELD(_towerTypes, List<TowerType>);
};

class TowerCalendarPopup : public TowerWeekPopup {
 public:
  COMPONENT(TowerCalendarPopup, TowerWeekPopup);
};

class TowerSelectPopup : public TowerWeekPopup {
 public:
  COMPONENT(TowerSelectPopup, TowerWeekPopup);

  void started() override { SetContentWidth(); }

 private:
  void SetContentWidth();                        // makes the content wide enough for two cards in a row
};
