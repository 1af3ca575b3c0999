using System.Numerics;
using Vantorial.Engine;
using Vantorial.Tests;

namespace QV.Tests.Effects;

public sealed class MeshTests : TestWorld
{
    private static Transform At(float x, float y = 0, float z = 0) =>
        new SceneObject("point", layout: false) { Transform = { LocalPosition = new(x, y, z) } }.Transform;

    private static Vector3 Corner(Mesh mesh, int i) => new(mesh.Vertices[i], mesh.Depths[i]);

    [Theory]
    [InlineData(2.5f, 1, 1, 3, 1)]
    [InlineData(3, 1, 1, 3, 1)]
    [InlineData(2.5f, 1, 0.5f, 5, 0.5f)]
    [InlineData(0.2f, 3, 1, 1, 3)]
    public void A_ribbon_has_whole_segments_and_ends_at_its_objects(float length, float width, float subdivide, int segments, float wide)
    {
        var ribbon =
            new SceneObject("ribbon", layout: false).Add(new MeshGeneratorAB { FromA = At(1), ToB = At(1 + length), Width = width, Subdivide = subdivide });
        Frames();
        var mesh = ribbon.Object.Need<Mesh>();
        Assert.Equal((2 * (segments + 1), 6 * segments), (mesh.VertexCount, mesh.IndexCount));
        Assert.Equal(wide, Vector3.Distance(Corner(mesh, 0), Corner(mesh, 1)), 0.001f);
        Assert.Equal(1 + length, Corner(mesh, 2 * segments).X, 0.001f);
    }

    [Fact]
    public void A_ribbon_faces_the_camera_and_follows_its_ends_below_any_parent()
    {
        var camera = At(0, 100).Object.Add<Camera>();
        var start = At(40, 50);
        start.Turn = 30;
        var ribbon = new SceneObject("ribbon", start.Object, layout: false).Add(new MeshGeneratorAB { FromA = At(-1), ToB = At(1), FaceCamera = camera });
        Frames();
        // Seen from above, the ribbon lies flat on the ground.
        var mesh = ribbon.Object.Need<Mesh>();
        for (var i = 0; i < mesh.VertexCount; i++) Assert.Equal(0, ribbon.Transform.ToWorld(Corner(mesh, i)).Y, 0.001f);
        ribbon.ToB!.LocalPosition = new(5, 0, 0);
        Frames();
        Assert.Equal(5, ribbon.Transform.ToWorld(Corner(mesh, mesh.VertexCount - 1)).X, 0.001f);
    }

    [Theory]
    [InlineData(15, 3, true, 112, 288)]
    [InlineData(15, 3, false, 64, 144)]
    [InlineData(4, 2, true, 25, 60)]
    [InlineData(1, 1, false, 4, 6)]
    public void The_triangles_of_a_swept_ribbon_cover_it_exactly_once(int along, int across, bool mirror, int corners, int indices)
    {
        var curve = Sweep(At(0), At(5), At(10), At(15));
        curve.SubdivideT = along;
        curve.SubdivideX = across;
        curve.Mirror = mirror;
        curve.Rib = Vector3.UnitY;
        if (mirror) foreach (var point in new[] { curve.P0, curve.P1, curve.P2, curve.P3 }) point!.Turn = 90;
        if (mirror) curve.Rib = Vector3.UnitX;
        Frames();
        var mesh = curve.Object.Need<Mesh>();
        Assert.Equal((corners, indices), (mesh.VertexCount, mesh.Triangles.Length));
        var area =
            mesh.Triangles.Chunk(3).Sum(t => Vector3.Cross(Corner(mesh, t[1]) - Corner(mesh, t[0]), Corner(mesh, t[2]) - Corner(mesh, t[0])).Length() / 2);
        Assert.Equal(mirror ? 30 : 15, area, 0.01f);
    }

    [Fact]
    public void The_curve_bends_towards_its_inner_points_and_takes_over_their_sizes()
    {
        var curve = Sweep(At(0), At(0, 1), At(1, 1), At(1));
        curve.GenerateGeo();
        Assert.Equal(new Vector3(0.5f, 0.75f, 0), curve.CRPointAt(0.5f));
        Assert.Equal((MeshGeneratorCatmullRom.SizeLock.AllEqual, Vector3.One), (curve.LockScale, curve.CRScaleAt(0.5f)));
        curve.P3!.LocalScale = new(3);
        curve.GenerateGeo();
        Assert.Equal((MeshGeneratorCatmullRom.SizeLock.None, 1.25f), (curve.LockScale, curve.CRScaleAt(0.5f).X));

        curve.P1!.Object.Destroy();
        curve.GenerateGeo();
        Assert.Empty(Lines);
    }

    [Theory]
    [InlineData(1_000_000, 3, 9361, 3)]
    [InlineData(1_000_000, 1_000_000, 1, 16383)]
    public void The_corners_of_a_swept_ribbon_are_limited(int along, int across, int mostAlong, int mostAcross)
    {
        var curve = Sweep(At(0), At(5), At(10), At(15));
        (curve.SubdivideT, curve.SubdivideX, curve.Mirror) = (along, across, true);
        curve.GenerateGeo();
        Assert.Equal((mostAlong, mostAcross), (curve.SubdivideT, curve.SubdivideX));
        Assert.InRange(curve.Object.Need<Mesh>().VertexCount, 65_000, ushort.MaxValue);
    }

    [Fact]
    public void A_ring_is_closed_and_invalid_values_are_corrected()
    {
        var ring = new SceneObject("ring", layout: false).Add(new MeshGeneratorRing { NumberOfSectors = 2, Radius = 0, Width = 4 });
        var mesh = ring.Object.Need<Mesh>();
        Assert.Equal((3, 0.01f, 8, 18), (ring.NumberOfSectors, ring.Radius, mesh.VertexCount, mesh.IndexCount));
        Assert.Equal((mesh.Vertices[0], mesh.Vertices[1]), (mesh.Vertices[6], mesh.Vertices[7]));
        Assert.Equal((0f, 1f), (mesh.Uv[0].X, mesh.Uv[6].X));
    }

    [Fact]
    public void A_flat_trail_follows_its_objects_path_and_expires()
    {
        var sceneObject = At(0);
        var trail = sceneObject.Object.Add(new FlatTrail { Normal = Vector3.UnitY, Interval = 0.5f });
        var mesh = sceneObject.Object.Need<Mesh>();
        Frames();
        Assert.Equal(0, mesh.VertexCount);
        sceneObject.LocalPosition = new(10, 0, 0);
        Frames();
        Assert.Equal([new(-10, 1), new(-10, -1), new(0, 1), new(0, -1)], mesh.Vertices[..4]);
        Assert.Equal([1f, 0.5f], [mesh.Uv[0].X, mesh.Uv[2].X]);
        Frames(100);
        Assert.InRange(mesh.VertexCount, 2 * 32, 2 * 34);

        sceneObject.LocalPosition = new(2000, 0, 0);
        Frames(2);
        Assert.Equal(4, mesh.VertexCount);
        sceneObject.Object.Active = false;
        Assert.Equal(0, mesh.VertexCount);
    }

    [Fact]
    public void A_flat_trail_starts_at_the_position_set_by_its_layout_group()
    {
        var row = new SceneObject("row", layout: true) { Transform = { LocalPosition = default } };
        row.Rect.SizeDelta = new(300, 20);
        row.Add<HorizontalGroup>();
        new SceneObject("before", row).Add(new LayoutElement { PreferredWidth = 200 });
        var mesh = new SceneObject("trail", row).Add(new FlatTrail { Normal = Vector3.UnitY }).Object.Need<Mesh>();
        Frames(4);
        Assert.True(mesh.Transform.LocalPosition.X > 40);
        Assert.All(mesh.Vertices[..mesh.VertexCount].ToArray(), corner => Assert.Equal(0, corner.X, 0.01f));
    }

    [Fact]
    public void Ribbons_that_change_every_frame_do_not_allocate()
    {
        var ends = new[] { At(0), At(100, 50), At(200, -50), At(300) };
        var curve = Sweep(ends[0], ends[1], ends[2], ends[3]);
        (curve.UpdateOnUpdate, curve.SubdivideT) = (true, 60);
        ends[1].Object.Add(new FlatTrail { Interval = 2 });
        new SceneObject("ribbon", layout: false).Add(new MeshGeneratorAB { FromA = ends[0], ToB = ends[3] });
        void Step(int frame)
        {
            ends[1].LocalPosition = new(100, MathF.Sin(frame / 9f) * 50, 0);
            ends[3].LocalPosition = new(300 + MathF.Sin(frame / 20f) * 40, 0, 0);
            Frames();
        }

        for (var i = 0; i < 300; i++) Step(i);
        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var i = 300; i < 600; i++) Step(i);
        }));
    }

    [Fact]
    public void The_head_of_a_trail_eases_to_its_width_and_restarts_when_reused()
    {
        var trail = At(0).Object.Add(new Trail { StartWidth = 1 });
        trail.Object.Add(new WidenTrailRenderer { Trail = trail });
        Frames(9);
        Assert.InRange(trail.StartWidth, 1.99f, 1.999f);
        Frames();
        trail.StartWidth = 7;
        Frames();
        Assert.Equal(7, trail.StartWidth);
        trail.Object.Active = false;
        Assert.Equal(1, trail.StartWidth);
    }

    private static MeshGeneratorCatmullRom Sweep(Transform p0, Transform p1, Transform p2, Transform p3) =>
        new SceneObject("curve", layout: false).Add(new MeshGeneratorCatmullRom { P0 = p0, P1 = p1, P2 = p2, P3 = p3 });
}
