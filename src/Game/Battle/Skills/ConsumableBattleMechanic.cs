using QV.Config;

namespace QV;

/// <summary>An effect that an activated skill has queued for the controller.</summary>
public sealed record ConsumableBattleMechanic(SkillEffect Effect, AbstractSkill Source);
