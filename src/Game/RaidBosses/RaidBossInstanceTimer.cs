using QV.Config;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Counts down to the escape of a raid boss, in the timer beside it.</summary>
public sealed class RaidBossInstanceTimer : TemplateAssetElement<RaidBoss>, IStaticLocalizer
{
    private static readonly LocalizedString RAID_BOSS_ESCAPES_FORMAT = LocalizedString.Create("RAID_BOSS_ESCAPES_FORMAT", "Escapes in {0}");

    /// <summary>Whether to write a sentence, and not only the time.</summary>
    [Set] public bool IsSentence { get; init; }

    public override void Setup(RaidBoss? model, AssetLoader? loader, ITemplateSource view)
    {
        var timer = Object.Need<CountdownTimerDisplay>();
        if (IsSentence) timer.FormatString = $"{RAID_BOSS_ESCAPES_FORMAT}";
        if (model is null) timer.Reset();
        else timer.SetupWithTargetDateTime(model.EscapeTime.ToDateTime());
    }
}
