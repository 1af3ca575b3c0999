namespace QV;

/// <summary>The properties of a match that the gem rules use.</summary>
public interface IGemMatch
{
    Config.AffinityID Affinity { get; }
    int MatchLength { get; }
    IEnumerable<Config.GemType> PowerGemTypes { get; }
}
