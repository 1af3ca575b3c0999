/*
 * Creates, replaces and removes the views of gems so that _gems matches the board. RefreshGem is
 * the usual entry: it discards the view of a destroyed gem, and otherwise creates a missing view,
 * replaces one that shows an old type, and moves it to the gem's tile. PlaceGem does the building,
 * with objects from one pool per template, and carries running effects over from the old view.
 * Init must have built the tiles and GemPacks must be filled before gems are placed.
 */
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed partial class GemBoardRenderer
{
    /// <summary>
    /// Working list of KillAllVFX, empty between calls.
    /// </summary>
    private readonly List<BoardGem> _scratch = [];

    /// <summary>
    /// A dead view counts as none, although its entry can stay in _gems until UpdateAnimations
    /// removes it.
    /// </summary>
    public GemRenderer? GetGemRenderer(BoardGem? gem) => gem is not null && _gems.TryGetValue(gem, out var view) && view.IsAlive() ? view : null;

    /// <summary>Creates a new view for the gem. The current one returns to its pool, and its effects move to the new one.</summary>
    /// <param name="toDestroy">Another view whose effects move to the new one.</param>
    public GemRenderer PlaceGem(BoardGem gem, GemRenderer? toDestroy = null)
    {
        List<Transform>? effects = null;
        List<SceneObject>? containers = null;
        // Effects leave the old views before these are destroyed, or they would go back to the
        // pool with them. ReplaceView passes the gem's current view, so this and the next step may
        // meet the same one.
        if (toDestroy.IsAlive()) TakeEffects(toDestroy, ref effects, ref containers);
        var changes = false;
        if (_gems.Remove(gem, out var present) && present.IsAlive())
        {
            // Only a gem that had a live view of another type pops at the end; a gem that is new
            // to the board does not.
            changes = (present.Affinity, present.Rank) != (gem.BaseAffinity, gem.GemType.Rank);
            TakeEffects(present, ref effects, ref containers);
            present.Destroy();
        }

        var spawned = SpawnAtRest(gem.GemType);
        var view = spawned.Need<GemRenderer>();
        view.RenderCamera = RenderCamera;
        view.Gem = gem;
        // Affinity and rank record what the view shows. RefreshView compares them with the gem to
        // notice a change of type.
        view.Affinity = gem.BaseAffinity;
        view.Rank = gem.GemType.Rank;
        _gems[gem] = view;
        if (GetTile(gem.Coord) is { } tile) spawned.SetParent(tile);
        spawned.Transform.LocalScale = Vector3.One;
        // Gem packs have no layers for the board's cameras.
        BoardLayers.SetLayer(spawned, Object.Layer);

        // Containers come first, so that effects inside them are already below the new view when
        // they are attached.
        if (containers is not null)
            foreach (var container in containers) container.SetParent(spawned, keepPlace: true);
        if (effects is not null)
            foreach (var effect in effects) view.AttachVFX(effect);
        view.BoardRenderer = this;
        view.PrepareView();
        // A gem placed on a dimmed board must be as dark as its neighbours.
        view.SetColor(DimColor(CurrentIntensity));
        // This comes last because GemPicture resets its size to 1 whenever it is enabled.
        if (changes) view.Picture.Live()?.Pop();
        return view;
    }

    /// <summary>Takes a gem from its pool, without the motion of its last use.</summary>
    private SceneObject SpawnAtRest(GemType type)
    {
        var spawned = GetPoolForTemplate(type).SpawnObject();
        if (GemAnimationController is { } graph)
        {
            var animator = spawned.GetOrAdd<Animator>();
            animator.Graph ??= graph;
            animator.Enabled = true;
            animator.Play("None");
        }
        if (spawned.Get<TravelPath>() is { } path)
        {
            path.SetPath([]);
            path.Enabled = false;
        }
        return spawned;
    }

    /// <summary>
    /// The view is not entered in _gems, so refreshes, UpdateAnimations and ClearAllGems do not
    /// reach it, and the caller has to remove it. It takes the parent's layer and full colour,
    /// whatever the board's dimming.
    /// </summary>
    public GemRenderer PlaceGemForVFX(GemType type, SceneObject parent)
    {
        var spawned = GetPoolForTemplate(type).InstantiateObject(track: false);
        var view = spawned.Need<GemRenderer>();
        (view.RenderCamera, view.Affinity, view.Rank) = (RenderCamera, type.Affinity, type.Rank);
        spawned.SetParent(parent);
        spawned.Transform.LocalScale = Vector3.One;
        BoardLayers.SetLayer(spawned, parent.Layer);
        view.BoardRenderer = this;
        view.PrepareView();
        view.SetColor(Color.White);
        return view;
    }

    GemRenderer? IGemBoardRenderer.PlaceGemForVFX(GemType type, SceneObject parent) => PlaceGemForVFX(type, parent);

    /// <summary>
    /// Builds a new view for each gem, even where one exists. The board must be bound.
    /// </summary>
    public void PlaceAllGems()
    {
        for (var row = 0; row < NumRow; row++)
            for (var column = 0; column < NumCol; column++)
                if (Board!.GetBoardGem(column, row) is { } gem) PlaceGem(gem);
    }

    public void RefreshGem(BoardCoord coord, bool force) => RefreshGem(Board?.GetBoardGem(coord), force);

    /// <summary>
    /// With force, a view is replaced even if its type is unchanged, and an orphan is not spared.
    /// </summary>
    public void RefreshGem(BoardGem? gem, bool force)
    {
        if (gem is null) return;
        if (gem.Destroyed) DiscardView(gem, force);
        else RefreshView(gem, force);
    }

    public void RefreshGems(IReadOnlyList<BoardGem?> gems, bool force)
    {
        for (var i = 0; i < gems.Count; i++)
        {
            if (gems[i] is not { } gem) continue;
            RefreshGem(gem, force);
            if (gem.Destroyed) _gems.Remove(gem);
        }
    }

    public void RefreshGemsInMatches(IReadOnlyList<IMatchInfo> matches, bool force)
    {
        foreach (var match in matches)
        {
            RefreshGems(match.InfoGetGems(), force);
            RefreshGems(match.InfoGetSpecialGems(), force);
        }
    }

    public void RefreshAllGems(bool force)
    {
        if (Board is null) return;
        for (var row = 0; row < NumRow; row++)
            for (var column = 0; column < NumCol; column++) RefreshGem(Board.GetBoardGem(column, row), force);
        // Gems that have left their cell, such as floating ones, are not found through the board.
        // The copy is needed because refreshing changes _gems.
        foreach (var gem in _gems.Keys.Where(gem => !gem.Equals(Board.GetBoardGem(gem.Coord))).ToArray()) RefreshGem(gem, force);
        foreach (var (gem, view) in _gems.Where(entry => entry.Key.Destroyed).ToArray())
        {
            if (view.IsAlive()) view.Destroy();
            _gems.Remove(gem);
        }
    }

    public void ClearAllGems(bool ignoreFloaters)
    {
        foreach (var (gem, view) in _gems.ToArray())
        {
            // The entry stays as well, so LandGems can still find the view.
            if (ignoreFloaters && view.IsAlive() && view.IsFloating) continue;
            if (view.IsAlive()) view.Destroy();
            _gems.Remove(gem);
        }
    }

    private void RefreshView(BoardGem gem, bool force)
    {
        if (GetGemRenderer(gem) is not { } view) view = PlaceGem(gem);
        else
        {
            // An orphan is left to finish its effects; UpdateOrphans decides what becomes of it.
            if (view.GemAnimation == GemAnimation.Orphaned && !force) return;
            if (view.Gem is null)
            {
                World.Log.Error($"WTH gr gem was null:{gem}");
                view.Gem = gem;
            }
            if (force || gem.BaseAffinity != view.Affinity || gem.GemType.Rank != view.Rank) view = ReplaceView(gem, view);
        }
        // The view changes its parent but not its place on screen, so an animation can carry it to
        // the new tile.
        if (GetTile(gem.Coord) is { } tile) view.Object.SetParent(tile, keepPlace: true);
    }

    private GemRenderer ReplaceView(BoardGem gem, GemRenderer view)
    {
        // The status effect belongs to the gem. It is detached first so that PlaceGem does not
        // move it with the view's other effects, and attached again afterwards.
        var status = gem.Status?.Vfx.Live();
        if (status is not null) view.DetachVFX(status.Transform);
        var replacement = PlaceGem(gem, view);
        if (status is not null) replacement.AttachVFX(status.Transform);
        return replacement;
    }

    private void DiscardView(BoardGem gem, bool force)
    {
        if (!_gems.Remove(gem, out var view)) return;
        // An orphan outlives its gem: with Gem set to null, EndOrphan finds no owner and destroys
        // the view once its effects have ended.
        if (!view.IsAlive()) World.Log.Error("Null GemRenderer!");
        else if (view.GemAnimation == GemAnimation.Orphaned && !force) view.Gem = null;
        else
        {
            // A pooled view may soon serve another gem, which a leftover entry in _orphans would
            // then affect.
            if (view.GemAnimation == GemAnimation.Orphaned) _orphans.Remove(view);
            view.Destroy();
        }
    }

    /// <summary>Detaches the effects of a view, and moves its children that contain effects to this object.</summary>
    private void TakeEffects(GemRenderer view, ref List<Transform>? effects, ref List<SceneObject>? containers)
    {
        if (view.VFXCount == 0) return;
        var taken = view.MoveVFX();
        foreach (var effect in taken)
        {
            if (!effect.IsAlive()) continue;
            // Climbs to the direct child of the view that holds the effect. For view > holder >
            // effect the holder moves to the board; a second effect in it no longer finds the view
            // above, so the holder is listed once.
            for (var at = effect.Object.Parent; at is not null; at = at.Parent)
            {
                if (at.Parent != view.Object) continue;
                at.SetParent(Object, keepPlace: true);
                (containers ??= []).Add(at);
                break;
            }
        }
        (effects ??= []).AddRange(taken);
    }

    /// <summary>
    /// Pools are keyed by template object, so types that share a template share a pool. A type
    /// without a pack throws.
    /// </summary>
    private ObjectPool GetPoolForTemplate(GemType type)
    {
        if (!GemPacks.TryGetValue(type.GemTypeId, out var pack)) throw new KeyNotFoundException($"the board has no gem pack for {type.GemTypeId}");
        var template = pack.GetGem(type);
        return _objPools.TryGetValue(template, out var pool) ? pool : _objPools[template] = SetupPool(template, pack);
    }

    private ObjectPool SetupPool(SceneObject template, GemPack2 pack)
    {
        // The components go onto the template before it is copied, so each pooled gem has the
        // GemRenderer that PlaceGem requires.
        if (template.Get<TravelPath>() is null) template.Add(new TravelPath { Enabled = false });
        template.GetOrAdd<GemRenderer>();
        return new(template, 0, new SceneObject($"ObjectPool: GemPack{pack.Name}/{template.Name}", _poolRoots));
    }
}
