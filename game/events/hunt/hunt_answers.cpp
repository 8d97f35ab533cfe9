#include "game/events/hunt/hunt_answers.h"

#include "game/core/string_extensions.h"

DESCRIBE(LootData);
DESCRIBE(BossesLoot);
DESCRIBE(HuntPack);
DESCRIBE(HuntJoinPack);
DESCRIBE(HuntResetPack);
DESCRIBE(HuntBuyBattlePack);
DESCRIBE(HuntBuyTokensPack);
DESCRIBE(HuntClaimTokenPack);
DESCRIBE(HuntBoxOpenPost);
DESCRIBE(HuntBoxOpenPack);
DESCRIBE(HuntBuyTrophyPost);
DESCRIBE(HuntBuyTrophyPack);

void HuntPack::Init() {
  Buffs.clear();
  for (const auto& entry : StringExtensions::ToStrings(my_buffs, ';')) {
    auto parts = StringExtensions::ToStrings(entry, ':');
    AddBuff(ListExtensions::GetEnumByInidex<PlayerBuffType>(parts, 0), ListExtensions::GetIntByInidex(parts, 1));
  }
}
