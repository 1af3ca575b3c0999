using QV.Config;
using QV.Content;
using QV.Protocol.RB;

namespace QV.Tests;

/// <summary>Plays whole battles against raid bosses, to measure how strong they are.</summary>
public sealed class RaidStrengthTests : IDisposable
{
    private readonly Book _book = Book.Write();
    private readonly HeadlessBattle _battle;

    public RaidStrengthTests()
    {
        _book.Data.Setup();
        _battle = new(_book.Data, _book.Rules.NewPlayer) { MatchesPerTurn = 2 };
    }

    public void Dispose() => _battle.Dispose();

    [Theory]
    [InlineData(Raids.DrumWhale, 5, 6, 10)]
    [InlineData(Raids.DrumWhale, 20, 6, 10)]
    [InlineData(Raids.DrumWhale, 40, 6, 10)]
    [InlineData(Raids.DrumWhale, 60, 6, 10)]
    [InlineData(Raids.PaperDragon, 1, 8, 12)]
    [InlineData(Raids.PaperDragon, 5, 8, 12)]
    [InlineData(Raids.PaperDragon, 20, 8, 12)]
    [InlineData(Raids.PaperDragon, 40, 8, 12)]
    [InlineData(Raids.PaperDragon, 60, 8, 12)]
    [InlineData(Raids.ChandelierSpider, 5, 15, 32)]
    [InlineData(Raids.ChandelierSpider, 40, 15, 32)]
    public void A_boss_of_ones_own_level_takes_many_short_battles(string id, int level, int least, int most)
    {
        const int Bosses = 6, MostMoves = 40;
        var (battles, moves) = (0, 0);
        for (var seed = 0; seed < Bosses; seed++)
        {
            var boss = Profile.RaidBoss.CreateProxy(_book.Data, _book.Data.RaidBosses[id], $"{seed}", level - 1, null);
            boss.CurrentHealthAsDouble = boss.MaxHealth;
            for (; boss.CurrentHealthAsDouble > 0 && battles < Bosses * 40; battles++)
            {
                _battle.Play(() => Fight(boss, level), seed * 100 + battles, ChooseLikePlayers);
                moves += _battle.Battle.MoveCount;
                boss.CurrentHealthAsDouble = Math.Max(0, boss.CurrentHealthAsDouble - _battle.Controller.CurrentBattleDamage);
            }
        }
        Assert.InRange(battles / (double)Bosses, least, most);
        // One attack lasts minutes.
        Assert.InRange(moves / (double)battles, 1, MostMoves);
    }

    /// <summary>The heroes can't fight there again.</summary>
    [Theory]
    [InlineData("raid_night_harp", 1)]
    [InlineData("raid_night_bass", 10)]
    [InlineData("raid_night_timpani", 40)]
    public void One_attack_is_usually_enough_for_a_boss_of_a_series(string id, int level)
    {
        const int Battles = 20;
        var (victories, moves) = (0, 0);
        for (var seed = 0; seed < Battles; seed++)
        {
            var boss = Profile.RaidBoss.CreateProxy(_book.Data, _book.Data.RaidBosses[id], $"{seed}", level - 1, null);
            boss.CurrentHealthAsDouble = boss.MaxHealth;
            if (_battle.Play(() => Fight(boss, level), seed, ChooseLikePlayers)) victories++;
            moves += _battle.Battle.MoveCount;
        }
        Assert.InRange(victories, Battles * 0.8, Battles);
        Assert.InRange(moves / (double)Battles, 3, 8);
    }

    private static PossibleMove ChooseLikePlayers(HeadlessBattle battle, IReadOnlyList<PossibleMove> moves) =>
        HeadlessBattle.Random.Next(2) == 0 ? HeadlessBattle.ChooseBest(battle, moves) : moves[HeadlessBattle.Random.Next(moves.Count)];

    private BattleSceneModel Fight(Profile.RaidBoss boss, int level)
    {
        Equip(level);
        var fought = Profile.RaidBoss.CreateProxy(_book.Data, boss.ConfigRaidBoss!, boss.Id, boss.Level, null);
        fought.CurrentHealthAsDouble = boss.CurrentHealthAsDouble;
        var model = new BattleSceneModel
        {
            GameMode = MissionParentType.RaidBoss, RaidBossObservable = new(fought),
            Mission = _book.Data.Missions.Values.First(), SituationProvider = fought, PowerAttackMultiplier = 1
        };
        model.Begin(new RBBattleStartResponse("battle", fought));
        return model;
    }

    /// <summary>Fills the team with a hero of each affinity, of a rarity that reaches the level.</summary>
    private void Equip(int level)
    {
        var kinds = _book.Data.Heroes.Values.Where(hero => !hero.HideInUi && hero.AwakeningAlternateHeroIds.Count == 0
            && hero.RarityId == (level > 50 ? 4 : 2)).DistinctBy(static hero => hero.AffinityId).ToList();
        var player = new Profile.Player { Heroes = [], Relics = [] };
        foreach (var kind in kinds) player.Heroes[kind.HeroId!] = new(kind.HeroId!, kind.HeroId!, xp: 0, level - 1, DateTimeUTC.Epoc, 0);
        player.TeamGroups = [new("1", [new(0, "", [.. player.Heroes.Keys], []) { GroupIndex = 0 }], [])];
        ProfileManager.Instance.ApplyUpdate(player);
    }
}
