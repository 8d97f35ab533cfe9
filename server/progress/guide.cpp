// The client runs the tutorial, the "guide". The server only saves which of its parts the player has seen.
#include "server/progress/guide.h"

#include "game/config/files/guide_setting_data.h"
#include "game/core/append_to.h"
#include "game/progress/guide/guide_requests.h"
#include "server/common.h"

namespace {
void markSeen(Player& player, int id) {
  auto& seen = player.main.profile->guide_ids;
  if (!StringExtensions::ToInts(seen, ',').has(id)) AppendTo(seen, ',', std::to_string(id));
}
}  // namespace

void finishGuide(Player& player) {
  for (const auto& node : config<GuideSettingData>().items)
    if (node->IsSave()) markSeen(player, node->Id);
}

ENDPOINT("/main/set_guide", GameServer& server, const SaveGuidePost& post, ReceiveData& answer) {
  if (post.id < 1) throw Refusal("unknown_guide");
  markSeen(server.player, post.id);
}

// The test order `guide ID…` lets the player see these parts of the guide again.
ORDER("guide", GameServer& server, OrderWords& words) {
  auto& seen = server.player.main.profile->guide_ids;
  auto ids = StringExtensions::ToInts(seen, ',');
  while (!words.isOver()) std::erase(ids, words.number());
  seen = fmt::format("{}", fmt::join(ids, ","));
}
