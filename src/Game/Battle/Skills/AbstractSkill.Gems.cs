namespace QV;

/// <summary>The gems that it acts on.</summary>
public abstract partial class AbstractSkill
{
    /// <summary>Some were picked or offered in this activation.</summary>
    public bool GemsPicked { get; private set; }

    /// <summary>On which it has acted in this activation.</summary>
    public List<BoardGem> PickedGems { get; } = [];

    /// <summary>Offered, and not taken yet.</summary>
    public List<BoardGem> CandidateGems { get; } = [];

    /// <summary>Take candidates in random order.</summary>
    public bool ShuffleGems { get; set; }

    /// <summary>Gems that count for the present activation.</summary>
    public int LastGemCount { get; protected set; }

    public void SetGemCount(int count) => LastGemCount += count;

    /// <summary>Counts only while it is activated.</summary>
    public void AddGemCount(int count)
    {
        if (Activated) LastGemCount += count;
    }

    public void ResetGemCandidates() => CandidateGems.Clear();

    public void AddGemCandidate(BoardGem gem)
    {
        CandidateGems.Add(gem);
        GemsPicked = true;
    }

    /// <summary>Takes candidates.</summary>
    /// <param name="count">0 for all.</param>
    public List<BoardGem> GetGemCandidates(int count)
    {
        if (ShuffleGems) CandidateGems.Shuffle(Formulas.Random);
        var taken = CandidateGems.GetRange(0, count == 0 ? CandidateGems.Count : Math.Min(count, CandidateGems.Count));
        CandidateGems.RemoveRange(0, taken.Count);
        return taken;
    }

    public void AddPickedGem(BoardGem gem)
    {
        if (!PickedGems.Contains(gem)) PickedGems.Add(gem);
        GemsPicked = true;
    }

    public void AddPickedGems(IEnumerable<BoardGem> gems)
    {
        foreach (var gem in gems) AddPickedGem(gem);
    }

    /// <summary>Of the whole tree that it belongs to, level by level.</summary>
    public List<BoardGem> GetRootPickedGems()
    {
        var root = GetRoot();
        root.CleanUpGems();
        var gems = new List<BoardGem>();
        var left = new Queue<AbstractSkill>([root]);
        while (left.TryDequeue(out var skill))
        {
            gems.AddRange(skill.PickedGems);
            left.Enqueue(skill.Children);
        }
        return gems;
    }

    /// <summary>Forgets gems that are gone or have no status any more.</summary>
    public void CleanUpGems()
    {
        PickedGems.RemoveAll(gem => gem.Destroyed || gem.Status is null);
        foreach (var child in Children) child.CleanUpGems();
    }

    /// <summary>It stays activated as long as a gem has a status from it or its children.</summary>
    public bool PersistForGems() => PickedGems.Exists(gem => gem.Status?.OwnerSkill == this) || Children.Exists(child => child.PersistForGems());
}
