namespace QV;

/// <summary>A hero who changes his clothes.</summary>
/// <param name="OriginalHero">As he was.</param>
public sealed record SkinEquipGroup(Profile.Hero OriginalHero, string OriginalSkinId, string NewSkinId);
