// Tests the stack of popups: which functions are called, in which order, and what the player sees after each step.
#include <gtest/gtest.h>

#include "engine/template/template.h"
#include "engine/ui/button.h"
#include "engine/ui/text_input.h"
#include "game/ui/popups/popup_background.h"
#include "game/ui/popups/popup_close_button.h"
#include "game/ui/popups/popup_loader.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/popups/popup_page.h"
#include "game/ui/popups/popup_scena_data.h"
#include "tests/frames.h"

namespace {
// Opens and closes small popups made from inline templates, and compares the log of their hooks
// with the expected one. The hooks of the test popups append to one global list, which Said()
// returns and empties. The fixture resets the singletons, builds a scene with three containers and
// gives the templates to the loader, so each test starts with an empty stack. The later tests look
// at the results instead: the close button, the counters, the shown time, the order of the objects
// and the focus.
List<Text> calls;

void Say(const Text& what) { calls.push_back(what); }

// Records each call of its virtual functions by the name of the popup and the function, for example "Menu show".
class Teller : public Popup {
 public:
  COMPONENT(Teller, Popup);
  std::function<void()> closing;  // called by OnClose()

  // Uses the dynamic type, so this one class writes the right name for each popup derived from it.
  Text Name() const { return dynamicType().name; }
  void OnCreate() override { Say(Name() + " create"), Popup::OnCreate(); }
  void OnClose() override {
    Say(Name() + " close");
    // Runs after the entry is written, so whatever the callback opens or closes is logged behind
    // this popup's own "close".
    if (closing) closing();
  }
  void OnShow() override {
    Say(Name() + " show");
    Popup::OnShow();
  }
  void OnHide() override { Say(Name() + " hide"); }
  void OnFront() override { Say(Name() + " front"); }
  void OnBack() override { Say(Name() + " back"); }
};

// Declares a popup that differs from Teller only by its type. PopupManager::Open<T>() picks the
// popup by that type, and Name() logs it.
#define TELLER(T)           \
  class T : public Teller { \
   public:                  \
    COMPONENT(T, Teller);   \
  };                        \
  DESCRIBE_COMPONENT(T)
DESCRIBE_COMPONENT(Teller);
TELLER(Menu);
TELLER(Page);
TELLER(Chest);
TELLER(Shy);
TELLER(Ask);
TELLER(Unknown);  // the only one without a template

constexpr const char* scene = R"(
  <PopupScenaData anchor="stretch" containers="#FullScreen, #TopScreen, #System">
    <Object name="FullScreen"/>
    <Object name="TopScreen"/>
    <Object name="System"/>
    <Button name="closeButton"/>
  </PopupScenaData>)";

class Popups : public testing::Test {
 protected:
  Popups() {
    // The list is global and would otherwise still hold the calls of the previous test.
    calls.clear();
    ResetSingletons();
    addTemplate("scene", scene);
    scena = TemplateOf<PopupScenaData>("scene").instantiate(Scene::current().root());
    List<TemplateOf<Popup>> popups;
    // Menu and Page name no containerType, and behave as full screens: they hide what is below
    // them. Chest and Shy lie in TopScreen and leave the popup below visible.
    for (const auto& [path, xml] :
         Map<Text, Text>{{"menu", "<Menu resources='energy, coins'/>"},
                         {"page", "<Page useCloseButton='false'/>"},
                         {"chest",
                          "<Chest containerType='TopScreen'><Object name='frame'><Button "
                          "name='ok'><PopupCloseButton/></Button></Object></Chest>"},
                         {"shy", "<Shy containerType='TopScreen' IsHideTransparentInBack='true'/>"},
                         {"ask", "<Ask containerType='System'/>"}}) {
      addTemplate(path, xml);
      popups.push_back(TemplateOf<Popup>(path));
    }
    PopupLoader::Instance().AddPopups(popups);
  }
  ~Popups() override { ResetSingletons(); }

  List<Text> Said() { return std::exchange(calls, {}); }
  bool IsSeen(const Ref<Popup>& popup) { return popup && popup->object().isActive(); }

  Frames frames;
  Ref<PopupScenaData> scena;
};

// Opens popups of these types one after the other.
template <class... Types>
void OpenAll() {
  (PopupManager::Open<Types>(), ...);
}

// `run` is a plain function pointer, so the lambdas of the cases can't capture anything. They
// reach the popups through PopupManager and the log through the global list.
struct Case {
  const char* name;
  void (*run)();
  List<Text> calls;
};
}  // namespace

// Each case opens and closes some popups, and lists the functions that are called meanwhile. If it clears
// `calls`, only the calls after that count.
TEST_F(Popups, HooksAndReactionsInTheirOrder) {
  const List<Case> cases = {
      {"with isOnce, a popup that is open doesn't open again",
       [] {
         PopupManager::Open<Menu>(/*isOnce=*/true);
         PopupManager::Open<Menu>(/*isOnce=*/true);
       },
       {"Menu create", "Menu show"}},
      {"a second one lies above the first",
       [] { OpenAll<Chest, Chest>(); },
       {"Chest create", "Chest show", "Chest back", "Chest create", "Chest show"}},
      {"a full screen hides all below",
       [] { OpenAll<Menu, Chest, Page>(); },
       {"Menu create", "Menu show", "Menu back", "Chest create", "Chest show", "Chest back", "Page create", "Menu hide",
        "Chest hide", "Page show"}},
      {"but nothing when a question is the top",
       [] { OpenAll<Menu, Ask, Page>(); },
       {"Menu create", "Menu show", "Menu back", "Ask create", "Ask show", "Ask back", "Page create", "Page show"}},
      {"a close shows again down to the first full screen",
       [] {
         OpenAll<Page, Menu, Chest>();
         // The stack is now Page, Menu, Chest, Page. Closing the top one shows Chest and then
         // Menu, and stops there because Menu is a full screen. The oldest Page stays hidden and
         // logs nothing.
         auto page = PopupManager::Open<Page>();
         calls.clear();
         page->Close();
       },
       {"Page close", "Chest show", "Menu show", "Chest front"}},
      {"a shy dialog hides under others, and comes back as the top only",
       [] {
         OpenAll<Menu, Shy, Chest, Chest>();
         // The other Chest is now the top, so Shy stays hidden. Only the second close brings it
         // back.
         PopupManager::Close<Chest>();
         PopupManager::Close<Chest>();
       },
       {"Menu create", "Menu show", "Menu back", "Shy create", "Shy show", "Shy back", "Shy hide", "Chest create",
        "Chest show", "Chest back", "Chest create", "Chest show", "Chest close", "Chest front", "Chest close",
        "Shy show", "Shy front"}},
      {"close from below",
       [] {
         OpenAll<Menu, Chest>();
         calls.clear();
         // Chest was the top already, but it is told "front" again, because a close reports the
         // top even if it took away a lower popup.
         PopupManager::Close<Menu>();
       },
       {"Menu close", "Chest front"}},
      {"waiters and reactions come when the stack is whole again",
       [] {
         PopupManager::Open<Menu>();
         auto chest = PopupManager::Open<Chest>();
         chest->CloseAction.add([](Ref<Popup> closed) {
           // The reference is already empty when the reaction runs, so the log gets ", chest
           // gone". The top is Menu by then.
           Say(Text("reaction ") + PopupManager::GetLastPopup()->dynamicType().name + (closed ? "" : ", chest gone"));
         });
         run([](this auto, Ref<Chest> chest) -> Task<> {
           co_await chest->CloseTask();
           Say("waited");
           // This asks for the task after the popup has closed. It must finish within the same
           // Close(), since no frame runs before the log is compared.
           co_await chest->CloseTask();
           Say("again");
         }(chest));
         calls.clear();
         chest->Close();
         // A repeated Close() must add nothing: the expected list has "Chest close" only once.
         chest->Close();
       },
       {"Chest close", "Menu front", "waited", "again", "reaction Menu, chest gone"}},
      {"a close inside a close, and each tells the new top",
       [] {
         OpenAll<Menu, Chest>();
         auto ask = PopupManager::Open<Ask>();
         // Chest closes in the middle of Ask's close. Both closes run to their end and report the
         // top, so "Menu front" appears twice.
         ask->closing = [] { PopupManager::Close<Chest>(); };
         calls.clear();
         ask->Close();
       },
       {"Ask close", "Chest close", "Menu front", "Menu front"}},
      {"a dialog that opens while another closes stays on top",
       [] {
         PopupManager::Open<Menu>();
         auto chest = PopupManager::Open<Chest>();
         // When Ask opens here, Menu is told "back" and not Chest, so the closing popup no longer
         // counts as the top. The "front" at the end of the close then goes to Ask.
         chest->closing = [] { PopupManager::Open<Ask>(); };
         calls.clear();
         chest->Close();
       },
       {"Chest close", "Menu back", "Ask create", "Ask show", "Ask front"}},
      {"close all, from the oldest, but the kept ones",
       [] {
         PopupManager::Open<Menu>();
         auto chest = PopupManager::Open<Chest>();
         PopupManager::Open<Ask>();
         calls.clear();
         // Menu goes first, while Ask is still the top and is told "front". After Ask has gone,
         // too, the kept Chest is the top.
         PopupManager::CloseAll({chest});
       },
       {"Menu close", "Ask front", "Ask close", "Chest front"}},
      {"an unknown dialog leaves the top alone",
       [] {
         PopupManager::Open<Shy>();
         calls.clear();
         // Shy would log "back" and "hide" if another popup came above it. The log has only
         // "none", so a failed Open() must return an empty reference before it touches the stack.
         if (!PopupManager::Open<Unknown>()) Say("none");
       },
       {"none"}},
  };
  for (const auto& [name, run, expected] : cases) {
    SCOPED_TRACE(name);
    // Drops what CloseAll() logged at the end of the previous case.
    calls.clear();
    run();
    EXPECT_EQ(Said(), expected);
    PopupManager::CloseAll();
    EXPECT_FALSE(PopupManager::GetLastPopup());
  }
}

TEST_F(Popups, AHookThatFailsDoesNotLeaveItsDialogBehind) {
  auto menu = PopupManager::Open<Menu>();
  auto chest = PopupManager::Open<Chest>();
  chest->closing = [] { throw std::runtime_error("a dialog's own fault"); };
  // The exception must not leave Close(), or the test would fail here. The popup must still be
  // destroyed and taken off the stack.
  chest->Close();
  EXPECT_FALSE(chest);
  EXPECT_EQ(PopupManager::GetLastPopup(), Ref<Popup>(menu));
}

TEST_F(Popups, TheCloseButtonBelongsToTheTop) {
  // The scene has a single close button, which all popups share. Its state therefore depends on
  // the popup that is the top.
  auto& button = *scena->object().first<Button>(true);
  auto menu = PopupManager::Open<Menu>();
  EXPECT_TRUE(button.isActive());
  auto page = PopupManager::Open<Page>();
  EXPECT_FALSE(button.isActive());
  page->useCloseButton = true;
  // The flag was changed while the popup was open, so the button has to be updated by hand.
  PopupManager::ShowBackButton();
  int backs = 0;
  page->ClickBackButtonAction.add([&] { ++backs; });
  page->CloseAction.clear();  // without its default action, the popup stays open
  button.onClick();
  button.onClick();
  EXPECT_EQ(backs, 1);  // the callbacks of ClickBackButtonAction run only once
  EXPECT_TRUE(page);
  PopupManager::Close<Page>();
  // Page is gone, so the same button now acts on Menu, whose CloseAction still has its default
  // action. With no popup left, the button disappears.
  button.onClick();
  EXPECT_FALSE(menu);
  EXPECT_FALSE(button.isActive());
}

TEST_F(Popups, AButtonInsideADialogClosesItOnce) {
  auto menu = PopupManager::Open<Menu>();
  // The second round shows that PopupCloseButton closes its dialog even without the default
  // action, unlike the shared button of the scene.
  for (bool isCleared : {false, true}) {
    auto chest = PopupManager::Open<Chest>();
    if (isCleared) chest->CloseAction.clear();
    calls.clear();
    chest->object().first<PopupCloseButton>()->get<Button>()->onClick();
    EXPECT_EQ(Said(), (List<Text>{"Chest close", "Menu front"}));
    EXPECT_FALSE(chest);
  }
}

TEST_F(Popups, CountersBelongToWhatIsInFront) {
  using enum ResourceType;
  const List<ResourceType> noCounters, menus{energy, coins}, tabs{ruby}, subTabs{star};
  auto menu = PopupManager::Open<Menu>();
  EXPECT_EQ(PopupManager::Counters(), menus);
  // Builds a page inside a page. The innermost visible one decides: first the star of subPage,
  // then the ruby of page when subPage is hidden, and Menu's own list when both are gone.
  auto page = menu->object().addChild()->add<PopupPage>(), subPage = page->object().addChild()->add<PopupPage>();
  page->resources = tabs;
  subPage->resources = subTabs;
  EXPECT_EQ(PopupManager::Counters(), subTabs);
  subPage->Show(false);
  EXPECT_EQ(PopupManager::Counters(), tabs);

  PopupManager::Open<Page>();  // hides the counters
  EXPECT_EQ(PopupManager::Counters(), noCounters);
  // Page covers Menu at this moment, so the change shows in the counters only after Page has
  // closed.
  subPage->object().setActive(true);
  PopupManager::Close<Page>();
  EXPECT_EQ(PopupManager::Counters(), subTabs);
  // This destroys subPage as well, since it is a child.
  page->object().destroy();
  EXPECT_EQ(PopupManager::Counters(), menus);
  menu->Close();
  EXPECT_EQ(PopupManager::Counters(), noCounters);
}

TEST_F(Popups, CountsTheSecondsSinceTheLastShow) {
  auto menu = PopupManager::Open<Menu>();
  frames.pass(10);
  EXPECT_EQ(menu->GetShownSecond(), 10);
  // Page is a full screen, so it hides Menu and its close shows Menu again. That restarts the
  // count from 0.
  PopupManager::Open<Page>()->Close();
  EXPECT_EQ(menu->GetShownSecond(), 0);
  gameClock.advance(2.5);
  EXPECT_EQ(menu->GetShownSecond(), 2);  // halves are rounded to the even number
}

TEST_F(Popups, NewPopupsOpenInFrontOfAQuestionUnlessItCannotBeClosed) {
  auto question = PopupManager::Open<Ask>();
  auto shop = PopupManager::Open<Page>();
  auto offer = PopupManager::Open<Chest>();
  // The list follows the tree of objects, where later ones lie in front. Ask comes first although
  // its container, System, is the last in the scene.
  EXPECT_EQ(Scene::current().root().all<Popup>(), (List<Ref<Popup>>{question, shop, offer}));

  PopupManager::CloseAll();
  auto barrier = PopupManager::Open<Ask>();
  barrier->useCloseButton = false;  // as in the message about a lost connection, which must stay in front
  auto late = PopupManager::Open<Chest>();
  EXPECT_EQ(Scene::current().root().all<Popup>(), (List<Ref<Popup>>{late, barrier}));
}

TEST_F(Popups, AWithdrawnDialogOpensNoMore) {
  // Popups are withdrawn by the path of their template, not by their type.
  PopupLoader::Instance().RemovePopups({"chest"});
  EXPECT_FALSE(PopupManager::Open<Chest>());
  EXPECT_TRUE(PopupManager::Open<Shy>());
}

TEST_F(Popups, RowsFollowContentThatChangesWhileTheyComeUp) {
  addTemplate("rows", "<Column size='100 500'><DialogMotion/><Object size='10 10'/><Object size='10 10'/></Column>");
  auto panel = Template("rows").instantiate(Scene::current().root());
  // After two frames the rows are still moving, so the new size arrives in the middle of the
  // motion.
  frames.run(2);
  panel->children()[0]->setSize({10, 110});
  frames.pass(2);
  // The column is 500 high around the centre, so its upper edge is at 250. The first row now takes
  // 110, which puts the top of the second at 140. With the old height of 10 it would be at 240.
  EXPECT_NEAR(panel->children()[1]->worldBox().max.y, 250 - 110, 0.01);
}

TEST_F(Popups, TakeTheFocusFromWhoeverTypes) {
  addTemplate("line", "<TextInput/>");
  auto line = TemplateOf<TextInput>("line").instantiate(PopupManager::Open<Menu>()->object());
  int sent = 0;
  line->onSubmit.add([&](const Text&) { ++sent; });
  line->focus();
  // Chest doesn't hide Menu, so the text input stays active below it. Enter submits nothing only
  // because opening the popup took the focus away.
  PopupManager::Open<Chest>();
  input.key(Key::enter);
  EXPECT_EQ(sent, 0);
}
