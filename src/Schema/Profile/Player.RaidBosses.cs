namespace QV.Profile;

public partial class Player
{
    public void SetupRaidBosses()
    {
        RaidBosses ??= [];
        MultiBosses ??= [];
        MultiBossBlockedItems ??= [];
        var now = Context.Now;
        foreach (var boss in RaidBosses) boss.Setup(Data, now);
        if (MultiBosses.Count == 0) return;

        var bosses = new Dictionary<string, RaidBoss>();
        foreach (var boss in RaidBosses) bosses[boss.Id] = boss;
        foreach (var group in MultiBosses)
        {
            group.SetupChildren(bosses);
            group.SetupBlockList(MultiBossBlockedItems.GetValueOrDefault(group.Id, MultiBoss.EmptyBlockList));
        }
    }

    /// <summary>Links a boss with its series. Creates the series if the profile doesn't contain it.</summary>
    public void SetupMultiBossParent(RaidBoss raidBoss)
    {
        if (!raidBoss.IsMultiBossMember) return;
        var group = MultiBosses!.Find(group => group.RaidBosses.Contains(raidBoss.Id));
        if (group is null)
        {
            Context.Error($"MultiBoss containing Raidboss[{raidBoss.Id}] was not present in the profile. Creating Proxy...");
            MultiBosses.Add(group = MultiBoss.CreateProxy(raidBoss));
        }
        group.SwapChild(raidBoss);
        raidBoss.SetupMultiBossParent(group);
    }

    /// <summary>Returns the bosses that can be fought or have unclaimed rewards. The result depends on the time.</summary>
    public List<RaidBoss> GetAvailableRaidBosses() =>
        [.. (RaidBosses ?? []).Where(boss => boss.GetState() is not (RaidBoss.State.Escaped or RaidBoss.State.Killed or RaidBoss.State.Full))];

    public List<RaidBoss> RaidBossesForActivity(string? raidBossActivityId) => raidBossActivityId is null
        ? []
        : [.. (RaidBosses ?? []).Where(boss => boss.RaidBossActivity?.RaidBossActivityId == raidBossActivityId)];

    /// <summary>Returns when a friend can be called to a raid boss again. The time can be in the past; null if the friend was never called.</summary>
    public DateTime? GetRaidBossCooldownTargetTime(string gamerId, Config.RaidBossActivity? activity) =>
        FriendLastRBShareTimes?.GetValueOrDefault(gamerId)?.ToDateTime()
            .AddMinutes(GetModifiedRaidBossCooldownMinutes(activity?.FriendShareCooldownMinutes ?? 0));
}
