using System.Collections;
using SkiaSharp;

namespace Vantorial.Engine.Tests.Motion;

public sealed class SteadySceneTests : IDisposable
{
    private readonly MotionWorld _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void An_animated_scene_allocates_nothing_in_600_frames()
    {
        (_game.World.Screen.Width, _game.World.Screen.Height) = (160, 346);
        for (var i = 0; i < 2; i++) _game.World.Load("Animators");
        var dragon = _game.World.Find("box")!.Add<Figure>();
        dragon.Data = _game.World.Service<Assets>().Get<FigureData>("figures/enemies/paper_dragon");
        dragon.Animation = "Idle";
        for (var i = 0; i < 10; i++) dragon.StartRoutine(Wander(dragon.Transform, i));
        using var surface = SKSurface.Create(new SKImageInfo(160, 346));

        for (var i = 0; i < 300; i++) Frame();
        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var i = 0; i < 600; i++) Frame();
        }));

        void Frame()
        {
            _game.Frame();
            _game.World.Renderer.Draw(surface.Canvas);
        }
    }

    private static IEnumerator Wander(Transform transform, int direction)
    {
        for (var step = 0; ; step++)
        {
            transform.Turn = MathF.Sin(step / 60f + direction);
            yield return null;
        }
    }
}
