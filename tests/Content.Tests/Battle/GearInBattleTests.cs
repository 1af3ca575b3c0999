using QV.Config;
using QV.Content;
using QV.Protocol;
using QV.Protocol.Battle;
using QV.Protocol.POW;

namespace QV.Tests;

/// <summary>What a team has equipped has to make a difference in its next battle.</summary>
public sealed class GearInBattleTests
{
    /// <summary>Some gear works only when things go badly, or by chance. One battle in which it does is enough.</summary>
    private const int Battles = 6;

    private const string Enemy = "sock_wolf";

    private readonly Book _book = Book.Write();

    public GearInBattleTests()
    {
        // The battles have to last for some turns, whatever the balance of the game.
        var enemy = _book.Data.Enemies[Enemy];
        enemy.Attack = 900;
        enemy.AttackGrowth = 0;
        enemy.HealthAsDouble = 2_900;
        enemy.HealthGrowth = 0;
        enemy.Defense = 0;
        enemy.DefenseGrowth = 0;
        _book.Data.Setup();
    }

    [Fact]
    public void Every_relic_and_every_scroll_changes_how_a_battle_goes()
    {
        var usual = Play(null, null);
        var idle = from relic in _book.Data.Relics.Values
                   where relic is { EquipType: EquipType.Relic, IsGuildWarDefenderRelic: false }
                       && Play(relic.RelicId, null, relic.GearSituation!.SituationIds).SequenceEqual(usual)
                   select relic.RelicId;
        var unread = from scroll in _book.Data.Scrolls.Values
                     where Play(null, scroll).SequenceEqual(usual)
                     select scroll.ScrollId;
        Assert.Empty(idle.Concat(unread));
    }

    [Fact]
    public void Every_relic_does_more_at_its_highest_level()
    {
        var idle = from relic in _book.Data.Relics.Values
                   where Describe(relic, 0).SequenceEqual(Describe(relic, relic.LevelMax))
                   select relic.RelicId;
        Assert.Empty(idle);

        static IEnumerable<string> Describe(Relic relic, int level) =>
            relic.SkillsUi.Cast<ISkillDescriptor>().Concat(relic.DefenderSkillsUi).Select(skill => skill.GetFormattedDescription(relic.PowerAtLevel(level)));
    }

    [Theory]
    [InlineData("thunder_sheet", Situations.Raid, Situations.Duel)]
    [InlineData("white_glove", Situations.Duel, Situations.Raid)]
    public void A_relic_for_certain_battles_has_no_effect_in_others(string relic, string there, string elsewhere)
    {
        var usual = Play(null, null);
        Assert.NotEqual(usual, Play(relic, null, [there]));
        Assert.Equal(usual, Play(relic, null, [elsewhere]));
        Assert.Equal(usual, Play(relic, null));
    }

    [Theory]
    [InlineData("safety_curtain")]
    [InlineData("trapdoor")]
    public void A_relic_for_defenders_helps_them_and_nobody_else(string relic)
    {
        var usual = Play(null, null, [Situations.Duel]);
        Assert.Equal(usual, Play(relic, null, [Situations.Duel]));
        Assert.NotEqual(usual, Play(null, null, [Situations.Duel], defence: relic));
        Assert.Equal(usual, Play(null, null, [Situations.Duel], defence: "thunder_sheet"));
    }

    [Fact]
    public void A_relic_for_fire_heroes_makes_them_hit_harder_as_it_says()
    {
        var blows = Blows(Play(null, null)[0]).Zip(Blows(Play("star_lantern", null)[0]));
        var (usual, with) = blows.First(static pair => pair.First != pair.Second);
        // 40% at the first level.
        Assert.InRange(with / usual, 1.38, 1.42);

        static IEnumerable<double> Blows(string ledger) => ledger.Split(' ').Select(double.Parse);
    }

    /// <summary>Returns all changes of health, for each battle.</summary>
    /// <param name="situations">None for an ordinary mission.</param>
    /// <param name="defence">The relic of the opponents.</param>
    private List<string> Play(string? relicId, Scroll? scroll, List<string>? situations = null, string? defence = null)
    {
        var player = _book.Rules.NewPlayer;
        player.Relics = relicId is null ? [] : new() { ["own"] = new("own", relicId, 0, 0, DateTimeUTC.Epoc) };
        player.TeamGroups![0].Teams[0].RelicIds = relicId is null ? [] : ["own"];
        using var battle = new HeadlessBattle(_book.Data, player);
        return [.. Enumerable.Range(1, Battles).Select(seed =>
        {
            battle.Play(() => Begin(scroll, situations ?? [], defence), seed);
            return string.Join(' ',
                battle.Battle.Pow.Ledger.Select(entry => entry.EnemyHealthChange?.ChangeAsDouble ?? entry.TeamHealthChange?.ChangeAsDouble).OfType<double>());
        })];
    }

    private static BattleSceneModel Begin(Scroll? scroll, List<string> situations, string? defence)
    {
        var (data, id) = (ConfigManager.Data, 0);
        // There, all gems fall equally often.
        var mission = data.RegionMissionIdsLookup[Campaign.Regions[0]].MissionIds[0];
        var model = BattleSceneModel.CreateMissionModel(mission, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: scroll is null ? null : [scroll],
            randomStart: 0, debug: true);
        model.SituationProvider = new PracticeBattleSettings { AttackerSituationIds = situations, DefenderSituationIds = [Situations.Defence] };
        model.Begin(new DefendedMission(
            new(mission, mission, [.. Enumerable.Range(1, 4).Select(wave => new MissionWave(wave, MissionWaveType.Standard, data.EnemyFormations!.Keys.First(),
                [.. Enumerable.Range(0, 2).Select(_ => new MissionWaveEnemy(Enemy, 3, 2, []) { EnemyInstanceId = ++id })]))])
            {
                PowEvents =
                    [.. Enum.GetValues<EventType>()]
            },
            defence is null ? [] : [Profile.Relic.TempRelic(data, defence, 0, 0)]));
        return model;
    }

    /// <summary>The start of a mission whose enemies have relics.</summary>
    private sealed class DefendedMission(StartMissionResponse start, List<Profile.Relic> relics) : IBattleStartMissionProvider
    {
        private readonly IBattleStartMissionProvider _start = start;

        public string MissionInstanceId => _start.MissionInstanceId;
        public float MoveClock => 0;
        public List<Profile.Reward> FirstVictoryRewards => [];
        public List<Profile.Reward> ParticipationRewards => [];
        public HashSet<EventType>? PowEvents => _start.PowEvents;
        public BattleContinueType BattleContinueType => _start.BattleContinueType;
        public void Setup(Data data) => _start.Setup(data);
        public List<MissionWave> GetMissionWaves() => _start.GetMissionWaves();
        public List<Profile.Relic> GetDefenderRelics(List<string> situationIds) => BattleAdditionsUtil.GetFilteredDefenderRelics(relics, situationIds);
    }
}
