#include "game/awards/chest_preview.h"

DESCRIBE(ChestPreviewPost);
DESCRIBE(ChestPreviewAward);
DESCRIBE(ChestPreviewPack);

// An empty answer stands for a chest without amounts of its own.
Task<ServerRequest::Reaction> ChestPreviewSendServerdata::ErrorHandle(ErrorState errorState, Text json) {
  if (errorState == ErrorState::empty) co_return {make<ChestPreviewPack>()};
  co_return co_await SendServerData::ErrorHandle(errorState, json);
}
