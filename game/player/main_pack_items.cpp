// The functions of MainPack that add awards and change what the hero wears.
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
using NewItems = SaveIndicatorSettingData;  // stores which items the player hasn't looked at yet

// Returns the price of an item as analytics expects it: "ruby:250", or an empty text for a free item.
Text RubyPrice(int64_t price) {
  if (price == 0) return "";
  return "ruby:" + std::to_string(price);
}

// Raises the level of an artifact as far as the player's pieces suffice. Each level costs a number of pieces.
void PayForLevels(ArtifactsData& artifact) {
  while (artifact.lvl < highestArtifactLevel) {
    int price = GlobalSettingData::Instance()->GetArtifactLimitByLevel(artifact.lvl);
    if (price <= 0 || artifact.val < price) return;

    artifact.val -= price;
    ++artifact.lvl;
  }
}

// Returns how many pieces make a full set, for example how many talent pieces make a talent point.
uint64_t SizeOfSet(AwardType pieces) {
  const auto& global = *GlobalSettingData::Instance();
  int32_t size = 0;
  switch (pieces) {
    case AwardType::tal_pcs: size = global.hunt_peaces_for_talent; break;
    case AwardType::legendary_part: size = global.jewelry_collection_parts_cnt; break;
    case AwardType::common_resource: size = global.workshop_resources_limit; break;
    default: break;
  }
  return static_cast<uint64_t>(std::max(size, 1));  // a wrong configuration may say 0
}

// Adds the rubies that the player gets in the ruby mine when premium begins.
void FillRubyMine(PremiumData& premium) {
  const auto& global = *GlobalSettingData::Instance();
  int64_t rubies = premium.ruby_amount + static_cast<int64_t>(global.premium_instant_ruby);
  premium.ruby_amount = std::min<int64_t>(rubies, global.premium_ruby_mine_capacity);
}

// Makes the hero take off the item `from` and put on the item `to`. Each may be null.
void ChangeWorn(const Ptr<ItemData>& from, const Ptr<ItemData>& to) {
  if (from) from->is_wearing = false;
  if (to) to->is_wearing = true;
}
}  // namespace

void MainPack::SetAwards(const List<Ptr<AwardItem>>& awards, CategoryType category, ReasonType reason) {
  for (const auto& award : awards)
    if (award) SetAwards(*award, category, reason);
}

void MainPack::SetAwards(AwardItem& award, CategoryType category, ReasonType reason) {
  bool isAlreadyAdded = award.IsHowSubResource;
  if (isAlreadyAdded) return;

  award.IsHowSubResource = true;
  AddAward(award, category, reason);
}

// Adds an award to the player's state, depending on its type.
void MainPack::AddAward(AwardItem& award, CategoryType category, ReasonType reason) {
  bool isForFullCollection =
      award.AwardType == AwardType::collection_gloves || award.AwardType == AwardType::collection_banner;
  if (isForFullCollection) RestartCollection(award.keyword);  // the player can collect its pieces again

  switch (award.AwardType) {
    case AwardType::gadget: return AddGadget(award, category, reason);
    case AwardType::equipment: return AddEquipment(award, category, reason);
    case AwardType::jewelry: return AddJewelry(award, category, reason);
    case AwardType::booster: return AddBoosters(award.keyword, static_cast<int64_t>(award.Value()));

    case AwardType::gloves:
    case AwardType::collection_gloves: return AddGloves(award, category, reason);
    case AwardType::banner:
    case AwardType::collection_banner: return AddBattleBanner(award, category, reason);
    case AwardType::artifact: return AddArtifact(award, category, reason);

    case AwardType::tal_pcs:
    case AwardType::legendary_part:
    case AwardType::common_resource: return AddPieces(award, category, reason);
    case AwardType::gold_parts:
    case AwardType::gloves_resource: return AddEventPieces(award, category, reason);
    case AwardType::artifact_part: return AddArtifactPieces(award);

    case AwardType::premium: return AddPremium(award.Value());
    case AwardType::damage_level:
    case AwardType::health_level:
      if (award.data) AddHeroLevels(*award.data);
      return;
    case AwardType::hunt_pass_common: return AddEventPass(EventPassType::event_pass);
    case AwardType::hunt_pass_premium: return AddEventPass(EventPassType::event_pass_prem);
    case AwardType::path_master: tower_data->path_master = 1; return;  // opens the master row of the tower path
    case AwardType::tower_perk: return SetTowerPerk(award.BonusesType(), award.level);
    case AwardType::skin: AddSkin(award.SkinType()); return NewItems::SaveSkin(award.SkinType());

    default:
      if (award.ResourceType != ResourceType::none) AddResource(award.ResourceType, award.Value(), category, reason);
  }
}

// Adds pieces that are collected in sets. Example: 4 talent pieces make a talent point. If the player has 3 of them
// and gets 2, the set is full, and one piece remains.
void MainPack::AddPieces(AwardItem& award, CategoryType category, ReasonType reason) {
  auto type = award.ResourceType;
  award.AmountBefore = GetResource(type);
  AddResource(type, award.Value(), category, reason);

  // The server sends the award for a full set separately. So only the pieces of full sets are removed here.
  uint64_t pieces = GetResource(type);
  uint64_t fullSet = SizeOfSet(award.AwardType);
  if (pieces >= fullSet) SetResource(type, pieces % fullSet, CategoryType::none, ReasonType::none);
}

// Adds pieces for the gloves of the current event. Also stores the old number of pieces and stars in the award,
// because the award screen shows the progress from there.
void MainPack::AddEventPieces(AwardItem& award, CategoryType category, ReasonType reason) {
  award.AmountBefore = GetResource(award.ResourceType);
  award.LevelBefore = EventGloves()->lvl;
  AddResource(award.ResourceType, award.Value(), category, reason);
}

// Adds pieces of the current event's artifact, which can raise its level.
void MainPack::AddArtifactPieces(AwardItem& award) {
  auto artifact = EventArtifact();
  if (!artifact) return;

  artifact->lvl = std::max(artifact->lvl, 0);
  award.LevelBefore = artifact->lvl;
  award.AmountBefore = static_cast<uint64_t>(std::max(artifact->val, 0));
  artifact->val += static_cast<int32_t>(award.Value());
  PayForLevels(*artifact);
}

// Extends the player's premium time. A player who has no premium at the moment also gets some rubies in the ruby
// mine.
void MainPack::AddPremium(uint64_t days) {
  if (!premium) premium = make<PremiumData>();

  if (!premium->HasPremium()) FillRubyMine(*premium);

  int32_t secondsLeft = std::max(premium->GetExpTime(), 0);  // GetExpTime is negative if premium has ended
  premium->expire = secondsLeft + static_cast<int32_t>(days) * secondsOfDay;
  premium->Init();  // starts the countdown again, with the new time
}

// Copies the hero's new damage and health from an award that upgrades them.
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

// Gives the player an event pass, which lasts until the event ends. If he already has a premium pass, he keeps that
// one.
void MainPack::AddEventPass(EventPassType type) {
  auto& event = *current_event;
  int32_t bestPass = std::max(event.PassType(), static_cast<int32_t>(type));
  event.InitEventPass({bestPass, event.GetExpTime()}, event.event_pass_prem_gadget);
}

// Adds an item to one of the player's lists and reports it to analytics. If the list has an item with the same
// id, the new item replaces it, and the hero wears the new item if the old one was worn.
void MainPack::AddItem(List<Ptr<ItemData>>& items, const Ptr<ItemData>& item, int64_t price, AwardType kind,
                       CategoryType category, ReasonType reason) {
  auto replaced = FindFirst(items, &ItemData::id, item->id);
  if (replaced) {
    item->is_wearing = replaced->is_wearing;
    std::erase(items, replaced);
  }

  // Analytics counts all gadgets. It counts other items only if the category says how the player has got them.
  bool isReported = kind == AwardType::gadget || category != CategoryType::none;
  if (isReported) ReportItem(*item, price, kind, category, reason);

  items.push_back(item);
}

// Tells analytics that the player has got an item, for example "gadget_coil_rare".
void MainPack::ReportItem(const ItemData& item, int64_t price, AwardType kind, CategoryType category,
                          ReasonType reason) {
  Text id = nameOf(kind) + "_" + item.keyword + "_" + nameOf(item.RarityType());
  Text paid = category == CategoryType::buy ? RubyPrice(price) : "";
  EventController::InventoryAction.report(category, kind, id, reason, item.level, paid, item.RarityType());
}

void MainPack::AddGadget(const Ptr<ItemData>& item, int64_t price, CategoryType category, ReasonType reason) {
  if (!item) return logError("AddGadget is null!");
  AddItem(gadgets, item, price, AwardType::gadget, category, reason);
}

void MainPack::AddEquipment(const Ptr<ItemData>& item, int64_t price, CategoryType category, ReasonType reason) {
  if (!item) return logError("AddEquipment is null!");
  AddItem(equipment, item, price, AwardType::equipment, category, reason);
}

void MainPack::AddJewelry(const Ptr<ItemData>& item, int64_t price, CategoryType category, ReasonType reason) {
  if (!item) return logError("AddJewelry is null!");
  AddItem(jewelry, item, price, AwardType::equipment, category, reason);  // analytics counts jewelry as equipment
}

void MainPack::AddGadget(const AwardItem& award, CategoryType category, ReasonType reason) {
  AddGadget(award.data, award.RubyPrice, category, reason);
}

void MainPack::AddEquipment(const AwardItem& award, CategoryType category, ReasonType reason) {
  AddEquipment(award.data, award.RubyPrice, category, reason);
}

void MainPack::AddJewelry(AwardItem& award, CategoryType category, ReasonType reason) {
  AddJewelry(award.data, award.RubyPrice, category, reason);

  bool isLegendary = award.data && award.data->RarityType() == RarityType::legendary;
  if (isLegendary) AddPieceToCollection(award);
}

// Marks a legendary jewel as found in its collection. The jewel's keyword names the collection and the piece:
// "kraken_ring1" is the piece "ring1" of the collection "kraken".
void MainPack::AddPieceToCollection(AwardItem& award) {
  auto parts = StringExtensions::ToStrings(award.data->keyword, '_');
  Text name = ListExtensions::GetByIndex(parts, 0);
  Text piece = ListExtensions::GetByIndex(parts, 1);

  const auto& global = *GlobalSettingData::Instance();
  auto info = FindFirst(global.jewelry_collection_list, &JewelryCollectionData::keyword, name);
  bool isKnownPiece = info && global.jewelry_collection_keys.has(piece);
  if (!isKnownPiece) return;
  if (HasCollectionJewelry(name, piece)) return;

  // With PiecesBefore, the award screen also shows the collection. That is only of interest while the player can
  // still win something with it.
  bool canWinPrize = !IsCollectionDone(*info);
  if (canWinPrize) award.PiecesBefore = FoundPieces(name);

  AddCollectionJewelry(name, piece);
}

// Returns the pieces of a jewelry collection that the player has.
List<Text> MainPack::FoundPieces(const Text& collectionName) const {
  auto found = FindFirst(collection, &Collection::keyword, collectionName);
  return found ? found->keys : List<Text>();
}

// Removes the pieces of a complete collection, whose reward the player has just received. So he can collect them
// again.
void MainPack::RestartCollection(const Text& keyword) {
  ClearCollection(keyword);

  auto found = FindFirst(collection, &Collection::keyword, keyword);
  if (found) ++found->level;
}

// Gives the player a pair of gloves with one star. If the player has the pair already, it gets one more star.
void MainPack::AddGloves(AwardItem& award, CategoryType category, ReasonType reason) {
  auto glovesId = static_cast<int32_t>(award.Value());  // for gloves, the award's value isn't an amount
  auto pair = GetGloves(glovesId);  // has no stars if the player doesn't own the pair yet
  int32_t stars = std::min(pair->lvl + 1, mostStars);
  pair->lvl = stars;
  award.level = stars;

  // Gloves that the player gets have at least one star now, unless the server has sent a wrong number before, such
  // as -1.
  if (stars < 1) return;

  NewItems::SaveGlove(glovesId);
  auto info = AppSettings::Gloves()->GetById(glovesId);
  if (!info) return;
  EventController::InventoryAction.report(category, AwardType::gloves, "gloves_" + info->keyword, reason, stars,
                                          RubyPrice(award.RubyPrice), RarityType::none);
}

// Sets the level of an artifact that the player has won, and reports it to analytics.
void MainPack::AddArtifact(const AwardItem& award, CategoryType category, ReasonType reason) {
  auto artifact = GetArtifacts(static_cast<int32_t>(award.Value()));
  artifact->lvl = award.level;

  auto info = AppSettings::Artifacts()->GetById(artifact->id);
  if (!info || category == CategoryType::none) return;
  EventController::InventoryAction.report(category, AwardType::artifact, "artifact_" + info->event_key, reason,
                                          artifact->lvl, /*price=*/"", RarityType::none);
}

// Gives the player a banner that he has won, and marks it as new. A banner that the client's configuration doesn't
// contain yet is only marked.
void MainPack::AddBattleBanner(const AwardItem& award, CategoryType category, ReasonType reason) {
  auto bannerId = static_cast<int32_t>(award.Value());
  auto info = AppSettings::Banners()->GetById(bannerId);
  if (info) SetBannerLevel(*info, award.level, category, reason);

  NewItems::SaveBanner(bannerId);
}

// Sets the level of a banner that the player has won, and reports it to analytics.
void MainPack::SetBannerLevel(const BannerItem& info, int32_t level, CategoryType category, ReasonType reason) {
  GetBannerById(info.id)->lvl = level;  // adds the banner if the player doesn't have it yet

  if (category == CategoryType::none) return;
  EventController::InventoryAction.report(category, AwardType::banner, info.name, reason, level,
                                          /*price=*/"", RarityType::none);
}

void MainPack::AddSkin(const Text& name) {
  if (HasSkin(name)) return;

  if (!skins.empty()) skins += ',';
  skins += name;
}

void MainPack::AddBoosters(std::string_view keyword, int64_t count) {
  auto booster = GetBooster(keyword);
  if (!booster) return;

  booster->AddCount(static_cast<int32_t>(std::clamp<int64_t>(count, INT32_MIN, INT32_MAX)));
}

// Returns the ReasonType for a booster, for example `booster_hammer` for BoosterType::hammer. Returns `none` for
// boosters that have no ReasonType of their own.
ReasonType MainPack::BoosterReason(BoosterType type) {
  bool hasOwnReason = type >= BoosterType::hammer && type <= BoosterType::rage;
  if (!hasOwnReason) return ReasonType::none;

  return enumOf("booster_" + nameOf(type), ReasonType::none);
}

void MainPack::SetBoosterDiscount(BoosterType type, int32_t used) {
  auto booster = GetBooster(nameOf(type));
  if (booster && used >= 1) booster->SetUseDiscount(used);
}

// Makes the hero take off the gadget with the id `from`, and put on the gadget with the id `to`.
void MainPack::EquipGadget(std::string_view from, std::string_view to) { ChangeWorn(GetGadget(from), GetGadget(to)); }

void MainPack::EquipArmor(std::string_view from, std::string_view to) {
  ChangeWorn(GetEquipment(from), GetEquipment(to));
}

// Makes the hero take off the jewel with the id `from`, and put on the jewel with the id `to`, in the slot `slot`.
void MainPack::EquipJewelry(std::string_view from, std::string_view to, JewelrySlotType slot) {
  auto oldJewel = GetJewelry(from);
  auto newJewel = GetJewelry(to);
  ChangeWorn(oldJewel, newJewel);

  if (oldJewel) oldJewel->slot.clear();
  if (newJewel) newJewel->slot = nameOf(slot);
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

// Adds a piece to a jewelry collection. `keyword` is the name of the collection, and `key` that of the piece.
void MainPack::AddCollectionJewelry(const Text& keyword, const Text& key) {
  auto found = FindFirst(collection, &Collection::keyword, keyword);
  if (!found) {
    found = make<Collection>();
    found->keyword = keyword;
    collection.push_back(found);
  }
  found->keys.push_back(key);
}

void MainPack::ClearCollection(std::string_view keyword) {
  auto found = FindFirst(collection, &Collection::keyword, keyword);
  if (found) found->keys.clear();
}
