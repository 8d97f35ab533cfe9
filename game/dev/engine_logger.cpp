#include "game/dev/engine_logger.h"

#include "engine/device/device.h"
#include "engine/draw/label.h"
#include "game/config/text/localize_key.h"
#include "game/core/const.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(EngineLogger);

namespace {
constexpr size_t longestLine = 300;  // bytes; some answers of the server are very long

Text Shortened(const Text& text) {
  if (text.size() <= longestLine) return text;

  // In UTF-8, a letter may have several bytes. So go back to the first byte of the letter, so that no letter
  // is cut in two.
  auto isInsideLetter = [&](size_t position) { return (text[position] & 0xC0) == 0x80; };
  size_t end = longestLine;
  while (isInsideLetter(end)) --end;
  return text.substr(0, end) + " …";
}

Color ColorOf(LogLevel type) {
  if (type == LogLevel::error) return {1, 0, 0, 1};
  if (type == LogLevel::warning) return {1, 235 / 255.f, 4 / 255.f, 1};
  return {1, 1, 1, 1};
}
}  // namespace

void EngineLogger::created() {
  object().setActive(Const::is_dev);
  if (!Const::is_dev) return;

  _switchButton->onClick.set(this, [this] {
    _switch->setActive(!_switch->isActiveSelf());
    _scrollRect->setVerticalShare(0);
  });

  // This callback may run on any thread. fixedStep() shows the lines on the main thread.
  _listening = listenToLog([](LogLevel type, const Text& condition) {
    std::lock_guard lock(_guard);
    _logs.push({condition, type});
  });
}

std::optional<EngineLogger::LogData> EngineLogger::TakeOldest() {
  std::lock_guard lock(_guard);
  if (_logs.empty()) return {};
  auto oldest = std::move(_logs.front());
  _logs.pop();
  return oldest;
}

void EngineLogger::fixedStep() {
  auto log = TakeOldest();
  if (!log) return;

  auto row = _itemPrefab.instantiate(_container);
  auto label = row->first<Label>(/*alsoHidden=*/true);
  label->setText(Shortened(log->condition));
  label->setColor(ColorOf(log->type));
  row->first<PressArea>(/*alsoHidden=*/true)->setAction([text = log->condition] { CopyText(text); });
}

void EngineLogger::CopyText(const Text& text) {
  Device::current().copy(text);
  Hint::Show(LocalizeKey::GetAlertCopyId());
}
