/*
 * Searches the list in order, so the first of several accounts with one type counts.
 */
#include "game/dev/select_account_test.h"

DESCRIBE(Account);
DESCRIBE_COMPONENT(SelectAccountTest);

const Text& SelectAccountTest::GetIdentifier(AccountType type) const {
  for (const auto& account : _accounts)
    if (account.accountType == type) return account.identifier;
  throw std::out_of_range("no test account " + nameOf(type));
}
