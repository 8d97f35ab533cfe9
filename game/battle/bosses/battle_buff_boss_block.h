// Shows how soon some buffs of a hunt's boss will work. The one that comes next has the largest words. Each of
// these buffs has an icon that fills up:
//
//   boss_hits_to_serial       after a number of the player's hits, the boss strikes back
//   boss_crushing_hit         after a number of turns, the boss hits harder once
//   boss_damage_low_health    the boss hits harder while his health is low
//
// The block only shows when the buffs will work. The server decides what they do. Call these functions in each
// turn, whatever buffs the boss has:
//
//   bool isFull = block->AddPlayerHits(3);         // after the player's hits
//   if (isFull) block->CheckHitsSerial();          // the boss strikes back: empties the icon
//   bool wasFull = block->CheckBossTurn();         // before the boss's hit: empties the icon if it is full
//   if (!wasFull) block->AddBossTurn(1);           // after the boss's hit
//   block->SetBossHitpoint(40);                    // in per cent, whenever the boss's health has changed
#pragma once
#include "engine/template/template.h"
#include "game/core/enums.h"

class Image;
class Label;
class PressArea;
class ProgressBar;
struct BattlePack;

// One icon.
class BattleBuffBossItem : public Component {
 public:
  COMPONENT(BattleBuffBossItem, Component);

  void Init(BossBuffType type, int limit);
  void SetProgress(int value);
  // Returns the hits, the turns, or the per cent of health that are left until the buff works.
  uint64_t StepsLeft() const { return _maximum - _curent; }
  float TurnsLeft() const;    // about how many turns are left until the buff works
  bool WorksForGood() const;  // it never has to be awaited again
  void ShowAsNext(bool isNext);
  void SetComplete(bool state) { _completeSwitch->setActive(state); }
  void ShowEffect(bool state) { _effectSwitch->setActive(state); }

 private:
  void WriteStepsLeft();

  REQUIRED_FIELD(_buffImage, Ref<Image>);
  REQUIRED_FIELD(_progressImage, Ref<Image>);
  REQUIRED_FIELD(_effectSpriteRender, Ref<Image>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_nextSwitch, Ref<SceneObject>);             // large words, for the buff that comes next
  REQUIRED_FIELD(_laterSwitch, Ref<SceneObject>);            // the same words, but small
  REQUIRED_FIELD(_nameTexts, List<Ref<Label>>);              // what the buff does: "Hits you back"
  REQUIRED_FIELD(_whenTexts, List<Ref<Label>>);              // when it will do so: "after 15 more hits"
  REQUIRED_FIELD(_buffButton, Ref<PressArea>);
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_effectSwitch, Ref<SceneObject>);           // hides itself when its animation has ended
  BossBuffType _type = BossBuffType::none;
  uint64_t _curent = 0, _maximum = 0;
  int _healthPercent = 0;  // of the buff boss_damage_low_health
};

class BattleBuffBossBlock : public Component {
 public:
  COMPONENT(BattleBuffBossBlock, Component);

  void Init(const Ptr<BattlePack>& pack);
  bool HasBuffs() const { return !_items.empty(); }  // the boss has at least one of the three buffs

  // With the buff boss_hits_to_serial, the boss strikes back after a number of hits. These functions count the
  // player's hits, and the buff's icon shows the count. If the boss doesn't have this buff, the results mean
  // nothing.
  bool AddPlayerHits(int count);  // returns whether the icon is full now
  bool CheckHitsSerial();         // if the icon is full, empties it and returns true

  // With the buff boss_crushing_hit, the boss hits harder after a number of turns. These functions count his turns,
  // and the buff's icon shows the count. If the boss doesn't have this buff, the result means nothing.
  void AddBossTurn(int count);
  bool CheckBossTurn();           // if the icon is full, empties it and returns true

  void SetBossHitpoint(int percent);  // the health that is left

 private:
  void InitBuff(BossBuffType type, int limit);
  void InitLastStand();
  void ShowNextBuff();
  bool Add(BossBuffType type, int& counter, int limit, int count);
  bool EmptyIfFull(BossBuffType type, int& counter, int limit);
  void SetComplete(BossBuffType type, bool state);
  void SetProgress(BossBuffType type, int count);
  void ShowEffect(BossBuffType type, bool state);

  REQUIRED_FIELD(_container, Ref<SceneObject>);
  FIELD(_prefab, TemplateOf<BattleBuffBossItem>);

  Map<BossBuffType, Ref<BattleBuffBossItem>> _items;
  int _playerHits = 0, _playerHitsLimit = 0;
  int _bossTurn = 0, _bossTurnLimit = 0;
  int _bossHitpointPercent = 0;       // the health that the boss has lost, in per cent; not what is left
  int _bossHitpointPercentLimit = 0;  // if the boss has lost more than this, boss_damage_low_health works
};
