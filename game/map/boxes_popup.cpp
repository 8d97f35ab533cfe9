#include "game/map/boxes_popup.h"

#include <ranges>

#include "engine/motion/sequence.h"
#include "game/core/while_alive.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(BoxesPopup);

void BoxesPopup::CreateChests(const Terms& terms) {
  _terms = terms;
  for (int made = 0; made < _chestCount; ++made)
    Offer(*_chests.emplace_back(_chestPrefab.instantiate(_chestContainer)), ChestOpenType::free);
  if (HasFree()) return;
  AllowClosing();
  AskForPayment();
}

void BoxesPopup::Offer(PartChestItem& chest, ChestOpenType type) {
  auto click = [this](Ref<PartChestItem> pressed) { OnClickChestButton(pressed); };
  chest.Init(type, click, _terms.placement, static_cast<uint64_t>(_terms.rubyPrice));
}

void BoxesPopup::OnClickChestButton(const Ref<PartChestItem>& chest) {
  _openChest = chest;
  if (!_clickChestAction) return;
  _clickChestAction(chest->ChestOpenType, WhileAlive(this, &BoxesPopup::UpdateAfterBuy));
}

void BoxesPopup::UpdateAfterBuy(const Prizes* prizes) {
  AllowClosing();                          // also when the server has refused: else the player could never leave
  auto chest = std::exchange(_openChest, nullptr);
  if (!prizes || !chest) return ShowPrizes(nullptr);
  bool wasFree = std::exchange(chest->ChestOpenType, ChestOpenType::opened) == ChestOpenType::free;
  chest->OpenChest();
  if (wasFree && !HasFree()) AskForPayment();
  Sequence(this).interval(PartChestItem::lidSeconds).call([this, won = *prizes] { ShowPrizes(&won); });
}

bool BoxesPopup::HasOpened() const {
  return std::ranges::any_of(_chests, [](const auto& chest) { return chest->ChestOpenType == ChestOpenType::opened; });
}

// The last box that is still shut is the one for a video.
void BoxesPopup::AskForPayment() {
  bool isVideoLeft = _terms.hasAds;
  for (const auto& chest : std::views::reverse(_chests))
    if (chest->ChestOpenType == ChestOpenType::free)
      Offer(*chest, std::exchange(isVideoLeft, false) ? ChestOpenType::ads : ChestOpenType::ruby);
}

void BoxesPopup::ShowCounters(List<ResourceType> types) { resources = std::move(types); }
