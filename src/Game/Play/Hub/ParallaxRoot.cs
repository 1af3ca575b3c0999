using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Moves the layers below it with its main layer, each at its own speed.</summary>
public sealed class ParallaxRoot : Component, ILateUpdate
{
    private List<ParallaxLayer> _layers = [];
    private Vector3 _lastPosition;
    private bool _parallaxStarted;

    [Set] public required ParallaxLayer MainLayer { get; init; }

    /// <summary>Layers that are added later are found by the next start.</summary>
    public void StartParallax()
    {
        _lastPosition = MainLayer.Transform.LocalPosition;
        _layers = Object.GetAllBelow<ParallaxLayer>(inactiveToo: true);
        _layers.Remove(MainLayer);
        _parallaxStarted = true;
    }

    /// <summary>The layers stay where they are.</summary>
    public void StopParallax() => _parallaxStarted = false;

    public void LateUpdate()
    {
        if (!_parallaxStarted) return;
        var delta = MainLayer.Transform.LocalPosition - _lastPosition;
        if (delta == Vector3.Zero) return;
        _lastPosition += delta;
        foreach (var layer in _layers)
            if (layer.IsAlive()) layer.Move(delta);
    }
}
