namespace csharp QV.Config

include "gates.thrift"
include "texts.thrift"

struct Settings {
  10: required string goldCurrencyId
  11: required string staminaCurrencyId
  12: required string hardCurrencyId
  14: required string honorPointsCurrencyId
  15: required string availableRenamesCurrencyId
  16: required string xpCurrencyId
  21: required i32 friendHonorPoints
  22: required i32 strangerHonorPoints
  23: required i32 guildHonorPoints
  25: required i32 honorPointsPerFriendSlot
  26: required i32 chipDamage
  27: optional bool rootSkillEventDispatch = false
  28: optional bool activeSkillsAreMultiproc = true
  29: optional bool enableSkillPhaseResolution = false
  33: optional bool enableStoredGems = false
  30: required string gameBackgroundMusicId
  31: required string battleLoseMusicId
  32: required string battleWinMusicId
  40: required i32 playerDisplayMaxLength
  42: required string playerDisplayAllowedCharacters
  43: required i32 playerBioMaxLength
  50: required double heroFusionCostMultiplier
  52: required double relicFusionCostMultiplier
  53: required i32 maxRelics
  54: optional string awakeningInfoSceneLocation
  60: required string campaignWorldId
  70: required double pollIntervalSeconds
  71: required double gachaShowcaseRefreshIntervalSeconds
  72: required double gachaShowcaseLevelToggleSeconds
  73: required double gachaExpirationTextFadeIntervalSeconds
  74: required double gachaExpirationTextFadeDurationSeconds
  80: required i32 maxGiftMessages
  81: required i32 maxFriendInvites
  90: required bool investedContinueVideoAdEnabled
  91: required i32 investedContinueCurrencyAmount
  92: required string investedContinueCurrencyId
  110: required double toastDuration
  111: required double inAppToastDuration
  120: required double regionMapPScalerX
  121: required double regionMapPScalerY
  122: required double regionMapQScalerX
  123: required double regionMapQScalerY
  124: required list<double> regionMapPathDots
  130: required i32 socialRestingMinutes
  132: required i32 socialInactiveMinutes
  133: required i32 socialMaxInactiveMinutes
  134: required string socialMaxInactiveDisplay
  135: required i32 guildMemberRestingMinutes
  140: required i32 playerHeroMaxInitial
  150: required i32 staminaNotificationThreshold
  160: required string supportSocialLinkId
  166: required string networkErrorSocialLinkId
  161: required string facebookSocialLinkId
  162: required string twitterSocialLinkId
  167: required texts.LocalizedString deepLinkUnavailableTitle
  168: required texts.LocalizedString deepLinkUnavailableBody
  170: required i32 staminaRechargeValueSeconds
  171: required i32 staminaRechargeTimerSeconds
  180: required string helperPositionBone
  181: required string gachaPositionBone
  182: required double gachaPositionMin
  183: required double gachaPositionMax
  203: required string battleDamageFormat = "+"
  204: required i32 maxAnimateRaidBossAttacks
  205: required texts.LocalizedString hitParticleAffinityDisadvantage
  206: required texts.LocalizedString hitParticleChipDamage
  207: required texts.LocalizedString hitParticleSkillMistarget
  220: required bool skillinfoUseTapAndHold
  230: required i32 leaderboardGracePeriodSeconds
  231: required i32 leaderboardPageSize
  232: required i32 leaderboardOverlap
  236: required string guildLeaderboardInfoPopupId
  240: required bool isGachaRestockable
  250: required list<string> ProfileCampaignStarsWorldIds
  260: required double guildWarZoomTime
  261: required double guildWarZoomAmount
  270: required string defenderSituationId
  271: required string gearTargetAllIconAssetId
  290: required i32 warnBelowTurn
  300: required string defaultGachaBoxRevealFXAssetId
  301: required string defaultGachaBoxSkyAssetId
  75: required double mainMenuCarouselAutoScrollSeconds
  310: required string tutorialMainMenuSectionId
  314: optional gates.Gate2 mainMenuCarouselGate
  315: required string mainMenuTabPrefabId
  316: required list<string> allowAccountDeletion
  297: optional i32 teamGroupButtonUnlockRank
  320: optional bool hideRestorePurchaseButton
  324: optional bool multibossAddDisplayTags
  321: required double RaidBossDismissDelaySeconds
  322: required i32 RaidBossKilledOrEscapedMaxDisplay
  323: required bool HideGambits
}
