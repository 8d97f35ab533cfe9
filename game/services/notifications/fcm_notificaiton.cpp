#include "game/services/notifications/fcm_notificaiton.h"

#include "engine/core/language.h"
#include "engine/device/device.h"
#include "engine/files/preferences.h"
#include "game/clans/clan_controller.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/append_to.h"
#include "game/core/const.h"
#include "game/core/string_extensions.h"
#include "game/player/clan.h"
#include "game/player/main_server_data.h"

namespace {
constexpr const char* TopicsKey = "SubscribedTopics";
constexpr const char* devPrefix = "DEV_";
constexpr const char* separator = "-";
constexpr const char* chatTopic = "ClanChat";
constexpr const char* duelsTopic = "Duels";

// Returns the level that a player needs for a feature. `setting` is the name of a setting, such as
// "hunt_open_level".
int OpenLevel(const Text& setting) {
  const auto& global = *GlobalSettingData::Instance();
  if (setting == "spin_open_level") return global.spin_open_level;
  if (setting == "hunt_open_level") return global.hunt_open_level;
  if (setting == "tower_open_level") return global.tower_open_level;
  return 0;
}

int ClanLevel() { return MainServerData::Own()->clan->level; }

// Returns true if the level of the clan decides whether the player gets the messages of this topic. If the topic
// also has another condition, its `clan_level` is ignored. At present, only the topic "Duels" depends on the clan's
// level.
bool DependsOnClanLevel(const NotificationTopic& rule) {
  bool hasOtherCondition = !rule.level_var.empty() || rule.rating > 0;
  return rule.clan_level >= 1 && !hasOtherCondition;
}
}  // namespace

void FcmNotificaiton::Init(int userLevel) {
  auto& topics = Instance();
  if (!topics._isInit) {
    topics._isInit = true;
    topics.Start(userLevel);
  }
  topics.FollowClanChat(*MainServerData::Own()->clan);
}

// Subscribes to the push messages of all topics that are open for the player. Updates the topics when he changes
// his clan or his language.
void FcmNotificaiton::Start(int userLevel) {
  _userLevel = userLevel;
  ClanController::JoinClanAction.add(this, &FcmNotificaiton::EventJoinClanAction);
  ClanController::LeaveClanAction.add(this, [this] {
    UnsubscribeFromTopicsWithPrefix(GetFullTopicName(chatTopic, /*isLanguageDependency=*/false));
    UnsubscribeFromTopicsWithPrefix(GetFullTopicName(duelsTopic, /*isLanguageDependency=*/false));
  });
  JsonLocalization::ChangedAction.add(this, &FcmNotificaiton::ChangeLanguage);
  _languagePrefix = separator + upperCase(JsonLocalization::LanguageKey());
  InitAllRules();
}

// Subscribes to the chat of the player's clan, and unsubscribes from the chats of all other clans. The events of
// ClanController aren't enough for this, because the player can also change his clan on another device.
void FcmNotificaiton::FollowClanChat(const Clan& clan) {
  auto chatPrefix = GetFullTopicName(chatTopic, /*isLanguageDependency=*/false);
  for (const auto& name : GetSubscribedTopics()) {
    bool isChat = name.starts_with(chatPrefix);
    bool isOwnClan = name == chatPrefix + clan.id;
    if (isChat && !isOwnClan) UnsubscribeFromTopic(name);
  }

  bool hasClan = clan.Id() >= 0;  // Id() returns the text `clan.id` as a number, or -1 without a clan
  if (hasClan) SubscribeToTopic(chatTopic + clan.id);  // makes the full name itself
}

void FcmNotificaiton::ForgetPlayer() {
  _isInit = false;
  UnsubscribeFromTopicsWithPrefix("");  // from all topics
}

// Subscribes to all topics that are open for the player. Also stores the clan level that the topic "Duels"
// requires, because EventJoinClanAction() needs it when the player joins a clan.
void FcmNotificaiton::InitAllRules() {
  for (const auto& rule : GlobalSettingData::Instance()->notifications_topics_list) {
    if (DependsOnClanLevel(*rule)) _duelsMinSubscribeLevel = rule->clan_level;
    if (IsOpen(*rule)) SubscribeToTopic(rule->topic, /*language=*/true);
  }
}

// Returns true if the player may get the messages of this topic. Each topic has one condition: the player's
// level, a feature that must be open, his rating, or the level of his clan.
bool FcmNotificaiton::IsOpen(const NotificationTopic& rule) const {
  if (rule.level != 0 && _userLevel >= rule.level) return true;
  if (!rule.level_var.empty()) return _userLevel >= OpenLevel(rule.level_var);
  if (rule.rating > 0) return MainServerData::Own()->profile->rating >= *rule.rating;
  return rule.clan_level >= 1 && ClanLevel() >= rule.clan_level;
}

void FcmNotificaiton::EventJoinClanAction(int clanId) {
  if (ClanLevel() >= _duelsMinSubscribeLevel) SubscribeToTopic(duelsTopic, /*language=*/true);
  SubscribeToTopic(chatTopic + std::to_string(clanId));
}

void FcmNotificaiton::ChangeLanguage(const Text& key) {
  _languagePrefix = separator + upperCase(key);
  for (const auto& name : GetValuesWithLanguage(GetSubscribedTopics())) UnsubscribeFromTopic(name);
  InitAllRules();
}

void FcmNotificaiton::SubscribeToTopic(const Text& topic, bool language) {
  auto name = GetFullTopicName(topic, language);
  logInfo("Subscribing to topic: " + name);
  if (!GetSubscribedTopics().has(name)) run(Subscribe(name));
}

void FcmNotificaiton::UnsubscribeFromTopic(const Text& topic) {
  logInfo("Unsubscribing from topic: " + topic);
  run(Unsubscribe(topic));
}

void FcmNotificaiton::UnsubscribeFromTopicsWithPrefix(const Text& prefix) {
  for (const auto& name : GetSubscribedTopics())
    if (name.starts_with(prefix)) UnsubscribeFromTopic(name);
}

// Subscribes to a topic, and stores its name if that has worked.
Task<> FcmNotificaiton::Subscribe(Text name) {
  bool isSubscribed = co_await Device::current().push.subscribe(name);
  if (!isSubscribed) co_return logError("Failed to subscribe to topic: " + name);

  logInfo("Subscribed to topic: " + name);
  auto topics = GetSubscribedTopics();
  if (topics.has(name)) co_return;

  topics.push_back(name);
  SaveSubscribedTopics(topics);
}

// Unsubscribes from a topic, and removes its stored name if that has worked.
Task<> FcmNotificaiton::Unsubscribe(Text name) {
  bool isUnsubscribed = co_await Device::current().push.unsubscribe(name);
  if (!isUnsubscribed) co_return logError("Failed to unsubscribe from topic: " + name);

  logInfo("Unsubscribed from topic: " + name);
  auto topics = GetSubscribedTopics();
  auto removed = std::erase(topics, name);
  if (removed > 0) SaveSubscribedTopics(topics);
}

Text FcmNotificaiton::GetFullTopicName(const Text& topicName, bool isLanguageDependency) const {
  Text name = topicName;
  if (Const::is_dev) name = devPrefix + name;
  if (isLanguageDependency) name += _languagePrefix;
  return name;
}

List<Text> FcmNotificaiton::GetSubscribedTopics() {
  return StringExtensions::ToStrings(Preferences::current().getText(TopicsKey), ',');
}

void FcmNotificaiton::SaveSubscribedTopics(const List<Text>& topics) {
  Text joined;
  for (const auto& name : topics) AppendTo(joined, ',', name);
  Preferences::current().setText(TopicsKey, joined);
}

List<Text> FcmNotificaiton::GetValuesWithLanguage(List<Text> topics) {
  std::erase_if(topics, [](const Text& name) { return !name.contains(separator); });
  return topics;
}
