using Vantorial.Engine;

namespace QV;

/// <summary>The layers of objects that only the board's two cameras see.</summary>
public static class BoardLayers
{
    public const int MatchBoard = 12;

    /// <summary>The layer for effects above the board and the cards.</summary>
    public const int MatchBoardOverlay = 13;

    /// <summary>Moves an object and all its descendants to a layer.</summary>
    public static void SetLayer(SceneObject tree, int layer)
    {
        tree.Layer = layer;
        for (var i = 0; i < tree.Children.Count; i++) SetLayer(tree.Children[i], layer);
    }
}
