namespace QV;

/// <summary>Switches of the developers' screen that battles obey. All are off when the game begins.</summary>
public sealed class BattleDebugOptions
{
    public bool StartBattleWithOnlyOneHealth { get; set; }
}
