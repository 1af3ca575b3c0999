namespace csharp QV.AnalyticsEvents

struct AllyMissionClaim {
  1: required string ec = "AllyMission"
  2: required string en = "Claim"
  3: optional string id
  4: optional string fid
}

struct AllyMissionReward {
  1: required string ec = "AllyMission"
  2: required string en = "Reward"
  3: optional string id
  4: optional string fid
  5: optional string itmtyp
  6: optional string itmid
  7: optional i64 itmqty
}

struct AllyMissionStart {
  1: required string ec = "AllyMission"
  2: required string en = "Start"
  3: optional string id
  4: optional string itmid
  5: optional i64 itmqty
  6: optional string fid
}

struct MissionStart {
  1: required string ec = "Mission"
  2: required string en = "Start"
  3: optional string parid
  4: optional string partp
  5: optional string id
  6: optional string iid
  7: optional i64 tmid
  8: optional i64 ehc
  9: optional string itmid
  10: optional i64 itmqty
  11: optional string fid
  12: optional string fhid
  13: optional i64 fhlv
  14: optional string heroid1
  15: optional i64 herolevel1
  16: optional string heroid2
  17: optional i64 herolevel2
  18: optional string heroid3
  19: optional i64 herolevel3
  20: optional string heroid4
  21: optional i64 herolevel4
  22: optional string heroid5
  23: optional i64 herolevel5
}

struct MissionWaveStart {
  1: required string ec = "Mission"
  2: required string en = "WaveStart"
  3: optional string parid
  4: optional string partp
  5: optional string id
  6: optional string iid
  7: optional i64 itmqty
  8: optional double pd
  9: optional i64 tt
  10: optional i64 mmc
  11: optional i64 ehc
  12: optional i64 tac
  13: optional i64 mtc
}

struct MissionContinue {
  1: required string ec = "Mission"
  2: required string en = "Continue"
  3: optional string parid
  4: optional string partp
  5: optional string id
  6: optional string iid
  7: optional string ctp
  8: optional double pd
  9: optional i64 tt
  10: optional i64 mmc
  11: optional i64 ehc
  12: optional i64 tac
  13: optional i64 mtc
  14: optional string itmid
  15: optional i64 itmqty
}

struct MissionQuit {
  1: required string ec = "Mission"
  2: required string en = "Quit"
  3: optional string parid
  4: optional string partp
  5: optional string id
  6: optional string iid
  7: optional double pd
  8: optional i64 tt
  9: optional i64 mmc
  10: optional i64 ehc
  11: optional i64 tac
  12: optional i64 mtc
}

struct MissionFailure {
  1: required string ec = "Mission"
  2: required string en = "Failure"
  3: optional string parid
  4: optional string partp
  5: optional string id
  6: optional string iid
  7: optional double pd
  8: optional i64 tt
  9: optional i64 mmc
  10: optional i64 ehc
  11: optional i64 tac
  12: optional i64 mtc
}

struct MissionSuccess {
  1: required string ec = "Mission"
  2: required string en = "Success"
  3: optional string parid
  4: optional string partp
  5: optional string id
  6: optional string iid
  7: optional double pd
  8: optional i64 tt
  9: optional i64 mmc
  10: optional i64 ehc
  11: optional i64 tac
  12: optional i64 mtc
}

struct MissionReward {
  1: required string ec = "Mission"
  2: required string en = "Reward"
  3: optional string parid
  4: optional string partp
  5: optional string id
  6: optional string iid
  7: optional i64 ehc
  8: optional string itmtyp
  9: optional string itmid
  10: optional i64 itmqty
}

struct MissionTicketStart {
  1: required string ec = "Mission"
  2: required string en = "TicketStart"
  3: optional string parid
  4: optional string partp
  5: optional string id
  6: optional string itmid
  7: optional i64 itmqty
  8: optional string itmid2
  9: optional i64 itmqty2
}

struct MissionTicketSuccess {
  1: required string ec = "Mission"
  2: required string en = "TicketSuccess"
  3: optional string parid
  4: optional string partp
  5: optional string id
}

struct MissionTicketReward {
  1: required string ec = "Mission"
  2: required string en = "TicketReward"
  3: optional string parid
  4: optional string partp
  5: optional string id
  6: optional string itmtyp
  7: optional string itmid
  8: optional i64 itmqty
}
