#include "game/events/hunt/hunt_buffs.h"

#include "engine/motion/animator.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/hunt_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/events/hunt/hunt_controller.h"
#include "game/player/main_pack.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/square_buttons.h"
#include "game/ui/widgets/tooltip.h"

// One of the offered buffs, with the button by which the player picks this buff.
class HuntPlayerBuffBlock : public Component {
 public:
  COMPONENT(HuntPlayerBuffBlock, Component);
  // Shows the buff `type`. `isSelected` tells whether the player has picked this buff already. If `isFree` is
  // false, the button shows the price in hunt tokens.
  void Init(PlayerBuffType type, bool isSelected, bool isFree);

 private:
  void ShowMissingTokens(uint64_t owned);

  REQUIRED_FIELD(_iconImage, Ref<Image>);
  REQUIRED_FIELD(_buffText, Ref<Label>);
  REQUIRED_FIELD(_selectButton, Ref<Button>);
  REQUIRED_FIELD(_buyButton, Ref<Button>);
  REQUIRED_FIELD(_buyResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_missingText, Ref<LocalizedText>);  // how many tokens the player lacks for the price
  REQUIRED_FIELD(_selectedSwitch, Ref<SceneObject>);
};

DESCRIBE_COMPONENT(BuffItem);
DESCRIBE_COMPONENT(PlayerBuffsBlock);
DESCRIBE_COMPONENT(HuntPlayerBuffBlock);
DESCRIBE_COMPONENT(HuntBuffsSelectPopup);

namespace {
constexpr Color iconColorOff{0.7f, 0.74f, 0.78f};
constexpr Color iconColorOn{1, 1, 1};
constexpr size_t mostBuffsWithWords = 3;  // there is no room for words beside more buffs of the player

Text DescriptionOf(PlayerBuffType type) {
  if (type == PlayerBuffType::none) return "";

  auto buff = AppSettings::Events()->GetPlayerBuff(type);
  return LocalizeKey::GetBonusDescription(type, buff ? buff->Params() : 0);
}

// Returns the strength of a buff, for example "6%". If it isn't a percentage, returns an empty text.
Text PercentageOf(PlayerBuffType type) {
  auto buff = AppSettings::Events()->GetPlayerBuff(type);
  bool isPercentage = JsonLocalization::Localize("Perk." + Text(nameOf(type))).contains("{0}%");
  return buff && isPercentage ? fmt::format("{}%", buff->Params()) : "";
}
}  // namespace

void BuffItem::Init(::BossBuffType type) {
  BossBuffType = type;
  _iconImage->setSprite(IconSetting::Icons().hunt.GetBossBuff(type));
  show(_countText, false);

  TextArgs values;
  auto buff = AppSettings::Events()->GetBossBuff(type);
  if (buff) values = {buff->value1, buff->value2};
  SetHint(LocalizeKey::GetHintBossBuff(type, values));
}

void BuffItem::Init(PlayerBuffType type, int count) {
  _iconImage->setSprite(IconSetting::Icons().hunt.GetPlayerBuff(type));
  show(_countText, count > 1);
  _countText->setText(std::to_string(count));
  if (type != PlayerBuffType::none) SetHint(DescriptionOf(type));
}

void BuffItem::SetHint(const Text& hint) {
  _hint = hint;
  _buffButton->ClickDown([this, hint] { Tooltip::Show(_buffButton, hint); });
}

void BuffItem::SetDisable(bool state) {
  _isDisable = state;
  show(_offSwitch, state);
  _iconImage->setColor(state ? iconColorOff : iconColorOn);
}

void BuffItem::ShowWords(const Text& words) {
  show(_wordsText, !words.empty());
  setText(_wordsText, words);
}

// Shows the whole explanation of the buff. If the template has a label for the strength, there is less room beside the
// icon, so only shows the name and the strength. If the template has no labels for words, does nothing.
void BuffItem::Describe(PlayerBuffType type) {
  if (_strengthText) {
    ShowWords(JsonLocalization::Localize("Bonus." + Text(nameOf(type)) + "_name"));
    _strengthText->setText(PercentageOf(type));
  } else {
    ShowWords(_hint);
  }
}

// Shows the icon of each buff that the player has, and how often he has this buff. Words beside the icons describe the
// buffs. If there are too many buffs for words, the player can tap an icon to read what the buff does.
void PlayerBuffsBlock::Init(const HuntPack& data) {
  _buffPlayerContainer->destroyChildren();

  auto buffs = data.Buffs;
  buffs.erase(PlayerBuffType::none);

  show(_tapSwitch, buffs.size() > mostBuffsWithWords);

  const auto& prefab = PrefabFor(buffs.size());
  for (const auto& [type, count] : buffs) AddItem(prefab, type, count)->Describe(type);

  // Empty items fill the row, so that it has at least `_viewItemMin` items.
  for (auto i = std::ssize(buffs); i < _viewItemMin; ++i) {
    auto emptyItem = AddItem(prefab, PlayerBuffType::none, /*count=*/1);
    if (i == 0) emptyItem->ShowWords(JsonLocalization::Localize("Popup.Hunt.no_perks_label"));
  }
}

// Returns the template for each buff in the row. The fewer buffs there are, the more room each has for words.
const TemplateOf<BuffItem>& PlayerBuffsBlock::PrefabFor(size_t buffCount) const {
  if (buffCount > mostBuffsWithWords) return _buffPrefab;
  if (buffCount > 1 && _namedBuffPrefab) return _namedBuffPrefab;
  return _explainedBuffPrefab;
}

Ref<BuffItem> PlayerBuffsBlock::AddItem(const TemplateOf<BuffItem>& prefab, PlayerBuffType type, int count) {
  auto item = prefab.instantiate(_buffPlayerContainer);
  item->Init(type, count);
  return item;
}

void HuntPlayerBuffBlock::Init(PlayerBuffType type, bool isSelected, bool isFree) {
  _buffText->setText(DescriptionOf(type));
  _iconImage->setSprite(IconSetting::Icons().hunt.GetPlayerBuff(type));

  bool canPick = !isSelected && type != PlayerBuffType::none;
  show(_selectedSwitch, isSelected);
  show(_selectButton, canPick && isFree);
  show(_buyButton, canPick && !isFree);

  auto pick = [type] { run(HuntController::Instance().OnSelectBuff(type)); };
  setClick(_selectButton, this, pick);
  _buyResPad->Init(ResourceType::hunt_tokens, AppSettings::Global()->hunt_buffs_buy_price);
  _buyResPad->ChangeResourceAction.set(this, [this](uint64_t owned) { ShowMissingTokens(owned); });
  ResourceButton::Create(_buyButton, _buyResPad, pick);
}

void HuntPlayerBuffBlock::ShowMissingTokens(uint64_t owned) {
  uint64_t price = _buyResPad->Count();
  bool isTooExpensive = owned < price;
  show(_missingText, isTooExpensive);
  if (isTooExpensive) _missingText->SetValue(price - owned);
}

void HuntBuffsSelectPopup::Init(const Ptr<HuntPack>& data, const Ptr<MainPack>& main) {
  _data = data;
  _main = main;

  _resetResPad->Init(ResourceType::hunt_tokens, AppSettings::Global()->hunt_buffs_change_price);
  ResourceButton::Create(_resetButton, _resetResPad, [] { run(HuntController::Instance().OnClickChangeBuff()); });
  setClick(_continueButton, this, [this] { Close(); });

  data->ChangeBuffAction.add(this, &HuntBuffsSelectPopup::ChangeBuff);
  data->SelectBuffAction.add(this, &HuntBuffsSelectPopup::UpdateListBuff);
  UpdateListBuff();
}

// Shows the player's buffs, the offered ones, and the buttons that he can use now.
void HuntBuffsSelectPopup::UpdateListBuff() {
  _buffsBlock->Init(*_data);
  ShowNewestBuff();
  ShowOffer();

  bool hasTakenBuff = !_data->RandomSelect().empty();
  show(_resetButton, !hasTakenBuff);  // replaces the whole offer

  bool canClose = !MustTakeBuff();
  show(_continueButton, canClose);
  if (canClose) AllowClosing();
}

// Shows the offered buffs, and which of them the player has taken.
void HuntBuffsSelectPopup::ShowOffer() {
  auto offered = _data->RandomBuffs();
  auto takenIndexes = _data->RandomSelect();
  bool costsNothing = IsNextBuffForFree();

  for (int i = 0; i < std::ssize(_selectBlocks); ++i) {
    auto type = ListExtensions::GetByIndex(offered, i, PlayerBuffType::none);
    bool isTaken = takenIndexes.has(i);
    _selectBlocks[i]->Init(type, isTaken, costsNothing);
  }
}

// Returns whether the next buff that the player takes costs nothing.
bool HuntBuffsSelectPopup::IsNextBuffForFree() const { return _data->RandomSelect().size() < FreeBuffCount(); }

// Returns whether the player must take another buff before he can close the popup. He can't leave out a buff that
// costs nothing.
bool HuntBuffsSelectPopup::MustTakeBuff() const {
  bool areAllTaken = _data->RandomSelect().size() >= _data->RandomBuffs().size();
  return IsNextBuffForFree() && !areAllTaken;
}

// Shows the buff that the player has taken last, or asks him to take one.
void HuntBuffsSelectPopup::ShowNewestBuff() {
  auto takenIndexes = _data->RandomSelect();
  bool hasTaken = !takenIndexes.empty();
  show(_pickSwitches, !hasTaken);
  show(_pickedSwitches, hasTaken);
  show(_newestBuffImage, hasTaken);
  if (!hasTaken) return;

  auto newest = ListExtensions::GetByIndex(_data->RandomBuffs(), takenIndexes.back(), PlayerBuffType::none);
  _newestBuffImage->setSprite(IconSetting::Icons().hunt.GetPlayerBuff(newest));
}

// Returns how many buffs the player gets for free before the next boss. This is one buff. Before the first boss,
// owners of an event pass get two.
size_t HuntBuffsSelectPopup::FreeBuffCount() const {
  bool hasSecondFreeBuff = _main->current_event->HasEventPass() && _data->boss_id == 1;
  return hasSecondFreeBuff ? 2 : 1;
}

void HuntBuffsSelectPopup::ChangeBuff() {
  _animator->play(_animator->state());  // plays the opening animation again
  UpdateListBuff();
}
