namespace QV.Config;

public partial class Board : IConfigSetup
{
    private Data? _data;

    /// <summary>A floor under what every gem type asks of a match that is to earn it.</summary>
    public int RequiredMatchCountOverride { get; private set; }

    public GemFamily DefaultGemFamily { get; private set; } = null!;
    public BoardShape SearchShape { get; private set; } = null!;

    /// <summary>The call-out for each number of groups that collapse together.</summary>
    public Dictionary<int, Asset> Callouts { get; private set; } = [];

    /// <summary>A board to begin with, in letters and ranks; null to fill it by chance.</summary>
    public string? OverrideStartingGemIds { get; set; }

    public int MinMatchLength => DefaultGemFamily.RequiredMatchCount;

    public List<GemType> BonusShuffleGems => [.. BonusShuffleGemIds.Select(id => _data!.GemTypes[id])];

    public void Setup(Data data)
    {
        _data = data;
        RequiredMatchCountOverride = 0;
        DefaultGemFamily = data.GemFamilies[DefaultGemFamilyId];
        SearchShape = data.BoardShapes[CollapseSearchShapeId];
        Callouts = [];
        foreach (var callout in (CalloutVfx ?? []).Select(id => data.CalloutVfx[id]))
            if (callout.CalloutCategoryId == ConfigConstants.CalloutCategoryCrush) Callouts[callout.Count] = data.Assets[callout.Vfx];
    }

    public void OverrideRequiredMatchCount(int value) => RequiredMatchCountOverride = value;

    /// <summary>Makes the family that of the present battle, for all searches.</summary>
    public void OverrideDefaultGemFamily(GemFamily family)
    {
        DefaultGemFamily = family;
        if (_data is not null) _data.DefaultGemFamily = family;
    }

    public void ResetDefaultFamily() => OverrideDefaultGemFamily(_data!.GemFamilies[DefaultGemFamilyId]);

    /// <summary>For one battle, which may change what it likes of it.</summary>
    public Board ShallowClone()
    {
        var clone = (Board)MemberwiseClone();
        clone.ExtraTimes = [.. ExtraTimes];
        clone.AffinityPercentages = [.. AffinityPercentages];
        clone.ComboTexts = [.. ComboTexts];
        return clone;
    }

    /// <param name="rankIncrementsLength">Whether power gems in the match make it count for more.</param>
    public int UpgradeLengthForMatch(IGemMatch match, bool rankIncrementsLength) =>
        match.MatchLength + (rankIncrementsLength ? match.PowerGemTypes.Sum(type => type.BonusUpgradeCount) : 0);

    /// <summary>The gem that the match earns, or null.</summary>
    public GemType? GemTypeUpgradeForMatch(IGemMatch match, bool rankIncrementsLength) =>
        DefaultGemFamily.MatchRankLength(match.Affinity, UpgradeLengthForMatch(match, rankIncrementsLength), RequiredMatchCountOverride);

    public int GemRankForMatch(IGemMatch match, bool rankIncrementsLength) => GemTypeUpgradeForMatch(match, rankIncrementsLength)?.Rank ?? 0;

    public bool WillUpgrade(AffinityID affinity, int matchLen) =>
        DefaultGemFamily.MatchRankLength(affinity, matchLen, RequiredMatchCountOverride) is { Rank: > 0 };
}
