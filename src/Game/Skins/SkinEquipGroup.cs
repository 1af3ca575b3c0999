namespace QV;

/// <summary>A hero whose skin is being changed.</summary>
/// <param name="OriginalHero">The hero before the change.</param>
public sealed record SkinEquipGroup(Profile.Hero OriginalHero, string OriginalSkinId, string NewSkinId);
