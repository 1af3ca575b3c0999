using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The card of a relic or a scroll whose skill fires, with the skill's name.</summary>
public sealed class GearSkillCard : PoolableObject
{
    [Set] public required AsyncImage Icon { get; init; }

    /// <summary>The text, in the colour of the affinity.</summary>
    [Set] public required Label Text { get; init; }

    public Group Group => Object.GetOrAdd<Group>();

    public void Setup(string? iconAssetId, string text, AffinityID affinity)
    {
        Icon.Setup(iconAssetId is null ? null : ConfigManager.Data.Assets.GetValueOrDefault(iconAssetId));
        Text.Text = text;
        Text.Color = affinity.GetTextColor();
    }

    public override void ResetForPool() => Icon.Reset();
}
