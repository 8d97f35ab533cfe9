// The award screens for battle banners. TakeAwards() gives an award to the player, and opens its screen (see
// game/awards/award_controler.h):
//
//   co_await TakeAwards(answer->prize_ret, CategoryType::collect, ReasonType::event_spin);
#pragma once
#include "game/awards/award_screen.h"

class Image;
class StarsLevelPad;

// Shows a battle banner with its stars and its perk. The screen for a complete jewelry collection derives from this
// class, because the reward for a collection can be a banner.
class BannerAwardScreen : public AwardScreen {
 public:
  COMPONENT(BannerAwardScreen, AwardScreen);

 protected:
  void Fill(const Ptr<AwardItem>& award) override;
  void ShowReward(const Text& name, int stars);
  void ShowBonus(BonusesType bonus, int before, int value);  // `before` is the value without the new star, or 0

  REQUIRED_FIELD(_iconImage, Ref<Image>);                  // for rewards that have a picture, but no template

 private:
  Task<> SetBanner(int id);

  REQUIRED_FIELD(_bannerContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_levelPad, Ref<StarsLevelPad>);
  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_bonusText, Ref<Label>);
};

// Shows a banner that is new, or that has received another star.
class ScreenBattleBannerPopup : public BannerAwardScreen {
 public:
  COMPONENT(ScreenBattleBannerPopup, BannerAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override;
};
