// The request "/main/chest_preview". It asks how much this player would get from a chest:
//
//   auto answer = co_await ChestPreviewSendServerdata::Request(make<ChestPreviewPost>(nameOf(type)));
//   if (!answer) co_return;                                       // the request has failed
//   const ChestPreviewAward* coins = answer->Get(AwardType::coins);
#pragma once
#include "game/net/server_data.h"

struct ChestPreviewPost {
  RECORD(ChestPreviewPost);
  FIELD(key, Text);                      // a ChestType name
  // These two fields are only for a chest on the map. A field with the value -1 isn't sent.
  FIELD(no, int) = -1;                   // the number of the chest, if there are several of its type
  FIELD(level, int) = -1;                // the level of the chest's place on the map

  explicit ChestPreviewPost(Text key = "", int level = -1) : key(std::move(key)), level(level) {}
};

struct ChestPreviewAward {
  RECORD(ChestPreviewAward);
  FIELD(type_, Text);                    // an AwardType name
  FIELD(value, uint64_t) = 0;

  ::AwardType AwardType() const { return enumOf(type_, ::AwardType::none); }
};

struct ChestPreviewPack : ReceiveData {
  using Preview = ChestPreviewAward;
  RECORD(ChestPreviewPack, ReceiveData);
  FIELD(preview, List<ChestPreviewAward>);

  // Returns how much of this award the chest contains, or null if the answer doesn't say that.
  const ChestPreviewAward* Get(AwardType type) const;
};

class ChestPreviewSendServerdata : public Query<ChestPreviewSendServerdata, ChestPreviewPack, ChestPreviewPost> {
 public:
  Text Url() const override { return "/main/chest_preview"; }
  Task<Reaction> ErrorHandle(ErrorState errorState, Text json, int tries) override;
};
