// The request that saves a finished chain of the guide, so that the player doesn't see it again.
#pragma once
#include "game/net/server_data.h"

struct SaveGuidePost {
  RECORD(SaveGuidePost);
  FIELD(id, int) = -1;                     // the GuideNode::Id of the chain's first step
};

class SaveGuideSendServerData : public Mutation<SaveGuideSendServerData, ReceiveData, SaveGuidePost> {
 public:
  Text Url() const override { return "/main/set_guide"; }
};
