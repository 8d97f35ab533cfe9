// The request "/main/advent_collect", which opens the calendar's box of one day:
//
//   auto answer = co_await CalendarAdventCollectServerData::Request(make<CalendarAdventCollectPost>(day));
//   if (answer) Show(answer->Awards);
#pragma once
#include "game/net/server_data.h"

struct CalendarAdventCollectPost {
  RECORD(CalendarAdventCollectPost);
  FIELD(day, int32_t) = -1;  // 1 is the first day of the calendar
};
struct CalendarAdventCollectPack : ReceiveData {
  RECORD(CalendarAdventCollectPack, ReceiveData);
  FIELD(coins_add, uint64_t) = 0;
  FIELD(gadgets_tokens_add, uint64_t) = 0;
  FIELD(ruby_add, uint64_t) = 0;
  FIELD(arena_tickets_add, uint64_t) = 0;
  FIELD(equipment_tokens_add, uint64_t) = 0;
  FIELD(booster_add, Text);           // the name of a BoosterType
  FIELD(gagdet_item, Ptr<ItemData>);  // the field is spelled like this in the server's answer

  List<Ptr<AwardItem>> Awards;  // everything that the box contained; Init() fills this list from the other fields
  void Init();                  // runs when the answer has arrived
};

class CalendarAdventCollectServerData
    : public Mutation<CalendarAdventCollectServerData, CalendarAdventCollectPack, CalendarAdventCollectPost> {
 public:
  Text Url() const override { return "/main/advent_collect"; }
  void PostReceive(CalendarAdventCollectPack& answer) override { answer.Init(); }
};
