namespace QV;

/// <summary>Where the battle registers what cards ask it. Without it they don't tell how a hero would do there.</summary>
public sealed class BattleModelSource
{
    public IBattleModels? Models { get; set; }
}
