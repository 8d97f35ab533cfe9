// Measures how long it takes to read a big answer of the server into records, and to write it. parseAlone shows how
// much of the reading the JSON library needs.
#include <benchmark/benchmark.h>
#include <boost/json.hpp>

#include "engine/core/json.h"

namespace {
struct BenchBonus {
  RECORD(BenchBonus);
  FIELD(name, Text);
  FIELD(value, double) = 0;
};
DESCRIBE(BenchBonus);

struct BenchItem {
  RECORD(BenchItem);
  FIELD(id, Text);
  FIELD(type_, Text);
  FIELD(keyword, Text);
  FIELD(level, int) = 0;
  FIELD(rarity, Text);
  FIELD(health, uint64_t) = 0;
  FIELD(bonuses, List<Ptr<BenchBonus>>);
  FIELD(is_new, bool) = false;
  FIELD(damage, uint64_t) = 0;
  FIELD(add_prcnt, int) = 0;
};
DESCRIBE(BenchItem);

struct BenchAnswer {
  RECORD(BenchAnswer);
  FIELD(equipment, List<Ptr<BenchItem>>);
};
DESCRIBE(BenchAnswer);

// Returns an answer of about 280 kB: 1100 pieces of equipment, as the player's state lists them.
const Text& answer() {
  static const Text text = [] {
    BenchAnswer answer;
    for (int i = 0; i < 1100; ++i) {
      auto item = make<BenchItem>();
      item->id = std::to_string(1000000 + i);
      item->type_ = "helmet";
      item->keyword = fmt::format("harbour_helmet_{}", i % 40);
      item->level = i;
      item->rarity = "legendary";
      item->health = 12345678901234 + static_cast<uint64_t>(i);
      item->damage = static_cast<uint64_t>(i) * 7919;
      for (const char* name : {"crit_damage", "vampiric_hit"}) {
        auto bonus = make<BenchBonus>();
        bonus->name = name;
        bonus->value = 0.25 * i;
        item->bonuses.push_back(bonus);
      }
      answer.equipment.push_back(item);
    }
    return writeJson(answer);
  }();
  return text;
}

void parseAlone(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(boost::json::parse(answer()));
  state.SetBytesProcessed(static_cast<int64_t>(answer().size()) * state.iterations());
}
BENCHMARK(parseAlone)->Unit(benchmark::kMicrosecond);

void readIntoRecords(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(readAnswer<BenchAnswer>(answer()));
  state.SetBytesProcessed(static_cast<int64_t>(answer().size()) * state.iterations());
}
BENCHMARK(readIntoRecords)->Unit(benchmark::kMicrosecond);

void writeRecords(benchmark::State& state) {
  auto records = readAnswer<BenchAnswer>(answer());
  for (auto _ : state) benchmark::DoNotOptimize(writeJson(*records));
}
BENCHMARK(writeRecords)->Unit(benchmark::kMicrosecond);
}  // namespace
