using System.Numerics;
using QV.Content;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests a new player's first minutes: the first questions, the first battle, the main menu and the map.</summary>
public sealed class FirstBattleTests : IDisposable
{
    private static readonly Lazy<string> Content = new(() => TestContent.Pack(Book.Write(), beginsInBattle: true));

    private readonly TestGame _game = new(options: TestContent.Options with { Content = Content.Value });
    private readonly IDisposable _entered;

    public FirstBattleTests()
    {
        _entered = _game.World.Enter();
        GameParts.AddTo(_game.World);
        _game.World.Service<AutomaticModals>().Muted.Add(ModalOrder.Messages);
        _game.World.Load("LoadingScreen");
    }

    public void Dispose()
    {
        _entered.Dispose();
        _game.Dispose();
    }

    private static BattleController Battle => BattleController.Instance!;

    [Fact]
    public void New_players_start_in_a_tutorial_battle_that_leads_to_the_menu()
    {
        Begin();
        Assert.Equal(ProfileManager.Player.Currencies!["stamina"].Max, ProfileManager.Player.Currencies["stamina"].Amount);

        // Follow the hand until the battle is won.
        var hand = default(Figure);
        var turnsAboutTheClock = new HashSet<int>();
        while (BattleController.Instance is { } battle && battle.ActiveStateName != "End")
        {
            Until(() => BattleController.Instance is null || Battle.ActiveStateName == "End" || (hand = FindHand()) is not null, "the hand");
            if (BattleController.Instance is null || Battle.ActiveStateName == "End") break;
            if (FindLesson()!.Speech is { Object.Active: true } speech && speech.Words.Text.StartsWith("The clock waits", StringComparison.Ordinal))
                turnsAboutTheClock.Add(Battle.Battle.MoveCount);
            var board = Battle.BoardRenderController!;
            if (hand!.Animation == "Tap") Battle.HandleHeroSkillTap(Battle.Battle.TeamHeroes.First(hero => !hero.IsKOd && Battle.Battle.CanActivate(hero)));
            else Assert.True(board.MakeMove(board.ShownHint!.Start, board.ShownHint.Start + board.ShownHint.Dir.Offset()));
            _game.Driver.Pass(0.2);
        }
        Until(() => SceneManager.Instance.CurrentSceneModel is MissionSuccessSceneModel { IsResponseDone: true }, "the results");
        Assert.Equal(2, turnsAboutTheClock.Count);
        Assert.Equal(["main_2_battle2"], ProfileManager.Player.TutorialStates!.Where(state => state.StartsWith("main_", StringComparison.Ordinal)));
        _game.Driver.Settle();
        Until(() =>
        {
            if (SceneManager.Instance is { CurrentSceneModel: MissionSuccessSceneModel, InteractionEnabled: true })
                _game.World.Tap(((MissionSuccessSceneController)SceneManager.Instance.SceneController!).ContinueButton.Object);
            return SceneManager.Instance.CurrentScene == Scene.MainMenu;
        }, "the main menu");
    }

    [Fact]
    public void The_back_key_asks_whether_to_leave_the_game_since_there_is_no_menu_yet()
    {
        Begin();
        _game.World.Type(Key.Escape);
        _game.Driver.Settle();
        Assert.True(_game.Driver.Shows("Leave the game?"));
        Assert.False(FindLesson()!.Speech.Object.Active);
        _game.Driver.Press("STAY");
        Until(() => FindHand() is not null, "the hand");
    }

    /// <param name="asks">Whether the player presses the back key. Otherwise the window loses the focus.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_time_for_more_matches_waits_for_a_player_who_looks_away(bool asks)
    {
        Begin();
        Until(() => FindHand() is not null, "the hand");
        var board = Battle.BoardRenderController!;
        Assert.True(board.MakeMove(board.ShownHint!.Start, board.ShownHint.Start + board.ShownHint.Dir.Offset()));
        Until(() => Battle.ActiveStateName == BattlePhase.GamerWaitForTimeout, "the first match");
        if (asks) _game.World.Type(Key.Escape);
        else _game.World.Pointer.Push(new InputEvent.WindowFocus(false));
        _game.Driver.Settle();
        _game.Driver.Pass(60);
        Assert.Equal(BattlePhase.GamerWaitForTimeout, Battle.ActiveStateName);
        if (asks) _game.Driver.Press("STAY");
        else _game.World.Pointer.Push(new InputEvent.WindowFocus(true));
        Until(() => Battle.ActiveStateName != BattlePhase.GamerWaitForTimeout, "the end of the move");
    }

    [Fact]
    public void Defeated_players_who_look_away_can_still_answer_the_offer_to_continue()
    {
        Begin();
        Battle.StateMachine.Send("gamerLose");
        _game.Driver.Until(static () => ModalManager.Instance.ModalController?.SceneModel is InvestedContinueModel, "the offer");
        _game.Driver.Settle();
        foreach (var hasFocus in new[] { false, true })
        {
            _game.World.Pointer.Push(new InputEvent.WindowFocus(hasFocus));
            _game.Driver.Pass(1);
        }
        _game.Driver.Press("GIVE UP");
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void The_first_battle_stays_paused_if_the_player_looks_away_while_the_question_closes()
    {
        Begin();
        _game.World.Type(Key.Escape);
        _game.Driver.Settle();
        ModalManager.Instance.PopModal();
        _game.Driver.Pass(0.1);
        _game.World.Pointer.Push(new InputEvent.WindowFocus(false));
        _game.Driver.Pass(1);
        Assert.True(_game.World.Clock.IsPaused);
        _game.World.Pointer.Push(new InputEvent.WindowFocus(true));
        _game.Driver.Pass(0.1);
        Assert.False(_game.World.Clock.IsPaused);
    }

    /// <summary>The board copies its texts while the loading screen still hides the battle.</summary>
    [Fact]
    public void The_first_battle_shows_the_texts_of_combos()
    {
        Begin();
        var texts = _game.World.Scenes.SelectMany(static scene => scene.Root.GetAllBelow<BoardFxText>(inactiveToo: true)).ToList();
        Assert.NotEmpty(texts);
        Assert.All(texts, static text => Assert.True(text.Object.NeedBelow<Canvas>(inactiveToo: true).Enabled));
    }

    [Fact]
    public void The_first_lesson_continues_after_a_move_that_matches_nothing()
    {
        Begin();
        Until(() => FindHand() is not null, "the hand");
        var board = Battle.BoardRenderController!;
        var moves = new List<PossibleMove>();
        board.SwapController.FindMoves(moves);
        var from =
            board.MatchBoard.Coords().First(coord => coord.X > 0 && !moves.Exists(move => coord == move.Start || coord == move.Start + move.Dir.Offset()));
        _game.World.Drag(OnScreen(from), OnScreen(new(from.X - 1, from.Y)));
        _game.Driver.Pass(0.1);
        Assert.Equal((true, false, true), (Battle.IsWaitingForMatch, board.TouchInProgress, FindHand() is not null));

        Vector2 OnScreen(BoardCoord coord) => board.BoardCamera!.WorldToScreen(board.RenderBoard.BoardCoordToWorld(coord)).XY();
    }

    [Fact]
    public void The_words_about_the_first_attack_stay_until_they_are_read()
    {
        const double WordsPerSecond = 3;
        Begin();
        Until(() => FindHand() is not null, "the hand");
        var (board, speech) = (Battle.BoardRenderController!, FindLesson()!.Speech);
        Assert.True(board.MakeMove(board.ShownHint!.Start, board.ShownHint.Start + board.ShownHint.Dir.Offset()));
        Until(() => speech.Words.Text.StartsWith("The light flies", StringComparison.Ordinal), "the attack");
        var (words, start) = (speech.Words.Text, _game.World.Clock.Time);
        Until(() => !speech.Object.Active || speech.Words.Text != words, "what comes next");
        Assert.InRange(_game.World.Clock.Time - start, words.Split(' ').Length / WordsPerSecond, 10);

        // Once is enough.
        Until(() => FindHand() is not null, "the next hand");
        Assert.True(board.MakeMove(board.ShownHint!.Start, board.ShownHint.Start + board.ShownHint.Dir.Offset()));
        Until(static () => Battle.ActiveStateName == BattlePhase.MoveEnd, "the next attack");
        Until(() => speech.Object.Active || Battle.Battle.MoveCount == 2, "its count");
        Assert.False(speech.Object.Active);
    }

    private void Begin()
    {
        _game.Driver.Until(() => _game.Driver.Shows("New"), "the first question");
        Assert.Equal(MusicTrack.Title, AudioManager.Instance.CurrentMusicAssetId);
        _game.Driver.Press("New");
        _game.Driver.Press("TAKE MY SEAT");
        Until(() => BattleController.Instance is { HasBattle: true, IsWaitingForMatch: true } battle && battle.BoardRenderController!.UserInteractionEnabled,
            "the first battle");
    }

    private BattleLesson? FindLesson() => _game.World.Scenes.SelectMany(scene => scene.Root.GetAllBelow<BattleLesson>()).FirstOrDefault();

    private Figure? FindHand() => FindLesson()?.Hand is { Object.Active: true } hand ? hand : null;

    private void Until(Func<bool> condition, string what) => _game.Until(() =>
    {
        if (condition()) return true;
        _game.Driver.Pass(0.1);
        return false;
    }, what);
}
