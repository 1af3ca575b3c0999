using System.Numerics;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

// The table with the messages.
public sealed partial class GuildChatSceneController : ITableDataSource, IUpdate
{
    private const string OthersMessagePrefab = "guilds/chatOthers", OwnMessagePrefab = "guilds/chatOwn",
        SystemMessagePrefab = "guilds/chatSystem", SystemMessagePortraitPrefab = "guilds/chatSystemPortrait",
        EmptyChatPrefab = "guilds/chatEmpty", EmptyChatInviteFriendsPrefab = "guilds/chatEmptyInvite";

    private ChatRows _rows = null!;
    private GuildChatList _activeMessages = new([]);
    private float _lastUpdateRealTimeSeconds;
    private DateTime _agesShownAt;
    private float _height;

    [Set] public required TableRect TableRect { get; init; }

    /// <summary>The parent of rows that are out of view.</summary>
    [Set] public required SceneObject PrefabContainer { get; init; }

    /// <summary>Whether the newest message is in view.</summary>
    private bool IsAtEnd => _activeMessages.Count == 0
        || TableRect.VisibleIndexPaths(includeOffscreen: false, fullyContained: false).Exists(path => path.Index == _activeMessages.Count - 1);

    public int NumberOfSections(TableRect tableRect) => 1;
    public int NumberOfItems(TableRect tableRect, int section) => Math.Max(1, _activeMessages.Count);

    public Vector2 SizeForItem(TableRect tableRect, int section, int index)
    {
        if (_activeMessages.Count == 0) return new(tableRect.Rect.Width, tableRect.Rect.Height - ChatTable.TopMargin);
        var message = _activeMessages.GetAtIndex(index);
        return new(tableRect.Rect.Width, _rows.HeightOf(PrefabFor(message), message));
    }

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        if (_activeMessages.Count == 0) return EmptyChat();
        var message = _activeMessages.GetAtIndex(index);
        var row = _rows.Make(PrefabFor(message), message, _activeMessages.IsPending(message), AssetLoader);
        row.Object.Name = $"Message_{index}";
        if (row.AvatarRoot.Live() is not { } avatar) return row.Object;
        var canOpen = message.Member?.InSameGuild(Player) == true && message.Member.GamerId != Player.BasicInfo?.GamerId
            && !GuildChatMessageView.IsFromSystem(message);
        avatar.Setup(canOpen ? OnAvatarPressed : null, message.Member);
        avatar.Enabled = canOpen;
        return row.Object;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => PoolableObject.Release(obj);

    protected override void OnDestroyed()
    {
        _rows?.Destroy();
        base.OnDestroyed();
    }

    private static string PrefabFor(GuildChatMessage message) =>
        GuildChatMessageView.IsFromSystem(message)
            ? string.IsNullOrEmpty(message.Member!.LeaderConfigHeroId) ? SystemMessagePrefab : SystemMessagePortraitPrefab
        : message.Member?.GamerId == Player.BasicInfo?.GamerId ? OwnMessagePrefab
        : OthersMessagePrefab;

    private static void OnAvatarPressed(object? member)
    {
        var sender = (SocialBasicInfo)member!;
        Navigate(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(sender), "View", sender.GamerId);
    }

    private void SetupMessages()
    {
        Player.GuildChatUnseen.Count = 0;
        (_rows, _activeMessages) = (new(PrefabContainer), new(Model.Messages));
        _lastUpdateRealTimeSeconds = Player.GuildChatLastUpdateRealTimeSeconds;
        Model.OnlineMemberCounter.UpdateWithMembers(Player.GuildMembers);
        Model.OnlineMemberCounter.UpdateWithMessages(_activeMessages.ToList());
    }

    private SceneObject EmptyChat()
    {
        var isAlone = Player.GuildMembers is not { Count: > 1 };
        var row = _rows.Make(isAlone ? EmptyChatInviteFriendsPrefab : EmptyChatPrefab);
        row.GetBelow<DarkenButton>()?.Setup(static _ => Navigate(new GuildInviteFriendModel()));
        return row;
    }

    /// <summary>Keeps the distance from the top, so that rows in view don't move.</summary>
    private void ReloadTable()
    {
        TableRect.DataSource = this;
        TableRect.ReloadMessages();
        ShowRows();
    }

    private void FollowHeight()
    {
        if (TableRect.Rect.Height == _height) return;
        TableRect.KeepLowerEdge(_height);
        ShowRows();
    }

    private void ShowRows()
    {
        TableRect.ReloadUI(reloadEverything: false);
        (_agesShownAt, _height) = (ServerTimeManager.Instance.GetUTC(), TableRect.Rect.Height);
    }

    private void RefreshAges()
    {
        if (!ChatTable.HasAged(_agesShownAt)) return;
        TableRect.ReloadUI(reloadEverything: true);
        _agesShownAt = ServerTimeManager.Instance.GetUTC();
    }

    /// <summary>Changes the messages. A reader further up stays at the same place; others follow the newest message.</summary>
    /// <param name="toEnd">Whether to scroll to the newest message in any case.</param>
    private void ChangeMessages(Action change, bool toEnd = false)
    {
        toEnd |= IsAtEnd;
        // The rows have to be returned before the list changes, since they are identified by their index.
        TableRect.RecycleChildren(recycleAll: true);
        change();
        if (toEnd) _activeMessages.Shorten(Data.GuildSettings.MaxChatDisplayHistory);
        ReloadTable();
        if (toEnd) TableRect.ScrollTarget = 0;
    }

    /// <summary>Takes the messages that a poll has brought. While the player's own are being sent, their responses do so.</summary>
    private void RefreshMessagesIfNew()
    {
        if (_sending > 0 || _lastUpdateRealTimeSeconds >= Player.GuildChatLastUpdateRealTimeSeconds) return;
        TakeNewMessages();
    }

    private void TakeNewMessages()
    {
        Player.GuildChatUnseen.Count = 0;
        _lastUpdateRealTimeSeconds = Player.GuildChatLastUpdateRealTimeSeconds;
        if (!_activeMessages.HasNews(Player.AllGuildChatMessages)) return;
        List<GuildChatMessage> news = [];
        ChangeMessages(() => news = _activeMessages.UpdateMessages(Player.AllGuildChatMessages));
        ChatTable.Announce(news);
        TableRect.PlayArrival(_activeMessages, news.Where(static message => message.Member?.GamerId != Player.BasicInfo?.GamerId));
        Model.OnlineMemberCounter.UpdateWithMessages(news);
        ShowOnlineMembers();
    }
}
