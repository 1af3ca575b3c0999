using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Hides an arrow above a tab while it lies on a button of the screen, which players would press instead.</summary>
public sealed class HiddenOverButtons : Component
{
    /// <summary>The screen below can scroll.</summary>
    private const double SecondsBetweenChecks = 0.1;

    protected override void OnEnabled() => StartRoutine(Watch());

    private IEnumerator Watch()
    {
        var look = Object.GetOrAdd<Group>();
        while (true)
        {
            look.Opacity = IsOverButton() ? 0 : 1;
            yield return Wait.Unscaled(SecondsBetweenChecks);
        }
    }

    private bool IsOverButton()
    {
        var box = Rect.Box;
        return IsButton(box.Center) || IsButton(box.Min) || IsButton(box.Max) || IsButton(new(box.Left, box.Top)) || IsButton(new(box.Right, box.Bottom));
    }

    private bool IsButton(Vector2 point) => World.Pointer.Find(World.Renderer.ToScreen(Rect, point)) is { } hit
        && hit.GetAbove<AbstractInteractiveItemHandler>() is not null && hit.GetAbove<TabBar>() is null;
}
