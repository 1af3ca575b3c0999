using System.Collections;
using QV.Config;
using QV.Content;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.POW;
using QV.Protocol.RB;
using QV.Wire;

namespace QV.Tests;

/// <summary>Whole battles with the game's own heroes, enemies and rules, without a screen.</summary>
public sealed class HeadlessBattleTests : IDisposable
{
    private readonly Book _book = Book.Write();
    private readonly HeadlessBattle _battle;

    public HeadlessBattleTests()
    {
        _book.Data.Setup();
        _battle = new(_book.Data, _book.Rules.NewPlayer);
    }

    public void Dispose()
    {
        _battle.Dispose();
        Assert.Empty(_battle.Errors);
    }

    [Fact]
    public void A_mission_of_three_waves_is_won_and_its_ledger_adds_up()
    {
        // Make many matches per turn, since the balance of enemies is not tested here.
        _battle.MatchesPerTurn = 4;
        Assert.True(_battle.Play(() => Mission(level: 0, 2, 3, 1), seed: 1));

        var battle = _battle.Battle;
        var events = battle.Pow.Ledger;
        Assert.Equal(3, events.Count(entry => entry.NewWave is not null));
        Assert.Equal(6, events.Where(entry => entry.EnemyDeath is not null).Select(entry => entry.EnemyDeath!.EnemyIdx).Distinct().Count());
        var over = events[^1].GameOver!;
        Assert.Equal((true, battle.MoveCount), (over.PlayerDidWin, over.TurnCount));
        // Each change of health starts at the previous value, and enemies die only at 0.
        foreach (var changes in events.Select(entry => entry.EnemyHealthChange).OfType<EnemyHealthChange>().GroupBy(change => change.EnemyIdx))
        {
            var most = changes.First().StartingValueAsDouble;
            var health = most;
            foreach (var change in changes)
            {
                Assert.Equal(health, change.StartingValueAsDouble);
                health = Math.Clamp(health + change.ChangeAsDouble, 0, most);
            }
            Assert.Equal(0, health);
        }
    }

    [Fact]
    public void A_battle_can_be_played_when_only_the_moved_gem_may_match()
    {
        _book.Data.Board.AllowReciprocalMoves = false;
        Assert.True(_battle.Play(() => Mission(level: 0, 1), seed: 1));
    }

    [Fact]
    public void The_same_seed_plays_the_same_battle()
    {
        string Play(int seed)
        {
            _battle.Play(() => Mission(level: 2, 2, 2), seed);
            return string.Join(' ',
                _battle.Battle.Pow.Ledger.Select(entry => entry.EnemyHealthChange?.ChangeAsDouble ?? entry.TeamHealthChange?.ChangeAsDouble ?? 0));
        }

        var first = Play(3);
        Assert.Equal(first, Play(3));
        Assert.NotEqual(first, Play(4));
    }

    [Fact]
    public void A_battle_goes_on_unchanged_when_a_new_release_arrives()
    {
        for (var seed = 0; seed < 8; seed++) Assert.Equal(Play(seed, newReleaseAt: int.MaxValue), Play(seed, newReleaseAt: 60));

        string Play(int seed, int newReleaseAt)
        {
            _battle.Begin(() =>
            {
                ProfileManager.Instance.ApplyUpdate(AnyPlayer(new(seed)));
                return Mission(level: 2 * seed, 3, 2);
            }, seed);
            while (_battle.IsWon is null)
            {
                if (_battle.Frames == newReleaseAt) PublishAgain();
                _battle.PlayFrame(HeadlessBattle.ChooseBest);
            }
            return string.Join('\n', _battle.Battle.Pow.Ledger);
        }
    }

    [Fact]
    public void A_team_without_health_loses_the_battle()
    {
        Assert.False(_battle.Play(() => Mission(level: 90, 3), seed: 1));
        Assert.False(_battle.Battle.Pow.Ledger[^1].GameOver!.PlayerDidWin);
    }

    [Theory]
    [InlineData(2_000, 0, true)]
    [InlineData(1e12, 20, false)]
    public void A_raid_boss_is_struck_until_it_falls_or_the_time_is_over(double health, int seconds, bool falls)
    {
        var model = RaidBoss(health, seconds);
        Assert.Equal(falls, _battle.Play(() => model, seed: 1));
        Assert.Equal(falls ? 0 : health - _battle.Controller.CurrentBattleDamage, model.RaidBoss!.CurrentHealthAsDouble);
        Assert.InRange(_battle.Controller.CurrentBattleDamage, 1, double.MaxValue);
    }

    [Fact]
    public void The_health_of_a_raid_boss_is_that_of_the_latest_report_while_older_attacks_are_still_shown()
    {
        var model = RaidBoss(health: 1000, seconds: 0);
        _battle.Begin(() => model, seed: 1);
        for (var i = 0; i < 100 && !_battle.Controller.IsWaitingForMatch; i++) _battle.Step();
        using var entered = _battle.Enter();
        // The clocks run only when the player can't move.
        _battle.Controller.EndTurn();
        _battle.Controller.StateMachine.Enabled = false;
        Report(totalAttacks: 3, health: 700);
        var replay = _battle.Controller.StartRoutine(_battle.Controller.AnimateRaidBossDamage(damage: 0, startingAttacks: 0, startingHP: 1000));
        Report(totalAttacks: 4, health: 500);
        for (var i = 0; i < 100 && !replay.Ended; i++) _battle.Step();
        Assert.True(replay.Ended);
        Assert.Equal(500, _battle.Battle.CurrentWave!.Enemies[0].CurrentHealthPoints);

        void Report(int totalAttacks, double health) => model.RaidBossObservable!.RaidBossDidChange(
            Members.Complete(new Profile.RaidBoss { Id = "b1", ConfigId = "boss", TotalAttacks = totalAttacks, CurrentHealthAsDouble = health }), null, null,
            null);
    }

    [Fact]
    public void A_new_team_wins_the_first_missions_in_a_few_minutes()
    {
        _battle.MatchesPerTurn = 3;
        var data = _book.Data;
        foreach (var id in data.RegionMissionIdsLookup[data.WorldRegionIdsLookup[data.Settings.CampaignWorldId].RegionIds[0]].MissionIds.Take(5))
        {
            Assert.True(_battle.Play(() =>
                Begin(id, [.. _book.Rules.Missions[id].Waves.Select(wave => wave.Enemies.ConvertAll(enemy => (enemy.EnemyId, enemy.Level)))]), seed: 1), id);
            Assert.InRange(_battle.Battle.MoveCount, 3, 15);
        }
    }

    /// <summary>Plays random battles, to find combinations of skills, gear and gems that never end.</summary>
    [Fact]
    public void Random_battles_end()
    {
        for (var seed = 0; seed < 60; seed++)
        {
            var chance = new Random(seed);
            _battle.MatchesPerTurn = 1 + seed % 4;
            _battle.Play(() =>
            {
                ProfileManager.Instance.ApplyUpdate(AnyPlayer(chance));
                return Mission(level: seed % 20 * 2, 1 + seed % 5, 1 + seed % 3);
            }, seed, PlayAnything);
            Assert.True(_battle.Errors.Count == 0, $"seed {seed}: {string.Join('\n', _battle.Errors)}");
        }

        static PossibleMove PlayAnything(HeadlessBattle battle, IReadOnlyList<PossibleMove> moves) => moves[HeadlessBattle.Random.Next(moves.Count)];
    }

    [Fact]
    public void A_battle_in_which_both_sides_heal_completely_every_turn_counts_as_lost()
    {
        var data = _book.Data;
        data.Heroes["r1_water_mage"].AdditionalSkillIds.Add(AddSkill("endless_heal", "HealPlayer(pMHP)"));
        data.EnemySkills["endless_cure"] = Members.Complete(new EnemySkill
        {
            IconAssetId = data.Skills.Values.First().IconAssetId, SkillTriggers = Shorthand.EnemyTriggers("TurnEnd"),
            SkillEffects = [Shorthand.Effect("NewSkill(refreshed, duration=1, power=1)")],
        });
        foreach (var enemy in data.Enemies.Values) (enemy.SkillIds, enemy.Attack, enemy.HealthAsDouble) = (["endless_cure"], 300, 1e6);
        data.Setup();
        Assert.False(_battle.Play(() => Mission(level: 0, 3), seed: 1));
        Assert.Equal(HeadlessBattle.MostTurns, _battle.Battle.MoveCount);
    }

    [Fact]
    public void Enemy_skills_that_weaken_attacks_and_healing_compute_with_the_values_of_their_own_enemy()
    {
        var data = _book.Data;
        data.Heroes["r1_water_mage"].AdditionalSkillIds.Add(AddSkill("cure", "HealPlayer(100)"));
        data.EnemySkills["shell"] = Members.Complete(new EnemySkill
        {
            IconAssetId = data.Skills.Values.First().IconAssetId, SkillTriggers = Shorthand.EnemyTriggers("Always"),
            SkillEffects =
            [
                Shorthand.Effect("ActiveTurns(-1)"), Shorthand.Effect("ConvertDamage(LVL * 1000000, value=0)"),
                Shorthand.Effect("ModifyTeamRecoveryPercent(LVL / 10)"),
            ],
        });
        foreach (var hero in data.Heroes.Values) (hero.RecoveryBase, hero.RecoveryGrowth) = (0, 0);
        foreach (var enemy in data.Enemies.Values) (enemy.SkillIds, enemy.Attack, enemy.AttackGrowth) = (["shell"], 200, 0);
        data.Missions.Values.First().TurnLimit = 4;
        data.Setup();
        Assert.False(_battle.Play(() => Mission(level: 5, 1), seed: 1));
        var events = _battle.Battle.Pow.Ledger;
        Assert.Contains(events, entry => entry.HeroAttack is not null);
        Assert.DoesNotContain(events, entry => entry.EnemyHealthChange is { ChangeAsDouble: < 0 });
        Assert.Equal([50], events.Select(entry => entry.TeamHealthChange?.ChangeAsDouble).Where(change => change is > 0 and <= 100).Distinct());
    }

    [Fact]
    public void Enemies_that_turn_attacks_into_healing_never_have_more_than_their_full_health()
    {
        var data = _book.Data;
        data.EnemySkills["thirst"] = Members.Complete(new EnemySkill
        {
            IconAssetId = data.Skills.Values.First().IconAssetId, SkillTriggers = Shorthand.EnemyTriggers("Always"),
            SkillEffects = [Shorthand.Effect("ActiveTurns(-1)"), Shorthand.Effect("ConvertDamage(-1, value=-2)")],
        });
        foreach (var enemy in data.Enemies.Values) (enemy.SkillIds, enemy.HealthAsDouble) = (["thirst"], 1000);
        data.Missions.Values.First().TurnLimit = 4;
        data.Setup();
        Assert.False(_battle.Play(() => Mission(level: 0, 1), seed: 1));
        var changes = _battle.Battle.Pow.Ledger.Select(static entry => entry.EnemyHealthChange).OfType<EnemyHealthChange>().ToList();
        Assert.Contains(changes, static change => change.ChangeAsDouble > 0);
        Assert.Equal(_battle.Battle.Waves[0].Enemies[0].MaxHealthPoints, changes.Max(static change => change.StartingValueAsDouble));
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 1, 1)]
    public void A_team_that_dies_together_with_the_enemies_wins_only_in_the_last_wave(bool wins, params int[] waves)
    {
        var data = _book.Data;
        var revenge = AddSkill("revenge", "Damage(1000000000)");
        data.Skills[revenge].SkillTriggers = Shorthand.Triggers("EnemyAttack");
        data.Heroes["r1_water_mage"].AdditionalSkillIds.Add(revenge);
        foreach (var enemy in data.Enemies.Values) (enemy.SkillIds, enemy.Attack, enemy.HealthAsDouble) = ([], 1_000_000, 1e7);
        data.Setup();
        Assert.Equal(wins, _battle.Play(() => Mission(level: 0, waves), seed: 1));
        Assert.Equal((0, true), (_battle.Battle.CurrentWaveIdx, _battle.Battle.Waves[0].Enemies.TrueForAll(static enemy => enemy.CurrentHealthPoints <= 0)));
    }

    [Fact]
    public void A_skill_that_wins_at_the_end_of_the_last_turn_prevents_the_defeat()
    {
        var data = _book.Data;
        data.Heroes["r1_water_mage"].AdditionalSkillIds.Add(AddSkill("late", "Damage(1000000000)"));
        foreach (var enemy in data.Enemies.Values) (enemy.SkillIds, enemy.Attack, enemy.HealthAsDouble) = ([], 1, 1e7);
        data.Missions.Values.First().TurnLimit = 1;
        data.Setup();
        _battle.Begin(() => Mission(level: 0, 1), seed: 1);
        var defeat = new Defeat();
        _battle.Controller.AddObserver(defeat);
        while (_battle.IsWon is null) _battle.PlayFrame(HeadlessBattle.ChooseBest);
        Assert.Equal((true, 1, false), (_battle.IsWon, _battle.Battle.MoveCount, defeat.IsShown));
    }

    [Fact]
    public void A_rule_that_strengthens_the_last_enemy_counts_for_its_attacks()
    {
        var data = _book.Data;
        foreach (var enemy in data.Enemies.Values)
        {
            enemy.SkillIds = [];
            enemy.Attack = 1000;
            enemy.HealthAsDouble = 1e9;
            enemy.Turn = 1;
        }
        data.Setup();
        _battle.Begin(() => Begin("prop_cellar_4", [[(data.Enemies.Keys.First(), 0)]]), seed: 1);
        while (_battle.Battle.MoveCount < 3) _battle.PlayFrame(HeadlessBattle.ChooseBest);
        // The rule adds 120%, and a hero of the team takes 5% of it away.
        Assert.Equal([2090], _battle.Battle.Pow.Ledger.Select(static entry => entry.EnemyAttack?.Damage).OfType<double>().Distinct());
    }

    [Fact]
    public void Gems_charge_gambits_and_they_fire()
    {
        var player = _book.Rules.NewPlayer;
        player.Relics = new() { ["die"] = new("die", "loaded_die", 0, 0, DateTimeUTC.Epoc) };
        player.TeamGroups![0].Teams[0].RelicIds = ["die"];
        foreach (var enemy in _book.Data.Enemies.Values) (enemy.Attack, enemy.HealthAsDouble) = (50, 20_000);
        _book.Data.Setup();
        using var battle = new HeadlessBattle(_book.Data, player);
        battle.Play(() => Mission(level: 0, 3), seed: 1);
        const sbyte gambit = -2;
        Assert.Contains(battle.Battle.Pow.Ledger, entry => entry.HeroAttack?.HeroIdx == gambit);
    }

    [Fact]
    public void The_three_cups_hide_as_many_water_gems_and_hearts_as_they_say()
    {
        var player = _book.Rules.NewPlayer;
        player.Relics = new() { ["cups"] = new("cups", "three_cups", 0, 0, DateTimeUTC.Epoc) };
        player.TeamGroups![0].Teams[0].RelicIds = ["cups"];
        using var battle = new HeadlessBattle(_book.Data, player) { TapsHeroes = false };
        for (var seed = 0; seed < 20; seed++)
        {
            battle.Begin(() => Mission(level: 0, 3), seed);
            while (!battle.Controller.IsWaitingForMatch || !battle.Board.UserInteractionEnabled) battle.Step();
            var before = battle.Board.MatchBoard.Gems().ToDictionary(static gem => gem.InstanceId, static gem => gem.Affinity);
            using (battle.Enter())
            {
                var gambit = battle.Battle.TeamGambits[0];
                gambit.ActiveSkill!.SetCharge(1);
                Assert.True(gambit.ActiveSkill.TryTrigger(new(SkillTriggerType.HeroTap, _book.Data.SharedExpressionContext) { Vs = gambit }));
                battle.Controller.StartRoutine(battle.Controller.ResolveSkills([gambit.ActiveSkill], true));
            }
            for (var frame = 0; frame < 100; frame++) battle.Step();
            var changed = battle.Board.MatchBoard.Gems().Where(gem => before[gem.InstanceId] != gem.Affinity).ToLookup(static gem => gem.Affinity);
            Assert.Equal((4, 3, 7), (changed[AffinityID.Water].Count(), changed[AffinityID.Health].Count(), changed.Sum(static gems => gems.Count())));
        }
    }

    [Fact]
    public void Enemies_that_heroes_and_a_skill_defeat_in_the_same_attack_fall_once_each()
    {
        var player = _book.Rules.NewPlayer;
        // It strikes the others when an enemy falls.
        player.Relics = new() { ["needle"] = new("needle", "needle_sword", 0, 0, DateTimeUTC.Epoc) };
        player.TeamGroups![0].Teams[0].RelicIds = ["needle"];
        foreach (var enemy in _book.Data.Enemies.Values) (enemy.SkillIds, enemy.Attack, enemy.HealthAsDouble) = ([], 1, 60);
        _book.Data.Setup();
        using var battle = new HeadlessBattle(_book.Data, player);
        for (var seed = 0; seed < 20; seed++)
        {
            Assert.True(battle.Play(() => Mission(level: 0, 3), seed));
            Assert.Equal([0, 1, 2], battle.Battle.Pow.Ledger.Select(static entry => (int?)entry.EnemyDeath?.EnemyIdx).OfType<int>().Order());
        }
    }

    /// <summary>Loads the same content again. Only the random numbers continue, so that the battle stays comparable.</summary>
    private void PublishAgain()
    {
        using var entered = _battle.Enter();
        var file = new TTinyProtocol();
        _book.Data.Write(file);
        var (data, random) = (new Data(), HeadlessBattle.Random);
        data.Read(new TTinyProtocol(file.Written.ToArray()));
        data.Setup();
        ConfigManager.Instance.Use(data);
        data.SharedExpressionContext.Random = random;
        ProfileManager.Instance.ApplyUpdate(new());
    }

    [Fact]
    public void Rules_of_missions_come_as_often_as_they_say()
    {
        foreach (var enemy in _book.Data.Enemies.Values) (enemy.SkillIds, enemy.Attack, enemy.AttackGrowth, enemy.HealthAsDouble) = ([], 0, 0, 1e12);
        _book.Data.Setup();
        var rules = _book.Data.EnemySkills.Select(static skill => (skill.Key, $"{skill.Value.Description}"))
            .Concat(_book.Data.Skills.Select(static skill => (skill.Key, $"{skill.Value.Description}")));
        var checkedRules = 0;
        foreach (var (id, text) in rules)
        {
            var rhythm = Array.FindIndex(["other", "third", "fourth"], word => text.StartsWith($"Every {word} turn", StringComparison.Ordinal)) + 2;
            if (rhythm < 2 || id.Split('_')[^1] is not ("rule" or "luck")) continue;
            for (var seed = 0; seed < 10; seed++)
            {
                var turns = TurnsOf(id, seed);
                Assert.True(turns.Count > 2 && turns.Zip(turns.Skip(1)).All(pair => pair.Second - pair.First == rhythm),
                    $"{text} It comes in turns {string.Join(", ", turns)}.");
            }
            checkedRules++;
        }
        Assert.NotEqual(0, checkedRules);
    }

    /// <summary>Returns the turns in which a mission's rule comes.</summary>
    private List<int> TurnsOf(string rule, int seed)
    {
        var (turns, cooldown) = (new List<int>(), 0f);
        _battle.Begin(() => Begin(rule[..rule.LastIndexOf('_')], [[(_book.Data.Enemies.Keys.First(), 1)]]), seed);
        while (_battle.Battle.MoveCount < 10)
        {
            _battle.PlayFrame(HeadlessBattle.ChooseBest);
            var now = _battle.Battle.MissionHeroes.SelectMany(static hero => hero.Skills).Cast<AbstractSkill>()
                .Concat(_battle.Battle.MissionProxyEnemy.Skills).Single(skill => skill.SkillId == rule).Cooldown;
            if (now > cooldown) turns.Add(_battle.Battle.MoveCount);
            cooldown = now;
        }
        return turns;
    }

    [Fact]
    public void Heroes_are_out_and_gems_are_held_for_as_many_turns_as_the_skills_say()
    {
        var data = _book.Data;
        var enemy = data.Enemies["sock_wolf"];
        (enemy.Attack, enemy.HealthAsDouble) = (10, 1e12);
        foreach (var hero in data.Heroes.Values) hero.CounterSkillIds = [];
        data.Setup();
        var skills = data.EnemySkills.Where(static skill => !skill.Key.EndsWith("_rule", StringComparison.Ordinal)
            && skill.Value.SkillEffects![0].Type is SkillEffectType.KnockoutHero or SkillEffectType.GemPoison or SkillEffectType.GemPetrify).ToList();
        Assert.NotEmpty(skills);
        foreach (var (id, kind) in skills)
        {
            enemy.SkillIds = [id];
            var (turns, text) = (0, "");
            _battle.Begin(() => Begin(data.Missions.Keys.First(), [[(enemy.EnemyId, 0)]]), seed: 1);
            while (_battle.Battle.MoveCount < 8)
            {
                SkipTurn(battle =>
                {
                    var foe = battle.CurrentWave!.Enemies[0];
                    foe.CurrentHealthPoints = foe.MaxHealthPoints * 0.3;
                    text = foe.Skills[0].Description;
                    if (!battle.TeamHeroes.Exists(static hero => hero.IsKOd) && !_battle.Board.MatchBoard.GetStatusGems().Any()) return;
                    turns++;
                    foe.Skills[0].Cooldown = 100;
                });
            }
            // Poison hurts before each turn, and once more when it ends.
            if (kind.SkillEffects![0].Type == SkillEffectType.GemPoison)
                turns = _battle.Battle.Pow.Ledger.Count(static entry => entry.GemStatus is not null);
            Assert.Contains($"for {turns} turns", text);
        }
    }

    [Fact]
    public void The_fuse_goes_off_at_the_end_of_every_turn_from_the_ninth_on()
    {
        var enemies = _book.Data.Enemies.Values.Take(2).ToList();
        foreach (var enemy in enemies) (enemy.SkillIds, enemy.Attack, enemy.AttackGrowth, enemy.HealthAsDouble) = ([], 0, 0, 1e12);
        enemies[0].HealthAsDouble = 1;
        _book.Data.Setup();
        _battle.Begin(() => Begin("prop_cellar_5", [.. enemies.Select(static enemy => new List<(string, int)> { (enemy.EnemyId, 0) })]), seed: 1);
        var (turns, bangs) = (new List<int>(), 0);
        while (_battle.Battle.MoveCount < 12)
        {
            _battle.PlayFrame(HeadlessBattle.ChooseBest);
            var now = _battle.Battle.Pow.Ledger.Count(static entry => entry.EnemyAttack is { Damage: > 0 });
            if (now > bangs) turns.Add(_battle.Battle.MoveCount);
            bangs = now;
        }
        Assert.Equal((1, "9 10 11"), (_battle.Battle.CurrentWaveIdx, string.Join(' ', turns)));
    }

    [Fact]
    public void The_mended_mask_protects_from_each_attack_while_the_team_has_less_than_half_of_its_health() =>
        // The mask takes 34% away, and a hero of the team 5%.
        Assert.Equal([95, 95, 63, 63, 63], AttacksWith("mended_mask",
            static battle => battle.CurrentTeamHealthPoints = battle.MaxTeamHealthPoints * (battle.MoveCount < 3 ? 1 : 0.4)));

    /// <summary>The first attack comes at the end of the second turn.</summary>
    [Fact]
    public void The_velvet_ticket_protects_for_the_first_five_turns() =>
        Assert.Equal([true, true, true, true, false], AttacksWith("velvet_ticket").Select(static damage => damage < 95));

    /// <summary>Returns the damage of an enemy that attacks with 100 in each turn.</summary>
    private List<double> AttacksWith(string relic, Action<Battle>? before = null)
    {
        var player = _book.Rules.NewPlayer;
        player.Relics = new() { ["relic"] = new("relic", relic, 0, 0, DateTimeUTC.Epoc) };
        player.TeamGroups![0].Teams[0].RelicIds = ["relic"];
        foreach (var enemy in _book.Data.Enemies.Values)
            (enemy.SkillIds, enemy.Attack, enemy.AttackGrowth, enemy.HealthAsDouble, enemy.Turn) = ([], 100, 0, 1e12, 1);
        _book.Data.Setup();
        using var battle = new HeadlessBattle(_book.Data, player) { TapsHeroes = false };
        battle.Begin(() => Mission(level: 0, 1), seed: 1);
        while (battle.Battle.MoveCount < 7) SkipTurn(battle, before);
        return [.. battle.Battle.Pow.Ledger.Select(static entry => entry.EnemyAttack?.Damage).OfType<double>()];
    }

    [Theory]
    [InlineData("jack_in_the_box")]
    [InlineData("puppet_cross")]
    [InlineData("snow_globe")]
    public void A_relic_against_enemies_waits_for_the_next_wave(string relic)
    {
        var player = _book.Rules.NewPlayer;
        player.Relics = new() { ["relic"] = new("relic", relic, 0, 0, DateTimeUTC.Epoc) };
        player.TeamGroups![0].Teams[0].RelicIds = ["relic"];
        foreach (var enemy in _book.Data.Enemies.Values) (enemy.SkillIds, enemy.Attack, enemy.HealthAsDouble) = ([], 0, 1e12);
        _book.Data.Setup();
        using var battle = new HeadlessBattle(_book.Data, player) { TapsHeroes = false };
        battle.Begin(() => Mission(level: 0, 1, 1), seed: 1);
        battle.Battle.Waves[0].Enemies[0].CurrentHealthPoints = 1;
        var skill = battle.Battle.MissionHeroes.SelectMany(static hero => hero.Skills).Single(skill => skill.SkillId == relic);
        while (skill.Cooldown <= 0)
        {
            battle.Battle.CurrentTeamHealthPoints = battle.Battle.MaxTeamHealthPoints * 0.2;
            battle.PlayFrame(HeadlessBattle.ChooseBest);
        }
        Assert.Equal((1, 2), (battle.Battle.CurrentWaveIdx, battle.Battle.MoveCount));
    }

    [Fact]
    public void The_others_attack_a_turn_later_if_a_powder_moth_falls()
    {
        var (moth, other) = (_book.Data.Enemies["powder_moth"], _book.Data.Enemies["sock_wolf"]);
        moth.HealthAsDouble = 1;
        (other.SkillIds, other.HealthAsDouble) = ([], 1e12);
        _book.Data.Setup();
        _battle.Begin(() => Begin(_book.Data.Missions.Keys.First(), [[(moth.EnemyId, 0), (other.EnemyId, 0)]]), seed: 1);
        var enemies = _battle.Battle.Waves[0].Enemies;
        (enemies[0].TurnsUntilAttack, enemies[1].TurnsUntilAttack, _battle.Battle.SelectedEnemy) = (99, 8, enemies[0]);
        while (!_battle.Battle.Pow.Ledger.Exists(static entry => entry.EnemyAttack is not null)) _battle.PlayFrame(HeadlessBattle.ChooseBest);
        Assert.Equal((0, 9), (enemies[0].CurrentHealthPoints, _battle.Battle.MoveCount));
    }

    [Theory]
    [InlineData("", "umbrella_bat", true)]
    [InlineData("prop_cellar_8", "thimble_knight", false)]
    public void Hazel_reacts_to_the_curses_that_she_can_lift(string mission, string enemy, bool reacts)
    {
        using var battle = new HeadlessBattle(_book.Data, PlayerWith("r2_earth_warden")) { TapsHeroes = false };
        battle.Begin(() => Begin(mission == "" ? _book.Data.Missions.Keys.First() : mission, [[(enemy, 0)]]), seed: 1);
        while (battle.Battle.MoveCount < 4) SkipTurn(battle);
        Assert.Contains(battle.Battle.Pow.Ledger, static entry => entry.GemStatus is not null || entry.EnemyHealthChange is not null);
        Assert.Equal(reacts, battle.Battle.Pow.Ledger.Exists(static entry => entry.EnemyHealthChange is not null));
    }

    [Fact]
    public void Oriel_turns_cursed_dark_gems_too()
    {
        var curse = _book.Data.EnemySkills["umbrella_bat_1"];
        (curse.SkillTriggers, curse.SkillEffects) = (Shorthand.EnemyTriggers("TurnEnd"), [Shorthand.Effect("GemPoison(count=35, value=1, duration=9)")]);
        _book.Data.Setup();
        using var battle = new HeadlessBattle(_book.Data, PlayerWith("r2_light_zealot")) { TapsHeroes = false };
        battle.Begin(() => Begin(_book.Data.Missions.Keys.First(), [[("umbrella_bat", 0)]]), seed: 1);
        SkipTurn(battle);
        SkipTurn(battle, state =>
        {
            Assert.Contains(battle.Board.MatchBoard.Gems(), static gem => gem is { Affinity: AffinityID.Dark, Status: not null });
            state.TeamHeroes[0].ActiveSkill!.SetCharge(1);
            battle.Controller.HandleHeroSkillTap(state.TeamHeroes[0]);
            for (var frame = 0; frame < 200; frame++) battle.Step();
            Assert.DoesNotContain(battle.Board.MatchBoard.Gems(), static gem => gem.Affinity == AffinityID.Dark);
        });
    }

    /// <param name="effects">How often the enemy is struck, or its attack is weakened.</param>
    [Theory]
    [InlineData("r1_dark_moth", 6)]
    [InlineData("r1_light_guardian", 5)]
    public void A_skill_that_is_used_again_while_it_still_works_lasts_as_long_as_the_first_time(string hero, int effects)
    {
        var enemy = _book.Data.Enemies["sock_wolf"];
        (enemy.SkillIds, enemy.Attack, enemy.HealthAsDouble, enemy.Turn) = ([], 100, 1e12, 1);
        _book.Data.Setup();
        using var battle = new HeadlessBattle(_book.Data, PlayerWith(hero)) { TapsHeroes = false };
        battle.Begin(() => Begin(_book.Data.Missions.Keys.First(), [[(enemy.EnemyId, 0)]]), seed: 1);
        while (battle.Battle.MoveCount < 8)
        {
            SkipTurn(battle, state =>
            {
                state.CurrentTeamHealthPoints = state.MaxTeamHealthPoints;
                if (state.MoveCount is not (1 or 3)) return;
                state.TeamHeroes[0].ActiveSkill!.SetCharge(1);
                battle.Controller.HandleHeroSkillTap(state.TeamHeroes[0]);
                for (var frame = 0; frame < 200; frame++) battle.Step();
            });
        }
        Assert.Equal(effects, battle.Battle.Pow.Ledger.Count(static entry => entry.EnemyHealthChange is not null || entry.EnemyAttack is { Damage: < 95 }));
    }

    /// <summary>Returns a player who has this hero alone.</summary>
    private Player PlayerWith(string hero)
    {
        var player = _book.Rules.NewPlayer;
        (player.Heroes, player.TeamGroups) = ([], [new("1", [new(0, "1", [hero], [])], [])]);
        player.Heroes.Add(hero, new(hero, hero, 0, 0, DateTimeUTC.Epoc, 0));
        return player;
    }

    private void SkipTurn(Action<Battle> before) => SkipTurn(_battle, before);

    /// <summary>Waits for the player's next turn, and ends it without a move.</summary>
    private static void SkipTurn(HeadlessBattle battle, Action<Battle>? before = null)
    {
        while (!battle.Controller.IsWaitingForMatch || !battle.Board.UserInteractionEnabled) battle.Step();
        using (battle.Enter())
        {
            before?.Invoke(battle.Battle);
            battle.Controller.EndTurn();
        }
        battle.Step();
    }

    /// <summary>Starts a battle against a raid boss that does no damage.</summary>
    private BattleSceneModel RaidBoss(double health, int seconds)
    {
        var (data, like) = (_book.Data, _book.Data.Enemies.Values.First());
        data.RaidBossCurves["even"] = [new("even", 0, 0)];
        data.RaidBosses["boss"] = Members.Complete(new Config.RaidBoss
        {
            RaidBossId = "boss", HeroAssetId = like.HeroAssetId, EnemyFxAssetId = like.EnemyFxAssetId, DeathFxAssetId = like.DeathFxAssetId,
            EnemyFormationId = data.EnemyFormations!.Keys.First(), HealthAsDouble = health, AttackCurveId = "even", DefenseCurveId = "even",
            HealthCurveId = "even",
            BattleTimerSeconds = seconds,
        });
        var boss = Members.Complete(new Profile.RaidBoss { Id = "b1", ConfigId = "boss", CurrentHealthAsDouble = health });
        boss.Setup(data, DateTime.UtcNow);
        var model = Mission(0, 1);
        (model.GameMode, model.RaidBossObservable) = (MissionParentType.RaidBoss, new(boss));
        model.Begin(new RBBattleStartResponse("battle", boss));
        return model;
    }

    private string AddSkill(string id, string effect)
    {
        _book.Data.Skills[id] = Members.Complete(new Skill
        {
            IconAssetId = _book.Data.Skills.Values.First().IconAssetId,
            SkillTriggers = Shorthand.Triggers("TurnEnd"),
            SkillEffects = [Shorthand.Effect(effect)]
        });
        return id;
    }

    private Player AnyPlayer(Random chance)
    {
        var heroes = chance.GetItems([.. _book.Data.Heroes.Values.Where(hero => !hero.HideInUi)], 5).Select(hero => hero.HeroId!).Distinct().ToList();
        var relics = chance.GetItems([.. _book.Data.Relics.Keys], 4).Distinct().ToList();
        var player = _book.Rules.NewPlayer;
        (player.Heroes, player.Relics, player.TeamGroups) = ([], [], [new("1", [new(0, "1", heroes, relics)], [])]);
        player.Currencies = [];
        foreach (var id in _book.Data.Currencies.Keys) player.Currencies[id] = new(id, 0, 0, 0);
        foreach (var hero in heroes) player.Heroes.Add(hero, new(hero, hero, xp: 0, chance.Next(10), DateTimeUTC.Epoc, 0));
        foreach (var relic in relics) player.Relics.Add(relic, new(relic, relic, 0, 0, DateTimeUTC.Epoc));
        return player;
    }

    /// <param name="waves">The number of enemies in each wave.</param>
    private static BattleSceneModel Mission(int level, params int[] waves)
    {
        var (data, next) = (ConfigManager.Data, 0);
        var enemies = data.Enemies.Keys.ToList();
        return Begin(data.Missions.Keys.First(),
            [.. waves.Select(count => Enumerable.Range(0, count).Select(_ => (enemies[next++ % enemies.Count], level)).ToList())]);
    }

    private static BattleSceneModel Begin(string missionId, List<List<(string EnemyId, int Level)>> waves)
    {
        var (formation, id) = (ConfigManager.Data.EnemyFormations!.Keys.First(), 0);
        var model = BattleSceneModel.CreateMissionModel(missionId, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: null, randomStart: 0, debug: true);
        model.Begin(new StartMissionResponse("battle", missionId,
        [
            .. waves.Select((enemies, wave) => new MissionWave(wave + 1, MissionWaveType.Standard, formation,
                enemies.ConvertAll(enemy => new MissionWaveEnemy(enemy.EnemyId, enemy.Level, 2, []) { EnemyInstanceId = ++id }))),
        ])
        { PowEvents = [.. Enum.GetValues<EventType>()] });
        return model;
    }

    private sealed class Defeat : IBattleControllerObserver
    {
        public bool IsShown { get; private set; }

        public IEnumerator? GamerDramaLose()
        {
            IsShown = true;
            return null;
        }
    }
}
