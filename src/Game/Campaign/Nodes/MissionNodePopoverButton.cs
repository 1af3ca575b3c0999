using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens and closes the popover of a mission. Requests are executed one after another.</summary>
public sealed class MissionNodePopoverButton : MissionNodeElement, IElementPopoverAction, IElementPopoverGuide
{
    private Mission _mission = null!;
    private AssetLoader? _loader;
    private MissionNodeAnimator? _missionAnimator;

    /// <summary>The popover appears beside it. This button by default.</summary>
    [Set] public LayoutRect? PopoverAnchor { get; set; }

    [Set] public PopoverDirection PopoverDirection { get; set; }

    public bool IsAnimating { get; private set; }

    /// <summary>Null while it is closed.</summary>
    public TemplateMissionView? Popover { get; private set; }

    /// <summary>The rectangle that must be visible while the popover is open.</summary>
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
        if (Popover.IsAlive()) yield break;
        IsAnimating = true;
        Popover = PopoverUtil.CreateMissionPopover(_mission, ScrollTarget.Object, PopoverDirection, _loader!);
        if (animated && _missionAnimator.IsAlive()) yield return _missionAnimator.PopoverEnter();
        IsAnimating = false;
    }

    public IEnumerator ClosePopover(bool animated)
    {
        while (IsAnimating) yield return null;
        if (!Popover.IsAlive()) yield break;
        IsAnimating = true;
        if (animated && _missionAnimator.IsAlive()) yield return _missionAnimator.PopoverExit();
        DestroyPopover();
        IsAnimating = false;
    }

    public void DestroyPopover()
    {
        Popover.Live()?.Destroy();
        Popover = null;
    }

    protected override void OnDisabled() => IsAnimating = false;

    private void OnButtonPressed(object? param)
    {
        StartRoutineFast(OpenPopover(animated: true));
        SceneManager.Instance.RefreshCurrentScene(this);
    }
}
