#include "game/events/spin/roulette.h"

#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/core/sound_manager.h"
#include "game/events/event_chest.h"
#include "game/events/spin/spin_answers.h"
#include "game/ui/slots/resource_slot.h"

DESCRIBE_COMPONENT(RouletteSector);
DESCRIBE_COMPONENT(Roulette);

namespace {
constexpr int laps = 2;
constexpr float pulseScale = 1.4f;
constexpr double pulseUpSeconds = 0.5, pulseDownSeconds = 0.2;
}  // namespace

Ref<ResourceSlot> CreateSpinPrize(const Ref<SceneObject>& container, const SpinDrawAwards& entry, SpinPack& data,
                                  MainPack& main) {
  uint64_t amount = entry.Item->Value();
  auto slot = ResourceSlot::Create(container, entry.Item->AwardType,
                                   amount ? amount : data.spins_loot_dynamic.GetByIndex(entry.key));
  if (slot && slot->AwardType == AwardType::artifact_part) ShowEventArtifactShard(*slot, main);
  return slot;
}

void RouletteSector::SetCloth(size_t index) {
  for (size_t i = 0; i < _cloths.size(); ++i) show(_cloths[i], i == index % _cloths.size());
}

void RouletteSector::SetActiveState(bool on) {
  show(_activeBg, on);
  object().setSorting(on ? 1 : 0);         // before its neighbours
}

void Roulette::Init(SpinPack& data, MainPack& main, const List<Ptr<SpinDrawAwards>>& infos) {
  _slide.kill();
  _prizeContainer->destroyChildren();
  _sectorsList.clear();
  for (const auto& entry : infos) {
    if (!entry || !entry->Item) continue;
    auto sector = _roulleteSector.instantiate(_prizeContainer);
    sector->object().name = std::to_string(_sectorsList.size());
    sector->SetCloth(_sectorsList.size());
    CreateSpinPrize(sector->AwardContainer(), *entry, data, main);
    _sectorsList.push_back(sector);
  }
  _objWidth = _sectorsList.empty() ? 0 : _sectorsList.front()->object().size().x;
  _objWidthAll = _objWidth * static_cast<float>(_sectorsList.size());
  MoveTo(_way);
}

void Roulette::Aim(int sectorId) {
  _slide.kill();
  _lastSector = std::clamp(sectorId - 1, 0, static_cast<int>(_sectorsList.size()) - 1);
  for (const auto& sector : _sectorsList) sector->SetActiveState(false);
}

void Roulette::SpinToSector(int sectorId) {
  if (_sectorsList.empty()) return;
  AnimateIco();
  Aim(sectorId);
  float destination = laps * _objWidthAll + static_cast<float>(_lastSector) * _objWidth;
  auto step = [this](float way) {
    MoveTo(way);
    TickAtNextSector();
  };
  _slide = animateNumber(this, std::fmod(_way, _objWidthAll), destination, _animationTime, step)
               .ease(Ease::circ_out)
               .then([this] {
                 _sectorsList[_lastSector]->SetActiveState(true);       // it has come to rest
                 OnSpinEnd(_lastSector);
               });
}

void Roulette::JumpToSector(int sectorId) {
  if (_sectorsList.empty()) return;
  Aim(sectorId);
  _currentSector = _lastSector;
  MoveTo(static_cast<float>(_lastSector) * _objWidth);
  OnSpinEnd(_lastSector);
}

// Each sector stands in the lap that is nearest to the centre.
void Roulette::MoveTo(float way) {
  _way = way;
  for (float x = -way; const auto& sector : _sectorsList) {
    sector->object().setPosition({std::remainder(x, _objWidthAll), 0});
    x += _objWidth;
  }
}

int Roulette::SectorAtCentre() const {
  return static_cast<int>(std::lround(_way / _objWidth) % std::ssize(_sectorsList));
}

void Roulette::TickAtNextSector() {
  int centre = SectorAtCentre();
  if (std::exchange(_currentSector, centre) != centre) SoundManager::PlaySound("RouletteSector");
}

void Roulette::AnimateIco() {
  _spinAnimationSequence.reset();
  _spinAnimationSequence = Sequence(this)
                               .append(scaleTo(_spinIco, pulseScale, pulseUpSeconds))
                               .append(scaleTo(_spinIco, 1.f, pulseDownSeconds));
}
