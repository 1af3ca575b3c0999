using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Demonstrates the battle camera: it walks between enemies, zooms in and shakes.</summary>
public sealed class CameraTour : Component
{
    private const float Closest = 0.55f, ZoomTime = 0.7f, LookTime = 0.6f;

    [Set] public required Dolly Dolly { get; set; }
    [Set] public required BattleEnvironmentManager Environment { get; set; }
    [Set] public required CameraShakeEvent Blow { get; set; }

    /// <summary>A second camera, and the image that shows its view.</summary>
    [Set] public required CameraRenderTexture Balcony { get; set; }
    [Set] public required RawImage BalconyView { get; set; }

    protected override void OnFirstFrame()
    {
        Environment.Configure(Dolly.Object.GetAllBelow<CameraRenderSettings>(), Environment.BattleEnvironment!);
        foreach (var foe in Environment.BattleEnvironment!.Object.GetAllBelow<Figure>()) foe.EventRaised += _ => Blow.Shake();
        BalconyView.Texture = Balcony.RenderTexture?.Picture;
        StartRoutine(Tour());
    }

    private IEnumerator Tour()
    {
        yield return Dolly.MoveToSegment(0, animate: false, delay: false);
        for (var stop = 0; ; stop = (stop + 1) % Environment.AnchorCount)
        {
            yield return Dolly.MoveToSegment(stop, animate: stop > 0, delay: false);
            if (Environment.GetEnemyAnchor(stop)?.GetBelow<Figure>() is not { } foe) continue;
            yield return Zoom(foe, 0, Closest);
            yield return foe.PlayOnce("Attack");
            yield return Wait.Seconds(LookTime);
            yield return Zoom(foe, Closest, 0);
        }
    }

    private IEnumerator Zoom(Figure foe, float from, float to)
    {
        for (var time = 0f; time < ZoomTime; time += Clock.Delta)
        {
            Look(Ease.InOut.At(time / ZoomTime));
            yield return null;
        }
        Look(1);

        void Look(float part)
        {
            var closeness = float.Lerp(from, to, part);
            Dolly.ZoomOn(foe.BonePosition("Focus"), closeness);
            Dolly.RackFocus(closeness / Closest);
        }
    }
}
