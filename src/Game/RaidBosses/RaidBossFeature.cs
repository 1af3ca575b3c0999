namespace QV;

public sealed class RaidBossFeature : Feature
{
    public override void SignedIn() => PollingManager.Instance.Add(new RaidBossPoll());
}
