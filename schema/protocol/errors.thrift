namespace csharp QV.Protocol

exception Error {
  1: required ErrorReason errorReason
  2: required string errorDetails
  10: optional ForcedUpgrade forcedUpgrade
  11: optional ErrorPopup errorPopup
}

enum ErrorReason {
  Unknown = 1
  ErrorPopup = 2
  Recoverable = 100
  NetworkCommunication = 101
  Timeout = 102
  RefreshSession = 103
  RenewSessionToken = 104
  LocalConfigNotCached = 105
  RequestSpecific = 1000
  LinkAccount_Unauthorized = 1001
  LinkAccount_GamerIdWillChange = 1002
  IAP_ReceiptInvalid = 1003
  Invite_PlayerNotExist = 1004
  Invite_InsufficientFriendSlots = 1005
  Invite_InviterInsufficientFriendSlots = 1006
  PlayerDisplay_AlreadyTaken = 1007
  PlayerDisplay_ProfanityFilter = 1008
  PlayerDisplay_NotFound = 1009
  AllyMission_AllyNotFriend = 1010
  RaidBoss_ActivityIsInactive = 1011
  RaidBoss_BossIsDead = 1012
  RaidBoss_BossHasEscaped = 1013
  RaidBoss_ParticipantListIsFull = 1014
  RaidBoss_BattleIsOver = 1015
  RaidBoss_BossNotOnList = 1016
  Guild_NotFound = 1017
  Guild_DisplayTaken = 1018
  Guild_DisplayTagTaken = 1019
  Guild_DisplayAndTagTaken = 1020
  Guild_NoRoomAvailable = 1021
  GuildWar_BattleEnemy_AttackedByOthers = 1022
  GuildWar_BattleEnemy_Defeated = 1023
  GuildWar_BattleEnemy_Expired = 1024
  Pvp_BattleExpired = 1025
  LootBox_Unavailable = 1026
  Client_IAP_Canceled = 1027
  Client_IAP_TryAgain = 1028
  Guild_JoinLimitReached = 1029
}

struct ForcedUpgrade {
  1: required string title
  2: required string message
  3: required string button
  4: required string url
}

struct ErrorPopup {
  1: required string title
  2: required string message
  10: required list<ErrorButton> buttons
}

struct ErrorButton {
  1: required string display
  2: required ErrorButtonAction action
  3: optional string url
}

enum ErrorButtonAction {
  Retry = 0
  Reset = 1
  OpenUrl = 2
}
