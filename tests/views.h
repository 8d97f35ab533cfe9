// All that is shown: the component classes of the game, as their source files describe them.
#pragma once
#include "engine/core/text.h"
#include "engine/files/files.h"
#include "engine/scene/component.h"
#include "engine/template/template.h"

inline List<const Type*> ViewsOfTheGame() {
  constexpr std::string_view mark = "DESCRIBE_COMPONENT(";
  List<const Type*> views;
  auto game = contentFolder() + "/../game/";
  for (const auto& file : filesIn(game, true)) {
    auto source = readFile(game + file);
    for (std::string_view rest = source; !rest.empty();)
      if (auto line = takePart(rest, '\n'); line.starts_with(mark))
        if (const auto* view = ComponentClass::find(line.substr(mark.size(), line.find(')') - mark.size())))
          views.push_back(&view->type());
  }
  return views;
}
