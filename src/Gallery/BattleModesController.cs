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
    private static readonly (string Name, int Level, string[] Heroes)[] Teams =
    [
        ("Beginners, lv 1", 1, ["r2_fire_warden", "r1_earth_nomad", "r1_water_mage", "r1_light_guardian", "r1_dark_moth"]),
        ("Regulars, lv 15", 15, ["r2_light_zealot", "r2_earth_warden", "r1_fire_seer", "r2_water_warden", "r2_dark_warden"]),
        ("Stars, lv 40", 40, ["r4_dark_herald", "r4_water_tamer", "r2_fire_warden", "r2_earth_warden", "r2_light_zealot"]),
    ];

    public enum Mode { Mission, FirstBattle, RaidBoss, GuildWar, Practice }

    /// <summary>Five, for the heroes of the team.</summary>
    [Set] public required HeroPortrait[] Portraits { get; init; }

    [Set] public required BattleModeRow Team { get; init; }

    /// <summary>In the order of <see cref="Mode"/>.</summary>
    [Set] public required BattleModeRow[] Modes { get; init; }

    private static Config.Data Data => ConfigManager.Data;

    public override IEnumerator SetupLayout()
    {
        foreach (var scene in World.Scenes.Where(static scene => scene.Name == "Gallery").ToArray()) scene.Unload();
        // Skips the questions for new players.
        StartupManager.Instance.LegalizedSetup();
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        Team.Setup([.. Teams.Select(static team => team.Name)], Model!.Team, choice =>
        {
            Model.Team = choice;
            foreach (var (portrait, hero) in Portraits.Zip(Teams[choice].Heroes)) portrait.Show(ConfigManager.Data.HeroAssets.GetValueOrDefault(hero));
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
    }

    private static List<string> Names(List<GuildWarPlayerInfo> players) => players.ConvertAll(static player => player.SocialBasicInfo.Display);

    private void Offer(Mode mode, List<string> choices, Func<int, IEnumerator> play) =>
        Modes[(int)mode].Setup(choices, Model!.Choices[(int)mode], choice => Model.Choices[(int)mode] = choice,
            () => StartRoutine(Play(play(Model.Choices[(int)mode]))));

    private IEnumerator Play(IEnumerator battle)
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        var (name, level, heroes) = Teams[Model!.Team];
        yield return DebugBattles.GiveTeam(name, [.. heroes.Select(hero => DebugBattles.CreateHero(hero, level))], []);
        yield return ThriftServer.Instance.Send(new ClearAllTutorialStatesRequest());
        yield return battle;
    }

    private static IEnumerator PlayMission(string missionId)
    {
        Push(BattleSceneModel.CreateMissionModel(missionId, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: [], randomStart: 0, debug: false));
        yield break;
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
