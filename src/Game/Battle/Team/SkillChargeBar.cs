using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the charge of a hero's skill, in the colour of its affinity.</summary>
public sealed class SkillChargeBar : Component, IUpdate
{
    private Image? _barFillImage;
    private float _percentDisplayed, _percent;

    [Set] public required List<BarFillImage> BarFillImages { get; init; }

    /// <summary>The speed of the fill in bars per second.</summary>
    [Set] public float PercentChangePerSecond { get; init; } = 2;

    public BattleHeroSkill? MeteredSkill { get; private set; }

    /// <summary>Sets up the bar. Hides it if the hero has no such skill.</summary>
    public void Setup(BattleTeamHeroView heroView)
    {
        MeteredSkill = heroView.MeteredSkill;
        if (MeteredSkill is null)
        {
            Object.Active = false;
            return;
        }
        foreach (var (affinity, image) in BarFillImages.Select(static fill => (fill.Affinity, fill.Image)))
        {
            image.Object.Active = affinity == heroView.Affinity;
            if (image.Object.Active) _barFillImage = image;
        }
        (_percentDisplayed, _percent) = (-1, MeteredSkill.ChargePercent);
    }

    public void UpdateProgress() => _percent = MeteredSkill?.ChargePercent ?? 0;

    public void Update()
    {
        UpdateProgress();
        if (!_barFillImage.IsAlive() || _percentDisplayed == _percent) return;
        var step = Clock.Delta * PercentChangePerSecond;
        _percentDisplayed = _percentDisplayed < _percent
            ? Math.Clamp(_percentDisplayed + step, 0, _percent)
            : Math.Clamp(_percentDisplayed - step, _percent, 1);
        _barFillImage.FillAmount = _percentDisplayed;
    }

    [Owned]
    public sealed class BarFillImage
    {
        [Set] public required AffinityID Affinity { get; init; }
        [Set] public required Image Image { get; init; }
    }
}
