using Vantorial.Engine;

namespace QV;

/// <summary>An enemy hero, and whether somebody in the player's team can counter the enemy's skill. Each part but the card can be left out.</summary>
public sealed class TeamHeroCounterView : Component
{
    private static readonly Color KilledColor = new(0.5f, 0.5f, 0.5f);

    [Set] public required SceneObject HeroCardAnchor { get; init; }
    [Set] public Label? CounterTitle { get; init; }

    /// <summary>Names the heroes who counter the enemy.</summary>
    [Set] public TeamHeroCounterSkillText? CounterText { get; init; }

    /// <summary>Visible if nobody does.</summary>
    [Set] public SceneObject? EmptyCounterText { get; init; }

    [Set] public SceneObject? Checkmark { get; init; }
    [Set] public SceneObject? ErrorX { get; init; }
    [Set] public SceneObject? KilledStatus { get; init; }

    public HeroCard? HeroCard { get; private set; }

    /// <summary>Places the card that <see cref="Setup"/> fills. It stays the caller's, who returns it to its pool.</summary>
    public void AddHeroCard(HeroCard card)
    {
        HeroCard = card;
        card.Rect.SetParentAndFill(HeroCardAnchor);
    }

    /// <param name="relics">The relics of the enemy's team.</param>
    /// <param name="teamHeroes">The player's team.</param>
    public void Setup(Profile.Hero hero, List<Profile.Relic> relics, List<Profile.Hero> teamHeroes, bool isKilled)
    {
        HeroCard.Live()?.Setup(hero, this, showScrim: isKilled, showSkin: true);
        var (color, hasCounter) = (isKilled ? KilledColor : Color.White, TeamHeroCounterSkillText.CountersOf(hero, relics, teamHeroes).Count > 0);
        if (CounterTitle.IsAlive()) CounterTitle.Color = color;
        Show(CounterText.Live()?.Object, hasCounter);
        if (hasCounter) CounterText.Live()?.Setup(hero, relics, teamHeroes, color);
        Show(Checkmark, hasCounter);
        Show(EmptyCounterText, !hasCounter);
        Show(ErrorX, !hasCounter);
        Show(KilledStatus, isKilled);

        static void Show(SceneObject? part, bool isShown)
        {
            if (part.IsAlive()) part.Active = isShown;
        }
    }
}
