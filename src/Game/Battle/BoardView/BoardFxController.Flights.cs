using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed partial class BoardFxController
{
    /// <summary>The angles in degrees between the direct line and the flight, at its start and at its end.</summary>
    private static readonly FloatRange LeaveAngle = new(10, 80), ArriveAngle = new(15, 60);

    /// <summary>These angles for targets in the middle of the screen, where neither side is the outer one.</summary>
    private static readonly FloatRange LeaveAngleAhead = new(-45, 45), ArriveAngleAhead = new(-37, 37);

    public IEnumerator PerformTilesToHeroes(BattleTeamView? teamView, List<BoardEventTile2Hero> events, float spacingDelay, float duration, bool invertCurve)
    {
        var flights = new List<Routine>();
        var heroes = new HashSet<BattleTeamHero>();
        for (var i = 0; i < events.Count; i++)
        {
            if (i > 0 && spacingDelay > 0) yield return Wait.Seconds(spacingDelay);
            this.Launch(PerformTile2Hero(events[i], _boardCamera, teamView.Live()?.TeamCamera, _boardOverlayCamera, 0, duration, invertCurve), flights);
            if (events[i].Hero is { } hero && heroes.Add(hero) && teamView.Live() is { } team) this.Launch(team.DisplayHeroMultiplierChange(hero), flights);
        }
        foreach (var wait in flights) yield return wait;
    }

    public IEnumerator PerformCollapse(BattleTeamView? teamView, List<BoardEventTile2Hero> events)
    {
        var flights = new List<Routine>();
        foreach (var flight in events) this.Launch(PerformCollapseVFX(flight, 0), flights);
        foreach (var wait in flights) yield return wait;
    }

    /// <summary>Plays the flight of a collapse, whose target is on the overlay and not a card.</summary>
    public IEnumerator PerformCollapseVFX(BoardEventTile2Hero flight, float delay)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        yield return PerformTile2Hero(flight, _boardCamera, _boardOverlayCamera, _boardOverlayCamera, 0,
            (float)ConfigManager.Data.Board.CollapseDuration, false);
    }

    public IEnumerator PerformTile2Hero(
        BoardEventTile2Hero flight, Camera? sourceCamera, Camera? targetCamera, Camera? overlayCamera, float delay, float duration, bool invertCurve)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        flight.Spawn();
        if (flight.FxTemplate.Live() is { } template && flight.TargetWorld != Vector3.Zero
            && sourceCamera.Live() is { } from && targetCamera.Live() is { } to && overlayCamera.Live() is { } overlay)
            yield return Fly(flight, template, from, to, overlay, duration, invertCurve);
        else yield return Wait.Seconds(duration);
        flight.Complete();
    }

    private IEnumerator? Fly(BoardEventTile2Hero flight, SceneObject template, Camera from, Camera to, Camera overlay, float duration, bool invertCurve)
    {
        var depth = template.Transform.LocalPosition.Z;
        var targetOnScreen = to.WorldToScreen(flight.TargetWorld);
        var target = overlay.ScreenToWorld(targetOnScreen with { Z = depth });
        var source = overlay.ScreenToWorld(from.WorldToScreen(flight.SourceWorld) with { Z = depth });
        BattleAudio.Live()?.PlayOneShot(BoardSoundEffects.EnergyTransfer);

        var effect = template.Get<PoolableObject>() is { Pool: not null } poolable ? poolable.GetInstance() : template.Copy(Object);
        effect.Active = true;
        effect.Transform.Position = source;
        if (effect.Get<BoardFXView>() is not { } view) return null;
        if (view.StateMachine.Live()?.Variables.Find<float>("duration") is { } variable) variable.Value = duration;

        // The flight curves to one side, which depends on the hero's position.
        var aside = targetOnScreen.X - overlay.Pixels.Width / 2;
        var (leave, arrive) = aside == 0 ? (LeaveAngleAhead, ArriveAngleAhead) : (LeaveAngle, ArriveAngle);
        var side = aside <= 0 != invertCurve ? 1 : -1;
        var inflection1 = KeepOnScreen(overlay, source + Turned((target - source) * 0.2f, side * leave.Pick(World.Random)));
        var inflection2 = KeepOnScreen(overlay, target + Turned((source - target) * 0.5f, -side * arrive.Pick(World.Random)));
        return view.HeroMatchFX(source, target, inflection1, inflection2, flight.Match.InfoGetMatchLength(), flight.Match.InfoGetCriticalMultiplier());
    }

    private static Vector3 Turned(Vector3 direction, float degrees) =>
        Vector3.Transform(direction, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees)));

    private static Vector3 KeepOnScreen(Camera camera, Vector3 place)
    {
        var screenPoint = camera.WorldToScreen(place);
        var x = Math.Clamp(screenPoint.X, 0, camera.Pixels.Width);
        return x == screenPoint.X ? place : camera.ScreenToWorld(screenPoint with { X = x });
    }
}
