#include "game/shop/offers/offer_controller.h"

#include "game/config/app_settings.h"
#include "game/config/files/offer_trigger_setting_data.h"
#include "game/config/saves/save_offer_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/content/addressables_utility.h"
#include "game/core/content/load_path.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"
#include "game/net/server_hooks.h"
#include "game/player/main_server_data.h"
#include "game/shop/offers/offer_answers.h"
#include "game/shop/offers/offer_popups.h"
#include "game/ui/popups/popup_manager.h"

namespace {
using Occasion = OfferStatData::PlacementType;

constexpr size_t homePageLimit = 3;
constexpr int highestRaisableLevel = 4;  // an offer can't raise an artifact above the next level

class SkipOfferSendServerData : public Mutation<SkipOfferSendServerData, ReceiveData, SkipOfferPost> {
 public:
  Text Url() const override { return "/main/offer_skip"; }
};

Ptr<OfferData> Find(const OrderedMap<int, Ptr<OfferData>>& offers, int id) {
  return offers.contains(id) ? offers.at(id) : nullptr;
}

bool IsActive(const OfferData& data) {
  bool isEndAhead = MainServerData::Own()->ServerTime() < data.offer->exp_time;
  bool isTimerRunning = data.offer->GetExpTime() > 0;
  return isEndAhead && isTimerRunning && !data.IsBuy();
}

// Returns whether the offer contains an artifact that is useless for the player. The purchase would raise his own
// artifact by one level, which is only possible up to a limit.
bool HasUselessArtifact(const OfferData& data) {
  auto artifact = data.info->GetGoodsData().GetInfo<OfferGoods::ArtifactInfo>(AwardType::artifact);
  if (!artifact) return false;

  auto owned = FindFirst(MainServerData::Own()->artifacts, &ArtifactsData::id, artifact->id);
  return owned && owned->lvl > highestRaisableLevel;
}

// An offer can improve items that the player owns. With the offer, the server sends the present state of these
// items (`prev_items`). This function copies it to the player's state, which may be out of date. Call it only once
// for each offer, because each call counts the items in analytics.
void UpdateOwnItems(const OfferBuffer& buffer) {
  auto& main = *MainServerData::Own();
  constexpr int price = 0;
  for (const auto& item : buffer.prev_items) {
    if (item->AwardType == AwardType::gadget) main.AddGadget(item, price, CategoryType::none, ReasonType::offer);
    if (item->AwardType == AwardType::equipment) main.AddEquipment(item, price, CategoryType::none, ReasonType::offer);
  }
}

// Reports to analytics that the player has seen the offer, and for how long.
void ReportShown(const OfferData& data, const Popup& popup, Occasion placement) {
  ReportedOffer offer{.off_id = data.offer->off_id,
                      .goods = data.info->goods,
                      .goods_mini = data.info->goods_mini,
                      .expire = data.info->expire};
  EventController::OfferAction.report(offer, OfferStatData::ActionType::show, OfferStatData::SourceType::popup,
                                      popup.GetShownSecond(), data.offer->GetExpTime(), placement);
}

// Returns null if the offer has ended.
Ref<OfferScreenPopup> OpenScreenOffer(const Ptr<OfferData>& data) {
  bool hasTimeLeft = data && data->offer->GetExpTime() > 0;
  return hasTimeLeft ? PopupManager::Open<OfferScreenPopup>() : nullptr;
}

// Shows the offer until the popup closes. Then remembers that the player has seen it.
Task<> ShowUntilClosed(Ptr<OfferData> data, Ref<OfferScreenPopup> popup) {
  Keep<OfferScreenPopup> keptPopup(popup.get());  // the report needs the popup after it has closed
  popup->Init(data);
  co_await keptPopup->CloseTask();

  ReportShown(*data, *keptPopup, Occasion::auto_popup);
  const auto& offer = *data->offer;
  AppSettings::OfferSave()->AddOffer(offer.off_id, offer.exp_time, MainServerData::Own()->ServerTime());
}
}  // namespace

void OfferController::Initialization() {
  ServerHooks::RemoveOffers.add(&Instance(), [] { RemoveAll(); });
  ServerHooks::AddOffers.add(&Instance(), [](ReceiveData& answer) {
    Add(answer.offers);
    for (const auto& item : answer.event_offers.Offers) Add(*item);
    SetOffersBuy(answer.offers_buy);
  });
}

void OfferController::Add(const List<Ptr<Offer>>& offers) {
  for (const auto& offer : offers) {
    bool isTriggerOffer = offer && offer->OfferType() == OfferType::trigger;
    if (isTriggerOffer) Instance().AddTriggerOffer(offer);
  }
}

// Stores an offer that the server has sent. There are two kinds: "screen" offers have a timer. "Once" offers have
// none, and open by themselves until the player declines them.
void OfferController::AddTriggerOffer(const Ptr<Offer>& offer) {
  int id = offer->off_id;
  bool isDeclined = offer->IsOnce() && _declined.has(id);
  if (isDeclined) return;

  auto info = AppSettings::Offers()->GetById(id);
  bool canBeShown = info && !info->IsOff();
  if (!canBeShown) {
    // The configuration doesn't contain the offer, or has switched it off. So decline the offer for the player.
    // Otherwise the server would send it again and again.
    if (offer->IsOnce()) run(SkipOffer(offer));
    return;
  }

  auto data = make<OfferData>(offer, info);
  if (offer->IsOnce()) AddOnceOffer(data);
  else AddScreenOffer(data);
}

void OfferController::AddScreenOffer(const Ptr<OfferData>& data) {
  int id = data->offer->off_id;
  data->IsUpdate = _screen.contains(id);
  _screen[id] = data;
}

// Adds an offer of the kind "once". The server sends such an offer again and again until the player declines it.
void OfferController::AddOnceOffer(const Ptr<OfferData>& data) {
  int id = data->offer->off_id;
  bool isNew = GetOnceById(id) == nullptr;
  _once[id] = data;

  bool hasPersonalGoods = data->offer->IsBuffer();  // goods that the server has chosen for this player
  if (!hasPersonalGoods) return;

  data->SetInfoFromBuffer();  // adds these goods to the offer

  // The server also sends the player's own items that the offer would improve. They are needed only once, even if
  // the server repeats the offer.
  if (isNew) UpdateOwnItems(*data->offer->GetBuffer());
}

// Tells the server that the player has declined the offer.
Task<> OfferController::SkipOffer(Ptr<Offer> offer) {
  _declined.push_back(offer->off_id);
  auto form = make<SkipOfferPost>(SkipOfferPost{.off_type = offer->off_type, .off_id = offer->off_id});
  auto answer = co_await SkipOfferSendServerData::Request(form);
  if (answer) std::erase(_declined, offer->off_id);
}

// Adds an offer of the event, or replaces it if the server has sent it before.
void OfferController::AddEventOffer(const EventOffersItem& item) {
  auto data = make<OfferData>(item);
  int id = data->info->id;
  data->IsUpdate = _event.contains(id);
  _event[id] = data;
  RemoveUselessEventOffers();
}

// Removes the event's offers that the player can't buy any more, or that would bring him nothing.
void OfferController::RemoveUselessEventOffers() {
  OffersById usefulOffers;
  for (const auto& [id, offer] : _event) {
    bool isSoldOut = offer->IsBuy();
    if (!isSoldOut && !HasUselessArtifact(*offer)) usefulOffers[id] = offer;
  }
  _event = usefulOffers;
}

// Reads how often the player has bought each event offer. For example, "12:3;15:1" means offer 12 three times.
void OfferController::SetOffersBuy(const Text& text) {
  for (const auto& entry : StringExtensions::ToStrings(text, ';')) {
    auto idAndCount = StringExtensions::ToInts(entry, ':');
    if (idAndCount.empty()) continue;

    auto data = GetEventById(idAndCount[0]);
    if (data) data->BuyCount = ListExtensions::GetByIndex(idAndCount, 1);
  }
}

void OfferController::RemoveAll() {
  Instance()._screen.clear();
  Instance()._once.clear();
}

void OfferController::Clear() {
  RemoveAll();
  Instance()._declined.clear();
}

OfferController::Offers OfferController::GetForShop() {
  Offers offers;
  for (const auto& [id, data] : Instance()._screen) {
    if (IsActive(*data)) offers.insert(offers.begin(), data);
  }
  return offers;
}

OfferController::Offers OfferController::GetForPage() {
  auto offers = GetForShop();
  if (offers.size() > homePageLimit) offers.resize(homePageLimit);
  return offers;
}

OfferController::Offers OfferController::GetForEvent() {
  Offers offers;
  for (const auto& [id, data] : Instance()._event) {
    bool isValid = id > 0;
    if (isValid && !data->IsBuy()) offers.push_back(data);
  }
  return offers;
}

Ptr<OfferData> OfferController::GetScreenById(int id) { return Find(Instance()._screen, id); }
Ptr<OfferData> OfferController::GetOnceById(int id) { return Find(Instance()._once, id); }
Ptr<OfferData> OfferController::GetEventById(int id) { return Find(Instance()._event, id); }

// Returns an offer by its type and id, or null. In spite of the name, the offer needn't belong to an event.
Ptr<OfferData> OfferController::GetEvent(OfferType type, int id) {
  if (type == OfferType::events) return GetEventById(id);
  if (type != OfferType::trigger) return nullptr;

  // An offer of the type `trigger` is in one of two lists. Its id isn't used in the other list.
  auto screenOffer = GetScreenById(id);
  return screenOffer ? screenOffer : GetOnceById(id);
}

// Returns the names of all skins that the offers of the current event contain.
List<Text> OfferController::GetEventSkin() {
  List<Text> skins;
  for (const auto& [id, data] : Instance()._event) {
    for (const auto& goods : data->info->GetGoodsData().infos) {
      auto skinInfo = std::dynamic_pointer_cast<OfferGoods::SkinInfo>(goods);
      if (skinInfo && !skinInfo->Skin.empty()) skins.push_back(skinInfo->Skin);
    }
  }
  return skins;
}

Task<Template> OfferController::GetSkinPrefab(const Text& skin) {
  return AddressablesUtility::DownloadAsync<Template>(LoadPath::OFFER_DIR + skin);
}

Task<Template> OfferController::GetOnceSkinPrefab(const Text& skin) {
  return AddressablesUtility::DownloadAsync<Template>(LoadPath::OFFER_ONCE_DIR + skin);
}

// Shows the offers of the kind "once", one after the other. If the player closes the popup without declining the
// offer, the same offer opens again.
Task<> OfferController::OnceChain(Done complete) {
  // These offers can't be bought: they only tell where the player gets a thing. So an offer stays in this list
  // until he declines it, or until the game loads his state again and the server no longer sends the offer.
  while (!_once.empty()) {
    auto popup = PopupManager::Get<OfferOncePopup>();  // another call of this function may have opened it
    if (!popup) popup = OpenOnceOffer(_once.begin()->second);
    if (!popup) break;

    co_await popup->CloseTask();
    if (PopupManager::IsClosingAll()) co_return;  // the program closes all popups, so the next one must not open
  }
  if (complete) complete();
}

Ref<OfferOncePopup> OfferController::OpenOnceOffer(Ptr<OfferData> data) {
  auto popup = PopupManager::Open<OfferOncePopup>();
  if (!popup) return nullptr;

  popup->Init(data);
  popup->SkipAction = [this, popup, data] {
    _once.erase(data->offer->off_id);
    ReportShown(*data, *popup, Occasion::auto_popup);
    run(SkipOffer(data->offer));
    popup->Close();
  };
  return popup;
}

// Shows the offers of the kind "screen", one after the other. Skips those that the player has seen recently.
Task<> OfferController::ScreenChain(Done complete) {
  auto offers = _screen;  // a copy, because offers may be added or removed while a popup is open
  for (const auto& entry : offers) {
    int id = entry.first;
    bool mayOpenAgain = AppSettings::OfferSave()->IsShow(id);  // false if the player has seen the offer recently
    if (!mayOpenAgain) continue;

    auto data = GetScreenById(id);
    auto popup = OpenScreenOffer(data);
    if (!popup) continue;  // the offer has ended, perhaps while the popup of another one was open

    co_await ShowUntilClosed(data, popup);
    if (PopupManager::IsClosingAll()) co_return;  // the program closes all popups, so the next one must not open
  }
  if (complete) complete();
}

void OfferController::ShowScreenOffer(int id) {
  auto data = GetScreenById(id);
  auto popup = OpenScreenOffer(data);
  if (!popup) return;

  popup->ClickBackButtonAction.set([data, popup] { ReportShown(*data, *popup, Occasion::link_popup); });
  popup->Init(data);
}
