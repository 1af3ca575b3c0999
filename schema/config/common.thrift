namespace csharp QV.Config

// Values from 8 on are relative to the skill's owner, its target or the skill itself.
enum AffinityID {
  Any = 0
  Fire = 1
  Earth = 2
  Water = 3
  Light = 4
  Dark = 5
  Health = 6
  Clear = 7
  Owner = 8
  OwnerWeakness = 9
  OwnerStrength = 10
  Target = 16
  TargetWeakness = 17
  TargetStrength = 18
  Skill = 32
}

enum LootItemType {
  Nothing = 0
  Catalyst = 1
  Currency = 2
  Hero = 3
  Gift = 4
  Relic = 5
  Scroll = 6
  Crate = 7
  InboxCampaign = 8
  Skin = 9
}

enum BadgeType {
  Inbox = 0
  Nothing = 1
  Store = 2
}

enum ComparisonType {
  ne = -1
  eq = 0
  lt = 2
  lte = 3
  gt = 4
  gte = 5
}

struct DateTimeUTC {
  1: required i16 year
  2: required i8 month
  3: required i8 day
  4: required i8 hour
  5: required i8 minute
  6: required i8 second
  7: required i64 unix  // milliseconds since 1970, but seconds in the configuration's events
}
