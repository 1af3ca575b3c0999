namespace QV;

/// <summary>With the ranks that it depends on; 0 where there is none.</summary>
public readonly record struct RankUnlockInfo(RankUnlock RankUnlock, int Show, int Unlock, int Hide);
