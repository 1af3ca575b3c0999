using System.Collections;
using QV.Protocol.Debug;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Starts battles of all modes with a chosen team, against chosen opponents. They are real battles on the local server, with
/// real results. The page starts the game, and takes the place of the gallery.
/// </summary>
public sealed class BattleModesController : SceneController<BattleModesModel>
{
    public enum Mode { Mission, FirstBattle, RaidBoss, GuildWar, Practice, Performance }

    /// <summary>Five, for the heroes of the team.</summary>
    [Set] public required HeroPortrait[] Portraits { get; init; }

    [Set] public required BattleModeRow Team { get; init; }

    /// <summary>In the order of <see cref="Mode"/>.</summary>
    [Set] public required BattleModeRow[] Modes { get; init; }

    private static Config.Data Data => ConfigManager.Data;

    private static List<Config.DebugTeam> Teams => [.. Data.DebugTeams.Values.OrderBy(static team => team.DisplayOrder)];

    public override IEnumerator SetupLayout()
    {
        GalleryMenu.Close(World);
        // Skips the questions for new players.
        StartupManager.Instance.LegalizedSetup();
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        Team.Setup([.. Teams.Select(static team => team.Display)], Model.Team, choice =>
        {
            Model.Team = choice;
            foreach (var (portrait, hero) in Portraits.Zip(Teams[choice].HeroStrings))
                portrait.Show(Data.Heroes[hero.Split('/')[0]].HeroAsset);
        }, play: null);

        // The match has the opponents of wars and practice battles.
        List<GuildWarPlayerInfo> opponents = [];
        yield return DebugBattles.BeginMatch(match => opponents = match.TheirPlayers);

        yield return ThriftServer.Instance.Send(new UnlockAllMissionsRequest());
        var missions =
            Data.WorldRegionIdsLookup[Data.Settings.CampaignWorldId].RegionIds.SelectMany(static region => Data.RegionMissionIdsLookup[region].MissionIds)
                .Select(static id => Data.Missions[id]).Where(static mission => mission.IsUnlocked()).ToList();
        Offer(Mode.Mission, missions.ConvertAll(static mission => $"{mission.Display}"), choice => PlayMission(missions[choice].MissionId));
        Offer(Mode.FirstBattle, ["With its lesson"], static _ => PlayFirstBattle());
        Offer(Mode.RaidBoss, [.. Data.RaidBosses.Values.Select(static boss => $"{boss.Display}")],
            static choice => DebugBattles.CreateRaidBoss(Data.RaidBosses.Keys.ElementAt(choice), Push));
        Offer(Mode.GuildWar, Names(opponents), static choice => DebugBattles.BeginMatch(match => Push(DebugBattles.CreateGuildWar(match, choice))));
        Offer(Mode.Practice, Names(opponents), choice => PlayPractice(opponents[choice]));
        Offer(Mode.Performance, ["Measures the frame rate, and quits"], _ => MeasurePerformance(missions[Model.Choices[(int)Mode.Mission]].MissionId));
    }

    private static List<string> Names(List<GuildWarPlayerInfo> players) => players.ConvertAll(static player => player.SocialBasicInfo.Display);

    private void Offer(Mode mode, List<string> choices, Func<int, IEnumerator> play) =>
        Modes[(int)mode].Setup(choices, Model.Choices[(int)mode], choice => Model.Choices[(int)mode] = choice,
            () => StartRoutine(Play(play(Model.Choices[(int)mode]))));

    private IEnumerator Play(IEnumerator battle)
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        var team = Teams[Model.Team];
        yield return DebugBattles.GiveTeam(team.Display, team.HeroStrings, team.RelicStrings);
        yield return ThriftServer.Instance.Send(new ClearAllTutorialStatesRequest());
        yield return battle;
    }

    private static IEnumerator PlayMission(string missionId)
    {
        Push(BattleSceneModel.CreateMissionModel(missionId, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: [], randomStart: 0, debug: false));
        yield break;
    }

    private IEnumerator MeasurePerformance(string missionId)
    {
        World.Service<BattleDebugOptions>().MeasuresPerformance = true;
        return PlayMission(missionId);
    }

    private static IEnumerator PlayPractice(GuildWarPlayerInfo opponent)
    {
        Push(DebugBattles.CreatePractice(opponent));
        yield break;
    }

    private static IEnumerator PlayFirstBattle()
    {
        yield return ThriftServer.Instance.Send(new ResetTutorialStatesRequest());
        Push(BattleSceneModel.CreateMissionModel(Data.TutorialOverrides.Battle1Mission, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: [],
            randomStart: 0, debug: false));
    }

    private static void Push(SceneModel battle) => SceneManager.Instance.PushScene(battle);
}
