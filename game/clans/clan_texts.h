// Texts that several clan screens share.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class CopyPad;
class Image;
class Label;
struct Clan;

namespace ClanTexts {
Text OneLine(Text text);                            // replaces line breaks by blanks
Text FirstLetters(const Text& text, size_t count);  // returns the first `count` letters, not bytes
Text Members(const Clan& clan);                     // "12/30": the number of members, and how many there may be
// Says what the levels of a building up to `level` give each member together, for example "+10% damage". Leaves out
// levels that give another perk than `level`.
Text Perks(ClanBuildType type, int level);
// Writes a member's rank into the label. `plate` is the picture behind the label. Ranks that may manage the clan
// are green, and OFFICER has the colour `officerColor`. The lowest rank is grey and has no plate.
void ShowRank(Label& label, const Ref<Image>& plate, ClanRankType rank, const Color& officerColor);
// Shows the clan's id in `pad`, with a button that copies the id.
void ShowId(CopyPad& pad, const Clan& clan);
}  // namespace ClanTexts
