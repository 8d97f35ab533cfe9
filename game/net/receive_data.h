// What every answer of the server may carry beside its own content: offers.
#pragma once
#include "game/core/item_data.h"

struct OfferToken {
  RECORD(OfferToken);
  FIELD(dollar, Text);
  FIELD(prcnt, Text);
  FIELD(level, uint32_t) = 0;
  FIELD(tokens, uint32_t) = 0;
};
struct OfferCoin {
  RECORD(OfferCoin);
  FIELD(key, int32_t) = 0;
  FIELD(level, int32_t) = 0;
  FIELD(coins, uint64_t) = 0;
};
struct OfferUpgradeLevel {
  RECORD(OfferUpgradeLevel);
  FIELD(health, uint64_t) = 0;
  FIELD(damage, uint64_t) = 0;
  FIELD(new_level, uint64_t) = 0;
};

// What an offer contains.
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
  uint64_t GetResourceCount(ResourceType type) const;
  uint64_t GetResourceCount(AwardType type) const;
  uint64_t GetDamageUpgrade() const;
  uint64_t GetHealtUpgrade() const;
  std::optional<OfferUpgradeLevel> GetUpgradeLevel(AwardType type) const;
  Ptr<ItemData> GetItem(size_t index) const;      // past the end: the last one
};

// An offer made to this player. Once read it is shared: whoever shows it sees when it has been bought.
struct Offer {
  using Buffer = OfferBuffer;
  RECORD(Offer);
  FIELD(off_type, Text);                   // an OfferType name
  FIELD(off_id, int32_t) = 0;
  FIELD(exp_time, int64_t) = 0;
  FIELD(renew_time, int32_t) = 0;
  FIELD(time_left, int32_t) = 0;           // seconds; 0: a one-time offer without a timer
  FIELD(buy_arr, Text);
  FIELD(buffer, Text);                     // its contents as JSON text

  bool HasTime = true;
  double EngineTime = 0;

  void Init();
  bool IsOnce() const { return time_left == 0; }
  ::OfferType OfferType() const { return enumOf(off_type, ::OfferType::none); }
  int32_t GetExpTime() const;

  bool IsBuffer() const { return _buffer != nullptr; }
  const Ptr<OfferBuffer>& GetBuffer() const { return _buffer; }
  List<Ptr<ItemData>> Items() const;
  uint64_t GetResourceCount(ResourceType type) const { return _buffer ? _buffer->GetResourceCount(type) : 0; }
  uint64_t GetResourceCount(AwardType type) const { return _buffer ? _buffer->GetResourceCount(type) : 0; }
  Ptr<ItemData> GetItemData(size_t index) const { return _buffer ? _buffer->GetItem(index) : nullptr; }
  void SetItemsToBuffer(const List<Ptr<ItemData>>& items);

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
  FIELD(key, Text);                        // the offer's id as digits
  FIELD(price, Text);
  FIELD(goods, Text);
  FIELD(buffers, List<Ptr<ItemData>>);
  FIELD(bestval_key, Text);                // what it is praised for
  FIELD(bestval_val, Text);
  FIELD(count, int32_t) = 1;               // how many times it can be bought

  void Init();
  OfferBonusType BonusType() const { return Enums::StringToOfferBonusType(bestval_key); }
};

struct EventOffers {
  RECORD(EventOffers);
  FIELD(offer_1, Ptr<EventOffersItem>);
  FIELD(offer_2, Ptr<EventOffersItem>);
  FIELD(offer_3, Ptr<EventOffersItem>);
  FIELD(offer_4, Ptr<EventOffersItem>);

  List<Ptr<EventOffersItem>> Offers;       // those that there are, filled by Init

  void Init();
};

// The base of every answer.
struct ReceiveData {
  using Offer = ::Offer;
  using EventOffers = ::EventOffers;
  RECORD(ReceiveData);
  FIELD(offers, List<Ptr<::Offer>>);
  FIELD(event_offers, ::EventOffers);
  FIELD(offers_buy, Text);                 // how often event offers were bought: "12:1;15:2"
};

// An answer that only tells whether the server has done it.
struct DonePack : ReceiveData {
  RECORD(DonePack, ReceiveData);
  FIELD(done, bool) = false;
};

// The answer to whatever may cost rubies: how many are left. -1: unchanged.
struct PaidPack : ReceiveData {
  RECORD(PaidPack, ReceiveData);
  FIELD(ruby, int64_t) = -1;
  FIELD(rb_spent, int64_t) = -1;           // the shop's reward for spending rubies
  FIELD(rb_stars, int64_t) = -1;
};
