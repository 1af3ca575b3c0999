using QV.Protocol.Debug;

namespace QV.Tests;

public sealed class RaidBossScreenTests : BattleScreenTest
{
    private const string Dragon = "raid_paper_dragon";

    [Fact]
    public void A_boss_is_attacked_from_the_list_until_its_rewards_are_claimed()
    {
        Game.Send(new SpawnRaidBossRequest(Dragon, 0));
        Open(new MainMenuSceneModel());
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Press("The Paper Dragon");
        var horns = Me.Currencies!["raid_horns"].Amount;
        Press("ATTACK");
        WaitFor("GamerWaitForFirstMatch");
        Assert.Equal(horns - 1, Me.Currencies["raid_horns"].Amount);
        // Matches of hearts do no damage.
        while (Battle.CurrentBattleDamage == 0)
        {
            PlayTurn();
            WaitFor("GamerWaitForFirstMatch");
        }
        SceneManager.Instance.SceneController!.BackButtonCallback();
        Settle();
        Press("QUIT");
        Driver.Until(static () => BattleController.Instance is null, "the way out");
        Settle();
        var boss = Assert.IsType<RaidBossDetailsModel>(SceneManager.Instance.CurrentSceneModel).RaidBossInstance.RaidBoss;
        Assert.InRange(boss.CurrentHealthAsDouble, 1, boss.MaxHealth - 1);

        Game.Server.Change(state => state.FindShared<Server.SharedRaidBoss>(boss.Id)!.Boss.CurrentHealthAsDouble = 1);
        Press("ATTACK");
        WaitFor("GamerWaitForFirstMatch");
        while (BattleController.Instance is { } running && running.ActiveStateName != "End") PlayTurn();
        Driver.Until(static () => SceneManager.Instance.CurrentScene == Scene.RaidBossRewards, "the rewards");
        Settle();
        var gold = Me.Currencies["gold"].Amount;
        Press("CLAIM");
        Assert.Equal((Scene.RaidBossList, gold + 600), (SceneManager.Instance.CurrentScene, Me.Currencies["gold"].Amount));
    }

    [Theory]
    [InlineData(Dragon, false, Scene.RaidBossDetails)]
    [InlineData(Dragon, true, Scene.RaidBossDetails)]
    [InlineData("raid_moth_queen", false, Scene.RaidBossRewards)]
    [InlineData("raid_moth_queen", true, Scene.RaidBossRewards)]
    public void A_battle_ends_when_the_team_has_fallen_or_the_time_is_up(string boss, bool isTimeUp, Scene then)
    {
        Game.Send(new SpawnRaidBossRequest(boss, 0));
        Open(new MainMenuSceneModel());
        Open(new RaidBossDetailsModel { RaidBossInstance = new(Me.RaidBosses!.Single(listed => listed.ConfigId == boss)) });
        Press("ATTACK");
        WaitFor("GamerWaitForFirstMatch");
        PlayTurn();
        WaitFor("GamerWaitForFirstMatch");
        if (isTimeUp) Battle.Battle.MoveClock = 0;
        else Battle.StateMachine.Send("gamerLose");
        Driver.Until(static () => BattleController.Instance is null, "the way out");
        Settle();
        Assert.Equal(then, SceneManager.Instance.CurrentScene);
        if (then == Scene.RaidBossRewards) Press("CONTINUE");
        Assert.Equal(Scene.RaidBossDetails, SceneManager.Instance.CurrentScene);
        Assert.Equal("", string.Join("\n", Game.Log.Where(static line => line.StartsWith("Error", StringComparison.Ordinal))));
    }
}
