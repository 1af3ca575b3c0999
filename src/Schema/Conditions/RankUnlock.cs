namespace QV;

/// <summary>What a rank opens, shows or takes away again.</summary>
public enum RankUnlock { Available, Hidden, Locked }

/// <summary>With the ranks that it depends on; 0 where there is none.</summary>
public readonly record struct RankUnlockInfo(RankUnlock RankUnlock, int Show, int Unlock, int Hide);
