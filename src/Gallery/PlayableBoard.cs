using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A board to play with, without missions and skills around it: gems follow the finger, match, burst, fall, and match again.</summary>
public sealed class PlayableBoard : Component, IPointerDown, IDrag, IPointerUp, IUpdate
{
    private const float Cell = 44;

    /// <summary>The finger's way, in tiles, from which on the neighbour makes room.</summary>
    private const float SwapFrom = 0.4f;

    private const double HintAfter = 4;

    private readonly Dictionary<int, SceneObject> _gems = [];
    private Data _data = null!;
    private GemPack2 _pack = null!;
    private MatchBoard _board = null!;
    private BoardSwapController _moves = null!;
    private BoardGem? _held;
    private SwapDir _heldDir;
    private Vector2 _pressedAt;
    private double _idleSince;
    private bool _busy = true;

    [Set] public required SceneObject Cells { get; init; }

    /// <summary>The bright lanes behind matches.</summary>
    [Set] public required SceneObject Lanes { get; init; }

    [Set] public required SceneObject Gems { get; init; }
    [Set] public required SceneObject Effects { get; init; }
    [Set] public required ParticleSystem Shards { get; init; }
    [Set] public required SoundSource Sounds { get; init; }
    [Set] public required ComboText Combo { get; init; }

    /// <summary>Those for whom matches are made.</summary>
    [Set] public required Skirmish Skirmish { get; init; }

    private int Columns => _board.NumCols;
    private int Rows => _board.NumRows;

    protected override void OnFirstFrame()
    {
        _data = ShippedContent.Load();
        LocalizationManager.Instance.Data = _data.LocalizationData;
        _pack = Object.Make("gallery/gems").Need<GemPack2>();
        _board = new(BoardConfig.LoadForMission(_data, _data.Missions.Values.First(), new(() => World.Clock.Time), World.Random));
        _moves = new(_board);
        _moves.FillPlayableBoard();
        for (var i = 0; i < Columns * Rows; i++) Cells.Make("gallery/cell").Get<Image>()!.Picture = Asset<Picture>($"pictures/gems/cell_{(i % 2 == 0 ? "light" : "dark")}");
        StartRoutine(Begin());
    }

    private IEnumerator Begin()
    {
        yield return Fall([], _board.GetInitialDrops());
        yield return Skirmish.Begin(_data);
        Rest();
    }

    private void Rest()
    {
        _busy = false;
        _idleSince = World.Clock.Time;
    }

    // --- The finger

    public void OnPointerDown(PointerEvent pointer)
    {
        if (_busy || PlaceOf(pointer) is not { } at || _board.GetBoardGem((int)(at.X / Cell), (int)(at.Y / Cell)) is not { } gem || !_moves.PickUp(gem)) return;
        (_held, _heldDir, _pressedAt) = (gem, SwapDir.None, at);
        var view = ViewOf(gem);
        view.SiblingIndex = Gems.Children.Count - 1;
        view.Transform.ScaleTo(1.18f, 0.08f, Ease.BackOut);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (_held is not { } gem || PlaceOf(pointer) is not { } at) return;
        var way = Vector2.Clamp((at - _pressedAt) / Cell, -Vector2.One, Vector2.One);
        way *= MathF.Abs(way.X) > MathF.Abs(way.Y) ? Vector2.UnitX : Vector2.UnitY;

        var dir = _moves.MoveToSwipeDir(gem, new(way, 0), SwapFrom, 1);
        if (dir != _heldDir)
        {
            Neighbour()?.MoveTo(Place(gem.Coord + _heldDir.Offset()), 0.1f, Ease.Out);
            _heldDir = dir;
            _moves.MoveTo(gem.Coord + dir.Offset());
            Neighbour()?.MoveTo(Place(gem.Coord), 0.1f, Ease.Out);
            ClearLanes();
            if (dir != SwapDir.None) ShowLanes(_moves.MatchesForPotentialMove(dir), 0.45f);
        }
        ViewOf(gem).Rect.AnchoredPosition = Place(gem.Coord) + way * Cell;

        LayoutRect? Neighbour() => _heldDir == SwapDir.None ? null : ViewOf(_board.GetBoardGem(gem.Coord + _heldDir.Offset())!).Rect;
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (_held is not { } gem) return;
        var tried = _heldDir != SwapDir.None;
        var other = tried ? _board.GetBoardGem(gem.Coord + _heldDir.Offset()) : null;
        _held = null;
        ViewOf(gem).Transform.ScaleTo(1, 0.12f, Ease.BackOut);
        ClearLanes();

        var moved = _moves.UnPickup(forceSwap: false, detect: true);
        foreach (var one in new[] { gem, other }.OfType<BoardGem>()) ViewOf(one).Rect.MoveTo(Place(one.Coord), 0.12f, Ease.Out);
        if (moved) StartRoutine(Resolve(_moves.LastTeamUp));
        else if (tried) Play("MatchTileIllegal");
        _moves.FinishUnPickup();
        _moves.ClearPotentialMatches();
        _idleSince = World.Clock.Time;
    }

    /// <summary>From the lower left corner of the board.</summary>
    private Vector2? PlaceOf(PointerEvent pointer) =>
        World.Pointer.ToLocal(Gems.Transform, pointer.Position) is { } at ? at - new Vector2(Gems.Rect.Box.X, Gems.Rect.Box.Y) : null;

    // --- A turn

    private IEnumerator Resolve(IReadOnlySet<BoardCoord>? teamUp)
    {
        _busy = true;
        Play("SwapTile");
        yield return Wait.Seconds(0.12f);
        var cascade = new BoardCascade(_board);
        for (var matches = cascade.Begin(teamUp); matches.Count > 0; matches = cascade.Next())
        {
            foreach (var match in matches)
            {
                Celebrate(match);
                yield return Wait.Seconds(0.09f);
            }
            yield return Wait.Seconds(0.16f);
            Burst(matches);
            foreach (var gem in cascade.Clear(matches)) Upgrade(gem);
            yield return Wait.Seconds(0.08f);
            ClearLanes();
            var (falls, fresh) = cascade.Refill();
            yield return Fall(falls, fresh);
        }
        Combo.Leave();
        yield return Skirmish.EndTurn();
        if (_moves.DetectLockedBoard(1)) yield return Shuffle();
        Rest();
    }

    /// <summary>Each match of a turn sounds one tone higher than the one before.</summary>
    private void Celebrate(IMatchInfo match)
    {
        var number = match.InfoGetSequenceCount();
        Play($"match_{Math.Min(number, 8)}");
        ShowLanes([match], 1);
        foreach (var gem in match.InfoGetGems().Concat(match.InfoGetSpecialGems())) ViewOf(gem).Transform.ScaleTo(1.2f, 0.14f, Ease.BackOut);
        Combo.Call(_data.Board, number);
    }

    private void Burst(List<IMatchInfo> matches)
    {
        foreach (var match in matches)
        {
            var earned = match.InfoGetUpgradeGem();
            Skirmish.Strike(match, Gems.Transform.ToWorld(new(MiddleOf(match) + new Vector2(Gems.Rect.Box.X, Gems.Rect.Box.Y), 0)));
            foreach (var gem in match.InfoGetGems().Concat(match.InfoGetSpecialGems()).Distinct())
            {
                if (gem == earned || !_gems.Remove(gem.InstanceId, out var view)) continue;
                // A better gem takes the others in.
                if (earned is not null) view.Rect.MoveTo(Place(earned.Coord), 0.14f, Ease.In);
                view.Transform.ScaleTo(0, 0.14f, Ease.In, then: view.Destroy);
                if (earned is null) Flash($"pictures/gems/burst_{Word(gem.BaseAffinity)}", gem.Coord);
                Scatter(gem);
            }
        }
    }

    private void Upgrade(BoardGem gem)
    {
        var view = ViewOf(gem);
        view.Need<Image>().Picture = _pack.GetGem(gem).Need<Image>().Picture;
        view.Transform.LocalScale = new(1.5f);
        view.Transform.ScaleTo(1, 0.35f, Ease.BackOut);
        Flash("pictures/gems/flare", gem.Coord);
        Play("SpecialDropTile");
    }

    private IEnumerator Fall(List<LineSegment<BoardCoord>> falls, List<LineSegment<BoardCoord>> fresh)
    {
        var waiting = new int[Columns];
        var longest = 0f;
        foreach (var fall in falls) Drop(_board.GetBoardGem(fall.End)!, fall.Begin.Y - fall.End.Y);
        foreach (var fall in fresh.OrderBy(fall => fall.End.Y))
        {
            // New gems wait right above the board: from further up they would be late.
            var gem = _board.GetBoardGem(fall.End)!;
            var from = Rows + waiting[fall.End.X]++;
            ViewOf(gem).Rect.AnchoredPosition = Place(new(fall.End.X, from));
            Drop(gem, from - fall.End.Y);
        }
        yield return Wait.Seconds(longest);
        if (longest > 0) Play("DropTile");
        yield return Wait.Seconds(0.06f);

        void Drop(BoardGem gem, int tiles)
        {
            var rect = ViewOf(gem).Rect;
            var seconds = 0.13f * MathF.Sqrt(tiles);
            longest = Math.Max(longest, seconds);
            rect.MoveTo(Place(gem.Coord), seconds, new Ease(part => part * part), then: () =>
            {
                rect.LocalScale = new(1.14f, 0.84f, 1);
                rect.ScaleTo(1, 0.22f, Ease.BackOut);
            });
        }
    }

    /// <summary>No move is left: everything goes, but power gems come back.</summary>
    private IEnumerator Shuffle()
    {
        Play("SpecialDropTile");
        foreach (var view in _gems.Values) view.Transform.ScaleTo(0, 0.25f, Ease.BackIn, then: view.Destroy);
        _gems.Clear();
        _moves.FillPlayableBoard(_board.GetPowerGems());
        yield return Wait.Seconds(0.3f);
        yield return Fall([], _board.GetInitialDrops());
    }

    // --- Hints

    public void Update()
    {
        if (_busy || _held is not null || World.Clock.Time - _idleSince < HintAfter) return;
        _idleSince = World.Clock.Time;
        if (_moves.DetectLockedBoard(1)) return;
        foreach (var gem in _moves.PossibleMatch)
        {
            var view = ViewOf(gem).Transform;
            view.ScaleTo(1.16f, 0.25f, Ease.Out, then: () => view.ScaleTo(1, 0.3f, Ease.InOut));
        }
    }

    // --- Pictures

    private SceneObject ViewOf(BoardGem gem)
    {
        if (_gems.TryGetValue(gem.InstanceId, out var view)) return view;
        view = _pack.GetGem(gem).Copy(Gems);
        view.Rect.AnchoredPosition = Place(gem.Coord);
        return _gems[gem.InstanceId] = view;
    }

    private static string Word(AffinityID affinity) => affinity.ToString().ToLowerInvariant();

    private static Vector2 MiddleOf(IMatchInfo match) => new((match.InfoGetBoardPos().X + 0.5f) * Cell, (match.InfoGetBoardPos().Y + 0.5f) * Cell);

    private static Vector2 Place(BoardCoord coord) => new((coord.X + 0.5f) * Cell, (coord.Y + 0.5f) * Cell);

    private void Flash(string picture, BoardCoord coord)
    {
        var burst = Effects.Make("gallery/burst");
        var image = burst.Get<Image>()!;
        image.Picture = Asset<Picture>(picture);
        burst.Rect.AnchoredPosition = Place(coord);
        burst.Transform.ScaleTo(1, 0.3f, Ease.Out);
        image.FadeTo(0, 0.22f, delay: 0.1f, then: burst.Destroy);
    }

    private void Scatter(BoardGem gem)
    {
        Shards.Rect.AnchoredPosition = Place(gem.Coord);
        Shards.StartColor = gem.BaseAffinity switch
        {
            AffinityID.Fire => Color.Parse("#ff7a3c"),
            AffinityID.Earth => Color.Parse("#8fdc4a"),
            AffinityID.Water => Color.Parse("#5ac8ff"),
            AffinityID.Light => Color.Parse("#ffd84a"),
            AffinityID.Dark => Color.Parse("#a06af0"),
            _ => Color.Parse("#ff8ac0"),
        };
        Shards.Emit(6);
    }

    /// <summary>A lane for every straight run of a match.</summary>
    private void ShowLanes(IEnumerable<IMatchInfo> matches, float opacity)
    {
        foreach (var match in matches.OfType<MatchGroup>())
        {
            foreach (var start in match.InfoGetCoordinates())
            {
                foreach (var step in new BoardCoord[] { new(1, 0), new(0, 1) })
                {
                    if (match.ContainsCoord(new(start.X - step.X, start.Y - step.Y))) continue;
                    var end = start;
                    while (match.ContainsCoord(end + step)) end += step;
                    if (end.X - start.X + end.Y - start.Y + 1 >= _board.BoardConfig.MinMatchLen) ShowLane(start, end, opacity);
                }
            }
        }
    }

    private void ShowLane(BoardCoord start, BoardCoord end, float opacity)
    {
        var lane = Lanes.Make("gallery/lane");
        lane.Rect.AnchoredPosition = (Place(start) + Place(end)) / 2;
        lane.Rect.SizeDelta = Place(end) - Place(start) + new Vector2(Cell - 2);
        lane.Get<Image>()!.FadeTo(opacity, 0.08f);
    }

    private void ClearLanes()
    {
        foreach (var lane in Lanes.Children.ToList()) lane.Get<Image>()!.FadeTo(0, 0.12f, then: lane.Destroy);
    }

    private void Play(string sound) => Sounds.PlayOneShot(Asset<SoundClip>($"sounds/battle/{sound}"));

    private T Asset<T>(string path) where T : class => World.Service<Assets>().Get<T>(path);
}
