namespace csharp QV.Protocol

include "../profile/rewards.thrift"

const string ClaimInboxMessageUrl = "inbox/claim"
const string ClaimAllInboxMessagesUrl = "inbox/claimall"
const string ClaimInboxCampaignUrl = "inbox/claiminboxcampaign"
const string InboxCampaignShownUrl = "inboxcampaign/shown"

struct ClaimInboxMessageRequest {
  1: required string inboxMessageId
} (path = "ClaimInboxMessageUrl")

struct ClaimInboxMessageResponse {}

struct ClaimAllInboxMessagesRequest {
  1: optional list<string> inboxMessageId
} (path = "ClaimAllInboxMessagesUrl")

struct ClaimAllInboxMessagesResponse {}

struct ClaimInboxCampaignRequest {
  1: required string inboxCampaignId
} (path = "ClaimInboxCampaignUrl")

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
} (path = "InboxCampaignShownUrl")

struct InboxCampaignShownResponse {}
