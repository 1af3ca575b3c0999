using QV.Content;
using QV.Server;

namespace QV.Tests;

public sealed class RaidBossToastTests : ScreenTest
{
    private string _friend = "";

    public RaidBossToastTests()
    {
        PollingManager.Instance.Add(new RaidBossPoll());
        Game.Change(static player => RaidSpawns.Spawn(player, Raids.DrumWhale, level: 2));
        Open(new MainMenuSceneModel());
        Poll();
    }

    private static Profile.RaidBoss Whale => Me.RaidBosses!.First(static boss => boss.ConfigId == Raids.DrumWhale);

    [Fact]
    public void A_toast_tells_who_calls_and_leads_to_the_boss()
    {
        Game.Server.Change(state =>
        {
            var (player, friend) = (state.Find(Me.BasicInfo!.GamerId)!, state.Bots.First().Card);
            _friend = friend.Display;
            player.CallToRaidBoss(friend);
        });
        Poll();
        var called = Me.RaidBosses!.Single(static boss => boss.SharedByGamer is not null);
        Assert.Contains(Driver.Below<Vantorial.Engine.Label>(), label => label.Text.Contains("rallied you", StringComparison.Ordinal)
            && label.Text.Contains(_friend, StringComparison.Ordinal) && label.Text.Contains(called.Display, StringComparison.Ordinal));
        Assert.NotNull(Driver.Below<RaidBossToastView>().Single().Portrait.Picture);
        Press("JOIN!");
        Assert.Equal(called.Id, Assert.IsType<RaidBossDetailsModel>(SceneManager.Instance.CurrentSceneModel).RaidBossInstance.RaidBoss.Id);
    }

    [Fact]
    public void Friends_call_nobody_if_the_activities_allow_no_calls()
    {
        Game.Change(static player =>
        {
            foreach (var activity in player.Game.Config.RaidBossActivities.Values) activity.MaxRallyFriends = 0;
            player.CallToRaidBoss(player.Game.Bots.First().Card);
            Assert.DoesNotContain(player.Profile.RaidBosses!, static boss => boss.SharedByGamer is not null);
        });
    }

    [Fact]
    public void The_first_strike_is_that_of_whoever_fights_first_and_not_of_the_caller()
    {
        Game.Change(static player =>
        {
            player.CallToRaidBoss(player.Game.Bots.First().Card);
            var called = player.Profile.RaidBosses!.Single(static boss => boss.SharedByGamer is not null);
            var shared = RaidBosses.Find(player, called.Id)!;
            shared.CountBattle(player.Card);
            Assert.Equal(player.Id, shared.Boss.FirstStrikeGamer!.GamerId);
        });
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_toast_tells_who_has_slain_a_boss_unless_the_player_looks_at_it(bool isOpen)
    {
        Strike(static state => state.Find(Me.BasicInfo!.GamerId)!.Card, 100);
        Poll();
        if (isOpen) Open(new RaidBossDetailsModel { RaidBossInstance = new(Whale) });
        Strike(static state => state.Bots.First().Card, 1e9);
        Poll();
        Assert.Equal(!isOpen, Shows("CLAIM!"));
        if (isOpen) return;
        Press("CLAIM!");
        Assert.Equal(Scene.RaidBossRewards, SceneManager.Instance.CurrentScene);
    }

    private void Poll()
    {
        PollingManager.Instance.ForcePollAll();
        Driver.Pass(2);
        Settle();
    }

    private void Strike(Func<GameState, Profile.SocialBasicInfo> choose, double damage) => Game.Server.Change(state =>
    {
        var (shared, gamer) = (state.FindShared<SharedRaidBoss>(Whale.Id)!, choose(state));
        shared.Boss.Setup(state.Config, state.Now);
        if (shared.FindParticipant(gamer.GamerId) is null) shared.Participants.Add(new(gamer, battles: 0, rallied: true));
        shared.CountBattle(gamer);
        shared.Strike(gamer, damage, "", state.UnixSeconds);
    });
}
