// What the screens of the hero's awards share. Whatever an award lacks, its screen can be closed.
#pragma once
#include "game/awards/award_screen.h"

class ChargeResourcePad;
class ItemPopup_Anim;

class HeroAwardScreen : public AwardScreen {
 public:
  COMPONENT(HeroAwardScreen, AwardScreen);
  void Init(Ptr<AwardItem> award, std::function<void()> next) final;

 protected:
  virtual bool CanShow(const AwardItem&) const { return true; }      // else the next award comes at once
  virtual void Fill(const Ptr<AwardItem>& award) = 0;
  virtual void WaitForTap() { run(SetContinueButton(_squareButton, _next)); }

  REQUIRED_FIELD(_squareButton, Ref<SquareButtons>);
  FIELD(_popup_Anim, Ref<ItemPopup_Anim>);
  FIELD(_sound, Text);

 private:
  std::function<void()> _next;
};

// An amount of something, under its name.
class AmountAwardScreen : public HeroAwardScreen {
 public:
  COMPONENT(AmountAwardScreen, HeroAwardScreen);

 protected:
  void Fill(const Ptr<AwardItem>& award) override;

  REQUIRED_FIELD(_resourcePad, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_resourceName, Ref<Label>);
};
