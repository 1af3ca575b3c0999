using QV.Profile;

namespace QV;

/// <summary>What a guild-war battle has brought, and which heroes of the opponent have fallen.</summary>
public sealed partial class GuildWarResultsPopup : BattleResultsPopup
{
    public void Setup(List<Reward> treasures, List<Hero> heroes, List<bool> heroesKilled, int heroesKilledBeforeBattle) { }
}
