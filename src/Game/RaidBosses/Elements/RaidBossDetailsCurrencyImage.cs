namespace QV;

/// <summary>Shows the currency that attacks cost in the image beside it.</summary>
public sealed class RaidBossDetailsCurrencyImage : RaidBossDetailsElement
{
    public override void Setup(RaidBossObservable observable)
    {
        if (observable.RaidBoss.ConfigRaidBoss!.DerivedAttackCurrency?.Asset is { } picture) Object.Need<AsyncImage>().Setup(picture);
    }
}
