using QV.Profile;

namespace QV;

/// <summary>Removes a member from the player's guild, with a letter that says why.</summary>
public sealed class KickMessageModalModel(Player member) : SceneModel
{
    public Player Member => member;

    /// <summary>Replaces the default action of a tap outside, which is to close the dialog.</summary>
    public Action? ScrimTappedCallback { get; init; }

    /// <summary>Called when the member has been removed.</summary>
    public Action<object?>? KickButtonCallback { get; init; }

    public override Scene Scene => Scene.KickMessageModal;
    public override bool IsModal => true;
}
