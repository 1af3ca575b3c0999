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
        if (ProfileManager.Player!.InGuild || screens.PeekScene()?.Model.IsViewable() != false) yield break;
        // They ask for something that only members can do.
        ModalManager.Instance.ClearAllDismissibleModals();
        var tabs = ChromeManager.Instance.Chrome!.TabBar;
        if (tabs.SelectedButton == TabBar.TabBarButton.Guild) tabs.GoToGuildRoot();
        else screens.PopScene();
    }
}
