// The requests for the hero's page, the profiles of players, gloves and banners.
#include "game/config/files/gloves_setting_data.h"
#include "game/hero/gloves/gloves_requests.h"
#include "game/hero/hero_requests.h"
#include "server/clans/membership.h"
#include "server/common.h"
#include "server/common/other_players.h"
#include "server/progress/achievements.h"

using StringExtensions::ToInt;

ENDPOINT("/hero", GameServer& server, const NoForm&, HeroPack& answer) {
  const auto& main = server.player.main;
  auto& sheet = answer.hero_data;
  sheet.gadgets = main.gadgets;
  sheet.equipment = main.equipment;
  sheet.jewelry = main.jewelry;
  sheet.gadget_tokens = main.profile->gadget_tokens;
  sheet.equipment_tokens = main.profile->equipment_tokens;
  sheet.gadget_tokens_gold = main.profile->gadget_tokens_gold;
  sheet.equipment_tokens_gold = main.profile->equipment_tokens_gold;
  sheet.ach_info = main.ach_info;
  sheet.duel_seasons = main.duel_seasons;
  sheet.collection = main.collection;
}

ENDPOINT("/hero/user_profile", GameServer& server, const HeroPost& post, MainPack& answer) {
  bool isOwn = post.id == server.player.main.profile->id;
  if (isOwn) {
    readData(writeJson(server.player.main), answer);  // a deep copy, which shares no records with the saved data
    return;
  }

  int id = ToInt(post.id);
  answer = sheetOf(server.player, id);
  *answer.ach_info = achievementRankOf(otherPlayer(id));
}

ENDPOINT("/hero/wear_gloves", GameServer& server, const WearGlovesPost& post, DonePack& answer) {
  auto& main = server.player.main;
  int id = ToInt(post.id, -1);
  if (id < 0 || !main.HasGlove(id)) throw Refusal("not_owned", post.id);
  main.profile->SetGlovesId(id);
  answer.done = true;
}

// Returns the price of the next star of these gloves, or 0 if the player can't buy it. He can buy common gloves.
// All other gloves must be won first, and then he can buy further stars for them.
static uint64_t priceOfNextStar(const GlovesInfo& gloves, int stars) {
  bool isOwned = stars > 0;
  bool canBeBought = gloves.IsOn() && gloves.GlovesType() == GlovesType::common;
  return isOwned || canBeBought ? gloves.GetPrice(stars) : 0;
}

// Sells gloves, or a further star for gloves that the player has.
ENDPOINT("/hero/buy_gloves", GameServer& server, const BuyGlovesPost& post, BuyGlovesPack& answer) {
  auto gloves = config<GlovesSettingData>().GetById(ToInt(post.id, -1));
  if (!gloves) throw Refusal("unknown_gloves", post.id);
  needLevel(server.player, global().gloves_open_level);

  int stars = server.player.main.GetGloves(gloves->id)->lvl;  // 0 if the player doesn't have them
  uint64_t price = priceOfNextStar(*gloves, stars);
  bool isForSale = price > 0;
  if (!isForSale) throw Refusal("not_for_sale", post.id);
  payRubies(server.player, price, answer);

  give(server, "gloves:" + std::to_string(gloves->id));
  answer.glo_lvl = stars + 1;
  answer.done = true;
}

ENDPOINT("/hero/wear_banner", GameServer& server, const HeroWearBannerPost& post, HeroWearBannerPack& answer) {
  if (!server.player.main.HasBanner(post.id)) throw Refusal("not_owned");
  server.player.main.profile->banner_id = post.id;
  answer.done = true;
}

ENDPOINT("/hero/visible_banner", GameServer& server, const VisibleBannerPost& post, VisibleBannerPack& answer) {
  bool isVisible = post.vis == 1;
  server.player.main.profile->banner_vis = isVisible;
  answer.banner_vis = isVisible;
}
