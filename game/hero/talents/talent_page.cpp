#include "game/hero/talents/talent_page.h"

#include "engine/core/language.h"
#include "engine/motion/changes.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/talents_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/app_sounds.h"
#include "game/core/sound_manager.h"
#include "game/core/while_alive.h"
#include "game/hero/talents/talent_popups.h"
#include "game/hero/talents/talent_shard_block.h"
#include "game/hero/talents/talent_slot.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(TalentPage);

namespace {
constexpr float popScale = 0.7f;
constexpr double popSeconds = 0.2;

void Pop(Component& part) {
  tween::completeAll(part);
  scaleFrom(part, popScale, popSeconds).ease(Ease::back_out);
}
}  // namespace

void TalentPage::Init(const Ptr<MainPack>& main) {
  _main = main;
  if (!main->IsMy) resources.clear();
  _container->RemoveAll();
  for (const auto& item : AppSettings::Talents()->items)
    if (item && item->IsReady()) CreateSlot(item);
  if (main->IsMy) {
    UpdateResetButton();
    _upgradeResPad->Init(ResourceType::talents);
  }
  show(_upgradeBlock, main->IsMy);
  show(_resetButton, main->IsMy);
  SetOffSlots();
  if (auto slots = Slots(); !slots.empty()) OnSelectSlot(slots.front());
  _talentShardBlock->Init(main);
  SeePoints();
}

void TalentPage::SetClickShardInfo(std::function<void()> action) {
  _talentShardBlock->SetClickShardInfo(std::move(action));
}

List<Ref<TalentSlot>> TalentPage::Slots() const { return _container->GetSlots<TalentSlot>(); }

Ref<TalentSlot> TalentPage::SlotOf(int id) const {
  for (const auto& slot : Slots())
    if (slot->Item()->id == id) return slot;
  return {};
}

int TalentPage::LevelOf(const TalentInfo& item) const {
  auto learnt = _main->TalentData.GetTalentData(item.id);
  return learnt ? learnt->level : 0;
}

int64_t TalentPage::MissingPoints(const TalentInfo& item) const {
  return item.open_pts - static_cast<int64_t>(_main->profile->tal_used_pts);
}

void TalentPage::CreateSlot(const Ptr<TalentInfo>& item) {
  auto slot = _container->Create<TalentSlot>();
  slot->object().name = "talent_" + std::to_string(item->id);
  slot->InitTalent(item, LevelOf(*item), [this, slot](Ref<ISlot>) {
    OnSelectSlot(slot);
    Pop(*_selectSlot);
  });
}

void TalentPage::SetOffSlots() {
  for (const auto& slot : Slots()) slot->SetOff(MissingPoints(*slot->Item()) > 0);
}

void TalentPage::OnSelectSlot(const Ref<TalentSlot>& slot) {
  const auto& item = slot->Item();
  _container->ShowSelect(slot);
  _selectSlot->InitTalent(item, LevelOf(*item), nullptr);
  _selectSlot->ShowProgress(!slot->IsOff());
  ShowDescription(*item);
  ShowNextLevel(*item);
}

// One that isn't learnt yet is described at its first level.
void TalentPage::ShowDescription(const TalentInfo& item) {
  auto learnt = _main->TalentData.GetTalentData(item.id);
  Text text = LocalizeKey::GetTalentDescription(item.id, item.GetValue(std::max(LevelOf(item) - 1, 0)));
  if (learnt && !learnt->type.empty())
    text += "\n<color=FFDE3C>" + LocalizeKey::GetTalentSelect(learnt->type) + "</color>";
  setText(_reviewSelectText, text);
  setText(_reviewTalentNameText, upperCase(LocalizeKey::GetTalentName(item.id)));
}

void TalentPage::ShowNextLevel(const TalentInfo& item) {
  int level = LevelOf(item);
  int64_t missing = MissingPoints(item);
  bool canGrow = missing <= 0 && level < item.max_lvl;
  show(_upgaredeButton, canGrow && _main->IsMy);
  show(_progressValueSwitch, canGrow && level > 0);
  show(_progressLockText, !canGrow);
  if (!canGrow)
    return setText(_progressLockText,
                   missing > 0 ? LocalizeKey::GetTalentUnlock(missing) : LocalizeKey::GetTalentUpgraded());
  Text unit = item.isPercent ? "%" : "";
  setText(_fromUpgradeText, item.GetValue(level - 1) + unit);
  setText(_toUpgradeText, item.GetValue(level) + unit);
  if (_main->IsMy) SetUpgradeButton(item.GetPrice(level));
}

void TalentPage::SetUpgradeButton(uint64_t price) {
  _upgradeResPad->Set(price);
  setClick(_upgaredeButton, this, [this] { OnClickUpgrade(); });
  Hint::Add(_upgaredeButton, LocalizeKey::GetAlertNotTalent(), _main->profile->TalentsFree() < price);
}

void TalentPage::OnClickUpgrade() {
  const auto& item = _selectSlot->Item();
  if (MissingPoints(*item) > 0) return;
  if (LevelOf(*item) == 0 && (item->IsSelectArmor() || item->IsSelectFigure())) AskForChoice(item);
  else Upgrade(item->id, "");
}

void TalentPage::AskForChoice(const Ptr<TalentInfo>& item) {
  auto popup = PopupManager::Open<TalentSelectSlotPopup>();
  if (!popup) return;
  auto apply = [page = Ref(this), popup, id = item->id](auto choice) {
    if (page) page->Upgrade(id, nameOf(choice));
    popup->Close();
  };
  if (item->IsSelectArmor()) popup->InitArmor(item, apply);
  else popup->InitFigure(item, apply);
}

void TalentPage::Upgrade(int id, const Text& selector) {
  if (!_upgradeAction) return;
  _upgradeAction(id, selector, [page = Ref(this), id] {
    if (page) page->UpgradeTalent(id);
  });
}

void TalentPage::UpgradeTalent(int id) {
  auto slot = SlotOf(id);
  slot->SetProgress(LevelOf(*slot->Item()));
  OnSelectSlot(slot);
  SetOffSlots();
  UpdateResetButton();
  Pop(*slot);
  Pop(*_selectSlot);
  SoundManager::PlaySound(AppSounds::CreateBonus);
}

void TalentPage::UpdateResetButton() {
  setClick(_resetButton, this, [this] { AskForReset(); });
  Hint::Add(_resetButton, LocalizeKey::GetAlertResetTalent(), _main->profile->tal_used_pts == 0);
}

void TalentPage::AskForReset() {
  auto popup = PopupManager::Open<ConfirmPopup>();
  if (!popup) return;
  auto confirm = [page = Ref(this), popup] {
    popup->Close();
    if (page) page->OnClickResetConfirm();
  };
  popup->InitBuy(confirm, ResourceType::ruby, AppSettings::Global()->talents_reset_price);
  popup->SetMessage(LocalizeKey::GetResetTalentConfirmText());
  popup->SetTitle(LocalizeKey::GetResetTalentConfirmTitle());
}

void TalentPage::OnClickResetConfirm() {
  if (!_resetAction) return;
  _resetAction(WhileAlive(this, &TalentPage::OnRefresh));
}

// They need no red dot any more.
void TalentPage::SeePoints() const {
  if (_main->IsMy) IndicatorController::RemoveSave(IndicatorMainType::talents);
}

void TalentPage::OnRefresh() {
  SeePoints();
  for (const auto& slot : Slots()) slot->SetProgress(LevelOf(*slot->Item()));
  SetOffSlots();
  UpdateResetButton();
  if (_selectSlot->Item()) OnSelectSlot(SlotOf(_selectSlot->Item()->id));
  _talentShardBlock->Init(_main);
}
