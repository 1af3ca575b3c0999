using System.Globalization;
using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;
using Hero = QV.Profile.Hero;
using Relic = QV.Profile.Relic;
using Team = QV.Profile.Team;

namespace QV;

/// <summary>
/// Creates requests for teams that developers describe. They use what the player has at exactly these levels; the server
/// creates the rest, which has no id yet.
/// </summary>
public static class DebugTeamRequests
{
    /// <param name="heroes">By slot, such as "r2_fire_warden/15" or, with an awakening, "r2_fire_warden/15/1". Levels count from
    /// 1; empty texts leave a slot empty.</param>
    /// <param name="relics">The same, without awakenings.</param>
    public static SetTeamRequest Create(string display, IReadOnlyList<string> heroes, IReadOnlyList<string> relics)
    {
        var (player, time, used) = (ProfileManager.Player, DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC()), new HashSet<string>());
        var team = new OrderedMap<int, Hero>();
        foreach (var (slot, text) in heroes.Take(Team.HeroCount).Index())
        {
            if (text == "") continue;
            var (id, level, awakening) = Read(text);
            var own = player.Heroes?.Values.FirstOrDefault(hero =>
                hero.ConfigHeroId == id && hero.Level == level && hero.AwakeningLevel == awakening && used.Add(hero.HeroId));
            team[slot] = new(own?.HeroId ?? "", id, 0, level, time, awakening) { Skin = ProfileConstants.NoSkin };
        }
        List<Relic> gear = [];
        foreach (var text in relics.Take(player.Stats!.MaxRelicsPerTeam))
        {
            if (text == "") continue;
            var (id, level, _) = Read(text);
            var own = player.Relics?.Values.FirstOrDefault(relic => relic.ConfigRelicId == id && relic.Level == level && used.Add(relic.RelicId));
            gear.Add(new(own?.RelicId ?? "", id, 0, level, time));
        }
        return new(team, gear, display);
    }

    /// <summary>Missing levels are the first ones.</summary>
    private static (string Id, int Level, int Awakening) Read(string text)
    {
        var parts = text.Split('/');
        return (parts[0], Math.Max(0, Number(1, otherwise: 1) - 1), Number(2, otherwise: 0));

        int Number(int part, int otherwise) =>
            parts.Length > part && int.TryParse(parts[part], CultureInfo.InvariantCulture, out var number) ? number : otherwise;
    }
}
