namespace csharp QV.Protocol.Vip

const string ClaimLevelUpUrl = "vip/claimlevelup"

struct VipActivateTrialRequest {} (path = "vip/activatetrial")

struct VipActivateTrialResponse {}

struct VipClaimLevelUpRequest {} (path = "ClaimLevelUpUrl")

struct VipClaimLevelUpResponse {
  1: required list<VipLevelUpInfo> levelUps
}

struct VipLevelUpInfo {
  1: required i32 newLevel
  2: required i64 newXp
}
