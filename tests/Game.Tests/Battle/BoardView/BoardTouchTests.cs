using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests of touch input on the board of a real battle.</summary>
public sealed class BoardTouchTests : TestWorld
{
    private readonly BoardRenderController _board;
    private readonly BattleController _battle;

    /// <summary>A gem and the tile on which it makes a match.</summary>
    private BoardCoord _from, _to;

    public BoardTouchTests()
    {
        World.Load("Board");
        _board = World.Find("board")!.Get<BoardRenderController>()!;
        _battle = BattleController.Instance!;
        Until(() => _board.UserInteractionEnabled);
        Frames(60);
        _board.SwapController.DetectLockedBoard(1);
        _from = _board.SwapController.PossibleSwapCoord;
        _to = _from + _board.SwapController.PossibleSwapDir.Offset();
    }

    public override void Dispose()
    {
        base.Dispose();
        Assert.False(Lines.Exists(line => line.StartsWith("Error")), string.Join('\n', Lines));
    }

    private void Until(Func<bool> holds)
    {
        for (var frame = 0; !holds(); frame++)
        {
            Assert.True(frame < 2000, $"it does not end\n{string.Join('\n', Lines)}");
            Frames();
        }
    }

    private string State => _battle.ActiveStateName;
    private GemRenderer View(BoardCoord at) => _board.RenderBoard.GetGemRenderer(_board.MatchBoard.GetBoardGem(at))!;

    /// <param name="tiles">The distance from the gem towards its target.</param>
    private Vector2 Way(float tiles) => OnScreen(Vector3.Lerp(_board.RenderBoard.BoardCoordToWorld(_from), _board.RenderBoard.BoardCoordToWorld(_to), tiles));

    private Vector2 OnScreen(Vector3 place) => _board.BoardCamera!.WorldToScreen(place).XY();

    private void Hold(float tiles)
    {
        World.Press(Way(0));
        for (var step = 1; step <= 6; step++) World.MoveTo(Way(tiles * step / 6));
    }

    [Theory]
    [InlineData(0.2f, false, false)]
    [InlineData(0.6f, true, false)]
    [InlineData(0.8f, true, true)]
    public void A_held_gem_previews_its_match_and_makes_it_when_released_far_enough(float tiles, bool shows, bool matches)
    {
        Hold(tiles);
        Assert.True(_board.TouchInProgress);
        Assert.Equal(shows, View(_to).GemAnimation == GemAnimation.SwapSecondary);
        Assert.Equal("GamerWaitForFirstMatch", State);
        World.Release(Way(tiles));
        Assert.Equal((matches, false), (_board.BoardMatcher.HasMatches, _board.TouchInProgress));
        Assert.Equal(matches, State != "GamerWaitForFirstMatch");
    }

    [Fact]
    public void A_long_drag_swaps_by_itself_and_the_next_gem_can_be_lifted_at_once()
    {
        Hold(1.6f);
        Assert.False(_board.TouchInProgress);
        Assert.True(_board.BoardMatcher.HasMatches);
        World.Release(Way(1.6f));
        Frames();
        var free = _board.MatchBoard.Gems().First(gem => !gem.Locked);
        World.Press(OnScreen(_board.RenderBoard.BoardCoordToWorld(free.Coord)));
        Assert.True(_board.TouchInProgress);
    }

    [Fact]
    public void A_hint_disappears_when_a_gem_is_lifted()
    {
        _board.StartRoutine(_board.ShowHint()!);
        Frames(20);
        var arrow = View(_board.ShownHint!.Start).FindVFX("ArrowHint")!;
        World.Press(Way(0));
        Frames(20);
        Assert.Equal((null, false), (_board.ShownHint, arrow.Active));
    }

    [Fact]
    public void A_waiting_player_sees_one_hint_after_another()
    {
        Until(() => _board.ShownHint is not null);
        var first = _board.ShownHint;
        Until(() => _board.ShownHint != first);
        Frames(30);
        Assert.Single(_board.Object.GetAllBelow<BoardFXView>(), static effect => effect.VfxType == "ArrowHint");
    }

    [Fact]
    public void Pausing_the_battle_releases_the_held_gem()
    {
        Hold(0.6f);
        _board.HaltUserInteraction();
        Assert.False(_board.TouchInProgress);
        World.MoveTo(Way(1.6f));
        World.Release(Way(1.6f));
        Assert.Equal((false, "GamerWaitForFirstMatch"), (_board.BoardMatcher.HasMatches, State));
        Frames(30);
        Assert.Equal(GemAnimation.None, View(_from).GemAnimation);
    }

    [Fact]
    public void A_sweeping_gem_moves_from_tile_to_tile_until_it_is_released()
    {
        _board.MatchBoard.BoardConfig.Rules.AllowSweepMoves = true;
        foreach (var type in ConfigManager.Data.GemTypes.Values) type.Direction = MoveDirection.CardinalAndSweep;
        var gem = _board.MatchBoard.GetBoardGem(0, 0)!;
        World.Press(Tile(0));
        // The gem has to be held for a moment first.
        Frames(20);
        for (var step = 1; step <= 60; step++) World.MoveTo(Tile(4f * step / 60));
        Assert.True(_board.TouchInProgress);
        Assert.True(gem.Coord.X >= 3, $"{gem.Coord}");
        World.Release(Tile(4));
        Assert.NotEqual("GamerWaitForFirstMatch", State);
    }

    [Theory]
    [InlineData(60, 3)]
    [InlineData(6, 1)]
    public void A_sweeping_gem_that_is_flicked_away_keeps_only_its_first_swap(int frames, int column)
    {
        _board.MatchBoard.BoardConfig.Rules.AllowSweepMoves = true;
        foreach (var type in ConfigManager.Data.GemTypes.Values) type.Direction = MoveDirection.CardinalAndSweep;
        var gem = _board.MatchBoard.GetBoardGem(0, 0)!;
        World.Press(Tile(0));
        Frames(20);
        for (var step = 1; step <= frames; step++) World.MoveTo(Tile(3f * step / frames));
        World.Release(Tile(3));
        Assert.Equal(new(column, 0), gem.Coord);
    }

    [Fact]
    public void A_sweeping_gem_previews_only_the_matches_of_its_new_tile()
    {
        _board.MatchBoard.BoardConfig.Rules.AllowSweepMoves = true;
        foreach (var type in ConfigManager.Data.GemTypes.Values) type.Direction = MoveDirection.CardinalAndSweep;
        // Only from the lower left corner, a fire gem has a match above.
        _board.MatchBoard.Paste("D0 L0 W0 E0 H0 D0 L0  L0 D0 E0 W0 D0 H0 E0  E0 W0 D0 L0 W0 E0 D0  W0 F0 F0 E0 L0 W0 H0  F0 E0 L0 D0 H0 L0 W0");
        var gem = _board.MatchBoard.GetBoardGem(0, 0)!;
        World.Press(Tile(0));
        Assert.NotEmpty(_board.SwapController.MatchesForPotentialMove(SwapDir.Up));
        Frames(20);
        for (var step = 1; gem.Coord.X == 0; step++) World.MoveTo(Tile(step / 15f));
        Assert.Empty(_board.SwapController.MatchesForPotentialMove(SwapDir.Up));
    }

    private Vector2 Tile(float x) =>
        OnScreen(Vector3.Lerp(_board.RenderBoard.BoardCoordToWorld(new(0, 0)), _board.RenderBoard.BoardCoordToWorld(new(1, 0)), x));
}
