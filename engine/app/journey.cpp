#include "engine/app/journey.h"

#include <fstream>
#include <random>
#include <set>
#include <sstream>

#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/net/http.h"
#include "engine/scene/scene.h"
#include "engine/ui/input.h"

namespace {
constexpr double frameSeconds = 1 / 60.0;
constexpr double usualPatience = 10;               // seconds of game time
constexpr size_t namesToSuggest = 5;

Map<Text, Journey::Deed>& deeds() {
  static Map<Text, Journey::Deed> deeds;
  return deeds;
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
    number = std::stoul(name.substr(mark + 1));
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
      corner = std::exchange(row[j], std::min({row[j] + 1, row[j - 1] + 1, corner + (std::tolower(a[i - 1]) != std::tolower(b[j - 1]))}));
  }
  return row.back();
}

void gatherNames(const SceneObject& object, std::set<Text>& names) {
  if (!object.isActive()) return;
  if (!object.name.empty()) names.insert(object.name);
  for (const auto& component : object.components()) names.insert(component->dynamicType().name);
  for (const auto& child : object.children()) gatherNames(*child, names);
}

Text nearest(const Text& wanted) {
  std::set<Text> names;
  gatherNames(Scene::current().root(), names);
  std::vector<std::pair<size_t, Text>> sorted;
  Text last = wanted.substr(wanted.rfind('/') + 1);
  for (const auto& name : names) sorted.emplace_back(distance(last, name), name);
  std::sort(sorted.begin(), sorted.end());
  Text list;
  for (size_t i = 0; i < std::min(namesToSuggest, sorted.size()); ++i) list += (i ? ", " : "") + sorted[i].second;
  return list;
}

Ref<SceneObject> need(const Text& path) {
  auto found = find(Scene::current().root(), path);
  if (!found) fail("nothing is called " + path + "; on the screen are " + nearest(path));
  return found;
}

Vec2 middle(const SceneObject& object) { return Screen::current().toPixels(object.worldBox().centre()); }

void gatherTexts(const SceneObject& object, List<Text>& texts) {
  if (!object.isActive()) return;
  if (auto label = object.get<Label>()) texts.push_back(label->text());
  for (const auto& child : object.children()) gatherTexts(*child, texts);
}

bool isSeen(const Text& text) {
  List<Text> texts;
  gatherTexts(Scene::current().root(), texts);
  return std::any_of(texts.begin(), texts.end(), [&](const Text& shown) { return shown.find(text) != Text::npos; });
}
}  // namespace

void Journey::offer(const Text& name, Deed deed) { deeds().insert_or_assign(name, std::move(deed)); }

// Game time stands still while the server has the word, so a journey's result never depends on the machine's load.
void Journey::pass(double seconds) {
  for (double passed = 0; passed < seconds - frameSeconds / 2; passed += frameSeconds) {
    frame_(frameSeconds);
    while (http::pending() > 0) {
      http::waitForAll();
      frame_(0);
    }
  }
}

void Journey::step(const Text& line) {
  std::istringstream words(line);
  Text verb, name;
  words >> verb;
  auto rest = [&] {
    Text text;
    std::getline(words >> std::ws, text);
    return text;
  };
  auto until = [&](double patience, const auto& isDone, const Text& otherwise) {
    for (double waited = 0; !isDone(); waited += frameSeconds) {
      if (waited > patience) fail(otherwise);
      pass(frameSeconds);
    }
  };
  auto press = [&](Vec2 place) {
    input.press(place);
    pass(frameSeconds);
  };
  auto release = [&](Vec2 place) {
    input.release(place);
    pass(frameSeconds);
  };

  if (verb == "wait" || verb == "gone") {
    double patience = usualPatience;
    words >> name >> patience;
    bool wanted = verb == "wait";
    until(patience, [&] { return static_cast<bool>(find(Scene::current().root(), name)) == wanted; },
          wanted ? name + " didn't come; on the screen are " + nearest(name) : name + " didn't go");
  } else if (verb == "tap") {
    words >> name;
    Vec2 place = middle(*need(name));
    press(place);
    release(place);
  } else if (verb == "drag") {
    Vec2 place;
    for (bool first = true; words >> name; first = false) {
      place = middle(*need(name));
      if (first) press(place);
      input.move(place);
      pass(frameSeconds);
    }
    release(place);
  } else if (verb == "swipe") {
    constexpr int steps = 12;
    Vec2 by;
    words >> name >> by.x >> by.y;
    float scale = Screen::current().scale();
    Vec2 from = middle(*need(name)), to = from + Vec2{by.x, -by.y} * scale;      // device pixels count downwards
    press(from);
    for (int i = 1; i <= steps; ++i) {
      input.move(mix(from, to, static_cast<float>(i) / steps));
      pass(frameSeconds);
    }
    release(to);
  } else if (verb == "type") {
    input.text(rest());
    pass(frameSeconds);
  } else if (verb == "see") {
    Text text = rest();
    until(1, [&] { return isSeen(text); }, "nobody can read \"" + text + "\"");
  } else if (verb == "pass") {
    double time = 0;
    words >> time;
    pass(time);
  } else if (verb == "taps") {
    size_t count = 0;
    unsigned seed = 0;
    words >> count >> seed;
    std::mt19937 random(seed);
    Vec2 size = Screen::current().pixels();
    constexpr double tapsPerSecond = 1000 / 60.0;
    while (count-- > 0) {
      auto share = [&] { return static_cast<float>(random() % 10000) / 10000; };
      Vec2 place{size.x * share(), size.y * share()};
      press(place);
      release(place);
      pass(1 / tapsPerSecond - 2 * frameSeconds);
    }
  } else if (verb == "shot") {
    if (takePicture) takePicture(pictures + "/" + rest());
  } else if (verb == "do") {
    words >> name;
    auto deed = deeds().find(name);
    if (deed == deeds().end()) fail("nobody can " + name);
    deed->second(rest());
    pass(frameSeconds);
  } else {
    fail("unknown step: " + verb);
  }
}

std::optional<Text> Journey::play(const Text& path) {
  std::ifstream file(path);
  if (!file) return path + ": no such journey";
  Text line;
  for (int number = 1; std::getline(file, line); ++number) {
    if (line.empty() || line.starts_with('#')) continue;
    try {
      step(line);
    } catch (const std::exception& error) {
      return fmt::format("{}:{}: {}: {}", path, number, line, error.what());
    }
  }
  return {};
}
