namespace csharp QV.AnalyticsEvents

struct PvPRevengeListView {
  1: required string ec = "PvP"
  2: required string en = "RevengeListView"
  3: optional string pvpAid
  4: optional string revenge1
  5: optional string revenge2
  6: optional string revenge3
  7: optional string revenge4
  8: optional string revenge5
  9: optional string revenge6
  10: optional string revenge7
  11: optional string revenge8
  12: optional string revenge9
  13: optional string revenge10
  14: optional string revenge11
  15: optional string revenge12
}

struct RaidBossListView {
  1: required string ec = "RaidBoss"
  2: required string en = "ListView"
  3: optional string rbactid
  4: optional string rbl1
  5: optional string rbl2
  6: optional string rbl3
  7: optional string rbl4
  8: optional string rbl5
  9: optional string rbl6
  10: optional string rbl7
  11: optional string rbl8
  12: optional string rbl9
  13: optional string rbl10
  14: optional string rbl11
  15: optional string rbl12
}

struct RaidBossBegin {
  1: required string ec = "RaidBoss"
  2: required string en = "Begin"
  3: optional string id
  4: optional string iid
  5: optional string bossid
  6: optional i64 bosslevel
  7: optional string details
  8: optional string reason
}

struct RaidBossBattleTimeout {
  1: required string ec = "RaidBoss"
  2: required string en = "BattleTimeout"
  3: optional string id
  4: optional string iid
  5: optional string bossid
  6: optional i64 bosslevel
  7: optional string details
  8: optional string reason
}

struct RaidBossRally {
  1: required string ec = "RaidBoss"
  2: required string en = "Rally"
  3: optional string id
  4: optional string iid
  5: optional string bossid
  6: optional i64 bosslevel
  7: optional string details
  8: optional string reason
  9: optional string autorally
  10: optional i64 rallygamers
  11: optional i64 guildmembers
}

struct RaidBossDismiss {
  1: required string ec = "RaidBoss"
  2: required string en = "Dismiss"
  3: optional string id
  4: optional string iid
  5: optional string bossid
  6: optional i64 bosslevel
  7: optional string details
  8: optional string reason
  9: optional string raidbossstate
}

struct RaidBossClaim {
  1: required string ec = "RaidBoss"
  2: required string en = "Claim"
  3: optional string id
  4: optional string iid
  5: optional string bossid
  6: optional i64 bosslevel
  7: optional string details
  8: optional string reason
  9: optional string rbfirststrike
  10: optional string rblaststrike
  11: optional string rbmvp
  12: optional string rbrally
  13: optional string rbparticipant
}

struct RaidBossReward {
  1: required string ec = "RaidBoss"
  2: required string en = "Reward"
  3: optional string iid
  4: optional string rbrewardid
  5: optional string itmtyp
  6: optional string itmid
  7: optional i64 itmqty
}

struct GuildWarSetTeam {
  1: required string ec = "GuildWar"
  2: required string en = "SetTeam"
  3: optional string heroid1
  4: optional i64 herolevel1
  5: optional string heroid2
  6: optional i64 herolevel2
  7: optional string heroid3
  8: optional i64 herolevel3
  9: optional string heroid4
  10: optional i64 herolevel4
  11: optional string heroid5
  12: optional i64 herolevel5
  13: optional string relicid1
  14: optional i64 reliclevel1
  15: optional string relicid2
  16: optional i64 reliclevel2
  17: optional string relicid3
  18: optional i64 reliclevel3
  19: optional string relicid4
  20: optional i64 reliclevel4
  21: optional string relicid5
  22: optional i64 reliclevel5
  23: optional string relicid6
  24: optional i64 reliclevel6
  25: optional i64 gvgdefenderteampower
  26: optional double gvgdefenderteampowerasdouble
}
