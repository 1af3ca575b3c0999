namespace Vantorial.Engine;

/// <summary>Turns its rectangle from side to side around its pivot. For scene files.</summary>
public sealed class Sway : Component, IUpdate
{
    private float _initialTurn;

    /// <summary>The largest angle to each side.</summary>
    [Set] public required float Degrees { get; set; }

    /// <summary>The duration of a full period.</summary>
    [Set] public float Seconds { get; set; } = 1;

    public void Update() => Rect.Turn = _initialTurn + MathF.Sin((float)(Clock.Time / Seconds % 1) * MathF.Tau) * Degrees;

    protected override void OnCreated() => _initialTurn = Rect.Turn;
}
