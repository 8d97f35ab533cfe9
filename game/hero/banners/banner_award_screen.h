// The screen on which the player receives a battle banner, or another star for it.
#pragma once
#include "game/awards/award_screen.h"

class Image;
class StarsLevelPad;

// Also that of a collection's reward.
class BannerAwardScreen : public AwardScreen {
 public:
  COMPONENT(BannerAwardScreen, AwardScreen);

 protected:
  void Fill(const Ptr<AwardItem>& award) override;
  void ShowReward(const Text& name, int stars);
  void ShowBonus(BonusesType bonus, int value);

  REQUIRED_FIELD(_iconImage, Ref<Image>);                  // for what doesn't stand on a pole

 private:
  Task<> SetBanner(int id);

  REQUIRED_FIELD(_bannerContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_levelPad, Ref<StarsLevelPad>);
  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_bonusText, Ref<Label>);
};

class ScreenBattleBannerPopup : public BannerAwardScreen {
 public:
  COMPONENT(ScreenBattleBannerPopup, BannerAwardScreen);
};
