using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The base of cards that show another player with their leader.</summary>
public abstract class PlayerCard : PoolableObject, IStaticLocalizer
{
    private const float UnavailableOpacity = 0.42f;

    private static readonly LocalizedString HELPER_SELECTION_LAST_ONLINE_FORMAT =
        LocalizedString.Create("HELPER_SELECTION_LAST_ONLINE_FORMAT", "Last Online: {0} Ago");
    private static readonly LocalizedString HELPER_SELECTION_ONLINE = LocalizedString.Create("HELPER_SELECTION_ONLINE", "online");

    private HeroCard? _heroCard;

    /// <summary>The parent of the hero's card.</summary>
    [Set] public required Group HeroCardAnchor { get; init; }

    [Set] public required Label PlayerNameLabel { get; init; }
    [Set] public Label? PlayerOnlineLabel { get; init; }

    /// <summary>The colour of the last line for a player who is online.</summary>
    [Set] public Color OnlineColor { get; init; } = Color.Parse("#c8f7b0");
    [Set] public Color OfflineColor { get; init; } = Color.Parse("#bfe8dc");

    public override void ResetForPool() => ReleaseCard();

    protected override void OnDestroyed() => ReleaseCard();

    /// <param name="name">With the tag of the guild, if it is another one.</param>
    protected void Show(SocialBasicInfo player, string name)
    {
        ReleaseCard();
        _heroCard = ChromeManager.Instance.Cards.CardForHero(player.GetProfileHero(ConfigManager.Data));
        _heroCard.Button.Enabled = false;
        _heroCard.Rect.SetParentAndFill(HeroCardAnchor.Object);
        PlayerNameLabel.Text = name;
        if (PlayerOnlineLabel.IsAlive()) PlayerOnlineLabel.Object.GetOrAdd<ActivityText>().Setup(player, latest => ShowActivity(PlayerOnlineLabel, latest));
    }

    protected void Fade(bool isAway) => HeroCardAnchor.Opacity = isAway ? UnavailableOpacity : 1;

    private void ShowActivity(Label label, SocialBasicInfo player)
    {
        var isOnline = player.IsOnline();
        label.Text = isOnline ? $"{HELPER_SELECTION_ONLINE}" : player.LastActiveDisplayFormat(HELPER_SELECTION_LAST_ONLINE_FORMAT);
        label.Color = isOnline ? OnlineColor : OfflineColor;
    }

    private void ReleaseCard()
    {
        _heroCard.Live()?.Destroy();
        _heroCard = null;
    }
}
