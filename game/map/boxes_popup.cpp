#include "game/map/boxes_popup.h"

#include <ranges>

#include "engine/motion/sequence.h"
#include "game/core/while_alive.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(BoxesPopup);

// Creates the chests, and offers each of them for free. If the player may not open a chest for free, replaces these
// offers by offers for payment.
void BoxesPopup::CreateChests(const PaymentOptions& payment) {
  _payment = payment;
  for (int i = 0; i < _chestCount; ++i) {
    auto chest = _chestPrefab.instantiate(_chestContainer);
    _chests.push_back(chest);
    Offer(*chest, ChestOpenType::free);
  }

  // If the player may open a chest for free, he can't close the popup before he has done so.
  if (HasFreeOpening()) return;

  AllowClosing();
  OfferRestForPayment();
}

void BoxesPopup::Offer(PartChestItem& chest, ChestOpenType type) {
  auto click = [this](Ref<PartChestItem> pressed) { OnClickChestButton(pressed); };
  chest.Init(type, click, _payment.placement, static_cast<uint64_t>(_payment.rubyPrice));
}

void BoxesPopup::OnClickChestButton(const Ref<PartChestItem>& chest) {
  _openChest = chest;
  if (_clickChestAction) _clickChestAction(chest->ChestOpenType, WhileAlive(this, &BoxesPopup::UpdateAfterBuy));
}

// Called with the prizes from the chest that the player has tapped. `prizes` is null if the request has failed.
void BoxesPopup::UpdateAfterBuy(const Prizes* prizes) {
  AllowClosing();  // also after a failed request, which would otherwise lock the player in

  auto chest = std::exchange(_openChest, nullptr);
  if (prizes && chest) ShowOpened(*chest, *prizes);
  else ShowPrizes(nullptr);  // tells the derived popup that the request has failed
}

// Opens the lid of the chest, and then shows the prizes from it.
void BoxesPopup::ShowOpened(PartChestItem& chest, const Prizes& prizes) {
  bool wasFree = chest.ChestOpenType == ChestOpenType::free;
  chest.ChestOpenType = ChestOpenType::opened;
  chest.OpenChest();

  bool wasLastFreeOne = wasFree && !HasFreeOpening();
  if (wasLastFreeOne) OfferRestForPayment();

  // The callback needs its own copy, because `prizes` is only valid during this call.
  auto showPrizes = [this, prizesCopy = prizes] { ShowPrizes(&prizesCopy); };
  Sequence(this).interval(PartChestItem::lidSeconds).call(showPrizes);
}

bool BoxesPopup::HasOpened() const {
  return std::ranges::any_of(_chests, [](const auto& chest) { return chest->ChestOpenType == ChestOpenType::opened; });
}

// Offers the closed chests for rubies. If the player may watch another video today, offers the last one for a video
// instead.
void BoxesPopup::OfferRestForPayment() {
  bool isVideoLeft = _payment.hasAds;
  for (const auto& chest : std::views::reverse(_chests)) {
    bool isOpened = chest->ChestOpenType == ChestOpenType::opened;
    if (isOpened) continue;

    Offer(*chest, isVideoLeft ? ChestOpenType::ads : ChestOpenType::ruby);
    isVideoLeft = false;
  }
}

void BoxesPopup::ShowCounters(List<ResourceType> types) { resources = std::move(types); }
