#include "game/pvp/tops/top_place_block.h"

#include "engine/motion/changes.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/character.h"
#include "game/board/fighters/player_spawner.h"
#include "game/core/call.h"
#include "game/pvp/tops/top_answers.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(TopPlacePlayerBlock);
DESCRIBE_COMPONENT(TopPlaceBlock);

namespace {
constexpr float stepRise = 90;
constexpr double riseSeconds = 0.24, secondsBetweenSteps = 0.08;
}  // namespace

void TopPlacePlayerBlock::Init(const Ptr<TopData>& entry) {
  _data = entry;
  show(_infoSwitch, true);
  setText(_playerText, entry->nick);
  setText(_clanText, entry->cln_name);
  setText(_levelText, std::to_string(entry->level));
  setText(_valueText, std::to_string(entry->value));
  run(StepUp(entry));
}

// The steps rise, third to first, each with its fighter: so no frame has to paint all three.
Task<> TopPlacePlayerBlock::StepUp(Ptr<TopData> entry) {
  double delay = (TopPlaceBlock::Places + 1 - entry->Place) * secondsBetweenSteps;
  tween::completeAll(object());
  shiftFrom(object(), {0, -stepRise}, riseSeconds).ease(Ease::cubic_out).delay(delay);
  co_await seconds(delay);
  if (isAlive() && _data == entry) SetCharacter();
}

void TopPlacePlayerBlock::SetCharacter() {
  if (!_data) return;
  if (!_character) _character = makeObject<Character>();
  _spawner->Init(_character, _data->skin, _data->GetWearingEquipment(), _data->gloves_id, _data->BannerId());
}

void TopPlacePlayerBlock::Clear() {
  _data = nullptr;
  show(_infoSwitch, false);
  SetClick({});
  if (!_character) return;
  ++_character->Fittings;                        // one who is still being fetched stays away
  _character->Dispose();
}

void TopPlacePlayerBlock::SetClick(std::function<void()> action) { _squareButton->ClickDown(std::move(action)); }
void TopPlacePlayerBlock::SetAwardIcon(const Sprite& sprite) { showSprite(_iconImage, sprite); }

void TopPlaceBlock::Clear() {
  _clickAction = {};
  for (int place = 1; place <= Places; ++place) GetByPlace(place)->Clear();
}

void TopPlaceBlock::SetTop(TopType topType) {
  for (int place = 1; place <= Places; ++place) GetByPlace(place)->SetAwardIcon(TopIcon(topType));
}

void TopPlaceBlock::SetPlayer(const Ptr<TopData>& entry, const TopInfoAction& clickAction) {
  _clickAction = clickAction;
  Put(entry);
}

void TopPlaceBlock::SetPlayers(const List<Ptr<ClanUser>>& members) {
  for (int place = 0; const auto& member : members) {
    if (++place > Places) return;
    auto entry = make<TopData>(TopData{.id = member->id,
                                       .nick = member->nick,
                                       .level = member->level,
                                       .value = static_cast<uint64_t>(std::max(member->points, 0)),
                                       .skin = member->skin,
                                       .equipment = member->equipment,
                                       .banner_vis = member->banner_vis,
                                       .gloves_id = member->gloves_id,
                                       .banner_id = member->banner_id});
    entry->Init(place);
    Put(entry);
  }
}

void TopPlaceBlock::Put(const Ptr<TopData>& entry) {
  auto block = GetByPlace(entry->Place);
  if (!block) return;
  block->SetClick([this, id = entry->id] { CallIfSet(_clickAction, id); });
  block->Init(entry);
}

Ref<TopPlacePlayerBlock> TopPlaceBlock::GetByPlace(int place) const {
  return place == 1 ? _firstBlock : place == 2 ? _secondBlock : place == 3 ? _thirdBlock : nullptr;
}
