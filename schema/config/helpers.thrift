namespace csharp QV.Config

include "common.thrift"

struct StrangerSettings {
  10: required i32 numberTotal
  11: required i32 numberPerAffinity
  12: required i32 eligibleLastActiveSeconds
  13: required i32 timesTakenDecaySeconds
  14: required i32 timesTakenMax
  20: required i32 fakePlayerRankHigher
  21: required i32 fakePlayerRankLower
  22: required i32 fakeHeroRarityHigher
  23: required i32 fakeHeroRarityLower
  24: required i32 fakeHeroLevelHigher
  25: required i32 fakeHeroLevelLower
}

struct StrangerMatchSettings {
  10: required i32 minRank
  11: required i32 maxRank
  12: required i32 playersPerBucket
  13: required i32 bucketsHigher
  14: required i32 bucketsLower
}

struct FakeStrangerDisplay {
  10: required string display
}

struct FakeStrangerHero {
  10: required common.AffinityID affinityId
  11: required i32 rarityId
  12: required string heroId
}
