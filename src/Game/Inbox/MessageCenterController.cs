using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The inbox: everything that the player can collect or answer, in one list.</summary>
public sealed partial class MessageCenterController : SceneController<MessageCenterSceneModel>
{
    private static readonly LocalizedString MESSAGE_CENTER_INBOX_COUNT_FORMAT = LocalizedString.Create("MESSAGE_CENTER_INBOX_COUNT_FORMAT", "INBOX ({0}/{1})");

    /// <summary>The members of the profile that the list shows.</summary>
    private static readonly string[] Shown =
    [
        nameof(Profile.Player.InboxMessages), nameof(Profile.Player.InboxGuildInvites), nameof(Profile.Player.InboxCampaignClaims),
        nameof(Profile.Player.RecurringProducts), nameof(Profile.Player.VipInfo),
    ];

    /// <summary>The rows come from the right.</summary>
    private const float RowWay = 24;

    private Routine? _reloading;
    private bool _isStale, _finishedSetup;

    [Set] public required TableRect Table { get; init; }

    /// <summary>Shown below the offer to subscribe when there is nothing else to list.</summary>
    [Set] public required SceneObject EmptySection { get; init; }

    /// <summary>The panel with the button that claims everything.</summary>
    [Set] public required SceneObject SectionFooter { get; init; }

    [Set] public required DarkenButton FooterButton { get; init; }

    /// <summary>Returns the number on the badge of the inbox.</summary>
    public static int GetClaimableCount()
    {
        if (ProfileManager.Player is not { } player || ConfigManager.Data is not { } data) return 0;
        return (player.InboxMessages?.Count ?? 0) + (player.InboxGuildInvites?.Count ?? 0) + RecurringProductUtil.CountClaimableRecurringProducts()
            + InboxCampaign.CountClaimable(data, player, BadgeType.Inbox) + (data.MessageCenterSettings?.CountNews(data, player) ?? 0)
            + (player.VipInfo is { Active: false, DisplayActivate: true } && data.VipSettings is { HideVipUI: false } ? 1 : 0);
    }

    /// <summary>Whether the list shows something that has changed.</summary>
    public static bool Shows(Profile.Player changes) => Array.Exists(Shown, changes.IsSet);

    public override void BackButtonCallback() => StartupManager.AskToQuit();

    public override IEnumerator RefreshAssets()
    {
        InitRefreshAssetLoader();
        RequestRows();
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        if (!RefreshAssetLoader.Done) yield return RefreshAssetLoader.WaitForLoad();
        FooterButton.Setup(_ => OnClaimAllPressed());
        Table.DataSource = this;
        yield return RefreshLayout();
        _finishedSetup = true;
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator RefreshLayout()
    {
        RefreshRows();
        ShowSections();
        SectionFooter.Active = Messages.Any(static message => message.Claimable);
        EmptySection.Active = RowCount == _vip.Count;
        Table.BottomMargin = SectionFooter.Active ? SectionFooter.Rect.Height : BottomPadding;
        Table.ReloadDataAndUI();
        EmptySection.Rect.Fill(new(0, Table.NeededHeight, 0, 0));
        yield break;
    }

    /// <summary>Also called when a modal has closed, so rows that were disabled by opening it can be pressed again.</summary>
    public override void OnRefresh(object? param)
    {
        if (!_finishedSetup) return;
        _isStale = true;
        if (_reloading is not { Ended: false }) _reloading = StartRoutine(Reload());
    }

    public override void ConfigChanged() => OnRefresh(null);

    public override IEnumerator SetupTutorial()
    {
        ChromeManager.Instance.Chrome.TabBar.SetupTabTutorials();
        return base.SetupTutorial();
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Table.PlayRowEntrance(from: new(RowWay, 0));
        yield break;
    }

    /// <summary>The screen stays until the server has answered all claims.</summary>
    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        while (_pendingClaims > 0) yield return null;
    }

    protected override void OnEnabled() => ProfileManager.Instance.Updated += OnProfileUpdated;

    protected override void OnDisabled() => ProfileManager.Instance.Updated -= OnProfileUpdated;

    private void OnProfileUpdated(Profile.Player changes)
    {
        // Claims reload the list themselves, after their animation.
        if (_pendingClaims == 0 && Shows(changes)) OnRefresh(null);
        else if (_finishedSetup && changes.IsSet(nameof(changes.FriendRequests))) ShowSections();
    }

    private void ShowSections() => ChromeManager.Instance.SetToInboxSegmentedBar(Model.NavigationBarContext, Model.Section);

    /// <summary>Repeats if there was another change meanwhile.</summary>
    private IEnumerator Reload()
    {
        Table.StopMovement();
        Table.SkipUpdateTableRect = true;
        try
        {
            using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
            while (_isStale)
            {
                _isStale = false;
                yield return RefreshAssetsAndLayout();
            }
        }
        finally { Table.SkipUpdateTableRect = false; }
    }
}
