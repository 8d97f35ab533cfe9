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
// A text on the screen.
struct Seen {
  Text what;
  Vec2 place;

  bool operator==(const Seen& other) const {
    constexpr float mostPixels = 30;  // objects may sway a little even while nothing happens
    return what == other.what && (place - other.place).length() < mostPixels;
  }
};

// Adds the visible texts of an object and its children. In these texts, "#" replaces each number: "12 of 50"
// becomes "# of #". Leaves out countdowns and other texts that change by themselves (RunningText), and news about
// other players.
void addTexts(const SceneObject& object, const Text& path, List<Seen>& seen) {
  static const std::regex numbers(R"(\d[\d.,]*[KMB]?)");
  if (!object.isActive()) return;

  bool isNews = static_cast<bool>(object.get<NotificationOverlay>());
  if (isNews) return;
  for (const auto& component : object.components()) {
    bool changesByItself = dynamic_cast<RunningText*>(component.get()) != nullptr;
    if (changesByItself) return;
  }

  auto place = Screen::current().toPixels(object.worldBox().centre());
  bool isOnScreen = Box{{}, Screen::current().pixels()}.contains(place);
  auto label = object.get<Label>();
  bool hasText = label && !label->text().empty();
  if (hasText && isOnScreen) {
    Text text = std::regex_replace(label->text(), numbers, "#");
    seen.push_back({path + ": " + text, place});
  }

  for (const auto& child : object.children()) addTexts(*child, path + "/" + child->name, seen);
}

// Returns the visible texts of the top popup. What lies behind the popup isn't compared, because the game updates it
// only when the popup closes.
List<Seen> visibleTexts() {
  List<Seen> seen;
  auto top = PopupManager::GetLastPopup();
  if (top) addTexts(top->object(), top->dynamicType().name, seen);
  return seen;
}

class FreshState : public testing::TestWithParam<Text> {
 protected:
  using ScrollPositions = List<std::pair<Ref<ScrollView>, Vec2>>;

  // Loads the player's state again. Expects that the screen shows the same afterwards.
  void refresh(const Text& step) {
    auto positions = scrollListsToMiddle();
    player.pass(0.5);
    auto before = textsAtRest();

    run(MainController::Instance().Refresh());
    player.pass(2);
    auto after = visibleTexts();

    // Scroll the lists back, because the journey continues.
    for (const auto& [list, position] : positions)
      if (list) list->setContentPosition(position);

    for (const auto& text : before) {
      if (after.has(text)) continue;
      auto place = fmt::format(" at {:.0f} {:.0f}", text.place.x, text.place.y);
      ADD_FAILURE() << step << " loses " << text.what << place;
    }
  }

  // Scrolls all vertical lists to their middle. Returns the positions that they had before.
  static ScrollPositions scrollListsToMiddle() {
    auto top = PopupManager::GetLastPopup();
    if (!top) return {};

    ScrollPositions positions;
    for (const auto& list : top->object().all<ScrollView>()) {
      bool isHorizontal = list->takesDrag({1, 0});
      if (!isHorizontal) positions.emplace_back(list, list->contentPosition());
    }
    for (const auto& [list, position] : positions) list->setVerticalShare(0.5f);
    return positions;
  }

  // Returns the visible texts, except those that change or move by themselves.
  List<Seen> textsAtRest() {
    auto texts = visibleTexts();
    player.pass(0.7);
    auto later = visibleTexts();
    std::erase_if(texts, [&](const Seen& text) { return !later.has(text); });
    return texts;
  }

  JourneyBed bed;
  Journey player{JourneyBed::frame};
};
}  // namespace

TEST_P(FreshState, KeepsTabScrollPositionAndTypedText) {
  Screen::current().resize({1080, 1920});
  JourneyBed::openGame();
  std::ifstream steps(GetParam());
  bool isStaged = false;  // from then on, the screens show something that the server doesn't know
  Text step;
  while (std::getline(steps, step)) {
    if (step.starts_with("do present ") || step.starts_with("do allow difference")) isStaged = true;

    // In the menu, a journey saves a picture only when nothing moves on the screen.
    bool isAtRest = step.starts_with("shot ");
    bool isInMenu = MainController::IsEndInitialization && !MainController::IsBattle;

    // In upgraded.png, the client offers no video, because it remembers that the player has paid for an upgrade
    // before. A refresh would make it forget that.
    bool wouldOfferVideo = step == "shot upgraded.png";
    if (isAtRest && isInMenu && !isStaged && !wouldOfferVideo) refresh(step);

    player.step(step);
  }
}

INSTANTIATE_TEST_SUITE_P(All, FreshState, testing::ValuesIn(journeys()),
                         [](const auto& info) { return testName(info.param); });
