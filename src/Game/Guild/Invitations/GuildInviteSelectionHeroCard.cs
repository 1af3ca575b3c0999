using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A friend who can be invited to the guild.</summary>
public sealed class GuildInviteSelectionHeroCard : PoolableObject, IStaticLocalizer
{
    private static readonly LocalizedString GUILD_INVITE_RANK = LocalizedString.Create("GUILD_INVITE_RANK", "Rank ");

    private HeroCard? _heroCard;

    [Set] public required SceneObject HeroCardAnchor { get; init; }
    [Set] public required Label PlayerNameLabel { get; init; }
    [Set] public Label? PlayerRankLabel { get; init; }
    [Set] public required DarkenButton InviteButton { get; init; }
    [Set] public required Label InviteText { get; init; }

    public void Setup(SocialBasicInfo friend)
    {
        ReleaseCard();
        _heroCard = ChromeManager.Instance.Cards.CardForHero(friend.GetProfileHero(ConfigManager.Data));
        _heroCard.Rect.SetParentAndFill(HeroCardAnchor);
        PlayerNameLabel.Text = friend.DisplayWithTag;
        if (PlayerRankLabel.IsAlive()) PlayerRankLabel.Text = $"{GUILD_INVITE_RANK}{friend.LevelDisplay(ConfigManager.Data)}";
    }

    /// <param name="text">The text of the button.</param>
    /// <param name="invite">Null if the friend has been invited. The card then doesn't react to presses.</param>
    public void ShowInvitation(string text, Action? invite)
    {
        InviteText.Text = text;
        InviteButton.Disabled = invite is null;
        InviteButton.Setup(_ => invite?.Invoke());
        if (_heroCard.Live() is not { } card) return;
        card.Button.Enabled = invite is not null;
        card.Button.Setup(_ => invite?.Invoke());
    }

    public override void ResetForPool() => ReleaseCard();

    protected override void OnDestroyed() => ReleaseCard();

    private void ReleaseCard()
    {
        _heroCard.Live()?.Destroy();
        _heroCard = null;
    }
}
