namespace csharp QV.AnalyticsEvents.GuildWar

struct GuildWarBattleStart {
  1: required string ec = "GuildWar"
  2: required string en = "BattleStart"
  3: optional string gamerid
  4: optional string enemygamerid
  5: optional string iid
  6: optional string teamid
  7: optional i64 herocount
  8: optional string heroid1
  9: optional i64 herolevel1
  10: optional string heroid2
  11: optional i64 herolevel2
  12: optional string heroid3
  13: optional i64 herolevel3
  14: optional string heroid4
  15: optional i64 herolevel4
  16: optional string heroid5
  17: optional i64 herolevel5
  18: optional string relicid1
  19: optional i64 reliclevel1
  20: optional string relicid2
  21: optional i64 reliclevel2
  22: optional string relicid3
  23: optional i64 reliclevel3
  24: optional string relicid4
  25: optional i64 reliclevel4
  26: optional string relicid5
  27: optional i64 reliclevel5
  28: optional string relicid6
  29: optional i64 reliclevel6
  30: optional string scrollid1
  31: optional string waveid
  32: optional string gid
  33: optional string gtag
  34: optional i64 gwoa
  35: optional i64 gwok
  36: optional i64 gwot
  37: optional string gwtgid
  38: optional string gwtgtag
  39: optional i64 gwta
  40: optional i64 gwtk
  41: optional i64 gwtt
  42: optional string actid
  43: optional string gwd
  44: optional i64 mtchstrt
  45: optional i64 mtchend
  46: optional string gwstate
  47: optional i64 defenderteampower
  48: optional double defenderteampowerasdouble
  49: optional i64 attackerteampower
  50: optional double attackerteampowerasdouble
}

struct GuildWarBattleWaveClear {
  1: required string ec = "GuildWar"
  2: required string en = "BattleWaveClear"
  3: optional string gamerid
  4: optional string enemygamerid
  5: optional string iid
  6: optional string waveid
  7: optional double playduration
  8: optional i64 movecount
  9: optional i64 turnsmm
  10: optional i64 teamattacks
  11: optional i64 manualtargets
  12: optional string heroid1
  13: optional string heroid2
  14: optional string heroid3
  15: optional string heroid4
  16: optional string heroid5
  17: optional string heroid6
  18: optional string herodetails1
  19: optional string herodetails2
  20: optional string herodetails3
  21: optional string herodetails4
  22: optional string herodetails5
  23: optional string herodetails6
  24: optional string gid
  25: optional string gtag
  26: optional i64 gwoa
  27: optional i64 gwok
  28: optional i64 gwot
  29: optional string gwtgid
  30: optional string gwtgtag
  31: optional i64 gwta
  32: optional i64 gwtk
  33: optional i64 gwtt
  34: optional string actid
  35: optional string gwd
  36: optional i64 mtchstrt
  37: optional i64 mtchend
  38: optional string gwstate
}

struct GuildWarBattleFailure {
  1: required string ec = "GuildWar"
  2: required string en = "BattleFailure"
  3: optional string gamerid
  4: optional string enemygamerid
  5: optional string iid
  6: optional string waveid
  7: optional double playduration
  8: optional i64 movecount
  9: optional i64 turnsmm
  10: optional i64 teamattacks
  11: optional i64 manualtargets
  12: optional string heroid1
  13: optional string heroid2
  14: optional string heroid3
  15: optional string heroid4
  16: optional string heroid5
  17: optional string heroid6
  18: optional string herodetails1
  19: optional string herodetails2
  20: optional string herodetails3
  21: optional string herodetails4
  22: optional string herodetails5
  23: optional string herodetails6
  24: optional string details
  25: optional string gid
  26: optional string gtag
  27: optional i64 gwoa
  28: optional i64 gwok
  29: optional i64 gwot
  30: optional string gwtgid
  31: optional string gwtgtag
  32: optional i64 gwta
  33: optional i64 gwtk
  34: optional i64 gwtt
  35: optional string actid
  36: optional string gwd
  37: optional i64 mtchstrt
  38: optional i64 mtchend
  39: optional string gwstate
}

struct GuildWarBattleSuccess {
  1: required string ec = "GuildWar"
  2: required string en = "BattleSuccess"
  3: optional string gamerid
  4: optional string enemygamerid
  5: optional string iid
  6: optional double playduration
  7: optional i64 movecount
  8: optional i64 turnsmm
  9: optional i64 teamattacks
  10: optional i64 manualtargets
  11: optional string gid
  12: optional string gtag
  13: optional i64 gwoa
  14: optional i64 gwok
  15: optional i64 gwot
  16: optional string gwtgid
  17: optional string gwtgtag
  18: optional i64 gwta
  19: optional i64 gwtk
  20: optional i64 gwtt
  21: optional string actid
  22: optional string gwd
  23: optional i64 mtchstrt
  24: optional i64 mtchend
  25: optional string gwstate
}

struct AppScreenView {
  1: required string ec = "App"
  2: required string en = "ScreenView"
  3: optional string name
  4: optional string details
  5: optional string history1
  6: optional string history2
  7: optional string history3
  8: optional string gamerid
  9: optional string gid
  10: optional string gtag
  11: optional i64 gwoa
  12: optional i64 gwok
  13: optional i64 gwot
  14: optional string gwtgid
  15: optional string gwtgtag
  16: optional i64 gwta
  17: optional i64 gwtk
  18: optional i64 gwtt
  19: optional string actid
  20: optional string gwd
  21: optional i64 mtchstrt
  22: optional i64 mtchend
  23: optional string gwstate
}

struct GuildWarBattleReward {
  1: required string ec = "GuildWar"
  2: required string en = "BattleReward"
  3: optional string iid
  4: optional string itmtyp
  5: optional string itmid
  6: optional i64 itmqty
}

struct GuildWarMessage {
  1: required string ec = "GuildWar"
  2: required string en = "Message"
  3: optional string gamerid
  4: optional string iid
  5: optional string gid
  6: optional string gtag
  7: optional i64 gwoa
  8: optional i64 gwok
  9: optional i64 gwot
  10: optional string gwtgid
  11: optional string gwtgtag
  12: optional i64 gwta
  13: optional i64 gwtk
  14: optional i64 gwtt
  15: optional string actid
  16: optional string gwd
  17: optional i64 mtchstrt
  18: optional i64 mtchend
  19: optional string gwstate
}
