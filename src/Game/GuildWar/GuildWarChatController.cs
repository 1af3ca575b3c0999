using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the chat of a match, in which players write while it runs.</summary>
public sealed class GuildWarChatController : SceneController<GuildWarChatModel>, ITableDataSource, IUpdate, IStaticLocalizer
{
    private const string EmptyTemplate = "guildWar/chatEmpty", OwnTemplate = "guilds/chatOwn", GuildTemplate = "guilds/chatOthers",
        EnemyTemplate = "guildWar/chatEnemy", SystemTemplate = "guilds/chatSystem";

    private static readonly LocalizedString GUILDWAR_CHAT_TITLE_FORMAT = LocalizedString.Create("GUILDWAR_CHAT_TITLE_FORMAT", "{0} VS {1}");

    private readonly Dictionary<string, ObjectPool> _pools = [];
    private readonly Dictionary<string, float> _extraHeights = [];
    private GuildChatList _messages = new([]);
    private bool _isSetup;

    [Set] public required TableRect TableRect { get; init; }

    /// <summary>The parent of rows that are out of view.</summary>
    [Set] public required SceneObject Store { get; init; }

    [Set] public required InputField MessageField { get; init; }
    [Set] public required DarkenButton ChatButton { get; init; }

    /// <summary>Hidden for those who can't write.</summary>
    [Set] public required SceneObject Input { get; init; }

    private GuildWarMatchDetails Match => Model!.MatchDetails;

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        GuildWarMatchDetails match = null!;
        yield return GuildWarSample.LoadMatch(loaded => match = loaded);
        if (PollingManager.Instance.GetPollingModule<GuildWarMatchPoll>() is { } poll) poll.MatchDetails = match;
        callback(new GuildWarChatModel(match, isShowingCurrentMatch: true));
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(),
            GUILDWAR_CHAT_TITLE_FORMAT.Format(Match.OurGuildInfo?.DisplayTag ?? "", Match.TheirGuildInfo?.DisplayTag ?? ""));
        _messages = new(Match.ChatMessages);
        Match.UnseenChatCount = 0;
        MessageField.Limit = ConfigManager.Data.GuildSettings.MaxChatMessageLength;
        MessageField.Validator = TextInputFilter.ValidateInputAllowEmoji;
        MessageField.OnEnded.Add(why =>
        {
            if (why == EditEnd.Enter) SendMessage();
        });
        ChatButton.Setup(_ =>
        {
            if (string.IsNullOrWhiteSpace(MessageField.Text)) MessageField.Edit();
            else SendMessage();
        });
        Input.Active = Match.IsMyPlayerInMatch() && !Match.IsExpired();
        TableRect.DataSource = this;
        Reload(toEnd: true);
        _isSetup = true;
        yield break;
    }

    public void Update()
    {
        if (!_isSetup) return;
        if (Input.Active && Match.IsEnded()) Input.Active = false;
        if (Match.UnseenChatCount > 0) TakeNewMessages();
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
        if (_messages.Count == 0) return PoolFor(EmptyTemplate).ReferencedObject!.Rect.Size;
        var message = _messages.GetAtIndex(index);
        var row = PoolFor(TemplateFor(message)).ReferencedObject!;
        if (!_extraHeights.TryGetValue(message.ClientGuid, out var extra))
            _extraHeights[message.ClientGuid] = extra = row.GetBelow<GuildChatMessageSizingText>(inactiveToo: true)!.ExtraHeight(message.Message);
        return new(tableRect.Rect.Width, row.Rect.Height + extra);
    }

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        if (_messages.Count == 0) return PoolFor(EmptyTemplate).SpawnObject();
        var message = _messages.GetAtIndex(index);
        var row = PoolFor(TemplateFor(message)).SpawnObject();
        var view = row.Need<GuildChatMessageView>();
        view.Setup(message, AssetLoader, []);
        view.ShowPending(_messages.IsPending(message));
        if (view.AvatarRoot.Live() is { } avatar) avatar.Enabled = false;
        return row;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => PoolableObject.Release(obj);

    protected override void OnDestroyed()
    {
        foreach (var pool in _pools.Values) pool.Destroy();
        base.OnDestroyed();
    }

    private string TemplateFor(GuildChatMessage message) =>
        GuildChatMessageView.IsFromSystem(message) ? SystemTemplate
        : message.Member?.GamerId == ProfileManager.Player?.BasicInfo?.GamerId ? OwnTemplate
        : Match.IsOnSameTeam(message.Member?.GamerId, GuildWarMatch.Side.Theirs) ? EnemyTemplate : GuildTemplate;

    private ObjectPool PoolFor(string template)
    {
        if (!_pools.TryGetValue(template, out var pool)) _pools[template] = pool = ObjectPool.Of(template, Store);
        return pool;
    }

    private void Reload(bool toEnd)
    {
        var position = TableRect.VerticalNormalizedPosition;
        TableRect.ReloadMessages();
        TableRect.VerticalNormalizedPosition = toEnd ? 0 : position;
        TableRect.ReloadUI(reloadEverything: true);
    }

    /// <summary>The list only moves if the player was looking at its end.</summary>
    private void TakeNewMessages()
    {
        var wasAtEnd = TableRect.VisibleIndexPaths(includeOffscreen: false, fullyContained: false).Exists(path => path.Index >= _messages.Count - 1);
        Match.UnseenChatCount = 0;
        var news = _messages.UpdateMessages(Match.ChatMessages);
        if (news.Count == 0) return;
        ChatTable.Announce(news);
        Reload(wasAtEnd);
    }

    private void SendMessage()
    {
        var text = MessageField.Text.Trim();
        MessageField.Text = "";
        if (text == "") return;
        var now = DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC());
        StartRoutine(Submit(new(now, ProfileManager.Player!.GetSocialBasicInfo()!, text, $"{Guid.NewGuid()}")));
    }

    /// <summary>Shows the message at once. If the server refuses it, it returns to the field.</summary>
    private IEnumerator Submit(GuildChatMessage message)
    {
        _messages.AddPendingMessage(message);
        Reload(toEnd: true);
        Analytics.Instance.GuildWarMessage(Match, message.ClientGuid);
        var response = ThriftServer.Instance.Send(new GuildWarChatPostRequest(Match.GuildWarMatchId, message.Message, message.ClientGuid));
        yield return response;
        Match.SetWithResponse(response.Payload);
        if (response.Payload is null)
        {
            _messages.RemovePendingMessage(message);
            if (MessageField.Text == "") MessageField.Text = message.Message;
        }
        else _messages.UpdateMessages(Match.ChatMessages);
        Match.UnseenChatCount = 0;
        if (_isSetup) Reload(toEnd: true);
    }
}
