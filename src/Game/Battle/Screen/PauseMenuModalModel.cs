namespace QV;

/// <summary>The pause of a battle.</summary>
public sealed class PauseMenuModalModel : SceneModel
{
    /// <summary>It shows at once: the player comes back from elsewhere.</summary>
    public bool Instant { get; init; }

    /// <summary>What quitting means here; without it the screen below is left.</summary>
    public Action? OnQuitButtonPressed { get; init; }

    public override Scene Scene => Scene.PauseMenuModal;
    public override bool IsModal => true;
}
