using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Scrolling to missions, the opening animation, and popovers.</summary>
public sealed partial class RegionMapController
{
    /// <summary>The duration in seconds of scrolling over the whole map.</summary>
    private const float MaxScrollDuration = 6;

    /// <summary>The minimum duration in seconds.</summary>
    private const float PerNodeScrollDuration = 0.8f;

    private AnimState _openingAnimation;
    private string _lastPopoverMissionId = "";

    /// <summary>Where the map scrolls to by itself.</summary>
    private LayoutRect? _scrollTarget;

    /// <summary>The opening animation of a map.</summary>
    private enum AnimState { Nothing, Intro, RevealNext, Victory }

    /// <summary>Selects the animation by comparing the player's progress with that at the last visit.</summary>
    private void ChooseOpeningAnimation()
    {
        var (model, region) = (Model, Region);
        if (CampaignProgress.FurthestIn(region.WorldId) is not { } furthest)
        {
            if (region.IndexInWorld == 0 && !model.UseNormalizedPositions) _openingAnimation = AnimState.Intro;
            return;
        }
        if (furthest.MissionId == model.HighestCompletedMissionId)
        {
            _openingAnimation = region.PrevRegion is { } previous && furthest == previous.LastMission ? AnimState.Intro : AnimState.Nothing;
            return;
        }
        model.HighestCompletedMissionId = furthest.MissionId;
        if (furthest.NextMission is { } next && next.ParentId == region.RegionId)
        {
            _openingAnimation = AnimState.RevealNext;
            model.MissionId = next.MissionId;
        }
        else if (furthest.ParentId == region.RegionId)
        {
            _openingAnimation = AnimState.Victory;
            model.MissionId = furthest.MissionId;
        }
        else _openingAnimation = AnimState.Nothing;
    }

    private IEnumerator PlayEnterAnimation(RegionMapAnimator animator)
    {
        // The story saves the position of the map, which hasn't moved to the mission yet.
        var (model, missions, isReturning) = (Model, GetMissionIDs(), Model.UseNormalizedPositions);
        if (_openingAnimation != AnimState.Victory && CampaignProgress.MissedStory(Region.WorldId) is { } story)
        {
            TouchPrevention.Active = true;
            yield return CampaignProgress.ShowStory(story);
            // The map is rebuilt when the last modal has gone.
            while (ModalManager.Instance.ModalIsActive || _refreshing is { Ended: false }) yield return null;
            animator = Animator!;
        }
        if (GetMissionNode(model.MissionId) is not { } node || GetMissionScrollTarget(model.MissionId) is not { } target)
        {
            TouchPrevention.Active = false;
            yield break;
        }
        switch (_openingAnimation)
        {
            case AnimState.Victory:
                TouchPrevention.Active = true;
                JumpTo(target);
                yield return animator.ShowVictory(node, OnVictoryComplete);
                break;
            case AnimState.RevealNext when missions.IndexOf(model.MissionId) is > 0 and var at:
                TouchPrevention.Active = true;
                var previous = missions[at - 1];
                if (Map!.MissionTransitionType == FocusPosition.ScrollToCurrent) JumpTo(GetMissionScrollTarget(previous)!);
                else if (Map.MissionTransitionType == FocusPosition.GoToCurrent) JumpTo(target);
                yield return animator.UnlockMode == RegionMapAnimator.UnlockModes.WithDots
                    ? animator.DotRevealNext(previous, GetMissionNode(previous)!, node)
                    : animator.RevealNext(GetMissionNode(previous)!, node);
                break;
            case AnimState.RevealNext:
                JumpTo(target);
                break;
            case AnimState.Intro when Map!.ShowIntro:
                JumpTo(GetMissionScrollTarget(missions[^1])!);
                TouchPrevention.Active = true;
                yield return animator.PlayIntro(node);
                break;
            case AnimState.Nothing when isReturning:
                ScrollRect.VerticalNormalizedPosition = model.VerticalNormalizedPosition;
                ScrollRect.HorizontalNormalizedPosition = model.HorizontalNormalizedPosition;
                OpenPopoverForMission(string.IsNullOrEmpty(model.LastPopoverMissionId) ? model.MissionId : model.LastPopoverMissionId, animated: false);
                break;
            default:
                JumpTo(target);
                OpenPopoverForMission(model.MissionId, animated: false);
                break;
        }
        TouchPrevention.Active = false;
    }

    /// <summary>Shows the end of the region's story, then replaces this map with that of the next region.</summary>
    private void OnVictoryComplete()
    {
        if (Map is { VictoryStory: { Length: > 0 } story } && Data.TutorialAnimaticGroups.ContainsKey(story)) StartRoutine(MoveOnAfter(story));
        else MoveOn();
    }

    private IEnumerator MoveOnAfter(string story)
    {
        yield return CampaignProgress.ShowStory(story);
        MoveOn();
    }

    private void MoveOn()
    {
        if (Model.DisableRegionAutoProgress || Data.Missions[Model.MissionId].NextMission is not { } next) return;
        if (NavigationUtil.ModelForSceneLocation($"Region/{next.ParentId}", Model.Scene) is not { } model) return;
        SceneManager.Instance.PushScene(model);
        Model.RemoveFromStack = true;
    }

    // --- Getting there

    private void JumpTo(LayoutRect anchor)
    {
        ScrollRect.VerticalNormalizedPosition = PositionFor(anchor, Axis.Vertical);
        ScrollRect.HorizontalNormalizedPosition = PositionFor(anchor, Axis.Horizontal);
    }

    /// <summary>Returns the scroll position that centres a rectangle.</summary>
    private float PositionFor(LayoutRect anchor, Axis axis)
    {
        var (content, view) = (Span(ScrollRect.Content), Span(ScrollRect.Rect));
        var (room, length) = (view.To - view.From, content.To - content.From);
        if (room >= length) return 1;
        var (from, to) = Span(anchor);
        return Math.Clamp(((from + to) / 2 - content.From - room / 2) / (length - room), 0, 1);

        (float From, float To) Span(LayoutRect rect)
        {
            var box = rect.GetRectInWorldSpace();
            return axis == Axis.Horizontal ? (box.Left, box.Right) : (box.Bottom, box.Top);
        }
    }

    private static float CalculateScrollDuration(float from, float to) =>
        Math.Clamp(MathF.Abs(to - from) * MaxScrollDuration, PerNodeScrollDuration, MaxScrollDuration);

    private IEnumerator ScrollToNode(LayoutRect anchor)
    {
        var (view, ease) = (ScrollRect, PennerEasingFunctions.GetFunction(PennerEasingFunctionType.QuadEaseInOut));
        var (fromX, fromY) = (view.HorizontalNormalizedPosition, view.VerticalNormalizedPosition);
        var (toX, toY) = (PositionFor(anchor, Axis.Horizontal), PositionFor(anchor, Axis.Vertical));
        var duration = !view.Horizontal && !view.Vertical ? 0 : Math.Min(
            view.Horizontal ? CalculateScrollDuration(fromX, toX) : MaxScrollDuration,
            view.Vertical ? CalculateScrollDuration(fromY, toY) : MaxScrollDuration);
        view.StopMovement();
        _scrollTarget = anchor;
        var elapsed = 0f;
        while (elapsed < duration && Animator is not { IsSkippedPressed: true } && view.IsAlive())
        {
            var progress = ease(elapsed / duration, 0, 1, 1);
            Scroll(Util.Lerp(fromX, toX, progress), Util.Lerp(fromY, toY, progress));
            yield return null;
            // The button of a popover must not move away while it is pressed.
            if (World.Pointer.Touches.Count == 0) elapsed += Clock.UnscaledDelta;
        }
        Scroll(toX, toY);
        _scrollTarget = null;

        void Scroll(float x, float y)
        {
            if (view.Horizontal) view.HorizontalNormalizedPosition = x;
            if (view.Vertical) view.VerticalNormalizedPosition = y;
        }
    }

    /// <summary>Scrolls to a mission, and blocks taps on the map meanwhile.</summary>
    private IEnumerator TapPreventionScroll(LayoutRect anchor)
    {
        TouchPrevention.Active = true;
        if (Map!.MissionTransitionType == FocusPosition.ScrollToCurrent) yield return ScrollToNode(anchor);
        else if (Map.MissionTransitionType == FocusPosition.GoToCurrent) JumpTo(anchor);
        TouchPrevention.Active = false;
    }

    private IEnumerator FocusOnMission(string missionId, bool openPopover, bool animateInPopover)
    {
        if (GetMissionScrollTarget(missionId) is not { } target) yield break;
        yield return ScrollToNode(target);
        if (openPopover) OpenPopoverForMission(missionId, animateInPopover);
    }

    private IEnumerator FocusMissionAnimator(FocusPosition action, bool openPopover, bool animateInPopover)
    {
        var mission = Model.MissionId;
        if (action == FocusPosition.ScrollToCurrent) yield return FocusOnMission(mission, openPopover, animateInPopover);
        else if (action == FocusPosition.GoToCurrent && GetMissionScrollTarget(mission) is { } target)
        {
            JumpTo(target);
            if (openPopover) OpenPopoverForMission(mission, animateInPopover);
        }
        // The path is still being drawn, but the popover's buttons already work.
        if (openPopover) TouchPrevention.Active = false;
    }

    // --- Popovers

    private void OpenPopoverForMission(string missionId, bool animated)
    {
        if (AnchorForMission(missionId) is not { } anchor) return;
        BringToFront(anchor);
        foreach (var popover in anchor.Object.GetAllBelow<IElementPopoverAction>()) StartRoutineFast(popover.OpenPopover(animated));
        _lastPopoverMissionId = missionId;
    }

    private void ClosePopovers(object? except = null)
    {
        foreach (var popover in Object.GetAllBelow<IElementPopoverAction>(inactiveToo: true))
            if (popover != except) StartRoutineFast(popover.ClosePopover(animated: true));
    }

    /// <summary>Draws the mission and its popover over all others.</summary>
    private static void BringToFront(LayoutRect anchor) => anchor.Object.SiblingIndex = anchor.Object.Parent!.Children.Count - 1;

    /// <summary>Scrolls to a mission that was pressed. Its button opens the popover.</summary>
    private void ShowNode(MissionNodePopoverButton node)
    {
        ClosePopovers(except: node);
        if (AnchorForMission(node.GetMissionId()) is { } anchor) BringToFront(anchor);
        TouchPrevention.Need<PopoverGap>().Popover = node.Popover;
        StartRoutine(TapPreventionScroll(node.ScrollTarget));
        _lastPopoverMissionId = node.GetMissionId();
    }

    /// <summary>Scrolls to the next mission, when the region's own button is pressed.</summary>
    private IEnumerator ShowCurrentMission()
    {
        TouchPrevention.Active = true;
        var (player, region) = (ProfileManager.Player, Region);
        var current = Data.Regions[player.GetHighestUnlockedRegionId(region.WorldId)];
        var mission = region == current ? player.GetHighestUnlockedMissionId(region.WorldId)
            : region.IndexInWorld < current.IndexInWorld ? region.LastMission!.MissionId
            : region.FirstMission!.MissionId;
        var opens = mission != _lastPopoverMissionId;
        if (opens) ClosePopovers();
        yield return FocusOnMission(mission, opens, opens);
        TouchPrevention.Active = false;
    }

    // --- Taps while the map moves by itself

    public void OnTap()
    {
        if (Animator is not { IsAnimating: true } animator) return;
        if (animator.IsWaitingForTap)
        {
            animator.TapWait();
            return;
        }
        animator.TapSkip();
        if (_openingAnimation is not (AnimState.RevealNext or AnimState.Intro)) return;
        var missions = GetMissionIDs();
        var at = missions.IndexOf(Model.MissionId);
        if (_openingAnimation == AnimState.RevealNext && at > 0) Skip(missions[at - 1]);
        Skip(Model.MissionId);

        void Skip(string mission) => GetMissionNode(mission)?.GetBelow<MissionNodeAnimator>(inactiveToo: true)?.Skip();
    }
}
