namespace QV.Profile;

/// <summary>Raid bosses who are fought one after another.</summary>
public partial class MultiBoss
{
    /// <summary>Of all groups against which nothing has been used yet.</summary>
    public static readonly MultiBossBlockedItems EmptyBlockList = new([], []);

    private readonly List<RaidBoss> _children = [];

    /// <summary>Heroes and relics that can't be used against it again.</summary>
    public MultiBossBlockedItems MultiBossBlockedItems { get; private set; } = EmptyBlockList;

    public IReadOnlyList<RaidBoss> Children => _children;

    /// <summary>Stands in for a group that the profile doesn't have.</summary>
    public static MultiBoss CreateProxy(RaidBoss child)
    {
        var proxy = new MultiBoss($"MultiBossProxy:{Guid.NewGuid()}", [child.Id]);
        proxy._children.Add(child);
        return proxy;
    }

    /// <summary>Bosses that are not in the profile are left out.</summary>
    public void SetupChildren(IReadOnlyDictionary<string, RaidBoss> raidBossesById)
    {
        _children.Clear();
        foreach (var id in RaidBosses)
            if (raidBossesById.TryGetValue(id, out var boss)) _children.Add(boss.SetupMultiBossParent(this));
    }

    public void SetupBlockList(MultiBossBlockedItems blockList) => MultiBossBlockedItems = blockList;

    /// <summary>Puts a fresher copy of a boss in the place of the old one.</summary>
    public void SwapChild(RaidBoss raidBoss)
    {
        var index = _children.FindIndex(child => child.Id == raidBoss.Id);
        if (index >= 0) _children[index] = raidBoss;
    }
}
