// What lies over the screen while the game is at something. It takes all touches from the first moment on, but the player sees it
// only when that lasts: what is gone again at once would flash.
#pragma once
#include "engine/scene/component.h"

class Cover : public Component {
 public:
  COMPONENT(Cover, Component);

  // It is there for as long as somebody holds it (`Covered`).
  void Add(int holders);
  bool IsHeld() const { return _holders > 0; }
  bool IsSeen() const { return IsHeld() && _isSeen; }

 protected:
  virtual void Show(bool isHeld, bool isSeen) = 0;
  // Asked when it is about to be seen.
  virtual bool IsNews() const { return true; }

 private:
  Task<> WaitLong(double end);

  FIELD(_awaitPanelDelay, float) = 0.5;            // seconds
  int _holders = 0;
  bool _isSeen = false;
  double _since = 0, _until = -1;
};

// Holds a cover for as long as this lives.
class [[nodiscard]] Covered {
 public:
  explicit Covered(Ref<Cover> cover) : _cover(std::move(cover)) { Add(1); }
  Covered(const Covered&) = delete;
  ~Covered() { Add(-1); }

 private:
  void Add(int holders) const {
    if (_cover) _cover->Add(holders);
  }

  Ref<Cover> _cover;
};
