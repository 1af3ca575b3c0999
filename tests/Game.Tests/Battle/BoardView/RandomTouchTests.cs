using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Plays turns with random fast touches, for each way to move gems.</summary>
public sealed class RandomTouchTests : TestWorld
{
    private readonly Random _random = new(4);
    private BoardRenderController _board = null!;

    private GemBoardRenderer Views => (GemBoardRenderer)_board.RenderBoard;

    [Theory]
    [InlineData("Board")]
    [InlineData("Sweep")]
    [InlineData("Collapse")]
    public void Random_touches_leave_every_gem_on_its_tile(string page)
    {
        World.Load(page);
        _board = World.Find("board")!.Get<BoardRenderController>()!;
        for (var turn = 0; turn < 25; turn++)
        {
            Until(() => _board.UserInteractionEnabled && BattleController.Instance!.IsWaitingForMatch);
            Frames(30);
            Assert.Equal("", string.Join(", ", _board.MatchBoard.Coords().Select(Fault).OfType<string>()));
            for (var touch = 0; touch < 14; touch++) Touch();
        }
        Assert.DoesNotContain(Lines, line => line.StartsWith("Error"));
    }

    /// <summary>Some touches start, end or pass outside of the board.</summary>
    private void Touch()
    {
        var at = new Vector2(_random.NextSingle() * 8 - 1, _random.NextSingle() * 6 - 1);
        World.Press(OnScreen(at));
        for (var moves = _random.Next(4); moves > 0; moves--)
        {
            at += new Vector2(_random.NextSingle() * 3 - 1.5f, _random.NextSingle() * 3 - 1.5f);
            World.MoveTo(OnScreen(at));
            Frames(_random.Next(4));
        }
        World.Release(OnScreen(at));
        Frames(_random.Next(4));
    }

    private Vector2 OnScreen(Vector2 tile) => _board.BoardCamera!.WorldToScreen(Views.CoordsToLocal.ToWorld(new(tile, 0))).XY();

    private string? Fault(BoardCoord coord)
    {
        if (_board.MatchBoard.GetBoardGem(coord) is not { } gem) return $"{coord} is empty";
        if (gem.Locked || gem.Matched || gem.Coord != coord) return $"{coord} is still in a match";
        if (Views.GetGemRenderer(gem) is not { } view) return $"{coord} is not shown";
        if (view.Object.Parent != Views.GetTile(coord) || view.Transform.LocalPosition.Length() > 0.01f)
            return $"{coord} is shown elsewhere: {view.GemAnimation}";
        if (view.Affinity != gem.BaseAffinity || view.Rank != gem.GemType.Rank) return $"{coord} looks like another gem";
        var picture = view.Object.NeedBelow<GemPicture>();
        return picture.Size is < 0.98f or > 1.02f || picture.Color != Color.White ? $"{coord} has size {picture.Size} and colour {picture.Color}" : null;
    }

    private void Until(Func<bool> holds)
    {
        for (var frame = 0; !holds(); frame++)
        {
            Assert.True(frame < 4000, $"the battle stays in {BattleController.Instance!.ActiveStateName}\n{string.Join('\n', Lines.TakeLast(20))}");
            Frames();
        }
    }
}
