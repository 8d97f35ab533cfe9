// Tests which objects a template creates, and the error messages for a broken one.
#include <gtest/gtest.h>

#include "engine/scene/scene.h"
#include "engine/template/styles.h"
#include "engine/template/template.h"
#include "engine/template/words.h"

namespace {
ENUM(TestKind, common, rare);

// Filled by the callbacks of TestView and emptied before each test, so that a test can compare the
// whole order of calls.
List<Text> calls;

class TestLabel : public Component {
 public:
  COMPONENT(TestLabel, Component);
  FIELD(text, Text) = "default";
};

class TestHint : public Component {
 public:
  static constexpr bool joinsParent = true;  // <TestHint/> adds its component to the object around it
  COMPONENT(TestHint, Component);
  FIELD(key, Text);
  FIELD(_target, Ref<TestLabel>);
};

// A record and not a component: an element such as <_tabs/> fills it, with attributes for its
// values and with child elements for its parts.
struct TestTab {
  RECORD(TestTab);
  FIELD(kind, TestKind) = TestKind::common;
  FIELD(page, Ref<SceneObject>);
  FIELD(marks, List<Ref<TestLabel>>);
};

class TestRow : public Component {
 public:
  COMPONENT(TestRow, Component);
  // A template that has a TestRow without this part is reported as "TestRow needs '_title'".
  REQUIRED_FIELD(_title, Ref<TestLabel>);
  FIELD(_kinds, List<TestKind>);
  FIELD(_count, int) = 3;
  FIELD(_hint, Ref<TestHint>);
};

// The outer component of most templates here. Its fields cover the kinds of target that a template
// can fill: a part, a list of parts, an object, records, a list of texts and another template.
class TestView : public Component {
 public:
  COMPONENT(TestView, Component);
  FIELD(_title, Ref<TestLabel>);
  FIELD(_labels, List<Ref<TestLabel>>);
  FIELD(_body, Ref<SceneObject>);
  FIELD(_other, Ref<TestLabel>);
  FIELD(_tabs, List<TestTab>);
  FIELD(_main, std::optional<TestTab>);
  FIELD(_record, Ptr<TestTab>);
  FIELD(_names, List<Text>);
  FIELD(_row, TemplateOf<TestRow>);

  // Writes the text of the title, which shows whether the parts were already bound when created()
  // ran. "unbound" would mean that they came too late.
  void created() override { calls.push_back("created " + (_title ? _title->text : "unbound")); }
  void activated() override { calls.push_back("activated"); }
};

DESCRIBE_COMPONENT(TestLabel);
DESCRIBE_COMPONENT(TestHint);
DESCRIBE(TestTab);
DESCRIBE_COMPONENT(TestRow);
DESCRIBE_COMPONENT(TestView);

class Templates : public testing::Test {
 protected:
  void SetUp() override { calls.clear(); }
  // The tests share the current scene, so objects left in it would still be there in the next
  // test.
  void TearDown() override { Scene::current().clear(); }

  // Registers the XML and creates it below the root. Adding a path again replaces its template, so
  // nearly all tests can use "test".
  template <class T>
  Ref<T> open(const Text& xml, const Text& path = "test") {
    addTemplate(path, xml);
    return TemplateOf<T>(path).instantiate(Scene::current().root());
  }
  // checkTemplates() looks at every registered template, also at those of other tests. Only the
  // errors that begin with the path used here are returned.
  List<Text> errorsOf(const Text& xml) {
    addTemplate("test", xml);
    List<Text> errors;
    for (const auto& error : checkTemplates())
      if (error.starts_with("test:")) errors.push_back(error);
    return errors;
  }
};
}  // namespace

TEST_F(Templates, BindsPartsToTheNearestFieldOfTheirName) {
  // "#deep" names a part that no field is called after, and finds it inside `_body`. The "#_title"
  // in the row must find the label of the row, though the view has a `_title` as well.
  auto view = open<TestView>(R"(
    <TestView _names="one, two" _other="#deep">
      <TestLabel name="_title" text="head"/>
      <Object name="_body">
        <TestLabel name="_labels" text="a"/>
        <TestRow _count="7" _kinds="rare,common">
          <TestLabel name="_title" text="row"/>
          <TestHint name="_hint" key="k" _target="#_title"/>
        </TestRow>
        <TestLabel name="_labels" text="b"/>
        <TestLabel name="deep" text="below"/>
      </Object>
    </TestView>)");
  ASSERT_TRUE(view);
  EXPECT_EQ(view->_title->text, "head");
  ASSERT_EQ(view->_labels.size(), 2u);
  EXPECT_EQ(view->_labels[0]->text + view->_labels[1]->text, "ab");
  EXPECT_EQ(view->_other->text, "below");
  EXPECT_EQ(view->_names, (List<Text>{"one", "two"}));

  // The row has a `_title` of its own, so the label in it belongs to the row and not to the view.
  auto row = view->_body->first<TestRow>();
  EXPECT_EQ(row->_title->text, "row");
  EXPECT_EQ(row->_count, 7);
  EXPECT_EQ(row->_kinds, (List<TestKind>{TestKind::rare, TestKind::common}));
  // TestHint joins its parent, so its element creates no object and the component sits on the
  // object of the row.
  EXPECT_EQ(&row->_hint->object(), &row->object());
  EXPECT_EQ(row->_hint->_target, row->_title);

  EXPECT_EQ(calls, (List<Text>{"created head", "activated"}));
}

TEST_F(Templates, RecordsHoldValuesAndParts) {
  // The first tab refers to a part that stands elsewhere in the view, and the second one holds its
  // parts itself. The elements of a record create no objects, so "second" remains a direct child
  // of the view.
  const Text xml = R"(
    <TestView>
      <_tabs kind="rare" page="#second"/>
      <_tabs>
        <Object name="page"><TestLabel name="marks" text="x"/><TestLabel text="unnamed"/></Object>
        <TestLabel name="marks" text="y"/>
      </_tabs>
      <_main page="#second"/>
      <Object name="second"/>
    </TestView>)";
  auto one = open<TestView>(xml);
  auto two = TemplateOf<TestView>("test").instantiate(Scene::current().root());
  for (const auto& view : {one, two}) {
    ASSERT_EQ(view->_tabs.size(), 2u);
    EXPECT_EQ(view->_tabs[0].kind, TestKind::rare);
    EXPECT_EQ(view->_tabs[0].page->name, "second");
    EXPECT_EQ(view->_tabs[0].page->parent(), &view->object());
    EXPECT_EQ(view->_tabs[1].page->name, "page");
    // Only the label directly in the record element joins `marks`. The label "x" has the right
    // name but lies deeper, inside `page`, and the other one has no name.
    ASSERT_EQ(view->_tabs[1].marks.size(), 1u);
    EXPECT_EQ(view->_tabs[1].marks[0]->text, "y");
    EXPECT_EQ(view->_main->page, view->_tabs[0].page);
  }
  EXPECT_NE(one->_tabs[0].page, two->_tabs[0].page) << "each instance must have parts of its own";
}

TEST_F(Templates, NestedTemplatesTakeOtherValues) {
  addTemplate(
      "row",
      R"(<TestRow name="row" size="100 50" _count="5"><TestLabel name="_title" text="old" size="20 10"/></TestRow>)");
  // An attribute with a dot reaches into the nested template: `_title.text` changes its part
  // `_title`, and `TestHint.key` adds a component that the template doesn't have. What isn't
  // mentioned, such as the size, stays as in "row".
  auto view = open<TestView>(R"(
    <TestView _row="row">
      <TestRow template="row" name="changed" _count="6" position="3 4" _title.text="new" _title.position="1 2" TestHint.key="added"/>
      <Object template="row"/>
      <TestLabel template="row" text="another component"/>
    </TestView>)");
  auto rows = view->object().all<TestRow>();
  // The element may be a TestRow, a plain Object or a TestLabel: each takes the row from the
  // template, and the TestLabel adds its own component to it.
  ASSERT_EQ(rows.size(), 3u);

  // The first row changes values of the template and of a part in it. It also has an additional component.
  EXPECT_EQ(rows[0]->object().name, "changed");
  EXPECT_EQ(rows[0]->object().size(), (Vec2{100, 50}));
  EXPECT_EQ(rows[0]->object().position(), (Vec2{3, 4}));
  EXPECT_EQ(rows[0]->_count, 6);
  EXPECT_EQ(rows[0]->_title->text, "new");
  EXPECT_EQ(rows[0]->_title->object().position(), (Vec2{1, 2}));
  EXPECT_EQ(rows[0]->get<TestHint>()->key, "added");

  EXPECT_EQ(rows[1]->_title->text, "old");
  EXPECT_EQ(rows[2]->get<TestLabel>()->text, "another component");
  EXPECT_FALSE(view->_title);  // the titles of the rows belong to the rows

  // The field `_row` holds a template. Its values can be read without creating an instance.
  EXPECT_EQ(view->_row.authored()->_count, 5);
  EXPECT_EQ(view->_row.model()->size(), (Vec2{100, 50}));
}

// The parent reaches from -50 to 50 in x and from -100 to 100 in y, with y upwards. Without a
// `pivot`, the anchor sets the pivot too: "top left" puts the corner of a 20 × 10 object at (-50,
// 100), so it spans -50 to -30 and 90 to 100. With `pivot="left"` at the right edge, the object
// lies outside, from 50 to 70.
TEST_F(Templates, PlacesObjectsByWords) {
  // Along a stretched side, the size is added to that of the parent: 100 - 20 = 80, so -40 to 40.
  // The margins are top, right, bottom, left: "1 2 3 4" gives -50 + 4, -100 + 3, 50 - 2 and 100 -
  // 1. Of two margins, the second one counts for left and right.
  struct Case {
    const char* attributes;
    Box box;  // in a parent of 100 × 200 with its pivot in the middle
  } cases[] = {
      {R"(size="20 10")", {{-10, -5}, {10, 5}}},
      {R"(size="20 10" anchor="top left")", {{-50, 90}, {-30, 100}}},
      {R"(size="20 10" anchor="bottom" position="5 3")", {{-5, -97}, {15, -87}}},
      {R"(size="20 10" anchor="right" pivot="left")", {{50, -5}, {70, 5}}},
      {R"(size="-20 10" anchor="top stretch")", {{-40, 90}, {40, 100}}},
      {R"(margin="1 2 3 4")", {{-46, -97}, {48, 99}}},
      {R"(margin="0 10" size="0 30" anchor="bottom stretch")", {{-40, -100}, {40, -70}}},
      {R"(margin="0" anchor="0 0 0.5 1")", {{-50, -100}, {0, 100}}},
  };
  for (const auto& [attributes, box] : cases) {
    auto parent = open<TestView>(fmt::format(R"(<TestView size="100 200"><Object {}/></TestView>)", attributes));
    const auto& child = *parent->object().children()[0];
    // Goes from the child to the world and back into the parent, so the result doesn't depend on
    // where the parent itself lies.
    auto toParent = parent->object().toWorld().inverse() * child.toWorld();
    EXPECT_EQ((Box{toParent * child.box().min, toParent * child.box().max}), box) << attributes;
  }
}

TEST_F(Templates, TellsFileAndLineOfEveryFaultAndGoesOn) {
  // The line breaks in the XML put the faults on different lines, so a fixed line number would be
  // noticed. Each text is registered as "test", which is why `template='test'` makes it hold
  // itself.
  struct Case {
    const char *xml, *error;
  } cases[] = {
      {"<TestView>\n<Nothing/></TestView>", "test:2: unknown element 'Nothing'"},
      {"<TestView>\n\n<TestLabel txt='a'/></TestView>", "test:3: TestLabel has no 'txt'"},
      {"<TestView>\n<TestLabel size='big'/></TestView>", "test:2: 'big' is no size"},
      {"<TestView _other='#x'/>", "test:1: no part 'x'"},
      {"<TestView _other='x'/>", "test:1: '_other' is a part: write #name"},
      {"<TestView>\n<Object name='_title'/></TestView>", "test:2: '_title' must be a TestLabel"},
      {"<TestView>\n<TestLabel name='_title'/>\n<TestLabel name='_title'/></TestView>",
       "test:3: a second part '_title'"},
      {"<TestView>\n<TestRow/></TestView>", "test:2: TestRow needs '_title'"},
      {"<TestView _row='gone'/>", "test:1: no template 'gone'"},
      {"<TestView>\n<Object template='test'/></TestView>", "test:2: template 'test' holds itself"},
      {"<TestView>\n<TestLabel style='none_such'/></TestView>", "test:2: unknown style 'none_such'"},
      {"<TestView>\n<TestLabel text='$none_such'/></TestView>", "test:2: unknown value in '$none_such'"},
      {"<TestView>\n<_tabs kind='odd'/></TestView>", "test:2: 'odd' doesn't fit 'kind'"},
      {"<TestView x.text='a'/>", "test:1: no part 'x'"},
      {"<TestView>\n<TestHint enabled='no'/></TestView>", "test:2: 'no' is no enabled"},
  };
  for (const auto& [xml, error] : cases) {
    // Compares the whole list: one fault must give exactly one error, without others that follow
    // from it.
    EXPECT_EQ(errorsOf(xml), List<Text>{error});
    // A fault in one element or attribute doesn't keep the view from being created.
    EXPECT_TRUE(TemplateOf<TestView>("test").instantiate(Scene::current().root())) << xml;
  }
  auto broken = errorsOf("<TestView>\n<TestLabel>\n</TestView>");
  ASSERT_EQ(broken.size(), 1u);
  EXPECT_TRUE(broken[0].starts_with("test:3: ")) << broken[0];
  EXPECT_FALSE(Template("test").instantiate(Scene::current().root()));
}

TEST(Styles, TellFileAndLineOfEveryFaultAndGoOn) {
  StyleSheet sheet(R"(<styles>
    <value name="ink" is="#10222D"/>
    <value name="half"/>
    <value name="other" is="$none"/>
    <style name="title" color="$ink" fontSize="36"/>
    <style name="small" like="title" fontSize="30" frame="$none"/>
    <style name="lost" like="nobody" size="1"/>
    <style color="$ink"/>
  </styles>)",
                   "styles.xml");
  EXPECT_EQ(sheet.errors,
            (List<Text>{"styles.xml:3: a value has a name and says what it 'is'",
                        "styles.xml:4: unknown value in '$none'", "styles.xml:6: unknown value in '$none'",
                        "styles.xml:7: no style 'nobody' above", "styles.xml:8: a style needs a name"}));
  // "small" takes the color from "title", replaces the fontSize 36 by 30 and loses the faulty
  // frame, so two attributes remain.
  const auto& small = sheet.find("small")->attributes;
  ASSERT_EQ(small.size(), 2u);
  EXPECT_EQ(small[0].value + " " + small[1].value, "#10222D 30");
  // The unknown style in `like` is reported, but "lost" itself is kept.
  EXPECT_TRUE(sheet.find("lost"));

  auto broken = StyleSheet("<styles>\n<style name='a'>\n</styles>", "styles.xml").errors;
  ASSERT_EQ(broken.size(), 1u);
  EXPECT_TRUE(broken[0].starts_with("styles.xml:3: ")) << broken[0];
}

TEST_F(Templates, BornHiddenWakesWhenShown) {
  addTemplate("test", R"(<TestView active="false"><TestLabel name="_title" text="head"/></TestView>)");
  // Creating a hidden view calls neither created() nor activated(). Both follow when it is shown,
  // and the title is bound by then.
  auto view = Template("test").instantiate(Scene::current().root());
  EXPECT_TRUE(calls.empty());
  view->setActive(true);
  EXPECT_EQ(calls, (List<Text>{"created head", "activated"}));
}

TEST_F(Templates, CopiesOfLiveObjectsHaveTheirOwnParts) {
  // Needs a path of its own, because the next open() replaces the template "test".
  auto outside = open<TestLabel>("<TestLabel text='outside'/>", "other");
  auto view = open<TestView>(R"(
    <TestView name="view" size="10 20">
      <TestLabel name="_title" text="head"/>
      <_tabs page="#second"/>
      <Object name="second" active="false"/>
    </TestView>)");
  // These changes are made to the living object and stand in no template, so the copy can only
  // have them from the object itself.
  view->_title->text = "changed";
  view->_other = outside;
  view->_record = make<TestTab>();
  view->_record->page = view->object().child("second");
  auto copy = copyObject(view->object(), Scene::current().root())->get<TestView>();
  // The record behind the pointer is copied too. If both views shared it, one of these two pages
  // would belong to the wrong view.
  EXPECT_EQ(copy->_record->page, copy->object().child("second"));
  EXPECT_EQ(view->_record->page, view->object().child("second"));
  // Destroys the original and ends the frame, so the checks below would fail if the copy still
  // used its parts.
  view->object().destroy();
  Scene::current().frame();
  EXPECT_EQ(copy->object().size(), (Vec2{10, 20}));
  EXPECT_EQ(copy->_title->text, "changed");
  EXPECT_EQ(copy->_title->object().parent(), &copy->object());
  // A reference to something outside the copied object still leads to the same target, unlike
  // references to its parts.
  EXPECT_EQ(copy->_other, outside);
  EXPECT_EQ(copy->_tabs[0].page, copy->object().child("second"));
  EXPECT_FALSE(copy->_tabs[0].page->isActiveSelf());
}

// In styles.xml, the style "red_dot" has a template, and so has the usual style of every Toggle.
TEST_F(Templates, TheOutermostElementTakesItsTemplateFromAStyle) {
  for (const char* xml : {"<Object style='red_dot'/>", "<Toggle/>"}) {
    addTemplate("test", xml);
    // The XML has no child elements, so any children must come from the template of the style.
    EXPECT_FALSE(Template("test").make()->children().empty()) << xml;
  }
}
