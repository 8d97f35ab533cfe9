// Prizes are written as text, rolled into awards, and granted. A text lists prizes with ";" between them:
//
//   coins:500  ruby:5  talent_pts:3  premium:3 …     an AwardType and an amount; 0 or "dynamic" grows with the level
//   gadget  gadget:rare  gadget:rare:fire:lantern    what isn't said is left to chance; `equipment:rare:helmet:gale`,
//                                                    `jewelry:legendary:ring:kraken_ring1` and `gadget_random_rare`
//                                                    alike
//   booster:hammer:2  booster_random:2               gloves:7  banner:1  artifact:2 (one star or level more)
//   skin:diver  chest:daily  tower_perk:1            jewelry_item:ring1 (of the season's collection)
#pragma once
#include "server/game_server.h"

using Awards = List<Ptr<AwardItem>>;

// What a won campaign battle of this level pays. Everything that costs or brings coins is counted in it.
uint64_t coinsOfWin(int level);

// These change nothing but the dice. Level 0: the player's own. Refused when the text names no prize.
Awards roll(GameServer& server, const Text& prizes, int level = 0);
// Only to be shown: the same for the same seed, and even the dice stay as they are.
Awards rollAside(GameServer& server, const Text& prizes, int64_t seed, int level = 0);
// From the lines that the chest's preview shows; the gloves of special chests are the shop's to give.
Awards loot(GameServer& server, ChestType chest, int level = 0);
// What other games sell, at its `turn`-th occasion (from 1), or the next of them that he can use: "champion", "path",
// "third_fight", "last_fight", "fortieth_pull".
Awards gift(GameServer& server, const Text& occasion, int turn = 1);
// Without what the player has no use for any more.
Awards useful(const Player& player, Awards awards);
// What the order `prize` has put by for the next draw or won battle, once. Loot and boxes look here by themselves.
Awards promised(GameServer& server);

// Gives them to the player, and returns them together with what they fill up: shards a talent point, scraps gloves,
// splinters a jewel, pieces an artifact, five jewels a collection.
Awards grant(GameServer& server, const Awards& awards);
inline Awards give(GameServer& server, const Text& prizes) { return grant(server, roll(server, prizes)); }

// Takes all of one kind out of the list and adds up their amounts: for answers with `talent_points_add`.
uint64_t takeOut(Awards& awards, AwardType type);
void append(Awards& awards, const Awards& more);
// Amounts of one kind become one award, so that a pack of prizes isn't a long row of screens.
Awards addedUp(const Awards& awards);

// A box of the workshop, the tower, the jeweller or an event holds one of its prizes.
struct BoxRules {
  Text name;                               // under which its videos are counted, see usedToday
  List<Text> prizes;
  int price = 0;                           // rubies
  int videosADay = 0;
  int pack = 0;                            // boxes that are opened at once
  bool hasFree = false;                    // the feature counts its free ones down itself
};
// Paid, rolled and granted. `answer` learns the rubies that are left without the prizes, which the client adds.
Awards openBox(GameServer& server, const BoxRules& box, ChestOpenType way, PaidPack& answer);
