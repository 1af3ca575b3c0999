namespace QV.Config;

public partial class GuildLeaderboardLeague
{
    /// <inheritdoc cref="LeaderboardLeague.RibbonForPosition"/>
    public GuildLeaderboardRibbon? RibbonForPosition(int position) =>
        Ribbons?.Values.FirstOrDefault(ribbon => position + 1 >= ribbon.PositionStart && position + 1 <= ribbon.PositionEnd) ?? Ribbons?.Values.MaxBy(static ribbon => ribbon.PositionStart);
}
