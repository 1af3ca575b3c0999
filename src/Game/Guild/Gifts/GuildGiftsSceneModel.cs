using System.Globalization;

namespace QV;

/// <summary>The gifts that the player can send to guild mates.</summary>
public sealed class GuildGiftsSceneModel : SceneModel
{
    /// <summary>The number of gifts by id.</summary>
    public required IReadOnlyDictionary<string, long> Gifts { get; set; }

    public bool HasEntered { get; set; }

    public override Scene Scene => Scene.GuildGifts;
    public override string Title => $"{GuildGiftsController.GUILD_GIFTS_TITLE}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "GUILD_GIFTS";
    public override string AnalyticsDetails => AnalyticsGiftsSerializedString(Gifts);
    public override string NavigationId => "";

    public override bool IsOver => ProfileManager.Player is not { InGuild: true };

    public static string AnalyticsGiftsSerializedString(IReadOnlyDictionary<string, long> gifts) =>
        string.Concat(gifts.Select(static gift => string.Create(CultureInfo.InvariantCulture, $"{gift.Key}:{gift.Value}|")));
}
