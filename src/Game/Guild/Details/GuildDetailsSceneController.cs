using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a guild and its members. Players can join or leave it here, and its leaders answer applications.</summary>
public sealed partial class GuildDetailsSceneController : SceneController<GuildDetailsSceneModel>, IStaticLocalizer
{
    internal static readonly LocalizedString GUILD_DETAILS_NAV_TITLE = LocalizedString.Create("GUILD_DETAILS_NAV_TITLE", "GUILD PROFILE");

    private static readonly LocalizedString
        GUILD_DETAILS_JOIN_GUILD = LocalizedString.Create("GUILD_DETAILS_JOIN_GUILD", "JOIN GUILD"),
        GUILD_DETAILS_APPLY_GUILD = LocalizedString.Create("GUILD_DETAILS_APPLY_GUILD", "APPLY TO JOIN"),
        GUILD_DETAILS_FULL_GUILD = LocalizedString.Create("GUILD_DETAILS_FULL_GUILD", "GUILD FULL"),
        GUILD_DETAILS_LEAVE = LocalizedString.Create("GUILD_DETAILS_LEAVE", "LEAVE"),
        GUILD_DETAILS_JOINING = LocalizedString.Create("GUILD_DETAILS_JOINING", "Joining..."),
        GUILD_DETAILS_APPLYING = LocalizedString.Create("GUILD_DETAILS_APPLYING", "Applying..."),
        GUILD_DETAILS_APPLIED = LocalizedString.Create("GUILD_DETAILS_APPLIED", "APPLICATION SENT"),
        GUILD_DETAILS_LEAVING = LocalizedString.Create("GUILD_DETAILS_LEAVING", "Leaving..."),
        GUILD_DETAILS_ACCEPTING = LocalizedString.Create("GUILD_DETAILS_ACCEPTING", "Accepting..."),
        GUILD_DETAILS_DECLINING = LocalizedString.Create("GUILD_DETAILS_DECLINING", "Declining..."),
        GUILD_DETAILS_APPLICANTS = LocalizedString.Create("GUILD_DETAILS_APPLICANTS", "APPLICANTS"),
        GUILD_DETAILS_DECLINE_ALL = LocalizedString.Create("GUILD_DETAILS_DECLINE_ALL", "DECLINE ALL"),
        GUILD_DETAILS_DECLINE_ALL_BODY =
            LocalizedString.Create("GUILD_DETAILS_DECLINE_ALL_BODY", "Are you sure you want to decline all applicants? This action can't be undone."),
        GUILD_DETAILS_CANCEL = LocalizedString.Create("GUILD_DETAILS_CANCEL", "CANCEL"),
        GUILD_DETAILS_LEAVE_GUILD = LocalizedString.Create("GUILD_DETAILS_LEAVE_GUILD", "LEAVE GUILD?"),
        GUILD_DETAILS_LEAVE_BODY_FORMAT = LocalizedString.Create("GUILD_DETAILS_LEAVE_BODY_FORMAT",
            "Are you sure you want to leave {0}? When you leave a guild, certain guild benefits will not carry over to any new guild you join. "
            + "This action cannot be undone.");

    private const string BarButtonsPrefab = "guilds/barButtons";

    /// <summary>The emblem drops from here, and the leaders pop up one after another.</summary>
    private const float EmblemHeight = 50, PopUpDelay = 0.05f;

    private DarkenButton? _editButton;

    [Set] public required DarkenButton JoinButton { get; init; }
    [Set] public required Label JoinText { get; init; }
    [Set] public required DarkenButton InvitationRejectButton { get; init; }
    [Set] public required DarkenButton InvitationAcceptButton { get; init; }
    [Set] public required Label InvitationAcceptText { get; init; }
    [Set] public required DarkenButton LeaveButton { get; init; }

    private static Data Data => ConfigManager.Data;
    private static GuildSettings Settings => Data.GuildSettings;
    private static Player Player => ProfileManager.Player;

    private bool IsFull => Model.GuildInfo.MemberCount >= Settings.MaxMemberCount;

    public override SceneModel DebugSceneModel()
    {
        SampleGuild.Join();
        return GuildDetailsSceneModel.ViewYourGuild(fetch: false);
    }

    public override IEnumerator SetupAssetDependencies()
    {
        Model.ReloadYourGuildInfo();
        if (Settings.GuildDetailsInviteSectionPrefab is { Length: > 0 } invite) GuildPromoView.LoadSyncPrefab(invite, AssetLoader);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        while (Model.WaitResponses()) yield return null;
        SetupNavigationBar();
        if (Model.IsGone)
        {
            SceneManager.Instance.PopScene();
            yield break;
        }
        SetupButtons();
        SetupTable();
        ReloadTable();
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        TableRect.PlayRowEntrance();
        Emblem.SlideFrom(new(0, EmblemHeight));
        foreach (var (index, leader) in Troupe.Index()) leader.Object.PopUp(index * PopUpDelay);
        yield break;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        TableRect.SkipUpdateTableRect = true;
        yield break;
    }

    protected override void OnEnabled() => ProfileManager.Instance.Updated += OnProfileUpdated;

    protected override void OnDisabled() => ProfileManager.Instance.Updated -= OnProfileUpdated;

    /// <summary>Players apply and join, and the own rank changes, while the page is open.</summary>
    private void OnProfileUpdated(Player changes)
    {
        if (TableRect.DataSource is null || TableRect.SkipUpdateTableRect || !Model.IsYourGuild || !Player.InGuild) return;
        var hasOtherMembers = changes.GuildMembers is { } members && members.Count != Model.GuildMembers.Count;
        if (changes.GuildBasicInfo is null && changes.InboxGuildApplications is null && !hasOtherMembers) return;
        ReloadTableWithPlayerProfileData();
        if (_editButton.IsAlive()) _editButton.Object.Active = Model.ButtonLayout.HasFlag(GuildDetailsSceneModel.ButtonLayouts.Edit);
    }

    private void SetupButtons()
    {
        var (layout, type) = (Model.ButtonLayout, Model.GuildInfo.JoinType);
        JoinButton.Disabled = IsFull || !Player.UnlockedJoinGuild;
        JoinText.Text = $"{(IsFull ? GUILD_DETAILS_FULL_GUILD : type == GuildJoinType.AutoJoin ? GUILD_DETAILS_JOIN_GUILD : GUILD_DETAILS_APPLY_GUILD)}";
        JoinButton.Setup(_ =>
        {
            if (type == GuildJoinType.AutoJoin) StartRoutine(Join("", $"{GUILD_DETAILS_JOINING}"));
            else OnGuildApplyPressed();
        });
        if (Model.HasApplied && !Player.InGuild) ShowApplication();
        InvitationRejectButton.Setup(_ => ShowCustomGuildInviteMessageModal(accept: false));
        InvitationAcceptButton.Setup(_ => ShowCustomGuildInviteMessageModal(accept: true));
        InvitationAcceptButton.Disabled = IsFull;
        InvitationAcceptText.Text = $"{(IsFull ? GUILD_DETAILS_FULL_GUILD : GUILD_DETAILS_JOIN_GUILD)}";
        LeaveButton.Setup(_ => OnLeavePressed());
        LeaveButton.Object.Active = layout.HasFlag(GuildDetailsSceneModel.ButtonLayouts.Leave);
        if (!layout.HasFlag(GuildDetailsSceneModel.ButtonLayouts.Share)) return;
        var buttons = NavigationBar.RightContainer.Make(BarButtonsPrefab);
        buttons.Find("share")!.Need<DarkenButton>().Setup(_ => OnSharePressed());
        _editButton = buttons.Find("edit")!.Need<DarkenButton>();
        _editButton.Setup(_ => OnEditPressed());
        _editButton.Object.Active = layout.HasFlag(GuildDetailsSceneModel.ButtonLayouts.Edit);
    }
}
