using QV.Protocol.RB;

namespace QV.Tests;

/// <summary>The life of the real raid bosses on the server: they appear, are shared, are defeated and pay.</summary>
public sealed class RaidBossTests : IDisposable
{
    private const string Dragon = "raid_paper_dragon";

    private static readonly DateTime Saturday = new(2026, 1, 10, 12, 0, 0, DateTimeKind.Utc);

    private readonly TestGame _game = new(now: Saturday);

    public RaidBossTests()
    {
        _game.Server.Clock.Source = static () => Saturday;
        _game.SignIn();
    }

    public void Dispose() => _game.Dispose();

    private static Profile.Player Me => ProfileManager.Player!;

    private static Profile.RaidBoss Boss => Me.RaidBosses!.Single(static boss => boss.ConfigId == Dragon);

    [Fact]
    public void A_defeated_boss_pays_once_and_returns_a_level_higher()
    {
        _game.Send(new RBListRequest());
        var first = Boss;
        Assert.NotNull(_game.Refusal(new RBClaimRequest(first.Id)));
        Defeat(first);
        Assert.Equal(Profile.RaidBoss.State.Victory, Boss.GetState());

        var (gold, gems) = (Me.Currencies!["gold"].Amount, Me.Currencies["gems"].Amount);
        foreach (var _ in "12") _game.Send(new RBClaimRequest(first.Id));
        Assert.Equal((gold + 600, gems + 10), (Me.Currencies["gold"].Amount, Me.Currencies["gems"].Amount));
        Assert.DoesNotContain(Me.RaidBosses!, boss => boss.Id == first.Id);

        _game.Send(new RBListRequest());
        Assert.True(Boss.MaxHealth > first.MaxHealth);
    }

    [Fact]
    public void Bosses_appear_only_during_their_festival_and_escape_at_its_end()
    {
        _game.Server.Clock.Source = static () => Saturday.AddDays(-3);
        _game.Send(new RBListRequest());
        Assert.Empty(Me.RaidBosses!);
        _game.Server.Clock.Source = static () => Saturday.AddDays(1.4);
        _game.Send(new RBListRequest());
        Assert.Equal(new DateTime(2026, 1, 12, 0, 0, 0, DateTimeKind.Utc), Boss.EscapeTime.ToDateTime());
    }

    [Fact]
    public void Friends_are_called_once_an_hour_and_strangers_never()
    {
        _game.Send(new RBListRequest());
        var (friend, stranger) = ("", "");
        _game.Change(player =>
        {
            var (one, other) = (player.Game.Create(), player.Game.Create());
            (friend, stranger) = (one.Id, other.Id);
            player.Friends[one.Id] = one.Card;
        });
        var answer = _game.Send(new RBShareRequest(Boss.Id, [friend, stranger, friend]));
        Assert.Equal([friend], answer.Participants!.Where(static part => part.Rallied).Select(static part => part.Gamer.GamerId));
        var other = Me.RaidBosses!.First(static boss => boss.ConfigId != Dragon);
        Assert.DoesNotContain(_game.Send(new RBShareRequest(other.Id, [friend])).Participants!, static part => part.Rallied);
        _game.Server.Change(state => Assert.Equal(Me.BasicInfo!.GamerId, state.Find(friend)!.Profile.RaidBosses!.Single().SharedByGamer!.GamerId));
    }

    private void Defeat(Profile.RaidBoss boss)
    {
        var start = _game.Send(new RBBattleStartRequest(boss.Id, isPowerAttack: false) { TeamIndex = 0, GroupIndex = 0 });
        _game.Server.Clock.Shift += TimeSpan.FromSeconds(2);
        _game.Send(new RBBattleAttackRequest(start.BattleInstanceId)
        {
            DamageAsDouble = boss.MaxHealth,
            ProofOfWork = new([new(0) { NewGame = new(start.BattleInstanceId, []) }, new(0) { MatchList = new([]) }, new(0) { HeroAttack = new(0, 0, 1, 1) { AttackPoints = boss.MaxHealth } }]),
        });
    }
}
