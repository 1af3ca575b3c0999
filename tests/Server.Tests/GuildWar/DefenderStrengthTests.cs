using QV.Config;
using QV.Content;
using QV.Protocol.Battle;
using QV.Server;

namespace QV.Tests;

/// <summary>Plays whole attacks on defenders, to measure how strong they are and how long it takes.</summary>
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
    [InlineData(1)]
    [InlineData(5)]
    [InlineData(10)]
    [InlineData(20)]
    [InlineData(40)]
    [InlineData(60)]
    public void An_attack_on_an_even_defence_defeats_one_to_two_of_five_heroes(int level)
    {
        var heroes = _book.Data.Heroes.Values.Where(hero => !hero.HideInUi && hero.AwakeningAlternateHeroIds.Count == 0
            && hero.RarityId == (level > 50 ? 4 : 2)).DistinctBy(static hero => hero.AffinityId).Select(hero => (hero.HeroId!, level - 1)).ToList();
        Assert.InRange(Attack(heroes, heroes).Average(static attack => attack.Kills), 1, 2);
    }

    /// <summary>The first heroes of a new player attack the weakest of the other players, whose defenders fall slowly.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    [InlineData(8)]
    public void An_attack_of_a_beginner_ends_within_minutes(int level)
    {
        var defence = _book.Rules.Bots.Select(static bot => bot.Heroes!.Values.OrderByDescending(static hero => hero.Level).Take(5).ToList())
            .MinBy(static team => team.Sum(static hero => hero.Level))!;
        var attacks = Attack([.. _book.Rules.NewPlayer.Heroes!.Values.Take(5).Select(hero => (hero.ConfigHeroId, level - 1))],
            [.. defence.Select(static hero => (hero.ConfigHeroId, hero.Level))]);
        Assert.InRange(attacks.Average(static attack => attack.Turns), 10, 35);
        Assert.InRange(attacks.Max(static attack => attack.Turns), 10, 60);
    }

    private List<(int Turns, int Kills)> Attack(List<(string Id, int Level)> team, List<(string Id, int Level)> defence)
    {
        const int Attacks = 32;
        return [.. Enumerable.Range(0, Attacks).Select(seed =>
        {
            _battle.Play(() => Start(team, defence), seed, static (battle, moves) =>
                HeadlessBattle.Random.Next(2) == 0 ? HeadlessBattle.ChooseBest(battle, moves) : moves[HeadlessBattle.Random.Next(moves.Count)]);
            var enemies = _battle.Battle.Waves.SelectMany(static wave => wave.Enemies);
            return (_battle.Battle.MoveCount, enemies.Count(static enemy => enemy.CurrentHealthPoints <= 0));
        })];
    }

    private BattleSceneModel Start(List<(string Id, int Level)> team, List<(string Id, int Level)> defence)
    {
        var defenders = Equip(defence);
        var waves = Defenders.WavesOf(defenders, _book.Data, []);
        Equip(team);
        var model = new BattleSceneModel
        {
            GameMode = MissionParentType.Practice, Mission = _book.Data.Missions[_book.Data.TutorialOverrides.Battle1Mission],
            SituationProvider = _book.Data.PracticeBattleSettings,
            PracticeBattleEnemy = new(new(), defenders, [.. defenders.Select(static _ => false)], 0, 0, []),
        };
        model.Begin(new PracticeBattleStartResponse(waves, []));
        return model;
    }

    /// <summary>Gives the player these heroes as the first team.</summary>
    private static List<Profile.Hero> Equip(List<(string Id, int Level)> team)
    {
        var player = new Profile.Player { Heroes = [], Relics = [] };
        foreach (var (id, level) in team) player.Heroes[id] = new(id, id, xp: 0, level, DateTimeUTC.Epoc, 0);
        player.TeamGroups = [new("1", [new(0, "", [.. player.Heroes.Keys], []) { GroupIndex = 0 }], [])];
        ProfileManager.Instance.ApplyUpdate(player);
        return [.. ProfileManager.Player.Heroes!.Values];
    }
}
