using Vantorial.Engine;

namespace QV;

/// <summary>
/// Moves the counter of the remaining turns below the display of a boss while there is one. Hides it while the mission or a wave is
/// announced, which needs its place.
/// </summary>
public sealed class TurnCounterPlace : Component, ILateUpdate
{
    private Group _group = null!;

    [Set] public required BattleHUDView Hud { get; init; }

    /// <summary>The distance in units by which a boss moves the counter down.</summary>
    [Set] public float BossHeight { get; init; }

    public void LateUpdate()
    {
        Object.Rect.AnchoredPosition = new(0, Hud.BossHud.Children.Count > 0 ? -BossHeight : 0);
        var wave = Hud.WaveTitleText.Object.Active ? Hud.WaveTitleText.Color.A : 0;
        _group.Opacity = 1 - MathF.Max(wave, Hud.Names.Live()?.Opacity ?? 0);
    }

    protected override void OnCreated() => _group = Object.Need<Group>();
}
