namespace csharp QV.AnalyticsEvents

struct PassClaim {
  1: required string ec = "Pass"
  2: required string en = "Claim"
  3: optional string id
  4: optional string iid
  5: optional string itmtyp
  6: optional i64 itmlvl
  7: optional i64 itmqty
}

struct PassReward {
  1: required string ec = "Pass"
  2: required string en = "Reward"
  3: optional string id
  4: optional string iid
  5: optional string itmtyp
  6: optional string itmid
  7: optional i64 itmqty
}

struct VipActivate {
  1: required string ec = "Vip"
  2: required string en = "Activate"
  3: optional string details
  4: optional string history1
  5: optional string history2
  6: optional string history3
}

struct VipLockedView {
  1: required string ec = "Vip"
  2: required string en = "LockedView"
  3: optional string history1
  4: optional string history2
  5: optional string history3
}

struct IapTransaction {
  1: required string ec = "Iap"
  2: required string en = "Transaction"
  3: optional string iid
  4: optional string id
  5: optional string itmid
  6: optional string itmtyp
  7: optional double price
  8: optional i64 pricemicros
  9: optional string currencycode
  10: optional string finalid
}

struct SpendPurchase {
  1: required string ec = "Spend"
  2: required string en = "Purchase"
  3: optional string id
  4: optional string iid
  5: optional string details
  6: optional string reason
  7: optional string itmtyp
  8: optional string itmid
  9: optional i64 itmqty
  10: optional string boxid
  11: optional string boxprogress
  12: optional i64 skipavailable
  13: optional i64 skipforce
}

struct SpendReward {
  1: required string ec = "Spend"
  2: required string en = "Reward"
  3: optional string id
  4: optional string iid
  5: optional string itmtyp
  6: optional string itmid
  7: optional i64 itmqty
}
