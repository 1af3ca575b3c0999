namespace csharp QV.Config

include "texts.thrift"

struct CardFilter {
  1: required string cardFilterId
  2: required FilterType filterType
  3: required list<string> superSkillTypes
  10: required texts.LocalizedString display
  11: required texts.LocalizedString selectPrompt
}

struct FilterSpec {
  1: required string filterSpecId
  2: required list<string> cardFilterIds
}

enum FilterType {
  Unknown = 0
  Affinity = 1
  CounterSkill = 2
  DefenderSkill = 3
  EventSkill = 4
  GearEffects = 5
  GearSituation = 6
  GearTarget = 7
  HeroType = 8
  Generation = 9
  Evolvable = 10
  Owned = 11
  Craftable = 12
  Skinnable = 13
  Unavailable = 14
  SkillGroup = 31
}

enum SortType {
  Unknown = 0
  Affinity = 1
  Attack = 2
  Health = 3
  Level = 4
  Power = 5
  Rarity = 6
  Recovery = 7
  HeroDisplayOrder = 8
  LastOnline = 9
  ObtainDate = 10
  SkinDisplay = 11
  SkinDisplayOrder = 12
  Grade = 13
}

enum SortOrder {
  Ascending = 0
  Descending = 1
}
