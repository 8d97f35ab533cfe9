/*
 * Puts together the text, place and flight of a number and leaves the movement itself to
 * FloatingNumber.
 */
#include "game/ui/anims/hero_upgrade_text_anim.h"

#include "engine/ui/ref_helpers.h"
#include "game/core/big_digit_format.h"

DESCRIBE_COMPONENT(HeroUpgradeText_Anim);

namespace {
// DoRandomize picks one of the two, so the number ends 10 units to either side.
constexpr std::initializer_list<float> sideways = {-10, 10};
}

void HeroUpgradeText_Anim::Init(Vec2 worldPosition, uint64_t amount, std::function<void()> complete) {
  SetPosion(worldPosition);
  SetComplete(std::move(complete));
  StartAnimation("+" + BigDigitFormat::Get(amount), DoRandomize(sideways));
}

void HeroUpgradeText_Anim::SetIcon(const Sprite& icon) { showSprite(_iconImage, icon); }
