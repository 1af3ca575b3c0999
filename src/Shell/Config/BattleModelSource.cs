namespace QV;

/// <summary>
/// Lets the battle register how it answers questions from cards. Without it, cards don't show battle values.
/// </summary>
public sealed class BattleModelSource
{
    public IBattleModels? Models { get; set; }
}
