using System.Collections;

namespace QV;

/// <summary>Leads players out of the screens of a guild, or of its wars, when others have removed them from it.</summary>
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
        // If the player is leaving the guild right now, the screen that has sent the request leads on.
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
