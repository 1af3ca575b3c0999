using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A board to play with, without a battle around it: gems follow the finger, match, burst, fall, and match again.</summary>
public sealed class PlayableBoard : Component, IPointerDown, IDrag, IPointerUp, IUpdate
{
    private const int Columns = 7, Rows = 5;
    private const float Cell = 44;

    /// <summary>The finger's way, in tiles, from which on the neighbour makes room.</summary>
    private const float SwapFrom = 0.4f;

    private const double HintAfter = 4;

    private readonly Dictionary<int, SceneObject> _gems = [];
    private MatchBoard _board = null!;
    private BoardSwapController _moves = null!;
    private BoardGem? _held;
    private SwapDir _heldDir;
    private Vector2 _pressedAt;
    private double _idleSince;
    private bool _busy = true;
    private int _score;

    [Set] public required SceneObject Cells { get; init; }

    /// <summary>The bright lanes behind matches.</summary>
    [Set] public required SceneObject Lanes { get; init; }

    [Set] public required SceneObject Gems { get; init; }
    [Set] public required SceneObject Effects { get; init; }
    [Set] public required SceneObject Points { get; init; }
    [Set] public required ParticleSystem Shards { get; init; }
    [Set] public required SoundSource Sounds { get; init; }
    [Set] public required Label Score { get; init; }
    [Set] public required SceneObject ComboPlate { get; init; }
    [Set] public required Label Combo { get; init; }

    /// <summary>Somebody who strikes with every match.</summary>
    [Set] public required Figure Hero { get; init; }

    protected override void OnFirstFrame()
    {
        _board = new(PlainGems.MakeConfig(Columns, Rows, World.Random.Next(), now: () => World.Clock.Time));
        _moves = new(_board);
        _moves.FillPlayableBoard();
        for (var i = 0; i < Columns * Rows; i++) Cells.Make("gallery/cell").Get<Image>()!.Picture = Asset<Picture>($"pictures/gems/cell_{(i % 2 == 0 ? "light" : "dark")}");
        StartRoutine(Begin());
    }

    private IEnumerator Begin()
    {
        yield return Fall([], _board.GetInitialDrops());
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
        ComboPlate.Transform.ScaleTo(0, 0.2f, Ease.BackIn, delay: 0.5f);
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

        var points = 10 * number * (int)(match.PrimaryMatchCount * match.InfoGetCriticalMultiplier() + match.SecondaryMatchCount);
        _score += points;
        Score.Text = _score.ToString("N0");
        var label = Points.Make("gallery/points");
        label.GetBelow<Label>()!.Text = $"+{points}";
        label.Rect.AnchoredPosition = new Vector2(match.InfoGetBoardPos().X + 0.5f, match.InfoGetBoardPos().Y + 0.5f) * Cell;
        label.Transform.ScaleTo(1, 0.2f, Ease.BackOut);
        label.Rect.MoveTo(label.Rect.AnchoredPosition + new Vector2(0, 26), 0.9f, Ease.Out, then: label.Destroy);

        if (number == 1) Hero.Act("Attack");
        if (number < 2) return;
        Combo.Text = $"{number} COMBO";
        ComboPlate.Transform.LocalScale = new(0.7f);
        ComboPlate.Transform.ScaleTo(1, 0.25f, Ease.BackOut);
    }

    private void Burst(List<IMatchInfo> matches)
    {
        foreach (var match in matches)
        {
            var earned = match.InfoGetUpgradeGem();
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
        view.Get<Image>()!.Picture = PictureOf(gem);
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
        view = Gems.Make("gallery/boardGem");
        view.Get<Image>()!.Picture = PictureOf(gem);
        view.Rect.AnchoredPosition = Place(gem.Coord);
        return _gems[gem.InstanceId] = view;
    }

    private Picture PictureOf(BoardGem gem) => Asset<Picture>($"pictures/gems/gem_{Word(gem.BaseAffinity)}_{gem.GemType.Rank + 1}");

    private static string Word(AffinityID affinity) => affinity.ToString().ToLowerInvariant();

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
