namespace QV.Content;

/// <summary>Describes journeys as text.</summary>
internal static class JourneyReport
{
    /// <summary>Lists all missions, and those that are outside the intended difficulty.</summary>
    public static IEnumerable<string> Missions(IEnumerable<JourneyStop> journey)
    {
        yield return $"{"mission",-22} {"level",5} {"strength",8} {"first try",9} {"turns",5} {"team",5} {"rank",4} "
            + $"{"gold",7} {"gems",5} {"hours",5} {"stamina",7}  lost to";
        var outside = new List<string>();
        foreach (var stop in journey)
        {
            var bought = string.Concat(stop.Bought.GroupBy(offer => offer).Select(offer => $", {offer.Count()} {offer.Key}"));
            if (stop.Verdict != "") outside.Add($"{stop.Mission} ({stop.Rate:0%}, {stop.Verdict})");
            yield return $"{stop.Mission,-22} {stop.Level,5} {stop.Strength,8} {stop.Rate,9:0%} {stop.Turns,5:0.0} {stop.TeamLevel,5:0.0} {stop.Rank,4} "
                + $"{stop.Gold,7} {stop.Gems,5} {stop.Hours,5:0.0} {stop.Stamina,7:0}  {stop.LostTo} {stop.Verdict}{bought}";
        }
        yield return "";
        yield return "Missions should be won in 60 to 85 % of first attempts, bosses in 40 to 60 %. "
            + $"The first {Journey.Lessons} missions teach the game, and are easier.";
        yield return outside.Count == 0 ? "All missions are within these limits." : $"Outside: {string.Join(", ", outside)}";
    }

    /// <summary>Sums up each region, with its hardest mission. Ends where the player is stuck.</summary>
    public static IEnumerable<string> Regions(Habits habits, IEnumerable<JourneyStop> journey)
    {
        yield return $"{habits.Name,-22} {"first try",9} {"defeats",7} {"team",5} {"rank",4} {"gold",7} {"gems",5} {"cordials",8} "
            + $"{"hours",5} {"day",4}  hardest";
        var region = new List<JourneyStop>();
        foreach (var stop in journey)
        {
            if (region is [{ Region: var former }, ..] && former != stop.Region)
            {
                yield return Describe(region);
                region.Clear();
            }
            region.Add(stop);
            if (stop.Defeats < Journey.MostRepetitions) continue;
            yield return Describe(region);
            yield return $"  stuck at {stop.Mission}";
            yield break;
        }
        yield return Describe(region);
    }

    private static string Describe(List<JourneyStop> region)
    {
        var (last, hardest) = (region[^1], region.MinBy(stop => stop.Rate)!);
        return $"  {last.Region,-20} {region.Average(stop => stop.Rate),9:0%} {region.Sum(stop => stop.Defeats),7:0.0} {last.TeamLevel,5:0.0} {last.Rank,4} "
            + $"{last.Gold,7} {last.Gems,5} {last.Cordials,8} {last.Hours,5:0.0} {last.Day,4}  {hardest.Mission} {hardest.Rate:0%}";
    }
}
