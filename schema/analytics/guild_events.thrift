namespace csharp QV.AnalyticsEvents

struct GuildAccept {
  1: required string ec = "Guild"
  2: required string en = "Accept"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string id
  11: optional string details
}

struct GuildAllyMissionSend {
  1: required string ec = "Guild"
  2: required string en = "AllyMissionSend"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string id
  11: optional string itmid
  12: optional string itmtyp
}

struct GuildApply {
  1: required string ec = "Guild"
  2: required string en = "Apply"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
}

struct GuildAutoAccept {
  1: required string ec = "Guild"
  2: required string en = "AutoAccept"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
}

struct GuildAutoReject {
  1: required string ec = "Guild"
  2: required string en = "AutoReject"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
}

struct GuildBattleMissionSend {
  1: required string ec = "Guild"
  2: required string en = "BattleMissionSend"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string id
  11: optional string itmid
  12: optional string itmtyp
  13: optional string parid
  14: optional string partp
}

struct GuildButtonPress {
  1: required string ec = "Guild"
  2: required string en = "ButtonPress"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string details
  11: optional string reason
  12: optional string tuid
  13: optional string tuid2
}

struct GuildCreate {
  1: required string ec = "Guild"
  2: required string en = "Create"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string guildname
  11: optional string guilddesc
}

struct GuildDemote {
  1: required string ec = "Guild"
  2: required string en = "Demote"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string details
  11: optional string id
  12: optional string initialtype
  13: optional string finaltype
}

struct GuildEdit {
  1: required string ec = "Guild"
  2: required string en = "Edit"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string guildname
  11: optional string guilddesc
  12: optional string details
}

struct GuildGiftSend {
  1: required string ec = "Guild"
  2: required string en = "GiftSend"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string id
  11: optional string itmid
  12: optional i64 itmqty
}

struct GuildGiftSendAutomatic {
  1: required string ec = "Guild"
  2: required string en = "GiftSendAutomatic"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string iid
  11: optional string itmid
  12: optional i64 itmqty
}

struct GuildInviteAccept {
  1: required string ec = "Guild"
  2: required string en = "InviteAccept"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string details
  11: optional i64 finalqty
}

struct GuildInviteReject {
  1: required string ec = "Guild"
  2: required string en = "InviteReject"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string details
}

struct GuildInviteSend {
  1: required string ec = "Guild"
  2: required string en = "InviteSend"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string id
  11: optional string details
}

struct GuildKick {
  1: required string ec = "Guild"
  2: required string en = "Kick"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string details
  11: optional string id
}

struct GuildLeave {
  1: required string ec = "Guild"
  2: required string en = "Leave"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
}

struct GuildMemberCountChange {
  1: required string ec = "Guild"
  2: required string en = "MemberCountChange"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional i64 initialqty
  11: optional i64 finalqty
}

struct GuildMessage {
  1: required string ec = "Guild"
  2: required string en = "Message"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string iid
}

struct GuildPromote {
  1: required string ec = "Guild"
  2: required string en = "Promote"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string details
  11: optional string id
  12: optional string initialtype
  13: optional string finaltype
}

struct GuildReject {
  1: required string ec = "Guild"
  2: required string en = "Reject"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string id
  11: optional string details
}

struct GuildSearchFound {
  1: required string ec = "Guild"
  2: required string en = "SearchFound"
  3: optional string guildleader
  4: optional i64 guildmembers
  5: optional i64 guildmembersmax
  6: optional i64 guildcreatedts
  7: optional string guildtag
  8: optional string guildlocation
  9: optional string guildjointype
  10: optional string id
  11: optional string details
}

struct GuildSearchNotFound {
  1: required string ec = "Guild"
  2: required string en = "SearchNotFound"
  3: optional string details
}
