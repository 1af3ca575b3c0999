namespace QV.Content;

/// <summary>
/// Finds the right strength for missions that average players win too often or too rarely. Several journeys are compared, since
/// the team of a single one may suit a mission by chance.
/// </summary>
internal sealed class MissionFit(Simulator simulator, int times)
{
    public IEnumerable<string> Play()
    {
        var players = Array.FindAll(Habits.All, static habits => habits.Skill == SimulatedPlayer.Average && habits.PowersUpBelow >= 1);
        var journeys = Array.ConvertAll(players, habits => new Journey(simulator, habits, times / players.Length).Play().ToList());
        yield return $"{"mission",-22} {"strength",8} {"first try",9}  better";
        foreach (var (place, stop) in journeys[0].Index())
        {
            var rate = journeys.Average(journey => journey[place].Rate);
            var better = stop.Judge(rate) == "" ? "" : Improve(stop, [.. journeys.SelectMany(journey => journey[place].Teams)]);
            yield return $"{stop.Mission,-22} {stop.Strength,8} {rate,9:0%}  {better}";
        }
    }

    private string Improve(JourneyStop stop, List<SimulatedTeam> teams)
    {
        var shift = simulator.FindLevelShift(stop.Mission, teams, (stop.Goal.Least + stop.Goal.Most) / 2, times, -stop.Strength / 2 - 1, stop.Strength / 2 + 4);
        return $"{stop.Strength + shift} ({simulator.Play(stop.Mission, teams, times, shift).WinRate():0%})";
    }
}
