namespace csharp QV.Config

include "common.thrift"

struct Event {
  1: required string eventId
  10: required common.DateTimeUTC previewStartTime
  11: required common.DateTimeUTC mainStartTime
  12: required common.DateTimeUTC mainEndTime
  13: required common.DateTimeUTC recapEndTime
  14: required i32 repeatSeconds
  15: required string parentEventId
}

enum EventPhase {
  NonEvent = 0
  Main = 1
  Preview = 2
  Recap = 4
}

enum EventPhases {
  PreviewMainRecap = 0
  Main = 1
  Preview = 2
  PreviewMain = 3
  Recap = 4
  MainRecap = 5
}

enum ShowCondition {
  Always = 0
  InGuild = 1
  NotInGuild = 2
  GuildLeader = 3
  NotGuildLeader = 4
  VIPActive = 5
  NotVIPActive = 6
  NeverLinkedTheQuorvik = 7
  HasLinkedTheQuorvik = 8
  Never = 9
}
