#include "game/awards/chest_preview.h"

DESCRIBE(ChestPreviewPost);
DESCRIBE(ChestPreviewAward);
DESCRIBE(ChestPreviewPack);

const ChestPreviewAward* ChestPreviewPack::Get(AwardType type) const {
  auto found = std::ranges::find(preview, type, &ChestPreviewAward::AwardType);
  return found == preview.end() ? nullptr : &*found;
}

// An empty answer stands for a chest without amounts of its own.
Task<ServerRequest::Reaction> ChestPreviewSendServerdata::ErrorHandle(ErrorState errorState, Text json, int tries) {
  if (errorState == ErrorState::empty) co_return {make<ChestPreviewPack>()};
  co_return co_await SendServerData::ErrorHandle(errorState, json, tries);
}
