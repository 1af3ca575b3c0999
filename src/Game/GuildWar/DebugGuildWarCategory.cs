using System.Collections;
using QV.Profile;
using QV.Protocol.Debug;
using QV.Protocol.GuildWar;

namespace QV;

/// <summary>Changes the player's guild wars. Each one has a category of its own.</summary>
public sealed class DebugGuildWarCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.GuildWar;

    protected override void SetupLayout()
    {
        AddCategoryButton("Guild War");
        AddButton("Clear GuildWar Defense Team", static () => new GuildWarSetTeamRequest([], []));
        AddButton("Random Set GuildWar Defense Team", () =>
        {
            var heroes = ProfileManager.Player.Heroes;
            return new GuildWarSetTeamRequest(heroes is { Count: > 0 } ? [heroes.GetAt(Screen.World.Random.Next(heroes.Count)).Key] : [], []);
        });
        AddButton("GuildWar Profile States", () => Screen.World.Log.Info(DebugGuildWarData.DescribeStates()));
        AddButton("Test Update: Kill Our Heroes", static () => ForMatch(static match => match.StartTestUpdate(GuildWarMatch.Side.Ours)));
        AddButton("Test Update: Kill Their Heroes", static () => ForMatch(static match => match.StartTestUpdate(GuildWarMatch.Side.Theirs)));
        AddButton("Stop Test Update", static () => ForMatch(static match => match.StopTestUpdate()));
        AddButton("Test Revision Hash", static () => ForMatch(static match => match.TestRevisionHash()));
        AddButton("Reset All Upcoming Seasons", ResetUpcomingSeasons, showConfirmation: true);
        AddWars(DebugGuildWarTime.Current);
        AddCategoryButton("--- Upcoming Guild Wars ---");
        AddWars(DebugGuildWarTime.Upcoming);
        AddCategoryButton("--- Past Guild Wars ---");
        AddWars(DebugGuildWarTime.Past);
    }

    private IEnumerator ResetUpcomingSeasons()
    {
        var activityIds = DebugGuildWarData.GetGuildWarInfos(DebugGuildWarTime.Upcoming).ConvertAll(static info => info.ActivityId);
        foreach (var id in activityIds) Screen.World.Log.Warning(id);
        foreach (var id in activityIds) yield return Screen.DebugRequestCR(null, new GuildWarResetSeasonRequest(id));
    }

    private void AddWars(DebugGuildWarTime time)
    {
        foreach (var info in DebugGuildWarData.GetGuildWarInfos(time))
        {
            AddCategoryButton($"GvG {info.ActivityId} => {ConfigManager.Data.GuildWarActivities[info.ActivityId].Display}");
            SetupGuildWarButtons(info.ActivityId);
        }
    }

    private void SetupGuildWarButtons(string activityId)
    {
        AddLabel(activityId);
        AddButton("End GuildWar Match In 1 Minute", () => new GuildWarEndMatchInOneMinuteRequest(activityId), showConfirmation: true);
        AddButton("End GuildWar Match Now", () => new GuildWarEndMatchNowRequest(activityId), showConfirmation: true);
        AddButton("Replenish GuildWar Attacks", () => new GuildWarReplenishAttacksRequest(activityId));
        AddButton("Reset GuildWar Match", () => new GuildWarResetMatchRequest(activityId), showConfirmation: true);
        AddButton("Reset GuildWar Season", () => new GuildWarResetSeasonRequest(activityId), showConfirmation: true);
        AddButton("Reset GuildWar Previous Match Result View", button =>
        {
            if (FindWar(activityId)?.PreviousMatchId is { Length: > 0 } match)
                Screen.StartRoutine(Screen.DebugRequestCR(button, new GuildWarResetMatchResultViewedRequest(match), forcePoll: true));
        });
        AddButton("Reset GuildWar Current Season Result View", button =>
        {
            if (FindWar(activityId) is not null)
                Screen.StartRoutine(Screen.DebugRequestCR(button, new GuildWarResetSeasonResultViewedRequest(activityId), forcePoll: true));
        });
    }

    /// <summary>Calls an action with the match whose screens are open.</summary>
    private static void ForMatch(Action<GuildWarMatchDetails> action)
    {
        if (PollingManager.Instance.GetPollingModule<GuildWarMatchPoll>()?.MatchDetails is { } match) action(match);
        else ErrorPopup.ShowAlertOne("No Match", "Open the list of opponents in a running match first.", LocalizedButtonStrings.OK_UPPERCASE);
    }

    private static GuildWarInfo? FindWar(string activityId) => ProfileManager.Player.GuildWars?.GetValueOrDefault(activityId);
}
