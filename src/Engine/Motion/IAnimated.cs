namespace Vantorial.Engine;

/// <summary>A component that animates other components each frame, after routines and before late updates.</summary>
internal interface IAnimated
{
    void Animate(float seconds);
}
