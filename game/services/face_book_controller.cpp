#include "game/services/face_book_controller.h"

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/task/waits.h"

// Starts the connection to the social network. If that fails, the game continues without it.
Task<> FaceBookController::InitializationTask() {
  auto& social = Device::current().social;
  try {
    if (!social.isInitialized) co_await untilCalled([&](auto ended) { social.initialize(ended); });
  } catch (const std::exception& error) {
    co_return logError(error.what());
  }
  if (!social.isInitialized) co_return logInfo("Failed to initialize the social network");

  social.isActivated = true;
  social.hasAutomaticEvents = true;
}
