using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>The shadow of a flying object on the ground. It becomes paler with the height of the object.</summary>
public sealed class MonsterShadow : Component, ILateUpdate
{
    private const float Darkness = 0.8f;

    private Vector3 _lastMonsterWorldPos;

    [Set] public SceneObject? Monster { get; set; }
    [Set] public SceneObject? Ground { get; set; }

    /// <summary>In units.</summary>
    [Set] public float DistanceFromGround { get; set; }

    /// <summary>The heights at which the shadow begins to fade, and from which it is invisible.</summary>
    [Set] public float InvisibleShadowDistanceMin { get; set; }
    [Set] public float InvisibleShadowDistanceMax { get; set; }

    public void LateUpdate()
    {
        if (Monster.Live()?.Transform.Position is not { } monster || Ground.Live()?.Transform.Position is not { } ground || monster == _lastMonsterWorldPos)
            return;
        _lastMonsterWorldPos = monster;
        Transform.Position = monster with { Y = ground.Y + DistanceFromGround };
        var part = (monster.Y - Transform.Position.Y - InvisibleShadowDistanceMin) / (InvisibleShadowDistanceMax - InvisibleShadowDistanceMin);
        var shadow = Object.Need<Drawable>();
        shadow.Color = shadow.Color.WithAlpha(Darkness * (1 - Math.Clamp(part, 0, 1)));
    }
}
