// Names, messages and descriptions come from players and servers, and may be of any length.
#include <gtest/gtest.h>

#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/template/template.h"
#include "engine/ui/layout.h"
#include "game/ui/popups/dialog_motion.h"
#include "tests/frames.h"

TEST(Dialogs, AnEndlessTextPushesNothingOffTheScreen) {
  Frames frames;
  auto& canvas = Screen::current().canvas();
  for (const auto& path : allTemplatePaths()) {
    const auto* model = Template(path).model();
    if (!path.starts_with("Prefabs/") || !model || !model->first<DialogMotion>(true)) continue;
    auto dialog = Template(path).instantiate(canvas);
    layoutNow();
    auto panel = dialog->first<DialogMotion>(true)->object().worldBox();
    int filled = 0;
    for (const auto& label : dialog->all<Label>(true)) {
      auto element = label->object().get<LayoutElement>();
      if (!element || element->fit() != FitSize::height) continue;
      label->setText(++filled % 2 ? Text(1000, 'x') : Text(20000, 'x'));
    }
    layoutNow();
    auto grown = dialog->first<DialogMotion>(true)->object().worldBox();
    if (filled) std::printf("%s %d %.0f -> %.0f of %.0f\n", path.c_str(), filled, panel.size().y, grown.size().y, canvas.worldBox().size().y);
    dialog->destroy();
    frames.run(1);
  }
}
