#include "game/hero/gloves/gloves_award_screens.h"

#include "engine/motion/animator.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/hero/gloves/glove_info.h"
#include "game/hero/gloves/gloves_progress_block.h"
#include "game/player/main_server_data.h"
#include "game/ui/slots/gloves_slot.h"
#include "game/ui/slots/stars_level_pad.h"
#include "game/ui/widgets/row_info.h"

DESCRIBE_COMPONENT(GlovesAwardScreen);
DESCRIBE_COMPONENT(ScreenGlovesUpgradePopup);
DESCRIBE_COMPONENT(ScreenGlovesPopup);
DESCRIBE_COMPONENT(ScreenCommonPartsPopup);

namespace {
constexpr const char* starTriggers[] = {"1star", "2stars", "3stars"};

Ptr<GlovesInfo> PairOf(const AwardItem& award) {
  return AppSettings::Gloves()->GetById(static_cast<int>(award.Value()));
}

// With the star that the award brings.
int StarsOf(const AwardItem& award, const GlovesInfo& pair) {
  return award.level > 0 ? award.level : MainServerData::Own()->GetGloves(pair.id)->lvl;
}
}  // namespace

bool GlovesAwardScreen::CanShow(const AwardItem& award) const {
  auto pair = PairOf(award);
  return pair && GloveInfo::GetGloves(pair->keyword);
}

void GlovesAwardScreen::Fill(const Ptr<AwardItem>& award) {
  auto pair = PairOf(*award);
  _nameText->setText(LocalizeKey::GetGlovesName(pair->keyword));
  auto row = _perks.begin();
  pair->ForEachBonuses(StarsOf(*award, *pair), [&](BonusesType bonus, int value) {
    if (row == _perks.end() || value <= 0) return;
    (*row)->SetIcon(IconSetting::Icons().perksIcon.Get(nameOf(bonus)));
    (*row++)->SetValueText(nameOf(bonus), value);
  });
  while (row != _perks.end()) (*row++)->object().destroy();
}

void ScreenGlovesUpgradePopup::Fill(const Ptr<AwardItem>& award) {
  GlovesAwardScreen::Fill(award);
  auto pair = PairOf(*award);
  _glovesSlot->Init(pair);
  int stars = StarsOf(*award, *pair);
  if (stars < 1 || stars > std::ssize(starTriggers)) return;
  _starsPad->SetLevel(stars - 1);
  _animator->setTrigger(starTriggers[stars - 1]);
}

void ScreenGlovesPopup::Fill(const Ptr<AwardItem>& award) {
  GlovesAwardScreen::Fill(award);
  showSprite(_iconImage, GloveInfo::GetGloves(PairOf(*award)->keyword)->icon);
}

void ScreenCommonPartsPopup::Fill(const Ptr<AwardItem>& award) {
  AmountAwardScreen::Fill(award);
  _progressBlock->ShowGain(*award);
}
