using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Moves its object to a hero. The variables of the state machine beside it define the flight.</summary>
public sealed class BoardFlight : Component
{
    /// <summary>Seconds for the gems' animation before the flight.</summary>
    private const float Delay = 0.08f;

    /// <summary>Visible during the flight.</summary>
    [Set] public required SceneObject Head { get; init; }
    [Set] public required Trail Trail { get; init; }

    /// <summary>The particles at the end of the flight.</summary>
    [Set] public required ParticleSystem Sparks { get; init; }

    public IEnumerator Fly()
    {
        var machine = Object.Need<Machine>();
        var (from, leave) = (machine.Get<Vector3>("source").Value, machine.Get<Vector3>("inflection1").Value);
        var (to, arrive) = (machine.Get<Vector3>("target").Value, machine.Get<Vector3>("inflection2").Value);
        var duration = machine.Get<float>("duration").Value;
        yield return Wait.Seconds(Delay);
        Head.Transform.LocalScale = new(0.6f + 0.13f * machine.Get<float>("size").Value);
        Head.Active = true;
        Trail.Clear();
        Trail.Emits = true;
        yield return this.Count(
            0, 1, MathF.Max(duration - Delay, 0.1f), part => Transform.Position = BezierPath.Bend(from, leave, arrive, to, part),
            new Ease(static part => part * part));
        Head.Active = false;
        Trail.Emits = false;
        Sparks.Play();
    }

    protected override void OnEnabled()
    {
        Head.Active = false;
        Trail.Emits = false;
    }
}
