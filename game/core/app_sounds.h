// The names of the music tracks and sound effects that are used in several places.
#pragma once

namespace AppSounds {
// Music.
inline constexpr const char* MainMusic = "Music_main";
inline constexpr const char* BattleMusic = "Music_Battle";

// Battles.
inline constexpr const char* StartFight = "Start_Fight";
inline constexpr const char* WinPopup = "Popup_win";
inline constexpr const char* LosePopup = "Popup_lose";

// Boosters.
inline constexpr const char* BoosterShield = "Booster_shield";
inline constexpr const char* BoosterRage = "Booster_rage";
inline constexpr const char* BoosterClock = "Timer";
inline constexpr const char* BoosterVortex = "Synth_Whoosh";
inline constexpr const char* BoosterPaint = "Paint";

// Other effects.
inline constexpr const char* TokensTick = "Tokens_tick";         // while a number of tokens counts up
inline constexpr const char* CreateBonus = "Bonus_Reveal";       // a bonus figure or a new item appears
}  // namespace AppSounds
