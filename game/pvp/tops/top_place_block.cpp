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
constexpr float riseDistance = 90;
constexpr double riseSeconds = 0.24;
constexpr double secondsBetweenPlaces = 0.08;

// Returns how long a place of the podium waits before it appears. The third place appears first, and the first
// place last. So each hero is drawn in a different frame, and no frame takes too long.
double SecondsUntilRise(int place) {
  int turn = TopPlaceBlock::Places + 1 - place;  // 1 for the third place, 3 for the first
  return turn * secondsBetweenPlaces;
}

// Returns an entry for a member of a clan, so that the podium can show him like a player of a leaderboard.
Ptr<TopData> EntryOf(const ClanUser& member, int place) {
  auto entry = make<TopData>(TopData{.id = member.id,
                                     .nick = member.nick,
                                     .level = member.level,
                                     .value = static_cast<uint64_t>(std::max(member.points, 0)),
                                     .skin = member.skin,
                                     .equipment = member.equipment,
                                     .banner_vis = member.banner_vis,
                                     .gloves_id = member.gloves_id,
                                     .banner_id = member.banner_id});
  entry->Init(place);
  return entry;
}
}  // namespace

void TopPlacePlayerBlock::Init(const Ptr<TopData>& entry) {
  _data = entry;
  show(_infoSwitch, true);
  show(_freeSwitch, false);
  setText(_playerText, entry->nick);
  setText(_clanText, entry->cln_name);
  setText(_levelText, std::to_string(entry->level));
  setText(_valueText, std::to_string(entry->value));
  run(StepUp(entry));
}

// Moves this place of the podium up. The player's hero appears when the movement begins.
Task<> TopPlacePlayerBlock::StepUp(Ptr<TopData> entry) {
  double delay = SecondsUntilRise(entry->Place);
  tween::completeAll(object());
  shiftFrom(object(), {0, -riseDistance}, riseSeconds).ease(Ease::cubic_out).delay(delay);
  co_await seconds(delay);

  bool isStillShown = isAlive() && _data == entry;
  if (isStillShown) SetCharacter();
}

void TopPlacePlayerBlock::SetCharacter() {
  if (!_data) return;

  if (!_character) _character = makeObject<Character>();
  _spawner->Init(_character, _data->skin, _data->GetWearingEquipment(), _data->gloves_id, _data->BannerId());
}

void TopPlacePlayerBlock::Clear() {
  _data = nullptr;
  show(_infoSwitch, false);
  show(_freeSwitch, false);
  SetClick({});
  if (!_character) return;

  _character->CancelRequests();  // a hero who is still loading would otherwise appear later
  _character->Dispose();
}

void TopPlacePlayerBlock::SetClick(std::function<void()> action) { _squareButton->ClickDown(std::move(action)); }
void TopPlacePlayerBlock::SetAwardIcon(const Sprite& sprite) { showSprite(_iconImage, sprite); }
void TopPlacePlayerBlock::ShowFree() { show(_freeSwitch, true); }

void TopPlaceBlock::Clear() {
  _clickAction = {};
  for (int place = 1; place <= Places; ++place) GetByPlace(place)->Clear();
}

void TopPlaceBlock::SetTop(TopType topType) {
  for (int place = 1; place <= Places; ++place) {
    GetByPlace(place)->SetAwardIcon(TopIcon(topType));
    GetByPlace(place)->ShowFree();  // until SetPlayer() fills the place
  }
}

void TopPlaceBlock::SetPlayer(const Ptr<TopData>& entry, const TopInfoAction& clickAction) {
  _clickAction = clickAction;
  Put(entry);
}

// Shows the first three members of a clan on the podium.
void TopPlaceBlock::SetPlayers(const List<Ptr<ClanUser>>& members) {
  int count = std::min(static_cast<int>(members.size()), Places);
  for (int place = 1; place <= count; ++place) {
    const auto& member = *members[static_cast<size_t>(place - 1)];
    Put(EntryOf(member, place));
  }
}

void TopPlaceBlock::Put(const Ptr<TopData>& entry) {
  auto block = GetByPlace(entry->Place);
  if (!block) return;

  block->SetClick([this, id = entry->id] { CallIfSet(_clickAction, id); });
  block->Init(entry);
}

Ref<TopPlacePlayerBlock> TopPlaceBlock::GetByPlace(int place) const {
  switch (place) {
    case 1: return _firstBlock;
    case 2: return _secondBlock;
    case 3: return _thirdBlock;
    default: return nullptr;
  }
}
