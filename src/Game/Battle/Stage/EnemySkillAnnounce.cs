using Vantorial.Engine;

namespace QV;

/// <summary>The announcement of a skill, which the last call of its clip removes. Its ribbon is as wide as the text needs.</summary>
public sealed class EnemySkillAnnounce : Component
{
    /// <summary>Units for both ends of the ribbon, and its minimum width.</summary>
    private const float Ends = 42, LeastWidth = 78;

    [Set] public required Label Text { get; init; }
    [Set] public required LayoutRect Ribbon { get; init; }

    /// <summary>The maximum width of the ribbon. Longer texts are scaled down.</summary>
    [Set] public float MostWidth { get; set; } = 150;

    public void SetText(string text)
    {
        Text.Text = text;
        Ribbon.SetSize(Axis.Horizontal, Math.Clamp(Text.GetPreferredSize().X + Ends, LeastWidth, MostWidth));
    }

    public void FinishEnemySkillAnnounce() => Object.Destroy();
}
