// The log on the screen: newest lines last, a touch copies one. Development builds only.
#pragma once
#include <mutex>
#include <queue>

#include "engine/template/template.h"
#include "engine/ui/button.h"
#include "engine/ui/scroll_view.h"

class EngineLogger : public Component {
 public:
  COMPONENT(EngineLogger, Component);

  static void CopyText(const Text& text);

  void created() override;
  void fixedStep() override;                     // shows one line

 private:
  struct LogData {
    Text condition;
    LogLevel type;
  };
  std::optional<LogData> TakeOldest();

  FIELD(_switch, Ref<SceneObject>);
  FIELD(_switchButton, Ref<Button>);
  FIELD(_itemPrefab, Template);
  FIELD(_container, Ref<SceneObject>);
  FIELD(_scrollRect, Ref<ScrollView>);

  // Lines come from any thread.
  static inline std::mutex _guard;
  static inline std::queue<LogData> _logs;
  std::shared_ptr<void> _listening;
};
