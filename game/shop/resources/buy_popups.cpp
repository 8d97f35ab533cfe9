/*
 * Fills the popups that each sell one resource. Each Init function empties its container first, so
 * a popup can be filled again without doubling its offers. For tickets, clan tokens and hunt
 * tokens, SetClickBuy() walks over the cards that exist at that moment, so it must run after
 * Init(). The trophy popup keeps its action in a field instead, and its cards look it up when they
 * are tapped.
 */
#include "game/shop/resources/buy_popups.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/call.h"
#include "game/shop/shelves/shop_booster_slot.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_bar.h"
#include "game/ui/slots/slot_container.h"

DESCRIBE_COMPONENT(BuyPopup);
DESCRIBE_COMPONENT(BuyListPopup);
DESCRIBE_COMPONENT(BuyTicketsPopup);
DESCRIBE_COMPONENT(BuyClanTokensPopup);
DESCRIBE_COMPONENT(BuyHuntTokensPopup);
DESCRIBE_COMPONENT(BuyHuntTrophyPopup);
DESCRIBE_COMPONENT(BuyRatigBoosterPopup);
DESCRIBE_COMPONENT(BuyResourcePopup);

void BuyPopup::ShowCounters(ResourceType goods) {
  resources = {ResourceType::ruby};

  // For rubies the list stays at one entry, so they don't get a second counter. Goods without a
  // pad in the bar are left out.
  bool hasOwnCounter = goods != ResourceType::ruby && ResourceBar::HasPad(goods);
  if (hasOwnCounter) resources.push_back(goods);
}

void BuyTicketsPopup::Init() {
  _slotContainer->RemoveAll();
  _slotContainer->Create<ShopTicketSlot>()->InitBuyRuby();
}

void BuyTicketsPopup::SetClickBuy(const ShopAction::Click& action) {
  for (const auto& slot : _slotContainer->GetSlots<ShopTicketSlot>()) slot->SetClickBuyButton(action);
}

void BuyClanTokensPopup::Init() {
  _slotContainer->RemoveAll();
  for (const auto& entry : AppSettings::Global()->clans_tokens_buy_list) {
    auto slot = _slotContainer->Create<ShopTokenSlot>();
    slot->InitBuyClanTokens(entry);
  }
}

void BuyClanTokensPopup::SetClickBuy(const ShopAction::Key& action) {
  for (const auto& slot : _slotContainer->GetSlots<ShopTokenSlot>()) {
    const auto& entry = slot->ClanTokenInfo();
    // The card's action has no parameter, so the lambda adds the key. It copies both, because it
    // runs long after this loop.
    if (entry) slot->SetClickBuyClanTokens([action, key = entry->key] { action(key); });
  }
}

void BuyHuntTokensPopup::Init() {
  _slotContainer->RemoveAll();
  _slotContainer->Create<ShopTokenSlot>()->InitBuyHuntTokens();

  const auto& global = *AppSettings::Global();
  // Rounds down to whole attempts: 50 tokens at 15 each give 3. max() prevents a division by zero
  // if the cost is set to 0.
  int attempts = global.hunt_tokens_buy_count / std::max(global.hunt_play_attempt_tokens, 1);
  _reviewText->SetValue(attempts);
}

void BuyHuntTokensPopup::SetClickBuy(const ShopAction::Click& action) {
  for (const auto& slot : _slotContainer->GetSlots<ShopTokenSlot>()) slot->SetClickBuyHuntTokens(action);
}

void BuyHuntTrophyPopup::Init() {
  _slotContainer->RemoveAll();
  _headerText->setText(JsonLocalization::Localize("Popup.Shop.trophy_header"));
  for (const auto& entry : AppSettings::Global()->hunt_trophy_list) {
    auto slot = _slotContainer->Create<ShopTrophySlot>();
    slot->Init(*entry);
    slot->SetClickBuy([this](const Text& key) { CallIfSet(_clickBuyAction, key); });
  }
}

void BuyRatigBoosterPopup::Init(const Ptr<MainPack>& main, const ShopAction::Click& buy) {
  _slotContainer->RemoveAll();
  _slotContainer->Create<ShopBoosterSlot>()->InitBuyArenaRating(main, buy);
  _reviewText->SetValue(AppSettings::Global()->arena_rating_booster_value);
}

TemplateOf<BuyResourceSlot> BuyResourcePopup::GetPrefabs(ResourceType type) const {
  for (const auto& prefab : _slots) {
    // Reads the type from the template itself, before a card is made. Null entries are skipped,
    // and the first match wins.
    const auto* slot = prefab.authored();
    if (slot && slot->GetType() == type) return prefab;
  }
  return {};
}

void BuyResourcePopup::InitForRuby(ResourceType type, uint64_t count, uint64_t price, const ShopAction::Click& buy) {
  ShowCounters(type);
  _headerText->setText(LocalizeKey::GetResourceName(type));

  _container->destroyChildren();
  auto offerPrefab = GetPrefabs(type);  // returns one template, in spite of its name
  // If no template fits, the container stays empty under the title.
  if (offerPrefab) offerPrefab.instantiate(_container)->Init(count, price, buy);
}
