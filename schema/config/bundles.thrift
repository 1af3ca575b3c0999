namespace csharp QV.Config

include "texts.thrift"

struct Bundle {
  1: required string bundleId
  10: required i32 priority
  11: required bool keepInMemory
  20: required bool iosPrebundle
  21: required bool androidPrebundle
}

struct BundlePaths {
  1: required string iosPath
  2: required string androidPath
}

struct PlatformBundle {
  1: required string bundleId
  10: required string path
  11: required i64 crc
  12: required list<string> dependencies
  13: required i32 size
  14: optional string identifierKey
}

struct ContentDownloadSettings {
  1: required texts.LocalizedString initialTitle
  2: required texts.LocalizedString initialBody
  3: required texts.LocalizedString initialButton
  4: required texts.LocalizedString initialAutomaticDisplay
  10: required texts.LocalizedString ongoingTitle
  11: required texts.LocalizedString ongoingBody
  12: required texts.LocalizedString ongoingButton
  13: required texts.LocalizedString ongoingAutomaticDisplay
  14: required i64 ongoingThresholdBytes
  20: required texts.LocalizedString settingsAutomaticDisplay
  21: required bool automaticDefault
  30: required bool showInitialDialog
  31: required bool showOngoingDialog
  50: required i32 playerRankThreshold
  40: required i64 totalDownloadBytes
}

struct StorageSettings {
  10: required i32 minAvailableCacheKiloBytes
}
