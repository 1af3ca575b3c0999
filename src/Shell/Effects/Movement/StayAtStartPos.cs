using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Keeps its initial world position while its parents move, until it returns to its pool.</summary>
public sealed class StayAtStartPos : PoolableObject, ILateUpdate
{
    private Vector3? _startPos;
    private Vector3 _localPos;

    public void LateUpdate()
    {
        _startPos ??= Transform.Position;
        if (Transform.Position != _startPos) Transform.Position = _startPos.Value;
    }

    public override void ResetForPool()
    {
        _startPos = null;
        Transform.LocalPosition = _localPos;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _localPos = Transform.LocalPosition;
    }
}
