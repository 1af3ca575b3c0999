namespace QV;

/// <summary>Asks the player for the name that other players see.</summary>
public sealed class ChangePlayerDisplayModel : SceneModel
{
    /// <summary>Called when the modal closes, whether the player has chosen another name or kept the old one.</summary>
    public Action? NameChangedCallback { get; init; }

    /// <summary>Called instead of closing the modal when the player taps beside it or presses the back key.</summary>
    public Action? ScrimTappedCallback { get; init; }

    public override Scene Scene => Scene.ChangePlayerDisplayModal;
    public override bool IsModal => true;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.SingleColor();
}
