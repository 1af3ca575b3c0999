using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the picture of a league, whose id ends the name of the file.</summary>
public sealed class LeaderboardLeagueImage : LeaderboardLeagueElement
{
    /// <summary>Such as "pictures/ui/league_".</summary>
    [Set] public required string Pictures { get; init; }

    public override void Setup(ILeaderboardLeague league, Component source)
    {
        var asset = ConfigManager.Data.Assets.GetValueOrDefault(Pictures + league.LeaderboardLeagueId);
        Object.Active = asset is not null;
        if (asset is not null) Object.GetOrAdd<AsyncImage>().Setup(asset);
    }
}
