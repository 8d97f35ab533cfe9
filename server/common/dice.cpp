#include "server/common/dice.h"

DESCRIBE(Dice);

// The generator "SplitMix64".
uint64_t Dice::next() {
  state += 0x9e3779b97f4a7c15;

  uint64_t mixed = state;
  mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9;
  mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111eb;
  return mixed ^ (mixed >> 31);
}

int Dice::below(size_t count) {
  if (count == 0) throw std::out_of_range("nothing to choose from");
  return static_cast<int>(next() % count);
}

int Dice::between(int least, int most) {
  auto count = static_cast<size_t>(most - least + 1);
  return least + below(count);
}

// Takes the upper 53 bits, as many as a double holds exactly.
double Dice::share() { return static_cast<double>(next() >> 11) * 0x1p-53; }
