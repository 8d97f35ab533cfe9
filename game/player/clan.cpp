#include "game/player/clan.h"

#include <fmt/format.h>

#include "engine/core/clock.h"
#include "engine/core/json.h"
#include "engine/core/language.h"
#include "engine/core/text.h"
#include "game/config/app_settings.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/string_extensions.h"

DESCRIBE(Clan);
DESCRIBE(ClanUser);
DESCRIBE(ClanTextData);
DESCRIBE(ClanMessage);

using namespace StringExtensions;
using namespace ListExtensions;

namespace {
// These functions read the two parts of a key such as "lab_2": the room `lab`, and its level 2.
ClanBuildType RoomType(const Text& key) { return GetEnumByInidex(ToStrings(key, '_'), 0, ClanBuildType::none); }
int32_t RoomLevel(const Text& key) { return GetIntByInidex(ToStrings(key, '_'), 1); }

// Returns a colour as text without its opacity: "#ff8800".
Text ColorText(const Color& color) {
  constexpr size_t lengthWithoutOpacity = 7;
  return lowered(printValue(color).substr(0, lengthWithoutOpacity));
}
}  // namespace

Emblem::Emblem(const Emblem& other)
    : FormIndex(other.FormIndex),
      SymbolIndex(other.SymbolIndex),
      PatternIndex(other.PatternIndex),
      FirstColor(other.FirstColor),
      SecondColor(other.SecondColor) {}

// Reads an emblem from the numbers of its form, symbol and pattern, and its two colours, separated by commas.
void Emblem::SetData(const Text& text) {
  if (text.empty()) return;

  auto parts = ToStrings(text, ',');
  FormIndex = GetIntByInidex(parts, 0);
  SymbolIndex = GetIntByInidex(parts, 1);
  PatternIndex = GetIntByInidex(parts, 2);
  FirstColor = GetColorByInidex(parts, 3);
  SecondColor = GetColorByInidex(parts, 4);
  ChangeAction();
}

Text Emblem::GetString() const {
  return fmt::format("{},{},{},{},{}", FormIndex, SymbolIndex, PatternIndex, ColorText(FirstColor),
                     ColorText(SecondColor));
}

// Prepares a record that has just arrived: reads its texts about the emblem and the rooms, and starts its
// countdowns.
void Clan::Init(bool isMy) {
  IsMy = isMy;
  _initTime = gameClock.real;
  name = upperCase(name);

  // `emblem_exp` is the number of seconds that are left. ExpireEmblem is a time since 1970, because the game also
  // shows it as a date.
  Emblem.SetData(emblem);
  ExpireEmblem = gameClock.wall() + static_cast<double>(emblem_exp);

  _roomIndex.clear();
  for (const auto& room : ToStrings(rooms, ',')) AddRoom(room);
}

int32_t Clan::Id() const { return ToInt(id, -1); }

ClanBuildType Clan::BuildingType() const { return RoomType(build_key); }
int32_t Clan::BuildingIndex() const { return RoomLevel(build_key); }

int32_t Clan::GetRoomIndex(ClanBuildType type) const {
  auto found = _roomIndex.find(type);
  return found == _roomIndex.end() ? 0 : found->second;
}

bool Clan::HasRooms() const {
  return std::ranges::any_of(_roomIndex, [](const auto& room) { return room.first != ClanBuildType::fort; });
}

void Clan::AddRoom(const Text& entry) {
  if (entry.empty()) return;
  _roomIndex[RoomType(entry)] = RoomLevel(entry);
}

void Clan::AddUser() {
  ++users;
  ChangeUsersAction();
}

void Clan::SubUser() {
  --users;
  ChangeUsersAction();
}

void Clan::SetRank(int32_t rank) {
  priv_lvl = rank;
  ChangeRankAction();
}

// Sets the clan's tokens. If there are more than before, the difference also counts towards clan_tokens_all.
void Clan::SetTokens(uint64_t count) {
  if (count > clan_tokens) clan_tokens_all += count - clan_tokens;
  clan_tokens = count;
  ChangeTokensAction();
}

// Returns whether the clan can build the next level of any room. Some levels require that the fort has reached a
// certain level. The configuration contains an entry for each level of each room.
bool Clan::CanBuild() const {
  if (!MayManage() || IsBuilding()) return false;

  return std::ranges::any_of(AppSettings::Forts()->items, [this](const Ptr<RoomInfo>& room) {
    auto type = room->BuildType();
    if (type == ClanBuildType::none) return false;

    int32_t roomLevel = room->Index;
    int32_t neededFortLevel = room->level;
    bool isNextLevel = roomLevel == BuiltLevel(type) + 1;
    bool isFortReady = level >= neededFortLevel;
    bool hasTokens = std::cmp_greater_equal(clan_tokens, room->tokens);
    return isNextLevel && isFortReady && hasTokens;
  });
}

void ClanUser::InitTimer() { _initTime = gameClock.real; }
int64_t ClanUser::GetUptime() const { return uptime + WholeSeconds(gameClock.real - _initTime); }

void ClanUser::SetRank(int32_t rank) {
  priv_lvl = rank;
  ChangeRankAction();
}

void ClanUser::AddTokens(uint64_t count) {
  tokens_week += count;
  ChangeTokensAction(tokens_week);
}

void ClanUser::SetOnline() {
  uptime -= GetUptime();  // GetUptime() is 0 now
  ChangeUptameAction(GetUptime());
}

ClanBuildType ClanTextData::BuildingType() const { return RoomType(build_key); }
int32_t ClanTextData::BuildingIndex() const { return RoomLevel(build_key); }

Text ClanTextData::OppClanName() const {
  if (opp_cln_name.empty()) return JsonLocalization::Localize("Chat.empty_opp_clan_name");
  return opp_cln_name;
}

void ClanMessage::InitTimer() { _initTime = gameClock.real; }
int64_t ClanMessage::GetUptime() const {
  int64_t ageAtAnswer = uptime;
  return ageAtAnswer + WholeSeconds(gameClock.real - _initTime);
}

// Takes the sender's rank, name and level from `user` if the server hasn't sent them with the message. If the
// message is a notice, also reads its details.
void ClanMessage::SetData(const Ptr<ClanUser>& user) {
  if (user) {
    if (priv_lvl == -1) priv_lvl = user->priv_lvl;
    if (prf_nick.empty()) prf_nick = user->nick;
    if (prf_level == 0) prf_level = user->level;
  }

  bool isWrittenByPlayer = MessageType() == ChatMessageType::msg;
  if (!isWrittenByPlayer) ReadNotice();
}

// Reads the details of a notice. This is a message that the game has written, for example when a player joins the
// clan. Its text is JSON.
void ClanMessage::ReadNotice() {
  // The notice "Ann fought all 3 duel battles" (`duel_full`) only needs the sender's name.
  auto kind = MessageType();
  bool hasDetails = kind != ChatMessageType::none && kind != ChatMessageType::duel_full;
  if (hasDetails) Data = readAnswer<ClanTextData>(text);
  if (!Data) Data = make<ClanTextData>();

  // If the details name a player, the notice is about that player, and not about the sender of the message.
  if (!Data->prf_nick.empty()) prf_nick = Data->prf_nick;
}

// Completes the name and the level of the player whom the message is about. `user` is this player.
void ClanMessage::SetFromData(const Ptr<ClanUser>& user) {
  if (!user) return;

  if (prf_nick_to.empty()) prf_nick_to = user->nick;
  if (prf_level_to == 0) prf_level_to = user->level;
}
