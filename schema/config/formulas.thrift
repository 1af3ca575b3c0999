namespace csharp QV.Config

struct Expression {
  1: required list<ExprTerm> terms
  2: optional i32 hash
}

struct ExprTerm {
  1: required ExprOp stat
  2: optional double constant
  3: optional string literal
  4: optional double eValue
}

struct ExprVar {
  1: required string exprVarId
  2: optional Expression defaultValueExpression
  3: required ExprVarType contextOwner
  12: optional string defaultValue
}

// Values below 0 are operators and functions, 100 is the id of a variable, all others are statistics of the current
// battle.
enum ExprOp {
  Constant = 0
  Add = -1
  iSub = -2
  Mul = -3
  iDiv = -4
  Open = -5
  Close = -6
  iExp = -7
  Floor = -8
  Round = -9
  Ceil = -10
  Rand = -11
  Sub = -12
  Div = -13
  Exp = -14
  Var = -15
  Default = -16
  Literal = 100
  HP = 1
  RCV = 2
  ATK = 3
  bHP = 4
  bRCV = 5
  bATK = 6
  LVL = 10
  AWK = 11
  COST = 12
  DEF = 20
  ORD = 21
  tRHP = 22
  tMHP = 23
  pRHP = 24
  pMHP = 25
  hCOUNT = 26
  GEMS = 30
  AGE = 31
  LIFE = 32
  bLIFE = 33
  DAM = 34
  HEAL = 35
  COMBO = 36
  POW = 40
  tRCV = 41
  tATK = 42
  pRCV = 43
  wCOUNT = 44
  WAVE = 45
}

enum ExprVarType {
  Temp = -1
  Runtime = 0
  Battle = 1
  Hero = 2
  Enemy = 4
  SubSkill = 16
  Skill = 24
}

enum HeroStat {
  NULL = -1
  ATK = 0
  RCV = 1
  HP = 2
  RES = 3
  CPG = 16
  CPD = 17
  CPS = 18
}

enum EnemyStat {
  NULL = -1
  ATK = 0
  DEF = 1
  RES = 2
}
