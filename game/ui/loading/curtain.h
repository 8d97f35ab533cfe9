// The base class of panels that block the screen while the game is busy: ScreenLoading and RequestLocker.
//
// A curtain blocks all touches as long as at least one object of the class Curtain::Hold exists. It stays
// invisible for the first half second, because a panel that appears only for a short time would flicker.
//
//   {
//     Curtain::Hold hold(ScreenLoading::Instance());
//     co_await LoadSomething();
//   }
#pragma once
#include "engine/scene/component.h"

class Curtain : public Component {
 public:
  COMPONENT(Curtain, Component);

  class [[nodiscard]] Hold {
   public:
    explicit Hold(Ref<Curtain> curtain) : _curtain(std::move(curtain)) { Add(1); }
    Hold(const Hold&) = delete;
    ~Hold() { Add(-1); }

   private:
    void Add(int change) const {
      if (_curtain) _curtain->Add(change);
    }

    Ref<Curtain> _curtain;
  };

  bool IsHeld() const { return _holders > 0; }
  // Returns whether the player can see the curtain. It becomes visible when it has blocked touches for half a
  // second.
  bool IsSeen() const { return IsHeld() && _isSeen; }

 protected:
  // Changes the number of objects that hold the curtain: 1 for a new one, -1 for a destroyed one.
  void Add(int change);
  // Lets the curtain stay invisible for another half second.
  void RestartDelay();
  // Shows or hides the panels of the derived class. While IsHeld() is true, a panel must block touches. While
  // IsSeen() is true, the player must also see a panel. Called whenever IsHeld() or IsSeen() has changed.
  virtual void UpdatePanels() = 0;

 private:
  void Begin();
  void End();
  bool FollowsInSameFrame() const;
  Task<> ShowAfterDelay();

  FIELD(_awaitPanelDelay, float) = 0.5;  // seconds until the player sees the curtain
  Routine _delay;                        // the task ShowAfterDelay()
  int _holders = 0;
  bool _isSeen = false;
  double _endTime = -1;                  // when the curtain was last released, by gameClock.real
};
