using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The final standings of a season.</summary>
public sealed class GuildWarSeasonResultModel(string seasonActivityId) : SceneModel
{
    public string SeasonActivityId => seasonActivityId;
    public GuildWarActivity GuildWarActivity => ConfigManager.Data.GuildWarActivities[seasonActivityId];
    public GuildWarInfo? GuildWarInfo => ProfileManager.Player?.GuildWars?.GetValueOrDefault(seasonActivityId);

    public override Scene Scene => Scene.GuildWarSeasonResult;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override string NavigationBarContext => $"{Scene}_{seasonActivityId}";
    public override string AnalyticsDetails => seasonActivityId;

    public override bool IsOver => GuildWarInfo is null || !ConfigManager.Data.GuildWarActivities.ContainsKey(seasonActivityId);
}
