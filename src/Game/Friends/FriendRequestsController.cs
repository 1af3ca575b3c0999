using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the players who want to become friends, with buttons for both answers. Several answers can be under way at once.</summary>
public sealed class FriendRequestsController : Component, IStaticLocalizer
{
    /// <summary>The space below each section.</summary>
    internal const float SectionSpacing = 10;

    private const string CardPrefab = "friends/request", FromScene = "FriendManagement|FriendRequest";

    private static readonly LocalizedString
        SORT_REQUESTS = LocalizedString.Create("SORT_REQUESTS", "Sort Requests"),
        FRIEND_REQUEST_PENDING_FORMAT = LocalizedString.Create("FRIEND_REQUEST_PENDING_FORMAT", "PENDING REQUESTS ({0}/{1})"),
        FRIEND_REQUEST_SLOTS_FORMAT = LocalizedString.Create("FRIEND_REQUEST_SLOTS_FORMAT", "{0} {0:plural(Slot/Slots)} Remaining"),
        FRIEND_REQUEST_REJECTING_ALL = LocalizedString.Create("FRIEND_REQUEST_REJECTING_ALL", "Rejecting all...");

    /// <summary>The players whose requests are being answered. Their buttons are disabled.</summary>
    private readonly HashSet<string> _answered = [];

    private FriendManagementModel _model = null!;
    private HeroListSection _section = null!;
    private ObjectPool _cardPool = null!;
    private Action _reloadTable = null!;

    [Set] public required CardTableHead SectionHeader { get; init; }

    /// <summary>The last line of the section.</summary>
    [Set] public required SceneObject SectionFooter { get; init; }
    [Set] public required Label FooterText { get; init; }
    [Set] public required DarkenButton RejectAllButton { get; init; }

    /// <summary>The parent of objects that are out of view.</summary>
    [Set] public required SceneObject PrefabContainer { get; init; }

    public bool HasPendingResponses => _answered.Count > 0;

    /// <summary>Empty without requests.</summary>
    public IEnumerable<ITableDataSourceSectionProvider> Sections => Requests.Count > 0 ? [_section] : [];

    private static Player Player => ProfileManager.Player;
    private static List<InboxFriendRequest> Requests => Player.FriendRequests ?? [];

    /// <param name="reloadTable">Called when other cards have to be shown.</param>
    public void Setup(FriendManagementModel model, Action reloadTable)
    {
        (_model, _reloadTable) = (model, reloadTable);
        _cardPool = ObjectPool.Of(CardPrefab, PrefabContainer);
        _section = new("Request", _cardPool, SetupCard, PrefabContainer)
        {
            HeaderObject = SectionHeader.Object, FooterObject = SectionFooter, Spacing = SectionSpacing,
        };
        SectionHeader.Setup(() => CardFilterModalModel.Open(_model.RequestsSorter!, SORT_REQUESTS).Then(this, OnSortSpecUpdated));
        RejectAllButton.Setup(_ => StartRoutine(RejectAll()));
        SetupSorter();
    }

    /// <summary>Takes the requests from the profile. The player's settings are kept.</summary>
    public void SetupSorter()
    {
        _model.RequestsSorter = FriendManagementModel.SorterFor(Requests.Select(static request => request.Inviter), _model.RequestsSorter);
        ResortRequests();
    }

    protected override void OnDestroyed() => _cardPool?.Destroy();

    private void OnSortSpecUpdated(CardFilterSpec spec)
    {
        _model.RequestsSorter!.CopySettings(spec);
        ResortRequests();
        _reloadTable();
    }

    private void ResortRequests()
    {
        _section.Heroes = _model.RequestsSorter!.FilterPlayers();
        SectionHeader.Show(FRIEND_REQUEST_PENDING_FORMAT.Format(Requests.Count, ConfigManager.Data.Settings.MaxFriendInvites), _model.RequestsSorter);
        FooterText.Text = FRIEND_REQUEST_SLOTS_FORMAT.Format(Player.MaxFriends - (Player.Friends?.Count ?? 0));
    }

    private void SetupCard(SceneObject item, SocialBasicInfo inviter)
    {
        var card = item.Need<FriendRequestsHeroCard>();
        card.Setup(inviter, canAnswer: !_answered.Contains(inviter.GamerId));
        card.Button.Setup(_ => OnRequestTapped(inviter));
        card.AcceptButton.Setup(_ => StartRoutine(Accept(card, inviter)));
        card.RejectButton.Setup(_ => StartRoutine(Reject(card, inviter)));
    }

    private void OnRequestTapped(SocialBasicInfo inviter)
    {
        if (_answered.Contains(inviter.GamerId) || Requests.Find(request => request.Inviter.GamerId == inviter.GamerId) is not { } request) return;
        _model.KeepSortSpecOnDismiss = true;
        Analytics.Instance.NavigationButtonPress($"{Scene.FriendManagement}", "FriendRequest", $"{Scene.PlayerProfile}", "", "", inviter.GamerId);
        SceneManager.Instance.PushScene(PlayerProfileSceneModel.ViewProfileWithFriendRequest(request, inviter));
    }

    // --- Answers. The response updates the profile, and thereby the list.

    private IEnumerator Accept(FriendRequestsHeroCard card, SocialBasicInfo inviter)
    {
        using var answer = new Answer(this, card, inviter);
        yield return card.Join();
        var response = ThriftServer.Instance.SendWithErrors(new AcceptFriendRequest(inviter.GamerId));
        yield return Wait(response, FriendErrors.FRIEND_REQUEST_ACCEPTING);
        if (response.Error is { } error) FriendErrors.ShowAcceptError(error, inviter.DisplayWithTag);
        else
        {
            AudioManager.Instance.PlayInterface(InterfaceSound.Reward);
            Analytics.Instance.FriendRequestAccept(inviter, FromScene);
        }
        PollingManager.Instance.ForcePollAll();
    }

    private IEnumerator Reject(FriendRequestsHeroCard card, SocialBasicInfo inviter)
    {
        using var answer = new Answer(this, card, inviter);
        yield return card.Fall();
        var response = ThriftServer.Instance.Send(new RejectFriendRequest(inviter.GamerId));
        yield return Wait(response, FriendErrors.FRIEND_REQUEST_REJECTING);
        if (response.Payload is not null) Analytics.Instance.FriendRequestReject(inviter, FromScene, $"{Guid.NewGuid()}");
    }

    private IEnumerator RejectAll()
    {
        // A request that is being accepted is still in the list, and would be rejected too.
        using (BlockableEventSystem.Instance.SceneInputBlocker())
            while (HasPendingResponses) yield return null;
        if (Requests.Count == 0) yield break;
        var inviters = Requests.ConvertAll(static request => request.Inviter);
        var response = ThriftServer.Instance.Send(new RejectAllFriendsRequest());
        yield return response.Blocking($"{FRIEND_REQUEST_REJECTING_ALL}");
        if (response.Payload is not null) Analytics.Instance.FriendRequestRejectAll(inviters, FromScene, $"{Guid.NewGuid()}");
    }

    private static IEnumerator Wait(ThriftServer.BaseResponse response, LocalizedString text)
    {
        var spinner = ChromeManager.Instance.RequestSpinner(0, $"{text}");
        try { yield return response; }
        finally { ChromeManager.Instance.SpinnerDone(spinner); }
    }

    /// <summary>Disables the buttons of a card while its request is being answered.</summary>
    private sealed class Answer : IDisposable
    {
        private readonly FriendRequestsController _requests;
        private readonly FriendRequestsHeroCard _card;
        private readonly SocialBasicInfo _inviter;

        public Answer(FriendRequestsController requests, FriendRequestsHeroCard card, SocialBasicInfo inviter)
        {
            (_requests, _card, _inviter) = (requests, card, inviter);
            _requests._answered.Add(inviter.GamerId);
            _card.CanAnswer = false;
        }

        /// <summary>The card may show somebody else by now.</summary>
        public void Dispose()
        {
            _requests._answered.Remove(_inviter.GamerId);
            if (!_card.IsAlive() || _card.Player != _inviter) return;
            _card.CanAnswer = true;
            _card.Stand();
        }
    }
}
