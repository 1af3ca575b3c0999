using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The two lists of a guild's rewards, each below a caption: for all members, and for the leader only.</summary>
/// <param name="store">The parent of captions that are out of view.</param>
public sealed class GuildRewardSections(ObjectPool cells, SceneObject store) : IStaticLocalizer
{
    private static readonly LocalizedString
        GUILDLEADERBOARD_LEADERONLY = LocalizedString.Create("GUILDLEADERBOARD_LEADERONLY", "Awarded to {0} Only"),
        GUILDLEADERBOARD_EVERYONE = LocalizedString.Create("GUILDLEADERBOARD_EVERYONE", "Awarded to all Guild Members");

    private readonly ObjectPool _captions = ObjectPool.Of("leaderboards/caption", store);

    /// <param name="headings">Provides the heading above the first list.</param>
    public IEnumerable<ITableDataSourceSectionProvider> Find(GuildLeaderboardRibbon? ribbon, ObjectPool headings, Action<SceneObject> setupHeading)
    {
        var data = ConfigManager.Data;
        yield return new HeadingSection(headings, setupHeading);
        if (ribbon?.MemberRewards is { Count: > 0 } all) yield return ListOf(all, $"{GUILDLEADERBOARD_EVERYONE}");
        var leader = data.GuildMemberTypeDisplays.GetValueOrDefault(data.GuildSettings.GuildLeaderType)?.Display;
        if (ribbon?.LeaderRewards is { Count: > 0 } own) yield return ListOf(own, GUILDLEADERBOARD_LEADERONLY.Format($"{leader}"));
    }

    public void Destroy() => _captions.Destroy();

    private RewardSection ListOf(IEnumerable<ILeaderboardReward> rewards, string caption) =>
        new(rewards, cells, _captions, heading => heading.GetAllBelow<Label>(inactiveToo: true)[0].Text = caption) { Spacing = 4 };
}
