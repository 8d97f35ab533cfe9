#include "server/common/feats.h"

namespace {
constexpr size_t periodCount = static_cast<size_t>(Period::ever) + 1;  // `ever` is the last Period

// How often the player has done one thing.
struct Tally {
  RECORD(Tally);
  FIELD(feat, Text);
  FIELD(counts, List<uint64_t>);           // one for each Period
};
DESCRIBE(Tally);

struct Feats {
  RECORD(Feats);
  FIELD(tallies, List<Tally>);
};
STATE(feats, Feats);

// Returns the player's counts for this feat, one for each Period.
List<uint64_t>& countsOf(const Player& player, Feat feat) {
  auto& tallies = player.state<Feats>().tallies;
  auto name = nameOf(feat);
  auto found = std::ranges::find(tallies, name, &Tally::feat);
  if (found == tallies.end()) found = tallies.insert(found, {.feat = name});

  // Adds the missing counts of a new tally.
  found->counts.resize(periodCount);
  return found->counts;
}
}  // namespace

void count(GameServer& server, Feat feat, uint64_t times) {
  for (auto& count : countsOf(server.player, feat)) count += times;
}

void reach(GameServer& server, Feat feat, uint64_t best) {
  for (auto& count : countsOf(server.player, feat)) count = std::max(count, best);
}

uint64_t tally(const Player& player, Feat feat, Period period) {
  return countsOf(player, feat)[static_cast<size_t>(period)];
}

void forgetFeats(Player& player, Period period) {
  auto index = static_cast<size_t>(period);
  for (auto& tally : player.state<Feats>().tallies)
    if (index < tally.counts.size()) tally.counts[index] = 0;
}

// The test order `count FEAT N` counts as if the player had done this N times.
ORDER("count", GameServer& server, OrderWords& words) {
  auto feat = words.choice<Feat>();
  auto times = static_cast<uint64_t>(std::max<int64_t>(words.number(), 0));
  count(server, feat, times);
}
