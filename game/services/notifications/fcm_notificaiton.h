// The topics whose messages are pushed to this device: those that the player's level opens, in his language, and his
// clan's. The device remembers them, so that each is subscribed once and can be left later.
#pragma once
#include "engine/task/task.h"
#include "game/core/singleton.h"

struct Clan;
struct NotificationTopic;

class FcmNotificaiton : public Singleton<FcmNotificaiton> {
 public:
  // With every new state of the player. The clan's chat follows each; what a later level opens is subscribed at the
  // next start.
  static void Init(int userLevel);
  void InitAllRules();
  // Somebody else may log in: all topics are left, and the next Init subscribes his.
  void ForgetPlayer();

  // `language`: there is one such topic for each language.
  void SubscribeToTopic(const Text& topic, bool language = false);
  void UnsubscribeFromTopic(const Text& topic);            // by its full name
  void UnsubscribeFromTopicsWithPrefix(const Text& prefix);

  void EventJoinClanAction(int clanId);
  void ChangeLanguage(const Text& key);

  // "Events-EN", "ClanChat1234"; in development "DEV_" stands before it.
  Text GetFullTopicName(const Text& topicName, bool isLanguageDependency) const;
  static List<Text> GetSubscribedTopics();
  static void SaveSubscribedTopics(const List<Text>& topics);
  static List<Text> GetValuesWithLanguage(List<Text> topics);

 private:
  void Start(int userLevel);
  void FollowClanChat(const Clan& clan);
  bool IsOpen(const NotificationTopic& rule);
  static Task<> Subscribe(Text name);
  static Task<> Unsubscribe(Text name);

  bool _isInit = false;
  int _userLevel = 0;
  Text _languagePrefix;
  int _duelsMinSubscribeLevel = 0;                         // of the clan
};
