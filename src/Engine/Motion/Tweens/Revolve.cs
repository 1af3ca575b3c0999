namespace Vantorial.Engine;

/// <summary>Turns its rectangle steadily around its pivot. For scene files.</summary>
public sealed class Revolve : Component, IUpdate
{
    private float _initialTurn;

    /// <summary>The duration of a full turn. Clockwise if it is negative.</summary>
    [Set] public required float Seconds { get; set; }

    public void Update() => Rect.Turn = _initialTurn + (float)(Clock.Time / Seconds % 1) * 360;

    protected override void OnCreated() => _initialTurn = Rect.Turn;
}
