using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Lists the players of one side, the leader first and the others by strength. Rows change in place, so that the list keeps its
/// position while others fight.
/// </summary>
public sealed class GuildWarPlayerListController : GuildWarMatchController<GuildWarPlayerListModel>, IUpdate, IStaticLocalizer
{
    private const string AttacksTemplate = "guildWar/attacks";

    /// <summary>The number of items that fit into a window.</summary>
    private const int MostVisible = 12;

    private static readonly Color OurColor = Color.Parse("#6a3a9a"), TheirColor = Color.Parse("#b8402a"), NewsColor = Color.Parse("#2a7a72");

    private static readonly LocalizedString
        GUILDWAR_PLAYERLIST_YOURGUILD = LocalizedString.Create("GUILDWAR_PLAYERLIST_YOURGUILD", "YOUR GUILD"),
        GUILDWAR_PLAYERLIST_CURRENTWAR = LocalizedString.Create("GUILDWAR_PLAYERLIST_CURRENTWAR", "CURRENT BATTLE"),
        GUILDWAR_PLAYERLIST_EMPTY_PLACES = LocalizedString.Create("GUILDWAR_PLAYERLIST_EMPTY_PLACES", "Empty places: {0:N0}"),
        GUILDWAR_PLAYERLIST_NO_CHAT = LocalizedString.Create("GUILDWAR_PLAYERLIST_NO_CHAT", "Plan your attack together");

    private readonly Dictionary<string, GuildWarPlayerInfoView> _rows = [];
    private readonly Dictionary<string, (int Killed, int Cleared, int Attacks, string? Attacker, string Name, GuildMemberType? Rank)> _shown = [];
    private int _revision, _unseenChat = -1;
    private bool _isSetup, _wasEnded;
    private DateTime _chatShownAt;

    [Set] public required ScrollView Page { get; init; }
    [Set] public required SceneObject List { get; init; }

    /// <summary>Both guilds. Shown above the opponents of the running match, as is the player's team.</summary>
    [Set] public required GuildWarMatchDetailsView GuildStats { get; init; }

    [Set] public required DarkenButton OurGuildBanner { get; init; }
    [Set] public required SceneObject TeamSelector { get; init; }
    [Set] public required Label TeamName { get; init; }
    [Set] public required Label TeamPower { get; init; }
    [Set] public required TeamScrollCardView ScrollView { get; init; }
    [Set] public required DarkenButton TeamButton { get; init; }

    [Set] public required SceneObject MembersHead { get; init; }

    /// <summary>Separates the leader from the others.</summary>
    [Set] public required SceneObject Divider { get; init; }

    [Set] public required SceneObject KilledHead { get; init; }
    [Set] public required SceneObject FreeKillsHead { get; init; }
    [Set] public required SceneObject FreeKills { get; init; }
    [Set] public required Label EmptyPlaces { get; init; }
    [Set] public required Label FreeKillCount { get; init; }
    [Set] public required string RowTemplate { get; init; }

    /// <summary>The latest message of the war's chat. Finished matches have none, and the list takes its place.</summary>
    [Set] public required DarkenButton ChatItem { get; init; }
    [Set] public required SceneObject ChatShade { get; init; }

    /// <summary>The sender's leader, or the icon if nobody has sent anything.</summary>
    [Set] public required HeroPortrait ChatFace { get; init; }
    [Set] public required SceneObject ChatIcon { get; init; }

    [Set] public required Label ChatSender { get; init; }
    [Set] public required Label ChatTime { get; init; }
    [Set] public required Label ChatMessage { get; init; }
    [Set] public required Label UnseenChat { get; init; }

    private GuildWarMatch.Side Side => Model.DisplaySide;
    private bool ShowsOpponents => Model.IsShowingCurrentMatch && Side == GuildWarMatch.Side.Theirs;

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        yield return GuildWarSample.JoinMatch();
        callback(GuildWarPlayerListModel.GoToCurrentMatch(GuildWarSample.Match!));
    }

    protected override void ShowMatch()
    {
        var guild = Match.GetGuildInfo(Side)?.Display ?? "";
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(),
            ShowsOpponents ? $"{GUILDWAR_PLAYERLIST_CURRENTWAR}" : Side == GuildWarMatch.Side.Ours ? $"{GUILDWAR_PLAYERLIST_YOURGUILD}" : guild);
        if (ShowsOpponents)
            NavigationBar.RightContainer.Make(AttacksTemplate).Need<GuildWarAttacks>().Show(Match.GuildWarActivity, Match.GetMyRemainingAttacks());
        GuildStats.DisplaySide = Side;
        GuildStats.Object.Active = TeamSelector.Active = ShowsOpponents;
        MembersHead.Active = !ShowsOpponents;
        ChatItem.Object.Active = ChatShade.Active = Model.IsShowingCurrentMatch;
        if (!Model.IsShowingCurrentMatch) Page.Rect.OffsetMin = Vector2.Zero;
        OurGuildBanner.Setup(_ =>
            Open(new GuildWarPlayerListModel(Match, GuildWarMatch.Side.Ours, Model.IsShowingCurrentMatch) { ScrollUtil = Model.ScrollUtil }), null, "info");
        TeamButton.Setup(_ => Open(GuildWarEnemyDetailsModel.ForPreparation(Match, Model.ScrollUtil)), null, "changeteam");
        ChatItem.Setup(_ => Open(new GuildWarChatModel(Match, Model.IsShowingCurrentMatch)), null, "chat");
        Model.ScrollUtil.CleanseScrolls();
        ScrollView.ScrollCardPressed += OnScrollPressed;
        ScrollView.LoadWithScrolls(Model.ScrollUtil.Scrolls, ProfileManager.Player);
        ShowTeam();
        ShowPlayers();
        _isSetup = true;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        foreach (var (index, item) in List.Children.Where(static item => item.Active).Take(MostVisible).Index()) item.Rise(index);
        yield break;
    }

    public void Update()
    {
        if (!_isSetup) return;
        if (_revision != Match.RevisionHash || _wasEnded != Match.IsEnded()) ShowPlayers();
        if (_unseenChat != Match.UnseenChatCount || ChatTable.HasAged(_chatShownAt)) ShowChat();
    }

    public override IEnumerator ControllerWillDisappear()
    {
        _isSetup = false;
        yield break;
    }

    private static void Open(SceneModel model) => SceneManager.Instance.PushScene(model);

    private void ShowTeam()
    {
        var (player, teams) = (ProfileManager.Player, TeamUtil.Instance);
        var (group, index) = teams.GetTeamIndexForSituation(Match.GuildWarActivity);
        if (teams.GetTeamGroup(group).Teams.ElementAtOrDefault(index) is not { } team) return;
        TeamName.Text = TeamNames.HeadingOf(team, index);
        TeamPower.Text = LocalizedCardStrings.POWER_FORMAT_NOPRECISION_METRIC.Format(team.ComputeTeamPower(player, Model.ScrollUtil.Scrolls));
    }

    private void ShowPlayers()
    {
        (_revision, _wasEnded) = (Match.RevisionHash, Match.IsEnded());
        if (ShowsOpponents) GuildStats.Setup(Match, AssetLoader, []);
        var leaderType = ConfigManager.Data.GuildSettings.GuildLeaderType;
        var isOurGuild = Side == GuildWarMatch.Side.Ours;
        var players = Match.GetPlayerList(Side)
            .OrderByDescending(player => !player.IsListedAsKilled(isOurGuild) && player.SocialBasicInfo.GuildBasicInfo?.MemberType == leaderType)
            .ThenByDescending(static player => player.DefenseTeamPower)
            .ThenBy(static player => player.SocialBasicInfo.GuildBasicInfo?.JoinTime).ToLookup(player => player.IsListedAsKilled(isOurGuild));
        var (alive, killed) = (players[false].ToList(), players[true].ToList());
        var hasLeader = alive.Count > 1 && alive[0].SocialBasicInfo.GuildBasicInfo?.MemberType == leaderType;
        var free = Match.GetNumFreeKillsFromTheirSide(Side);
        Divider.Active = hasLeader;
        KilledHead.Active = killed.Count > 0;
        FreeKillsHead.Active = free > 0;
        FreeKills.Active = free > 0;
        EmptyPlaces.Text = GUILDWAR_PLAYERLIST_EMPTY_PLACES.Format(Match.GetNumUnfilledPlayerSlots(Side));
        FreeKillCount.Text = Util.Format("+{0:N0}", free);

        var order = alive.ConvertAll(RowOf);
        if (hasLeader) order.Insert(1, Divider);
        order.Add(KilledHead);
        order.AddRange(killed.ConvertAll(RowOf));
        order.AddRange([FreeKillsHead, FreeKills]);
        var first = MembersHead.SiblingIndex + 1;
        foreach (var (index, item) in order.Index()) item.SiblingIndex = first + index;
        foreach (var gone in _rows.Keys.Except(Match.GetPlayerList(Side).Select(static player => player.SocialBasicInfo.GamerId)).ToArray())
        {
            _rows.Remove(gone, out var row);
            row!.Object.Destroy();
        }
    }

    /// <summary>Returns the row of a player, and updates it if the player has changed.</summary>
    private SceneObject RowOf(GuildWarPlayerInfo player)
    {
        var card = player.SocialBasicInfo;
        var (id, state) = (card.GamerId, (player.GetKilledCount(), player.WavesCleared, player.RemainingAttacks, player.Attacker?.GamerId, card.Display,
            card.GuildBasicInfo?.MemberType));
        if (!_rows.TryGetValue(id, out var row)) _rows[id] = row = List.Make(RowTemplate).Need<GuildWarPlayerInfoView>();
        else if (_shown[id] == state) return row.Object;
        _shown[id] = state;
        row.Setup(player, Side == GuildWarMatch.Side.Ours, AssetLoader,
            () => Open(GuildWarEnemyDetailsModel.ModelForGuildWar(id, Match, Model.IsShowingCurrentMatch, Model.ScrollUtil)));
        return row.Object;
    }

    private void ShowChat()
    {
        (_unseenChat, _chatShownAt) = (Match.UnseenChatCount, ServerTimeManager.Instance.GetUTC());
        var message = Match.ChatMessages.LastOrDefault();
        var sender = message is null || GuildChatMessageView.IsFromSystem(message) ? null : message.Member;
        var leader = sender?.GetProfileHero(ConfigManager.Data);
        (ChatFace.Object.Active, ChatIcon.Active) = (leader is not null, leader is null);
        if (leader is { ConfigHero: not null }) ChatFace.Show(leader.HeroAsset);
        // News of the match have its name as their sender.
        ChatSender.Text = message is null ? "" : sender?.Display ?? $"{Match.GuildWarActivity.Display}";
        ChatSender.Color = sender is null ? NewsColor : Match.IsOnSameTeam(sender.GamerId, GuildWarMatch.Side.Theirs) ? TheirColor : OurColor;
        ChatTime.Text = message?.CreateTime.DateUnitSinceNow() ?? "";
        ChatMessage.Text = message?.Message ?? $"{GUILDWAR_PLAYERLIST_NO_CHAT}";
        UnseenChat.Text = Util.Format("{0:N0}", _unseenChat);
        UnseenChat.Object.Parent!.Active = _unseenChat > 0;
    }

    private void OnScrollPressed(string? scrollId, int slot)
    {
        var util = Model.ScrollUtil;
        if (scrollId is null)
        {
            Analytics.Instance.NavigationButtonPress($"{Scene.GuildWarPlayerList}", $"TeamViewTap|{slot}", $"{Scene.TeamAddHeroSelection}", "");
            Open(TeamAddHeroSelectionSceneModel.ModelForTeamScrollEquip(null, util));
        }
        else Open(new ScrollDetailsSceneModel
        {
            Scrolls = [.. util.Scrolls], ScrollIndex = slot, ScrollUtil = util, DisablePagingIndicator = false,
            Buttons = [ScrollDetailsSceneModel.ButtonType.Swap, ScrollDetailsSceneModel.ButtonType.Unequip, ScrollDetailsSceneModel.ButtonType.Sell],
        });
    }
}
