// Tests the error messages for steps that fail in a journey. A journey is a text file that plays the game: each
// line is a step, such as a tap.
#include <gtest/gtest.h>

#include "engine/app/journey.h"
#include "engine/template/template.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"

TEST(JourneySteps, TellWhatIsThereInstead) {
  Frames frames;
  // The journey gets its time from this function. A step that waits runs test frames instead of
  // real seconds.
  Journey journey([&](double length) { frames.run(1, length); });
  // Gives the step "do" a name that it knows, so that the message about "sale" can list it.
  Journey::offer("sail", [](const Text&) {});
  // _curtain has the same position as _mapButton and is larger, 300 by 150 against 200 by 100, so
  // it covers the button completely. _farButton lies 4000 to the side, beyond the screen.
  addTemplate("harbour", R"(
    <Object name="harbour" anchor="stretch">
      <Button name="_shopButton" size="200 100"><Label text="To the shop"/></Button>
      <Button name="_mapButton" size="200 100" position="0 300"/>
      <Object name="_curtain" size="300 150" position="0 300"><Blocker/></Object>
      <Button name="_farButton" size="200 100" position="4000 0"/>
      <Label name="_title" text="Lantern Harbour" position="0 -300" size="300 60"/>
    </Object>)");
  Template("harbour").instantiate(Screen::current().canvas());
  frames.run(1);

  // `problem` is the beginning of the expected message, since the lists of names may go on. An
  // empty one means that the step must succeed.
  struct {
    const char *line, *problem;
  } cases[] = {
      {"  tap _shopButton  ", ""},
      {"tap _shopButton/Label", ""},
      {"  # a remark", ""},
      {"see the shop", ""},
      {"tap _shopButon", "nothing is called _shopButon; on the screen are _shopButton, _mapButton, "},
      {"tap _mapButton", "_mapButton lies behind _curtain"},
      {"tap _farButton", "_farButton is outside of the screen"},
      {"tap _title", "_title takes no touch"},
      // An object can also be called by the class of its component. Here the fourth Button is missing.
      {"tap Button#4", "nothing is called Button#4; on the screen are Button, "},
      {"tap Button#x", "Button#x: a number from 1 on stands behind the #"},
      {"tap", "it needs a name"},
      {"pass long", "it needs a number of seconds"},
      {"wait _mapButtons 1", "_mapButtons didn't come; on the screen are _mapButton, "},
      {"gone _title 1", "_title didn't go"},
      {"see Lantern Harbor", "nobody can read that; there are Lantern Harbour, To the shop"},
      {"type Pip", "no field has the focus"},
      {"do sale", "nobody can sale; there are sail"},
      {"tip _shopButton", "there is no such step; there are tap, "},
  };
  for (const auto& [line, problem] : cases) {
    // Stays empty if the step throws nothing. A step that should fail but succeeds is therefore
    // noticed as well.
    Text said;
    try {
      journey.step(line);
    } catch (const std::exception& error) {
      said = error.what();
    }
    EXPECT_TRUE(*problem ? said.starts_with(problem) : said.empty()) << line << ": " << said;
  }

  FreshData data;
  auto path = dataFile("trip.txt");
  writeFile(path, "tap _shopButton\n\ntap _none\nsee nothing of this\n");
  auto problem = journey.play(path);
  ASSERT_TRUE(problem);
  EXPECT_TRUE(problem->starts_with(path + ":3: tap _none: nothing is called _none; ")) << *problem;
}
