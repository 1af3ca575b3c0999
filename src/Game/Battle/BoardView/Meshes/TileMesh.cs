using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A tile of the board as a mesh. <see cref="FadeMaterial"/> can dim and fade it.</summary>
public sealed class TileMesh : Mesh, IBaseIntensity
{
    private Color _baseIntensity = Color.White;

    public BoardCoord TileCoord { get; set; } = BoardCoord.NullBoardCoord;
    public Vector3 TilePosition { get; set; }

    /// <summary>Matches in which the tile could take part, and the swap that makes them.</summary>
    public IReadOnlyList<IMatchInfo>? PotentialMatches { get; set; }
    public SwapDir PotentialDir { get; set; }

    public TileMeshData? MeshData { get; private set; }

    /// <summary>Sets the data. Only the first call has an effect.</summary>
    public void ConfigureWithMeshData(TileMeshData data)
    {
        if (MeshData is not null) return;
        MeshData = data;
        data.SetColors(_baseIntensity = Color.White);
        Uv = data.Uv0;
        Colors = data.Colors;
        Triangles = data.Triangles;
        Vertices = data.Vertices;
    }

    public TileMeshData? CloneMeshData(Vector2 offset) => MeshData is { } data ? new(data, offset) : null;

    /// <summary>Shows a part of the picture.</summary>
    public void CommitUV(TextureGridAtlas.UVRect part) => MeshData?.SetUV(part.BottomLeft, part.TopRight);

    public void SetBaseIntensity(float intensity) => SetBaseIntensityAndAlpha(intensity, _baseIntensity.A);
    public void SetBaseIntensityAlpha(float alpha) => SetBaseColor(_baseIntensity.WithAlpha(alpha));
    public void SetBaseIntensityAndAlpha(float intensity, float alpha) => SetBaseColor(Util.Lerp(Color.Black, Color.White, intensity).WithAlpha(alpha));

    /// <summary>Creates a tile whose lower left corner is at that position of the parent. Its origin is its centre.</summary>
    public static SceneObject CreateTile(Vector3 position, BoardCoord coord, TileMesh template, SceneObject parent, string? meshName)
    {
        var container = new SceneObject("", parent);
        SetPositionCoord(container, position, coord, meshName);
        var copy = template.Object.Copy(container);
        copy.Active = true;
        var half = new Vector2(template.MeshData!.TileSize / 2);
        var tile = copy.Need<TileMesh>();
        tile.TileCoord = coord;
        tile.ConfigureWithMeshData(template.CloneMeshData(-half)!);
        copy.Transform.LocalPosition = new(half, 0);
        return container;
    }

    /// <summary>Returns the object that <see cref="CreateTile"/> has created for this tile.</summary>
    public SceneObject? GetContainer() => Object.Parent;

    public static TileMesh? GetTileMesh(SceneObject container) => container.GetBelow<TileMesh>(inactiveToo: true);

    /// <summary>Moves the container of a tile to another tile of the board.</summary>
    public static void SetPositionCoord(SceneObject container, Vector3 position, BoardCoord coord, string? namePrefix)
    {
        container.Name = MakeName(coord, namePrefix);
        (container.Transform.LocalPosition, container.Transform.LocalScale) = (position, Vector3.One);
    }

    public static string MakeName(BoardCoord coord, string? namePrefix)
    {
        var name = namePrefix ?? "Free Tile";
        return coord == BoardCoord.NullBoardCoord ? name : $"{name}_{coord.X}_{coord.Y}";
    }

    private void SetBaseColor(Color color)
    {
        if (_baseIntensity == color) return;
        _baseIntensity = color;
        MeshData?.SetColors(color);
    }
}
