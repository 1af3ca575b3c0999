using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows popovers for places on a map in the gallery, each on the side with enough room.</summary>
public sealed class PopoverPage : Component
{
    private readonly AssetLoader _loader = new("PopoverPage");
    private TemplateMissionView? _popover;

    /// <summary>Touching the place again closes its popover.</summary>
    public void Toggle(string place)
    {
        var anchor = Object.GetAllBelow<PopoverAnchorGuide>().Find(guide => guide.Object.Name == place)!;
        StopRoutines();
        StartRoutine(Show(ConfigManager.Data.Missions[place], anchor));
    }

    protected override void OnFirstFrame()
    {
        ConfigManager.Instance.Use(TemplateSamples.Write(ServerTimeManager.Instance.GetUTC()));
        _loader.AddSync<ObjectTemplate>(ConfigManager.Data.Assets["stop"]);
        Toggle("bridge");
    }

    protected override void OnDestroyed() => _loader.ReleaseAll();

    private IEnumerator Show(Mission mission, PopoverAnchorGuide anchor)
    {
        while (!_loader.IsLoaded) yield return null;
        if (_popover.IsAlive())
        {
            var (previous, wasHere) = (_popover, _popover.Object.Parent == anchor.Object);
            _popover = null;
            // Another place can be touched meanwhile, which stops this routine.
            try { yield return previous.Object.NeedBelow<PopoverAnimator>().AnimateOut(); }
            finally { previous.Object.Destroy(); }
            if (wasHere) yield break;
        }
        // Draws it in front of the other places.
        anchor.Object.SiblingIndex = anchor.Object.Parent!.Children.Count - 1;
        _popover = PopoverUtil.CreateMissionPopover(mission, anchor.Object, anchor.PopoverDirection, _loader);
        yield return _popover.Object.NeedBelow<PopoverAnimator>().AnimateIn();
    }
}
