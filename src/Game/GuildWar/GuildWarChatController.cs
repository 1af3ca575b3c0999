using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the chat of a match, in which players write while it runs.</summary>
public sealed class GuildWarChatController : GuildWarMatchController<GuildWarChatModel>, ITableDataSource, IUpdate, IStaticLocalizer
{
    private const string EmptyTemplate = "guildWar/chatEmpty", OwnTemplate = "guilds/chatOwn", GuildTemplate = "guilds/chatOthers",
        EnemyTemplate = "guildWar/chatEnemy", SystemTemplate = "guilds/chatSystem";

    private static readonly LocalizedString GUILDWAR_CHAT_TITLE_FORMAT = LocalizedString.Create("GUILDWAR_CHAT_TITLE_FORMAT", "{0} VS {1}");

    private GuildChatList _messages = new([]);
    private ChatRows _rows = null!;
    private bool _isSetup;
    private float _height;
    private DateTime _agesShownAt;

    [Set] public required TableRect TableRect { get; init; }

    /// <summary>The parent of rows that are out of view.</summary>
    [Set] public required SceneObject Store { get; init; }

    [Set] public required InputField MessageField { get; init; }
    [Set] public required DarkenButton ChatButton { get; init; }

    /// <summary>Hidden for those who can't write.</summary>
    [Set] public required SceneObject Input { get; init; }

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        GuildWarMatchDetails match = null!;
        yield return GuildWarSample.LoadMatch(loaded => match = loaded);
        if (PollingManager.Instance.GetPollingModule<GuildWarMatchPoll>() is { } poll) poll.MatchDetails = match;
        callback(new GuildWarChatModel(match, isShowingCurrentMatch: true));
    }

    protected override void ShowMatch()
    {
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(),
            GUILDWAR_CHAT_TITLE_FORMAT.Format(Match.OurGuildInfo?.DisplayTag ?? "", Match.TheirGuildInfo?.DisplayTag ?? ""));
        (_rows, _messages) = (new(Store), new(Match.ChatMessages));
        Match.UnseenChatCount = 0;
        ChatInput.Setup(MessageField, ChatButton, SendMessage);
        Input.Active = Match.IsMyPlayerInMatch() && !Match.IsExpired();
        TableRect.DataSource = this;
        Reload(toEnd: true);
        _isSetup = true;
    }

    /// <summary>The newest messages are at the bottom.</summary>
    public override void ScrollToVerticalPosition(float pos, bool animate) => base.ScrollToVerticalPosition(1 - pos, animate);

    public void Update()
    {
        if (!_isSetup) return;
        if (Input.Active && Match.IsEnded()) Input.Active = false;
        if (TableRect.Rect.Height != _height)
        {
            TableRect.KeepLowerEdge(_height);
            ShowRows();
        }
        if (Match.UnseenChatCount > 0) TakeNewMessages();
        if (ChatTable.HasAged(_agesShownAt)) ShowRows();
    }

    public override IEnumerator ControllerWillDisappear()
    {
        _isSetup = false;
        yield break;
    }

    public int NumberOfSections(TableRect tableRect) => 1;
    public int NumberOfItems(TableRect tableRect, int section) => Math.Max(1, _messages.Count);

    public Vector2 SizeForItem(TableRect tableRect, int section, int index)
    {
        if (_messages.Count == 0) return new(tableRect.Rect.Width, tableRect.Rect.Height - ChatTable.TopMargin);
        var message = _messages.GetAtIndex(index);
        return new(tableRect.Rect.Width, _rows.HeightOf(TemplateFor(message), message));
    }

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        if (_messages.Count == 0) return _rows.Make(EmptyTemplate);
        var message = _messages.GetAtIndex(index);
        var row = _rows.Make(TemplateFor(message), message, _messages.IsPending(message), AssetLoader);
        if (row.AvatarRoot.Live() is { } avatar) avatar.Enabled = false;
        return row.Object;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => PoolableObject.Release(obj);

    protected override void OnDestroyed()
    {
        _rows?.Destroy();
        base.OnDestroyed();
    }

    private string TemplateFor(GuildChatMessage message) =>
        GuildChatMessageView.IsFromSystem(message) ? SystemTemplate
        : message.Member?.GamerId == ProfileManager.Player?.BasicInfo?.GamerId ? OwnTemplate
        : Match.IsOnSameTeam(message.Member?.GamerId, GuildWarMatch.Side.Theirs) ? EnemyTemplate : GuildTemplate;

    /// <param name="toEnd">Otherwise, the list keeps its distance from the top, so that rows in view don't move.</param>
    private void Reload(bool toEnd)
    {
        TableRect.ReloadMessages();
        if (toEnd) TableRect.VerticalNormalizedPosition = 0;
        ShowRows();
    }

    private void ShowRows()
    {
        TableRect.ReloadUI(reloadEverything: true);
        (_agesShownAt, _height) = (ServerTimeManager.Instance.GetUTC(), TableRect.Rect.Height);
    }

    private bool IsAtEnd => TableRect.VisibleIndexPaths(includeOffscreen: false, fullyContained: false).Exists(path => path.Index >= _messages.Count - 1);

    /// <summary>The list only moves if the player was looking at its end.</summary>
    private void TakeNewMessages()
    {
        var wasAtEnd = IsAtEnd;
        Match.UnseenChatCount = 0;
        var news = _messages.UpdateMessages(Match.ChatMessages);
        if (news.Count == 0) return;
        ChatTable.Announce(news);
        Reload(wasAtEnd);
    }

    private void SendMessage()
    {
        if (ChatInput.Take(MessageField) is { } message) StartRoutine(Submit(message));
    }

    /// <summary>Shows the message at once. If the server refuses it, it returns to the field.</summary>
    private IEnumerator Submit(GuildChatMessage message)
    {
        _messages.AddPendingMessage(message);
        Reload(toEnd: true);
        Analytics.Instance.GuildWarMessage(Match, message.ClientGuid);
        var response = ThriftServer.Instance.Send(new GuildWarChatPostRequest(Match.GuildWarMatchId, message.Message, message.ClientGuid));
        yield return response;
        var wasAtEnd = IsAtEnd;
        Match.SetWithResponse(response.Payload);
        if (response.Payload is null)
        {
            _messages.RemovePendingMessage(message);
            ChatInput.Return(MessageField, message);
        }
        else _messages.UpdateMessages(Match.ChatMessages);
        Match.UnseenChatCount = 0;
        if (_isSetup) Reload(wasAtEnd);
    }
}
