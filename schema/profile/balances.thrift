namespace csharp QV.Profile

include "../config/common.thrift"

struct Currency {
  1: required string configCurrencyId
  12: required i32 rechargeRate  // milliseconds per unit, like the discharge rate
  13: optional common.DateTimeUTC lastRecharge
  14: required i64 amount
  15: required i64 max
  16: optional common.DateTimeUTC lastDecrement
  17: optional i64 dischargeRate
}

struct BattleCurrencyToken {
  1: required string BattleCurrencyTokenId
  2: required string currencyId
  3: required common.DateTimeUTC expiryDate
}
