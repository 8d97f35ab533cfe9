#include "game/hero/gloves/gloves_award_screens.h"

#include "engine/core/language.h"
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
// The triggers of the animations that add the first, second or third star.
constexpr const char* newStarTriggers[] = {"1star", "2stars", "3stars"};

Ptr<GlovesInfo> GlovesOf(const AwardItem& award) {
  int id = static_cast<int>(award.Value());
  return AppSettings::Gloves()->GetById(id);
}

// Returns the value of a perk at this number of stars, or 0 if the gloves don't have it.
int ValueOf(const GlovesInfo& gloves, BonusesType type, int stars) {
  if (stars < 1) return 0;  // ForEachBonuses() would return the values of the first star

  int found = 0;
  gloves.ForEachBonuses(stars, [&](BonusesType bonus, int value) {
    if (bonus == type) found = value;
  });
  return found;
}

// Returns the number of stars that the gloves have after this award. TakeAwards() stores it in the award. If the
// screen was opened without TakeAwards(), the number is read from the player's state.
int StarsAfter(const AwardItem& award, const GlovesInfo& gloves) {
  if (award.level > 0) return award.level;
  return MainServerData::Own()->GetGloves(gloves.id)->lvl;
}
}  // namespace

Text FirstPerk(const GlovesInfo& gloves, int stars) {
  Text first;
  gloves.ForEachBonuses(stars, [&](BonusesType bonus, int value) {
    if (value <= 0 || !first.empty()) return;
    first = LocalizeKey::GetBonusGain(nameOf(bonus), ValueOf(gloves, bonus, stars - 1), value);
  });
  return first;
}

bool GlovesAwardScreen::CanShow(const AwardItem& award) const {
  auto gloves = GlovesOf(award);
  return gloves && GloveInfo::GetGloves(gloves->keyword);
}

void GlovesAwardScreen::Fill(const Ptr<AwardItem>& award) {
  auto gloves = GlovesOf(*award);
  _nameText->setText(LocalizeKey::GetGlovesName(gloves->keyword));
  ShowPerks(*gloves, StarsAfter(*award, *gloves));
}

// Shows one row for each perk that the gloves have with this number of stars, and removes the other rows.
void GlovesAwardScreen::ShowPerks(const GlovesInfo& gloves, int stars) {
  size_t usedRows = 0;
  gloves.ForEachBonuses(stars, [&](BonusesType bonus, int value) {
    if (value <= 0 || usedRows == _perks.size()) return;

    const auto& row = _perks[usedRows];
    row->SetIcon(IconSetting::Icons().perksIcon.Get(nameOf(bonus)));
    int valueBefore = ValueOf(gloves, bonus, stars - 1);
    row->SetText(upperCase(LocalizeKey::GetBonusGain(nameOf(bonus), valueBefore, value)));
    ++usedRows;
  });

  for (size_t i = usedRows; i < _perks.size(); ++i) _perks[i]->object().destroy();
}

// Shows the gloves with their old stars, and starts the animation that adds the new star.
void ScreenGlovesUpgradePopup::Fill(const Ptr<AwardItem>& award) {
  GlovesAwardScreen::Fill(award);
  auto gloves = GlovesOf(*award);
  _glovesSlot->Init(gloves);

  int stars = StarsAfter(*award, *gloves);
  bool isNew = stars <= 1;      // the template has the header for new gloves
  if (!isNew) SetHeader("Popup.Reward.gloves_star_header");

  bool hasAnimation = stars >= 1 && stars <= std::ssize(newStarTriggers);
  if (!hasAnimation) return;

  int starsBefore = stars - 1;
  _starsPad->SetLevel(starsBefore);
  _animator->setTrigger(newStarTriggers[starsBefore]);
}

void ScreenGlovesPopup::Fill(const Ptr<AwardItem>& award) {
  GlovesAwardScreen::Fill(award);
  auto gloves = GlovesOf(*award);
  showSprite(_iconImage, GloveInfo::GetGloves(gloves->keyword)->icon);
}

void ScreenCommonPartsPopup::Fill(const Ptr<AwardItem>& award) {
  AmountAwardScreen::Fill(award);
  _progressBlock->ShowGain(*award);
}
