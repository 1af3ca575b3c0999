namespace QV;

/// <summary>The unlock state, with the ranks on which it depends; 0 if there is none.</summary>
public readonly record struct RankUnlockInfo(RankUnlock RankUnlock, int Show, int Unlock, int Hide);
