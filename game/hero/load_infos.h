// Loads the records that describe how items look (GloveInfo, BannerInfo, …) before a popup shows them:
//
//   auto handler = make<AddressableHandler>();
//   List<Task<>> loads;
//   loads.push_back(WithoutResult(GloveInfo::GetGlovesTask(keyword, {}, handler)));
//   co_await LoadBehindOverlay(std::move(loads), handler);
#pragma once
#include "engine/task/waits.h"
#include "game/core/content/addressable_handler.h"
#include "game/core/without_result.h"

// Waits until `load` has ended. If `load` fails, only writes a warning to the log, because a popup can also open
// without some of its pictures.
Task<> LoadIfPossible(Task<> load);

// Runs all tasks at the same time, and covers the screen with a loading bar until they have ended. `handler`
// provides the progress for the bar. If a task fails, only writes a warning to the log. Does nothing if the list is
// empty.
Task<> LoadBehindOverlay(List<Task<>> loads, Ptr<AddressableHandler> handler);
