using Vantorial.Engine;

namespace QV;

/// <summary>The announcement of an enemy's skill, which the last call of its clip removes.</summary>
public sealed class EnemySkillAnnounce : Component
{
    [Set] public required Label Text { get; init; }

    public void SetText(string text) => Text.Text = text;

    public void FinishEnemySkillAnnounce() => Object.Destroy();
}
