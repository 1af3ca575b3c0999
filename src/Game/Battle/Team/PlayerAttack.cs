using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Moves its object in an arc between objects of two cameras, and removes it afterwards.</summary>
public sealed class PlayerAttack : Component
{
    private int _skillAttack;

    [Set] public Picture? TrailTexture { get; init; }

    /// <summary>Positive values widen the trail, negative ones narrow it; 0 leaves it unchanged.</summary>
    [Set]
    public int SkillAttack
    {
        get => _skillAttack;
        set
        {
            _skillAttack = value;
            FitTrail();
        }
    }

    private Trail? TrailRenderer => Get<Trail>();

    /// <param name="reverse">Whether an enemy attacks. Then it flies from the target to the source.</param>
    /// <param name="skillAttackPoints">See <see cref="SkillAttack"/>.</param>
    public IEnumerator FireProjectile(SceneObject source, Camera sourceCamera, Vector3 targetPosWorld, Camera targetCamera, float duration,
        bool reverse, int skillAttackPoints)
    {
        const float ArcHeight = 0.25f, TrailPart = 0.5f;
        SkillAttack = skillAttackPoints;
        var trailDuration = duration * TrailPart;
        if (TrailRenderer.Live() is { } trail) trail.Duration = trailDuration;
        var from = targetCamera.ScreenToWorld(sourceCamera.WorldToScreen(source.Transform.Position) with { Z = targetCamera.Near });
        var size = Transform.LocalScale;
        Transform.LocalScale = default;
        var (start, end) = reverse ? (targetPosWorld, from) : (from, targetPosWorld);
        yield return DoFireProjectile(reverse, start, end, targetPosWorld.Y * ArcHeight, duration, size);
        yield return Wait.Seconds(trailDuration);
        Object.Destroy();
    }

    /// <param name="height">The height of the arc at half the time.</param>
    public IEnumerator DoFireProjectile(bool isEnemyAttack, Vector3 source, Vector3 destination, float height, float duration, Vector3 size)
    {
        BattleAudio.Play(isEnemyAttack ? BoardSoundEffects.EnemyHeroAttack : BoardSoundEffects.GamerHeroAttack);
        Transform.LocalScale = size;
        for (var passed = 0f; passed < duration; passed += Clock.Delta)
        {
            var part = passed / duration;
            Transform.Position = Vector3.Lerp(source, destination, part) + Vector3.UnitY * (MathF.Sin(part * MathF.PI) * height);
            yield return null;
        }
        Transform.Position = destination;
    }

    protected override void OnFirstFrame()
    {
        if (TrailTexture is not null && TrailRenderer.Live() is { } trail) trail.Picture = TrailTexture;
        // The scene file may set the value before the trail exists.
        FitTrail();
    }

    private void FitTrail()
    {
        if (_skillAttack != 0 && TrailRenderer.Live() is { } trail) (trail.StartWidth, trail.EndWidth) = _skillAttack > 0 ? (3, 1) : (0.5f, 0.25f);
    }
}
