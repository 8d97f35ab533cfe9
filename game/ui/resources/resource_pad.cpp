#include "game/ui/resources/resource_pad.h"

#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/core/big_digit_format.h"
#include "game/core/sound_manager.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(IFlyReciever);
DESCRIBE_COMPONENT(ResourcePad);

namespace {
constexpr double secondsBetweenTicks = 0.1;

bool HasTickSound(ResourceType type) {
  switch (type) {
    case ResourceType::coins:
    case ResourceType::ruby:
    case ResourceType::gadget_tokens:
    case ResourceType::gadget_tokens_gold:
    case ResourceType::equipment_tokens:
    case ResourceType::equipment_tokens_gold:
    case ResourceType::star: return true;
    default: return false;
  }
}
}  // namespace

void ResourcePad::Init(::ResourceType type) {
  _type = type;
  SetIcon(IconSetting::Icons().resourcePad.Get(type));
  ViewRes(0, /*isRound=*/true);
}

void ResourcePad::Init(AwardType type) {
  auto resource = enumOf<::ResourceType>(nameOf(type));
  if (resource != ::ResourceType::none) Init(resource);
}

void ResourcePad::Set(uint64_t count) {
  _countResource = count;
  ViewRes(count, /*isRound=*/true);
}

void ResourcePad::Change(uint64_t count, float) {
  Set(count);
  PlayTick();
}

void ResourcePad::PlayTick() {
  if (gameClock.real <= _delaySoundTick) return;

  _delaySoundTick = gameClock.real + secondsBetweenTicks;
  if (HasTickSound(_type)) SoundManager::PlaySound(AppSounds::TokensTick);
}

void ResourcePad::ViewRes(uint64_t count, bool isRound) {
  _countView = count;

  Text sign = _showPlus ? "+" : "";
  auto zeros = isRound ? BigDigitFormat::Zeros::dropped : BigDigitFormat::Zeros::kept;
  setText(resText, sign + BigDigitFormat::Get(count, zeros) + _maximum);
}

void ResourcePad::SetMaximum(uint64_t count) { _maximum = "/" + BigDigitFormat::Get(count); }

void ResourcePad::SetOldPrice(uint64_t value) {
  setText(_oldPriceText, BigDigitFormat::Get(value));
  show(_oldPriceText, value != 0);
  show(_verbSwitch, value == 0);
}

// SetShowPlus() makes the amount look like "+25". ShowPlus() shows a button with a plus sign, which leads to the
// shop.
void ResourcePad::SetShowPlus(bool state) { _showPlus = state; }
void ResourcePad::ShowPlus(bool isShopButtonShown) { show(_plusSwitch, isShopButtonShown); }

void ResourcePad::SetIcon(const Sprite& sprite) { showSprite(resIcon, sprite); }
void ResourcePad::SetBackColor(const Color& color) { setColor(_backValue, color); }

Ref<SceneObject> ResourcePad::IconTransform() const { return resIcon ? resIcon->object() : object(); }

// Compares the price with the player's resources, now and after each change.
void ResourcePad::InitChangeResource() {
  auto main = MainServerData::Own();
  main->ChangeResourceAction.add(this, &ResourcePad::OnChangeResource);  // a second call subscribes only once
  OnChangeResource(_type, main->GetResource(_type));
}

// Compares the price that the pad shows with the player's resources. Runs when his amount of some resource has
// changed, and `stock` is the new amount.
void ResourcePad::OnChangeResource(::ResourceType type, uint64_t stock) {
  if (type != _type) return;

  uint64_t price = _countResource;
  bool isTooExpensive = stock < price;
  ChangeResourceAction(stock);
  LowResourceAction(isTooExpensive);
  ShowLow(isTooExpensive);
}

// Shows the price in a warning colour if the player can't pay it.
void ResourcePad::ShowLow(bool isTooExpensive) {
  if (resText) {
    if (!_textColor) _textColor = resText->color();
    resText->setColor(isTooExpensive ? styleColor("text_too_dear") : *_textColor);
  }

  const auto& colors = GameSetting::Colors().resPad;
  SetBackColor(isTooExpensive ? colors.backgroundValueToShopColor : colors.backgroundValueDefaultColor);
}
