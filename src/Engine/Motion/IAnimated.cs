namespace Vantorial.Engine;

/// <summary>A component that writes into others in every frame, after the routines and before the late updates.</summary>
internal interface IAnimated
{
    void Animate(float seconds);
}
