namespace csharp QV.AnalyticsEvents

struct AdVideoFinished {
  1: required string ec = "Ad"
  2: required string en = "VideoFinished"
  3: optional string id
  4: optional string iid
}

struct AdVideoPlay {
  1: required string ec = "Ad"
  2: required string en = "VideoPlay"
  3: optional string id
  4: optional string iid
}

struct AdVideoRequest {
  1: required string ec = "Ad"
  2: required string en = "VideoRequest"
  3: optional string iid
  4: optional string details
  5: optional string reason
}

struct AppFreshInstall {
  1: required string ec = "App"
  2: required string en = "FreshInstall"
}

struct AppLaunch {
  1: required string ec = "App"
  2: required string en = "Launch"
}

struct AppLaunchId {
  1: required string ec = "App"
  2: required string en = "LaunchId"
  3: optional string launchid
}

struct AppScreenView {
  1: required string ec = "App"
  2: required string en = "ScreenView"
  3: optional string name
  4: optional string details
  5: optional string tuid
  6: optional string history1
  7: optional string history2
  8: optional string history3
}

struct ChangeLeaderboardUp {
  1: required string ec = "Change"
  2: required string en = "LeaderboardUp"
  3: optional string id
  4: optional i64 initialqty
  5: optional i64 finalqty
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

struct TutorialStep {
  1: required string ec = "Tutorial"
  2: required string en = "Step"
  3: optional string id
}

struct NavigationButtonPress {
  1: required string ec = "Navigation"
  2: required string en = "ButtonPress"
  3: optional string details
  4: optional string reason
  5: optional string tuid
  6: optional string tuid2
  7: optional string history1
  8: optional string history2
  9: optional string history3
}
