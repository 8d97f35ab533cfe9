#include "game/config/files/leagues_setting_data.h"

#include "game/core/find.h"
#include "game/core/string_extensions.h"

DESCRIBE(LeagueData);
DESCRIBE(LeaguesSettingData);

// Sets the fields that aren't in the file. `before` is the previous step, or null for the first one.
void LeagueData::Init(const Ptr<LeagueData>& before) {
  BeforeLeague = before;

  // The id "3_2" means league 3, step 2. Each step has one award, so IndexAward is the number of the step.
  auto numbers = StringExtensions::ToStrings(id, '_');
  IdLeague = ListExtensions::GetIntByInidex(numbers, 0, -1);
  IndexAward = ListExtensions::GetIntByInidex(numbers, 1, -1);
  if (before && IsNewLeague()) before->IsLastAward = true;

  ReadAward();
}

// Reads an amount such as "500". For a booster or a chest, the text also says which one: "hammer:2".
void LeagueData::ReadAward() {
  auto award = StringExtensions::ToStrings(award_value, ':');
  switch (AwardType()) {
    case ::AwardType::booster:
      BoosterType = ListExtensions::GetEnumByInidex<::BoosterType>(award, 0);
      AwardCount = ListExtensions::GetUlongByInidex(award, 1);
      break;
    case ::AwardType::chest:
      ChestType = ListExtensions::GetEnumByInidex<::ChestType>(award, 0);
      AwardCount = ListExtensions::GetUlongByInidex(award, 1);
      break;
    default: AwardCount = StringExtensions::ToUlong(award_value);
  }
}

// A league consists of several steps. Sorts the steps by rating, links each one to the step before it, and finds
// the first step of each league.
void LeaguesSettingData::OnLoaded() {
  std::erase(items, nullptr);
  std::sort(items.begin(), items.end(), [](const auto& a, const auto& b) { return a->rating_need < b->rating_need; });

  leagues.clear();
  Ptr<LeagueData> previous;
  for (const auto& item : items) {
    item->Init(previous);
    bool isIdValid = item->IdLeague > 0;  // it is -1 if the text `id` has no number
    if (isIdValid && item->IsNewLeague()) leagues.emplace(item->IdLeague, item);
    previous = item;
  }
  if (!items.empty()) items.back()->IsLastItem = true;
}

// Returns the step that a player with this rating will reach next, or the last one if he has reached all.
Ptr<LeagueData> LeaguesSettingData::GetByRating(int rating) const {
  auto next = FindFirst(items, [&](const LeagueData& step) { return step.rating_need > rating; });
  if (next) return next;
  return items.empty() ? nullptr : items.back();
}

// Returns the name of the league in which a player with this rating is.
Text LeaguesSettingData::GetKeywordByRating(int rating) const {
  auto next = FindFirst(items, [&](const LeagueData& step) { return step.rating_need > rating; });
  if (!next) return "";  // the player has completed all leagues

  auto reached = next->BeforeLeague ? next->BeforeLeague : next;
  auto league = GetById(reached->IdLeague);
  return league ? league->keyword : "";
}

Ptr<LeagueData> LeaguesSettingData::GetById(int league) const {
  auto found = leagues.find(league);
  return found == leagues.end() ? nullptr : found->second;
}

Ptr<LeagueData> LeaguesSettingData::GetById(std::string_view id) const { return FindFirst(items, &LeagueData::id, id); }

Ptr<LeagueData> LeaguesSettingData::GetNextLeague(int rating) const {
  auto next = GetByRating(rating);
  return next && next->IsNewLeague() ? next : nullptr;
}
