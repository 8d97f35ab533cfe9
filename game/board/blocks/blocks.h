// What stands on the board and never falls: soft blocks, holes, lanterns and fireworks, and the effects in which they
// end.
#pragma once
#include "game/board/grid/board_item.h"
#include "game/core/memory_pool.h"

class Animator;
class Label;

// A scorch or a dent: it stays until the server takes it away.
class HardBlock : public BoardItem {
 public:
  COMPONENT(HardBlock, BoardItem);
  void Dissable() override;
};

// A soft block. Every figure of a chain that leaves beside it takes one of its hits; its mark tells its kind.
class SoftBlock : public BoardItem {
 public:
  COMPONENT(SoftBlock, BoardItem);
  using Pool = MemoryPool<SoftBlock>;

  void Init(int health, ExtBlockType type);
  void SetExtTypeBlock(ExtBlockType type, int health);
  void Repair(ExtBlockType type, int health, float duration);  // it is whole at once, and looks so after that time
  void SetSpriteByHealth();
  void ReduceHealth();
  void DestroyBlock();
  bool IsBreak() const { return _health > 0 && _health != 3; }
  bool IsDestroy() const { return _health == 0; }
  void ShowSecurityAlarm(bool state);
  void SetRemovedCallback(std::function<void()> callback) { _onRemovedCallback = std::move(callback); }
  void BattleEvent(const Text& event);  // from its clips
  void Remove() override;

 private:
  void SetHealth(int health);
  Task<> ShowRepaired(float duration);

  REQUIRED_FIELD(_poisonEffectSwitcher, Ref<SceneObject>);
  REQUIRED_FIELD(_securityAlarm, Ref<SceneObject>);
  REQUIRED_FIELD(_zombieHandSwitcher, Ref<SceneObject>);
  REQUIRED_FIELD(_ashesSwitcher, Ref<SceneObject>);
  REQUIRED_FIELD(_repairSwitcher, Ref<SceneObject>);
  int _health = 0;
  std::function<void()> _onRemovedCallback;
};

// A firework that counts down to its blast.
class DynamiteBoardItem : public BoardItem {
 public:
  COMPONENT(DynamiteBoardItem, BoardItem);

  int Health = 0;
  void Init(int health);
  void SetCountdown(int index);

 private:
  REQUIRED_FIELD(_count0, Ref<SceneObject>);
  REQUIRED_FIELD(_count1, Ref<SceneObject>);
  REQUIRED_FIELD(_count2, Ref<SceneObject>);
  REQUIRED_FIELD(_count3, Ref<SceneObject>);
};

// A lantern. A chain beside it breaks it, and the cells around it go dark.
class FlashlightBoardItem : public BoardItem {
 public:
  COMPONENT(FlashlightBoardItem, BoardItem);

  void Init(int health);
  void ShowState();
  void ReduceHealth() { Init(std::max(_health - 1, 0)); }
  bool IsOff() const { return _health == 0; }

 private:
  int _health = 1;
};

class DestroyBlockEffect : public PoolItem {
 public:
  COMPONENT(DestroyBlockEffect, PoolItem);
  using Pool = MemoryPool<DestroyBlockEffect>;

  float LifeTime() const { return _showTime; }
  void SetCoins(uint64_t count);
  void Play();

 private:
  FIELD(_showTime, float) = 2;
  FIELD(_coinsText, Ref<Label>);
  FIELD(_sound, Text);
};
