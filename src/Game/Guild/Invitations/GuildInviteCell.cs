using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>An invitation to a guild, in the inbox.</summary>
public sealed class GuildInviteCell : PoolableObject, IStaticLocalizer
{
    private static readonly LocalizedString
        GUILD_INVITE_OPEN = LocalizedString.Create("GUILD_INVITE_OPEN", "OPEN"),
        GUILD_INVITE_JOIN_GUILD = LocalizedString.Create("GUILD_INVITE_JOIN_GUILD", "Join my Guild"),
        GUILD_INVITE_TODAY = LocalizedString.Create("GUILD_INVITE_TODAY", "Today"),
        GUILD_INVITE_YESTERDAY = LocalizedString.Create("GUILD_INVITE_YESTERDAY", "Yesterday"),
        GUILD_INVITE_DAYS_AGO_FORMAT = LocalizedString.Create("GUILD_INVITE_DAYS_AGO_FORMAT", "{0:N0} days ago");

    private HeroCard? _heroCard;

    /// <summary>Covers the whole row.</summary>
    [Set] public required DarkenButton Button { get; init; }

    [Set] public required DarkenButton OpenButton { get; init; }
    [Set] public required Label ButtonText { get; init; }
    [Set] public required Label TitleText { get; init; }
    [Set] public required Label DateText { get; init; }

    /// <summary>The parent of the inviter's card.</summary>
    [Set] public required SceneObject CardAnchor { get; init; }

    /// <summary>Called when the row is pressed.</summary>
    public Action<GuildInviteCell, InboxGuildInvite>? OnButtonPressed { get; set; }

    public void Setup(InboxGuildInvite message)
    {
        (ButtonText.Text, TitleText.Text) = ($"{GUILD_INVITE_OPEN}", $"{GUILD_INVITE_JOIN_GUILD}");
        DateText.Text = AgeOf(message.InviteTime, ServerTimeManager.Instance.GetUTC());
        foreach (var button in Buttons)
        {
            button.Disabled = false;
            button.Setup(_ => OnButtonPressed?.Invoke(this, message), null, Object.Name);
        }
        ReleaseCard();
        _heroCard = ChromeManager.Instance.Cards.MediumCardForHero(message.Inviter.GetProfileHero(ConfigManager.Data));
        _heroCard.Button.Enabled = false;
        _heroCard.Rect.SetParentAndFill(CardAnchor);
    }

    /// <summary>Ignores presses until the next set-up.</summary>
    public void DisableInteraction()
    {
        foreach (var button in Buttons.Reverse()) button.Disabled = true;
    }

    public override void ResetForPool()
    {
        OnButtonPressed = null;
        foreach (var button in Buttons) button.Reset();
        ReleaseCard();
    }

    internal static string AgeOf(DateTimeUTC invited, DateTime now) => (now - invited.ToDateTime()).Days switch
    {
        < 1 => $"{GUILD_INVITE_TODAY}",
        1 => $"{GUILD_INVITE_YESTERDAY}",
        var days => GUILD_INVITE_DAYS_AGO_FORMAT.Format(days),
    };

    protected override void OnDestroyed() => ReleaseCard();

    /// <summary>
    /// The inner button comes first: each one restores the colours that it has changed, so tints are removed in this order, and added in reverse.
    /// </summary>
    private DarkenButton[] Buttons => [OpenButton, Button];

    private void ReleaseCard()
    {
        _heroCard.Live()?.Destroy();
        _heroCard = null;
    }
}
