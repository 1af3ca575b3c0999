using QV.Config;

namespace QV;

/// <summary>An effect that an activated skill has handed to the controller, to be resolved.</summary>
public sealed record ConsumableBattleMechanic(SkillEffect Effect, AbstractSkill Source);
