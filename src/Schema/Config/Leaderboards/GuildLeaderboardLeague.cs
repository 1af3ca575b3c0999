namespace QV.Config;

public partial class GuildLeaderboardLeague : ILeaderboardLeague, IConfigSetup
{
    private Data? _data;

    /// <inheritdoc/>
    public string[] RibbonIds { get; private set; } = [];

    public GuildLeaderboardRibbon? TopRibbon => RibbonIds is [var first, ..] ? Ribbons![first] : null;

    /// <summary>The ribbon for all who don't qualify for any other.</summary>
    public GuildLeaderboardRibbon? BottomRibbon => RibbonIds is [.., var last] ? Ribbons![last] : null;

    public bool IsTopLeague => _data?.GuildLeaderboards.GetValueOrDefault(LeaderboardId)?.TopLeague?.LeaderboardLeagueId == LeaderboardLeagueId;

    int ILeaderboardLeague.MinEntrants => MinGuildsPerDivision;

    /// <inheritdoc cref="ILeaderboardLeague.RibbonAt"/>
    public GuildLeaderboardRibbon? RibbonForPosition(int position) =>
        Ribbons?.Values.FirstOrDefault(ribbon => position + 1 >= ribbon.PositionStart && position + 1 <= ribbon.PositionEnd) ?? BottomRibbon;

    public void Setup(Data data)
    {
        _data = data;
        RibbonIds = [.. (Ribbons ?? []).OrderBy(static ribbon => ribbon.Value.PositionStart).Select(static ribbon => ribbon.Key)];
    }

    ILeaderboardRibbon ILeaderboardLeague.FindRibbon(string id) => Ribbons![id];

    ILeaderboardRibbon? ILeaderboardLeague.RibbonAt(int position) => RibbonForPosition(position);
}
