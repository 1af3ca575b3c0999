using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>What a player tells about themselves: rank, bio, location, and whether guilds may invite them.</summary>
public sealed class ProfileSummaryView : Component, IStaticLocalizer
{
    private static readonly LocalizedString
        DEFAULT_NAME = LocalizedString.Create("DEFAULT_NAME", "New Player"),
        PROFILE_NAME_UNKNOWN_FORMAT = LocalizedString.Create("PROFILE_NAME_UNKNOWN_FORMAT", "{0} has not written their bio yet."),
        PROFILE_OPEN_INVITE = LocalizedString.Create("PROFILE_OPEN_INVITE", "Guild Invites OK"),
        PROFILE_CLOSED_INVITE = LocalizedString.Create("PROFILE_CLOSED_INVITE", "No Guild Invites");

    private static readonly Color OpenColor = Color.Parse("#5ee070"), OpenTextColor = Color.Parse("#b8f0a0"), ClosedColor = Color.Parse("#ff5a4a"),
        ClosedTextColor = Color.Parse("#ffb09a");

    private const float FillSeconds = 0.4f;

    [Set] public required Label SummaryText { get; init; }
    [Set] public required Label LocationText { get; init; }
    [Set] public required AsyncImage FlagImage { get; init; }
    [Set] public required DarkenButton EditButton { get; init; }
    [Set] public required SceneObject VipCardView { get; init; }
    [Set] public required Label VipLevelText { get; init; }
    [Set] public required Image InviteImage { get; init; }
    [Set] public required Label InvitationText { get; init; }

    /// <summary>The rank on the shield.</summary>
    [Set] public required Label RankNumber { get; init; }
    [Set] public required Label RankText { get; init; }
    [Set] public required HudBar ExpBar { get; init; }

    /// <summary>Returns the player's name, which may still be blank in the profile.</summary>
    public static string NameOf(Player player) => string.IsNullOrWhiteSpace(player.BasicInfo?.Display) ? $"{DEFAULT_NAME}" : player.BasicInfo.Display;

    public void Setup(Player player)
    {
        var (data, bio) = (ConfigManager.Data, player.Bio);
        SummaryText.Text = string.IsNullOrWhiteSpace(bio?.DescriptionDisplay) ? PROFILE_NAME_UNKNOWN_FORMAT.Format(NameOf(player)) : bio.DescriptionDisplay;
        // The player may have chosen a place that a later release has closed.
        var location = data.Locations.GetValueOrDefault(bio?.LocationId.Trim() ?? "") ?? data.Locations[data.GuildSettings.UnknownLocationId];
        FlagImage.Setup(data.Assets.GetValueOrDefault(location.ImageAssetId));
        LocationText.Text = $"{location.Display}";

        var isOpen = (bio?.InvitationType ?? InvitationType.Allow) == InvitationType.Allow;
        InvitationText.Text = $"{(isOpen ? PROFILE_OPEN_INVITE : PROFILE_CLOSED_INVITE)}";
        (InviteImage.Color, InvitationText.Color) = isOpen ? (OpenColor, OpenTextColor) : (ClosedColor, ClosedTextColor);
        RefreshVipView(player);

        var (xp, next) = (player.GetXp(), player.GetXpToNextPlayerRank());
        RankNumber.Text = player.RankDisplay;
        RankText.Text = PlayerXpBar.PROFILE_COLLECTION_RANK_FORMAT.Format(player.RankDisplay, xp, next);
        ExpBar.Show((float)xp / Math.Max(1, next));
    }

    /// <summary>Lets the experience bar fill up to its value.</summary>
    public void FillBar() => this.Count(0, ExpBar.InitialProgress, FillSeconds, ExpBar.SetProgress, Ease.Out);

    public void RefreshVipView(Player player)
    {
        VipCardView.Active = player.VipInfo is { IsStatusActive: true };
        VipLevelText.Text = player.GetVipLevelDisplay();
    }
}
