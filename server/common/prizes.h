// Prizes are written as text. `roll` makes awards of the text, by chance where the text leaves something open,
// and `grant` gives them to the player:
//
//   Awards awards = grant(server, roll(server, "coins:500;gadget:rare"));
//
// A text lists prizes with ";" between them:
//
//   coins:500  ruby:5  premium:3 …          an AwardType and an amount; for 0 or "dynamic" the level decides
//   coins:dynamic:2                         twice the amount that the level decides
//   gadget:rare:fire:lantern                an item: rarity, element or type, and keyword
//   equipment:rare:helmet:gale              the same for a piece of equipment
//   jewelry  gadget:rare                    an item whose missing parts are chosen by chance
//   gadget_random_rare                      the same as gadget:rare
//   jewelry_item:ring1                      a jewel of the collection that belongs to the season pass
//   booster:hammer:2  booster_random:2      boosters and their number
//   gloves:7  banner:1  artifact:2          one star or level more for the one with this id
//   skin:diver                              the skin with this name
//   chest:daily                             what is in a chest of this kind
//   tower_perk:1                            a random perk of the tower; the number is always 1
#pragma once
#include "server/game_server.h"

using Awards = List<Ptr<AwardItem>>;

// --- From text to awards ---

// Makes awards from a text, but doesn't give them to the player yet. The amounts depend on `level`. If it is 0,
// here and in the functions below, the player's own level is used. Throws a Refusal if the text names an unknown
// prize.
Awards roll(GameServer& server, const Text& prizes, int level = 0);
// Makes awards that are only shown. The same seed gives the same awards, and the player's random numbers don't
// change.
Awards rollPreview(GameServer& server, const Text& prizes, int64_t seed, int level = 0);
// Chooses the contents of a chest at random. They never include gloves, which the shop gives the player after he
// has opened a certain number of chests.
Awards loot(GameServer& server, ChestType chest, int level = 0);
// Returns the player's gift for a special occasion: "champion", "path", "third_fight", "last_fight",
// "fortieth_pull" or "calendar". Each occasion has a list of gifts, and `giftNumber` picks one, beginning with 1.
// If the player has no use for this gift, he gets the next one in the list.
Awards gift(GameServer& server, const Text& occasion, int giftNumber = 1);
// Tests can decide what the player wins next, by the command `prize` (orders.h). Returns these prizes, but only
// once. Call this wherever the player wins something by chance. If the list isn't empty, use it instead of random
// prizes. `loot` and `openBox` already do so.
Awards takeOrderedPrizes(GameServer& server);

// Returns the awards without those that the player can't use any more.
Awards useful(const Player& player, Awards awards);

// --- Giving awards ---

// Gives the awards to the player. The result also contains what they complete: for example, enough talent shards
// bring a talent point, and five jewels a collection.
Awards grant(GameServer& server, const Awards& awards);
inline Awards give(GameServer& server, const Text& prizes) { return grant(server, roll(server, prizes)); }

// --- Lists of awards ---

// Removes all awards of one type from the list and returns their total amount. Some answers send this amount in a
// field of its own, such as `talent_points_add`.
uint64_t takeOut(Awards& awards, AwardType type);
void append(Awards& awards, const Awards& more);
// Returns the awards with amounts of the same kind added up. The client shows each award on a screen of its own,
// so this saves screens.
Awards addedUp(const Awards& awards);

// --- Boxes ---

// What a box can contain and what it costs. There are boxes in the workshop, the tower, the jeweller's shop and
// events.
struct BoxRules {
  Text videosKey;                          // useToday() counts the videos for this box by this name
  List<Text> prizes;                       // each box contains one of them
  int price = 0;                           // rubies
  int videosADay = 0;                      // how many boxes a day the player can open for a video
  int pack = 0;                            // how many boxes are in a pack; 0 if there are no packs
  bool hasFree = false;                    // the player has a free box left; the caller counts the free boxes
};
// Returns the ChestOpenType with this name. Throws a Refusal if there is none.
ChestOpenType wayToOpen(const Text& name);
// Takes the payment for a box, and grants and returns its prizes. `way` is `ruby`, `ads` for a video, `free`, or
// `pack` for several boxes at once. `answer` gets the rubies that the player has left after the payment. Rubies
// that he wins aren't included, because the client adds them when it shows the prizes.
Awards openBox(GameServer& server, const BoxRules& box, ChestOpenType way, PaidPack& answer);

// Returns the coins that a won battle of the campaign brings at this level. All prices and prizes in coins depend
// on this amount.
uint64_t coinsOfWin(int level);
