#include "game/awards/award_controler.h"

#include "game/awards/chest_preview.h"
#include "game/awards/screen_resource_popup.h"
#include "game/core/call.h"
#include "game/core/const.h"
#include "game/net/server_hooks.h"
#include "game/player/main_server_data.h"
#include "game/shop/chests/chest_popups.h"
#include "game/shop/offers/offer_controller.h"
#include "game/ui/slots/slot_hooks.h"

namespace {
// Calls `step`, and returns whether it has succeeded. An exception is only logged, so that
// the other awards are still shown.
bool Try(const AwardItem& award, const std::function<void()>& step) {
  try {
    step();
    return true;
  } catch (...) {
    logException(std::current_exception(), "award " + award.type_);
    return false;
  }
}

// Some awards change values that only the server knows, such as the price of the next upgrade. Returns true for
// these awards, so that the player's state is loaded again afterwards.
bool NeedsReload(AwardType type) {
  switch (type) {
    case AwardType::mainbase_mine_upg:
    case AwardType::mainbase_capacity_upg:
    case AwardType::premium:
    case AwardType::star:
    case AwardType::stars: return true;
    default: return false;
  }
}

// Returns false if the award can't be shown. Then `nextAction` is never called.
bool OpenScreen(const Ptr<AwardItem>& item, const AwardControler::Done& nextAction) {
  auto screen = AwardScreen::Open(item->AwardType);
  if (!screen) screen = PopupManager::Open<ScreenResourcePopup>();     // the award's own template is missing
  if (!screen) return false;

  bool isFilled = Try(*item, [&] { screen->Init(item, nextAction); });
  if (!isFilled) screen->Close();
  return isFilled;
}
}  // namespace

void AwardControler::Initialization() { slotHooks.ShowInfoChest = ShowInfoChest; }

// Gives all awards to the player at once, before the first screen opens.
AwardControler::Queue::Queue(Awards list, CategoryType category, ReasonType reason) : awards(std::move(list)) {
  if (!awards) return;

  for (const auto& award : *awards) {
    if (!award) continue;

    // If the award is 50 coins, the counter shows 50 coins less than the player has,
    // until the award's screen opens.
    auto amount = static_cast<int64_t>(award->Value());
    hiddenAmounts[award] = make<CounterOffset>(award->ResourceType, -amount);

    if (NeedsReload(award->AwardType) && !reloadAtEnd) reloadAtEnd.emplace([] { ServerHooks::StateIsOld(); });

    Try(*award, [&] { MainServerData::Own()->SetAwards(*award, category, reason); });
  }
}

void AwardControler::Show(Awards awards, CategoryType category, ReasonType reason, Done completeAction) {
  auto queue = make<Queue>(std::move(awards), category, reason);
  ShowRest(queue, completeAction);
}

// Shows the next award. When the player closes its screen, this function is called
// again for the rest of the queue.
void AwardControler::ShowRest(const Ptr<Queue>& queue, const Done& completeAction) {
  while (queue->awards && !queue->awards->empty()) {
    auto award = queue->awards->front();
    queue->awards->erase(queue->awards->begin());
    queue->hiddenAmounts.erase(award);
    if (!award) continue;

    auto showNext = [queue, completeAction] { ShowRest(queue, completeAction); };
    bool isShown = ShowAward(award, showNext);
    if (isShown) return;
  }

  queue->reloadAtEnd.reset();      // loads the player's state again, if an award needs that
  OfferController::ShowOnceOffers([completeAction] { CallIfSet(completeAction); });
}

bool AwardControler::ShowAward(const Ptr<AwardItem>& item, const Done& nextAction) {
  if (!AwardScreen::HasScreen(item->AwardType)) {
    if (Const::is_dev) logInfo("not found award " + item->type_);
    return false;
  }
  return OpenScreen(item, nextAction);
}

Task<> AwardControler::ShowOne(Ptr<AwardItem> item) {
  return untilCalled([&](auto done) {
    bool isShown = ShowAward(item, done);
    if (!isShown) done();
  });
}

void AwardControler::ShowInfoChest(ChestType type) { run(AskForPreview(type)); }

Task<> AwardControler::AskForPreview(ChestType type) {
  auto answer = co_await ChestPreviewSendServerdata::Request(make<ChestPreviewPost>(nameOf(type)));
  if (!answer) co_return;

  auto popup = PopupManager::Open<ChestInfoPopup>();
  if (popup) popup->Init(type, answer);
}

Task<> TakeAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason) {
  return untilCalled([&](auto done) {
    auto list = make<List<Ptr<AwardItem>>>(std::move(awards));
    AwardControler::Show(list, category, reason, done);
  });
}

Task<> TakeAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason, Task<> first) {
  // Creating the queue adds the awards to the player's state. So this comes first, and
  // only the screens wait for `first`.
  auto list = make<List<Ptr<AwardItem>>>(std::move(awards));
  auto queue = make<AwardControler::Queue>(list, category, reason);

  co_await first;
  co_await untilCalled([&](auto done) { AwardControler::ShowRest(queue, done); });
}

Task<> ShowResource(AwardType type, uint64_t count) {
  return AwardControler::ShowOne(make<AwardItem>(type, /*keyword=*/"", count));
}
Task<> ShowResource(ResourceType type, uint64_t count) {
  return AwardControler::ShowOne(make<AwardItem>(type, /*keyword=*/"", count));
}
Task<> ShowBooster(BoosterType type, uint64_t count) {
  return AwardControler::ShowOne(make<AwardItem>(AwardType::booster, nameOf(type), count));
}
