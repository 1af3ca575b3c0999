namespace QV.Server;

/// <summary>
/// Pays the owner, who has fought in a season, by the final place of the guild. The actor is the guild, and the target is the season.
/// </summary>
public sealed class PayGuildWarPrize : Act
{
    public override string Kind => "warPrize";

    /// <summary>Plans the prize with a player's first attack in the season.</summary>
    internal static void PlanFor(Player player, SharedGuildWar match)
    {
        var game = player.Game;
        if (match is not { Season: { } season, ActivityId: { } activity } || game.IsPlanned<PayGuildWarPrize>(player.Id, target: season)
            || GuildWarCalendar.At(game.Config.GuildWarActivities[activity], game) is not { } calendar) return;
        game.Plan(player.Id, new("warPrize", GuildWarCalendar.Seconds(calendar.End))
        {
            Actor = match.SideOf(player.Id)!.Guild!.GuildId,
            Target = season,
            Values = [$"{calendar.Days}"]
        });
    }

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (plan is not { Actor: { } guild, Target: { } seasonId, Values: [var days] } || game.Find(owner) is not { } player
            || game.FindShared<GuildWarSeason>(seasonId) is not { } season)
            return;
        // The last match may not have been counted yet.
        foreach (var match in season.AllMatches.ToArray()) game.PerformDue(match);
        var place = GuildWarStandings.PlaceOf(guild, seasonId, int.Parse(days), game) + 1;
        if (game.Rules.GuildWar?.Prizes.Find(prize => place <= prize.LastPlace) is { } prize)
            player.SendLetter("guild-war-prize", prize.Rewards.Select(static reward => reward.Copy()),
                game.FindShared<Guild>(guild)?.Info.Display ?? "", place);
    }
}
