namespace QV;

/// <summary>What the rules of gems ask of a match.</summary>
public interface IGemMatch
{
    Config.AffinityID Affinity { get; }
    int MatchLength { get; }
    IEnumerable<Config.GemType> PowerGemTypes { get; }
}
