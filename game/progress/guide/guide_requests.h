// Tells the server that the player has been shown a chain of the guide.
#pragma once
#include "game/net/server_data.h"

struct SaveGuidePost {
  RECORD(SaveGuidePost);
  FIELD(id, int) = -1;                     // of the chain's root
};

class SaveGuideSendServerData : public Mutation<SaveGuideSendServerData, ReceiveData, SaveGuidePost> {
 public:
  Text Url() const override { return "/main/set_guide"; }
};
