#include "game/events/spin/roulette.h"

#include "engine/draw/view.h"
#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/core/big_digit_format.h"
#include "game/core/sound_manager.h"
#include "game/events/event_awards.h"
#include "game/events/spin/spin_answers.h"
#include "game/ui/slots/resource_slot.h"

DESCRIBE_COMPONENT(RouletteSector);
DESCRIBE_COMPONENT(Roulette);

namespace {
constexpr int laps = 2;  // how often the whole row of prizes passes in one spin
constexpr float pulseScale = 1.4f;
constexpr double pulseUpSeconds = 0.5;
constexpr double pulseDownSeconds = 0.2;
constexpr Color darkTint{0.62f, 0.58f, 0.72f};
constexpr Color noTint;  // white
}  // namespace

// Creates a slot that shows a prize of the roulette with its amount.
Ref<ResourceSlot> CreateSpinPrize(const Ref<SceneObject>& container, const SpinDrawAwards& entry, const SpinPack& data,
                                  MainPack& main) {
  // An amount of 0 means that the amount depends on the player's level. Then the server has sent it in `data`.
  uint64_t amount = entry.Item->Value();
  if (amount == 0) amount = data.spins_loot_dynamic.GetByIndex(entry.key);  // takes a key, in spite of its name

  auto slot = ResourceSlot::Create(container, entry.Item->AwardType, amount);
  if (slot && slot->AwardType == AwardType::artifact_part) ShowEventArtifactPiece(*slot, main);
  return slot;
}

void RouletteSector::SetColor(size_t index) {
  for (size_t i = 0; i < _cloths.size(); ++i) {
    bool isSelected = i == index % _cloths.size();
    show(_cloths[i], isSelected);
  }
}

void RouletteSector::SetPrize(const ResourceSlot& slot, Ref<Label> nameText) {
  Text name = nameText ? nameText->text() : "";
  _wonText->setText(JsonLocalization::Localize("Popup.Spin.won_prize_label", {BigDigitFormat::Get(slot.Count), name}));
  _nameText = std::move(nameText);
}

void RouletteSector::SetActiveState(bool on) {
  show(_activeBg, on);
  show(_wonSwitch, on);
  object().setSorting(on ? 1 : 0);
}

void RouletteSector::ShowName(bool on) { show(_nameText, on); }

void RouletteSector::SetDarkened(bool on) { object().get<Tint>()->setColor(on ? darkTint : noTint); }

// Creates a sector for each prize. The row keeps its position if it had sectors before.
void Roulette::Init(const SpinPack& data, MainPack& main, const List<Ptr<SpinDrawAwards>>& infos) {
  _slide.kill();
  _prizeContainer->destroyChildren();
  _sectorsList.clear();

  for (const auto& entry : infos) {
    if (!entry || !entry->Item) continue;

    auto sector = AddSector();
    auto slot = CreateSpinPrize(sector->AwardContainer(), *entry, data, main);
    if (!slot) continue;

    slot->HideFrame();  // because the sector itself is the frame
    sector->SetPrize(*slot, slot->ShowName(_namePrefab));
  }

  // The width of one sector, and of the whole row.
  _objWidth = _sectorsList.empty() ? 0 : _sectorsList.front()->object().size().x;
  _objWidthAll = _objWidth * static_cast<float>(_sectorsList.size());
  MoveTo(_distance);  // as far as the earlier row had moved
}

// Adds a sector without a prize to the end of the row.
Ref<RouletteSector> Roulette::AddSector() {
  size_t index = _sectorsList.size();
  auto sector = _roulleteSector.instantiate(_prizeContainer);
  sector->object().name = std::to_string(index);
  sector->SetColor(index);
  _sectorsList.push_back(sector);
  return sector;
}

// Stops the row, and stores at which sector it will stop next.
void Roulette::SetTarget(int sectorKey) {
  _slide.kill();

  int index = sectorKey - 1;  // the keys of the sectors begin at 1
  int highestIndex = static_cast<int>(_sectorsList.size()) - 1;
  _lastSector = std::clamp(index, 0, highestIndex);

  for (const auto& sector : _sectorsList) {
    sector->SetActiveState(false);
    sector->SetDarkened(false);
  }
}

void Roulette::SpinToSector(int sectorKey) {
  if (_sectorsList.empty()) return;

  AnimateIco();
  SetTarget(sectorKey);

  float start = std::fmod(_distance, _objWidthAll);
  float destination = laps * _objWidthAll + static_cast<float>(_lastSector) * _objWidth;
  auto move = [this](float distance) {
    MoveTo(distance);
    PlaySoundAtNextSector();
  };
  auto finish = [this] { FinishSpin(); };
  _slide = animateNumber(this, start, destination, _animationTime, move).ease(Ease::circ_out).then(finish);
}

void Roulette::FinishSpin() {
  const auto& won = _sectorsList[_lastSector];
  for (const auto& sector : _sectorsList) sector->SetDarkened(sector != won);
  won->SetActiveState(true);
  OnSpinEnd(_lastSector);
}

void Roulette::JumpToSector(int sectorKey) {
  if (_sectorsList.empty()) return;

  SetTarget(sectorKey);
  _currentSector = _lastSector;
  MoveTo(static_cast<float>(_lastSector) * _objWidth);
  OnSpinEnd(_lastSector);
}

// Places all sectors as if the row had moved to the left by `distance`. A sector that leaves the row on one side
// comes back on the other side.
void Roulette::MoveTo(float distance) {
  _distance = distance;

  float x = -distance;
  for (const auto& sector : _sectorsList) {
    // The centre is at 0. std::remainder() returns a position between -_objWidthAll / 2 and _objWidthAll / 2.
    float wrappedX = std::remainder(x, _objWidthAll);
    sector->object().setPosition({wrappedX, 0});

    // A sector is larger, the nearer it is to the centre. `closeness` is 1 at the centre, and 0 at the
    // next sector.
    float closeness = std::max(0.f, 1 - std::abs(wrappedX) / _objWidth);
    sector->object().setScale(1 + closeness * (_centreScale - 1));

    // The sectors further out are cut off by the edge of the screen, and so would be their names.
    sector->ShowName(std::abs(wrappedX) < 1.5f * _objWidth);
    x += _objWidth;
  }
}

int Roulette::SectorAtCentre() const {
  long sectorsPassed = std::lround(_distance / _objWidth);
  return static_cast<int>(sectorsPassed % std::ssize(_sectorsList));
}

void Roulette::PlaySoundAtNextSector() {
  int sector = SectorAtCentre();
  if (sector == _currentSector) return;

  _currentSector = sector;
  SoundManager::PlaySound("RouletteSector");
}

void Roulette::AnimateIco() {
  _spinAnimationSequence.reset();
  _spinAnimationSequence = Sequence(this)
                               .append(scaleTo(_spinIco, pulseScale, pulseUpSeconds))
                               .append(scaleTo(_spinIco, 1.f, pulseDownSeconds));
}
