// What the start of the game sets up beyond the core. A feature joins at the place of its name:
//
//   static const StartStep step(StartPlace::ShopController, [] { ShopController::Instance().Initialization(); });
//
// A place that nobody has joined is passed over. Who joins later takes the place of the first, until it is gone.
#pragma once
#include <utility>

enum class StartPlace { ResourceBar, ShopController, QuestController, MainController };

class StartStep {
 public:
  StartStep(StartPlace place, void (*run)()) : place_(place), before_(std::exchange(At(place), run)) {}
  ~StartStep() { At(place_) = before_; }
  StartStep(const StartStep&) = delete;
  StartStep& operator=(const StartStep&) = delete;

  static void Run(StartPlace place) {
    if (auto run = At(place)) run();
  }

 private:
  using Step = void (*)();
  static Step& At(StartPlace place) {
    static Step steps[static_cast<int>(StartPlace::MainController) + 1] = {};
    return steps[static_cast<int>(place)];
  }

  StartPlace place_;
  Step before_;
};
