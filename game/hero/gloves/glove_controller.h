// Gloves: which ones the hero wears, and how many stars they have. An answer may come when their screen is gone.
#pragma once
#include <functional>

#include "engine/task/task.h"

class Character;
class GlovePopup;
struct GlovesInfo;
struct MainPack;

class GloveController : public Object {
 public:
  // From now on slots show the pictures of gloves, and tell about them.
  static void Initialization();

  // Opens the player's gloves; the screen borrows his hero.
  void Init(const Keep<Character>& character);
  // The pair that a player wears.
  static void ShowInfo(const Ptr<MainPack>& main);
  // Any pair, as the player may get it next.
  static void ShowNextStar(const Ptr<GlovesInfo>& gloves);

  Task<> OnClickWearGloves(int id);
  Task<> OnClickBuy(int id, std::function<void()> completeAction);
  void OnOverviewPerks();
  void OnClickGameEvent(int id);

 private:
  Task<> Open(Keep<Character> character);
  Task<> LoadInfos();
  void SetActions();

  Ref<GlovePopup> _popup;
  Ptr<MainPack> _main;
};
