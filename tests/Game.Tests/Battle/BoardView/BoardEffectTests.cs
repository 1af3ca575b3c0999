using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests of single board effects.</summary>
public sealed class BoardEffectTests : TestWorld
{
    private static readonly Curve Out = Curve.Parse("0 0 linear, 1 1"), Back = Curve.Parse("0 1 linear, 1 0");

    private readonly SceneObject _place;

    public BoardEffectTests() => _place = new("place", layout: false);

    [Fact]
    public void A_status_counts_its_turns_and_ends_after_what_it_is_showing()
    {
        var (effect, machine, fx) = ShowPoison();
        Assert.Equal((2, "counting"), (fx.Turns, machine.StateName));
        // Other skills update all statuses in the same turn.
        fx.UpdateGemFX();
        Assert.Equal(2, fx.Turns);

        // The turn in which it was cast has ended, so there is nothing new to show.
        fx.GemStatus!.DecrementTurns();
        Frames(40);
        fx.UpdateGemFX();
        Assert.Equal((2, "rests", false), (fx.Turns, machine.StateName, machine.Enabled));

        fx.GemStatus.DecrementTurns();
        fx.UpdateGemFX();
        fx.Kill();
        Frames(10);
        Assert.Equal((1, true), (fx.Turns, effect.IsAlive()));
        Frames(40);
        Assert.False(effect.IsAlive());
    }

    [Fact]
    public void A_status_that_was_hidden_while_counting_can_still_end()
    {
        var (effect, _, fx) = ShowPoison();
        effect.Active = false;
        Frames();
        effect.Active = true;
        fx.Kill();
        Frames(5);
        Assert.False(effect.IsAlive());
    }

    /// <summary>Creates a status for 3 turns that shows each change for half a second.</summary>
    private (SceneObject Effect, Machine Machine, BoardGemFX Fx) ShowPoison()
    {
        var graph = MachineGraph.Parse("""
            <Machine>
              <Var name="turns" kind="int"/>
              <State name="rests"/>
              <On event="Update" to="counting"/><State name="counting" then="rests"><Hold/><Wait seconds="0.5"/><Release/></State>
              <On event="Kill" to="ending"/><State name="ending"><Destroy/></State>
            </Machine>
            """);
        var effect = new SceneObject("poison", _place) { Active = false };
        var machine = effect.Add(new Machine { Graph = graph });
        var fx = effect.Add<BoardGemFX>();
        fx.GemStatus = new(null, new() { Type = SkillEffectType.GemPoison }, skew: 3);
        effect.Active = true;
        Frames(2);
        return (effect, machine, fx);
    }

    [Fact]
    public void A_status_for_one_turn_shows_it_from_the_start()
    {
        var fx = new SceneObject("poison", _place).Add(new BoardGemFX { GemStatus = new(null, new() { Type = SkillEffectType.GemPoison }, skew: 1) });
        Frames(2);
        Assert.Equal(1, fx.Turns);
    }

    [Fact]
    public void A_reversed_spring_continues_from_its_current_position()
    {
        var row = new SceneObject("row", _place, layout: true);
        var fitter = new SceneObject("one", row).Add(new AspectFitter { AspectMode = AspectMode.HeightControlsWidth });
        var springs = row.Add(new SpringGroup { AnimateIn = Out, AnimateOut = Back, MinRatio = 1, MaxRatio = 2, Fitters = [fitter] });
        Frames(3);
        Assert.False(springs.IsAnimating());
        springs[0] = true;
        Frames(32);
        Assert.Equal(1.5f, fitter.AspectRatio, 0.02f);
        springs[0] = false;
        Frames(16);
        Assert.Equal(1.25f, fitter.AspectRatio, 0.02f);
        Frames(20);
        Assert.Equal((1f, false), (fitter.AspectRatio, springs.IsAnimating()));
    }

    [Fact]
    public void A_held_bounce_stays_extended_until_it_is_stopped()
    {
        World.Load("Board");
        Frames(100);
        var board = World.Find("board")!.Get<BoardRenderController>()!;
        var effect = new SceneObject("bounce", _place) { Transform = { LocalScale = new(40) } };
        var bounce = effect.Add(new MatchBounce { AnimateIn = Out, AnimateOut = Back });
        var area = new SceneObject("area", _place, layout: true).Rect;
        area.SizeDelta = new(300, 200);
        bounce.Configure(board.RenderBoard, [new MatchGroup(board.MatchBoard, AffinityID.Fire, BitField128.MaskIndex(0, 1, 2, 3))], area, ordered: true);
        bounce.Play();
        Frames(300);
        var places = effect.Children.Select(gem => gem.Transform.Position).ToList();
        Assert.Equal(4, places.Count);
        foreach (var (i, place) in places.Index())
            Assert.All(places.Skip(i + 1), other => Assert.True(Vector3.Distance(place, other) > 38));

        bounce.Stop();
        Frames(40);
        Assert.True(effect.IsAlive());
        Frames(60);
        Assert.False(effect.IsAlive());
    }

    [Fact]
    public void Shapes_are_drawn_per_tile_and_the_first_covers_the_second()
    {
        var shown = new SceneObject("shapes",
            _place).Add(new BoardBitmapper { Width = 2, TextureWidth = 8, TextureHeight = 8, Margin = 1, Color1 = Color.Black, Color2 = new(1, 0, 0) });
        (shown.Shape1, shown.Shape2) = (BitField128.MaskIndex(0), SerializableBitField128.Parse("9 0 0 0", null));
        shown.Update();
        Assert.Equal(new Box(1 / 8f, 1 / 8f, 6 / 8f, 6 / 8f), shown.Region);
        using var pixels = shown.Texture!.At(1).Image.PeekPixels();
        // Y down: tile 0 is at the lower left, tile 3 at the upper right.
        Assert.Equal(["#ff000000", "#ffffffff", "#ffff0000"],
            new[] { (1, 6), (6, 6), (6, 1) }.Select(at => pixels.GetPixelColor(at.Item1, at.Item2).ToString()));
    }

    [Theory]
    [InlineData(0, 0, 0.875f)]
    [InlineData(63, 0.875f, 0)]
    [InlineData(64, 0, 0)]
    public void Cells_of_an_atlas_are_counted_from_the_upper_left(int cell, float x, float y) =>
        Assert.Equal(new Vector2(x, y), new TextureGridAtlas(null, 8, 8).GetUVOrigin(cell));

    [Fact]
    public void A_block_of_pins_shows_its_region_of_the_picture()
    {
        var pins = new PinMeshData(2, 2);
        pins.SetGemColorTexCoords(1, 0, Vector2.Zero, Vector2.One);
        pins.SetGemColorTexCoords(2, 0, Vector2.One, Vector2.One);
        Assert.Equal((64, 294, new Vector2(0.5f, 0)), (pins.Vertices.Length, pins.Triangles.Length, pins.GetBottomLeftPoint(1, 0)));
        Assert.Equal(Vector2.One, pins.UvColor[59]);
        Assert.Equal([33, 34, 35, 40, 41, 42, 43, 48, 49, 50, 51, 56, 57, 58, 59], Enumerable.Range(0, 64).Where(i => pins.UvColor[i] != Vector2.Zero));
    }

    [Fact]
    public void Pins_with_more_vertices_than_a_mesh_can_have_are_refused()
    {
        Assert.Equal(ushort.MaxValue, new PinMeshData(16, 8).Triangles.Max());
        Assert.Contains("128", Assert.Throws<ArgumentException>(static () => new PinMeshData(43, 3)).Message);
    }

    [Theory]
    [InlineData(0, 1, 0, 0)]
    [InlineData(1, 2, 0.25f, 0.25f)]
    [InlineData(2, 5, 0.25f, 0.75f)]
    [InlineData(3, 5, 0, 0)]
    public void Vertices_inside_a_block_of_pins_know_its_centre(int x, int y, float centerX, float centerY) =>
        Assert.Equal(new Vector2(centerX, centerY), new PinMeshData(2, 2).VertToColumnUV(x, y));

    [Fact]
    public void Material_values_that_were_set_early_apply_to_the_finished_mesh()
    {
        var material = new Material(new Effect("fade", "uniform half amount; half4 main(half4 color) { return color * amount; }"));
        var mesh = new SceneObject("pins", _place).Add(new QMesh { Material = material });
        mesh.SetInitialMaterialFloat("amount", 0.5f);
        Assert.Equal(0, mesh.Material!.Get<float>("amount"));
        mesh.ConfigureWithMeshData(new(1, 1));
        Assert.Equal((0.5f, 0), (mesh.Material.Get<float>("amount"), material.Get<float>("amount")));

        mesh.AnimateLerp("amount", 0, 1, delay: 0.1f, duration: 0.2f);
        Frames(13);
        Assert.Equal(0.5f, mesh.Material.Get<float>("amount"), 0.1f);
        Frames(12);
        Assert.Equal(1, mesh.Material.Get<float>("amount"));
    }

    [Fact]
    public void The_back_of_a_mesh_of_pins_leaves_its_front_as_it_is()
    {
        var (data, mesh) = (new PinMeshData(1, 1), new SceneObject("pins", _place).Add(new QMesh()));
        mesh.ConfigureWithMeshData(data);
        data.SetGemColorTexCoords(0, 0, Vector2.Zero, new(0.5f));
        data.SetUVBack(0, 0, new(0.5f), Vector2.One);
        mesh.CommitUVGems();
        mesh.CommitUVBacks();
        Assert.Equal((new Vector2(0.5f), Vector2.One), (mesh.Uv[^1], mesh.UvBacks[^1]));
    }

    [Fact]
    public void A_callout_shows_the_name_of_a_skill_which_has_no_gems()
    {
        var callout = new SceneObject("callout", _place).Add(new CalloutFX());
        var label = new SceneObject("text", callout.Object) { Active = false }.Add(new Label { Text = "Behold {display}" });
        label.Object.Add(new VFXLabel());
        callout.Configure(null!, [], new() { ["display"] = "Ember Rain" });
        Assert.Equal(("Behold Ember Rain", true), (label.Text, label.Object.Active));
    }

    [Theory]
    [InlineData(BoardTileAtlas.Background.BackgroundDark, true, 0, 1)]
    [InlineData(BoardTileAtlas.Background.BackgroundDark, false, 0, 0)]
    [InlineData(BoardTileAtlas.Background.BackgroundLight, true, 1, 1)]
    [InlineData((BoardTileAtlas.Background)99, true, 0, 0)]
    public void Only_the_two_usual_floors_have_a_highlight(BoardTileAtlas.Background floor, bool isHighlighted, int column, int rowFromBelow) =>
        Assert.Equal(new Vector2(column, rowFromBelow) / 8, new BoardTileAtlas(null).GetBackgroundUV(floor, isHighlighted).BottomLeft);

    [Theory]
    [InlineData(AffinityID.Fire, 9, "Fire4")]
    [InlineData(AffinityID.Health, 0, "Health0")]
    [InlineData(AffinityID.Clear, 2, "2")]
    public void A_gem_pack_has_a_template_for_every_affinity_and_rank(AffinityID affinity, int rank, string template)
    {
        var pack = new SceneObject("pack", _place).Add(new GemPack
        {
            Fire = Templates("Fire"), Earth = Templates("Earth"), Water = Templates("Water"), Light = Templates("Light"), Dark = Templates("Dark"),
            Health = Templates("Health"),
        });
        Assert.EndsWith(template, pack.GetGem(affinity, rank).Name, StringComparison.Ordinal);

        SceneObject[] Templates(string name) => [.. Enumerable.Range(0, 5).Select(i => new SceneObject($"{name}{i}", _place))];
    }
}
