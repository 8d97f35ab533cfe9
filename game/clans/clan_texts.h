// What players write, made fit for rows; and what several clan screens say alike.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class CopyPad;
class Label;
struct Clan;

namespace ClanTexts {
Text OneLine(Text text);                                   // blanks in place of line breaks
Text FirstLetters(const Text& text, size_t count);
Text Members(const Clan& clan);                            // "12/30"
// Those who run the clan are green, all others `usual`.
void ShowRank(Label& label, ClanRankType rank, const Color& usual);
void ShowId(CopyPad& pad, const Clan& clan);
}  // namespace ClanTexts
