// Time turns over while the game is open: the day, a season, an event or the premium days end, and what the client knows is
// yesterday's. The state is asked for again then, once, whoever shows what has ended. Until the answer is there nothing that was
// on offer can be touched, for it may be over.
//
// A countdown needs nothing for that: one without an action of its own ends here (game/ui/widgets/timer_item.h).
#pragma once
#include "game/core/singleton_component.h"

class Button;
struct MainPack;

class Turnover : public SingletonComponent<Turnover> {
 public:
  COMPONENT(Turnover, Component);

  // The state is fresh: from now on its next end is waited for.
  void Init(const Ptr<MainPack>& main);
  // The menus are left for a battle. The load that follows it brings the state, but a day may begin before.
  void Leave();

  // Nobody can ask now: what lies below can be touched again.
  void Lift();

  // Something that is shown has ended, and only the server knows what follows. Over when it has been asked.
  Task<> Ended();

  void created() override;

 private:
  Task<> Follow(Ptr<MainPack> main);
  static Task<> AwaitDay();
  Task<> Renew();
  Task<> LiftVeil();
  double Pause();
  void Explain() const;

  FIELD(_veil, Ref<Button>);               // takes all touches; the first one asks at once, and learns why

  Routine _renewal;
  Command _asked;                          // the present end has been told
  Pulse _touched;
  double _pause = 0, _calmFrom = 0;
  double _end = INFINITY;                  // of the state's first piece
};
