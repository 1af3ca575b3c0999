namespace QV.Config;

public partial class LeaderboardLeague
{
    /// <summary>The best places come first.</summary>
    public List<string> RibbonIds => [.. (Ribbons?.Values ?? []).OrderBy(ribbon => ribbon.PositionStart).Select(ribbon => ribbon.LeaderboardRibbonId)];

    public LeaderboardRibbon? TopRibbon => RibbonIds is [var first, ..] ? Ribbons![first] : null;

    /// <summary>For everybody who has reached none of the others.</summary>
    public LeaderboardRibbon? BottomRibbon => RibbonIds is [.., var last] ? Ribbons![last] : null;
}
