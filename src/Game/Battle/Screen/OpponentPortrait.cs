using Vantorial.Engine;

namespace QV;

/// <summary>A hero of another player, crossed out if defeated.</summary>
public sealed class OpponentPortrait : Component
{
    private const float KilledOpacity = 0.45f;
    private static readonly Color FormerCross = new(0.55f, 0.5f, 0.5f);

    [Set] public required HeroPortrait Portrait { get; init; }
    [Set] public required Group Look { get; init; }
    [Set] public required Image Cross { get; init; }

    /// <param name="hero">Null for an empty slot.</param>
    /// <param name="wasKilled">Whether the hero was defeated before this battle. Then the cross is paler.</param>
    public void Setup(Profile.Hero? hero, bool isKilled, bool wasKilled)
    {
        Object.Active = hero is not null;
        if (hero is null) return;
        Portrait.Show(hero.HeroAsset);
        Look.Opacity = isKilled ? KilledOpacity : 1;
        Cross.Object.Active = isKilled;
        Cross.Color = wasKilled ? FormerCross : Color.White;
    }
}
