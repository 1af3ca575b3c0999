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
