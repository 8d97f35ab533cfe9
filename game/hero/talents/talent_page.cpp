#include "game/hero/talents/talent_page.h"

#include "engine/core/language.h"
#include "engine/motion/changes.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/talents_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/app_sounds.h"
#include "game/core/sound_manager.h"
#include "game/core/while_alive.h"
#include "game/hero/talents/talent_popups.h"
#include "game/hero/talents/talent_shard_block.h"
#include "game/hero/talents/talent_slot.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(TalentPage);

namespace {
constexpr float popScale = 0.7f;
constexpr double popSeconds = 0.2;

// Animates a part of the page that has changed, so that the player notices it.
void Pop(Component& part) {
  tween::completeAll(part);
  scaleFrom(part, popScale, popSeconds).ease(Ease::back_out);
}
}  // namespace

// Creates a slot for each talent. Only the player's own talents can be upgraded and reset.
void TalentPage::Init(const Ptr<MainPack>& main) {
  _main = main;
  if (!main->IsMy) resources.clear();      // the bar shows talent points only for the player's own talents

  _container->RemoveAll();
  for (const auto& item : AppSettings::Talents()->items) {
    bool isSwitchedOn = item && item->IsReady();
    if (isSwitchedOn) CreateSlot(item);
  }
  ShowButtons(main->IsMy);

  MarkTalents();
  if (!main->IsMy) ShowLearntCounts();
  auto slots = Slots();
  if (!slots.empty()) OnSelectSlot(slots.front());
  _talentShardBlock->Init(main);
  RemoveRedDot();
}

// Shows the buttons to upgrade and to reset talents. The page of another player shows the levels of both players
// instead.
void TalentPage::ShowButtons(bool isOwnPage) {
  if (isOwnPage) {
    UpdateResetButton();
    _upgradeResPad->Init(ResourceType::talents);
  }
  show(_upgradeBlock, isOwnPage);
  show(_resetButton, isOwnPage);
  show(_levelText, !isOwnPage);
  show(_ownLevelSwitch, !isOwnPage);
}

void TalentPage::SetClickShardInfo(std::function<void()> action) {
  _talentShardBlock->SetClickShardInfo(std::move(action));
}

List<Ref<TalentSlot>> TalentPage::Slots() const { return _container->GetSlots<TalentSlot>(); }

Ref<TalentSlot> TalentPage::SlotOf(int id) const {
  for (const auto& slot : Slots()) {
    if (slot->Item()->id == id) return slot;
  }
  return {};
}

int TalentPage::LevelOf(const TalentInfo& item) const { return LevelOf(item, *_main); }

int TalentPage::LevelOf(const TalentInfo& item, const MainPack& player) {
  auto talent = player.TalentData.GetTalentData(item.id);
  return talent ? talent->level : 0;
}

// Shows how many talents the other player has learnt, and how many the player himself has learnt.
void TalentPage::ShowLearntCounts() {
  auto slots = Slots();
  auto countLearnt = [&slots](const MainPack& player) {
    return std::ranges::count_if(slots, [&player](const auto& slot) { return LevelOf(*slot->Item(), player) > 0; });
  };
  auto otherCount = countLearnt(*_main);
  auto ownCount = countLearnt(*MainServerData::Own());
  const Text& otherName = _main->profile->nick;
  setText(_learntText, JsonLocalization::Localize("Popup.Talent.learnt_label", {otherCount, ownCount, otherName}));
}

// Returns how many more talent points the player must spend before he can buy this talent. If the result is 0 or
// less, he can buy it now.
int64_t TalentPage::MissingPoints(const TalentInfo& item) const {
  return item.open_pts - static_cast<int64_t>(_main->profile->tal_used_pts);
}

// Returns whether the player can buy the next level of this talent now.
bool TalentPage::CanBuy(const TalentInfo& item) const {
  int level = LevelOf(item);
  bool canUpgrade = _main->IsMy && MissingPoints(item) <= 0 && level < item.max_lvl;
  return canUpgrade && _main->profile->TalentsFree() >= static_cast<uint64_t>(item.GetPrice(level));
}

void TalentPage::CreateSlot(const Ptr<TalentInfo>& item) {
  auto slot = _container->Create<TalentSlot>();
  slot->object().name = "talent_" + std::to_string(item->id);
  slot->InitTalent(item, LevelOf(*item), [this, slot](Ref<ISlot>) {
    OnSelectSlot(slot);
    Pop(*_selectSlot);
  });
}

// Shows which talents are locked, and which the player can buy now. On another player's page, the talents that he
// hasn't learnt are dull.
void TalentPage::MarkTalents() {
  SetOffSlots();
  for (const auto& slot : Slots()) {
    const auto& talent = *slot->Item();
    bool isDull = !_main->IsMy && LevelOf(talent) == 0;
    if (isDull) slot->SetNotLearnt();
    slot->ShowCanBuy(CanBuy(talent));
  }
}

// Locks the talents for which the player hasn't spent enough points yet. On his own page, a text below the last talent
// says how many more points open the next row.
void TalentPage::SetOffSlots() {
  auto slots = Slots();
  if (slots.empty()) return;

  int64_t missingForNextRow = 0;
  for (const auto& slot : slots) {
    int64_t missingPoints = MissingPoints(*slot->Item());
    bool isLocked = missingPoints > 0;
    slot->SetOff(isLocked);

    bool isFirstLocked = isLocked && missingForNextRow == 0;  // each row needs more points than the one above it
    if (isFirstLocked) missingForNextRow = missingPoints;
  }
  slots.back()->ShowMissingPoints(_main->IsMy ? missingForNextRow : 0);
}

void TalentPage::OnSelectSlot(const Ref<TalentSlot>& slot) {
  const auto& item = slot->Item();
  _container->ShowSelect(slot);
  _selectSlot->InitTalent(item, LevelOf(*item), /*select=*/nullptr);
  bool isLocked = slot->IsOff();
  _selectSlot->ShowProgress(!isLocked);
  ShowDescription(*item);
  ShowNextLevel(*item);
  if (!_main->IsMy) ShowLevel(*item);
}

// Shows which level of the talent the other player has reached, and which level the player himself.
void TalentPage::ShowLevel(const TalentInfo& item) {
  int ownLevel = LevelOf(item, *MainServerData::Own());
  setText(_ownLevelText, JsonLocalization::Localize("Popup.Talent.own_level_label", {ownLevel, item.max_lvl}));

  int otherLevel = LevelOf(item, *_main);
  Text level = JsonLocalization::Localize("Popup.Talent.level_label", {otherLevel, item.max_lvl});
  Text notLearnt = JsonLocalization::Localize("Popup.Talent.not_learnt_label");
  setText(_levelText, otherLevel > 0 ? level : notLearnt);
}

// Shows the name and the effect of the selected talent.
void TalentPage::ShowDescription(const TalentInfo& item) {
  // GetValue() counts the levels from 0. If the player doesn't have the talent yet, the text describes its first
  // level.
  int valueIndex = std::max(LevelOf(item) - 1, 0);
  Text description = LocalizeKey::GetTalentDescription(item.id, item.GetValue(valueIndex));

  // The second line names the element or the equipment that the player has chosen.
  auto learntTalent = _main->TalentData.GetTalentData(item.id);
  bool hasChoice = learntTalent && !learntTalent->type.empty();
  if (hasChoice) description += "\n<color=FFDE3C>" + LocalizeKey::GetTalentSelect(learntTalent->type) + "</color>";

  setText(_reviewSelectText, description);
  setText(_reviewTalentNameText, upperCase(LocalizeKey::GetTalentName(item.id)));
}

// Shows what the next level of the talent brings and costs, or why the player can't buy it.
void TalentPage::ShowNextLevel(const TalentInfo& item) {
  int level = LevelOf(item);
  int64_t missingPoints = MissingPoints(item);
  bool isLocked = missingPoints > 0;
  bool hasHighestLevel = level >= item.max_lvl;
  bool canUpgrade = !isLocked && !hasHighestLevel;

  show(_upgaredeButton, canUpgrade && _main->IsMy);
  show(_progressValueSwitch, canUpgrade && level > 0);      // a new talent has no value to compare with
  show(_progressLockText, !canUpgrade);

  if (isLocked) setText(_progressLockText, LocalizeKey::GetTalentUnlock(missingPoints));
  else if (hasHighestLevel) setText(_progressLockText, LocalizeKey::GetTalentUpgraded());
  else ShowUpgrade(item, level);
}

// Shows the price of the next level. If the player has the talent already, also shows its present value and the
// value at the next level ("5%" and "10%").
void TalentPage::ShowUpgrade(const TalentInfo& item, int level) {
  if (_main->IsMy) SetUpgradeButton(item.GetPrice(level));
  if (level == 0) return;

  Text unit = item.isPercent ? "%" : "";
  Text presentValue = item.GetValue(level - 1) + unit;  // GetValue() counts the levels from 0
  Text nextValue = item.GetValue(level) + unit;
  setText(_fromUpgradeText, presentValue);
  setText(_toUpgradeText, nextValue);
}

void TalentPage::SetUpgradeButton(uint64_t price) {
  bool hasTooFewPoints = _main->profile->TalentsFree() < price;
  _upgradeResPad->Set(price);
  setClick(_upgaredeButton, this, [this] { OnClickUpgrade(); });
  Hint::Add(_upgaredeButton, LocalizeKey::GetAlertNotTalent(), /*isLock=*/hasTooFewPoints);
}

void TalentPage::OnClickUpgrade() {
  const auto& item = _selectSlot->Item();
  if (MissingPoints(*item) > 0) return;

  // Some talents improve only one element or one type of equipment. The player chooses it when he buys the first
  // level, and the server remembers it.
  bool isFirstLevel = LevelOf(*item) == 0;
  bool mustChoose = isFirstLevel && (item->IsSelectArmor() || item->IsSelectFigure());
  if (mustChoose) AskForChoice(item);
  else Upgrade(item->id, /*selector=*/"");
}

// Lets the player choose the element or the equipment for the talent, and then buys its first level.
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

// Shows the new level when the server has upgraded the talent.
void TalentPage::UpgradeTalent(int id) {
  auto slot = SlotOf(id);
  slot->SetProgress(LevelOf(*slot->Item()));
  OnSelectSlot(slot);
  MarkTalents();
  UpdateResetButton();

  Pop(*slot);
  Pop(*_selectSlot);
  SoundManager::PlaySound(AppSounds::CreateBonus);
}

void TalentPage::UpdateResetButton() {
  bool hasNothingToReset = _main->profile->tal_used_pts == 0;
  _resetResPad->Init(ResourceType::ruby, AppSettings::Global()->talents_reset_price);
  setClick(_resetButton, this, [this] { AskForReset(); });
  Hint::Add(_resetButton, LocalizeKey::GetAlertResetTalent(), /*isLock=*/hasNothingToReset);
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
  if (_resetAction) _resetAction(WhileAlive(this, &TalentPage::OnRefresh));
}

// Removes the red dot for unspent talent points from the menu, because the player has seen this page.
void TalentPage::RemoveRedDot() const {
  if (_main->IsMy) IndicatorController::RemoveSave(IndicatorMainType::talents);
}

void TalentPage::OnRefresh() {
  RemoveRedDot();
  for (const auto& slot : Slots()) slot->SetProgress(LevelOf(*slot->Item()));
  MarkTalents();
  UpdateResetButton();
  RefreshSelectedTalent();
  _talentShardBlock->Init(_main);
}

// Shows the selected talent again, because its level or the player's points may have changed.
void TalentPage::RefreshSelectedTalent() {
  const auto& item = _selectSlot->Item();      // _selectSlot is a large copy of the selected slot
  if (item) OnSelectSlot(SlotOf(item->id));
}
