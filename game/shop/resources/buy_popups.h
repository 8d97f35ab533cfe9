// The small popups that sell one resource to a player who is short of it.
#pragma once
#include "engine/template/template.h"
#include "game/shop/shelves/resource_slots.h"
#include "game/ui/popups/popup.h"

class LocalizedText;
class SlotContainer;
struct MainPack;

// What they share: a header, and counters for the price and the goods.
class BuyPopup : public Popup {
 public:
  COMPONENT(BuyPopup, Popup);

 protected:
  void ShowCounters(ResourceType goods);

  REQUIRED_FIELD(_headerText, Ref<Label>);
};

class BuyListPopup : public BuyPopup {
 public:
  COMPONENT(BuyListPopup, BuyPopup);

 protected:
  REQUIRED_FIELD(_slotContainer, Ref<SlotContainer>);
};

class BuyTicketsPopup : public BuyListPopup {
 public:
  COMPONENT(BuyTicketsPopup, BuyListPopup);

  void Init();
  void SetClickBuy(const ShopAction::Click& action);
};

class BuyClanTokensPopup : public BuyListPopup {
 public:
  COMPONENT(BuyClanTokensPopup, BuyListPopup);

  void Init();
  void SetClickBuy(const ShopAction::Key& action);
};

class BuyHuntTokensPopup : public BuyListPopup {
 public:
  COMPONENT(BuyHuntTokensPopup, BuyListPopup);

  void Init();
  void SetClickBuy(const ShopAction::Click& action);
};

class BuyHuntTrophyPopup : public BuyListPopup {
 public:
  COMPONENT(BuyHuntTrophyPopup, BuyListPopup);

  void Init();
  void SetClickBuy(ShopAction::Key action) { _clickBuyAction = std::move(action); }

 private:
  ShopAction::Key _clickBuyAction;
};

// More rating for the fight that was just won.
class BuyRatigBoosterPopup : public BuyListPopup {
 public:
  COMPONENT(BuyRatigBoosterPopup, BuyListPopup);

  void Init(const Ptr<MainPack>& main, const ShopAction::Click& buy);

 private:
  REQUIRED_FIELD(_reviewText, Ref<LocalizedText>);
};

// One offer whose amount and price only the caller knows: an event's tickets.
class BuyResourcePopup : public BuyPopup {
 public:
  COMPONENT(BuyResourcePopup, BuyPopup);

  void InitForRuby(ResourceType type, uint64_t count, uint64_t price, const ShopAction::Click& buy);
  TemplateOf<BuyResourceSlot> GetPrefabs(ResourceType type) const;

 private:
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  FIELD(_slots, List<TemplateOf<BuyResourceSlot>>);
};
