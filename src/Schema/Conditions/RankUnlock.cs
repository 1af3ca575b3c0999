namespace QV;

/// <summary>What a rank opens, shows or takes away again.</summary>
public enum RankUnlock { Available, Hidden, Locked }
