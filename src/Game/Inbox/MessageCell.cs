using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A letter in the inbox: its title, its age and what it brings.</summary>
public sealed class MessageCell : PoolableObject
{
    private static readonly LocalizedString MESSAGE_OPEN = LocalizedString.Create("MESSAGE_OPEN", "OPEN");
    private static readonly LocalizedString MESSAGE_CLAIM = LocalizedString.Create("MESSAGE_CLAIM", "CLAIM");
    private static readonly LocalizedString MESSAGE_TODAY = LocalizedString.Create("MESSAGE_TODAY", "Today");
    private static readonly LocalizedString MESSAGE_ONE_DAY_AGO = LocalizedString.Create("MESSAGE_ONE_DAY_AGO", "Yesterday");
    private static readonly LocalizedString MESSAGE_DAYS_AGO_FORMAT = LocalizedString.Create("MESSAGE_DAYS_AGO_FORMAT", "{0:N0} days ago");

    private const float Jump = 1.2f;

    [Set] public required Label TitleText { get; init; }

    /// <summary>Hidden for messages without a time.</summary>
    [Set] public required Label DateText { get; init; }

    [Set] public required GenericCardSmall Card { get; init; }

    /// <summary>Replaces the card if the message brings a gift.</summary>
    [Set] public required GiftCard Gift { get; init; }

    /// <summary>Shown in place of the card if the message brings nothing.</summary>
    [Set] public required SceneObject Letter { get; init; }

    /// <summary>Covers the whole row.</summary>
    [Set] public required DarkenButton Button { get; init; }

    [Set] public required DarkenButton OpenButton { get; init; }
    [Set] public required DarkenButton ClaimButton { get; init; }
    [Set] public required Label OpenText { get; init; }
    [Set] public required Label ClaimText { get; init; }

    /// <summary>Fades out when the message has been claimed.</summary>
    [Set] public required Group Look { get; init; }

    private Transform Picture => (Card.Object.Active ? Card.Object : Gift.Object.Active ? Gift.Object : Letter).Transform;

    public Action<MessageCell, InboxMessage>? OnButtonPressed { get; set; }

    public InboxMessage? Message { get; private set; }

    public void Setup(InboxMessage message)
    {
        Message = message;
        Look.CancelTweens();
        Look.Opacity = 1;
        TitleText.Text = message.Title;
        DateText.Object.Active = message.Timestamp is not null;
        if (message.Timestamp is { } sent) DateText.Text = AgeOf(sent.ToDateTime());

        var present = message.ShowcaseReward is { } showcase && LootUtils.HasCard(showcase.Type) ? showcase : null;
        var gift = present?.Type == LootItemType.Gift ? ConfigManager.Data.Gifts.GetValueOrDefault(present.Id) : null;
        (Card.Object.Active, Gift.Object.Active, Letter.Active) = (present is not null && gift is null, gift is not null, present is null);
        if (gift is not null) Gift.Setup(gift, this, present!.Amount, isReceived: message.HighlightedReward is not null, showScrim: false);
        else if (present is not null) Card.Setup(LootUtils.KeyOf(present), tappable: false);

        (OpenButton.Object.Active, ClaimButton.Object.Active) = (message.Openable, !message.Openable && message.Claimable);
        (OpenText.Text, ClaimText.Text) = ($"{MESSAGE_OPEN}", $"{MESSAGE_CLAIM}");
        foreach (var button in Buttons)
        {
            button.Disabled = false;
            button.Setup(_ => OnButtonPressed?.Invoke(this, message), null, Object.Name);
        }
    }

    /// <summary>Lets the picture jump, a claimed currency fly to its counter, and then hides the row.</summary>
    public void PlayClaim(float jumpSeconds, float fadeSeconds)
    {
        foreach (var present in Message?.Rewards ?? []) LootUtils.PlayArrival(present.Type, present.Id);
        if (Message?.ShowcaseReward is { Type: LootItemType.Currency } reward) PurchaseFlight.Play(Card.Picture.Object.Need<Image>(), reward.Id);
        else Picture.ScaleTo(Jump, jumpSeconds, Ease.BackOut);
        Look.FadeTo(0, fadeSeconds, delay: jumpSeconds, then: () => Picture.LocalScale = Vector3.One);
    }

    /// <summary>Until the row is set up again.</summary>
    public void DisableInteraction()
    {
        foreach (var button in Buttons.Reverse()) button.Disabled = true;
    }

    public override void ResetForPool()
    {
        OnButtonPressed = null;
        foreach (var button in Buttons) button.Reset();
    }

    internal static string AgeOf(DateTime sent) => (int)(ServerTimeManager.Instance.GetUTC() - sent).TotalDays switch
    {
        < 1 => $"{MESSAGE_TODAY}",
        1 => $"{MESSAGE_ONE_DAY_AGO}",
        var days => MESSAGE_DAYS_AGO_FORMAT.Format(days),
    };

    /// <summary>From the inside out, as their tints have to be removed. They are added in the opposite order.</summary>
    private DarkenButton[] Buttons => [OpenButton, ClaimButton, Button];
}
