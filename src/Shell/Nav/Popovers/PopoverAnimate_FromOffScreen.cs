using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Slides in from the side on which the popover appears.</summary>
public sealed class PopoverAnimate_FromOffScreen : PopoverAnimator
{
    [Set] public float AnimationDuration { get; set; } = 0.5f;
    [Set] public PennerEasingFunctionType EaseFunction { get; set; }

    public override IEnumerator AnimateIn() => Move(Outside(), TargetPosition);

    public override IEnumerator AnimateOut() => Move(TargetPosition, Outside());

    private IEnumerator Move(Vector2 from, Vector2 to) =>
        Run(AnimationDuration, EaseFunction, progress => Container.AnchoredPosition = from + (to - from) * progress);

    private Vector2 Outside()
    {
        var (side, at) = (PopoverUtil.SideOf(PopDirection), Container.AnchoredPosition);
        var room = SceneManager.Instance.SceneController?.MainPanel.Live()?.Size ?? World.Screen.CanvasSize;
        return new(side.X == 0 ? at.X : side.X * room.X, side.Y == 0 ? at.Y : side.Y * room.Y);
    }
}
