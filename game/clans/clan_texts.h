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
Text FirstLetters(const Text& text, size_t count);  // counts letters, not bytes
Text Members(const Clan& clan);                     // "12/30"
// Writes a member's rank into the label. Ranks that may manage the clan are green, and the rank OFFICER has the
// colour `officerColor`. The lowest rank is grey and has no plate, so that the others stand out.
void ShowRank(Label& label, const Ref<Image>& plate, ClanRankType rank, const Color& officerColor);
// Writes the clan's id, which the player can copy.
void ShowId(CopyPad& pad, const Clan& clan);
}  // namespace ClanTexts
