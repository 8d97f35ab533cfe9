// The base class of panels that cover the screen while the game is busy: ScreenLoading and RequestLocker.
//
// A curtain is held while at least one Curtain::Hold lives. From the first moment it takes all touches. The player
// sees it only after half a second, because a panel that disappears at once would flicker.
//
//   {
//     Curtain::Hold hold(ScreenLoading::Instance);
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
    void Add(int holders) const {
      if (_curtain) _curtain->Add(holders);
    }

    Ref<Curtain> _curtain;
  };

  bool IsHeld() const { return _holders > 0; }
  // Returns whether the player sees the curtain.
  bool IsSeen() const { return IsHeld() && _isSeen; }

 protected:
  // Changes the number of holders. A negative number takes some away.
  void Add(int holders);
  // Starts the half second again, after which the player sees the curtain.
  void WaitAnew();
  // Runs when `isHeld` or `isSeen` has changed. Derived classes show and hide their panels here.
  virtual void Show(bool isHeld, bool isSeen) = 0;

 private:
  void Begin();
  void End();
  Task<> ShowAfterDelay();

  FIELD(_awaitPanelDelay, float) = 0.5;  // seconds until the player sees the curtain
  Routine _wait;
  int _holders = 0;
  bool _isSeen = false;
  double _lastEnd = -1;                  // when the last holder went, by gameClock.real
};
