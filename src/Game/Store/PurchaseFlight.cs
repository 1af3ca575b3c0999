using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Lets the picture of a bought currency jump, and fly to the counter that shows its amount.</summary>
internal static class PurchaseFlight
{
    private const float Jump = 1.12f, JumpSeconds = 0.12f, FlightSeconds = 0.4f, SizeAtEnd = 0.3f;

    /// <summary>Waits for a response. Meanwhile the counters don't rise, so that they can do so when the picture arrives.</summary>
    public static IEnumerator Await(object response)
    {
        var chrome = ChromeManager.Instance.Chrome;
        chrome.CountersRiseAt = double.MaxValue;
        try { yield return response; }
        finally { chrome.CountersRiseAt = 0; }
    }

    public static void Play(Image picture, string currencyId)
    {
        var (chrome, from, renderer) = (ChromeManager.Instance.Chrome, CardPlace.Of(picture.Rect), picture.World.Renderer);
        // In front of everything else on the screen or modal, and of the bars. The player may be leaving it already.
        var layer = picture.Object.GetAbove<IController>()!.SceneObject;
        if (!renderer.TryToLocal(layer.Transform, from.Middle, out var start)) return;
        var copy = new SceneObject(nameof(PurchaseFlight), layer, layout: true);
        copy.Add(new Image { Picture = picture.Picture, KeepAspect = picture.KeepAspect });
        (copy.Rect.AnchorMin, copy.Rect.AnchorMax, copy.Rect.Pivot) = (new(0.5f), new(0.5f), new(0.5f));
        copy.Rect.SizeDelta = from.Size;
        copy.Transform.LocalPosition = new(start, 0);
        copy.Transform.ScaleTo(Jump, JumpSeconds, Ease.Out);
        if (chrome.FindCounter(currencyId) is { } counter && renderer.TryToLocal(layer.Transform, CardPlace.Of(counter.Rect).Middle, out var end))
        {
            chrome.CountersRiseAt = picture.World.Clock.Time + JumpSeconds + FlightSeconds;
            copy.Transform.MoveTo(new Vector3(end, 0), FlightSeconds, Ease.In, delay: JumpSeconds, then: copy.Destroy);
            copy.Transform.ScaleTo(SizeAtEnd, FlightSeconds, Ease.In, delay: JumpSeconds);
        }
        else copy.Transform.ScaleTo(1, JumpSeconds, Ease.In, delay: JumpSeconds, then: copy.Destroy);
    }
}
