using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Turns its object slowly, and by drags. All values are shared with the state machine of the object, if there is one.</summary>
public sealed class GachaSpinner : GachaSpinnerVault, IBeginDrag, IDrag, IEndDrag
{
    private MachineVariable<float> _spin = new("spin");
    private MachineVariable<bool> _touch = new("touch"), _drift = new("drift");

    /// <summary>The degrees about the vertical axis that make one unit of <see cref="Spin"/>.</summary>
    [Set] public float MaxSpin { get; set; } = 270;

    /// <summary>In degrees per second.</summary>
    [Set] public Vector3 EulerDrift { get; set; } = new(0, -3, 0);

    /// <summary>In degrees for each pixel of a drag.</summary>
    [Set] public Vector3 EulerSpin { get; set; } = new(0, -1, 0);

    /// <summary>In degrees for each unit of a state machine's velocity.</summary>
    [Set] public Vector3 EulerGlide { get; set; } = new(0, -2, 0);

    /// <summary>Whether the player is dragging it.</summary>
    public bool Touch { get => _touch.Value; set => _touch.Value = value; }

    /// <summary>Whether it turns by itself.</summary>
    public bool Drift { get => _drift.Value; set => _drift.Value = value; }

    /// <summary>The accumulated turn.</summary>
    public float Spin { get => _spin.Value; set => _spin.Value = value; }

    public void SetDrift(Vector3 euler) => EulerDrift = euler;

    public void Glide(Vector2 velocity) => Rotate(EulerGlide * velocity.X);

    /// <param name="euler">In degrees about the object's own axes.</param>
    public void Rotate(Vector3 euler)
    {
        Turn(euler);
        Spin += euler.Y / MaxSpin;
    }

    public void OnBeginDrag(PointerEvent pointer) => Touch = true;
    public void OnDrag(PointerEvent pointer) => Rotate(EulerSpin * pointer.Delta.X);
    public void OnEndDrag(PointerEvent pointer) => Touch = false;

    public override void Update()
    {
        if (!Touch && Drift) Turn(EulerDrift * Clock.Delta);
        base.Update();
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        (_spin, _touch, _drift) = (Share(_spin), Share(_touch), Share(_drift));
        (Spin, Touch, Drift) = (0, false, true);
    }

    private void Turn(Vector3 euler) => Transform.LocalRotation *= Turns.FromEuler(euler);
}
