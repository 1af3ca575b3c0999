namespace QV;

/// <summary>Chooses the battle that the battle's screen plays when it is opened alone, without the game around it.</summary>
public sealed class BattleRehearsal
{
    /// <summary>Called after the sign-in. Null for the first mission.</summary>
    public Func<BattleSceneModel>? Create { get; set; }
}
