using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the player's gifts for guild mates. A press on one leads to the choice of recipients.</summary>
public sealed class GuildGiftsController : SceneController<GuildGiftsSceneModel>, ITableDataSource, IStaticLocalizer
{
    internal static readonly LocalizedString GUILD_GIFTS_TITLE = LocalizedString.Create("GUILD_GIFTS_TITLE", "SELECT GIFT");

    private static readonly LocalizedString
        GIFTS_AUTOMATIC_SEND_TITLE = LocalizedString.Create("GIFTS_AUTOMATIC_SEND_TITLE", "AUTOMATICALLY SEND ALL"),
        GIFTS_AUTOMATIC_SEND_BODY = LocalizedString.Create("GIFTS_AUTOMATIC_SEND_BODY", "We will randomly choose recipients from all gifts in your inventory."),
        GIFTS_AUTOMATIC_SEND_CANCEL = LocalizedString.Create("GIFTS_AUTOMATIC_SEND_CANCEL", "CANCEL"),
        GIFTS_AUTOMATIC_SEND_CONFIRM = LocalizedString.Create("GIFTS_AUTOMATIC_SEND_CONFIRM", "SEND GIFTS"),
        GIFTS_AUTOMATIC_SENDING = LocalizedString.Create("GIFTS_AUTOMATIC_SENDING", "SENDING ALL");

    private const int CardsPerRow = 3;
    private const float DropDelay = 0.04f, FlightSeconds = 0.3f, FlightDelay = 0.06f;

    private List<Gift> _orderedGifts = [];

    [Set] public required TableRect TableRect { get; init; }
    [Set] public required SceneObject PrefabContainer { get; init; }

    /// <summary>Shown in place of gifts when there are none.</summary>
    [Set] public required SceneObject GiftsEmptyItem { get; init; }

    /// <summary>The picture above the gifts.</summary>
    [Set] public required SceneObject GiftsSectionHeader { get; init; }

    /// <summary>Stands in the picture, and cheers when the screen opens.</summary>
    [Set] public required Figure Host { get; init; }

    [Set] public required SceneObject FooterButtonGroup { get; init; }
    [Set] public required DarkenButton AutomaticSendButton { get; init; }

    /// <summary>Sent gifts fly away.</summary>
    [Set] public required SoundClip FlightSound { get; init; }

    private static Player Player => ProfileManager.Player;
    private bool IsEmpty => _orderedGifts.Count == 0;
    private IEnumerable<SceneObject> VisibleCards =>
        IsEmpty ? [] : Enumerable.Range(0, _orderedGifts.Count).Select(index => TableRect.ItemAt(0, index)).OfType<SceneObject>();

    public override SceneModel DebugSceneModel()
    {
        SampleGuild.Join();
        var sample = ConfigManager.Data.Gifts.Keys.Index().ToDictionary(static gift => gift.Item, static gift => gift.Index * 4L + 1);
        return new GuildGiftsSceneModel { Gifts = Player.Gifts is { Count: > 0 } gifts ? gifts : sample };
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        // Some may have been sent since the screen was first opened.
        if (Model.HasEntered) Model.Gifts = Player.Gifts ?? [];
        Model.HasEntered = true;
        _orderedGifts = GetOrderedList(Model.Gifts);
        SetupNavigationBar();
        FooterButtonGroup.Active = !IsEmpty && Player.GuildMembers is { Count: > 1 };
        AutomaticSendButton.Setup(_ => StartRoutine(OnAutomaticSendPressed()));
        TableRect.DataSource = this;
        TableRect.ReloadDataAndUI();
        StartRoutine(SetupTutorial());
        yield break;
    }

    /// <summary>A new release may lack some of the gifts.</summary>
    public override void ConfigChanged()
    {
        if (TableRect.DataSource == this) StartRoutine(SetupLayout());
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        if (IsEmpty) GiftsEmptyItem.GetBelow<Figure>()?.PlayOnce("Worry");
        else Host.PlayOnce("Cheer");
        foreach (var (index, card) in VisibleCards.Index()) card.PopUp(index * DropDelay);
        yield break;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        TableRect.SkipUpdateTableRect = true;
        yield break;
    }

    public override void ControllerDidDisappear() => TableRect.RecycleChildren(recycleAll: true);

    public int NumberOfSections(TableRect tableRect) => 1;
    public int NumberOfItems(TableRect tableRect, int section) => Math.Max(1, _orderedGifts.Count);

    public Vector2 SizeForItem(TableRect tableRect, int section, int index)
    {
        var width = tableRect.Rect.Width - tableRect.LeftMargin - tableRect.RightMargin;
        if (IsEmpty) return new(width, GiftsEmptyItem.Rect.Height);
        var template = ChromeManager.Instance.Cards.GiftCardObjectPool.ReferencedObject.Rect.Size;
        var card = MathF.Floor((width - (CardsPerRow - 1) * tableRect.ItemSpacing) / CardsPerRow);
        return new(card, card * template.Y / template.X);
    }

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        if (IsEmpty) return GiftsEmptyItem;
        var gift = _orderedGifts[index];
        var card = ChromeManager.Instance.Cards.CardForGift(gift, Model.Gifts[gift.GiftId]);
        card.Button.Enabled = true;
        card.Button.Setup(_ => OnCardPressed(gift.GiftId));
        return card.Object;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj)
    {
        if (obj == GiftsEmptyItem) obj.SetParent(PrefabContainer);
        else PoolableObject.Release(obj);
    }

    public Vector2 SizeForHeader(TableRect tableRect, int section) => IsEmpty ? Vector2.Zero : GiftsSectionHeader.Rect.Size;
    public SceneObject? HeaderItem(TableRect tableRect, int section) => IsEmpty ? null : GiftsSectionHeader;
    public void RecycleHeader(TableRect tableRect, int section, SceneObject obj) => obj.SetParent(PrefabContainer);

    /// <summary>Leaves out gifts of which there are none, and those that the current release doesn't know.</summary>
    public static List<Gift> GetOrderedList(IReadOnlyDictionary<string, long> gifts) =>
    [
        .. gifts.Where(static owned => owned.Value > 0).Select(static owned => ConfigManager.Data.Gifts.GetValueOrDefault(owned.Key)).OfType<Gift>()
            .OrderBy(static gift => gift.DisplayOrder).ThenBy(static gift => $"{gift.Display}", StringComparer.CurrentCulture),
    ];

    private void OnCardPressed(string giftId)
    {
        if (Player.InGuild) SceneManager.Instance.PushScene(new GuildGiftRecipientsSceneModel(giftId, Model.Gifts[giftId]));
    }

    private IEnumerator OnAutomaticSendPressed()
    {
        var question = AlertViewModalModel.Ask(
            $"{GIFTS_AUTOMATIC_SEND_TITLE}", $"{GIFTS_AUTOMATIC_SEND_BODY}", $"{GIFTS_AUTOMATIC_SEND_CANCEL}", $"{GIFTS_AUTOMATIC_SEND_CONFIRM}");
        yield return question;
        if (question.Value) yield return SendAll();
    }

    private IEnumerator SendAll()
    {
        var before = Model.Gifts;
        var response = ThriftServer.Instance.Send(new AutomaticSendGiftsRequest());
        yield return response.Blocking($"{GIFTS_AUTOMATIC_SENDING}");
        if (response.Payload is null || Player.GuildInfo is not { } guild) yield break;
        Analytics.Instance.GuildGiftSendAutomatic(guild, before);
        if (GetOrderedList(Player.Gifts ?? []).Count > 0)
        {
            GuildGiftRecipientsController.ExplainKeptGifts(Player.GuildMembers is { Count: > 1 });
            yield return SetupLayout();
            yield break;
        }
        using (BlockableEventSystem.Instance.SceneInputBlocker()) yield return FlyAway();
        SceneManager.Instance.PopScene();
    }

    /// <summary>Lets the cards leave at the top, one after another.</summary>
    private IEnumerator FlyAway()
    {
        var last = 0f;
        AudioManager.Instance.PlayOneShot(FlightSound);
        foreach (var (index, card) in VisibleCards.Index())
        {
            var (rect, delay) = (card.Rect, index * FlightDelay);
            rect.MoveTo(rect.AnchoredPosition + new Vector2(0, TableRect.Rect.Height), FlightSeconds, Ease.In, delay);
            last = delay + FlightSeconds;
        }
        yield return Wait.Seconds(last);
    }
}
