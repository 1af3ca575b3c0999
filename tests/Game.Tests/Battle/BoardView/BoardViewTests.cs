using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests of the display and the input of a real battle's board.</summary>
public sealed class BoardViewTests : TestWorld
{
    private readonly BoardRenderController _board;
    private readonly GemBoardRenderer _view;

    private static readonly BoardCoord Middle = new(3, 2);

    public BoardViewTests()
    {
        World.Load("Board");
        _board = World.Find("board")!.Get<BoardRenderController>()!;
        _view = World.Find("gems")!.Get<GemBoardRenderer>()!;
        Until(() => _board.UserInteractionEnabled);
        Frames(60);
    }

    private void Until(Func<bool> holds)
    {
        for (var frame = 0; !holds(); frame++)
        {
            Assert.True(frame < 2000, $"it does not end\n{string.Join('\n', Lines)}");
            Frames();
        }
    }

    private void Run(IEnumerator steps)
    {
        var routine = _view.StartRoutine(steps);
        Until(() => routine.Ended);
    }

    private BoardGem Gem(BoardCoord at) => _board.MatchBoard.GetBoardGem(at)!;
    private GemRenderer View(BoardCoord at) => _view.GetGemRenderer(Gem(at))!;
    private Vector2 OnScreen(Vector3 place) => _board.BoardCamera!.WorldToScreen(place).XY();

    private SceneObject Effect(BoardCoord at, string tag)
    {
        var effect = new SceneObject(tag, _board.Object);
        effect.Transform.Position = _view.BoardCoordToWorld(at);
        effect.Add(new GemVFXTag { VfxType = tag });
        View(at).AttachVFX(effect.Transform);
        return effect;
    }

    [Fact]
    public void Tiles_of_the_factory_are_centred_on_their_position_also_when_they_are_used_again()
    {
        var template = new SceneObject("template", World.PersistentScene.Root, layout: false).Add<TileMesh>();
        template.ConfigureWithMeshData(new(size: 10));
        var factory = new BoardTileMeshFactory(template, new(null), World.PersistentScene.Root, initialCount: 1);
        Assert.False(factory.CreateTileMesh().Active);
        for (var use = 0; use < 2; use++)
        {
            var tile = factory.DequeueReuseableTileMesh(Gem(Middle), new(50, 60, 0), new(2, 2, 1), layer: 3);
            var mesh = TileMesh.GetTileMesh(tile)!;
            Assert.Equal((true, 3, new Vector3(50, 60, 0)), (tile.Active, mesh.Object.Layer, mesh.Transform.Position));
            Assert.Equal([new(-5, -5), new(-5, 5), new(5, -5), new(5, 5)], mesh.Vertices);
            factory.EnqueueReuseableTileMesh(tile);
        }
        factory.Shutdown();
    }

    [Fact]
    public void After_any_match_all_gem_views_are_at_their_tiles()
    {
        for (var turn = 0; turn < 8; turn++)
        {
            _board.SwapController.DetectLockedBoard(1);
            var (from, direction) = (_board.SwapController.PossibleSwapCoord, _board.SwapController.PossibleSwapDir.Offset());
            World.Drag(OnScreen(_view.BoardCoordToWorld(from)), OnScreen(_view.BoardCoordToWorld(from + direction)));
            Until(() => !_board.UserInteractionEnabled);
            Until(() => _board.UserInteractionEnabled);
            Frames(60);
            foreach (var gem in _board.MatchBoard.Gems())
            {
                var view = _view.GetGemRenderer(gem)!;
                Assert.Same(_view.GetTile(gem.Coord), view.Object.Parent);
                Assert.Equal((GemAnimation.None, Vector3.Zero, gem.BaseAffinity, gem.GemType.Rank, true),
                    (view.GemAnimation, view.Transform.LocalPosition, view.Affinity, view.Rank, view.Object.ActiveInTree));
                var picture = view.Object.NeedBelow<GemPicture>();
                Assert.Equal((1f, false, Color.White), (picture.Size, picture.Lit, picture.Color));
            }
        }
        Assert.Equal(35, _board.MatchBoard.Gems().Count());
        Assert.DoesNotContain(Lines, line => line.StartsWith("Error"));
    }

    [Fact]
    public void A_held_gem_rises_under_the_finger_and_its_neighbour_leans_towards_it()
    {
        var (held, other) = (View(Middle), View(new(4, 2)));
        var start = _view.BoardCoordToWorld(Middle);
        var half = start + new Vector3(_view.DragRadius / 2, 0, 0);
        _view.PickUp(start);
        _view.SetSwapCandidate(SwapDir.Right);
        Assert.Equal(0.5f, _view.UpdateTouch(half, sweep: false).X, 3);
        Frames(60);

        Assert.Equal(0, Vector2.Distance(OnScreen(half), OnScreen(held.Transform.Position)), 1f);
        Assert.Equal(held.ZFactor + held.ZFudge, Vector3.Distance(half, held.Transform.Position), 1f);
        Assert.Equal(-0.5f * _view.GemSwapFactor, other.Transform.LocalPosition.X, 2);

        _view.UnpickUp(Middle, sweep: false);
        Frames(60);
        Assert.Equal((Vector3.Zero, Vector3.Zero), (held.Transform.LocalPosition, other.Transform.LocalPosition));
    }

    [Fact]
    public void Effects_move_to_the_view_of_the_better_gem_and_a_status_stays_when_the_others_end()
    {
        var previous = View(Middle);
        var (mark, status) = (Effect(Middle, "mark"), Effect(Middle, "Status"));
        status.Add<KillToDestroy>();
        mark.Add<KillToDestroy>();
        Gem(Middle).AddGemStatus(new() { Type = SkillEffectType.GemPoison }, null, 0).Vfx = status;
        Gem(Middle).UpgradeGem(1);
        _view.RefreshGem(Middle, force: false);

        Assert.NotSame(previous, View(Middle));
        Assert.Equal((mark, status), (View(Middle).FindVFX("mark"), View(Middle).FindVFX("Status")));
        _view.KillVFX(Gem(Middle), "");
        Frames(2);
        Assert.Equal((false, true), (mark.IsAlive(), status.IsAlive()));
    }

    [Fact]
    public void The_stone_of_a_petrified_gem_hides_it_and_grows_with_it()
    {
        var stone = new SceneObject("stone", _board.Object);
        var status = Gem(Middle).AddGemStatus(new() { Type = SkillEffectType.GemPetrify }, null, 1);
        stone.Add(new BoardGemFX { Gem = Gem(Middle), GemStatus = status });
        var picture = View(Middle).Picture!.Transform;
        var size = picture.LocalScale.X;
        Frames(60);
        Assert.Equal((0.75f * size, 1), (picture.LocalScale.X, stone.Transform.LocalScale.X));

        _view.PickUp(_view.BoardCoordToWorld(Middle));
        Frames(60);
        Assert.Equal(picture.LocalScale.X / (0.75f * size), stone.Transform.LocalScale.X, 0.01f);
        Assert.True(stone.Transform.LocalScale.X > 1.1f);
    }

    [Fact]
    public void A_view_stays_until_its_effects_end_and_a_remaining_gem_keeps_its_view()
    {
        BoardCoord other = new(0, 0);
        var (orphan, remaining) = (View(Middle), View(other));
        var (first, second) = (Effect(Middle, "LockFX"), Effect(other, "LockFX"));
        _view.Orphan(orphan);
        _view.Orphan(remaining);
        var gem = Gem(Middle);
        _board.MatchBoard.ClearGems([gem]);
        _view.RefreshGem(gem, force: false);
        Frames(5);
        Assert.True(orphan.Object.ActiveInTree);
        Assert.Null(_view.GetGemRenderer(gem));

        first.Destroy();
        second.Destroy();
        Frames(2);
        Assert.Equal((false, true, GemAnimation.None), (orphan.Object.ActiveInTree, remaining.Object.ActiveInTree, remaining.GemAnimation));
    }

    [Fact]
    public void Gems_are_highlighted_only_after_the_whole_board_was_dimmed()
    {
        _view.StartRoutine(_view.DimBase(0.5f));
        var lightening = _view.StartRoutine(_view.UnDimGems(1, 0.1f, [Gem(Middle)]));
        var picture = View(Middle).Object.NeedBelow<GemPicture>();
        Frames(16, 1 / 64d);
        Assert.Equal(1 - _view.MaxDim / 2, picture.Color.R, 0.02f);

        Until(() => lightening.Ended);
        Assert.Equal((1, _view.MaxDim), (picture.Color.R, _view.CurrentIntensity));
    }

    [Fact]
    public void Highlighted_gems_stay_bright_while_the_rest_of_the_board_lightens()
    {
        Run(_view.DimBase(0.1f));
        Run(_view.UnDimGems(1, 0.1f, [Gem(Middle)]));
        _view.StartRoutine(_view.UnDimBase(0.5f));
        Frames(16, 1 / 64d);
        Assert.Equal(Color.White, View(Middle).Color);
        Assert.Equal(1 - _view.MaxDim / 2, View(new(0, 0)).Color.R, 0.02f);
    }

    [Fact]
    public void A_board_that_was_dimmed_before_it_was_built_has_dark_tiles()
    {
        Run(_view.DimBase(0.1f));
        _view.Init();
        Assert.Equal(1 - _view.MaxDim, _view.GetTile(Middle)!.NeedBelow<Image>().Color.R, 0.01f);
    }

    /// <summary>Without a team, no flight replaces the views of floating gems.</summary>
    [Fact]
    public void A_floating_gem_does_not_block_and_returns_to_its_tile()
    {
        Run(_view.FloatGem(Gem(Middle)));
        Assert.True(View(Middle).IsFloating);
        Run(_view.LandGems());
        Assert.Equal((GemAnimation.None, Vector3.Zero), (View(Middle).GemAnimation, View(Middle).Transform.LocalPosition));
    }

    [Fact]
    public void Dropping_all_gems_only_keeps_the_held_one()
    {
        _view.PickUp(_view.BoardCoordToWorld(Middle));
        Run(((IGemBoardRenderer)_view).PerformDropOff(0.25f, 0.1f));
        Assert.True(View(new(0, 4)).Transform.Position.Y < _view.GemFloor.Y);
        View(Middle).GemAnimation = GemAnimation.SwapPrimary;
        _view.ClearAllGems(ignoreFloaters: true);
        Assert.Equal([Gem(Middle)], _board.MatchBoard.Gems().Where(gem => _view.GetGemRenderer(gem) is not null));
    }

    [Theory]
    [InlineData(7, 5, 5)]
    [InlineData(7, 8, 5)]
    [InlineData(6, 5, 4)]
    public void A_board_that_is_too_tall_loses_rows(int columns, int rows, int kept)
    {
        var config = PlainGems.MakeConfig(columns, rows);
        _view.ClampBoardDimensions(config);
        Assert.Equal(kept, config.Rows);
        Assert.Equal(rows != kept, Lines.Contains($"Warning: BoardConfig height of {rows} rows was too tall. Clamping to {kept}"));
    }

    [Fact]
    public void A_combo_moves_to_the_corner_grows_with_each_match_and_flies_to_a_hero()
    {
        var fx = (BoardFxController)_board.FxController;
        var texts =
            World.Scenes.SelectMany(scene => scene.Root.GetAllBelow<BoardFxText>(inactiveToo: true)).Where(text => text.Object.Parent == fx.Object).ToList();
        Dictionary<string, string> strings = new() { ["comboCount"] = "2", ["comboText"] = "NICE!" };
        void Call() => Run(fx.PerformComboText(strings, _board.Object, _board.BoardCamera, _view.Transform.Position, _board.BoardOverlayCamera, 0.2f,
            AffinityID.Fire, true));

        Call();
        Frames(60);
        var shown = Assert.Single(texts, text => !text.IsDetached);
        var (place, size) = (shown.Transform.Position, shown.Transform.LocalScale);
        Assert.Equal(["2", "", "NICE!"], shown.Object.GetAllBelow<Label>().Select(label => label.Text));

        strings["comboCount"] = "3";
        Call();
        Frames(5);
        Assert.NotEqual(place, shown.Transform.Position);
        Frames(30);
        Assert.Equal(place, shown.Transform.Position);
        Assert.Equal(size.X * 1.12f, shown.Transform.LocalScale.X, 1e-5f);

        Run(fx.AnimateOutComboText(_board.Object, _view.Transform.Position, new(0.75f), _board.BoardCamera, _board.BoardOverlayCamera, 0.2f));
        Assert.All(texts, text => Assert.True(text.IsDetached));
        Assert.Equal((size, 1f), (shown.Transform.LocalScale, shown.Object.NeedBelow<Label>(inactiveToo: true).Color.A));
    }

    [Fact]
    public void A_flight_reports_start_and_end_even_without_a_view()
    {
        var events = new List<string>();
        var match = new MatchGroup(_board.MatchBoard, AffinityID.Fire, BitField128.MaskIndex(0));
        BoardEventTile2Hero Flight(Vector3 target) => new(
            Gem(Middle), null, _view.BoardCoordToWorld(Middle), target, match, _board.FlyFX[0].Template.Object, _ => events.Add("leaves"),
            _ => events.Add("lands"));
        var fx = (BoardFxController)_board.FxController;
        foreach (var target in new[] { Vector3.Zero, _view.BoardCoordToWorld(new(0, 4)) })
        {
            events.Clear();
            var flying =
                fx.StartRoutine(fx.PerformTile2Hero(Flight(target), _board.BoardCamera, _board.BoardCamera, _board.BoardOverlayCamera, 0, 0.5f, false));
            Frames(24);
            Assert.Equal(["leaves"], events);
            Until(() => flying.Ended);
            Assert.Equal(["leaves", "lands"], events);
        }
    }
}
