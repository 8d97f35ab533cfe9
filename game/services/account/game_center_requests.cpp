#include "game/services/account/game_center_requests.h"

DESCRIBE(GameCenterCheckPost);
DESCRIBE(GameCenterCheckPack);
DESCRIBE(GameCenterPost);
DESCRIBE(GameCenterPack);

// If the account is linked to no player yet, the server sends an empty answer. This is no error.
Task<ServerRequest::Reaction> GameCenterCheckSendServerData::ErrorHandle(ErrorState errorState, Text json, int tries) {
  if (json == "[]" || json == "{}") co_return {make<GameCenterCheckPack>()};
  co_return co_await SendServerData::ErrorHandle(errorState, json, tries);
}
