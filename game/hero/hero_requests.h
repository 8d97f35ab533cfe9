// The requests about heroes. A caller fills the form, if the request has one, and stores the answer in the
// player's state with a function of hero_merges.h:
//
//   auto form = make<HeroWearBannerPost>();
//   form->id = bannerId;
//   auto answer = co_await HeroWearBannerServerData::Request(form);
//   if (answer) SetFromEquipBattleBanner(main, bannerId, *answer);      // null if the request has failed
//
// The requests about single items are in inventory/item_requests.h, and those about gloves in
// gloves/gloves_requests.h.
#pragma once
#include "game/hero/hero_answers.h"
#include "game/net/server_data.h"
#include "game/player/main_pack.h"

// Loads all items and collections of the player.
class HeroServerData : public Query<HeroServerData, HeroPack> {
 public:
  Text Url() const override { return "/hero"; }
  void PostReceive(HeroPack& answer) override;
};

struct HeroPost {
  RECORD(HeroPost);
  FIELD(id, Text);                 // the id of the other player
};

// Loads the state of another player. The answer has the same fields as the player's own state.
class HeroSendServerData : public Query<HeroSendServerData, MainPack, HeroPost> {
 public:
  Text Url() const override { return "/hero/user_profile"; }
  void PostReceive(MainPack& player) override { player.Init(); }
};

class UpgradeHealthServerData : public Mutation<UpgradeHealthServerData, UpgradeHealthPack> {
 public:
  Text Url() const override { return "/hero/upgrade_health"; }
};

class UpgradeDamageServerData : public Mutation<UpgradeDamageServerData, UpgradeDamagePack> {
 public:
  Text Url() const override { return "/hero/upgrade_damage"; }
};

class UpgradeTalentSendServerData : public Mutation<UpgradeTalentSendServerData, UpgradeTalentPack, UpgradeTalentPost> {
 public:
  Text Url() const override { return "/hero/talent_upgrade"; }
};

class ResetTalentServerData : public Mutation<ResetTalentServerData, ResetTalentPack> {
 public:
  Text Url() const override { return "/hero/talents_reset"; }
};

class HeroWearBannerServerData : public Mutation<HeroWearBannerServerData, HeroWearBannerPack, HeroWearBannerPost> {
 public:
  Text Url() const override { return "/hero/wear_banner"; }
};

// Shows or hides the battle banner on the hero.
class VisibleBannerSendServerData : public Mutation<VisibleBannerSendServerData, VisibleBannerPack, VisibleBannerPost> {
 public:
  Text Url() const override { return "/hero/visible_banner"; }
};

// Shows or hides a piece of equipment on the hero.
class VisibleEquipmentSendServerData
    : public Mutation<VisibleEquipmentSendServerData, VisibleEquipmentPack, VisibleEquipmentPost> {
 public:
  Text Url() const override { return "/hero/visible_equipment"; }
};
