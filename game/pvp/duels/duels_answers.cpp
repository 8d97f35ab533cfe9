#include "game/pvp/duels/duels_answers.h"

#include "game/config/files/global_setting_data.h"
#include "game/core/find.h"

DESCRIBE(AttackData);
DESCRIBE(DuelsPack);
DESCRIBE(DuelsRivalChangePack);
DESCRIBE(DuelsBuyWeakHdPack);
DESCRIBE(DuelsShopBuyPost);
DESCRIBE(DuelsShopBuyPack);

uint64_t DuelsShopBuyPack::GetCountByType(AwardType type) const {
  switch (type) {
    case AwardType::coins: return coins_add;
    case AwardType::ruby: return ruby_add;
    case AwardType::gadget_tokens: return gadget_tokens_add;
    case AwardType::equipment_tokens: return equipment_tokens_add;
    case AwardType::gadget_tokens_gold: return gadget_tokens_gold_add;
    case AwardType::equipment_tokens_gold: return equipment_tokens_gold_add;
    case AwardType::tickets: return tickets_add;
    case AwardType::clan_tokens: {         // the answer doesn't tell: as configured
      auto goods = FindFirst(GlobalSettingData::Instance()->duels_shop,
                             [](const DuelsShopData& each) { return each.AwardType() == AwardType::clan_tokens; });
      return goods ? goods->Count() : 0;
    }
    default: return 0;
  }
}
