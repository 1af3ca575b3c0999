using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one of the two sides of a card, and turns it about its vertical axis, in perspective.</summary>
public sealed class CardFlip : Component
{
    private const float HalfTurn = 180;

    private static readonly Ease QuadraticInOut = new(static part => part < 0.5f ? 2 * part * part : 1 - 2 * (1 - part) * (1 - part));

    private Perspective _perspective = null!;

    [Set] public required SceneObject Front { get; init; }
    [Set] public required SceneObject Back { get; init; }

    public bool IsFlipped { get; private set; }

    public void ShowSide(bool back)
    {
        this.CancelTweens();
        Land(back);
    }

    /// <summary>Turns the card to its other side.</summary>
    public Tween Flip(float seconds)
    {
        var toBack = !IsFlipped;
        _perspective.Enabled = true;
        return this.Count(toBack ? 0 : HalfTurn, toBack ? HalfTurn : 0, seconds, Turn, QuadraticInOut, then: () => Land(toBack));
    }

    protected override void OnCreated()
    {
        _perspective = Object.GetOrAdd<Perspective>();
        _perspective.Enabled = false;
    }

    private void Land(bool back)
    {
        IsFlipped = back;
        Turn(back ? HalfTurn : 0);
        _perspective.Enabled = false;
    }

    /// <param name="degrees">0 shows the front, 180 the back.</param>
    private void Turn(float degrees)
    {
        var isBack = degrees > HalfTurn / 2;
        (Front.Active, Back.Active) = (!isBack, isBack);
        Front.Transform.LocalRotation = About(degrees);
        Back.Transform.LocalRotation = About(degrees - HalfTurn);

        static Quaternion About(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(degrees));
    }
}
