using System.Numerics;

namespace Vantorial.Engine.Tests.Drawing;

public class StageTests
{
    private const string Ground = """
        <svg xmlns="http://www.w3.org/2000/svg" width="480" height="180">
            <rect width="480" height="180" fill="#0000ff"/><circle cx="240" cy="90" r="12" fill="#ff0000"/>
        </svg>
        """;

    private const string Sky = """<svg xmlns="http://www.w3.org/2000/svg" width="480" height="420"><rect width="480" height="420" fill="#00ff00"/></svg>""";

    private const string Window = """<svg xmlns="http://www.w3.org/2000/svg" width="60" height="60"><rect width="60" height="60" fill="#ff0000"/></svg>""";

    /// <summary>The red spot is on the ground at 240, 330 of the stage's canvas.</summary>
    private static readonly StageData Data = new(
        new StageFile([480, 420], [80, 60, 320, 300], 250, [new("sky", 1000, [0, 0, 480, 420]), new("floor", 0, [0, 240, 480, 180], Flat: true)]),
        layer => Picture.FromSvg(layer == "sky" ? Sky : Ground));

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(40, 0, 0)]
    [InlineData(-30, 25, -100)]
    public void The_ground_stays_in_place_when_the_camera_moves(float x, float y, float z)
    {
        using var testCanvas = new TestCanvas(300);
        var camera = new SceneObject("Camera").Add<Camera>();
        new SceneObject("Stage").Add(new Stage { Data = Data, Camera = camera });
        camera.Transform.Position += new Vector3(x, y, z);
        testCanvas.Draw();
        var feet = camera.WorldToScreen(Vector3.Zero);
        var spot = testCanvas[(int)feet.X, (int)feet.Y];
        Assert.True(spot is { R: > 0.9f, B: < 0.1f }, $"the ground at {feet} is {spot}");
    }

    [Fact]
    public void The_default_camera_shows_a_stage_in_its_original_size()
    {
        using var testCanvas = new TestCanvas(300);
        var camera = new SceneObject("Camera").Add<Camera>();
        new SceneObject("Stage").Add(new Stage { Data = Data, Camera = camera });
        testCanvas.Draw();
        // The view starts at 80, 60. Checks the centre and the right edge of the spot, and the upper edge of the
        // ground.
        Assert.Equal((1f, 1f, 1f), (testCanvas[160, 300 - 270].R, testCanvas[160 + 10, 300 - 270].R, testCanvas[160 + 14, 300 - 270].B));
        Assert.Equal((1f, 1f), (testCanvas[20, 300 - 178].G, testCanvas[20, 300 - 182].B));
    }

    [Theory]
    [InlineData(-1.5f)]
    [InlineData(1.5f)]
    public void A_layer_stays_in_front_of_another_one_close_behind_it_when_the_camera_turns(float turn)
    {
        using var testCanvas = new TestCanvas(300);
        var camera = new SceneObject("Camera").Add<Camera>();
        // Layers that move are drawn by themselves.
        List<MotionKey> still = [new(0, 0, 0, 1, null)];
        var file = new StageFile([480, 420], [80, 60, 320, 300], 250,
            [new("wall", 500, [0, 0, 480, 420]), new("left", 499, [100, 60, 60, 60], Loop: 1, Turn: still),
                new("right", 499, [320, 60, 60, 60], Loop: 1, Turn: still), new("floor", 0, [0, 400, 480, 20], Flat: true)]);
        new SceneObject("Stage").Add(new Stage { Data = new(file, layer => Picture.FromSvg(layer is "left" or "right" ? Window : Sky)), Camera = camera });
        camera.Transform.Rotation = Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(turn), 0, 0);
        testCanvas.Draw();
        Assert.Equal((1f, 1f), (testCanvas[50, 270].R, testCanvas[270, 270].R));
    }

    [Fact]
    public void A_copied_stage_does_not_duplicate_its_layers()
    {
        using var testCanvas = new TestCanvas();
        var stage = new SceneObject("Stage").Add(new Stage { Data = Data }).Object;
        var copy = stage.Copy();
        testCanvas.Draw();
        Assert.Equal(["sky", "floor"], copy.Children.SelectMany(child => child.Children).Select(child => child.Name));
    }
}
