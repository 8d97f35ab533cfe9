#include "game/awards/part_chest_item.h"

#include "engine/motion/animator.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/text/json_localization.h"
#include "game/core/string_extensions.h"
#include "game/services/ads/ads_button.h"
#include "game/ui/loading/request_locker.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"

DESCRIBE_COMPONENT(PartChestItem);

namespace {
constexpr Color packCountColor{1, 0xD8 / 255.f, 0};

// Returns the callback for one button of the chest. It passes `way` to `clickAction`, which then knows how the
// player wants to open the chest.
std::function<void()> ClickOn(ChestOpenType way, const std::function<void(ChestOpenType)>& clickAction) {
  return [way, clickAction] { clickAction(way); };
}
}  // namespace

void PartChestItem::Reset() {
  HideButtons();
  if (_animator) _animator->setFlag("open_chest", false);
}

void PartChestItem::HideButtons() {
  for (const auto& button : {_openButton, _adsButton, _buyButton, _buyPackButton}) {
    if (button) button->onClick.clear();
    show(button, false);
  }
  show(_openedText, false);
}

void PartChestItem::ShowOpen(std::function<void()> action) {
  show(_openButton, true);
  setClick(_openButton, this, std::move(action));
}

void PartChestItem::ShowAds(std::function<void()> action, AdsManager::PlacementType placement) {
  show(_adsButton, true);
  AdsButton::Create(_adsButton, std::move(action), placement);
}

void PartChestItem::ShowPrice(const Ref<Button>& button, const Ref<ResourcePad>& pad, uint64_t rubies,
                              std::function<void()> action) {
  if (!button || !pad) return;
  show(button, true);
  pad->Init(ResourceType::ruby, rubies);
  ResourceButton::Create(button, pad, std::move(action));
}

// Shows the chest with the button for this way of opening. A chest that is open already has no button.
void PartChestItem::Init(::ChestOpenType type, std::function<void(Ref<PartChestItem>)> clickAction,
                         AdsManager::PlacementType placement, uint64_t price) {
  ChestOpenType = type;
  Reset();

  auto onClick = [this, clickAction] { clickAction(this); };
  switch (type) {
    case ::ChestOpenType::free: ShowOpen(onClick); break;
    case ::ChestOpenType::ruby: ShowPrice(_buyButton, _resourcePad, price, onClick); break;
    case ::ChestOpenType::ads: ShowAds(onClick, placement); break;
    case ::ChestOpenType::opened: show(_openedText, true); break;
    default: break;
  }
  SetOpenState(type == ::ChestOpenType::opened);
}

// Shows the buttons for a chest that is also sold in packs of `count` chests. `price` is the price of one chest,
// also in a pack. If `isAds` is true, the player can also open one chest by watching a video.
void PartChestItem::InitPackChest(::ChestOpenType type, int count, uint64_t price, bool isAds,
                                  AdsManager::PlacementType placement,
                                  std::function<void(::ChestOpenType)> clickAction) {
  Reset();
  ShowPackText(count);
  if (isAds) ShowAds(ClickOn(::ChestOpenType::ads, clickAction), placement);

  switch (type) {
    case ::ChestOpenType::free: ShowOpen(ClickOn(type, clickAction)); break;
    case ::ChestOpenType::ruby:
    case ::ChestOpenType::pack: ShowPrices(count, price, clickAction); break;
    case ::ChestOpenType::opened: show(_openedText, true); break;
    default: break;
  }
  SetOpenState(type == ::ChestOpenType::opened);
}

// Writes "Open X5" on the button for a pack of 5 chests.
void PartChestItem::ShowPackText(int count) {
  Text openText = JsonLocalization::Localize("Global.Open");
  Text countText = StringExtensions::AddColor(fmt::format(" X{}", count), packCountColor);
  setText(_packButtonText, openText + countText);
}

// Shows two buttons with prices in rubies: one for a single chest, and one for a pack of `count` chests.
void PartChestItem::ShowPrices(int count, uint64_t pricePerChest,
                               const std::function<void(::ChestOpenType)>& clickAction) {
  uint64_t packPrice = pricePerChest * static_cast<uint64_t>(std::max(count, 0));
  ShowPrice(_buyButton, _resourcePad, pricePerChest, ClickOn(::ChestOpenType::ruby, clickAction));
  ShowPrice(_buyPackButton, _resourcePackPad, packPrice, ClickOn(::ChestOpenType::pack, clickAction));
}

void PartChestItem::SetBuy(uint64_t ruby, std::function<void(Ref<PartChestItem>)> clickAction) {
  ChestOpenType = ::ChestOpenType::ruby;
  show(_openButton, false);

  auto onClick = [this, clickAction] { clickAction(this); };
  ShowPrice(_buyButton, _resourcePad, ruby, onClick);
}

void PartChestItem::OpenChest() {
  HideButtons();
  show(_openedText, true);
  if (_animator) _animator->setFlag("open_chest", true);  // without this flag, the chest would be open at once
  SetOpenState(true);
}

Task<> PartChestItem::WaitForLid() {
  ScreenLock lock;
  co_await seconds(lidSeconds);
}

// Shows the chest open or closed.
void PartChestItem::SetOpenState(bool state) {
  if (!_animator) return;
  if (state) _animator->setTrigger("open_state");
  else _animator->resetTrigger("open_state");
}
