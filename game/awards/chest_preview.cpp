#include "game/awards/chest_preview.h"

DESCRIBE(ChestPreviewPost);
DESCRIBE(ChestPreviewAward);
DESCRIBE(ChestPreviewPack);

const ChestPreviewAward* ChestPreviewPack::Get(AwardType type) const {
  auto found = std::ranges::find(preview, type, &ChestPreviewAward::AwardType);
  return found == preview.end() ? nullptr : &*found;
}

// If no amount in the chest depends on the player, the server sends an empty answer. This function treats it as an
// empty preview, and not as an error.
Task<ServerRequest::Reaction> ChestPreviewSendServerdata::ErrorHandle(ErrorState errorState, Text json, int tries) {
  if (errorState == ErrorState::empty) {
    auto emptyPreview = make<ChestPreviewPack>();
    co_return {emptyPreview};
  }
  co_return co_await SendServerData::ErrorHandle(errorState, json, tries);
}
