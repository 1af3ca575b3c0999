namespace csharp QV.Config

include "common.thrift"

struct Asset {
  1: required string assetId
  10: required string bundleId
  11: required string assetPath
  12: required AssetType assetType
  13: optional list<string> assetPathSp
}

struct EnvironmentAsset {
  1: required string environmentAssetId
  10: required string assetPath
  11: required string bundleId
  12: required common.AffinityID affinityId
}

struct MusicAsset {
  1: required string musicAssetId
  10: required string assetPath
  11: required string bundleId
  12: required string introAssetPath
}

struct SoundAsset {
  1: required string soundAssetId
  10: required string assetPath
  11: required string bundleId
}

struct AssetCache {
  1: required string assetCacheId
  10: required i32 cacheDepth
}

struct AssetTypeToCache {
  1: required AssetType assetType
  10: optional string assetCacheId
}

enum AssetType {
  Unique = 0
  Prefab = 1
  Sound = 2
  Music = 3
  Region = 4
  Environment = 5
  Font = 6
  Image = 7
  ImageSmall = 8
  ImageLarge = 9
  ImageGuild = 10
  SkillIcon = 11
  GachaPack = 12
  Currency = 13
  Catalyst = 14
  Gift = 15
  HeroPortrait = 16
  HeroAvatar = 17
  HeroAnimated = 18
  HeroAmbientFX = 19
  Relic = 20
  Scroll = 21
  GearIcon = 22
  Crate = 23
  GemPack = 24
  InboxCampaign = 25
  HTMLArchive = 26
  Unused4 = 27
  Unused5 = 28
  Unused6 = 29
}

// The keys of the battle's sounds in Data.SoundAssets.
enum BoardSoundEffects {
  SwapTile = 0
  MatchTile = 1
  DropTile = 2
  SpecialDropTile = 3
  ExecuteSkill = 4
  GamerHeroAttack = 5
  GamerAttacked = 6
  EnemyHeroAttack = 7
  EnemyHeroAttacked = 8
  CardDissolve = 9
  CardFlying = 10
  EnemyLand = 11
  EnergyTransfer = 12
  EnemyExplode = 13
  BossDeath = 14
  CardFlyingStart = 15
  ChargingHeroesLoop = 16
  SoulCatcher = 17
  MatchTileIllegal = 18
}

enum GeneralSoundEffects {
  GachaCardFlyIn = 0
  GachaCardFlyOut = 1
  GachaExplodeCards = 2
  GachaExplodeMain = 3
  GachaSpin = 4
}
