#include "server/hero/bonuses.h"

#include "game/config/files/banners_setting_data.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/files/perks_limit_setting_data.h"
#include "game/config/files/talents_setting_data.h"
#include "game/player/clan.h"
#include "game/player/jewelry_slot.h"
#include "game/player/main_pack.h"
#include "server/config.h"

namespace {
// Returns a copy of a settings file as a pointer, because BonusPlayer needs pointers.
template <class T>
Ptr<T> copyOfConfig() {
  return make<T>(config<T>());
}

// Returns the settings from which BonusPlayer calculates bonuses.
const BonusRules& serverRules() {
  static const BonusRules rules{.global = copyOfConfig<GlobalSettingData>(),
                                .talents = copyOfConfig<TalentsSettingData>(),
                                .gloves = copyOfConfig<GlovesSettingData>(),
                                .banners = copyOfConfig<BannersSettingData>(),
                                .forts = copyOfConfig<ClanFortSettingData>(),
                                .limits = copyOfConfig<PerksLimitSettingData>()};
  return rules;
}

// Writes the additional damage of each worn jewel to the hero's profile. The level of the jewel's slot decides how
// much this is.
void setJewelDamage(MainPack& hero, const GlobalSettingData& global) {
  for (const auto& jewel : hero.jewelry) {
    if (!jewel->is_wearing) continue;

    auto slot = jewel->JewelrySlotType();
    int level = hero.profile->GetLevelUpgradeJewelry(slot);
    auto damage = JewelrySlotDamage(*jewel, level, global.jewelry_slot_upgrade_damage_prcnt_from_level);
    hero.profile->SetDamageUpgradeJewelry(slot, damage);
  }
}

// Returns a copy of the clan that BonusPlayer can ask for the levels of the rooms. The saved clan has them only as
// text. The copy contains nothing else, and no rooms if there is no clan.
Ptr<Clan> clanWithRooms(const Ptr<Clan>& clan) {
  auto copy = make<Clan>();
  if (!clan) return copy;

  for (const auto& room : StringExtensions::ToStrings(clan->rooms, ',')) copy->AddRoom(room);
  return copy;
}

// Returns a copy of the hero with all the data from which BonusPlayer calculates his bonuses. A part of this data
// is neither saved nor sent: the talents as a list, the rooms of the clan, and the additional damage of worn
// jewels.
MainPack initialisedCopy(const MainPack& hero, const GlobalSettingData& global) {
  MainPack copy;
  copy.gadgets = hero.gadgets;
  copy.equipment = hero.equipment;
  copy.jewelry = hero.jewelry;
  copy.gloves = hero.gloves;
  copy.banners = hero.banners;
  copy.tower_data = hero.tower_data;
  copy.tower_perks = hero.tower_perks;

  copy.TalentData = TalentData(hero.tal_data);
  copy.clan = clanWithRooms(hero.clan);
  copy.profile = make<Profile>(*hero.profile);
  setJewelDamage(copy, global);  // writes to the profile, so the copy has a profile of its own
  return copy;
}
}  // namespace

BonusPlayer bonusesOf(const MainPack& hero) {
  const auto& rules = serverRules();
  BonusPlayer bonuses;
  bonuses.Init(initialisedCopy(hero, *rules.global), rules);
  return bonuses;
}
