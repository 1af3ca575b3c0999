using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The small face of a defender, crossed out when defeated.</summary>
public sealed class GuildWarHeroFace : Component
{
    private const float KilledOpacity = 0.35f;

    private bool _isStanding;

    [Set] public required HeroPortrait Portrait { get; init; }
    [Set] public required Group Look { get; init; }
    [Set] public required SceneObject Cross { get; init; }
    [Set] public required Label Power { get; init; }

    /// <param name="hero">Null leaves the place empty.</param>
    public void Setup(Hero? hero, List<Relic> relics, bool isKilled)
    {
        Object.Active = hero is not null;
        if (hero is null) return;
        Portrait.Show(hero.HeroAsset);
        Look.Opacity = isKilled ? KilledOpacity : 1;
        Cross.Active = isKilled;
        // The hero has fallen while the player was looking.
        if (isKilled && _isStanding) Cross.PopUp();
        _isStanding = !isKilled;
        Power.Text = Util.Format("{0:+}", hero.DefensivePower(relics));
    }
}
