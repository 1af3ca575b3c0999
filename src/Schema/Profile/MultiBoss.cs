namespace QV.Profile;

/// <summary>A series of raid bosses.</summary>
public partial class MultiBoss
{
    /// <summary>The list for series in which nothing has been used yet.</summary>
    public static readonly MultiBossBlockedItems EmptyBlockList = new([], []);

    private readonly List<RaidBoss> _children = [];

    /// <summary>The heroes and relics that can't be used again in this series.</summary>
    public MultiBossBlockedItems MultiBossBlockedItems { get; private set; } = EmptyBlockList;

    public IReadOnlyList<RaidBoss> Children => _children;

    public IEnumerable<RaidBoss> Alive => _children.Where(static boss => boss.IsAlive);
    public IEnumerable<RaidBoss> Killed => _children.Where(static boss => !boss.IsAlive);
    public IEnumerable<RaidBoss> Dismissable => _children.Where(static boss => boss.IsDismissable);
    public IEnumerable<RaidBoss> Claimable => _children.Where(static boss => boss.IsClaimable);

    /// <summary>The bosses that can still be fought, or have unclaimed rewards.</summary>
    public IEnumerable<RaidBoss> Remaining => _children.Where(static boss => boss.IsClaimable || boss.IsAlive);

    public IEnumerable<Config.RaidBoss> ConfigBosses => _children.Select(static boss => boss.ConfigRaidBoss).OfType<Config.RaidBoss>();

    /// <summary>The boss that represents the series: one with rewards, or else the next one to fight. Null for an empty series.</summary>
    public RaidBoss? Current => Killed.FirstOrDefault(static boss => boss.IsClaimable) ?? Alive.FirstOrDefault() ?? _children.LastOrDefault();

    public bool AttackedByMe => _children.Exists(static boss => boss.AttackedByMe);

    public List<string> MultibossUsedHeroes => [.. MultiBossBlockedItems.HeroIds];
    public List<string> MultibossUsedRelics => [.. MultiBossBlockedItems.RelicIds];

    /// <summary>Creates a series for a boss whose series is missing in the profile.</summary>
    public static MultiBoss CreateProxy(RaidBoss child)
    {
        var proxy = new MultiBoss($"MultiBossProxy:{Guid.NewGuid()}", [child.Id]);
        proxy._children.Add(child);
        return proxy;
    }

    /// <summary>Links the bosses of the series. Skips those that are missing in the profile.</summary>
    public void SetupChildren(IReadOnlyDictionary<string, RaidBoss> raidBossesById)
    {
        _children.Clear();
        foreach (var id in RaidBosses)
            if (raidBossesById.TryGetValue(id, out var boss)) _children.Add(boss.SetupMultiBossParent(this));
    }

    public void SetupBlockList(MultiBossBlockedItems blockList) => MultiBossBlockedItems = blockList;

    /// <summary>Replaces a boss with a newer version.</summary>
    public void SwapChild(RaidBoss raidBoss)
    {
        var index = _children.FindIndex(child => child.Id == raidBoss.Id);
        if (index >= 0) _children[index] = raidBoss;
    }
}
