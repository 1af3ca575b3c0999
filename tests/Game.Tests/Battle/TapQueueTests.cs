using QV.Config;
using QV.Protocol.Battle;
using QV.Protocol.POW;

namespace QV.Tests;

public class TapQueueTests
{
    private readonly TestBattle _test = new();
    private readonly Row _row = new();
    private readonly BattleSkillTapQueue _queue = new();

    public TapQueueTests()
    {
        foreach (var id in new[] { "a", "b", "c", "d" }) _test.AddHero(id);
        _test.AddEnemy("foe");
        _row.Cards = _test.Battle.TeamHeroes.ToDictionary(hero => hero, hero => new Card(hero));
    }

    private string Numbers => string.Join(' ', _row.Cards.Values.Select(card => card.Number));

    private bool Tap(int hero) => _queue.TapHero(_row.Cards[_test.Battle.TeamHeroes[hero]], _row);

    [Fact]
    public void Queue_numbers_do_not_change_while_earlier_skills_fire()
    {
        Assert.All([0, 1, 2], hero => Assert.True(Tap(hero)));
        Assert.Equal("1 2 3 0", Numbers);
        _queue.ActivateFrontHero(_row);
        _queue.RemoveFrontHero(_row);
        Tap(3);
        Assert.Equal("1 2 3 4", Numbers);
        while (!_queue.IsEmpty) _queue.RemoveFrontHero(_row);
        Tap(2);
        Assert.Equal(1, _row.Cards.Values.ElementAt(2).Number);
    }

    [Fact]
    public void A_second_tap_takes_a_hero_out_and_the_others_move_up()
    {
        foreach (var hero in new[] { 0, 1, 2 }) Tap(hero);
        Assert.False(Tap(1));
        Assert.Equal("1 0 2 0", Numbers);
        _row.Cards.Values.Last().IsReady = false;
        Assert.False(Tap(3));
        _queue.Clear(_row);
        Assert.Equal(("0 0 0 0", true), (Numbers, _queue.IsEmpty));
    }

    [Fact]
    public void Without_cards_a_skill_is_ready_if_it_is_charged()
    {
        var hero = _test.Hero;
        Assert.False(_queue.TapHero(hero, null));
        hero.ActiveSkill!.SetCharge(1);
        Assert.True(_queue.TapHero(hero, null));
        Assert.Equal(hero, _queue.GetFrontHero());
    }

    [Fact]
    public void Only_continues_that_are_taken_count_and_the_first_may_be_a_video()
    {
        _ = _test.Battle;
        _test.Data.Settings.InvestedContinueVideoAdEnabled = true;
        _test.Data.AdProviderSettings = [new() { Type = AdProviderType.AdMediation, Enabled = true }];
        var tracker = new BattleContinueTracker(BattleContinueType.Standard, ConfigManager.Data);
        Assert.True(tracker.CanWatchVideo());
        tracker.BeginContinue(new BattleContinueTracker.EmptyProvider());
        tracker.EndContinue();
        Assert.Equal((0, InvestedContinueMethod.Quit), (tracker.ContinueCount, tracker.Provider.PowContinueMethod));
        tracker.ContinueCount = 1;
        Assert.False(tracker.CanWatchVideo());
        Assert.False(new BattleContinueTracker(BattleContinueType.None, ConfigManager.Data).CanWatchVideo());
    }

    [Fact]
    public void Fallen_enemies_leave_their_slots_to_others_until_the_next_wave()
    {
        var enemy = _test.Enemy;
        Assert.True(BattleEnemySummonSlotsUtil.NeedsWaveReset(1));
        BattleEnemySummonSlotsUtil.AddEnemyAtIndex(enemy, "three", 1);
        Assert.Equal((1, enemy, null), (BattleEnemySummonSlotsUtil.GetNumberAliveInFormation("three"), BattleEnemySummonSlotsUtil.GetEnemyAtIndex(1, "three"),
            BattleEnemySummonSlotsUtil.GetEnemyAtIndex(3, "three")));
        enemy.CurrentHealthPoints = 0;
        Assert.Equal(0, BattleEnemySummonSlotsUtil.GetNumberAliveInFormation("three"));
        Assert.False(BattleEnemySummonSlotsUtil.NeedsWaveReset(1));
        BattleEnemySummonSlotsUtil.ClearSlots();
        Assert.False(BattleEnemySummonSlotsUtil.DoesFormationExist("three"));
    }

    private sealed class Row : IBattleTeamView
    {
        public Dictionary<BattleTeamHero, Card> Cards { get; set; } = [];

        public IBattleTeamHeroView? GetTeamHeroView(BattleTeamHero hero) => Cards.GetValueOrDefault(hero);

        public IEnumerable<BattleTeamHero> GetTeamHeroKeys() => Cards.Keys;
    }

    /// <summary>Records the hero's number in the queue; 0 if it isn't queued.</summary>
    private sealed class Card(BattleTeamHero hero) : IBattleTeamHeroView
    {
        public int Number { get; private set; }
        public bool IsReady { get; set; } = true;
        public BattleTeamHero Hero => hero;
        public bool CanTapTriggerSkill() => IsReady;
        public void EnqueueToTapQueue(int number) => Number = number;
        public void SetTapQueueNumber(int number) => Number = number;
        public void DequeueFromTapQueue() => Number = 0;
        public void AttackFromTapQueue() { }
        public void SetupBattleCard() { }
    }
}
