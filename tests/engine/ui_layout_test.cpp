// Tests where containers place their children, and that they do nothing while nothing changes.
#include <gtest/gtest.h>

#include "engine/template/template.h"
#include "engine/ui/layout.h"
#include "tests/frames.h"

namespace {
// Fixture in which open() builds a container from XML and places() turns the result into one
// string, so that a single comparison covers a whole layout. The containers place their children
// only when a test calls layoutNow() or runs a frame.
struct Layouts : testing::Test {
  Frames frames;

  Ref<SceneObject> open(const Text& xml) {
    addTemplate("layout", xml);
    return Template("layout").instantiate(Scene::current().root());
  }
  // Returns the rectangles of the visible children, measured from the upper left corner of the parent: "x y w h |
  // …"
  static Text places(const SceneObject& parent) {
    Text all;
    for (const auto& child : parent.children()) {
      if (!child->isActiveSelf()) continue;
      Box box = child->box();
      // A box is relative to the position of its object, so the corner needs both. The y axis
      // points up, but the expectations count from the top: if a child reaches 30 above the bottom
      // of a parent that is 50 high, its y is 50 - 30 = 20.
      Vec2 low = child->localPosition() + box.min - parent.box().min, high = low + box.size();
      all += fmt::format("{}{} {} {} {}", all.empty() ? "" : " | ", low.x, parent.size().y - high.y, box.size().x,
                         box.size().y);
    }
    return all;
  }
};
}  // namespace

// Each container has three children, of which the second is hidden. A hidden child takes no room.
TEST_F(Layouts, PlaceTheirChildren) {
  const Text three = "<Object size='20 10'/><Object size='30 20' active='false'/><Object size='10 30'/>";
  // By default, a row starts at the left and centres its children vertically: y is (50 - 10) / 2 =
  // 20, and the next x is 20 + 5 = 25. Padding is given as top, right, bottom, left, so `1 2 3 4`
  // with `fill` leaves a height of 50 - 1 - 3 = 46. With `fit`, the container takes its size from
  // the children: the height is 30 + 2 = 32, which puts the lower child at (32 - 10) / 2 = 11. A
  // grid gives its children the size of a cell.
  struct Case {
    const char *container, *places;
  } cases[] = {
      {"Row size='100 50' spacing='5'", "0 20 20 10 | 25 10 10 30"},
      {"Row size='100 50' spacing='5' align='bottom right'", "65 40 20 10 | 90 20 10 30"},
      {"Row size='100 50' padding='1 2 3 4' fill='true'", "4 1 20 46 | 24 1 10 46"},
      {"Row size='100 50' reversed='true'", "10 20 20 10 | 0 10 10 30"},
      {"Row spacing='5' padding='1' fit='both'", "1 11 20 10 | 26 1 10 30"},
      {"Column size='100 50' spacing='5'", "40 0 20 10 | 45 15 10 30"},
      {"Column size='100 50' align='bottom left' fill='true'", "0 10 100 10 | 0 20 100 30"},
      {"Column size='100 0' spacing='5' padding='2' fit='height'", "40 2 20 10 | 45 17 10 30"},
      {"Grid size='100 50' cell='40 20' spacing='5 5'", "0 0 40 20 | 45 0 40 20"},
      {"Grid size='100 50' cell='40 20' columns='1' spacing='5 5'", "0 0 40 20 | 0 25 40 20"},
      {"Grid size='100 0' cell='60 20' padding='3' fit='height'", "3 3 60 20 | 3 23 60 20"},
  };
  for (const auto& [container, expected] : cases) {
    Text text = container;
    // The closing tag needs the element name without the attributes.
    Text className = text.substr(0, text.find(' '));
    auto object = open("<" + text + ">" + three + "</" + className + ">");
    layoutNow();
    EXPECT_EQ(places(*object), expected) << container;
  }
}

TEST_F(Layouts, AGridAlignsARowThatIsNotFull) {
  auto grid = open(R"(
    <Grid size="100 50" cell="20 20" columns="2" align="top">
      <Object/>
      <Object/>
      <Object/>
    </Grid>)");
  layoutNow();
  // The full row is 40 wide and starts at (100 - 40) / 2 = 30. The single cell below is centred by
  // itself, at (100 - 20) / 2 = 40.
  EXPECT_EQ(places(*grid), "30 0 20 20 | 50 0 20 20 | 40 20 20 20");
}

TEST_F(Layouts, ElementsSayWhatTheyWant) {
  auto row = open(R"(
    <Row size="100 50">
      <Object size="20 10" LayoutElement.grow="1"/>
      <Object size="20 10" LayoutElement.width="30"/>
      <Object size="20 10" LayoutElement.ignored="true" position="7 7"/>
      <Object size="10 10" LayoutElement.grow="3"/>
    </Row>)");
  layoutNow();
  // The widths 20, 30 and 10 leave 40 free, shared 1 to 3: the first child gets 20 + 10 and the
  // last 10 + 30. The ignored child keeps its own position, 7 right of and 7 above the centre, and
  // takes no room.
  EXPECT_EQ(places(*row), "0 20 30 10 | 30 20 30 10 | 47 13 20 10 | 60 20 40 10");

  auto crowded = open(R"(
    <Row size="100 50" spacing="10" shrinks="true">
      <Object size="0 10" LayoutElement.width="120"/>
      <Object size="0 10" LayoutElement.width="60"/>
    </Row>)");
  // The second round starts from children that have already shrunk, and must still reckon with the
  // wanted widths. These are 120 and 60 for a room of 100 - 10 = 90, so both are halved.
  for (int i = 0; i < 2; ++i) layoutNow(), crowded->relayout();
  EXPECT_EQ(places(*crowded), "0 20 60 10 | 70 20 30 10");
}

// A child with `grow` gives the room back if a neighbour appears or becomes larger, or if the row becomes smaller.
TEST_F(Layouts, GrownChildrenMakeRoomForTheirNeighbours) {
  auto row = open(R"(
    <Row size="100 50" fill="true">
      <Column name="grown" size="20 10" LayoutElement.grow="1"><Object size="5 10" LayoutElement.grow="1"/></Column>
      <Object name="late" size="30 10" active="false"/>
      <Object name="last" size="10 10"/>
    </Row>)");
  auto grown = row->child("grown"), late = row->child("late"), last = row->child("last");
  layoutNow();
  // The grown column gets what the others leave: 100 - 10 = 90.
  EXPECT_EQ(places(*row), "0 0 90 50 | 90 0 10 50");
  EXPECT_EQ(places(*grown), "42.5 0 5 50");

  late->setActive(true);
  layoutNow();
  EXPECT_EQ(places(*row), "0 0 60 50 | 60 0 30 50 | 90 0 10 50");
  last->setSize({25, 50});
  row->setSize({90, 40});
  layoutNow();
  // Now 90 - 30 - 25 = 35 remain for the grown column. Its own child is centred again, at (35 - 5)
  // / 2 = 15.
  EXPECT_EQ(places(*row), "0 0 35 40 | 35 0 30 40 | 65 0 25 40");
  EXPECT_EQ(places(*grown), "15 0 5 40");

  // A size that the program sets replaces the one from the template, even if there is no room for it.
  grown->setSize({50, 40});
  layoutNow();
  // The widths add up to 105 in a row of 90. Without `shrinks`, the last child sticks out.
  EXPECT_EQ(places(*row), "0 0 50 40 | 50 0 30 40 | 80 0 25 40");
  late->setActive(false);
  layoutNow();
  EXPECT_EQ(places(*row), "0 0 65 40 | 65 0 25 40");
  late->setActive(true);
  layoutNow();
  // The column had grown to 65, but returns to the 50 that was set: a width reached by growing
  // must not become the wanted one.
  EXPECT_EQ(places(*row), "0 0 50 40 | 50 0 30 40 | 80 0 25 40");
  EXPECT_FALSE(row->needsLayout());
}

// A list contains another list, and both are as high as their contents. If the contents of the inner list change,
// the objects below the outer one must move.
TEST_F(Layouts, FollowChangesOnceAFrameOrAtOnce) {
  auto outer = open(R"(
    <Column size="100 0" fit="height" anchor="top">
      <Column name="inner" size="100 0" fit="height"><Object size="10 10"/></Column>
      <Object name="below" size="10 10"/>
    </Column>)");
  frames.run(1);
  EXPECT_EQ(places(*outer), "0 0 100 10 | 45 10 10 10");
  EXPECT_FALSE(Scene::current().needsLayout);

  auto inner = outer->child("inner");
  inner->destroyChildren();
  for (int i = 0; i < 3; ++i) inner->addChild()->setSize({10, 20});
  // Changed contents move nothing until the next layout.
  EXPECT_EQ(places(*outer), "0 0 100 10 | 45 10 10 10");
  layoutNow();
  EXPECT_EQ(places(*outer), "0 0 100 60 | 45 60 10 10");

  outer->child("below")->moveFirst();
  inner->children()[0]->setActive(false);
  frames.run(1);
  EXPECT_EQ(places(*outer), "45 0 10 10 | 0 10 100 40");

  inner->setActive(false);
  frames.run(1);
  // This change happens inside a hidden list. It must count once the list is shown again: three
  // children of 20 make 60.
  inner->children()[0]->setActive(true);
  frames.run(1);
  inner->setActive(true);
  frames.run(1);
  EXPECT_EQ(places(*outer), "45 0 10 10 | 0 10 100 60");
}

TEST_F(Layouts, StretchedContainersFollowTheirParent) {
  auto parent = open("<Object size='100 100'><Row margin='0' align='right'><Object size='10 10'/></Row></Object>");
  frames.run(1);
  // Only the parent is resized. The row gets its new width through its margins, and must place its
  // child again: 200 - 10 = 190.
  parent->setSize({200, 100});
  frames.run(1);
  EXPECT_EQ(places(*parent->children()[0]), "190 45 10 10");
}

TEST_F(Layouts, ARowIsAsHighAsItsTextInTheWidthThatItGets) {
  auto column = open(R"(
    <Column size="600 0" fit="height" fill="true">
      <Row fit="height">
        <Object size="100 100"/>
        <Label text="A text that is long enough for three lines beside its icon, no more" fit="wrap" size="1 0" lineHeight="50"
               LayoutElement.grow="1" LayoutElement.fit="height"/>
      </Row>
      <Object size="10 10"/>
    </Column>)");
  layoutNow();
  // The label gets 600 - 100 = 500, and its three lines of 50 make the row 150 high, more than the
  // icon's 100. The height must be measured after the width is known, as the label starts with a
  // width of 1.
  EXPECT_EQ(places(*column), "0 0 600 150 | 0 150 600 10");
  EXPECT_FALSE(column->needsLayout());
}
