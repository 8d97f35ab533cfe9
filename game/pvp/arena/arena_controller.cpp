#include "game/pvp/arena/arena_controller.h"

#include "engine/files/preferences.h"

namespace {
constexpr const char *winsKey = "ArenaWin", *lossesKey = "ArenaLose";
}

int ArenaController::ArenaWin() { return Preferences::current().getInt(winsKey); }
void ArenaController::ArenaWin(int count) { Preferences::current().setInt(winsKey, count); }
int ArenaController::ArenaLose() { return Preferences::current().getInt(lossesKey); }
void ArenaController::ArenaLose(int count) { Preferences::current().setInt(lossesKey, count); }
