#include "game/map/boxes_popup.h"

#include <ranges>

#include "engine/motion/sequence.h"
#include "game/core/while_alive.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(BoxesPopup);

// Creates the boxes. If the player has no free one, they cost something from the beginning.
void BoxesPopup::CreateChests(const Terms& terms) {
  _terms = terms;
  for (int i = 0; i < _chestCount; ++i) {
    auto chest = _chestPrefab.instantiate(_chestContainer);
    _chests.push_back(chest);
    Offer(*chest, ChestOpenType::free);
  }

  // A player with a free box can't close the popup before he has tried to open it, so that
  // he doesn't lose the box.
  if (!HasFree()) {
    AllowClosing();
    AskForPayment();
  }
}

void BoxesPopup::Offer(PartChestItem& chest, ChestOpenType type) {
  auto click = [this](Ref<PartChestItem> pressed) { OnClickChestButton(pressed); };
  chest.Init(type, click, _terms.placement, static_cast<uint64_t>(_terms.rubyPrice));
}

void BoxesPopup::OnClickChestButton(const Ref<PartChestItem>& chest) {
  _openChest = chest;
  if (_clickChestAction) _clickChestAction(chest->ChestOpenType, WhileAlive(this, &BoxesPopup::UpdateAfterBuy));
}

// Opens the selected box and shows its prizes. `prizes` is null if the request has failed.
void BoxesPopup::UpdateAfterBuy(const Prizes* prizes) {
  // The player can close the popup now. This also holds after a failed request. Otherwise a player without a
  // connection could never leave the popup.
  AllowClosing();

  auto chest = std::exchange(_openChest, nullptr);
  bool hasFailed = !prizes || !chest;
  if (hasFailed) {
    ShowPrizes(nullptr);  // there are no prizes
    return;
  }

  bool wasFree = chest->ChestOpenType == ChestOpenType::free;
  chest->ChestOpenType = ChestOpenType::opened;
  chest->OpenChest();
  if (wasFree && !HasFree()) AskForPayment();

  // The callback needs its own copy, because `prizes` is only valid during this call.
  auto showPrizes = [this, prizesCopy = *prizes] { ShowPrizes(&prizesCopy); };
  Sequence(this).interval(PartChestItem::lidSeconds).call(showPrizes);
}

bool BoxesPopup::HasOpened() const {
  return std::ranges::any_of(_chests, [](const auto& chest) { return chest->ChestOpenType == ChestOpenType::opened; });
}

// The remaining boxes cost something. The last one can be opened by watching a video, if the player has one left
// today, and the others for rubies.
void BoxesPopup::AskForPayment() {
  bool isVideoLeft = _terms.hasAds;
  for (const auto& chest : std::views::reverse(_chests)) {
    if (chest->ChestOpenType != ChestOpenType::free) continue;

    Offer(*chest, isVideoLeft ? ChestOpenType::ads : ChestOpenType::ruby);
    isVideoLeft = false;
  }
}

void BoxesPopup::ShowCounters(List<ResourceType> types) { resources = std::move(types); }
