// The award screens for what the player wins in the tower: keys, boxes, stones, perks, the tower path, and levels
// of an amp (amplifier), which adds damage to the figures of one element. AwardControler opens the screens; see
// AwardScreen.
#pragma once
#include "engine/draw/sprite.h"
#include "game/awards/award_screen.h"

class Image;
class LocalizedText;
class StoneProgressBlock;
class TowerPerkOverviewRow;
struct TowerPathData;

class ScreenTowerKeyPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenTowerKeyPopup, AmountAwardScreen);
};

class ScreenTowerChestPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenTowerChestPopup, AmountAwardScreen);
};

// A step of the tower path, with a reward and the number of victories after which the player gets it.
class TowerStair : public Component {
 public:
  COMPONENT(TowerStair, Component);

  void Init(const TowerPathData& step, int32_t line);

 private:
  REQUIRED_FIELD(_prizePlace, Ref<SceneObject>);
  REQUIRED_FIELD(_prizeText, Ref<Label>);                  // the prize's name
  REQUIRED_FIELD(_winsText, Ref<LocalizedText>);
  REQUIRED_FIELD(_climbedSwitch, Ref<SceneObject>);        // shown if the player has these victories already
};

// The base of the screens that announce a new tower path, or the master path. The path has two lines of rewards,
// adeptLine and masterLine. Each screen shows the first rewards of one line.
class TowerPathAwardScreen : public AwardScreen {
 public:
  COMPONENT(TowerPathAwardScreen, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourceName, Ref<Label>);
  REQUIRED_FIELD(_stairs, List<Ref<TowerStair>>);          // the first steps
  REQUIRED_FIELD(_reviewText, Ref<LocalizedText>);         // how many victories each step needs
  FIELD(_line, int32_t) = 0;                               // adeptLine or masterLine
};

class ScreenTowerNewPathPopup : public TowerPathAwardScreen {
 public:
  COMPONENT(ScreenTowerNewPathPopup, TowerPathAwardScreen);
};

class ScreenPathMasterPopup : public TowerPathAwardScreen {
 public:
  COMPONENT(ScreenPathMasterPopup, TowerPathAwardScreen);
};

class ScreenTowerPerksPopup : public AwardScreen {
 public:
  COMPONENT(ScreenTowerPerksPopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_perkRow, Ref<TowerPerkOverviewRow>);
  REQUIRED_FIELD(_nameText, Ref<Label>);
};

// The parts of ScreenStonePopup that are visible only for one type of stone.
struct StoneSwitch {
  RECORD(StoneSwitch);
  FIELD(type_, TowerType) = TowerType::none;
  FIELD(switches, List<Ref<SceneObject>>);
};

class ScreenStonePopup : public AwardScreen {
 public:
  COMPONENT(ScreenStonePopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_stoneImage, Ref<Image>);
  REQUIRED_FIELD(_stoneCount, Ref<Label>);
  REQUIRED_FIELD(_resourceName, Ref<Label>);
  REQUIRED_FIELD(_progressBlock, Ref<StoneProgressBlock>);
  FIELD(_stoneSwitches, List<StoneSwitch>);
  FIELD(_prizeText, Ref<LocalizedText>);  // introduces what a full bar brings
};

// Shown when an amp (amplifier) has reached a new level. Says how much damage this level adds to the figures of
// one element on the board, for example to those of ice.
class ScreenTowerLineDamagePopup : public AwardScreen {
 public:
  COMPONENT(ScreenTowerLineDamagePopup, AwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
  const Sprite& FigureOf(BonusesType bonus) const;

  REQUIRED_FIELD(_resourceName, Ref<Label>);
  REQUIRED_FIELD(_figureImage, Ref<Image>);
  REQUIRED_FIELD(_perkImage, Ref<Image>);
  REQUIRED_FIELD(_addValueText, Ref<Label>);
  REQUIRED_FIELD(_lensImage, Ref<Image>);  // the type of stone that raises the amp
  FIELD(_fire, Sprite);
  FIELD(_ice, Sprite);
  FIELD(_poison, Sprite);
  FIELD(_electro, Sprite);
  FIELD(_beast, Sprite);
  FIELD(_onix, Sprite);
};
