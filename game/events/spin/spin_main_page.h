// The main page of the spin event: the roulette, the buttons that start a spin, and the progress of the event's
// banner.
#pragma once
#include "game/core/enums.h"
#include "game/ui/popups/popup_page.h"

class BannerProgressBlock;
class Button;
class Label;
class LocalizedText;
class Roulette;
class SpinButtonsFooter;
struct BannerData;
struct MainPack;
struct SpinPack;

class SpinMainPage : public PopupPage {
 public:
  COMPONENT(SpinMainPage, PopupPage);

  void Init(const Ptr<SpinPack>& data, const Ptr<MainPack>& main);

  void OnOpen() override;
  void OnRefresh() override { OnOpen(); }

 private:
  void ClickSpin(ChestOpenType type);
  void ShowSpinsForBanner(uint64_t allSpins);
  void ScrollAfterOpen(int prizeKey, bool isSingle);
  void OnOpenComplete();
  void UpdateButtons();
  void UpdateBannerinfo();
  void ShowBannerPrize(const BannerData& banner);

  REQUIRED_FIELD(_roulette, Ref<Roulette>);
  REQUIRED_FIELD(_infoAwardsButton, Ref<Button>);
  REQUIRED_FIELD(_bannerProgress, Ref<BannerProgressBlock>);
  REQUIRED_FIELD(_bannerProgressLocText, Ref<LocalizedText>);
  REQUIRED_FIELD(_bannerUseText, Ref<Label>);  // what the banner does in battles
  REQUIRED_FIELD(_spinFooter, Ref<SpinButtonsFooter>);

  Ptr<SpinPack> _data;
  Ptr<MainPack> _main;
  int _prizeKey = 4;  // the key of the sector at the centre; after a spin, the sector that was drawn
};
