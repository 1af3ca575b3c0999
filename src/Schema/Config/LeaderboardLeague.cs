namespace QV.Config;

public partial class LeaderboardLeague
{
    /// <summary>The ribbons, sorted from the highest position.</summary>
    public List<string> RibbonIds => [.. (Ribbons?.Values ?? []).OrderBy(ribbon => ribbon.PositionStart).Select(ribbon => ribbon.LeaderboardRibbonId)];

    public LeaderboardRibbon? TopRibbon => RibbonIds is [var first, ..] ? Ribbons![first] : null;

    /// <summary>The ribbon for players who don't qualify for any other.</summary>
    public LeaderboardRibbon? BottomRibbon => RibbonIds is [.., var last] ? Ribbons![last] : null;

    /// <summary>Returns the ribbon of a position, counted from 0. Positions without one get the lowest ribbon.</summary>
    public LeaderboardRibbon? RibbonForPosition(int position) =>
        Ribbons?.Values.FirstOrDefault(ribbon => position + 1 >= ribbon.PositionStart && position + 1 <= ribbon.PositionEnd) ?? BottomRibbon;
}
