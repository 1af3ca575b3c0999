using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The season of a guild war: the current match, the standings, and the player's defenders.</summary>
public sealed class GuildWarOverviewModel(string guildWarActivityId) : SceneModel
{
    public GuildWarActivity GuildWarActivity => ConfigManager.Data.GuildWarActivities[guildWarActivityId];

    /// <summary>Null without a guild.</summary>
    public GuildWarInfo? GuildWarInfo => ProfileManager.Player?.GuildWars?.GetValueOrDefault(guildWarActivityId);

    /// <summary>The last match, once the server has sent its score.</summary>
    public GuildWarMatchDetails? LastMatch { get; set; }

    public override Scene Scene => Scene.GuildWarOverview;
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar | ChromeLayout.TabButtonsBar;
    public override string NavigationBarContext => $"{Scene}_{guildWarActivityId}";
    public override string AnalyticsDetails => guildWarActivityId;

    /// <summary>
    /// Opens the season, or a result that the player hasn't seen yet, also of the season before. Players without a guild are led
    /// to the guilds.
    /// </summary>
    [Place("GuildWarOverview")]
    public static SceneModel? ForActivity(string id)
    {
        if (!ConfigManager.Data.GuildWarActivities.TryGetValue(id, out var activity)) return null;
        if (ProfileManager.Player?.InGuild != true) return NavigationUtil.ModelForSceneLocation("GuildLanding");
        var last = GuildWarUtils.PreviousVisibleGuildWarInfoFromInfo(activity.GuildWarInfo)?.ActivityId;
        return (last is null ? null : GuildWarUtils.ModelForUnviewedResult(last)) ?? GuildWarUtils.ModelForUnviewedResult(id) ?? new GuildWarOverviewModel(id);
    }

    /// <summary>Releases can remove a war while its screen is in the history.</summary>
    public override bool IsOver =>
        ProfileManager.Player is not { InGuild: true } || GuildWarInfo is null || !ConfigManager.Data.GuildWarActivities.ContainsKey(guildWarActivityId);
}
