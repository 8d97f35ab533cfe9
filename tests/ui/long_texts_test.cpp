// Tests long names, messages and descriptions. They come from players and servers, so they can have any length.
#include <gtest/gtest.h>

#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/template/template.h"
#include "engine/ui/layout.h"
#include "game/ui/popups/dialog_motion.h"
#include "tests/frames.h"

// Fills every growing label of each dialog template with 3000 characters and checks that the
// dialog is still no taller than the canvas.
TEST(Dialogs, AnEndlessTextPushesNothingOffTheScreen) {
  Frames frames;
  auto& canvas = Screen::current().canvas();
  for (const auto& path : allTemplatePaths()) {
    const auto* model = Template(path).model();
    bool isDialog = path.starts_with("Prefabs/") && model && model->first<DialogMotion>(true);
    if (!isDialog) continue;

    auto dialog = Template(path).instantiate(canvas);
    for (const auto& label : dialog->all<Label>(true)) {
      auto element = label->object().get<LayoutElement>();
      bool growsWithText = element && element->fit() == FitSize::height;
      // Other labels keep their text, because their layout element doesn't take its height from
      // it.
      if (growsWithText) label->setText(Text(3000, 'x'));
    }
    // The box is measured only after a layout pass, since it must include the new texts.
    layoutNow();
    EXPECT_LE(dialog->first<DialogMotion>(true)->object().worldBox().size().y, canvas.worldBox().size().y) << path;
    dialog->destroy();
    frames.run(1);
  }
}
