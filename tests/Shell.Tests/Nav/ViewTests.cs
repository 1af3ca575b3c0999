using System.Numerics;
using QV.Tests.UI;
using Vantorial.Engine;

namespace QV.Tests.Nav;

public sealed class ViewTests : PageTest
{
    private static readonly string[] Flags = ["Immediate", "Out", "Left", "Right", "Up", "Down", "Slide", "Fade"];

    [Theory]
    [InlineData(150, 75, 0, 300, 150)]
    [InlineData(150, 75, 100, 100, 50)]
    [InlineData(75, 150, 100, 50, 100)]
    [InlineData(40, 30, 100, 80, 60)]
    [InlineData(0, 0, 100, 1, 1)]
    public void A_canvas_window_limits_its_resolution_and_keeps_the_aspect_ratio(float width, float height, int most, int pixelsWide, int pixelsHigh)
    {
        var window = Place("window", 10, 10, width, height);
        var image = window.Add<RawImage>();
        var page = new SceneObject("inside", window).Add<Canvas>();
        page.Rect.SetInsetAndSize(0, 0, width, height);
        window.Add(new CanvasWindow { Page = page, MaxBufferDimension = most });
        Frames(2);
        var camera = window.Get<Camera>()!;
        var buffer = camera.Target!;
        Assert.Equal((pixelsWide, pixelsHigh, image.Texture), (buffer.Width, buffer.Height, buffer.Picture));
        Frames(3);
        Assert.Same(buffer, camera.Target);
        if (width > 0) Assert.Equal(Vector3.One, page.Transform.LocalScale);
        window.Destroy();
        Frames();
        Assert.Null(image.Texture);
    }

    [Fact]
    public void A_view_transition_runs_once_per_request()
    {
        var view = Place("view", 0, 0, 100, 100);
        view.Add<Group>();
        var animator = view.Add(new Animator { Graph = World.Service<Assets>().Get<AnimatorGraph>("animators/view") });
        Frames();

        Wish("fadeOut", away: true, "Out", "Fade");
        Assert.Equal(0, view.Need<Group>().Opacity);
        Wish("idle", away: false, "Fade");
        Assert.Equal(1, view.Need<Group>().Opacity);
        Wish("leftOut", away: true, "Out", "Slide", "Left");
        Wish("idle", away: false, "Immediate");
        Wish("gone", away: true, "Out", "Immediate");

        void Wish(string state, bool away, params string[] flags)
        {
            foreach (var flag in flags) animator.SetBool(flag, true);
            Frames(40);
            Assert.Equal((state, away), (animator.State()!.Name, animator.GetBool("OffScreen")));
            Assert.All(Flags, flag => Assert.False(animator.GetBool(flag)));
        }
    }
}
