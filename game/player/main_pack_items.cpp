// How awards enter the player's state, and what happens to the items that he owns.
#include "engine/core/log.h"
#include "game/config/app_settings.h"
#include "game/config/files/artifacts_setting_data.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"
#include "game/core/time_units.h"
#include "game/player/main_pack.h"

namespace {
Text RubyPrice(int64_t price) { return price ? "ruby:" + std::to_string(price) : ""; }

void Wear(const Ptr<ItemData>& from, const Ptr<ItemData>& to) {
  if (from) from->is_wearing = false;
  if (to) to->is_wearing = true;
}
}  // namespace

void MainPack::SetAwards(const List<Ptr<AwardItem>>& awards, CategoryType category, ReasonType reason) {
  for (const auto& award : awards)
    if (award) SetAwards(*award, category, reason);
}

void MainPack::SetAwards(AwardItem& award, CategoryType category, ReasonType reason) {
  if (!std::exchange(award.IsHowSubResource, true)) AddAward(award, category, reason);
}

void MainPack::AddAward(AwardItem& award, CategoryType category, ReasonType reason) {
  const auto& global = *GlobalSettingData::Instance();
  switch (award.AwardType) {
    case AwardType::gadget: return AddGadget(award, category, reason);
    case AwardType::equipment: return AddEquipment(award, category, reason);
    case AwardType::jewelry: return AddJewelry(award, category, reason);
    case AwardType::booster: return AddBoosters(award.keyword, static_cast<int64_t>(award.Value()));
    case AwardType::collection_gloves: CompleteCollection(award.keyword); [[fallthrough]];
    case AwardType::gloves: return AddGloves(award, category, reason);
    case AwardType::collection_banner: CompleteCollection(award.keyword); [[fallthrough]];
    case AwardType::banner: return AddBattleBanner(award, category, reason);
    case AwardType::artifact: return AddArtifact(award, category, reason);
    case AwardType::artifact_part: return AddArtifactPieces(award);
    case AwardType::tal_pcs: return AddPieces(award, global.hunt_peaces_for_talent, category, reason);
    case AwardType::legendary_part: return AddPieces(award, global.jewelry_collection_parts_cnt, category, reason);
    case AwardType::common_resource: return AddPieces(award, global.workshop_resources_limit, category, reason);
    case AwardType::premium: return AddPremium(award.Value());
    case AwardType::damage_level:
    case AwardType::health_level: return award.data ? AddHeroLevels(*award.data) : void();
    case AwardType::hunt_pass_common: return AddEventPass(EventPassType::event_pass);
    case AwardType::hunt_pass_premium: return AddEventPass(EventPassType::event_pass_prem);
    case AwardType::path_master: tower_data->path_master = 1; return;
    case AwardType::tower_perk: return SetTowerPerk(award.BonusesType(), award.level);
    case AwardType::skin: AddSkin(award.SkinType()); return SaveIndicatorSettingData::SaveSkin(award.SkinType());
    case AwardType::gold_parts:
    case AwardType::gloves_resource:
      award.AmountBefore = GetResource(award.ResourceType);
      award.LevelBefore = EventGloves()->lvl;
      return AddResource(award.ResourceType, award.Value(), category, reason);
    default:
      if (award.ResourceType != ResourceType::none) AddResource(award.ResourceType, award.Value(), category, reason);
  }
}

// A full bar begins anew with what is left over; what it has come to is an award of its own.
void MainPack::AddPieces(AwardItem& award, int32_t whole, CategoryType category, ReasonType reason) {
  auto type = award.ResourceType;
  award.AmountBefore = GetResource(type);
  AddResource(type, award.Value(), category, reason);
  auto all = GetResource(type), full = static_cast<uint64_t>(std::max(whole, 1));
  if (all >= full) SetResource(type, all % full, CategoryType::none, ReasonType::none);
}

// They belong to the artifact of the event that is on.
void MainPack::AddArtifactPieces(AwardItem& award) {
  auto artifact = EventArtifact();
  if (!artifact) return;
  award.AmountBefore = static_cast<uint64_t>(std::max(artifact->val, 0));
  award.LevelBefore = artifact->lvl = std::max(artifact->lvl, 0);
  artifact->val += static_cast<int32_t>(award.Value());

  while (artifact->lvl < highestArtifactLevel) {
    int needed = GlobalSettingData::Instance()->GetArtifactLimitByLevel(artifact->lvl);
    if (needed <= 0 || artifact->val < needed) break;
    artifact->val -= needed;
    ++artifact->lvl;
  }
}

void MainPack::AddPremium(uint64_t days) {
  if (!premium) premium = make<PremiumData>();
  const auto& global = *GlobalSettingData::Instance();
  if (!premium->HasPremium())
    premium->ruby_amount = std::min<int64_t>(premium->ruby_amount + static_cast<int64_t>(global.premium_instant_ruby),
                                             global.premium_ruby_mine_capacity);
  premium->expire = premium->GetExpTime() + static_cast<int32_t>(days) * secondsOfDay;
  premium->Init();
}

void MainPack::AddHeroLevels(const ItemData& upgrade) {
  profile->damage_level = upgrade.damage_level;
  profile->damage = upgrade.damage;
  profile->damage_upgraded = upgrade.damage_upgraded;
  profile->damage_up_coins = upgrade.damage_up_coins;
  profile->health_level = upgrade.health_level;
  profile->health = upgrade.health;
  profile->health_upgraded = upgrade.health_upgraded;
  profile->health_up_coins = upgrade.health_up_coins;
}

// It lasts as long as the event.
void MainPack::AddEventPass(EventPassType type) {
  auto& event = *current_event;
  event.InitEventPass({std::max(event.PassType(), static_cast<int32_t>(type)), event.GetExpTime()},
                      event.event_pass_prem_gadget);
}

// A new item takes the place of the one with its id, on the hero, too.
void MainPack::AddItem(List<Ptr<ItemData>>& items, const Ptr<ItemData>& item, int64_t price, AwardType kind,
                       CategoryType category, ReasonType reason) {
  if (auto same = FindFirst(items, &ItemData::id, item->id)) {
    item->is_wearing = same->is_wearing;
    std::erase(items, same);
  }
  if (kind == AwardType::gadget || category != CategoryType::none) {
    auto id = nameOf(kind) + "_" + item->keyword + "_" + nameOf(item->RarityType());
    EventController::InventoryAction.report(category, kind, id, reason, item->level,
                                            category == CategoryType::buy ? RubyPrice(price) : "", item->RarityType());
  }
  items.push_back(item);
}

void MainPack::AddGadget(const Ptr<ItemData>& item, int64_t price, CategoryType category, ReasonType reason) {
  if (!item) return logError("AddGadget is null!");
  AddItem(gadgets, item, price, AwardType::gadget, category, reason);
}
void MainPack::AddEquipment(const Ptr<ItemData>& item, int64_t price, CategoryType category, ReasonType reason) {
  if (!item) return logError("AddEquipment is null!");
  AddItem(equipment, item, price, AwardType::equipment, category, reason);
}
// Analytics counts jewelry as equipment.
void MainPack::AddJewelry(const Ptr<ItemData>& item, int64_t price, CategoryType category, ReasonType reason) {
  if (!item) return logError("AddJewelry is null!");
  AddItem(jewelry, item, price, AwardType::equipment, category, reason);
}
void MainPack::AddGadget(const AwardItem& award, CategoryType category, ReasonType reason) {
  AddGadget(award.data, award.RubyPrice, category, reason);
}
void MainPack::AddEquipment(const AwardItem& award, CategoryType category, ReasonType reason) {
  AddEquipment(award.data, award.RubyPrice, category, reason);
}
// A legendary jewel is a piece of its collection: "kraken_ring1".
void MainPack::AddJewelry(AwardItem& award, CategoryType category, ReasonType reason) {
  AddJewelry(award.data, award.RubyPrice, category, reason);
  if (!award.data || award.data->RarityType() != RarityType::legendary) return;
  const auto& global = *GlobalSettingData::Instance();
  auto parts = StringExtensions::ToStrings(award.data->keyword, '_');
  auto name = ListExtensions::GetByIndex(parts, 0), key = ListExtensions::GetByIndex(parts, 1);
  auto entry = FindFirst(global.jewelry_collection_list, &JewelryCollectionData::keyword, name);
  if (!entry || !global.jewelry_collection_keys.has(key) || HasCollectionJewelry(name, key)) return;
  auto known = FindFirst(collection, &Collection::keyword, name);
  if (!IsCollectionDone(*entry)) award.PiecesBefore = known ? known->keys : List<Text>();
  AddCollectionJewelry(name, key);
}

// The next one can be collected now.
void MainPack::CompleteCollection(const Text& keyword) {
  ClearCollection(keyword);
  if (auto found = FindFirst(collection, &Collection::keyword, keyword)) ++found->level;
}

void MainPack::AddGloves(AwardItem& award, CategoryType category, ReasonType reason) {
  auto id = static_cast<int32_t>(award.Value());
  auto pair = GetGloves(id);
  award.level = pair->lvl = std::min(pair->lvl + 1, mostStars);
  if (pair->lvl < 1) return;
  SaveIndicatorSettingData::SaveGlove(id);
  if (auto info = AppSettings::Gloves()->GetById(id))
    EventController::InventoryAction.report(category, AwardType::gloves, "gloves_" + info->keyword, reason, pair->lvl,
                                            RubyPrice(award.RubyPrice), RarityType::none);
}

void MainPack::AddArtifact(const AwardItem& award, CategoryType category, ReasonType reason) {
  auto artifact = GetArtifacts(static_cast<int32_t>(award.Value()));
  artifact->lvl = award.level;
  auto info = AppSettings::Artifacts()->GetById(artifact->id);
  if (category != CategoryType::none && info)
    EventController::InventoryAction.report(category, AwardType::artifact, "artifact_" + info->event_key, reason,
                                            artifact->lvl, "", RarityType::none);
}

void MainPack::AddBattleBanner(const AwardItem& award, CategoryType category, ReasonType reason) {
  auto id = static_cast<int32_t>(award.Value());
  if (auto info = AppSettings::Banners()->GetById(id)) {
    auto banner = GetBannerById(id);
    banner->lvl = award.level;
    if (category != CategoryType::none)
      EventController::InventoryAction.report(category, AwardType::banner, info->name, reason, banner->lvl, "",
                                              RarityType::none);
  }
  SaveIndicatorSettingData::SaveBanner(id);
}

void MainPack::AddSkin(const Text& name) {
  if (HasSkin(name)) return;
  if (!skins.empty()) skins += ',';
  skins += name;
}

void MainPack::AddBoosters(std::string_view keyword, int64_t count) {
  if (auto booster = GetBooster(keyword))
    booster->AddCount(static_cast<int32_t>(std::clamp<int64_t>(count, INT32_MIN, INT32_MAX)));
}

ReasonType MainPack::BoosterReason(BoosterType type) {
  return type >= BoosterType::hammer && type <= BoosterType::rage ? enumOf("booster_" + nameOf(type), ReasonType::none)
                                                                  : ReasonType::none;
}
void MainPack::SetBoosterDiscount(BoosterType type, int32_t used) {
  auto booster = GetBooster(nameOf(type));
  if (booster && used >= 1) booster->SetUseDiscount(used);
}

void MainPack::EquipGadget(std::string_view from, std::string_view to) { Wear(GetGadget(from), GetGadget(to)); }
void MainPack::EquipArmor(std::string_view from, std::string_view to) { Wear(GetEquipment(from), GetEquipment(to)); }
void MainPack::EquipJewelry(std::string_view from, std::string_view to, JewelrySlotType slot) {
  auto off = GetJewelry(from), on = GetJewelry(to);
  Wear(off, on);
  if (off) off->slot.clear();
  if (on) on->slot = nameOf(slot);
}

void MainPack::ClearGadgetNew(std::string_view id) {
  if (auto item = GetGadget(id)) item->is_new = false;
}
void MainPack::ClearEquipmentNew(std::string_view id) {
  if (auto item = GetEquipment(id)) item->is_new = false;
}
void MainPack::ClearJewelryNew(std::string_view id) {
  if (auto item = GetJewelry(id)) item->is_new = false;
}

void MainPack::AddCollectionJewelry(const Text& keyword, const Text& key) {
  auto found = FindFirst(collection, &Collection::keyword, keyword);
  if (!found) {
    collection.push_back(found = make<Collection>());
    found->keyword = keyword;
  }
  found->keys.push_back(key);
}
void MainPack::ClearCollection(std::string_view keyword) {
  if (auto found = FindFirst(collection, &Collection::keyword, keyword)) found->keys.clear();
}
