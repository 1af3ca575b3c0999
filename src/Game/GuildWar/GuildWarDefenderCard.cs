using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A place for a hero who defends a player in guild wars.</summary>
public sealed class GuildWarDefenderCard : Component
{
    private HeroCard? _card;

    /// <summary>The parent of the hero's card.</summary>
    [Set] public required SceneObject Taken { get; init; }

    /// <summary>Marks a free place that can be filled.</summary>
    [Set] public required SceneObject Plus { get; init; }

    /// <summary>Marks a defeated hero.</summary>
    [Set] public required SceneObject Cross { get; init; }

    [Set] public required Label Power { get; init; }
    [Set] public required DarkenButton Button { get; init; }

    /// <param name="hero">Null for a free place.</param>
    /// <param name="pressed">Null if a press does nothing.</param>
    public void Setup(Hero? hero, List<Relic> relics, bool isKilled, Action? pressed, bool showPlus = false)
    {
        Recycle();
        Cross.Active = isKilled && hero is not null;
        Plus.Active = hero is null && showPlus;
        Power.Text = hero is null ? "" : Util.Format("{0:+}", hero.DefensivePower(relics));
        Button.Setup(pressed is null ? null : _ => pressed(), analyticsDetails: $"defender_{hero?.AnalyticsHeroButtonDetails ?? "nohero"}");
        Button.Enabled = pressed is not null;
        if (hero is null) return;
        _card = ChromeManager.Instance.Cards.MediumCardForHero(hero, showScrim: isKilled);
        _card.Button.Enabled = false;
        _card.Rect.SetParentAndFill(Taken);
    }

    /// <summary>Returns the card to its pool.</summary>
    public void Recycle()
    {
        if (_card.IsAlive()) _card.Destroy();
        _card = null;
    }

    protected override void OnDestroyed() => Recycle();
}
