namespace QV;

/// <summary>The window in which players sort and filter raid bosses.</summary>
public sealed class BossFilterModalModel : SceneModel
{
    /// <summary>Called when the player has applied or cleared the filters.</summary>
    public Action? OnNewFiltersSet { get; init; }

    public override Scene Scene => Scene.BossFilterModal;
    public override bool IsModal => true;
}
