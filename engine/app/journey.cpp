#include "engine/app/journey.h"

#include <fstream>
#include <numeric>
#include <random>
#include <ranges>
#include <set>
#include <sstream>

#include "engine/core/text.h"
#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/net/http.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/input.h"
#include "engine/ui/scroll_view.h"

namespace {
constexpr double frameSeconds = 1 / 60.0;

// How long a step waits before it fails, in seconds of game time.
constexpr double defaultPatience = 10;
constexpr double patienceIfCovered = 7;  // a notice at the top covers objects for 6 seconds
constexpr double textPatience = 1;    // for a text to appear

Map<Text, Journey::CustomStepWithJourney>& customSteps() {
  static Map<Text, Journey::CustomStepWithJourney> customSteps;
  return customSteps;
}

[[noreturn]] void fail(const Text& why) { throw std::runtime_error(why); }

// ---- Finding objects

// Returns true if `name` is the name of the object, or the class or a base class of one of its components.
bool isCalled(const SceneObject& object, std::string_view name) {
  if (object.name == name) return true;

  for (const auto& component : object.components())
    for (const auto* type = &component->dynamicType(); type; type = type->base)
      if (type->name == name) return true;
  return false;
}

// Adds all visible objects of this name, in drawing order.
void collect(SceneObject& object, std::string_view name, List<Ref<SceneObject>>& found) {
  if (!object.isActive()) return;
  if (isCalled(object, name)) found.push_back(object);
  for (const auto& child : object.children()) collect(*child, name, found);
}

struct ObjectPath {
  Text name;
  size_t number = 0;  // 0: the path has no number
  Text rest;          // empty for the last part
};

// Splits a path: "Slot#2/_buyButton" has the name "Slot", the number 2 and the rest "_buyButton".
ObjectPath parsePath(const Text& path) {
  ObjectPath parsed;
  size_t slash = path.find('/');
  parsed.name = path.substr(0, slash);
  if (slash != Text::npos) parsed.rest = path.substr(slash + 1);

  size_t mark = parsed.name.find('#');
  if (mark != Text::npos) {
    auto digits = std::string_view(parsed.name).substr(mark + 1);
    parsed.number = numberOf<size_t>(digits).value_or(0);
    if (parsed.number == 0) fail(parsed.name + ": a number from 1 on stands behind the #");
    parsed.name.resize(mark);
  }
  return parsed;
}

// Returns the object with a path such as "Slot/_buyButton", or null. "Slot#2" is the second object called "Slot".
// Without such a number, "Slot" is the one that is drawn last, because it covers the others.
Ref<SceneObject> find(SceneObject& top, const Text& path) {
  auto [name, number, rest] = parsePath(path);
  List<Ref<SceneObject>> found;
  collect(top, name, found);

  if (number > 0) {
    if (number > found.size()) return {};
    auto& numbered = found[number - 1];
    if (rest.empty()) return numbered;
    return find(*numbered, rest);
  }

  for (const auto& object : std::views::reverse(found)) {
    if (rest.empty()) return object;
    if (auto below = find(*object, rest)) return below;
  }
  return {};
}

Ref<SceneObject> find(const Text& path) { return find(Scene::current().root(), path); }

// ---- Suggestions for error messages

// Returns how many letters must be changed, added or removed to turn one word into the other (Levenshtein).
size_t editDistance(const Text& from, const Text& to) {
  // Each round of the loop below adds one letter of `from` to the comparison. distances[j] is the distance between
  // the letters so far and the first j letters of `to`. Before the first round, all j letters must be added.
  std::vector<size_t> distances(to.size() + 1);
  std::iota(distances.begin(), distances.end(), size_t{0});

  for (char letter : from) {
    std::vector<size_t> distancesBefore = distances;  // without `letter`
    distances[0] = distancesBefore[0] + 1;
    for (size_t j = 1; j <= to.size(); ++j) {
      bool isSameLetter = std::tolower(letter) == std::tolower(to[j - 1]);
      size_t ifChanged = distancesBefore[j - 1] + (isSameLetter ? 0 : 1);
      size_t ifRemoved = distancesBefore[j] + 1;
      size_t ifAdded = distances[j - 1] + 1;
      distances[j] = std::min({ifChanged, ifRemoved, ifAdded});
    }
  }
  return distances.back();
}

Text nameOf(const Text& name) { return name; }
template <class Value>
Text nameOf(const std::pair<const Text, Value>& entry) {
  return entry.first;
}

// Returns the few names that are most similar to the wanted one, separated by commas. `names` is a set or a map.
template <class Names>
Text mostSimilar(const Text& wanted, const Names& names) {
  constexpr size_t maxSuggestions = 5;

  std::vector<std::pair<size_t, Text>> sorted;
  for (const auto& entry : names) sorted.emplace_back(editDistance(wanted, nameOf(entry)), nameOf(entry));
  std::sort(sorted.begin(), sorted.end());

  Text list;
  for (const auto& [distance, name] : sorted | std::views::take(maxSuggestions)) {
    if (!list.empty()) list += ", ";
    list += name;
  }
  return list;
}

void collectNames(const SceneObject& object, std::set<Text>& names) {
  if (!object.isActive()) return;
  if (!object.name.empty()) names.insert(object.name);
  for (const auto& component : object.components()) names.insert(component->dynamicType().name);
  for (const auto& child : object.children()) collectNames(*child, names);
}

Text similarNamesOnScreen(const Text& path) {
  std::set<Text> names;
  collectNames(Scene::current().root(), names);
  return "; on the screen are " + mostSimilar(Text(lastPart(path)), names);
}

// Returns the object with this path. If there is none, the step fails.
Ref<SceneObject> need(const Text& path) {
  auto found = find(path);
  if (!found) fail("nothing is called " + path + similarNamesOnScreen(path));
  return found;
}

// ---- What a finger can reach

Vec2 middleOf(const SceneObject& object) { return Screen::current().toPixels(object.worldBox().centre()); }

// Returns true if `object` is `outer` itself, or one of the objects below it.
bool contains(const SceneObject& outer, const SceneObject& object) {
  const auto* above = &object;
  while (above && above != &outer) above = above->parent();
  return above != nullptr;
}

// Returns the reason why a finger in the middle of the object can't touch the object. If it can, the text is empty.
Text findObstacle(const SceneObject& object) {
  Vec2 place = middleOf(object);
  Box screen{{}, Screen::current().pixels()};
  if (!screen.contains(place)) return "is outside of the screen";

  auto hit = input.at(place);
  if (!hit) return "takes no touch";

  bool isObjectHit = contains(object, *hit);
  bool isPartOfHitButton = isForTouch(*hit) && contains(*hit, object);  // such as the text on the button
  if (isObjectHit || isPartOfHitButton) return "";

  // If the object in front has no name, tell the name of the nearest object around it.
  auto cover = hit;
  while (cover->name.empty() && cover->parent()) cover = cover->parent();
  return "lies behind " + cover->name;
}

bool canBeReached(const SceneObject& object) { return findObstacle(object).empty(); }

// Scrolls every list that contains the object, the innermost first, until the object and `margin` pixels around it
// can be seen.
void bringIntoView(const SceneObject& object, float margin = 40) {
  for (const auto* above = object.parent(); above; above = above->parent()) {
    auto view = above->get<ScrollView>();
    bool isInContent = view && contains(view->content(), object);
    if (isInContent) view->show(object, margin);
  }
}

// ---- Texts on the screen

void collectTexts(const SceneObject& object, std::set<Text>& texts) {
  if (!object.isActive()) return;
  auto label = object.get<Label>();
  if (label && !label->text().empty()) texts.insert(label->text());
  for (const auto& child : object.children()) collectTexts(*child, texts);
}

std::set<Text> textsOnScreen() {
  std::set<Text> texts;
  collectTexts(Scene::current().root(), texts);
  return texts;
}

bool isVisible(const Text& words) {
  return std::ranges::any_of(textsOnScreen(), [&](const Text& text) { return text.find(words) != Text::npos; });
}

// ---- The steps

// The arguments of a step: the words behind its verb.
class Arguments {
 public:
  explicit Arguments(const Text& line) : line_(line) {}

  // Reads the next word as a T. If there is none, the step fails with "it needs …".
  template <class T>
  T next(const char* what) {
    T value;
    bool isRead = static_cast<bool>(line_ >> value);
    if (!isRead) fail(Text("it needs ") + what);
    return value;
  }
  template <class T>
  T nextNumberOr(T defaultValue) {
    return isAtEnd() ? defaultValue : next<T>("a number there");
  }

  bool isAtEnd() { return (line_ >> std::ws).eof(); }

  Text rest() {
    Text text;
    std::getline(line_ >> std::ws, text);
    return text;
  }

 private:
  std::istringstream line_;
};

// Runs frames until the condition holds. Returns false if that takes longer than `patience` seconds of game time.
template <class Condition>
bool passUntil(Journey& journey, double patience, const Condition& isDone) {
  double waited = 0;
  while (!isDone()) {
    if (waited > patience) return false;
    journey.pass(frameSeconds);
    waited += frameSeconds;
  }
  return true;
}

// Waits until a touch on the object isn't ignored any more, because Input ignores touches on a control that has just
// appeared. Also ends if the object is destroyed.
void waitUntilSettled(Journey& journey, const Ref<SceneObject>& object) {
  passUntil(journey, defaultPatience, [&] { return !object || input.acceptsTouch(middleOf(*object)); });
}

void press(Journey& journey, Vec2 place) {
  input.press(place);
  journey.pass(frameSeconds);
}

void release(Journey& journey, Vec2 place) {
  input.release(place);
  journey.pass(frameSeconds);
}

void tapPlace(Journey& journey, Vec2 place) {
  press(journey, place);
  release(journey, place);
}

// Call this after tapPlace(), if you want to tap again. `interval` is the time from the start of one tap to that of
// the next.
void waitForNextTap(Journey& journey, double interval) {
  constexpr double tapDuration = 2 * frameSeconds;  // press() and release() each let one frame pass
  journey.pass(interval - tapDuration);
}

// The step `wait NAME [SECONDS]`: waits until an object with this name is on the screen.
void wait(Journey& journey, Arguments& arguments) {
  auto name = arguments.next<Text>("a name");
  double patience = arguments.nextNumberOr(defaultPatience);
  bool hasCome = passUntil(journey, patience, [&] { return static_cast<bool>(find(name)); });
  if (!hasCome) fail(name + " didn't come" + similarNamesOnScreen(name));
}

// The step `gone NAME [SECONDS]`: waits until no object with this name is on the screen.
void gone(Journey& journey, Arguments& arguments) {
  auto name = arguments.next<Text>("a name");
  double patience = arguments.nextNumberOr(defaultPatience);
  bool hasGone = passUntil(journey, patience, [&] { return !find(name); });
  if (!hasGone) fail(name + " didn't go");
}

// Returns the reason why an object can't be tapped now, or an empty text if it can. If something covers the
// object, this also scrolls it into view, so that the next call may succeed.
Text prepareTap(const SceneObject& object) {
  Text obstacle = findObstacle(object);
  if (!obstacle.empty()) {
    bringIntoView(object);
    return obstacle;
  }

  // Input ignores touches in a place where the controls have just changed.
  bool acceptsTouch = input.acceptsTouch(middleOf(object));
  return acceptsTouch ? "" : "doesn't come to rest";
}

// Waits until the object can be tapped. If that takes too long, the step fails.
void waitUntilReachable(Journey& journey, const Text& name) {
  Text problem;
  auto isReachable = [&] {
    problem = prepareTap(*need(name));
    return problem.empty();
  };
  bool canBeTapped = passUntil(journey, patienceIfCovered, isReachable);
  if (!canBeTapped) fail(name + " " + problem);
}

// The step `tap NAME`: taps an object as soon as a finger can reach it.
void tap(Journey& journey, Arguments& arguments) {
  auto name = arguments.next<Text>("a name");
  waitUntilReachable(journey, name);
  tapPlace(journey, middleOf(*need(name)));
}

// The step `twice NAME`: taps an object twice, quickly.
void twice(Journey& journey, Arguments& arguments) {
  constexpr double tapInterval = 0.18;

  auto name = arguments.next<Text>("a name");
  waitUntilReachable(journey, name);
  Vec2 place = middleOf(*need(name));

  tapPlace(journey, place);
  waitForNextTap(journey, tapInterval);
  tapPlace(journey, place);
}

// The step `drag NAME NAME…`: moves a finger from the first object to the others, and lifts it at the last one.
void drag(Journey& journey, Arguments& arguments) {
  auto start = need(arguments.next<Text>("a name"));
  waitUntilSettled(journey, start);

  Vec2 place = middleOf(*start);
  press(journey, place);
  while (!arguments.isAtEnd()) {
    place = middleOf(*need(arguments.next<Text>("a name")));
    input.move(place);
    journey.pass(frameSeconds);
  }
  release(journey, place);
}

// The step `swipe NAME RIGHT UP`: moves a finger from the object by this distance, in design pixels.
void swipe(Journey& journey, Arguments& arguments) {
  constexpr int moves = 12;

  auto start = need(arguments.next<Text>("a name"));
  waitUntilSettled(journey, start);
  Vec2 from = middleOf(*start);

  auto right = arguments.next<float>("a way to the right");
  auto up = arguments.next<float>("a way up");
  Vec2 to = from + Vec2{right, -up} * Screen::current().scale();  // device pixels count downwards

  press(journey, from);
  for (int i = 1; i <= moves; ++i) {
    input.move(mix(from, to, static_cast<float>(i) / moves));
    journey.pass(frameSeconds);
  }
  release(journey, to);
}

// The step `type TEXT`: types into the field that has the focus.
void type(Journey& journey, Arguments& arguments) {
  if (!input.focused()) fail("no field has the focus");
  input.text(arguments.rest());
  journey.pass(frameSeconds);
}

// The step `submit TEXT`: types the text and presses the enter key.
void submit(Journey& journey, Arguments& arguments) {
  type(journey, arguments);
  input.key(Key::enter);
  journey.pass(frameSeconds);
}

// The step `see WORDS`: waits until a text on the screen contains these words.
void see(Journey& journey, Arguments& arguments) {
  auto words = arguments.rest();
  bool isSeen = passUntil(journey, textPatience, [&] { return isVisible(words); });
  if (!isSeen) fail("nobody can read that; there are " + mostSimilar(words, textsOnScreen()));
}

// The step `pass SECONDS`: lets game time pass.
void pass(Journey& journey, Arguments& arguments) { journey.pass(arguments.next<double>("a number of seconds")); }

// Returns the middle of a random button that a finger can reach, or none.
std::optional<Vec2> anyButton(std::mt19937& random) {
  auto buttons = Scene::current().root().all<Button>();
  std::ranges::shuffle(buttons, random);
  for (const auto& button : buttons)
    if (canBeReached(button->object())) return middleOf(button->object());
  return {};
}

// The step `taps COUNT [SEED]`: taps quickly in random places. Every second tap hits a button, if there is one.
void taps(Journey& journey, Arguments& arguments) {
  constexpr double tapInterval = 0.06;

  auto count = arguments.next<int>("a number of taps");
  std::mt19937 random(arguments.nextNumberOr(0u));
  auto randomShare = [&] { return static_cast<float>(random() % 10000) / 10000; };

  Vec2 size = Screen::current().pixels();
  for (int tapsLeft = count; tapsLeft > 0; --tapsLeft) {
    Vec2 place{size.x * randomShare(), size.y * randomShare()};
    bool aimsAtButton = tapsLeft % 2 == 0;
    if (aimsAtButton) place = anyButton(random).value_or(place);

    tapPlace(journey, place);
    waitForNextTap(journey, tapInterval);
  }
}

// The step `shot FILE`: saves a picture of the screen.
void shot(Journey& journey, Arguments& arguments) {
  auto name = arguments.next<Text>("the name of a file");
  if (journey.takePicture) journey.takePicture(journey.pictures + "/" + name);
}

// The step `do NAME …`: plays a step that the game has added by Journey::offer().
void playCustomStep(Journey& journey, Arguments& arguments) {
  auto name = arguments.next<Text>("a name");
  auto step = customSteps().find(name);
  if (step == customSteps().end()) fail("nobody can " + name + "; there are " + mostSimilar(name, customSteps()));

  step->second(journey, arguments.rest());

  // Run a frame, so that the game reacts to the step. Only the `do` steps at the beginning of a journey don't run
  // one, because they prepare the game before its first frame.
  if (journey.hasBegun()) journey.pass(frameSeconds);
}

using Step = void (*)(Journey&, Arguments&);
const Map<Text, Step> steps{{"wait", wait},    {"gone", gone},   {"tap", tap},   {"twice", twice},
                            {"drag", drag},    {"swipe", swipe}, {"type", type}, {"see", see},
                            {"pass", pass},    {"taps", taps},   {"shot", shot}, {"do", playCustomStep},
                            {"submit", submit}};
}  // namespace

void Journey::offer(const Text& name, CustomStep step) {
  offer(name, [step = std::move(step)](Journey&, const Text& arguments) { step(arguments); });
}

void Journey::offer(const Text& name, CustomStepWithJourney step) {
  customSteps().insert_or_assign(name, std::move(step));
}

// Runs frames until this game time has passed.
void Journey::pass(double seconds) {
  hasBegun_ = true;

  // Stop half a frame earlier. Otherwise rounding errors in the sum could cause an additional frame.
  double end = seconds - frameSeconds / 2;
  for (double passed = 0; passed < end; passed += frameSeconds) {
    frame_(frameSeconds);

    // Stop game time until the server has answered, so that a journey has the same result on a slow machine.
    while (http::pending() > 0) {
      http::waitForAll();
      frame_(0);
    }
  }
}

// Returns all objects below `top` that match a path such as "Shop/Button". Unlike in a step, the path can't have a
// number, as in "Slot#2", because every match counts.
List<Ref<SceneObject>> Journey::findAll(SceneObject& top, const Text& path) {
  size_t slash = path.find('/');
  List<Ref<SceneObject>> found;
  collect(top, path.substr(0, slash), found);
  if (slash == Text::npos) return found;

  List<Ref<SceneObject>> below;
  for (const auto& object : found)
    for (const auto& match : findAll(*object, path.substr(slash + 1))) below.push_back(match);
  return below;
}

// Taps an object if a finger can reach it. Otherwise returns false.
bool Journey::tryTap(Ref<SceneObject> object) {
  // Scroll until the object can be reached. At the edge of a list, a fixed button or panel may still cover the
  // object. So if the first scrolling isn't enough, scroll it far away from the edge.
  constexpr float farFromEdge = 400;
  if (!canBeReached(*object)) bringIntoView(*object);
  if (!canBeReached(*object)) bringIntoView(*object, farFromEdge);
  if (!canBeReached(*object)) return false;

  // While time passes, the object may be destroyed or covered.
  waitUntilSettled(*this, object);
  bool canStillBeReached = object && canBeReached(*object);
  if (!canStillBeReached) return false;

  tapPlace(*this, middleOf(*object));
  return true;
}

void Journey::step(const Text& line) {
  Arguments arguments(line);
  if (arguments.isAtEnd()) return;

  auto verb = arguments.next<Text>("a verb");
  bool isComment = verb.starts_with('#');
  if (isComment) return;

  auto found = steps.find(verb);
  if (found == steps.end()) fail("there is no such step; there are " + mostSimilar(verb, steps));
  found->second(*this, arguments);
}

std::optional<Text> Journey::play(const Text& path) {
  std::ifstream file(path);
  if (!file) return path + ": no such journey";

  Text line;
  for (int number = 1; std::getline(file, line); ++number) {
    try {
      step(line);
    } catch (const std::exception& error) {
      return fmt::format("{}:{}: {}: {}", path, number, line, error.what());
    }
  }
  return {};
}
