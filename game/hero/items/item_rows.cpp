/*
 * Fills the rows that describe an item or a value of the hero. OverviewRowInfo takes its parts one
 * by one, and its caller decides which of them to set, show or hide. TypeRowInfo is filled by one
 * call for the kind of item, and its three Init functions all end in Show(). The colours of
 * differences come from Difference, except for the red of compared values.
 */
#include "game/hero/items/item_rows.h"

#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/core/big_digit_format.h"
#include "game/hero/items/item_compare_pad.h"
#include "game/ui/slots/item_pads.h"

DESCRIBE_COMPONENT(OverviewRowInfo);
DESCRIBE_COMPONENT(TypeRowInfo);

void OverviewRowInfo::SetValue(uint64_t value) { _valueText->setText(BigDigitFormat::Get(value)); }
void OverviewRowInfo::SetPercent(int percent) { _valueText->setText(fmt::format("{}%", percent)); }
// A double fits this overload and the one for int equally well, so the compiler rejects it. Cast
// such a value first.
void OverviewRowInfo::SetPercent(float percent) { _valueText->setText(Decimal(percent).text() + "%"); }
void OverviewRowInfo::ShowTransparent(bool state) { show(_transparentSwitcher, state); }
void OverviewRowInfo::ShowValue(bool state) { show(_valueText, state); }
void OverviewRowInfo::ShowCompare(bool state) { show(_compareSwitch, state); }

void OverviewRowInfo::SetReview(const Text& review) {
  setText(_reviewText, review);
  show(_reviewText, !review.empty());
}

void OverviewRowInfo::SetOwn(const Text& value, const Decimal& difference) {
  // The difference sets only the colour and isn't shown. A lower value isn't marked in red: with
  // -30, the text has the same colour as with 0.
  bool hasMore = difference > 0;
  Color green = Difference::ColorOf(1);
  Color white = Difference::ColorOf(0);
  setText(_ownText, value);
  setColor(_ownText, hasMore ? green : white);

  bool hasValue = !value.empty();
  show(_ownText, hasValue);
  show(object().find("own"), hasValue);  // some templates have a plate behind the value
}

void OverviewRowInfo::SetComapreValue(const Decimal& value) {
  setText(_compareText, Difference::TextOf(value));
  ColorCompare(value);
}

void OverviewRowInfo::SetComaprePercent(int value) {
  // The format adds the sign, so 5 becomes "+5%" and -5 becomes "-5%". Zero is handled separately,
  // because it would become "+0%".
  setText(_compareText, value == 0 ? "0" : fmt::format("{:+}%", value));
  ColorCompare(value);
}

void OverviewRowInfo::ColorCompare(const Decimal& difference) {
  // These numbers stand on dark plates, where only a light red can be read.
  Color color = difference < 0 ? styleColor("text_too_dear") : Difference::ColorOf(difference);
  setColor(_compareText, color);
}

void TypeRowInfo::InitGadget(FigureType type, int level) {
  // Only gadgets colour this image. InitArmor() and InitJewelry() leave it as it is.
  backRarityImage->setColor(GameSetting::Colors().skillColors.GetColor(type));
  Show(IconSetting::Icons().skills.GetIconByFigure(type), nameOf(type), level);
}

void TypeRowInfo::InitArmor(EquipmentType type, int level) {
  Show(IconSetting::Icons().armorIcon.Get(type), nameOf(type), level);
}

void TypeRowInfo::InitJewelry(JewelryType type, int level) {
  Show(IconSetting::Icons().jewelryIcons.Get(type), nameOf(type), level);
}

void TypeRowInfo::SetMyProfile(bool state) { _levelPad->SetMyProfile(state); }

// `type` is the name of an enum value and not yet a text for the player. GetSlotType() looks up
// the text by this name, so a renamed value affects the lookup.
void TypeRowInfo::Show(const Sprite& icon, const Text& type, int level) {
  showSprite(iconImage, icon);
  typeText->setText(LocalizeKey::GetSlotType(type));
  _levelPad->SetLevel(level, /*postfix=*/false);
}
