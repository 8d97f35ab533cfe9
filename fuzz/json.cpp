// Gives random bytes to the functions that read JSON. They must not crash, and may throw nothing but BadData. A record
// that was read, written and read again must be the same as before.
#include "engine/core/json.h"

#include <cstdlib>

#include "engine/core/color.h"

namespace {
ENUM(FuzzKind, none, one, two = 7);

struct FuzzRecord {
  RECORD(FuzzRecord);
  FIELD(a, int) = 0;
  FIELD(b, Text);
  FIELD(c, uint64_t) = 0;
  FIELD(d, double) = 0;
  FIELD(e, float) = 0;
  FIELD(f, FuzzKind) = FuzzKind::none;
  FIELD(g, List<Ptr<FuzzRecord>>);
  FIELD(h, Ptr<FuzzRecord>);
  FIELD(i, std::optional<int8_t>);
  FIELD(j, List<List<int>>);
  FIELD(k, Color);
  FIELD(l, bool) = false;
};
DESCRIBE(FuzzRecord);
}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  std::string_view text(reinterpret_cast<const char*>(data), size);
  readTable(text);
  if (auto record = readAnswer<FuzzRecord>(text)) {
    auto written = writeJson(*record);
    FuzzRecord again;
    readData(written, again);
    if (writeJson(again) != written) std::abort();
  }
  try {
    FuzzRecord record;
    readData(text, record);
  } catch (const BadData&) {
  }
  return 0;
}
