namespace csharp QV.Protocol.Vip

const string ClaimLevelUpUrl = "vip/claimlevelup"

struct VipActivateTrialRequest {}

struct VipActivateTrialResponse {}

struct VipClaimLevelUpRequest {}

struct VipClaimLevelUpResponse {
  1: required list<VipLevelUpInfo> levelUps
}

struct VipLevelUpInfo {
  1: required i32 newLevel
  2: required i64 newXp
}
