// The client can load the player's state again at any moment (MainController::Refresh), for example at midnight or
// after a late answer. The player must be able to go on: every screen of the journeys must keep the chosen tab, the
// scroll position and the text that was typed.
#include <gtest/gtest.h>

#include <fstream>
#include <regex>

#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/ui/scroll_view.h"
#include "game/services/notifications/announce.h"
#include "game/shell/main_controller.h"
#include "game/ui/popups/popup_manager.h"
#include "tests/journeys.h"

namespace {
struct Seen {
  Text what;
  // The place is on the screen. Objects may sway a little even while nothing happens.
  Vec2 place;
  bool operator==(const Seen& other) const { return what == other.what && (place - other.place).length() < 30; }
};

// Collects the visible texts, except clocks, amounts and news about other players, because these change by
// themselves.
void look(const SceneObject& object, const Text& path, List<Seen>& seen) {
  static const std::regex amounts(R"([\d.,]+[KMB]?)");
  if (!object.isActive() || object.get<NotificationOverlay>()) return;
  for (const auto& component : object.components())
    if (dynamic_cast<RunningText*>(component.get())) return;
  auto place = Screen::current().toPixels(object.worldBox().centre());
  bool isOnScreen = Box{{}, Screen::current().pixels()}.contains(place);
  if (auto label = object.get<Label>(); label && isOnScreen && !label->text().empty())
    seen.push_back({path + ": " + std::regex_replace(label->text(), amounts, "#"), place});
  for (const auto& child : object.children()) look(*child, path + "/" + child->name, seen);
}

// Returns what is visible in the top popup. What is behind it is updated when the popup closes.
List<Seen> look() {
  List<Seen> seen;
  if (auto top = PopupManager::GetLastPopup()) look(top->object(), top->dynamicType().name, seen);
  return seen;
}

class FreshState : public testing::TestWithParam<Text> {
 protected:
  void refresh(const Text& step) {
    List<std::pair<Ref<ScrollView>, Vec2>> lists;
    if (auto top = PopupManager::GetLastPopup())
      for (const auto& list : top->object().all<ScrollView>())
        if (!list->takesDrag({1, 0})) lists.emplace_back(list, list->contentPosition());
    for (const auto& [list, place] : lists) list->setVerticalShare(0.5f);
    player.pass(0.5);
    auto before = look();
    player.pass(0.7);
    std::erase_if(before, [now = look()](const Seen& each) { return !now.has(each); });  // these change by themselves
    run(MainController::Instance().Refresh());
    player.pass(2);
    auto after = look();
    for (const auto& [list, place] : lists)
      if (list) list->setContentPosition(place);
    for (const auto& each : before)
      if (!after.has(each))
        ADD_FAILURE() << step << " loses " << each.what << fmt::format(" at {:.0f} {:.0f}", each.place.x, each.place.y);
  }

  JourneyBed bed;
  Journey player{JourneyBed::frame};
};
}  // namespace

TEST_P(FreshState, LeavesHimWhereHeIs) {
  Screen::current().resize({1080, 1920});
  JourneyBed::openGame();
  std::ifstream steps(GetParam());
  bool isStaged = false;  // from then on, the screens show something that the server doesn't know
  for (Text step; std::getline(steps, step);) {
    isStaged |= step.starts_with("do present ") || step.starts_with("do allow difference");
    // With each new state, this screen offers a video again.
    bool isOther = step == "shot upgraded.png";
    if (step.starts_with("shot ") && !isStaged && !isOther && MainController::IsEndInitialization &&
        !MainController::IsBattle)
      refresh(step);
    player.step(step);
  }
}

INSTANTIATE_TEST_SUITE_P(All, FreshState, testing::ValuesIn(journeys()),
                         [](const auto& info) { return testName(info.param); });
