// OfferController keeps the offers that the server has made to this player. Offers arrive with any answer of the
// server, as records of the type Offer. The controller adds the configuration of each offer, and keeps both
// together as OfferData. The home page and the shop list the offers, and some open by themselves in a popup. There
// are three kinds:
//
// - screen: the offer has a timer, and ends when the time is over.
// - once: the offer has no timer. It opens by itself again and again until the player declines it.
// - event: the offer belongs to the current event, and is shown while that runs.
#pragma once
#include <functional>

#include "engine/core/ordered_map.h"
#include "engine/template/template.h"
#include "game/core/singleton.h"
#include "game/shop/offers/offer_data.h"

class OfferOncePopup;

class OfferController : public Singleton<OfferController> {
 public:
  using Offers = List<Ptr<OfferData>>;
  using Done = std::function<void()>;

  // Call this once at the start of the game. From then on, the controller adds all offers that the server sends.
  static void Initialization();
  static void Add(const List<Ptr<Offer>>& offers);
  static void Add(const EventOffersItem& item) { Instance().AddEventOffer(item); }
  static void SetOffersBuy(const Text& text);  // how often the player has bought the event's offers: "12:1;15:2"
  // Removes all offers except those of the event. Runs when "/main" has answered, because the answer contains all
  // present offers again.
  static void RemoveAll();
  // Removes all offers except those of the event, and forgets which offers the player has declined. Call this
  // when the data of the player is deleted.
  static void Clear();

  // Return the offers with a timer that haven't ended, the newest first. GetForPage() returns only as many as the
  // home page can show.
  static Offers GetForPage();
  static Offers GetForShop();
  static Offers GetForEvent();  // the offers of the current event

  // Return an offer of one kind, or null if there is no such offer.
  static Ptr<OfferData> GetScreenById(int id);
  static Ptr<OfferData> GetOnceById(int id);
  static Ptr<OfferData> GetEventById(int id);
  // Returns an offer, or null if there is no such offer. In spite of the function's name, it needn't belong to an
  // event: `type` is `events` for offers of the event, and `trigger` for all others.
  static Ptr<OfferData> GetEvent(OfferType type, int id);
  static List<Text> GetEventSkin();  // the hero's skins that the event's offers contain

  // Download the picture of an offer. They return an empty template if that fails. Here, `skin` isn't a skin of the
  // hero, but the name of the picture (OfferInfo::skin).
  static Task<Template> GetSkinPrefab(const Text& skin);      // for the kinds "screen" and "event"
  static Task<Template> GetOnceSkinPrefab(const Text& skin);  // for the kind "once"

  // Show all offers of the kind "once" or "screen", one after the other. `complete` runs when the player has
  // closed the last one. It doesn't run if the program closes all popups at once.
  static void ShowOnceOffers(const Done& complete) { run(Instance().OnceChain(complete)); }
  static void ShowScreenOffers(const Done& complete) { run(Instance().ScreenChain(complete)); }
  static void ShowScreenOffer(int id);  // shows an offer because the player has tapped it

 private:
  using OffersById = OrderedMap<int, Ptr<OfferData>>;

  void AddTriggerOffer(const Ptr<Offer>& offer);
  void AddOnceOffer(const Ptr<OfferData>& data);
  void AddScreenOffer(const Ptr<OfferData>& data);
  void AddEventOffer(const EventOffersItem& item);
  void RemoveUselessEventOffers();
  Task<> SkipOffer(Ptr<Offer> offer);
  Task<> OnceChain(Done complete);
  Ref<OfferOncePopup> OpenOnceOffer(Ptr<OfferData> data);
  Task<> ScreenChain(Done complete);

  OffersById _screen;
  OffersById _once;
  OffersById _event;
  List<int> _declined;  // offers that the player has declined, until the server has confirmed this
};
