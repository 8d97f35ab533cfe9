// What the server is asked about heroes.
#pragma once
#include "game/hero/hero_answers.h"
#include "game/net/server_data.h"
#include "game/player/main_pack.h"

// All that the player's hero owns.
class HeroServerData : public Query<HeroServerData, HeroPack> {
 public:
  Text Url() const override { return "/hero"; }
  void PostReceive(HeroPack& answer) override;
};

// Another player, as his own "/main" would show him.
struct HeroPost {
  RECORD(HeroPost);
  FIELD(id, Text);
};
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

// What of the hero's things is drawn on him.
class VisibleBannerSendServerData : public Mutation<VisibleBannerSendServerData, VisibleBannerPack, VisibleBannerPost> {
 public:
  Text Url() const override { return "/hero/visible_banner"; }
};
class VisibleEquipmentSendServerData
    : public Mutation<VisibleEquipmentSendServerData, VisibleEquipmentPack, VisibleEquipmentPost> {
 public:
  Text Url() const override { return "/hero/visible_equipment"; }
};
