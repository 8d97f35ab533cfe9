// The requests to wear and to buy gloves. GloveController sends them, and stores the answers in the player's
// state:
//
//   auto form = make<WearGlovesPost>();
//   form->id = std::to_string(glovesId);
//   auto answer = co_await WearGlovesSendServerData::Request(form);
//   if (answer && answer->done) SetFromWearGloves(main, glovesId);      // see hero_merges.h
#pragma once
#include "game/hero/hero_answers.h"
#include "game/net/server_data.h"

struct WearGlovesPost {
  RECORD(WearGlovesPost);
  FIELD(id, Text);
};

class WearGlovesSendServerData : public Mutation<WearGlovesSendServerData, DonePack, WearGlovesPost> {
 public:
  Text Url() const override { return "/hero/wear_gloves"; }
};

// Buys the gloves, or their next star if the player owns them.
class BuyGlovesSendServerData : public Mutation<BuyGlovesSendServerData, BuyGlovesPack, BuyGlovesPost> {
 public:
  Text Url() const override { return "/hero/buy_gloves"; }
};
