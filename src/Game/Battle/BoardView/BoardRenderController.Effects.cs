using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The effects on matched gems: from the moment at which a match is made until its gems leave for the heroes.</summary>
public sealed partial class BoardRenderController
{
    // The tags by which effects are found on a gem.
    private const string LockTag = "LockFX", WillUpgradeTag = "WillUpgradeFX", TeamTag = "TeamUp", TeamLockTag = "TeamLockFX";

    private readonly Dictionary<BoardGem, SceneObject?> _potentialMatchFXInstances = [];
    private readonly List<SceneObject> _floatingFX = [];

    [Set] public AffinityFXTemplate[] SwipeFX { get; set; } = [];
    [Set] public AffinityFXTemplate[] HintFX { get; set; } = [];
    [Set] public AffinityFXTemplate[] HintArrowFX { get; set; } = [];
    [Set] public AffinityFXTemplate[] CollapseSuckFX { get; set; } = [];
    [Set] public AffinityFXTemplate[] LockFX { get; set; } = [];
    [Set] public AffinityFXTemplate[] FlyFX { get; set; } = [];
    [Set] public AffinityFXTemplate[] StoreFX { get; set; } = [];
    [Set] public AffinityFXTemplate[] WillUpgradeFX { get; set; } = [];
    [Set] public AffinityFXTemplate[] UpgradeFX { get; set; } = [];
    [Set] public AffinityFXTemplate[] TransformFX { get; set; } = [];
    [Set] public AffinityFXTemplate[] DestroyFX { get; set; } = [];
    [Set] public AffinityFXTemplate[] SweepFX { get; set; } = [];

    /// <summary>The effect on every gem of a team-up.</summary>
    [Set] public BoardFXView? TeamUpFX { get; set; }

    /// <summary>The effect on the two swapped gems of a team-up.</summary>
    [Set] public BoardFXView? TeamUpLockFX { get; set; }

    /// <summary>Seconds from the match to the start of the gems' flight.</summary>
    [Set] public float Tile2HeroDuration { get; set; } = 1;

    // --- Finding and placing effects

    /// <summary>Returns the template for the affinity, or the last one for any affinity.</summary>
    public static BoardFXView? GetFXTemplate(AffinityFXTemplate[] templates, AffinityID key)
    {
        BoardFXView? fallback = null;
        foreach (var entry in templates)
        {
            if (entry.Affinity == key) return entry.Template;
            if (entry.Affinity == AffinityID.Any) fallback = entry.Template;
        }
        return fallback;
    }

    /// <summary>Returns an effect from the template's pool, or null if there is no template.</summary>
    public SceneObject? GetFXInst(AffinityFXTemplate[] templates, AffinityID key)
    {
        if (GetFXTemplate(templates, key) is not { } found || found.Live() is not { } template) return null;
        var effect = _objPools.TryGetValue(template.Object, out var pool) ? pool.SpawnObject() : CopyOf(template);
        effect.Get<PoolableObject>()?.ResetForPool();
        return effect;
    }

    /// <param name="z">The effect's depth; at 0 it lies on the tile itself.</param>
    public Vector3 GetFxPos(BoardCoord coord, float z) => RenderBoard.GetFxPos(BoardCamera, BoardOverlayCamera, coord, z);

    /// <summary>Returns the skill effect that best matches a gem's status and affinity.</summary>
    public static BoardGemFX? GetGemFX(SceneObject? root, AffinityID key, GemStatus status)
    {
        BoardGemFX? choice = null;
        if (root.Live() is not { } effects) return null;
        foreach (var template in effects.GetAllBelow<BoardGemFX>(inactiveToo: true))
        {
            if (template.TemplateGemStatus == GemStatus.Any)
            {
                if (template.Affinity == key || (template.Affinity == AffinityID.Any && choice is null)) choice = template;
            }
            else if (template.TemplateGemStatus == status)
            {
                if (template.Affinity == key) return template;
                if (template.Affinity == AffinityID.Any) choice = template;
            }
        }
        return choice;
    }

    /// <summary>Returns the skill effect for a tile's status.</summary>
    public static BoardGemFX? GetTileFX(SceneObject? root, TileStatus status)
    {
        BoardGemFX? fallback = null;
        if (root.Live() is not { } effects) return null;
        foreach (var template in effects.GetAllBelow<BoardGemFX>(inactiveToo: true))
        {
            if (template.TemplateTileStatus == TileStatus.Any && fallback is null) fallback = template;
            else if (template.TemplateTileStatus == status) return template;
        }
        return fallback;
    }

    /// <summary>Attaches a pooled effect to a gem's view.</summary>
    private SceneObject? AttachFX(AffinityFXTemplate[] templates, BoardGem gem, string tag)
    {
        if (RenderBoard.GetGemRenderer(gem) is not { } view || GetFXInst(templates, gem.Affinity) is not { } effect) return null;
        Attach(effect, gem, view, tag, gem.Affinity, effect.Transform.LocalPosition.Z);
        return effect;
    }

    private void Attach(SceneObject effect, BoardGem gem, GemRenderer view, string tag, AffinityID affinity, float depth)
    {
        effect.Transform.Position = GetFxPos(gem.Coord, depth);
        if (effect.Get<BoardFXView>() is { } fx) fx.VfxType = tag;
        view.AttachVFX(effect.Transform);
        Tint(effect, affinity);
    }

    /// <summary>Plays a copy of the effect over a gem's tile.</summary>
    private SceneObject? PlaceFX(BoardFXView? template, BoardGem gem)
    {
        if (template.Live() is not { } original || !HasScreen) return null;
        var effect = CopyOf(original);
        effect.Transform.Position = GetFxPos(gem.Coord, original.Transform.LocalPosition.Z);
        Tint(effect, gem.Affinity);
        return effect;
    }

    private SceneObject CopyOf(Component template)
    {
        var copy = template.Object.Copy(Object);
        copy.Active = true;
        return copy;
    }

    private static void Tint(SceneObject effect, AffinityID affinity) => effect.SendDown("SetColor", affinity.GetBaseColor());

    private void RemovePotentialFX(BoardGem gem)
    {
        if (_potentialMatchFXInstances.Remove(gem, out var effect)) PoolableObject.Release(effect);
    }

    // --- Matches

    /// <summary>Marks the gems of a match. Another call for the same match only restarts the lock effects.</summary>
    public void CreateMatchFX(IMatchInfo match)
    {
        if (!HasScreen) return;
        if (match.MatchType is MatchType.Group or MatchType.CriticalStrike) LockMatch(match);
        else if (match.MatchType == MatchType.TeamUp && TeamUpFX.IsAlive()) LinkTeamUp(match);
    }

    private void LockMatch(IMatchInfo match)
    {
        var upgrade = match.InfoGetUpgradeGem();
        foreach (var gem in match.InfoGetGems().Union(match.InfoGetSpecialGems()))
        {
            if (RenderBoard.GetGemRenderer(gem) is not { } view)
            {
                World.Log.Error("Null GemRenderer!");
                continue;
            }
            RemovePotentialFX(gem);
            if (gem == upgrade) MarkUpgrade(match, gem, view);
            if (view.FindVFX(TeamLockTag) is not null) continue;
            PoolableObject.Release(view.FindVFX(TeamTag));
            if (Lock(gem, view) is not { } effect) continue;
            SetPathToNewest(gem, view);
            PlayLock(effect, view);
        }
    }

    private void MarkUpgrade(IMatchInfo match, BoardGem gem, GemRenderer view)
    {
        RenderBoard.KillVFXInMatch(match, WillUpgradeTag);
        if (GetFXTemplate(WillUpgradeFX, gem.Affinity).Live() is not { } template) return;
        AttachFor(CopyOf(template), gem, view, WillUpgradeTag, gem.Affinity, template.Transform.LocalPosition.Z);
    }

    /// <summary>Returns the gem's lock effect, and creates it if necessary.</summary>
    private SceneObject? Lock(BoardGem gem, GemRenderer view)
    {
        if (view.FindVFX(LockTag) is { } present) return present;
        if (GetFXInst(LockFX, gem.Affinity) is not { } effect) return null;
        effect.Name = "Group";
        foreach (var machine in effect.GetAllBelow<Machine>(inactiveToo: true))
        {
            machine.Restart();
            if (machine.Find("duration") is not null) machine.SetMachineVar("duration", Tile2HeroDuration);
        }
        AttachFor(effect, gem, view, LockTag, gem.Affinity, effect.Transform.LocalPosition.Z);
        return effect;
    }

    /// <summary>Attaches an effect that keeps the gem's view until it ends, even if the gem is destroyed.</summary>
    private void AttachFor(SceneObject effect, BoardGem gem, GemRenderer view, string tag, AffinityID affinity, float depth)
    {
        RenderBoard.Orphan(view);
        Attach(effect, gem, view, tag, affinity, depth);
        effect.SetParent(view.Object.Parent, keepPlace: true);
    }

    /// <summary>Sets the path to the newest gem of the match. The effect moves the view along it.</summary>
    private void SetPathToNewest(BoardGem gem, GemRenderer view)
    {
        if (gem.Route is not { Count: > 0 } route || view.Get<TravelPath>() is not { } path) return;
        path.SetPath([.. route.Select(coord => GetFxPos(coord, 0))]);
        path.Enabled = true;
    }

    private void PlayLock(SceneObject effect, GemRenderer view)
    {
        if (effect.Get<BoardFXView>()?.LockFX(effect, view.Object) is { } playing) StartRoutineFast(playing);
    }

    private void LinkTeamUp(IMatchInfo match)
    {
        if (match.InfoGetSpecialGems() is not [var first, var second]) return;
        if (RenderBoard.GetGemRenderer(first) is not { } firstView || RenderBoard.GetGemRenderer(second) is not { } secondView) return;
        LockPartner(first, firstView, "Team");
        LockPartner(second, secondView, "Team2");
        // Each gem moves to the power gem of its own affinity.
        foreach (var gem in match.InfoGetGems()) LinkMember(gem, (gem.BaseAffinity == first.BaseAffinity ? firstView : secondView).Transform.Position);
    }

    /// <summary>Marks one of the two power gems of a team-up.</summary>
    private void LockPartner(BoardGem gem, GemRenderer view, string name)
    {
        RemovePotentialFX(gem);
        view.FindVFX(LockTag)?.Destroy();
        view.FindVFX(TeamTag)?.Destroy();
        if (TeamUpLockFX.Live() is not { } template) return;
        var effect = CopyOf(template);
        effect.Name = name;
        foreach (var machine in effect.GetAllBelow<Machine>(inactiveToo: true)) machine.Restart();
        AttachFor(effect, gem, view, TeamLockTag, gem.Affinity, template.Transform.LocalPosition.Z);
        PlayLock(effect, view);
    }

    /// <summary>Marks another gem of a team-up, and moves it to its power gem.</summary>
    private void LinkMember(BoardGem gem, Vector3 target)
    {
        if (RenderBoard.GetGemRenderer(gem) is not { } view || view.FindVFX(TeamTag) is not null) return;
        var effect = CopyOf(TeamUpFX!);
        effect.Name = "TeamUpMember";
        _floatingFX.Add(effect);
        Attach(effect, gem, view, TeamTag, gem.BaseAffinity, TeamUpFX!.Transform.LocalPosition.Z);
        effect.SetParent(view.Object.Parent, keepPlace: true);
        var path = view.Object.GetOrAdd<TravelPath>();
        path.SetPath([GetFxPos(gem.Coord, 0), target]);
        path.Enabled = true;
        RemovePotentialFX(gem);
        PlayLock(effect, view);
    }

    /// <summary>Plays the effect on upgraded gems. The caller refreshes their pictures.</summary>
    public void CreateUpgradeFX(IReadOnlyList<BoardGem?> gems)
    {
        foreach (var gem in gems)
        {
            if (gem is null || RenderBoard.GetGemRenderer(gem) is not { } view) continue;
            RenderBoard.KillVFX(gem, "");
            var own = gem.GemType.UpgradeVfxAsset is { } asset
                ? Controller.Scene?.GetFromPreloadCache<ObjectTemplate>(asset.GetAssetPath())?.Make(Object)
                : null;
            var template = own is null ? GetFXTemplate(UpgradeFX, gem.Affinity).Live() : null;
            if ((own ?? (template is null ? null : CopyOf(template))) is not { } effect) continue;
            Attach(effect, gem, view, "", gem.Affinity, (template?.Transform ?? effect.Transform).LocalPosition.Z);
        }
    }

    public void ClearFinalizedMatches()
    {
        foreach (var effect in _floatingFX)
            if (effect.IsAlive()) effect.SendDown("Kill");
        _floatingFX.Clear();
    }

    public static double GetMultiplierForMatch(IMatchInfo match, AffinityID affinity) =>
        affinity != AffinityID.Any ? match.PrimaryMatchValue : Math.Max(match.PrimaryMatchValue, match.SecondaryMatchValue);

    /// <summary>Returns a point between the centre and the mesh, at half of their summed depth.</summary>
    public static Vector3 ComputeTargetPosition(Vector3 meshPosition, Vector3 centerPosition, float progress) =>
        Vector3.Lerp(centerPosition, meshPosition, progress) with { Z = (meshPosition.Z + centerPosition.Z) / 2 };
}
