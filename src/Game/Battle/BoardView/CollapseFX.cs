using Vantorial.Engine;

namespace QV;

/// <summary>The effects of a collapse, one for each gem type that a collapse can create.</summary>
public sealed class CollapseFX : Component
{
    private readonly List<SceneObject> _nodes = [], _refs = [];

    /// <summary>Effects that are copied for every gem except for the remaining one.</summary>
    [Set] public SceneObject[] PerGemFX { get; set; } = [];

    /// <summary>Parts of this effect that move to the remaining gem.</summary>
    [Set] public SceneObject[] BadgeGemFX { get; set; } = [];

    public void Configure(Camera? boardCamera, Camera? boardOverlayCamera, IGemBoardRenderer boardRenderer, MatchGroup match)
    {
        var upgrade = match.InfoGetUpgradeGem();
        foreach (var gem in match.InfoGetGems().Union(match.InfoGetSpecialGems()))
        {
            if (boardRenderer.GetGemRenderer(gem) is not { } view) continue;
            if (gem == upgrade)
                foreach (var badge in BadgeGemFX) Attach(badge, gem, view, _nodes);
            else
                foreach (var template in PerGemFX) Attach(template.Copy(Object), gem, view, _refs);
            if (gem.Route is { } route && view.Get<TravelPath>() is { } path)
            {
                path.SetPath([.. route.Select(boardRenderer.BoardCoordToWorld)]);
                path.Enabled = true;
            }
        }
        foreach (var bitmapper in Object.GetAllBelow<BoardBitmapper>(inactiveToo: true))
        {
            (bitmapper.Shape1, bitmapper.Shape2) = (match.Bitmap, match.Bitmap2);
            bitmapper.Update();
        }
        Transform.LocalScale = new(1);

        void Attach(SceneObject effect, BoardGem gem, GemRenderer view, List<SceneObject> kept)
        {
            effect.Active = false;
            effect.Transform.Position = boardRenderer.GetFxPos(boardCamera, boardOverlayCamera, gem.Coord, effect.Transform.LocalPosition.Z);
            effect.SetParent(view.Object, keepPlace: true);
            effect.SendDown("SetColor", gem.Affinity.GetBaseColor());
            view.AttachVFX(effect.Transform);
            kept.Add(effect);
        }
    }

    public void Play()
    {
        Object.Active = true;
        foreach (var part in _nodes.Concat(_refs))
            if (part.IsAlive()) part.Active = true;
    }

    public void CleanUp()
    {
        foreach (var part in _refs)
            if (part.IsAlive()) part.Destroy();
        Object.Destroy();
    }
}
