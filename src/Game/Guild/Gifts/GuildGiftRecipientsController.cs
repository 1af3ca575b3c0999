using System.Collections;
using System.Globalization;
using System.Numerics;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Server;
using Vantorial.Engine;

namespace QV;

/// <summary>Distributes gifts of one kind among guild mates, and sends them.</summary>
public sealed class GuildGiftRecipientsController : SceneController<GuildGiftRecipientsSceneModel>, ITableDataSource, IStaticLocalizer
{
    internal static readonly LocalizedString GUILD_GIFT_NAV_TITLE = LocalizedString.Create("GUILD_GIFT_NAV_TITLE", "SEND GIFTS");

    private static readonly LocalizedString
        GUILD_GIFT_NAV_SUBTITLE = LocalizedString.Create("GUILD_GIFT_NAV_SUBTITLE", "Select Increment then select recipients"),
        GUILD_GIFT_SPLIT = LocalizedString.Create("GUILD_GIFT_SPLIT", "SPLIT"),
        GUILD_GIFT_SEND_DEFAULT = LocalizedString.Create("GUILD_GIFT_SEND_DEFAULT", "Select Recipients to Send"),
        GUILD_GIFT_SEND_TOTAL = LocalizedString.Create("GUILD_GIFT_SEND_TOTAL", "Send {0:N0} Total"),
        GUILD_GIFT_SENDING = LocalizedString.Create("GUILD_GIFT_SENDING", "SENDING"),
        GUILD_GIFT_SENT_TITLE = LocalizedString.Create("GUILD_GIFT_SENT_TITLE", "GUILD GIFTS SENT"),
        GUILD_GIFT_SENT_BODY = LocalizedString.Create("GUILD_GIFT_SENT_BODY",
            "You sent {0} guild {0:plural(gift/gifts)} to your guild mates. Members of {1} will appreciate your help in growing their strength."),
        GUILD_GIFT_SENT_CONFIRM = LocalizedString.Create("GUILD_GIFT_SENT_CONFIRM", "OK"),
        GUILD_GIFT_KEPT_BODY = LocalizedString.Create("GUILD_GIFT_KEPT_BODY", "Their letterboxes are full to the brim. The gifts are still yours.");

    private static readonly int[] Increments = [1, 10, 100, 1000, GiftAllocation.SPLIT_INCREMENT];

    private const string SectionHeaderPrefab = "guilds/sectionHead", RecipientCellPrefab = "guilds/recipient";

    /// <summary>The number of gifts that fly at once.</summary>
    private const int MaxFlights = 5;

    private readonly Dictionary<string, GuildGiftRecipientCellView> _cells = [];
    private GiftAllocation _allocation = new(0, []);
    private List<(GuildMemberTypeDisplay Rank, List<SocialBasicInfo> Members)> _ranks = [];
    private ObjectPool _sectionHeaderPool = null!, _recipientCellPool = null!;

    [Set] public required TableRect TableRect { get; init; }
    [Set] public required SceneObject PrefabContainer { get; init; }
    [Set] public required AsyncImage GiftPicture { get; init; }
    [Set] public required Label GiftCount { get; init; }
    [Set] public required Label GiftName { get; init; }
    [Set] public required Label GiftWords { get; init; }

    /// <summary>The buttons for 1, 10, 100, 1000, and an even distribution.</summary>
    [Set] public required List<DarkenButton> IncrementButtons { get; init; }

    /// <summary>The looks of the selected ones.</summary>
    [Set] public required List<SceneObject> IncrementHighlights { get; init; }

    [Set] public required DarkenButton SendButton { get; init; }
    [Set] public required Label SendText { get; init; }

    [Set] public required SceneObject SelectAllRow { get; init; }
    [Set] public required DarkenButton SelectAllButton { get; init; }

    /// <summary>Shown to a player who is alone in the guild.</summary>
    [Set] public required SceneObject EmptyRecipientsItem { get; init; }
    [Set] public required DarkenButton InviteFriendsButton { get; init; }

    /// <summary>Stands behind the message that the gifts are sent.</summary>
    [Set] public required ObjectTemplate SentBackground { get; init; }

    private static Data Data => ConfigManager.Data;
    private static Player Player => ProfileManager.Player;
    private long Stock => Player.Gifts?.GetValueOrDefault(Model.Gift.GiftId) ?? 0;

    public override SceneModel DebugSceneModel()
    {
        SampleGuild.Join();
        return new GuildGiftRecipientsSceneModel(Data.Gifts.Keys.First(), 82, fetch: false);
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        while (Model.IsWaiting) yield return null;
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model.Title, $"{GUILD_GIFT_NAV_SUBTITLE}");
        var mates = Model.GuildMembers.Where(static member => member.GamerId != Player.BasicInfo?.GamerId && member.GuildBasicInfo is not null)
            .OrderBy(static member => member.GuildBasicInfo!.JoinTime).ToList();
        _ranks =
        [
            .. mates.GroupBy(static mate => GuildUtils.DisplayOf(Data, mate.GuildBasicInfo!.MemberType)!).OrderBy(static rank => rank.Key.DisplayOrder)
                .Select(static rank => (rank.Key, rank.ToList())),
        ];
        // Some may have been sent since the screen was first opened.
        var amount = Model.HasEntered ? Stock : Model.Amount;
        Model.HasEntered = true;
        _allocation = new(amount, [.. _ranks.SelectMany(static rank => rank.Members).Select(static member => member.GamerId)]);
        GiftPicture.Setup(Model.Gift.GiftAsset);
        (GiftName.Text, GiftWords.Text) = ($"{Model.Gift.Display}", $"{Model.Gift.Description}");
        SetupButtons();
        _sectionHeaderPool = ObjectPool.Of(SectionHeaderPrefab, PrefabContainer);
        _recipientCellPool = ObjectPool.Of(RecipientCellPrefab, PrefabContainer);
        TableRect.DataSource = this;
        TableRect.ReloadDataAndUI();
        ShowAllocation();
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        TableRect.PlayRowEntrance();
        yield break;
    }

    // --- The table: a button for everybody, and the members by rank.

    public int NumberOfSections(TableRect tableRect) => _ranks.Count + 1;
    public int NumberOfItems(TableRect tableRect, int section) => section == 0 ? 1 : _ranks[section - 1].Members.Count;
    public Vector2 SizeForItem(TableRect tableRect, int section, int index) =>
        section == 0 ? FirstRow.Rect.Size : _recipientCellPool.ReferencedObject.Rect.Size;
    public Vector2 SizeForHeader(TableRect tableRect, int section) => section == 0 ? Vector2.Zero : _sectionHeaderPool.ReferencedObject.Rect.Size;

    public SceneObject? HeaderItem(TableRect tableRect, int section)
    {
        if (section == 0) return null;
        var header = _sectionHeaderPool.SpawnObject();
        header.Need<GuildSectionHeader>().Setup(_ranks[section - 1].Rank);
        return header;
    }

    public void RecycleHeader(TableRect tableRect, int section, SceneObject obj) => PoolableObject.Release(obj);

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        if (section == 0) return FirstRow;
        var member = _ranks[section - 1].Members[index];
        var cell = _recipientCellPool.SpawnObject().Need<GuildGiftRecipientCellView>();
        cell.Member.Setup(member, AssetLoader, []);
        cell.Setup(() => Change(allocation => allocation.Add(member.GamerId)), () => Change(allocation => allocation.Remove(member.GamerId)));
        _cells[member.GamerId] = cell;
        ShowAllocation(member.GamerId, cell, rolls: false);
        return cell.Object;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj)
    {
        if (section == 0)
        {
            obj.SetParent(PrefabContainer);
            return;
        }
        _cells.Remove(_ranks[section - 1].Members[index].GamerId);
        PoolableObject.Release(obj);
    }

    protected override void OnDestroyed()
    {
        _sectionHeaderPool?.Destroy();
        _recipientCellPool?.Destroy();
        base.OnDestroyed();
    }

    private SceneObject FirstRow => _ranks.Count == 0 ? EmptyRecipientsItem : SelectAllRow;

    // --- The distribution

    private void SetupButtons()
    {
        foreach (var (index, increment) in Increments.Index())
        {
            var text = increment == GiftAllocation.SPLIT_INCREMENT ? $"{GUILD_GIFT_SPLIT}" : increment.ToString(CultureInfo.InvariantCulture);
            foreach (var label in IncrementButtons[index].Object.GetAllBelow<Label>(inactiveToo: true)) label.Text = text;
            IncrementButtons[index].Setup(_ =>
            {
                _allocation.Increment = increment;
                ShowAllocation();
            });
        }
        SelectAllButton.Setup(_ => Change(static allocation => allocation.AddToAll()));
        SendButton.Setup(_ => StartRoutine(SendRequest()));
        InviteFriendsButton.Setup(static _ =>
        {
            Analytics.Instance.GuildNavigation(Scene.GuildGiftRecipients, Scene.GuildInviteFriend);
            SceneManager.Instance.PushScene(new GuildInviteFriendModel());
        });
    }

    private void Change(Action<GiftAllocation> change)
    {
        change(_allocation);
        if (_allocation.Increment != GiftAllocation.SPLIT_INCREMENT) PlayFlights();
        ShowAllocation();
    }

    /// <summary>Gifts fly to the members who get more, and back from the others.</summary>
    private void PlayFlights()
    {
        var changes = (from cell in _cells
                       let given = _allocation.GetRecipientAllocation(cell.Key) - cell.Value.Count
                       where given != 0
                       select (Count: given, Place: cell.Value.CountText.Rect)).Take(MaxFlights).ToList();
        foreach (var (given, place) in changes)
        {
            var (from, to) = given > 0 ? (GiftPicture.Rect, place) : (place, GiftPicture.Rect);
            GiftFlight.Play(MainPanel!.Object, GiftPicture.Object.Need<Image>().Picture, from, to, Math.Min(Math.Abs(given), MaxFlights / changes.Count));
        }
    }

    private void ShowAllocation()
    {
        GiftCount.Text = Util.Format("{0:N0}", _allocation.Remaining);
        SendButton.Disabled = _allocation.Total == 0;
        SendText.Text = _allocation.Total == 0 ? $"{GUILD_GIFT_SEND_DEFAULT}" : GUILD_GIFT_SEND_TOTAL.Format(_allocation.Total);
        foreach (var (index, increment) in Increments.Index()) IncrementHighlights[index].Active = increment == _allocation.Increment;
        foreach (var (gamerId, cell) in _cells) ShowAllocation(gamerId, cell, rolls: true);
    }

    private void ShowAllocation(string gamerId, GuildGiftRecipientCellView cell, bool rolls)
    {
        cell.SetCount(_allocation.GetRecipientAllocation(gamerId), rolls);
        cell.PlusButton.Disabled = !_allocation.CanAdd(gamerId);
    }

    private IEnumerator SendRequest()
    {
        var gift = Model.Gift.GiftId;
        var before = Stock;
        var response = ThriftServer.Instance.Send(new SendGiftsRequest(gift, new(_allocation.Recipients)));
        yield return response.Blocking($"{GUILD_GIFT_SENDING}");
        if (response.Payload is null || Player.GuildInfo is not { } guild) yield break;
        Analytics.Instance.GuildGiftSend(guild, gift, _allocation.Recipients);
        // Gifts for full inboxes stay in stock.
        var sent = before - Stock;
        if (sent > 0)
        {
            ModalManager.Instance.PushModal(new HorizontalRewardsModel($"{GUILD_GIFT_SENT_TITLE}",
                GUILD_GIFT_SENT_BODY.Format(sent, RichText.Escape(guild.Display)), $"{GUILD_GIFT_SENT_CONFIRM}", [new Reward(gift, LootItemType.Gift, sent)])
            {
                OnConfirm = Leave, BackgroundOverride = SentBackground,
            });
        }
        else
        {
            var hasMembers = Player.GuildMembers?.Exists(mate => _allocation.GetRecipientAllocation(mate.GamerId) > 0) == true;
            ExplainKeptGifts(hasMembers);
            // The list of members is fetched again when the screen opens for the next gift.
            if (!hasMembers) SceneManager.Instance.PopScene();
        }

        static IEnumerator Leave()
        {
            SceneManager.Instance.PopScene();
            yield break;
        }
    }

    /// <param name="hasMembers">Whether any of the recipients is still in the guild.</param>
    internal static void ExplainKeptGifts(bool hasMembers) => ErrorPopup.ShowAlertOne(
        $"{GUILD_GIFT_NAV_TITLE}", $"{(hasMembers ? GUILD_GIFT_KEPT_BODY : ServerTexts.MemberGone)}", $"{GUILD_GIFT_SENT_CONFIRM}");
}
