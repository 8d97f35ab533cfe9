// A list of accounts for tests. The template contains their ids.
#pragma once
#include "engine/scene/component.h"

ENUM(AccountType, newcomer, halfway, veteran);
ENUM(PlatformType, windows, android, ios);

struct Account {
  RECORD(Account);
  FIELD(accountType, AccountType) = AccountType::newcomer;
  FIELD(identifier, Text) = "1";
};

class SelectAccountTest : public Component {
 public:
  COMPONENT(SelectAccountTest, Component);

  // Returns the id of the account of this type. Throws if there is none in `_accounts`.
  const Text& GetIdentifier(AccountType type) const;

 private:
  FIELD(account, AccountType) = AccountType::newcomer;
  FIELD(platform, PlatformType) = PlatformType::windows;
  FIELD(_accounts, List<Account>);
};
