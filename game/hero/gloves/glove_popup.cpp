#include "game/hero/gloves/glove_popup.h"

#include "engine/motion/animator.h"
#include "engine/motion/changes.h"
#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/player_spawner.h"
#include "game/config/app_settings.h"
#include "game/config/saves/save_indicator_setting_data.h"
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
constexpr double poseDelay = 1;            // seconds
constexpr float leastPerksHeight = 21;     // less is only padding
constexpr double stepSeconds = 0.25;

void ShowStars(GlovesSlot& slot, const GlovesData& record) {
  slot.SetLevel(record.lvl);
  slot.HideStars(record.id == firstGloves);
}

bool IsCollectionReward(int id) {
  return FindFirst(AppSettings::Global()->jewelry_collection_list, &JewelryCollectionData::gloves_id, id) != nullptr;
}
}  // namespace

void GlovePopup::Init(const Ptr<MainPack>& main, const GlovesSettingData& gloves, const Keep<Character>& character) {
  _infoItems = gloves.items;
  std::erase(_infoItems, nullptr);
  _character = character;
  _main = main;
  SetEquipment();
  _step.complete();
  CreateSlots();
  SetCharacter();
  setClick(_equipButton, this, [this] { OnClickWear(); });
  show(_starBuyButtonSwitch, true);
}

void GlovePopup::SetClickOverviewPerks(std::function<void()> action) {
  setClick(_perksButton, this, std::move(action));
}

bool GlovePopup::IsWorn(int id) const { return _main->profile->GlovesId() == id; }

void GlovePopup::SetEquipment() {
  auto entry = FindFirst(_infoItems, &GlovesInfo::id, _main->profile->GlovesId());
  show(_equipSlot, entry != nullptr);
  if (!entry) return;
  _equipSlot->Init(entry);
  _equipSlot->SetOpacity(false);
  _equipSlot->SelectAction.set(this, [this, entry](Ref<ISlot>) { SelectSlot(entry); });
  ShowWornStars();
  SelectSlot(entry);
}

void GlovePopup::ShowWornStars() {
  if (isShown(_equipSlot)) ShowStars(*_equipSlot, *_main->WearingGloves());
}

void GlovePopup::CreateSlots() {
  _slotContainer->RemoveAll();
  _slots.clear();
  for (const auto& entry : _infoItems) {
    if (!GloveInfo::GetGloves(entry->keyword) || IsWorn(entry->id) || !IsOwnedOrOffered(*_main, *entry)) continue;
    auto slot = _slotContainer->Create<GlovesSlot>();
    slot->object().name = entry->keyword;
    slot->Init(entry);
    ShowStars(*slot, *_main->GetGloves(entry->id));
    slot->SetOpacity(!_main->HasGlove(entry->id));
    slot->ShowNotification(SaveIndicatorSettingData::HasGlove(entry->id));
    slot->SelectAction.set(this, [this, entry](Ref<ISlot>) { SelectSlot(entry); });
    _slots[entry->id] = slot;
  }
  SortingSlot();
}

// The player's own come first.
void GlovePopup::SortingSlot() {
  auto slots = _slotContainer->GetSlots<GlovesSlot>();
  for (auto slot = slots.rbegin(); slot != slots.rend(); ++slot)
    if (!(*slot)->IsTransporent()) (*slot)->object().moveFirst();
}

void GlovePopup::SelectSlot(Ptr<GlovesInfo> entry) {
  _selectedInfo = entry;
  auto record = _main->GetGloves(entry->id);
  bool isOwned = _main->HasGlove(entry->id);
  MarkSelected();
  ShowGloves(*entry);
  ShowGlovesHeader(*_selectRow, *entry);
  _perkBlock->Init(*record, *entry);
  show(_eqipedBlockSwitch, isOwned);
  show(_eqipedLabelSwitch, isOwned && IsWorn(entry->id));
  show(_eqipButtonSwitch, isOwned && !IsWorn(entry->id));
  show(_commonInfoSwitch, false);
  show(_eliteInfoSwitch, false);
  isOwned ? ShowOwned(*record) : ShowSource(*entry);
  ManualFitter();
}

void GlovePopup::MarkSelected() {
  _equipSlot->SetSelect(IsWorn(_selectedInfo->id));
  for (const auto& [id, slot] : _slots) slot->SetSelect(id == _selectedInfo->id);
}

void GlovePopup::ShowGloves(const GlovesInfo& entry) {
  auto info = GloveInfo::GetGloves(entry.keyword);
  if (info && _character->Body()) _character->SetGlove(info);
}

void GlovePopup::ShowOwned(const GlovesData& record) {
  SaveIndicatorSettingData::DeleteGlove(record.id);
  if (_slots.contains(record.id)) _slots[record.id]->ShowNotification(false);
  uint64_t price = _selectedInfo->GetPrice(record.lvl);
  show(_footerSwitch, price > 0);
  ShowPrice(price);
}

// Where a pair that the player hasn't got comes from.
void GlovePopup::ShowSource(GlovesInfo& entry) {
  show(_footerSwitch, true);
  WithGloves open;
  if (IsCollectionReward(entry.id)) {
    entry.type_ = nameOf(GlovesType::jewelry);
    open = [this](int) { _clickToCollection(); };
  } else if (entry.GlovesType() == GlovesType::elite) {
    open = [this](int id) { _clickToShop(id); };
  } else if (entry.GlovesType() == GlovesType::event) {
    open = [this](int id) { _clickToGameEventAction(id); };
  } else if (entry.GlovesType() != GlovesType::friend_) {
    return ShowPrice(entry.GetPrice(0));
  }
  show(_eliteInfoSwitch, true);
  _eliteRowInfo->Init(entry, open);
}

// 0: not for sale.
void GlovePopup::ShowPrice(uint64_t price) {
  show(_commonInfoSwitch, price > 0);
  if (price == 0) return;
  _resourcePad->Init(ResourceType::ruby, price);
  ResourceButton::Create(_buyButton, _resourcePad, [this, id = _selectedInfo->id] {
    _clickBuyAction(id, WhileAlive(this, &GlovePopup::AfterBuy));
  });
}

void GlovePopup::OnClickWear() {
  if (_selectedInfo && !IsWorn(_selectedInfo->id)) _clickWearAction(_selectedInfo->id);
}

void GlovePopup::AfterWear() {
  CreateSlots();
  SetEquipment();
}

void GlovePopup::AfterBuy() {
  ShowWornStars();
  CreateSlots();
  if (_selectedInfo) SelectSlot(_selectedInfo);
}

void GlovePopup::ManualFitter() {
  layoutNow();
  float height = std::min(_content->size().y, _maxHeight);
  _scroll->setHeight(height < leastPerksHeight ? 0 : height);
  layoutNow();
  _step.kill();
  _step = moveYTo(_stage, _card->position().y + _card->size().y, stepSeconds);
}

void GlovePopup::SetCharacter() {
  _spawner->Init(_character, *_main, [popup = Ref(this)] {
    if (!popup) return;
    popup->_character->SetParent(popup->_characterContainer);
    popup->StartPose();
  });
}

// The wait ends with the screen.
void GlovePopup::StartPose() {
  _pose.stop();
  _pose = start([](this auto, GlovePopup* popup) -> Task<> {
    co_await seconds(poseDelay);
    popup->SetPose(true);
  }(this));
}

void GlovePopup::SetPose(bool state) {
  if (_character && _character->animator) _character->animator->setFlag("idle_glove", state);
}

void GlovePopup::OnFront() { StartPose(); }

// The hero is only borrowed: he outlives the screen.
void GlovePopup::OnClose() {
  _pose.stop();
  if (!_character || !_character->Body()) return;
  SetPose(false);
  _character->Show(false);
  _character->SetParent({});
}
