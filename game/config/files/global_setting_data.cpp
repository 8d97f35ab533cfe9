/*
 * Prepares the loaded global settings for use and answers lookups in them. OnLoaded is the
 * preparation step: it drops empty boosters, sorts the rest, and turns texts into colours, awards,
 * gadgets and skin names that are stored next to the raw fields. Until it has run, these derived
 * values are empty. The lookups search the lists anew on each call and fall back to null, 0,
 * `none` or "" when nothing matches.
 */
#include "game/config/files/global_setting_data.h"

#include "game/core/const.h"
#include "game/core/find.h"
#include "game/core/item_data.h"

DESCRIBE(GlobalBattleSetting);
DESCRIBE(GlobalShopSetting);
DESCRIBE(GlobalEventSetting);
DESCRIBE(GlobalSettingData);
// Pairs with the `extern template` in the header, which stops other source files from
// instantiating Instance themselves.
template const Ptr<GlobalSettingData>& SettingData<GlobalSettingData>::Instance();

namespace {
// Takes pointers because an initializer_list would otherwise copy each list. The lists are const,
// but the entries they point to are changed by Init. All lists in one call must have the same
// entry type.
template <class T>
void InitAll(std::initializer_list<const List<Ptr<T>>*> lists) {
  for (const auto* list : lists) {
    for (const auto& entry : *list) {
      if (entry) entry->Init();
    }
  }
}

// The shop shows the boosters in the order in which the player's level opens them.
void SortByLevel(List<Ptr<BoostersConfig>>& boosters) {
  // The comparison dereferences both entries, so the list must not contain null. Boosters with the
  // same level may end up in any order.
  std::sort(boosters.begin(), boosters.end(),
            [](const auto& a, const auto& b) { return a->open_level < b->open_level; });
}

// Reads the pairs of colours for clan emblems. Each text has two colours: "FF5A36/961C25".
List<EmblemColor> ReadEmblemColors(const List<Text>& texts) {
  List<EmblemColor> colors;
  for (const auto& text : texts) {
    auto parts = StringExtensions::ToStrings(text, '/');
    colors.push_back({ListExtensions::GetColorByInidex(parts, 0), ListExtensions::GetColorByInidex(parts, 1)});
  }
  return colors;
}

// Reads a list of awards such as "coins:500". Awards of an unknown type are skipped.
List<Ptr<AwardItem>> ReadKnownAwards(const List<Text>& texts) {
  List<Ptr<AwardItem>> awards;
  for (const auto& text : texts) {
    auto award = AwardOfText(text);
    // AwardOfText returns an object even for an unknown award, so the type is tested here and not
    // the pointer.
    if (award->AwardType != AwardType::none) awards.push_back(award);
  }
  return awards;
}
}  // namespace

Ptr<BoostersConfig> GlobalBattleSetting::GetBooster(std::string_view keyword) const {
  return FindFirst(boosters_config, &BoostersConfig::keyword, keyword);
}

Ptr<BoostersConfig> GlobalBattleSetting::GetBoostersConfigByType(BoosterType type) const {
  return FindFirst(boosters_config, [&](const BoostersConfig& booster) { return booster.BoosterType() == type; });
}

int GlobalBattleSetting::GetArtifactLimitByLevel(int artifactLevel) const {
  // Without this check, `last` would be -1, and std::clamp is undefined when its upper bound is
  // below the lower one.
  if (artefacts_levels_limit.empty()) return 0;
  int last = static_cast<int>(artefacts_levels_limit.size()) - 1;
  // With three entries, level 7 reads index 2 and level -1 reads index 0.
  return artefacts_levels_limit[std::clamp(artifactLevel, 0, last)];
}

int GlobalBattleSetting::GetBannerLimitByLevel(int bannerLevel) const {
  if (banners_levels_limit.empty()) return 0;
  int last = static_cast<int>(banners_levels_limit.size()) - 1;
  // Only the upper end is limited here: with three entries, level 7 reads index 2, but a negative
  // level is passed on unchanged.
  return ListExtensions::GetIntByInidex(banners_levels_limit, std::min(bannerLevel, last));
}

Ptr<ShopChest> GlobalShopSetting::GetChestByType(ChestType type) const {
  return FindFirst(shop_chests_v180, [&](const ShopChest& chest) { return chest.ChestType() == type; });
}

const Text& GlobalEventSetting::ArenaMasterId() const {
  return Const::is_dev ? arena_master_id_dev : arena_master_id_real;
}

ResourceType GlobalEventSetting::ArenaHealtType() const {
  return enumOfNameOrNumber<ResourceType>(ListExtensions::GetByIndex(arena_add_hd_price, 0));
}

Ptr<DuelsTopsAward> GlobalEventSetting::AwardByPlace(int place) const {
  // Both ends belong to the range: an award with `place` "6" and `to` 10 covers 6 and 10, but not
  // 11. An award whose `to` is left at 0 matches no positive place.
  auto isForPlace = [place](const DuelsTopsAward& award) { return award.Place() <= place && place <= award.to; };
  return FindFirst(duels_season_top_awards, isForPlace);
}

DuelEmblemType GlobalEventSetting::GetDuelEmblemByPlace(int place) const {
  auto award = AwardByPlace(place);
  return award ? award->EmblemType() : DuelEmblemType::none;
}

uint64_t GlobalEventSetting::GetDuelTokensByPlace(int place) const {
  auto award = AwardByPlace(place);
  return award ? award->tokens : 0;
}

Ptr<HuntBossWeaking> GlobalEventSetting::GetBossWeakingByKey(std::string_view key) const {
  return FindFirst(hunt_boss_weakings, &HuntBossWeaking::keyword, key);
}

// In the file, some settings are texts, for example awards and colours. Reads these texts once, so that this
// isn't repeated for each use.
void GlobalSettingData::OnLoaded() {
  // Must come before the sorting, which dereferences each entry. The other lists may keep null
  // entries, since InitAll skips them.
  std::erase(boosters_config, nullptr);
  SortByLevel(boosters_config);
  _emblemColors = ReadEmblemColors(clans_emblem_colors);

  InitAll({&hunt_event_passes, &hunt_2_event_passes, &hunt_3_event_passes});
  InitAll({&spin_draw_awards});
  InitAll({&spin_event_offers, &spin_event_offers_mothership, &spin_event_offers_deep_mine, &spin_event_offers_hunt_3,
           &spin_event_offers_zombie, &spin_event_offers_moon, &spin_event_offers_hunt, &spin_event_offers_volcano,
           &spin_event_offers_bandits});
  InitAll({&mothership_event_passes, &deep_mine_event_passes, &zombie_event_passes, &volcano_event_passes,
           &bandits_event_passes});

  _towerBoxesLoot = ReadKnownAwards(tower_boxes_loot);
  InitAll({&tower_path_list});
}

const Text& GlobalSettingData::GetAppVersion() const {
#if defined(__APPLE__)
  // Apple's compilers define __APPLE__ on macOS too, so a desktop build there also gets the iOS
  // version.
  return app_versions.ios;
#elif defined(__ANDROID__)
  return app_versions.android;
#else
  return app_versions.windows;
#endif
}

Text GlobalSettingData::GetLanguageLocale(std::string_view key) const {
  auto language = FindFirst(game_languages, &GameLanguage::keyword, key);
  // The result is a copy, because the fallback "" has no stored text that a reference could point
  // to.
  return language ? language->locale : "";
}

Text GlobalSettingData::GetLanguageKey(std::string_view locale) const {
  auto language = FindFirst(game_languages, &GameLanguage::locale, locale);
  return language ? language->keyword : "";
}
