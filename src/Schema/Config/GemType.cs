namespace QV.Config;

public partial class GemType : IConfigSetup
{
    /// <summary>The shape of types that don't collapse. It covers no tile.</summary>
    private static readonly BoardShape NullShape = new("__NullShape__", new BoardCoordinate(0, 0), []);

    public GemFamily Family { get; private set; } = null!;
    public List<GemMatchRule> Rules { get; private set; } = [];
    public Asset GemPackAsset { get; private set; } = null!;
    public Asset? UpgradeVfxAsset { get; private set; }
    public Asset? CollapseVfxAsset { get; private set; }
    public AttackVFX AttackVFX { get; private set; } = null!;
    public BoardShape CollapseShapeMap { get; private set; } = NullShape;

    /// <summary>Whether two gems of this type can be swapped for a team-up attack.</summary>
    public bool IsPowerGem { get; private set; }

    public void Setup(Data data)
    {
        Rules = [.. MatchRules.Select(id => data.GemMatchRules[id])];
        IsPowerGem = HasRule(MatchType.PowerSwap);
        GemPackAsset = data.Assets[string.IsNullOrEmpty(GemPackAssetId) ? data.Board.DefaultGemPackAsset : GemPackAssetId];
        UpgradeVfxAsset = Data.Link(data.Assets, UpgradeVfxAssetId);
        CollapseVfxAsset = Data.Link(data.Assets, CollapseVFXAssetId);
        AttackVFX = data.AttackVFXs[AttackVfxId];
        CollapseShapeMap = Data.Link(data.BoardShapes, CollapseShape) ?? NullShape;
        Family = data.GemFamilies[FamilyId];
        Family.AddGemType(this);
    }

    public bool HasRule(MatchType rule) => Rules.Exists(typeRule => typeRule.MatchType == rule);

    public bool CanBeUpgraded(int addRank) => GetUpgrade(addRank) != this;

    public GemType GetUpgrade(int addRank) => Family.MaxRank(Affinity, Rank + addRank) ?? this;

    public GemType GetPower(int rank) => Family.MaxRank(Affinity, rank, MatchType.PowerSwap) ?? this;

    public GemType GetRank(int rank) => Family.MaxRank(Affinity, rank) ?? this;

    public GemType GetStoredValue(double storedValue) => Family.MaxStoredValue(Affinity, storedValue) ?? this;

    /// <param name="rank">Negative to keep the current rank.</param>
    public GemType? GetAffinity(AffinityID affinity, int rank) => Family.MaxRank(affinity, rank < 0 ? Rank : rank);

    public GemType GetBasic() => GetBasicAffinity(Affinity);

    public GemType GetBasicAffinity(AffinityID affinity) => Family.MaxRank(affinity, 0) ?? this;
}
