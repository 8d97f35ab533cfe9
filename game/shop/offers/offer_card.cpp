#include "game/shop/offers/offer_card.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"
#include "game/config/files/offer_trigger_setting_data.h"
#include "game/config/text/localized_text.h"
#include "game/core/call.h"
#include "game/shop/offers/offer_controller.h"
#include "game/shop/offers/offer_pads.h"
#include "game/shop/offers/offer_skin.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(OfferOverlay);
DESCRIBE_COMPONENT(OfferSingleTemplate);

namespace {
constexpr float frameHeight = 4;  // the card is higher than its picture by this much, because it has a frame
}

// Shows the title and the badge of the offer, and how much time is left. There is no timer for offers of an event,
// whose `HasTime` is false, and for offers of the kind "once".
void OfferOverlay::Init(const OfferData& data) {
  SetName(data);
  const auto& goods = data.info->GetGoodsData();
  _profitPad->SetProfit(goods.Profit);
  _profitPad->Show(goods.BonusType);

  bool hasTimer = data.offer->HasTime && !data.offer->IsOnce();
  show(_timerItem, hasTimer);
  if (_timerItem && hasTimer) StartTimer(data.offer->GetExpTime());
}

// Starts the timer of the offer. When the time is over, the overlay removes itself, and EndAction removes the rest
// of the offer.
void OfferOverlay::StartTimer(int secondsLeft) {
  _timerItem->SetEndTimeAction([this] {
    DeInit();
    if (EndAction) EndAction();
  });
  _timerItem->Init(secondsLeft);
}

// Sets the title. Some titles contain a number, for example how many levels the player gets.
void OfferOverlay::SetName(const OfferData& data) {
  _offerName->Init(data.info->keyword, /*isUppercase=*/true);

  for (const auto& goods : data.info->GetGoodsData().infos) {
    auto empower = std::dynamic_pointer_cast<OfferGoods::EmpowerInfo>(goods);
    if (empower) return _offerName->SetValue(empower->Percent);

    auto upgrade = std::dynamic_pointer_cast<OfferGoods::UpgradeInfo>(goods);
    if (upgrade) return _offerName->SetValue(upgrade->LevelCount);
  }
}

Ref<OfferSingleTemplate> OfferSingleTemplate::Create(const Ref<SceneObject>& parent) {
  TemplateOf<OfferSingleTemplate> prefab(GameSetting::Offers().offerSingleTemplate.path());
  return prefab.instantiate(parent);
}

// Shows the title and the timer at once, and the picture of the offer when it has been downloaded. If the download
// fails, removes the card and returns false.
Task<bool> OfferSingleTemplate::InitTask(Ptr<OfferData> data) {
  Id = data->info->id;
  _offerType = data->offer->off_type;
  _offerOverlay->EndAction = [this] { DeInit(); };
  _offerOverlay->Init(*data);

  show(_loadingOfferSkin, true);
  auto picture = co_await OfferController::GetSkinPrefab(data->info->skin);
  if (!isAlive()) co_return false;

  bool hasDownloadFailed = !picture;
  if (hasDownloadFailed) {
    DeInit();
    co_return false;
  }

  ShowPicture(picture, data);
  show(_loadingOfferSkin, false);
  co_return true;
}

// Shows the picture of the offer, and makes the card as high as the picture.
void OfferSingleTemplate::ShowPicture(const Template& picture, const Ptr<OfferData>& data) {
  SetHeight(picture.model()->size().y);
  offerSkin = picture.instantiate(_offerContainer)->get<OfferSkin>();
  if (offerSkin) offerSkin->Init(data);
}

void OfferSingleTemplate::Update(const Ptr<OfferData>& data) {
  _offerOverlay->Init(*data);
  if (offerSkin) offerSkin->UpdateData(data);
}

void OfferSingleTemplate::DeInit() {
  if (!isAlive()) return;
  object().destroy();
  CallIfSet(DeleteAction);
}

void OfferSingleTemplate::SetHeight(float height) {
  float width = object().size().x;
  object().setSize({width, height + frameHeight});
}

bool OfferSingleTemplate::Shows(const OfferData& data) const {
  return Id == data.offer->off_id && _offerType == data.offer->off_type;
}
