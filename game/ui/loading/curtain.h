// What lies over the screen while the game is at something. It takes all touches from the first moment on, but the
// player sees it only when that lasts: what is gone again at once would flash.
#pragma once
#include "engine/scene/component.h"

class Curtain : public Component {
 public:
  COMPONENT(Curtain, Component);

  // It is there for as long as somebody holds it.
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
  bool IsSeen() const { return IsHeld() && _isSeen; }

 protected:
  void Add(int holders);
  // Lets the player wait as long once more before he sees it.
  void WaitAnew();
  virtual void Show(bool isHeld, bool isSeen) = 0;

 private:
  Task<> WaitLong();

  FIELD(_awaitPanelDelay, float) = 0.5;            // seconds
  Routine _wait;
  int _holders = 0;
  bool _isSeen = false;
  double _until = -1;                              // the last holder's end
};
