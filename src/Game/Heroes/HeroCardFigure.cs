using Vantorial.Engine;

namespace QV;

/// <summary>Shows the hero of a card as an animated figure.</summary>
public sealed class HeroCardFigure : HeroCardElement
{
    [Set] public required AnimatedHero Stage { get; init; }

    /// <summary>Multiplies the colours of the figure, such as for a hero in the dark.</summary>
    [Set] public Color Tint { get; init; } = Color.White;

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor)
    {
        Stage.Object.Active = hero is not null;
        if (hero is null) return;
        Stage.Setup(hero, hasAmbientFx: false);
        Stage.Figure.Color = Tint * scrimColor;
    }

    /// <summary>For animations.</summary>
    public void Cheer() => Stage.Figure.PlayOnce("Cheer");

    /// <inheritdoc cref="Cheer"/>
    public void Cast() => Stage.Figure.PlayOnce("Cast");

    public override void Reset() => Stage.Reset();
}
