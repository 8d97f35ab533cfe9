// Roulette is a row of sectors, each with a prize of the spin event. The row slides to the left, and stops at the
// prize that the player has won. A sector that leaves the row on the left comes back on the right.
//
//   roulette->Init(data, main, AppSettings::Global()->spin_draw_awards);
//   roulette->SpinToSector(key);          // the first sector has the key 1
#pragma once
#include "engine/core/action.h"
#include "engine/motion/tween.h"
#include "engine/template/template.h"

class Label;
class ResourceSlot;
struct MainPack;
struct SpinDrawAwards;
struct SpinPack;

// Creates the slot that shows a prize with its amount. Returns null if there is no slot for this type of award.
Ref<ResourceSlot> CreateSpinPrize(const Ref<SceneObject>& container, const SpinDrawAwards& entry, const SpinPack& data,
                                  MainPack& main);

// One sector of the row. It looks like a toy kite with a prize on it.
class RouletteSector : public Component {
 public:
  COMPONENT(RouletteSector, Component);

  // Colours the sector. `index` is the sector's place in the row. Sectors side by side get different colours.
  void SetColor(size_t index);
  const Ref<SceneObject>& AwardContainer() const { return _awardContainer; }
  // `nameText` is the name below the prize. The mark of a won prize repeats it, with the amount.
  void SetPrize(const ResourceSlot& slot, Ref<Label> nameText);
  void ShowName(bool on);
  void SetActiveState(bool on);                  // highlights the sector and draws it in front of the others
  void SetDarkened(bool on);                     // for the sectors that the player hasn't won

 private:
  REQUIRED_FIELD(_activeBg, Ref<SceneObject>);
  REQUIRED_FIELD(_wonSwitch, Ref<SceneObject>);  // a mark in front of the prize: the player has won it
  REQUIRED_FIELD(_wonText, Ref<Label>);          // "5 Rubies"
  REQUIRED_FIELD(_awardContainer, Ref<SceneObject>);
  FIELD(_cloths, List<Ref<SceneObject>>);
  Ref<Label> _nameText;                          // the name of the prize
};

class Roulette : public Component {
 public:
  COMPONENT(Roulette, Component);

  void Init(const SpinPack& data, MainPack& main, const List<Ptr<SpinDrawAwards>>& infos);
  // These functions bring the sector with this key to the centre. If no sector has this key, they take the sector
  // with the nearest key.
  void SpinToSector(int sectorKey);  // with an animation, which takes AnimationTime() seconds
  void JumpToSector(int sectorKey);  // without an animation
  bool IsSpinning() const { return _slide.isPlaying(); }
  float AnimationTime() const { return _animationTime; }

  // Runs when a sector has come to the centre, after a spin or a jump. The argument is the index of the sector,
  // which is its key minus 1.
  Action<int> OnSpinEnd;

 private:
  Ref<RouletteSector> AddSector();
  void SetTarget(int sectorKey);
  void MoveTo(float distance);
  void FinishSpin();
  int SectorAtCentre() const;
  void PlaySoundAtNextSector();
  void AnimateIco();

  FIELD(_roulleteSector, TemplateOf<RouletteSector>);
  FIELD(_namePrefab, Template);      // the name below each prize
  REQUIRED_FIELD(_prizeContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_spinIco, Ref<SceneObject>);
  FIELD(_animationTime, float) = 3;
  FIELD(_centreScale, float) = 1;    // how much larger a sector is when it stands at the centre

  List<Ref<RouletteSector>> _sectorsList;
  float _objWidth = 0;               // of one sector
  float _objWidthAll = 0;            // of all sectors
  float _distance = 0;               // how far the row has moved to the left; 0 at the first sector
  int _lastSector = 0;               // the index of the sector at which the row will stop
  int _currentSector = 0;            // the index of the sector that passes the centre now
  Tween _slide;
  Tween _spinAnimationSequence;
};
