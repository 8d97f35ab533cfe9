#include "game/ui/loading/turnover.h"

#include "engine/net/http.h"
#include "engine/ui/parts.h"
#include "game/config/text/json_localization.h"
#include "game/core/roll_dice.h"
#include "game/core/time_units.h"
#include "game/net/server_hooks.h"
#include "game/player/main_server_data.h"
#include "game/player/passing_time.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(Turnover);

namespace {
constexpr double shortestPause = 1;        // by which the server's clock may be behind
constexpr int spreadMs = 5000;             // not all phones ask in the same second after midnight
constexpr double calmSeconds = 60;         // after so long an end is an end like any other
constexpr double longestVeil = 8;
constexpr double patience = 10;            // for answers
constexpr double lastSeconds = 3;          // in which an answer comes too late
}  // namespace

// A tap in the last seconds came too late.
void Turnover::created() {
  SingletonComponent::created();
  ServerHooks::Refused.add(this, [this] {
    if (gameClock.real > _end - lastSeconds) Explain();
  });
}

void Turnover::Lift() { show(_veil, false); }
void Turnover::Explain() const { Hint::Show(JsonLocalization::Extra("Hint.time_over")); }

void Turnover::Init(const Ptr<MainPack>& main) {
  stopRoutines();
  start(LiftVeil());
  start(Follow(main));
}

void Turnover::Leave() {
  stopRoutines();
  Lift();
  _end = INFINITY;
  start(AwaitDay());
}

Task<> Turnover::AwaitDay() {
  const auto& main = MainServerData::Own();
  co_await realSeconds(main->profile->GetExpTime());
  BeginDay(*main);
  PopupManager::Refresh();
}

// The open dialogs fetch what the state doesn't hold.
Task<> Turnover::LiftVeil() {
  double latest = gameClock.real + patience;
  do co_await nextFrame();
  while (http::pending() && gameClock.real < latest);
  Lift();
}

// Other answers may bring an earlier end: once a minute it looks.
Task<> Turnover::Follow(Ptr<MainPack> main) {
  auto next = [&] { return gameClock.real + TillNextEnd(*main); };
  for (_end = next(); gameClock.real < _end; _end = std::min(_end, next()))
    co_await realSeconds(std::min<double>(_end - gameClock.real, secondsOfMinute));
  if (main->profile->GetExpTime() < 1) BeginDay(*main);
  co_await Ended();
}

Task<> Turnover::Ended() {
  if (!_renewal.isRunning()) {
    _asked = {};
    _renewal = start(Renew());
  }
  co_await _asked;
}

// The fresh state ends this, by Init.
Task<> Turnover::Renew() {
  double pause = Pause();
  show(_veil, pause < longestVeil);
  setClick(_veil, this, [this] {
    Explain();
    _touched.execute();
  });
  co_await whenAny(_touched, realSeconds(pause + RollDice(spreadMs) / 1000.0));
  _touched.execute();                      // no touch is waited for any more
  _asked.execute();
  ServerHooks::StateIsOld();
  co_await realSeconds(patience);
  Lift();
}

// When the fresh state has ended as well, and the next, it is asked for less and less often.
double Turnover::Pause() {
  bool isCalm = gameClock.real > _calmFrom;
  _pause = isCalm ? shortestPause : _pause * 2;
  _calmFrom = gameClock.real + _pause + calmSeconds;
  return _pause;
}
