// Lists the component classes of the game, for tests that check each of them.
#pragma once
#include "engine/core/text.h"
#include "engine/files/files.h"
#include "engine/scene/component.h"
#include "engine/template/template.h"

// Returns the classes that the game's source files describe by DESCRIBE_COMPONENT.
inline List<const Type*> ViewsOfTheGame() {
  constexpr std::string_view mark = "DESCRIBE_COMPONENT(";
  List<const Type*> views;
  auto game = contentFolder() + "/../game/";
  for (const auto& file : filesIn(game, true)) {
    auto source = readFile(game + file);
    std::string_view rest = source;
    while (!rest.empty()) {
      auto line = takePart(rest, '\n');
      if (!line.starts_with(mark)) continue;

      auto name = line.substr(mark.size(), line.find(')') - mark.size());
      const auto* view = ComponentClass::find(name);
      if (view) views.push_back(&view->type());
    }
  }
  return views;
}
