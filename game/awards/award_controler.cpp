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
// Calls `step`. If it throws an exception, only this award is affected, and the others are still shown.
// Returns whether all went well.
bool Try(const AwardItem& award, const std::function<void()>& step) {
  try {
    step();
    return true;
  } catch (...) {
    logException(std::current_exception(), "award " + award.type_);
    return false;
  }
}

// Returns true for awards that have effects which only the server knows: the price of the next upgrade, a new rank,
// or what premium includes. After them, the player's state has to be loaded again.
bool HasFurtherEffects(AwardType type) {
  switch (type) {
    case AwardType::mainbase_mine_upg:
    case AwardType::mainbase_capacity_upg:
    case AwardType::premium:
    case AwardType::star:
    case AwardType::stars: return true;
    default: return false;
  }
}

bool OpenScreen(const Ptr<AwardItem>& item, const AwardControler::Done& nextAction) {
  auto screen = AwardScreen::Open(item->AwardType);
  if (!screen) screen = PopupManager::Open<ScreenResourcePopup>();     // if the template of the other one is missing
  if (!screen) return false;

  bool isFilled = Try(*item, [&] { screen->Init(item, nextAction); });
  if (!isFilled) screen->Close();
  return isFilled;
}
}  // namespace

void AwardControler::Initialization() { slotHooks.ShowInfoChest = ShowInfoChest; }

AwardControler::Queue::Queue(Awards list, CategoryType category, ReasonType reason) : awards(std::move(list)) {
  if (!awards) return;

  for (const auto& award : *awards) {
    if (!award) continue;

    auto amount = static_cast<int64_t>(award->Value());
    unseen[award] = make<CounterOffset>(award->ResourceType, -amount);
    if (HasFurtherEffects(award->AwardType) && !refresh) refresh.emplace([] { ServerHooks::StateIsOld(); });

    Try(*award, [&] { MainServerData::Own()->SetAwards(*award, category, reason); });
  }
}

void AwardControler::Show(Awards awards, CategoryType category, ReasonType reason, Done completeAction) {
  auto queue = make<Queue>(std::move(awards), category, reason);
  ShowRest(queue, completeAction);
}

void AwardControler::ShowRest(const Ptr<Queue>& queue, const Done& completeAction) {
  while (queue->awards && !queue->awards->empty()) {
    auto award = queue->awards->front();
    queue->awards->erase(queue->awards->begin());
    queue->unseen.erase(award);
    if (!award) continue;

    auto showNext = [queue, completeAction] { ShowRest(queue, completeAction); };
    bool isShown = ShowAward(award, showNext);
    if (isShown) return;
  }

  queue->refresh.reset();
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
  // Creating the queue adds the awards to the player's state. This must not wait for `first`.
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
