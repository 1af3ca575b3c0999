using QV.Profile;
using QV.Protocol.RB;

namespace QV;

/// <summary>A raid boss that several screens show. Each of them publishes its updates here.</summary>
public sealed class RaidBossObservable(RaidBoss raidBoss)
{
    public RaidBoss RaidBoss { get; private set; } = raidBoss;
    public List<RBParticipant> Participants { get; private set; } = [];

    /// <summary>The friends who were called with the last update.</summary>
    public List<SocialBasicInfo> PlayersToRally { get; set; } = [];

    /// <summary>Raised with the invited friends, if any.</summary>
    public event Action<RaidBossObservable, List<SocialBasicInfo>?>? Changed;

    /// <param name="participants">Null to keep those that are known.</param>
    /// <param name="sourceId">The source of the update; null for the server.</param>
    public void RaidBossDidChange(RaidBoss raidBoss, List<RBParticipant>? participants, string? sourceId, List<SocialBasicInfo>? playersToRally)
    {
        raidBoss.Setup(ConfigManager.Data, ServerTimeManager.Instance.GetUTC());
        (RaidBoss, Participants, PlayersToRally) = (raidBoss, participants ?? Participants, playersToRally ?? []);
        Changed?.Invoke(this, playersToRally);
    }

    /// <summary>Raised when the boss's data is out of date.</summary>
    public event Action? RefreshNeeded;

    public void RaidBossNeedsRefresh(string? sourceId) => RefreshNeeded?.Invoke();

    /// <summary>Creates an observable for a screen that is opened from another one. Its updates reach all screens below too.</summary>
    public static RaidBossObservable ForwardObservable(RaidBossObservable src)
    {
        var child = new RaidBossObservable(src.RaidBoss) { Participants = src.Participants };
        child.Changed += (changed, rallied) => src.RaidBossDidChange(changed.RaidBoss, changed.Participants, null, rallied);
        child.RefreshNeeded += () => src.RaidBossNeedsRefresh(null);
        return child;
    }
}
