/*
 * Checks SkeletonSnapshot, which draws the figure on its own object into a picture and can show it
 * on another drawable, the card. The figures are flat rectangles of known size, so the size of the
 * picture and the place of each pixel can be calculated. PictureOf reads what the card shows,
 * whichever type it has.
 */
using System.Numerics;
using SkiaSharp;
using Vantorial.Engine;

namespace QV.Tests.Cameras;

public sealed class SnapshotTests : TestWorld
{
    private readonly SceneObject _root;

    public SnapshotTests() => _root = World.AddScene("Battle").Root;

    /// <summary>
    /// A unit is 40 pixels: 2 by 3 gives 80 by 120. 30 by 10 would be 1200 wide and is scaled down
    /// to 1024 by 341. The square form takes the longer side, 120, up to the next power of two,
    /// 128, and also ends at 1024.
    /// </summary>
    [Theory]
    [InlineData(2, 3, false, 80, 120)]
    [InlineData(30, 10, false, 1024, 341)]
    [InlineData(0.02f, 5, false, 1, 1)]
    [InlineData(2, 3, true, 128, 128)]
    [InlineData(75, 2.5f, true, 1024, 1024)]
    public void A_snapshot_fits_the_bounds_of_its_figure(float width, float height, bool square, int pixelsWide, int pixelsHigh)
    {
        var snapshot = Snapshot(Board(width, height), new() { ForceSquarePOT = square });
        var picture = snapshot.GetSnapshot()!;
        Assert.Equal((pixelsWide, pixelsHigh), (picture.Width, picture.Height));
        // A second call returns the picture already made.
        Assert.Same(picture, snapshot.GetSnapshot());
    }

    [Fact]
    public void A_snapshot_contains_only_the_figure_and_does_not_change_it()
    {
        var board = Board(2, 2);
        board.Color = new(1, 0, 0);
        new SceneObject("other", _root).Add(Square(9, 9));
        board.Transform.Position = new(100, 50, -3);
        board.Object.Layer = 4;
        // An invisible figure must be drawn all the same, and be invisible again afterwards.
        board.Visible = false;
        var picture = Snapshot(board, new() { CenterOnObject = At(new(101, 50, 0)) }).GetSnapshot()!;
        // The board reaches from x = 99 to 101. Centred on 101, the picture must reach as far to
        // the right, up to 103, which is 4 units or 160 pixels.
        Assert.Equal(160, picture.Width);
        using var image = picture.Snapshot();
        using var pixels = SKBitmap.FromImage(image);
        // Pixel 40 is x = 100, on the board; pixel 120 is x = 102, in the empty half.
        Assert.Equal((SKColors.Red, SKColors.Empty), (pixels.GetPixel(40, 40), pixels.GetPixel(120, 40)));
        Assert.Equal((4, false), (board.Object.Layer, board.Visible));
    }

    [Theory]
    [InlineData(typeof(RawImage))]
    [InlineData(typeof(Image))]
    [InlineData(typeof(Mesh))]
    public void The_figure_is_hidden_while_its_snapshot_is_visible(Type target)
    {
        var board = Board(2, 2);
        var card = new SceneObject("card", _root).Add((Drawable)Activator.CreateInstance(target)!);
        var snapshot = Snapshot(board, new() { TargetRenderer = card, SnapshotEveryFrame = true });
        Frames();
        Assert.Equal((false, snapshot.Output!.Picture), (board.Visible, PictureOf(card)));
        // Nobody sees the snapshot now, so the figure itself must appear again.
        card.Object.Active = false;
        Frames();
        Assert.True(board.Visible);
        card.Object.Active = true;
        Frames();
        // Destroyed while the card is visible and the figure hidden, so that the component has to
        // undo both.
        snapshot.Destroy();
        Frames(2);
        Assert.Equal((true, null), (board.Visible, PictureOf(card)));
        // Nothing that the snapshot may have added to the figure is left behind.
        Assert.Empty(board.Object.Children);
    }

    [Fact]
    public void A_snapshot_without_visible_parts_is_null() => Assert.Null(new SceneObject("nothing", _root).Add<SkeletonSnapshot>().GetSnapshot());

    private SceneObject At(Vector3 place)
    {
        var sceneObject = new SceneObject("middle", _root);
        sceneObject.Transform.Position = place;
        return sceneObject;
    }

    private Mesh Board(float width, float height) => new SceneObject("board", _root).Add(Square(width, height));

    /// <summary>
    /// Two triangles around the origin, so the position of the object is the centre of the figure.
    /// </summary>
    private static Mesh Square(float width, float height) => new()
    {
        Vertices = [new(-width / 2, -height / 2), new(width / 2, -height / 2), new(width / 2, height / 2), new(-width / 2, height / 2)],
        Triangles = [0, 1, 2, 0, 2, 3],
    };

    private static Picture? PictureOf(Drawable card) =>
        card switch { RawImage image => image.Texture, Image image => image.Picture, Mesh mesh => mesh.Picture, _ => null };

    private static SkeletonSnapshot Snapshot(Drawable source, SkeletonSnapshot snapshot) => source.Object.Add(snapshot);
}
