#include "game/pvp/tops/top_place_block.h"

#include "engine/draw/label.h"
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

void RemoveLastLetter(Text& text) {
  auto isInsideLetter = [](char byte) { return (static_cast<unsigned char>(byte) & 0xC0) == 0x80; };  // in UTF-8
  while (!text.empty() && isInsideLetter(text.back())) text.pop_back();
  if (!text.empty()) text.pop_back();
}

// Writes a name that a player has chosen. Ends a very long one early, so that its letters don't get too small to
// read: "Bartholomew the…".
void WriteName(const Ref<Label>& label, Text name) {
  if (!label) return;

  constexpr float smallestLetters = 0.85f;  // as a share of the label's letters
  float room = label->object().size().x / smallestLetters;
  bool isTooLong = label->widthOf(name) > room;
  while (isTooLong && !name.empty() && label->widthOf(name + "…") > room) RemoveLastLetter(name);
  label->setText(isTooLong ? name + "…" : name);
}

// A name of two words may take two lines of smaller letters.
bool FitsInTwoLines(const Label& label, const Text& name) {
  auto space = name.find(' ');
  if (space == Text::npos) return false;

  constexpr float lettersInTwoLines = 0.7f;  // as a share of the label's letters
  float room = label.object().size().x / lettersInTwoLines;
  return label.widthOf(name.substr(0, space)) <= room && label.widthOf(name.substr(space + 1)) <= room;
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
  bool fitsInTwoLines = _playerText && FitsInTwoLines(*_playerText, entry->nick);
  if (fitsInTwoLines) _playerText->setText(entry->nick);
  else WriteName(_playerText, entry->nick);

  WriteName(_clanText, entry->cln_name);
  setText(_levelText, std::to_string(entry->level));
  setText(_valueText, std::to_string(entry->value));
  run(StepUp(entry));
}

// Moves this place of the podium up, and then shows the player's hero.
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
    GetByPlace(place)->ShowFree();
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
