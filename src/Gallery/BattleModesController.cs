using System.Collections;
using QV.Profile;
using QV.Protocol.Debug;
using QV.Protocol.GuildWar;
using QV.Wire;
using Vantorial.Engine;
using Record = QV.Wire.Record;

namespace QV;

/// <summary>
/// Starts battles of all modes with a chosen team, against chosen opponents. They are real battles on the local server, with
/// real results. The page starts the game, and takes the place of the gallery.
/// </summary>
public sealed class BattleModesController : SceneController<BattleModesModel>
{
    private static readonly (string Name, int Level, string[] Heroes)[] Teams =
    [
        ("Beginners, level 1", 1, ["r2_fire_warden", "r1_earth_nomad", "r1_water_mage", "r1_light_guardian", "r1_dark_moth"]),
        ("Regulars, level 15", 15, ["r2_light_zealot", "r2_earth_warden", "r1_fire_seer", "r2_water_warden", "r2_dark_warden"]),
        ("Stars, level 40", 40, ["r4_dark_herald", "r4_water_tamer", "r2_fire_warden", "r2_earth_warden", "r2_light_zealot"]),
    ];

    /// <summary>More than any battle costs.</summary>
    private const int Energy = 30;

    public enum Mode { Mission, FirstBattle, RaidBoss, GuildWar, Practice }

    /// <summary>Five, for the heroes of the team.</summary>
    [Set] public required HeroPortrait[] Portraits { get; init; }

    [Set] public required BattleModeRow Team { get; init; }

    /// <summary>In the order of <see cref="Mode"/>.</summary>
    [Set] public required BattleModeRow[] Modes { get; init; }

    private static Config.Data Data => ConfigManager.Data;

    private static string War => Data.GuildWarActivities.Values.First().GuildWarActivityId;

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
        yield return BeginMatch(match => opponents = match.TheirPlayers);

        yield return Ask(new UnlockAllMissionsRequest());
        var missions = Data.WorldRegionIdsLookup[Data.Settings.CampaignWorldId].RegionIds.SelectMany(static region => Data.RegionMissionIdsLookup[region].MissionIds)
            .Select(static id => Data.Missions[id]).Where(static mission => mission.IsUnlocked()).ToList();
        Offer(Mode.Mission, missions.ConvertAll(static mission => $"{mission.Display}"), choice => PlayMission(missions[choice].MissionId));
        Offer(Mode.FirstBattle, ["With its lesson"], static _ => PlayFirstBattle());
        Offer(Mode.RaidBoss, [.. Data.RaidBosses.Values.Select(static boss => $"{boss.Display}")], PlayRaidBoss);
        Offer(Mode.GuildWar, Names(opponents), PlayGuildWar);
        Offer(Mode.Practice, Names(opponents), choice => Practise(opponents[choice]));
    }

    private static List<string> Names(List<GuildWarPlayerInfo> players) => players.ConvertAll(static player => player.SocialBasicInfo.Display);

    private void Offer(Mode mode, List<string> choices, Func<int, IEnumerator> play) =>
        Modes[(int)mode].Setup(choices, Model!.Choices[(int)mode], choice => Model.Choices[(int)mode] = choice, () => StartRoutine(Play(play(Model.Choices[(int)mode]))));

    private IEnumerator Play(IEnumerator battle)
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        yield return Ask(new GiveCurrencyRequest(Data.Settings.StaminaCurrencyId, Energy));
        yield return battle;
    }

    private IEnumerator GiveTeam()
    {
        var (name, level, heroes) = Teams[Model!.Team];
        var team = new OrderedMap<int, Hero>();
        foreach (var (slot, id) in heroes.Index())
        {
            var hero = Hero.TempHero(Data, id, xp: 0, level - 1, awakeningLevel: 0, skin: null);
            hero.HeroId = $"{id}_{level}";
            team[slot] = hero;
        }
        yield return Ask(new SetTeamRequest(team, [], name));
        yield return Ask(new ClearAllTutorialStatesRequest());
    }

    private IEnumerator PlayMission(string missionId)
    {
        yield return GiveTeam();
        Push(BattleSceneModel.CreateMissionModel(missionId, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: [], World.Random.Next(), debug: false));
    }

    private static IEnumerator PlayFirstBattle()
    {
        yield return Ask(new ResetTutorialStatesRequest());
        Push(BattleSceneModel.CreateMissionModel(Data.TutorialOverrides.Battle1Mission, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: [], randomStart: 0, debug: false));
    }

    private IEnumerator PlayRaidBoss(int choice)
    {
        yield return GiveTeam();
        var boss = Data.RaidBosses.Values.ElementAt(choice);
        yield return Ask(new GiveCurrencyRequest(boss.DerivedAttackCurrencyId, Energy));
        if (Find() is null) yield return Ask(new SpawnRaidBossRequest(boss.RaidBossId, 0));
        Push(BattleSceneModel.CreateRaidBossModel(new(Find()!), groupIndex: 0, teamIndex: 0, isPowerAttack: false, scrollsList: [], playersToRally: []));

        // A boss that still stands keeps its wounds.
        RaidBoss? Find() => ProfileManager.Player!.RaidBosses!.Find(mine => mine.ConfigId == boss.RaidBossId && mine.GetState() is RaidBoss.State.New or RaidBoss.State.Active or RaidBoss.State.MVP);
    }

    private IEnumerator PlayGuildWar(int choice)
    {
        yield return GiveTeam();
        yield return BeginMatch(match => Push(BattleSceneModel.CreateGuildWarModel(match, match.TheirPlayers[choice], groupIndex: 0, teamIndex: 0, scrollsList: [])));
    }

    /// <summary>Begins a match whose opponents all stand.</summary>
    private static IEnumerator BeginMatch(Action<GuildWarMatchDetails> use)
    {
        yield return Ask(new GuildWarResetMatchRequest(War));
        var details = new GuildWarMatchDetails(ProfileManager.Player!.GuildWars![War].CurrentMatch!.MatchId, Data.GuildWarActivities[War]);
        var match = Ask(new GuildWarMatchDetailsRequest(details.GuildWarMatchId));
        yield return match;
        if (match.Payload is not { } answer) yield break;
        details.SetWithResponse(answer);
        use(details);
    }

    private IEnumerator Practise(GuildWarPlayerInfo opponent)
    {
        yield return GiveTeam();
        Push(BattleSceneModel.CreatePracticeModel(opponent, opponent.SocialBasicInfo.GamerId, groupIndex: 0, teamIndex: 0, scrollsList: []));
    }

    private static ThriftServer.Response<T> Ask<T>(IRequest<T> request) where T : Record, new() => ThriftServer.Instance.Send(request);

    private static void Push(SceneModel battle) => SceneManager.Instance.PushScene(battle);
}
