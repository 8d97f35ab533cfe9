#include "game/events/hunt/hunt_extra_pages.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/progress/quests/quest_popup.h"
#include "game/shop/shop_answers.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/slots/gloves_slot.h"

DESCRIBE_COMPONENT(HuntChestBanner);
DESCRIBE_COMPONENT(HuntShopPage);
DESCRIBE_COMPONENT(HuntQuestPage);
DESCRIBE_COMPONENT(HuntTrophyPage);

void HuntChestBanner::Init(const Ptr<ShopSpecialChest>& entry) {
  ShowChest(entry);

  auto gloves = AppSettings::Gloves()->GetByKeyword(entry->chest_key);
  show(_glovesSlot, gloves != nullptr);
  if (gloves) _glovesSlot->Init(gloves);

  run(ShowLoot());
}

void HuntShopPage::SetClickBuyChest(std::function<void(ChestType, std::function<void()> done)> action) {
  _chestBanner->SetClickBuyButton([action](ChestType type, bool /*isPack*/) { action(type, /*done=*/nullptr); });
}

void HuntQuestPage::Init() { _popup->HideContent(); }
