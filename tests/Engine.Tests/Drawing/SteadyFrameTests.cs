using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine.Tests.Drawing;

public class SteadyFrameTests
{
    [Fact]
    public void A_moving_scene_of_400_objects_allocates_nothing()
    {
        using var testCanvas = new TestCanvas(40);
        var camera = new SceneObject("Camera").Add<Camera>();
        var effect = new Material(new Effect("pulse", "uniform float time; half4 main(half4 color) { return color * half(fract(time)); }"));
        var (plain, sliced) = (TestCanvas.Plain(8, 8, SKColors.Red), Picture.From(TestCanvas.Plain(8, 8, SKColors.Blue).At(1).Image, border: new(2, 2, 2, 2)));
        var group = TestCanvas.Place(new SceneObject("group", testCanvas.Page), new(0, 0, 320, 40));
        group.Add<Group>().Opacity = 0.9f;
        group.Add<ClipBox>();
        var images = new List<Image>();
        for (var i = 0; i < 200; i++)
        {
            var image = testCanvas.Put<Image>(new(i, i % 30, 4, 4), group);
            (image.Picture, image.Color) = (i % 10 == 5 ? sliced : plain, new(1, 1, i / 200f, 0.5f));
            if (i % 10 == 0) image.Material = effect;
            images.Add(image);
        }
        for (var i = 0; i < 200; i++)
        {
            var image = new SceneObject("board").Add<Image>();
            image.Picture = plain;
            image.Transform.LocalPosition = new(i - 100, 0, 200 + i);
            images.Add(image);
        }
        var turn = 0f;
        for (var i = 0; i < 60; i++) Frame();
        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var i = 0; i < 600; i++) Frame();
        }));

        void Frame()
        {
            turn++;
            foreach (var image in images) image.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, turn / 100);
            testCanvas.Draw();
        }
    }
}
