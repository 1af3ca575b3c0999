namespace QV;

/// <summary>Distributes a number of gifts among guild mates, before they are sent.</summary>
/// <param name="amount">The number of gifts.</param>
/// <param name="members">The ids of all who can get some, in the order in which they do.</param>
public sealed class GiftAllocation(long amount, IReadOnlyList<string> members)
{
    /// <summary>Shares all gifts evenly among those who get some.</summary>
    public const int SPLIT_INCREMENT = int.MaxValue;

    private readonly Dictionary<string, int> _recipients = [];

    /// <summary>The number of gifts that one press adds or takes away.</summary>
    public int Increment { get; set; } = 1;

    /// <summary>The number of gifts that nobody gets yet.</summary>
    public long Remaining => amount - Total;

    /// <summary>The number of gifts that will be sent.</summary>
    public long Total { get; private set; }

    /// <summary>The gifts of each member who ever had some. Their number can be 0 again.</summary>
    public IReadOnlyDictionary<string, int> Recipients => _recipients;

    private bool Splits => Increment == SPLIT_INCREMENT;
    private IEnumerable<int> Shares => _recipients.Values.Where(static count => count > 0);

    public int GetRecipientAllocation(string gamerId) => _recipients.GetValueOrDefault(gamerId);

    public void Add(string gamerId)
    {
        if (Splits) DistributeEvenly(gamerId);
        else Give(gamerId, Math.Min(Increment, Remaining));
    }

    public void Remove(string gamerId)
    {
        var count = GetRecipientAllocation(gamerId);
        Give(gamerId, -Math.Min(Increment, count));
        if (Splits) DistributeEvenly(null);
    }

    /// <summary>Gives everybody a share of all gifts, or one more step.</summary>
    public void AddToAll()
    {
        if (Splits) Split(members);
        else
            foreach (var member in members) Give(member, Math.Min(Increment, Remaining));
    }

    /// <summary>Whether a press would give the member more.</summary>
    public bool CanAdd(string gamerId)
    {
        if (Splits && GetRecipientAllocation(gamerId) > 0) return !IsSplitEvenly();
        return Remaining > 0 || (Splits && Shares.Any(static count => count > 1));
    }

    private void Give(string gamerId, long count)
    {
        _recipients[gamerId] = GetRecipientAllocation(gamerId) + (int)count;
        Total += count;
    }

    private void DistributeEvenly(string? newcomer)
    {
        if (newcomer is not null && !CanAdd(newcomer)) return;
        Split([.. members.Where(member => member == newcomer || GetRecipientAllocation(member) > 0)]);
    }

    /// <summary>The first ones get what can't be divided.</summary>
    private void Split(IReadOnlyList<string> recipients)
    {
        if (recipients.Count == 0) return;
        var (share, extra) = Math.DivRem(amount, recipients.Count);
        foreach (var (index, recipient) in recipients.Index()) _recipients[recipient] = (int)(share + (index < extra ? 1 : 0));
        Total = amount;
    }

    private bool IsSplitEvenly() => Remaining == 0 && Shares.Any() && Shares.Max() - Shares.Min() <= 1;
}
