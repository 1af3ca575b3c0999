using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens what there is to know about a mission, and closes it. One follows the other, in the order in which they were asked for.</summary>
public sealed class MissionNodePopoverButton : MissionNodeElement, IElementPopoverAction, IElementPopoverGuide
{
    private Mission _mission = null!;
    private AssetLoader? _loader;
    private MissionNodeAnimator? _missionAnimator;
    private TemplateMissionView? _popover;

    /// <summary>Beside which the popover appears, if it isn't this button.</summary>
    [Set] public LayoutRect? PopoverAnchor { get; set; }

    [Set] public PopoverDirection PopoverDirection { get; set; }

    public bool IsAnimating { get; private set; }

    /// <summary>What has to be in view when the popover is open.</summary>
    public LayoutRect ScrollTarget => PopoverAnchor.Live() ?? Rect;

    public string GetMissionId() => _mission.MissionId;

    public override void Setup(Mission mission, AssetLoader? loader, Component source)
    {
        (_mission, _loader, _missionAnimator) = (mission, loader, Object.GetAbove<MissionNodeAnimator>());
        Object.Need<DarkenButton>().Setup(OnButtonPressed);
    }

    public IEnumerator OpenPopover(bool animated)
    {
        while (IsAnimating) yield return null;
        if (_popover.IsAlive()) yield break;
        IsAnimating = true;
        _popover = PopoverUtil.CreateMissionPopover(_mission, ScrollTarget.Object, PopoverDirection, _loader!);
        if (animated && _missionAnimator.IsAlive()) yield return _missionAnimator.PopoverEnter();
        IsAnimating = false;
    }

    public IEnumerator ClosePopover(bool animated)
    {
        while (IsAnimating) yield return null;
        if (!_popover.IsAlive()) yield break;
        IsAnimating = true;
        if (animated && _missionAnimator.IsAlive()) yield return _missionAnimator.PopoverExit();
        DestroyPopover();
        IsAnimating = false;
    }

    public void DestroyPopover()
    {
        _popover.Live()?.Destroy();
        _popover = null;
    }

    protected override void OnDisabled() => IsAnimating = false;

    private void OnButtonPressed(object? param)
    {
        StartRoutineFast(OpenPopover(animated: true));
        SceneManager.Instance.RefreshCurrentScene(this);
    }
}
