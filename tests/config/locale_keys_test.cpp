// Checks that the English table has every text that the game asks for.
#include <filesystem>
#include <map>
#include <regex>
#include <set>

#include <gtest/gtest.h>

#include "engine/core/json.h"
#include "engine/core/text.h"
#include "engine/draw/label.h"
#include "engine/files/files.h"
#include "engine/template/template.h"
#include "game/config/app_settings.h"
#include "game/config/files/achievements_setting_data.h"
#include "game/config/files/artifacts_setting_data.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/files/bots_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/files/hunt_setting_data.h"
#include "game/config/files/leagues_setting_data.h"
#include "game/config/files/offer_trigger_setting_data.h"
#include "game/config/files/quests_setting_data.h"
#include "game/config/files/talents_setting_data.h"
#include "game/config/saves/save_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

namespace {
std::map<Text, Text> englishTexts() {
  std::map<Text, Text> texts;
  auto table = readTable(readFile(contentFolder() + "/locale/English-locale.json"));
  for (const auto& [key, text] : table.value_or(TextTable()))
    if (!text.empty()) texts[key] = text;
  return texts;
}

// Returns where the expression of a key ends. `place` is inside of the expression.
size_t endOfExpression(const Text& source, size_t place) {
  // "?" and ":" are here because `isNew ? "Guide.new" : "Guide.old"` has two keys. The "::" of `Names::of(item)`
  // ends a key too early, so the rest of that key isn't checked.
  constexpr std::string_view ends = ",;}:?";
  int openBrackets = 0;
  for (; place < source.size(); ++place) {
    char letter = source[place];
    bool isEnd = openBrackets == 0 && (letter == ')' || ends.contains(letter));
    if (isEnd) break;

    if (letter == '(') ++openBrackets;
    if (letter == ')') --openBrackets;
    if (letter == '"') place = source.find('"', place + 1);  // skips a literal
  }
  return place;
}

// Returns a regular expression for the part of a key that follows its first literal. For the expression `"Guide."
// + name + "_title"`, this is ".*_title". `place` is just after the first literal.
Text restOfKey(const Text& source, size_t place) {
  std::string_view rest(source);
  rest = rest.substr(place, endOfExpression(source, place) - place);

  Text pattern;
  while (!rest.empty()) {
    auto code = takePart(rest, '"');
    auto literal = takePart(rest, '"');

    // Code such as ` + name + ` can add any text before the next literal.
    bool addsText = code.contains('+');
    if (addsText) pattern += ".*";
    pattern += literal;
  }
  return pattern;
}

// Returns all keys in a source file. They are regular expressions, because the code puts some keys together while
// it runs: `"Guide." + name` becomes "Guide\..*". `areas` has the first words of all keys that exist, such as
// "Guide".
std::set<Text> keysIn(const Text& source, const std::set<Text>& areas) {
  // Matches a literal with its quotes, such as "Guide.title". Group 1 is the key, and group 2 is its first word.
  static const std::regex literal(R"re("(([A-Z][A-Za-z]+)\.[\w.]*)")re");
  static const std::regex dot(R"(\.)");
  std::set<Text> found;
  for (std::sregex_iterator match(source.begin(), source.end(), literal), end; match != end; ++match) {
    Text key = (*match)[1];
    Text area = (*match)[2];
    if (!areas.contains(area)) continue;

    // A dot in a regular expression would match any letter. So "Guide.title" becomes "Guide\.title".
    Text beginning = std::regex_replace(key, dot, R"(\.)");
    auto placeAfter = static_cast<size_t>(match->position() + match->length());
    found.insert(beginning + restOfKey(source, placeAfter));
  }
  return found;
}

// Returns what is wrong with a text of a template, or an empty text. Its key must be in the English table. If the
// template also contains the text itself, this must equal the English text.
Text faultOf(const Component& component, const Text& key) {
  static const auto texts = englishTexts();
  if (key.empty()) return "";
  if (!texts.contains(key)) return "no text for " + key;

  auto label = component.get<Label>();
  bool hasOwnText = label && !label->text().empty();
  if (!hasOwnText || label->text() == texts.at(key)) return "";
  return "says \"" + label->text() + "\" for " + key;
}

// These checks run for every template that is loaded.
const TemplateCheck hasText(+[](const LocalizedText& text) { return faultOf(text, text.LocalizationKey); });
const TemplateCheck hasRichText(+[](const LocalizedRichText& text) { return faultOf(text, text.LocalizationKey); });

// Loads the English table and collects the keys that are missing in it.
struct LocaleKeys : testing::Test {
  LocaleKeys() {
    frames.result(AppSettings::Initialization(make<DownloadProgress>()));
    frames.result(JsonLocalization::Instance().SetLanguage("EN"));
    listener = listenToLog([this](LogLevel, const Text& line) {
      constexpr std::string_view notice = "Localize not found: ";
      if (line.starts_with(notice)) missing.insert(line.substr(notice.size()));
    });
  }
  ~LocaleKeys() {
    listener = nullptr;
    ResetSingletons();
  }

  FreshData data;
  Frames frames;
  GameServer server;
  Online online{server};
  std::shared_ptr<void> listener;
  std::set<Text> missing;
};
}  // namespace

TEST(LocaleSources, EveryKeyInTheCodeHasAText) {
  auto texts = englishTexts();
  std::set<Text> areas, missing;
  for (const auto& [key, text] : texts) areas.insert(key.substr(0, key.find('.')));
  for (const auto& file : std::filesystem::recursive_directory_iterator(contentFolder() + "/../game")) {
    if (file.path().extension() != ".cpp") continue;
    for (const auto& pattern : keysIn(readFile(file.path()), areas)) {
      std::regex wanted(pattern);
      bool hasText =
          std::ranges::any_of(texts, [&](const auto& entry) { return std::regex_match(entry.first, wanted); });
      if (!hasText) missing.insert(file.path().filename().string() + ": " + pattern);
    }
  }
  EXPECT_EQ(missing, std::set<Text>());
}

TEST_F(LocaleKeys, EverythingInTheConfigurationHasItsTexts) {
  for (const auto& bot : AppSettings::Bots()->items) LocalizeKey::GetCharacterName(bot->keyword);
  for (const auto& talent : AppSettings::Talents()->items) {
    LocalizeKey::GetTalentName(talent->id);
    LocalizeKey::GetTalentDescription(talent->id, "1");
  }
  for (const auto& achievement : AppSettings::Achievements()->achievements) {
    if (!achievement->IsReady()) continue;
    LocalizeKey::GetAchievementName(achievement->id);
    LocalizeKey::GetAchievementDescr(achievement->id, {1});
    LocalizeKey::GetAchievementMenuName(achievement->groupType);
  }
  for (const auto& quest : AppSettings::Quests()->items) LocalizeKey::GetQuestDescr(quest->id, {quest->limit});
  for (const auto& booster : AppSettings::Global()->boosters_config) {
    LocalizeKey::GetBoosterName(booster->keyword);
    LocalizeKey::GetBoosterReview(booster->keyword, 1);
    LocalizeKey::GetBoosterDescr(booster->keyword, {1});
  }
  for (const auto& chest : AppSettings::Global()->ShopChests()) LocalizeKey::GetChestName(chest->keyword);
  for (const auto& gloves : AppSettings::Gloves()->items) {
    LocalizeKey::GetGlovesName(gloves->keyword);
    gloves->ForEachBonuses(1, [](BonusesType bonus, int value) { LocalizeKey::GetBonusDescription(bonus, value); });
  }
  for (const auto& banner : AppSettings::Banners()->items) {
    LocalizeKey::GetBannerName(banner->id);
    LocalizeKey::GetBonusDescription(banner->bonus, 1);
  }
  for (const auto& artifact : AppSettings::Artifacts()->artifacts) {
    LocalizeKey::GetArtifactsName(artifact->id);
    LocalizeKey::GetArtifactsInfo(artifact->id, 1);
  }
  for (const auto& league : AppSettings::Leagues()->items) LocalizeKey::GetLeagueName(league->keyword);
  for (const auto& offer : AppSettings::Offers()->items) JsonLocalization::Localize(offer->keyword);
  for (const auto& collection : AppSettings::Global()->jewelry_collection_list)
    LocalizeKey::GetCollectionName(collection->keyword);
  for (auto rarity : {RarityType::common, RarityType::rare, RarityType::legendary}) LocalizeKey::GetRarityName(rarity);
  for (auto day : valuesOf<DayType>())
    if (day != DayType::none) LocalizeKey::GetDayName(day);
  EXPECT_EQ(missing, std::set<Text>());
}
