// Subscribes the device to topics of pushed messages: those for which the player's level is high enough, in the
// player's language, and the chat of the clan. The names of all subscribed topics are stored on the device, so that
// each is subscribed only once and can be unsubscribed later.
#pragma once
#include "engine/task/task.h"
#include "game/core/singleton.h"

struct Clan;
struct NotificationTopic;

class FcmNotificaiton : public Singleton<FcmNotificaiton> {
 public:
  // Called with every new state of the player. Each call updates the topic of the clan's chat. The other topics are
  // subscribed only by the first call, so what a higher level adds follows at the next start of the game.
  static void Init(int userLevel);
  void InitAllRules();
  // Unsubscribes from all topics, because another player may log in. The next Init subscribes to that player's topics.
  void ForgetPlayer();

  // With `language`, subscribes to the topic in the player's language.
  void SubscribeToTopic(const Text& topic, bool language = false);
  void UnsubscribeFromTopic(const Text& topic);  // takes the full name
  void UnsubscribeFromTopicsWithPrefix(const Text& prefix);

  void EventJoinClanAction(int clanId);
  void ChangeLanguage(const Text& key);

  // Returns for example "Events-EN" or "ClanChat1234". Development builds add "DEV_" at the front.
  Text GetFullTopicName(const Text& topicName, bool isLanguageDependency) const;
  static List<Text> GetSubscribedTopics();
  static void SaveSubscribedTopics(const List<Text>& topics);
  static List<Text> GetValuesWithLanguage(List<Text> topics);  // returns only the topics that depend on the language

 private:
  void Start(int userLevel);
  void FollowClanChat(const Clan& clan);
  bool IsOpen(const NotificationTopic& rule);
  static Task<> Subscribe(Text name);
  static Task<> Unsubscribe(Text name);

  bool _isInit = false;
  int _userLevel = 0;
  Text _languagePrefix;  // comes after the topic, despite its name: "-EN"
  int _duelsMinSubscribeLevel = 0;  // the level that a clan needs for the topic "Duels"
};
