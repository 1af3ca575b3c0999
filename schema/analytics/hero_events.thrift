namespace csharp QV.AnalyticsEvents

struct HeroMaxUpgrade {
  1: required string ec = "Hero"
  2: required string en = "MaxUpgrade"
  3: optional string iid
  4: optional string itmtyp
  5: optional string itmid
  6: optional i64 itmqty
}

struct HeroFusion {
  1: required string ec = "Hero"
  2: required string en = "Fusion"
  3: optional string id
  4: optional string iid
  5: optional i64 initialqty
  6: optional i64 finalqty
  7: optional string itmid
  8: optional i64 itmqty
  9: optional i64 fortuneresult
  10: optional string mtitmid1
  11: optional i64 mtlvl1
  12: optional string mtitmid2
  13: optional i64 mtlvl2
  14: optional string mtitmid3
  15: optional i64 mtlvl3
  16: optional string mtitmid4
  17: optional i64 mtlvl4
  18: optional string mtitmid5
  19: optional i64 mtlvl5
  20: optional string mtitmid6
  21: optional i64 mtlvl6
}

struct XpPotionsFusion {
  1: required string ec = "XpPotions"
  2: required string en = "Fusion"
  3: optional string id
  4: optional string iid
  5: optional i64 initialqty
  6: optional i64 finalqty
  7: optional string itmid
  8: optional i64 itmqty
  9: optional i64 fortuneresult
  10: optional string mtitmid1
  11: optional i64 mtlvl1
  12: optional string mtitmid2
  13: optional i64 mtlvl2
  14: optional string mtitmid3
  15: optional i64 mtlvl3
  16: optional string mtitmid4
  17: optional i64 mtlvl4
  18: optional string mtitmid5
  19: optional i64 mtlvl5
  20: optional string mtitmid6
  21: optional i64 mtlvl6
}

struct HeroFortuneRespin {
  1: required string ec = "Hero"
  2: required string en = "Fortune Respin"
  3: optional string id
  4: optional string iid
  5: optional i64 finalqty
  6: optional string itmid
  7: optional i64 itmqty
  8: optional i64 fortuneresult
}

struct HeroAwakening {
  1: required string ec = "Hero"
  2: required string en = "Awakening"
  3: optional string id
  4: optional string iid
  5: optional i64 herolevel1
  6: optional i64 initialqty
  7: optional i64 finalqty
  8: optional string mtitmid1
  9: optional i64 mtlvl1
  10: optional string itmid
  11: optional i64 itmqty
}

struct HeroSell {
  1: required string ec = "Hero"
  2: required string en = "Sell"
  3: optional string id
  4: optional string heroid1
  5: optional string iid
  6: optional string itmid
  7: optional i64 itmqty
}
