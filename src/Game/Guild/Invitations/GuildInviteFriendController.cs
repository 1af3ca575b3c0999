using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Guild;
using QV.Server;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the player's friends, and invites them to the guild.</summary>
public sealed class GuildInviteFriendController : SceneController<GuildInviteFriendModel>, ITableDataSource, IStaticLocalizer
{
    public static readonly LocalizedString GUILDINVITEFRIEND_TITLE = LocalizedString.Create("GUILDINVITEFRIEND_TITLE", "INVITE FRIEND");

    internal static readonly LocalizedString GUILDINVITEFRIENDS_TITLE = LocalizedString.Create("GUILDINVITEFRIENDS_TITLE", "INVITE FRIENDS");

    private static readonly LocalizedString
        GUILDINVITEFRIENDS_INVITEMSG = LocalizedString.Create("GUILDINVITEFRIENDS_INVITEMSG", "Invite friends to join your guild"),
        GUILDINVITEFRIENDS_NOFRIENDS = LocalizedString.Create("GUILDINVITEFRIENDS_NOFRIENDS", "You don't have any friends available to join a guild."),
        GUILDINVITEFRIENDS_NOMATCH = LocalizedString.Create("GUILDINVITEFRIENDS_NOMATCH", "None of your friends match the filter."),
        GUILDINVITEFRIENDS_INVITE = LocalizedString.Create("GUILDINVITEFRIENDS_INVITE", "INVITE"),
        GUILDINVITEFRIENDS_SENT = LocalizedString.Create("GUILDINVITEFRIENDS_SENT", "INVITE SENT"),
        GUILDINVITEFRIENDS_INVITING = LocalizedString.Create("GUILDINVITEFRIENDS_INVITING", "INVITING...");

    private const string FriendCardPrefab = "guilds/inviteCard";
    private const int ItemsPerRow = 3;

    private CardFilterSpec _heroSorter = null!;
    private List<Profile.Hero> _filteredHeroes = [];
    private ObjectPool _friendCardObjectPool = null!;

    [Set] public required TableRect TableRect { get; init; }
    [Set] public required SceneObject PrefabContainer { get; init; }

    /// <summary>The line above the friends, or in place of them.</summary>
    [Set] public required SceneObject TextRow { get; init; }
    [Set] public required Label Text { get; init; }

    /// <summary>Shown to players without friends, with a button that leads to the search for some.</summary>
    [Set] public required SceneObject Nobody { get; init; }
    [Set] public required DarkenButton SearchButton { get; init; }

    private static Data Data => ConfigManager.Data;
    private static Player Player => ProfileManager.Player;

    public override SceneModel DebugSceneModel()
    {
        SampleGuild.Join();
        SampleFriends.Add();
        return new GuildInviteFriendModel();
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        var mates = Player.GuildMembers?.Select(static mate => mate.GamerId).ToHashSet() ?? [];
        var friends = (Player.Friends ?? []).Values.Where(friend => !mates.Contains(friend.GamerId));
        _heroSorter = CardFilterManager.NewPlayerFilter([.. friends.Select(static friend => friend.GetProfileHero(Data))]);
        if (Model.HeroSortSpec is { } saved) _heroSorter.CopySettings(saved);
        Model.HeroSortSpec = _heroSorter;
        _friendCardObjectPool = ObjectPool.Of(FriendCardPrefab, PrefabContainer);
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model.Title, sortFilterButtonAction: _ => OnSortButtonPressed(),
            isSortOn: _heroSorter.HasSetFilters);
        Nobody.Active = _heroSorter.Heroes is not { Count: > 0 };
        SearchButton.Setup(static _ => NavigationUtil.Open(new FriendManagementModel()));
        TableRect.DataSource = this;
        Reload();
        StartRoutine(SetupTutorial());
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        TableRect.PlayRowEntrance();
        yield break;
    }

    public override void ControllerDidDisappear()
    {
        Model.HeroSortSpec = null;
        TableRect.SkipUpdateTableRect = true;
        TableRect.RecycleChildren(recycleAll: true);
    }

    public int NumberOfSections(TableRect tableRect) => 1;
    public int NumberOfItems(TableRect tableRect, int section) => _filteredHeroes.Count;

    public Vector2 SizeForItem(TableRect tableRect, int section, int index)
    {
        var (width, template) = (tableRect.Rect.Width / ItemsPerRow + 3.5f, _friendCardObjectPool.ReferencedObject.Rect.Size);
        return new(width, width * template.Y / template.X);
    }

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        var (item, friend) = (_friendCardObjectPool.SpawnObject(), _filteredHeroes[index].Owner!);
        var card = item.Need<GuildInviteSelectionHeroCard>();
        card.Setup(friend);
        ShowInvitation(card, friend);
        return item;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => PoolableObject.Release(obj);
    public Vector2 SizeForHeader(TableRect tableRect, int section) => TextRow.Rect.Size;
    public SceneObject? HeaderItem(TableRect tableRect, int section) => TextRow;
    public void RecycleHeader(TableRect tableRect, int section, SceneObject obj) => obj.SetParent(PrefabContainer);

    protected override void OnDestroyed()
    {
        _friendCardObjectPool?.Destroy();
        base.OnDestroyed();
    }

    private void Reload()
    {
        TableRect.RecycleChildren(recycleAll: true);
        _filteredHeroes = _heroSorter.FilterPlayers();
        var text = _filteredHeroes.Count > 0 ? GUILDINVITEFRIENDS_INVITEMSG
            : _heroSorter.Heroes is { Count: > 0 } ? GUILDINVITEFRIENDS_NOMATCH
            : GUILDINVITEFRIENDS_NOFRIENDS;
        Text.Text = $"{text}";
        TableRect.ReloadInPlace();
    }

    private void OnSortButtonPressed() => CardFilterModalModel.Open(_heroSorter, CardFilterModalModel.SORT_HEROES).Then(this, spec =>
    {
        _heroSorter.CopySettings(spec);
        Reload();
        NavigationBar.UpdateSortIcon(_heroSorter.HasSetFilters);
    });

    private void ShowInvitation(GuildInviteSelectionHeroCard card, SocialBasicInfo friend)
    {
        var isInvited = Model.InvitedFriends.Contains(friend.GamerId);
        card.ShowInvitation($"{(isInvited ? GUILDINVITEFRIENDS_SENT : GUILDINVITEFRIENDS_INVITE)}", isInvited ? null : () => GuildInvitePressed(card, friend));
    }

    private void GuildInvitePressed(GuildInviteSelectionHeroCard card, SocialBasicInfo friend) => AskForMessage(this, friend, Scene.GuildInviteFriend, () =>
    {
        Model.InvitedFriends.Add(friend.GamerId);
        ShowInvitation(card, friend);
    });

    /// <summary>Sends an invitation with a message, or tells why that isn't possible. Profiles use it, too.</summary>
    /// <param name="sent">Called when the server has taken the invitation.</param>
    public static void AskForMessage(Component screen, SocialBasicInfo invited, Scene from, Action sent)
    {
        if (Player.GuildInfo is not { } guild)
        {
            PlayerProfileController.Explain(PlayerProfileController.NOT_ALLOWED, $"{ServerTexts.NoGuild}");
            return;
        }
        var settings = Data.GuildSettings;
        if (!ProfileCollectionView.CanSendGuildInvites)
        {
            PlayerProfileController.Explain(PlayerProfileController.NOT_ALLOWED, $"{settings.CannotSendGuildInvitesText}");
            return;
        }
        var reason = invited.InvitationType == InvitationType.Block ? ServerTexts.InvitationsBlocked
            : invited.Level + 1 < settings.UnlockRank ? ServerTexts.InvitedTooEarly
            : guild.MemberCount >= settings.MaxMemberCount ? ServerTexts.GuildFull
            : null;
        if (reason is not null)
        {
            PlayerProfileController.Explain(PlayerProfileController.NOT_ALLOWED, $"{reason}");
            return;
        }
        screen.StartRoutine(InputGuildCustomMessage.Write("Guild Invite Modal", $"{GUILDINVITEFRIEND_TITLE}",
            input => input.Setup(
                $"{InputGuildCustomMessage.INVITE}", "", settings.JoinInvitationDefault.Format(invited.Display, guild.Display, guild.DisplayTag),
                sendDefaultTextIfBlank: true, 0, settings.MaxDescriptionLength),
            (message, refused) => Invite(invited.GamerId, message, from, sent, refused)));
    }

    private static IEnumerator Invite(string gamerId, string message, Scene from, Action sent, Action<Error?> refused)
    {
        var response = ThriftServer.Instance.Send(new GuildInviteSendRequest(gamerId) { Message = message });
        yield return response.Blocking($"{GUILDINVITEFRIENDS_INVITING}");
        if (response.Payload is null)
        {
            refused(null);
            yield break;
        }
        if (Player.GuildInfo is { } guild) Analytics.Instance.GuildInviteSend(guild, gamerId, $"{from}");
        sent();
    }
}
