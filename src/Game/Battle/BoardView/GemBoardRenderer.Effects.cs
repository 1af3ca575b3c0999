/*
 * Controls the effects attached to gem views, and keeps views alive as orphans while their effects
 * finish. Orphan puts a view at rest and lists it in _orphans; UpdateOrphans then checks the list
 * each frame and hands finished views to EndOrphan, which either makes them ordinary again or
 * destroys them. Lookups go through GetGemRenderer, so gems without a live view are skipped.
 */
using System.Numerics;
using Vantorial.Engine;

namespace QV;

public sealed partial class GemBoardRenderer
{
    private readonly List<GemRenderer> _orphans = [];

    public void KillAllVFX(string tag)
    {
        // Effects may also remove their gems.
        _scratch.Clear();
        _scratch.AddRange(_gems.Keys);
        foreach (var gem in _scratch) KillVFX(gem, tag);
        _scratch.Clear();
    }

    public void KillVFX(BoardGem gem, string tag) => GetGemRenderer(gem)?.KillVFX(tag);

    public void KillVFXInMatch(IMatchInfo? match, string tag)
    {
        if (match is null) return;
        foreach (var gem in match.InfoGetGems()) KillVFX(gem, tag);
        foreach (var gem in match.InfoGetSpecialGems()) KillVFX(gem, tag);
    }

    public void KillVFXInMatches(IReadOnlyList<IMatchInfo> matches, string tag)
    {
        foreach (var match in matches) KillVFXInMatch(match, tag);
    }

    public void SetVFXDuration(BoardGem gem, float duration) => GetGemRenderer(gem)?.SetDurationInAttachedVFX(duration);

    /// <summary>
    /// Covers the match's gems but not its special gems, unlike the methods that kill or orphan
    /// effects.
    /// </summary>
    public void SetVFXDurationInMatch(IMatchInfo match, float duration)
    {
        foreach (var gem in match.InfoGetGems()) SetVFXDuration(gem, duration);
    }

    public void DestroyVFX(IReadOnlyList<BoardGem> gems)
    {
        foreach (var gem in gems) GetGemRenderer(gem)?.DestroyVFX();
    }

    /// <summary>
    /// Walks _gems itself rather than a copy, so detaching must not add views.
    /// </summary>
    public void DetachAllVFXWithTag(string tag)
    {
        foreach (var view in _gems.Values)
            if (view.IsAlive()) view.DetachVFXWithTag(tag);
    }

    public void Orphan(GemRenderer view)
    {
        // Only the gem's current view qualifies, and one that is already an orphan is not listed
        // twice.
        if (view is not { Gem: { } gem } || view.GemAnimation == GemAnimation.Orphaned || GetGemRenderer(gem) != view) return;
        // UpdateAnimations no longer moves an orphan, so it must be put at rest here.
        view.Transform.LocalPosition = Vector3.Zero;
        view.Transform.LocalScale = Vector3.One;
        view.GemAnimation = GemAnimation.Orphaned;
        _orphans.Add(view);
    }

    public void OrphanVFXInMatch(IMatchInfo match)
    {
        foreach (var gem in match.InfoGetGems())
            if (GetGemRenderer(gem) is { } view) Orphan(view);
        foreach (var gem in match.InfoGetSpecialGems())
            if (GetGemRenderer(gem) is { } view) Orphan(view);
    }

    /// <summary>Returns views to their pools when their gems have left the board and their effects have ended.</summary>
    public void UpdateOrphans()
    {
        // Runs backwards because RemoveAt shifts the later entries.
        for (var i = _orphans.Count - 1; i >= 0; i--)
        {
            var view = _orphans[i];
            if (view.IsAlive() && HasRunningEffects(view))
            {
                view.PositionVFX();
                continue;
            }
            _orphans.RemoveAt(i);
            if (view.IsAlive()) EndOrphan(view);
        }
    }

    private static bool HasRunningEffects(GemRenderer view) =>
        view is { GemAnimation: GemAnimation.Orphaned, Object.ActiveInTree: true } && view.LiveVFXCount() > 0;

    /// <summary>Returns the view to its pool, unless its gem is still on the board or the view shows another one now.</summary>
    private void EndOrphan(GemRenderer view)
    {
        // Null if DiscardView has cleared the view's gem, or if the gem has another view by now.
        var gem = view.Gem is { } viewGem && GetGemRenderer(viewGem) == view ? viewGem : null;
        var isOrphaned = view.GemAnimation == GemAnimation.Orphaned;
        if (gem is not null && view.Object.ActiveInTree && !(isOrphaned && gem.Destroyed))
        {
            // The gem was not destroyed, so its view takes part in animations and refreshes again.
            if (isOrphaned) view.GemAnimation = GemAnimation.None;
            return;
        }
        // The entry must go first, or the gem would still point to a view that is back in its
        // pool.
        if (gem is not null) _gems.Remove(gem);
        view.Destroy();
    }
}
