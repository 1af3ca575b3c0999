namespace QV.Config;

public partial class Board : IConfigSetup
{
    private Data? _data;

    /// <summary>The minimum length of a match that creates a gem. Applies if the gem type itself requires less.</summary>
    public int RequiredMatchCountOverride { get; private set; }

    public GemFamily DefaultGemFamily { get; private set; } = null!;
    public BoardShape SearchShape { get; private set; } = null!;

    /// <summary>The call-out by the number of groups that collapse at the same time.</summary>
    public Dictionary<int, Asset> Callouts { get; private set; } = [];

    /// <summary>A fixed start layout, as letters and ranks. Null for a random one.</summary>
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

    /// <summary>Uses this gem family for all searches in the current battle.</summary>
    public void OverrideDefaultGemFamily(GemFamily family)
    {
        DefaultGemFamily = family;
        if (_data is not null) _data.DefaultGemFamily = family;
    }

    public void ResetDefaultFamily() => OverrideDefaultGemFamily(_data!.GemFamilies[DefaultGemFamilyId]);

    /// <summary>Returns a copy for one battle, whose settings can be changed.</summary>
    public Board ShallowClone()
    {
        var clone = (Board)MemberwiseClone();
        clone.ExtraTimes = [.. ExtraTimes];
        clone.AffinityPercentages = [.. AffinityPercentages];
        clone.ComboTexts = [.. ComboTexts];
        return clone;
    }

    /// <param name="rankIncrementsLength">Whether power gems increase the length of the match.</param>
    public int UpgradeLengthForMatch(IGemMatch match, bool rankIncrementsLength) =>
        match.MatchLength + (rankIncrementsLength ? match.PowerGemTypes.Sum(type => type.BonusUpgradeCount) : 0);

    /// <summary>Returns the gem type that the match creates, or null.</summary>
    public GemType? GemTypeUpgradeForMatch(IGemMatch match, bool rankIncrementsLength) =>
        DefaultGemFamily.MatchRankLength(match.Affinity, UpgradeLengthForMatch(match, rankIncrementsLength), RequiredMatchCountOverride);

    /// <summary>Returns the rank of the gem that the match creates, or 0.</summary>
    public int GemRankForMatch(IGemMatch match, bool rankIncrementsLength) => GemTypeUpgradeForMatch(match, rankIncrementsLength)?.Rank ?? 0;

    public bool WillUpgrade(AffinityID affinity, int matchLen) =>
        DefaultGemFamily.MatchRankLength(affinity, matchLen, RequiredMatchCountOverride) is { Rank: > 0 };
}
