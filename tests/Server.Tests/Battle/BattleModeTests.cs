using QV.Config;
using QV.Content;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Battle;
using QV.Protocol.BC;
using QV.Protocol.GuildWar;
using QV.Protocol.RB;
using QV.Server;

namespace QV.Tests;

/// <summary>The server's side of raid bosses, guild wars and practice battles, tested with valid and with forged ledgers.</summary>
public sealed class BattleModeTests : IDisposable
{
    private const string Match = "match";
    private const double Health = 10_000;

    private static readonly Lazy<string> Content = new(() =>
    {
        var book = Book.Write();
        AddRaidBoss(book.Data, Health, maxParticipants: 3);
        book.Rules.GuildWar = new([Gold(7)], [Gold(11)]);
        return TestContent.Pack(book);
    });

    private readonly TestGame _game = new(options: TestContent.Options with { Content = Content.Value });

    private long _reports;

    public BattleModeTests() => _game.SignIn();

    public void Dispose() => _game.Dispose();

    internal static void AddRaidBoss(Data data, double health, int maxParticipants)
    {
        var like = data.Enemies["paper_dragon"];
        data.RaidBossCurves["even"] = [new("even", 0, 0)];
        data.RaidBosses["boss"] = Members.Complete(new Config.RaidBoss
        {
            RaidBossId = "boss", HeroAssetId = like.HeroAssetId, EnemyFxAssetId = like.EnemyFxAssetId, DeathFxAssetId = like.DeathFxAssetId,
            EnemyFormationId = "one",
            HealthAsDouble = health, AttackCurveId = "even", DefenseCurveId = "even", HealthCurveId = "even", LifespanSeconds = 3600,
            MaxParticipants = maxParticipants,
            BattleEnergyId = "stamina", BattleEnergyCost = 2, PowerAttackEnergyCost = 4, AffinityPercentageInitial = [1, 1, 1, 1, 1, 1],
            AffinityPercentageGeneral = [1, 1, 1, 1, 1, 1],
        });
    }

    [Fact]
    public void A_raid_boss_loses_what_the_ledger_knows_and_keeps_it_for_the_next_battle()
    {
        var id = Spawn();
        var stamina = _game.AmountOf("stamina");
        var start = Fight(id, isPowerAttack: true);
        Assert.Equal(stamina - 4, _game.AmountOf("stamina"));

        // A forged attack does no damage. Only the first part of a ledger names the battle.
        Assert.Equal(Health, Strike(start, claimed: 900, dealt: 300, isFirst: true).CurrentHealthAsDouble);
        var hurt = Strike(start, claimed: 300, dealt: 300, isFirst: false);
        Assert.InRange(hurt.CurrentHealthAsDouble, 1, Health - 300);
        Assert.True(hurt.AttackedByMe);
        Assert.Equal(300, hurt.CurrentTotalDamageAsDoublePerBattleByPlayer![Me]);

        var next = Fight(id, isPowerAttack: false);
        Assert.Equal(hurt.CurrentHealthAsDouble, next.RaidBoss.CurrentHealthAsDouble);
        Assert.Equal(ErrorReason.RaidBoss_BattleIsOver, _game.Refusal(new RBBattleAttackRequest(start.BattleInstanceId)));
        Assert.Equal(0, Strike(next, claimed: 2 * Health, dealt: 2 * Health, isFirst: true).CurrentHealthAsDouble);
        Assert.Equal(Me, ProfileManager.Player.RaidBosses!.Single().LastStrikeGamer!.GamerId);
        Assert.Equal(ErrorReason.RaidBoss_BossIsDead, _game.Refusal(new RBBattleStartRequest(id, isPowerAttack: false) { TeamIndex = 0, GroupIndex = 0 }));
    }

    [Fact]
    public void A_part_of_the_ledger_counts_once()
    {
        var id = Spawn(maxParticipants: 1);
        var start = Fight(id, isPowerAttack: false);
        var (first, second) = (Attack(start, 100, 100, isFirst: true), Attack(start, 30, 30, isFirst: false));
        foreach (var attack in new[] { first, first, second, first, second }) _game.Send(attack);
        Assert.Equal(Health - 130, ProfileManager.Player.RaidBosses!.Single().CurrentHealthAsDouble);
    }

    [Fact]
    public void A_ledger_of_another_battle_does_not_begin_this_one()
    {
        var start = Fight(Spawn(), isPowerAttack: false);
        Assert.Equal(Health, Strike(start, claimed: 50, dealt: 50, isFirst: false).CurrentHealthAsDouble);
        Assert.Equal(Health, Strike(start, claimed: 50, dealt: 50, isFirst: false).CurrentHealthAsDouble);
    }

    [Fact]
    public void Attacks_of_other_players_on_the_same_boss_are_shown()
    {
        var id = Spawn();
        List<string> bots = [];
        _game.Change(player =>
        {
            foreach (var bot in player.Game.Rules.Bots.Take(2).Select(bot => player.Game.FindCard(bot.BasicInfo!.GamerId)!))
            {
                player.Friends[bot.GamerId] = bot;
                bots.Add(bot.GamerId);
            }
        });
        _game.Send(new RBShareRequest(id, bots));
        var start = Fight(id, isPowerAttack: false);
        // Called friends come within minutes.
        _game.Server.Clock.Shift += TimeSpan.FromMinutes(16);
        var answer = _game.Send(Attack(start, 10, 10, isFirst: true));
        Assert.Equal(Health - answer.Participants!.Sum(part => part.DamageAsDouble), answer.RaidBoss.CurrentHealthAsDouble, 3);
        Assert.Contains(answer.PreviousAttackGamer!.GamerId, bots);
        var attack = answer.OtherAttacks!.First(attack => attack.GamerId == answer.PreviousAttackGamer.GamerId);
        Assert.True(attack.DamageAsDouble > 0 && ConfigManager.Data.GemTypes.ContainsKey(attack.AttackType));
    }

    [Fact]
    public void Each_defender_of_a_guild_war_falls_and_pays_once()
    {
        var enemy = Arrange();
        var gold = _game.AmountOf("gold");
        var start = _game.Send(new GuildWarBattleStartRequest(Match, enemy, 0) { GroupIndex = 0 });
        Assert.Equal([1, 2, 3], start.MissionWaves.Select(wave => wave.WaveNumber));
        Assert.Equal(gold + 7, _game.AmountOf("gold"));

        var first = start.MissionWaves[0];
        // The server refuses waves that are cleared in less than a second.
        Assert.NotNull(_game.Refusal(Clear(start, first)));
        _game.Server.Clock.Shift += TimeSpan.FromSeconds(2);
        Assert.NotNull(_game.Refusal(Clear(start, first, isFallen: false)));
        Assert.Equal([true, false, false], _game.Send(Clear(start, first)).TheirPlayers!.Single().HeroesKilled);
        _game.Send(Clear(start, first));
        Assert.Equal(gold + 7 + 11, _game.AmountOf("gold"));

        // The end of the first battle is never reported. The next battle has the remaining heroes.
        var next = _game.Send(new GuildWarBattleStartRequest(Match, enemy, 0) { GroupIndex = 0 });
        Assert.Equal([2, 3], next.MissionWaves.Select(wave => wave.WaveNumber));
        Assert.Equal(ErrorReason.GuildWar_BattleEnemy_Expired, _game.Refusal(Clear(start, start.MissionWaves[1])));
        Assert.Null(_game.Send(new GuildWarBattleDefeatRequest(next.BattleInstanceId)).TheirPlayers!.Single().Attacker);
        Assert.Equal(gold + 2 * 7 + 11, _game.AmountOf("gold"));
        // Both attacks are used up.
        Assert.NotNull(_game.Refusal(new GuildWarBattleStartRequest(Match, enemy, 0) { GroupIndex = 0 }));
    }

    [Fact]
    public void Three_defenders_do_not_fall_within_two_seconds()
    {
        var start = _game.Send(new GuildWarBattleStartRequest(Match, Arrange(), 0) { GroupIndex = 0 });
        _game.Server.Clock.Shift += TimeSpan.FromSeconds(2);
        _game.Send(Clear(start, start.MissionWaves[0]));
        _game.Send(Clear(start, start.MissionWaves[1]));
        Assert.NotNull(_game.Refusal(Clear(start, start.MissionWaves[2])));
        _game.Server.Clock.Shift += TimeSpan.FromSeconds(1);
        Assert.True(_game.Send(Clear(start, start.MissionWaves[2])).TheirPlayers!.Single().IsDefeated);
    }

    [Fact]
    public void A_defender_under_attack_is_free_again_when_the_attacker_fights_elsewhere_or_never_comes_back()
    {
        var enemy = Arrange();
        void Hold(long until) => _game.Server.Change(state =>
        {
            var side = state.FindShared<SharedGuildWar>(Match)!.Sides[1];
            (side.Players[0].Attacker, side.LockedUntil[enemy]) = (state.Bots.Last().Card, state.UnixSeconds + until);
        });

        Hold(until: 60);
        Assert.Equal(ErrorReason.GuildWar_BattleEnemy_AttackedByOthers, _game.Refusal(new GuildWarBattleStartRequest(Match, enemy, 0) { GroupIndex = 0 }));
        Hold(until: -1);
        _game.Send(new GuildWarBattleStartRequest(Match, enemy, 0) { GroupIndex = 0 });
        _game.Send(new StartMissionRequest("moonlit_meadow_1") { TeamIndex = 0, GroupIndex = 0 });
        _game.Server.Change(state => Assert.Null(state.FindShared<SharedGuildWar>(Match)!.Sides[1].Players[0].Attacker));
    }

    [Fact]
    public void A_defender_stays_locked_for_half_an_hour_after_each_fallen_hero()
    {
        var enemy = Arrange();
        var start = _game.Send(new GuildWarBattleStartRequest(Match, enemy, 0) { GroupIndex = 0 });
        foreach (var wave in start.MissionWaves.Take(2))
        {
            _game.Server.Clock.Shift += TimeSpan.FromMinutes(20);
            _game.Send(Clear(start, wave));
        }
        _game.Server.Change(state =>
        {
            var mate = state.Create();
            state.FindShared<SharedGuildWar>(Match)!.Sides[0].Players.Add(new(mate.Card, [], [], 0, 2, []));
            var refusal = Assert.Throws<Refusal>(() => new StartGuildWarBattle().Handle(new(Match, enemy, 0) { GroupIndex = 0 }, mate));
            Assert.Equal(ErrorReason.GuildWar_BattleEnemy_AttackedByOthers, refusal.Error.ErrorReason);
        });
    }

    [Fact]
    public void Only_one_of_two_attackers_is_paid_when_the_lock_on_a_defender_has_expired()
    {
        var enemy = Arrange();
        var start = _game.Send(new GuildWarBattleStartRequest(Match, enemy, 0) { GroupIndex = 0 });
        _game.Server.Clock.Shift += TimeSpan.FromSeconds(2);
        var gold = _game.AmountOf("gold");
        // Another attacker takes over, defeats a hero, and has left again.
        void Hold(SocialBasicInfo? attacker, bool hasWon) => _game.Server.Change(state =>
        {
            var defender = state.FindShared<SharedGuildWar>(Match)!.Sides[1].Players[0];
            (defender.Attacker, defender.HeroesKilled[0]) = (attacker, hasWon);
        });
        Hold(new SocialBasicInfo("other", "Other", DateTimeUTC.Epoc, 0, 0, 0, 0, "", 0), hasWon: false);
        Assert.Equal(ErrorReason.GuildWar_BattleEnemy_Expired, _game.Refusal(Clear(start, start.MissionWaves[0])));
        Hold(null, hasWon: true);
        Assert.Equal(ErrorReason.GuildWar_BattleEnemy_Expired, _game.Refusal(Clear(start, start.MissionWaves[0])));
        Assert.Equal(gold, _game.AmountOf("gold"));
        // After a long pause in which nobody has won, the battle goes on.
        Hold(null, hasWon: false);
        Assert.NotNull(_game.Send(Clear(start, start.MissionWaves[0])).TheirPlayers!.Single().Attacker);
    }

    [Fact]
    public void Practice_is_fought_against_the_heroes_of_another_player()
    {
        var (enemy, heroes) = ("", new List<string>());
        _game.Server.Change(state =>
        {
            var bot = state.Bots.First();
            (enemy, heroes) = (bot.Id, [.. bot.Heroes.Keys.Take(2)]);
        });
        var waves = _game.Send(new PracticeBattleStartRequest(enemy, 0, heroes, [])).MissionWaves;
        Assert.Equal(heroes.Count, waves.Count);
        Assert.All(waves, wave => Assert.True(wave.Enemies.Single() is { HealthAsDouble: > 0, Attack: > 0 }));
        Assert.Equal(ErrorReason.Pvp_BattleExpired, _game.Refusal(new PracticeBattleStartRequest(enemy, 0, ["sold"], [])));
        Assert.NotNull(_game.Refusal(new PracticeBattleStartRequest(enemy, 0, [.. Enumerable.Repeat(heroes[0], 6)], [])));
    }

    [Fact]
    public void A_skill_spends_what_there_is()
    {
        var gold = _game.AmountOf("gold");
        var token = _game.Send(new BCSpendRequest("gold")).BattleCurrencyToken;
        Assert.True(token.CurrencyId == "gold" && token.ExpiryDate.ToDateTime() > _game.Server.Clock.Now);
        _game.Send(new BCSpendRequest("gold") { Amount = 4 });
        foreach (var amount in new[] { int.MaxValue, 0, -3 }) Assert.NotNull(_game.Refusal(new BCSpendRequest("gold") { Amount = amount }));
        Assert.Equal(gold - 5, _game.AmountOf("gold"));
    }

    private static Reward Gold(long amount) => new("gold", LootItemType.Currency, amount);

    private string Me => _game.Transport.ActiveSession!.GamerId;

    private string Spawn(int maxParticipants = 3)
    {
        var id = "";
        _game.Server.Change(state => state.Config.RaidBosses["boss"].MaxParticipants = maxParticipants);
        _game.Server.Change(state => id = RaidSpawns.Spawn(state.Find(Me)!, "boss", level: 0).Boss.Id);
        _game.Change(player => player.Grant(Gold(100)));
        return id;
    }

    /// <returns>The only defender, who has three heroes.</returns>
    private string Arrange()
    {
        var enemy = "";
        _game.Server.Change(state =>
        {
            var (player, bot) = (state.Find(Me)!, state.Bots.First());
            enemy = bot.Id;
            state.AddShared(Match, new SharedGuildWar(DateTimeUTC.FromDateTime(state.Now.AddDays(1)),
            [
                new([new(player.Card, [], [], 0, 2, [])], []),
                new([new(bot.Card, [.. bot.Heroes.Values.Take(3)], [false, false, false], 0, 2, [])], []),
            ], []));
        });
        return enemy;
    }

    /// <summary>Starts a battle, and waits until the boss stands there.</summary>
    private RBBattleStartResponse Fight(string boss, bool isPowerAttack)
    {
        var start = _game.Send(new RBBattleStartRequest(boss, isPowerAttack) { TeamIndex = 0, GroupIndex = 0 });
        _game.Server.Clock.Shift += TimeSpan.FromSeconds(2);
        return start;
    }

    private Profile.RaidBoss Strike(RBBattleStartResponse start, double claimed, double dealt, bool isFirst) =>
        _game.Send(Attack(start, claimed, dealt, isFirst)).RaidBoss;

    private RBBattleAttackRequest Attack(RBBattleStartResponse start, double claimed, double dealt, bool isFirst) => new(start.BattleInstanceId)
    {
        DamageAsDouble = claimed,
        ProofOfWork = new([.. Begin(start.BattleInstanceId, isFirst),
            new(0) { HeroAttack = new(0, 0, 1, 1) { AttackPoints = dealt } }])
        { ReferenceTimestamp = ++_reports },
    };

    private static GuildWarBattleWaveClearRequest Clear(GuildWarBattleStartResponse start, PvPBattleWave wave, bool isFallen = true) =>
        new(start.BattleInstanceId)
        {
            WaveNumber = wave.WaveNumber,
            ProofOfWork = new([.. Begin(start.BattleInstanceId, isFirst: true), .. isFallen ? new Protocol.POW.Event[] { new(0) { EnemyDeath = new(0) } } : []])
            {
                Enemies = new([KeyValuePair.Create((sbyte)0, wave.Enemies[0].EnemyInstanceId)]),
            },
        };

    private static Protocol.POW.Event[] Begin(string battle, bool isFirst) =>
        isFirst ? [new(0) { NewGame = new(battle, []) }, new(0) { MatchList = new([]) }] : [];
}
