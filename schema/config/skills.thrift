namespace csharp QV.Config

include "common.thrift"
include "formulas.thrift"
include "gems.thrift"
include "texts.thrift"

struct Skill {
  1: optional string skillId
  2: optional i32 triggerPriority = 100
  3: required bool exclusive
  4: required list<string> types
  12: required texts.LocalizedString display
  17: required list<string> assetIds
  16: required texts.LocalizedString description
  14: required string iconAssetId
  18: optional list<string> affinityIconAssetIds
  19: optional list<string> situationIds
  20: optional bool inheritApplyHero = false
  21: required list<common.AffinityID> applyHeroAffinity
  22: required list<i32> applyHeroType
  23: required list<common.AffinityID> applyEnemyAffinity
  24: required list<i32> applyEnemyType
  40: optional double power
  41: optional common.AffinityID affinity
  72: optional list<SkillTrigger> skillTriggers
  73: optional list<SkillEffect> skillEffects
  75: optional list<SkillEffect> initializers
  80: required bool hideInUi
  81: optional list<string> counterTypes
  34: optional common.AffinityID chargeAffinityId
  30: optional i32 chargeMax
  31: optional i32 chargePerMatch
  33: optional double chargePerDamage
  15: optional string boardFXAssetId
}

struct SkillTrigger {
  2: required SkillTriggerType type
  3: optional common.ComparisonType compare
  4: optional list<formulas.Expression> operands
  8: optional double value
  9: optional common.AffinityID affinity
  10: optional i32 hero
  11: optional string condition
  12: optional string mission
  13: optional string skill
  15: optional set<gems.GemType> ranks
  20: optional formulas.Expression threshold
  21: optional bool limitToTarget
  22: optional bool onInstance
  23: optional bool toggle = true
  24: optional string forSkill
  25: optional list<string> phases
  26: optional string currency
  27: optional list<string> currencies
}

struct EnemySkill {
  1: optional string enemySkillId
  2: optional i32 triggerPriority = 100
  3: optional bool exclusive
  4: required list<string> types
  12: required texts.LocalizedString display
  11: required list<string> assetIds
  16: required texts.LocalizedString description
  14: required string iconAssetId
  18: optional list<string> affinityIconAssetIds
  21: required list<common.AffinityID> applyHeroAffinity
  22: required list<i32> applyHeroType
  23: required list<common.AffinityID> applyEnemyAffinity
  24: required list<i32> applyEnemyType
  40: optional double power
  41: optional common.AffinityID affinity
  64: optional list<EnemySkillTrigger> skillTriggers
  65: optional list<SkillEffect> skillEffects
  67: optional list<SkillEffect> initializers
  70: required bool hideInUi
  15: optional string boardFXAssetId
}

struct EnemySkillTrigger {
  2: required EnemySkillTriggerType type
  3: optional common.ComparisonType compare
  4: optional list<formulas.Expression> operands
  8: optional double value
  9: optional common.AffinityID affinity
  10: optional i32 hero
  11: optional string condition
  12: optional string mission
  13: optional string skill
  16: optional i32 focus
  20: optional formulas.Expression threshold
  21: optional bool limitToTarget
  22: optional bool onInstance
  23: optional bool toggle = true
  24: optional string forSkill
  25: optional list<string> phases
  26: optional string currency
  27: optional list<string> currencies
}

// The whole board, a cell, the 3×3 cells around it, a column or a row. Digits are column and row.
enum TargetPattern {
  cr = 0
  cr00 = 1
  cr01 = 2
  cr02 = 3
  cr03 = 4
  cr04 = 5
  cr10 = 6
  cr11 = 7
  cr12 = 8
  cr13 = 9
  cr14 = 10
  cr20 = 11
  cr21 = 12
  cr22 = 13
  cr23 = 14
  cr24 = 15
  cr30 = 16
  cr31 = 17
  cr32 = 18
  cr33 = 19
  cr34 = 20
  cr40 = 21
  cr41 = 22
  cr42 = 23
  cr43 = 24
  cr44 = 25
  cr50 = 26
  cr51 = 27
  cr52 = 28
  cr53 = 29
  cr54 = 30
  cr60 = 31
  cr61 = 32
  cr62 = 33
  cr63 = 34
  cr64 = 35
  box = 64
  bcr00 = 65
  bcr01 = 66
  bcr02 = 67
  bcr03 = 68
  bcr04 = 69
  bcr10 = 70
  bcr11 = 71
  bcr12 = 72
  bcr13 = 73
  bcr14 = 74
  bcr20 = 75
  bcr21 = 76
  bcr22 = 77
  bcr23 = 78
  bcr24 = 79
  bcr30 = 80
  bcr31 = 81
  bcr32 = 82
  bcr33 = 83
  bcr34 = 84
  bcr40 = 85
  bcr41 = 86
  bcr42 = 87
  bcr43 = 88
  bcr44 = 89
  bcr50 = 90
  bcr51 = 91
  bcr52 = 92
  bcr53 = 93
  bcr54 = 94
  bcr60 = 95
  bcr61 = 96
  bcr62 = 97
  bcr63 = 98
  bcr64 = 99
  ch = 128
  c0 = 129
  c1 = 130
  c2 = 131
  c3 = 132
  c4 = 133
  c5 = 134
  c6 = 135
  rh = 256
  r0 = 257
  r1 = 258
  r2 = 259
  r3 = 260
  r4 = 261
}

struct SkillEffect {
  2: required SkillEffectType type
  8: optional common.AffinityID source = common.AffinityID.Any
  9: optional common.AffinityID affinity = common.AffinityID.Any
  10: optional i32 hero
  11: optional string icon
  12: optional TargetPattern pattern = TargetPattern.cr
  15: optional string event
  16: optional string enemy
  17: optional string asset
  18: optional string formation
  19: optional string egg
  20: optional string status
  21: optional string skill
  23: optional formulas.Expression value
  24: optional formulas.Expression turns
  25: optional formulas.Expression count
  26: optional formulas.Expression mod
  27: optional formulas.Expression duration
  30: optional list<string> skillids
  31: optional SkillInstanceType duplicates
  32: optional list<formulas.Expression> power
  33: optional list<i32> eachTurns
  34: optional string sprite
  35: optional formulas.Expression vsHeroes
  36: optional formulas.Expression vsEnemies
  37: optional formulas.Expression amount
  39: optional formulas.Expression multiply
  40: optional list<string> withTypes
  41: optional texts.LocalizedString announce
  50: optional string exprVar
  51: optional bool vsTrigger
  52: optional ScreenAlignment alignment
  53: optional formulas.HeroStat heroStat = formulas.HeroStat.NULL
  54: optional formulas.EnemyStat enemyStat = formulas.EnemyStat.NULL
  55: optional bool filterByTrigger = false
  56: optional string family
  57: optional bool ignoreKO
  58: optional string flyoffId
  60: optional common.ComparisonType rankIs
  61: optional string currency
}

struct SkillEffectConstraint {
  1: optional SkillActor Source
  2: optional SkillActor Target
  3: optional bool Applies = false
  4: optional list<SEField> Fields
}

struct SEField {
  1: required SEFieldType Field
  2: optional bool IsDefault = false
  3: required bool IsRequired
}

struct SkillType {
  1: required string skillTypeId
  2: optional string superTypeId
  11: required texts.LocalizedString display
  12: optional string iconAssetId
}

struct EventSkillType {
  1: required string eventSkillTypeId
  10: required texts.LocalizedString display
  12: required string iconAssetId
  13: required i32 displayOrder
}

struct TriggerPriorityCheck {
  1: required i32 triggerPriority
}

// Where this enum and EnemySkillTriggerType share a value, both mean the same event.
enum SkillTriggerType {
  UI = -1
  HeroTap = 0
  Match = 1
  NewGame = 2
  TurnBegin = 3
  AttackBegin = 4
  HeroWillAttack = 5
  TeamWillAttack = 6
  HeroDamageDealt = 7
  TeamDamageDealt = 8
  AttackEnd = 9
  EnemyAttack = 10
  TurnEnd = 15
  ChargePercentGreaterEqual = 16
  TurnCountGreaterEqual = 17
  TurnCountLess = 18
  HealthPercentLess = 19
  EnemyCountGreaterEqual = 20
  EnemyCountLess = 21
  Always = 22
  Leadership = 23
  Mission = 24
  EnemyBirth = 25
  EggHatch = 27
  OnEvent = 28
  EnemyDeath = 29
  HeroExists = 30
  HeroSkill = 31
  EnemySkill = 32
  EnemyExists = 33
  Random = 34
  IfStatus = 35
  ComboCount = 36
  OnInstance = 37
  HeroSkillActivated = 38
  EnemySkillActivated = 39
  PlayerHeal = 40
  PlayerDamaged = 41
  EnemyDamaged = 43
  HeroDidAttack = 44
  IfEnemySkill = 45
  IfHeroSkill = 46
  GemCount = 48
  OnCompare = 49
  IsLeader = 50
  IsHelper = 51
  IsOwner = 52
  CanActivate = 53
  OnPhase = 54
  EndPhase = 55
  DidCollapse = 56
  PlayerReady = 57
  CurrencyToken = 58
  CurrencySpent = 59
  CurrenciesBalance = 60
  UnusedEnumSize = 61
}

enum EnemySkillTriggerType {
  UI = -1
  Match = 1
  NewGame = 2
  PlayerTurnBegin = 3
  AttackBegin = 4
  HeroWillAttack = 5
  HeroAttackEnd = 9
  SelfAttack = 10
  TurnEnd = 15
  TurnCountGreaterEqual = 17
  TurnCountLess = 18
  HealthPercentLess = 19
  EnemyCountGreaterEqual = 20
  EnemyCountLess = 21
  Always = 22
  Mission = 24
  SelfBirth = 25
  SelfDeath = 26
  EggHatch = 27
  OnEvent = 28
  EnemyDeath = 29
  HeroExists = 30
  HeroSkill = 31
  EnemySkill = 32
  EnemyExists = 33
  Random = 34
  IfStatus = 35
  ComboCount = 36
  OnInstance = 37
  HeroSkillActivated = 38
  EnemySkillActivated = 39
  PlayerHeal = 40
  PlayerDamaged = 41
  SelfDamaged = 42
  EnemyDamaged = 43
  HeroDidAttack = 44
  IfEnemySkill = 45
  IfHeroSkill = 46
  GemCount = 48
  OnCompare = 49
  IsLeader = 50
  IsHelper = 51
  IsOwner = 52
  CanActivate = 53
  OnPhase = 54
  EndPhase = 55
  DidCollapse = 56
  PlayerReady = 57
  CurrencyToken = 58
  CurrencySpent = 59
  CurrenciesBalance = 60
  UnusedEnumSize = 61
}

enum SkillEffectType {
  UI = -1
  DamageSingleFlat = 0
  DamageSingleFlatPierce = 1
  DamageSingleAttackPercent = 2
  DamageSingleAttackPercentPierce = 3
  DamageSingleHealthPercent = 4
  DamageSingleHealthPercentPierce = 5
  DamageMultipleFlat = 6
  DamageMultipleFlatPierce = 7
  DamageMultipleAttackPercent = 8
  DamageMultipleAttackPercentPierce = 9
  DamageMultipleHealthPercent = 10
  DamageMultipleHealthPercentPierce = 11
  TurnIncreaseSingle = 12
  TurnIncreaseMultiple = 13
  HealPlayerPercent = 14
  HealHeroPercent = 15
  HealAttackPercent = 16
  HealFlat = 17
  DefensePercent = 18
  DefenseFlat = 19
  ModifyHealthTotalPercent = 20
  ModifyHealthFlat = 21
  BaseSelfFlat = 22
  BaseSelfPercent = 23
  BaseTeamFlat = 24
  BaseTeamPercent = 25
  CriticalSelfFlat = 26
  CriticalSelfPercent = 27
  CriticalTeamFlat = 28
  CriticalTeamPercent = 29
  TeamUpSelfFlat = 30
  TeamUpSelfPercent = 31
  TeamUpTeamFlat = 32
  TeamUpTeamPercent = 33
  MultiStrike = 34
  IgnoreDefenseFlat = 35
  IgnoreDefensePercent = 36
  DestroyGems = 38
  ConvertGem = 39
  PlaceGem = 40
  Shuffle = 41
  ExtraTime = 42
  ActiveTurns = 43
  ResetOnWaveClear = 44
  HeroIcon = 45
  BattleIcon = 46
  EnemyIcon = 47
  HealthIcon = 48
  MinimumHealthPercent = 49
  Announce = 50
  DamageMultipleGemsFlat = 51
  DamageMultipleGemsFlatPierce = 52
  DamageSingleGemsFlat = 53
  DamageSingleGemsFlatPierce = 54
  HealGems = 55
  GemPoison = 56
  GemHeal = 57
  GemLeech = 58
  GemPetrify = 59
  GemBomb = 60
  TilePoison = 61
  TileHeal = 62
  TileArmor = 63
  TileInfected = 64
  TilePunchout = 65
  DischargeHero = 66
  KnockoutHero = 67
  HealEnemyPercent = 68
  HealEnemyFlat = 69
  Event = 70
  ModifyTeamRecoveryPercent = 71
  ModifyHeroesRecoveryPercent = 72
  AllSelfFlat = 73
  AllSelfPercent = 74
  AllTeamFlat = 75
  AllTeamPercent = 76
  GemCharge = 77
  ModifyAffinityMultiplier = 79
  FlyOff = 80
  DispelPlayerSkills = 82
  DispelEnemySkills = 83
  DamageSingleHPPercent = 84
  DamageSingleRCVPercent = 85
  DamageSingleHPPercentPierce = 86
  DamageSingleRCVPercentPierce = 87
  DamageMultipleHPPercent = 88
  DamageMultipleRCVPercent = 89
  DamageMultipleHPPercentPierce = 90
  DamageMultipleRCVPercentPierce = 91
  SpawnEnemy = 92
  ModifyHeroAffinity = 93
  ModifyEnemyAffinity = 94
  LoadEnemyHeroAsset = 95
  Flee = 96
  Taunt = 97
  Assassinate = 98
  MuteAttack = 99
  GemCleanse = 100
  Status = 101
  Silence = 102
  Blind = 103
  ModifyAttack = 104
  NewSkill = 105
  SubSkill = 106
  Damage = 107
  DamagePierce = 108
  MultiProc = 109
  ConvertDamage = 110
  Dodge = 111
  DispelTarget = 112
  ModifyDropRate = 113
  HealPlayer = 114
  HealEnemy = 115
  MultiplyTeamRecovery = 116
  ModifyRecovery = 117
  PickGems = 120
  GetGems = 121
  ModifyRes = 122
  Cooldown = 123
  SetVar = 124
  ResetVar = 125
  AddVar = 126
  SubVar = 127
  ScaleVar = 128
  ClampVar = 129
  WatchVar = 130
  ModifyHeroesHealth = 131
  MakeMatch = 132
  ModifyHeroStat = 133
  SetHeroStat = 134
  ModifyEnemyStat = 135
  SetEnemyStat = 136
  GemFamily = 137
  DamageExact = 138
  KnockoutEx = 139
  FilterGems = 140
  Spend = 141
  Callout = 142
  UnusedEnumSize = 143
}

enum SkillInstanceType {
  Stack = 0
  Replace = 1
}

enum ScreenAlignment {
  Left = 0
  Right = 1
  Top = 2
  Bottom = 3
  Center = 4
}

enum SkillActor {
  Opposite = -1
  Any = 0
  Hero = 1
  Enemy = 2
  Player = 3
  Skill = 4
  HeroSkill = 5
  EnemySkill = 6
}

// The field ids of SkillEffect.
enum SEFieldType {
  Type = 2
  Source = 8
  Affinity = 9
  Hero = 10
  Icon = 11
  Pattern = 12
  Event = 15
  Enemy = 16
  Asset = 17
  Formation = 18
  Egg = 19
  Status = 20
  Skill = 21
  Value = 23
  Turns = 24
  Count = 25
  Mod = 26
  Duration = 27
  Skillids = 30
  Duplicates = 31
  Power = 32
  EachTurns = 33
  Sprite = 34
  VsHeroes = 35
  VsEnemies = 36
  Amount = 37
  Multiply = 39
  WithTypes = 40
  Announce = 41
  ExprVar = 50
  VsTrigger = 51
  Alignment = 52
  Herostat = 53
  Enemystat = 54
  FilterByTrigger = 55
  Family = 56
  IgnoreKO = 57
  FlyoffId = 58
  RankIs = 60
  Currency = 61
}
