#include "game/net/receive_data.h"

#include "engine/core/clock.h"
#include "engine/core/json.h"
#include "game/core/countdown.h"

DESCRIBE(OfferToken);
DESCRIBE(OfferCoin);
DESCRIBE(OfferUpgradeLevel);
DESCRIBE(OfferBuffer);
DESCRIBE(Offer);
DESCRIBE(EventOffersItem);
DESCRIBE(EventOffers);
DESCRIBE(ReceiveData);
DESCRIBE(DonePack);
DESCRIBE(PaidPack);

namespace {
// The server sends the coins and the tokens of an offer as lists, although there is only one amount of each. If a
// list has several entries, the first one counts for coins, and the last one for tokens.
uint64_t FirstCoins(const List<OfferCoin>& coins) { return coins.empty() ? 0 : coins.front().coins; }
uint64_t LastTokens(const List<OfferToken>& tokens) { return tokens.empty() ? 0 : tokens.back().tokens; }
}  // namespace

// Finds out for each item whether it is a gadget or equipment.
void OfferBuffer::Init() {
  for (const auto& item : items) item->InitWhatAward();

  // `prev_items` are items of the player that the offer upgrades. The server sends their id in `upg_item_id`, but
  // the game looks for it in `id`.
  for (const auto& item : prev_items) {
    item->id = item->upg_item_id;
    item->InitWhatAward();
  }
}

uint64_t OfferBuffer::GetResourceCount(ResourceType type) const {
  switch (type) {
    case ResourceType::coins: return FirstCoins(coins);
    case ResourceType::gadget_tokens: return LastTokens(gadget_tokens);
    case ResourceType::gadget_tokens_gold: return LastTokens(gadget_tokens_gold);
    case ResourceType::equipment_tokens: return LastTokens(equipment_tokens);
    case ResourceType::equipment_tokens_gold: return LastTokens(equipment_tokens_gold);
    default: return 0;
  }
}

uint64_t OfferBuffer::GetResourceCount(AwardType type) const {
  if (type == AwardType::damage_level) return GetDamageUpgrade();
  if (type == AwardType::health_level) return GetHealtUpgrade();
  return GetResourceCount(Enums::AwardToResource(type));
}

uint64_t OfferBuffer::GetDamageUpgrade() const { return damage_level.empty() ? 0 : damage_level.front().damage; }
uint64_t OfferBuffer::GetHealtUpgrade() const { return health_level.empty() ? 0 : health_level.front().health; }

std::optional<OfferUpgradeLevel> OfferBuffer::GetUpgradeLevel(AwardType type) const {
  if (type == AwardType::damage_level && !damage_level.empty()) return damage_level.front();
  if (type == AwardType::health_level && !health_level.empty()) return health_level.front();
  return {};
}

Ptr<ItemData> OfferBuffer::GetItem(size_t index) const {
  if (items.empty()) return nullptr;
  if (index >= items.size()) return items.back();
  return items[index];
}

void Offer::Init() {
  EngineTime = gameClock.now();
  if (buffer.empty()) return;

  _buffer = readAnswer<OfferBuffer>(buffer);
  if (_buffer) _buffer->Init();
}

int32_t Offer::GetExpTime() const {
  double sinceAnswer = gameClock.now() - EngineTime;
  return WholeSeconds(time_left - sinceAnswer);
}

List<Ptr<ItemData>> Offer::Items() const { return _buffer ? _buffer->items : List<Ptr<ItemData>>(); }

void Offer::SetItemsToBuffer(const List<Ptr<ItemData>>& items) {
  if (!_buffer) _buffer = make<OfferBuffer>();
  _buffer->items = items;
}

void EventOffersItem::Init() {
  for (const auto& item : buffers) item->Init();
}

void EventOffers::Init() {
  for (const auto& offer : {offer_1, offer_2, offer_3, offer_4}) {
    if (!offer) continue;
    offer->Init();
    Offers.push_back(offer);
  }
}
