// Gloves: which ones the hero wears, and how good they are.
#pragma once
#include "engine/core/object.h"

class Character;
struct MainPack;

class GloveController : public Object {
 public:
  void Init(const Keep<Character>& /*hero*/) {}
  void ShowInfo(const Ptr<MainPack>& /*player*/) {}
};
