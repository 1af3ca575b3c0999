using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>
/// The health of a raid boss. Lost health stays visible for a moment, and then drains. For bosses in high-score mode, the bar shows the
/// progress to the next goal instead.
/// </summary>
public sealed class RaidBossInstanceHealthBar : TemplateAssetElement<RaidBoss>
{
    private const float UpdateDelay = 0.25f, FullSlideDuration = 1;

    private string? _shownId;
    private float _shown;

    [Set] public required HudBar Health { get; init; }

    /// <summary>The lost health, behind the bar.</summary>
    [Set] public required HudBar Bleed { get; init; }

    public override void Setup(RaidBoss? model, AssetLoader? loader, ITemplateSource view)
    {
        var part = model is null ? 0 : model.ConfigRaidBoss is { IsHighScoreMode: true }
            ? RaidBossScore.Of(model, model.BestDamageAsDoubleByMe).Progress : (float)Math.Clamp(model.CurrentHealthAsDouble / model.MaxHealth, 0, 1);
        var drains = _shownId == model?.Id && part < _shown;
        this.CancelTweens();
        Health.Show(part);
        if (drains) this.Count(_shown, part, (_shown - part) * FullSlideDuration, Bleed.Show, delay: UpdateDelay);
        else Bleed.Show(part);
        (_shownId, _shown) = (model?.Id, part);
    }

    public override void ResetForPool()
    {
        this.CancelTweens();
        _shownId = null;
    }
}
