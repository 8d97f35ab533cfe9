// The offers that the server has announced in its answers: timed ones, those that come once and stay until they are
// waved away, and an event's. It lists them for the home page and the shop, and lets them come up by themselves.
#pragma once
#include <functional>

#include "engine/core/ordered_map.h"
#include "engine/template/template.h"
#include "game/core/singleton.h"
#include "game/shop/offers/offer_data.h"

class OfferController : public Singleton<OfferController> {
 public:
  using Offers = List<Ptr<OfferData>>;
  using Done = std::function<void()>;

  // From now on every answer's offers arrive here.
  static void Initialization();
  static void Add(const List<Ptr<Offer>>& offers);
  static void Add(const EventOffersItem& item) { Instance().AddEventOffer(item); }
  static void SetOffersBuy(const Text& text);              // "12:1;15:2"
  static void RemoveAll();                                 // but the event's
  static void Clear();

  // The newest first; the home page has room for three.
  static Offers GetForPage();
  static Offers GetForShop();
  static Offers GetForEvent();
  static Ptr<OfferData> GetScreenById(int id);
  static Ptr<OfferData> GetOnceById(int id);
  static Ptr<OfferData> GetEventById(int id);
  static Ptr<OfferData> GetEvent(OfferType type, int id);
  static List<Text> GetEventSkin();                        // the looks that the event offers

  // An offer's picture; none when it can't be had.
  static Task<Template> GetSkinPrefab(const Text& skin);
  static Task<Template> GetOnceSkinPrefab(const Text& skin);

  // One after another, and then `complete`; it is dropped when all popups are closed from outside.
  static void ShowOnceOffers(const Done& complete) { run(Instance().OnceChain(complete)); }
  static void ShowScreenOffers(const Done& complete) { run(Instance().ScreenChain(complete)); }
  static void ShowScreenOffer(int id);

 private:
  using Known = OrderedMap<int, Ptr<OfferData>>;

  void AddTriggerOffer(const Ptr<Offer>& offer);
  void AddEventOffer(const EventOffersItem& item);
  Task<> SkipOffer(Ptr<Offer> offer);
  Task<> OnceChain(Done complete);
  Task<> ScreenChain(Done complete);

  Known _screen, _once, _event;
  List<int> _declined;                     // the server may not know of it yet, and announce them again
};
