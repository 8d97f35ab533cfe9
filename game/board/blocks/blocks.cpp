#include "game/board/blocks/blocks.h"

#include "engine/draw/label.h"
#include "engine/motion/animator.h"
#include "engine/motion/operation.h"
#include "engine/motion/particles.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/grid/cell.h"
#include "game/config/assets/icon_setting.h"
#include "game/core/big_digit_format.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(HardBlock);
DESCRIBE_COMPONENT(SoftBlock);
DESCRIBE_COMPONENT(DynamiteBoardItem);
DESCRIBE_COMPONENT(FlashlightBoardItem);
DESCRIBE_COMPONENT(DestroyBlockEffect);
OPERATION(SoftBlock, BattleEvent);

void HardBlock::Dissable() {
  if (!IsFreeze) object().destroy();
}

void SoftBlock::SetHealth(int health) {
  _health = health;
  if (health <= 0) return;

  // There is a type for each health. A block with health 3 is a soft_block_3.
  int firstType = static_cast<int>(FigureType::soft_block_1);
  ItemType = static_cast<FigureType>(firstType + health - 1);
}

void SoftBlock::Init(int health, ExtBlockType type) {
  bool hasChanged = health != _health || type != ExtItemType;
  if (hasChanged) SetExtTypeBlock(type, health);
}

void SoftBlock::SetExtTypeBlock(ExtBlockType type, int health) {
  ExtItemType = type;
  SetHealth(health);
  SetSpriteByHealth();
}

void SoftBlock::Repair(ExtBlockType type, int health, float duration) {
  ExtItemType = type;
  SetHealth(health);

  // Hides the mark of repaired crates, and the old number of layers, until the effect has ended.
  show(_repairSwitcher, false);
  show(_hitsLeftSwitch, false);
  start(ShowRepaired(duration));
}

Task<> SoftBlock::ShowRepaired(float duration) {
  co_await seconds(duration);
  if (!IsDestroy()) SetSpriteByHealth();
}

// Shows the picture for the crate's kind and health.
void SoftBlock::SetSpriteByHealth() {
  show(_zombieHandSwitcher, ExtItemType == ExtBlockType::zombie_hand);
  show(_ashesSwitcher, ExtItemType == ExtBlockType::ashes);
  show(_repairSwitcher, ExtItemType == ExtBlockType::repair);
  show(_poisonEffectSwitcher, ExtItemType == ExtBlockType::poison);

  // A zombie hand and ashes have no picture of a crate.
  bool isCrate = ExtItemType != ExtBlockType::zombie_hand && ExtItemType != ExtBlockType::ashes;
  Sprite crate = IconSetting::Icons().figures.softBlock.GetSprite(_health, ExtItemType);
  SetSprite(isCrate ? crate : Sprite());

  // A block that breaks at the next hit shows no number.
  show(_hitsLeftSwitch, _health > 1);
  setText(_hitsLeftText, std::to_string(_health));
}

void SoftBlock::ReduceHealth() {
  if (_health <= 1) return DestroyBlock();

  SetHealth(_health - 1);
  get<Animator>()->setTrigger("softblock_hit");
  SoundManager::PlaySound("Crate_hit");
}

// Breaks the crate, whatever its health.
void SoftBlock::DestroyBlock() {
  _health = 0;
  get<Animator>()->resetTrigger("softblock_hit");
  get<Animator>()->setTrigger("softblock_destroy");

  if (_onRemovedCallback) _onRemovedCallback();
  ExtItemType = ExtBlockType::none;  // only now, because the callback chooses the effect by this type
}

void SoftBlock::ShowSecurityAlarm(bool state) { show(_securityAlarm, state); }

void SoftBlock::BattleEvent(const Text& event) {
  if (event == "softblock_swap" && !IsDestroy()) SetSpriteByHealth();  // at the start of the clip for a hit
  if (event == "softblock_dead") Remove();  // at the end of the clip for the break
}

// Returns the block to its pool. Before that, clears the callback, the health and the pending animations, because
// the Board will use the same object again for a new block.
void SoftBlock::Remove() {
  LeaveCell();  // does nothing if a figure has fallen into the cell while the block was breaking
  _onRemovedCallback = nullptr;
  _health = 0;
  for (const char* trigger : {"softblock_hit", "softblock_destroy"}) get<Animator>()->resetTrigger(trigger);
  Despawn();
}

void DynamiteBoardItem::Init(int health) {
  Health = health;
  SetCountdown(health);
}

void DynamiteBoardItem::SetCountdown(int index) {
  show(_count0, index == 0);
  show(_count1, index == 1);
  show(_count2, index == 2);
  show(_count3, index == 3);
}

void FlashlightBoardItem::Init(int health) {
  if (health < _health) SoundManager::PlaySound("Glass_break");
  _health = health;
  ItemType = IsOff() ? FigureType::flash_light_0 : FigureType::flash_light_1;
  ShowState();
}

void FlashlightBoardItem::ShowState() { get<Animator>()->setFlag("break", IsOff()); }

void DestroyBlockEffect::SetCoins(uint64_t count) { setText(_coinsText, BigDigitFormat::Get(count)); }

void DestroyBlockEffect::Play() {
  show(object().all<Particles>(/*alsoHidden=*/true), true);
  SoundManager::PlaySound(_sound);
  Despawn(_showTime);
}
