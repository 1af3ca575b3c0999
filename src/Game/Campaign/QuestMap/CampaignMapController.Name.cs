using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>The name of the region. It is shown over the map for a while, or until the player scrolls.</summary>
public sealed partial class CampaignMapController
{
    private const float ReadingSeconds = 3, OutSeconds = 1.2f, ShadowOpacity = 0.8f;

    private Routine? _naming;

    [Set] public required Label AnimatedQuestName { get; init; }
    [Set] public required Image AnimatedQuestNameShadow { get; init; }

    private void HideName()
    {
        ForgetName();
        AnimatedQuestName.Object.Active = AnimatedQuestNameShadow.Object.Active = false;
    }

    private void ShowName()
    {
        ForgetName();
        _naming = StartRoutine(AnimateName());
    }

    private void ForgetName()
    {
        ScrollRect.PositionChanged -= OnScrollRectScroll;
        _naming?.Stop();
        AnimatedQuestName.CancelTweens();
        AnimatedQuestNameShadow.CancelTweens();
    }

    private void OnScrollRectScroll(Vector2 position)
    {
        ForgetName();
        _naming = StartRoutine(AnimateNameOut());
    }

    private IEnumerator AnimateName()
    {
        const float Wait1 = 0.13f, In = 0.62f, ShadowIn = 1 / 3f, ShadowGrows = 0.83f, Narrower = 15.78f, Wider = 62.37f;
        var (name, shadow) = (AnimatedQuestName, AnimatedQuestNameShadow);
        (name.Color, shadow.Color) = (name.Color.WithAlpha(0), shadow.Color.WithAlpha(0));
        name.Object.Active = shadow.Object.Active = true;
        var (width, room) = (LayoutUtils.GetPreferredSize(name.Rect).X, shadow.Object.Parent!.Rect.Width);
        shadow.Rect.SetSize(Axis.Horizontal, Math.Clamp(width - Narrower, 0, room));
        name.FadeTo(1, In, delay: Wait1);
        shadow.FadeTo(ShadowOpacity, ShadowIn);
        shadow.Rect.ResizeTo(new(Math.Clamp(width + Wider, 0, room), shadow.Rect.Height), ShadowGrows, Ease.Out, delay: ShadowIn);
        // The automatic scrolling to the mission is still reported in this frame.
        yield return null;
        ScrollRect.PositionChanged += OnScrollRectScroll;
        yield return Wait.Seconds(ReadingSeconds);
        yield return AnimateNameOut();
    }

    private IEnumerator AnimateNameOut()
    {
        AnimatedQuestNameShadow.FadeTo(0, OutSeconds, Ease.Out);
        yield return AnimatedQuestName.FadeTo(0, OutSeconds);
        AnimatedQuestName.Object.Active = AnimatedQuestNameShadow.Object.Active = false;
        ScrollRect.PositionChanged -= OnScrollRectScroll;
    }
}
