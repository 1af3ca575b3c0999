using QV.Config;
using QV.Content;
using QV.Protocol;

namespace QV.Tests;

/// <summary>Checks that every trigger of skills fires in a whole battle.</summary>
public sealed class TriggerReachTests : IDisposable
{
    private const string Leader = "r2_fire_warden", Enemy = "stove_boxer", Helps = "boost", Hurts = "curse";

    /// <summary>Triggers that this battle can't raise: they are for descriptions, unused, or raised by the server or by collapses.</summary>
    private static readonly string[] NotRaisedHere = ["UI", "UnusedEnumSize", "ComboCount", "CurrencySpent", "CurrencyToken", "DidCollapse"];

    /// <summary>Triggers that are raised for heroes only.</summary>
    private static readonly string[] NotForEnemies = ["NewGame", "HeroAttackEnd"];

    /// <summary>Triggers of skills that other skills create.</summary>
    private static readonly string[] Made = ["OnInstance", "HeroDidAttack"];

    private readonly Book _book = Book.Write();
    private HeadlessBattle? _battle;

    public void Dispose() => _battle?.Dispose();

    /// <summary>Returns the trigger with arguments that are fulfilled at some point of the battle.</summary>
    private static string Write(string trigger) => trigger switch
    {
        "ChargePercentGreaterEqual" or "TurnCountGreaterEqual" or "EnemyCountGreaterEqual" => $"{trigger}(0)",
        "GemCount" => "GemCount(0, compare=gte)",
        "TurnCountLess" or "EnemyCountLess" or "HealthPercentLess" => $"{trigger}(99)",
        "Mission" => "Mission(ember_bazaar_1)",
        "EggHatch" => "EggHatch(condition=egg, value=1, compare=lt)",
        "OnEvent" => "OnEvent(hello)",
        "IfStatus" => "IfStatus(merry)",
        "HeroSkill" or "HeroSkillActivated" or "IfHeroSkill" => $"{trigger}({Helps})",
        "EnemySkill" or "EnemySkillActivated" or "IfEnemySkill" => $"{trigger}({Hurts})",
        "Random" => "Random(1)",
        "OnCompare" => "OnCompare(compare=lt, operands=1, operands=2)",
        "IsHelper" or "CanActivate" => $"{trigger}(toggle=false)",
        "CurrenciesBalance" => "CurrenciesBalance(currencies=gold, compare=gte, value=0)",
        "OnPhase" or "EndPhase" => $"{trigger}(phases=PlayerReady)",
        _ => trigger,
    };

    [Fact]
    public void Every_trigger_can_be_met()
    {
        var (data, heroTriggers, enemyTriggers) = (_book.Data, Names<SkillTriggerType>(), Names<EnemySkillTriggerType>().Except(NotForEnemies).ToList());
        // These skills cause the events that the triggers wait for.
        Hero("busy", "TurnBegin", "GemCharge(count=35, value=0, egg=egg)").Types = [Helps];
        Hero("merry", "Always", "Status(merry)", "ActiveTurns(-1)").Types = [Helps];
        Hero("greets", "TurnEnd", "Event(hello)");
        Hero("heals", "TurnEnd", "HealPlayer(1)");
        Hero("makes", "TurnEnd", "SubSkill(hero_OnInstance)");
        Foe("busy", "PlayerTurnBegin", "UI(1)").Types = [Hurts];
        Foe("curses", "Always", "UI(1)", "ActiveTurns(-1)").Types = [Hurts];
        Foe("greets", "PlayerTurnBegin", "Event(hello)");
        Foe("makes", "PlayerTurnBegin", "SubSkill(enemy_OnInstance)", "NewSkill(enemy_HeroDidAttack, vsHeroes=6, duration=9)");
        foreach (var name in heroTriggers) Hero(name, name == "Leadership" ? "Leadership" : Write(name), "UI(1)");
        foreach (var name in enemyTriggers) Foe(name, Write(name), "UI(1)");

        data.Setup();
        _book.Rules.NewPlayer.Currencies = [];
        foreach (var id in data.Currencies.Keys) _book.Rules.NewPlayer.Currencies[id] = new(id, 0, amount: 5, max: 10);
        // The battle must be long enough for all events, the team must survive it, and enemies must fall one after another.
        data.Enemies[Enemy].HealthAsDouble = 8_000;
        data.Enemies[Enemy].HealthGrowth = 8_000;
        data.Enemies[Enemy].Attack = 20;
        data.Enemies[Enemy].AttackGrowth = 0;
        _battle = new(data, _book.Rules.NewPlayer);
        var activations = new Activations();
        _battle.Begin(Start, seed: 1);
        _battle.Controller.AddObserver(activations);
        while (_battle.IsWon is null) _battle.PlayFrame(HeadlessBattle.ChooseBest);

        Assert.Equal("", string.Join(", ",
            heroTriggers.Select(name => $"hero_{name}").Concat(enemyTriggers.Select(name => $"enemy_{name}")).Where(id => !activations.Skills.Contains(id))));
        Assert.Empty(_battle.Errors);

        Skill Hero(string id, string triggers, params string[] effects)
        {
            var like = data.Skills.Values.First();
            if (id != "OnInstance") data.Heroes[Leader].AdditionalSkillIds.Add($"hero_{id}");
            return data.Skills[$"hero_{id}"] = Members.Complete(new Skill
            {
                IconAssetId = like.IconAssetId,
                SkillTriggers = Shorthand.Triggers(triggers),
                SkillEffects = [.. effects.Select(Shorthand.Effect)]
            });
        }

        EnemySkill Foe(string id, string triggers, params string[] effects)
        {
            var like = data.Skills.Values.First();
            // Enemies have no leader.
            if (id == "IsLeader") triggers += "(toggle=false)";
            if (!Made.Contains(id)) data.Enemies[Enemy].SkillIds.Add($"enemy_{id}");
            return data.EnemySkills[$"enemy_{id}"] = Members.Complete(new EnemySkill
            {
                IconAssetId = like.IconAssetId,
                SkillTriggers = Shorthand.EnemyTriggers(triggers),
                SkillEffects = [.. effects.Select(Shorthand.Effect)]
            });
        }
    }

    private static List<string> Names<T>() where T : struct, Enum => [.. Enum.GetNames<T>().Except(NotRaisedHere)];

    private static BattleSceneModel Start()
    {
        var model =
            BattleSceneModel.CreateMissionModel("ember_bazaar_1", helper: null, groupIndex: 0, teamIndex: 0, scrollsList: null, randomStart: 0, debug: true);
        model.Begin(new StartMissionResponse("battle", model.Mission.MissionId,
            [.. Enumerable.Range(1, 3).Select(wave => new MissionWave(wave, MissionWaveType.Standard, "two",
                [.. Enumerable.Range(0, 2).Select(place => new MissionWaveEnemy(Enemy, level: place, 1, []) { EnemyInstanceId = 2 * wave + place })]))]));
        return model;
    }

    private sealed class Activations : IBattleControllerObserver
    {
        public HashSet<string> Skills { get; } = [];

        System.Collections.IEnumerator? IBattleControllerObserver.FXSkillEvent(BattleHeroSkill skill, Dictionary<string, object?> info) => Note(skill);
        System.Collections.IEnumerator? IBattleControllerObserver.FXEnemySkillEvent(BattleEnemySkill skill, Dictionary<string, object?> info) => Note(skill);

        private System.Collections.IEnumerator? Note(AbstractSkill skill)
        {
            Skills.Add(skill.SkillId);
            return null;
        }
    }
}
