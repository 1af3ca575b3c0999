using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests;

public class PlayableBoardTests : TestWorld
{
    /// <summary>Played as a player would: with a finger, on what the moves of the board say.</summary>
    [Fact]
    public void A_match_scores_and_the_board_is_full_again()
    {
        World.Random = new Random(1);
        World.Load("GemBoard");
        Frames(120);
        var gems = World.Find("gems")!;
        Assert.Equal(35, gems.Children.Count);

        // The leaf joins two others above it; the star below does nothing anywhere.
        World.Drag(Place(3, 0), Place(4, 0));
        Frames(60);
        Assert.Equal("0", World.Find("score")!.Get<Label>()!.Text);
        World.Drag(Place(4, 3), Place(4, 4));
        Frames(120);
        Assert.Equal("30", World.Find("score")!.Get<Label>()!.Text);
        Assert.Equal(35, gems.Children.Count);
        Assert.Empty(Lines);

        Vector2 Place(int x, int y)
        {
            var box = gems.Rect.Box;
            var world = gems.Transform.ToWorld(new(box.X + x * 44 + 22, box.Y + y * 44 + 22, 0));
            return World.Pointer.PlaceOf(gems) + new Vector2(world.X - gems.Transform.Position.X, world.Y - gems.Transform.Position.Y) * World.Screen.Width / 320;
        }
    }
}
