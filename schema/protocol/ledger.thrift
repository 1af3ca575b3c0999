namespace csharp QV.Protocol.POW

include "../config/formulas.thrift"
include "../config/gems.thrift"

const i32 SchemaVersion = 17

// The log of a battle, for validation by the server.
struct ProofOfWork {
  1: required list<Event> ledger
  2: optional i32 schemaVersion
  3: optional i64 referenceTimestamp
  10: optional map<i8, i32> enemies  // from here on: the ids for the indexes used in the events
  11: optional map<i8, string> enemySkills
  20: optional map<i8, string> heroes
  21: optional map<i8, string> heroSkillsDeprecated
  22: optional map<i16, string> heroSkillInstances
  30: optional map<i8, string> relics
  40: optional map<i16, string> gemTypes
}

// An event of the battle. Exactly one member besides the timestamp is set.
struct Event {
  1: required i64 timestamp
  2: optional NewGame newGame
  10: optional Turn turnBegin
  11: optional HeroSkillInitialization heroSkillInitialization
  12: optional EnemySkillInitialization enemySkillInitialization
  14: optional NewWave newWave
  15: optional HeroSkillActivation heroSkill
  16: optional EnemySkillActivation enemySkill
  17: optional WaveStartingState waveState
  25: optional MatchList matchList
  23: optional GemStatusEffect gemStatus
  24: optional TileStatusEffect tileStatus
  26: optional HeroAttack heroAttack
  27: optional EnemyAttack enemyAttack
  28: optional PlayerSkillCharge skillCharge
  29: optional PlayerSkillDischarge skillDischarge
  30: optional TeamHealthChange teamHealthChange
  32: optional EnemyHealthChange enemyHealthChange
  33: optional HeroStatModified heroStatModified
  34: optional EnemyStatModified enemyStatModified
  36: optional HeroStatSet heroStatSet
  37: optional EnemyStatSet enemyStatSet
  35: optional TeamBonusHealth teamBonusHealth
  40: optional PlayerDeath death
  41: optional PlayerInvestedContinue investedContinue
  42: optional PlayerDivestedContinue divestedContinue
  43: optional EnemyDeath enemyDeath
  44: optional DebugCheat debugCheat
  50: optional EmitStat emitStat
  103: optional TurnEnd turnEnd2
  101: optional GameOver gameOver
  110: optional AppEvent appEvent
}

// The field ids of the members of Event.
enum EventType {
  NoEvent = 0
  NewGame = 2
  TurnBegin = 10
  PlayerSkillInitialization = 11
  EnemySkillInitialization = 12
  NewWave = 14
  PlayerSkillActivation = 15
  EnemySkillActivation = 16
  WaveStartingState = 17
  GemStatusEffect = 23
  TileStatusEffect = 24
  MatchList = 25
  HeroAttack = 26
  EnemyAttack = 27
  PlayerSkillCharge = 28
  PlayerSkillDischarge = 29
  TeamHealthChange = 30
  EnemyHealthChange = 32
  HeroStatModified = 33
  EnemyStatModified = 34
  TeamBonusHealth = 35
  HeroStatSet = 36
  EnemyStatSet = 37
  PlayerDeath = 40
  PlayerInvestedContinue = 41
  PlayerDivestedContinue = 42
  EnemyDeath = 43
  DebugCheat = 44
  EmitStat = 50
  TurnEnd = 100
  GameOver = 101
  AppEvent = 110
}

struct NewGame {
  1: required string missionInstanceID
  2: required list<HeroState> heroes
  13: optional i64 teamHP
  14: optional double teamHPAsDouble
}

struct NewWave {
  1: required i8 waveIndex
  2: required list<i8> enemyIdxs
}

struct WaveStartingState {
  1: required i8 waveIndex
  2: required list<EnemyState> enemies
}

struct Turn {
  1: required i32 turnCount
}

struct TurnEnd {
  1: required i32 turnCount
}

struct GameOver {
  1: required bool playerDidWin
  2: required i32 turnCount
  13: optional i64 remainingHealth
  14: optional double remainingHealthAsDouble
}

struct AppEvent {
  1: required AppEventType type
}

enum AppEventType {
  Pause = 0
  Resume = 1
}

struct DebugCheat {
  1: required string reason
}

struct EmitStat {
  1: required i8 heroIdx
  2: required formulas.HeroStat stat
  3: required double baseValue
  4: required list<HeroStatModified> mods
  5: required double finalValue
}

struct MatchList {
  2: required list<Match3> match3
}

struct Match3 {
  1: required i8 generation
  2: required list<i32> gems
  20: required i16 comboCount
  21: required bool teamUp
  22: optional bool isStored
}

struct Match2 {
  1: required i8 generation
  2: required list<i32> gems
  20: required i8 comboCount
  21: required bool teamUp
}

struct GemStatusEffect {
  1: required gems.GemStatus status
  2: required i32 count
}

struct TileStatusEffect {
  1: required gems.TileStatus status
  2: required i32 count
}

struct HeroState {
  1: required i8 heroIdx
  12: optional i64 hp
  13: optional i64 rcv
  14: optional i64 attack
  15: optional double hpAsDouble
  16: optional double rcvAsDouble
  17: optional double attackAsDouble
}

struct HeroAttack {
  1: required i8 heroIdx
  2: required i8 enemyIdx
  5: required double affinityAttackMultiplier
  6: required double matchComboAttackMultiplier
  7: optional double gemsMultiplier = 1.0
  8: optional double buffMultiplier = 1.0
  10: optional double atkStatMultiple = 1.0
  11: optional double startingHP
  12: optional double attackPoints
  13: optional double blockedDamage
  15: optional list<formulas.ExprTerm> snapshot
  16: optional double coefficient
  20: optional i8 skillIdxDeprecated
  21: optional i16 skillInstanceId
}

struct HeroStatSet {
  1: required i8 heroIdx
  2: required formulas.HeroStat stat
  4: optional double directValue
  10: optional i8 heroSkillIdxDeprecated
  11: optional i16 heroSkillInstanceId
  20: optional i8 enemySkillIdx
}

struct HeroStatModified {
  1: required i8 heroIdx
  2: required formulas.HeroStat stat
  3: required bool unmodify
  4: optional double multiply
  5: optional double add
  6: optional double stacker
  10: optional i8 heroSkillIdxDeprecated
  11: optional i16 heroSkillInstanceId
  20: optional i8 enemySkillIdx
}

struct TeamHealthChange {
  21: optional i64 startingValue
  22: optional i64 change
  23: optional double startingValueAsDouble
  24: optional double changeAsDouble
  3: optional bool investedContinue
  10: optional list<i32> gems
  15: optional list<i32> gems3
  11: optional list<i8> heroSkillIdxsDeprecated
  14: optional list<i16> heroSkillInstanceIds
  12: optional i8 enemySkillIdx
  13: optional i8 enemyIdx
}

struct TeamBonusHealth {
  3: required bool unmodify
  5: required double add
  10: optional i8 heroSkillIdxDeprecated
  11: optional i16 heroSkillInstanceId
  20: optional i8 enemySkillIdx
}

struct PlayerDeath {
  1: required bool videoAvailable
}

struct PlayerInvestedContinue {
  1: required InvestedContinueMethod method
}

enum InvestedContinueMethod {
  Video = 0
  Currency = 1
  Quit = 2
  Vip = 3
}

struct PlayerDivestedContinue {
  1: required string missionInstanceID
}

struct EnemyState {
  1: required i8 enemyIdx
  12: optional i64 hp
  13: optional i64 maxHp
  14: optional i64 attack
  16: optional double hpAsDouble
  17: optional double maxHpAsDouble
  18: optional double attackAsDouble
  15: optional i64 turnCount
}

struct EnemyAttack {
  1: required i8 enemyIdx
  3: optional double buffMultiplier = 1.0
  10: optional double damage
  20: optional i8 skillIdx
}

struct EnemyHealthChange {
  1: required i8 enemyIdx
  12: optional i64 startingValue
  13: optional i64 change
  14: optional double startingValueAsDouble
  15: optional double changeAsDouble
  21: optional i8 heroSkillIdxDeprecated
  24: optional i16 heroSkillInstanceId
  22: optional i8 enemySkillIdx
  23: optional i8 heroIdx
}

struct EnemyStatSet {
  1: required i8 heroIdx  // the enemy's index
  2: required formulas.EnemyStat stat
  4: optional double directValue
  10: optional i8 heroSkillIdxDeprecated
  11: optional i16 heroSkillInstanceId
  20: optional i8 enemySkillIdx
}

struct EnemyStatModified {
  1: required i8 heroIdx  // the enemy's index
  2: required formulas.EnemyStat stat
  3: required bool unmodify
  4: optional double multiply
  5: optional double add
  6: optional double stacker
  10: optional i8 heroSkillIdxDeprecated
  11: optional i16 heroSkillInstanceId
  20: optional i8 enemySkillIdx
}

struct EnemyDeath {
  1: required i8 enemyIdx
}

struct HeroSkillInitialization {
  1: required i8 heroIdx
  2: optional i8 skillIdxDeprecated
  4: optional i16 skillInstanceId
  3: optional i8 relicIdx
}

struct HeroSkillActivation {
  1: required i8 heroIdx
  2: optional i8 skillIdxDeprecated
  4: optional i16 skillInstanceId
  3: optional i8 relicIdx
}

struct EnemySkillInitialization {
  1: required i8 enemyIdx
  2: required i8 skillIdx
}

struct EnemySkillActivation {
  1: required i8 enemyIdx
  2: required i8 skillIdx
}

struct PlayerSkillCharge {
  1: optional i8 heroSkillIdxDeprecated
  5: optional i16 heroSkillInstanceId
  2: required double startingCharge
  3: required double endingCharge
  4: required bool statusCharge
  10: optional list<i32> gems
  12: optional list<i32> gems3
  11: optional double damage
}

struct PlayerSkillDischarge {
  1: optional i8 heroSkillIdxDeprecated
  2: optional i16 heroSkillInstanceId
}
