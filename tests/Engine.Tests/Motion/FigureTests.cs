/*
 * Tests figures, which are drawings cut into parts and moved by bones: playing, blending, events,
 * bone followers and rendering. The constructor gives _figure the small drawing and skeleton below
 * and collects its events in _happened. Most tests play an animation, let time pass and compare
 * Hand, the tip of the arm, which shows any movement of root or arm. The rendering tests draw into
 * a surface or target and read single pixels.
 */
using System.Collections;
using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine.Tests.Motion;

public class FigureTests : IDisposable
{
    // A box with an arm. The body is 10 wide and 20 high with its feet at 0; the arm extends 10 to the right at a
    // height of 15.
    private const string Picture = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="-10 -25 30 30" width="30" height="30">
          <defs><linearGradient id="g"><stop stop-color="#f00"/></linearGradient></defs>
          <g id="body"><rect x="-5" y="-20" width="10" height="20" fill="url(#g)"/></g>
          <g id="arm"><rect x="0" y="-16" width="10" height="2"/></g>
          <g id="arm_frenzy"><rect x="0" y="-17" width="40" height="4"/></g>
        </svg>
        """;

    /// <summary>
    /// Places are those of the drawing, where y points down, and are not relative to the parent:
    /// Hand at (10, -15) is 10 to the right of arm. The figure's own y points up, so Hand rests at
    /// (10, 15), and a turn of -90 lifts the arm to put it at (0, 25).
    /// </summary>
    private const string Joints = """
        {"bones": [{"name": "root", "x": 0, "y": 0}, {"name": "arm", "parent": "root", "x": 0, "y": -15}, {"name": "Hand", "parent": "arm", "x": 10, "y": -15}],
         "parts": [{"name": "body", "bone": "root"}, {"name": "arm", "bone": "arm"}, {"name": "arm_frenzy", "bone": "arm", "hidden": true}],
         "animations": {
           "Idle": {"length": 1, "loop": true, "bones": {"root": {"move": [[0, 0, 0], [0.5, 0, -2], [1, 0, 0]]}}},
           "Attack": {"length": 0.5, "bones": {"arm": {"turn": [[0, 0, "linear"], [0.25, -90], [0.5, -90]]}}, "events": [[0.25, "Attack"]]},
           "Spin": {"length": 1, "bones": {"arm": {"turn": [[0, 0], [1, 360]]}}}}}
        """;

    private readonly MotionWorld _game = new();
    private readonly Figure _figure;
    private readonly List<string> _happened = [];

    public FigureTests()
    {
        _figure = _game.Object().Add<Figure>();
        _figure.Data = new FigureData(Joints, Picture);
        _figure.EventRaised += _happened.Add;
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The position is in the figure's own space; a missing bone throws, so that no test compares a
    /// default value.
    /// </summary>
    private Vector2 Hand => _figure.TryGetBone("Hand", out var place, out _) ? place : throw new InvalidOperationException();

    [Fact]
    public void An_animation_raises_its_event_once_and_returns_to_idle()
    {
        var changes = 0;
        _figure.StartRoutine(Strike());
        _game.Run(0.2);
        Assert.Empty(_happened);
        _game.Run(0.2);
        Assert.Equal(["Attack"], _happened);
        // The turn reaches -90 at 0.25 and holds until 0.5, so at 0.4 the arm points straight up
        // while the routine still waits.
        Assert.Equal(new Vector2(0, 25), Hand, Near);
        Assert.Equal(0, changes);
        _game.Run(2);
        Assert.Equal((1, "Idle"), (changes, _figure.Animation));
        Assert.Single(_happened);

        IEnumerator Strike()
        {
            var strike = _figure.Play("Attack");
            // Queued before the routine waits, so Idle follows Attack without a gap.
            _figure.Queue("Idle");
            yield return strike;
            changes++;
        }
    }

    [Fact]
    public void Animations_blend_without_jumps()
    {
        _figure.Play("Spin");
        // The arm has turned almost 360 degrees, which looks like 0. Blending the plain numbers
        // down to Idle would swing it back through a whole turn, and Hand would jump by more than
        // 0.5 in a frame.
        _game.Run(0.99);
        _figure.Play("Idle", mix: 0.2f);
        var last = Hand;
        for (var i = 0; i < 20; i++)
        {
            _game.Frame();
            Assert.InRange(Vector2.Distance(last, Hand), 0, 0.5f);
            last = Hand;
        }
    }

    [Fact]
    public void Advancing_by_0_updates_the_pose_immediately()
    {
        _figure.Play("Attack", mix: 0);
        _figure.Advance(0.3f);
        _figure.Play("Idle", mix: 0);
        // No frame runs in this test. Advancing by 0 alone has to replace the raised arm by the
        // first pose of Idle.
        _figure.Advance(0);
        Assert.Equal(new Vector2(10, 15), Hand, Near);
    }

    [Fact]
    public void Frenzy_replaces_parts_by_their_variants()
    {
        Assert.InRange(_figure.Bounds.Right, 10, 14);
        _figure.Frenzy = true;
        Assert.InRange(_figure.Bounds.Right, 40, 44);
        _figure.ShowPart("arm_frenzy", false);
        // Hiding the variant does not bring back the normal arm, whose edge is at 10; only the
        // body with its edge at 5 is left. The ranges allow a margin of up to 4.
        Assert.InRange(_figure.Bounds.Right, 5, 9);
    }

    [Fact]
    public void A_bone_follower_keeps_its_position_and_can_switch_figures()
    {
        _figure.Transform.LocalPosition = new(100, 0, 0);
        _figure.Transform.LocalScale = new(2);
        var other = _game.Object().Add<Figure>();
        other.Data = _figure.Data;
        var follower = _game.Object("spark", _figure.Object).Add(new BoneFollower { Bone = "Hand", Offset = new(1, 0, -3), Turns = true });
        // The offset is scaled with the figure: (10 + 1) * 2 + 100 = 122, 15 * 2 = 30 and -3 * 2 =
        // -6. Without TransformOffset it is added after scaling, which gives 10 * 2 + 100 + 1 =
        // 121.
        Assert.Equal(new Vector3(122, 30, -6), follower.Transform.Position);
        var unscaled = _game.Object("spark", _figure.Object).Add(new BoneFollower { Bone = "Hand", Offset = new(1, 0, -3), TransformOffset = false });
        Assert.Equal(new Vector3(121, 30, -3), unscaled.Transform.Position);

        _figure.Play("Attack", mix: 0);
        _game.Run(0.5);
        // Hand is now at (0, 25). The follower takes over the turn of the bone, but its offset
        // still points to the right: 100 + 1 * 2 = 102.
        Assert.Equal(new Vector3(102, 50, -6), follower.Transform.Position, (a, b) => Vector3.Distance(a, b) < 0.01f);
        Assert.Equal(90, follower.Transform.Turn, 0.01f);

        follower.Figure = other;
        // The new figure stands unscaled at the origin in its rest pose. The position must change
        // at once, without a frame, although the parent is still the first figure.
        Assert.Equal(new Vector3(11, 15, -3), follower.Transform.Position);
    }

    [Fact]
    public void Changing_the_figure_data_keeps_the_animation()
    {
        _figure.Animation = "Idle";
        _game.Run(0.2);
        _figure.Data = null;
        _game.Run(0.1);
        _figure.Data = new FigureData(Joints, Picture);
        _game.Run(0.5);
        Assert.Equal("Idle", _figure.Animation);
        // Idle is highest at 0.5, with 15 + 2 = 17. It therefore starts from 0 with the new data;
        // going on from 0.2 would put it past the top.
        Assert.Equal(17, Hand.Y, 0.1f);
    }

    [Fact]
    public void Waiting_for_an_animation_ends_when_the_figure_is_disabled()
    {
        IWait strike = _figure.Play("Attack");
        Assert.True(strike.KeepWaiting);
        _figure.Object.Active = false;
        // An animation on an inactive figure can't reach its end, so the wait has to finish or a
        // routine would hang. An unknown animation gives a finished wait and one complaint.
        Assert.False(strike.KeepWaiting);
        Assert.False(_figure.Play("Juggle").KeepWaiting);
        Assert.Contains("Juggle", Assert.Single(_game.Complaints));
    }

    [Theory]
    [InlineData(1, 100, 0)]
    [InlineData(0.5f, 50, 50)]
    public void A_translucent_figure_is_blended_as_a_whole(float opacity, int body, int ground)
    {
        (_game.World.Screen.Width, _game.World.Screen.Height) = (320, 320);
        var page = _game.Object("page", layout: true);
        page.Add<Canvas>();
        _figure.Object.SetParent(page);
        _figure.Frenzy = true;
        _figure.Color = Color.White.WithAlpha(opacity);

        using var surface = SKSurface.Create(new SKImageInfo(320, 320));
        surface.Canvas.Clear(new SKColor(0, 0, 0xFF));
        _game.World.Renderer.Draw(surface.Canvas);
        using var pixels = surface.PeekPixels();

        Assert.Equal((body, ground), At(158, 155));
        // The black arm covers the red body, and its tip extends 5 units beyond the frame.
        Assert.Equal((0, ground), At(162, 145));
        // Black over red must leave no red even at half opacity. If the parts were blended one by
        // one, a quarter of the body's red would show through the arm at (162, 145).
        Assert.Equal((0, ground), At(197, 145));

        (int, int) At(int x, int y) => (Percent(pixels.GetPixelColor(x, y).Red), Percent(pixels.GetPixelColor(x, y).Blue));
        // Rounds to steps of 10 percent, so 127 and 128 both count as 50.
        static int Percent(byte value) => (int)Math.Round(value / 25.5) * 10;
    }

    [Theory]
    [InlineData("<defs>", "<style>rect { fill: url(#g) }</style><defs>")]
    [InlineData("<svg", "<svg fill='#f00'")]
    public void The_parts_of_a_figure_keep_the_styles_of_its_drawing(string element, string styled)
    {
        // Without its own fill the body would be black. The red can then come only from the style
        // sheet or the root element, which must still apply when parts are drawn separately.
        var black = Picture.Replace(" fill=\"url(#g)\"", "", StringComparison.Ordinal);
        _figure.Data = new FigureData(Joints, black.Replace(element, styled, StringComparison.Ordinal));
        using var target = _game.World.Renderer.TakeTarget(40, 40);
        // Camera and figure are both at z = 0, so the near plane has to lie behind the camera for
        // the figure to be seen.
        _game.Object("camera").Add(new Camera { Orthographic = true, OrthographicSize = 20, Near = -1, Target = target }).Render();
        using var image = target.Snapshot();
        using var pixels = SKBitmap.FromImage(image);
        Assert.Equal(255, pixels.GetPixel(20, 15).Red);
    }

    [Fact]
    public void A_figure_is_tinted_by_the_light_of_its_camera()
    {
        using var target = _game.World.Renderer.TakeTarget(40, 40);
        _game.Object("camera").Add(new Camera { Orthographic = true, OrthographicSize = 20, Near = -1, Light = new(0.5f, 1, 1), Target = target }).Render();
        using var image = target.Snapshot();
        using var pixels = SKBitmap.FromImage(image);
        // The light halves red: 255 * 0.5 is about 128.
        Assert.Equal(128, pixels.GetPixel(20, 15).Red, 2d);
    }

    [Fact]
    public void An_animated_figure_allocates_nothing()
    {
        _game.Object("spark", _figure.Object).Add(new BoneFollower { Bone = "Hand" });
        _figure.Play("Idle");
        Assert.Equal(0, _game.Allocated());
    }

    private static bool Near(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.01f;
}
