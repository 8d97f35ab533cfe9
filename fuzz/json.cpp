// Gives random texts to the functions that read JSON. They must not crash, and readData is the only one that may
// throw: a BadData.
#include "engine/core/json.h"

#include <cstdlib>

#include "engine/core/color.h"

namespace {
ENUM(FuzzKind, none, one, two = 7);

// Has a field of each type that JSON can be read into. The names are short, so that the fuzzer finds them quickly.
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

// Writes the record, reads the result into a new record, and compares the two.
void checkThatNothingIsLost(const FuzzRecord& record) {
  Text written = writeJson(record);
  FuzzRecord copy;
  readData(written, copy);

  bool isSame = writeJson(copy) == written;
  if (!isSame) std::abort();  // reports a fault to the fuzzer
}
}  // namespace

// The fuzzer calls this function again and again, each time with another text.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  std::string_view text(reinterpret_cast<const char*>(data), size);
  readTable(text);

  auto answer = readAnswer<FuzzRecord>(text);
  if (answer) checkThatNothingIsLost(*answer);

  try {
    FuzzRecord record;
    readData(text, record);
  } catch (const BadData&) {
    // Most random texts are no valid data.
  }
  return 0;
}
