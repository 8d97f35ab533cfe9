#include "game/hero/banners/banner_award_screen.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/hero/banners/banner_info.h"
#include "game/player/main_server_data.h"
#include "game/ui/slots/stars_level_pad.h"

DESCRIBE_COMPONENT(BannerAwardScreen);
DESCRIBE_COMPONENT(ScreenBattleBannerPopup);

namespace {
// The value of an award is usually an amount, but for a banner it is the id.
int BannerIdOf(const AwardItem& award) { return static_cast<int>(award.Value()); }
}  // namespace

void BannerAwardScreen::Fill(const Ptr<AwardItem>& award) {
  int id = BannerIdOf(*award);
  auto info = AppSettings::Banners()->GetById(id);
  if (!info) return;

  run(SetBanner(id));
  int stars = MainServerData::Own()->GetBannerById(id)->lvl;
  ShowReward(LocalizeKey::GetBannerName(id), stars);

  // The player's state already contains the new star. So before this award, the banner had one star less.
  int valueBefore = stars > 1 ? info->GetBonusValue(stars - 1) : 0;
  ShowBonus(info->Bonus(), valueBefore, info->GetBonusValue(stars));
}

void ScreenBattleBannerPopup::Fill(const Ptr<AwardItem>& award) {
  BannerAwardScreen::Fill(award);

  int stars = MainServerData::Own()->GetBannerById(BannerIdOf(*award))->lvl;
  bool isNew = stars <= 1;
  if (!isNew) SetHeader("Popup.Reward.banner_star_header");
}

void BannerAwardScreen::ShowReward(const Text& name, int stars) {
  _nameText->setText(name);
  _levelPad->SetLevel(stars);
  _levelPad->Show(true);
}

void BannerAwardScreen::ShowBonus(BonusesType bonus, int before, int value) {
  _bonusText->setText(upperCase(LocalizeKey::GetBonusGain(nameOf(bonus), before, value)));
}

// Loads the banner, and then shows it on the screen.
Task<> BannerAwardScreen::SetBanner(int id) {
  auto info = co_await BannerInfo::GetInfoTask(id, untilDestroyed(), /*handler=*/nullptr);
  if (!info || !isAlive()) co_return;

  const auto& banner = info->Prefab();
  showSprite(_iconImage, banner ? Sprite() : info->Icon());  // the icon takes the place of a missing banner
  if (banner) banner.instantiate(_bannerContainer)->setLocalPosition({});
}
