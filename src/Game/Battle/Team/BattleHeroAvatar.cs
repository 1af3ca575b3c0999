using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A small portrait of a hero, whose parts are found by name: "#level", "#affinityIcon" and so on.</summary>
public sealed class BattleHeroAvatar : Component, IStaticLocalizer
{
    private static readonly LocalizedString BATTLE_HERO_AVATAR_LEVEL_FORMAT = LocalizedString.Create("BATTLE_HERO_AVATAR_LEVEL_FORMAT", "LEVEL {0:N0}");
    private const float BackgroundOpacity = 0.3f;

    [Set] public Picture? AffinitySprite { get; set; }

    /// <summary>Whether the portrait is loaded.</summary>
    public bool Loaded { get; set; }

    public void Configure(Profile.Hero? hero) => DataBinding.ConfigureGraph(Object, hero, DataBinding.MapTextLabel, this);

    [BindData("affinityIcon")]
    public void BindAffinityIcon(SceneObject at, object? value)
    {
        var image = at.Get<Image>();
        at.Active = image is not null && AffinitySprite is not null;
        if (image is not null) (image.Picture, image.Color) = (AffinitySprite, Color.White);
    }

    [BindData("affinityColor")]
    public void BindAffinityColor(SceneObject at, object? value)
    {
        if (value is not Profile.Hero hero) return;
        var color = hero.ConfigHero.AffinityId.GetBaseColor();
        if (at.Get<Image>() is { } image) image.Color = color;
        if (at.Get<ParticleSystem>() is { } particles) particles.StartColor = color.WithAlpha(particles.StartColor.A);
    }

    [BindData("affinityBackground")]
    public void BindAffinityBackground(SceneObject at, object? value)
    {
        if (value is not Profile.Hero hero || at.Get<Image>() is not { } image) return;
        image.Color = hero.ConfigHero.AffinityId.GetBaseColor().WithAlpha(BackgroundOpacity);
    }

    [BindData("level")]
    public void BindLevel(SceneObject at, object? value)
    {
        if (value is not Profile.Hero hero) return;
        // The level's own text is a number, or a word for the highest one.
        var level = int.TryParse(hero.LevelDisplay, out var number) ? (object)number : hero.LevelDisplay;
        foreach (var label in at.Components.OfType<Label>()) label.Text = BATTLE_HERO_AVATAR_LEVEL_FORMAT.Format(level);
    }
}
