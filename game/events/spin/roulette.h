// The row of prize kites at the fair. It has no end: a kite that leaves on the left comes back on the right.
#pragma once
#include "engine/core/action.h"
#include "engine/motion/tween.h"
#include "engine/template/template.h"

class ResourceSlot;
struct MainPack;
struct SpinDrawAwards;
struct SpinPack;

// The slot of one string's prize, with the amount of the player's level. None for a kind that has no slot.
Ref<ResourceSlot> CreateSpinPrize(const Ref<SceneObject>& container, const SpinDrawAwards& entry, SpinPack& data,
                                  MainPack& main);

class RouletteSector : public Component {
 public:
  COMPONENT(RouletteSector, Component);

  void SetCloth(size_t index);             // they take turns
  const Ref<SceneObject>& AwardContainer() const { return _awardContainer; }
  void SetActiveState(bool on);

 private:
  REQUIRED_FIELD(_activeBg, Ref<SceneObject>);
  REQUIRED_FIELD(_awardContainer, Ref<SceneObject>);
  FIELD(_cloths, List<Ref<SceneObject>>);
};

class Roulette : public Component {
 public:
  COMPONENT(Roulette, Component);

  Action<int> OnSpinEnd;                   // the index of the sector, after a slide or a jump

  void Init(SpinPack& data, MainPack& main, const List<Ptr<SpinDrawAwards>>& infos);
  // Keys count from 1; one beyond either end means that end's sector.
  void SpinToSector(int sectorId);         // after two whole laps
  void JumpToSector(int sectorId);
  bool IsSpinning() const { return _slide.isPlaying(); }
  float AnimationTime() const { return _animationTime; }

 private:
  void Aim(int sectorId);
  void MoveTo(float way);
  int SectorAtCentre() const;
  void TickAtNextSector();
  void AnimateIco();

  FIELD(_roulleteSector, TemplateOf<RouletteSector>);
  REQUIRED_FIELD(_prizeContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_spinIco, Ref<SceneObject>);
  FIELD(_animationTime, float) = 3;

  List<Ref<RouletteSector>> _sectorsList;
  float _objWidth = 0, _objWidthAll = 0;
  float _way = 0;  // how far the row has moved to the left; 0 has the first sector at the centre
  int _lastSector = 0, _currentSector = 0;
  Tween _slide, _spinAnimationSequence;
};
