// How awards enter the player's state, and what happens to the items that he owns.
#include "engine/core/log.h"
#include "game/config/app_settings.h"
#include "game/config/files/artifacts_setting_data.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/find.h"
#include "game/player/main_pack.h"

namespace {
Text RubyPrice(int64_t price) { return price ? "ruby:" + std::to_string(price) : ""; }

void Wear(const Ptr<ItemData>& from, const Ptr<ItemData>& to) {
  if (from) from->is_wearing = false;
  if (to) to->is_wearing = true;
}
}  // namespace

void MainPack::SetAwards(const AwardItem& award, CategoryType category, ReasonType reason) {
  switch (award.AwardType) {
    case AwardType::coins:
    case AwardType::ruby:
    case AwardType::gadget_tokens:
    case AwardType::equipment_tokens:
    case AwardType::gadget_tokens_gold:
    case AwardType::equipment_tokens_gold:
    case AwardType::star:
    case AwardType::common_resource:
    case AwardType::rating_booster:
    case AwardType::hunt_tokens:
    case AwardType::gold_parts:
    case AwardType::hunt_trophy:
    case AwardType::event_tickets:
    case AwardType::gloves_resource:
    case AwardType::tower_keys:
    case AwardType::box_free_open:
    case AwardType::jewelry_tokens:
    case AwardType::free_spins:
    case AwardType::tickets: return AddResource(award.ResourceType, award.Value(), category, reason);
    case AwardType::gadget: return AddGadget(award, category, reason);
    case AwardType::equipment: return AddEquipment(award, category, reason);
    case AwardType::jewelry: return AddJewelry(award, category, reason);
    case AwardType::booster: return AddBoosters(award.keyword, static_cast<int64_t>(award.Value()));
    case AwardType::gloves:
    case AwardType::collection_gloves: return AddGloves(award, category, reason);
    case AwardType::banner:
    case AwardType::collection_banner: return AddBattleBanner(award, category, reason);
    case AwardType::artifact: return AddArtifact(award, category, reason);
    case AwardType::skin: AddSkin(award.SkinType()); return SaveIndicatorSettingData::SaveSkin(award.SkinType());
    default: return;                       // all others reach the player by the next "/main"
  }
}

// A new item takes the place of the one with its id, on the hero, too.
void MainPack::AddItem(List<Ptr<ItemData>>& items, const Ptr<ItemData>& item, int64_t price, AwardType kind, CategoryType category,
                       ReasonType reason) {
  if (auto same = FindFirst(items, &ItemData::id, item->id)) {
    item->is_wearing = same->is_wearing;
    std::erase(items, same);
  }
  if (kind == AwardType::gadget || category != CategoryType::none) {
    auto id = nameOf(kind) + "_" + item->keyword + "_" + nameOf(item->RarityType());
    EventController::InventoryAction.report(category, kind, id, reason, item->level, category == CategoryType::buy ? RubyPrice(price) : "",
                                            item->RarityType());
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
void MainPack::AddJewelry(const AwardItem& award, CategoryType category, ReasonType reason) {
  AddJewelry(award.data, award.RubyPrice, category, reason);
}

void MainPack::AddGloves(const AwardItem& award, CategoryType category, ReasonType reason) {
  auto id = static_cast<int32_t>(award.Value());
  auto pair = GetGloves(id);
  if (++pair->lvl < 1) return;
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
    EventController::InventoryAction.report(category, AwardType::artifact, "artifact_" + info->event_key, reason, artifact->lvl, "",
                                            RarityType::none);
}

void MainPack::AddBattleBanner(const AwardItem& award, CategoryType category, ReasonType reason) {
  auto id = static_cast<int32_t>(award.Value());
  if (auto info = AppSettings::Banners()->GetById(id)) {
    auto banner = GetBannerById(id);
    banner->lvl = award.level;
    if (category != CategoryType::none)
      EventController::InventoryAction.report(category, AwardType::banner, info->name, reason, banner->lvl, "", RarityType::none);
  }
  SaveIndicatorSettingData::SaveBanner(id);
}

void MainPack::AddSkin(const Text& name) {
  if (HasSkin(name)) return;
  if (!skins.empty()) skins += ',';
  skins += name;
}

void MainPack::AddBoosters(std::string_view keyword, int64_t count) {
  if (auto booster = GetBooster(keyword)) booster->AddCount(static_cast<int32_t>(std::clamp<int64_t>(count, INT32_MIN, INT32_MAX)));
}

ReasonType MainPack::BoosterReason(BoosterType type) {
  return type >= BoosterType::hammer && type <= BoosterType::rage ? enumOf("booster_" + nameOf(type), ReasonType::none) : ReasonType::none;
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
