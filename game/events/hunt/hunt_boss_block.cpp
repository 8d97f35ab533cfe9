#include "game/events/hunt/hunt_boss_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/hunt_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/while_alive.h"
#include "game/events/game_event_controller.h"
#include "game/events/hunt/hunt_buffs.h"
#include "game/events/hunt/hunt_controller.h"
#include "game/events/hunt_reward_block.h"
#include "game/ui/loading/circle_loading.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/screen_space.h"
#include "game/ui/widgets/timer_item.h"

// A button that sells one kind of debuff, which makes the current boss weaker.
class DebuffItem : public Component {
 public:
  COMPONENT(DebuffItem, Component);
  void Init(const std::function<void(DebuffBossType type)>& clickBuyAction, const HuntPack& data);

 private:
  FIELD(_debuffBossType, DebuffBossType) = DebuffBossType::none;
  REQUIRED_FIELD(_debuffText, Ref<Label>);             // what the debuff does, on the button
  REQUIRED_FIELD(_debuffButton, Ref<Button>);
  REQUIRED_FIELD(_buyResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_debuffUseSwitch, Ref<SceneObject>);  // replaces the button if the player can't buy more
  REQUIRED_FIELD(_debuffUseText, Ref<Label>);          // what the debuff does, in `_debuffUseSwitch`
  REQUIRED_FIELD(_debuffCountSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_countText, Ref<Label>);              // how often the player has bought the debuff
};

DESCRIBE_COMPONENT(DebuffItem);
DESCRIBE_COMPONENT(HuntBossBlock);
DESCRIBE_COMPONENT(HuntBossCompleteBlock);

namespace {
// Returns how often the player can buy a debuff against the current boss.
int LimitOf(DebuffBossType type, const HuntBossWeaking& rules, const HuntPack& data) {
  // A debuff of this type switches off one buff of the boss. So the player can buy as many as the boss has buffs.
  if (type == DebuffBossType::null_buff) return static_cast<int>(data.BossBuffs().size());
  return rules.stack_count;
}

constexpr size_t mostExplainedBuffs = 2;  // there is no room to explain more buffs
}  // namespace

// Shows a button that buys the debuff. If the player can't buy more of it, only shows what the debuff does.
void DebuffItem::Init(const std::function<void(DebuffBossType type)>& clickBuyAction, const HuntPack& data) {
  auto type = _debuffBossType;
  auto rules = AppSettings::Global()->GetBossWeakingByKey(nameOf(type));
  if (!rules) return;

  int count = data.GetBossWeakingCount(type);
  int limit = LimitOf(type, *rules, data);
  bool hasBought = count > 0;
  bool canBuy = count < limit;
  object().setActive(limit > 0);  // a boss without buffs has none to switch off

  Text effect = LocalizeKey::GetDebuffBossName(type, rules->value);
  _debuffText->setText(effect);
  _debuffUseText->setText(effect);

  show(_debuffButton, canBuy);
  show(_debuffCountSwitch, hasBought);
  _countText->setText(JsonLocalization::Localize("Popup.Hunt.bought_label", {count, limit}));
  show(_debuffUseSwitch, !canBuy);

  _buyResPad->Init(ResourceType::hunt_tokens, rules->price);
  ResourceButton::Create(_debuffButton, _buyResPad, [clickBuyAction, type] { clickBuyAction(type); });
}

// Shows whether the player has beaten the boss, can fight him now, or has to beat others first.
void HuntBossBlock::Init(const Ptr<HuntBoss>& info, const Ptr<HuntPack>& data, MainPack& main) {
  _info = info;
  _data = data;
  Text bossName = LocalizeKey::GetCharacterName(info->keyword);
  for (const auto& name : _bossName) name->setText(bossName);
  _weakenText->SetValue(bossName);
  _placeText->setText(
      JsonLocalization::Localize("Popup.Hunt.place_label", {info->id, AppSettings::Events()->BossIdMax()}));

  bool isBeaten = info->id < data->boss_id;
  if (isBeaten) return ObjectsStateSwitch(State::win);

  uint64_t coins = data->GetValueLoot(AwardType::coins, info->id);
  _rewardBlock->Init(info->awards, coins, main);

  bool isCurrent = info->id == data->boss_id;
  if (isCurrent) ShowCurrentBlock();
  else ShowLockedBlock();
}

// Shows the parts of the block that belong to this state, and sets the height of the block.
void HuntBossBlock::ObjectsStateSwitch(State state) {
  show(_winBlockSwitch, state == State::win);
  show(_allContent, state != State::win);
  show(_currentSwitch, state == State::current);
  show(_isFooterButtons, state == State::current);
  show(_lockBlockSwitch, state == State::lock);
  show(_darkening, state == State::lock);

  object().setSize({object().size().x, HeightFor(state)});
}

float HuntBossBlock::HeightFor(State state) const {
  if (state == State::win) return _layoutWinHeight;
  if (state == State::lock) return _layoutCloseHeight;
  return _layoutWinHeightDefault;  // the height for the current boss
}

// Shows a boss whom the player can't fight yet. The number of his buffs is known already, but not which ones they
// are. So the block shows empty icons.
void HuntBossBlock::ShowLockedBlock() {
  ObjectsStateSwitch(State::lock);
  show(_debuffSwitch, false);
  show(_defeatBlockSwitch, false);
  for (int i = 0; i < _info->buffs_count; ++i) AddBossBuff(BossBuffType::none);
  ShowBuffsBlock();
}

// Shows the boss whom the player fights next, with the buttons for the battle and for debuffs.
void HuntBossBlock::ShowCurrentBlock() {
  ObjectsStateSwitch(State::current);
  SetBattleButtons();
  InitDebuff();
  InitBossBuff();
}

void HuntBossBlock::SetBattleButtons() {
  // After a lost battle, the player has to pay for the next attempt. The button for this payment replaces the
  // button for the battle, and the parts of `_defeatBlockSwitch` replace the debuffs.
  bool mustPay = _data->no_attempt;
  show(_debuffSwitch, !mustPay);
  show(_battleButton, !mustPay);
  show(_defeatBlockSwitch, mustPay);
  show(_payBattleButton, mustPay);
  _ring->setPosition(mustPay ? _ringAfterDefeat : Vec2{});
  _skinPlace->setPosition(mustPay ? _skinAfterDefeat : Vec2{});

  setClick(_battleButton, this, [id = _info->id] { run(HuntController::Instance().ClickBattle(id)); });

  // Both buttons show what another try costs after a defeat. The button for the battle only tells the price in
  // advance. With the other button, the player pays it after a defeat.
  int retryPrice = AppSettings::Global()->hunt_play_attempt_tokens;
  _nextTryPad->Init(ResourceType::hunt_tokens, retryPrice);
  _payBattleResPad->Init(ResourceType::hunt_tokens, retryPrice);
  ResourceButton::Create(_payBattleButton, _payBattleResPad,
                         [this] { run(HuntController::Instance().OnClickBuyBattle(ActionAfterPurchase())); });
}

// Returns a callback that updates the block after a purchase.
std::function<void()> HuntBossBlock::ActionAfterPurchase() {
  return WhileAlive(this, &HuntBossBlock::ShowCurrentBlock);
}

void HuntBossBlock::InitDebuff() {
  auto buy = [this](DebuffBossType type) {
    run(HuntController::Instance().OnClickBossDebuff(type, ActionAfterPurchase()));
  };
  for (const auto& item : _debuffItems) item->Init(buy, *_data);
}

// Shows the buffs of the boss, and marks those that the player has switched off.
void HuntBossBlock::InitBossBuff() {
  _buffBossContainer->destroyChildren();

  // A boss can have the same buff twice. Then each entry in `switchedOff` switches off only one of them.
  auto switchedOff = _data->NullBuffs();
  for (auto type : _data->BossBuffs()) {
    auto found = std::ranges::find(switchedOff, type);
    bool isSwitchedOff = found != switchedOff.end();
    if (isSwitchedOff) switchedOff.erase(found);
    AddBossBuff(type)->SetDisable(isSwitchedOff);
  }
  ShowBuffsBlock();
}

// Shows a title for the boss's buffs, and a text beside each. The icons of the buffs must have been created before.
void HuntBossBlock::ShowBuffsBlock() {
  auto buffs = _buffBossContainer->all<BuffItem>(/*alsoHidden=*/true);
  show(_buffsBossBlock, !buffs.empty());

  bool areAllOff = std::ranges::all_of(buffs, &BuffItem::IsDisable);
  show(_buffsTitle, !areAllOff);
  show(_allOffTitle, areAllOff);

  bool areKnown = _info->id == _data->boss_id;  // a later boss has only placeholders for his buffs
  show(_activeBuffsSwitch, areKnown && !areAllOff);

  bool areExplained = areKnown && buffs.size() <= mostExplainedBuffs;
  for (const auto& buff : buffs) {
    bool isExplained = areExplained && !buff->IsDisable();
    buff->ShowWords(isExplained ? buff->Hint() : LocalizeKey::NameInHint(buff->Hint()));
  }
}

Ref<BuffItem> HuntBossBlock::AddBossBuff(BossBuffType type) {
  auto item = _buffPrefab.instantiate(_buffBossContainer);
  item->Init(type);
  return item;
}

// Loads the picture of the boss when the player scrolls to him, and animates it only while it is visible.
void HuntBossBlock::OnShow() {
  _checkInScreenSpace->Init();
  _checkInScreenSpace->IsScreenAction.set(this, [this](bool isOnScreen) {
    bool isLoaded = _character->Body() != nullptr;
    if (isLoaded) _character->EnableAnimation(isOnScreen);
    else if (isOnScreen && !_isLoading) run(LoadCharacter());
  });
}

Task<> HuntBossBlock::LoadCharacter() {
  Scoped loading(_isLoading, true);
  auto handler = make<AddressableHandler>();
  _characterLoading->Init(handler);
  co_await _character->DownloadCharacterTask(_skinContainer, _info->keyword, untilDestroyed(), handler);

  bool isLoaded = isAlive() && _character->Body();
  if (!isLoaded) co_return;
  _characterLoading->Show(false);
  _character->Show(true);
  _character->EnableAnimation(_checkInScreenSpace->IsScreen);
}

void HuntBossCompleteBlock::Init(int secondsLeft, bool isFree, const std::function<void()>& clickResetAction) {
  _expTimer->Init(secondsLeft);
  show(_resetButton, isFree);
  show(_resetPriceButton, !isFree);
  setClick(_resetButton, this, clickResetAction);
  _resetResPad->Init(ResourceType::ruby, GameEventController::ResetPrice());
  ResourceButton::Create(_resetPriceButton, _resetResPad, clickResetAction);
}
