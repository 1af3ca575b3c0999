namespace QV.Protocol.GuildWar;

public partial class GuildWarPlayerInfo
{
    public bool IsDefeated => HeroesKilled.TrueForAll(killed => killed);

    public int GetKilledCount() => HeroesKilled.Count(killed => killed);

    /// <summary>Returns the index of the first hero that is still alive, or the number of heroes if there is none.</summary>
    public int GetFirstAvailableIndex() => HeroesKilled.Take(Heroes.Count).TakeWhile(killed => killed).Count();
}
