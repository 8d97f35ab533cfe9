// Offers made to this player: when they come up by themselves, and where they can be found.
#pragma once
#include <functional>

#include "game/core/singleton.h"

struct OfferData;

class OfferController : public Singleton<OfferController> {
 public:
  // Those that show themselves once, and those with a time limit; one after another, and then `complete`.
  static void ShowOnceOffers(const std::function<void()>& complete) { complete(); }
  static void ShowScreenOffers(const std::function<void()>& complete) { complete(); }
  static void ShowScreenOffer(int /*id*/) {}
  // The latest three, for the home page.
  static List<Ptr<OfferData>> GetForPage() { return {}; }
  static void Clear() {}
};
