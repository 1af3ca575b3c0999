using QV.Config;
using QV.Protocol.POW;

namespace QV.Tests;

public class LedgerTests
{
    private readonly TestBattle _test = new();

    private Battle Begin()
    {
        _test.AddSkill("cast", "HeroTap, ChargePercentGreaterEqual(1)", "Damage(1)");
        _test.AddHero("hero", attack: 120, health: 900, skills: "cast");
        _test.AddEnemy("foe");
        _test.AddEnemy("other");
        return _test.EnterWave().Battle;
    }

    [Fact]
    public void Only_events_that_the_server_wants_are_kept()
    {
        _test.PowEvents = [EventType.TurnBegin];
        var battle = Begin();
        battle.MoveCount = 3;
        battle.POWTurnBegin();
        battle.POWGameOver(didWin: true);
        battle.POWDivestedContinue("again");
        battle.POWDebugCheat("");
        Assert.Equal([EventType.TurnBegin, EventType.PlayerDivestedContinue, EventType.DebugCheat],
            _test.Ledger.Select(entry => (EventType)entry.GetEventType()));
        Assert.Equal((3, "LedgerTests.Only_events_that_the_server_wants_are_kept"), (_test.Ledger[0].TurnBegin!.TurnCount, _test.Ledger[2].DebugCheat!.Reason));
    }

    [Fact]
    public void Enemies_keep_their_numbers_when_the_ledger_is_handed_over()
    {
        var battle = Begin();
        battle.POWEnemyDeath(_test.Enemy);
        var part = battle.POWChop();
        var numbers = part.Enemies!.Count;
        battle.POWEnemyDeath(_test.Enemy);
        battle.POWEnemyDeath(battle.Waves[0].Enemies[1]);
        Assert.Equal([0, 1], _test.Ledger.Select(entry => (int)entry.EnemyDeath!.EnemyIdx));
        // The part that was handed over is being sent, and gets no further events.
        Assert.Equal((numbers, 2), (part.Enemies.Count, battle.Pow.Enemies!.Count));
    }

    [Fact]
    public void A_full_table_keeps_its_entries()
    {
        var ledger = Begin().Pow;
        for (var id = 0; id < 300; id++) ledger.RelicIndex(Relic($"{id}"));
        Assert.Equal((254, "0", 253), (ledger.Relics!.Count, ledger.Relics[0], (byte)ledger.RelicIndex(Relic("253"))));
        Assert.Equal(-1, ledger.RelicIndex(Relic("299")));

        static Profile.Relic Relic(string id) => new(id, "", 0, 0, DateTimeUTC.Epoc);
    }

    [Fact]
    public void Gems_are_named_by_place_and_kind()
    {
        var battle = Begin();
        var board = new MatchBoard(battle.BoardConfig);
        var (fire, water) = (board.CreateBoardGem(AffinityID.Fire), board.CreateBoardGem(AffinityID.Water));
        battle.Pow.GemCode(fire);
        water.Coord = new(3, 5);
        Assert.Equal(66819, battle.Pow.GemCode(water));
    }

    [Fact]
    public void A_new_game_tells_how_strong_the_team_is()
    {
        var battle = Begin();
        battle.POWNewGame();
        var game = _test.Ledger[^1].NewGame!;
        var hero = Assert.Single(game.Heroes);
        Assert.Equal(("battle", 900, 120, 900), (game.MissionInstanceID, game.TeamHPAsDouble, hero.AttackAsDouble, hero.HpAsDouble));
        Assert.Equal("hero", battle.Pow.Heroes![hero.HeroIdx]);
    }

    [Fact]
    public void Charges_and_uses_of_a_skill_share_its_number()
    {
        var battle = Begin();
        var skill = _test.Hero.ActiveSkill!;
        skill.SetCharge(1);
        skill.SetCharge(1);
        skill.TryTrigger(new(SkillTriggerType.HeroTap, battle.Formulas));
        var charge = Assert.Single(_test.Ledger, entry => entry.SkillCharge is not null).SkillCharge!;
        var use = Assert.Single(_test.Ledger, entry => entry.HeroSkill is not null).HeroSkill!;
        Assert.Equal((0, 1, short.MinValue, short.MinValue), (charge.StartingCharge, charge.EndingCharge, charge.HeroSkillInstanceId, use.SkillInstanceId));
        Assert.Equal("cast", battle.Pow.HeroSkillInstances![short.MinValue]);
    }

    [Fact]
    public void Factors_that_are_nearly_one_count_as_one()
    {
        var battle = Begin();
        battle.POWHeroAttack(new() { Hero = _test.Hero, Enemy = _test.Enemy, GemsMultiplier = 1.0000000001, BuffMultiplier = 1.01 });
        var attack = _test.Ledger[^1].HeroAttack!;
        Assert.Equal((1, 1.01, 1), (attack.GemsMultiplier, attack.BuffMultiplier, attack.AtkStatMultiple));
    }
}
