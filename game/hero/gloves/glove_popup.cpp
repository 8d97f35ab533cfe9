#include "game/hero/gloves/glove_popup.h"

#include "engine/motion/animator.h"
#include "engine/motion/changes.h"
#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/player_spawner.h"
#include "game/config/app_settings.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/find.h"
#include "game/core/while_alive.h"
#include "game/hero/gloves/glove_info.h"
#include "game/hero/gloves/gloves_elite_row_info.h"
#include "game/hero/gloves/gloves_offer.h"
#include "game/hero/gloves/gloves_perk_block.h"
#include "game/hero/trophies.h"
#include "game/player/main_pack.h"
#include "game/ui/popups/popup_row.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/slots/gloves_slot.h"
#include "game/ui/slots/slot_container.h"

DESCRIBE_COMPONENT(GlovePopup);

namespace {
constexpr double poseDelay = 1;            // in seconds
constexpr double stageMoveSeconds = 0.25;
constexpr float minPerksHeight = 21;       // if the block with the perks is lower, it contains no perks

void ShowStars(GlovesSlot& slot, const GlovesData& record) {
  slot.SetLevel(record.lvl);
  slot.HideStars(record.id == firstGloves);
}

// Returns whether these gloves are the reward for a complete collection of jewels.
bool IsCollectionReward(int id) {
  return FindFirst(AppSettings::Global()->jewelry_collection_list, &JewelryCollectionData::gloves_id, id) != nullptr;
}

// The settings may contain a wrong type for gloves that are the reward for a collection. This corrects the settings
// themselves, so that all screens use the right type.
void CorrectType(GlovesInfo& gloves) {
  if (IsCollectionReward(gloves.id)) gloves.type_ = nameOf(GlovesType::jewelry);
}
}  // namespace

// Shows the slots with all gloves, and the hero with the gloves that he wears.
void GlovePopup::Init(const Ptr<MainPack>& main, const GlovesSettingData& gloves, const Keep<Character>& character) {
  _infoItems = gloves.items;
  std::erase(_infoItems, nullptr);
  _character = character;
  _main = main;

  SetEquipment();
  _stageMove.complete();      // moves the hero to his final place without an animation
  CreateSlots();
  SetCharacter();

  setClick(_equipButton, this, [this] { OnClickWear(); });
  show(_starBuyButtonSwitch, true);
}

void GlovePopup::SetClickOverviewPerks(std::function<void()> action) {
  setClick(_perksButton, this, std::move(action));
}

void GlovePopup::AfterWear() {
  CreateSlots();
  SetEquipment();
}

void GlovePopup::AfterBuy() {
  ShowWornStars();  // because the player may have bought a star for the gloves that he wears
  CreateSlots();
  if (_selectedInfo) SelectSlot(_selectedInfo);
}

// --- The slots ---

// Returns whether the hero wears the gloves with this id.
bool GlovePopup::IsWorn(int id) const { return _main->profile->GlovesId() == id; }

// Shows the worn gloves in their own slot, and selects them.
void GlovePopup::SetEquipment() {
  auto wornGloves = FindFirst(_infoItems, &GlovesInfo::id, _main->profile->GlovesId());
  show(_equipSlot, wornGloves != nullptr);
  if (!wornGloves) return;

  _equipSlot->Init(wornGloves);
  _equipSlot->SetOpacity(/*isUnavailable=*/false);
  _equipSlot->SelectAction.set(this, [this, wornGloves](Ref<ISlot>) { SelectSlot(wornGloves); });
  ShowWornStars();
  SelectSlot(wornGloves);
}

void GlovePopup::ShowWornStars() {
  if (isShown(_equipSlot)) ShowStars(*_equipSlot, *_main->WearingGloves());
}

// Creates a slot for each pair of gloves that the player owns or can get, except for the pair that the hero
// wears. The slots of owned gloves come first.
void GlovePopup::CreateSlots() {
  _slotContainer->RemoveAll();
  _slots.clear();

  for (const auto& entry : _infoItems) {
    bool isLoaded = GloveInfo::GetGloves(entry->keyword) != nullptr;
    bool needsSlot = isLoaded && !IsWorn(entry->id) && IsOwnedOrOffered(*_main, *entry);
    if (needsSlot) CreateSlot(entry);
  }
  SortingSlot();
}

// Creates the slot for one pair of gloves. It is dimmed if the player doesn't own them.
void GlovePopup::CreateSlot(const Ptr<GlovesInfo>& entry) {
  auto slot = _slotContainer->Create<GlovesSlot>();
  slot->object().name = entry->keyword;
  slot->Init(entry);
  ShowStars(*slot, *_main->GetGloves(entry->id));

  bool isOwned = _main->HasGlove(entry->id);
  slot->SetOpacity(/*isUnavailable=*/!isOwned);
  slot->ShowNotification(SaveIndicatorSettingData::HasGlove(entry->id));
  slot->SelectAction.set(this, [this, entry](Ref<ISlot>) { SelectSlot(entry); });
  _slots[entry->id] = slot;
}

// Moves the slots of the gloves that the player owns to the front, and keeps their order. Before them stands the pair
// that the hero wears.
void GlovePopup::SortingSlot() {
  auto slots = _slotContainer->GetSlots<GlovesSlot>();
  std::ranges::reverse(slots);  // because the slot that is moved last becomes the first one
  for (const auto& slot : slots) {
    bool isOwned = !slot->IsTransporent();
    if (isOwned) slot->object().moveFirst();
  }
  _equipSlot->object().moveFirst();
}

// --- The selected gloves ---

// Shows the selected gloves on the hero, their perks, and the button to buy, upgrade or wear them.
void GlovePopup::SelectSlot(Ptr<GlovesInfo> entry) {
  _selectedInfo = entry;
  MarkSelected();
  ShowGloves(*entry);

  auto record = _main->GetGloves(entry->id);
  ShowGlovesHeader(*_selectRow, *entry);
  _perkBlock->Init(*record, *entry);

  ShowWearButton(entry->id);
  ShowPriceOrSource(*entry, *record);
  ManualFitter();
}

// For gloves that the player owns, shows the price of the next star. For others, shows where he can get them, or
// their price if he can buy them here.
void GlovePopup::ShowPriceOrSource(GlovesInfo& entry, const GlovesData& record) {
  show(_commonInfoSwitch, false);
  show(_eliteInfoSwitch, false);

  bool isOwned = _main->HasGlove(entry.id);
  if (isOwned) return ShowStarPrice(record);

  CorrectType(entry);
  ShowSource(entry);
}

// Shows the button to wear the selected gloves, or a text that the hero wears them already. For gloves that the
// player doesn't own, shows instead that this is only a preview.
void GlovePopup::ShowWearButton(int id) {
  bool isOwned = _main->HasGlove(id);
  bool isWorn = IsWorn(id);
  show(_eqipedBlockSwitch, isOwned);
  show(_eqipedLabelSwitch, isOwned && isWorn);
  show(_eqipButtonSwitch, isOwned && !isWorn);
  show(_previewMark, !isOwned);
}

void GlovePopup::MarkSelected() {
  _equipSlot->SetSelect(IsWorn(_selectedInfo->id));
  for (const auto& [id, slot] : _slots) slot->SetSelect(id == _selectedInfo->id);
}

// Shows the gloves on the hero's hands as a preview. The player's state doesn't change.
void GlovePopup::ShowGloves(const GlovesInfo& entry) {
  auto info = GloveInfo::GetGloves(entry.keyword);
  if (info && _character->Body()) _character->SetGlove(info);
}

// Shows what the next star of the selected gloves costs. The player owns these gloves.
void GlovePopup::ShowStarPrice(const GlovesData& record) {
  RemoveRedDot(record.id);

  uint64_t price = _selectedInfo->GetPrice(record.lvl);
  show(_footerSwitch, price > 0);
  ShowPrice(price);
}

// Removes the red dot that marks new gloves, because the player has seen these gloves now.
void GlovePopup::RemoveRedDot(int id) {
  SaveIndicatorSettingData::DeleteGlove(id);
  if (_slots.contains(id)) _slots[id]->ShowNotification(false);
}

// Shows where the player can get gloves that he doesn't own, or their price if he can buy them here.
void GlovePopup::ShowSource(const GlovesInfo& entry) {
  show(_footerSwitch, true);
  if (IsCollectionReward(entry.id)) return ShowSourceInfo(entry, [this](int) { _clickToCollection(); });

  switch (entry.GlovesType()) {
    case GlovesType::elite: return ShowSourceInfo(entry, [this](int id) { _clickToShop(id); });
    case GlovesType::event: return ShowSourceInfo(entry, [this](int id) { _clickToGameEventAction(id); });
    case GlovesType::friend_: return ShowSourceInfo(entry, /*open=*/nullptr);
    default: return ShowPrice(entry.GetPrice(/*level=*/0));
  }
}

void GlovePopup::ShowSourceInfo(const GlovesInfo& entry, const WithGloves& open) {
  show(_eliteInfoSwitch, true);
  _eliteRowInfo->Init(entry, open);
}

// Shows the price in rubies and the button to buy. Gloves with the price 0 can't be bought.
void GlovePopup::ShowPrice(uint64_t price) {
  show(_commonInfoSwitch, price > 0);
  if (price == 0) return;

  ShowPriceReview(price);
  _resourcePad->Init(ResourceType::ruby, price);
  ResourceButton::Create(_buyButton, _resourcePad, [this, id = _selectedInfo->id] {
    _clickBuyAction(id, WhileAlive(this, &GlovePopup::AfterBuy));
  });
}

// Says what the player buys, and how many rubies he still needs for it. For gloves that he owns, he buys a star.
void GlovePopup::ShowPriceReview(uint64_t price) {
  bool buysStar = _main->HasGlove(_selectedInfo->id);
  Text review = JsonLocalization::Localize(buysStar ? "GlovesPopup.buy_review" : "GlovesPopup.buy_new_review");

  uint64_t rubies = _main->GetResource(ResourceType::ruby);
  uint64_t missing = rubies < price ? price - rubies : 0;
  if (missing == 1) review = JsonLocalization::Localize("GlovesPopup.missing_single", {review});
  if (missing > 1) review = JsonLocalization::Localize("GlovesPopup.missing_review", {review, missing});
  _priceText->setText(review);
}

void GlovePopup::OnClickWear() {
  bool canWear = _selectedInfo && !IsWorn(_selectedInfo->id);
  if (canWear) _clickWearAction(_selectedInfo->id);
}

// Fits the height of the card to the perks, and places the hero on the upper edge of the card.
void GlovePopup::ManualFitter() {
  layoutNow();  // updates the height of _content
  float perksHeight = std::min(_content->size().y, _maxHeight);
  bool hasPerks = perksHeight >= minPerksHeight;
  _scroll->setHeight(hasPerks ? perksHeight : 0);

  layoutNow();  // updates the height of _card
  float cardTop = _card->position().y + _card->size().y;
  _stageMove.kill();
  _stageMove = moveYTo(_stage, cardTop, stageMoveSeconds);
}

// --- The hero ---

void GlovePopup::SetCharacter() {
  _spawner->Init(_character, *_main, [popup = Ref(this)] {
    if (!popup) return;
    popup->_character->SetParent(popup->_characterContainer);
    popup->StartPose();
  });
}

// Makes the hero hold up his gloves after a short delay. The task stops when the popup is hidden.
void GlovePopup::StartPose() {
  _pose.stop();
  _pose = start(WaitAndPose());
}

Task<> GlovePopup::WaitAndPose() {
  co_await seconds(poseDelay);
  SetPose(/*holdsUpGloves=*/true);
}

void GlovePopup::SetPose(bool holdsUpGloves) {
  if (_character && _character->animator) _character->animator->setFlag("idle_glove", holdsUpGloves);
}

// Called when a popup above this one has closed. Shows the price again, because the player may have bought the
// missing rubies there.
void GlovePopup::OnFront() {
  StartPose();
  if (_selectedInfo) ShowPriceOrSource(*_selectedInfo, *_main->GetGloves(_selectedInfo->id));
}

// Removes the hero from the popup, so that he isn't destroyed with it. He belongs to the main menu.
void GlovePopup::OnClose() {
  _pose.stop();
  if (!_character || !_character->Body()) return;

  SetPose(/*holdsUpGloves=*/false);
  _character->Show(false);
  _character->SetParent({});
}
