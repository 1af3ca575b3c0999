using QV.Protocol;
using QV.Protocol.Auth;
using QV.Server;

namespace QV.Tests;

public sealed class AccountTests
{
    /// <summary>A platform with a signed-in account.</summary>
    private sealed class SignedInPlatform(string account) : PlatformAccount
    {
        public override bool IsAvailable => true;
        public override void SignIn(Action<string> done) => done(account);
    }

    private static string Player => ThriftServer.Instance.ActiveSession!.GamerId;

    private static void Run(TestGame game, System.Collections.IEnumerator steps)
    {
        var routine = AuthManager.Instance.StartRoutine(steps);
        game.UntilAfterRetries(() => routine.Ended, "the account manager");
    }

    [Fact]
    public void A_new_device_can_link_to_the_player_by_the_platform_account_and_unlink()
    {
        using var first = new TestGame();
        first.World.Provide<PlatformAccount>(new SignedInPlatform("juliet@example.org"));
        first.SignIn();
        var juliet = Player;
        Assert.True(AuthManager.Instance.LinkedAccounts.Value.IsAccountLinked(LinkedAccountType.GooglePlay));

        using var second = new TestGame(first.Server);
        second.World.Provide<PlatformAccount>(new SignedInPlatform("juliet@example.org"));
        second.SignIn();
        using var entered = second.World.Enter();
        Assert.Equal(juliet, Player);

        // The device has no other player, so it keeps this one.
        Run(second, AuthManager.Instance.UnlinkAccount(false, LinkedAccountType.GooglePlay));
        Assert.Equal(juliet, Player);
        Assert.Null(AuthManager.Instance.LinkedAccounts.Value.LinkedAccountWithType(LinkedAccountType.GooglePlay));
        Run(second, AuthManager.Instance.UnlinkAccount(false, LinkedAccountType.GooglePlay));
        Assert.Null(AuthManager.Instance.AccountUnlinkResponse);
    }

    [Fact]
    public void Switching_to_another_player_needs_consent()
    {
        using var juliet = new TestGame();
        juliet.World.Provide<PlatformAccount>(new SignedInPlatform("juliet@example.org"));
        juliet.SignIn();
        var hers = Player;

        using var romeo = TestGame.Start(juliet.Server);
        using var entered = romeo.World.Enter();
        var his = Player;
        Run(romeo, AuthManager.Instance.LinkGooglePlay(force: false));
        Assert.Null(AuthManager.Instance.AccountLinkResponse);

        romeo.World.Provide<PlatformAccount>(new SignedInPlatform("juliet@example.org"));
        Run(romeo, QKGooglePlay.Instance.SignIn());
        Run(romeo, AuthManager.Instance.LinkGooglePlay(force: false));
        Assert.Equal(ErrorReason.LinkAccount_GamerIdWillChange, AuthManager.Instance.AccountLinkResponse!.Error!.ErrorReason);
        Assert.Equal(his, Player);
        Run(romeo, AuthManager.Instance.LinkGooglePlay(force: true));
        Assert.Equal(hers, Player);

        Run(romeo, AuthManager.Instance.UnlinkAccount(false, LinkedAccountType.GooglePlay));
        Assert.Equal(ErrorReason.LinkAccount_GamerIdWillChange, AuthManager.Instance.AccountUnlinkResponse!.Error!.ErrorReason);
        Run(romeo, AuthManager.Instance.UnlinkAccount(true, LinkedAccountType.GooglePlay));
        Assert.Equal(his, Player);
    }

    [Fact]
    public void After_signing_out_the_platform_account_isnt_linked()
    {
        using var game = new TestGame();
        game.World.Provide<PlatformAccount>(new SignedInPlatform("juliet@example.org"));
        game.SignIn();
        using var entered = game.World.Enter();
        Run(game, QKGooglePlay.Instance.SignOut());
        Run(game, AuthManager.Instance.LinkGooglePlay(force: true));
        Assert.Null(AuthManager.Instance.AccountLinkResponse);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_developer_servers_reset_the_account_of_a_device(bool isDeveloper)
    {
        using var server = GameServer.Start(TestContent.Options with { IsDeveloper = isDeveloper });
        using var game = TestGame.Start(server);
        using var entered = game.World.Enter();
        var (original, done) = (Player, false);
        Run(game, AuthManager.Instance.DebugResetAccount(success => done = success));
        Assert.Equal(isDeveloper, done);
        game.Transport.Restart();
        game.SignIn();
        Assert.Equal(isDeveloper, original != Player);
    }

    [Fact]
    public void The_list_of_accounts_is_fetched_only_when_it_is_out_of_date()
    {
        using var game = TestGame.Start();
        var auth = AuthManager.Instance;
        Assert.Null(auth.LinkedAccounts.WaitForRefreshRoutine(auth));
        auth.SessionDidRefresh(new AuthResponse("token", "gamer", 0));
        var refresh = auth.LinkedAccounts.WaitForRefreshRoutine(auth)!;
        game.Until(() => refresh.Ended, "the list");
        Assert.False(auth.LinkedAccounts.NeedsRefresh);
    }
}
