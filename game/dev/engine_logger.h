// Shows the log on the screen, the newest line last. A touch copies a line. It is hidden except in development
// builds.
#pragma once
#include <mutex>
#include <queue>

#include "engine/template/template.h"
#include "engine/ui/button.h"
#include "engine/ui/scroll_view.h"

class EngineLogger : public Component {
 public:
  COMPONENT(EngineLogger, Component);

  void created() override;
  void fixedStep() override;  // adds one line to the screen

 private:
  struct LogData {
    Text condition;
    LogLevel type;
  };
  std::optional<LogData> TakeOldest();
  static void CopyText(const Text& text);

  FIELD(_switch, Ref<SceneObject>);  // the list of lines
  FIELD(_switchButton, Ref<Button>);  // shows or hides the list
  FIELD(_itemPrefab, Template);
  FIELD(_container, Ref<SceneObject>);
  FIELD(_scrollRect, Ref<ScrollView>);

  // The log may be written by any thread, so its lines wait here until the main thread shows them.
  static inline std::mutex _guard;
  static inline std::queue<LogData> _logs;
  std::shared_ptr<void> _listening;
};
