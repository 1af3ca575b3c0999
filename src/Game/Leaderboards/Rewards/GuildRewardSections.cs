using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Provides a section for each ribbon of guilds. It has two lists, each below a caption: for all members, and for the leader only.</summary>
/// <param name="store">The parent of captions that are out of view.</param>
public sealed class GuildRewardSections(ObjectPool cells, SceneObject store) : IStaticLocalizer
{
    private static readonly LocalizedString
        GUILDLEADERBOARD_LEADERONLY = LocalizedString.Create("GUILDLEADERBOARD_LEADERONLY", "Awarded to {0} Only"),
        GUILDLEADERBOARD_EVERYONE = LocalizedString.Create("GUILDLEADERBOARD_EVERYONE", "Awarded to all Guild Members");

    private readonly ObjectPool _captions = ObjectPool.Of("leaderboards/caption", store);

    /// <param name="headings">Provides the heading above both lists.</param>
    public ITableDataSourceSectionProvider Find(GuildLeaderboardRibbon? ribbon, ObjectPool headings, Action<SceneObject> setupHeading)
    {
        var data = ConfigManager.Data;
        var leader = data.GuildMemberTypeDisplays.GetValueOrDefault(data.GuildSettings.GuildLeaderType)?.Display;
        var section = new RewardSection(cells, headings, setupHeading) { Captions = _captions };
        section.Add(ribbon?.MemberRewards, $"{GUILDLEADERBOARD_EVERYONE}");
        section.Add(ribbon?.LeaderRewards, GUILDLEADERBOARD_LEADERONLY.Format($"{leader}"));
        return section;
    }

    public void Destroy() => _captions.Destroy();
}
