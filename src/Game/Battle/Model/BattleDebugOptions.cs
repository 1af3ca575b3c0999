namespace QV;

/// <summary>Developer options for battles. All are off by default.</summary>
public sealed class BattleDebugOptions
{
    public bool StartBattleWithOnlyOneHealth { get; set; }
}
