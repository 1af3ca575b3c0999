/*
 * Hands out tile objects from a queue and creates one when the queue is empty. A tile is a
 * container with the mesh in a child object, so layers, scales and positions are set on both
 * levels. Part of the reset happens when a tile is returned and the rest when it is taken out
 * again. Tiles in use are not tracked: callers must return them, and cleaning up reaches only the
 * queued ones.
 */
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Creates tiles as meshes, and pools unused ones.</summary>
public sealed class BoardTileMeshFactory
{
    private readonly Queue<SceneObject> _reuseQueue = new();
    private readonly TileMesh _meshTemplate;
    private readonly SceneObject _reuseableObjectsContainer;

    public BoardTileAtlas TileAtlas { get; }

    /// <summary>
    /// The template needs its mesh data before the first tile is created, because each tile clones
    /// that data.
    /// </summary>
    public BoardTileMeshFactory(TileMesh template, BoardTileAtlas tileAtlas, SceneObject parent, int initialCount)
    {
        (_meshTemplate, TileAtlas, _reuseableObjectsContainer) = (template, tileAtlas, new("ReuseableTiles", parent));
        for (var i = 0; i < initialCount; i++) EnqueueReuseableTileMesh(CreateTileMesh());
    }

    /// <summary>Creates an inactive tile.</summary>
    public SceneObject CreateTileMesh()
    {
        var tile = TileMesh.CreateTile(Vector3.Zero, BoardCoord.NullBoardCoord, _meshTemplate, _reuseableObjectsContainer, "ReuseableTileMesh");
        tile.Active = false;
        return tile;
    }

    /// <summary>Returns a tile to the pool, and removes everything that was attached to it.</summary>
    public void EnqueueReuseableTileMesh(SceneObject tile)
    {
        tile.SetParent(_reuseableObjectsContainer);
        tile.Active = false;
        tile.Layer = _meshTemplate.Object.Layer;
        if (TileMesh.GetTileMesh(tile) is { } mesh)
        {
            mesh.Object.Layer = tile.Layer;
            mesh.SetBaseIntensity(1);
            // Clears what hangs below the mesh, not below the container, whose child is the mesh
            // itself.
            mesh.Transform.DestroyChildren();
        }
        _reuseQueue.Enqueue(tile);
    }

    /// <summary>
    /// The tile stays under the pool's container until the caller gives it another parent.
    /// </summary>
    public SceneObject DequeueReuseableTileMesh()
    {
        var tile = _reuseQueue.TryDequeue(out var idle) ? idle : CreateTileMesh();
        tile.Active = true;
        (tile.Transform.LocalPosition, tile.Transform.LocalRotation, tile.Transform.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        if (TileMesh.GetTileMesh(tile) is { } mesh)
        {
            (mesh.PotentialMatches, mesh.PotentialDir, mesh.Material) = (null, SwapDir.None, _meshTemplate.Material);
            mesh.Transform.LocalScale = Vector3.One;
        }
        return tile;
    }

    /// <summary>Returns a tile whose centre, not its corner, is at the position.</summary>
    public SceneObject DequeueReuseableTileMesh(BoardGem gem, Vector3 position, Vector3 size, int layer)
    {
        var tile = DequeueReuseableTileMesh();
        (tile.Layer, tile.Transform.LocalPosition, tile.Transform.LocalScale) = (layer, position, size);
        // A new mesh sits half a tile up and right of its container, at (0.5, 0.5) for a tile size
        // of 1; zero puts its centre on the container's origin.
        if (SetTileMeshGem(tile, gem) is { } mesh) (mesh.Object.Layer, mesh.Transform.LocalPosition) = (layer, Vector3.Zero);
        return tile;
    }

    public TileMesh? SetTileMeshIntensity(SceneObject tile, float intensity)
    {
        var mesh = TileMesh.GetTileMesh(tile);
        mesh.Live()?.SetBaseIntensity(intensity);
        return mesh;
    }

    public TileMesh? SetTileMeshGem(SceneObject tile, BoardGem gem)
    {
        var mesh = TileMesh.GetTileMesh(tile);
        mesh.Live()?.CommitUV(GetUVForTile(gem));
        return mesh;
    }

    public TextureGridAtlas.UVRect GetUVForTile(BoardGem gem) => TileAtlas.GetUVForGem(gem);

    public void Cleanup()
    {
        // Empties the queue even of tiles that were already destroyed elsewhere, which are
        // skipped.
        while (_reuseQueue.TryDequeue(out var tile))
            if (tile.IsAlive()) tile.Destroy();
    }

    public void Shutdown()
    {
        Cleanup();
        _reuseableObjectsContainer.Destroy();
    }
}
