using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Counts down to the escape of a raid boss, in the timer beside it.</summary>
public sealed class RaidBossInstanceTimer : TemplateAssetElement<RaidBoss>
{
    public override void Setup(RaidBoss? model, AssetLoader? loader, ITemplateSource view)
    {
        var timer = Object.Need<CountdownTimerDisplay>();
        if (model is null) timer.Reset();
        else timer.SetupWithTargetDateTime(model.EscapeTime.ToDateTime());
    }
}
