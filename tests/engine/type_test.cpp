/*
 * Checks that enumerations and records declared with the macros can be read and changed by name at
 * run time, including gaps in the numbers, inherited fields and private ones.
 */
#include <gtest/gtest.h>

#include "engine/core/type.h"

namespace {
// `new` is a keyword of C++, so the enumerator ends in an underscore, which its name leaves out.
ENUM(Wind, calm, breeze = 3, storm, new_ = -1);

struct Gust {
  RECORD(Gust);
  FIELD(speed, int) = 4;
};

class Kite : public Gust {
 public:
  RECORD(Kite, Gust);
  FIELD(name, Text);
  FIELD(new_, bool) = false;

 private:
  FIELD(_gusts, List<Ptr<Gust>>);
  FIELD(_tail, std::optional<float>);
};

DESCRIBE(Gust);
DESCRIBE(Kite);

TEST(Types, EnumerationsKnowNamesNumbersGapsAndOrder) {
  EXPECT_EQ(nameOf(Wind::storm), "storm");
  EXPECT_EQ(enumOf<Wind>("new"), Wind::new_);
  // Upper and lower case differ, so "Storm" is unknown and the given default comes back.
  EXPECT_EQ(enumOf("Storm", Wind::breeze), Wind::breeze);
  EXPECT_EQ(enumOfNameOrNumber<Wind>("4"), Wind::storm);
  EXPECT_EQ(valuesOf<Wind>(), (List<Wind>{Wind::calm, Wind::breeze, Wind::storm, Wind::new_}));
}

TEST(Types, RecordsDescribeTheirFieldsInOrder) {
  Text names;
  Kite kite;
  eachField(typeOf<Kite>(), static_cast<void*>(&kite), [&](const Field& field, void* record) {
    names += field.name + " ";
    if (field.name == "speed") *static_cast<int*>(field.in(record)) = 9;
    if (field.name == "name") *static_cast<Text*>(field.in(record)) = "Gull";
  });
  EXPECT_EQ(names, "speed name new _gusts _tail ");
  EXPECT_EQ(kite.speed, 9);
  EXPECT_EQ(kite.name, "Gull");
  EXPECT_TRUE(typeOf<Kite>().is(typeOf<Gust>()));
}
}  // namespace
