#include "game/services/face_book_controller.h"

#include "engine/device/device.h"
#include "engine/task/waits.h"

Task<> FaceBookController::InitializationTask() {
  auto& social = Device::current().social;
  if (social.isInitialized) co_return;
  Command ready;
  social.initialize([ready] { ready.execute(); });
  co_await ready;
  social.isActivated = social.hasAutomaticEvents = social.isInitialized;
}
