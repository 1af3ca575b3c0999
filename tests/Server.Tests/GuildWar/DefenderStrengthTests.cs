using QV.Config;
using QV.Content;
using QV.Protocol.Battle;
using QV.Server;

namespace QV.Tests;

/// <summary>Plays whole attacks on defenders, to measure how strong they are.</summary>
public sealed class DefenderStrengthTests : IDisposable
{
    private readonly Book _book = Book.Write();
    private readonly HeadlessBattle _battle;

    public DefenderStrengthTests()
    {
        _book.Data.Setup();
        _battle = new(_book.Data, _book.Rules.NewPlayer) { MatchesPerTurn = 2 };
    }

    public void Dispose() => _battle.Dispose();

    [Theory]
    [InlineData(5)]
    [InlineData(20)]
    [InlineData(40)]
    [InlineData(60)]
    public void An_attack_on_an_even_defence_defeats_one_to_two_of_five_heroes(int level)
    {
        const int Attacks = 32;
        var kills = 0;
        for (var seed = 0; seed < Attacks; seed++)
        {
            _battle.Play(() => Fight(level), seed, static (battle, moves) =>
                HeadlessBattle.Random.Next(2) == 0 ? HeadlessBattle.ChooseBest(battle, moves) : moves[HeadlessBattle.Random.Next(moves.Count)]);
            kills += _battle.Battle.Waves.SelectMany(static wave => wave.Enemies).Count(static enemy => enemy.CurrentHealthPoints <= 0);
        }
        Assert.InRange(kills / (double)Attacks, 1, 2);
    }

    /// <summary>Lets a hero of each affinity fight against the same five.</summary>
    private BattleSceneModel Fight(int level)
    {
        var player = new Profile.Player { Heroes = [], Relics = [] };
        foreach (var kind in _book.Data.Heroes.Values.Where(hero => !hero.HideInUi && hero.AwakeningAlternateHeroIds.Count == 0
            && hero.RarityId == (level > 50 ? 4 : 2)).DistinctBy(static hero => hero.AffinityId))
            player.Heroes[kind.HeroId!] = new(kind.HeroId!, kind.HeroId!, xp: 0, level - 1, DateTimeUTC.Epoc, 0);
        player.TeamGroups = [new("1", [new(0, "", [.. player.Heroes.Keys], []) { GroupIndex = 0 }], [])];
        ProfileManager.Instance.ApplyUpdate(player);
        List<Profile.Hero> heroes = [.. ProfileManager.Player!.Heroes!.Values];
        var model = new BattleSceneModel
        {
            GameMode = MissionParentType.Practice, Mission = _book.Data.Missions.Values.First(), SituationProvider = _book.Data.PracticeBattleSettings,
            PracticeBattleEnemy = new(new(), heroes, [.. heroes.Select(static _ => false)], 0, 0, []),
        };
        model.Begin(new PracticeBattleStartResponse(Defenders.WavesOf(heroes, _book.Data, []), []));
        return model;
    }
}
