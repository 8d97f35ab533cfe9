// The icons for clans. They are parts of IconSetting, a settings file that comes with the game.
#pragma once
#include "engine/core/type.h"
#include "engine/draw/sprite.h"

// The icons of the tabs in the clan dialog.
struct ClanMenuIcons {
  RECORD(ClanMenuIcons);
  FIELD(clan, Sprite);
  FIELD(tops, Sprite);
  FIELD(chat, Sprite);
  FIELD(search, Sprite);
  FIELD(rooms, Sprite);
  FIELD(quest, Sprite);
};

// The pictures from which clan emblems are made. An emblem has a form with a border, a pattern and a symbol. The
// server stores each of them as a number, which starts at 1. The numbers of the patterns and symbols follow from
// their order in clan_settings.cpp.
struct ClanEmblemIcons {
  RECORD(ClanEmblemIcons);
  FIELD(_forms, List<Sprite>);
  FIELD(_borders, List<Sprite>);          // one for each form, in the same order

  // Patterns
  FIELD(defaultPattern, Sprite);
  FIELD(angle_down, Sprite);
  FIELD(rays, Sprite);
  FIELD(rombs, Sprite);
  FIELD(squares, Sprite);
  FIELD(test, Sprite);
  FIELD(triangles, Sprite);
  FIELD(twirl, Sprite);
  FIELD(waves, Sprite);
  FIELD(chess, Sprite);
  FIELD(chess_small, Sprite);
  FIELD(circle_square, Sprite);
  FIELD(dots, Sprite);
  FIELD(hex, Sprite);
  FIELD(lines_diagonal, Sprite);
  FIELD(lines_half, Sprite);
  FIELD(lines_vert, Sprite);
  FIELD(lines_vert_thin, Sprite);
  FIELD(ripple, Sprite);
  FIELD(rombs2, Sprite);
  FIELD(waves_rounded, Sprite);
  FIELD(star_center, Sprite);
  FIELD(lines_half_horizont, Sprite);
  FIELD(lines_half_diagonal, Sprite);

  // Symbols
  FIELD(defaultLabel, Sprite);
  FIELD(ancor, Sprite);
  FIELD(bat, Sprite);
  FIELD(eagle, Sprite);
  FIELD(hand, Sprite);
  FIELD(horseshoe, Sprite);
  FIELD(leaf, Sprite);
  FIELD(lighthing, Sprite);
  FIELD(moon, Sprite);
  FIELD(owl, Sprite);
  FIELD(paw, Sprite);
  FIELD(sambrero, Sprite);
  FIELD(sherif, Sprite);
  FIELD(shield, Sprite);
  FIELD(skull, Sprite);
  FIELD(shake, Sprite);
  FIELD(spider, Sprite);
  FIELD(suriken, Sprite);
  FIELD(trident, Sprite);
  FIELD(web, Sprite);
  FIELD(lion, Sprite);
  FIELD(bio, Sprite);
  FIELD(dragon, Sprite);
  FIELD(eternity, Sprite);
  FIELD(octopus, Sprite);
  FIELD(samurai, Sprite);
  FIELD(wolf, Sprite);

  int CountForm() const { return static_cast<int>(_forms.size()); }

  // Return the picture for a number. For an unknown number, GetSymbol and GetPattern return a default picture, and
  // GetForm and GetBorder return an empty one.
  Sprite GetForm(int number) const;
  Sprite GetBorder(int number) const;
  Sprite GetSymbol(int number) const;
  Sprite GetPattern(int number) const;
};
