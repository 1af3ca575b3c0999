using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows a <see cref="MatchBoard"/> as a grid of tiles with a view for each gem. The grid is one unit wide in this object's
/// space, and a tile is one unit wide in its own. The board changes first; the views are updated afterwards.
/// </summary>
public sealed partial class GemBoardRenderer : Component, IGemBoardRenderer, IUpdate
{
    /// <summary>Effects are made for a board of seven columns on an object of this scale.</summary>
    private const float UsualTile = 0.14285715f, UsualScale = 317.1786f;

    private readonly Dictionary<BoardGem, GemRenderer> _gems = [];
    private readonly List<BoardGem> _deadGems = [];
    private readonly Dictionary<SceneObject, ObjectPool> _objPools = new(ReferenceEqualityComparer.Instance);
    private SceneObject[,] _tiles = new SceneObject[0, 0];
    private SceneObject? _poolRoots;
    private int _fittedTo = -1;

    [Set] public required Camera RenderCamera { get; init; }

    /// <summary>The two alternating templates of tiles.</summary>
    [Set] public required TileRenderer TileA { get; init; }
    [Set] public required TileRenderer TileB { get; init; }

    /// <summary>The material of all tiles. If null, tiles keep that of their templates.</summary>
    [Set] public Material? TileSpriteMaterial { get; set; }

    /// <summary>The darkness of the board when it is dimmed, and when it is not: 0 is full colour, 1 is black.</summary>
    [Set] public float MaxDim { get; set; } = 0.65f;
    [Set] public float MinDim { get; set; }

    /// <summary>The board's area on the page. The grid has the same width and top edge.</summary>
    [Set] public required LayoutRect BoardDimmer { get; init; }

    /// <summary>The animations of all gem views, or null.</summary>
    [Set] public AnimatorGraph? GemAnimationController { get; set; }

    /// <summary>The maximum speed of falling gems in tiles/s, and their acceleration in tiles/s².</summary>
    [Set] public float GemTerminalSpeed { get; set; } = 300;
    [Set] public float GemAcceleration { get; set; } = 100;

    /// <summary>The fraction of its speed that a gem keeps in a bounce.</summary>
    [Set] public float GemBounceFactor { get; set; } = 0.25f;

    /// <summary>The fraction of a swapping gem's distance that remains after 1/60 s.</summary>
    [Set] public float GemSnapFactor { get; set; } = 0.75f;

    /// <summary>The maximum distance by which the neighbour moves towards the held gem.</summary>
    [Set] public float GemSwapFactor { get; set; } = 0.8f;

    [Set] public float SweepLiftTime { get; set; } = 0.1f;

    public IReadOnlyDictionary<string, GemPack2> GemPacks { get; set; } = new Dictionary<string, GemPack2>();
    public bool EnableAnimation { get; set; }

    public MatchBoard? Board { get; private set; }
    public int NumCol { get; private set; }
    public int NumRow { get; private set; }

    /// <summary>The world position one tile below the lower left one. Gems that drop out of the board stop below it.</summary>
    public Vector3 GemFloor { get; private set; }

    /// <summary>The height of a tile in the world.</summary>
    public float DragRadius { get; private set; }

    /// <summary>The scale of the effects' depth relative to a board of normal size.</summary>
    public float FxScale { get; private set; } = 1;

    public Transform CoordsToLocal => _tiles[0, 0].Transform;
    public Transform LocalMin => _tiles[0, 0].Transform;
    public Transform LocalMax => _tiles[NumCol - 1, NumRow - 1].Transform;

    public void ClampBoardDimensions(BoardConfig config)
    {
        if (BoardDimmer.Get<AspectFitter>() is not { AspectRatio: > 0 and var ratio } || config.Columns / ratio >= config.Rows) return;
        var rows = (int)MathF.Floor(config.Columns / ratio);
        World.Log.Warning($"BoardConfig height of {config.Rows} rows was too tall. Clamping to {rows}");
        config.Rows = rows;
    }

    public void BindBoard(MatchBoard board) => (Board, NumCol, NumRow) = (board, board.NumCols, board.NumRows);

    public void Init()
    {
        World.Layout.Rebuild(BoardDimmer);
        FitToDimmer();
        var tile = 1f / NumCol;
        FxScale = tile / UsualTile * (Transform.LocalScale.X / UsualScale);
        var top = Transform.ToLocal(TopOfDimmer()).Y - tile * NumRow / 2;

        _tiles = new SceneObject[NumCol, NumRow];
        for (var row = 0; row < NumRow; row++)
        {
            for (var column = 0; column < NumCol; column++)
            {
                var tileObject = ((row + column) % 2 == 0 ? TileA : TileB).Object.Copy(Object);
                tileObject.Active = true;
                tileObject.Transform.LocalPosition = new(tile * (0.5f - NumCol / 2f + column), top + tile * (0.5f - NumRow / 2f + row), 0);
                tileObject.Transform.LocalRotation = Quaternion.Identity;
                tileObject.Transform.LocalScale = new(tile, tile, 1);
                if (TileSpriteMaterial is { } material && tileObject.GetBelow<Drawable>(inactiveToo: true) is { } picture) picture.Material = material;
                _tiles[column, row] = tileObject;
            }
        }
        // The board may have been dimmed before it had tiles.
        ColorTiles();
        PlaceFloor();
        _poolRoots = new SceneObject("Object Pools", Object);
    }

    public SceneObject? GetTile(BoardCoord coord) =>
        coord.X >= 0 && coord.Y >= 0 && coord.X < _tiles.GetLength(0) && coord.Y < _tiles.GetLength(1) ? _tiles[coord.X, coord.Y] : null;

    public Vector3 BoardCoordToWorld(BoardCoord coord) => CoordsToLocal.ToWorld(new(coord.X, coord.Y, 0));
    public Vector3 GetWorldLocationAt(BoardCoord coord) => CoordsToLocal.ToWorld(new(coord.X - 0.5f, coord.Y - 0.5f, 0));
    public Vector3 BoardCenterToWorld() => BoardCoordToWorld(new(NumCol / 2, NumRow / 2));

    public BoardGem? GetGemAtWorldLocation(Vector3 world)
    {
        if (Board is null) return null;
        var at = CoordsToLocal.ToLocal(world);
        var coord = new BoardCoord((int)MathF.Floor(at.X + 0.5f), (int)MathF.Floor(at.Y + 0.5f));
        return GetTile(coord) is null ? null : Board.GetBoardGem(coord);
    }

    public Vector3 GetFxPos(Camera? boardCamera, Camera? overlayCamera, BoardCoord coord, float z)
    {
        var tile = BoardCoordToWorld(coord);
        if (z == 0 || boardCamera.Live() is not { } board || overlayCamera.Live() is not { } overlay) return tile;
        return overlay.ScreenToWorld(board.WorldToScreen(tile) with { Z = DistanceToScale(overlay, z, FxScale) });
    }

    public float DistanceToScale(Camera camera, float start, float scale) => scale == 1 ? start : start / scale;

    public void Update()
    {
        if (Board is null || !_poolRoots.IsAlive()) return;
        // The aspect ratio of the window may have changed.
        if (BoardDimmer.Version != _fittedTo)
        {
            FitToDimmer();
            PlaceFloor();
        }
        UpdateAnimations();
        UpdateOrphans();
    }

    protected override void OnDestroyed()
    {
        foreach (var pool in _objPools.Values) pool.Destroy();
        _objPools.Clear();
    }

    /// <summary>The part of a column in which falling gems are seen, in tiles from the middle of a cell in that row.</summary>
    internal bool TryGetOpening(int row, out float bottom, out float top)
    {
        (bottom, top) = (-row - 0.5f, NumRow - row - 0.5f);
        return row >= 0;
    }

    private void FitToDimmer()
    {
        _fittedTo = BoardDimmer.Version;
        Span<Vector3> corners = stackalloc Vector3[4];
        BoardDimmer.GetWorldCorners(corners);
        var width = Vector3.Distance(corners[0], corners[3]);
        if (width <= 0) return;
        Transform.Position = (corners[0] + corners[2]) / 2;
        Transform.LocalScale = new(width);
    }

    private Vector3 TopOfDimmer()
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        BoardDimmer.GetWorldCorners(corners);
        return corners[1];
    }

    private void PlaceFloor()
    {
        GemFloor = CoordsToLocal.ToWorld(new(0, -1, 0));
        DragRadius = Vector3.Distance(CoordsToLocal.Position, GemFloor);
    }
}
