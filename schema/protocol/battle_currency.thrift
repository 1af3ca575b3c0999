namespace csharp QV.Protocol.BC

include "../profile/balances.thrift"

struct BCSpendRequest {
  1: required string currencyId
  2: optional string relicSource
  3: optional string heroSource
  4: optional i32 amount
} (path = "bc/spend")

struct BCSpendResponse {
  1: required balances.BattleCurrencyToken battleCurrencyToken
}
