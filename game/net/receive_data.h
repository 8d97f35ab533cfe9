// ReceiveData, at the end of this file, is the base of all answers of the game server. Any answer may contain
// offers for the shop, so their records stand here, too. ServerRequest passes the offers on by
// ServerHooks::AddOffers.
#pragma once
#include "game/core/item_data.h"

// ---- Offers

// Tokens in an offer. The client only reads `tokens`, the amount.
struct OfferToken {
  RECORD(OfferToken);
  FIELD(dollar, Text);
  FIELD(prcnt, Text);
  FIELD(level, uint32_t) = 0;
  FIELD(tokens, uint32_t) = 0;
};

// Coins in an offer. The client only reads `coins`, the amount.
struct OfferCoin {
  RECORD(OfferCoin);
  FIELD(key, int32_t) = 0;
  FIELD(level, int32_t) = 0;
  FIELD(coins, uint64_t) = 0;
};

// An upgrade of the hero. The fields contain the hero's values after the upgrade.
struct OfferUpgradeLevel {
  RECORD(OfferUpgradeLevel);
  FIELD(health, uint64_t) = 0;
  FIELD(damage, uint64_t) = 0;
  FIELD(new_level, uint64_t) = 0;
};

// The contents of an offer. The client reads only the last entry of each list of tokens, and only the first entry
// of `coins`, `damage_level` and `health_level`.
struct OfferBuffer {
  using Token = OfferToken;
  using Coin = OfferCoin;
  using UpgradeLevel = OfferUpgradeLevel;
  RECORD(OfferBuffer);
  FIELD(gadget_tokens, List<OfferToken>);
  FIELD(gadget_tokens_gold, List<OfferToken>);
  FIELD(equipment_tokens, List<OfferToken>);
  FIELD(equipment_tokens_gold, List<OfferToken>);
  FIELD(items, List<Ptr<ItemData>>);
  FIELD(prev_items, List<Ptr<ItemData>>);  // the player's own items that the offered ones upgrade
  FIELD(coins, List<OfferCoin>);
  FIELD(damage_level, List<OfferUpgradeLevel>);
  FIELD(health_level, List<OfferUpgradeLevel>);
  FIELD(mainbase_mine_upg, List<Ptr<MainbaseMineUpg>>);
  FIELD(mainbase_capacity_upg, List<Ptr<MainbaseCapacityUpg>>);

  void Init();

  // Return the amount of a resource or an award in the offer, or 0 if the offer doesn't contain it.
  uint64_t GetResourceCount(ResourceType type) const;
  uint64_t GetResourceCount(AwardType type) const;
  uint64_t GetDamageUpgrade() const;
  uint64_t GetHealtUpgrade() const;

  std::optional<OfferUpgradeLevel> GetUpgradeLevel(AwardType type) const;
  // Returns the last item if the index is too large, and null if there are no items.
  Ptr<ItemData> GetItem(size_t index) const;
};

// An offer to this player. All screens that show the offer share this record.
struct Offer {
  using Buffer = OfferBuffer;
  RECORD(Offer);
  FIELD(off_type, Text);  // the name of an OfferType
  FIELD(off_id, int32_t) = 0;
  FIELD(exp_time, int64_t) = 0;    // when the offer ends, in seconds by the server's clock
  FIELD(renew_time, int32_t) = 0;  // not read by the client
  FIELD(time_left, int32_t) = 0;   // seconds until the offer ends, when the server answered; 0: it has no timer
  FIELD(buy_arr, Text);            // not read by the client
  FIELD(buffer, Text);             // an OfferBuffer as JSON text; Init() reads it

  bool HasTime = true;    // false for offers of an event, which show no timer
  double EngineTime = 0;  // when the offer was read, by gameClock.now()

  void Init();
  bool IsOnce() const { return time_left == 0; }
  ::OfferType OfferType() const { return enumOf(off_type, ::OfferType::none); }
  // Returns the seconds until the offer ends. Negative if it has ended.
  int32_t GetExpTime() const;

  // These functions return the contents of the offer. If the offer has none, they return false, null, 0 or an
  // empty list.
  bool IsBuffer() const { return _buffer != nullptr; }
  const Ptr<OfferBuffer>& GetBuffer() const { return _buffer; }
  List<Ptr<ItemData>> Items() const;
  uint64_t GetResourceCount(ResourceType type) const { return _buffer ? _buffer->GetResourceCount(type) : 0; }
  uint64_t GetResourceCount(AwardType type) const { return _buffer ? _buffer->GetResourceCount(type) : 0; }
  Ptr<ItemData> GetItemData(size_t index) const { return _buffer ? _buffer->GetItem(index) : nullptr; }
  void SetItemsToBuffer(const List<Ptr<ItemData>>& items);

  // Store and return whether the player has bought the offer. At present, nothing calls these functions.
  void SetFromBuy() { _isBought = true; }
  bool IsAccessBuy() const { return _isBought; }
  bool CheckBuy() const { return _isBought; }

 private:
  Ptr<OfferBuffer> _buffer;
  bool _isBought = false;
};

// An offer of the current event.
struct EventOffersItem {
  RECORD(EventOffersItem);
  FIELD(key, Text);                     // the offer's id as digits
  FIELD(price, Text);
  FIELD(goods, Text);                   // what the player gets, such as "ruby:100,gadget:rare"
  FIELD(buffers, List<Ptr<ItemData>>);  // the items among the goods
  FIELD(bestval_key, Text);  // the kind of the offer's bonus label: "value", "discount", "health", "damage"
  FIELD(bestval_val, Text);             // the text on the offer's bonus label, such as "50%"
  FIELD(count, int32_t) = 1;            // how many times the offer can be bought

  void Init();
  OfferBonusType BonusType() const { return Enums::StringToOfferBonusType(bestval_key); }
};

struct EventOffers {
  RECORD(EventOffers);
  FIELD(offer_1, Ptr<EventOffersItem>);
  FIELD(offer_2, Ptr<EventOffersItem>);
  FIELD(offer_3, Ptr<EventOffersItem>);
  FIELD(offer_4, Ptr<EventOffersItem>);

  List<Ptr<EventOffersItem>> Offers;  // offer_1 to offer_4, without those that are null; filled by Init()

  void Init();
};

// ---- Answers

// The base of all answers. Its fields may be part of any answer.
struct ReceiveData {
  using Offer = ::Offer;
  using EventOffers = ::EventOffers;
  RECORD(ReceiveData);
  FIELD(offers, List<Ptr<::Offer>>);
  FIELD(event_offers, ::EventOffers);
  FIELD(offers_buy, Text);  // how often the player has bought each event offer: "12:1;15:2"
};

// An answer that only says whether the server has carried out the request.
struct DonePack : ReceiveData {
  RECORD(DonePack, ReceiveData);
  FIELD(done, bool) = false;
};

// The answer to a request that may cost rubies. A field of -1 means that the value hasn't changed.
struct PaidPack : ReceiveData {
  RECORD(PaidPack, ReceiveData);
  FIELD(ruby, int64_t) = -1;      // the rubies that the player has left
  FIELD(rb_spent, int64_t) = -1;  // rubies spent towards the next reward that the shop gives for spending
  FIELD(rb_stars, int64_t) = -1;  // stars that the player has earned by spending rubies, and can claim now
};
