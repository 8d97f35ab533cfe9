// The blocks of the board, which never fall, and the effects that are shown when they break.
#pragma once
#include "game/board/grid/board_item.h"
#include "game/core/memory_pool.h"

class Label;

// A hole that a meteorite or a drone has made in the board. Figures can't enter it.
class HardBlock : public BoardItem {
 public:
  COMPONENT(HardBlock, BoardItem);
  void Dissable() override;  // removes the hole from the board
};

// A soft block is a crate with a health from 1 to 6. It loses 1 for each chained figure in a cell beside it, and
// breaks at 0. Its ExtBlockType tells what kind of crate it is, for example `gold`.
//
//   block->Init(health, type);       // a new crate, which the Board has taken from the Pool
//   block->ReduceHealth();           // after a hit
//
// When the crate breaks, it plays an animation and then returns to the Pool by itself.
class SoftBlock : public BoardItem {
 public:
  COMPONENT(SoftBlock, BoardItem);
  using Pool = MemoryPool<SoftBlock>;

  // Sets the health and the kind of the crate. Changes the picture only if one of them differs from before.
  void Init(int health, ExtBlockType type);
  void SetExtTypeBlock(ExtBlockType type, int health);  // like Init(), but always sets the picture
  // Gives the crate the health that it has after a repair. The new picture appears only after `duration` seconds,
  // when the effect of the repair has ended.
  void Repair(ExtBlockType type, int health, float duration);

  void ReduceHealth();  // breaks the crate if its health was 1
  void DestroyBlock();  // breaks the crate, whatever its health
  // Returns whether a repair would change the crate. A repair sets the health to 3, even if it was higher before.
  bool IsBreak() const { return _health > 0 && _health != 3; }
  bool IsDestroy() const { return _health == 0; }  // also true while the crate's last animation is playing
  void ShowSecurityAlarm(bool state);  // a bell on the crate, in the anomaly "security system"
  // Sets a function that is called when the crate begins to break, before its last animation.
  void SetRemovedCallback(std::function<void()> callback) { _onRemovedCallback = std::move(callback); }
  void BattleEvent(const Text& event);  // the crate's animation clips call this
  void Remove() override;

 private:
  void SetHealth(int health);
  void SetSpriteByHealth();
  Task<> ShowRepaired(float duration);

  REQUIRED_FIELD(_poisonEffectSwitcher, Ref<SceneObject>);
  REQUIRED_FIELD(_securityAlarm, Ref<SceneObject>);
  REQUIRED_FIELD(_zombieHandSwitcher, Ref<SceneObject>);
  REQUIRED_FIELD(_ashesSwitcher, Ref<SceneObject>);
  REQUIRED_FIELD(_repairSwitcher, Ref<SceneObject>);
  FIELD(_hitsLeftSwitch, Ref<SceneObject>);  // a plate with the health, if that is more than 1
  FIELD(_hitsLeftText, Ref<Label>);
  int _health = 0;
  std::function<void()> _onRemovedCallback;
};

// Dynamite, which explodes after some turns. The screen shows it as a firework with a countdown. The server counts
// down, and the Board calls Init after each turn with the new number.
class DynamiteBoardItem : public BoardItem {
 public:
  COMPONENT(DynamiteBoardItem, BoardItem);

  int Health = 0;  // the number of turns until the explosion
  void Init(int health);

 private:
  void SetCountdown(int index);  // shows this number, from 0 to 3

  REQUIRED_FIELD(_count0, Ref<SceneObject>);
  REQUIRED_FIELD(_count1, Ref<SceneObject>);
  REQUIRED_FIELD(_count2, Ref<SceneObject>);
  REQUIRED_FIELD(_count3, Ref<SceneObject>);
};

// A lantern on the board. If the player chains a figure beside the lantern, it breaks, and the cells around it
// become dark.
class FlashlightBoardItem : public BoardItem {
 public:
  COMPONENT(FlashlightBoardItem, BoardItem);

  void Init(int health);  // 1 for a lantern that shines, and 0 for a broken one
  void ShowState();       // shows whether the lantern shines; Init calls this
  void ReduceHealth() { Init(std::max(_health - 1, 0)); }
  bool IsOff() const { return _health == 0; }

 private:
  int _health = 1;
};

// The effect that is shown where an item breaks or explodes. After `_showTime` seconds, the effect returns to its
// pool by itself.
class DestroyBlockEffect : public PoolItem {
 public:
  COMPONENT(DestroyBlockEffect, PoolItem);
  using Pool = MemoryPool<DestroyBlockEffect>;

  float LifeTime() const { return _showTime; }
  void SetCoins(uint64_t count);  // for the effect of a golden crate
  void Play();

 private:
  FIELD(_showTime, float) = 2;
  FIELD(_coinsText, Ref<Label>);
  FIELD(_sound, Text);
};
