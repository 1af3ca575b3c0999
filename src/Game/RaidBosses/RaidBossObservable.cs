using QV.Profile;
using QV.Protocol.RB;

namespace QV;

/// <summary>
/// A raid boss that several screens and the battle show. Each screen forwards its changes to the one that opened it, so that all of them
/// and the profile show the newest state.
/// </summary>
public sealed class RaidBossObservable
{
    private readonly Action<RaidBoss, List<RBParticipant>?, string?, List<SocialBasicInfo>?>? _changeParent;
    private readonly Action<string?>? _refreshParent;
    private readonly string _name = $"{Guid.NewGuid()}";

    /// <summary>The boss as it was last reported.</summary>
    public RaidBoss RaidBoss { get; private set; }

    /// <summary>Everybody who was called or has fought, best first.</summary>
    public List<RBParticipant> Participants { get; private set; }

    /// <summary>The players who were called with the last change. The details screen reports them once.</summary>
    public List<SocialBasicInfo> PlayersToRally { get; private set; }

    /// <summary>Whether the boss must be fetched again before it is shown.</summary>
    public bool NeedsRefresh { get; private set; }

    /// <summary>Raised after a change, first for the screens below. The last argument lists the players who were called with it.</summary>
    public event Action<RaidBossObservable, List<SocialBasicInfo>>? Changed;

    public RaidBossObservable(RaidBoss raidBoss, IEnumerable<RBParticipant>? participants = null, IEnumerable<SocialBasicInfo>? playersToRally = null)
    {
        LinkWithSeries(raidBoss);
        (RaidBoss, Participants, PlayersToRally) = (raidBoss, [.. participants ?? []], [.. playersToRally ?? []]);
    }

    private RaidBossObservable(RaidBossObservable parent) : this(parent.RaidBoss, parent.Participants, parent.PlayersToRally) =>
        (_changeParent, _refreshParent) = (parent.RaidBossDidChange, parent.RaidBossNeedsRefresh);

    /// <summary>Creates an observable for a screen that is opened from another one.</summary>
    public static RaidBossObservable ForwardObservable(RaidBossObservable parent) => new(parent);

    /// <summary>Returns the newest version of the boss. For a series of bosses, it is the first one that is alive.</summary>
    public RaidBoss Latest => RaidBoss.Latest;

    /// <summary>Applies a change, and reports it unless it contains nothing. Arguments that are null keep their values.</summary>
    /// <param name="sourceId">The source of the change; null for the server.</param>
    public void RaidBossDidChange(RaidBoss? raidBoss, List<RBParticipant>? participants, string? sourceId, List<SocialBasicInfo>? playersToRally)
    {
        NeedsRefresh = false;
        var isNew = raidBoss is not null && raidBoss != RaidBoss;
        if (isNew) Take(raidBoss!);
        if (raidBoss is not null) CopyToProfile(raidBoss);
        if (participants is not null) Participants = [.. participants.Select(static (participant, index) => participant.Setup(ConfigManager.Data, index))];
        if (playersToRally is not null) PlayersToRally = [.. playersToRally];
        if (!isNew && participants is null && playersToRally is null) return;
        _changeParent?.Invoke(RaidBoss, Participants, _name, playersToRally ?? []);
        Changed?.Invoke(this, playersToRally ?? []);
    }

    /// <summary>Replaces the record after an update of the profile. Nobody is notified, so the boss must be unchanged, or not yet shown.</summary>
    public void Adopt(RaidBoss raidBoss) => RaidBoss = raidBoss;

    /// <summary>Marks the boss here and on all screens below as out of date.</summary>
    public void RaidBossNeedsRefresh(string? sourceId)
    {
        if (NeedsRefresh) return;
        NeedsRefresh = true;
        _refreshParent?.Invoke(_name);
    }

    private void Take(RaidBoss raidBoss)
    {
        raidBoss.Setup(ConfigManager.Data, ServerTimeManager.Instance.GetUTC());
        LinkWithSeries(raidBoss);
        RaidBoss = raidBoss;
    }

    /// <summary>Links the boss with its series in the profile. An escaped series is no longer there, but screens that show it keep it.</summary>
    private static void LinkWithSeries(RaidBoss raidBoss)
    {
        if (ProfileManager.Player is not { } player) return;
        if (raidBoss.MultiBossParent is null || player.MultiBosses?.Exists(series => series.RaidBosses.Contains(raidBoss.Id)) == true)
            player.SetupMultiBossParent(raidBoss);
    }

    /// <summary>Updates what screens read from the profile.</summary>
    private static void CopyToProfile(RaidBoss raidBoss)
    {
        var own = ProfileManager.Player?.RaidBosses?.Find(boss => boss.Id == raidBoss.Id);
        if (own is null || own.CurrentHealthAsDouble == raidBoss.CurrentHealthAsDouble) return;
        own.CurrentHealthAsDouble = raidBoss.CurrentHealthAsDouble;
        own.BestDamageAsDoubleByMe = raidBoss.BestDamageAsDoubleByMe;
        own.BestTotalDamageAsDoublePerBattleByPlayer = raidBoss.BestTotalDamageAsDoublePerBattleByPlayer;
        own.CurrentTotalDamageAsDoublePerBattleByPlayer = raidBoss.CurrentTotalDamageAsDoublePerBattleByPlayer;
        own.FirstStrikeGamer = raidBoss.FirstStrikeGamer;
        own.LastStrikeGamer = raidBoss.LastStrikeGamer;
        own.MostDamageGamer = raidBoss.MostDamageGamer;
        own.TotalAttacks = raidBoss.TotalAttacks;
        own.TotalBattles = raidBoss.TotalBattles;
    }
}
