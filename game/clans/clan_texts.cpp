#include "game/clans/clan_texts.h"

#include "engine/draw/label.h"
#include "engine/template/styles.h"
#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/player/clan.h"
#include "game/ui/widgets/copy_pad.h"

namespace {
// In UTF-8, the first byte of a letter never has the form 10xxxxxx. All its other bytes do.
bool BeginsLetter(char byte) { return (byte & 0xC0) != 0x80; }
}  // namespace

Text ClanTexts::OneLine(Text text) {
  std::ranges::replace(text, '\n', ' ');
  return text;
}

// Returns the first `count` letters of the text. A letter can consist of several bytes.
Text ClanTexts::FirstLetters(const Text& text, size_t count) {
  size_t letters = 0;
  for (size_t index = 0; index < text.size(); ++index) {
    bool isSameLetter = !BeginsLetter(text[index]);
    if (isSameLetter) continue;

    ++letters;
    bool isOneTooMany = letters > count;
    if (isOneTooMany) return text.substr(0, index);
  }
  return text;
}

Text ClanTexts::Members(const Clan& clan) { return std::to_string(clan.users) + "/" + std::to_string(clan.users_max); }

Text ClanTexts::Perks(ClanBuildType type, int level) {
  const auto& forts = *AppSettings::Forts();
  auto highest = forts.GetItem(type, level);
  if (!highest) return "";
  return LocalizeKey::GetBonusDescription(highest->Bonus, forts.SumOfBonus(type, highest->Bonus, level));
}

void ClanTexts::ShowRank(Label& label, const Ref<Image>& plate, ClanRankType rank, const Color& officerColor) {
  label.setText(LocalizeKey::GetClanRank(rank));

  bool isLowestRank = rank <= ClanRankType::USER;
  show(plate, !isLowestRank);

  // Only a rank on a plate needs padding. The lowest rank has no plate, so it is aligned with the texts above it.
  constexpr Edges onPlate{.right = 14, .bottom = 2, .left = 14};
  auto row = label.object().parent()->get<Row>();
  if (plate && row) row->setPadding(isLowestRank ? Edges{} : onPlate);

  bool mayManage = rank >= ClanRankType::SUPERVISOR;
  if (isLowestRank) label.setColor(styleColor("text_note"));
  else if (mayManage) label.setColor(GameSetting::Colors().global.Green);
  else label.setColor(officerColor);
}

void ClanTexts::ShowId(CopyPad& pad, const Clan& clan) {
  pad.Init("#" + clan.id_base, LocalizeKey::GetClanIdLabel() + " ");
}
