#include "game/ui/slots/setter_resource_slot.h"

#include "game/config/files/offer_trigger_setting_data.h"
#include "game/net/receive_data.h"
#include "game/ui/slots/resource_slot.h"

DESCRIBE_COMPONENT(SetterResourceSlot);

// Shows the main goods of an offer, with the amounts that the server has sent. If the server has sent no amount,
// shows the one from the configuration.
void SetterResourceSlot::InitGoodsMini(Ptr<OfferInfo> info, Ptr<Offer> offer) {
  Clear();
  for (const auto& goods : info->goodsMinies) {
    uint64_t offeredCount = offer ? offer->GetResourceCount(goods->ResourceType) : 0;
    uint64_t count = offeredCount != 0 ? offeredCount : goods->Count;

    if (goods->AwardType == AwardType::skin) ResourceSlot::CreateSkin(object(), goods->SkinName);
    else if (goods->AwardType == AwardType::booster) ResourceSlot::Create(object(), goods->BoosterType, count);
    else ResourceSlot::Create(object(), goods->AwardType, count);
  }
}
