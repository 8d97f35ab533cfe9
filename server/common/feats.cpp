#include "server/common/feats.h"

namespace {
struct Tally {
  RECORD(Tally);
  FIELD(feat, Text);
  FIELD(counts, List<uint64_t>);           // by Period
};
DESCRIBE(Tally);

struct Feats {
  RECORD(Feats);
  FIELD(tallies, List<Tally>);
};
STATE(feats, Feats);

List<uint64_t>& countsOf(const Player& player, Feat feat) {
  auto& tallies = player.state<Feats>().tallies;
  auto name = nameOf(feat);
  auto found = std::find_if(tallies.begin(), tallies.end(), [&](const Tally& each) { return each.feat == name; });
  if (found == tallies.end()) found = tallies.insert(found, {.feat = name});
  found->counts.resize(static_cast<size_t>(Period::ever) + 1);
  return found->counts;
}
}  // namespace

void count(GameServer& server, Feat feat, uint64_t times) {
  for (auto& each : countsOf(server.player, feat)) each += times;
}

void reach(GameServer& server, Feat feat, uint64_t best) {
  for (auto& each : countsOf(server.player, feat)) each = std::max(each, best);
}

uint64_t tally(const Player& player, Feat feat, Period period) {
  return countsOf(player, feat)[static_cast<size_t>(period)];
}

void forgetFeats(Player& player, Period period) {
  for (auto& each : player.state<Feats>().tallies)
    if (auto index = static_cast<size_t>(period); index < each.counts.size()) each.counts[index] = 0;
}

// count FEAT N: as if he had done it.
ORDER("count") {
  auto feat = words.choice<Feat>();
  count(server, feat, static_cast<uint64_t>(std::max<int64_t>(words.number(), 0)));
}
