namespace csharp QV.AnalyticsEvents.Launch

struct AppLaunch {
  1: required string ec = "App"
  2: required string en = "Launch"
}

struct AppAuthSetup {
  1: required string ec = "App"
  2: required string en = "AuthSetup"
}

struct AppFreshInstall {
  1: required string ec = "App"
  2: required string en = "FreshInstall"
}

struct AppAuthRequest {
  1: required string ec = "App"
  2: required string en = "AuthRequest"
}

struct AppAuthSuccess {
  1: required string ec = "App"
  2: required string en = "AuthSuccess"
}

struct ErrorClient {
  1: required string ec = "Error"
  2: required string en = "Client"
  3: optional string details
  4: optional string reason
}

struct ErrorNetwork {
  1: required string ec = "Error"
  2: required string en = "Network"
  3: optional string details
  4: optional string reason
  5: optional string url
}
