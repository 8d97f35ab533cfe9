// "/main/chest_preview": how much of each award a chest would hold for this player.
#pragma once
#include "game/net/server_data.h"

struct ChestPreviewPost {
  RECORD(ChestPreviewPost);
  FIELD(key, Text);                        // which chest
  FIELD(no, int) = -1;                     // of several on the map
  FIELD(level, int) = -1;

  explicit ChestPreviewPost(Text key = "", int level = -1) : key(std::move(key)), level(level) {}
};

struct ChestPreviewAward {
  RECORD(ChestPreviewAward);
  FIELD(type_, Text);                      // an AwardType name
  FIELD(value, uint64_t) = 0;

  ::AwardType AwardType() const { return enumOf(type_, ::AwardType::none); }
};

struct ChestPreviewPack : ReceiveData {
  using Preview = ChestPreviewAward;
  RECORD(ChestPreviewPack, ReceiveData);
  FIELD(preview, List<ChestPreviewAward>);

  const ChestPreviewAward* Get(AwardType type) const;      // none when it says nothing of that
};

class ChestPreviewSendServerdata : public Query<ChestPreviewSendServerdata, ChestPreviewPack, ChestPreviewPost> {
 public:
  Text Url() const override { return "/main/chest_preview"; }
  Task<Reaction> ErrorHandle(ErrorState errorState, Text json, int tries) override;
};
