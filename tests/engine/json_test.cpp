/*
 * Tests both ways of reading JSON into records, and the writing. readAnswer() is lenient: it skips
 * values that don't fit and refuses only a text that isn't one whole object. readData() is strict
 * and throws BadData with the line and the path of the value. Most checks compare the JSON that
 * writeJson() makes of the record, so they also depend on the order of the fields and on how
 * values are written.
 */
#include "engine/core/json.h"

#include <limits>

#include <gtest/gtest.h>

#include "engine/core/color.h"

namespace {
// The values are 0, 1, 5 and 6, since counting goes on after gold = 5. In JSON, an underscore at
// the end of a name is dropped: default_ is read from "default", and the field template_ below
// from "template".
ENUM(Metal, none, iron, gold = 5, default_);

struct Coin {
  RECORD(Coin);
  FIELD(metal, Metal) = Metal::none;
  FIELD(count, int) = 1;
};
DESCRIBE(Coin);

struct Named {
  RECORD(Named);
  FIELD(name, Text) = "nobody";
};
DESCRIBE(Named);

// Has a field for each kind of value that the tests read. Many defaults aren't zero, so a value
// that was left alone can be told from one that was set to zero. The fields of Named come first in
// the JSON.
struct OwnedResources : Named {
  RECORD(OwnedResources, Named);
  FIELD(small, int8_t) = -1;
  FIELD(number, int) = -1;
  FIELD(amount, uint64_t) = 7;
  FIELD(debt, int64_t) = 7;
  FIELD(share, float) = 0.5f;
  FIELD(worth, double) = 0.5;
  FIELD(open, bool) = false;
  FIELD(colour, Color);
  FIELD(coin, Coin);
  FIELD(spare, Ptr<Coin>);
  FIELD(rating, std::optional<int>);
  FIELD(coins, List<Ptr<Coin>>);
  FIELD(numbers, List<int>) = { -1, 0 };
  FIELD(grid, List<List<Text>>);
  FIELD(template_, Text);
  FIELD(Mainbase_upg, int) = 0;
};
DESCRIBE(OwnedResources);

// Reads an answer into a fresh record and returns the whole record as JSON. A field that the
// answer changed by mistake shows up too.
Text after(const char* json) {
  OwnedResources purse;
  EXPECT_TRUE(readAnswer(json, purse)) << json;
  return writeJson(purse);
}

// Returns the end of the value that begins at `start`: the next "," or "}" outside of the value. The texts in
// `json` must not contain commas or brackets.
size_t endOfValue(const Text& json, size_t start) {
  int depth = 0;  // how many lists and objects are open in the value
  size_t place = start;
  while (true) {
    // at() throws beyond the end, so a missing "," or "}" ends the test with an error instead of
    // an endless loop.
    char letter = json.at(place);
    // This has to come before the depth changes. At depth 0, a "}" closes the object around the
    // value and doesn't belong to the value.
    bool isEnd = depth == 0 && (letter == ',' || letter == '}');
    if (isEnd) return place;

    if (letter == '[' || letter == '{') ++depth;
    if (letter == ']' || letter == '}') --depth;
    ++place;
  }
}

// Returns the JSON of an OwnedResources in which only these members differ from their defaults.
Text purseWith(std::initializer_list<std::pair<Text, Text>> changes) {
  Text text = writeJson(OwnedResources());
  for (const auto& [name, value] : changes) {
    // The quotes and the colon make the name exact. "number": isn't found in "numbers":. With the
    // change {"number", "3"}, the text from behind the colon to the next comma, which is -1,
    // becomes 3.
    Text key = '"' + name + "\":";
    size_t start = text.find(key) + key.size();
    size_t end = endOfValue(text, start);
    text.replace(start, end - start, value);
  }
  return text;
}
}  // namespace

TEST(Json, AnswersTakeWhatFits) {
  // `changes` names the fields that the answer may alter; all others must keep their defaults. For
  // example, "small": 128 is beyond an int8_t and leaves -1, while -128 just fits. 1e300 is too
  // large for the float `share`, which stays 0.5, but not for the double `worth`. Numbers in
  // quotes count as numbers, and names are found in any case if no exact one is there.
  struct {
    const char* answer;
    std::initializer_list<std::pair<Text, Text>> changes;
  } cases[] = {
      {"{}", {}},
      {R"({"unknown": {"deep": [1, {"number": 5}]}, "number": 3})", {{"number", "3"}}},
      {R"({"name": "Pip", "number": "12", "worth": "2.5", "open": "True"})",
       {{"name", "\"Pip\""}, {"number", "12"}, {"worth", "2.5"}, {"open", "true"}}},
      {R"({"name": 1.50, "template": 123456789012345678901, "open": 1})",
       {{"name", "\"1.50\""}, {"template", "\"123456789012345678901\""}, {"open", "true"}}},
      {R"({"amount": 18446744073709551615, "debt": -9223372036854775808})",
       {{"amount", "18446744073709551615"}, {"debt", "-9223372036854775808"}}},
      {R"({"amount": "18446744073709551615", "debt": "-9223372036854775808"})",
       {{"amount", "18446744073709551615"}, {"debt", "-9223372036854775808"}}},
      {R"({"amount": -1, "debt": 9223372036854775808, "small": 128, "number": 2.5})", {}},
      {R"({"small": -128, "number": 4.0})", {{"small", "-128"}, {"number", "4"}}},
      {R"({"amount": 1e400, "share": 1e300, "worth": 1e300})", {{"worth", "1e+300"}}},
      {R"({"number": "", "amount": "12 apples", "worth": "x", "share": "nan"})", {}},
      {R"({"number": null, "name": null, "coins": null, "coin": null, "numbers": null})", {}},
      {R"({"number": [1], "coin": [], "coins": {"count": 2}, "numbers": 5, "name": {}, "open": [true]})", {}},
      {R"({"NUMBER": 5, "mainbase_upg": 6})", {{"number", "5"}, {"Mainbase_upg", "6"}}},
      {R"({"coin": {"metal": "gold"}, "spare": {"metal": "default"}})",
       {{"coin", R"({"metal":5,"count":1})"}, {"spare", R"({"metal":6,"count":1})"}}},
      {R"({"coin": {"metal": "Gold", "count": 2}, "rating": "x"})", {{"coin", R"({"metal":0,"count":2})"}}},
      {R"({"rating": 0, "colour": "#FF0000"})", {{"rating", "0"}, {"colour", "\"#FF0000FF\""}}},
      // A null in a list becomes a default value. Other values that don't fit are left out.
      {R"({"numbers": [1, "2", "x", null, [3], 2.5, 4]})", {{"numbers", "[1,2,0,4]"}}},
      {R"({"coins": [{"count": 2}, 5, null, [], {"count": {}}]})",
       {{"coins", R"([{"metal":0,"count":2},{"metal":0,"count":1},{"metal":0,"count":1}])"}}},
      {R"({"grid": [["a", "b"], [], "c", ["d"]]})", {{"grid", R"([["a","b"],[],["d"]])"}}},
      {"{\"name\": \"cut \xD0\", \"number\": 2}", {{"name", "\"cut \xD0\""}, {"number", "2"}}},
      {R"({"name": "\u041f\"\\\n\u0001", "number": 2})", {{"name", "\"П\\\"\\\\\\n\\u0001\""}, {"number", "2"}}},
  };
  for (const auto& [answer, changes] : cases) EXPECT_EQ(after(answer), purseWith(changes)) << answer;
}

TEST(Json, NullEmptiesWhatMayBeEmpty) {
  OwnedResources purse;
  purse.spare = make<Coin>();
  purse.rating = 4;
  // Here null has a meaning, unlike for a plain number or text, which keeps its value: the pointer
  // and the optional become empty.
  ASSERT_TRUE(readAnswer(R"({"spare": null, "rating": null})", purse));
  EXPECT_FALSE(purse.spare);
  EXPECT_FALSE(purse.rating);
}

TEST(Json, OnlyAnObjectIsAnAnswer) {
  // Among these are valid JSON of other types, objects that are cut off, and an object with
  // something behind it. None may count as an answer.
  for (const char* text : {"", " ", "[]", "[{}]", "5", "null", "\"{}\"", "cannot_connect", "{", "{\"number\": 5",
                           "{} {}", "{\"number\" 5}"})
    EXPECT_FALSE(readAnswer<OwnedResources>(text)) << text;

  // 200 nested lists in a member that nobody knows are skipped, and "number" is still read. The
  // 100000 open brackets below must be refused without exhausting the stack.
  Text deep = R"({"number": 4, "x": )" + Text(200, '[') + Text(200, ']') + "}";
  EXPECT_EQ(readAnswer<OwnedResources>(deep)->number, 4);
  EXPECT_FALSE(readAnswer<OwnedResources>(Text(100000, '[')));
}

TEST(Json, DataSurvivesWritingAndReading) {
  OwnedResources purse;
  purse.name = "\"Ünï\"\t";
  // The sum isn't exactly 0.3 in a double. It only comes back equal if enough digits are written.
  purse.worth = 0.1 + 0.2;
  purse.share = 0.1f;
  purse.amount = std::numeric_limits<uint64_t>::max();
  purse.spare = make<Coin>();
  purse.spare->metal = Metal::gold;
  // An empty pointer must keep its place in the list, so that two elements come back.
  purse.coins = {nullptr, make<Coin>()};
  // The default has two numbers. An empty list in the data must replace them, not leave them.
  purse.numbers = {};
  OwnedResources read;
  readData(writeJson(purse), read);  // unlike readAnswer(), this throws if a value doesn't fit
  EXPECT_EQ(writeJson(read), writeJson(purse));
  EXPECT_EQ(read.worth, purse.worth);
  EXPECT_EQ(read.coins.size(), 2u);
  EXPECT_TRUE(writeJson(purse).starts_with(R"({"name":)"));
}

TEST(Json, DataOverridesOnlyWhatItNames) {
  OwnedResources purse;
  purse.number = 3;
  // A second pointer to the same coin, to see later whether reading filled this coin or put a new
  // one in its place.
  auto spare = purse.spare = make<Coin>();
  spare->count = 9;
  // The three bytes in front are the UTF-8 byte order mark, which must be skipped. An unknown
  // member such as "later" is no fault, even for the strict reader.
  readData(
      "\xEF\xBB\xBF"
      R"({"name": "b", "spare": {"metal": "iron"}, "later": 1})",
      purse);
  EXPECT_EQ(purse.number, 3);
  EXPECT_EQ(purse.name, "b");
  EXPECT_EQ(purse.spare, spare);
  EXPECT_EQ(spare->count, 9);
  EXPECT_EQ(spare->metal, Metal::iron);
}

TEST(Json, BrokenDataNamesItsLine) {
  // A path counts list elements from 0: coins[1].count is the count of the second coin. The line
  // is the one where the value stands, here the third, not the one where the list begins.
  struct {
    const char* data;
    const char* problem;
  } cases[] = {
      {"{\n\"number\": 1,\n\"name\" 2}", "line 3: "},
      {"{\n\"coins\": [{},\n{\"count\": \"x\"}]}", "line 3: coins[1].count has a wrong type"},
      {"{\"numbers\": [1, {}]}", "line 1: numbers[1] has a wrong type"},
      {"{\"coin\": {\"metal\": \"silver\"}}", "line 1: coin.metal has a wrong type"},
      {"[]", "line 1: the whole has a wrong type"},
      {"", "line 1: "},
      {"{}\n\nx", "line 3: "},
  };
  for (const auto& [data, problem] : cases) {
    OwnedResources purse;
    try {
      readData(data, purse);
      // Reached only if readData() threw nothing, which is a failure for all of these texts.
      ADD_FAILURE() << data;
    } catch (const BadData& error) {
      EXPECT_TRUE(Text(error.what()).starts_with(problem)) << error.what();
    }
  }
}

TEST(Json, TablesKeepTheirOrder) {
  // A table holds only texts. The number is taken over digit by digit, beyond what a double could
  // keep exactly, and the null and the nested object are left out.
  auto table = readTable(R"({"b.x": "one", "a": 18446744073709551615, "c": "", "d": null, "e": {"f": 1}})");
  ASSERT_TRUE(table);
  EXPECT_EQ(*table, (TextTable{{"b.x", "one"}, {"a", "18446744073709551615"}, {"c", ""}}));
  EXPECT_EQ(writeTable(*table), R"({"b.x":"one","a":"18446744073709551615","c":""})");
  for (const char* text : {"", "[]", "{\"a\":", "<html>"}) EXPECT_FALSE(readTable(text)) << text;
}
