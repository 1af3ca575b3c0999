namespace QV;

public sealed class GuildWarFeature : Feature
{
    public override void SignedIn() => PollingManager.Instance.Add(new GuildWarMatchPoll());
}
