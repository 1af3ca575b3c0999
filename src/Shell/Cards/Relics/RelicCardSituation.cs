using Vantorial.Engine;

namespace QV;

/// <summary>Shows the icon of the battles in which a relic has its effect.</summary>
public sealed class RelicCardSituation : RelicCardElement
{
    /// <summary>Whether to show nothing for relics that work everywhere.</summary>
    [Set] public bool OnlyIfLimited { get; init; }

    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor)
    {
        var situation = relic?.ConfigRelic.GearSituation;
        Object.Active = !OnlyIfLimited || situation is { SituationIds.Count: > 0 };
        ShowAsset(situation?.IconAsset, scrimColor);
    }

    public override void Reset() => ResetAsset();
}
