/*
 * Builds a new player's state and answers the request for the whole state. newPlayer() creates the
 * optional records before it writes starting values into them. `/main` first updates the saved
 * state itself, and then copies it through JSON, so that the answer shares no records with it.
 */
#include "game/player/main_server_data.h"
#include "server/campaign.h"
#include "server/game_server.h"
#include "server/hero.h"

DESCRIBE(Player);

namespace {
constexpr int energyLimit = 30;
constexpr uint64_t firstCoins = 100, firstRubies = 50;

// Parts of the state that are only there when there is something to tell.
constexpr std::string_view occasional[] = {"campaign_data", "premium", "last_arena_season", "server_announce", "duel_season_finished"};

void fillAbsentParts(MainPack& main) {
  eachField(typeOf<MainPack>(), &main, [](const Field& field, void* owner) {
    const auto& type = field.type();
    // Leaves a part that already has a value untouched.
    if (type.kind != Type::maybe || type.get(field.in(owner))) return;
    if (std::find(std::begin(occasional), std::end(occasional), field.name) == std::end(occasional)) type.fill(field.in(owner));
  });
}
}  // namespace

Player newPlayer() {
  Player player;
  // Must come first, because the lines below dereference `profile` and `energy`.
  fillAbsentParts(player.main);
  auto& profile = *player.main.profile;
  profile.id = "1000001";
  profile.id_enc = "KITE-1";
  profile.nick = "Brave Hero";
  profile.level = 1;
  profile.health_level = profile.damage_level = "1";
  profile.es_helmet_vis = profile.es_armor_vis = profile.es_boots_vis = profile.banner_vis = 1;
  profile.coins = firstCoins;
  profile.ruby = firstRubies;
  profile.skin = "male";
  player.main.skins = "male,female";
  player.main.energy->limit = energyLimit;
  player.main.energy->count = energyLimit;
  updateHero(profile);
  return player;
}

ENDPOINT("/main", MainPost, MainPack) {
  auto& main = server.player.main;
  updateHero(*main.profile);
  // A new player has no chapter until this line, because fillAbsentParts() skips `campaign_data`.
  main.campaign_data = Campaign(server.contentFolder()).chapter(main.profile->level);
  readData(writeJson(main), answer);
}
