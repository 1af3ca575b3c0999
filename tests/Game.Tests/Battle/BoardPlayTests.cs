using QV.Config;
using QV.Protocol.POW;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Moves, collapses and skills on the board, in whole turns of a battle without a screen.</summary>
public sealed class BoardPlayTests : IDisposable
{
    /// <summary>A board without matches, and with few possible moves.</summary>
    private const string QuietBoard = "FEWLDHF WLDHFEW DHFEWLD FEWLDHF WLDDFDW";

    private readonly TestBattle _test = new();
    private readonly List<string> _log = [];
    private BattleController _controller = null!;

    private BoardRenderController Board => _controller.BoardRenderController!;
    private MatchBoard Gems => Board.MatchBoard;
    private List<Match3> Matches => [.. _test.Ledger.Where(entry => entry.MatchList is not null).SelectMany(entry => entry.MatchList!.Match3!)];

    public void Dispose()
    {
        _test.Dispose();
        Assert.DoesNotContain(_log, line => line.StartsWith("Error"));
    }

    /// <param name="rows">The rows from the top: the affinity of each gem, followed by its rank if it is above 0.</param>
    /// <param name="effects">The effects. Each gets its own skill.</param>
    private void Begin(string rows, Action<Board>? rules = null, params string[] effects)
    {
        for (var i = 0; i < effects.Length; i++) _test.AddSkill($"skill {i}", "HeroTap", effects[i]);
        _test.AddHero("hero", health: 1000, skills: [.. Enumerable.Range(0, effects.Length).Select(i => $"skill {i}")]);
        _test.AddEnemy("foe", health: 1_000_000_000, turns: 99);
        var board = _test.Data.Board;
        (board.Columns, board.Rows) = (rows.Split(' ')[0].Count(char.IsLetter), rows.Split(' ').Length);
        rules?.Invoke(board);

        var root = new SceneObject("battle", layout: false);
        var battle = _test.Battle;
        _test.World.Log.Written += (level, text) => _log.Add($"{level}: {text}");
        root.Add(new Machine { Graph = _test.World.Service<Assets>().Get<MachineGraph>("machines/battle/turns") });
        _controller = root.Add<BattleController>();
        _controller.BoardRenderController = new SceneObject("board", root, layout: false).Add<BoardRenderController>();
        (_controller.Model, _controller.Battle, _controller.BoardConfig) = (_test.Model, battle, battle.BoardConfig);
        _controller.HeroSkills = LegacySkillEffectHandler.CreateHeroSkillsHandler(battle, Board);
        _controller.EnemySkills = LegacySkillEffectHandler.CreateEnemySkillsHandler(battle, Board);
        battle.BoardConfig.Rules.OverrideStartingGemIds = string.Concat(rows.Select((c, i) =>
            char.IsLetter(c) ? $"{c}{(i + 1 < rows.Length && char.IsDigit(rows[i + 1]) ? "" : "0 ")}" : $"{c} "));
        _controller.StateMachine.Send("Setup");
        _controller.AddObserver(Board);
        _controller.InvokeObservers(observer => observer.SetupWithConfig(_controller.BoardConfig));
        _test.Frames();
        _controller.GameInProgress = true;
        _controller.StartRoutine(_controller.Begin());
        Until(() => Board.UserInteractionEnabled);
    }

    private void Until(Func<bool> holds)
    {
        for (var frame = 0; !holds(); frame++)
        {
            if (frame > 2000) throw new TimeoutException($"the battle stays in {_controller.ActiveStateName}\n{string.Join('\n', _log)}");
            _test.Frames();
        }
    }

    private void EndTurn()
    {
        Until(() => !Board.UserInteractionEnabled);
        Until(() => Board.UserInteractionEnabled);
    }

    /// <summary>Fires the skills one after another.</summary>
    private void Cast()
    {
        foreach (var skill in _test.Hero.Skills.Where(skill => skill.SkillId.StartsWith("skill")))
        {
            if (_controller.HeroSkills.ResolveEffect(_controller, skill, skill.Skill.SkillEffects![0], []) is not { } steps) continue;
            var casting = _controller.StartRoutine(steps);
            Until(() => casting.Ended);
        }
    }

    private string Shown => Board.GetBoardState(rtfColor: false);

    // --- Moves

    [Theory]
    [InlineData("playerTurn", 20)]
    [InlineData("enemyAttack", 20)]
    [InlineData("enemyAttack", 0)]
    public void A_machine_on_any_object_can_delay_the_battle(string type, int seconds)
    {
        Begin("FEWLDHF WLDHFEW FFEFWLD FEFLDHF WLDHFEW");
        var start = _test.World.Clock.Time;
        var graph = MachineGraph.Parse($"""<Machine><State name="on"><DelayBattleController seconds="{seconds}" type="{type}"/></State></Machine>""");
        new SceneObject("effect", layout: false).Add(new Machine { Graph = graph });
        Assert.True(Board.MakeMove(new(2, 1), new(2, 2)));
        EndTurn();
        Assert.Equal(seconds > 0, _test.World.Clock.Time - start >= 20);
    }

    [Fact]
    public void A_match_of_four_makes_a_better_gem()
    {
        Begin("FEWLDHF WLDHFEW FFEFWLD FEFLDHF WLDHFEW");
        Assert.True(Board.MakeMove(new(2, 1), new(2, 2)));
        EndTurn();

        Assert.Equal((4, 1, 0), (Matches[0].Gems.Count, Matches[0].ComboCount, Matches[0].Generation));
        Assert.Equal(35, Gems.Gems().Count());
        Assert.Contains(Gems.Gems(), gem => gem is { IsPowerGem: true, BaseAffinity: AffinityID.Fire });
        Assert.All(Gems.Gems(), gem => Assert.False(gem.Locked || gem.WillUpgrade));
    }

    [Fact]
    public void A_swap_that_matches_nothing_is_refused_at_first_and_later_ends_the_move()
    {
        Begin("FEWLDHF WLDHFEW FFEFWLD FEFLDHF WLDHFEW");
        var before = Shown;
        Assert.False(Board.MakeMove(new(0, 0), new(1, 0)));
        Assert.False(Board.MakeMove(new(0, 0), new(2, 0)));
        Assert.Equal((before, "GamerWaitForFirstMatch"), (Shown, _controller.ActiveStateName));

        Board.MakeMove(new(2, 1), new(2, 2));
        _test.Frames(5);
        Assert.Equal("GamerWaitForTimeout", _controller.ActiveStateName);
        Assert.True(Board.MakeMove(new(0, 0), new(1, 0)));
        Assert.False(Board.UserInteractionEnabled);
        Assert.NotEqual("GamerWaitForTimeout", _controller.ActiveStateName);
    }

    [Fact]
    public void Swapping_two_power_gems_matches_all_gems_of_their_affinities()
    {
        Begin("FEWLDHF WLDHFEW DHF1W1WLD FEWLDHF WLDHFEW");
        var taken = Gems.Gems().Count(gem => gem.BaseAffinity is AffinityID.Fire or AffinityID.Water);
        Assert.True(Board.MakeMove(new(2, 2), new(3, 2)));
        EndTurn();
        var match = Matches[0];
        Assert.True(match.TeamUp);
        Assert.Equal(taken, match.Gems.Distinct().Count());
    }

    [Fact]
    public void A_board_without_a_move_is_mixed_and_keeps_its_better_gems()
    {
        Begin("FEWLDHF LDHFEWL FEWL1DHF LDHFEWL FEWLDHF");
        Assert.Contains("Info: LOCKED BOARD", _log);
        Assert.False(Board.SwapController.DetectLockedBoard(1));
        Assert.Contains(Gems.Gems(), gem => gem is { BaseAffinity: AffinityID.Light, IsPowerGem: true });
    }

    [Fact]
    public void A_board_with_a_single_affinity_stops_cascading()
    {
        _test.Mission.AffinityPercentageGeneral = [1, 0, 0, 0, 0, 0];
        Begin("FEWLDHF WLDHFEW FFEFWLD FEFLDHF WLDHFEW");
        Board.MakeMove(new(2, 1), new(2, 2));
        EndTurn();
        Assert.Equal(35, Gems.Gems().Count());
    }

    // --- Collapses

    [Fact]
    public void A_tapped_group_collapses_into_one_gem()
    {
        Begin("FEWLDHF WFDHFEW FFFEWLD EFWLDHF WLDDFDW", rules => (rules.CollapseMode, rules.MinimumCollapseLength) = (CollapseMode.TapToCrush, 3));
        // The group collapses into the tapped gem, since that was changed last.
        _test.Frames();
        Board.HandleGemTapped(Gems.GetBoardGem(1, 2)!);
        Until(() => Board.CollapseTileGeneration > 0 && Board.UserInteractionEnabled);
        Assert.Equal(35, Gems.Gems().Count());
        Assert.True(Gems.GetBoardGem(1, 2) is { BaseAffinity: AffinityID.Fire, IsPowerGem: true, Locked: false }, Shown);
    }

    [Fact]
    public void Collapsed_gems_charge_gambits_like_matches()
    {
        _test.AddSkill("roll", "HeroTap, ChargePercentGreaterEqual(1)", "Damage(POW)").ChargeAffinityId = AffinityID.Fire;
        _test.AddRelic("die", EquipType.Gambit, power: 30, "roll");
        Begin(QuietBoard);
        var die = Assert.Single(_test.Battle.TeamGambits);
        die.ChargePerGem = 0.1;
        _controller.StartRoutine(_controller.ScoreCollapse(new(Gems, AffinityID.Fire, BitField128.MaskIndex(0, 1, 2))));
        Assert.Equal(0.3, die.ActiveSkill!.ChargePercent, 0.001);
    }

    [Fact]
    public void Groups_that_collapse_by_themselves_are_stored_and_count_at_the_end_of_the_move()
    {
        _test.Data.Settings.EnableStoredGems = true;
        Begin("FEWLDHF WFDHFEW FFFEWLD EFWLDHF WLDDFDW", rules => (rules.CollapseMode, rules.MinimumCollapseLength) = (CollapseMode.Auto, 3));
        var stored = Board.StoredMatches.Count;
        Assert.InRange(stored, 1, 20);
        Assert.Empty(Board.GetCollapseMatches(0, null, matchesAreGreedy: true));
        Board.BoardMatcher.Reset(clearComboCount: true);

        var moves = new List<PossibleMove>();
        Board.SwapController.FindMoves(moves);
        Assert.True(Board.MakeMove(moves[0].Start, moves[0].Start + moves[0].Dir.Offset()));
        Until(() => Board.StoredMatches.Count == 0);
        Assert.Equal(stored, Matches.Count(match => match.IsStored));
    }

    // --- Statuses

    [Fact]
    public void Statuses_hurt_the_team_and_heal_the_enemies_in_each_turn()
    {
        Begin(QuietBoard, null, "GemPoison(affinity=Fire, count=2, value=ATK * 0.302, duration=2)", "GemLeech(affinity=Earth, count=1, value=5)",
            "TileHeal(affinity=Water, count=1, value=20)");
        Cast();
        Assert.Equal((-65, 25), NextTurn());
        Assert.Equal((-65, 25), NextTurn());
        // The poison has expired. Statuses without a duration stay.
        Assert.Equal((-5, 25), NextTurn());

        (double Team, double Enemies) NextTurn()
        {
            var before = _test.Ledger.Count;
            _controller.StartRoutine(Board.ResolveBoardStatus()!);
            _test.Frames(3);
            var changes = _test.Ledger.Skip(before).ToList();
            return (changes.Sum(entry => entry.TeamHealthChange?.ChangeAsDouble ?? 0), changes.Sum(entry => entry.EnemyHealthChange?.ChangeAsDouble ?? 0));
        }
    }

    [Theory]
    [InlineData("TilePoison(count=35, value=0)", false)]
    [InlineData("TileInfected(count=35)", true)]
    public void Gems_on_infected_tiles_do_only_the_least_damage(string effect, bool isLeast)
    {
        Begin("FEWLDHF WLDHFEW FFEFWLD FEFLDHF WLDHFEW", null, effect);
        Cast();
        Assert.True(Board.MakeMove(new(2, 1), new(2, 2)));
        EndTurn();
        Assert.Equal(isLeast, _test.Enemy.MaxHealthPoints - _test.Enemy.CurrentHealthPoints <= _test.Data.Settings.ChipDamage);
    }

    [Fact]
    public void A_hero_who_is_knocked_out_while_attacking_misses_the_next_turn()
    {
        _test.AddEnemySkill("thorns", "SelfDamaged", "KnockoutHero(1)");
        _test.AddEnemy("hedge", health: 1_000_000, turns: 99, skills: "thorns");
        Begin("FEWLDHF WLDHFEW FFEFWLD FEFLDHF WLDHFEW");
        _test.Battle.SelectedEnemy = _test.Enemy;
        Assert.True(Board.MakeMove(new(2, 1), new(2, 2)));
        EndTurn();
        Assert.True(_test.Hero.IsKOd);
    }

    [Fact]
    public void An_egg_can_change_gems_whose_statuses_are_still_due_in_the_same_turn()
    {
        _test.AddEnemySkill("hatched", "EggHatch(condition=pop, value=0, compare=lt)", "ConvertGem(count=35, affinity=Fire, value=1)");
        _test.AddEnemy("hen", skills: "hatched");
        Begin(QuietBoard, null, "GemBomb(source=Water, count=35, value=0, duration=1, egg=pop)", "GemPoison(source=Fire, count=35, value=30)");
        Cast();
        // The first gem has an egg. Upgrades remove statuses.
        Assert.Equal(AffinityID.Water, Gems.GetBoardGem(0, 0)!.Affinity);
        var health = _test.Battle.CurrentTeamHealthPoints;
        var turn = _controller.StartRoutine(Board.ResolveBoardStatus()!);
        Until(() => turn.Ended);
        Assert.Equal((health, true), (_test.Battle.CurrentTeamHealthPoints, turn.Succeeded));
    }

    // --- Skills

    [Theory]
    [InlineData("PlaceGem(affinity=Fire, count=4)", AffinityID.Fire, 0, 4)]
    [InlineData("PlaceGem(affinity=Fire, count=2, value=1)", AffinityID.Fire, 1, 2)]
    [InlineData("ConvertGem(3, affinity=Fire, value=1)", AffinityID.Fire, 1, 3)]
    [InlineData("GemPetrify(source=Fire, count=2)", AffinityID.Clear, 0, 2)]
    public void Skills_change_gems(string effect, AffinityID affinity, int rank, int more)
    {
        Begin(QuietBoard, null, effect);
        var before = Count();
        Cast();
        Assert.Equal(before + more, Count());

        int Count() => Gems.Gems().Count(gem => gem.Affinity == affinity && gem.GemType.Rank == rank);
    }

    [Fact]
    public void A_skill_can_change_gems_to_another_family()
    {
        Begin(QuietBoard, null, "GemFamily(toys, affinity=Fire, count=3)");
        var family = _test.Data.GemFamilies["toys"] = new("toys", "");
        family.AddGemType(new() { GemTypeId = "top", Affinity = AffinityID.Fire });
        Cast();
        Assert.Equal(3, Gems.Gems().Count(gem => gem.GemType.GemTypeId == "top"));
    }

    [Fact]
    public void A_skill_can_cleanse_gems()
    {
        Begin(QuietBoard, null, "GemPetrify(source=Fire, count=4)", "GemCleanse(source=Fire, count=3)");
        Cast();
        Assert.Single(Gems.GetStatusGems());
    }

    [Fact]
    public void Destroyed_gems_make_room_for_new_ones()
    {
        Begin(QuietBoard, null, "DestroyGems(affinity=Water, count=3)");
        var before = Gems.Gems().ToHashSet();
        Cast();
        Assert.Equal((35, 3), (Gems.Gems().Count(), Gems.Gems().Count(gem => !before.Contains(gem))));
    }
}
