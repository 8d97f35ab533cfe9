/*
 * Turns the numbers by which the server describes a clan emblem into pictures. Forms and borders
 * are lists, so their numbers are positions in the settings and the code needs no change when a
 * list grows. Patterns and symbols are single named fields, and two tables of member pointers give
 * each field its number. All four getters subtract 1 from the number before they index.
 */
#include "game/config/assets/clan_settings.h"

#include "game/core/string_extensions.h"

DESCRIBE(ClanMenuIcons);
DESCRIBE(ClanEmblemIcons);

namespace {
using Part = Sprite ClanEmblemIcons::*;
using Icons = ClanEmblemIcons;

// The patterns and symbols by their numbers. Never change the order, because the server stores the numbers that
// clans have chosen.
constexpr Part patterns[] = {&Icons::angle_down,
                             &Icons::rays,
                             &Icons::rombs,
                             &Icons::squares,
                             &Icons::test,
                             &Icons::triangles,
                             &Icons::twirl,
                             &Icons::waves,
                             &Icons::chess,
                             &Icons::chess_small,
                             &Icons::circle_square,
                             &Icons::dots,
                             &Icons::hex,
                             &Icons::lines_diagonal,
                             &Icons::lines_half,
                             &Icons::lines_vert,
                             &Icons::lines_vert_thin,
                             &Icons::ripple,
                             &Icons::rombs2,
                             &Icons::waves_rounded,
                             &Icons::star_center,
                             &Icons::lines_half_horizont,
                             &Icons::lines_half_diagonal};
// `ancor` is 1 and `wolf` is 26. A new symbol needs a field in the header and an entry after
// `wolf`, which then gets 27.
constexpr Part symbols[] = {&Icons::ancor,    &Icons::bat,       &Icons::eagle,    &Icons::hand,    &Icons::horseshoe,
                            &Icons::leaf,     &Icons::lighthing, &Icons::moon,     &Icons::owl,     &Icons::paw,
                            &Icons::sambrero, &Icons::sherif,    &Icons::shield,   &Icons::skull,   &Icons::shake,
                            &Icons::spider,   &Icons::suriken,   &Icons::trident,  &Icons::web,     &Icons::lion,
                            &Icons::bio,      &Icons::dragon,    &Icons::eternity, &Icons::octopus, &Icons::samurai,
                            &Icons::wolf};

template <size_t count>
Sprite PartOf(const Icons& icons, const Part (&parts)[count], int number, const Sprite& defaultSprite) {
  // Zero has to fail the first test: it would pass the second and read the entry before the table.
  // `count` comes from the array's type, so the upper limit moves with the table.
  bool isKnown = number >= 1 && static_cast<size_t>(number) <= count;
  // The default is only for unknown numbers. A known number whose field has no picture gives that
  // empty sprite.
  return isKnown ? icons.*parts[number - 1] : defaultSprite;
}
}  // namespace

Sprite ClanEmblemIcons::GetForm(int number) const { return ListExtensions::GetByIndex(_forms, number - 1); }
Sprite ClanEmblemIcons::GetBorder(int number) const { return ListExtensions::GetByIndex(_borders, number - 1); }
Sprite ClanEmblemIcons::GetSymbol(int number) const { return PartOf(*this, symbols, number, defaultLabel); }
Sprite ClanEmblemIcons::GetPattern(int number) const { return PartOf(*this, patterns, number, defaultPattern); }
