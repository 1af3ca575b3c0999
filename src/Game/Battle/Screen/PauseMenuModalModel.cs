namespace QV;

/// <summary>The pause menu of a battle.</summary>
public sealed class PauseMenuModalModel : SceneModel
{
    /// <summary>Whether to open without an animation, when the player returns to the game.</summary>
    public bool Instant { get; init; }

    /// <summary>What the player has paid for the battle, and loses by quitting. Empty if it was free.</summary>
    public string LostPrice { get; init; } = "";

    /// <summary>The action of the quit button. By default it closes the screen below.</summary>
    public Action? OnQuitButtonPressed { get; init; }

    public override Scene Scene => Scene.PauseMenuModal;
    public override bool IsModal => true;
}
