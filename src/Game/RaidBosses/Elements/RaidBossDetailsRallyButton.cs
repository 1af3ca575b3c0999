namespace QV;

/// <summary>Lets the button beside it call friends, while the boss can be shared.</summary>
public sealed class RaidBossDetailsRallyButton : RaidBossDetailsElement
{
    public override void Setup(RaidBossObservable observable) => Object.Need<DarkenButton>().Disabled = !observable.RaidBoss.IsShareable;
}
