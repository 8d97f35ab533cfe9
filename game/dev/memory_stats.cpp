#include "game/dev/memory_stats.h"

#include "engine/device/device.h"
#include "engine/device/memory.h"
#include "engine/draw/label.h"
#include "game/core/const.h"
#include "game/core/misc.h"

DESCRIBE_COMPONENT(MemoryStats);

void MemoryStats::created() {
  object().setActive(Const::is_dev);
  if (!Const::is_dev) return;
  _panel->setActive(false);
  _infoButton->onClick.set(this, [this] { OnClickButton(); });
  _maxButton->onClick.set(this, [this] { OnClickMax(); });
}

void MemoryStats::OnClickButton() { _panel->setActive(!_panel->isActiveSelf()); }

// Opens the debugging screen of the advertisement service. The button for this says "Max". It has nothing to do
// with memory, but is on the same panel for developers.
void MemoryStats::OnClickMax() { Device::current().ads.showDebugger(); }

void MemoryStats::fixedStep() {
  if (!_panel->isActive()) return;

  constexpr int decimals = 3;
  auto memory = memoryInUse();
  const std::pair<Text, int64_t> rows[] = {{"Total Reserved Memory: ", memory.reserved},
                                           {"GC Reserved Memory: ", memory.heap},
                                           {"System Used Memory: ", memory.resident}};
  Text lines;
  for (const auto& [name, bytes] : rows)
    if (bytes > 0) lines += name + Misc::SizeSuffix(bytes, decimals) + "\n";
  _text->setText(lines);
}
