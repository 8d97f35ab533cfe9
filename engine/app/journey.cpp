#include "engine/app/journey.h"

#include <fstream>
#include <random>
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
constexpr double usualPatience = 10;               // seconds of game time
constexpr double hiddenPatience = 7;  // for something to come out from behind others: news covers the top for six
constexpr size_t namesToSuggest = 5;

Map<Text, Journey::CustomStepWithJourney>& customSteps() {
  static Map<Text, Journey::CustomStepWithJourney> customSteps;
  return customSteps;
}

[[noreturn]] void fail(const Text& why) { throw std::runtime_error(why); }

bool isCalled(const SceneObject& object, std::string_view name) {
  if (object.name == name) return true;
  for (const auto& component : object.components())
    for (const auto* type = &component->dynamicType(); type; type = type->base)
      if (type->name == name) return true;
  return false;
}

void collect(SceneObject& object, std::string_view name, List<Ref<SceneObject>>& found) {
  if (!object.isActive()) return;
  if (isCalled(object, name)) found.push_back(object);
  for (const auto& child : object.children()) collect(*child, name, found);
}

// The one that lies on top is the last in drawing order; lists count from their first entry.
Ref<SceneObject> find(SceneObject& top, const Text& path) {
  auto slash = path.find('/');
  Text name = path.substr(0, slash);
  size_t number = 0;
  if (auto mark = name.find('#'); mark != Text::npos) {
    number = numberOf<size_t>(std::string_view(name).substr(mark + 1)).value_or(0);
    if (!number) fail(name + ": a number from 1 on stands behind the #");
    name.resize(mark);
  }
  List<Ref<SceneObject>> found;
  collect(top, name, found);
  if (found.empty() || number > found.size()) return {};
  if (slash != Text::npos) {
    if (number) return find(*found[number - 1], path.substr(slash + 1));
    for (auto place = found.rbegin(); place != found.rend(); ++place)
      if (auto below = find(**place, path.substr(slash + 1))) return below;
    return {};
  }
  return number ? found[number - 1] : found.back();
}

size_t distance(const Text& a, const Text& b) {
  std::vector<size_t> row(b.size() + 1);
  for (size_t j = 0; j <= b.size(); ++j) row[j] = j;
  for (size_t i = 1; i <= a.size(); ++i) {
    size_t corner = std::exchange(row[0], i);
    for (size_t j = 1; j <= b.size(); ++j)
      corner = std::exchange(
          row[j], std::min({row[j] + 1, row[j - 1] + 1, corner + (std::tolower(a[i - 1]) != std::tolower(b[j - 1]))}));
  }
  return row.back();
}

Text nameOf(const Text& name) { return name; }
template <class Value>
Text nameOf(const std::pair<const Text, Value>& entry) {
  return entry.first;
}

// The most similar ones, to tell what may have been meant.
template <class Names>
Text nearest(const Text& wanted, const Names& all) {
  std::vector<std::pair<size_t, Text>> sorted;
  for (const auto& each : all) sorted.emplace_back(distance(wanted, nameOf(each)), nameOf(each));
  std::sort(sorted.begin(), sorted.end());
  Text list;
  for (size_t i = 0; i < std::min(namesToSuggest, sorted.size()); ++i) list += (i ? ", " : "") + sorted[i].second;
  return list;
}

void gatherNames(const SceneObject& object, std::set<Text>& names) {
  if (!object.isActive()) return;
  if (!object.name.empty()) names.insert(object.name);
  for (const auto& component : object.components()) names.insert(component->dynamicType().name);
  for (const auto& child : object.children()) gatherNames(*child, names);
}

Text onScreen(const Text& path) {
  std::set<Text> names;
  gatherNames(Scene::current().root(), names);
  return "; on the screen are " + nearest(Text(lastPart(path)), names);
}

Ref<SceneObject> find(const Text& path) { return find(Scene::current().root(), path); }

Ref<SceneObject> need(const Text& path) {
  auto found = find(path);
  if (!found) fail("nothing is called " + path + onScreen(path));
  return found;
}

Vec2 middle(const SceneObject& object) { return Screen::current().toPixels(object.worldBox().centre()); }

bool isBelow(const SceneObject* object, const SceneObject* above) {
  while (object && object != above) object = object->parent();
  return object;
}

// Why a finger in its middle wouldn't reach it; empty when it does.
Text obstacle(const SceneObject& object) {
  Vec2 place = middle(object), size = Screen::current().pixels();
  if (!Box{{}, size}.contains(place)) return "is outside of the screen";
  auto hit = input.at(place);
  if (!hit) return "takes no touch";
  if (isBelow(hit.get(), &object) || (isBelow(&object, hit.get()) && isForTouch(*hit))) return "";
  while (hit->name.empty() && hit->parent()) hit = hit->parent();
  return "lies behind " + hit->name;
}

// Scrolls every list in which it stands, the innermost first.
void bringIntoView(const SceneObject& object) {
  constexpr float margin = 40;
  for (const auto* above = object.parent(); above; above = above->parent())
    if (auto view = above->get<ScrollView>(); view && isBelow(&object, &view->content())) view->show(object, margin);
}

void gatherTexts(const SceneObject& object, std::set<Text>& texts) {
  if (!object.isActive()) return;
  if (auto label = object.get<Label>(); label && !label->text().empty()) texts.insert(label->text());
  for (const auto& child : object.children()) gatherTexts(*child, texts);
}

std::set<Text> textsOnScreen() {
  std::set<Text> texts;
  gatherTexts(Scene::current().root(), texts);
  return texts;
}

bool isSeen(const Text& text) {
  auto texts = textsOnScreen();
  return std::any_of(texts.begin(), texts.end(), [&](const Text& shown) { return shown.find(text) != Text::npos; });
}

// ---- The steps

// What stands behind a step's verb.
class Words {
 public:
  explicit Words(const Text& line) : line_(line) {}

  template <class T>
  T next(const char* what) {
    T value;
    if (!(line_ >> value)) fail(Text("it needs ") + what);
    return value;
  }
  template <class T>
  T nextOr(T otherwise) {
    return isOver() ? otherwise : next<T>("a number there");
  }
  bool isOver() { return (line_ >> std::ws).eof(); }
  Text rest() {
    Text text;
    std::getline(line_ >> std::ws, text);
    return text;
  }

 private:
  std::istringstream line_;
};

template <class Done>
bool passUntil(Journey& journey, double patience, const Done& isDone) {
  for (double waited = 0; !isDone(); waited += frameSeconds) {
    if (waited > patience) return false;
    journey.pass(frameSeconds);
  }
  return true;
}

// As a player, who looks before he touches: once it has come to rest there. False when it has gone meanwhile.
bool untilSettled(Journey& journey, const Ref<SceneObject>& object) {
  passUntil(journey, usualPatience, [&] { return !object || input.isSettled(middle(*object)); });
  return static_cast<bool>(object);
}

void press(Journey& journey, Vec2 place) {
  input.press(place);
  journey.pass(frameSeconds);
}

void release(Journey& journey, Vec2 place) {
  input.release(place);
  journey.pass(frameSeconds);
}

void wait(Journey& journey, Words& words) {
  auto name = words.next<Text>("a name");
  if (!passUntil(journey, words.nextOr(usualPatience), [&] { return static_cast<bool>(find(name)); }))
    fail(name + " didn't come" + onScreen(name));
}

void gone(Journey& journey, Words& words) {
  auto name = words.next<Text>("a name");
  if (!passUntil(journey, words.nextOr(usualPatience), [&] { return !find(name); })) fail(name + " didn't go");
}

// Where the finger has been.
Vec2 tapOn(Journey& journey, Words& words) {
  auto name = words.next<Text>("a name");
  Text problem;
  auto isFree = [&] {
    const auto& object = *need(name);
    problem = obstacle(object);
    if (!problem.empty()) bringIntoView(object);
    else if (!input.isSettled(middle(object))) problem = "doesn't come to rest";
    return problem.empty();
  };
  if (!passUntil(journey, hiddenPatience, isFree)) fail(name + " " + problem);
  Vec2 place = middle(*need(name));
  press(journey, place);
  release(journey, place);
  return place;
}

void tap(Journey& journey, Words& words) { tapOn(journey, words); }

void twice(Journey& journey, Words& words) {
  constexpr double betweenTaps = 0.18;
  Vec2 place = tapOn(journey, words);
  journey.pass(betweenTaps - 2 * frameSeconds);
  press(journey, place);
  release(journey, place);
}

void drag(Journey& journey, Words& words) {
  auto start = need(words.next<Text>("a name"));
  untilSettled(journey, start);
  Vec2 place = middle(*start);
  press(journey, place);
  while (!words.isOver()) {
    place = middle(*need(words.next<Text>("a name")));
    input.move(place);
    journey.pass(frameSeconds);
  }
  release(journey, place);
}

void swipe(Journey& journey, Words& words) {
  constexpr int steps = 12;
  auto start = need(words.next<Text>("a name"));
  untilSettled(journey, start);
  Vec2 from = middle(*start);
  auto right = words.next<float>("a way to the right"), up = words.next<float>("a way up");
  Vec2 to = from + Vec2{right, -up} * Screen::current().scale();  // device pixels count downwards
  press(journey, from);
  for (int i = 1; i <= steps; ++i) {
    input.move(mix(from, to, static_cast<float>(i) / steps));
    journey.pass(frameSeconds);
  }
  release(journey, to);
}

void type(Journey& journey, Words& words) {
  if (!input.focused()) fail("no field has the focus");
  input.text(words.rest());
  journey.pass(frameSeconds);
}

void submit(Journey& journey, Words& words) {
  type(journey, words);
  input.key(Key::enter);
  journey.pass(frameSeconds);
}

void see(Journey& journey, Words& words) {
  auto text = words.rest();
  if (!passUntil(journey, 1, [&] { return isSeen(text); }))
    fail("nobody can read that; there are " + nearest(text, textsOnScreen()));
}

void pass(Journey& journey, Words& words) { journey.pass(words.next<double>("a number of seconds")); }

// The middle of any button that a finger can reach.
std::optional<Vec2> anyButton(std::mt19937& random) {
  auto buttons = Scene::current().root().all<Button>();
  std::ranges::shuffle(buttons, random);
  for (const auto& button : buttons)
    if (obstacle(button->object()).empty()) return middle(button->object());
  return {};
}

void taps(Journey& journey, Words& words) {
  constexpr double tapsPerSecond = 1000 / 60.0;
  auto count = words.next<int>("a number of taps");
  std::mt19937 random(words.nextOr(0u));
  Vec2 size = Screen::current().pixels();
  auto share = [&] { return static_cast<float>(random() % 10000) / 10000; };
  while (count-- > 0) {
    Vec2 place{size.x * share(), size.y * share()};
    if (count % 2) place = anyButton(random).value_or(place);
    press(journey, place);
    release(journey, place);
    journey.pass(1 / tapsPerSecond - 2 * frameSeconds);
  }
}

void shot(Journey& journey, Words& words) {
  auto name = words.next<Text>("the name of a file");
  if (journey.takePicture) journey.takePicture(journey.pictures + "/" + name);
}

void perform(Journey& journey, Words& words) {
  auto name = words.next<Text>("a name");
  auto step = customSteps().find(name);
  if (step == customSteps().end()) fail("nobody can " + name + "; there are " + nearest(name, customSteps()));
  step->second(journey, words.rest());
  if (journey.hasBegun()) journey.pass(frameSeconds);
}

using Step = void (*)(Journey&, Words&);
const Map<Text, Step> steps{{"wait", wait},   {"gone", gone},  {"tap", tap},      {"twice", twice}, {"drag", drag},
                            {"swipe", swipe}, {"type", type},  {"see", see},      {"pass", pass},   {"taps", taps},
                            {"shot", shot},   {"do", perform}, {"submit", submit}};
}  // namespace

void Journey::offer(const Text& name, CustomStep step) {
  offer(name, [step = std::move(step)](Journey&, const Text& arguments) { step(arguments); });
}

void Journey::offer(const Text& name, CustomStepWithJourney step) {
  customSteps().insert_or_assign(name, std::move(step));
}

// Game time stands still while the server has the word, so a journey's result never depends on the machine's load.
void Journey::pass(double seconds) {
  hasBegun_ = true;
  for (double passed = 0; passed < seconds - frameSeconds / 2; passed += frameSeconds) {
    frame_(frameSeconds);
    while (http::pending() > 0) {
      http::waitForAll();
      frame_(0);
    }
  }
}

List<Ref<SceneObject>> Journey::findAll(SceneObject& top, const Text& path) {
  auto slash = path.find('/');
  List<Ref<SceneObject>> found, below;
  collect(top, path.substr(0, slash), found);
  if (slash == Text::npos) return found;
  for (const auto& place : found)
    for (const auto& each : findAll(*place, path.substr(slash + 1))) below.push_back(each);
  return below;
}

bool Journey::tryTap(const SceneObject& object) {
  if (!obstacle(object).empty()) bringIntoView(object);
  if (!obstacle(object).empty() || !untilSettled(*this, const_cast<SceneObject*>(&object)) || !obstacle(object).empty())
    return false;
  Vec2 place = middle(object);
  press(*this, place);
  release(*this, place);
  return true;
}

void Journey::step(const Text& line) {
  Words words(line);
  if (words.isOver()) return;
  auto verb = words.next<Text>("a verb");
  if (verb.starts_with('#')) return;
  auto found = steps.find(verb);
  if (found == steps.end()) fail("there is no such step; there are " + nearest(verb, steps));
  found->second(*this, words);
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
