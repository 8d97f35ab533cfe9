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

constexpr size_t mostAtHome = 3;
constexpr int highestOfferedArtifact = 4;

class SkipOfferSendServerData : public Mutation<SkipOfferSendServerData, ReceiveData, SkipOfferPost> {
 public:
  Text Url() const override { return "/main/offer_skip"; }
};

Ptr<OfferData> Find(const OrderedMap<int, Ptr<OfferData>>& known, int id) {
  return known.contains(id) ? known.at(id) : nullptr;
}

bool IsActive(const OfferData& data) {
  return !data.IsBuy() && MainServerData::Own()->ServerTime() < data.offer->exp_time && data.offer->GetExpTime() > 0;
}

bool HasOutgrown(const OfferData& data) {
  auto artifact = data.info->GetGoodsData().GetInfo<OfferGoods::ArtifactInfo>(AwardType::artifact);
  auto owned = artifact ? FindFirst(MainServerData::Own()->artifacts, &ArtifactsData::id, artifact->id) : nullptr;
  return owned && owned->lvl > highestOfferedArtifact;
}

// The player's own items that an offer would improve, as the server has them.
void AddPrevItems(const OfferBuffer& buffer) {
  auto& main = *MainServerData::Own();
  for (const auto& item : buffer.prev_items) {
    if (item->AwardType == AwardType::gadget) main.AddGadget(item, 0, CategoryType::none, ReasonType::offer);
    if (item->AwardType == AwardType::equipment) main.AddEquipment(item, 0, CategoryType::none, ReasonType::offer);
  }
}

void Report(const OfferData& data, const Popup& popup, Occasion placement) {
  ReportedOffer offer{.off_id = data.offer->off_id,
                      .goods = data.info->goods,
                      .goods_mini = data.info->goods_mini,
                      .expire = data.info->expire};
  EventController::OfferAction.report(offer, OfferStatData::ActionType::show, OfferStatData::SourceType::popup,
                                      popup.GetShownSecond(), data.offer->GetExpTime(), placement);
}

Ref<OfferScreenPopup> OpenScreenOffer(const Ptr<OfferData>& data) {
  return data && data->offer->GetExpTime() > 0 ? PopupManager::Open<OfferScreenPopup>() : nullptr;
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
  for (const auto& offer : offers)
    if (offer && offer->OfferType() == OfferType::trigger) Instance().AddTriggerOffer(offer);
}

void OfferController::AddTriggerOffer(const Ptr<Offer>& offer) {
  int id = offer->off_id;
  if (offer->IsOnce() && _declined.has(id)) return;
  auto info = AppSettings::Offers()->GetById(id);
  if (!info || info->IsOff()) {
    if (offer->IsOnce()) run(SkipOffer(offer));
    return;
  }
  auto data = make<OfferData>(offer, info);
  if (!offer->IsOnce()) {
    data->IsUpdate = _screen.contains(id);
    _screen[id] = data;
    return;
  }
  bool isKnown = std::exchange(_once[id], data) != nullptr;
  if (!offer->IsBuffer()) return;
  data->SetInfoFromBuffer();
  if (!isKnown) AddPrevItems(*offer->GetBuffer());
}

Task<> OfferController::SkipOffer(Ptr<Offer> offer) {
  _declined.push_back(offer->off_id);
  auto form = make<SkipOfferPost>(SkipOfferPost{.off_type = offer->off_type, .off_id = offer->off_id});
  if (co_await SkipOfferSendServerData::Request(form)) std::erase(_declined, offer->off_id);
}

void OfferController::AddEventOffer(const EventOffersItem& item) {
  auto data = make<OfferData>(item);
  data->IsUpdate = _event.contains(data->info->id);
  _event[data->info->id] = data;
  for (const auto& [id, offer] : Known(_event))
    if (offer->IsBuy() || HasOutgrown(*offer)) _event.erase(id);
}

void OfferController::SetOffersBuy(const Text& text) {
  for (const auto& piece : StringExtensions::ToStrings(text, ';')) {
    auto numbers = StringExtensions::ToInts(piece, ':');
    if (auto data = numbers.empty() ? nullptr : GetEventById(numbers[0]))
      data->BuyCount = ListExtensions::GetByIndex(numbers, 1);
  }
}

void OfferController::RemoveAll() {
  auto& self = Instance();
  self._screen.clear();
  self._once.clear();
}

void OfferController::Clear() {
  RemoveAll();
  Instance()._declined.clear();
}

OfferController::Offers OfferController::GetForShop() {
  Offers offers;
  for (const auto& [id, data] : Instance()._screen)
    if (IsActive(*data)) offers.insert(offers.begin(), data);
  return offers;
}

OfferController::Offers OfferController::GetForPage() {
  auto offers = GetForShop();
  offers.resize(std::min(offers.size(), mostAtHome));
  return offers;
}

OfferController::Offers OfferController::GetForEvent() {
  Offers offers;
  for (const auto& [id, data] : Instance()._event)
    if (id > 0 && !data->IsBuy()) offers.push_back(data);
  return offers;
}

Ptr<OfferData> OfferController::GetScreenById(int id) { return Find(Instance()._screen, id); }
Ptr<OfferData> OfferController::GetOnceById(int id) { return Find(Instance()._once, id); }
Ptr<OfferData> OfferController::GetEventById(int id) { return Find(Instance()._event, id); }

Ptr<OfferData> OfferController::GetEvent(OfferType type, int id) {
  if (type == OfferType::events) return GetEventById(id);
  if (type != OfferType::trigger) return nullptr;
  auto timed = GetScreenById(id);
  return timed ? timed : GetOnceById(id);
}

List<Text> OfferController::GetEventSkin() {
  List<Text> skins;
  for (const auto& [id, data] : Instance()._event)
    for (const auto& goods : data->info->GetGoodsData().infos)
      if (auto look = std::dynamic_pointer_cast<OfferGoods::SkinInfo>(goods); look && !look->Skin.empty())
        skins.push_back(look->Skin);
  return skins;
}

Task<Template> OfferController::GetSkinPrefab(const Text& skin) {
  return AddressablesUtility::DownloadAsync<Template>(LoadPath::OFFER_DIR + skin);
}

Task<Template> OfferController::GetOnceSkinPrefab(const Text& skin) {
  return AddressablesUtility::DownloadAsync<Template>(LoadPath::OFFER_ONCE_DIR + skin);
}

// Only skipping takes an offer out of the chain: closed in another way it comes up again.
Task<> OfferController::OnceChain(Done complete) {
  while (!_once.empty()) {
    auto data = _once.begin()->second;
    auto shown = PopupManager::Get<OfferOncePopup>();
    auto popup = shown ? shown : PopupManager::Open<OfferOncePopup>();
    if (!popup) break;
    if (!shown) {
      popup->Init(data);
      popup->SkipAction = [this, popup, data] {
        _once.erase(data->offer->off_id);
        Report(*data, *popup, Occasion::auto_popup);
        run(SkipOffer(data->offer));
        popup->Close();
      };
    }
    co_await popup->CloseTask();
    if (PopupManager::IsClosingAll()) co_return;
  }
  if (complete) complete();
}

Task<> OfferController::ScreenChain(Done complete) {
  for (const auto& entry : Known(_screen)) {
    auto data = GetScreenById(entry.first);
    auto popup = AppSettings::OfferSave()->IsShow(entry.first) ? OpenScreenOffer(data) : nullptr;
    if (!popup) continue;
    Keep<OfferScreenPopup> closed(popup.get());
    popup->Init(data);
    co_await closed->CloseTask();
    Report(*data, *closed, Occasion::auto_popup);
    AppSettings::OfferSave()->AddOffer(entry.first, data->offer->exp_time, MainServerData::Own()->ServerTime());
    if (PopupManager::IsClosingAll()) co_return;
  }
  if (complete) complete();
}

void OfferController::ShowScreenOffer(int id) {
  auto data = GetScreenById(id);
  auto popup = OpenScreenOffer(data);
  if (!popup) return;
  popup->ClickBackButtonAction.set([data, shown = popup.get()] { Report(*data, *shown, Occasion::link_popup); });
  popup->Init(data);
}
