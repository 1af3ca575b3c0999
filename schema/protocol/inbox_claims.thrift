namespace csharp QV.Protocol

include "../profile/rewards.thrift"

const string ClaimInboxMessageUrl = "inbox/claim"
const string ClaimAllInboxMessagesUrl = "inbox/claimall"
const string ClaimInboxCampaignUrl = "inbox/claiminboxcampaign"
const string InboxCampaignShownUrl = "inboxcampaign/shown"

struct ClaimInboxMessageRequest {
  1: required string inboxMessageId
}

struct ClaimInboxMessageResponse {}

struct ClaimAllInboxMessagesRequest {
  1: optional list<string> inboxMessageId
}

struct ClaimAllInboxMessagesResponse {}

struct ClaimInboxCampaignRequest {
  1: required string inboxCampaignId
}

struct ClaimInboxCampaignResponse {
  1: required list<rewards.Reward> rewards
  10: optional list<ClaimHighlight> highlights
}

struct ClaimHighlight {
  10: required i32 claimCount
  11: required list<rewards.Reward> rewards
}

struct InboxCampaignShownRequest {
  1: required string inboxCampaignId
}

struct InboxCampaignShownResponse {}
