using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests;

public class PlayableBoardTests : TestWorld
{
    private readonly SceneObject _gems;

    public PlayableBoardTests()
    {
        World.Load("GemBoard");
        Frames(200);
        _gems = World.Find("gems")!;
    }

    /// <summary>Played as a player would: with a finger, on what the moves of the board say.</summary>
    [Fact]
    public void A_match_hits_the_foe_and_the_board_is_full_again()
    {
        var (figure, health) = (World.Find("foes")!.GetBelow<Figure>()!, World.Find("health")!.Get<HudBar>()!);

        // The flame does nothing anywhere; the star joins three others beside it.
        World.Drag(Place(0, 4), Place(1, 4));
        Frames(60);
        Assert.Equal(1, health.Progress);
        World.Drag(Place(1, 2), Place(2, 2));
        var moves = new HashSet<string?>();
        for (var frame = 0; frame < 200; frame++)
        {
            Frames();
            moves.Add(figure.Animation);
        }
        Assert.InRange(health.Progress, 0.1f, 0.9f);
        Assert.Contains("Hit", moves);
        Assert.Equal("Idle", figure.Animation);
        Assert.Equal(35, _gems.Children.Count);
        Assert.Empty(Lines);
    }

    [Fact]
    public void Foes_strike_when_their_turn_comes_and_make_room_for_the_next_when_they_are_beaten()
    {
        var skirmish = World.Find("skirmish")!.Get<Skirmish>()!;
        var heroes = World.Find("heroes")!.GetAllBelow<Figure>();
        var foe = World.Find("foes")!.GetBelow<Figure>()!;
        var hits = 0;
        for (var turn = 0; turn < 3; turn++)
        {
            skirmish.StartRoutine(skirmish.EndTurn());
            for (var frame = 0; frame < 120; frame++)
            {
                Frames();
                hits += heroes.Exists(hero => hero.Animation == "Hit") ? 1 : 0;
            }
            Assert.Equal(turn == 2, hits > 0);
        }

        var match = new BoardCascade(TestBoard.Parse("LLLLL EWEWE")).Begin().Single();
        for (var i = 0; i < 12; i++) skirmish.Strike(match, Vector3.Zero);
        skirmish.StartRoutine(skirmish.EndTurn());
        Frames(300);
        Assert.False(foe.IsAlive());
        Assert.Equal(2, World.Find("foes")!.GetAllBelow<Figure>().Count);
        Assert.Empty(Lines);
    }

    /// <summary>Columns from the left, rows from below.</summary>
    private Vector2 Place(int x, int y)
    {
        var box = _gems.Rect.Box;
        var world = _gems.Transform.ToWorld(new(box.X + x * 44 + 22, box.Y + y * 44 + 22, 0));
        return World.Pointer.PlaceOf(_gems) + new Vector2(world.X - _gems.Transform.Position.X, world.Y - _gems.Transform.Position.Y) * World.Screen.Width / 320;
    }
}
