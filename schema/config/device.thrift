namespace csharp QV.Config

struct QualitySetting {
  10: required string matchExpression
  20: required QualitySettingChoice defaultHighResolution
  21: required QualitySettingChoice allowDOF
  22: required QualitySettingChoice renderTextureHack
  23: required QualitySettingChoice combatAmbientFX
  24: required i32 sceneTransitionUnloadAssetThreshold
}

enum QualitySettingChoice {
  Ignore = 0
  On = 1
  Off = 2
}

// In seconds of game time.
struct PollSettings {
  10: required double socialIntervalSeconds
  11: required double socialIntervalFrequentSeconds
  20: required double raidBossIntervalSeconds
  21: required double raidBossIntervalFrequentSeconds
  31: required double guildChatIntervalFrequentSeconds
  32: required double guildWarMatchDetailsSeconds
}
