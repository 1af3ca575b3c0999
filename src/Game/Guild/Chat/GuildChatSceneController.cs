using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The chat of the player's guild, below a header with the guild, its announcement, and the ways to its other screens.</summary>
public sealed partial class GuildChatSceneController : SceneController<GuildChatSceneModel>, IStaticLocalizer
{
    private static readonly LocalizedString
        GUILD_ANNOUNCEMENT = LocalizedString.CreateString("GUILD ANNOUNCEMENT"),
        PIN_ANNOUNCEMENT = LocalizedString.CreateString("PIN ANNOUNCEMENT"),
        ANNOUNCEMENT_MAX = LocalizedString.CreateString("Announcement can be up to {0} characters."),
        ANNOUNCEMENT_PLACEHOLDER = LocalizedString.CreateString("Type your announcement for your guild in here...");

    private bool _isSetup;

    /// <summary>How the announcement is shown. Only long ones can be folded.</summary>
    public enum ChatMode { None, HeaderMinimized, HeaderMaximized }

    [Set] public required DarkenButton DetailsButton { get; init; }
    [Set] public required DarkenButton EditButton { get; init; }
    [Set] public required DarkenButton GiftsButton { get; init; }

    /// <summary>Opens the chat in the companion app.</summary>
    [Set] public required TemplateAssetView QuorvikChatButton { get; init; }

    [Set] public required SceneObject GiftsButtonBadging { get; init; }
    [Set] public required Label GiftsCount { get; init; }

    /// <summary>Tells the leaders how many players want to join.</summary>
    [Set] public required SceneObject ApplicantsBadge { get; init; }
    [Set] public required Label ApplicantsCount { get; init; }

    private static Data Data => ConfigManager.Data;
    private static Player Player => ProfileManager.Player;
    private static bool IsLeader => Player.GuildBasicInfo?.MemberType == Data.GuildSettings.GuildLeaderType;

    public override SceneModel DebugSceneModel()
    {
        SampleGuild.Join();
        return new GuildChatSceneModel();
    }

    public override IEnumerator SetupLayout()
    {
        Model.ReloadYourGuildInfo();
        Model.ReloadChatGuildMembers();
        if (!Player.InGuild)
        {
            ChromeManager.Instance.Chrome.TabBar.GoToGuildRoot();
            yield break;
        }
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupMessages();
        SetupInput();
        SetupButtons();
        ShowGuild();
        ReloadTable();
        _isSetup = true;
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        TableRect.PlayRowEntrance();
        yield break;
    }

    public override IEnumerator ControllerWillDisappear()
    {
        _isSetup = false;
        TableRect.SkipUpdateTableRect = true;
        yield break;
    }

    public override void ControllerDidDisappear() => TableRect.RecycleChildren(recycleAll: true);

    /// <summary>The newest messages are at the bottom, so that is where a second press on the tab leads.</summary>
    public override void ScrollToVerticalPosition(float pos, bool animate) => base.ScrollToVerticalPosition(1 - pos, animate);

    public override void BackButtonCallback() => StartupManager.AskToQuit();

    protected override void OnEnabled() => ProfileManager.Instance.Updated += OnProfileUpdated;

    protected override void OnDisabled() => ProfileManager.Instance.Updated -= OnProfileUpdated;

    public void Update()
    {
        if (!_isSetup || !Player.InGuild) return;
        FollowHeight();
        RefreshMessagesIfNew();
        RefreshAges();
    }

    /// <summary>Members come and go, and the leader edits the guild or hands it over, while the chat is open.</summary>
    private void OnProfileUpdated(Player changes)
    {
        if (!_isSetup || !Player.InGuild) return;
        ShowBadges();
        if (changes.GuildInfo is null && changes.GuildMembers is null && changes.GuildBasicInfo is null) return;
        var (look, wasLeader) = (LookOf(Model.Guild), EditButton.Object.Active);
        Model.ReloadYourGuildInfo();
        Model.OnlineMemberCounter.UpdateWithMembers(Player.GuildMembers);
        // Also without new records, since somebody may have left.
        Model.OnlineMemberCounter.RefreshCount();
        ShowOnlineMembers();
        EditButton.Object.Active = IsLeader;
        if (LookOf(Model.Guild) == look && wasLeader == IsLeader) return;
        ShowGuild();
        FollowHeight();

        static (string?, string?, string?) LookOf(GuildInfo? guild) => (guild?.Display, guild?.GuildEmblemId, guild?.Announcement);
    }

    private void SetupButtons()
    {
        // The chat stays open for a moment after the player has lost the guild.
        DetailsButton.Setup(_ => Navigate(GuildDetailsSceneModel.Open(""), Analytics.SerializedGuildInfo(Player.GuildInfo)));
        EditButton.Setup(_ => Navigate(new GuildCreateEditSceneModel(Player.GuildInfo, isCreate: false)));
        GiftsButton.Setup(_ => Navigate(new GuildGiftsSceneModel { Gifts = Player.Gifts ?? [] }));
        EditButton.Object.Active = IsLeader;
        QuorvikChatButton.Object.Active = !Data.TheQuorvikSettings.HideAllButtons;
        if (QuorvikChatButton.Object.Active) QuorvikChatButton.Setup(AssetLoader, []);
        ShowBadges();
    }

    private void ShowBadges()
    {
        var (gifts, guild) = (Player.Gifts?.Values.Sum() ?? 0, Player.GuildInfo!);
        GiftsButtonBadging.Active = gifts > 0;
        GiftsCount.Text = Util.Format("{0:N0}", gifts);
        ApplicantsBadge.Active = guild.ShowPendingJoinRequests;
        ApplicantsCount.Text = Util.Format("{0:N0}", guild.PendingJoinRequestsCount);
    }

    private static void Navigate(SceneModel model, string info = "", string gamerId = "")
    {
        Analytics.Instance.GuildNavigation(Player.GuildInfo, $"{Scene.GuildChat}", "", $"{model.Scene}", info, "", gamerId);
        SceneManager.Instance.PushScene(model);
    }
}
