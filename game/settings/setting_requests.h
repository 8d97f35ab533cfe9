// The settings' requests to the game server. The answer is null if a request has failed:
//
//   auto post = make<SelectSkinPost>();
//   post->skin = skin;
//   auto answer = co_await SelectSkinSendServerData::Request(post);
#pragma once
#include "game/net/server_data.h"
#include "game/settings/nick_answers.h"

struct LanguagePost {
  RECORD(LanguagePost);
  FIELD(lang, Text);  // a GameLanguage::keyword, such as "EN"
};
class LanguageSendServerData : public Mutation<LanguageSendServerData, DonePack, LanguagePost> {
 public:
  Text Url() const override { return "/main/set_language"; }
};

class ChangeNickSendServerData : public Mutation<ChangeNickSendServerData, ChangeNickPack, ChangeNickPost> {
 public:
  Text Url() const override { return "/main/change_nick"; }
};

struct SelectSkinPost {
  RECORD(SelectSkinPost);
  FIELD(skin, Text);
};
class SelectSkinSendServerData : public Mutation<SelectSkinSendServerData, DonePack, SelectSkinPost> {
 public:
  Text Url() const override { return "/main/select_skin"; }
};

// ---- For testers

struct CampLevelPost {
  RECORD(CampLevelPost);
  FIELD(level, int) = -1;  // the new level of the player
};
class SetCampLevelSendServerData : public Mutation<SetCampLevelSendServerData, DonePack, CampLevelPost> {
 public:
  Text Url() const override { return "/main/set_camp_level"; }
};

class ResetGameServerData : public Mutation<ResetGameServerData, ReceiveData> {
 public:
  Text Url() const override { return "/main/reset_profile"; }
};

// Lets the offers that the player has skipped appear again. The server calls this "o_trigger".
class ResetOffersServerData : public Mutation<ResetOffersServerData, ReceiveData> {
 public:
  Text Url() const override { return "/main/o_trigger"; }
};
