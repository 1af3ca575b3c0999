using Vantorial.Engine;

namespace QV;

/// <summary>A status in the details of an enemy.</summary>
public sealed class EnemyStatusRow : Component
{
    [Set] public required Image Icon { get; init; }
    [Set] public required Label StatusName { get; init; }

    /// <summary>The remaining turns. Empty for permanent ones.</summary>
    [Set] public required Label Turns { get; init; }

    public void Setup(SkillStatusIcon status)
    {
        Icon.Picture = status.Object.GetBelow<Image>()?.ShownPicture;
        StatusName.Text = status.Skill?.Display ?? "";
        Turns.Text = status.TurnsLabel is { Visible: true, Text: var turns } ? turns : "";
    }
}
