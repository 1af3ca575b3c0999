namespace QV;

/// <summary>The target gems of a skill.</summary>
public abstract partial class AbstractSkill
{
    /// <summary>Whether gems were picked or added as candidates in this activation.</summary>
    public bool GemsPicked { get; private set; }

    /// <summary>The gems that were affected in this activation.</summary>
    public List<BoardGem> PickedGems { get; } = [];

    /// <summary>The candidates that were not picked yet.</summary>
    public List<BoardGem> CandidateGems { get; } = [];

    /// <summary>Whether to pick candidates in random order.</summary>
    public bool ShuffleGems { get; set; }

    /// <summary>The number of gems that count for the current activation.</summary>
    public int LastGemCount { get; protected set; }

    public void SetGemCount(int count) => LastGemCount += count;

    /// <summary>Only counts while the skill is activated.</summary>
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

    /// <summary>Picks candidates.</summary>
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

    /// <summary>Returns the picked gems of the skill's whole tree, level by level.</summary>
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

    /// <summary>Removes gems that were destroyed or have lost their status.</summary>
    public void CleanUpGems()
    {
        PickedGems.RemoveAll(gem => gem.Destroyed || gem.Status is null);
        foreach (var child in Children) child.CleanUpGems();
    }

    /// <summary>Whether a gem still has a status of the skill or its children, which keeps the skill activated.</summary>
    public bool PersistForGems() => PickedGems.Exists(gem => gem.Status?.OwnerSkill == this) || Children.Exists(child => child.PersistForGems());
}
