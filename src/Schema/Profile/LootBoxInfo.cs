using QV.Config;

namespace QV.Profile;

/// <summary>The remaining contents of a loot box, in total and by group.</summary>
public partial class LootBoxInfo
{
    public int Total(string group) => Progress[group].Total;

    public int Used(string group) => Progress[group].Used;

    public int Remaining(string group) => Math.Max(0, Total(group) - Used(group));

    /// <summary>More than 1 if the box was reduced after the draws.</summary>
    public float FractionUsed(string group) => Total(group) < 1 ? 0 : (float)Used(group) / Total(group);

    public float FractionRemaining(string group) => Total(group) < 1 ? 1 : (float)Remaining(group) / Total(group);

    public int AllTotal() => Progress.ContainsKey(ConfigConstants.AllLootBoxGroupId) ? Total(ConfigConstants.AllLootBoxGroupId) : 0;

    public int AllRemaining() => Progress.ContainsKey(ConfigConstants.AllLootBoxGroupId) ? Remaining(ConfigConstants.AllLootBoxGroupId) : 0;

    /// <summary>Returns the probability that the next draw belongs to the group.</summary>
    public float FractionOdds(string group) => AllRemaining() < 1 ? 0 : (float)Remaining(group) / AllRemaining();

    /// <summary>Returns the current probability relative to that of a full box.</summary>
    public float MultiplesOdds(string group)
    {
        var share = AllTotal() < 1 ? 1 : (float)Total(group) / AllTotal();
        return share > 0 ? FractionOdds(group) / share : 0;
    }
}
