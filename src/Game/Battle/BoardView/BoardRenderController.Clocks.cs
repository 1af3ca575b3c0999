/*
 * Drives the time bar from the start and end of the move window, which GamerTimerReset sets and
 * CloseTimeBar moves to the present. UpdateTimeBar compares them with the game time and either
 * moves the bar or fades it out, using the trails and images that FindTimeBar has collected
 * before. The routines for the move clock set flags of its animator and wait for the animation,
 * but stop waiting when the clock is gone.
 */
using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>The bar with the remaining time of the move window, and the clock of modes that limit the time of all moves.</summary>
public sealed partial class BoardRenderController
{
    private readonly List<Trail> _cachedTimeBarTRs = [];
    private readonly List<Image> _cachedTimeBarImgs = [];
    private double _timeoutStart, _timeoutAt;
    /// <summary>
    /// Seconds left until the trails are hidden, or -1 once they are. The initial 0 lets the first
    /// update without a window hide them.
    /// </summary>
    private float _tailFade;

    /// <summary>Grows from left to right while the move window is open.</summary>
    [Set] public LayoutRect? TimeBar { get; set; }

    [Set] public LayoutRect? MoveClockRegion { get; set; }

    /// <summary>The move clock. Its animator has the states "Lock" and "Unlock".</summary>
    [Set] public Animator? MoveClock { get; set; }

    /// <summary>Seconds in which the bar's trails fade.</summary>
    [Set] public float TailFadeDuration { get; set; } = 1;

    private static bool HasMoveClock => BattleController.Instance is { HasBattle: true, Model.MissionProvider.MoveClock: > 0 };

    /// <param name="closesAt">The game time at which the move window closes.</param>
    public IEnumerator? GamerTimerReset(float closesAt)
    {
        _timeoutStart = Clock.Time;
        var remaining = closesAt - _timeoutStart;
        // With 10 s until the window closes and 6 s on the move clock, the bar fills in 6 s.
        if (Controller.GameMode == Config.MissionParentType.RaidBoss) remaining = Math.Min(remaining, Controller.MoveClock());
        _timeoutAt = _timeoutStart + remaining;
        return null;
    }

    /// <summary>Shows on the clock that the turn limit is reached.</summary>
    public IEnumerator? TurnLimitUpdate(Battle battle)
    {
        if (battle.Mission.TurnLimit == 0 || battle.MoveCount < battle.Mission.TurnLimit) yield break;
        // Set before the views are checked, so it also happens without a display.
        battle.MoveClock = 0;
        if (MoveClockRegion.Live() is { } region) region.Object.Active = true;
        if (MoveClock.Live() is not { } clock) yield break;
        clock.Object.Active = clock.Enabled = true;
        clock.SetBool("Unlocked", false);
        yield return null;
        while (clock.IsAlive() && clock.Progress() < 1) yield return null;
    }

    /// <summary>
    /// Waits for the "Lock" state, but only until user interaction is enabled.
    /// </summary>
    private IEnumerator LockMoveClock()
    {
        if (!HasMoveClock || MoveClock.Live() is not { } clock) yield break;
        clock.SetBool("Locked", true);
        while (clock.IsAlive() && clock.Object.ActiveInTree && clock.State()?.Name != "Lock" && !UserInteractionEnabled) yield return null;
    }

    /// <summary>
    /// Stops waiting if the clock is locked again in the meantime.
    /// </summary>
    private IEnumerator UnlockMoveClock()
    {
        if (!HasMoveClock || MoveClock.Live() is not { } clock) yield break;
        clock.SetBool("Locked", false);
        clock.SetBool("Unlocked", true);
        while (clock.IsAlive() && clock.Object.ActiveInTree && clock.State()?.Name != "Unlock" && !clock.GetBool("Locked")) yield return null;
    }

    private void FindTimeBar()
    {
        if (TimeBar.Live() is not { } bar) return;
        // UpdateTimeBar deactivates the trails after a window, so inactive ones have to be found
        // too.
        bar.Object.CollectBelow(_cachedTimeBarTRs, inactiveToo: true);
        bar.Object.CollectBelow(_cachedTimeBarImgs, inactiveToo: true);
    }

    private void CloseTimeBar()
    {
        // Equal times never count as an open window, so the update below hides the images at once
        // and the trails start to fade.
        _timeoutStart = _timeoutAt = Clock.Time;
        UpdateTimeBar();
    }

    private void UpdateTimeBar()
    {
        if (TimeBar.Live() is not { } bar) return;
        var now = Clock.Time;
        if (_timeoutAt > now)
        {
            // A window from 10 to 14 s gives 0.25 at 11 s: the bar is a quarter of the way, and
            // its trails have alpha 0.25.
            var part = Math.Clamp((float)((now - _timeoutStart) / (_timeoutAt - _timeoutStart)), 0, 1);
            foreach (var trail in _cachedTimeBarTRs) ShowTrail(trail, part);
            foreach (var image in _cachedTimeBarImgs) image.Enabled = true;
            _tailFade = TailFadeDuration;
            PlaceTimeBar(bar, part);
            return;
        }
        if (_tailFade < 0) return;
        foreach (var image in _cachedTimeBarImgs) image.Enabled = false;
        _tailFade = Math.Max(0, _tailFade - Clock.Delta);
        if (_tailFade == 0)
        {
            foreach (var trail in _cachedTimeBarTRs) trail.Object.Active = false;
            _tailFade = -1;
        }
        PlaceTimeBar(bar, 1);
    }

    private static void ShowTrail(Trail trail, float strength)
    {
        trail.Object.Active = true;
        // The Z scale sets the width of the trail's end: height 20 with Y 1 and Z 0 narrows from
        // 20 to 0.
        if (trail.Transform is LayoutRect rect) (trail.StartWidth, trail.EndWidth) = (rect.Height * rect.LocalScale.Y, rect.Height * rect.LocalScale.Z);
        trail.Color = trail.Color with { A = strength };
    }

    private static void PlaceTimeBar(LayoutRect bar, float part)
    {
        bar.AnchorMin = new(part, 0);
        bar.AnchorMax = new(part, 1);
        bar.AnchoredPosition = Vector2.Zero;
    }
}
