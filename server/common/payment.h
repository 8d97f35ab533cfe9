// What the player owns and pays with. A function that takes something throws a Refusal if the player doesn't have
// it. The whole request is then refused, and nothing changes.
#pragma once
#include "server/game_server.h"

struct BoostersConfig;

// Returns how much the player has of a resource. The caller can read or change the amount. For talents, this is
// the number of all points that he has ever earned. Throws a Refusal for energy, which only pay() can take.
uint64_t& stock(Player& player, ResourceType type);
// Returns how many boosters of this type the player has, to be read or changed.
int32_t& boosterStock(Player& player, BoosterType type);

// Throws a Refusal if the player's level is lower than `level`.
void needLevel(const Player& player, int level);

// Takes the price from the player, in any resource. If he pays with rubies, he earns stars in the shop.
void pay(Player& player, ResourceType type, uint64_t price);

struct RubySpending {
  RECORD(RubySpending);
  FIELD(spent, uint64_t) = 0;              // rubies that the player has spent since he last earned stars
  FIELD(stars, uint64_t) = 0;              // earned stars that the player can collect in the shop
};

// Writes the player's rubies to the answer. If the answer has the fields `rb_spent` and `rb_stars`, also writes
// what he has spent and the stars for it.
template <class Pack>
void writeRubies(Player& player, Pack& answer) {
  answer.ruby = static_cast<decltype(answer.ruby)>(player.main.profile->ruby);
  if constexpr (requires { answer.rb_spent; }) {
    answer.rb_spent = static_cast<decltype(answer.rb_spent)>(player.state<RubySpending>().spent);
    answer.rb_stars = static_cast<decltype(answer.rb_stars)>(player.state<RubySpending>().stars);
  }
}
template <class Pack>
void payRubies(Player& player, uint64_t price, Pack& answer) {
  pay(player, ResourceType::ruby, price);
  writeRubies(player, answer);
}

// Returns the price after a discount, rounded as the client does it. The discount is given as the percentage that
// the player still pays: discounted(200, 30) is 60.
uint64_t discounted(uint64_t price, int percentToPay);
// Takes the price of a booster, which can have a discount today. Returns whether it had one. A booster that is
// sold for a video costs nothing here.
bool payBooster(Player& player, const BoostersConfig& booster);

// Limit how often something can be used in a day, for example a video. `what` is any name for it. useToday counts
// one use, or throws a Refusal if the limit is reached. Both functions return the number of uses today.
int useToday(Player& player, const Text& what, int limit);
int usedToday(const Player& player, const Text& what);

bool hasPremium(const Player& player);
