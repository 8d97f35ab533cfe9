// Small popups that each sell one resource. ShopController::Init opens the one for the resource that the player
// needs. Most are filled like this:
//
//   popup->Init();                                     // creates the offers
//   popup->SetClickBuy([](const Text& key) { … });     // connects their buttons
//
// The callback gets the key of the offer that the player buys. If a popup has only one offer, the callback has no
// parameter. BuyRatigBoosterPopup and BuyResourcePopup have no SetClickBuy(). Their Init functions take the action.
#pragma once
#include "engine/template/template.h"
#include "game/shop/shelves/resource_slots.h"
#include "game/ui/popups/popup.h"

class LocalizedText;
class SlotContainer;
struct MainPack;

// The base class of popups that sell a resource. It has a title, and counters for rubies and for the resource.
class BuyPopup : public Popup {
 public:
  COMPONENT(BuyPopup, Popup);

 protected:
  void ShowCounters(ResourceType goods);  // shows rubies and `goods` in the resource bar

  REQUIRED_FIELD(_headerText, Ref<Label>);
};

// The base class of popups with a list of offers.
class BuyListPopup : public BuyPopup {
 public:
  COMPONENT(BuyListPopup, BuyPopup);

 protected:
  REQUIRED_FIELD(_slotContainer, Ref<SlotContainer>);
};

// Sells tickets for the arena.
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

 private:
  REQUIRED_FIELD(_reviewText, Ref<LocalizedText>);  // says for how many attempts in the hunt the tokens are enough
};

// Sells `hunt_trophy`, the resource with which the player pays for chests in the hunt.
class BuyHuntTrophyPopup : public BuyListPopup {
 public:
  COMPONENT(BuyHuntTrophyPopup, BuyListPopup);

  void Init();
  void SetClickBuy(ShopAction::Key action) { _clickBuyAction = std::move(action); }

 private:
  ShopAction::Key _clickBuyAction;
};

// Sells rating boosters, with which the player gets more rating for the arena battle that he has just won. The name
// of the class is misspelt, but templates use it.
class BuyRatigBoosterPopup : public BuyListPopup {
 public:
  COMPONENT(BuyRatigBoosterPopup, BuyListPopup);

  void Init(const Ptr<MainPack>& main, const ShopAction::Click& buy);

 private:
  REQUIRED_FIELD(_reviewText, Ref<LocalizedText>);
};

// Sells a resource in a single offer, for which the caller sets the amount and the price. The game uses this
// popup for the tickets of an event.
class BuyResourcePopup : public BuyPopup {
 public:
  COMPONENT(BuyResourcePopup, BuyPopup);

  void InitForRuby(ResourceType type, uint64_t count, uint64_t price, const ShopAction::Click& buy);

 private:
  // Returns the template that shows the offer for this resource: a single one, in spite of the function's name.
  // Returns an empty template if there is none.
  TemplateOf<BuyResourceSlot> GetPrefabs(ResourceType type) const;

  REQUIRED_FIELD(_container, Ref<SceneObject>);
  FIELD(_slots, List<TemplateOf<BuyResourceSlot>>);
};
