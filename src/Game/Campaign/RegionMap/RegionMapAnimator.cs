using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Plays the opening animation of a map: a new region, the next mission after a victory, or the end of a region.
/// The state machine beside it, if there is one, adds animations of this map.
/// </summary>
public sealed class RegionMapAnimator : Component
{
    private const float UnlockAnimationDelay = 0.625f, DelayBetweenDots = 0.625f;

    private readonly Dictionary<string, List<QuestMapMissionPathDot>> _missionDots = [];
    private Machine? _machine;

    // Shared with the machine, if it declares them.
    private MachineVariable<bool> _isSkippedPressed = new("IsSkippedPressed"), _openPopover = new("FocusMission_OpenPopover"),
        _animateIn = new("FocusMission_AnimateIn"), _scrollToCurrent = new("FocusMission_ScrollToCurrent"), _isWaitingForTap = new("IsWaitingForTap");

    public enum UnlockModes { Default, WithDots }

    [Set] public UnlockModes UnlockMode { get; set; }

    /// <summary>The template of dots on open paths.</summary>
    [Set] public string PathDotTemplate { get; set; } = "";

    /// <summary>The template of dots on closed paths, or empty for no dots.</summary>
    [Set] public string ClosedPathDotTemplate { get; set; } = "";

    [Set] public LayoutRect? DotContainerObject { get; set; }

    /// <summary>Moves the view to the affected mission.</summary>
    public FocusMissionDelegate? FocusMissionCallback { get; set; }

    public bool IsAnimating { get; private set; }

    public bool IsSkippedPressed { get => _isSkippedPressed.Value; set => _isSkippedPressed.Value = value; }
    public bool OpenPopover { get => _openPopover.Value; set => _openPopover.Value = value; }
    public bool AnimateIn { get => _animateIn.Value; set => _animateIn.Value = value; }
    public bool ScrollToCurrent { get => _scrollToCurrent.Value; set => _scrollToCurrent.Value = value; }

    /// <summary>Whether the machine waits for a tap.</summary>
    public bool IsWaitingForTap { get => _isWaitingForTap.Value; set => _isWaitingForTap.Value = value; }

    public delegate IEnumerator FocusMissionDelegate(FocusPosition action, bool openPopover, bool animateInPopover);

    private FocusPosition Transition => Object.Need<RegionMap>().MissionTransitionType;

    /// <param name="anchors">The positions of these missions, in the same order.</param>
    public void Setup(List<string> missionIds, IReadOnlyList<LayoutRect> anchors)
    {
        if (UnlockMode == UnlockModes.WithDots) SetupDots(missionIds, anchors);
        _machine = Object.Get<Machine>();
        if (!_machine.IsAlive()) return;
        _machine.Enabled = false;
        Bind(ref _isSkippedPressed);
        Bind(ref _openPopover);
        Bind(ref _animateIn);
        Bind(ref _scrollToCurrent);
        Bind(ref _isWaitingForTap);
    }

    // --- Sequences

    /// <summary>Plays the player's first visit to a region.</summary>
    public IEnumerator PlayIntro(SceneObject node)
    {
        IsAnimating = true;
        yield return Play(node, static node => node.UnlockPrep());
        yield return SendBridgeFSMEvent("PlayIntro_Pre");
        yield return Wait.Seconds(UnlockAnimationDelay);
        yield return Play(node, static node => node.Unlock());
        yield return SendBridgeFSMEvent("PlayIntro_Post");
        IsSkippedPressed = IsAnimating = false;
    }

    /// <summary>Plays the unlocking of the next mission after a victory.</summary>
    public IEnumerator RevealNext(SceneObject previousMission, SceneObject nextMission)
    {
        IsAnimating = true;
        yield return Play(nextMission, static node => node.UnlockPrep());
        yield return Play(previousMission, static node => node.ClearPrep());
        yield return Wait.Seconds(UnlockAnimationDelay);
        yield return Play(previousMission, static node => node.Clear());
        yield return Focus(Transition != FocusPosition.Nothing && IsSkippedPressed ? FocusPosition.GoToCurrent : Transition);
        yield return Play(nextMission, static node => node.Unlock());
        IsSkippedPressed = IsAnimating = false;
    }

    /// <summary>Like <see cref="RevealNext"/>, with the path between the missions.</summary>
    public IEnumerator DotRevealNext(string previousMissionId, SceneObject previousMission, SceneObject nextMission)
    {
        IsAnimating = true;
        yield return Play(nextMission, static node => node.UnlockPrep());
        yield return Play(previousMission, static node => node.ClearPrep());
        foreach (var dot in DotsFrom(previousMissionId)) dot.Object.Active = false;
        yield return Wait.Seconds(UnlockAnimationDelay);
        yield return Play(previousMission, static node => node.Clear());
        var dots = StartRoutineFast(AnimateDots(previousMissionId));
        yield return Focus(Transition);
        yield return Play(nextMission, static node => node.Unlock());
        if (dots is { Ended: false }) yield return dots;
        IsSkippedPressed = IsAnimating = false;
    }

    /// <summary>Plays the victory in the last mission of the region.</summary>
    public IEnumerator ShowVictory(SceneObject lastMission, Action callback)
    {
        IsAnimating = true;
        yield return Play(lastMission, static node => node.ClearPrep());
        yield return Wait.Seconds(UnlockAnimationDelay);
        yield return Play(lastMission, static node => node.Clear());
        yield return SendBridgeFSMEvent("Cleared-Region");
        IsSkippedPressed = IsAnimating = false;
        callback();
    }

    /// <summary>Called by the machine. Its variables define how to move.</summary>
    public IEnumerator FocusMission() =>
        FocusMissionCallback?.Invoke(ScrollToCurrent ? FocusPosition.ScrollToCurrent : FocusPosition.GoToCurrent, OpenPopover, AnimateIn)
            ?? RoutineUtil.Nothing();

    // --- Taps

    public void TapSkip()
    {
        if (!_machine.IsAlive()) return;
        IsSkippedPressed = true;
        _machine.Send("Skip-Pressed");
    }

    public void TapWait() => _machine.Live()?.Send("Tap-Detected");

    /// <summary>Skips nodes without an animator.</summary>
    private static IEnumerator Play(SceneObject node, Func<MissionNodeAnimator, IEnumerator> step) =>
        node.GetBelow<MissionNodeAnimator>(inactiveToo: true) is { } animator ? step(animator) : RoutineUtil.Nothing();

    private IEnumerator Focus(FocusPosition how) =>
        (how == FocusPosition.Nothing ? null : FocusMissionCallback?.Invoke(how, true, how == FocusPosition.ScrollToCurrent)) ?? RoutineUtil.Nothing();

    /// <summary>The machine is enabled only while it handles an event.</summary>
    private IEnumerator SendBridgeFSMEvent(string eventName)
    {
        if (!_machine.IsAlive()) yield break;
        _machine.Enabled = true;
        yield return this.DispatchBridgedEvent(_machine, eventName);
        _machine.Enabled = false;
    }

    private void Bind(ref MachineVariable<bool> variable)
    {
        if (_machine!.Variables.Find<bool>(variable.Name) is { } shared) variable = shared;
    }

    // --- Dots

    private List<QuestMapMissionPathDot> DotsFrom(string missionId) => _missionDots.GetValueOrDefault(missionId, []);

    private void SetupDots(List<string> missionIds, IReadOnlyList<LayoutRect> anchors)
    {
        var (data, container) = (ConfigManager.Data, DotContainerObject!.Object);
        for (var i = 0; i < Math.Min(anchors.Count, missionIds.Count) - 1; i++)
        {
            var places = MissionPath.Dots(anchors[i], anchors[i + 1], data.Settings);
            if (ClosedPathDotTemplate != "")
                foreach (var place in places) container.Make(ClosedPathDotTemplate).Transform.Position = place;
            if (!data.Missions[missionIds[i + 1]].IsUnlocked() || (i > 0 && !data.Missions[missionIds[i]].IsUnlocked())) continue;
            var dots = _missionDots[missionIds[i]] = [];
            foreach (var place in places)
            {
                var dot = container.Make(PathDotTemplate);
                dot.Name = $"Dot-{missionIds[i]}-{dots.Count}";
                dot.Transform.Position = place;
                dots.Add(dot.Need<QuestMapMissionPathDot>());
                dots[^1].TurnOffGlow(animate: false);
            }
        }
    }

    private IEnumerator AnimateDots(string previousMissionId)
    {
        var dots = DotsFrom(previousMissionId);
        foreach (var dot in dots)
        {
            dot.Object.Active = true;
            dot.TurnOnGlow();
            dot.TurnOffGlow(animate: true);
            yield return Wait.Seconds(DelayBetweenDots);
        }
        foreach (var dot in dots)
            while (dot.Animating) yield return null;
    }
}
