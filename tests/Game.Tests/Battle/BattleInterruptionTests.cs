using QV.Config;
using QV.Protocol;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Battles of all modes whose start, reports or end meet a failing network, or a player who looks away.</summary>
public sealed class BattleInterruptionTests : BattleScreenTest
{
    /// <summary>More failures than the transport retries by itself, so that the player has to press a button.</summary>
    private const int Persistent = 5;

    public static TheoryData<MissionParentType, string> Modes => new()
    {
        { MissionParentType.Region, "mission/start" },
        { MissionParentType.RaidBoss, "rb/battlestart" },
        { MissionParentType.GuildWar, "guildwar/battle/start" },
        { MissionParentType.Practice, "practice/battle/start" },
    };

    [Theory, MemberData(nameof(Modes))]
    public void A_battle_begins_when_the_network_is_back(MissionParentType mode, string path)
    {
        Game.Server.Faults.Inject(FaultKind.LoseResponse, path, Persistent);
        Begin(mode);
        UntilMyTurn();
        Leave();
    }

    [Theory, MemberData(nameof(Modes))]
    public void A_refused_battle_leads_back(MissionParentType mode, string path)
    {
        Game.Server.Faults.Inject(ErrorReason.RequestSpecific, path);
        Begin(mode);
        Until(() => Shows("OK"), "the reason");
        Settle();
        Press("OK");
        AssertIsBack();
    }

    [Theory, MemberData(nameof(Modes))]
    public void A_battle_waits_for_a_player_who_has_looked_away_while_it_was_loading(MissionParentType mode, string path)
    {
        Assert.NotEmpty(path);
        Begin(mode);
        World.Pointer.Push(new InputEvent.WindowFocus(false));
        Until(() => Shows("RESUME"), "the pause menu");
        World.Pointer.Push(new InputEvent.WindowFocus(true));
        Settle();
        Press("RESUME");
        PlayTurn();
        Leave();
    }

    /// <summary>In a raid, the time for the whole battle would run out.</summary>
    [Fact]
    public void A_battle_pauses_again_if_the_player_looks_away_while_the_menu_closes()
    {
        Begin(MissionParentType.RaidBoss);
        UntilMyTurn();
        World.Type(Key.Escape);
        Settle();
        ModalManager.Instance.PopModal();
        Driver.Pass(0.1);
        World.Pointer.Push(new InputEvent.WindowFocus(false));
        Driver.Pass(1);
        Assert.True(World.Clock.IsPaused);
        World.Pointer.Push(new InputEvent.WindowFocus(true));
        Press("RESUME");
        Assert.False(World.Clock.IsPaused);
    }

    [Fact]
    public void A_battle_stands_still_if_the_player_looks_away_from_an_error()
    {
        Begin(MissionParentType.RaidBoss);
        UntilMyTurn();
        Game.Server.Faults.Inject(FaultKind.LoseResponse, "rb/battleattack", Persistent);
        PlayTurn();
        Driver.Until(() => Shows("RETRY"), "the error");
        World.Pointer.Push(new InputEvent.WindowFocus(false));
        Driver.Pass(0.1);
        var time = World.Clock.Time;
        Driver.Pass(3);
        Assert.Equal(time, World.Clock.Time);
        World.Pointer.Push(new InputEvent.WindowFocus(true));
        UntilMyTurn();
    }

    /// <summary>The last hero falls while the menu is still loading.</summary>
    [Fact]
    public void The_offer_to_continue_waits_until_the_pause_menu_has_closed()
    {
        Begin(MissionParentType.Region);
        UntilMyTurn();
        LoseBattle();
        Driver.Pass(0.8);
        World.Clock.Rate = 100;
        World.Type(Key.Escape);
        Settle();
        World.Clock.Rate = 1;
        Press("RESUME");
        Until(() => Shows("GIVE UP"), "the offer");
        Settle();
        Press("GIVE UP");
        Until(static () => BattleController.Instance is null, "the way out");
        AssertIsBack();
    }

    [Fact]
    public void The_pause_menu_does_not_open_above_an_offer_to_continue_that_is_loading()
    {
        Begin(MissionParentType.Region);
        UntilMyTurn();
        LoseBattle();
        Driver.Until(static () => ModalManager.Instance.ModalIsActive, "the offer");
        World.Pointer.Push(new InputEvent.WindowFocus(false));
        Driver.Pass(1);
        World.Pointer.Push(new InputEvent.WindowFocus(true));
        Settle();
        Assert.True(Shows("GIVE UP"));
    }

    /// <summary>A modal that fails removes all others.</summary>
    [Fact]
    public void A_battle_goes_on_and_can_be_paused_again_after_the_pause_menu_has_failed()
    {
        Begin(MissionParentType.Region);
        UntilMyTurn();
        World.Type(Key.Escape);
        Settle();
        ModalManager.Instance.KillAllModals();
        Driver.Pass(0.5);
        Assert.False(World.Clock.IsPaused);
        World.Type(Key.Escape);
        Settle();
        Press("RESUME");
        PlayTurn();
    }

    [Fact]
    public void A_new_session_begins_although_the_player_pauses_the_battle_behind_the_spinner()
    {
        Begin(MissionParentType.Region);
        UntilMyTurn();
        ChromeManager.Instance.RestartApp("Logging-in ...");
        Driver.Pass(0.7);
        World.Type(Key.Escape);
        Until(static () => BattleController.Instance is null, "the restart");
        Assert.False(World.Clock.IsPaused);
    }

    [Fact]
    public void A_battle_stays_behind_the_pause_menu_while_both_close()
    {
        const int lowestModal = 41;
        Begin(MissionParentType.Region);
        UntilMyTurn();
        var pages = Battle.Object.Scene.Root.GetAllBelow<Canvas>(inactiveToo: true).Where(static page => !page.InWorld && !page.Camera.IsAlive()).ToList();
        Leave();
        Assert.All(pages, static page => Assert.True(page.Order < lowestModal));
    }

    [Theory, MemberData(nameof(Modes))]
    public void A_battle_of_any_mode_can_be_left_during_its_turns(MissionParentType mode, string path)
    {
        Assert.NotEmpty(path);
        foreach (var moment in (double[])[0, 1.6, 3.1])
        {
            Begin(mode);
            UntilMyTurn();
            PlayTurn();
            Driver.Pass(moment);
            Until(() =>
            {
                SceneManager.Instance.SceneController!.BackButtonCallback();
                Driver.Pass(0.1);
                return Shows("QUIT");
            }, "the pause menu");
            Settle();
            Press("QUIT");
            Until(static () => BattleController.Instance is null, "the way out");
            AssertIsBack();
        }
    }

    [Fact]
    public void A_game_that_was_closed_during_a_battle_says_what_that_has_cost()
    {
        const string Body = "Your last battle ended when the game closed. You don't get this back: 3 Stamina";
        Begin(MissionParentType.Region);
        UntilMyTurn();
        var stored = InterruptedBattle.LostPrice;
        Leave();
        Assert.Equal("", InterruptedBattle.LostPrice);

        // As if the program had ended before the battle was left.
        World.Service<StoredSettings>().Set($"openBattlePrice_{Me.BasicInfo!.GamerId}", stored);
        Open(new HeroBookSceneModel());
        Driver.Until(() => Shows(Body), "the notice");
        Press("OK");
        Open(new ActivityMapModel());
        Assert.False(Shows(Body));
    }

    [Fact]
    public void Only_the_player_who_paid_for_an_interrupted_battle_reads_what_it_has_cost()
    {
        var old = Me.BasicInfo!.GamerId;
        Begin(MissionParentType.Region);
        UntilMyTurn();
        Assert.NotEqual("", InterruptedBattle.LostPrice);
        Game.Server.Change(game => new DeleteAccount().Handle(new(), game.Find(old)!));
        ThriftServer.Instance.Send(new PollSocialDataRequest());
        Driver.Until(() => Me.BasicInfo!.GamerId != old, "the new account");
        Assert.Equal("", InterruptedBattle.LostPrice);
    }

    [Fact]
    public void The_first_defeat_with_a_cordial_leads_to_the_heroes()
    {
        var (lesson, end) = (Config_TutorialConstants.herodetails_2_highlight, Config_TutorialConstants.herodetails_end);
        Game.Change(static player =>
        {
            foreach (var potion in Data.ExperiencePotions.Keys) player.Currencies.Remove(potion);
        });
        Begin(MissionParentType.Region);
        UntilMyTurn();
        Leave();
        Assert.DoesNotContain(lesson, Me.TutorialStates!);

        Game.Change(static player => player.Grant(new Profile.Reward(Data.ExperiencePotions.Keys.First(), LootItemType.Currency, 1)));
        Begin(MissionParentType.Region);
        UntilMyTurn();
        Leave();
        Assert.Contains(lesson, Me.TutorialStates!);
        // The page of somebody else's hero has no button for cordials.
        Open(NavigationUtil.Need("HeroDetails/r2_light_zealot/1"));
        Driver.Pass(2);
        Assert.Contains(lesson, Me.TutorialStates!);
        Open(HeroDetailsSceneModel.ForTeam(0, 0, Me.LeaderHeroId!));
        Driver.Until(() => Me.TutorialStates!.Contains(end), "the end of the lesson");

        Begin(MissionParentType.Region);
        UntilMyTurn();
        Leave();
        Assert.DoesNotContain(lesson, Me.TutorialStates!);
    }

    [Fact]
    public void A_victory_pays_when_the_disk_has_space_again()
    {
        Begin(MissionParentType.Region);
        UntilMyTurn();
        var gold = Me.Currencies!["gold"].Amount;
        WeakenEnemies();
        Game.Server.Faults.Inject(ErrorReason.Recoverable, "mission/end", Persistent);
        while (BattleController.Instance is { } running && running.ActiveStateName != "End") PlayTurn();
        Until(() => Me.Currencies["gold"].Amount > gold, "the rewards");
    }

    [Fact]
    public void A_raid_boss_is_hurt_once_when_the_answer_to_an_attack_is_lost()
    {
        Begin(MissionParentType.RaidBoss);
        UntilMyTurn();
        Game.Server.Faults.Inject(FaultKind.LoseResponse, "rb/battleattack", Persistent);
        // A match of hearts hurts nobody.
        for (var turns = 0; turns < 10 && Battle.CurrentBattleDamage == 0; turns++)
        {
            PlayTurn();
            UntilMyTurn();
        }
        var boss = Me.RaidBosses!.Single(static boss => boss.ConfigId == Boss);
        Assert.InRange(Battle.CurrentBattleDamage, 1, boss.MaxHealth);
        Assert.Equal(boss.MaxHealth - boss.BestTotalDamageAsDoublePerBattleByPlayer!.Values.Sum(), boss.CurrentHealthAsDouble);

        Game.Server.Faults.Inject(ErrorReason.RaidBoss_BossHasEscaped, "rb/battleattack");
        PlayTurn();
        Until(() => Shows("BOSS ESCAPED"), "the reason");
        Settle();
        Press("CONTINUE");
        Until(static () => BattleController.Instance is null, "the way out");
        AssertIsBack();
    }

    [Fact]
    public void A_report_that_fails_after_the_player_has_quit_is_not_shown()
    {
        Begin(MissionParentType.RaidBoss);
        UntilMyTurn();
        Game.Server.Faults.Inject(ErrorReason.RaidBoss_BossHasEscaped, "rb/battleattack");
        PlayTurn();
        Driver.Until(() => Game.Transport.CurrentRequest is { Request.Url: "rb/battleattack" }, "the report");
        ((BattleSceneController)SceneManager.Instance.SceneController!).OnQuitButtonPressed();
        Driver.Until(() =>
        {
            Assert.False(Shows("BOSS ESCAPED"));
            return BattleController.Instance is null;
        }, "the way out");
        AssertIsBack();
    }

    [Fact]
    public void The_pause_menu_closes_when_the_time_is_up()
    {
        Begin(MissionParentType.RaidBoss);
        UntilMyTurn();
        var isOpening = false;
        Battle.StateMachine.Entered += state =>
        {
            if (state.Name != "EnemyTurn") return;
            // The battle goes on while the menu is loading.
            SceneManager.Instance.SceneController!.BackButtonCallback();
            isOpening = ModalManager.Instance.ModalIsActive;
            Battle.Battle.MoveClock = 0;
        };
        PlayTurn();
        Driver.Until(() => isOpening, "the pause menu");
        Settle();
        Assert.False(Shows("QUIT"));
        Until(static () => BattleController.Instance is null, "the way out");
        AssertIsBack();
    }

    [Theory]
    [InlineData(true, "VICTORY!")]
    [InlineData(false, "DEFEAT!")]
    public void A_guild_war_battle_ends_on_its_results_when_reports_are_lost(bool wins, string title)
    {
        Begin(MissionParentType.GuildWar);
        UntilMyTurn();
        var match = Me.GuildWars!.Values.Single().CurrentMatch!.MatchId;
        Game.Server.Faults.Inject(FaultKind.LoseResponse, wins ? "guildwar/battle/waveclear" : "guildwar/battle/defeat", Persistent);
        if (wins)
        {
            WeakenEnemies();
            while (!Shows(title))
            {
                Until(() => Shows(title) || (Battle.BoardRenderController!.UserInteractionEnabled && Battle.IsWaitingForMatch), "the turn");
                if (!Shows(title)) PlayTurn();
            }
        }
        else LoseBattle();
        Until(() => Shows(title) && ((BattleSceneModel)SceneManager.Instance.CurrentSceneModel!).GuildWarDefeatResponse is null or { Done: true }, title);
        Settle();
        // Who closes the game now has lost nothing.
        Assert.Equal("", InterruptedBattle.LostPrice);
        Press("CONTINUE");
        Until(static () => BattleController.Instance is null, "the way out");
        AssertIsBack();
        // The report may still be on its way again.
        Until(() => Game.Transport.CurrentRequest is null, "all answers");
        // Today's match may have ended during the battle, so the profile may show another one by now.
        var hasCleared = false;
        Game.Change(player => hasCleared = player.Game.FindShared<SharedGuildWar>(match)!.Sides.Exists(static side =>
            side.Players.Exists(static participant => participant.WavesCleared > 0)));
        Assert.Equal(wins, hasCleared);
    }

    [Fact]
    public void A_guild_war_battle_that_the_server_has_ended_can_be_left_although_it_was_paused()
    {
        Begin(MissionParentType.GuildWar);
        UntilMyTurn();
        WeakenEnemies();
        Game.Server.Faults.Inject(ErrorReason.GuildWar_BattleEnemy_Expired, "guildwar/battle/waveclear");
        Battle.StateMachine.Entered += static state =>
        {
            if (state.Name == "CollectDrops") SceneManager.Instance.SceneController!.BackButtonCallback();
        };
        while (!Shows("OK"))
        {
            PlayTurn();
            Until(() => Shows("OK") || Battle.IsWaitingForMatch, "the next turn or the message");
        }
        Settle();
        Press("OK");
        Until(() => Shows("DEFEAT!"), "the results");
        Settle();
        Press("CONTINUE");
        Until(static () => BattleController.Instance is null, "the way out");
        AssertIsBack();
    }

    private void UntilMyTurn() =>
        Until(static () => BattleController.Instance is { HasBattle: true, ActiveStateName: "GamerWaitForFirstMatch" }, "the player's turn");

    private void Leave()
    {
        SceneManager.Instance.SceneController!.BackButtonCallback();
        Until(() => Shows("QUIT"), "the pause menu");
        Settle();
        Press("QUIT");
        Until(static () => BattleController.Instance is null, "the way out");
        AssertIsBack();
    }

    private void AssertIsBack()
    {
        Settle();
        Assert.IsType<MainMenuSceneModel>(SceneManager.Instance.CurrentSceneModel);
        Assert.Equal("", string.Join("\n", Game.Log.Where(static line => line.StartsWith("Error", StringComparison.Ordinal))));
    }
}
