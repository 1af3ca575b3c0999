using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// An animation in which cards turn into others. It starts exactly at the positions of the cards on the screen below.
/// </summary>
public sealed class CardCelebrationModalModel : SceneModel
{
    /// <summary>Contains the animation. The modal releases it.</summary>
    public required AssetLoader RevealFxAssetLoader { get; init; }

    public required ObjectTemplate Animation { get; init; }
    public IReadOnlyList<string> TemplateIds { get; init; } = [];
    public required CardPlace InputPlace { get; init; }
    public required CardPlace OutputPlace { get; init; }

    /// <summary>See <see cref="GenericCardId"/>.</summary>
    public List<string> InputCards { get; } = [];

    /// <inheritdoc cref="InputCards"/>
    public List<string> OutputCards { get; } = [];

    /// <summary>What the hero wears, before and after.</summary>
    public string? SkinId { get; init; }

    /// <summary>The places of the animation's waypoints, in order. Waypoints without one stay where the animation has them.</summary>
    public List<CardPlace> CardPositionSizes { get; } = [];

    /// <summary>If false, the screen below starts the animation.</summary>
    public bool AutoAnimateOnAppear { get; set; }

    public override Scene Scene => Scene.CardCelebration;
    public override bool IsModal => true;

    /// <param name="isLarge">Whether the card shows name and power, in animations without hero cards of their own.</param>
    public static string CardOf(Profile.Hero hero, bool isLarge = true) =>
        CardUtil.KeyForLoot(LootItemType.Hero, hero.ConfigHeroId, hero.Level + 1, hero.AwakeningLevel, useLargeHeroCard: isLarge);
}
