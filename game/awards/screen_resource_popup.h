// ScreenResourcePopup is the award screen for amounts: coins, rubies, tokens, boosters. TakeAwards() opens and
// fills it, as it does with all award screens (see award_controler.h). If the template of another award screen is
// missing, this screen shows the award instead.
#pragma once
#include "game/awards/award_screen.h"
#include "game/ui/resources/counter_offset.h"

class Image;
class Particles;

class ScreenResourcePopup : public AwardScreen {
 public:
  COMPONENT(ScreenResourcePopup, AwardScreen);

  void started() override;

 private:
  void Fill(const Ptr<AwardItem>& item) override;
  void ShowPicture();
  void ShowParticles();
  void ShowAwardedAmount();
  void ShowOwnedAmount();
  void ShowKind();
  void PresentItem();
  const Ref<SceneObject>& BackgroundOf(RarityType rarity) const;
  Task<> FlyToCounter();

  FIELD(_resourcePad, Ref<ChargeResourcePad>);
  FIELD(_resourceName, Ref<Label>);
  FIELD(_resourceImage, Ref<Image>);
  FIELD(_particularSystem, Ref<Particles>);
  FIELD(_boosterSwitch, Ref<SceneObject>);       // contains _boosterBg and _boosterImage
  FIELD(_boosterBg, Ref<SceneObject>);
  FIELD(_boosterImage, Ref<Image>);
  FIELD(_bg_common, Ref<SceneObject>);
  FIELD(_bg_rare, Ref<SceneObject>);
  FIELD(_bg_legendary, Ref<SceneObject>);
  FIELD(_bg_ruby, Ref<SceneObject>);
  FIELD(_bg_coins, Ref<SceneObject>);

  Ptr<AwardItem> _item;
  std::optional<CounterOffset> _hiddenFromCounter;  // keeps the amount out of its counter until the icons fly there
};
