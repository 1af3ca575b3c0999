namespace csharp QV.Server

include "../profile/balances.thrift"

// Records that belong to no single player. Realm.Shared loads and saves them.

// The balances of global currencies.
struct GlobalBalances {
  1: required map<string, balances.Currency> currencies = {}
}
