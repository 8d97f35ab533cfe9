#include "game/services/notifications/notification_data.h"

#include "engine/core/language.h"
#include "engine/core/text.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/files/leagues_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"
#include "game/hero/banners/banner_info.h"
#include "game/hero/gloves/glove_info.h"
#include "game/hero/items/item_controller.h"
#include "game/player/competition_data.h"

DESCRIBE(NotificationTemplate);
DESCRIBE(NotificationSetting);

using namespace StringExtensions;

namespace {
using Handler = Ptr<AddressableHandler>;

// The thing that a piece of news is about, for example a pair of gloves that a player has won.
struct Subject {
  TextArgs words;  // replace the placeholders in the sentence that tells the news
  Sprite icon;
  std::function<Task<Sprite>(Handler)> loadIcon;  // set if the icon has to be loaded first
  bool isUpperCase = true;                        // the whole sentence is shown in capital letters
};

Task<Sprite> GlovesIcon(Text keyword, Handler handler) {
  auto gloves = co_await GloveInfo::GetGlovesTask(keyword, {}, handler);
  co_return gloves ? gloves->icon : Sprite();
}

Task<Sprite> BannerIcon(int id, Handler handler) {
  auto banner = co_await BannerInfo::GetInfoTask(id, {}, handler);
  co_return banner ? banner->Icon() : Sprite();
}

// Removes the last word from the text and returns it. Words are separated by `_`, so `rare` is the last word of
// `gale_boots_rare`.
Text TakeLastWord(Text& words) {
  auto gap = words.rfind('_');
  if (gap == Text::npos) return "";

  auto last = words.substr(gap + 1);
  words.resize(gap);
  return last;
}

// The parts of an item's name, which ParseItemName() reads from a text key.
struct ItemName {
  AwardType kind;
  Text keyword;
  Text slot;  // the element of a gadget, or the type of a piece of equipment
  RarityType rarity;
};

// Reads the parts of an item's name from its text key. `Gadget.whistle_beast_legendary` is the gadget "whistle"
// for the slot "beast". `Equipment.gale_boots_rare` are the boots of the equipment "gale".
ItemName ParseItemName(const Text& nameKey) {
  auto parts = ToStrings(lowered(nameKey), '.');
  auto words = ListExtensions::GetByIndex(parts, 1);

  ItemName item;
  item.kind = ListExtensions::GetEnumByInidex<AwardType>(parts, 0);
  item.rarity = enumOf<RarityType>(TakeLastWord(words));
  item.slot = TakeLastWord(words);
  item.keyword = words;
  return item;
}

// Loads a set of equipment. ItemController calls it a skin, which elsewhere is the look of a hero.
Task<Ptr<SkinInfo>> LoadEquipment(const ItemName& item, const Handler& handler) {
  return ItemController::GetSkinTask(item.keyword, item.rarity, /*cancellation=*/{}, handler);
}

// Loads the icon of an item. The server only sends `nameKey`, the text key of the item's name. This key says which
// item it is. Returns an empty sprite if there is no such item.
Task<Sprite> ItemIcon(Text nameKey, Handler handler) {
  auto item = ParseItemName(nameKey);
  if (item.rarity == RarityType::none) co_return Sprite();

  if (item.kind == AwardType::equipment) {
    auto equipment = co_await LoadEquipment(item, handler);
    if (equipment) co_return equipment->GetIcon(enumOf<EquipmentType>(item.slot));
  }
  if (item.kind == AwardType::gadget) {
    auto gadget = co_await ItemController::GetGadgetTask(item.keyword, item.rarity, /*cancellation=*/{}, handler);
    if (gadget) co_return gadget->Icon;
  }
  co_return Sprite();
}

std::optional<Subject> Gloves(int id) {
  auto entry = AppSettings::Gloves()->GetById(id);
  if (!entry) return {};
  auto loadIcon = [keyword = entry->keyword](Handler handler) { return GlovesIcon(keyword, handler); };
  return Subject{.words = {LocalizeKey::GetGlovesName(entry->keyword)}, .loadIcon = loadIcon};
}

Subject Banner(int id) {
  auto loadIcon = [id](Handler handler) { return BannerIcon(id, handler); };
  return {.words = {LocalizeKey::GetBannerName(id)}, .loadIcon = loadIcon};
}

// Returns the item that the player has found in a special chest. `nameKey` is the text key of the item's name.
Subject ChestItem(const Text& nameKey) {
  auto loadIcon = [nameKey](Handler handler) { return ItemIcon(nameKey, handler); };
  return {.words = {JsonLocalization::Localize(nameKey)}, .loadIcon = loadIcon};
}

Subject League(int id) {
  auto isFirstStep = [id](const LeagueData& step) { return step.IdLeague == id && step.IsNewLeague(); };
  auto league = FindFirst(AppSettings::Leagues()->items, isFirstStep);
  if (!league) return {.words = {""}};  // an empty word, because otherwise the sentence would contain "{0}"

  return {.words = {LocalizeKey::GetLeagueName(league->keyword)},
          .icon = IconSetting::Icons().leagues.Get(league->keyword)};
}

Subject Artifact(const Text& id) {
  auto pictures = IconSetting::Icons().artifact.GetById(id);
  return {.words = {LocalizeKey::GetArtifactsName(id)}, .icon = pictures ? pictures->GetByLevel(1) : Sprite()};
}

// Returns which lens of the lighthouse (`TowerType`) the keyword names: the third one for "tower_3_level". Returns
// `none` for other keywords.
TowerType LensOf(const Text& keyword) {
  auto parts = ToStrings(keyword, '_');
  bool isTower = parts.size() == 3 && parts[0] == "tower" && parts[2] == "level";
  return isTower ? enumOfNameOrNumber<TowerType>(parts[1]) : TowerType::none;
}

// Returns what the news is about, usually a thing that the player has won. `keyword` is the kind of news, such as
// "gloves", and `value` is the id of the thing or a text. Returns nothing if `value` is the id of gloves that
// this version of the game doesn't know.
std::optional<Subject> SubjectOf(const Text& keyword, const Text& value) {
  if (keyword == "gloves") return Gloves(ToInt(value));
  if (keyword == "arena_league") return League(ToInt(value));
  if (keyword == "artifact") return Artifact(value);
  if (keyword == "banner") return Banner(ToInt(value));
  if (keyword == "chest_special") return ChestItem(value);

  // For a lens, `value` is the level to which the player has upgraded it.
  auto lens = LensOf(keyword);
  if (lens != TowerType::none) return Subject{.words = {value, LocalizeKey::GetTowerName(lens)}};

  // All other kinds of news tell only the value. For example, "camp_level" with the value "12" says that a player
  // has reached level 12. These sentences aren't written in capital letters.
  return Subject{.words = {value}, .isUpperCase = false};
}

// Returns the sentence of the news. `color` is the colour of the words that replace the placeholders.
Text GetMessage(const NotificationTemplate& kind, Subject subject, const Color& color) {
  auto sentence = JsonLocalization::Localize(kind.LocalizeKey());
  if (subject.isUpperCase) sentence = upperCase(sentence);

  for (auto& word : subject.words) {
    std::erase(word.text, '<');  // the words come from the server and must not contain colour tags
    if (subject.isUpperCase) word.text = upperCase(word.text);
  }
  return JsonLocalization::Fill(sentence, subject.words, &color);
}

// Waits until the icon is loaded, and sets it in `data`. If it can't be loaded, sets the icon `otherwise`
// instead.
Task<> LoadIcon(Ptr<NotificationData> data, Task<Sprite> loading, Sprite otherwise) {
  auto icon = co_await loading;
  data->Icon = icon ? icon : otherwise;
  data->IconHandler = nullptr;
  CallIfSet(data->IconAction, data->Icon);
}

// Sets the icon of the news. If the icon must be loaded first, starts to load it, and LoadIcon() sets it later.
void SetIcon(const Ptr<NotificationData>& data, const Subject& subject, const Sprite& otherwise) {
  if (!subject.loadIcon) {
    data->Icon = subject.icon ? subject.icon : otherwise;
    return;
  }
  data->IconHandler = make<AddressableHandler>();
  run(LoadIcon(data, subject.loadIcon(data->IconHandler), otherwise));
}
}  // namespace

// Converts the server's news into a sentence and an icon. The icon may still be loading when this returns.
// Returns null if this version of the game doesn't know the kind of news, or what the player has won.
Ptr<NotificationData> NotificationSetting::Get(const Ptr<AnnounceData>& announce) {
  const auto& setting = *Instance();
  auto kind = FindFirst(setting._templates, &NotificationTemplate::_keyword, announce->keyword);
  if (!kind) return nullptr;

  auto subject = SubjectOf(announce->keyword, announce->value);  // what the player has won
  if (!subject) return nullptr;

  auto data = make<NotificationData>(NotificationData{.Message = GetMessage(*kind, *subject, setting._valueColor),
                                                      .NickName = announce->nick,
                                                      .PlayerLevel = std::to_string(announce->camp_level),
                                                      .ProfileId = announce->prf_id,
                                                      .Skin = announce->skin,
                                                      .TellsLevel = announce->keyword == "camp_level"});
  SetIcon(data, *subject, kind->_defaultIcon);
  return data;
}
