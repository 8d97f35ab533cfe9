// Push messages are sent to topics, such as "Events-EN" or the chat of a clan. This class subscribes the device
// to the topics that fit the player's level, language and clan. It stores the names of all subscribed topics on
// the device, so that it can unsubscribe from them later.
//
//   FcmNotificaiton::Init(playerLevel);                   // after each time that the player's state was loaded
//   FcmNotificaiton::Instance().ForgetPlayer();           // before another player logs in
#pragma once
#include "engine/task/task.h"
#include "game/core/singleton.h"

struct Clan;
struct NotificationTopic;

class FcmNotificaiton : public Singleton<FcmNotificaiton> {
 public:
  // Call this whenever the server has sent the player's state. The first call subscribes to all topics
  // that fit the player. Later calls update only the topic of the clan's chat. So if the player reaches a higher
  // level, he gets the topics of this level only after a restart of the game.
  static void Init(int userLevel);
  // Unsubscribes from all topics. The next Init subscribes to the new player's topics.
  void ForgetPlayer();
  // Returns the names of the topics to which this device is subscribed.
  static List<Text> GetSubscribedTopics();

 private:
  // ---- Choosing the topics
  void Start(int userLevel);
  void InitAllRules();  // subscribes to all topics that fit the player's level
  bool IsOpen(const NotificationTopic& rule) const;
  void FollowClanChat(const Clan& clan);
  void EventJoinClanAction(int clanId);
  void ChangeLanguage(const Text& key);

  // ---- Subscribing
  // If `language` is true, subscribes to the messages in the player's language.
  void SubscribeToTopic(const Text& topic, bool language = false);
  void UnsubscribeFromTopic(const Text& topic);  // needs the name that GetFullTopicName returns
  void UnsubscribeFromTopicsWithPrefix(const Text& prefix);
  // Subscribe the device to one topic, or unsubscribe it, and update the stored names.
  static Task<> Subscribe(Text name);
  static Task<> Unsubscribe(Text name);

  // ---- The names of topics
  // Returns for example "Events-EN" or "ClanChat1234". Development builds add "DEV_" at the front.
  Text GetFullTopicName(const Text& topicName, bool isLanguageDependency) const;
  static void SaveSubscribedTopics(const List<Text>& topics);
  static List<Text> GetValuesWithLanguage(List<Text> topics);  // only the topics that depend on the language

  bool _isInit = false;
  int _userLevel = 0;
  Text _languagePrefix;  // such as "-EN"; despite its name, it is added at the end of a topic
  int _duelsMinSubscribeLevel = 0;  // the level that a clan needs for the topic "Duels"
};
