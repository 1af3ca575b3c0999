namespace csharp QV.Protocol.Auth

const string WhoAmiUrl = "authenticate/whoami"
const string AuthUrl = "authenticate/auth"
const string GameCenterLinkUrl = "authenticate/link/gamecenter"
const string GooglePlayLinkUrl = "authenticate/link/googleplay"
const string GoogleSignInLinkUrl = "authenticate/link/googlesignin"
const string UnlinkUrl = "authenticate/unlink"
const string LinkedAccountsUrl = "authenticate/linkedaccounts"

struct AuthRequest {
  1: required string dat (secret)
  2: required string gameId
  3: required string grantType
  4: required DeviceInfo deviceInfo
} (path = "AuthUrl")

struct DeviceInfo {
  1: required string device
  2: required string cpu
  3: required string gpu
  4: required i32 ram
}

struct AuthResponse {
  1: required string sessionToken (secret)
  2: required string gamerId
  3: required i64 expires
  10: optional list<LinkedAccount> linkedAccounts
}

struct LinkedAccount {
  1: required LinkedAccountType linkedAccountType
  2: required string externalId
  3: optional string display
}

enum LinkedAccountType {
  GameCenter = 1
  GooglePlay = 2
  Facebook = 3
}

struct GooglePlayLinkRequest {
  1: required string authToken (secret)
  2: required bool force
  10: required AuthRequest authRequest
} (path = "GoogleSignInLinkUrl", response = "AuthResponse")

struct GoogleSignInLinkRequest {
  1: required string authToken (secret)
  2: required bool force
  10: required AuthRequest authRequest
} (path = "GoogleSignInLinkUrl", response = "AuthResponse")

struct GameCenterLinkRequest {
  1: required string playerId
  2: required string bundleId
  3: required string salt (secret)
  4: required string publicKeyUrl
  5: required string signature (secret)
  6: required string timestamp
  7: required bool force
  10: required AuthRequest authRequest
} (path = "GameCenterLinkUrl", response = "AuthResponse")

struct UnlinkRequest {
  1: required string externalId
  2: required LinkedAccountType linkedAccountType
  3: required bool force
  10: required AuthRequest authRequest
} (path = "UnlinkUrl", response = "AuthResponse")

struct LinkedAccountsRequest {} (path = "LinkedAccountsUrl")

struct LinkedAccountsResponse {
  1: optional list<LinkedAccount> linkedAccounts
}

struct WhoAmiRequest {} (path = "WhoAmiUrl")

struct WhoAmiResponse {}
