using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>One list with the search for friends, the pending requests, and the player's friends.</summary>
public sealed class FriendManagementController : SceneController<FriendManagementModel>
{
    private TableSections? _table;

    [Set] public required TableRect TableRect { get; init; }
    [Set] public required FriendSearchController FriendSearchController { get; init; }
    [Set] public required FriendRequestsController FriendRequestsController { get; init; }
    [Set] public required AlliesListController AlliesController { get; init; }

    public override SceneModel DebugSceneModel()
    {
        SampleFriends.Add();
        return new FriendManagementModel();
    }

    public override void BackButtonCallback() => StartupManager.AskToQuit();

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        _table = new(TableRect);
        FriendSearchController.Setup();
        FriendRequestsController.Setup(Model, ReloadTable);
        AlliesController.Setup(Model, TableRect, ReloadTable);
        ReloadTable();
        StartRoutine(SetupTutorial());
        yield break;
    }

    public override IEnumerator SetupTutorial()
    {
        ChromeManager.Instance.Chrome.TabBar.SetupTabTutorials();
        return base.SetupTutorial();
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        TableRect.PlayRowEntrance();
        yield break;
    }

    /// <summary>The screen stays until the server has received all answers to requests.</summary>
    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        while (FriendRequestsController.HasPendingResponses) yield return null;
    }

    public override void ControllerDidDisappear()
    {
        _table?.Recycle();
        if (!Model.KeepSortSpecOnDismiss) (Model.FriendsSorter, Model.RequestsSorter) = (null, null);
        Model.KeepSortSpecOnDismiss = false;
    }

    protected override void OnEnabled() => ProfileManager.Instance.Updated += OnProfileUpdated;

    protected override void OnDisabled() => ProfileManager.Instance.Updated -= OnProfileUpdated;

    /// <summary>Friends and requests also change while the player looks at them.</summary>
    private void OnProfileUpdated(Profile.Player changes)
    {
        if (_table is null) return;
        if (!changes.IsSet(nameof(changes.Friends)) && !changes.IsSet(nameof(changes.FriendRequests)))
        {
            if (MessageCenterController.Shows(changes)) ShowSections();
            return;
        }
        FriendRequestsController.SetupSorter();
        AlliesController.SetupSorter();
        ReloadTable();
    }

    /// <summary>Shows the current data of all sections. The list stays where it is.</summary>
    public void ReloadTable()
    {
        ShowSections();
        _table!.Reload([FriendSearchController.Section, .. FriendRequestsController.Sections, AlliesController.Section]);
    }

    private void ShowSections() => ChromeManager.Instance.SetToInboxSegmentedBar(Model.NavigationBarContext, Model.Section);
}
