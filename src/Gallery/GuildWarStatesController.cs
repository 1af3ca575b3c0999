using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the button, the place on the map and the countdown of a guild war in each of their states. A press on the place opens the
/// season in that state.
/// </summary>
public sealed class GuildWarStatesController : SceneController<GuildWarStatesModel>
{
    private const string NoMatch = "";

    /// <summary>The parent of the rows.</summary>
    [Set] public required SceneObject List { get; init; }
    [Set] public required string RowTemplate { get; init; }

    private static GuildWarActivity Activity => ConfigManager.Data.GuildWarActivities.GetAt(0).Value;

    public override IEnumerator SetupAssetDependencies()
    {
        TemplateUtilities.PrefetchAssets(AssetLoader, Activity.TotemTemplatePrefetch);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        GalleryMenu.Close(World);
        StartupManager.Instance.LegalizedSetup();
        yield return ThriftServer.Instance.Send(new GuildWarResetMatchRequest(Activity.GuildWarActivityId));
        yield return ThriftServer.Instance.Send(new GuildWarSetTeamRequest([.. ProfileManager.Player.Heroes!.Keys.Take(5)], []));
        var wars = ProfileManager.Player.GuildWars!;
        // The map hides the war from beginners.
        ProfileManager.Player.Stats!.Level = ConfigManager.Data.GuildSettings.UnlockRank;
        var current = wars[Activity.GuildWarActivityId];
        foreach (var (name, info) in States(current.CurrentMatch!))
        {
            wars[Activity.GuildWarActivityId] = info;
            info.Setup(ConfigManager.Data);
            var row = List.Make(RowTemplate);
            row.NeedBelow<Label>().Text = name;
            row.NeedBelow<GuildWarButton>().Setup(info);
            row.NeedBelow<GuildWarActivityView>().Setup(Activity, AssetLoader, Activity.TotemTemplateIds);
            row.NeedBelow<ActivityMapTotemButton>().Setup(_ =>
            {
                wars[Activity.GuildWarActivityId] = info;
                SceneManager.Instance.PushScene(new GuildWarOverviewModel(Activity.GuildWarActivityId));
            });
        }
        wars[Activity.GuildWarActivityId] = current;
    }

    private static IEnumerable<(string Name, GuildWarInfo Info)> States(GuildWarMatch match)
    {
        yield return ("Announced", Create(GuildWarInfoState.NotStarted));
        yield return ("Before a match", Create(GuildWarInfoState.MatchReady, At(match, begins: 1)));
        yield return ("In a match", Create(GuildWarInfoState.MatchReady, At(match, begins: -1)));
        yield return ("Between matches", Create(GuildWarInfoState.MatchReady));
        yield return ("With a result", Create(GuildWarInfoState.MatchReady, At(match, begins: -1), lastMatch: match.MatchId));
        yield return ("Season over", Create(GuildWarInfoState.SeasonEnded));
        yield return ("Standings seen", Create(GuildWarInfoState.SeasonEnded, isSeen: true));
    }

    private static GuildWarInfo Create(GuildWarInfoState state, GuildWarMatch? match = null, string lastMatch = NoMatch, bool isSeen = false) =>
        new(Activity.GuildWarActivityId, state, InHours(2), lastMatch, previousMatchResultsViewed: lastMatch == NoMatch, isSeen,
            Activity.GuildWarInfo!.Positions)
        { CurrentMatch = match };

    /// <param name="begins">Hours from now.</param>
    private static GuildWarMatch At(GuildWarMatch match, int begins) => new(match.MatchId, match.ActivityId, match.MyGuild, match.EnemyGuild, 9, 6, 18, 12,
        InHours(begins), InHours(begins + 5), 2, 4);

    private static DateTimeUTC InHours(int hours) => DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC().AddHours(hours));
}
