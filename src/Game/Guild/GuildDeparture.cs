using System.Collections;

namespace QV;

/// <summary>Closes the screens of a guild and of its wars when the player has been removed from the guild.</summary>
internal sealed class GuildDeparture
{
    private bool _isMember = ProfileManager.Player!.InGuild;

    public void ProfileUpdated()
    {
        var wasMember = _isMember;
        _isMember = ProfileManager.Player!.InGuild;
        if (wasMember && !_isMember) SceneManager.Instance.StartRoutine(Leave());
    }

    private static IEnumerator Leave()
    {
        // If the player has left on purpose, the screen that sent the request navigates by itself. Wait until it has done so.
        var screens = SceneManager.Instance;
        while (screens.ProcessingPendingSceneRecords || !screens.InteractionEnabled) yield return null;
        if (ProfileManager.Player!.InGuild) yield break;
        // The chat was the first screen of the guild's tab.
        if (screens.NavigationStack is [{ Model: GuildChatSceneModel }, ..] history)
            screens.NavigationStack = [new(TabBar.SceneModelForButton(TabBar.TabBarButton.Guild)), .. history];
        if (screens.CurrentSceneModel.IsViewable()) yield break;
        // Dialogs ask for something that only members can do.
        ModalManager.Instance.ClearAllDismissibleModals();
        screens.PopScene();
    }
}
